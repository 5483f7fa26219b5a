#include "battle/engine/frame.h"
#include "runtime/paint.h"
#include "runtime/world.h"
#include "scenes/light.h"

// Where a fight takes place: the ground goes back behind the fighters, and one still knows the place.

namespace {
// The ground goes dark towards the rim of the view, where the panels lie.
struct Edge : Instance {
    static constexpr double most = 0.5, pace = 0.05;
    void start() override {
        depth = battlefield + 0.3;
        alpha = 0;
    }
    void step() override {
        alpha = step_to(alpha, in_battle() && battle.way_back == Battle::WayBack::none ? most : 0, pace);
        if (alpha == 0) destroy(*this);
    }
    void draw(Painter& paint) const override {
        paint.sprite(sprite, 0, view.x + view.width / 2, view.y + view.height / 2, {.alpha = alpha});
    }
};
const Types types{row<Edge>("obj_battle_edge")};
}

// Until the fight is over, all that stands about lies under the battlefield, in the order in which it stood: it goes
// back with the ground, and nothing hides a fighter. What is drawn on the floor fades into it and holds still.
void lower_ground() {
    constexpr double overhead = -9000, faint = 0.6;
    constexpr std::uint32_t dim = 0xd0d0d0;
    for (const Handle it : everything()) {
        const std::string_view kind = it->kind().text();
        const bool drawn = kind.starts_with("prop_floor_");
        const bool scenery = kind.starts_with("prop_") || kind == "combo_entity";
        const bool stands = scenery && it->depth > overhead && it->depth < battlefield;
        if (!drawn && !stands) continue;
        if (stands) it->tint = 0xffffff;  // the dark lies over it now
        battle.fight.sunk.push_back({it, it->depth, it->alpha, it->rate, it->tint});
        if (drawn) {
            it->alpha *= faint;
            it->tint = dim;
            it->rate = 0;
        } else
            it->depth = battlefield + 2 - it->y / room_size().y;
    }
    create("obj_battle_edge", 0, 0);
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
