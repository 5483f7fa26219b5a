#include "npcs/shelf.h"

#include <algorithm>

#include "core/audio.h"
#include "core/input.h"
#include "core/labels.h"

Shelf::Wish Shelf::step() {
    constexpr int glance = 20;  // who hurries through the words before buys nothing unseen
    const int way = input.pressed(Button::down) - input.pressed(Button::up);
    if (way != 0) {
        sound("snd_cursor");
        row = std::clamp(row + way, 0, 3);
    }
    if (input.pressed(Button::b)) {
        sound("snd_back");
        seen_ = 0;
        return leave;
    }
    return seen_++ >= glance && input.pressed(Button::a) ? this_one : none;
}
void Shelf::draw_buttons(Painter& paint, double y) {
    constexpr int buy = 658, go_back = 9735, plate = 2;
    prompt(paint, plate, Button::a, buy, 24, y);
    prompt(paint, plate, Button::b, go_back, 88, y);
}
