#include "battle/use_item.h"

#include <algorithm>

#include "battle/hud/screens.h"
#include "core/controller.h"
#include "core/settings.h"
#include "painting/paint.h"

// The grid of forty items, ten in a row, with name, stock and description of the item under the cursor.

static Vec place(int cell) { return {93.0 + 22 * (cell % 10), 32.0 + 21 * (cell / 10)}; }

void draw_item_icons(Painter& paint, double y) {
    for (int cell = 0; cell < first_equipment; ++cell)
        if (stock(cell) > 0) paint.sprite("spr_items", item_picture(cell), place(cell).x, place(cell).y + y);
}
void draw_item_cursor(Painter& paint, double y) {
    const Vec at = place(std::clamp(battle.fight.menu.item, 0, item_cells - 1));
    paint.sprite("spr_main_cursor", controller->cursor_picture, at.x + 2.5, at.y + 2 + y);
}

static void draw_stock(Painter& paint, double y) {
    const int held = static_cast<int>(std::clamp(stock(battle.fight.menu.item), 0.0, 9999.0));
    if (held > 0) label(paint, std::to_string(held), 94, 14 + y);
}
void draw_item_words(Painter& paint, double y) {
    const int cell = battle.fight.menu.item;
    if (stock(cell) <= 0) return;
    label_within(paint, item_name(cell), 7, 14 + y, 84, 0xffffff);
    paragraph(paint, text(item_description(cell)), 7, 27 + below_rim() + y, layout().items_width * layout().xscale);
    draw_stock(paint, y);
}
void draw_item_choice(Painter& paint, double y) {
    constexpr int whom = 10428, sure = 9709, put_on = 9710, take_off = 9711, names[] = {9885, 9887}, no = 100002,
                  yes = 100001;
    const Menus& menu = battle.fight.menu;
    if (menu.step == ItemStep::grid) return;
    const bool asks_whom = menu.step == ItemStep::target;
    const int row = asks_whom ? menu.receiver : menu.answer;
    const bool ring = menu.item >= first_equipment, worn = is_worn(menu.item);
    paint.sprite("spr_item_hud_selections", asks_whom ? 0 : !ring ? 1 : worn ? 3 : 2, 0, y);
    const std::string opens = settings.language == spanish ? "¿" : "";
    const std::string question = ring ? opens + text(worn ? take_off : put_on) + "?" : text(asks_whom ? whom : sure);
    label(paint, question, 44, 14 + y, ink::white, Side::centre);
    label(paint, asks_whom ? names[her] : no, 44, 30 + y, asks_whom ? ink::white : ink::red, Side::centre);
    label(paint, asks_whom ? names[him] : yes, 44, 44 + y, asks_whom ? ink::white : ink::lime, Side::centre);
    draw_stock(paint, y);
    paint.sprite("spr_hud_selection_arrow", 1, 16 + sway(), y + (row == 0 ? 28 : 43));
}

void draw_item_panel(Painter& paint) {
    constexpr int title = 9683, use = 9756, back = 9735;
    const double y = battle.place(HudPanel::items);
    if (y < -130) return;
    if (among(battle.state, {State::command, State::items, State::use, State::command_2, State::items_2, State::use_2}))
        paint.sprite("spr_battle_hud_items_battle", battle.hers() ? 0 : 1, 0, y);
    label(paint, title, 160, 13 + y, ink::pale_teal, Side::centre);
    prompt(paint, 2, Button::a, use, 16, 61 + y);
    prompt(paint, 3, Button::b, back, 16, 73 + y);
    draw_item_icons(paint, y);
    draw_item_cursor(paint, y);
    if (battle.state == State::items || battle.state == State::items_2) draw_item_words(paint, y);
    if (battle.state == State::use || battle.state == State::use_2) draw_item_choice(paint, y);
}
