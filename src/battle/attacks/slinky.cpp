#include "battle/attacks/common.h"
#include "runtime/random.h"

namespace {
constexpr Tiers<Sprite> idle = "spr_slinky_idle";

// Called when a rat reaches the party member. A rat that bites makes the other rats of its group harmless.
void bite(Attacker&, Instance& rat, Met whom) {
    constexpr double file = 3.5 * column_width;
    if (whom == Met::shield) return;
    for (Hazard& one : battle.turn.hazards)
        if (one.it && one.it->y == rat.y && std::fabs(one.it->x - rat.x) < file) one.strikes = nowhere;
}
// Five groups of two to four rats run through the grid. Each group starts in the row where the party member stands.
Script<> rat_stampede(Attacker& t) {
    const int rhythm = t.by(std::array{60, 45, 30});
    constexpr double ahead = 258;
    Clock clock;
    for (int wave = 1; wave <= 5; ++wave) {
        co_await windup(clock, wave * rhythm);
        t.new_wave();
        const bool third = rng.one_of({0, 1, 1}) == 1, fourth = rng.one_of({0, 1}) == 1;
        const int lane = t.target_lane();
        for (int i = 0; i < 4; ++i) {
            if ((i == 2 && !third) || (i == 3 && !fourth)) continue;
            const Handle rat = t.flyer("obj_rat_stampede", t.tile().x + ahead + column_width * i, t.lane(lane),
                                       {.strikes = row(lane), .reach = 18, .meets = bite}, -t.by(std::array{5, 6, 9}));
            rat->depth = t.target().depth + 1;
        }
        sound("snd_notice");
    }
    co_await clock.at(6 * rhythm);
    t.new_wave();
    co_await clock.at(8 * rhythm);
    co_await until([] { return !exists("obj_rat_stampede"); });
}

// A mouse takes Slinky's place and bounces up to the party member in one of three ways. Only a shield helps.
Script<> bouncy_mouse(Attacker& t) {
    struct Bounce {
        Tiers<Sprite> look;
        double opens, closes;        // the first and the last animation frame in which the mouse can hit
        std::array<double, 3> hops;  // the animation frames at which the sound of a hop is played
    };
    static constexpr Bounce bounces[] = {{"spr_slinky_attack", 17, 22, {3, 3, 11}},
                                         {"spr_slinky_attack2", 30, 35, {3, 14, 24}},
                                         {"spr_slinky_attack3", 11, 16, {5, 5, 5}}};
    const Bounce& bounce = bounces[rng.whole(0, 2)];
    {
        const Hidden away(t.self());
        const Handle mouse = create("obj_bouncy_mouse", t.self().x, t.self().y, t.self().depth - 1);
        mouse->pose(t.by(bounce.look), 0, t.by(std::array{1.4, 1.6, 1.8}));
        t.danger(*mouse, {.live = {bounce.opens, bounce.closes}, .guard_first = true});
        double heard = 0;
        for (const double hop : bounce.hops) {
            co_await reaches(mouse, hop);
            if (hop != heard) sound("snd_spawn");
            heard = hop;
        }
        sound("snd_heavy_splash");
        co_await reaches(mouse, bounce.closes + 4.001);
        t.new_wave();
        co_await gone(mouse);
    }
    co_await frames(5);
    too_late(t);
    co_await frames(55);
}
const Types types{row<Passer>("obj_rat_stampede"), row<Once>("obj_bouncy_mouse")};
const Attacks rows{
    {.name = "rat stampede", .power = {40, 80, 240}, .field = Field::grid, .side = idle, .play = rat_stampede},
    {.name = "bouncy mouse",
     .power = {80, 160, 320},
     .one_hit = true,
     .flows = true,
     .side = idle,
     .play = bouncy_mouse}};
}
