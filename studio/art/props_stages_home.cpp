// What tells where one is at home and on the way to it: first town, barrier, ranch, beach, shores, caves.
#include <algorithm>

#include "stages.h"

namespace {
// ---- the first town

// A line of chalk: it skips over rough stones, and feet have been on it.
void chalk(Picture& p, const std::vector<Point>& line, Colour c) {
    for (std::size_t i = 1; i < line.size(); ++i) {
        const Point from = line[i - 1], to = line[i];
        const int steps = int(std::max(std::fabs(to.x - from.x), std::fabs(to.y - from.y))) + 1;
        for (int j = 0; j <= steps; ++j) {
            const int x = int(from.x + (to.x - from.x) * j / steps), y = int(from.y + (to.y - from.y) * j / steps);
            if (lot(x, y, 7) == 0 || gone(x, y, 2.2)) continue;
            p.dot(x, y, c);
            if (lot(y, x, 3)) p.dot(x + 1, y, c);
        }
    }
}
std::vector<Point> round_line(double x, double y, double rx, double ry) {
    std::vector<Point> points;
    for (int i = 0; i <= 16; ++i) points.push_back({x + rx * maths::cos(pi * i / 8), y + ry * maths::sin(pi * i / 8)});
    return points;
}

// The children have had the square to themselves: a game to hop, the sun, a ship, a friend with two ears.
Picture chalk_games(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 6; ++i) {
        const int x = 4 + i * 15;
        const auto field = [&](int y, int number) {
            chalk(p,
                  {{double(x), double(y)},
                   {x + 14.0, double(y)},
                   {x + 14.0, y + 13.0},
                   {double(x), y + 13.0},
                   {double(x), double(y)}},
                  steel5);
            p.write(x + 6, y + 5, std::to_string(number), steel5);
        };
        if (i % 3 == 2)
            field(50, i + i / 3 + 1), field(64, i + i / 3 + 2);
        else
            field(57, i + i / 3 + 1);
    }
    chalk(p, round_line(22, 22, 10, 8), gold5);
    for (int i = 0; i < 8; ++i) {
        const double u = maths::cos(pi * i / 4), v = maths::sin(pi * i / 4);
        chalk(p, {{22 + 14 * u, 22 + 11 * v}, {22 + 20 * u, 22 + 16 * v}}, gold5);
    }
    chalk(p, {{62, 36}, {62, 20}, {70, 8}, {78, 20}, {78, 36}, {62, 36}}, steel5);
    chalk(p, round_line(70, 22, 4, 3), blue5);
    chalk(p, {{62, 28}, {55, 36}, {62, 36}}, red5), chalk(p, {{78, 28}, {85, 36}, {78, 36}}, red5);
    chalk(p, {{66, 39}, {68, 45}, {70, 39}, {72, 45}, {74, 39}}, gold5);
    chalk(p, round_line(126, 34, 14, 11), gold5);
    for (const double side : {-1.0, 1.0}) {
        chalk(p, {{126 + side * 5, 24}, {126 + side * 12, 5}, {126 + side * 15, 16}, {126 + side * 10, 26}}, violet5);
        p.rect(int(126 + side * 5), 31, 2, 4, steel5);
    }
    chalk(p, {{121, 39}, {126, 42}, {131, 39}}, steel5);
    chalk(p, {{106, 66}, {112, 60}, {117, 66}, {123, 60}, {128, 66}, {134, 60}, {140, 66}}, blue5);
    return p;
}

// Somebody wants to build a ship, and has begun with the plan.
Picture chalk_plan(const Sprite& s) {
    Picture p(s.width, s.height);
    chalk(p, {{16, 38}, {30, 24}, {52, 17}, {92, 17}, {104, 24}, {104, 52}, {92, 59}, {52, 59}, {30, 52}, {16, 38}},
          steel5);
    chalk(p, {{52, 17}, {52, 59}}, steel5), chalk(p, {{92, 17}, {92, 59}}, steel5);
    chalk(p, round_line(72, 38, 11, 9), blue5);
    chalk(p, {{80, 17}, {96, 4}, {112, 4}, {104, 24}}, steel5),
        chalk(p, {{80, 59}, {96, 72}, {112, 72}, {104, 52}}, steel5);
    for (const double y : {30, 38, 46}) chalk(p, {{107, y}, {122, y}}, gold5);
    chalk(p, {{16, 68}, {60, 68}}, gold5), chalk(p, {{16, 65}, {16, 71}}, gold5), chalk(p, {{60, 65}, {60, 71}}, gold5);
    p.write(30, 60, "12", gold5), p.write(126, 36, "?", gold5);
    return p;
}

// Where they practise: sand in a stone rim, raked, trodden down at the two marks.
Picture practice_ring(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1, stone = std::fmod(turn * 44, 1);
        if (out > 0.985) return p.dot(x, y, earth2);
        if (out > 0.92)
            return p.dot(x, y,
                         stone < 0.06                ? earth2
                         : out > 0.965               ? skin5
                         : lot(int(turn * 44), 1, 4) ? skin4
                                                     : earth5);
        if (out > 0.905) return p.dot(x, y, earth3);
        const bool raked = int(out * 40) % 5 == 0 && !gone(x, y, 0.4);
        p.dot(x, y, raked ? earth5 : skin4);
    });
    Dice dice(s.name);
    for (int i = 0; i < 90; ++i) {  // steps round each other
        const double turn = dice.between(0, 2 * pi), far = dice.between(0.15, 0.5);
        const int x = int(rx + rx * far * maths::cos(turn)), y = int(ry + ry * far * maths::sin(turn));
        p.rect(x, y, 3, 2, earth5), p.rect(x, y, 3, 1, skin3);
    }
    for (const int side : {-1, 1}) {
        const int x = int(rx + side * rx * 0.45);
        p.rect(x - 2, int(ry) - 12, 4, 24, steel5), p.rect(x - 2, int(ry) + 12, 4, 1, earth4);
    }
    return p;
}

