// Large drawings: the station, floor by floor.
#include <algorithm>

#include "stages.h"

namespace {
// The moon behind the dock. One sees the lights of its towns, each in its own colour.
Picture moon_near(const Sprite& s) {
    const double r = (s.width * s.width / 4.0 + s.height * s.height) / (2.0 * s.height);
    const double x0 = s.width / 2.0, y0 = r + 1;
    const auto out = [&](double x, double y) { return std::hypot(x + 0.5 - x0, y + 0.5 - y0); };
    Picture p = painted(s, [&](int x, int y) {
        const double deep = r - out(x, y);
        if (deep < 0) return clear;
        const double u = (x - x0) / 120, v = deep / 60;
        const bool sea = maths::sin(u * 5 + 1) + maths::sin(v * 4 - u * 3) + 0.6 * maths::sin(u * 13 + v * 9) > 0.7;
        const double day = deep + 10 * u + 3 * maths::sin(x * 0.07);  // the sun stands behind the moon, on the left
        return deep < 2   ? steel5
               : day < 7  ? steel4
               : day < 17 ? (sea ? steel2 : steel3)
               : day < 32 ? (sea ? night5 : steel1)
               : day < 60 ? (sea ? night3 : night4)
                          : (sea ? night2 : night3);
    });
    Dice dice(s.name);
    for (int i = 0; i < 120; ++i) {
        const int wide = 6 + dice.pick(i < 14 ? 26 : 9), x = dice.pick(s.width), y = 6 + dice.pick(s.height);
        for (int j = 0; j < wide; ++j)
            for (int k = 0; k < wide / 2; ++k) {
                const double in = std::hypot((j - wide / 2.0) * 2 / wide, (k - wide / 4.0) * 4 / wide);
                if (in > 1 || out(x + j, y + k) > r - 3) continue;
                const int lit = in < 0.7 ? (k < wide / 4 ? -1 : 0) : k < wide / 4 ? 0 : 1;
                p.dot(x + j, y + k, lighter(p.at(x + j, y + k), lit));
            }
    }
    constexpr Colour towns[] = {red4, violet5, gold4, green5, earth5, teal5};
    for (int i = 0; i < 6; ++i) {  // six towns on the moon's dark side
        const int x = int(x0 + (i - 2.4) * s.width / 8), y = s.height / 4 + s.height / 8 * lot(i, 2, 5);
        for (int j = 0; j < 16; ++j) p.dot(x + lot(i, j, 17) - 8, y + lot(j, i, 7) - 3, towns[i]);
        p.rect(x - 2, y, 5, 1, towns[i]);
        p.rect(x - 1, y - 1, 3, 3, towns[i]);
    }
    return p;
}

// The windows of the falling station: the moon is very near.
Picture falling_window(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    Dice dice(s.name);
    for (int i = 0; i < 60; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height);
        p.dot(x, y, dice.pick(3) ? night5 : steel4);
    }
    const auto ground = [&](int x) { return 13 + (x - 110) * (x - 110) / 2400; };
    for (int x = 0; x < s.width; ++x)
        for (int y = std::max(0, ground(x)); y < s.height; ++y) {
            const int in = y - ground(x);
            p.dot(x, y, in < 1 ? red5 : in < 2 ? steel5 : in < 5 ? steel4 : in < 14 ? steel3 : steel2);
        }
    for (int i = 0; i < 26; ++i) {  // craters, lit at the lower right
        const int x = dice.pick(s.width), y = ground(x) + 7 + dice.pick(30), wide = 4 + dice.pick(13),
                  high = 2 + wide / 5;
        for (int j = 0; j < high; ++j)
            p.rect(x + (j == 0 || j == high - 1), y + j, wide - 2 * (j == 0 || j == high - 1), 1,
                   j < high / 2 ? night5 : steel1);
        p.rect(x + 2, y + high, wide - 2, 1, steel4);
    }
    for (int i = 0; i <= 5; ++i) {  // the window's posts, with an alarm lamp at the top of each
        const int x = i * (s.width - 6) / 5;
        p.rect(x, 0, 6, s.height, steel1);
        p.rect(x, 0, 1, s.height, steel3);
        p.rect(x + 5, 0, 1, s.height, night4);
        const bool on = (i + s.frame) % 2;
        p.rect(x, 0, 6, 5, on ? red4 : red2);
        p.rect(x + 1, 1, 3, 2, on ? red5 : red3);
    }
    p.rect(0, s.height - 4, s.width, 4, steel1);
    p.rect(0, s.height - 4, s.width, 1, steel3);
    p.frame(0, 0, s.width, s.height, night1);
    return p;
}

