#include "core/hints.h"

#include "core/audio.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/texts.h"
#include "core/touch.h"
#include "core/watch.h"
#include "runtime/maths.h"

Hint hint;

static constexpr struct {
    int page, text;
} pages[] = {
    {Hint::sp_is_full, 9781},
    {Hint::sp_is_short, 9782},
    {Hint::too_many_red, 9783},
    {Hint::hp_and_sp_are_full, 9784},
    {Hint::one_item_a_round, 9785},
    {Hint::too_few_support, 9786},
    {Hint::armour_on, 9787},
    {Hint::not_now, 9789},
    {Hint::meter_is_short, 9794},
    {Hint::his_meter_is_short, 9797},
    {Hint::wrong_one, 9798},
    {Hint::cheap_enough, 9799},
    {Hint::shields_are_full, 9800},
    {Hint::skill_at_top, 9801},
    {Hint::too_few_support_with_ring, 10401},
    {Hint::too_many_red_with_ring, 10402},
    {Hint::hp_is_short, 10403},
    {Hint::one_bomb_at_a_time, 9802},
    {Hint::skill_is_sealed, 9803},
    {Hint::choose_skill, 9790},
    {Hint::pick_card, 9796},
    {Hint::leave_red_panels, 9791},
    {Hint::raise_shield, 9792},
    {Hint::raise_shield_1, 9792},
    {Hint::raise_shield_2, 9792},
    {Hint::save_shields, 9793},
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
void Hint::close() {  // or turn to the next lesson
    constexpr Page by_buttons[] = {raise_shield, raise_shield_1, raise_shield_2};
    double& lesson = flag(flags::first_fight);
    shown = sounded = false;
    if (page == choose_skill) lesson = 1.5;
    if (page == pick_card) lesson = 2;
    if (page == leave_red_panels) {
        lesson = 3;
        show(by_buttons[settings.controls_guide]);
    } else if (about_shield()) {
        lesson = 4;
        show(save_shields);
    }
}
bool Hint::about_shield() const { return page == raise_shield || page == raise_shield_1 || page == raise_shield_2; }
void Hint::rest(double share) { y = glide(y, 180 + 128, share); }

void Hint::draw(Painter& paint) const {
    if (y > 180 + 100) return;
    paint.sprite("spr_viriv_says_blank", 0, 160, y);
    const int id = hint_text(page);
    if (id == 0) return;
    const LineEnd end = paragraph(paint, text(id), 24, y, 232, Side::centre, 10);
    if (about_shield()) glyph(paint, Button::b, end.x + 3, end.y - 1, 0.75);
    if (!touch_screen()) glyph(paint, Button::a, 290, y + 10, 0.75);  // goes on
}

static const Watches watches{{{"hint", [](const std::string&) { return std::to_string(hint.shown ? hint.page : 0); }}}};
