#include "overworld/scenery.h"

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
bool is_scenery(const Instance& it) {
    const std::string_view thing = it.kind().text();
    const SpriteInfo& look = info(it.sprite);
    const bool lamp = 2 * look.reach >= look.width;  // its light reaches further than the thing itself
    const bool prop = thing.starts_with("prop_") && !thing.starts_with("prop_over_");
    return (prop || it.is("obj_vss_elevator") || it.is("obj_vss_tree")) && !lamp;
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
