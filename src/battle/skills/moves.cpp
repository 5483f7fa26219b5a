#include "battle/skills/moves.h"

#include <algorithm>
#include <cmath>

#include "battle/engine/enemy.h"
#include "battle/engine/form.h"
#include "battle/prompts/prompts.h"
#include "core/labels.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

bool chance(double percent) { return rng.real(1, 100) <= percent; }

Handle burst(Sprite look, const Instance& on, double nearer, double up) {
    return effect(look, on.x, on.y - up, {.depth = on.depth - nearer});
}

Script<> toss(Ally& ally, Kind what, Vec aim, double depth) {
    BattleActor& me = ally.actor();
    me.pose("spr_zorar_throw", 0, me.rate);
    co_await reaches(me, 4);
    sound("snd_notice");
    const Handle it = create(what, me.x + 16, me.y - 16, depth);
    constexpr double arrives = 10;
    co_await until([&] {
        if (me.frame >= arrives) return true;
        it->x = glide(it->x, aim.x, 0.15);
        it->y = glide(it->y, aim.y, 0.15);
        return false;
    });
    destroy(it);
    me.frame = arrives;
    me.rate = 0;
}

namespace {
struct ChargeBall : Instance {
    double muzzle = 0;  // where it was charged
    void start() override {
        muzzle = x;
        xscale = yscale = 0;
    }
    void step() override { xscale = yscale = step_to(xscale, 1, 0.05); }
    void draw(Painter& paint) const override {
        if (info(sprite).own) return paint.instance(*this);
        const double flown = x - muzzle;
        if (flown > 0) {  // it stretches, draws a tail, and leaves a ring of light where it came from
            constexpr int echoes = 8;
            constexpr double tail = 64, ring = 66;
            if (flown < ring) {
                const double share = flown / ring;
                paint.sprite(sprite, frame, muzzle, y,
                             {.xscale = 0.16 + 0.1 * share,
                              .yscale = 0.8 + 0.9 * share,
                              .alpha = 0.9 * (1 - share),
                              .tint = tint});
            }
            for (int i = echoes; i > 0; --i) {
                const double behind = i / (echoes + 1.0), thin = 1 - behind;
                paint.sprite(sprite, std::fmod(frame + 3 * i, info(sprite).frames), x - std::min(flown, tail) * behind,
                             y, {.xscale = thin, .yscale = 0.85 * thin, .alpha = 0.6 * thin, .tint = tint});
            }
        }
        const double longer = flown > 0 ? 1.15 : 1, lower = flown > 0 ? 0.9 : 1;
        paint.sprite(sprite, frame, x, y, {.xscale = longer * xscale, .yscale = lower * yscale, .tint = tint});
        constexpr double heart = 0.5;  // whatever its colour, its heart is white-hot
        paint.sprite(
            sprite, frame, x + (flown > 0 ? 4 : 0), y,
            {.xscale = heart * longer * xscale, .yscale = heart * lower * yscale, .tint = ink::pale_gold, .add = true});
    }
};
struct Gathered : Instance {
    int age = 0;
    void step() override { ++age; }
    void draw(Painter& paint) const override {
        constexpr int streaks = 30, apart = 5, flight = 22, beat = 38, tail = 5;
        constexpr double far = 56, golden = 137.5 * pi / 180;
        for (int i = 0; i < streaks; ++i) {
            const int flown = age - apart * i;
            if (flown < 0) break;
            const double share = flown % flight / double(flight), angle = golden * (i + flown / flight);
            const Vec out{maths::cos(angle), maths::sin(angle)};
            for (int dot = 0; dot < tail; ++dot) {
                const double distance = far * (1 - share * share) + 2 * dot;
                paint.rectangle(x + distance * out.x - 1, y + distance * out.y - 1, 2, 2, tint, 1 - dot / double(tail));
            }
        }
        const double beats = age % beat / double(beat), ring = 0.8 * (1 - beats);
        paint.sprite("spr_radial", 0, x, y, {.xscale = ring, .yscale = ring, .alpha = beats, .tint = tint});
    }
};
const Types lights{row<ChargeBall>("obj_attack"), row<Gathered>("obj_gathering")};
}
Gathering::Gathering(Vec at, double depth, std::uint32_t colour) : it_(create("obj_gathering", at.x, at.y, depth)) {
    it_->tint = colour;
}
Gathering::~Gathering() { destroy(it_); }