// What they dig out of the cave rolled into the store, until the rocks came down.
Picture ore_rails(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way way({{s.width - 14.0, 58}, {s.width - 16.0, 88}, {s.width - 60.0, 94}, {70, 92}, {16, 68}, {14, 4}});
    way.on(p, 12, [&](int x, int y, double off, double along) {
        const double rail = std::fabs(std::fabs(off) - 6);
        if (rail < 1.3)
            p.dot(x, y, rail < 0.7 ? steel4 : steel1);
        else if (std::fmod(along, 9) < 4 && std::fabs(off) < 10.5)
            p.dot(x, y, std::fmod(along, 9) < 1 ? earth4 : earth3);
    });
    return p;
}

// Before the cafe the ground is laid in tiles, as in a kitchen.
Picture cafe_tiles(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min({x, s.width - 1 - x, s.height - 1 - y});
            const int row = y / 9, tile = (x + 7) / 14;
            const bool joint = y % 9 == 8 || (x + 7) % 14 == 13;
            if (edge < 2 && gone(x * 3, y * 3, 0.6)) continue;
            p.dot(x, y,
                  edge < 1            ? earth3
                  : joint             ? skin2
                  : (row + tile) % 2  ? (lot(row, tile, 6) ? skin4 : skin5)
                  : lot(tile, row, 5) ? earth4
                                      : earth5);
        }
    return p;
}

// Round the fountain the stones lie in rings, worn where people sit and where dogs wait.
Picture fountain_court(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        if (out < 0.35 || gone(x, y, 2)) return;
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        const int ring = int(out * 8.5), stones = 10 + ring * 6;
        const double in = out * 8.5 - ring, along = std::fmod(turn * stones + ring % 2 * 0.5, 1);
        const int stone = int(turn * stones + ring % 2 * 0.5) % stones;
        if (in < 0.1 || along < 0.025 * stones / 10) return p.dot(x, y, skin2);
        p.dot(x, y,
              ring == 7                  ? (stone % 2 ? skin5 : earth4)
              : lot(ring, stone, 4) == 0 ? earth5
              : ring % 2                 ? skin4
                                         : earth5);
    });
    return p;
}

// Small flowers on whatever is green, each a little out of its row.
void sow(Picture& p) {
    for (int y = 1; y < p.height - 2; y += 4)
        for (int x = 2; x < p.width - 2; x += 5) {
            const int i = x + lot(x, y, 4) - 1, j = y + lot(y, x, 3);
            if (p.at(i, j - 1) == clear || p.at(i, j + 1) == clear || lot(i, j, 6) == 0) continue;
            if (ramp(p.at(i, j - 1)) != Ramp::green || ramp(p.at(i, j + 1)) != Ramp::green) continue;
            const Colour petal = lot(j, i, 4) ? steel5 : violet5;
            p.rect(i - 1, j, 3, 1, petal), p.rect(i, j - 1, 1, 3, petal), p.dot(i, j, gold4);
        }
}

// On the hill the beds are moons, too: one waxes, one wanes.
Picture moon_bed(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool wanes = s.says("wanes");
    oval(s, [&](int x, int y, double out) {
        const double u = (wanes ? s.width - 1 - x : x) - s.width * 1.02, v = y - s.height / 2.0;
        const double inner = std::hypot(u / (s.width * 0.64), v / (s.height * 0.42));
        if (inner < 1) return;
        if (out > 0.96 || inner < 1.07) return p.dot(x, y, skin4);
        if (out > 0.92 || inner < 1.13) return p.dot(x, y, earth3);
        p.dot(x, y, lot(x, y, 3) ? green2 : green3);
    });
    sow(p);
    return p;
}

// The street has a hem of small stones.
Picture street_hem(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            if (gone(x, y, 2.1)) continue;
            const int edge = std::min(y, s.height - 1 - y), in = x % 24;
            const bool tooth = std::abs(in - 12) < (y - 3) * 12 / (s.height - 6);
            p.dot(x, y,
                  edge == 0   ? skin2
                  : edge < 3  ? (x % 12 == 0 ? skin2 : skin5)
                  : edge == 3 ? skin2
                  : tooth     ? earth4
                              : skin4);
        }
    return p;
}

// Clouds pile up beside the pier, each puff shaded at its lower right.
Picture cloud_bank(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr struct {
        double x, y, size;
    } puffs[] = {{0.47, 0.36, 0.3},  {0.3, 0.46, 0.2},   {0.63, 0.44, 0.22}, {0.78, 0.6, 0.16},
                 {0.17, 0.62, 0.14}, {0.4, 0.58, 0.2},   {0.56, 0.62, 0.2},  {0.27, 0.68, 0.15},
                 {0.7, 0.7, 0.14},   {0.88, 0.74, 0.09}, {0.08, 0.75, 0.08}, {0.47, 0.75, 0.12}};
    const int bottom = s.height * 4 / 5;
    for (const auto& one : puffs)
        for (int y = 0; y < bottom; ++y)
            for (int x = 0; x < s.width; ++x) {
                const double u = (x - one.x * s.width) / one.size / s.height / 1.3,
                             v = (y - one.y * s.height) / one.size / s.height, out = std::hypot(u, v);
                if (out > 1) continue;
                const bool shade = std::hypot(u + 0.16, v + 0.2) > 0.98;
                p.dot(x, y, shade ? steel4 : steel5);
            }
    for (int i = 0; i < 9; ++i)
        p.rect(s.width / 8 + lot(i, 1, s.width / 2), bottom + lot(i, 2, 6), 20 + lot(i, 3, 60), 1,
               i % 3 ? steel5 : blue4);
    return p;
}

