// The one large thing of a stage, where people live: the station, the towns, and what is left of one.
#include <algorithm>

#include "stages.h"

namespace {
// A line with sharp bends. Calls paint(x, y, off, along) as a Way does.
template <class Do>
void jagged(const std::vector<Point>& turns, double wide, Do paint) {
    double walked = 0;
    for (std::size_t i = 0; i + 1 < turns.size(); ++i) {
        const Point a = turns[i], b = turns[i + 1];
        const double dx = b.x - a.x, dy = b.y - a.y, length = std::hypot(dx, dy);
        for (int y = int(std::min(a.y, b.y) - wide); y <= std::max(a.y, b.y) + wide; ++y)
            for (int x = int(std::min(a.x, b.x) - wide); x <= std::max(a.x, b.x) + wide; ++x) {
                const double u = x + 0.5 - a.x, v = y + 0.5 - a.y, along = (u * dx + v * dy) / length;
                const double off = (dx * v - dy * u) / length;
                if (along > -1 && along < length + 1 && std::fabs(off) < wide) paint(x, y, off, walked + along);
            }
        walked += length;
    }
}

// Broken into flat pieces `wide` x `high` large: which piece a place belongs to, and how far it is from the next one.
struct Piece {
    int column, row;
    double edge;
};
Piece piece(double x, double y, double wide, double high) {
    Piece best{0, 0, 0};
    double least = 1e9, second = 1e9;
    const int i = int(std::floor(x / wide)), j = int(std::floor(y / high));
    for (int row = j - 1; row <= j + 1; ++row)
        for (int column = i - 1; column <= i + 1; ++column) {
            const double u = column + 0.15 + 0.07 * lot(column, row, 11), v = row + 0.15 + 0.07 * lot(row, column, 11);
            const double far = std::hypot(x / wide - u, y / high - v);
            if (far < least)
                second = least, least = far, best.column = column, best.row = row;
            else if (far < second)
                second = far;
        }
    best.edge = second - least;
    return best;
}

// The stones round the crystal tree have turned to crystal, and its roots carry light to every lamp of the square.
Picture crystal_roots(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr double x0 = 288, y0 = 268;
    const bool dark = s.says("off");
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const Piece here = piece(x, y, 30, 15);
            const double far =
                std::hypot((here.column + 0.5) * 30 - x0, ((here.row + 0.5) * 15 - y0) * 1.7) + 9 * lot(here.row, here.column, 7);
            if (far > 216) continue;
            const int shade = lot(here.column, here.row, 5);
            if (far > 120 && shade > 2) continue;  // not every stone, further out
            p.dot(x, y, here.edge < 0.06 ? violet1 : here.edge < 0.13 ? violet3 : dark || shade > 1 ? violet2 : lighter(violet2));
        }
    const std::vector<Point> roots[] = {{{x0, y0}, {262, 214}, {206, 170}, {196, 92}, {144, 60}, {144, 20}},
                                        {{206, 170}, {214, 120}, {192, 84}, {192, 20}},
                                        {{196, 92}, {104, 84}, {60, 48}, {16, 42}, {16, 20}},
                                        {{x0, y0}, {318, 208}, {366, 160}, {362, 84}, {384, 52}, {384, 20}},
                                        {{366, 160}, {418, 110}, {432, 60}, {432, 20}},
                                        {{x0, y0}, {360, 236}, {452, 214}, {508, 178}, {560, 172}},
                                        {{x0, y0}, {214, 258}, {130, 226}, {78, 196}, {0, 186}},
                                        {{x0, y0}, {232, 300}, {158, 306}, {104, 330}, {80, 366}}};
    for (const auto& root : roots)
        jagged(root, 4, [&](int x, int y, double off, double along) {
            const double thick = std::max(1.6, 3.8 - std::hypot(x - x0, y - y0) / 90);
            if (std::fabs(off) > thick) return;
            const double pulse = std::fmod(std::hypot(x - x0, (y - y0) * 1.4) / 130 - s.phase() + 4, 1);
            const bool rim = std::fabs(off) > thick - 1;
            p.dot(x, y,
                  dark           ? (rim ? night2 : violet1)
                  : rim          ? violet1
                  : pulse < 0.12 ? violet5
                  : pulse < 0.3 || std::fmod(along, 17) < 2 ? violet4
                                                            : violet3);
        });
    return p;
}

// Mission control stands on the moon's map. A beam sweeps over it and wakes what it meets.
Picture radar(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    const bool dead = s.says("dead");
    constexpr Colour towns[] = {red5, violet5, gold4, green5, earth5, teal5, steel5};
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry;
        const double ago = std::fmod(maths::atan2(v, u) / (2 * pi) - s.phase() + 3, 1);
        if (out > 0.985) return p.dot(x, y, night1);
        if (out > 0.93) return p.dot(x, y, out < 0.945 ? night1 : std::fmod(maths::atan2(v, u) / pi * 36 + 72, 1) < 0.2 ? steel2 : steel4);
        const bool sea = maths::sin(u * 5 + 1) + maths::sin(v * 6 - u * 3) + 0.6 * maths::sin(u * 13 + v * 9) > 0.7;
        const bool line = std::fabs(std::fmod(out, 0.31) - 0.155) < 0.008 || std::fabs(u) < 0.008 || std::fabs(v) < 0.012;
        if (dead) {
            const Piece glass = piece(x, y, 26, 14);
            return p.dot(x, y, glass.edge < 0.05 ? steel1 : lot(glass.column, glass.row, 6) == 0 ? night1 : sea ? night2 : night3);
        }
        const int lit = ago > 0.985 ? 3 : ago > 0.9 ? 2 : ago > 0.78 ? 1 : 0;
        constexpr Colour land[] = {blue2, blue2, blue3, blue5}, plain[] = {blue1, blue2, blue2, blue4};
        p.dot(x, y, line && lit < 3 ? blue3 : sea ? plain[lit] : land[lit]);
    });
    for (int i = 0; i < 7; ++i) {
        const double turn = 0.08 + i * 0.14, far = 0.42 + 0.11 * lot(i, 3, 4);
        const int x = int(rx + rx * far * maths::cos(2 * pi * turn)), y = int(ry + ry * far * maths::sin(2 * pi * turn));
        const double ago = std::fmod(s.phase() - turn + 2, 1);
        if (dead)
            p.rect(x - 1, y, 3, 1, night4);
        else if (p.rect(x - 1, y - 1, 4, 3, towns[i]), ago < 0.2)
            p.frame(x - 4, y - 3, 10, 7, towns[i]);
    }
    return p;
}

