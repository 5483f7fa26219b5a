#include "battle/attacks/drain.h"
#include "battle/attacks/turning.h"
#include "core/settings.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> sideways{"spr_zivu_side_idle", "spr_zivu_side_idle", "spr_zivu_side_idle_zx"};

// A boulder that rises from the ground, hangs in the air and then flies at the party member.
struct Boulder : Passer {
    double tempo = 1;
    int frames = 0;
    void start() override {
        xscale = yscale = 0;
        rate = 0;
    }
    void step() override {
        constexpr double grown = 20, flies = 40, speed = 4;
        const double time = ++frames * tempo;
        xscale = yscale = std::min(1.0, time / grown);
        angle += hspeed == 0 ? 0 : 8;
        if (time < flies) y = start_y - 12 * std::min(1.0, time / grown);
        if (time >= flies && hspeed == 0) {
            hspeed = -speed * tempo;
            vspeed = (battle.victim().body().y - 10 - y) / ((x - battle.victim().body().x) / -hspeed);
            rate = 1;
            sound("snd_flyby");
        }
        Passer::step();
    }
};
void breaks(Attacker& by, Instance& boulder, Met whom) {
    if (whom == Met::member && !by.target().hurt && battle.round.evades) return;  // an evaded boulder flies on
    shake();
    sound("snd_explosion_2");
    constexpr double up = 10;  // px from the explosion's origin to its middle
    effect("explosion_15", boulder.x, boulder.y + up, {.depth = depths::over_effects});
    destroy(boulder);
}
Script<> rumble_blast(Attacker& t) {
    Boulder& it = create_as<Boulder>("obj_zrock_battle_boss", t.self().x - 48, t.self().y - 12, t.self().depth - 1);
    it.tempo = t.by(std::array{1.0, 1.5, 2.0});
    const Handle boulder = t.danger(it, {.touch = true, .guard_first = true, .meets = breaks});
    sound("snd_spawn");
    effect("dust_effect1", it.x, it.y, {.depth = it.depth + 1});
    co_await gone(boulder);
    Clock clock{1};
    co_await clock.at(10);
    too_late(t);
    co_await clock.at(60);
}

// Creates one of 20 rocks. They start by turns at three heights: the upper ones sink and the lower ones rise on their
// way to the party member.
void rock(Attacker& t, int number, int side) {
    static constexpr Tiers<Sprite> looks{"spr_levistone_piercer_rock_boss", "spr_levistone_piercer_rock_boss",
                                         "spr_levistone_piercer_rock_boss_zx"};
    constexpr double heights[] = {-16, -61, 29}, sinks[] = {0, 1, -1}, tilts[] = {0, 15, -15};
    const int row = number == 19 ? 0 : number % 3;
    const double speed = t.by(std::array{4, 5, 6}), drift = t.by(std::array{1.1, 1.2, 1.3});
    Comer& it = come(t, "obj_levistone", {180, heights[row]}, side, {speed, sinks[row] * drift});
    it.sprite = t.by(looks);
    it.angle = tilts[row] * side;
    it.hard = true;
}
Script<> shield_eater(Attacker& t) {
    return drain(t, "spr_shield_eater", [](Attacker& by) {
        constexpr Sprite words[] = {"spr_shield_loss_1", "spr_shield_loss_2", "spr_shield_loss_3"},
                         others[] = {"spr_shield_loss_1_es", "spr_shield_loss_2_es", "spr_shield_loss_3_es"};
        const int shields = rng.one_of({1, 1, 2, 2, 2, 3});
        const BattleActor& body = by.target();
        create("obj_shield_loss_prompt", body.x, body.y - 32, body.depth - sign_over_him)->sprite =
            (iberian() ? others : words)[shields - 1];
        int& left = by.victim().stats().shields;
        left = std::max(0, left - shields);
    });
}
const Types types{row<Boulder>("obj_zrock_battle_boss")};
const Attacks rows{{.name = "rumble blast",
                    .power = {90, 180, 270},
                    .one_hit = true,
                    .flows = true,
                    .fire = gait::earth,
                    .side = sideways,
                    .play = rumble_blast},
                   {.name = "levistone piercer",
                    .power = {50, 100, 200},
                    .guard = Guard::down,
                    .staged = false,
                    .fire = gait::earth,
                    .play = turn_to<rock>,
                    .traced = [] { return battle.turn.count; }},
                   {.name = "shield eater", .guard = Guard::hidden, .staged = false, .rest = 0, .play = shield_eater}};
}
