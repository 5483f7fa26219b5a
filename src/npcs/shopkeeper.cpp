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
Script<> browses(Scene& s) {
    Shopkeeper& it = *s.owner.as<Shopkeeper>();
    it.sells = true;
    co_await hold([&] { return it.browse(); });
    it.sells = false;
}
