#pragma once
#include "core/depths.h"
#include "runtime/instance.h"

// An animation that plays once and disappears: effect("spr_tavi", it.x, it.y - 8, {.depth = depths::glow});
struct Once : Instance {
    gait::Fire fire = gait::orange;  // the colour of what bursts
    void animation_end() override;
    void draw(Painter&) const override;
    void shine(GlowMap&) const override;
};
// The picture of something that bursts (Gait::bursts) in this colour, for Look::finer.
int burst_picture(Sprite look, double frame, gait::Fire fire);
struct EffectLook {
    double depth = depths::effects, scale = 1, rate = 1, alpha = 1;
    std::uint32_t tint = 0xffffff;
};
Handle effect(Sprite look, double x, double y, EffectLook how = {});

// More than three flashes a second could harm a player sensitive to light. So what flashes waits this many frames
// before it does so again.
constexpr int between_flashes = 21;
