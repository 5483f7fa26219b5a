#include <cmath>

#include "battle/prompts/prompts.h"
#include "core/labels.h"
#include "painting/paint.h"

bool Claw::above() const { return std::fabs(from + reach - target->x) <= grip; }
bool Claw::step() {
    ++frame;
    if (reach == longest) way = -1;
    if (reach == 0 && way < 0)
        way = 1;  // the claw turns round, so it stays at the hand for one frame
    else
        reach += way * speed;
    hit = above() && input.pressed(Button::a);
    result = hit;
    return hit || !target;
}
void Claw::draw(Painter& paint) const {
    constexpr int press_in_time = 9704;
    constexpr Lettered plate{"spr_drain_claw_prompt", "spr_drain_claw_prompt_blank", true};
    if (draw_lettered(paint, plate, 0, 120, 145, {0.75, 0.75})) label(paint, press_in_time, 132, 135);
    large_button(paint, Button::a, 120, 145, 0.75);
}