// Two red beams that turn over the floor during the alarm. They are weaker at their sides and far away.
Picture alarm_light(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        double light = 0;
        for (const int side : {0, 1}) {
            const double from = side ? s.width - 40 : 40,
                         turn = pi * ((side ? s.frames - s.frame : s.frame) + 0.5) / s.frames;
            const double dx = x + 0.5 - from, dy = (y + 10) * 1.3, away = std::hypot(dx, dy) / 330,
                         aside = std::fabs(maths::atan2(dy, dx) - turn) / 0.3;
            if (away < 1 && aside < 1) light += (1 - away) * (1 - aside);
        }
        return thin(red3, 0.4 * light);
    });
}

// A map of the moon in the floor of mission control. A beam turns over it and makes the towns light up.
Picture radar(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    constexpr Colour towns[] = {red5, violet5, gold4, green5, earth5, teal5, steel5};
    Picture p = disc(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry;
        const double ago = std::fmod(maths::atan2(v, u) / (2 * pi) - s.phase() + 3, 1);
        if (out > 0.97) return night1;
        if (out > 0.89)
            return out < 0.905 ? night1 : std::fmod(maths::atan2(v, u) / pi * 36 + 72, 1) < 0.2 ? steel2 : steel4;
        const bool sea = maths::sin(u * 5 + 1) + maths::sin(v * 6 - u * 3) + 0.6 * maths::sin(u * 13 + v * 9) > 0.7;
        const bool line =
            std::fabs(std::fmod(out, 0.31) - 0.155) < 0.008 || std::fabs(u) < 0.008 || std::fabs(v) < 0.012;
        const int lit = ago > 0.985 ? 3 : ago > 0.9 ? 2 : ago > 0.78 ? 1 : 0;
        constexpr Colour land[] = {blue2, blue2, blue3, blue5}, plain[] = {blue1, blue2, blue2, blue4};
        return line && lit < 3 ? blue3 : sea ? plain[lit] : land[lit];
    });
    for (int i = 0; i < 7; ++i) {
        const double turn = 0.08 + i * 0.14, far = 0.42 + 0.11 * lot(i, 3, 4);
        const int x = int(rx + rx * far * maths::cos(2 * pi * turn)),
                  y = int(ry + ry * far * maths::sin(2 * pi * turn));
        const double ago = std::fmod(s.phase() - turn + 2, 1);
        p.rect(x - 1, y - 1, 4, 3, towns[i]);
        if (ago < 0.2) p.frame(x - 4, y - 3, 10, 7, towns[i]);
    }
    return p;
}

// The number of the floor, as large as a room, in front of the lift.
Picture level(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y);
        const double dash = std::fmod(turn * 12 - s.phase() + 1, 1);
        if (out > 0.93) return out > 0.98 || out < 0.945 ? night4 : dash < 0.12 ? blue5 : blue3;
        if (out > 0.8 && out < 0.83) return steel3;
        if (out < 0.8) return (x + y * 2) % 14 < 2 ? night5 : night4;
        return clear;
    });
    Picture digit(4, 6);
    digit.write(0, 0, std::to_string(s.number()), gold4);
    constexpr int wide = 11, high = 7;
    const int left = int(rx) - 3 * wide / 2, top = int(ry) - digit.height * high / 2;
    for (int y = 0; y < digit.height * high; ++y)
        for (int x = 0; x < 4 * wide; ++x)
            if (digit.at(x / wide, y / high) != clear) {
                p.dot(left + x, top + y, gone(x * 3, y * 3, 1.9) ? gold2 : gold3);
                if (digit.at(x / wide, (y + 1) / high) == clear) p.dot(left + x, top + y, gold2);
            }
    return p;
}

// Lines that show ships where to land, worn and black with soot.
Picture landing_deck(const Sprite& s) {
    return disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y), quarter = std::fabs(std::fmod(turn * 4 + 0.5, 1) - 0.5);
        const bool worn = gone(x * 2, y * 3, 2.2);
        if (out > 0.93) return out > 0.985 || out < 0.945 ? night3 : int(turn * 40) % 2 ? gold3 : night4;
        const bool ring = std::fabs(out - 0.5) < 0.02;
        const bool arrow = out > 0.62 && out < 0.84 && quarter < (out - 0.6) * 0.3;
        if ((ring || arrow) && !worn) return steel3;
        const bool sooty = out < 0.34 + 0.08 * maths::sin(turn * 44) + 0.05 * maths::sin(turn * 107);
        return sooty ? (gone(x * 3, y * 4, 1.2) ? night3 : night4) : lot(x / 24, y / 12, 5) ? night5 : steel1;
    });
}

