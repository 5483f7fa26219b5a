#include "battle/attacks/twins.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr Tiers<Sprite> throws = "spr_murk_grimrock_attack_pose", calls = "spr_murk_grimrock_attack_pose2",
                        rocks = "spr_murk_grimrock_rock", meteors = "spr_murk_grimrock_rock2";
constexpr std::array<double, 3> speeds{4, 6, 8};

Script<> rock_blast(Attacker& t) {
    return rock_waves(t, {.thing = "obj_bm_grimrock_rock", .looks = rocks, .speed = speeds});
}

struct Meteor : Instance {
    void step() override { create("obj_particle_grimrock", x, y, depth); }
};
// Meteors fall diagonally from the right, one on each lane in `lanes`, all at the same time.
Script<> shower(Attacker& t, Clock& clock, unsigned lanes, Handle& burst) {
    constexpr double away = 128, shield_meets = 47.9;
    std::array<Handle, 3> falling;
    Handle one;
    for (int r = 0; r < 3; ++r) {
        if (!(lanes & row(r))) continue;
        const double speed = t.by(speeds);
        // The meteor starts one step further on its way, because it must already move in this frame.
        one = t.flyer("obj_bm_grimrock_meteor", t.tile().x + away - speed, t.lane(r) - away + speed,
                      {.strikes = lanes, .reach = shield_meets, .damage = 0}, -speed);
        one->vspeed = speed;
        one->angle = 135;
        one->depth = t.self().depth;
        one->pose(t.by(meteors));
        falling[r] = one;
    }
    co_await until([&] {
        ++clock.now;  // the script counts the frames itself, because it does not wait with Clock::at() here
        return one->x <= t.tile().x;
    });
    if (lanes == everywhere)
        strike_surely(t);
    else if (lanes & panel_bit(t.panel()))
        t.strike();
    sound("snd_explosion_2");
    for (const Handle it : falling)
        if (it) burst = effect("explosion_12", it->x, it->y, {.depth = t.target().depth - blow_over_him, .alpha = 0.8});
    t.calm();
}
// Grimrock disappears in dust, runs under the floor along the middle lane and strikes a party member who stands there.
Script<> charge(Attacker& t) {
    static constexpr Tiers<Sprite> heaps = "spr_murk_grimrock_burrow";
    Enemy& he = t.self();
    effect("dust_effect2", he.x, he.y, {.alpha = 0.8});
    sound("snd_heavy_splash");
    const Under floor(t, t.by(calls), t.by(heaps));
    t.danger(he, {.strikes = row(1), .touch = true, .damage = 0});
    co_await until([&] { return (he.x -= t.by(speeds)) <= t.tile().x + 24; });
    if (row(1) & panel_bit(t.panel())) strike_surely(t);
    sound("snd_synth_laser_2");
    shake();
    effect("spr_impact", he.x, he.y, {.depth = floor.shape.it->depth - 1, .alpha = 0.8});
    co_await frames(29);
    t.calm();
    co_await at_once([&] { return (he.x = glide(he.x, t.own_tile().x, 0.1)) >= t.own_tile().x - 1; });
}
// Meteors fall on two of the three lanes. After that, either meteors fall on all lanes, so that only a shield helps, or
// Grimrock himself charges.
Script<> meteor_shower(Attacker& t) {
    sound("snd_appear");
    const int safe = rng.one_of({0, 2, 1});
    const bool charges = rng.one_of({false, true});
    const unsigned lanes = everywhere & ~row(safe);
    Handle burst;
    t.warn(lanes);
    Clock clock{1};
    co_await clock.at(45);
    clock = {1};
    co_await shower(t, clock, lanes, burst);
    t.warn(nowhere);
    co_await clock.at(45);
    t.new_wave();
    if (t.power() == 0)  // an evaded hit has set the power to 0
        t.power() = t.by(battle.turn.attack->power);
    co_await clock.at(80);
    constexpr double eyes = 34;
    if (charges) effect("spr_glint", t.self().x, t.self().y - eyes);
    co_await windup(clock, 90);
    if (charges) {
        co_await windup(5);
        co_await charge(t);
    } else {
        t.warn(everywhere);
        sound("snd_appear");
        co_await clock.at(135);
        t.new_wave();
        co_await shower(t, clock, everywhere, burst);
        co_await gone(burst);
    }
    t.new_wave();
}
const Types types{row<Meteor>("obj_bm_grimrock_meteor"), row<Once>("obj_particle_grimrock")};
const Attacks rows{
    {.name = "rock blast", .power = {10, 40, 80}, .field = Field::lanes, .side = throws, .play = rock_blast},
    {.name = "meteor shower",
     .power = {15, 75, 150},
     .field = Field::lanes,
     .flows = true,
     .side = calls,
     .play = meteor_shower}};
}
