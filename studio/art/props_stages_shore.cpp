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

// The ground of the sea, far below: streets, roofs, and weeds that move in the water.
Picture sea_bed(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        const int far = int(24 + 9 * maths::sin(x * 0.017) + 4 * maths::sin(x * 0.06)),
                  near = int(62 + 10 * maths::sin(x * 0.013 + 2) + 3 * maths::sin(x * 0.09));
        p.rect(x, far, 1, s.height - far, night4);
        p.rect(x, far, 1, 1, blue2);
        p.rect(x, near, 1, s.height - near, night3);
        p.rect(x, near, 1, 1, night5);
    }
    for (int i = 0; i < 11; ++i) {
        const int x = 14 + i * 58 + lot(i, 1, 20), wide = 22 + lot(i, 2, 18), high = 12 + lot(i, 3, 14),
                  foot = 44 + lot(i, 4, 12);
        p.rect(x, foot - high, wide, high + 8, night2);
        p.rect(x, foot - high, wide, 1, blue3);
        for (int j = 0; j < wide / 2; ++j) p.rect(x + j, foot - high - j / 2, wide - 2 * j, 1, j ? night2 : blue3);
        for (int j = 4; j < wide - 5; j += 8) p.rect(x + j, foot - high + 4, 4, 5, night1);
    }
    for (int i = 0; i < 34; ++i) {
        const int x = lot(i, 7, s.width), high = 14 + lot(i, 8, 26);
        for (int j = 0; j < high; ++j) {
            const int lean = int(j * 0.12 * s.wave(i + j * 0.12));
            p.rect(x + lean, s.height - j, 2, 1, j > high - 4 ? teal3 : teal2);
        }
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
                  gone(x + 40, y + 60, 1.3) ? clear
                  : light > 3               ? veil(steel4)
                  : light > 2               ? veil(violet3)
                                            : glass(violet2));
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

const Family shore("stages of the shore", {
                                              {"prop_floor_town_rose_phantom", echo},
                                              {"prop_floor_sea_bones", sea_bones},
                                              {"prop_floor_steps_of_nobody", steps_of_nobody},
                                              {"spr_interact_Phantom_markings", hopscotch},
                                              {"prop_far_hanging_town*", hanging_town},
                                              {"prop_floor_tide_pools", tide_pools},
                                              {"prop_sea_bed", sea_bed},
                                          });
}
