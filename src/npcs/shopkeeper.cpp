#include "npcs/shopkeeper.h"

#include <algorithm>

#include "core/audio.h"
#include "core/input.h"

bool Shopkeeper::browse() {
    if (input.pressed(Button::up)) {
        sound("snd_cursor");
        row = std::max(row - 1, 0);
    }
    if (input.pressed(Button::down)) {
        sound("snd_cursor");
        row = std::min(row + 1, 3);
    }
    const bool leaves = input.pressed(Button::b);
    if (leaves) sound("snd_back");
    if (input.pressed(Button::a)) buy();
    return leaves;
}
bool browses(Scene& scene) { return scene.owner.as<Shopkeeper>()->browse(); }
