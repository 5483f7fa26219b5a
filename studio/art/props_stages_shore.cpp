// Large drawings: the shores, the sea, and the phantom realm.
#include <algorithm>

#include "stages.h"

namespace {
// ---- The shores ----

// The skeleton of a sea serpent.
Picture sea_bones(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way spine({{s.width - 52.0, 40}, {200, 32}, {170, 70}, {110, 76}, {70, 44}, {20, 56}});
    const auto bone = [&](int x, int y, bool light) {
        if (gone(x, y, 1.7)) return;
        p.dot(x, y, light ? steel3 : steel2);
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
        for (int i = -24; i <= 30; ++i) {  // the serpent's skull: a long snout, one eye, teeth
            const double half = i < 0 ? 13 * std::sqrt(1 - i * i / 580.0) : 13 - i * 0.3;
            if (std::fabs(j) > half) continue;
            const bool eye = std::hypot(i + 6, (j + 4) * 1.2) < 4.5, mouth = j == 5 && i > 0,
                       tooth = j > 5 && j < 8 && i > 2 && i % 4 < 2;
            p.dot(x0 + i, y0 + j,
                  std::fabs(j) > half - 1 ? night5
                  : eye || mouth          ? night2
                  : tooth                 ? steel4
                  : i + 3 * j < -6        ? steel4
                                          : steel3);
        }
    return p;
}

// Pools that the tide has left behind, and what lives in them.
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
                                   : veil(blue4));
            }
    Dice dice(s.name);
    for (int i = 0; i < 130; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), kind = dice.pick(4), phase = dice.pick(s.frames);
        const Colour ground = p.at(x, y);
        if ((ground != veil(blue4) && ground != veil(teal4)) || p.at(x + 5, y + 2) != ground) continue;
        const bool open = phase != s.frame;
        if (kind == 0) {  // an anemone, which closes now and then
            p.rect(x + 1, y, 3, 3, teal4);
            open ? p.rect(x, y + 1, 5, 1, teal5) : p.rect(x + 2, y + 1, 1, 1, teal5);
        } else if (kind == 1) {
            p.rect(x, y, 2, 2, violet4);
        } else if (!open) {
            p.rect(x, y, 6, 1, blue5);
        }
    }
    return p;
}

// Deep water with a drowned town at its ground, and weeds that move.
Picture sea_bed(const Sprite& s) {
    constexpr double light[] = {0.85, 0.75, 0.66, 0.57, 0.49, 0.42, 0.36, 0.3};
    Picture p = painted(s, [&](int x, int y) {  // the light falls slanted, and gets lost on its way down
        const double ray = maths::sin((x + y * 0.4) * 0.041) + maths::sin((x + y * 0.4) * 0.017 + 2);
        return dim(blue2, light[std::clamp(int(8.0 * y / s.height + 0.3 * maths::sin(x * 0.02) - 0.7 * ray), 0, 7)]);
    });
    // The town, in three rows: domes, gables, broken towers and arcades, the nearest one the darkest.
    for (int row = 0; row < 3; ++row) {
        const Colour stone = dim(blue2, 0.3 - 0.09 * row), edge = dim(blue4, 0.34 - 0.06 * row);
        for (int i = 0, x = -20 * row; x < s.width; ++i) {
            const int kind = lot(i, row, 5), wide = 18 + lot(i, row + 3, 22) + 6 * row,
                      top = 198 + 30 * row - lot(i, row + 6, kind == 3 ? 54 : 26);
            for (int u = 0; u < wide; ++u) {
                const double side = std::fabs(2.0 * u / (wide - 1) - 1);
                const int up = kind == 0   ? int(wide * 0.5 * std::sqrt(1 - side * side))
                               : kind == 1 ? int(wide * 0.34 * (1 - side))
                               : kind == 3 ? lot(u / 4, i, 9)
                                           : 0;
                p.rect(x + u, top - up, 1, s.height, stone);
                p.rect(x + u, top - up, 1, 1, edge);
            }
            if (kind == 2 || kind == 4)
                for (int u = 4; u + 6 < wide; u += 9)
                    for (int v = 0; v < 16; ++v)
                        p.rect(x + u + (v == 0), top + 6 + v, v == 0 ? 4 : 6, 1, dim(blue2, 0.42));
            x += wide + lot(i, row + 9, 14);
        }
    }
    for (int i = 0; i < 40; ++i) {
        const int x = lot(i, 7, s.width), high = 20 + lot(i, 8, 74);
        for (int j = 0; j < high; ++j) {
            const int lean = int(j * 0.1 * s.wave(i + j * 0.08));
            p.rect(x + lean, s.height - 64 - j, 2, 1, j > high - 5 ? teal2 : dim(teal2, 0.6));
        }
        p.rect(x, s.height - 64, 2, 64, dim(teal2, 0.6));
    }
    return p;
}

