#include "battle/engine/form.h"
#include "battle/hud/hud.h"
#include "battle/skills/table.h"
#include "core/audio.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/state.h"
#include "items/items.h"
#include "painting/paint.h"

// The grid of a party member's skills, two rows of ten, with name, level, power and cost of the skill under the cursor.

constexpr int last_skill = skills_each - 1;

static int level_of(Who who, int number) {
    return std::clamp(game.skill_level[who][std::clamp(number, 0, last_skill)], 0, 4);
}
int skill_picture(Who who, int number) {
    return std::clamp(number, 0, last_skill) + 20 * (std::max(1, level_of(who, number)) - 1) + (who == him ? 80 : 0);
}

// Moves the cursor as the player presses the arrows. It jumps over skills that the party member does not have.
void move_skill_cursor(Who who) {
    int& at = battle.fight.of[who].skill;
    const auto owned = [&](int cell) { return level_of(who, cell) > 0; };
    const auto walk = [&](int steps, int way) {
        if (steps == 0) return;
        at += steps;
        for (int tries = 0; tries < 20 && !owned(at); ++tries) at += way;
    };
    const auto pressed = [](Button button) { return input.pressed(button) ? 1 : 0; };
    const int across = input.across(), down = input.down();
    const bool sounds =
        pressed(Button::left) || (pressed(Button::right) && at != last_skill) ||
        (in_battle() && ((pressed(Button::up) && at != 0) || (pressed(Button::down) && at != last_skill)));
    if (sounds) sound("snd_cursor");
    if (pressed(Button::left) && at == 0) at = 10;  // walk() then moves it to 9, the last skill of the upper row
    walk(across, across);
    walk(10 * down, down);
    at = std::clamp(at, 0, last_skill);
    while (at > 0 && !owned(at)) --at;
}

// In the pause menu the player can use a skill booster or a gumdrop on the skill under the cursor. Draws the button for
// one of these two items, and how many the party has.
static void draw_offer(Painter& paint, int item, Sprite plate, int deed, double x, double words, double y, double row) {
    if (stock(item) <= 0) return;
    paint.sprite(plate, button_family(), x, y + 88);
    label(paint, deed, words, y + 96);
    paint.sprite("spr_item_quantity_hud_active_skills", 0, 318, y + row - 2);
    label_within(paint, item_name(item), 223, y + row, 76);
    label(paint, digits(stock(item)), 305, y + row);
}
static void draw_buttons(Painter& paint, Who who, double y) {
    constexpr int choose = 9745, back = 9735, combo = 10297, phase = 10299;
    const bool touch = touch_screen(),
               deciding = who == her ? battle.fight.menu.picking_combo : flag(form_menu) != form_menu_closed;
    if (!touch) prompt(paint, 0, Button::a, choose, 284, y + 94);
    if (deciding && !touch) prompt(paint, 3, Button::b, back, who == her ? 224 : 220, y + 94);
    if (deciding) return;
    if (who == her)
        prompt(paint, 7, Button::x, combo, 216, y + 94, ink::gold);
    else if (!phase_form)
        prompt(paint, 13, Button::x, phase, 212, y + 94, ink::pale_red);
}

void draw_skill_grid(Painter& paint, Who who, double y, bool cursor) {
    const OfFight& mine = battle.fight.of[who];
    const int chosen = std::clamp(mine.skill, 0, last_skill), level = std::max(1, level_of(who, chosen));
    const auto place = [&](int cell) { return Vec{135.0 + 18 * (cell % 10), y + (cell < 10 ? 39 : 57)}; };
    constexpr int title = 9680, level_word = 10199, power_word = 10280, cost_word = 10281, level_up = 9778,
                  less_sp = 9708;

    paint.sprite("spr_battle_hud_active_skills", who, 0, y);
    label(paint, title, 54, y + 13, ink::pale_teal, Side::centre);
    if (!in_battle()) {
        draw_offer(paint, items::skill_booster, "spr_skill_booster_prompts", level_up, 243, 150, y, 4);
        draw_offer(paint, items::gumdrop, "spr_gumdrop_prompts", less_sp, 324, 257, y, 15);
    }
    for (int cell = 0; cell <= last_skill; ++cell) {
        if (level_of(who, cell) == 0) continue;
        const Vec at = place(cell);
        paint.sprite("spr_battle_hud_skills_icons_borders", 0, at.x, at.y);
        paint.sprite("spr_battle_hud_skills_icons_active", skill_picture(who, cell), at.x, at.y);
    }
    constexpr int seal = 3;
    for (const int cell : mine.sealed)
        if (cell >= 0 && cell <= last_skill)
            paint.sprite("spr_battle_hud_skills_icons_borders", seal, place(cell).x, place(cell).y);
    if (cursor) paint.sprite("spr_main_cursor", controller->cursor_picture, place(chosen).x, place(chosen).y);
    if (battle.state == State::skills || battle.state == State::skills_2) draw_buttons(paint, who, y);

    paint.sprite("spr_battle_hud_skills_active", skill_picture(who, chosen), 19, y + 38);
    label(paint, skill_name(who, chosen) + ": " + skill_text(who, chosen), 5, y + 78 + below_rim());
    const bool formed = who == him && phase_form, on_blood = formed && stronger_form();
    const double power = power_of(who, chosen) * (on_blood ? 4 : formed ? 2 : 1);
    const int highest = flag(flags::fourth_level) == 1 ? 4 : 3;
    const double line = y + 90;
    label(paint, level_word, 5, line, ink::gold);
    label(paint, level >= highest ? "MAX" : std::to_string(level), 18, line);
    label(paint, power_word, 40, line, ink::lime);
    label(paint, digits(power), 58, line, formed ? ink::gold : ink::white);
    label(paint, cost_word, 79, line, ink::red);
    label(paint, std::to_string(on_blood ? 0 : cost_of(who, chosen)), 118, line, on_blood ? ink::gold : ink::white);
}
