#include "battle/skills/moves.h"
#include "runtime/world.h"

// Two skills in which Dereze throws something from his own place: three stars (shuriken), or a grenade with several
// explosions (nebula grenade).

namespace {
struct Grenade : Instance {
    bool landed = false;
    void step() override {
        if (landed && (xscale = yscale = step_to(xscale, 0, 0.05)) == 0) destroy(*this);
    }
};
const Types types{row<Grenade>("obj_nebula_grenade")};

Handle throw_one(Ally& a, Kind what) {
    BattleActor& me = a.actor();
    me.pose("spr_dereze_throw", 0, me.rate);
    sound("snd_splash");
    return create(what, me.x - 6, me.y - 6, a.target().depth - over_him);
}
void fly(Ally& a, Handle star, double share) {
    star->x = glide(star->x, a.target().x, share);
    star->y = glide(star->y, a.target().y - 16, share);
}

Script<> shuriken(Ally& a) {
    BattleActor& me = a.actor();
    Clock clock{1};
    co_await clock.at(5);
    sound("snd_emphasis_effect");
    co_await clock.at(30);
    std::array<Handle, 3> stars;
    const auto all_fly = [&] {
        for (const Handle star : stars)
            if (star) {
                fly(a, star, 0.08);
                star->angle -= 24;
            }
    };
    for (Handle& star : stars) {
        star = throw_one(a, "obj_shuriken");
        co_await until([&] {
            all_fly();
            return me.frame >= 12;
        });
    }
    battle.party[him].stand();
    int left = 45;
    co_await until([&] {
        all_fly();
        return --left == 0;
    });
    for (const Handle star : stars) destroy(star);
    burst("spr_triple_explosion", a.target(), over_him);
    sound("snd_explosion_3");
    shake();
    a.hit(a.power);
    co_await frames(120);
}

Script<> nebula_grenade(Ally& a) {
    BattleActor& me = a.actor();
    Clock clock{1};
    co_await clock.at(5);
    sound("snd_notice");
    co_await clock.at(30);
    const Handle grenade = throw_one(a, "obj_nebula_grenade");
    co_await until([&] {
        fly(a, grenade, 0.1);
        if (me.sprite == Sprite("spr_dereze_throw") && me.frame >= 12) battle.party[him].stand();
        return std::fabs(grenade->x - a.target().x) <= 1 && std::fabs(grenade->y - a.target().y + 16) <= 1;
    });
    grenade.as<Grenade>()->landed = true;
    battle.party[him].stand();
    shake();
    sound("snd_synth_laser_2");
    const Vec at{a.target().x, a.target().y};
    for (const Vec from : {Vec{0, 0}, Vec{-16, -16}, Vec{16, -16}}) {
        sound("snd_emphasis_effect");
        effect("spr_nebula_grenade_effect", at.x + from.x, at.y + from.y, {.depth = over_everybody});
        co_await frames(25);
    }
    co_await frames(45);
    effect("explosion_15", at.x, at.y - 16, {.depth = over_everybody});
    shake();
    sound("snd_explosion_3");
    a.hit(a.power);
    co_await frames(120);
}

const Skills rows{
    {.who = him, .number = his::shuriken, .voice = "nva_shuriken", .play = shuriken, .bonus = Bonus::each_hit},
    {.who = him,
     .number = his::nebula_grenade,
     .voice = "nva_nebula_grenade",
     .play = nebula_grenade,
     .bonus = Bonus::each_hit}};
}