// The captain's office has the wheel of his first ship in its floor.
Picture ships_wheel(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    const auto wood = [&](int x, int y) { return lot(x / 9, y / 5, 4) ? earth3 : earth4; };
    oval(s, [&](int x, int y, double out) {
        const double turn = std::fmod(maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) * 8 + 16.5, 1) - 0.5;
        const double off = std::fabs(turn) * out * rx * 2 * pi / 8;  // from the middle of the nearest spoke
        const bool rim = out > 0.62 && out < 0.8, hub = out < 0.2;
        const double thick = out > 0.8 ? 3 + 3 * maths::sin(pi * (out - 0.8) / 0.2) : 3.5;
        if (rim || hub) {
            const double in = hub ? out / 0.2 : std::fabs(out - 0.71) / 0.09;
            p.dot(x, y, in > 0.86 ? earth1 : hub && in < 0.55 ? (in > 0.4 ? gold2 : gold4) : in > 0.6 ? gold3 : wood(x, y));
        } else if (off < thick)
            p.dot(x, y, off > thick - 1.2 ? earth1 : off < 1 ? earth5 : wood(x, y));
        else if (out < 0.62)
            p.dot(x, y, out > 0.6 ? earth1 : (x + 2 * y) % 16 == 0 ? blue1 : blue2);
    });
    return p;
}

// Lanes round the training ground; who trains here runs first.
Picture running_track(const Sprite& s) {
    Picture p(s.width, s.height);
    const double straight = s.width / 2.0 - s.height / 2.0 * 1.2, ry = s.height / 2.0;
    constexpr double wide = 0.36;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = std::max(0.0, std::fabs(x + 0.5 - s.width / 2.0) - straight) / 1.2, v = y + 0.5 - ry;
            const double in = (1 - std::hypot(u, v) / ry) / wide * 3;  // in lanes, from outside
            if (in < 0 || in > 3.05) continue;
            const double line = std::fabs(in - std::round(in)) * ry * wide / 3;
            const bool start = v > 0 && std::abs(x - s.width / 2 + int(in) * 14) < 2;
            p.dot(x, y, line < 0.8 || start ? steel4 : gone(x * 2, y * 3, 1.7) ? teal1 : teal2);
        }
    for (int lane = 0; lane < 3; ++lane) {
        const int x = s.width / 2 + 7 - lane * 14, y = int(s.height - (lane + 0.5) * ry * wide / 3) - 2;
        p.write(x, y, std::string(1, char('1' + lane)), steel5);
    }
    return p;
}

// Which floor this is, as large as a room, for all who step out of the lift.
Picture level(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) + 1;
        const double dash = std::fmod(turn * 12 - s.phase() + 1, 1);
        if (out > 0.93)
            p.dot(x, y, out > 0.98 || out < 0.945 ? night4 : dash < 0.12 ? blue5 : blue3);
        else if (out > 0.8 && out < 0.83)
            p.dot(x, y, steel3);
        else if (out < 0.8)
            p.dot(x, y, (x + y * 2) % 14 < 2 ? night5 : night4);
    });
    Picture digit(4, 5);
    digit.write(0, 0, std::to_string(s.number()), gold4);
    constexpr int wide = 11, high = 8;
    const int left = int(rx) - 3 * wide / 2, top = int(ry) - 5 * high / 2;
    for (int y = 0; y < 5 * high; ++y)
        for (int x = 0; x < 4 * wide; ++x)
            if (digit.at(x / wide, y / high) != clear) {
                p.dot(left + x, top + y, gone(x * 3, y * 3, 1.9) ? gold2 : gold3);
                if (digit.at(x / wide, (y + 1) / high) == clear) p.dot(left + x, top + y, gold2);
            }
    return p;
}

// Where ships come down: lines that can be seen from far away, and what many landings have left on them.
Picture landing_deck(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry;
        const double turn = maths::atan2(v, u) / (2 * pi) + 1, quarter = std::fabs(std::fmod(turn * 4 + 0.5, 1) - 0.5);
        const bool worn = gone(x * 2, y * 3, 2.2);
        if (out > 0.93) return p.dot(x, y, out > 0.985 || out < 0.945 ? night3 : int(turn * 40) % 2 ? gold3 : night4);
        const bool ring = std::fabs(out - 0.5) < 0.02, arrow = out > 0.62 && out < 0.84 && quarter < (out - 0.6) * 0.3;
        if ((ring || arrow) && !worn) return p.dot(x, y, steel3);
        const bool sooty = out < 0.34 + 0.08 * maths::sin(turn * 44) + 0.05 * maths::sin(turn * 107);
        p.dot(x, y, sooty ? (gone(x * 3, y * 4, 1.2) ? night3 : night4) : lot(x / 24, y / 12, 5) ? night5 : steel1);
    });
    return p;
}

// He came down harder than he meant to.
Picture hard_landing(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const Piece plate = piece(x, y, 17, 9);
        const double far = out + 0.07 * lot(plate.column, plate.row, 5);
        if (far > 0.96) return;
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx);
        const bool torn = plate.edge < 0.12 - 0.1 * far;
        if (torn)
            p.dot(x, y, far < 0.5 ? violet4 : night2);
        else if (far < 0.62)
            p.dot(x, y, far < 0.22 ? night2 : maths::sin(turn) + maths::cos(turn) > 0 ? (far > 0.5 ? steel3 : night5) : night3);
    });
    return p;
}

// Cabins on a rope, day and night, from dock to dock.
Picture cableway(const Sprite& s) {
    constexpr int apart = 110;
    Picture p(s.width, s.height);
    p.rect(0, 0, s.width, 1, steel2);
    for (int x = s.frame * apart / s.frames - apart; x < s.width; x += apart) {
        const int cabin = x + 40;
        p.rect(cabin + 8, 0, 2, 4, steel3), p.rect(cabin, 3, 18, 10, night1), p.rect(cabin + 1, 4, 16, 8, blue3);
        p.rect(cabin + 1, 4, 16, 1, blue5), p.rect(cabin + 3, 6, 5, 3, gold5), p.rect(cabin + 10, 6, 5, 3, gold5);
    }
    return p;
}

