#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"

namespace {
// Her holo stars fly level, each aimed where the member is as it sets out.
Script<> holo_flurry(Attacker& t) {
    static constexpr Tiers<Sprite> stars = "spr_holostar";
    co_await frames(20);
    for (int i = 0; i < t.by(std::array{16, 20, 24}); ++i) {
        const double aimed = dodge_box->y - dodge_box->centre.y;
        const double height = i % 2 ? rng.real(-DodgeBox::room, DodgeBox::room) : aimed;
        Bullet& star = dodge_box->shoot("obj_bullet_guardia_2", {DodgeBox::half + 24, height}, {-t.by(std::array{2.0, 2.4, 2.8}), 0});
        star.sprite = t.by(stars);
        star.xscale = star.yscale = 0.5;
        co_await frames(t.by(std::array{24, 20, 17}));
    }
    co_await frames(60);
}
const Attacks rows{{.name = "holo flurry",
                    .power = {40, 90, 220},
                    .guard = Guard::off,
                    .flows = true,
                    .play = in_the_box<holo_flurry>}};
}
