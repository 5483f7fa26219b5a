// Large floor drawings: Tycho, Magnesia and Mount Piton.
#include <algorithm>

#include "stages.h"

namespace {
// A clock in the floor of the market.
Picture town_clock(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y);
        const double hour = std::fabs(std::fmod(turn * 12 + 0.5, 1) - 0.5),
                     minute = std::fabs(std::fmod(turn * 60 + 0.5, 1) - 0.5);
        const int quarter = int(turn * 12 + 0.5) % 3 == 0 ? 1 : 0;
        if (out > 0.95) return out > 0.985 ? night1 : gold3;
        if (out > 0.93) return night1;
        if (out > 0.66 && out < 0.88 && hour < 0.1 + 0.08 * quarter) return quarter ? gold4 : steel5;
        if (out > 0.84 && out < 0.88 && minute < 0.16) return steel4;
        if (out < 0.6 && out > 0.57) return green4;
        // Leaves that grow from the middle.
        const double leaf = std::fabs(std::fmod(turn * 8, 1) - 0.5),
                     fat = 0.42 * maths::sin(pi * std::min(1.0, out / 0.56));
        if (out < 0.56 && leaf < fat) return leaf < 0.03 ? green4 : leaf > fat - 0.06 ? green1 : green3;
        return out < 0.57 ? green1 : (x + 2 * y) % 18 == 0 ? green1 : green2;
    });
    const auto hand = [&](double turn, double length, double wide, Colour c) {
        const double x = maths::sin(2 * pi * turn), y = -maths::cos(2 * pi * turn);
        const Point tip{rx + x * rx * length, ry + y * ry * length}, end{rx - x * rx * 0.12, ry - y * ry * 0.12};
        jagged({end, tip}, wide + 1,
               [&](int i, int j, double off, double) { p.dot(i, j, std::fabs(off) > wide ? night1 : c); });
    };
    hand(0.86, 0.42, 2, gold4);
    hand(s.phase(), 0.76, 1.2, gold5);
    p.rect(int(rx) - 3, int(ry) - 2, 6, 4, gold5);
    return p;
}

void chalk_star(Picture& p, double x, double y, Colour c) {
    chalk(p, {{x - 4, y}, {x + 4, y}}, c);
    chalk(p, {{x, y - 3}, {x, y + 3}}, c);
    chalk(p, {{x - 2, y - 2}, {x + 2, y + 2}}, c);
}

// Children's chalk: a pod that flies to the moon.
Picture chalk_pod(const Sprite& s) {
    Picture p(s.width, s.height);
    chalk(p, {{18, 30}, {18, 14}, {26, 4}, {34, 14}, {34, 30}, {18, 30}}, steel5);
    chalk(p, round_line(26, 16, 4, 4), teal5);
    chalk(p, {{18, 22}, {11, 31}, {18, 30}}, red5);
    chalk(p, {{34, 22}, {41, 31}, {34, 30}}, red5);
    for (const double x : {21, 26, 31}) chalk(p, {{x, 33}, {x, 38}}, gold5);
    chalk(p, round_line(88, 16, 14, 12), gold5);
    chalk(p, round_line(83, 12, 3, 2), gold5);
    chalk(p, round_line(93, 20, 4, 3), gold5);
    chalk_star(p, 56, 8, steel5);
    chalk_star(p, 64, 27, teal5);
    chalk_star(p, 48, 22, steel5);
    return p;
}

// Children's chalk: Zorar, a girl, and Viriv, her dragon.
Picture chalk_friends(const Sprite& s) {
    Picture p(s.width, s.height);
    chalk(p, round_line(24, 12, 7, 7), steel5);
    chalk(p, {{30, 6}, {40, 2}, {37, 12}}, teal5);
    chalk(p, {{30, 8}, {37, 12}}, teal5);
    chalk(p, {{24, 19}, {24, 29}, {18, 37}}, steel5);
    chalk(p, {{24, 29}, {30, 37}}, steel5);
    chalk(p, {{16, 22}, {33, 22}}, red5);
    chalk(p, round_line(66, 18, 9, 8), gold5);
    chalk(p, {{61, 11}, {56, 1}, {64, 9}}, violet5);
    chalk(p, {{70, 10}, {77, 1}, {73, 12}}, violet5);
    chalk(p, {{62, 26}, {66, 37}}, gold5);
    chalk(p, {{70, 26}, {66, 37}}, gold5);
    p.rect(62, 16, 2, 3, steel5);
    p.rect(69, 16, 2, 3, steel5);
    chalk(p, {{45, 14}, {42, 11}, {39, 14}, {45, 21}}, red5);
    chalk(p, {{45, 14}, {48, 11}, {51, 14}, {45, 21}}, red5);
    chalk_star(p, 96, 12, steel5);
    chalk_star(p, 88, 28, teal5);
    return p;
}

