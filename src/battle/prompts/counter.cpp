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
    paint.sprite("spr_levistone_ui", most > 0 ? 4 * result / most : 0, 160, 90);
    label(paint, spend, 160, 52, ink::gold, Side::centre);
    const auto number = [&](double value, double y) {
        paint.text(digits(value), 138, y, loud(Letters::battle, Side::centre, Side::left, 1));
    };
    number(result, 66);
    large_button(paint, Button::left, 118, 73, 0.75);
    large_button(paint, Button::right, 158, 73, 0.75);
    number(power + each * result, 98);
    label(paint, power_word, 138, 90, ink::lime, Side::centre);
    large_button(paint, Button::a, 222, 118, 0.75);
}
