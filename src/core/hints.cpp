#include "core/hints.h"

#include <algorithm>
#include <cmath>

#include "core/audio.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/texts.h"
#include "core/watch.h"
#include "runtime/maths.h"

Hint hint;

void Hint::show(int new_page) {
    page = new_page;
    shown = true;
}
void Hint::step(double share) {
    if (!sounded) {
        sound_unless_playing("snd_viriv");
        sounded = true;
    }
    y = glide(y, 90, share);
    if (!input.pressed(Button::a) && !input.pressed(Button::b)) return;
    sound("snd_select");
    close();
}
void Hint::close() {  // closes the page; in the first battle the next lesson may open at once
    double& lesson = flag(flags::first_fight);
    shown = sounded = false;
    if (page == choose_skill) lesson = first_lessons::cards;
    if (page == pick_card) lesson = first_lessons::attacks;
    if (page == step_aside) {
        lesson = first_lessons::shield;
        show(by_buttons[button_family()]);
    } else if (about_shield()) {
        lesson = first_lessons::over;
        show(save_shields);
    }
}
bool Hint::about_shield() const { return std::ranges::count(by_buttons, page) > 0; }
void Hint::rest(double share) { y = glide(y, 180 + 128, share); }

void Hint::draw(Painter& paint) const {
    if (y > 180 + 100) return;
    paint.sprite("spr_viriv_says_blank", 0, 160, y);
    constexpr Sprite written = "spr_viriv_says";
    if (settings.language == english && page < info(written).frames) return paint.sprite(written, page, 160, y);
    const int id = hint_text(page);
    if (id == 0) return;
    const double width = settings.language == japanese ? 250 : 225, high = 26;
    const double steps = paragraph_height(text(id), width) / line_height() - 1;  // number of line breaks
    paragraph(paint, text(id), 24, y, width, Side::centre, std::min(10.0, std::floor(high / steps)));
    constexpr double gaps[] = {0, 161, 156, 67};  // x of the gap for the button's picture in the text of each language
    if (about_shield()) glyph(paint, Button::b, in_language(gaps), y - 4, 0.75);
}

static const Watches watches{{{"hint", [](const std::string&) { return std::to_string(hint.shown ? hint.page : 0); }}}};
