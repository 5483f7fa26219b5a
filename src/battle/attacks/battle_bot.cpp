#include "battle/attacks/common.h"
#include "core/settings.h"
#include "painting/paint.h"
#include "runtime/random.h"

namespace {
struct Label {
    Sprite looks[3];                   // the label's sprite in English and Japanese, in Spanish, in Portuguese
    double damage = 0;                 // HP, added to the power of the attack; 0: `does` runs instead
    void (*does)(Fighter&) = nullptr;  // what the label does to the party member instead of damage
    bool blocked = true;               // while the party member's shield is up, the label has no effect
};
// A flame that carries a label. What the label says happens to the party member when the flame passes.
struct Block : Instance {
    const Label* label = nullptr;
    double flame = 0, slows = 0;
    void start() override {
        xscale = 0;
        yscale = 0.5;
    }
    void step() override {
        xscale = step_to(xscale, 0.5, 0.01);
        flame += 0.5;
        hspeed -= slows;
    }
    void draw(Painter& paint) const override {
        const bool gives = sprite == Sprite("spr_10tavi");
        paint.sprite("spr_hyper_buster", flame, x, y - 8, {xscale, yscale, 0, 1, gives ? 0x00ffffu : 0xffffffu});
        paint.sprite(sprite, frame, x, y, {xscale, yscale});
    }
};
void passes(Attacker& by, Instance& block, Met) {
    const Label& label = *static_cast<Block&>(block).label;
    if (!label.does) return;
    if (battle.round.evades) return by.miss();
    label.does(by.victim());
}

constexpr Label hit(Sprite english, Sprite spanish, Sprite portuguese, double damage) {
    return {{english, spanish, portuguese}, damage};
}
void fill_meter(Fighter& who) {
    sound("snd_heal");
    who.charge(10);
}
void take_shields(Fighter& who) {
    sound("snd_synth_laser_2");
    who.stats().shields = std::max(0, who.stats().shields - 3);
}
void take_sp(Fighter& who) {
    sound("snd_synth_laser_2");
    who.stats().sp = std::max(0.0, who.stats().sp - 10);
}
constexpr Label meter{{"spr_10tavi", "spr_10tavi", "spr_10tavi"}, 0, fill_meter, false};
constexpr Label shields{{"spr_shield_deduct", "spr_shield_deduct_lang", "spr_shield_deduct_lang"}, 0, take_shields};
constexpr Label skill_points{{"spr_sp_deduct", "spr_sp_deduct", "spr_sp_deduct"}, 0, take_sp};
constexpr Label twenty = hit("spr_20dmg", "spr_20dmg_es", "spr_20dmg_bp", 20),
                fifty = hit("spr_50dmg", "spr_50dmg_es", "spr_50dmg_bp", 50),
                hundred = hit("spr_100dmg", "spr_100dmg_es", "spr_100dmg_bp", 100),
                more = hit("spr_150dmg", "spr_150dmg_es", "spr_150dmg_bp", 150);
// The labels for the three lanes, one row for each tier of the bot. The upper lane gets a random one of the three, and
// the lanes below it get those that follow in the row, so the order can also be 2 3 1 or 3 1 2.
constexpr Label lane_labels[3][3] = {{meter, twenty, fifty}, {shields, fifty, hundred}, {skill_points, hundred, more}};

Script<> bit_wave(Attacker& t) {
    co_await windup(29);
    const int first = rng.whole(0, 2);
    std::array<Handle, 3> blocks;
    for (int r = 0; r < 3; ++r) {
        const Label& label = lane_labels[t.tier][(r + 3 - first) % 3];
        Block& block = create_as<Block>("obj_bot_damage", t.self().x - 48 + 16 * r, t.lane(r), t.self().depth - 1);
        block.label = &label;
        block.sprite = label.looks[iberian() ? settings.language : 0];
        const double damage = label.damage > 0 ? std::max(0.0, t.power() + label.damage) : 0;
        blocks[r] = t.danger(
            block, {.strikes = row(r), .touch = true, .damage = damage, .patient = label.blocked, .meets = passes});
    }
    t.warn(everywhere);
    co_await until(blocks[0], [](Instance& block) { return block.xscale == 0.5; });
    sound("snd_spawn");
    co_await next;
    sound("snd_lasershot");
    for (const Handle block : blocks) {
        block->hspeed = t.by(std::array{2.5, 3.5, 4.5});
        block.as<Block>()->slows = t.by(std::array{0.25, 0.5, 1.0});
    }
    t.warn(nowhere);
    co_await until(blocks[0], [](Instance& block) { return block.x < view.x - 180; });
}
const Types types{row<Block>("obj_bot_damage")};
const Attacks rows{{.name = "bit wave", .field = Field::lanes, .side = "spr_dummy_side_idle", .play = bit_wave}};
}