// Cabins that hang on a rope and travel from dock to dock.
Picture cableway(const Sprite& s) {
    constexpr int apart = 110;
    Picture p(s.width, s.height);
    p.rect(0, 0, s.width, 1, steel2);
    for (int x = s.frame * apart / s.frames - apart; x < s.width; x += apart) {
        const int cabin = x + 40;
        p.rect(cabin + 8, 0, 2, 4, steel3);
        p.rect(cabin, 3, 18, 10, night1);
        p.rect(cabin + 1, 4, 16, 8, blue3);
        p.rect(cabin + 1, 4, 16, 1, blue5);
        p.rect(cabin + 3, 6, 5, 3, gold5);
        p.rect(cabin + 10, 6, 5, 3, gold5);
    }
    return p;
}

// The sky during the station's fall: stars, and a red glow at the top.
Picture burning_sky(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double ragged = maths::sin(x * 0.05 + y * 0.03) + maths::sin(y * 0.11 - x * 0.07 + 2) +
                                  0.8 * maths::sin(x * 0.19 + y * 0.13) + 0.6 * maths::sin(y * 0.31 - x * 0.23);
            const double off = std::fabs(y - 96 + (x - 160) * 0.28) + 7 * ragged;  // the Milky Way
            if (off < 34) p.dot(x, y, off < 4 ? violet2 : off < 16 ? violet1 : night2);
            const double above = y + (x - 160) * (x - 160) / 700.0 + 1.5 * ragged + 2 * s.wave();
            if (above < 38) p.dot(x, y, above < 13 ? red2 : above < 25 ? red1 : earth1);
        }
    Dice dice(s.name);
    for (int i = 0; i < 150; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(9);
        p.dot(x, y, size < 3 ? steel5 : size < 6 ? steel3 : blue4);
        if (size == 0) glint(p, x, y, 1, steel5);
    }
    return p;
}

// A plan of the station in the floor of its hall. A blinking light shows where one is.
Picture station_plan(const Sprite& s) {
    const int x0 = s.width / 2, y0 = s.height / 2;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y), spoke = std::fabs(std::fmod(turn * 6, 1) - 0.5);
        const bool ring = out > 0.66 && out < 0.84, hub = out < 0.3, arm = spoke < 0.03 / out;
        if (out > 0.97) return blue3;
        if (ring || hub || arm) {
            const bool edge = std::fabs(out - 0.75) > 0.075 && std::fabs(out - 0.14) > 0.14;
            const bool wall = ring && std::fmod(turn * 24, 1) < 0.06;
            return edge && (ring || hub) ? steel4 : wall ? steel3 : ring ? blue2 : hub ? blue3 : steel2;
        }
        return x % 12 == 0 || y % 8 == 0 ? night5 : night4;
    });
    for (const int side : {-1, 1}) {  // the docks
        const int x = x0 + side * s.width * 43 / 100 - 11;
        p.rect(x, y0 - 7, 22, 14, steel4);
        p.rect(x + 1, y0 - 6, 20, 12, blue2);
        p.write(x + 10, y0 - 2, side < 0 ? "W" : "E", steel5);
    }
    const int x = x0, y = y0 + s.height / 9;
    if (s.frame % 2) p.frame(x - 7, y - 5, 15, 11, gold4);
    p.rect(x - 3, y - 2, 7, 5, gold5);
    p.rect(x0 - 32, s.height - 26, 64, 26, clear);  // the carpet of the entrance lies on it
    return p;
}

// Arrows of light on a long carpet. During an alarm they run towards the hall.
Picture way_to_hall(const Sprite& s) {
    Picture p(s.width, s.height);
    const int middle = s.height / 2, to = s.says("west") ? 1 : -1;
    for (int i = 1; i * 36 < s.width; ++i) {
        const int lit = ((s.frame - to * i) % s.frames + s.frames) % s.frames;
        const Colour c = lit == 0 ? gold5 : lit == 1 ? gold4 : earth4;
        for (int y = -3; y <= 3; ++y) p.rect(i * 36 + to * (2 - std::abs(y)) - 1, middle + y, 3, 1, c);
    }
    return p;
}