// ---- the barrier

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
            if (y % 38 > 1 && x % 60 > 1) p.dot(x, y, veil(night3));
    for (const int y : {0, h - 4}) paint(0, y, w / 4, 4, steel3), paint(w - w / 4, y, w / 4, 4, steel3);
    for (const int x : {0, w - 5}) paint(x, 0, 5, h / 3, steel3), paint(x, h - h / 3, 5, h / 3, steel3);
    for (int i = 0; i < 5; ++i)
        for (int j = 0; j < 9; ++j) {
            paint(22 + i * 13 + j, h / 2 - 9 + j, 5, 1, gold2), paint(22 + i * 13 + j, h / 2 + 9 - j, 5, 1, gold2);
            paint(w - 27 - i * 13 - j, h / 2 - 9 + j, 5, 1, gold2),
                paint(w - 27 - i * 13 - j, h / 2 + 9 - j, 5, 1, gold2);
        }
    return p;
}

// The sign of those who guard the barrier: a shield under seven lamps.
Picture shield_sign(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        if (gone(x, y, 2.1)) return;
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = maths::atan2(v, u) / (2 * pi) + 1;
        if (out > 0.96) return p.dot(x, y, earth2);
        if (out > 0.84) return p.dot(x, y, std::fmod(turn * 28, 1) < 0.07 ? earth2 : skin3);
        if (out > 0.81) return p.dot(x, y, earth2);
        const double half = v < 0 ? 0.46 : 0.46 * std::sqrt(std::max(0.0, 1 - v * v / 0.42));
        const bool shield = std::fabs(u) < half && v > -0.44;
        if (!shield) return p.dot(x, y, earth3);
        const bool rim = std::fabs(u) > half - 0.06 || v < -0.36;
        p.dot(x, y, rim ? earth5 : (u < 0) == (v < 0.02) ? steel3 : steel1);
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
            for (const Point& star : figure)
                p.rect(int(star.x) - 2, int(star.y), 5, 1, gold5), p.rect(int(star.x), int(star.y) - 2, 1, 5, gold5);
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
        p.rect(x, y + 1, 6, 3, dark ? earth1 : steel5), p.rect(x + 1, y, 4, 5, dark ? earth1 : steel5),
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
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min({x, y, s.width - 1 - x, s.height - 1 - y}), shelf = (y + 8) / row,
                      in = (y + 8) % row;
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
            p.dot(x, y, c);
        }
    for (int shelf = 0; shelf * row + 19 < s.height - 12; ++shelf) {
        constexpr int reach = 60;
        const int at = (s.frame * 2 * reach / s.frames + shelf * 37) % (2 * reach);
        const int x = 10 + lot(shelf, 5, s.width - 38 - reach) + std::min(at, 2 * reach - at), y = shelf * row + 12;
        if (shelf % 2) continue;
        p.rect(x, y, 18, 9, night1), p.rect(x + 1, y + 1, 16, 5, steel2), p.rect(x + 1, y + 1, 16, 1, steel4);
        p.rect(x + 5, y - 4, 8, 6, earth4), p.rect(x + 5, y - 4, 8, 1, earth5), p.rect(x + 2, y + 3, 2, 2, green5),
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

// ---- the beach

// Through the water one sees what grows below: weed, stones, a little coral.
Picture reef(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min({x, y, s.width - 1 - x, s.height - 1 - y});
            const double grows =
                maths::sin(x * 0.031 + 1) + maths::sin(y * 0.068 - x * 0.012) + 0.6 * maths::sin(x * 0.083 + y * 0.05) +
                0.25 * maths::sin(x * 0.31) * maths::sin(y * 0.4) - (edge < 20 ? (20 - edge) * 0.1 : 0);
            if (grows < 0.35) continue;
            p.dot(x, y, grows > 1.05 ? glass(teal2) : glass(teal3));
        }
    Dice dice(s.name);
    for (int i = 0; i < 150; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), kind = dice.pick(7);
        if (p.at(x, y) != glass(teal2) || p.at(x + 5, y + 2) != glass(teal2)) continue;
        constexpr Colour coral[] = {red5, gold4, violet4, skin4};
        if (kind < 4) {
            p.rect(x, y, 5, 1, glass(coral[kind])), p.rect(x + 1, y - 1, 3, 3, glass(coral[kind]));
            p.rect(x + 1, y + 2, 5, 1, veil(teal1));
        } else
            for (int j = 0; j < 3; ++j) p.rect(x + 2 * j, y - j % 2, 1, 3, glass(green3));
    }
    return p;
}

// They swim in a ring, and all turn at once.
Picture shoal(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 16; ++i) {
        const double turn = 2 * pi * (s.phase() + i * 0.021 + lot(i, 1, 5) * 0.01), out = 0.55 + lot(i, 2, 5) * 0.09;
        const int x = int(s.width / 2 * (1 + out * maths::cos(turn))),
                  y = int(s.height / 2 * (1 + out * maths::sin(turn)));
        const int ahead = maths::sin(turn) > 0 ? -1 : 1;
        p.rect(x - 2, y, 5, 2, i % 5 ? teal2 : gold4), p.dot(x - 3 * ahead, y - 1, teal2),
            p.dot(x - 3 * ahead, y + 2, teal2);
    }
    return p;
}

