#include "battle/attacks/drain.h"
#include "runtime/random.h"

namespace {
// A blade that turns to the horizontal as it fades in and then flies along its lane.
struct Blade : Passer {
    bool flies = false;
    void start() override {
        constexpr Tiers<Sprite> looks = "spr_lumiknight_attack_2";
        sprite = looks[tier_now()];
        angle = -90;
        alpha = 0;
        sound("snd_notice");
    }
    void step() override {
        const bool base = tier_now() == tiers::base;
        if (angle == 0 && !flies) {
            flies = true;
            constexpr double speeds[] = {7.5, 8.5, 9.5};
            hspeed = -speeds[tier_now()];
            sound("snd_synth_laser_2");
        } else if (!flies) {
            angle = step_to(angle, 0, base ? 6 : 9);
            alpha = step_to(alpha, 1, base ? 1 / 15.0 : 0.1);
        }
        Passer::step();
    }
};

// Six blades come one after the other, each on one lane. With each blade on the lowest lane, a random panel begins to
// glow and bursts later.
Script<> cutting_edge(Attacker& t) {
    constexpr int orders[3][6] = {{0, 2, 1, 2, 0, 1}, {2, 1, 0, 2, 1, 0}, {1, 0, 2, 0, 1, 2}};
    const int order = rng.whole(0, 2);
    Clock clock;
    for (int i = 0; i < 6; ++i) {
        co_await windup(clock, 35 * (i + 1));
        t.new_wave();
        const int lane = orders[order][i];
        Instance& blade = *create("obj_cutting_edge", t.tile().x + 215, t.lane(lane), -t.lane(lane));
        t.danger(blade, {.strikes = row(lane), .reach = 24, .pays = Hazard::each_hazard, .clash = true, .once = true});
        if (lane != 2) continue;
        const int c = rng.whole(0, 2), r = rng.whole(0, 2);
        plant(t, panel_at(c, r));
    }
    co_await clock.at(280);
    t.new_wave();
    co_await frames(30);
}
Script<> soul_eater(Attacker& t) {
    return drain(t, "spr_soul_eater", [](Attacker& by) {
        const BattleActor& body = by.target();
        const bool hers = by.victim().who == her;
        create(hers ? Kind("obj_tavi_loss_prompt") : Kind("obj_anti_loss_prompt"), body.x, body.y - 32,
               body.depth - sign_over_him);
        by.victim().charge(-10);
    });
}
const Types types{row<Blade>("obj_cutting_edge")};
const Attacks rows{{.name = "cutting edge",
                    .power = {55, 110, 165},
                    .field = Field::grid,
                    .recovery = 45,
                    .side = "spr_lumiknight_side_idle",
                    .play = cutting_edge},
                   {.name = "soul eater", .guard = Guard::hidden, .staged = false, .rest = 0, .play = soul_eater}};
}
