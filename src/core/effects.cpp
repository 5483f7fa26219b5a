#include "core/effects.h"

#include <algorithm>

#include "core/later.h"
#include "painting/acting.h"
#include "painting/glow.h"
#include "painting/paint.h"
#include "runtime/world.h"

static const Types types{row<Once>("obj_particle")};

int burst_picture(Sprite look, double frame, gait::Fire fire) {
    const SpriteInfo& about = info(look);
    if (fire == gait::orange || about.gait != Gait::bursts) return -1;
    return (fire - 1) * about.frames + std::clamp(static_cast<int>(frame), 0, about.frames - 1);
}
void Once::animation_end() { destroy(*this); }
static Look coloured(const Once& it) {
    return {.xscale = it.xscale,
            .yscale = it.yscale,
            .angle = it.angle,
            .alpha = it.alpha,
            .tint = it.tint,
            .finer = burst_picture(it.sprite, it.frame, it.fire)};
}
void Once::draw(Painter& paint) const {
    const Look look = coloured(*this);
    look.finer < 0 ? paint.instance(*this) : paint.sprite(sprite, frame, x, y, look);
}
void Once::shine(GlowMap& glow) const { glow.add(sprite, frame, x, y, coloured(*this)); }
Handle effect(Sprite look, double x, double y, EffectLook how) {
    Once& it = *create_on("Special_Effects", "obj_particle", x, y).as<Once>();
    it.pose(look, 0, how.rate);
    it.depth = how.depth;
    it.alpha = how.alpha;
    it.tint = how.tint;
    it.xscale = it.yscale = how.scale;
    it.fire = later.fire();
    if (info(look).reach > 0) frighten({x, y}, 160);  // a flash
    return it;
}