// Somebody had a stick and a whole afternoon.
Picture sand_whale(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto groove = [&](std::vector<Point> turns) {
        Way(std::move(turns)).on(p, 3, [&](int x, int y, double off, double) {
            if (std::fabs(off) < 1.4)
                p.dot(x, y, earth4);
            else if (p.at(x, y) == clear && off < 0)
                p.dot(x, y, steel5);
        });
    };
    groove({{20, 44}, {24, 20}, {70, 12}, {116, 22}, {140, 36}, {160, 24}, {172, 12}});
    groove({{20, 44}, {40, 62}, {90, 64}, {130, 50}, {150, 42}, {166, 46}, {178, 52}});
    groove({{172, 12}, {166, 28}, {180, 30}, {166, 34}, {178, 52}});
    groove({{24, 46}, {44, 50}, {62, 42}});
    groove({{72, 52}, {84, 60}, {98, 50}});
    groove({{52, 8}, {50, 2}, {42, 2}}), groove({{54, 8}, {57, 2}, {66, 3}});
    p.rect(42, 32, 5, 4, red4), p.rect(43, 33, 2, 1, steel5);  // a shell
    for (int i = 0; i < 5; ++i)
        p.rect(76 + i * 11, 24 + lot(i, 3, 5), 4, 3, i % 2 ? skin3 : violet4),
            p.rect(77 + i * 11, 24 + lot(i, 3, 5), 1, 1, steel5);
    return p;
}

// Six friends went to the water, and not in a line.
Picture steps_in_sand(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int friends = 0; friends < 3; ++friends) {
        const double w = s.width, h = s.height, from = friends * h / 5;
        const Way way(
            {{w, from + 6}, {w * 0.7, h * 0.4 - from * 0.4}, {w * 0.4, from + 10}, {w * (0.05 + friends * 0.05), h}});
        way.on(p, 4, [&](int x, int y, double off, double along) {
            const double in = std::fmod(along, 16);
            const bool left = in<4, right = in> 8 && in < 12;
            if ((left && off < -1) || (right && off > 1)) p.dot(x, y, in < 1 || (right && in < 9) ? earth4 : earth5);
        });
    }
    return p;
}

// ---- the ranch

// Before the barns nothing grows any more: hooves, wheels, straw.
Picture barn_yard(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    const auto inside = [&](int x, int y) {
        const double u = (x - rx) / rx, v = (y - ry) / ry;
        const double ragged =
            0.06 * maths::sin(x * 0.13) + 0.05 * maths::sin(y * 0.3 + x * 0.05) + 0.03 * maths::sin(x * 0.5);
        return u * u * u * u * u * u + v * v * v * v < 0.85 + 2 * ragged;
    };
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            if (!inside(x, y)) continue;
            const bool rim = !inside(x, y + 1) || !inside(x + 1, y) || !inside(x - 1, y) || !inside(x, y - 1);
            p.dot(x, y, rim ? earth4 : gone(x, y, 1.1) ? skin4 : earth5);
        }
    const Way tracks[] = {Way({{rx * 0.42, 0}, {rx * 0.44, ry}, {rx * 0.7, ry * 2}}),
                          Way({{rx * 1.58, 0}, {rx * 1.5, ry}, {rx * 1.1, ry * 2}})};
    for (const Way& way : tracks)
        way.on(p, 9, [&](int x, int y, double off, double along) {
            if (std::fabs(std::fabs(off) - 7) < 1.2 && inside(x, y + 2) && std::fmod(along, 7) < 5) p.dot(x, y, earth4);
        });
    Dice dice(s.name);
    for (int i = 0; i < 130; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), kind = dice.pick(4);
        if (!inside(x - 4, y) || !inside(x + 6, y) || !inside(x, y + 4)) continue;
        if (kind == 0)
            p.rect(x, y, 2, 2, earth4), p.rect(x + 3, y + 1, 2, 2, earth4);
        else
            p.rect(x, y, 3 + kind, 1, kind == 1 ? gold3 : gold4);
    }
    return p;
}

// Ducks have made a way of their own, from the pond to whoever feeds them.
Picture duck_way(const Sprite& s) {
    Picture p(s.width, s.height);
    const double w = s.width, h = s.height;
    const Way way({{w - 8, 6}, {w * 0.74, h * 0.5}, {w * 0.5, h * 0.55}, {w * 0.3, h * 0.9}, {10, h * 0.72}});
    way.on(p, 13, [&](int x, int y, double off, double along) {
        const double edge =
            8.5 + 1.5 * maths::sin(along * 0.17) + maths::sin(along * 0.41 + off * 0.3) - std::fabs(off);
        if (edge > 0) p.dot(x, y, edge < 1 ? earth4 : gone(x, y, 1.4) ? skin4 : earth5);
    });
    way.on(p, 6, [&](int x, int y, double off, double along) {  // webbed feet, in three sizes
        const int step = int(along / 9), side = step % 2 ? 3 : -3;
        const double in = std::fmod(along, 9), toes = std::fabs(off - side);
        if (in < 4 && toes < 0.6 + in * 0.4 && std::fmod(toes + 0.4, 1.4) < 0.9) p.dot(x, y, earth3);
    });
    return p;
}

