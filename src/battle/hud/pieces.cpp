#include "battle/hud/hud.h"
#include "core/controller.h"
#include "core/settings.h"
#include "core/touch.h"
#include "runtime/maths.h"
#include "runtime/paint.h"

void label(Painter& paint, std::string_view words, double x, double y, std::uint32_t colour, Side across) {
    paint.text(words, x, y + layout().yy, small(colour, across));
}
static TextLook heading_look(std::uint32_t colour, double& y) {
    if (settings.language == japanese) return y += 6, small(colour);
    if (settings.language == english) return {.font = &font(Letters::heading), .colour = colour};
    return y += 3, TextLook{.font = &font(Letters::tall), .colour = colour};
}
void heading(Painter& paint, int id, double x, double y, std::uint32_t colour) {
    constexpr std::uint32_t shadow = 0x571d26;
    const TextLook look = heading_look(colour, y);
    if (settings.language == english) {
        TextLook below = look;
        below.colour = shadow;
        paint.text(text(id), x, y + 1, below);
    }
    paint.text(text(id), x, y, look);
}
void page_title(Painter& paint, int id, std::uint32_t colour) {
    double y = 4;
    const TextLook look = heading_look(colour, y);
    outlined(paint, text(id), 19, y, look);
}
TextLook loud(Letters which, Side across, Side down, double size) {
    return {.font = &font(which), .across = across, .down = down, .xscale = size, .yscale = size};
}
double kana_lift() { return settings.language == japanese ? 1 : 0; }
double sway() { return maths::sin(controller->sway); }

void large_button(Painter& paint, Button button, double x, double y, double size) {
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
    const int guide = settings.controls_guide == 1 || settings.controls_guide == 2 ? settings.controls_guide : 0;
    for (const auto& one : buttons)
        if (one.button == button) paint.sprite(one.looks[guide], controller->sway / 2, x, y, {size, size});
}
void prompt(Painter& paint, int plate, Button button, int id, double x, double y, std::uint32_t colour) {
    paint.sprite("spr_prompts", plate, x, y);
    glyph(paint, button, x - 12, y);
    TextLook look = small(colour);
    look.xscale *= std::min(1.0, (318 - x) / (look.font->width(text(id)) * look.xscale));  // a long word is squeezed
    paint.text(text(id), x + 2, y + 1 + layout().yy, look);
}

void draw_ring(Painter& paint, double step) {
    paint.sprite("spr_battle_hud_gunsaber_timer", step, 160, 90, {0.75, 0.75});
}
void draw_second_hit(Painter& paint, Button way, double step) {
    constexpr int press = 9682;
    draw_ring(paint, step);
    if (step > 0) paint.text(text(press), 160 + 34, 90 - 7, loud(Letters::battle_yellow, Side::left, Side::centre));
    large_button(paint, way, 160, 90);
}
void draw_time_bar(Painter& paint, double left, double y) {
    constexpr int press_fast = 10405;
    paint.sprite("spr_infinity_slash_hud", 0, 160, y);
    paint.sprite("spr_infinity_slash_hud", 1, 160, y, {.xscale = std::clamp(left, 0.0, 1.0)});
    paint.text(text(press_fast), 160, y - 15, loud());
}
void draw_slider(Painter& paint, const std::array<int, 7>& values, double at, int knob, Slider which) {
    const bool charge = which == Slider::charge;
    paint.sprite(charge ? Sprite("spr_battle_hud_slider_bar_with_text") : Sprite("spr_battle_hud_slider_bar"), 0, 160,
                 90, {0.75, 0.75});
    constexpr int charge_word = 7795;
    if (charge) label(paint, charge_word, 160, 72, ink::pale_gold, Side::centre);
    for (int i = 0; i < 7; ++i)
        paint.text(std::to_string(values[static_cast<std::size_t>(i)]), 160 + 16 * (i - 3), 91 + layout().yy,
                   small(ink::white, Side::centre, Side::centre));
    paint.sprite("spr_battle_hud_slider", knob, 160 - 61 + at / 70 * 122, 90);
}

bool boss_look() {
    const int boss = battle.fight.plan.boss;
    return game.story == 142 || (boss >= 9 && boss <= 12) || boss == 14 || boss == 15;
}
