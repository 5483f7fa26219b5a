// Large drawings that tell where one is: the barrier and the storage area.
#include <algorithm>

#include "stages.h"

namespace {
// ---- the barrier

// What keeps the barrier up: a well of cores under the yard. A wave of light runs outwards; one part is dead.
Picture barrier_well(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) * 180 / pi + 180;
        const double torn = turn + 3 * maths::sin(out * 40);
        const bool dead = torn > 284 && torn < 322;
        if (out > 0.98) return earth2;
        if (out > 0.84) {
            const double plate = std::fmod(turn, 20);
            const bool bolt =
                std::fabs(out - 0.91) < 0.012 && (std::fabs(plate - 4) < 0.9 || std::fabs(plate - 16) < 0.9);
            return plate < 0.8 || bolt ? night4 : out > 0.965 ? steel3 : out < 0.855 ? night4 : dead ? steel1 : steel2;
        }
        if (out > 0.82) return earth2;
        // cores in rows, each a lens of light
        const int row = y / 10, at = x + row % 2 * 9, cell = at / 18;
        const double core = std::hypot((at % 18 - 8.5) / 7.5, (y % 10 - 4.5) / 4.2);
        if (core > 1) return earth2;
        const int ring = int(out * 8), wave = (ring + s.frames - s.frame) % s.frames;
        const Colour light = dead        ? (lot(row, cell, 5) ? night3 : earth1)
                             : wave == 0 ? gold3
                             : wave == 1 ? gold2
                                         : gold1;
        return core > 0.75 ? lighter(light, -1) : core < 0.4 && !dead ? lighter(light) : light;
    });
}

// Where ships come down: large pale slabs, ragged at the edge.
Picture landing_field(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        if (border(s, x, y) < 2 + lot(x / 7, y / 5, 3)) return clear;
        const bool joint = x % 50 == 49 || y % 29 == 28;
        return joint ? skin3 : lot(x / 50, y / 29, 4) ? skin4 : earth5;
    });
}

// The sign of those who guard the barrier: a shield, laid in pale stone.
Picture shield_sign(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry;
        if (out > 0.96) return skin2;
        if (out > 0.84) return std::fmod(turn_at(s, x, y) * 28, 1) < 0.07 ? skin2 : earth5;
        const double half = v < 0 ? 0.46 : 0.46 * std::sqrt(std::max(0.0, 1 - v * v / 0.42));
        if (std::fabs(u) > half || v < -0.44) return out > 0.81 ? skin2 : skin4;
        const bool rim = std::fabs(u) > half - 0.06 || v < -0.36;
        return rim ? skin2 : (u < 0) == (v < 0.02) ? skin5 : earth4;
    });
}

// Long watches: stars that somebody has joined to figures, or a game that nobody has finished.
Picture chalk_watch(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.says("stars")) {
        const std::vector<Point> bird{{8, 40}, {30, 30}, {52, 34}, {70, 18}, {92, 10}},
            wing{{52, 34}, {60, 54}, {84, 62}}, ship{{104, 56}, {118, 38}, {132, 54}, {118, 62}, {104, 56}};
        for (const auto& figure : {bird, wing, ship}) {
            chalk(p, figure, steel4);
            for (const Point& star : figure) glint(p, int(star.x), int(star.y), 2, gold5);
        }
        return p;
    }
    for (int i = 0; i <= 6; ++i) {
        chalk(p, {{4.0 + i * 11, 4}, {4.0 + i * 11, 52}}, steel4);
        chalk(p, {{4, 4.0 + i * 8}, {70, 4.0 + i * 8}}, steel4);
    }
    constexpr int stones[][3] = {{0, 1, 0}, {2, 0, 0}, {3, 2, 1}, {1, 3, 0},
                                 {4, 4, 1}, {5, 2, 1}, {2, 5, 0}, {4, 1, 1}};
    for (const auto& [column, row, dark] : stones) {
        const int x = 7 + column * 11, y = 6 + row * 8;
        p.rect(x, y + 1, 6, 3, dark ? earth1 : steel5);
        p.rect(x + 1, y, 4, 5, dark ? earth1 : steel5);
        p.rect(x + 1, y + 5, 5, 1, earth2);
    }
    for (int i = 0; i < 14; ++i) {  // who has won how often
        const double x = 84 + i % 5 * 4 + i / 5 * 26 % 52, y = 10 + i / 10 * 20;
        chalk(p, i % 5 == 4 ? std::vector<Point>{{x - 18, y + 9}, {x, y + 1}} : std::vector<Point>{{x, y}, {x, y + 10}},
              steel5);
    }
    return p;
}

// ---- the storage area

// Where goods may stand the floor is darker; between them run the ways of the beam.
Picture bays(const Sprite& s) {
    constexpr struct {
        int left, top, right, bottom;
    } all[] = {{17, 26, 221, 231},   {249, 26, 381, 231}, {409, 26, 539, 291},  {567, 26, 696, 122},
               {724, 26, 805, 281},  {17, 262, 221, 481}, {249, 262, 381, 441}, {409, 322, 539, 481},
               {567, 150, 696, 481}, {724, 312, 805, 481}};
    Picture p(s.width, s.height);
    for (const auto& bay : all) p.rect(bay.left, bay.top, bay.right - bay.left, bay.bottom - bay.top, veil(steel1));
    return p;
}

const Family barrier("stages of the barrier", {
                                               {"prop_floor_barrier_well", barrier_well},
                                               {"prop_floor_landing_field", landing_field},
                                               {"prop_floor_bays", bays},
                                               {"prop_floor_chalk_stars", chalk_watch},
                                               {"prop_floor_chalk_game", chalk_watch},
                                               {"prop_floor_shield_sign", shield_sign}});
}
