#include <cmath>

#include "places_kit.h"
#include "registry.h"
#include "runtime/maths.h"

// Pictures that lie far behind a room, or right in front of it.
namespace {
// The background of the phantom realm: a dark void with mist and splinters. Its left and right side join.
Picture phantom_void(const Sprite& s) {
    Picture p(s.width, s.height, far_off(violet1));
    const auto at = [&](int x, int y, Colour c) { p.dot((x % s.width + s.width) % s.width, y, c); };
    constexpr int mists[][3] = {{40, 52, 64}, {214, 138, 82}, {300, 24, 42}};  // x, y and half the width of each
    for (const auto& [cx, cy, wide] : mists)
        for (int x = -wide; x <= wide; ++x) {
            const int high =
                int(wide * 0.42 * std::sqrt(1 - double(x) * x / (wide * wide)) + 2 * maths::sin(x * 0.2 + cx));
            for (int y = -high; y <= high; ++y) at(cx + x, cy + y, y == -high ? violet2 : violet1);
        }
    Dice dice("phantom void");
    for (int i = 0; i < 60; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height);
        at(x, y, i % 4 ? night3 : steel1);
    }
    for (int i = 0; i < 22; ++i) {  // splinters, lit on the left, dark on the right
        const int x = dice.pick(s.width), y = 12 + dice.pick(s.height - 24), high = 5 + dice.pick(11),
                  wide = 2 + high / 4;
        for (int v = -high; v <= high; ++v) {
            const int half = int(wide * (1 - std::fabs(v < 0 ? v / double(high) : v * 1.4 / high)));
            for (int u = -half; u <= half; ++u) at(x + u, y + v, u == -half ? violet4 : u < 0 ? violet3 : violet2);
        }
    }
    return p;
}

// The evening sky over the battlefield at the end of the story, red above the hills, and the ground in front of them.
Picture sunset(const Sprite& s) {
    constexpr Colour bands[] = {violet1, violet2, red2, red3, red4, red5, gold4};
    constexpr int ends[] = {12, 25, 37, 49, 60, 70, 200};
    const int horizon = s.height - 8, evening = horizon - 80;  // above `evening` the night begins
    Picture p(s.width, s.height, night2);
    for (int x = 0; x < s.width; ++x) {
        for (int y = evening / 2 + int(3 * maths::sin(x * 0.03)); y < horizon; ++y) {
            int band = 0;
            while (y - evening > ends[band] + int(1.6 * maths::sin(x * 0.045 + band * 1.9))) ++band;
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
    for (int i = 0; i < 50; ++i) {  // the first stars
        const int x = dice.pick(s.width);
        const int y = dice.pick(evening + 8);
        p.dot(x, y, i % 4 ? steel3 : steel5);
    }
    return p;
}

// The night sky over Vivizavaru, the red town, after the story's end.
Picture night(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    for (int x = 0; x < s.width; ++x) {
        const int first = int(s.height * 0.42 + 7 * maths::sin(x * 0.02)),
                  second = int(s.height * 0.74 + 5 * maths::sin(x * 0.031 + 2));
        p.rect(x, first, 1, second - first, night2);
        p.rect(x, second, 1, s.height - second, violet1);
    }
    Dice dice("night");
    for (int i = 0; i < s.width * 4; ++i) {  // the Milky Way: most of these faint stars lie near one slanted line
        const int x = dice.pick(s.width), off = dice.pick(40) + dice.pick(40) + dice.pick(40) - 60;
        p.dot(x, int(s.height * 0.36 - x * 0.22 + 12 * maths::sin(x * 0.013)) + off,
              std::abs(off) < 14 && i % 5 == 0 ? night5
              : std::abs(off) < 26             ? night4
                                               : night3);
    }
    for (int i = 0; i < s.width * s.height / 420; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(24);
        if (size == 0) {
            p.rect(x - 1, y, 3, 1, steel3);
            p.rect(x, y - 1, 1, 3, steel3);
        }
        p.dot(x, y, size < 4 ? steel5 : size < 12 ? steel3 : night5);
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

const Family backdrops("backdrops", {{"bg_phantom_realm", phantom_void},
                                     {"prop_sunset_sky", sunset},
                                     {"bg_vivizavaru_night", night},
                                     {"prop_cove_shallows", shallows},
                                     {"spr_floor_number", floor_number},
                                     {"spr_loot_area_3_overlay", arch}});
}
