#include "overworld/scenery.h"

#include <cmath>
#include <cstdlib>

#include "runtime/catalogue.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

std::uint32_t in_its_colour(const Instance& it, std::uint32_t light) {
    const std::uint32_t own = files::colour(it.words("tint"), 0xffffff);
    std::uint32_t both = 0;
    for (const int part : {0, 8, 16}) both |= (own >> part & 0xff) * (light >> part & 0xff) / 0xff << part;
    return both;
}
void shade_scenery(double dark) {
    std::uint32_t tint = 0;
    for (const int part : {0, 8, 16})
        tint |= static_cast<std::uint32_t>(std::lround(0xff - dark * (0xff - 2 * (dusk >> part & 0xff)))) << part;
    const auto shines = [](const Instance& it) {
        constexpr int lamp = 48;  // px: things that shine and are wider than this are houses, not lamps
        return info(it.sprite).reach > 0 && info(it.sprite).width <= lamp;
    };
    constexpr double on_the_floor = 100;  // things with such a depth or a larger one are part of the floor
    for (const Handle it : everything())
        if (it->depth < on_the_floor && it->kind().text().starts_with("prop_") && !shines(*it))
            it->tint = in_its_colour(*it, tint);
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
