#include "battle/attacks/dodge_box.h"
#include "core/depths.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// Beams burn two of the three lanes, in the tier ZX all three. Then the vessel shoots along the party member's lane.
Script<> lockdown_shot(Attacker& t) {
    static constexpr Tiers<Sprite> shoots = "spr_vessel_shoot";
    Enemy& vessel = t.self();
    co_await windup(29);
    const int safe = t.tier == tiers::zx ? -1 : rng.one_of({0, 1, 2});
    co_await burn_lanes(t, "obj_vessel_laser", safe, {6, 20}, 28);
    co_await next;
    t.release();

    const int aimed = t.target_lane();
    const Hidden away(vessel);
    const Handle gunner = create("obj_vessel_shoot", vessel.x, vessel.y, t.target().depth - 3);
    gunner->pose(t.by(shoots), 0, 0);
    const Guest mark{create("obj_vessel_target", t.tile().x, t.lane(aimed), t.tile().depth - 1)};
    sound("snd_drone");
    sound("snd_footstep");
    t.danger(*gunner, {.strikes = row(aimed), .live = {2, 6}});
    co_await frames(notice(t));
    gunner->rate = 1;
    sound("snd_lasershot");
    co_await reaches(gunner, 2);
    effect("spr_vessel_laser", t.tile().x, t.lane(aimed), {.depth = gunner->depth, .rate = 1.75})->frame = 6;
    co_await reaches(gunner, 7);
    t.calm();
    vessel.visible = true;
}

// Shields fly at the party member six times, by turns along the middle lane and along the two outer lanes.
Script<> shield_thrust(Attacker& t) {
    constexpr int waves[] = {60, 90, 135, 180, 225, 270}, end = 375;
    Clock clock;
    const auto shields_until = [&](int time) {
        return until([&, time] {
            for (Hazard& shield : battle.turn.hazards)  // a shield that has passed the party member strikes no more
                if (shield.it && shield.it->x <= t.tile().x) shield.strikes = nowhere;
            const int left = time - ++clock.now;
            if (time < end) battle.turn.throws_in = left;
            return left <= 0;
        });
    };
    bool middle = true;
    for (const int wave : waves) {
        co_await shields_until(wave);
        t.new_wave();
        const unsigned lanes = middle ? row(1) : row(0) | row(2);
        for (int r = 0; r < 3; ++r)
            if (lanes & row(r)) {
                const Handle shield =
                    t.flyer("obj_vessel_2_shield", t.own_tile().x - 72, t.lane(r),
                            {.strikes = row(r), .touch = true, .once = true}, -t.by(std::array{1.75, 2.0, 2.5}));
                shield->depth = -t.lane(r);
                if (middle) shield->sprite = "spr_vessel2_shield2";
            }
        middle = !middle;
    }
    co_await shields_until(end);
    t.new_wave();
    co_await frames(30);
}

// The cross of light that the vessel's two blades send out. It leaves a trail.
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
        cross->depth = depths::effects;
        co_await gone(blades);
    }
    co_await at_once([&] { return cross->x < t.target().x - 60; });
    t.calm();
    co_await frames(59);
    too_late(t);
    co_await frames(60);
}

// A machine in the middle of the dodge box. Its beam turns five times, each time in the opposite direction. While the
// beam rests, the machine's sprite shows the next direction.
struct Machine : Bullet {
    int turn = 0, frames = 0, goal = 0, waits = 0;
    Machine() {
        harmless = lasts = true;
        alpha = 0;
    }
    void start() override {
        rate = 0;
        angle = rng.real(0, 360);
        draw_goal();
        sound("snd_appear_another");
    }
    void draw_goal() {
        goal = rng.one_of({120, 150, 180, 210, 240});
        frames = 0;
    }
    bool clockwise() const { return turn % 2 == 1; }
    void step() override {
        constexpr int turns = 5, stops = 5, goes_on = 45;
        const std::size_t tier = tier_now();
        if (turn == turns) {
            if (alpha == 0) return destroy(*this);
            alpha = step_to(alpha, 0, 0.1);
        } else if (harmless) {
            if (alpha == 1) {
                constexpr double first[] = {1, 1.5, 2};
                harmless = false;
                spin = first[tier];
                sound("snd_splash");
            } else {
                alpha = step_to(alpha, 1, 0.025);
            }
        } else if (++frames > goal) {
            if (turn == turns - 1) {
                ++turn;
                harmless = true;
                spin = 0;
            } else if (++waits == stops) {
                spin = 0;
                sprite = clockwise() ? Sprite("spr_mecha_madness_1") : Sprite("spr_mecha_madness_2");
                sound("snd_notice");
            } else if (waits == goes_on) {
                ++turn;
                waits = 0;
                spin = tier == tiers::base ? rng.one_of({1.0, 1.0, 1.25, 1.25, 1.5, 1.75, 2.0})
                       : tier == tiers::ex ? rng.one_of({1.5, 1.75, 2.0})
                                           : rng.one_of({2.0, 2.0, 2.25, 2.25, 2.5});
                if (clockwise()) spin = -spin;
                sound("snd_splash");
                draw_goal();
            }
        }
        Bullet::step();
    }
};
Script<> mecha_madness(Attacker&) {
    const Handle machine = dodge_box->shoot("obj_mecha_madness", {0, 0}, {0, 0});
    co_await gone(machine);
}
const Types types{row<Passer>("obj_vessel_2_shield"), row<Once>("obj_cross_katana_sprite"),
                  row<Cross>("obj_cross_katana"), row<Once>("obj_particle_cross_katana"),
                  row<Machine>("obj_mecha_madness")};
const Attacks rows{
    {.name = "cross katana", .power = {90, 180, 270}, .one_hit = true, .flows = true, .play = cross_katana},
    {.name = "mecha madness",
     .power = {65, 130, 195},
     .guard = Guard::off,
     .flows = true,
     .play = in_the_box<mecha_madness>},
    {.name = "heavy mecha madness",
     .power = {75, 140, 205},
     .guard = Guard::off,
     .flows = true,
     .play = in_the_box<mecha_madness>},
    {.name = "lockdown shot", .power = {45, 90, 135}, .field = Field::lanes, .play = lockdown_shot},
    {.name = "shield thrust", .power = {60, 100, 140}, .field = Field::lanes, .recovery = 45, .play = shield_thrust}};
}