// In front of each shop the floor has its colour.
Picture forecourt(const Sprite& s) {
    Picture p(s.width, s.height);
    const Ramp ramp = s.says("gold") ? Ramp::gold : s.says("violet") ? Ramp::violet : s.says("teal") ? Ramp::teal : Ramp::green;
    const double rx = s.width / 2.0;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = (x + 0.5 - rx) / rx, v = (y + 0.5) / s.height, out = std::hypot(u, v);
            if (out > 1) continue;
            const int ring = int(out * 4.99), ray = int(maths::atan2(v, u) / pi * (5 + 4 * ring) + 0.5 * (ring % 2));
            const double in = std::fmod(out * 4.99, 1);
            p.dot(x, y, out > 0.96 ? night5 : in > 0.9 ? steel3 : of(ramp, (ray + ring) % 2 ? 2 : lot(ray, ring, 3) ? 1 : 3));
        }
    return p;
}

// Waves of light and dark stones, as on every promenade by a sea. Here the sea is missing.
Picture promenade(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min(y, s.height - 1 - y);
            const double wave = maths::sin(x * 2 * pi / 64), band = (y + 7 * wave) / 11 + 20;
            const bool joint = (x + int(band) * 3) % 7 == 0 || y % 5 == 4;
            const bool light = int(band) % 2;
            p.dot(x, y, edge == 0 ? night3 : edge < 3 ? steel3 : light ? (joint ? steel1 : steel2) : joint ? night3 : night4);
        }
    return p;
}

// Squares that light up under those who wait for a machine to be free.
Picture dance_floor(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    constexpr int wide = 15, high = 11;
    constexpr Colour lights[] = {violet3, blue3, teal3, violet2, blue2, gold3};
    for (int row = 0; row * high < s.height - 2; ++row)
        for (int column = 0; column * wide < s.width - 2; ++column) {
            const bool on = lot(column + s.frame * 5, row + s.frame * 3, 4) == 0;
            const Colour c = on ? lighter(lights[lot(column, row, 6)]) : lot(column, row, 3) ? night3 : violet1;
            p.rect(2 + column * wide, 2 + row * high, wide - 2, high - 2, c);
            p.rect(2 + column * wide, 2 + row * high, wide - 2, 1, lighter(c));
        }
    p.frame(0, 0, s.width, s.height, steel3);
    return p;
}

// In Copernicus the sun stands in the middle. That was once worth a quarrel.
Picture sun_mosaic(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = maths::atan2(v, u) / (2 * pi) + 1;
        const bool joint = lot(x / 5, y / 4, 9) == 0;
        if (out > 0.93) return p.dot(x, y, out > 0.98 || out < 0.945 ? night2 : int(turn * 64) % 2 ? violet3 : violet2);
        // long rays, each bent like a flame, and short straight ones between them
        const double flame = std::fabs(std::fmod(turn * 12 + 0.12 * maths::sin(out * 16) + 1, 1) - 0.5),
                     spike = std::fabs(std::fmod(turn * 12 + 0.5, 1) - 0.5);
        if (out < 0.4)
            return p.dot(x, y, out > 0.375 ? earth2 : out > 0.33 ? gold2 : u + v < -0.1 ? gold5 : gold4);
        if (flame < (0.9 - out) * 0.62) return p.dot(x, y, flame > (0.87 - out) * 0.52 ? earth2 : joint ? gold2 : gold3);
        if (spike < (0.68 - out) * 0.7) return p.dot(x, y, joint ? earth3 : earth4);
        p.dot(x, y, joint ? violet1 : (x / 5 + y / 4) % 5 ? night3 : night4);
    });
    const int x = int(rx), y = int(ry);  // its face
    for (const int side : {-1, 1}) {
        const int eye = x + side * 13 - 4;
        p.rect(eye, y - 7, 8, 1, earth2), p.rect(eye + 1, y - 4, 6, 3, steel5), p.rect(eye + 3, y - 4, 3, 3, earth1);
        p.rect(x + side * 23 - 3, y + 2, 6, 2, red5);
    }
    p.rect(x - 1, y - 3, 2, 7, gold3), p.rect(x - 3, y + 3, 6, 1, gold2);
    p.rect(x - 9, y + 7, 18, 1, earth2), p.rect(x - 11, y + 6, 2, 1, earth2), p.rect(x + 9, y + 6, 2, 1, earth2);
    return p;
}

// What the light of a dome's pane leaves on the ground.
Picture pane_light(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.says("off")) return p.dot(0, 0, veil(night3)), p;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < 48; ++x) {
            const int crack = std::abs(x - 2 * y + 6), other = std::abs(x + y - 40);
            if (x % 24 < 1 || crack < 2 || (other < 1 && y > 14)) continue;
            p.dot(x + (s.height - y) / 3, y, (x + 3 * y) % 60 < 16 ? glass(violet4) : glass(violet3));
        }
    return p;
}

// The town's clock lies in the market, so that nobody has to look up from the stalls.
Picture town_clock(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = maths::atan2(v, u) / (2 * pi) + 1;
        const double hour = std::fabs(std::fmod(turn * 12 + 0.5, 1) - 0.5), minute = std::fabs(std::fmod(turn * 60 + 0.5, 1) - 0.5);
        const int quarter = int(turn * 12 + 0.5) % 3 == 0 ? 1 : 0;
        if (out > 0.95) return p.dot(x, y, out > 0.985 ? night1 : gold3);
        if (out > 0.93) return p.dot(x, y, night1);
        if (out > 0.66 && out < 0.88 && hour < 0.1 + 0.08 * quarter) return p.dot(x, y, quarter ? gold4 : steel5);
        if (out > 0.84 && out < 0.88 && minute < 0.16) return p.dot(x, y, steel4);
        if (out < 0.6 && out > 0.57) return p.dot(x, y, green4);
        // leaves grow from the middle
        const double leaf = std::fabs(std::fmod(turn * 8, 1) - 0.5), fat = 0.42 * maths::sin(pi * std::min(1.0, out / 0.56));
        if (out < 0.56 && leaf < fat) return p.dot(x, y, leaf < 0.03 ? green4 : leaf > fat - 0.06 ? green1 : green3);
        p.dot(x, y, out < 0.57 ? green1 : (x + 2 * y) % 18 == 0 ? green1 : green2);
    });
    const auto hand = [&](double turn, double length, double wide, Colour c) {
        const double x = maths::sin(2 * pi * turn), y = -maths::cos(2 * pi * turn);
        const Point tip{rx + x * rx * length, ry + y * ry * length}, end{rx - x * rx * 0.12, ry - y * ry * 0.12};
        jagged({end, tip}, wide + 1, [&](int i, int j, double off, double) { p.dot(i, j, std::fabs(off) > wide ? night1 : c); });
    };
    hand(0.86, 0.42, 2, gold4), hand(s.phase(), 0.76, 1.2, gold5);
    p.rect(int(rx) - 3, int(ry) - 2, 6, 4, gold5);
    return p;
}

