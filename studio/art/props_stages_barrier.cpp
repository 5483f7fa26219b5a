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
        if (out > 0.98) return night1;
        if (out > 0.84) {
            const double plate = std::fmod(turn, 20);
            const bool bolt =
                std::fabs(out - 0.91) < 0.012 && (std::fabs(plate - 4) < 0.9 || std::fabs(plate - 16) < 0.9);
            return plate < 0.8 || bolt ? night4 : out > 0.965 ? steel3 : out < 0.855 ? night4 : dead ? steel1 : steel2;
        }
        if (out > 0.82) return night1;
        // cores in rows, each a lens of light
        const int row = y / 10, at = x + row % 2 * 9, cell = at / 18;
        const double core = std::hypot((at % 18 - 8.5) / 7.5, (y % 10 - 4.5) / 4.2);
        if (core > 1) return night2;
        const int ring = int(out * 8), wave = (ring + s.frames - s.frame) % s.frames;
        const Colour light = dead        ? (lot(row, cell, 5) ? night3 : earth1)
                             : wave == 0 ? gold3
                             : wave == 1 ? gold2
                                         : gold1;
        return core > 0.75 ? lighter(light, -1) : core < 0.4 && !dead ? lighter(light) : light;
    });
}

// What the well gives runs in the ground to each pylon.
Picture conduits(const Sprite& s) {
    constexpr double line = 48;
    const double h = s.height, well = s.x;
    std::vector<Way> ways;
    if (s.says("east"))
        ways = {Way({{0, 20}, {40, 84}, {560, 84}, {592, 100}, {592, 140}}),
                Way({{0, 20}, {40, 84}, {700, 84}, {752, 110}, {752, h}})};
    else
        for (const double pylon : {12, 84, 228, 300, 380, 460, 588})
            ways.push_back(Way({{well, h},
                                {well, line + 12},
                                {well + (pylon < well ? -12 : 12), line},
                                {pylon, line},
                                {pylon, line},
                                {pylon, 6}}));
    Picture p(s.width, s.height);
    for (const double wide : {2.6, 1.2})
        for (const Way& way : ways)
            way.on(p, wide, [&](int x, int y, double, double along) {
                const double ago = std::fmod(double(s.frame) / s.frames - along / 120 + 20, 1);
                p.dot(x, y, wide > 2 ? night4 : ago < 0.07 ? gold4 : ago < 0.2 ? gold3 : gold1);
            });
    return p;
}

// Where ships come down: a frame with corners, lanes to the steps, a number. Many have come down hard.
Picture landing_field(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto paint = [&](int x, int y, int wide, int high, Colour c) {
        for (int j = y; j < y + high; ++j)
            for (int i = x; i < x + wide; ++i)
                if (!gone(i, j, 1.2)) p.dot(i, j, c);
    };
    const int w = s.width, h = s.height;
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x)
            if (const int i = x % 50, j = y % 29, plate = lot(x / 50, y / 29, 7); plate || !gone(x, y, 0.6))
                p.dot(x, y, i == 49 || j == 28 ? night5 : i == 0 || j == 0 ? steel3 : plate == 1 ? steel1 : steel2);
    for (const int y : {0, h - 4}) {
        paint(0, y, w / 4, 4, gold3);
        paint(w - w / 4, y, w / 4, 4, gold3);
    }
    for (const int x : {0, w - 5}) {
        paint(x, 0, 5, h / 3, gold3);
        paint(x, h - h / 3, 5, h / 3, gold3);
    }
    for (int i = 0; i < 5; ++i)
        for (int j = 0; j < 9; ++j) {
            paint(22 + i * 13 + j, h / 2 - 9 + j, 5, 1, gold3);
            paint(22 + i * 13 + j, h / 2 + 9 - j, 5, 1, gold3);
            paint(w - 27 - i * 13 - j, h / 2 - 9 + j, 5, 1, gold3);
            paint(w - 27 - i * 13 - j, h / 2 + 9 - j, 5, 1, gold3);
        }
    return p;
}

// The sign of those who guard the barrier: a shield under seven lamps.
Picture shield_sign(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        if (gone(x, y, 2.1)) return clear;
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = turn_at(s, x, y);
        if (out > 0.96) return earth2;
        if (out > 0.84) return std::fmod(turn * 28, 1) < 0.07 ? earth2 : skin3;
        if (out > 0.81) return earth2;
        const double half = v < 0 ? 0.46 : 0.46 * std::sqrt(std::max(0.0, 1 - v * v / 0.42));
        const bool shield = std::fabs(u) < half && v > -0.44;
        if (!shield) return earth3;
        const bool rim = std::fabs(u) > half - 0.06 || v < -0.36;
        return rim ? earth5 : (u < 0) == (v < 0.02) ? steel3 : steel1;
    });
    for (int i = 0; i < 7; ++i) {
        const double turn = pi * (1.12 + i * 0.126);
        p.rect(int(rx + rx * 0.66 * maths::cos(turn)) - 1, int(ry + ry * 0.66 * maths::sin(turn)) - 1, 3, 2, gold4);
    }
    return p;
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

