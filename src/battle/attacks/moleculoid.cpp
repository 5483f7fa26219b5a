#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"

namespace {
// Sparks in a fan, and between them balls of fire that grow before they fly.
Script<> heat_barrage(Attacker& t) {
    static constexpr Tiers<Sprite> sparks = "spr_bullet_moleculoid",
                                   balls{"spr_bullet_moleculoid2", "spr_bullet_moleculoid_ex2", "spr_bullet_moleculoid_zx2"};
    constexpr double edge = DodgeBox::half + 16;
    const double speed = t.by(std::array{1.1, 1.3, 1.5});
    co_await frames(20);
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
const Types types{row<Bullet>("obj_bullet_moleculoid"), row<Orb>("obj_bullet_moleculoid2")};
const Attacks rows{{.name = "heat barrage",
                    .power = {10, 30, 50},
                    .guard = Guard::off,
                    .flows = true,
                    .play = in_the_box<heat_barrage>}};
}
