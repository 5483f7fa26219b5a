#include "battle/engine/frame.h"
#include "core/depths.h"
#include "runtime/world.h"

// Where a fight takes place: the ground goes back behind the fighters, and one still knows the place.

// Until the fight is over, all that stands about lies under the battlefield, in the order in which it stood: it goes
// back with the ground, and nothing hides a fighter. What is drawn on the floor fades into it and holds still.
void lower_ground() {
    constexpr double faint = 0.6;
    constexpr std::uint32_t dim = 0xd0d0d0;
    for (const Handle it : everything()) {
        const std::string_view kind = it->kind().text();
        const bool drawn = kind.starts_with("prop_floor_");
        const bool scenery = kind.starts_with("prop_") || kind == "combo_entity";
        const bool stands = scenery && it->depth > depths::overhead && it->depth < depths::battlefield;
        if (!drawn && !stands) continue;
        if (stands) it->tint = 0xffffff;  // the dark lies over it now
        battle.fight.sunk.push_back({it, it->depth, it->alpha, it->rate, it->tint});
        if (drawn) {
            it->alpha *= faint;
            it->tint = dim;
            it->rate = 0;
        } else
            it->depth = depths::battlefield + 2 - it->y / room_size().y;
    }
}
void raise_ground() {
    for (const Sunk& one : battle.fight.sunk)
        if (Instance* it = one.it.get()) {
            it->depth = one.depth;
            it->alpha = one.alpha;
            it->rate = one.rate;
            it->tint = one.tint;
        }
    battle.fight.sunk.clear();
}
