// Pictures that lie far behind a room, or right in front of it.
#include <cmath>

#include "places_kit.h"
#include "registry.h"
#include "runtime/maths.h"

namespace {
// The background of the phantom realm: a void that turns in itself like paint in water, with islands and splinters. Its
// left and right side join.
Picture phantom_void(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto at = [&](int x, int y, Colour c) { p.dot((x % s.width + s.width) % s.width, y, c); };
    const auto band = [&](int x, int y) {
        const double u = 2 * pi * x / s.width, v = 2 * pi * y / s.height;
        const double bent = 1.3 * v + 1.2 * maths::sin(u + 0.8 * maths::sin(v + 1)) + 0.5 * maths::sin(2 * u - v);
        return std::clamp(int(3.5 + 2.6 * maths::sin(bent) + 0.7 * maths::sin(3 * u + 2 * bent)), 0, 6);
    };
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int here = band(x, y);
            const bool rim = here > band(x, y - 1) && here > 2;
            at(x, y, rim ? dim(violet2, 0.24 + 0.05 * here) : dim(violet1, 0.16 + 0.13 * here));
        }
    Dice dice("phantom void");
    for (int i = 0; i < 60; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height);
        at(x, y, i % 4 ? violet2 : violet4);
    }
    constexpr int islands[][3] = {{30, 44, 26}, {118, 108, 40}, {214, 34, 20}, {262, 128, 31}, {172, 160, 15}};
    for (const auto& [cx, cy, wide] : islands) {  // x, y and half the width of each
        int hangs = 0, face = 0;                  // how far this piece of its rock hangs down, and how it is lit
        for (int x = -wide; x <= wide; ++x) {
            const double side = std::sqrt(1 - std::fabs(x) / (wide + 1.0));
            const int top = int(1.6 * maths::sin(x * 0.23 + cx) + maths::sin(x * 0.6) - 3 * side);
            if ((x + wide) % 5 == 0) {
                hangs = dice.pick(1 + wide / 4);
                face = dice.pick(3);
            }
            const int foot = int(wide * 0.62 * side * side * side) + int(hangs * side) + 2;
            for (int y = top; y <= foot; ++y)
                at(cx + x, cy + y,
                   y == top       ? dim(violet4, 0.55)
                   : y < top + 3  ? dim(violet3, 0.4)
                   : y > foot - 2 ? dim(violet1, 0.3)
                                  : dim(violet2, 0.24 + 0.1 * face));
        }
    }
    for (int i = 0; i < 15; ++i) {  // splinters, lit on the left, dark on the right
        const int x = dice.pick(s.width), y = 12 + dice.pick(s.height - 24), high = i < 4 ? 9 + 3 * i : 3 + i % 4,
                  wide = 2 + high / 4;
        for (int v = -high; v <= high; ++v) {
            const int half = int(wide * (1 - std::fabs(v < 0 ? v / double(high) : v * 1.4 / high)));
            for (int u = -half; u <= half; ++u) at(x + u, y + v, u == -half ? violet4 : u < 0 ? violet3 : violet2);
        }
    }
    return p;
}

// The evening sky over the battlefield at the end of the story, red above the hills, and the ground in front of them.
// Frame 1: the sun has set.
Picture sunset(const Sprite& s) {
    constexpr Colour bands[] = {violet1, violet2, red2, red3, red4, red5, gold4};
    constexpr int ends[2][7] = {{12, 25, 37, 49, 60, 70, 200}, {16, 30, 39, 46, 52, 200, 200}};
    const int horizon = s.height - 8, evening = horizon - (s.frame ? 56 : 80);  // above `evening` the night begins
    Picture p(s.width, s.height, night2);
    for (int x = 0; x < s.width; ++x) {
        for (int y = evening / 2 + int(3 * maths::sin(x * 0.03)); y < horizon; ++y) {
            int band = 0;
            while (y - evening > ends[s.frame][band] + int(1.6 * maths::sin(x * 0.045 + band * 1.9))) ++band;
            p.dot(x, y, bands[band]);
        }
        const int hill = int(4 * maths::sin(x * 0.048 + 2.6) + 2 * maths::sin(x * 0.11));
        if (hill > 0) p.rect(x, horizon - 1 - hill, 1, hill, earth1);
    }
    p.rect(0, horizon, s.width, s.height - horizon, earth4);
    p.rect(0, horizon, s.width, 1, earth5);
    Dice dice("sunset");
    for (int i = 0; i < 13; ++i) {  // long clouds, red from below
        const int x = i * 50 + dice.pick(30) - 20, high = 14 + dice.pick(46), wide = 26 + dice.pick(40),
                  y = evening + high;
        const Colour dark = high < 26 ? violet1 : high < 44 ? violet2 : red2;
        p.rect(x + 6, y - 2, wide - 16, 1, dark);
        p.rect(x, y - 1, wide, 2, dark);
        p.rect(x + 3, y + 1, wide - 8, 1, high < 30 ? red3 : red5);
    }
    for (int i = 0; i < (s.frame ? 130 : 50); ++i) {  // the first stars
        const int x = dice.pick(s.width);
        const int y = dice.pick(evening + 8);
        p.dot(x, y, i % 4 ? steel3 : steel5);
    }
    return p;
}

