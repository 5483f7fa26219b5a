#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "painting/paint.h"

NumberSlider::NumberSlider(Deal numbers, int lowest_number) : deal(numbers), lowest(lowest_number) { deal(*this); }
bool NumberSlider::step() {
    if (++frame == sweep) {
        frame = 0;
        ++sweeps;
        deal(*this);
    }
    result = values[frame / 10];
    return input.pressed(Button::a);
}
unsigned NumberSlider::wants() const {
    return values[(frame + 1) % sweep / 10] == *std::ranges::max_element(values) ? bit(Button::a) : 0;
}
void NumberSlider::draw(Painter& paint) const {
    if (lowest == of_a_skill)
        draw_slider(paint, values, frame);
    else
        draw_slider(paint, values, frame, lowest / 25, Slider::charge);
}
