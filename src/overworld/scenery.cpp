#include "overworld/scenery.h"

#include <array>
#include <cstdlib>

#include "runtime/catalogue.h"
#include "runtime/world.h"

int bob(int frames) {
    const int now = frames % 40;
    return now <= 20 ? now : 41 - now;
}

void stagger_props() {
    for (const Handle it : everything()) {
        if (!it->kind().text().starts_with("prop_")) continue;
        const SpriteInfo& look = info(it->sprite);
        if (look.speed > 0) it->frame = std::abs(static_cast<int>(it->x * 7 + it->y * 3)) % look.frames;
    }
}
void power_fails() {
    for (const Handle it : everything())
        if (const Sprite off = Sprite::find(it->sprite.text() + "_off")) it->pose(off, 0, 0);
}