// An arch of rock in front of a hall. It hides the hall's two upper corners.
Picture arch(const Sprite& s) {
    Picture p(s.width, s.height);
    const double middle = s.width / 2.0;
    for (int x = 0; x < s.width; ++x) {
        const double u = std::fabs(x + 0.5 - middle) / middle;
        const int top = int(14 * u * u * u + 2 * maths::sin(x * 0.11) + 3);
        const double hole = u / 0.74;
        const int foot = hole >= 1
                             ? s.height - 3 - int(2.5 + 2.5 * maths::sin(x * 0.3))
                             : 34 + int((s.height - 40) * (1 - std::sqrt(1 - hole * hole)) + 2 * maths::sin(x * 0.23));
        for (int y = top; y < std::min(foot, s.height - 2); ++y) {
            const int layer = (y + int(3 * maths::sin(x * 0.05))) % 13;
            p.dot(x, y,
                  y < top + 2    ? earth4
                  : layer == 0   ? earth1
                  : layer == 1   ? earth3
                  : foot - y < 5 ? earth1
                                 : earth2);
        }
    }
    outline(p);
    return p;
}

// The edge of the shallow water at the beach, where the deep sea begins.
Picture shallows(const Sprite& s) {
    Picture p(s.width, s.height);
    const Picture beach = tile_set("beach");  // this picture continues the water of this tile set
    // `surf`: y of the water in the tile set, `high`: the water's height, `map_y`: y of this picture in the room.
    constexpr int surf = 24 * 16, high = 128, map_y = 396;
    // The shallow water is narrow on the left, and wide right of x = `turns`, where nobody can walk.
    constexpr double narrow = 9, wide = 106, turns = 448;
    for (int x = 0; x < s.width; ++x) {
        const double way = std::clamp((x - turns + 50) / 60, 0.0, 1.0);
        const double end = narrow + (wide - narrow) * (1 - maths::cos(way * pi)) / 2 + 3 * maths::sin(x * 0.07) +
                           2 * maths::sin(x * 0.19);
        const int foam = int(end), slope = int(end + 13 + 4 * maths::sin(x * 0.05 + 1));
        for (int y = 0; y < foam; ++y) p.dot(x, y, beach.at(x % beach.width, surf + (y + map_y) % high));
        p.rect(x, foam, 1, slope - foam, glass(teal4));
        p.rect(x, foam, 1, 1, x / 9 % 5 ? teal5 : teal4);
        p.rect(x, foam + 1, 1, 1, x / 9 % 7 == 3 ? steel5 : teal5);
        if (x / 6 % 4) p.rect(x, slope, 1, 1, teal4);
    }
    return p;
}

Picture floor_number(const Sprite& s) {  // a lit sign with the number of the floor, beside lifts and doors
    Picture p(s.width, s.height);
    p.rect(1, 1, s.width - 2, s.height - 2, night3);
    p.rect(1, 1, s.width - 2, 1, night5);
    p.rect(2, s.height - 3, s.width - 4, 1, blue3);
    p.write(s.width / 2 - 2, 5, std::to_string(s.frame), gold4);
    outline(p);
    return p;
}

const Family backdrops({{"bg_phantom_realm", phantom_void},
                        {"prop_sunset_sky", sunset},
                        {"prop_cove_shallows", shallows},
                        {"spr_floor_number", floor_number},
                        {"spr_loot_area_3_overlay", arch}});
}
