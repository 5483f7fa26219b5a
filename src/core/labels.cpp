#include "core/labels.h"

#include <algorithm>
#include <cmath>

#include "core/controller.h"
#include "core/differ.h"
#include "core/settings.h"
#include "painting/paint.h"
#include "runtime/maths.h"

void label(Painter& paint, std::string_view words, double x, double y, std::uint32_t colour, Side across) {
    paint.text(words, x, y + layout().drop, small_or_number(words, colour, across));
}
double label_width(int id) {
    const TextLook look = small();
    return std::ceil(look.font->width(text(id)) * look.xscale);
}
void label_within(Painter& paint, int id, double x, double y, double room, std::uint32_t colour) {
    TextLook look = small(colour);
    look.xscale *= std::min(1.0, room / label_width(id));
    paint.text(text(id), x, y + layout().drop, look);
}
static TextLook heading_look(std::uint32_t colour) {
    if (settings.language == japanese) {
        constexpr double size = 1.05;  // each pixel of a letter is 6 x 6 on the screen
        return {.font = &font(Letters::small), .colour = colour, .xscale = size, .yscale = size};
    }
    return {.font = &font(settings.language == english ? Letters::heading : Letters::tall), .colour = colour};
}
static void heading(Painter& paint, int id, double x, double y) {
    constexpr std::uint32_t shadow = 0x571d26;
    const TextLook look = heading_look(ink::white);
    if (settings.language == english)
        paint.text(text(id), x, y + 1, heading_look(shadow));
    else
        y += 3;
    paint.text(text(id), x, y, look);
}
void menu_row(Painter& paint, int id, int row, int chosen, double y) {
    y += 16 * row;
    if (row == chosen) paint.sprite("spr_hud_chosen_row", 0, 4, y + 8);
    heading(paint, id, 18, y + 8);
}
void page_title(Painter& paint, int id, std::uint32_t colour) {
    if (settings.language == japanese) return label(paint, id, 19, 8, colour);
    paint.text(text(id), 19, settings.language == english ? 4 : 7, heading_look(colour));
}
TextLook loud(Letters which, Side across, Side down, double size) {
    return {.font = &font(which), .across = across, .down = down, .xscale = size, .yscale = size};
}
double kana_drop() { return settings.language == japanese ? 1 : 0; }
double below_rim() { return settings.language == english ? 0 : 1; }
double in_row(double y) { return y + layout().drop + 2 * kana_drop(); }
double sway() { return maths::sin(controller->sway); }

bool draw_lettered(Painter& paint, const Lettered& pair, double frame, double x, double y, const Look& look) {
    const bool words = settings.language == english || (pair.japanese_too && settings.language == japanese);
    paint.sprite(words ? pair.english : pair.blank, frame, x, y, look);
    return !words;
}

Sprite large_picture(Button button) {
    static constexpr struct {
        Button button;
        Sprite looks[3];
    } buttons[] = {{Button::a, {"kz", "bxpad4", "ba"}},
                   {Button::b, {"kx", "bcircle", "bb"}},
                   {Button::x, {"kv", "bsquare", "bx"}},
                   {Button::y, {"kc", "btriangle", "by"}},
                   {Button::right, {"spr_bp_right", "spr_bp_right", "spr_bp_right"}},
                   {Button::up, {"spr_bp_up", "spr_bp_up", "spr_bp_up"}},
                   {Button::left, {"spr_bp_left", "spr_bp_left", "spr_bp_left"}},
                   {Button::down, {"spr_bp_down", "spr_bp_down", "spr_bp_down"}}};
    constexpr auto of = [](int family) { return [family](const auto& one) { return one.looks[family]; }; };
    static_assert(all_differ(buttons, of(0), of(1), of(2)));
    return std::ranges::find(buttons, button, [](const auto& one) { return one.button; })->looks[button_family()];
}
void large_button(Painter& paint, Button button, double x, double y, double size, std::uint32_t tint) {
    paint.sprite(large_picture(button), controller->sway / 2, x, y, {.xscale = size, .yscale = size, .tint = tint});
}
void prompt(Painter& paint, int plate, Button button, std::string_view words, double x, double y,
            std::uint32_t colour) {
    paint.sprite("spr_prompts", plate, x, y);
    glyph(paint, button, x - 12, y);
    TextLook look = small(colour);
    const double width = std::ceil(look.font->width(words) * look.xscale);
    look.xscale *= std::min(1.0, (318 - x) / width);  // a text too wide for the screen is drawn narrower
    paint.text(words, x + 2, y + 1 + layout().drop, look);
}
void foot_prompt(Painter& paint, double high, Button button, int id, std::uint32_t colour) {
    foot_bar(paint, high, id, colour);
    glyph(paint, button, std::round(146 - label_width(id) / 2), 170);
}
void foot_bar(Painter& paint, double high, int id, std::uint32_t colour) {
    paint.sprite("spr_banner_bar", 0, 160, 174, {.yscale = high, .alpha = 0.8});
    label(paint, id, 160, 172, colour, Side::centre);
}
void lesson_card(Painter& paint, int picture, double middle, double alpha) {
    constexpr std::uint32_t green = 0x32d08f, red = 0x4523ce;
    if (!draw_lettered(paint, {"spr_tutorials", "spr_tutorials_blank"}, picture, 160, middle, {.alpha = alpha})) return;
    const auto line = [&](const std::string& words, double x, double down, std::uint32_t colour = ink::white,
                          double width = 0) {
        TextLook look = small(colour, Side::centre);
        look.alpha = alpha;
        look.width = width;
        look.separation = 12;
        paint.text(words, x, middle + down + layout().drop, look);
    };
    const auto title = [&](int id, double up = 48) {  // letters with accents are larger, so they begin higher
        paint.text(text(id), 160, middle - up - (iberian() ? 2 : 0),
                   {.font = &font(Letters::small), .across = Side::centre, .colour = ink::white, .alpha = alpha});
    };
    if (picture == friendship_card) {
        constexpr int name = 10111, discount = 9703;
        title(name);
        line(text(discount), 160, 0);
    } else if (picture == combos_card) {
        constexpr int name = 10297, three_skills_one_blow = 9721;
        title(name);
        line(text(three_skills_one_blow), 212, 4, ink::white, settings.language == japanese ? 160 : 240);
    } else if (picture == phase_rage_card) {
        constexpr int name = 10406, power = 9752, lasts = 9753, turns = 10302, skills_are_free = 9754, costs_hp = 9755;
        title(name, 37);
        line(text(power) + " x4", 186, -10, green);
        line(text(lasts) + " 2" + text(turns), 186, -2, red);
        line(text(skills_are_free), 186, 6);
        line(text(costs_hp), 186, 14, red);
    }
}