Picture fireflies(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 13; ++i) {
        const double x = dice.between(8, s.width - 9), y = dice.between(8, s.height - 9), wide = dice.between(3, 8),
                     from = dice.between(0, 1);
        const double turn = 2 * pi * (s.phase() + from), lit = maths::sin(turn * 2 + i);
        const int left = int(x + wide * maths::cos(turn)), top = int(y + wide * 0.6 * maths::sin(turn * (1 + i % 2)));
        if (lit < -0.3) continue;
        if (lit > 0.4) glint(p, left, top, 1, glass(green5));
        p.dot(left, top, lit > 0.4 ? gold5 : green4);
    }
    return p;
}

// Snowflakes in the air. They never reach the ground.
Picture snow_in_the_air(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 26; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), sway = 2 + dice.pick(4);
        const int left = x + int(sway * s.wave(i)), top = (y + s.frame * s.height / s.frames) % s.height;
        p.dot(left, top, i % 3 ? glass(steel5) : steel5);
        if (i % 5 == 0) p.dot(left + 1, top, steel5);
    }
    return p;
}

// The view from the mountain: a plain with craters, the lights of towns, and roads between them.
Picture plain_below(const Sprite& s) {
    const auto near = [&](double y) { return std::sqrt((y + 4) / s.height); };
    Picture p = painted(s, [&](int x, int y) {
        const double n = near(y), u = (x - s.width / 2.0) / (0.25 + n), v = 90 * n;
        const double land = maths::sin(u * 0.013 + v * 0.2) + maths::sin(v * 0.33 - u * 0.021) +
                            0.6 * maths::sin(u * 0.05 + v * 0.7) + 0.3 * maths::sin(u * 0.13 - v);
        return y < 2 ? night5 : land > 0.9 ? night3 : night2;
    });
    Dice dice(s.name);
    for (int i = 0; i < 70; ++i) {
        const double y0 = s.height * (i + 1) / 71.0, x0 = dice.between(0, s.width),
                     rx = (8 + dice.between(0, 34)) * near(y0), ry = rx * 0.3;
        for (int y = int(y0 - ry); y <= y0 + ry; ++y)
            for (int x = int(x0 - rx); x <= x0 + rx; ++x) {
                const double u = (x - x0) / rx, v = (y - y0) / ry, out = std::hypot(u, v);
                if (out < 1) p.dot(x, y, out > 0.8 ? (v < 0 ? night5 : night4) : u + 2 * v < 0 ? night1 : night2);
            }
    }
    constexpr struct {
        double x, y;
        Colour light;
    } towns[] = {
        {0.04, 0.3, violet4}, {0.17, 0.12, gold3}, {0.45, 0.42, teal4}, {0.76, 0.34, gold3}, {0.93, 0.6, green4}};
    for (std::size_t i = 0; i + 1 < std::size(towns); ++i) {
        const auto &a = towns[i], &b = towns[i + 1];
        for (int j = 0; j < 60; ++j) {
            const double t = j / 60.0, sway = 0.05 * maths::sin(t * 7 + double(i));
            p.rect(int(s.width * (a.x + (b.x - a.x) * t)),
                   int(s.height * (a.y + (b.y - a.y) * t + sway * (1 - t) * t * 4)), 2, 1, gold1);
        }
    }
    for (const auto& town : towns)
        for (int i = 0; i < 34; ++i) {
            const double turn = dice.between(0, 2 * pi), far = dice.between(0, 1) * 46 * near(town.y * s.height);
            p.rect(int(s.width * town.x + far * maths::cos(turn)),
                   int(s.height * town.y + far * 0.3 * maths::sin(turn)), i % 3 ? 1 : 2, 1,
                   i % 4 ? town.light : lighter(town.light, -1));
        }
    return p;
}

// The steps of a dance, in chalk round the dancer. One after the other lights up.
Picture dance_steps(const Sprite& s) {
    constexpr std::string_view sole = "xxx xxx\nxxx xxx\nxxx xxx\nxxx xxx\n xx xx\n xx xx";
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    chalk(p, round_line(rx, ry, rx - 5, ry - 5), skin4);
    for (int i = 0; i < s.frames; ++i) {
        const double turn = 2 * pi * (i + 0.5) / s.frames;
        const int x = int(rx + (rx - 5) * maths::cos(turn)) - 3, y = int(ry + (ry - 5) * maths::sin(turn)) - 4;
        const int ago = (s.frame - i + s.frames) % s.frames;
        p.rows(x, y, sole, {{'x', ago == 0 ? gold5 : ago == 1 ? gold4 : skin5}});
    }
    return p;
}

