#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "painting/paint.h"
#include "runtime/world.h"

static constexpr int good = 10422, miss = 10423;

bool Spin::step() {
    constexpr int turn = 5, word_for = 30;
    if (input.pressed(Button::right) && presses_left > 0) {
        input.rest_stick();
        --presses_left;
        hit = green;
        result += hit;
        word_ = hit ? good : miss;
    }
    if (word_ != 0 && ++word_frames_ == word_for) word_ = word_frames_ = 0;
    angle += turn;
    if (angle >= 270) angle = -90;
    if (angle % 180 == 0) half_turns_ = std::min(half_turns_ + 1, 9);
    green = angle > -30 && angle < 30;
    return ++frame == lasts;
}
void Spin::draw(Painter& paint) const {
    const BattleActor& her_body = battle.party[her].body();
    const double x = enemy->x - view.x, y = enemy->y - 16 - view.y;
    paint.sprite(her_body.sprite, her_body.frame, her_body.x - view.x, her_body.y - view.y, {.angle = double(angle)});
    paint.sprite(green ? Sprite("spr_button_timing_green_prompt") : Sprite("spr_button_timing_red_prompt"),
                 presses_left, x, y);
    if (word_)
        paint.text(text(word_), x + sway(), y - 20,
                   loud(word_ == miss ? Letters::battle : Letters::battle_yellow, Side::centre, Side::right));
    paint.sprite("spr_moonlight_dive_timer", half_turns_, x - 18, y + 27);
}
