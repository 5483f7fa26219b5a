#include "battle/attacks/waves.h"
#include "runtime/random.h"

namespace {
constexpr Tiers<Sprite> sideways = "spr_dragon_side_idle";

// Pyrowyrm draws breath for a random time, then breathes fire at the party member. Only a shield raised in time helps.
Script<> flamethrower(Attacker& t) {
    static constexpr Tiers<Sprite> breath = "spr_dragon_flamethrower", heats = "spr_dragon_heat";
    constexpr int breaths[3][4] = {{60, 55, 50, 45}, {45, 40, 35, 30}, {30, 25, 20, 15}};
    constexpr Range burns{8, 12.999};
    constexpr std::array pace{0.59, 0.34, 0.235};  // animation frames per frame of the game, by tier
    constexpr int bites = 65;                      // frames from the start of the attack until the fire hurts
    constexpr int over = 18;                       // the frame of Pyrowyrm's animation at which the fire ends
    Enemy& wyrm = t.self();
    const Guest heat{create("obj_dummy_murk", wyrm.x, wyrm.y, -9999)};  // a glow that is shown until the fire comes
    heat.it->pose(t.by(heats));
    Clock clock{1};
    const int breathes = rng.one_of(breaths[t.tier]);
    co_await windup(clock, breathes);
    t.cue();
    wyrm.pose(t.by(breath), 0, t.by(pace) / info(t.by(breath)).speed);
    const Handle front = effect(t.by(breath), wyrm.x, wyrm.y);  // the same fire again, in front of the fighters
    sound("snd_notice");
    t.danger(wyrm, {.live = burns, .damage = 0});
    co_await until([&] {
        front->frame = wyrm.frame;
        if (wyrm.passed(7)) {
            sound("snd_fire");
            destroy(heat.it);
        }
        if (++clock.now == bites && burns.has(wyrm.frame)) t.strike();
        return wyrm.frame >= over;
    });
    battle.turn.hazards.clear();
    t.new_wave();
    wyrm.pose(t.by(sideways), 0, 1);
    co_await frames(45);
}

// Three times, a worm rises in every row of the grid, out of the middle or the right panel, and falls on the next panel
// to the left.
Script<> sandworm(Attacker& t) {
    co_await windup(t.by(std::array{60, 40, 20}));
    sound("snd_murk_noise_2", "snd_growl_pyrowyrm");
    for (int wave = 0; wave < 3; ++wave) {
        unsigned panels = nowhere;
        for (int r = 0; r < 3; ++r) panels |= row(r) & column(rng.one_of({1, 2}));
        co_await rise(t,
                      {.thing = "obj_sandworm",
                       .live = {7, 11},
                       .falls = true,
                       .wait = 0,
                       .below = "spr_dragon_attack_portal",
                       .below_rate = t.by(std::array{1.0, 1.4, 1.8})},
                      panels);
    }
}
const Types types{row<Announced<7>>("obj_sandworm")};
const Attacks rows{
    {.name = "flamethrower", .power = {100, 200, 300}, .from_there = true, .side = sideways, .play = flamethrower},
    {.name = "sandworm",
     .power = {60, 120, 180},
     .field = Field::grid,
     .guard = Guard::useless,
     .recovery = 20,
     .side = sideways,
     .play = sandworm}};
}
