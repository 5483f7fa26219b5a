// The one large thing of a stage, on the moon: in towns, wasteland, caves, mines, by the sea and beyond.
#include <algorithm>

#include "stages.h"

namespace {
// Where something has come down: its far side is lit.
void crater(Picture& p, int left, int top, int size) {
    for (int j = -size; j <= size; ++j)
        for (int i = -size * 2; i <= size * 2; ++i) {
            const double out =
                std::hypot(i / 1.7, j) / size + 0.05 * maths::sin(i * 0.23 + j * 0.1) + 0.04 * maths::sin(j * 0.4);
            const bool lit = i + 2 * j > 0;
            if (out < 1)
                p.dot(left + i, top + j,
                      out > 0.86   ? (lit ? night4 : steel1)
                      : out > 0.62 ? (lit ? steel1 : night4)
                      : lit        ? night4
                                   : night3);
        }
}

// What came out of the gate of the headquarters, and what never went back in.
Picture chain_tracks(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way ways[] = {Way({{0, 172}, {430, 172}, {700, 200}, {746, 120}, {746, 0}}),
                        Way({{746, 0}, {760, 150}, {880, 210}, {940, 250}, {950, 320}}),
                        Way({{746, 0}, {790, 180}, {1060, 190}, {1210, 150}, {1216, 0}})};
    for (const Way& way : ways)
        way.on(p, 15, [&](int x, int y, double off, double along) {
            const double lane = std::fabs(off) - 10;
            if (std::fabs(lane) > 4.5 || gone(x, y, 1.5)) return;
            p.dot(x, y, std::fmod(along, 7) < 4 ? night4 : std::fabs(lane) > 3.5 ? steel1 : night5);
        });
    constexpr int craters[][3] = {{566, 236, 24}, {1052, 256, 30}, {1176, 52, 13}, {250, 140, 12}, {850, 160, 13}};
    for (const auto& [left, top, size] : craters) crater(p, left, top, size);
    return p;
}

// The old road out of the wasteland. Something has come down on it, and not for the first time.
Picture old_road(const Sprite& s) {
    constexpr int hit_x = 188, hit_y = 36;
    Picture p = painted(s, [&](int x, int y) {
        const int frayed = 26 + int(9 * maths::sin(y * 0.17) + 5 * maths::sin(y * 0.43)),
                  edge = std::min(y, s.height - 1 - y);
        if (x < frayed || (x < frayed + 70 && gone(x, y, 0.9))) return clear;
        Colour c = gone(x / 4, y / 2, 1.5) ? night3 : night4;
        if (edge < 7)
            c = edge == 0 || x % 26 == 0 ? night2 : edge < 2 ? steel3 : x / 26 % 2 ? steel2 : steel1;  // the kerb
        else if (edge == 7)
            c = night3;
        else if (edge > 10 && edge < 13 && !gone(x, y, 1.1))
            c = steel1;
        else if (std::abs(y - s.height / 2) < 2 && x % 46 < 28 && !gone(x, y, 1.3))
            c = gold4;  // it leads west, to the two ships
        const double far = std::hypot(x - hit_x, (y - hit_y) * 1.7), turn = maths::atan2(y - hit_y, x - hit_x);
        const double crack =
            std::fmod(turn * 5.5 / pi + 0.09 * lot(int(far / 8), int(turn * 5.5 / pi + 20), 3) + 20, 1);
        if (edge > 7 && far < 76 && crack < 4.5 / (far + 8)) c = night2;
        return c;
    });
    crater(p, hit_x, hit_y, 21);
    return p;
}

// The rose in the square points to what one looks for: the pier, the cafe, the cave, the place to practise.
Picture town_rose(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, a = std::fabs(u), b = std::fabs(v);
        const double turn = turn_at(s, x, y);
        if (out > 0.975) return earth3;
        if (out > 0.9) return std::fmod(turn * 48, 1) < 0.08 ? earth3 : int(turn * 48) % 2 ? skin5 : earth3;
        if (out > 0.88) return earth3;
        // four long points, four short ones; each half light, half dark
        const double long_point = std::min(a, b) * 4.4 + std::max(a, b), cross = std::fabs(a - b),
                     along = (a + b) / 1.42;
        const double short_point = cross * 1.6 + along;
        if (long_point < 0.86)
            return long_point > 0.82    ? earth2
                   : (u > 0) == (v > 0) ? (a > b ? earth3 : skin5)
                                        : (a > b ? skin5 : earth3);
        if (short_point < 0.68) return short_point > 0.64 ? earth2 : (a > b) == ((u > 0) == (v > 0)) ? gold3 : earth5;
        const int row = y / 8;
        return y % 8 == 7 || (x + row % 2 * 9) % 18 == 0 ? skin3 : skin4;
    });
}

