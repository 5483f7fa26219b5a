#include "battle/attacks/seals.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
struct Bolt : Instance {
    void step() override {
        if (passed(5)) sound_unless_playing("snd_sparks");
    }
    void animation_end() override {
        frame = 12;
        rate = 0;
    }
};

// Dark bolts strike two lanes. Then Saros appears beside the party member and strikes the lane where the member stands.
Script<> spear_of_justice(Attacker& t) {
    co_await windup(29);
    const int safe = rng.one_of({0, 1, 2});
    co_await burn_lanes(t, "obj_darkbolt", safe, {5, 10}, 12);
    t.target().hurt = false;  // so that the next strike counts even if the bolts have hurt the party member
    const Hidden away(t.self());
    const Handle strike = create("obj_saros_attack", t.target().x + 24, t.target().y, t.target().depth - 3);
    t.danger(*strike, {.strikes = row(t.target_lane()), .live = {7, 9}});
    sound("snd_appear");
    sound("snd_footstep");
    co_await gone(strike);
}
// A spear hangs over the middle panel of the grid and stabs it eight times.
Script<> phantom_spear(Attacker& t) {
    constexpr int middle = 5, stabs = 8;
    lift_seals();
    co_await windup(45);
    sound("snd_notice");
    const Handle spear = create("obj_phantom_spear", t.column(1), t.lane(1), -t.tile().y);
    for (int i = 0; i < stabs; ++i)
        t.danger(*spear, {.strikes = panel_bit(middle), .live = {10.0 * i + 6, 10.0 * i + 9}, .guard_first = true});
    co_await gone(spear);
    t.new_wave();
}

Script<> armor_up(Attacker& t) {
    Clock clock{1};
    effect("spr_armor_up", t.self().x, t.self().y, {.depth = t.self().depth - 1});
    sound("snd_clink");
    sound("snd_power_up_1");
    co_await windup(clock, 30);
    conjure();
    co_await clock.at(120);
}
Script<> seal_of_saros(Attacker& t) {
    static constexpr Tiers<Sprite> raises{"spr_chaos_saros_attack", "spr_chaos_saros_attack",
                                          "spr_chaos_saros_attack_zx"};
    battle.turn.shows_pose = true;
    t.self().pose(t.by(raises), 0, 1);
    co_await seal_skills(t, "snd_comet");
}
const Types types{row<Bolt>("obj_darkbolt"), row<Announced<7>>("obj_saros_attack"), row<Once>("obj_phantom_spear")};
const Attacks rows{
    {.name = "phantom spear",
     .power = {100, 100, 275},
     .field = Field::grid,
     .floor = {.tile = "obj_poison_tile", .chances = 1, .always = panel_bit(5)},
     .side = {"spr_saros_side_idle", "spr_chaos_saros_side_idle", "spr_chaos_saros_side_idle_zx"},
     .play = phantom_spear},
    {.name = "armor up", .guard = Guard::hidden, .staged = false, .rest = 0, .play = armor_up},
    {.name = "seal of Saros",
     .guard = Guard::hidden,
     .staged = false,
     .rest = 0,
     .acting_pose = 3,
     .play = seal_of_saros},
    {.name = "spear of justice", .power = {75, 75, 75}, .field = Field::lanes, .rest = 0, .play = spear_of_justice}};
}