// Cut grass dries in rows.
Picture hay_rows(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int row = 0; row * 13 + 9 < s.height; ++row) {
        const int from = lot(row, 1, 14), to = s.width - lot(row, 2, 14);
        for (int x = from; x < to; ++x) {
            const int top = row * 13 + 2 + int(1.5 * maths::sin(x * 0.11 + row)) + lot(x, row, 2),
                      high = 5 + lot(x / 2, row, 2);
            const int in = std::min(x - from, to - 1 - x);
            if (in < 3 && lot(x, 5, 2)) continue;
            p.rect(x, top, 1, high, lot(x, row + 3, 3) ? gold4 : gold5), p.rect(x, top + high - 2, 1, 2, gold3);
            p.rect(x, top + high, 1, 1, green3);
            if (lot(x, row, 9) == 0) p.rect(x, top + 1, 3, 1, gold3);
        }
    }
    return p;
}

// In the middle of the ring they have sown a horse. One has to fly to see it.
Picture sown_horse(const Sprite& s) {
    Drawing d = s.drawing();
    const Shape horse =
        limb({{-38, 4, 13}, {0, 2, 12}, {30, -2, 13}}) + limb({{34, -6, 9}, {50, -24, 7}, {56, -30, 6}}) +
        limb({{56, -30, 6}, {72, -22, 4}}) + limb({{-40, 8, 7}, {-56, 20, 4}, {-72, 26, 2.6}}) +
        limb({{-34, 10, 6}, {-30, 26, 3.6}, {-44, 34, 2.6}}) + limb({{30, 8, 6}, {48, 20, 3.6}, {66, 18, 2.6}}) +
        limb({{24, 8, 6}, {28, 26, 3.6}, {44, 34, 2.6}}) + limb({{-48, -2, 5}, {-66, -10, 4}, {-80, -4, 2}}) +
        polygon({{52, -34}, {54, -44}, {60, -34}});
    Paint paint = flat(green3);
    paint.edge = false;
    d.part(paint, horse);
    Picture p = d.finish(clear);
    sow(p);
    return p;
}

// Three of them round the pond, each with its wake.
Picture ducks(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 3; ++i) {
        const double turn = 2 * pi * (s.phase() + i * 0.09);
        const int x = int(s.width / 2 + (s.width / 2 - 10) * maths::cos(turn)),
                  y = int(s.height / 2 + (s.height / 2 - 7) * maths::sin(turn));
        const bool right = maths::sin(turn) < 0;
        const auto bar = [&](int left, int top, int wide, int high, Colour c) {
            p.rect(right ? x + left : x - left - wide, y + top, wide, high, c);
        };
        bar(-12, 1, 7, 1, blue5), bar(-10, 3, 5, 1, blue4);
        bar(-5, -3, 9, 5, night1), bar(2, -7, 5, 5, night1), bar(-6, -4, 3, 3, night1);
        bar(-4, -2, 7, 3, i ? gold4 : steel5), bar(-5, -3, 2, 1, i ? gold4 : steel5),
            bar(-3, 0, 5, 1, i ? gold3 : steel3);
        bar(3, -6, 3, 4, i ? gold4 : green3), bar(6, -4, 2, 1, gold3), bar(4, -5, 1, 1, night1);
    }
    return p;
}

// ---- the phantom realm

// What is drawn on the square at home is here, too, in the colours of this place, and not all of it.
Picture echo(const Sprite& s) {
    Sprite home = s;
    home.name = s.name.substr(0, s.name.rfind('_'));
    Picture p = draw(home).picture;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const Colour c = p.at(x, y);
            if (c == clear) continue;
            const int light = tone(c) + (ramp(c) == Ramp::skin || ramp(c) == Ramp::gold) - (ramp(c) == Ramp::earth);
            p.dot(x, y,
                  gone(x + 40, y + 60, 1.3) ? clear
                  : s.says("games")         ? violet3
                  : light > 3               ? steel3
                  : light > 2               ? violet3
                                            : violet2);
        }
    return p;
}

// A path from home. With every slab it holds together less.
Picture parting_path(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int slabs = 44;
    const std::vector<Point> turns{{10, 160}, {500, 164}, {564, 120}, {590, 40}, {740, 36}, {776, 90}, {780, 320}};
    double length = 0;
    for (std::size_t i = 1; i < turns.size(); ++i)
        length += std::hypot(turns[i].x - turns[i - 1].x, turns[i].y - turns[i - 1].y);
    for (int i = 0; i < slabs; ++i) {
        double left = length * i / slabs;
        std::size_t part = 1;
        for (double step = 0; part + 1 < turns.size(); ++part, left -= step)
            if (step = std::hypot(turns[part].x - turns[part - 1].x, turns[part].y - turns[part - 1].y); left < step)
                break;
        const Point a = turns[part - 1], b = turns[part];
        const double step = std::hypot(b.x - a.x, b.y - a.y), loose = double(i) / slabs;
        const double x0 = a.x + (b.x - a.x) * left / step + (lot(i, 1, 21) - 10) * loose,
                     y0 = a.y + (b.y - a.y) * left / step + (lot(i, 2, 25) - 12) * loose;
        const double lean = (lot(i, 3, 9) - 4) * 0.2 * loose, wide = 12 - 4 * loose, high = 10 - 3 * loose;
        for (int y = int(y0 - 20); y < y0 + 20; ++y)
            for (int x = int(x0 - 20); x < x0 + 20; ++x) {
                const double u = std::fabs((x - x0) + lean * (y - y0)), v = std::fabs((y - y0) - lean * (x - x0) * 0.6);
                if (u > wide / 1.3 || v > high) continue;
                const bool rim = u > wide / 1.3 - 1 || v > high - 1;
                p.dot(x, y, rim ? violet2 : lot(i, 4, 3) ? steel3 : violet4);
            }
    }
    return p;
}

