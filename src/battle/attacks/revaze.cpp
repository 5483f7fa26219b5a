#include "battle/attacks/common.h"
#include "runtime/random.h"

namespace {
constexpr Tiers<Sprite> side{"spr_melody_side_idle", "spr_melody_side_idle", "spr_melody_side_idle_zx"};

// Cages of plasma close over blocks of 2 x 2 panels, never twice in a row over the same block.
Script<> plasma_cage(Attacker& t) {
    int last = 0;
    const int cages = rng.one_of({2, 3, 4});
    co_await windup(60);
    for (int i = 0; i < cages; ++i) {
        int block = rng.whole(1, 4);
        if (block == last) block = block == 1 ? 4 : block - 1;
        last = block;
        co_await blast(t, "obj_particle_4_panel", block, {5, 10.9});
        t.new_wave();
        co_await frames(5);
    }
    co_await frames(25);
}

// Rings strike the columns of the grid, one column at a time.
Script<> spinring(Attacker& t) {
    static constexpr Tiers<Sprite> throws{"spr_melody_attack", "spr_melody_attack", "spr_melody_attack_zx"},
        rings{"spr_spinring", "spr_spinring", "spr_melody_spinring_1_zx"};
    constexpr int orders[3][6] = {{0, 2, 1, 2, 1, 0}, {2, 1, 0, 1, 0, 2}, {1, 0, 2, 0, 2, 1}};
    const int rhythm = t.by(std::array{45, 35, 25}), order = rng.whole(0, 2);
    t.self().pose(t.by(throws));
    Clock clock;
    for (int step = 0; step < 6; ++step) {
        co_await windup(clock, (step + 1) * rhythm);
        t.new_wave();
        const int c = orders[order][step];
        Instance& ring = *create("obj_spinring", t.column(c), t.lane(2), -t.lane(2));
        ring.sprite = t.by(rings);
        t.danger(ring, {.strikes = column(c), .live = {5, 8}, .once = true});
        sound("snd_splash");
    }
    co_await clock.at(8 * rhythm);
    t.new_wave();
    co_await frames(30);
}
const Types types{row<Announced<5>>("obj_particle_4_panel"), row<Marked<5>>("obj_spinring")};
const Attacks rows{{.name = "plasma cage",
                    .power = {120, 220, 320},
                    .field = Field::grid,
                    .recovery = 45,
                    .side = side,
                    .play = plasma_cage},
                   {.name = "spinring",
                    .power = {60, 100, 160},
                    .field = Field::grid,
                    .recovery = 45,
                    .side = side,
                    .play = spinring}};
}