// Where children live, the street is full of it.
Picture chalk(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto dot = [&](double x, double y, Colour c) {
        for (const int i : {0, 1})
            if (lot(int(x) + i, int(y), 5)) p.dot(int(x) + i, int(y), c);
    };
    const auto line = [&](double x0, double y0, double x1, double y1, Colour c) {
        const double steps = std::max(std::fabs(x1 - x0), std::fabs(y1 - y0)) + 1;
        for (double i = 0; i <= steps; ++i) dot(x0 + (x1 - x0) * i / steps, y0 + (y1 - y0) * i / steps, c);
    };
    const auto ring = [&](double x, double y, double rx, double ry, Colour c) {
        for (int i = 0; i < 120; ++i) dot(x + rx * maths::cos(i * pi / 60), y + ry * maths::sin(i * pi / 60), c);
    };
    const auto star = [&](double x, double y, Colour c) {
        line(x - 4, y, x + 4, y, c), line(x, y - 3, x, y + 3, c), line(x - 2, y - 2, x + 2, y + 2, c);
    };
    if (s.number() == 1) {  // seven hops to the moon
        for (int i = 0; i < 6; ++i) {
            const double x = 3 + i * 16;
            if (i % 3 == 1)
                for (const int y : {4, 17}) line(x, y, x + 15, y, steel5), line(x, y, x, y + 12, steel5), line(x + 15, y, x + 15, y + 12, steel5), line(x, y + 12, x + 15, y + 12, steel5);
            else
                line(x, 10, x + 15, 10, steel5), line(x, 10, x, 23, steel5), line(x + 15, 10, x + 15, 23, steel5), line(x, 23, x + 15, 23, steel5);
            p.write(int(x) + 6, i % 3 == 1 ? 8 : 14, std::string(1, char('1' + i)), gold5);
        }
        ring(110, 17, 11, 10, gold5), ring(106, 14, 2, 2, gold5), ring(113, 20, 3, 2, gold5);
    } else if (s.number() == 2) {  // a pod, whom it carries, and where it goes
        line(18, 30, 18, 14, steel5), line(34, 30, 34, 14, steel5), line(18, 30, 34, 30, steel5);
        line(18, 14, 26, 4, steel5), line(26, 4, 34, 14, steel5), ring(26, 16, 4, 4, teal5);
        line(18, 22, 11, 31, red5), line(11, 31, 18, 30, red5), line(34, 22, 41, 31, red5), line(41, 31, 34, 30, red5);
        for (const int x : {21, 26, 31}) line(x, 33, x, 38, gold5);
        ring(88, 16, 14, 12, gold5), ring(83, 12, 3, 2, gold5), ring(93, 20, 4, 3, gold5);
        star(56, 8, steel5), star(64, 27, teal5), star(48, 22, steel5);
    } else {  // she and her dragon
        ring(24, 12, 7, 7, steel5), line(30, 6, 40, 2, teal5), line(40, 2, 37, 12, teal5), line(30, 8, 37, 12, teal5);
        line(24, 19, 24, 29, steel5), line(24, 29, 18, 37, steel5), line(24, 29, 30, 37, steel5), line(16, 22, 33, 22, red5);
        ring(66, 18, 9, 8, gold5), line(61, 11, 56, 1, violet5), line(56, 1, 64, 9, violet5), line(70, 10, 77, 1, violet5), line(77, 1, 73, 12, violet5);
        line(62, 26, 66, 37, gold5), line(70, 26, 66, 37, gold5), p.rect(62, 16, 2, 3, steel5), p.rect(69, 16, 2, 3, steel5);
        line(45, 14, 42, 11, red5), line(42, 11, 39, 14, red5), line(45, 14, 48, 11, red5), line(48, 11, 51, 14, red5), line(39, 14, 45, 21, red5), line(51, 14, 45, 21, red5);
        star(96, 12, steel5), star(88, 28, teal5);
    }
    return p;
}

// They come out when the lanterns are lit.
Picture fireflies(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 13; ++i) {
        const double x = dice.between(8, s.width - 9), y = dice.between(8, s.height - 9), wide = dice.between(3, 8),
                     from = dice.between(0, 1);
        const double turn = 2 * pi * (s.phase() + from), lit = maths::sin(turn * 2 + i);
        const int left = int(x + wide * maths::cos(turn)), top = int(y + wide * 0.6 * maths::sin(turn * (1 + i % 2)));
        if (lit < -0.3) continue;
        if (lit > 0.4) p.rect(left - 1, top, 3, 1, glass(green5)), p.rect(left, top - 1, 1, 3, glass(green5));
        p.dot(left, top, lit > 0.4 ? gold5 : green4);
    }
    return p;
}

// The tram came from the west and went on to where the ring is now.
Picture lost_rails(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way ways[] = {Way({{-9, 198}, {250, 198}, {290, 258}, {470, 258}, {528, 258}, {528, 160}, {488, 140}, {488, 4}}), Way({{809, 308}, {654, 308}})};
    for (const Way& way : ways)
        way.on(p, 13, [&](int x, int y, double off, double along) {
            const double rail = std::fabs(std::fabs(off) - 7);
            if (along > 154 && y > 300) return;
            if (rail < 1.6) {
                if (!gone(x, y, 1.5)) p.dot(x, y, rail < 0.8 ? steel4 : night3);
            } else if (std::fmod(along, 11) < 5 && !gone(x + 40, y, 1.2))
                p.dot(x, y, std::fmod(along, 11) < 1 ? earth3 : std::fabs(off) > 11.5 ? night3 : earth2);
        });
    return p;
}