// Steps appear, one after the other, and fade. Nobody makes them.
Picture steps_of_nobody(const Sprite& s) {
    Picture p(s.width, s.height);
    const int steps = s.frames - 6;
    for (int i = 0; i < steps; ++i) {
        const int ago = s.frame - i;
        if (ago < 0 || ago > 6) continue;
        const int x = 6 + i * (s.width - 16) / steps, y = s.height / 2 - 5 + i % 2 * 8 + int(3 * maths::sin(i * 0.5));
        const Colour c = ago < 2 ? violet5 : ago < 4 ? violet3 : glass(violet3);
        p.rect(x, y + 1, 5, 2, c), p.rect(x + 1, y, 3, 4, c), p.rect(x - 3, y + 1, 2, 2, c);
    }
    return p;
}

// ---- the shores

// What the tide has left behind, and what lives in it.
Picture tide_pools(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr struct {
        double x, y, rx, ry;
    } pools[] = {
        {0.2, 0.34, 34, 15}, {0.55, 0.66, 46, 18}, {0.82, 0.26, 28, 12}, {0.14, 0.84, 20, 8}, {0.9, 0.82, 18, 8}};
    for (const auto& one : pools)
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x) {
                const double u = (x - one.x * s.width) / one.rx, v = (y - one.y * s.height) / one.ry;
                const double out =
                    std::hypot(u, v) + 0.07 * maths::sin(x * 0.24) + 0.06 * maths::sin(y * 0.5 + x * 0.1);
                if (out > 1) continue;
                p.dot(x, y,
                      out > 0.92   ? (v < 0 ? night4 : steel3)
                      : out > 0.84 ? veil(blue5)
                      : out > 0.6  ? veil(teal4)
                                   : glass(blue3));
            }
    Dice dice(s.name);
    for (int i = 0; i < 130; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), kind = dice.pick(4), phase = dice.pick(s.frames);
        const Colour ground = p.at(x, y);
        if ((ground != glass(blue3) && ground != veil(teal4)) || p.at(x + 5, y + 2) != ground) continue;
        const bool open = phase != s.frame;
        if (kind == 0)  // an anemone: shuts now and then
            p.rect(x + 1, y, 3, 3, teal4), open ? p.rect(x, y + 1, 5, 1, teal5) : p.rect(x + 2, y + 1, 1, 1, teal5);
        else if (kind == 1)
            p.rect(x, y, 2, 2, violet4);
        else if (!open)
            p.rect(x, y, 6, 1, blue5);
    }
    return p;
}

// A floor of small stones, older than the columns: they bow, and it comes out of the sea.
Picture serpent_mosaic(const Sprite& s) {
    Picture p(s.width, s.height);
    const double w = s.width, h = s.height;
    const Way serpent({{w * 0.14, h * 0.86},
                       {w * 0.2, h * 0.2},
                       {w * 0.32, h * 0.16},
                       {w * 0.38, h * 0.9},
                       {w * 0.5, h * 0.94},
                       {w * 0.55, h * 0.2},
                       {w * 0.66, h * 0.14},
                       {w * 0.72, h * 0.36},
                       {w * 0.8, h * 0.4}});
    Picture body(s.width, s.height);
    serpent.on(body, 14, [&](int x, int y, double off, double along) {
        const double thick = std::min(11.0, 3 + along * 0.06);
        if (std::fabs(off) < thick)
            body.dot(x, y, std::fabs(off) > thick - 3 ? blue4 : std::fmod(along, 14) < 7 ? teal3 : blue3);
    });
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int stone_x = x / 4 * 4 + 1, stone_y = y / 3 * 3 + 1;
            if (gone(x / 4 * 4, y / 3 * 3, 1.7)) continue;
            const bool joint = x % 4 == 3 || y % 3 == 2;
            const int edge = std::min({x, y, s.width - 1 - x, s.height - 1 - y});
            const double wave = h * 0.74 + 5 * maths::sin(stone_x * 0.09),
                         eye = std::hypot(stone_x - w * 0.79, (stone_y - h * 0.38) * 1.3);
            Colour c = stone_y > wave ? blue2 : steel1;
            if (body.at(stone_x, stone_y) != clear) c = body.at(stone_x, stone_y);
            if (eye < 13) c = eye < 4 ? gold4 : blue4;
            for (int i = 0; i < 4; ++i)  // those who bow
                if (const double u = stone_x - w * (0.87 + 0.034 * i), v = stone_y - h * 0.7;
                    std::fabs(u) < 4 && v < 8 && v > -6 + std::fabs(u))
                    c = steel4;
            if (edge < 9) c = edge < 3 ? steel1 : (x / 8) % 2 ? steel3 : blue2;
            p.dot(x, y, joint || lot(stone_x, stone_y, 7) == 0 ? lighter(c, -1) : c);
        }
    return p;
}

// The ground of the sea, far down: streets, roofs, weed in the current.
Picture sea_bed(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        const int far = int(24 + 9 * maths::sin(x * 0.017) + 4 * maths::sin(x * 0.06)),
                  near = int(62 + 10 * maths::sin(x * 0.013 + 2) + 3 * maths::sin(x * 0.09));
        p.rect(x, far, 1, s.height - far, night4), p.rect(x, far, 1, 1, blue2);
        p.rect(x, near, 1, s.height - near, night3), p.rect(x, near, 1, 1, night5);
    }
    for (int i = 0; i < 11; ++i) {
        const int x = 14 + i * 58 + lot(i, 1, 20), wide = 22 + lot(i, 2, 18), high = 12 + lot(i, 3, 14),
                  foot = 44 + lot(i, 4, 12);
        p.rect(x, foot - high, wide, high + 8, night2), p.rect(x, foot - high, wide, 1, blue3);
        for (int j = 0; j < wide / 2; ++j) p.rect(x + j, foot - high - j / 2, wide - 2 * j, 1, j ? night2 : blue3);
        for (int j = 4; j < wide - 5; j += 8) p.rect(x + j, foot - high + 4, 4, 5, night1);
    }
    for (int i = 0; i < 34; ++i) {
        const int x = lot(i, 7, s.width), high = 14 + lot(i, 8, 26);
        for (int j = 0; j < high; ++j) {
            const int lean = int(j * 0.12 * maths::sin(2 * pi * s.phase() + i + j * 0.12));
            p.rect(x + lean, s.height - j, 2, 1, j > high - 4 ? teal3 : teal2);
        }
    }
    return p;
}

