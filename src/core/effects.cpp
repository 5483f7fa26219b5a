#include "core/effects.h"

#include "painting/acting.h"
#include "runtime/world.h"

static const Types types{row<Once>("obj_particle")};

void Once::animation_end() { destroy(*this); }
Handle effect(Sprite look, double x, double y, EffectLook how) {
    Instance& it = *create_on("Special_Effects", "obj_particle", x, y);
    it.pose(look, 0, how.rate);
    it.depth = how.depth;
    it.alpha = how.alpha;
    it.tint = how.tint;
    it.xscale = it.yscale = how.scale;
    if (info(look).reach > 0) frighten({x, y}, 160);  // a flash
    return it;
}
