#include "battle/enemies/approach.h"

#include <algorithm>

#include "battle/enemies/encounters.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/effects.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/sequence.h"

namespace {
constexpr Kind ghost = "obj_murk";  // the picture of an enemy, which fades in before the battle
constexpr The<> ring = "obj_murkscan0", inner = "obj_murkscan1";
constexpr double apart = 48;                             // px from the heroine to the enemy in the middle
constexpr double step = 2;                               // px a frame that the heroine steps back
constexpr double in_the_middle = -9000, beside = -8000;  // depths of the ghosts
constexpr Tiers<Sprite> rising = "spr_lumiknight_spawn", standing = "spr_lumiknight_idle";
struct Knight : Instance {
    void animation_end() override {
        if (!risen(*this)) pose(standing.now(), 0, 1);
    }
};
const Types types{row<Once>("obj_wormhole"), row<Once>("obj_enemy_portal"), row<Knight>("obj_particle_lumiknight")};
}

bool viriv_gone() { return viriv_narrows(0); }
void mark_centre(Instance& spot) {  // `spot` stays so far from the room's edges that the view shows all enemies
    const Vec half{view.width / 2, view.height / 2}, room = room_size();
    const double lowest = room.y - half.y + apart, far = std::max(apart, half.y + apart - heroine->y);
    double behind = 0;
    while (behind < far && heroine->y + behind < lowest &&
           !blocked(*heroine, heroine->x, heroine->y + behind + step, "obj_wall_base"))
        behind += step;
    spot.x = std::clamp(heroine->x, half.x, std::max(half.x, room.x - half.x));
    spot.y = std::min(heroine->y + behind, lowest) - apart;
}
Vec before_them(const Instance& spot) { return {spot.x - heroine->x, spot.y + apart - heroine->y}; }
bool stepped_back(const Instance& spot) {
    if (heroine->y < spot.y + apart) {
        heroine->y += step;
        heroine->sprite = facing(270);
        heroine->rate = 1;
        return false;
    }
    heroine->sprite = facing(90);
    heroine->stop();
    if (viriv_follower) viriv_follower->xscale = 0;
    return true;
}
void announce(const BattlePlan& plan, double x, double y) {
    for (std::size_t i = 0; i < 3; ++i) {
        if (!plan.enemies[i]) continue;
        Instance& it = *create(ghost, x + enemy_places[i].x, y + enemy_places[i].y, i == 0 ? in_the_middle : beside);
        it.sprite = ghost_of(plan.enemies[i]);
        it.alpha = 0;
    }
}
void arrive(Kind opening) {
    if (exists(opening)) return;
    each(ghost, [&](const Instance& it) { create(opening, it.x, it.y, it.depth == in_the_middle ? 10 : 50); });
    sound("snd_quenby_wormhole_open");
}
bool appeared() {
    bool all = true;
    each(ghost, [&](Instance& it) {
        it.alpha = step_to(it.alpha, 1, 0.05);
        all &= it.alpha == 1;
    });
    if (all) sound_unless_playing("snd_drop");
    return all;
}
Handle knight_rises(double x, double y) {
    const Handle knight = create("obj_particle_lumiknight", x, y, in_the_middle);
    knight->pose(rising.now(), 0, 1);
    return knight;
}
void knights_rise(Scene& s, const BattlePlan& plan) {
    for (std::size_t i = 0; i < 3; ++i)
        if (plan.enemies[i] != 0)
            s.made[i] = knight_rises(s.owner->x + enemy_places[i].x, s.owner->y + enemy_places[i].y);
    sound("snd_emphasis_effect");
}
bool risen(Handle knight) { return knight->sprite != rising.now(); }
void scan(const Instance& murk, double up, double inner_ring) {
    create_on("Objects", ring.kind, murk.x, murk.y - up)->depth = murk.depth + 20;
    create_on("Objects", inner.kind, murk.x, murk.y - up)->depth = murk.depth + inner_ring;
}
bool scan_closes() {
    if (!ring) return true;
    destroy_all(inner.kind);
    ring->xscale = ring->yscale = step_to(ring->xscale, 0, 0.05);
    if (ring->xscale != 0) return false;
    destroy_all(ring.kind);
    return true;
}
void start_announced(BattlePlan plan) {
    destroy_all(ghost);
    silence();
    start_battle(plan);
}
void challenge(BattlePlan plan, int hardest) {
    for (int& id : plan.enemies) note_enemy(id = harder(id, std::min(hardest, difficulty_tier())));
    music_mode = MusicMode::battle;
    start_announced(plan);
}
void return_to_room() {
    battle_overlays(false);
    music_mode = MusicMode::room;
    camera->back_to_her();
    regroup();
    heroine->posing = false;
}
