#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/use_item.h"
#include "core/audio.h"
#include "core/hints.h"
#include "core/state.h"
#include "menus/pause.h"
#include "painting/paint.h"
#include "runtime/maths.h"

// The item page of the pause menu. It has the same cursor and asks the same questions as the item menu in battle.

static void browse(Menus& menu) {
    int& cell = menu.item;
    cell = std::clamp(cell + input.across() + 10 * input.down(), 0, item_cells - 1);
    if (input.pressed(Button::b)) return open_page(pages::list, "snd_back");
    if (!input.pressed(Button::a) || stock(cell) <= 0) return;
    sound("snd_select");
    menu.receiver = her;
    menu.answer = 0;
    if (cell == items::gumdrop || cell == items::skill_booster) {
        pause_menu.page = &pages::active;
    } else if (cell == items::network_pass) {
        pause_menu.page = &pages::terminal;
        pause_menu.terminal.row = 1;
    } else {
        menu.step = game.dereze_here && for_one_member(cell, false) ? ItemStep::target : ItemStep::confirm;
    }
}

static void step() {
    Menus& menu = battle.fight.menu;
    const int down = input.down();
    const bool a = input.pressed(Button::a), b = input.pressed(Button::b);
    const bool asks_whom = game.dereze_here && for_one_member(menu.item, false);
    switch_member();
    if (input.pressed(Button::left) || input.pressed(Button::right)) sound("snd_cursor");
    if (menu.step == ItemStep::grid) {
        browse(menu);
    } else if (menu.step == ItemStep::target) {
        menu.receiver = static_cast<Who>(std::clamp(menu.receiver + down, 0, 1));
        if (a) {
            sound("snd_select");
            menu.step = ItemStep::confirm;
            menu.answer = 0;
        } else if (b) {
            sound("snd_back");
            menu.step = ItemStep::grid;
        }
    } else {
        menu.answer = std::clamp(menu.answer + down, 0, 1);
        if (a && menu.answer == 1) {
            sound("snd_select");
            menu.step = ItemStep::grid;
            const bool changed = use_item(menu.item, menu.receiver);
            if (changed && menu.item >= first_equipment && !support_skills_fit()) pause_menu.page = &pages::support;
        } else if (a || b) {
            sound(a ? SoundName("snd_select") : SoundName("snd_back"));
            menu.step = asks_whom ? ItemStep::target : ItemStep::grid;
            menu.receiver = her;
        }
    }
    const bool stays = pause_menu.page != &pages::list && pause_menu.page != &pages::active;
    pause_menu.panel.items = glide(pause_menu.panel.items, stays ? 0 : -100, 0.2);
}

static void draw(Painter& paint) {
    constexpr int title = 9683, equipment = 9684, use = 9756, back = 9735;
    const double y = pause_menu.panel.items;
    const Menus& menu = battle.fight.menu;
    const auto x = [](int cell) { return 93.0 + 22 * (cell - first_equipment); };
    paint.sprite("spr_battle_hud_items", pause_menu.shown, 0, y);
    label(paint, title, 160, y + 13, ink::pale_teal, Side::centre);
    label(paint, equipment, 162, y + 135 + kana_drop(), ink::pale_teal, Side::centre);
    prompt(paint, 2, Button::a, use, 16, y + 61);
    prompt(paint, 3, Button::b, back, 16, y + 73);
    draw_item_icons(paint, y);
    for (int cell = first_equipment; cell < item_cells; ++cell)
        if (stock(cell) > 0) paint.sprite("spr_items", item_picture(cell), x(cell), y + 116);
    draw_item_cursor(paint, y);
    for (int cell = first_equipment; cell < item_cells; ++cell)
        if (is_worn(cell)) paint.sprite("spr_equip", 0, x(cell) - 4, y + 113, {0.5, 0.5});
    if (menu.step == ItemStep::grid) return draw_item_words(paint, y);
    draw_item_choice(paint, y);
}

constexpr MenuPage pages::items{"items", step, draw, true};