// ---- The phantom realm ----

// A town's floor drawing, shown again in the phantom realm in other colours and with gaps.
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
                  gone(x + 40, y + 60, 1.3) || c == veil(night1) ? clear  // it throws no shadow
                  : light > 3                                    ? veil(steel4)
                  : light > 2                                    ? veil(violet3)
                                                                 : veil(violet2));
        }
    return p;
}

// A far town that hangs upside down. In each frame other windows are lit.
Picture hanging_town(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {  // the ground from which the houses hang
        const double in = std::min(x, s.width - x) / (s.width * 0.5);
        const int high = int(16 * std::sqrt(in) + 4 * maths::sin(x * 0.07) * in);
        p.rect(x, 26 - high, 1, high, night3);
        p.rect(x, 26 - high, 1, 1, violet2);
    }
    int number = 0;
    for (int x = 14; x < s.width - 40; ++number) {
        const int wide = 14 + lot(number, 1, 16), high = 18 + lot(number, 2, s.height - 76), gable = wide / 2;
        const bool dome = lot(number, 3, 4) == 0;
        p.rect(x, 26, wide, high, night3);
        p.rect(x, 26, 1, high, violet2);
        for (int j = 0; j < gable; ++j) {
            const int in = dome ? int(gable - std::sqrt(double(gable * gable - j * j))) : j;
            p.rect(x - 1 + in, 26 + high + j, wide + 2 - 2 * in, 1, night3);
            p.dot(x - 1 + in, 26 + high + j, violet2);
        }
        for (int y = 32; y < 20 + high; y += 9)
            for (int i = 4; i < wide - 4; i += 7)
                p.rect(x + i, y, 3, 4, lot(number * 9 + i, y, 9 * s.frames) == s.frame ? gold3 : night1);
        x += wide + 2 + lot(number, 4, 9);
    }
    return p;
}

// Footprints that appear one after the other and fade, though nobody walks there.
Picture steps_of_nobody(const Sprite& s) {
    Picture p(s.width, s.height);
    const int steps = s.frames - 6;
    for (int i = 0; i < steps; ++i) {
        const int ago = s.frame - i;
        if (ago < 0 || ago > 6) continue;
        const int x = 6 + i * (s.width - 16) / steps, y = s.height / 2 - 5 + i % 2 * 8 + int(3 * maths::sin(i * 0.5));
        const Colour c = ago < 2 ? violet5 : ago < 4 ? violet3 : glass(violet3);
        p.rect(x, y + 1, 5, 2, c);
        p.rect(x + 1, y, 3, 4, c);
        p.rect(x - 3, y + 1, 2, 2, c);
    }
    return p;
}

// A game of hopscotch on the ground: seven squares, and a pebble on the last one.
Picture hopscotch(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int squares[][2] = {{10, 31}, {10, 23}, {5, 15}, {15, 15}, {10, 7}, {5, -1}, {15, -1}};
    for (const auto& [x, y] : squares) {
        p.rect(x, y + 1, 11, 9, violet3);
        p.rect(x + 1, y + 2, 9, 7, steel4);
    }
    p.rect(19, 3, 3, 2, red4);
    return p;
}

const Family shore({
    {"prop_floor_town_rose_phantom", echo},
    {"prop_floor_sea_bones", sea_bones},
    {"prop_floor_steps_of_nobody", steps_of_nobody},
    {"spr_interact_Phantom_markings", hopscotch},
    {"prop_far_hanging_town*", hanging_town},
    {"prop_floor_tide_pools", tide_pools},
    {"prop_sea_bed", sea_bed},
});
}
