#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/audio.h"
#include "core/state.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/world.h"

// The training dummy offers a fight against the battle bot. After the fight it is gone until the room is entered anew.
namespace {
Script<> offer(Scene& s) {
    battle_overlays(true);
    const int answer =
        co_await s.say("2213 spr_dot, 2214>2220 | 2215>2217 | 2216>2221, 2217-2218, 2219>2213, 2220 end, 2221");
    if (answer != 1) {
        co_await beat(6);
        battle_overlays(false);
        co_return;
    }
    co_await beat();
    battle_nears();
    co_await beat(3);
    co_await hold(viriv_gone);
    co_await beat(7);
    co_await hold(warning_seen);
    co_await beat(9);
    heroine->x = s.owner->x;
    heroine->y = s.owner->y;
    s.owner->visible = false;
    challenge({.enemies = {foes::battle_bot}, .centre = s.owner, .practice = true, .after = &only_her});
    co_await beat();
    co_await hold([] { return game.mode == Mode::free; });
    log_for_owner("Dummy Dummy");
    return_to_room();
    s.owner.as<Townsperson>()->leave();
}
constexpr Talker dummy[] = {{.kind = "obj_dummy_soldier", .script = offer}};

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
