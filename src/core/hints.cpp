#include "core/hints.h"

#include "core/audio.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/texts.h"
#include "core/touch.h"
#include "runtime/maths.h"

Hint hint;

static constexpr struct {
    int page, text;
} pages[] = {
    {0, 9781},  {2, 9782},  {3, 9783},  {5, 9784},   {6, 9785},   {7, 9786},   {8, 9787},  {11, 9789}, {12, 9790},
    {13, 9791}, {14, 9792}, {15, 9792}, {17, 9792},  {16, 9793},  {18, 9794},  {21, 9796}, {22, 9797}, {23, 9798},
    {24, 9799}, {25, 9800}, {26, 9801}, {27, 10401}, {28, 10402}, {29, 10403}, {30, 9802}, {31, 9803},
};
int hint_text(int page) {
    for (const auto& row : pages)
        if (row.page == page) return row.text;
    return 0;
}

void Hint::show(int new_page) {
    page = new_page;
    shown = true;
}
void Hint::hide() { shown = sounded = false; }

void Hint::step(double share) {
    if (!sounded) {
        sound_unless_playing("snd_viriv");
        sounded = true;
    }
    y = glide(y, 90, share);
    if (!input.pressed(Button::a) && !input.pressed(Button::b)) return;
    dismiss();
    read = 2;
    sound("snd_select");
    input.use_up(Button::a);
    input.use_up(Button::b);
}
void Hint::dismiss() {
    const int state = later.battle_state ? later.battle_state() : -1;
    const double lesson = flag(flags::first_fight);
    const auto next_page = [&](double lesson_now, int page_now) {
        flag(flags::first_fight) = lesson_now;
        page = page_now;
        sounded = false;
    };
    if (lesson == 2 && state == 11) return next_page(3, settings.controls_guide == 1 ? 15 : settings.controls_guide == 2 ? 17 : 14);
    if (lesson == 3 && state == 11) return next_page(4, 16);
    if (lesson == 1 && state == 2) flag(flags::first_fight) = 1.5;
    if (lesson == 1.5 && state == 4) flag(flags::first_fight) = 2;
    hide();
}
void Hint::rest(double share) { y = glide(y, 180 + 128, share); }

void Hint::draw(Painter& paint) const {
    if (y > 180 + 100) return;
    paint.sprite("spr_viriv_says_blank", 0, 160, y);
    const int id = hint_text(page);
    if (id == 0) return;
    const LineEnd end = paragraph(paint, text(id), 24, y, 232, Side::centre, 10);
    const bool about_shield = page == 14 || page == 15 || page == 17;
    if (about_shield) glyph(paint, Button::b, end.x + 3, end.y - 1, 0.75);
    if (!touch_screen()) glyph(paint, Button::a, 290, y + 10, 0.75);  // goes on
}