// The hatch above the laboratory's core: an iris of steel. The green light of the line that crosses the room runs round
// it. Somebody uses it as a table.
Picture nexus_hatch(const Sprite& s) {
    const double middle = s.width / 2.0, phase = s.phase();
    const auto lights = [](double turn) {
        const double ago = std::fmod(turn + 8, 1);
        return ago < 0.12 ? green5 : ago < 0.3 ? green4 : ago < 0.6 ? green3 : green2;
    };
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y), across = std::fabs(x + 0.5 - middle);
        if (out > 0.83 && across < 4) return across < 1 ? green5 : across < 2 ? green4 : across < 3 ? green2 : night2;
        if (out > 0.975) return night4;
        if (out > 0.87) {  // plates with a bolt each
            const double in = std::fmod(turn * 20, 1);
            return in < 0.05 || out < 0.885                                     ? night4
                   : std::fabs(in - 0.5) < 0.07 && std::fabs(out - 0.93) < 0.02 ? steel5
                   : out > 0.955 || y < s.height / 3                            ? steel2
                                                                                : steel1;
        }
        if (out > 0.825) return lights(2 * (phase - turn));
        if (out > 0.81) return night3;
        if (out > 0.36) {
            const double blade = std::fmod(turn * 8 + 1.3 * out, 1);
            return blade < 0.03 + 0.02 / out ? night3 : blade < 0.12 ? steel4 : blade < 0.55 ? steel2 : steel1;
        }
        if (out > 0.33) return night3;
        if (out > 0.29) return lights(phase + turn);
        return out > 0.27 ? night3 : green1;  // black would look like a hole
    });
    Drawing d(s.width, s.height, {middle, s.height / 2.0});
    constexpr Point nodes[] = {{0, -11}, {17, 7}, {-17, 7}};
    for (const Point& node : nodes) d.line({0, 0}, node, green3);
    for (const Point& node : nodes) d.part(edgeless(green4), ellipse(node.x, node.y, 4, 2.6));
    d.part(edgeless(green5), ellipse(0, 0, 5.5, 3.4));
    p.paste(d.picture, 0, 0);
    for (const Point cup : {Point{71, 19}, {79, 24}})  // what coffee leaves
        for (int i = 0; i < 40; ++i)
            if (lot(i, int(cup.x), 9)) {
                const double a = 2 * pi * i / 40;
                const int x = int(middle + cup.x + 6 * maths::cos(a)),
                          y = int(s.height / 2.0 + cup.y + 4 * maths::sin(a));
                p.dot(x, y, earth3);
            }
    return p;
}

// The floor of the commander's office: boards, and a round carpet with the star of his flags, where people stand before
// him. From there a strip is free for the runner to the door.
Picture cabin(const Sprite& s) {
    constexpr int board = 72, high = 8, runner = 24;
    constexpr double rx = 70, ry = 41;
    const double x0 = s.width / 2.0, y0 = 57;
    return painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - x0) / rx, v = (y + 0.5 - y0) / ry, out = std::hypot(u, v);
        if (out < 1) {
            const double across = std::fabs(u), down = std::fabs(v);
            const bool long_points = std::sqrt(across) + std::sqrt(down) < 0.86;
            const bool short_points = std::sqrt(std::fabs(u - v)) + std::sqrt(std::fabs(u + v)) < 0.82;
            if (long_points || short_points) return (across > down) == (u * v > 0) ? steel4 : steel2;
            if (out > 0.97 || (out > 0.885 && out < 0.905)) return night3;
            if (out > 0.905 || std::fabs(out - 0.78) < 0.012) return gold3;
            return out > 0.8 ? blue1 : (x + 2 * y) % 12 == 0 && (x - 2 * y + 960) % 12 == 0 ? blue3 : blue2;
        }
        if (std::abs(x - s.width / 2) < runner && y > y0) return clear;
        const int row = y / high, along = x + lot(row, 1, board);
        if (y % high == high - 1 || along % board == 0) return earth2;
        const int wood = lot(along / board, row, 4);
        return wood == 0 ? sunny(earth3) : wood == 1 ? shady(earth3) : earth3;
    });
}

const Family station({{"prop_floor_nexus", nexus_hatch},
                      {"prop_floor_radar", raised(radar)},
                      {"prop_moon_near", moon_near},
                      {"prop_moon_low", moon_near},
                      {"prop_window_falling", falling_window},
                      {"prop_floor_alarm", alarm_light},
                      {"prop_floor_level_*", raised(faded(level), steel1)},
                      {"prop_floor_plan", faded(station_plan)},
                      {"prop_floor_to_hall_*", way_to_hall},
                      {"prop_floor_cabin", cabin},
                      {"prop_floor_deck_*", faded(landing_deck)},
                      {"prop_cableway", cableway},
                      {"prop_sky_burning", burning_sky}});
}
