#include "battle/attacks/dodge_box.h"
#include "core/state.h"
#include "runtime/random.h"

namespace {
constexpr Tiers<Sprite> poised = "spr_moleculoid_attack_pose";

// Moleculoid suddenly stands before the party member, draws back and cuts with fire. One cut in ten does no damage.
Script<> firestrike(Attacker& t) {
    static constexpr Tiers<Sprite> fire = "FireSlash";
    constexpr double near = 32, back = 12;
    constexpr int lunge = 15;              // frames from the start of the cut until Moleculoid lunges
    constexpr int strikes = 5, over = 10;  // the cut hurts between these frames of its animation
    Enemy& he = t.self();
    const double swing = t.by(std::array{0.1, 0.15, 0.2}), before = t.target().x + near;
    const int wait = t.by(std::array{30, 20, 10});
    if (rng.whole(0, 9) == 0) t.power() = 0;
    const bool empty = t.power() <= 0;
    co_await frames(wait);
    he.x = before;
    const auto draw_back = [&] { he.x = glide(he.x, before + back, swing); };
    draw_back();
    co_await until([&, left = wait]() mutable {
        draw_back();
        return --left <= 0;
    });
    const Handle cut = effect(t.by(fire), he.x, he.y, {.depth = t.target().depth - blow_over_him, .alpha = 0.8});
    co_await until([&, left = lunge]() mutable {
        draw_back();
        return --left <= 0;
    });
    if (cut) t.danger(*cut, {.live = from(strikes), .damage = empty ? 0.0 : -1.0});
    co_await at_once([&] {
        he.x = glide(he.x, before, 2 * swing);
        cut->x = he.x;
        if (!cut || cut->frame >= strikes) {
            battle.turn.guard = Guard::off;
            if (empty) t.miss();
        }
        return !cut || cut->frame >= over;
    });
    battle.turn.hazards.clear();
    Clock clock{1};
    co_await clock.at(45);
}

struct Fireball : Instance {
    void start() override {
        constexpr Tiers<Sprite> looks = "spr_fireball";
        sprite = looks[game.mode == Mode::battle ? tier_now() : difficulty_tier()];
    }
    void step() override { angle += 2; }
};
// Seven balls of fire spread out like a fan. Only the one that flies horizontally can hurt the party member.
Script<> vortex_burst(Attacker& t) {
    static constexpr Tiers<Sprite> charge = "spr_murk_moleculoid_vortex_charge";
    const double speed = t.by(std::array{6, 8, 10}), spread = t.by(std::array{1.0, 1.5, 2.0});
    Enemy& he = t.self();
    Clock charging{1};
    co_await charging.at(2);
    he.pose(t.by(charge), 0, 1);
    sound("snd_photonfield");
    co_await charging.at(60);
    sound("snd_notice");
    t.cue();
    co_await windup(charging, 90);
    he.pose(t.by(poised), 0, 1);
    sound("snd_synth_laser_2");
    for (const int way : {0, -3, -2, -1, 1, 2, 3}) {
        const Hazard hits{.touch = true}, passes{.strikes = nowhere};
        const Handle ball = t.flyer("obj_burst_ball", he.x, t.target().y, way == 0 ? hits : passes, -speed);
        ball->vspeed = way * spread;
        ball->depth = t.target().depth - 1;
    }
    Clock flight{1};
    co_await flight.at(60);
    too_late(t);
    co_await flight.at(120);
}

// Sparks fly through the dodge box from the right. Every third one is a ball of fire, which grows before it flies.
Script<> heat_barrage(Attacker& t) {
    static constexpr Tiers<Sprite> sparks = "spr_bullet_moleculoid",
                                   balls{"spr_bullet_moleculoid2", "spr_bullet_moleculoid_ex2",
                                         "spr_bullet_moleculoid_zx2"};
    constexpr double edge = DodgeBox::half + 16;
    const double speed = t.by(std::array{1.1, 1.3, 1.5});
    co_await windup(20);
    for (int i = 1; i <= t.by(std::array{22, 28, 34}); ++i) {
        const double height = rng.real(-DodgeBox::room, DodgeBox::room);
        if (i % 3 == 0) {
            Orb& ball = dodge_box->grow("obj_bullet_moleculoid2", {edge - 8, height}, speed * (1 + 0.5 * t.tier));
            ball.sprite = t.by(balls);
        } else {
            const Vec way = fan(speed);
            dodge_box->shoot("obj_bullet_moleculoid", {edge, height}, way).sprite = t.by(sparks);
        }
        co_await frames(t.by(std::array{16, 14, 12}));
    }
    co_await frames(80);
}
const Types types{row<Bullet>("obj_bullet_moleculoid"), row<Orb>("obj_bullet_moleculoid2"),
                  row<Fireball>("obj_burst_ball")};
const Attacks rows{
    {.name = "firestrike", .power = {10, 65, 110}, .flows = true, .from_there = true, .play = firestrike},
    {.name = "vortex burst",
     .power = {25, 80, 125},
     .one_hit = true,
     .flows = true,
     .acting_pose = 2,
     .side = poised,
     .play = vortex_burst},
    {.name = "heat barrage",
     .power = {10, 30, 50},
     .guard = Guard::off,
     .flows = true,
     .play = in_the_box<heat_barrage>}};
}
