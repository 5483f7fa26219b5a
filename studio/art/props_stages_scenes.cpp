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
    // Far hills, and on them the lamps of the other towns.
    const auto ridge = [&](int x) { return s.height - 9 - int(3 * maths::sin(x * 0.045) + 2 * maths::sin(x * 0.11)); };
    for (int x = 0; x < s.width; ++x) p.rect(x, ridge(x), 1, s.height - ridge(x), night2);
    int x = 176;
    for (const Colour town : {gold4, green4, violet5, teal5, earth5}) {
        for (const int dome : {0, 9, 15})
            for (int i = -5; i <= 5; ++i)
                p.rect(x + dome + i, ridge(x) - 3 + std::abs(i) / 2 + dome % 2, 1, 12, night2);
        for (int i = 0; i < 9; ++i) {
            const int at = x - 4 + dice.pick(23);
            p.rect(at, ridge(x) - 1 + dice.pick(5), 1 + i % 2, 1, i % 3 ? gold4 : town);
        }
        p.rect(x + 8, ridge(x) - 6, 1, 4, night2);
        p.rect(x + 8, ridge(x) - 7, 1, 1, town);
        x += 58 + dice.pick(9);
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

const Family scenes({{"spr_half_shield", half_shield},
                     {"spr_clouds_below", clouds_below},
                     {"spr_push_glow", push_glow}});
}