// A bay on the floor: darker, with painted corners and its number.
struct Bay {
    int left, top, right, bottom;
};
void mark_out(Picture& p, const Bay& bay, int number) {
    for (int y = bay.top; y < bay.bottom; ++y)
        for (int x = bay.left; x < bay.right; ++x) {
            const int aside = std::min(x - bay.left, bay.right - 1 - x), up = std::min(y - bay.top, bay.bottom - 1 - y);
            if (std::min(aside, up) >= 3)
                p.dot(x, y, veil(night3));
            else if (aside + up < 26 && !gone(x, y, 1.6))
                p.dot(x, y, gold2);
        }
    Picture digits(12, 5);
    const int wide = digits.write(0, 0, std::to_string(number), steel5);
    constexpr int times = 6;
    const int left = bay.right - 12 - wide * times, top = bay.bottom - 11 - 5 * times;
    for (int y = 0; y < 5 * times; ++y)
        for (int x = 0; x < wide * times; ++x)
            if (digits.at(x / times, y / times) != clear && !gone(left + x, top + y, 1.9))
                p.dot(left + x, top + y, veil(steel5));
}

// They lie between the ways of the beam.
Picture bays(const Sprite& s) {
    constexpr Bay all[] = {{17, 26, 221, 231},   {249, 26, 381, 231}, {409, 26, 539, 291},  {567, 26, 696, 122},
                           {724, 26, 805, 281},  {17, 262, 221, 481}, {249, 262, 381, 441}, {409, 322, 539, 481},
                           {567, 150, 696, 481}, {724, 312, 805, 481}};
    Picture p(s.width, s.height);
    int number = 0;
    for (const Bay& bay : all) mark_out(p, bay, ++number);
    return p;
}

// Below the panes the store goes on: shelf after shelf, and something that fetches from them.
Picture store_below(const Sprite& s) {
    constexpr int row = 34, pane = 48;
    Picture p = painted(s, [&](int x, int y) {
        const int edge = border(s, x, y), shelf = (y + 8) / row, in = (y + 8) % row;
        const int box = x / 11, wide = 6 + lot(box, shelf, 4), high = 5 + lot(shelf, box, 6);
        constexpr Colour goods[] = {earth3, earth2, earth3, teal2, green2, night4};
        Colour c = night2;
        if (in >= 19)
            c = in == 26 ? green2 : in == 27 ? night1 : night2;  // the aisle and its rail
        else if (in >= 17)
            c = in == 17 ? steel1 : night1;
        else if (x % 11 < wide && in >= 17 - high && lot(box, shelf + 9, 6))
            c = lighter(goods[lot(box * 3, shelf, 6)], in == 17 - high ? 1 : 0);
        if (edge < 4)
            c = edge == 0 || edge == 3 ? night1 : steel4;
        else if (x % pane == 0 || y % pane == 0)
            c = night4;
        else if ((x + y) % 61 < 3 && !gone(x, y, 0.2))
            c = lighter(c);
        return c;
    });
    for (int shelf = 0; shelf * row + 19 < s.height - 12; ++shelf) {
        constexpr int reach = 60;
        const int at = (s.frame * 2 * reach / s.frames + shelf * 37) % (2 * reach);
        const int x = 10 + lot(shelf, 5, s.width - 38 - reach) + std::min(at, 2 * reach - at), y = shelf * row + 12;
        if (shelf % 2) continue;
        p.rect(x, y, 18, 9, night1);
        p.rect(x + 1, y + 1, 16, 5, steel2);
        p.rect(x + 1, y + 1, 16, 1, steel4);
        p.rect(x + 5, y - 4, 8, 6, earth4);
        p.rect(x + 5, y - 4, 8, 1, earth5);
        p.rect(x + 2, y + 3, 2, 2, green5);
        p.rect(x + 14, y + 3, 2, 2, green5);
    }
    return p;
}

// Who drives here keeps between the lines, and stops before the doors.
Picture store_lanes(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way ways[] = {Way({{80, double(s.height)},
                             {80, 116},
                             {130, 100},
                             {560, 100},
                             {620, 116},
                             {700, 140},
                             {704, double(s.height)}}),
                        Way({{80, 150}, {70, 20}, {140, 14}, {560, 14}, {740, 14}, {740, 0}})};
    int number = 10;
    for (const int left : {116, 262, 408, 554}) mark_out(p, {left, 170, left + 124, 232}, ++number);
    mark_out(p, {736, 40, 880, 160}, 15);
    for (const Way& way : ways)
        way.on(p, 17, [&](int x, int y, double off, double along) {
            const double lane = std::fabs(off), in = std::fmod(along, 84);
            if (lane > 14 && lane < 16.5 && !gone(x, y, 1.7))
                p.dot(x, y, gold2);
            else if (lane < 14)
                p.dot(x, y, in < 14 && std::fabs(lane - (14 - in) * 0.8) < 1.8 ? steel4 : veil(night3));
        });
    return p;
}

const Family barrier("stages of the barrier", {{"prop_floor_conduits_*", conduits},
                                               {"prop_floor_barrier_well", barrier_well},
                                               {"prop_floor_landing_field", landing_field},
                                               {"prop_floor_bays", bays},
                                               {"prop_floor_store_below_*", store_below},
                                               {"prop_floor_store_lanes", store_lanes},
                                               {"prop_floor_chalk_stars", chalk_watch},
                                               {"prop_floor_chalk_game", chalk_watch},
                                               {"prop_floor_shield_sign", shield_sign}});
}
