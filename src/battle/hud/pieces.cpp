#include "battle/hud/hud.h"
#include "core/chapters.h"
#include "core/state.h"
#include "painting/paint.h"

void draw_ring(Painter& paint, double step) {
    paint.sprite("spr_battle_hud_gunsaber_timer", step, 160, 90, {0.75, 0.75});
}
void draw_time_bar(Painter& paint, double left, double y, bool with_words) {
    constexpr int press_fast = 10405;
    paint.sprite("spr_infinity_slash_hud", 0, 160, y);
    paint.sprite("spr_infinity_slash_hud", 1, 160, y, {.xscale = std::clamp(left, 0.0, 1.0)});
    if (with_words) paint.text(text(press_fast), 160, y - 20, loud());
}
void draw_slider(Painter& paint, const std::array<int, 7>& values, double at, int knob, Slider which) {
    constexpr Sprite bar = "spr_battle_hud_slider_bar";
    draw_lettered(paint, {which == Slider::charge ? Sprite("spr_battle_hud_slider_bar_with_text") : bar, bar, true}, 0,
                  160, 90, {0.75, 0.75});
    for (int i = 0; i < 7; ++i) {
        const std::string value = std::to_string(values[i]);
        paint.text(value, 160 + 16 * (i - 3), 91 + layout().drop,
                   small_or_number(value, ink::white, Side::centre, Side::centre));
    }
    paint.sprite("spr_battle_hud_slider", knob, 160 - 61 + at / 70 * 122, 90);
}

bool boss_look() { return game.story == story::chaos_wakes || boss_fight(battle.fight.plan.boss).late_look; }
