#pragma once
#include "runtime/instance.h"

// Pictures that are gone when their animation ends: effect("spr_tavi", it.x, it.y - 8, {.depth = -5555});
struct Once : Instance {
    void animation_end() override;
};
struct EffectLook {
    double depth = -8888, scale = 1, rate = 1, alpha = 1;
    std::uint32_t tint = 0xffffff;
};
Handle effect(Sprite look, double x, double y, EffectLook how = {});
