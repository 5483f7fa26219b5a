#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/state.h"
#include "npcs/talker.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/world.h"

// The training dummy offers a fight against the battle bot. After the fight it is gone until the room is entered anew.
namespace {
void fight_it(Scene& s) {
    s.owner->visible = false;
    challenge({.enemies = {foes::battle_bot}, .centre = s.owner, .practice = true, .after = &only_her});
}
void put_away(Scene& s) {
    log_for_owner("Dummy Dummy");
    return_to_room();
    static_cast<Townsperson&>(*s.owner).leave();
}

// clang-format off
constexpr int no_fight = 994;  // the scene jumps here if the player does not want to fight
constexpr Row offer[] = {
    passing(1, [] { battle_overlays(true); }),
    say(5, "2213 spr_dot, 2214>2220 | 2215>2217 | 2216>2221, 2217-2218, 2219>2213, 2220 end, 2221"),
    once(10, [](Scene& s) { if (refused()) s.jump(no_fight); }),
    once(15, battle_nears),
    hold(18, viriv_gone),
    hold(25, warning_seen, [](Scene& s) { heroine->x = s.owner->x; heroine->y = s.owner->y; camera->cut(); }),
    once(35, fight_it),
    hold(40, [] { return game.mode == Mode::free; }, put_away),
    passing(no_fight + 5, [](Scene& s) { battle_overlays(false); s.end(); }),
};
constexpr Talker dummy[] = {{.kind = "obj_dummy_soldier", .script = offer}};
// clang-format on

struct Dummy : Townsperson {
    void step() override {
        constexpr Tiers<Sprite> looks = "spr_dummy_strip4";
        if (!scene.running()) sprite = looks.now();
        Townsperson::step();
    }
    void start() override {
        Townsperson::start();
        rate = 0;
    }
};
const Talkers here(dummy, row<Dummy>({}));
}
