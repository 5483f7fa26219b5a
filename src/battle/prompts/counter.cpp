#include "battle/prompts/prompts.h"
#include "core/audio.h"
#include "core/labels.h"
#include "core/settings.h"
#include "painting/paint.h"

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
    const bool moves = input.pressed(Button::left) || input.pressed(Button::right);
    if (moves || !input.pressed(Button::a)) return false;
    sound("snd_alt_menu_1");
    return true;
}
void ShieldCounter::draw(Painter& paint) const {
    static constexpr Sprite panels[] = {"spr_levistone_ui", "spr_levistone_ui_es", "spr_levistone_ui_bp",
                                        "spr_levistone_ui"};
    paint.sprite(in_language(panels), frame / 10, 160, 90);
    const TextLook look = loud(Letters::battle, Side::centre, Side::top, 1);
    paint.text(digits(power + each * result), 185, 101, look);
    paint.text(std::to_string(result), 185, 79, look);
}
