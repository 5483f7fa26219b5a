#include "battle/attacks/common.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Beams burn all lanes but one, of the highest tier all three; then a shot goes along the lane where the member stands.
Script<> lockdown_shot(Attacker& t) {
    static constexpr Tiers<Sprite> shoots = "spr_vessel_shoot";
    Enemy& vessel = t.self();
    co_await frames(29);
    const int safe = t.tier == 2 ? -1 : rng.one_of({0, 1, 2});
    co_await burn_lanes(t, "obj_vessel_laser", safe, {6, 20}, 28);
    co_await next;
    t.release();

    const int aimed = t.aimed();
    const Hidden away(vessel);
    const Handle gunner = create("obj_vessel_shoot", vessel.x, vessel.y, t.target().depth - 3);
    gunner->pose(t.by(shoots), 0, 0);
    const Handle mark = create("obj_vessel_target", t.tile().x, t.lane(aimed), t.tile().depth - 1);
    sound("snd_drone");
    sound("snd_footstep");
    t.warn(row(aimed));
    co_await frames(notice(t));
    gunner->rate = 1;
    sound("snd_lasershot");
    t.danger(*gunner, {.strikes = row(aimed), .live = {2, 6}});
    co_await reaches(gunner, 7);
    destroy(mark);
    t.calm();
    vessel.visible = true;
}

// Shields bash along the middle lane, then along the two others, and so on.
Script<> shield_thrust(Attacker& t) {
    constexpr int waves[] = {60, 90, 135, 180, 225, 270};
    Clock clock;
    bool middle = true;
    for (const int wave : waves) {
        co_await clock.at(wave);
        t.new_wave();
        const unsigned lanes = middle ? row(1) : row(0) | row(2);
        for (int r = 0; r < 3; ++r)
            if (lanes & row(r)) {
                const Handle shield = t.flyer("obj_vessel_2_shield", t.own_tile().x - 72, t.lane(r),
                                              {.strikes = row(r), .touch = true}, -t.by(std::array{3.5, 4.0, 4.5}));
                shield->depth = -t.lane(r);
                if (middle) shield->sprite = "spr_vessel2_shield2";
            }
        t.warn(lanes);
        middle = !middle;
    }
    co_await clock.at(330);
    t.warn(nowhere);
    co_await clock.at(375);
    t.new_wave();
    co_await frames(30);
}

// He draws his blades and is gone behind them; what they send flies on, whatever it meets.
struct Cross : Instance {
    double since_trail = 0;
    void step() override {
        const double apart = -2 * hspeed / 3;
        if (++since_trail < apart) return;
        since_trail = 0;
        create("obj_particle_cross_katana", x, y, depth + 99);
    }
};
Script<> cross_katana(Attacker& t) {
    static constexpr Tiers<Sprite> draws = "spr_vessel2_sword";
    Enemy& vessel = t.self();
    Handle cross;
    {
        const Hidden away(vessel);
        const Handle blades = create("obj_cross_katana_sprite", vessel.x, vessel.y, vessel.depth - 1);
        blades->pose(t.by(draws), 0, 1.5);
        sound("snd_woop");
        co_await reaches(blades, 11);
        sound("snd_synth_laser_2");
        cross = t.flyer("obj_cross_katana", blades->x, t.target().y, {.touch = true}, -t.by(std::array{6, 8, 10}));
        cross->depth = -8888;
        co_await gone(blades);
    }
    co_await at_once([&] {
        if (t.target().hurt) battle.turn.guard = Guard::off;
        return cross->x < t.target().x - 60;
    });
    t.calm();
    co_await frames(59);
    if (t.victim().up()) t.target().pose(t.victim().role().guard, 0, 0.25);
    battle.turn.guard = Guard::off;
    co_await frames(60);
}
const Types types{row<Passer>("obj_vessel_2_shield"), row<Once>("obj_cross_katana_sprite"), row<Cross>("obj_cross_katana"),
                  row<Once>("obj_particle_cross_katana")};
const Attacks rows{
    {.name = "cross katana", .power = {90, 180, 270}, .flows = true, .play = cross_katana},
    {.name = "lockdown shot", .power = {45, 90, 135}, .field = Field::lanes, .play = lockdown_shot},
    {.name = "shield thrust", .power = {60, 100, 140}, .field = Field::lanes, .recovery = 45, .play = shield_thrust}};
}
