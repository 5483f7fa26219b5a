#include "battle/attacks/dodge_box.h"
#include "battle/attacks/twins.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
// A ring in the dodge box. It hurts nobody, but when its animation ends, flames fly from it in eight directions.
struct Ring : Bullet {
    Ring() { harmless = true; }
    void animation_end() override {
        sound("snd_fire");
        for (int dx = -1; dx <= 1; ++dx)
            for (int dy = -1; dy <= 1; ++dy) {
                if (dx == 0 && dy == 0) continue;
                const double speed = 0.7 + 0.15 * static_cast<double>(tier_now());
                const Vec from{x + 8 * dx - dodge_box->centre.x, y + 8 * dy - dodge_box->centre.y};
                dodge_box->shoot("obj_bullet_kerberos", from, {speed * dx, speed * dy});
            }
        destroy(*this);
    }
};
Script<> eternal_flame(Attacker& t) {
    co_await windup(20);
    for (int i = 0; i < t.by(std::array{7, 9, 11}); ++i) {
        const double x = rng.real(-32, 32), y = rng.real(-32, 32);
        dodge_box->shoot("obj_bullet_ring", {x, y}, {0, 0});
        co_await frames(t.by(std::array{60, 50, 42}));
    }
    co_await frames(80);
}

struct Meteor : Instance {
    bool strikes = false;
    void step() override {
        if (battle.enemy() < 0) return destroy(*this);
        const Attacker by = attacker_now();
        const BattleActor& body = by.target();
        if (y >= body.y) {
            sound("snd_darkshot");
            effect("spr_meteor_impact", x, y, {.depth = depths::in_the_air - 1, .alpha = 0.8});
            shake();
            return destroy(*this);
        }
        y += by.by(std::array{6, 8, 10});
        constexpr double near = 12;
        if (!strikes || y < body.y - near) return;
        strikes = false;
        by.danger(*this, {.pays = Hazard::nothing});
    }
};
Handle meteor(Attacker& t, double x, bool last) {
    Meteor& it = create_as<Meteor>("kerberos_meteor", x, t.target().y - 160, depths::in_the_air);
    it.strikes = last;
    if (last) t.danger(it, {.touch = true, .damage = 0});  // a shield can block the meteor long before it hurts
    return it;
}
Script<> molten_meteor(Attacker& t) {
    return marked_strikes(t, {.mark = "meteor_marker",
                              .behind = 1,
                              .tempo = {30, 20, 10},
                              .sound = "snd_fire",
                              .strike = meteor,
                              .awaits_effect = true});
}

// Lava on a corner of the grid. It burns the first time that the party member steps on it. That costs HP, but lowers
// neither the rank of the fight nor the combo meter.
struct Lava : Instance {
    void step() override {
        if (!battle.turn.dodging || !overlap(*this, battle.victim().body())) return;
        const Attacker by = attacker_now();
        by.strike({.damage = 50, .shield = false, .meter = false, .counts = false});
        sound("snd_fire");
        effect("lava_explosion", x, y, {.depth = by.target().depth - 2});
        destroy(*this);
    }
    void draw(Painter& paint) const override { paint.sprite(sprite, static_cast<double>(frames_run() / 8 % 4), x, y); }
};
struct Fountain : Once {
    void start() override {
        constexpr double rates[] = {1, 1.25, 1.5};
        sprite = tier_now() == tiers::base ? Sprite("spr_lava_field_1") : Sprite("spr_lava_field_2");
        rate = rates[tier_now()];
    }
    void step() override {
        if (!passed(2)) return;
        sound("snd_fire");
        shake();
    }
};
// The ground cracks under four panels, then lava shoots out of it.
Script<> lava_field(Attacker& t) {
    int where = rng.whole(1, 4);
    const int waves = rng.one_of({2, 2, 2, 3, 4});
    const Range hot = battle.target == her ? between(0, 5) : between(1, 11);
    co_await windup(60);
    for (int i = 0; i < waves; ++i) {
        if (i > 0) {
            where = rng.whole(1, 4);
            co_await windup(5);
        }
        co_await gone(sign(t, over_block(t, "obj_particle_4_panel_kerberos", where), block(where)));
        co_await blast(t, "obj_lava_field", where, hot, true);
        t.new_wave();
    }
    co_await frames(30);
}
const Types types{
    row<Ring>("obj_bullet_ring"), row<Bullet>("obj_bullet_kerberos"),         row<Meteor>("kerberos_meteor"),
    row<Lava>("obj_lava_tile"),   row<Once>("obj_particle_4_panel_kerberos"), row<Fountain>("obj_lava_field")};
const Attacks rows{
    {.name = "molten meteor", .power = {85, 115, 155}, .flows = true, .acting_pose = 2, .play = molten_meteor},
    {.name = "lava field",
     .power = {120, 240, 360},
     .field = Field::grid,
     .recovery = 45,
     .floor = {.tile = "obj_lava_tile", .always = panels_of({1, 3, 7, 9})},
     .play = lava_field},
    {.name = "eternal flame",
     .power = {80, 160, 240},
     .guard = Guard::off,
     .flows = true,
     .acting_pose = 0,
     .play = in_the_box<eternal_flame>}};
}
