#include "story/chapter_5.h"

#include <algorithm>

#include "core/depths.h"
#include "core/input.h"
#include "core/labels.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/world.h"
#include "scenes/moves.h"

bool line_up(double x, double y, double apart, double speed, Sprite hers) {
    heroine->posing = true;
    double place = x;
    const bool there = party([&](Instance& it) {
        const bool arrived = walk_to(it, place, y, Facing::up, speed);
        place += apart;
        return arrived;
    });
    if (there) heroine->pose(hers, 0, 0);
    return there;
}
bool played_out(const Instance& who) { return who.frame >= info(who.sprite).frames - 1; }

namespace {
struct Ring : Instance {
    static constexpr int lasts = 40;
    Rings how = Rings::none;  // none: the ring grows only once, then disappears
    Handle around;
    int frames = 0;

    void step() override {
        if (around) {
            x = around->x;
            y = around->y - 24;
        }
        frames += how == Rings::burst ? 2 : 1;
        if (frames < lasts) return;
        frames = 0;
        if (how == Rings::none || !around) destroy(*this);
    }
    void draw(Painter& paint) const override {
        const double grown = double(frames) / lasts, size = how == Rings::close_in ? 1 - grown : grown;
        paint.sprite(sprite, frame, x, y, {.xscale = 2 * size, .yscale = 2 * size, .alpha = 1 - grown, .add = true});
    }
};
const Types types{row<Ring>("obj_radial_saros"), row<Ring>("obj_radial_sunset")};
}
void rings(const Instance& around, Rings how) {
    destroy_all("obj_radial_saros");
    if (how == Rings::none || !around.kind()) return;
    Ring& ring = create_as<Ring>("obj_radial_saros", around.x, around.y, depths::effects);
    ring.how = how;
    ring.around = const_cast<Instance&>(around);
}

bool Strength::step() {
    // The meter sinks every `cycle` frames. After `patience` frames it sinks no more, so that slow players can fill it.
    constexpr int cycle = 30, patience = 30 * 60;
    if (++frames < patience && frames % cycle == 0 && now > 2 && now < full) now -= 2;
    const bool pushes = input.pressed(Button::a) && now < full;
    if (pushes) now = std::min(now + 1.5, full);
    if (now >= full) ++since_full;
    return pushes && now < full;
}
void Strength::draw(Painter& paint, double y) const {
    paint.sprite("vss_qte", static_cast<int>(now), 160, y, {0.75, 0.75});
    large_button(paint, Button::a, 160, y, 0.75);
}
