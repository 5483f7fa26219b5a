#include <cmath>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "runtime/paint.h"

bool Claw::above() const { return std::fabs(from + reach - target->x) <= grip; }
bool Claw::step() {
    ++frame;
    if (reach == longest) way = -1;
    if (reach == 0 && way < 0)
        way = 1;  // it rests for a moment
    else
        reach += way * speed;
    hit = above() && input.pressed(Button::a);
    result = hit;
    if (hit) judge(std::fabs(from + reach - target->x) <= speed ? Verdict::perfect : Verdict::good);
    return hit || !target;
}
void Claw::draw(Painter& paint) const {
    constexpr int in_time = 9704;
    paint.sprite("spr_drain_claw_prompt_blank", 0, 112, 140, {0.5, 0.5});
    label(paint, in_time, 132, 137, above() ? ink::gold : ink::white);
    large_button(paint, Button::a, 122, 140, above() ? 1 : 0.75);
}
