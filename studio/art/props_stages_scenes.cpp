// What a scene needs for itself.
#include <cmath>

#include "stages.h"

namespace {
// One half of a bubble: two of them, back to back, stand round somebody.
Picture half_shield(const Sprite& s) {
    constexpr double behind = 8, up = 16, wide = 28, high = 27;
    return painted(s, [&](int x, int y) {
        const double across = (x + 0.5 - s.x + behind) / wide, down = (y + 0.5 - s.y + up) / high;
        const double out = std::hypot(across, down);
        if (out > 1) return clear;
        const bool gleam = std::fabs(down + 0.6 - 0.4 * s.frame) < 0.14;
        return out > 0.93 ? (gleam ? steel5 : teal5) : out > 0.87 ? teal4 : out > 0.72 ? veil(teal4) : clear;
    });
}

const Family scenes("scenes", {{"spr_half_shield", half_shield}});
}