// Snow has covered the steps up to the arch. Somebody went there before her; nobody came back.
Picture snow_and_steps(const Sprite& s) {
    struct Ground {
        int left, top, right, bottom;
    };
    constexpr Ground free[] = {{0, 198, 254, 304}, {254, 246, 525, 304}, {466, 52, 525, 304}, {466, 52, 690, 112}, {674, 4, 860, 112}};
    Picture p(s.width, s.height);
    const auto snow = [](int x, int y) {
        return maths::sin(x * 0.031 + y * 0.05) + maths::sin(y * 0.083 - x * 0.022 + 2) + 0.5 * maths::sin(x * 0.11 + y * 0.07) + 0.25 * maths::sin(x * 0.31 - y * 0.2) > 0.1;
    };
    for (const Ground& g : free)
        for (int y = g.top; y < g.bottom; ++y)
            for (int x = g.left; x < g.right; ++x)
                if (snow(x, y))
                    p.dot(x, y, !snow(x, y + 2) ? steel1 : !snow(x, y - 2) || !snow(x - 2, y) ? steel4 : gone(x, y * 2, 1.6) ? steel2 : steel3);
    const std::vector<Point> walk{{96, 236}, {160, 262}, {300, 272}, {440, 270}, {492, 240}, {492, 110}, {520, 84}, {680, 82}, {740, 60}, {755, 12}};
    jagged(walk, 6, [&](int x, int y, double off, double along) {
        const int step = int(along / 9);
        const double in = std::fmod(along, 9);
        if (in < 4.5 && std::fabs(off - (step % 2 ? 3 : -3)) < 1.6) p.dot(x, y, in < 1 ? steel1 : night4);
    });
    return p;
}

// Where the boats lie was water once; it left a line each time it went.
Picture tide_lines(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double level = (y + 9 * maths::sin(x * 0.021 + 1) + 4 * maths::sin(x * 0.06) + 2 * maths::sin(x * 0.17 + y * 0.1)) / 17;
            const double in = level - std::floor(level);
            if (std::hypot(x - 46, 2 * (y - 108)) < 30) continue;  // there one dives
            if (gone(x, y * 2, 1.25) || level < 0.5 || level > s.height / 17.0 - 0.9) continue;
            if (in < 0.09) p.dot(x, y, steel2);
            else if (in < 0.2) p.dot(x, y, int(level) % 2 ? steel1 : violet2);
            else if (in < 0.5 && lot(x / 3, y, 23) == 0) p.rect(x, y, 2, 1, steel4);
        }
    return p;
}

// Opposite the sun, and much smaller, as it should be: the moon, asleep.
Picture moon_mosaic(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = maths::atan2(v, u) / (2 * pi) + 1;
        if (out > 0.92) return p.dot(x, y, out > 0.975 || out < 0.94 ? night2 : int(turn * 48) % 2 ? violet3 : violet2);
        const double full = std::hypot(u + 0.06, v) / 0.68, bite = std::hypot(u - 0.3, v + 0.06) / 0.6;
        if (full < 1 && bite > 1)
            return p.dot(x, y, full > 0.94 || bite < 1.07 ? night5 : lot(x / 5, y / 4, 7) == 0 ? steel3 : u + v < -0.5 ? steel5 : steel4);
        p.dot(x, y, lot(x / 5, y / 4, 9) == 0 ? violet1 : (x / 5 + y / 4) % 5 ? night3 : night4);
    });
    const int x = int(rx), y = int(ry);
    p.rect(x - int(rx * 0.5), y - 4, 7, 1, night3), p.rect(x - int(rx * 0.5) + 1, y - 3, 5, 1, night3);  // one eye, shut
    p.rect(x - int(rx * 0.42), y + 7, 6, 1, night3);
    constexpr int stars[][2] = {{20, -8}, {34, 9}, {8, 6}, {26, 20}, {46, -6}};
    for (const auto& [i, j] : stars) p.rect(x + i - 2, y + j, 5, 1, gold4), p.rect(x + i, y + j - 1, 1, 3, gold4), p.dot(x + i, y + j, steel5);
    return p;
}

// The quarter by the harbour: an anchor, and a rope round it.
Picture anchor_mosaic(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) + 1;
        const double twist = std::fmod(turn * 52 + out * 14, 1);
        if (out > 0.86) return p.dot(x, y, out > 0.98 || out < 0.875 ? night2 : twist < 0.2 ? earth2 : twist < 0.6 ? earth4 : earth5);
        const double wave = std::fmod((y + 3 * maths::sin(x * 0.16)) / 10 + 5, 1);
        p.dot(x, y, wave < 0.12 ? blue3 : gone(x, y, 1.6) ? blue1 : blue2);
    });
    Drawing d = s.drawing();
    const auto part = [&](const Shape& shape) { d.part(steel4, shape.scaled(1.25, 0.75)); };
    part(ellipse(0, -28, 7, 7) - ellipse(0, -28, 3.5, 3.5));
    part(box(-2.5, -22, 2.5, 26) + box(-14, -17, 14, -12));
    part((ellipse(0, 4, 29, 25) - ellipse(0, -1, 24, 23)) - box(-40, -40, 40, 4) + polygon({{-34, 8}, {-27, -6}, {-19, 8}}) + polygon({{34, 8}, {27, -6}, {19, 8}}));
    p.paste(d.finish(), 0, 0);
    return p;
}

// The sign on the door comes back in the floor behind it.
Picture room_sign(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    const bool cross = s.says("cross"), leaf = s.says("leaf"), bunks = s.says("moon");
    const Ramp ramp = cross ? Ramp::teal : leaf ? Ramp::green : bunks ? Ramp::violet : Ramp::gold;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = maths::atan2(v, u) / (2 * pi) + 1;
        bool sign = false;
        if (cross)
            sign = (std::fabs(u) < 0.15 && std::fabs(v) < 0.55) || (std::fabs(v) < 0.18 && std::fabs(u) < 0.5);
        else if (leaf)
            sign = std::hypot(u * 0.8 - v * 0.55 + 0.02, (u * 0.55 + v * 0.8) * 2.1) < 0.55 && std::fabs(u * 0.55 + v * 0.8) > 0.025;
        else if (bunks)
            sign = std::hypot(u + 0.05, v) < 0.56 && std::hypot(u - 0.2, v + 0.1) > 0.46;
        else
            sign = (out < 0.56 && out > 0.42) || out < 0.16 || (out < 0.42 && std::fmod(turn * 6, 1) < 0.12);
        p.dot(x, y,
              out > 0.97   ? night4
              : out > 0.88 ? of(ramp, 3)
              : out > 0.84 ? night4
              : sign       ? (cross ? steel5 : of(ramp, 4))
              : out > 0.7  ? of(ramp, std::fmod(turn * 24, 1) < 0.12 ? 3 : 2)
                           : of(ramp, ramp == Ramp::gold ? 1 : 2));
    });
    return p;
}

