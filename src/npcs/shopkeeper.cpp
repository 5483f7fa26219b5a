#include "npcs/shopkeeper.h"

#include <algorithm>

#include "core/audio.h"
#include "core/input.h"
#include "core/labels.h"

bool Shopkeeper::browse() {
    const int way = input.pressed(Button::down) - input.pressed(Button::up);
    if (way != 0) {
        sound("snd_cursor");
        row = std::clamp(row + way, 0, 3);
    }
    const bool leaves = input.pressed(Button::b);
    if (leaves) sound("snd_back");
    if (input.pressed(Button::a)) buy();
    return leaves;
}
bool browses(Scene& scene) { return scene.owner.as<Shopkeeper>()->browse(); }
void Shopkeeper::draw_buttons(Painter& paint, double y) {
    constexpr int buy = 658, go_back = 9735, plate = 2;
    prompt(paint, plate, Button::a, buy, 24, y);
    prompt(paint, plate, Button::b, go_back, 88, y);
}
