#include <sstream>
#include <string>

#include "battle/enemies/approach.h"
#include "battle/enemies/encounters.h"
#include "battle/enemies/names.h"
#include "battle/engine/battle.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/sequence.h"

// Spots on the ground where enemies wait. The battle begins when the heroine steps on such a spot.

namespace {
constexpr The<Cover> dark = "obj_dot3";

struct Spot : Instance {
    Scene scene;
    BattlePlan plan;
    std::array<int, 3> variants{};
    int number = 1;
    bool spent = false;  // its battle has begun; the spot works again when the heroine enters the room anew

    void start() override;
    void step() override {
        depth = -y;
        scene.step();
    }
    void contact(Instance&) override;
    // True: the enemies come through rifts, false: through portals.
    bool murks() const { return !is("obj_non_murk_spot"); }
    // True: three knights of light rise from the floor of the ruins.
    bool knights() const { return is("obj_murk_spot_vs3_tavi_ruins"); }
};
Spot& spot(Scene& scene) { return static_cast<Spot&>(*scene.owner); }

// Things that lie where the beaten enemies stood, until the heroine takes them.
struct Find {
    RoomName room;
    // If the flag is `from` when an enemy is beaten, the thing appears and the flag becomes `to`.
    int flag, from, to;
    Kind thing;
};
constexpr Find finds[] = {{"rm_27_loot_area_1", 297, 0, 1, "obj_863_cargo"},
                          {"rm_30_loot_area_3", 298, 0, 1, "obj_864_cargo"},
                          {"rm_72_loot_area_4", flags::keystone, 1, 2, "obj_496_keystone_1"}};
static_assert(all_differ(finds, &Find::room, &Find::flag, &Find::thing));
bool leave_finds(int, Vec) {
    const auto drop = [](Kind thing) {
        const Instance& spot = *battle.fight.plan.centre;
        create(thing, spot.x, spot.y, depths::lying);
    };
    for (const Find& one : finds) {
        if (room() != one.room || flag(one.flag) != one.from) continue;
        drop(one.thing);
        flag(one.flag) = one.to;
    }
    if (room() == "rm_38_sewer" && !exists("obj_npc_sidequest_9_Part2")) create("obj_npc_sidequest_9_Part2", 275, 125);
    if (room() == "rm_41_silica_rifts" && game.story == story::replia_waits) {
        drop("obj_anticore_replia");
        game.story = story::replia_beaten;
    }
    return false;
}
const Aftermath afterwards{
    .figures = {"obj_char_player"}, .unfolds = [] { heroine->sprite = facing(90); }, .falls = leave_finds};

void choose_enemies(Scene& s) {
    battle_nears();
    BattlePlan& plan = spot(s).plan;
    if (!spot(s).knights()) {
        plan = encounter(spot(s).number, spot(s).variants);
        return;
    }
    plan = {};
    for (int& id : plan.enemies) note_enemy(id = harder(foes::lumiknight, difficulty_tier()));
}
void they_come(Scene& s) {
    if (spot(s).knights()) return knights_rise(s, spot(s).plan);
    arrive(spot(s).murks() ? Kind("obj_wormhole") : Kind("obj_enemy_portal"));
}
// clang-format off
constexpr Row approach[] = {
    passing(5, [] { exclaim_high(*heroine); }),
    once(55, choose_enemies),
    hold(58, viriv_gone),
    hold(60, warning_seen, [](Scene& s) {
        if (!spot(s).knights()) announce(spot(s).plan, s.owner->x, s.owner->y);
    }),
    hold(61, [](Scene& s) { return stepped_back(*s.owner); }),
    once(63, they_come),
    hold(68, [](Scene& s) { return spot(s).knights() ? risen(s[0]) : appeared(); }),
    once(118, [](Scene& s) {
        BattlePlan plan = spot(s).plan;
        plan.centre = s.owner;
        plan.in_place = true;
        plan.run = before_them(*s.owner);
        plan.after = &afterwards;
        for (const Handle one : s.made) destroy(one);
        start_announced(plan);
    }),
    hold(174, [] {
        if (dark) dark->leaving = true;
        return game.mode == Mode::free;
    }, [](Scene& s) {
        log_for_owner("This is working!");
        return_to_room();
        s.stop();
    }),
};
// clang-format on

void Spot::start() {
    alpha = murks() ? 0.8 : 1;
    for (int& one : variants) one = rng.whole(1, 3);
    std::istringstream numbers(words("encounter_value"));  // "23/28": encounter 23 or 28, by chance
    std::vector<int> choice;
    for (std::string one; std::getline(numbers, one, '/');) choice.push_back(std::atoi(one.c_str()));
    if (!choice.empty()) number = rng.one_of(choice);
    for (const Find& one : finds)
        if (room() == one.room && flag(one.flag) == one.to && !exists(one.thing))
            create(one.thing, x + 48, y + 24, depths::lying);  // beside the spot, because new enemies wait on it
    if (room() == "rm_31_kepler_ranch" && flag(flags::ranch_hunt) != flags::quest_done) destroy(*this);
}
void Spot::contact(Instance&) {
    if (spent || game.mode != Mode::free || requested_room()) return;
    spent = true;
    visible = false;
    game.mode = Mode::frozen;
    heroine->stop();
    heroine->posing = true;
    mark_centre(*this);
    camera->follow(*this);
    create("obj_dot3", 0, 0);
    battle_overlays(true);
    scene.play(approach);
    scene.owner = Handle(*this);
}

// The spot with enemies in the Silica Rifts. It appears when game.story is `replia_appears`, and then sets game.story
// to `replia_waits`.
struct RiftSpot : Spot {
    void start() override {
        Spot::start();
        spent = game.story == story::replia_beaten;
        visible = game.story >= story::replia_appears && !spent;
        if (game.story == story::replia_beaten) create("obj_anticore_replia", x, y, depths::lying);
    }
    void step() override {
        if (game.story > story::replia_appears) return Spot::step();
        if (game.story == story::replia_appears) {
            visible = true;
            game.story = story::replia_waits;
        }
    }
    void contact(Instance& visitor) override {
        if (game.story > story::replia_appears) Spot::contact(visitor);
    }
};
const Types types{row<Spot>("obj_murk_spot"), row<Spot>("obj_non_murk_spot"), row<RiftSpot>("obj_murk_spot_silica"),
                  row<Spot>("obj_murk_spot_vs3_tavi_ruins")};
}
