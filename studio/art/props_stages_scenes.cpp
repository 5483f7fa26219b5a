// Large drawings for single scenes.
#include <algorithm>
#include <cmath>

#include "stages.h"

namespace {
// One half of a round shield. Two of them, back to back, make a bubble round somebody.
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

// The sky below the edge of the hill, with clouds in moonlight.
Picture clouds_below(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice("clouds below");
    const auto cloud = [&](int x, int foot, int wide, int high) {
        for (int i = 0; i < wide; ++i) {
            const double along = 2.0 * i / wide - 1, bumps = std::fabs(maths::sin(i * 9.5 / wide + x));
            const int top = int(high * std::sqrt(1 - along * along) * (0.6 + 0.4 * bumps));
            p.rect(x + i, foot - top, 1, top, night4);
            p.rect(x + i, foot - top, 1, std::min(top, 2), night5);
        }
        p.rect(x - wide / 4, foot, wide + wide / 3, 1, night4);
        p.rect(x + wide / 5, foot + 2, wide, 1, night3);
    };
    for (int x = 10; x < s.width; x += 90 + dice.pick(50)) {
        const int foot = s.height - 6 - dice.pick(22), wide = 44 + dice.pick(36);
        cloud(x, foot, wide, wide / 5);
    }
    return p;
}

// The glow on the station's hull where Dereze pushes it.
Picture push_glow(const Sprite& s) {
    return disc(s, [&](int, int, double out) {
        out += 0.06 * s.frame;
        return out < 0.35 ? gold2 : out < 0.66 ? gold1 : out < 1 ? earth1 : clear;
    });
}

const Family scenes("stages of scenes", {{"spr_half_shield", half_shield},
                                         {"spr_clouds_below", clouds_below},
                                         {"spr_push_glow", push_glow}});
}
