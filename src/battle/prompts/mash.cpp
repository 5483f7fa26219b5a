#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "core/controller.h"
#include "painting/paint.h"

bool Mash::step() {
    constexpr double fade = 0.05;
    constexpr int gain = full / 20;
    if (lead > 0 && ++waited_ <= lead) return false;
    if (frame < lasts) {
        if (alpha < 1) {
            alpha = std::min(1.0, alpha + fade);
            return false;
        }
        if (lead > 0 && frame == 0) sound("snd_timer");
        hit = input.pressed(Button::a);
        result = std::max(0, result - 1);
        if (hit) result = std::min(full, result + gain);
        if (++frame < lasts) return false;
        sound("snd_emphasis_effect");
    }
    if (lead > 0) alpha = std::max(0.0, alpha - fade);
    return lead == 0 || alpha == 0;
}
void Mash::draw(Painter& paint) const {
    constexpr int press_fast = 10405;
    const Look look{.alpha = alpha};
    paint.sprite("spr_infinity_slash_hud", 0, 160, 90, look);
    paint.sprite("spr_infinity_slash_hud", 1, 160, 90,
                 {.xscale = 1 - static_cast<double>(frame) / lasts, .alpha = alpha});
    if (alpha > 0.8) paint.text(text(press_fast), 160, 75, loud(Letters::battle_yellow, Side::centre, Side::centre));
    paint.sprite("spr_bolt_ui_bg", 0, 160, 90, look);
    paint.sprite("spr_bolt_bar", 1, 110, 111, {.xscale = static_cast<double>(result) / full, .alpha = alpha});
    paint.sprite(panel, 0, 160, 90, look);
    if (alpha > 0.8) large_button(paint, Button::a, 160, 44);
}

bool Flurry::step() {
    hit = input.pressed(button);
    return ++frame == grace + length - 1;
}
void Flurry::draw(Painter& paint) const {
    draw_time_bar(paint, 1 - std::max(0.0, frame - grace + 1.0) / length, 152, with_words);
    large_button(paint, button, 160, 116, 0.75);
}

bool ByTurns::step() {
    const Button other = result % 2 == 0 ? Button::right : Button::left;
    hit = input.pressed(next()) && !input.pressed(other);
    result += hit;
    return ++frame == length;
}