// On the hill above the town: eight faces of the moon round the ninth.
Picture moon_phases(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        return out > 0.97 || std::fmod(turn * 8 + 0.5, 1) < 0.03 ? earth4 : out < 0.45 ? earth5 : skin4;
    });
    const auto moon = [&](double x0, double y0, double size, double lit) {  // lit: from -1, new, to 1, full
        for (int y = int(y0 - size); y <= y0 + size; ++y)
            for (int x = int(x0 - size * 1.4); x <= x0 + size * 1.4; ++x) {
                const double u = (x + 0.5 - x0) / 1.4 / size, v = (y + 0.5 - y0) / size, out = std::hypot(u, v);
                if (out > 1) continue;
                const bool bright = u < lit * std::sqrt(1 - v * v);
                p.dot(x, y, out > 0.86 ? earth3 : bright ? steel5 : night5);
            }
    };
    for (int i = 0; i < 8; ++i) {
        const double turn = 2 * pi * i / 8 - pi / 2;
        moon(rx + rx * 0.71 * maths::cos(turn), ry + ry * 0.71 * maths::sin(turn), 8, 1 - i * 0.28);
    }
    moon(rx, ry, 14, 0.2);
    return p;
}

// Where most feet go, the stones of the square are larger and pale.
Picture town_paths(const Sprite& s) {
    Picture p(s.width, s.height);
    const std::vector<Way> west{Way({{364, 20}, {268, 34}, {205, 96}, {134, 118}, {0, 120}})},
        square{Way({{640, 92}, {660, 50}, {686, 30}, {686, 8}}), Way({{486, 152}, {330, 152}, {230, 190}, {150, 224}}),
               Way({{586, 206}, {570, 300}, {520, 350}, {480, 414}}),
               Way({{690, 152}, {800, 152}, {806, 220}, {806, 310}, {840, 350}, {950, 360}}),
               Way({{70, 180}, {40, 120}, {15, 60}, {15, 4}})};
    for (const Way& way : s.says("west") ? west : square)
        way.on(p, 13, [&](int x, int y, double off, double along) {
            const double ragged = 11 + 0.7 * maths::sin(along * 0.21);
            if (std::fabs(off) > ragged || along == 0) return;
            const int slab = int(along / 15);
            const bool joint = std::fmod(along, 15) < 1 || std::fabs(off - 3 + 6 * (slab % 2)) < 0.5;
            p.dot(x, y,
                  std::fabs(off) > ragged - 1 || joint     ? skin2
                  : lot(slab, off > 3 - 6 * (slab % 2), 4) ? earth5
                                                           : skin4);
        });
    return p;
}

