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

// Roofs behind the hill's edge, the near ones larger. Nearly everybody is still up.
Picture town_below(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice("town below");
    const auto house = [&](int x, int foot, int wide, int high, Colour wall, Colour roof) {
        const int top = foot - high, gable = wide / 4 + 2;
        p.rect(x, top, wide, s.height - top, wall);
        for (int i = 0; i < gable; ++i)
            p.rect(x - 2 + i, top - 1 - i, wide + 4 - 2 * i, 1, i == gable - 1 ? lighter(roof) : roof);
        if (dice.pick(3) == 0) p.rect(x + wide - 5, top - gable, 3, gable - 1, wall);
        for (int i = 3; i + 2 < wide; i += 6)
            if (dice.pick(4)) p.rect(x + i, top + 3, 2, 3, dice.pick(3) ? gold5 : gold4);
    };
    for (int x = 2; x < s.width; x += 15 + dice.pick(16)) {
        const int wide = 9 + dice.pick(6);
        const int high = 8 + dice.pick(5);
        house(x, s.height - 12, wide, high, night2, night3);
    }
    for (int x = -4; x < s.width; x += 27 + dice.pick(22)) {
        const int wide = 16 + dice.pick(9);
        const int high = 11 + dice.pick(6);
        house(x, s.height, wide, high, night2, red2);
    }
    return p;
}

// Iron under two hands.
Picture push_glow(const Sprite& s) {
    return disc(s, [&](int, int, double out) {
        out += 0.06 * s.frame;
        if (out < 1) return out < 0.35 ? gold2 : out < 0.66 ? gold1 : earth1;
        return clear;
    });
}

const Family scenes("stages of scenes",
                    {{"spr_half_shield", half_shield}, {"spr_town_below", town_below}, {"spr_push_glow", push_glow}});
}
