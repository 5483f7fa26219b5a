#include "battle/engine/enemy.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
constexpr std::array<int, 4> slow{4, 6, 4, 6}, quick{6, 8, 6, 8}, quickest{8, 10, 8, 10};
int speed(const Attacker& t) { return rng.one_of(t.by(std::array{slow, quick, quickest})); }
constexpr double out_of_reach = 160, radius = 90 / pi;

const Types types{row<Once>("obj_particle_hyperbee")};

// The bee leaves the view at the top. Then she dashes one to four times along the lane where the party member stands.
Script<> hyperdash(Attacker& t) {
    Enemy& bee = t.self();
    effect("spr_smoke4", bee.x, bee.y, {.depth = bee.depth + 10});
    co_await at_once([&] { return (bee.y -= 2) <= view.y; });
    static constexpr Tiers<Sprite> dives = "spr_murk_hyperbee_attack";
    static constexpr Tiers<Sprite> hovers = "spr_murk_hyperbee_idle";
    bee.pose(dives[t.tier]);
    const int fast = speed(t);
    const int passes = rng.one_of(t.by(std::array<std::array<int, 4>, 3>{{{1, 2, 2, 3}, {2, 2, 3, 4}, {2, 3, 3, 4}}}));
    for (int pass = 0; pass < passes; ++pass) {
        if (pass > 0) t.new_wave();
        bee.x = view.x + view.width;
        bee.y = t.target().y;
        battle.turn.hazards.clear();
        t.danger(bee, {.strikes = row(t.target_lane()), .touch = true});
        int since_puff = 0;
        if (pass > 0) co_await next;
        co_await at_once([&] {
            if (++since_puff == 4 - t.tier) {
                create("obj_particle_hyperbee", bee.x, bee.y, bee.depth);
                since_puff = 0;
            }
            return (bee.x -= fast) < t.target().x - out_of_reach;
        });
    }
    bee.pose(hovers[t.tier]);
}

// The bee flies up, circles once and darts at the party member. Only a shield helps.
Script<> tackle(Attacker& t) {
    Enemy& bee = t.self();
    const Vec stood{bee.x, bee.y};
    t.danger(bee, {.touch = true});
    co_await at_once([&] { return (bee.y -= 2) <= stood.y - radius; });
    double angle = 0;
    Handle glint;  // flashes in the bee's eyes to warn the player before she darts
    co_await at_once([&] {
        constexpr double flashes = 210, eyes = 36;
        angle += 3;
        const Vec round = along(32, angle);
        bee.x = stood.x + radius - round.x;
        bee.y = stood.y - radius + round.y;
        if (angle == flashes) glint = effect("spr_glint", bee.x, bee.y - eyes);
        if (glint) {
            glint->x = bee.x;
            glint->y = bee.y - eyes;
        }
        battle.turn.throws_in = static_cast<int>(stood.y - bee.y);  // she falls about 1 px a frame, then darts
        return bee.y >= stood.y - 1;
    });
    bee.y = stood.y;
    const int fast = speed(t);
    co_await at_once([&] { return (bee.x -= fast) < t.own_tile().x; });
    sound("snd_notice");
    t.cue();
    co_await until([&] { return (bee.x -= fast) < t.target().x - out_of_reach; });
}
const Attacks rows{
    {.name = "hyperdash",
     .power = {15, 90, 150},
     .field = Field::lanes,
     .flows = true,
     .drop_in = true,
     .play = hyperdash},
    {.name = "tackle", .power = {10, 60, 120}, .flows = true, .drop_in = true, .play = tackle},
};
}