// Older than the cave: its house lies in the rock, as large as a room.
Picture ammonite(const Sprite& s) {
    const double x0 = s.width * 0.46, y0 = s.height * 0.52, grow = 0.155;
    return painted(s, [&](int x, int y) {
        const double u = x + 0.5 - x0, v = (y + 0.5 - y0) * 1.55, far = std::hypot(u, v),
                     turn = maths::atan2(v, u) + pi;
        if (far < 1.5) return clear;
        // which turn of the spiral this is, and how far out in it
        const double turns = maths::log(far / 3) / (2 * pi * grow) - turn / (2 * pi);
        const double whorl = std::floor(turns), in = turns - whorl, wound = whorl + turn / (2 * pi);
        if (wound > 2.8 || wound < -0.6 || gone(x, y, 2.3)) return clear;
        const double rib = std::fmod((wound + 4) * 26 + in * 0.9, 1);
        return in < 0.07   ? earth1
               : in > 0.93 ? earth2
               : rib < 0.2 ? earth3
               : in < 0.3  ? (rib < 0.4 ? earth4 : skin2)
               : in < 0.72 ? (rib < 0.55 ? earth5 : earth4)
                           : (rib < 0.4 ? earth4 : earth3);
    });
}

// The light in the ring throws shadows of a town. Nobody stands there.
Picture shadows_of_nobody(const Sprite& s) {
    Drawing d = s.drawing();
    const Shape person = ellipse(0, -52, 6, 8) + polygon({{-3, 0}, {-8, -42}, {8, -42}, {3, 0}}),
                child = ellipse(0, -36, 5, 7) + polygon({{-2, 0}, {-6, -29}, {6, -29}, {2, 0}}),
                house = polygon({{-15, 0}, {-21, -44}, {-28, -44}, {0, -70}, {28, -44}, {21, -44}, {15, 0}}) -
                        box(-10, -36, -3, -24) - box(5, -36, 12, -24),
                lamp = box(-1, -62, 1, 0) + ellipse(0, -66, 5, 6),
                tree =
                    polygon({{-2, 0}, {-4, -30}, {4, -30}, {2, 0}}) + ellipse(0, -44, 19, 16) + ellipse(9, -56, 12, 11),
                dog = ellipse(0, -14, 13, 6) + ellipse(13, -20, 5, 5) + box(-10, -10, -8, 0) + box(7, -10, 9, 0);
    struct Shadow {
        const Shape& of;
        double turn, out;
    };
    const Shadow all[] = {{house, -62, 84}, {person, -33, 88}, {child, -20, 88}, {lamp, 8, 60},
                          {tree, 62, 92},   {dog, 88, 92},     {house, 118, 86}, {person, 150, 62},
                          {lamp, 178, 58},  {person, 208, 62}, {house, 240, 86}, {lamp, 270, 90}};
    Shape shadows;
    for (const Shadow& one : all) shadows = shadows + one.of.moved(0, -one.out).turned(one.turn).scaled(1.1, 0.72);
    d.part(edgeless(glass(violet2)), shadows);
    return d.finish(clear);
}

// All rails of the mine meet on a disc that turns.
Picture turntable(const Sprite& s) {
    Picture p(s.width, s.height);
    const double x0 = s.width / 2.0, y0 = s.y;
    const auto rails = [&](const Way& way, bool on_disc) {
        way.on(p, 11, [&](int x, int y, double off, double along) {
            const double far = std::hypot((x + 0.5 - x0) / 62, (y + 0.5 - y0) / 40),
                         rail = std::fabs(std::fabs(off) - 6);
            if ((far < 1) != on_disc) return;
            if (rail < 1.2)
                p.dot(x, y, rail < 0.6 ? steel3 : steel1);
            else if (!on_disc && std::fmod(along, 9) < 4)
                p.dot(x, y, earth1);
        });
    };
    const Way across({{0, y0}, {double(s.width), y0}}), north({{x0, 0}, {x0, y0}});
    rails(across, false);
    rails(north, false);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double out = std::hypot((x + 0.5 - x0) / 62, (y + 0.5 - y0) / 40);
            if (out > 1) continue;
            const int plank = (x + 2 * y) / 14;
            p.dot(x, y,
                  out > 0.97              ? night1
                  : out > 0.9             ? (lot(x / 7, y / 7, 4) ? steel1 : steel3)
                  : out > 0.87            ? night1
                  : (x + 2 * y) % 14 == 0 ? earth2
                  : lot(plank, 1, 3)      ? earth3
                                          : earth4);
        }
    rails(across, true);
    return p;
}

