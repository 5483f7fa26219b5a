#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/skills/table.h"
#include "core/audio.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/settings.h"
#include "core/state.h"
#include "menus/pause.h"
#include "painting/paint.h"
#include "runtime/maths.h"

// The page of the pause menu where the player equips support skills and raises their levels.

static constexpr int top_level = 5;  // of a support skill
// How many support skills must be equipped, and how many of them may be red. Two rings change that.
static int least() { return flag(flags::freedom_worn) == 1 ? 8 : 10; }
static int most_red() { return flag(flags::crimson_worn) == 1 ? 5 : 3; }
static int equipped(int from = 0) {
    return static_cast<int>(std::count_if(game.support.begin() + from, game.support.end(),
                                          [](const SupportSkill& one) { return one.equipped; }));
}
// Whether enough support skills are equipped: least(), or all of them if the heroine owns fewer.
static bool enough() {
    const auto owned = std::ranges::count_if(game.support, [](const SupportSkill& one) { return one.owned; });
    return equipped() >= std::min(least(), static_cast<int>(owned));
}
bool support_skills_fit() { return enough() && equipped(first_red) <= most_red(); }

static void step() {
    if (input.pressed(Button::left) || input.pressed(Button::right)) sound("snd_cursor");
    const int across = input.across(), down = input.down();
    pause_menu.card = std::clamp(pause_menu.card + across + 10 * down, 0, support_skills - 1);
    switch_member();
    SupportSkill& one = game.support[pause_menu.card];
    if (input.pressed(Button::a)) {
        sound("snd_cursor_2");
        if (one.owned) one.equipped = !one.equipped;
    }
    if (input.pressed(Button::b)) {
        sound("snd_back");
        if (support_skills_fit())
            pause_menu.page = &pages::skills;
        else if (!enough())
            hint.show(flag(flags::freedom_worn) == 0 ? Hint::too_few_support : Hint::too_few_support_with_ring);
        else
            hint.show(flag(flags::crimson_worn) == 0 ? Hint::too_many_red : Hint::too_many_red_with_ring);
    }
    if (!input.pressed(Button::y)) return;
    const int price = support_price(pause_menu.card, one.level);
    if (price <= 0 || !one.owned || game.skill_points < price) return;
    game.skill_points -= price;
    ++one.level;
    sound_afresh("snd_power_up_1");
}

static Vec cell(int card) { return {25.0 + 19 * (card % 10), 34.0 + 19 * (card / 10) + pause_menu.panel.support}; }

static void draw_chosen(Painter& paint, double y) {
    const int card = pause_menu.card;
    const SupportSkill& one = game.support[card];
    if (!one.owned) return;
    const int level = std::clamp(one.level, 1, top_level);
    draw_card(paint, card, 264, y + 78);
    if (card < first_red) label(paint, std::to_string(level), 252, y + 90);
    label(paint, support_name(card), 137, y + 117, ink::gold);
    TextLook look = small(ink::white);
    look.separation = line_height() / look.yscale;
    paint.text(support_text(card, level), 137, y + 125 + 2 * below_rim(), look);
    if (const int price = support_price(card, level); price > 0)
        label(paint, std::to_string(price), 254, y + 104, ink::white, Side::centre);
}
static void draw_words(Painter& paint, double y) {
    constexpr int put_on = 9710, take_off = 9711, on_or_off = 10492, level_up = 9757, title = 9723, worn = 9724,
                  needed = 9725, level = 10199, next_level = 9726;
    prompt(paint, 1, Button::a, settings.language == japanese ? text(on_or_off) : text(put_on) + "/" + text(take_off),
           16, y + 100);
    prompt(paint, 5, Button::y, level_up, 16, y + 112);
    label(paint, title, 160, y + 10, ink::pale_teal, Side::centre);
    label(paint, worn, 252, y + 49, ink::gold);
    label(paint, needed, 252, y + 63, ink::gold);
    label(paint, level, 239, y + 90, ink::gold, Side::right);
    label(paint, next_level, 239, y + 104, ink::gold, Side::right);
    const std::uint32_t colour = equipped() < least() ? ink::red : ink::white;
    label(paint, std::to_string(equipped()), 299, y + 49, colour);
    label(paint, std::to_string(least()), 299, y + 63, colour);
}
void draw_support_panel(Painter& paint) {
    const double y = pause_menu.panel.support;
    if (y < -150) return;
    paint.sprite("spr_menu_hud_support_skills", pause_menu.shown, 0, y);
    for (int card = 0; card < support_skills; ++card) {
        const SupportSkill& one = game.support[card];
        if (!one.owned) continue;
        paint.sprite("spr_battle_hud_skills_icons_borders", card < first_red ? 1 : 2, cell(card).x, cell(card).y);
        paint.sprite(card_icons(one.level), card, cell(card).x, cell(card).y);
    }
    paint.sprite("spr_main_cursor", controller->cursor_picture, cell(pause_menu.card).x, cell(pause_menu.card).y);
    for (int card = 0; card < support_skills; ++card)
        if (game.support[card].equipped && game.support[card].owned)
            paint.sprite("spr_equip", 0, cell(card).x - 4, cell(card).y - 5, {0.5, 0.5});
    draw_chosen(paint, y);
    draw_words(paint, y);
    const bool top = pause_menu.card < first_red && game.support[pause_menu.card].level >= top_level;
    if (pause_menu.card >= first_red || top)
        paint.sprite("spr_menu_hud_support_skills_level_ui", top, 115, y + 88);  // there is no next level
}

constexpr MenuPage pages::support{"support", step, draw_skills, true};
