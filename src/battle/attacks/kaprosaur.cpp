#include "battle/attacks/common.h"
#include "runtime/random.h"

namespace {
Script<> poison_field(Attacker& t) {
    int block = rng.whole(1, 4);
    const int clouds = rng.one_of({2, 2, 2, 3, 4});
    co_await windup(60);
    for (int i = 0; i < clouds; ++i) {
        if (i > 0) {
            block = rng.whole(1, 4);
            co_await windup(5);
        }
        co_await blast(t, "obj_particle_4_panel_kaprosaur", block, {5, 10.9});
        t.new_wave();
    }
    co_await frames(30);
}

// Jaws that close over two panels of a row. They heal Kaprosaur once if the party member is hurt while they are
// visible.
struct Jaws : Once {
    bool fed = false;
    void step() override {
        const Fighter& member = battle.victim();
        depth = member.body().depth + (y < member.body().y ? 99 : -99);
        if (passed(14)) sound_unless_playing("snd_heavy_splash");
        if (fed || !member.up() || !member.body().hurt || battle.enemy() < 0) return;
        fed = true;
        constexpr double heals[] = {30, 50, 70};
        Foe& foe = battle.foes[battle.enemy()];
        foe.hp = std::min(foe.hp + heals[foe.tier()], species(foe.id).hp[foe.tier()]);
        effect("spr_green_heart", foe.tile->x, foe.tile->y, {.depth = foe.tile->depth - blow_over_him});
    }
};
Script<> draining_bite(Attacker& t) {
    const int more = t.tier > tiers::base ? 2 : 0;
    for (int waves = more + rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves) {
        co_await windup(t.by(std::array{30, 20, 10}));
        sound("snd_notice");
        Handle last;
        for (int r = 0; r < 3; ++r) {
            const int c = rng.one_of({0, 1});
            const unsigned panels = row(r) & (column(c) | column(c + 1));
            Instance& jaws = *create("obj_draining_bite", t.column(c), t.lane(r), -t.lane(r));
            jaws.rate = t.by(std::array{1.2, 1.4, 1.6});
            last = t.danger(jaws, {.strikes = panels, .live = between(10, 20), .guard_first = true});
        }
        co_await gone(last);
        t.new_wave();
    }
}
const Types types{row<Announced<5>>("obj_particle_4_panel_kaprosaur"), row<Jaws>("obj_draining_bite")};
const Attacks rows{{.name = "poison field",
                    .power = {90, 180, 270},
                    .field = Field::grid,
                    .recovery = 45,
                    .acting_pose = 3,
                    .floor = {.tile = "obj_poison_tile", .chances = 2},
                    .play = poison_field},
                   {.name = "draining bite",
                    .power = {60, 120, 190},
                    .field = Field::grid,
                    .acting_pose = 0,
                    .floor = {.tile = "obj_poison_tile", .chances = 1},
                    .play = draining_bite}};
}