// Whatever it was, it was longer than a street, and it wanted back to the sea.
Picture sea_bones(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way spine({{s.width - 52.0, 40}, {200, 32}, {170, 70}, {110, 76}, {70, 44}, {20, 56}});
    const auto bone = [&](int x, int y, bool light) {
        if (gone(x, y, 1.7)) return;
        p.dot(x, y, light ? steel5 : steel4);
        if (p.at(x + 1, y + 2) == clear) p.dot(x + 1, y + 2, night5);
    };
    spine.on(p, 30, [&](int x, int y, double off, double along) {
        const double left = 1 - along / 290, rib = std::fmod(along + std::fabs(off) * 0.35, 13);
        if (left < 0) return;
        if (std::fabs(off) < 2 + 3.5 * left) {
            if (std::fmod(along, 13) < 9) bone(x, y, off < 0);
        } else if (std::fabs(off) < 25 * maths::sin(pi * std::min(1.0, left * 0.9 + 0.06)) && rib < 3) {
            bone(x, y, rib < 1.5);
        }
    });
    const int x0 = s.width - 32, y0 = 40;
    for (int j = -13; j <= 13; ++j)
        for (int i = -24; i <= 30; ++i) {  // the skull: a long snout, one eye, teeth
            const double half = i < 0 ? 13 * std::sqrt(1 - i * i / 580.0) : 13 - i * 0.3;
            if (std::fabs(j) > half) continue;
            const bool eye = std::hypot(i + 6, (j + 4) * 1.2) < 4.5, mouth = j == 5 && i > 0,
                       tooth = j > 5 && j < 8 && i > 2 && i % 4 < 2;
            p.dot(x0 + i, y0 + j,
                  std::fabs(j) > half - 1 ? night5
                  : eye || mouth          ? night2
                  : tooth                 ? steel5
                  : i + 3 * j < -6        ? steel5
                                          : steel4);
        }
    return p;
}

// The ring in which they race whatever has legs.
Picture race_ring(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = turn_at(s, x, y);
        const double ragged = 0.012 * maths::sin(turn * 190) + 0.008 * maths::sin(turn * 440 + 1);
        const double outer = 0.985 + ragged, inner = 0.76 + ragged;
        if (out > outer) return;
        if (out < inner) {  // mown, in stripes
            if (out < inner - 0.03 && (x + y) / 22 % 2 && !gone(x, y, 1.9))
                p.dot(x, y, (x + 3 * y) % 23 || y % 2 ? clear : green5);
            if (out > inner - 0.02) p.dot(x, y, green3);
            return;
        }
        if (out > outer - 0.015 || out < inner + 0.02) return p.dot(x, y, earth4);
        if (std::fabs(u) * rx < 8 && v > 0)
            return p.dot(x, y, (x / 4 + y / 4) % 2 ? steel5 : night4);  // start and finish
        const bool hoof = lot(x / 6, y / 5, 9) == 0 && x % 6 < 3 && y % 5 < 2;
        p.dot(x, y, hoof ? earth3 : std::fabs(out - 0.87) < 0.004 && std::fmod(turn * 40, 1) < 0.6 ? skin5 : earth5);
    });
    return p;
}

const Family moon("stages of the moon", {{"prop_floor_chain_tracks", chain_tracks},
                                         {"prop_floor_old_road", old_road},
                                         {"prop_floor_town_rose", town_rose},
                                         {"prop_floor_moon_phases", moon_phases},
                                         {"prop_floor_town_paths*", town_paths},
                                         {"prop_floor_ammonite", ammonite},
                                         {"prop_floor_shadows_of_nobody", shadows_of_nobody},
                                         {"prop_floor_turntable", turntable},
                                         {"prop_floor_sea_bones", sea_bones},
                                         {"prop_floor_race_ring", race_ring}});
}
