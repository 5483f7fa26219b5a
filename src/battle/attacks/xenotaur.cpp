#include "battle/attacks/seals.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> spears = "spr_mythos_spear";

void shatter(Attacker&, Instance& spear, Met) {
    const double x = rng.one_of({-6, -4, -2, 0, 2, 4, 6});
    const double y = rng.one_of({-6, -4, -2, 0, 2, 4, 6});
    effect("explosion_20", spear.x + x, spear.y + y, {.depth = over_everybody});
    destroy(spear);
}
struct Thrown : Instance {
    void step() override {
        if (battle.enemy() < 0 || x < battle.victim().body().x - 160) destroy(*this);
    }
};
struct Falling : Instance {  // a spear that grows above the grid and then falls
    void start() override {
        angle = 90;
        yscale = 0;
    }
    void step() override {
        if (battle.enemy() < 0 || y > battle.victim().body().y + 90) return destroy(*this);
        if (vspeed > 0) return;
        if (yscale < 1) return void(yscale = step_to(yscale, 1, 0.05));
        constexpr double speeds[] = {2, 3, 4};
        vspeed = speeds[tier_now()];
        for (Hazard& one : battle.turn.hazards)
            if (one.it == Handle(*this)) one.live = {};
        sound("snd_synth_laser_2");
    }
};
void throw_along_row(Attacker& t) {
    const BattleActor& body = t.target();
    const Handle spear =
        t.flyer("obj_mythos_spear", t.tile().x + 258, body.y,
                {.strikes = row(t.target_lane()), .touch = true, .guard_first = true, .meets = shatter},
                -t.by(std::array{4, 5, 6}));
    spear->pose(t.by(spears));
    spear->depth = body.depth + 1;
    sound("snd_synth_laser_2");
}
void drop_on_two_columns(Attacker& t) {
    const int here = column_of(std::max(1, t.panel()));
    const int other = (here + rng.one_of({1, 2})) % 3;
    for (const int c : {here, other}) {
        const Handle spear = t.flyer("obj_mythos_spear_down", t.column(c), t.tile().y - 80,
                                     {.strikes = column(c),
                                      .touch = true,
                                      .live = above(999),  // harmless until it falls
                                      .guard_first = true,
                                      .meets = shatter});
        spear->pose(t.by(spears));
        spear->depth = t.target().depth + 1;
    }
    sound("snd_notice");
}
Script<> mythos_spear(Attacker& t) {
    const int beat = t.by(std::array{60, 45, 30});
    Clock clock;
    for (int n = 1; n <= 6; ++n) {
        co_await windup(clock, n * beat);
        t.new_wave();
        n % 2 ? throw_along_row(t) : drop_on_two_columns(t);
    }
    co_await clock.at(7 * beat);
    t.new_wave();
    co_await clock.at(9 * beat);
    co_await until(
        [] { return std::ranges::none_of(battle.turn.hazards, [](const Hazard& one) { return bool(one.it); }); });
}
const Types types{row<Thrown>("obj_mythos_spear"), row<Falling>("obj_mythos_spear_down")};
const Attacks rows{{.name = "mythos spear", .power = {150, 250, 350}, .field = Field::grid, .play = mythos_spear},
                   {.name = "skill seal", .guard = Guard::hidden, .staged = false, .rest = 0, .play = seal_skills}};
}