// ---- indoors and in caves

// The sun comes in and lies down on the boards.
Picture window_light(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int in = x - y / 2, wide = s.width - s.height / 2;
            if (in < 0 || in >= wide || std::abs(2 * in - wide + 1) < 3 || std::abs(2 * y - s.height + 1) < 3) continue;
            p.dot(x, y, veil(gold5));
        }
    return p;
}

// A train goes round and round, as long as somebody winds it up.
Picture toy_train(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double) {
        const double out = std::hypot((x + 0.5 - rx) / (rx - 5), (y + 0.5 - ry) / (ry - 5));
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        if (std::fabs(out - 1) < 0.035 || std::fabs(out - 0.82) < 0.04) return p.dot(x, y, steel4);
        if (out > 0.76 && out < 1.07 && std::fmod(turn * 30, 1) < 0.34) p.dot(x, y, earth2);
    });
    constexpr Colour wagons[] = {gold4, blue4, red4};
    for (int i = 0; i < 3; ++i) {
        const double turn = 2 * pi * (s.phase() + i * 0.062);
        const int x = int(rx + (rx - 5) * 0.91 * maths::cos(turn)), y = int(ry + (ry - 5) * 0.91 * maths::sin(turn));
        p.rect(x - 4, y - 5, 8, 7, night1), p.rect(x - 3, y - 4, 6, 4, wagons[i]),
            p.rect(x - 3, y - 4, 6, 1, lighter(wagons[i]));
        p.rect(x - 2, y + 1, 2, 1, steel4), p.rect(x + 1, y + 1, 2, 1, steel4);
        if (i == 2) p.rect(x - 1, y - 7, 3, 3, night1), p.rect(x, y - 6, 1, 2, steel5);
    }
    return p;
}

// A plan, so large that one has to kneel on it.
Picture blueprint(const Sprite& s) {
    Picture p(s.width, s.height, blue2);
    p.frame(0, 0, s.width, s.height, night1), p.frame(1, 1, s.width - 2, s.height - 2, blue3);
    for (int x = 8; x < s.width - 3; x += 8) p.rect(x, 2, 1, s.height - 4, blue1);
    for (int y = 7; y < s.height - 3; y += 7) p.rect(2, y, s.width - 4, 1, blue1);
    p.frame(s.width / 2 - 8, 12, 17, 14, steel5), p.frame(s.width / 2 - 5, 5, 11, 8, steel5);
    p.rect(s.width / 2 - 2, 8, 2, 2, gold4), p.rect(s.width / 2 + 2, 8, 2, 2, gold4);
    p.line(s.width / 2 - 9, 15, s.width / 2 - 17, 21, steel5),
        p.line(s.width / 2 + 9, 15, s.width / 2 + 17, 10, steel5);
    p.rect(6, 6, 11, 1, blue5), p.rect(6, 9, 8, 1, blue5), p.rect(s.width - 18, s.height - 8, 12, 1, blue5);
    p.rect(s.width - 6, 0, 6, 5, clear), p.line(s.width - 7, 0, s.width - 1, 5, night1);  // a corner has rolled up
    return p;
}

// It sleeps where it is warm.
Picture cat(const Sprite& s) {
    const bool full = s.frame > 1, ear = s.frame == 3;
    Drawing d = s.drawing();
    const Colour fur = s.says("grey") ? steel3 : gold3;
    d.part(fur, ellipse(0, -5 - full * 0.5, 9, 5 + full * 0.5));
    d.part(fur, ellipse(-6, -4, 4.4, 3.8));
    d.part(lighter(fur, -1), limb({{8, -3, 1.8}, {4, -1, 1.8}, {-3, -1, 1.4}}));
    d.bar(-10, -9 - ear, 2, 2, fur), d.bar(-5, -9, 2, 2, fur);
    d.bar(-9, -4, 2, 1, night2), d.bar(-5, -4, 2, 1, night2);
    for (const int x : {-1, 2, 5}) d.bar(x, -9 - full, 1, 3, lighter(fur, -1));
    return d.finish();
}

// A drop falls, and its rings run to the edge.
Picture drip(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double edge = out + 0.06 * maths::sin(x * 0.4) + 0.05 * maths::sin(y * 0.9 + x * 0.1);
        if (edge > 0.95) return;
        const double ring = s.frame * 0.16, second = ring - 0.35;
        const bool wave = std::fabs(out - ring) < 0.07 || (second > 0 && std::fabs(out - second) < 0.05);
        p.dot(x, y, edge > 0.84 ? veil(night1) : wave ? teal4 : veil(teal3));
    });
    if (s.frame == 0) p.rect(int(rx), int(ry) - 1, 1, 2, teal5);
    return p;
}

// ---- small life