// Tiles, easy to clean: this is where they eat.
Picture canteen_floor(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int column = x / 16, row = y / 10;
            const bool joint = x % 16 == 0 || y % 10 == 0, dark = (column + row) % 2;
            p.dot(x, y, joint ? night4 : dark ? (lot(column, row, 9) ? night5 : teal2) : steel1);
        }
    return p;
}

// Snow that never quite lands.
Picture snow_in_the_air(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 26; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), sway = 2 + dice.pick(4);
        const int left = x + int(sway * maths::sin(2 * pi * s.phase() + i)), top = (y + s.frame * s.height / s.frames) % s.height;
        p.dot(left, top, i % 3 ? glass(steel5) : steel5);
        if (i % 5 == 0) p.dot(left + 1, top, steel5);
    }
    return p;
}

// Somebody's first step on this ground, kept under glass in front of the museum.
Picture first_step(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = x + 0.5 - rx, v = y + 0.5 - ry, turn = maths::atan2(v / ry, u / rx) / (2 * pi) + 1;
        if (out > 0.84)
            return p.dot(x, y, out > 0.97 || out < 0.87 ? night2 : std::fmod(turn * 16, 1) < 0.1 ? gold1 : u + 2 * v < 0 ? gold3 : gold2);
        // a boot, toes to the right: sole and heel, with bars across
        const auto boot_at = [](double i, double j) {
            const double half = i > 12 ? 11 * std::sqrt(std::max(0.0, 1 - (i - 12) * (i - 12) / 330)) : 9 + 2 * maths::sin((i - 2) * 0.13);
            return (i > -15 && std::fabs(j) < half) || (i < -19 && std::hypot((i + 24) / 12, j / 8.5) < 1);
        };
        const bool boot = boot_at(u, v), rim = boot && !(boot_at(u, v - 2) && boot_at(u, v + 2) && boot_at(u - 2, v) && boot_at(u + 2, v));
        const bool glass = std::fabs(u * 0.8 + v - 34) < 3 || std::fabs(u * 0.8 + v - 42) < 1;
        const Colour dust = gone(x * 2, y * 4, 1.2) ? steel2 : steel3;
        const Colour c = rim ? (v < 0 ? night4 : steel5) : boot ? (int(u + 80) % 6 < 3 ? night5 : steel1) : dust;
        p.dot(x, y, glass ? lighter(c) : c);
    });
    return p;
}

// The cafe fell down. Its floor is still there, and one sees where the tables stood.
Picture cafe_remains(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min({x, 2 * y, s.width - 1 - x, 2 * (s.height - 1 - y)});
            const double broken = 9 + 6 * maths::sin(x * 0.13 + y * 0.05) + 5 * maths::sin(y * 0.21 - x * 0.04);
            if (edge < broken || gone(x, y, 1.5)) continue;
            const int row = y / 7;
            const bool joint = y % 7 == 6 || (x + row * 23) % 41 == 0, rug = x > s.width * 0.56 && y > s.height * 0.45;
            p.dot(x, y,
                  edge < broken + 2 ? earth1
                  : rug             ? ((x + 2 * y) % 24 < 2 || (x - 2 * y + 400) % 24 < 2 ? violet4 : violet2)
                  : joint           ? earth1
                  : lot(row, 4, 3)  ? earth2
                                    : earth3);
        }
    constexpr int tables[][2] = {{46, 26}, {92, 50}, {128, 22}};
    for (const auto& [left, top] : tables)
        for (int j = -7; j <= 7; ++j)
            for (int i = -13; i <= 13; ++i)
                if (const double out = std::hypot(i / 13.0, j / 7.0); out < 1 && out > 0.8 && p.at(left + i, top + j) != clear)
                    p.dot(left + i, top + j, earth4);
    return p;
}

// What keeps the station alive lies on its roofs and looks at the sun.
Picture roof_panels(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    constexpr int wide = 10, high = 8;
    for (int y = 1; y < s.height - 1; ++y)
        for (int x = 1; x < s.width - 1; ++x) {
            const int in = (x - 1) % wide, down = (y - 1) % high;
            const int glint = (x + y - s.frame * 2 * s.width / s.frames + 4 * s.width) % (2 * s.width);
            p.dot(x, y, in == wide - 1 || down == high - 1 ? steel2 : glint < 7 ? blue5 : in + down < 5 ? blue3 : blue2);
        }
    p.rect(1, s.height - 2, s.width - 2, 1, steel4);
    return p;
}

// Stitched by somebody who likes to fly.
Picture comet_rug(const Sprite& s) {
    Picture p(s.width, s.height);
    const double x0 = s.width * 0.68, y0 = s.height * 0.36;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = x0 - x, v = y - y0, along = (u * 0.86 + v * 0.5), off = v * 0.86 - u * 0.5;
            const double thick = 11 - along * 0.06 + 2 * maths::sin(along * 0.2);
            const bool gap = (x + y) % 5 == 0;
            if (std::hypot(u, v * 1.2) < 11)
                p.dot(x, y, std::hypot(u, v * 1.2) > 9.5 ? gold2 : u - v > 3 ? gold4 : gold5);
            else if (along > 0 && along < 78 && std::fabs(off) < thick && !gap)
                p.dot(x, y, off < -thick / 3 ? teal4 : off < thick / 3 ? steel5 : red5);
        }
    constexpr int stars[][2] = {{14, 12}, {36, 20}, {88, 64}, {64, 72}, {92, 10}, {22, 40}, {78, 48}};
    for (const auto& [x, y] : stars) p.rect(x - 2, y, 5, 1, gold4), p.rect(x, y - 2, 1, 5, gold4), p.dot(x, y, steel5);
    return p;
}