// Stars of light that turn on the floor, from a lamp with star-shaped holes.
Picture star_lantern(const Sprite& s) {
    constexpr int sides = 5;
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 6; ++i) {
        const double far = 0.22 + 0.135 * i, from = dice.between(0, 1);
        for (int j = 0; j < sides; ++j) {
            const double turn = 2 * pi * (j + from + s.phase()) / sides;
            const int x = int(s.width / 2.0 + (s.width / 2.0 - 6) * far * maths::cos(turn)),
                      y = int(s.height / 2.0 + (s.height / 2.0 - 4) * far * maths::sin(turn));
            const Colour light = veil(i % 2 ? gold5 : gold4);
            p.rect(x - 3, y, 7, 1, light);
            p.rect(x - 1, y - 1, 3, 3, light);
            p.rect(x, y - 2, 1, 5, light);
        }
    }
    return p;
}

Colour cellar(int x, int y, bool has_stairs) {  // cut open: stairs, or a shelf with jars
    if (has_stairs) return x - 1 < y ? steel1 : night2;
    if (y % 5 == 4) return earth3;
    return y % 5 > 1 && x % 3 ? (lot(x / 3, y / 5, 3) ? red2 : gold2) : night2;
}
// Where Magnesia stood: a street that runs in a ring, with forty doorsteps. Behind them the ground is cut off, down to
// the cellars, and there is nothing more.
Picture lost_town(const Sprite& s) {
    constexpr double hole = 62, up = 62;  // the hole's radius; how far its middle lies above the origin
    constexpr Colour layers[] = {earth4, earth3, earth3, earth2, earth2, earth2, earth1,
                                 earth1, earth1, night3, night3, night2, night2, night2};
    constexpr int half_path = 76, path_ends = 73;
    const auto out_to = [](double a) {
        return 88 + 4 * maths::sin(3 * a + 1) + 3 * maths::sin(7 * a) + 2 * maths::sin(13 * a);
    };
    const auto ground = [&](double dx, double dy) { return std::hypot(dx, dy) < out_to(maths::atan2(dy, dx)); };
    return painted(s, [&](int x, int y) {
        const double dx = x + 0.5 - s.x, dy = y + 0.5 - s.y + up, far = std::hypot(dx, dy), a = maths::atan2(dy, dx);
        if (!ground(dx, dy)) {  // the rock below the rim, but not where the path comes up to it
            for (int high = 1; high < 19; ++high)
                if (dy > 0 && (dy < path_ends || std::fabs(dx) > half_path) && ground(dx, dy - high))
                    return high == 1                      ? night1
                           : high > 17 - lot(x / 6, 3, 8) ? clear
                           : x % 6 == 0 || high > 11      ? earth1
                           : high < 4                     ? skin2
                                                          : skin1;
            return clear;
        }
        if (far < hole) {
            const double deep = dy + std::sqrt(hole * hole - dx * dx);
            const int layer = int((deep + 2 * maths::sin(dx * 0.13)) / 4);
            const int house = int(dx + 66) / 22, in = int(dx + 66) % 22 - 4, down = int(deep) - 12 - lot(house, 2, 5);
            if (house > 0 && house < 5 && in >= 0 && in < 13 && down >= 0 && down < 11)
                return cellar(in, down, house % 2);
            return deep < 1 ? earth5 : layer < int(std::size(layers)) ? layers[std::max(layer, 0)] : night1;
        }
        const double house = std::fmod(a / (2 * pi) * 40 + 40, 1);
        if (far < hole + 8 && far > hole + 3 && house > 0.25 && house < 0.75)
            return far < hole + 4.5 ? steel2 : steel3;  // a doorstep
        if (far > out_to(a) - 1) return night1;
        if (far > out_to(a) - 2.5) return earth4;
        const double stones = std::fmod(a / (2 * pi) * 84 + 84 + 0.5 * (int(far) / 4 % 2), 1);
        if (far > hole + 9 && far < hole + 19 && !gone(x, y, 1.4))
            return int(far) % 4 == 0 || stones < 0.14 ? earth2 : skin2;
        return maths::sin(x * 0.07 + y * 0.11) + maths::sin(y * 0.05 - x * 0.03) > 0.7 ? earth4 : earth3;
    });
}

const Family towns({{"prop_floor_town_clock", raised(faded(town_clock), earth3)},
                    {"prop_floor_chalk_2", chalk_pod},
                    {"prop_floor_chalk_3", chalk_friends},
                    {"prop_over_fireflies_*", fireflies},
                    {"prop_over_snow", snow_in_the_air},
                    {"prop_plain_below", plain_below},
                    {"prop_floor_dance_steps", dance_steps},
                    {"prop_floor_star_lantern", star_lantern},
                    {"prop_ring_pit", lost_town}});
}
