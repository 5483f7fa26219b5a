#include "battle/attacks/dodge_box.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
struct Feather : Bullet {
    void start() override {
        constexpr Tiers<Sprite> looks = "spr_feather";
        sprite = looks[tier_now()];
    }
    void step() override {
        // Turns the feather in its direction of flight, to an angle between 60 and 120 degrees.
        angle = 90 + 80 * vspeed / (std::fabs(vspeed) - hspeed);
        Bullet::step();
    }
};
const Types types{row<Feather>("obj_feather"), row<Bullet>("obj_awall")};

// Feathers fly through the dodge box from the right at random heights. Then come walls with a gap above or below.
Script<> talon_flurry(Attacker& t) {
    static constexpr Tiers<Sprite> walls = "spr_awall";
    constexpr double beyond = DodgeBox::half + 24, gap = 12;
    co_await windup(20);
    const int feathers = t.by(std::array{22, 28, 36}), pause = t.by(std::array{13, 11, 9});
    for (int i = 0; i < feathers; ++i) {
        const double height = rng.real(-DodgeBox::room, DodgeBox::room);
        const Vec speed = fan(t.by(std::array{1.2, 1.4, 1.6}));
        dodge_box->shoot("obj_feather", {beyond, height}, speed);
        co_await frames(pause);
    }
    co_await frames(60);
    for (int i = 0; i < 4 + t.tier; ++i) {
        const int above = rng.one_of({0, 1});
        Bullet& wall =
            dodge_box->shoot("obj_awall", {beyond, above ? gap : -gap}, {-t.by(std::array{1.75, 2.0, 2.25}), 0});
        wall.sprite = t.by(walls);
        wall.yscale = above ? 1 : -1;
        co_await frames(t.by(std::array{56, 50, 46}));
    }
    co_await frames(50);
}
const Attacks rows{{.name = "talon flurry",
                    .power = {15, 60, 180},
                    .guard = Guard::off,
                    .flows = true,
                    .play = in_the_box<talon_flurry>}};
}