Script<> shoot(Ally& ally, Sprite look, std::uint32_t tint, int charges) {
    BattleActor& me = ally.actor();
    const Prop ball("obj_attack", me.x + 32, me.y - 16, ally.target().depth - far_over_him);
    ball->pose(look, 0, 1);
    ball->tint = tint;
    sound("snd_quenby_charging_end_blip");
    {
        const Gathering light({ball->x, ball->y}, ball->depth + 1, ink::pale_gold);
        if (charges == while_heard)
            co_await silent("snd_quenby_charging_end_blip");
        else
            co_await frames(charges);
    }
    me.rate = 1;
    sound("snd_lasershot");
    co_await until(ball, [&](Instance& it) {
        if (me.frame >= 8) {
            me.frame = 8;
            me.rate = 0;
        }
        it.x += 6;
        return it.x > ally.target().x;
    });
    burst("explosion_15", ally.target());
}

// ---- the dash of the gunsaber

static constexpr double lands = 12, ends = 16;  // frames of the slash animation: the hit and the end of the slash
static void rush(BattleActor& me, const Foe& foe) {
    me.x = glide(me.x, foe.home.x - 12, 0.2);
    me.y = glide(me.y, foe.home.y + species(foe.id).size, 0.2);
    me.rate = 1;
}
Script<> dash(Ally& ally) {
    BattleActor& me = ally.actor();
    me.pose("spr_zorar_gunsaber_slash", 0, 0.5);
    co_await reaches(me, 3.5);
    me.frame = 6;
    me.rate = 0;
    sound("snd_lasersword_1");
    co_await until([&] {
        rush(me, ally.foe());
        return me.frame >= lands;
    });
}
Script<> leap_back(Ally& ally) {
    BattleActor& me = ally.actor();
    const Foe struck = ally.foe();
    co_await until([&] {
        rush(me, struck);
        return me.frame >= ends;
    });
    me.pose("spr_zorar_jumpback", 0, 1);
    co_await until([&] {
        const bool in_the_air = me.frame > 6 && me.frame < 14;
        if (in_the_air) {
            me.x = glide(me.x, me.home.x, 0.2);
            me.y = glide(me.y, me.home.y, 0.2);
        }
        return me.frame >= 14;
    });
}
Script<> ready_again(Ally& ally) {
    BattleActor& me = ally.actor();
    me.pose("spr_zorar_battle_stance_2", 0, 0.25);
    co_await reaches(me, 4);
    me.pose("spr_zorar_gunsaber_slash_2", 0, 0);
}

