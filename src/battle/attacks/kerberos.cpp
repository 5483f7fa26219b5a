#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"

namespace {
constexpr double spread = 0.7;
// Harmless while it closes; then flames fly off in all eight directions.
struct Ring : Bullet {
    Ring() { harmless = true; }
    void animation_end() override {
        sound("snd_fire");
        for (int dx = -1; dx <= 1; ++dx)
            for (int dy = -1; dy <= 1; ++dy) {
                if (dx == 0 && dy == 0) continue;
                const double speed = spread + 0.15 * static_cast<double>(tier_now());
                const Vec from{x + 8 * dx - dodge_box->centre.x, y + 8 * dy - dodge_box->centre.y};
                dodge_box->shoot("obj_bullet_kerberos", from, {speed * dx, speed * dy});
            }
        destroy(*this);
    }
};
Script<> eternal_flame(Attacker& t) {
    co_await frames(20);
    for (int i = 0; i < t.by(std::array{7, 9, 11}); ++i) {
        const double x = rng.real(-32, 32), y = rng.real(-32, 32);
        dodge_box->shoot("obj_bullet_ring", {x, y}, {0, 0});
        co_await frames(t.by(std::array{60, 50, 42}));
    }
    co_await frames(80);
}
const Types types{row<Ring>("obj_bullet_ring"), row<Bullet>("obj_bullet_kerberos")};
const Attacks rows{{.name = "eternal flame",
                    .power = {80, 160, 240},
                    .guard = Guard::off,
                    .flows = true,
                    .pose = 0,
                    .play = in_the_box<eternal_flame>}};
}
