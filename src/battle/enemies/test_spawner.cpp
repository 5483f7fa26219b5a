#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/labels.h"
#include "core/state.h"
#include "dialogue/sequence.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// After the story: any of eight fights against enemies of the highest tier, for whoever tests the game.

namespace {
struct Entry {
    const char* label;
    std::array<int, 3> enemies;
    int boss = 0;
};
constexpr Entry entries[] = {
    {"Hyperbee\nGrimrock\nMoleculoid", {3, 6, 9}},
    {"Riptide\nSpecter\nAvirell", {12, 15, 18}},
    {"Kaprosaur\nReplia\nHydravine", {24, 21, 27}},
    {"Pyrowyrm\nBattlebot\nBandits", {30, 57, 45}},
    {"Vessel 1\nVessel 2\nLumiknight", {51, 54, 60}},
    {"Slinky\nKerberos\nPsychozoa", {36, 33, 39}, 10},
    {"Xenotaur\nSaros\nRozir", {42, 75, 81}, 10},
    {"Chaos\nGuardia\nChronos", {96, 93, 72}, 15},
};
constexpr int choosing = 10, story_over = 144;

struct Spawner : Instance {
    Scene scene;
    int entry = 0;
    bool refused = false;  // she walks away from it

    void start() override {
        if (game.story < story_over) destroy(*this);
    }
    void step() override {
        depth = -y;
        if (refused) walk_off();
        scene.step();
    }
    void contact(Instance&) override;
    void draw_screen(Painter& paint) const override;

    const Entry& chosen() const { return entries[entry]; }
    bool choose();
    void walk_off();
    void rest();
};
Spawner& me(Scene& scene) { return static_cast<Spawner&>(*scene.owner); }

void take_the_field(Scene& s) {
    s.owner->visible = false;
    mark_centre(*s.owner);
    camera->follow(s.owner);
    battle_overlays(true);
    heroine->posing = true;
    music_mode = MusicMode::battle;
    silence();
}
// clang-format off
constexpr Row course[] = {
    say(5, "'THIS SPAWNER IS FOR QA TESTING PURPOSES ONLY!' spr_dot, 'SELECT YOUR ZX ENEMY ENCOUNTER'"),
    hold(choosing, [](Scene& s) { return me(s).choose(); }),
    once(50, take_the_field),
    hold(55, viriv_gone),
    once(60, [](Scene& s) {
        announce({.enemies = me(s).chosen().enemies}, heroine->x, s.owner->y);
        s.jump(155);
    }),
    hold(160, [](Scene& s) { return stepped_back(*s.owner); }),
    once(165, [] { arrive("obj_enemy_portal"); }),
    hold(170, appeared),
    once(220, [](Scene& s) {
        const Entry& it = me(s).chosen();
        start_announced({.enemies = it.enemies, .centre = s.owner, .boss = it.boss, .in_place = true});
    }),
    hold(276, [] { return game.mode == Mode::free; }, [](Scene& s) { me(s).rest(); }),
};
// clang-format on
constexpr Sequence script = course;

void Spawner::contact(Instance&) {
    if (scene.running() || refused || game.mode != Mode::free || requested_room()) return;
    game.mode = Mode::frozen;
    heroine->stop();
    scene.play(script);
    scene.owner = *this;
}
bool Spawner::choose() {
    const int way = input.pressed(Button::right) || input.pressed(Button::down) ? 1
                    : input.pressed(Button::left) || input.pressed(Button::up)  ? -1
                                                                                : 0;
    if (way) sound("snd_cursor");
    entry = std::clamp(entry + way, 0, static_cast<int>(std::size(entries)) - 1);
    const bool taken = input.pressed(Button::a);
    if (taken) {
        sound("snd_select");
        for (const int id : chosen().enemies) note_enemy(id);
    }
    if (!input.pressed(Button::b)) return taken;
    sound("snd_back");
    refused = true;
    scene.stop();
    return false;
}
void Spawner::walk_off() {
    constexpr double clear = 885;
    if (heroine->y < clear) {
        ++heroine->y;
        heroine->sprite = facing(270);
        heroine->rate = 1;
        return;
    }
    heroine->stop();
    refused = false;
    return_to_room();
}
void Spawner::rest() {
    visible = true;
    scene.stop();
    return_to_room();
}
void Spawner::draw_screen(Painter& paint) const {
    if (!scene.running() || scene.clock != choosing) return;
    paint.sprite("spr_credits_arrow", 0, 0, 42);
    paint.sprite("spr_credits_arrow", 0, 0, 138, {.yscale = -1});
    TextLook look = loud(Letters::battle_yellow, Side::centre, Side::centre);
    look.separation = 18;
    paint.text(chosen().label, 160, 90, look);
}
const Types types{row<Spawner>("obj_murk_spot_qa_test")};
}