// Birds about their business: each pecks at its own time.
Picture flock(const Sprite& s) {
    constexpr std::string_view hen =
                                   ".......r...\n"
                                   ".......bb..\n"
                                   "t......bno.\n"
                                   "tt.....bb..\n"
                                   ".ttbbbbbb..\n"
                                   ".bbbbbbbb..\n"
                                   ".bbdddbbb..\n"
                                   "..bbbbbd...\n"
                                   "...o..o....\n",
                               hen_pecks =
                                   "\n\nt..........\n"
                                   "tt.........\n"
                                   ".ttbbbbbb..\n"
                                   ".bbbbbbbbb.\n"
                                   ".bbdddbbbbr\n"
                                   "..bbbbbdbnb\n"
                                   "...o..o..o.\n",
                               pigeon =
                                   "\n\n.....gg....\n"
                                   ".....gno...\n"
                                   ".....vv....\n"
                                   "..bbbbb....\n"
                                   "tbbddbb....\n"
                                   ".ttbbbd....\n"
                                   "...r.r.....\n",
                               pigeon_pecks =
                                   "\n\n\n\n\n"
                                   "..bbbbb....\n"
                                   "tbbddbbvg..\n"
                                   ".ttbbbd.gn.\n"
                                   "...r.r...o.\n";
    const bool hens = s.says("hens");
    constexpr struct {
        int x, y;
        bool left;
    } birds[] = {{0, 1, false}, {15, 9, true}, {27, 0, true}, {41, 8, false}};
    Picture p(s.width, s.height);
    for (int i = 0; i < 4; ++i) {
        const int beat = (s.frame + i * 3) % s.frames;
        const bool pecks = beat == 1 || beat == 3;
        const Colour body = hens ? (i % 2 ? steel5 : gold3) : i == 2 ? steel5 : steel3;
        Picture bird(13, 11);
        bird.rows(1, 1,
                  hens    ? (pecks ? hen_pecks : hen)
                  : pecks ? pigeon_pecks
                          : pigeon,
                  {{'b', body},
                   {'d', lighter(body, -1)},
                   {'t', hens ? lighter(body, -1) : steel1},
                   {'r', red4},
                   {'o', gold4},
                   {'n', night1},
                   {'g', green3},
                   {'v', violet4}});
        outline(bird);
        p.rect(birds[i].x + 3, birds[i].y + 10, 10, 1, veil(night1));
        p.paste(birds[i].left ? mirrored(bird) : bird, birds[i].x, birds[i].y);
    }
    return p;
}

// Three of them over the flowers.
Picture butterflies(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr Colour wings[] = {steel5, gold4, violet4};
    for (int i = 0; i < 3; ++i) {
        const double turn = 2 * pi * (s.phase() + i / 3.0), lift = 2 * pi * (2 * s.phase() + i / 5.0);
        const int x = int(s.width * (0.2 + 0.3 * i) + 7 * maths::sin(turn)),
                  y = int(s.height * 0.4 + 6 * maths::sin(lift) + 3 * (i % 2));
        const int wide = (s.frame + i) % 2 ? 2 : 1;
        p.rect(x - wide, y - 1, wide, 2, wings[i]), p.rect(x + 1, y - 1, wide, 2, wings[i]);
        p.rect(x, y - 1, 1, 3, night2);
        p.rect(x - 1, s.height - 3 + i % 2, 3, 1, veil(night1));
    }
    return p;
}

const Family home("stages of home", {{"prop_floor_conduits_*", conduits},
                                     {"prop_floor_duck_way", duck_way},
                                     {"prop_floor_landing_field", landing_field},
                                     {"prop_floor_fountain_court", fountain_court},
                                     {"prop_floor_moon_bed_*", moon_bed},
                                     {"prop_floor_street_hem", street_hem},
                                     {"prop_floor_window_light", window_light},
                                     {"prop_floor_toy_train", toy_train},
                                     {"prop_floor_blueprint", blueprint},
                                     {"prop_cat_*", cat},
                                     {"prop_floor_drip", drip},
                                     {"prop_floor_town_rose_phantom", echo},
                                     {"prop_floor_chalk_games_phantom", echo},
                                     {"prop_floor_parting_path", parting_path},
                                     {"prop_floor_steps_of_nobody", steps_of_nobody},
                                     {"prop_floor_tide_pools", tide_pools},
                                     {"prop_floor_serpent_mosaic", serpent_mosaic},
                                     {"prop_sea_bed", sea_bed},
                                     {"prop_floor_barn_yard", barn_yard},
                                     {"prop_floor_hay_rows", hay_rows},
                                     {"prop_floor_sown_horse", sown_horse},
                                     {"prop_floor_ducks", ducks},
                                     {"prop_floor_reef_*", reef},
                                     {"prop_floor_shoal", shoal},
                                     {"prop_floor_sand_whale", sand_whale},
                                     {"prop_floor_steps_in_sand", steps_in_sand},
                                     {"prop_floor_bays", bays},
                                     {"prop_floor_store_below_*", store_below},
                                     {"prop_floor_store_lanes", store_lanes},
                                     {"prop_floor_chalk_stars", chalk_watch},
                                     {"prop_floor_chalk_game", chalk_watch},
                                     {"prop_floor_shield_sign", shield_sign},
                                     {"prop_floor_chalk_games", chalk_games},
                                     {"prop_floor_chalk_plan", chalk_plan},
                                     {"prop_floor_practice_ring", practice_ring},
                                     {"prop_floor_ore_rails", ore_rails},
                                     {"prop_floor_cafe_tiles", cafe_tiles},
                                     {"prop_cloud_bank", cloud_bank},
                                     {"prop_pigeons", flock},
                                     {"prop_hens", flock},
                                     {"prop_butterflies", butterflies}});
}