// Below the clockmaker's boards runs what all his clocks have inside.
Picture clockwork(const Sprite& s) {
    struct Wheel {
        double x, y, size;
        int teeth, way;
        Colour brass;
    };
    constexpr Wheel wheels[] = {{36, 40, 27, 18, 1, gold2}, {60, 72, 16, 10, -1, steel2}, {20, 80, 15, 10, -1, earth3},
                                {188, 38, 27, 18, -1, gold2}, {164, 72, 16, 10, 1, steel2}, {203, 78, 14, 10, 1, earth3}};
    Picture p(s.width, s.height);
    const auto over = [&](auto paint) {
        for (const Wheel& w : wheels)
            for (int y = 0; y < s.height; ++y)
                for (int x = 0; x < s.width; ++x) {
                    const double u = x + 0.5 - w.x, v = (y + 0.5 - w.y) * 1.5;
                    paint(w, x, y, std::hypot(u, v) / w.size, maths::atan2(v, u) / (2 * pi));
                }
    };
    over([&](const Wheel&, int x, int y, double out, double) { if (out < 1.24) p.dot(x, y, earth1); });
    over([&](const Wheel&, int x, int y, double out, double) { if (out < 1.17) p.dot(x, y, night2); });
    over([&](const Wheel& w, int x, int y, double out, double turn) {
        const double tooth = std::fmod(turn * w.teeth + w.way * s.phase() + 2 * w.teeth, 1);
        const double arm = std::fmod(turn * 4 + 4.0 * w.way * s.phase() / w.teeth + 8, 1);
        if (out > 1.06 || (out > 0.9 && tooth > 0.5)) return;
        const bool solid = out > 0.66 || out < 0.24 || arm < 0.2;
        if (solid) p.dot(x, y, out < 0.1 ? night1 : out > 0.84 ? lighter(w.brass) : out > 0.66 && out < 0.7 ? lighter(w.brass, -1) : w.brass);
    });
    for (int y = 0; y < s.height; ++y)  // the glass over it
        for (int x = 0; x < s.width; ++x)
            if (const int in = (x + 2 * y) % 74; p.at(x, y) != clear && p.at(x, y) != earth1 && (in < 7 || in == 10)) p.dot(x, y, lighter(p.at(x, y)));
    return p;
}

// A vine of tiles grows along the street, from the mill to the pods.
Picture street_vine(const Sprite& s) {
    Picture p(s.width, s.height);
    const double middle = s.height / 2.0, wave = 2 * pi / 80;
    const auto stem = [&](double x) { return middle + (middle - 6) * maths::sin(x * wave); };
    for (int i = -1; i * 20 < s.width + 20; ++i) {
        const double x0 = i * 20 + 10, up = i % 2 ? -1 : 1, lean = 0.5 * up;
        for (int y = 0; y < s.height; ++y)
            for (int x = std::max(0, int(x0) - 10); x < x0 + 14; ++x) {
                const double u = x - x0 - 3, v = (y - stem(x0) - up * 5) * 1.3, along = u * 0.9 + v * lean, off = v * 0.9 - u * lean;
                const double out = std::hypot(along / 8, off / 3.6);
                if (out < 1) p.dot(x, y, out > 0.72 ? green1 : std::fabs(off) < 0.7 ? green5 : off < 0 ? green4 : green3);
            }
    }
    for (int x = 0; x < s.width; ++x)
        for (int y = 0; y < s.height; ++y)
            if (const double off = std::fabs(y + 0.5 - stem(x)); off < 1.8) p.dot(x, y, off < 1 ? gold3 : earth1);
    return p;
}

// Pods come down on a water lily.
Picture lily_pad(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) + 1;
        if (out > 0.94) return p.dot(x, y, out > 0.98 || out < 0.955 ? green1 : gold3);
        for (int row = 0; row < 3; ++row) {  // petals, the inner ones on top
            const double long_one = 0.42 + 0.24 * row, middle = std::fabs(std::fmod(turn * 9 + 0.5 * row, 1) - 0.5);
            const double fat = 0.5 * std::sqrt(std::max(0.0, 1 - (out / long_one) * (out / long_one)));
            constexpr Colour petal[] = {green5, green4, green3};
            if (middle < fat) return p.dot(x, y, out < 0.13 ? gold4 : middle > fat - 0.05 ? green1 : middle < 0.025 ? lighter(petal[row], -1) : petal[row]);
        }
        p.dot(x, y, green2);
    });
    return p;
}

// On the runner of the corridors one walks through a month.
Picture month_runner(const Sprite& s) {
    Picture p(s.width, s.height);
    const int middle = s.height / 2;
    for (int x = 0; x < s.width; ++x)
        if (x % 4 < 2) p.dot(x, middle, blue4);
    for (int i = 0; i * 36 + 18 < s.width; ++i) {
        const int x0 = i * 36 + 18, phase = i % 8;
        for (int y = -4; y <= 4; ++y)
            for (int x = -6; x <= 6; ++x) {
                const double u = x / 6.2, v = y / 4.3;
                if (std::hypot(u, v) > 1) continue;
                const double edge = std::sqrt(1 - v * v) * maths::cos(pi * phase / 4);
                p.dot(x0 + x, middle + y, (phase < 4 ? u > edge : u < -edge) ? steel4 : blue1);
            }
    }
    return p;
}

// Far above them the sky is already red.
Picture burning_sky(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double ragged = maths::sin(x * 0.05 + y * 0.03) + maths::sin(y * 0.11 - x * 0.07 + 2) +
                                  0.8 * maths::sin(x * 0.19 + y * 0.13) + 0.6 * maths::sin(y * 0.31 - x * 0.23);
            const double off = std::fabs(y - 96 + (x - 160) * 0.28) + 7 * ragged;  // the band of the galaxy
            if (off < 34) p.dot(x, y, off < 4 ? violet2 : off < 16 ? violet1 : night2);
            const double above = y + (x - 160) * (x - 160) / 700.0 + 1.5 * ragged + 2 * maths::sin(s.phase() * 2 * pi);
            if (above < 38) p.dot(x, y, above < 13 ? red2 : above < 25 ? red1 : earth1);
        }
    Dice dice(s.name);
    for (int i = 0; i < 150; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(9);
        p.dot(x, y, size < 3 ? steel5 : size < 6 ? steel3 : blue4);
        if (size == 0) p.rect(x - 1, y, 3, 1, steel5), p.rect(x, y - 1, 1, 3, steel5);
    }
    return p;
}

