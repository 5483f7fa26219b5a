#include <algorithm>
#include <cmath>

#include "battle/engine/enemy.h"
#include "battle/hud/screens.h"
#include "core/chapters.h"
#include "core/input.h"
#include "core/state.h"
#include "painting/paint.h"

// The strip at the bottom with the party's level, HP, SP and shields, and the enemies' HP in the upper right corner.

static std::string number(double value) { return digits(std::clamp(value, 0.0, 99999.0)); }

static void draw_guard(Painter& paint, double y) {
    constexpr int shield = 10298, plate = 12, cannot_block = 10414, face_them = 10426;
    switch (battle.turn.guard) {
        case Guard::free:
        case Guard::off:
            if (!touch_screen()) prompt(paint, plate, Button::b, shield, 286, y - (game.dereze_here ? 42 : 32));
            return;
        case Guard::useless:
        case Guard::down:
            paint.text(text(battle.turn.guard == Guard::useless ? cannot_block : face_them), 160 + sway(), 147, loud());
            return;
        case Guard::hidden: return;
    }
}

namespace {
struct Place {  // x in px of each number that the strip at the lower edge shows for a party member
    double shields, left, most, stats, level, hp, sp;
};
constexpr Place places[] = {{123, 142.5, 158, 0, 21, 49, 86}, {160, 173.5, 189, 199, 208, 236, 273}};
}
static void draw_member(Painter& paint, Who who, int look, double y) {
    const Place& at = places[who];
    const Member& me = game.party[who];
    const double line = y - 14;
    constexpr int level = 10199, hp = 10197, sp = 10198;
    const auto count = [&](double value, double x, std::uint32_t colour) {
        label(paint, number(value), x, line, colour, Side::right);
        if (value < 10) label(paint, "0", x - 5 + 0.6 * layout().drop, line, ink::grey, Side::right);
    };
    paint.sprite("spr_battle_hud_actual_shields", look, at.shields, y - 16);
    count(me.shields, at.left, me.shields <= 0 && sway() > 0 ? ink::red : ink::white);
    count(me.shields_max, at.most, ink::white);
    paint.sprite("spr_battle_hud_char_stats", look, at.stats, y - 2);
    label(paint, number(me.level), at.level + 12, line);
    const ShownHp& life = battle.party[who].bearing().hp;
    label(paint, hp_digits(life.shown), at.hp + 13, line, life.falls() || me.hp <= 0 ? ink::red : ink::white);
    label(paint, number(me.sp), at.sp + 13, line);
    label(paint, level, at.level, line, ink::teal);
    label(paint, hp, at.hp, line, boss_look() ? ink::lime : ink::green);
    label(paint, sp, at.sp, line, boss_look() ? ink::pale_violet : ink::violet);
}

// Slot of the enemy at whom the acting party member aims; -1: none.
static int marked_slot() {
    const bool follows = battle.state == State::follow || battle.state == State::follow_2;
    if (!follows && battle.state != State::act && battle.state != State::act_2) return -1;
    return battle.round.of[battle.state == State::act_2 ? him : her].row == Commands::skills ? battle.turn.target_slot
                                                                                             : -1;
}
// An enemy's plate is a bar: from its right end it is dark as far as his HP are gone.
static void darken_lost(Painter& paint, double left, double width, double y) {
    constexpr std::uint32_t dark = 0x251414;
    const double lost = std::floor(width * std::clamp(1 - left, 0.0, 1.0));
    if (lost > 0)
        paint.sprite("spr_dot", 0, 319 - lost, y + 1, {.xscale = lost, .yscale = 7, .tint = dark, .flat = true});
}
static void draw_enemies(Painter& paint) {
    constexpr int hp = 10197;
    const Fight& fight = battle.fight;
    const Boss boss = fight.plan.boss;
    const int enemies = static_cast<int>(std::ranges::count_if(fight.plan.enemies, [](int id) { return id > 0; }));
    const bool many = fight.plan.enemies[1] || fight.plan.enemies[2], wide = boss_fight(boss).long_plates;
    const bool late = game.story == story::saros_fights || game.story == story::chaos_wakes ||
                      boss == Boss::chaos_again || (boss == Boss::chaos && game.story == story::the_end);
    const int look = !many && late ? 2 : 0;
    const Sprite row = wide ? Sprite("spr_battle_murk_hp_long") : Sprite("spr_battle_murk_hp");
    const auto each = [&](auto draw) {
        for (int slot = 0; slot < 3; ++slot) {
            constexpr int steps[] = {0, -8, 8};
            const double y = many ? 16 - 4 * (enemies - 1) + steps[slot] : 8;
            if (fight.plan.enemies[slot]) draw(slot, y + battle.place(HudPanel::enemies));
        }
    };
    each([&](int slot, double y) {
        paint.sprite(row, look, 320, y);
        const int id = fight.plan.enemies[slot];
        darken_lost(paint, battle.foes[slot].bearing.hp.shown / species(id).hp[tier_of(id)], wide ? 110 : 106, y);
        if (marked_slot() == slot) paint.sprite(row, look + 1, 320, y, {.add = true});
    });
    each([&](int slot, double y) {
        const Foe& foe = battle.foes[slot];
        const auto write = [&](const std::string& words, double x, std::uint32_t colour = ink::white) {
            label(paint, words, x, y + 2, colour);
        };
        write(text(hp), wide ? 208 : 212, marked_slot() == slot ? ink::pale_gold : ink::red);
        write(hp_digits(foe.bearing.hp.shown), wide ? 220 : look ? 223 : 224);
        const int name = foe.bearing.hp.falls() ? fight.plan.enemies[slot] : foe.id;
        label(paint, name_of(name), 250, y + 2);
    });
}

void draw_stats(Painter& paint) {
    constexpr int shields = 9685;
    const double y = battle.place(HudPanel::stats);
    const bool enemies = battle.enemy() >= 0 && battle.round.enemies_act, boss = boss_look(),
               his = !battle.hers() && battle.state != State::support_2;
    if (enemies) draw_guard(paint, y);
    if (!his || game.dereze_here) {
        paint.sprite("spr_battle_hud_shields", (boss ? 3 : 0) + (enemies ? 1 : his ? 2 : 0), 160, y);
        const int look = enemies ? 2 : his && battle.state != State::follow_2 ? 4 : boss ? 6 : 0;
        draw_member(paint, her, look, y);
        if (game.dereze_here) draw_member(paint, him, look + 1, y);
        label(paint, shields, 160, y - 7 + kana_drop(),
              enemies || his ? ink::gold
              : boss         ? ink::pale_teal
                             : ink::teal,
              Side::centre);
    }
    draw_enemies(paint);
}