Script<> dive(Ally& ally, Sprite spinning, void (*spins)(Ally&, void* sum, bool hit), void* sum, double rate) {
    BattleActor& me = ally.actor();
    const Vec floor{me.x, me.y}, at{ally.target().x, ally.target().y};
    constexpr double high = 196, spins_at = 96;
    const InFront front(ally);
    effect("hits_2", me.x, me.y, {.depth = -500});
    me.pose("spr_zorar_jet_1_right", 0, 1);
    co_await at_once([&] {
        me.x += 2;
        me.y -= 3;
        return me.y <= at.y - high;
    });
    me.pose(spinning, 0, rate);
    me.angle = -90;
    me.x = at.x;
    me.y = at.y - spins_at;
    co_await ask(Spin(ally.target()), [&](const Spin& now) {
        me.angle = now.angle;
        spins(ally, sum, now.hit);
    });
    me.pose("spr_zorar_jet_1_right", 0, 1);
    me.x = floor.x;
    me.y = floor.y - high;
    me.angle = 0;
    co_await until([&] { return (me.y += 4) > floor.y; });
    effect("hits_2", me.x, me.y, {.depth = -500});
    me.pose("spr_zorar_stance", 0, 0.25);
}
Script<> raise_arm(Ally& ally) {
    BattleActor& me = ally.actor();
    me.pose("spr_zorar_item_shield", 0, me.rate);
    co_await reaches(me, 8);
    me.frame = 8;
    me.rate = 0;
}
void draw_blade(BattleActor& who, Sprite pose) {
    who.pose(pose, 0, 0);
    sound("snd_splash");
    effect("dust_effect2", who.x, who.y, {.depth = who.depth - blow_over_him, .alpha = 0.8})->xscale = -1;
}
void Trail::step() {
    if (++frames % 5 != 0) return;
    const BattleActor& me = of.actor();
    Instance& left = *create(image, me.x, me.y, me.depth + 1);
    if (of.who == him && phase_form) left.sprite = "spr_dereze_antisaber_effect_phase";
}
Script<> dash_along(Ally& ally, double short_of, double speed, Trail& trail) {
    BattleActor& me = ally.actor();
    co_await until([&] {
        const double end = ally.foe().tile->x - short_of;
        trail.step();
        me.x = std::min(me.x + speed, end);
        return me.x >= end;
    });
}

Script<> rest_at(Instance& who, double picture, int frames) {
    const Sprite look = who.sprite;
    co_await until([&who, look, picture, frames]() mutable {
        if (who.sprite == look && who.frame >= picture) {
            who.frame = picture;
            who.rate = 0;
        }
        return --frames <= 0;
    });
}

Prop::Prop(Kind kind, double x, double y, double depth) : it_(create(kind, x, y, depth)) {}
Prop::~Prop() { destroy(it_); }

// ---- the cheesecake bomb and its pieces

void draw_cake(Painter& paint, const Instance& cake, int countdown, int burning) {
    constexpr double turns = 0.4;
    paint.instance(cake);
    paint.sprite("spr_cbomb_timer", countdown, cake.x, cake.y, {.alpha = cake.alpha});
    if (burning > 0) paint.sprite("spr_charging_3", turns * burning, cake.x, cake.y + 6, {.add = true});
}
void scatter_cake(const Instance& cake) {
    constexpr int ways[12][2] = {{0, -3}, {1, -2}, {2, -1}, {3, 0},  {2, 1},   {1, 2},
                                 {0, 3},  {-1, 2}, {-2, 1}, {-3, 0}, {-2, -1}, {-1, -2}};
    for (const auto& way : ways) {
        Instance& piece = *create("obj_cbomb_cheesecake", cake.x, cake.y, -888);
        piece.hspeed = way[0];
        piece.vspeed = way[1];
    }
}

// ---- the acting party member, drawn in front of all others

namespace {
struct FrontCopy : Instance {
    Who who = her;
    // In tall rooms figures have smaller depths than over_fighters, and the copy must be in front of them all.
    void start() override { depth = std::min(depths::over_fighters, -battle.fight.centre.y - 100); }
    void step() override {
        if (battle.state != State::act && battle.state != State::act_2) destroy(*this);
    }
    void draw(Painter& paint) const override {
        const Instance& it = battle.party[who].figure();
        if (it.visible) battle.party[who].bearing().draw(paint, it);
    }
};
const Types types{row<FrontCopy>("obj_dummy_actor"), row<FrontCopy>("obj_dummy_actor_dereze")};
}
Handle bring_to_front(const Ally& ally) {
    const BattleActor& me = ally.actor();
    const Handle copy = create(ally.who == her ? Kind("obj_dummy_actor") : Kind("obj_dummy_actor_dereze"), me.x, me.y);
    copy.as<FrontCopy>()->who = ally.who;
    return copy;
}
InFront::InFront(const Ally& ally) : copy_(bring_to_front(ally)) {}
InFront::~InFront() { destroy(copy_); }