// A ring for each year that the station flies, round the tree that came with it.
Picture year_rings(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    constexpr int years = 11;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx);
        const double here = out * years + 0.22 * maths::sin(turn * 3 + out * 4) + 0.13 * maths::sin(turn * 7);
        const int year = int(here);
        const double in = here - year;
        if (out > 0.985) return p.dot(x, y, night3);
        const bool split = std::fabs(maths::sin(turn * 1.5 + 0.4)) < 0.03 && out > 0.45;
        p.dot(x, y, split || in > 0.86 ? earth1 : out > 0.93 ? earth2 : lot(year, 5, 3) == 0 ? earth4 : in < 0.14 ? earth4 : earth3);
    });
    return p;
}

// What the stones say runs to the seal, and holds it.
Picture seal_lines(const Sprite& s) {
    Picture p(s.width, s.height);
    const Point seal{s.width / 2.0, 88};
    constexpr Point stones[] = {{64, 8}, {112, 6}, {184, 6}, {232, 8}, {20, 152}, {276, 152}};
    for (const Point& stone : stones) {
        const double bend = stone.x < seal.x ? 26 : -26;
        const std::vector<Point> line{stone, {stone.x + bend, stone.y + (seal.y - stone.y) * 0.35}, {seal.x - bend * 1.4, seal.y + (stone.y - seal.y) * 0.3}, seal};
        jagged(line, 5, [&](int x, int y, double off, double along) {
            const double pulse = std::fmod(along / 90 - s.phase() + 4, 1);
            if (std::fabs(off) < 1.3)
                p.dot(x, y, pulse < 0.16 ? teal5 : std::fabs(off) < 0.6 ? teal3 : teal2);
            else if (std::fmod(along, 13) < 5 && lot(int(along / 13), int(stone.x) + (off > 0), 3) && std::fabs(off) > 2.4)
                p.dot(x, y, std::fmod(along, 13) < 2 || std::fabs(off) > 4 ? teal4 : teal2);
        });
    }
    return p;
}

// The town is gone. Its tower still throws a shadow.
Picture tower_shadow(const Sprite& s) {
    Drawing d = s.drawing();
    Paint paint = flat(glass(night2));
    paint.edge = false;
    const double h = s.height / 2.0, w = s.width;
    Shape tower = polygon({{0, -h * 0.5}, {w * 0.6, -h * 0.56}, {w * 0.6, -h * 0.8}, {w * 0.66, -h * 0.8}, {w * 0.7, -h * 0.5}, {w * 0.97, 0}, {w * 0.7, h * 0.5}, {w * 0.66, h * 0.8}, {w * 0.6, h * 0.8}, {w * 0.6, h * 0.56}, {0, h * 0.5}});
    tower = tower - ellipse(w * 0.5, 0, 11, 9) - box(w * 0.2, -12, w * 0.27, -4) - box(w * 0.2, 4, w * 0.27, 12) - box(w * 0.33, -12, w * 0.4, -4) - box(w * 0.33, 4, w * 0.4, 12);
    d.part(paint, tower);
    d.part(paint, limb({{w * 0.5, 0, 1.5}, {w * 0.5 + 7, 0, 1}}) + limb({{w * 0.5, 0, 1.5}, {w * 0.5, -5, 1}}));
    return d.finish(clear);
}

// The house's own: milk in coffee, stirred once.
Picture coffee_rug(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) + 1;
        const double stirred = std::fmod(turn * 2 + out * 2.2, 1);
        p.dot(x, y,
              out > 0.96     ? night2
              : out > 0.86   ? (std::fmod(turn * 40, 1) < 0.25 ? violet4 : violet3)
              : out > 0.82   ? night2
              : out < 0.1    ? skin5
              : stirred < 0.3 ? skin4
              : stirred < 0.4 ? earth4
                              : earth2);
    });
    return p;
}

// Over a cup that is still hot.
Picture cup_steam(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y) {
        const double up = 1 - double(y) / s.height, sway = maths::sin(2 * pi * (up * 1.3 - s.phase()));
        const int x = int(s.width / 2.0 + sway * (1 + 3 * up));
        if (std::fmod(up * 2 - s.phase() + 2, 1) > 0.62) continue;
        p.rect(x, y, up < 0.7 ? 2 : 1, 1, up < 0.45 ? glass(steel5) : veil(steel5));
    }
    return p;
}

const Family towns("stages of towns", {{"prop_floor_crystal_roots*", crystal_roots}, {"prop_floor_moon_face", moon_mosaic}, {"prop_floor_anchor", anchor_mosaic}, {"prop_floor_rug_coffee", coffee_rug}, {"prop_over_cup_steam", cup_steam}, {"prop_floor_year_rings", year_rings}, {"prop_floor_seal_lines", seal_lines}, {"prop_floor_tower_shadow", tower_shadow}, {"prop_floor_lily", lily_pad}, {"prop_floor_month*", month_runner}, {"prop_sky_burning", burning_sky}, {"prop_floor_vine", street_vine}, {"prop_floor_clockwork", clockwork}, {"prop_floor_roof_panels", roof_panels}, {"prop_floor_rug_comet", comet_rug}, {"prop_floor_first_step", first_step}, {"prop_floor_cafe_remains", cafe_remains}, {"prop_floor_sign_*", room_sign}, {"prop_floor_canteen", canteen_floor}, {"prop_over_snow", snow_in_the_air},
 {"prop_floor_radar*", radar}, {"prop_floor_ships_wheel", ships_wheel}, {"prop_floor_track", running_track}, {"prop_floor_level_*", level}, {"prop_floor_deck_*", landing_deck}, {"prop_floor_hard_landing", hard_landing}, {"prop_cableway", cableway}, {"prop_floor_forecourt_*", forecourt}, {"prop_floor_promenade*", promenade}, {"prop_floor_dance", dance_floor}, {"prop_floor_sun", sun_mosaic}, {"prop_floor_pane_light*", pane_light}, {"prop_floor_town_clock", town_clock}, {"prop_floor_chalk_*", chalk}, {"prop_over_fireflies_*", fireflies}, {"prop_floor_lost_rails", lost_rails}, {"prop_floor_snow_steps", snow_and_steps}, {"prop_floor_tide_lines", tide_lines}});
}
