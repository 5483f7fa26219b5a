#include "battle/engine/enemy.h"
#include "battle/hud/screens.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/maths.h"

// HUD parts that show whose turn it is, the four commands, the enemies' special abilities, and the party's effects
// that last several rounds.

static bool several_enemies() { return battle.fight.plan.enemies[1] || battle.fight.plan.enemies[2]; }

static void draw_banners(Painter& paint) {
    constexpr int yours = 7798, theirs = 7799;
    const double y = battle.place(HudPanel::phase), y_enemies = battle.place(HudPanel::enemy_phase);
    const bool boss = boss_look(), several = several_enemies() || battle.fight.plan.boss == Boss::murk_slayer_again,
               his = !battle.hers();
    constexpr struct { int hers, his, enemies; } usual{0, 3, 1}, of_boss{4, 5, 2}, of_bosses{7, 8, 6};
    const auto& pictures = !boss ? usual : several ? of_bosses : of_boss;
    if (!his || game.dereze_here) {
        paint.sprite("spr_battle_hud_phase", his ? pictures.his : pictures.hers, 160, y);
        if (!boss) label(paint, yours, 160, y + 13, ink::lime, Side::centre);
    }
    paint.sprite("spr_battle_hud_phase", pictures.enemies, 160, y_enemies);
    if (!boss) label(paint, theirs, 160, y_enemies + 13, ink::pale_red, Side::centre);
    if (battle.fight.plan.rounds != 0) {
        constexpr int turns = 9769;
        paint.sprite("spr_turns_meter", 0, 160, y + 27);
        label(paint, digits(flag(flags::rounds_left)), 188, y + 27, ink::white, Side::centre);
        label(paint, turns, 154, y + 27, ink::white, Side::centre);
    }
}

static void draw_commands(Painter& paint) {
    const bool his = !battle.hers();
    if (!among(battle.state, {State::command, State::skills, State::items, State::support, State::command_2,
                              State::skills_2, State::items_2, State::support_2}))
        return;
    const int chosen = battle.round.of[his ? him : her].row;
    for (int row = 0; row < 4; ++row) {
        constexpr int names = 7794;
        const double top = battle.place(HudPanel::phase), y = top + 16 * row;
        paint.sprite("spr_hud_menu_buttons", his, 4, y + 9);
        paint.sprite("spr_hud_menu_buttons_icons", row + (his ? 4 : 0), 69, y + 16,
                     {.xscale = row == chosen ? maths::sin(controller->sway / 3) : 1});
        menu_row(paint, names + row, row, chosen, top);
    }
}

const AbilityLook& look_of(Ability one) {
    static constexpr struct {
        Ability ability;
        AbilityLook look;
    } looks[] = {{Ability::none, {}},
                 {Ability::sabotage, {.name_plate = 2, .name = 12134, .words_plate = 1, .words = 12385}},
                 {Ability::regrowth, {.name_plate = 1, .name = 12128, .words_plate = 2, .words = 12384}},
                 {Ability::undying, {.name_plate = 0, .name = 12127, .words_plate = 3, .words = 12383}},
                 {Ability::iron_will, {.name_plate = 0, .name = 12381, .words_plate = 3, .words = 12382}}};
    return std::ranges::find(looks, one, [](const auto& row) { return row.ability; })->look;
}
static void draw_abilities(Painter& paint) {
    if (battle.state < State::command || battle.state >= State::act) return;
    const bool open = battle.fight.menu.abilities;
    const auto ability = [](int slot) { return ability_of(battle.foes[slot].id); };
    constexpr Ability none = Ability::none;
    if (ability(0) == none && ability(1) == none && ability(2) == none) return;
    paint.sprite("spr_database_abilities_prompt", 1, 309, 38);
    glyph(paint, Button::x, 308, 71);
    const double aside = open ? -100 : 0;
    for (int slot = 0; slot < 3; ++slot) {
        if (ability(slot) == none) continue;
        paint.sprite("spr_database_abilities", look_of(ability(slot)).name_plate, 309 + aside, 38 + 10 * slot);
        label(paint, look_of(ability(slot)).name, 323 + aside, 40 + 10 * slot);
    }
    if (!open) return;
    for (int slot = 0; slot < 3; ++slot) {
        const AbilityLook& look = look_of(ability(slot));
        paint.sprite("spr_ability_menu", look.words_plate, 90, 69 + 25 * slot);
        if (look.words) paragraph(paint, text(look.words), 94, 73 + below_rim() + 25 * slot, 200);
    }
}

static void draw_lasting_effects(Painter& paint) {
    const Fight& fight = battle.fight;
    const int left[] = {fight.vital, fight.crimson, fight.regrowth};
    const int set = (left[0] > 0) + 2 * (left[1] > 0) + 4 * (left[2] > 0);  // one bit for each effect
    constexpr int frames[] = {-1, 0, 1, 3, 2, 4, 5, 6};                     // the frame that shows each value of `set`
    if (!set) return;
    double y = battle.place(HudPanel::stats) - 34;
    paint.sprite("spr_player_indicators_zorar", frames[set], 0, y);
    y -= 7;
    for (const int rounds : left)
        if (rounds > 0) {
            label(paint, std::to_string(rounds), 13, y);
            y -= 9;
        }
}

void draw_phase(Painter& paint) {
    draw_abilities(paint);
    draw_banners(paint);
    draw_lasting_effects(paint);
    draw_commands(paint);
}
