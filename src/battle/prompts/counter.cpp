#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "runtime/paint.h"

bool ShieldCounter::step() {
    ++frame;
    const int across = input.across();
    if (across < 0) {
        result = result == 0 ? most : result - 1;
        sound("snd_cursor");
    } else if (across > 0 && result < most) {
        ++result;
        sound("snd_cursor");
    }
    if (across != 0 || !input.pressed(Button::a)) return false;
    sound("snd_alt_menu_1");
    return true;
}
void ShieldCounter::draw(Painter& paint) const {
    constexpr int spend = 945004, power_word = 10280;
    paint.sprite("spr_levistone_ui", frame / 10, 160, 90);
    paint.text(text(spend), 160, 34, loud());
    const auto number = [&](double value, double y) {
        paint.text(std::to_string(static_cast<int>(value)), 185, y, loud(Letters::battle, Side::centre, Side::left, 1));
    };
    number(result, 67);
    number(power + each * result, 95);
    label(paint, power_word, 126, 99, ink::lime);
    large_button(paint, Button::left, 164, 73, 0.75);
    large_button(paint, Button::right, 206, 73, 0.75);
    large_button(paint, Button::a, 224, 90, 0.75);
}
