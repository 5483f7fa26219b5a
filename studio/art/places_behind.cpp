// What lies behind the walls of a room: more of the same building, or the rock round a cave. It is seen from the front,
// while people walk on what is seen from above, so nobody takes it for ground.
#include <algorithm>
#include <cmath>

#include "places_kit.h"
#include "runtime/maths.h"
#include "stages.h"

Surface behind(Surface place) {
    return [=](Cloth& c) {
        place(c);
        for (Colour& pixel : c.picture.pixels) pixel = far_off(pixel);
    };
}

namespace {
// Something round, lit from the upper left: a column, a pipe, a tank.
void upright(Cloth& c, int x, int y, int wide, int high, Tones t) {
    c.bar(x, y, wide, high, t.base);
    c.bar(x + wide / 6, y, std::max(1, wide / 6), high, t.light);
    c.bar(x + wide - wide / 3, y, wide / 3, high, t.dark);
}
void lying(Cloth& c, int x, int y, int wide, int high, Tones t) {
    c.bar(x, y, wide, high, t.base);
    c.bar(x, y + high / 6, wide, std::max(1, high / 6), t.light);
    c.bar(x, y + high - high / 3, wide, high / 3, t.dark);
}
// An opening below a round arch, `half` px wide to each side. It ends above the row `foot`.
void vault(Cloth& c, int middle, int top, int half, int foot, Colour inside) {
    for (int y = top; y < foot; ++y) {
        const int up = std::max(0, top + half - y), wide = int(std::sqrt(double(half * half - up * up)));
        c.bar(middle - wide, y, 2 * wide, 1, inside);
    }
}
void masonry(Cloth& c, int top, int foot, int wide, int high, Colour joint) {
    for (int y = top, row = 0; y < foot; y += high, ++row) {
        c.bar(0, y, c.width(), 1, joint);
        for (int x = row % 2 * wide / 2; x < c.width(); x += wide) c.bar(x, y, 1, std::min(high, foot - y), joint);
    }
}
}

// Drowned halls, one above the other: arches on columns, more of them further back, and water on the floor.
Surface arcades(Tones stone, Colour plant) {
    return [=](Cloth& c) {
        constexpr int bay = 64, sill = 98;
        const Key key{{'b', stone.base}, {'d', stone.dark}, {'l', stone.light}};
        c.fill(stone.base);
        masonry(c, 12, sill, 26, 11, stone.dark);
        for (int left = 0; left < c.width(); left += bay) {
            vault(c, left + 38, 17, 27, sill, stone.light);
            vault(c, left + 38, 19, 25, sill, stone.dark);
            for (int i = 0; i < 4; ++i) {
                vault(c, left + 20 + 12 * i, 46, 5, sill, stone.base);
                vault(c, left + 20 + 12 * i, 48, 4, sill, night1);
            }
        }
        c.art(94, 52,  // a statue in one of the halls
              "   ll\n  lbbd\n  lbbd\n  lbbd\n   bd\n lllbbdd\nllbbbbbdd\nlbbbbbbbd\nlbbbbbbbd\nlbbbbbbbd\nlbdbbbdbd\n"
              "lbdbbbdbd\nlbdbbbdbd\nlbdlbbdbd\nlbdlbbdbd\n bdlbbdb\n  lbbbd\n  lbbbd\n  lbbbd\n  lbbbbd\n  lbbbbd\n"
              " lbbbbbd\n lbbbbbd\n lbdbbbd\n lbdbbbd\n lbdbdbd\n lbdbdbd\nlbbdbdbbd\nlbbdbdbbd\nlbbdbdbbd\nlllllllll",
              key);
        upright(c, 94, 83, 9, sill - 83, stone);
        for (int left = 0; left < c.width(); left += bay) {
            c.bar(left - 2, 36, 16, 4, stone.light);
            c.bar(left - 1, 40, 14, 1, stone.dark);
            upright(c, left, 41, 12, sill - 41, stone);
            if (left == 3 * bay) {  // this column has broken
                c.bar(left - 1, 48, 14, 26, stone.dark);
                c.art(left, 71, "ll\nlbb   l\nlbbbdllbd", key);
                c.art(left, 48, "lbbbbbdddddd\n lbb dddddd\n  b   ddd", key);
            }
            c.bar(left - 2, sill - 5, 16, 5, stone.base);
            c.bar(left - 2, sill - 5, 16, 1, stone.light);
        }
        c.bar(0, 0, c.width(), 12, stone.base);
        c.bar(0, 0, c.width(), 2, stone.light);
        for (int x = 0; x < c.width(); x += 8) c.bar(x, 6, 4, 4, stone.dark);
        c.bar(0, 11, c.width(), 1, stone.dark);

        c.bar(0, sill, c.width(), c.height() - sill, stone.base);
        for (int left = 0; left < c.width(); left += bay)
            for (int y = 0; y < 24; y += 2) c.bar(left + 12 + y % 3, sill + 1 + y, 50 - y, 1, stone.dark);
        c.strew(
            16,
            [&](int x, int y) {
                if (y > sill + 1 && y < c.height() - 3) c.bar(x, y, 5 + c.dice.pick(12), 1, stone.light);
            },
            8);
        for (const int x : {40, 46, 104, 170, 176, 222})
            for (int y = 12; y < 34 + x % 23; ++y)
                c.bar(x + int(1.5 * maths::sin(y * 0.3 + x)), y, 2 - (y > 26), 1, plant);
    };
}

// Storeys full of machines. Between them run catwalks and pipes.
Surface works(Tones steel, Tones pipe, Colour lamp) {
    return [=](Cloth& c) {
        constexpr int storey = 64;
        const Tones dull{lighter(steel.base, -1), lighter(steel.dark, -1), steel.base};
        const auto tank = [&](int x, int foot, int wide, int high) {
            upright(c, x, foot - high, wide, high, steel);
            c.bar(x + 2, foot - high - 2, wide - 4, 2, steel.light);
            c.bar(x, foot - high, 2, 1, dull.dark);
            c.bar(x + wide - 2, foot - high, 2, 1, dull.dark);
            for (int y = foot - high + 8; y < foot - 4; y += 14) c.bar(x, y, wide, 1, steel.dark);
            c.bar(x + wide / 2 - 2, foot - high / 2 - 6, 5, 12, dull.dark);
            c.bar(x + wide / 2 - 1, foot - high / 2, 3, 5, lamp);
            c.bar(x + 2, foot, 3, 4, dull.dark);
            c.bar(x + wide - 5, foot, 3, 4, dull.dark);
        };
        const auto fan = [&](int x0, int y0, int size) {
            for (int y = -size; y <= size; ++y)
                for (int x = -size; x <= size; ++x) {
                    const double out = std::hypot(x, y) / size, turn = maths::atan2(y, x) / (2 * pi) + out * 0.16 + 1;
                    if (out <= 1)
                        c.dot(x0 + x, y0 + y,
                              out > 0.86                      ? (x + y < 0 ? steel.light : steel.base)
                              : out < 0.2                     ? steel.base
                              : std::fmod(turn * 5, 1) < 0.45 ? steel.dark
                                                              : night1);
                }
        };
        const auto cabinet = [&](int x, int foot, int wide, int high) {
            c.bar(x, foot - high, wide, high, steel.base);
            c.bar(x, foot - high, wide, 1, steel.light);
            c.bar(x, foot - high, 1, high, steel.light);
            for (int i = 12; i < wide; i += 12) c.bar(x + i, foot - high + 1, 1, high - 1, steel.dark);
            for (int i = 0; i + 12 <= wide; i += 12) {
                for (int j = 4; j < 10; j += 3)
                    for (int k = 3; k < 9; k += 2)
                        c.dot(x + i + k, foot - high + j, c.dice.pick(3) ? steel.dark : lamp);
                c.bar(x + i + 3, foot - 9, 6, 1, steel.dark);
                c.bar(x + i + 3, foot - 7, 6, 1, steel.dark);
            }
        };
        c.fill(dull.dark);
        for (int x = 0; x < c.width(); x += 32) {
            c.bar(x, 0, 1, c.height(), night2);
            c.bar(x + 1, 0, 1, c.height(), dull.base);
        }
        for (int top = 0; top < c.height(); top += storey) {
            const int foot = top + storey;
            if (top == 0) {
                tank(8, foot - 4, 30, 36);
                fan(66, top + 36, 15);
                cabinet(92, foot, 48, 30);
                tank(152, foot - 4, 22, 28);
                tank(178, foot - 4, 22, 28);
                for (const int x : {214, 222, 230}) upright(c, x, top + 8, 5, storey - 8, pipe);
            } else {
                cabinet(6, foot, 36, 34);
                for (int x = 52; x < 62; x += 9) c.bar(x, top + 6, 2, storey - 6, steel.base);
                for (int y = top + 8; y < foot; y += 6) c.bar(52, y, 11, 1, steel.base);
                lying(c, 76, foot - 30, 74, 24, steel);
                for (int x = 84; x < 150; x += 16) c.bar(x, foot - 30, 2, 24, steel.dark);
                c.bar(86, foot - 6, 8, 6, dull.base);
                c.bar(132, foot - 6, 8, 6, dull.base);
                fan(176, top + 36, 15);
                tank(206, foot - 4, 36, 40);
            }
            lying(c, 0, top + 13, c.width(), 6, pipe);
            for (int x = 20 + top / 2; x < c.width(); x += 64) c.bar(x, top + 12, 4, 8, pipe.base);
            // the catwalk above, with its rail, and lamps below it
            c.bar(0, top, c.width(), 5, steel.base);
            c.bar(0, top, c.width(), 1, steel.light);
            c.bar(0, top + 5, c.width(), 2, night1);
            for (int x = 0; x < c.width(); x += 16) c.bar(x, top - 9, 1, 9, steel.light);
            c.bar(0, top - 9, c.width(), 1, steel.light);
            for (int x = 40 + top; x < c.width() + top; x += 128) {
                c.bar(x - 3, top + 5, 7, 2, steel.dark);
                c.bar(x - 2, top + 7, 5, 1, lamp);
            }
        }
    };
}

// Rock in layers. Further caves open in it, with water and crystals.
Surface strata(Tones rock, Colour vein, Colour water) {
    return [=](Cloth& c) {
        const double across = 2 * pi / c.width();
        const struct {
            int top;
            Colour colour;
        } layers[] = {{0, rock.base},  {22, rock.dark}, {34, vein},       {52, rock.base}, {60, rock.dark},
                      {84, rock.base}, {102, vein},     {110, rock.dark}, {128, clear}};
        for (int x = 0; x < c.width(); ++x) {
            const double u = x * across;
            const int bend = int(6 * maths::sin(u + 1) + 3 * maths::sin(3 * u) + 1.4 * maths::sin(13 * u) + 10);
            for (int i = 0; layers[i].colour != clear; ++i) {
                const auto& [top, colour] = layers[i];
                const int high = layers[i + 1].top - top;
                c.bar(x, top + bend, 1, high, colour);
                c.bar(x, top + bend, 1, 1, lighter(colour));
                c.bar(x, top + bend + high - 1, 1, 1, lighter(rock.dark, -1));
                if (high > 14 && (x * 7 + i * 40) % 97 < 70) c.dot(x, top + bend + high / 2 + x / 31 % 3, rock.dark);
                if (high < 14 && (x + 5 * i) % 19 == 0) c.bar(x, top + bend + 1, 1, high - 2, lighter(rock.dark, -1));
            }
        }
        const Key key{{'l', lighter(rock.base)}, {'b', rock.base}, {'d', lighter(rock.dark, -1)}};
        c.strew(
            32,
            [&](int x, int y) {
                switch (c.dice.pick(4)) {
                    case 0: return c.art(x, y, "  llll\n lbbbbbd\nlbbbbbbbd\n bbbbbbd\n  ddddd", key);
                    case 1: return c.art(x, y, " lll\nlbbbd\n bbbd\n  dd", key);
                    case 2: return c.art(x, y, "d\n d\n dd\n   d\n   dd\n     d", key);
                    default: return c.art(x, y, " dd  lll\n   lbbbbd\n    dddd", key);
                }
            },
            6);
        const auto cave = [&](int x0, int y0, int wide, int high) {
            const Key crystal{{'c', water}, {'h', lighter(water)}, {'s', lighter(water, -1)}};
            for (int x = -wide; x <= wide; ++x) {
                const double side = double(x) / wide, round = std::sqrt(1 - side * side);
                const int tooth = std::max(0, 5 - std::abs((x + 2 * wide) % 17 - 8)) * (1 + (x + 2 * wide) / 17 % 3);
                const int top = -int(high * round * (0.85 + 0.15 * maths::sin(x * 0.3))) + int(tooth * round),
                          foot = int(high * 0.5 * round + 1.5 * maths::sin(x * 0.5));
                if (top >= foot) continue;
                c.bar(x0 + x, y0 + top, 1, foot - top, night1);
                c.dot(x0 + x, y0 + top - 1, lighter(rock.dark, -1));
                c.dot(x0 + x, y0 + foot, lighter(rock.base));
                if (std::abs(x) < wide * 3 / 4 && foot > 4) c.bar(x0 + x, y0 + 4, 1, foot - 4, lighter(water, -2));
                if (std::abs(x) < wide / 2 && (x + wide) % 16 < 7 && foot > 6)
                    c.dot(x0 + x, y0 + 5 + (x + wide) / 16 % 2 * 2, water);
            }
            c.art(x0 + wide / 2 - 8, y0 - 7,
                  "   h\n   hc\n   hcs  h\nh  hcs hc\nhc hcs hcs\nhcshcs hcs\n cshcshcss\n cshcshcs\n  shcshs",
                  crystal);
        };
        cave(70, 34, 44, 20);
        cave(196, 92, 30, 14);
    };
}

Colour dust(int x, int y) {
    const double u = x * 2 * pi / 256, v = y * 2 * pi / 128;
    const double thick = maths::sin(v - u + 1.4 * maths::sin(u + 0.6) + 0.5 * maths::sin(2 * u - 2 * v)) +
                         0.3 * maths::sin(3 * u + 2 * v) + 0.16 * maths::sin(7 * u - 5 * v) +
                         0.1 * maths::sin(13 * u + 9 * v);
    return far_off(thick > 1 ? violet2 : thick > 0.65 ? violet1 : thick > 0.2 ? blue1 : thick > -0.5 ? night2 : night1);
}
Surface space() {
    return [](Cloth& c) {
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) c.dot(x, y, dust(x, y));
        c.strew(
            13, [&](int x, int y) { c.dot(x, y, c.dice.pick(3) ? night4 : night5); }, 7);
        c.strew(
            26, [&](int x, int y) { c.dot(x, y, steel1); }, 7);
        c.strew(
            44,
            [&](int x, int y) {
                c.bar(x - 1, y, 3, 1, night5);
                c.bar(x, y - 1, 1, 3, night5);
                c.dot(x, y, steel5);
            },
            8);
    };
}

// The roof of the house, of which one part was lifted off so that one can look in.
Surface shingles(Tones t) {
    return [=](Cloth& c) {
        constexpr int wide = 10, high = 8;
        c.fill(night2);
        for (int y = 0; y < c.height(); y += high)
            for (int x = y / high % 2 * wide / 2; x < c.width(); x += wide) {
                c.bar(x, y, wide - 1, high - 2, t.dark);
                if (!c.dice.pick(4)) c.bar(x + 1, y + high - 2, wide - 3, 1, t.base);
            }
        const Key key{{'k', night1}, {'d', t.dark}, {'b', t.base}, {'l', t.light}};
        c.art(44, 30,  // a chimney
              "lllllllllllllll\nbbbbbbbbbbbbbbd\nbkkkkkkkkkkkkbd\nbbbbbbbbbbbbbbd\n ddddddddddddd\n bbbbdbbbbdbbd\n"
              " bbbbdbbbbdbbd\n ddddddddddddd\n bbdbbbbdbbbbd\n bbdbbbbdbbbbd\n ddddddddddddd\n bbbbdbbbbdbbd\n"
              " bbbbdbbbbdbbd\n ddddddddddddd\n bbdbbbbdbbbbd\n bbdbbbbdbbbbd\nkkkkkkkkkkkkkkkk",
              key);
        c.bar(180, 86, 25, 21, t.light);  // a window in the roof
        c.bar(181, 88, 23, 18, night1);
        for (const int x : {182, 193}) c.bar(x, 89, 10, 16, blue1);
        for (int i = 0; i < 9; ++i) c.bar(184 + i, 103 - i, 3, 1, blue2);
        c.bar(179, 107, 28, 1, night1);
    };
}

// ---- Buildings, as large pictures of their own ----
namespace {
// Whether this part of a building, 120 px wide, has no windows.
bool blind(int x, int storey) { return lot(x / 120, storey, 4) == 0; }

constexpr int office_wide = 20, office_high = 58;  // px, of a part of the tower with one window
// The tower of the headquarters: windows, a few of them lit, and shafts with pipes.
void offices(Cloth& c) {
    const Tones metal{night5, night4, steel1};
    c.fill(night4);
    for (int y = 0, k = 0; y < c.height(); y += office_high, ++k) {
        for (int x = 0; x < c.width(); x += office_wide) {
            if (blind(x, k)) {
                if (x % 120 == 0)
                    for (int i = 0; i < 5; ++i)
                        upright(c, x + 12 + i * 20 + i % 2 * 5, y, i % 3 ? 5 : 12, office_high, metal);
                continue;
            }
            const bool lit = lot(lot(x / office_wide, k, 997), k, 11) == 0,
                       blinds = lot(x / office_wide, k + 50, 4) == 0;
            c.bar(x + 4, y + 13, 13, 32, night5);
            c.bar(x + 5, y + 14, 11, 30, lit ? violet3 : night2);
            c.bar(x + 5, y + 14, 11, blinds ? 14 : 3, lit ? violet2 : night1);
            if (!lit)
                for (int i = 0; i < 9; ++i) c.bar(x + 6 + i, y + 36 - i, 1, 5, blue1);
            if (lit)
                c.art(x + 7, y + 33, "  aa\n  aa\n aaaa\naaaaaa\naaaaaa\naaaaaa\n aaaa\n aaaa\n aaaa\n aaaa\n aaaa",
                      {{'a', violet1}});
            c.bar(x + 10, y + 14, 1, 30, night5);
            c.bar(x + 3, y + 45, 15, 2, steel1);
        }
        c.bar(0, y, c.width(), 5, night5);
        c.bar(0, y, c.width(), 1, steel2);
        c.bar(0, y + 5, c.width(), 2, night2);
    }
    for (int x = 0; x < c.width(); x += 120) upright(c, x, 0, 4, c.height(), metal);
}
// The tower's windows during the alarm: a red light runs through them, floor by floor.
Picture tower_alarm(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const int k = y / office_high, i = x % office_wide, j = y % office_high;
        if (blind(x, k) || i < 5 || i == 10 || i > 15 || j < 14 || j > 43) return clear;
        const int ago = (s.frame + k * 2 + lot(x / 120, k, 3)) % s.frames;
        return ago == 0 ? dim(red3, 0.6) : ago == 1 ? dim(red3, 0.3) : clear;
    });
}

// The prison: storeys of cells behind galleries, with stairs between them.
void cells(Cloth& c) {
    constexpr int apart = 30, storey = 44;
    c.fill(night4);
    for (int y = 0, k = 0; y < c.height(); y += storey, ++k) {
        for (int x = 0; x < c.width(); x += apart) {
            if (blind(x, k)) {
                for (int i = 0; i < apart; i += 3) {
                    const int step = (x % 120 + i) * (storey - 4) / 120;
                    c.bar(x + i, y + 4 + step, 3, storey - step - 4, night3);
                    c.bar(x + i, y + 4 + step, 3, 2, steel1);
                    c.bar(x + i, y - 6 + step, 3, 1, night5);
                }
                continue;
            }
            const bool lit = lot(lot(x / apart, k, 997), k, 9) == 0;
            c.bar(x + 6, y + 12, 18, 28, night5);
            c.bar(x + 7, y + 13, 16, 27, lit ? gold2 : night2);
            if (lit)
                c.art(x + 11, y + 22,
                      "  aaa\n  aaa\n  aaa\n aaaaa\naaaaaaa\naaaaaaa\naaaaaaa\n aaaaa\n aaaaa\n aaaaa\n aaaaa\n "
                      "aaaaa\n aaaaa\n aa aa\n aa aa\n aa aa\n aa aa\n aa aa",
                      {{'a', earth1}});
            for (int i = 9; i < 23; i += 4) c.bar(x + i, y + 13, 1, 27, lit ? earth1 : night5);
            c.bar(x + 7, y + 24, 16, 1, lit ? earth1 : night5);
            c.bar(x + 26, y + 22, 2, 3, lit ? gold4 : red2);
        }
        c.bar(0, y, c.width(), 4, night5);
        c.bar(0, y, c.width(), 1, steel2);
        c.bar(0, y + 4, c.width(), 2, night2);
        for (int x = 0; x < c.width(); x += 10) c.bar(x, y - 8, 1, 8, steel1);
        c.bar(0, y - 8, c.width(), 1, steel1);
    }
}

// More vaults of the sewer.
void vaults(Cloth& c) {
    constexpr int wide = 134, high = 94;
    c.fill(earth2);
    masonry(c, 0, c.height(), 18, 9, earth1);
    for (int y = 0, row = 0; y < c.height(); y += high, ++row)
        for (int x = wide / 2 + row % 2 * wide / 2; x < c.width() + wide / 2; x += wide) {
            vault(c, x, y + 8, 60, y + high, earth3);
            vault(c, x, y + 9, 59, y + high, earth1);
            vault(c, x, y + 13, 55, y + high, teal1);
            vault(c, x, y + 34, 34, y + high, night4);
            vault(c, x, y + 36, 32, y + high, night2);
            c.bar(x - 55, y + 80, 110, 14, green1);
            for (int i = 0; i < 9; ++i)
                c.bar({x - 50 + c.dice.pick(84), y + 82 + c.dice.pick(11), 6 + c.dice.pick(12), 1,
                       i % 3 ? green2 : green3});
            c.bar(x - 55, y + 77, 110, 3, earth2);
            c.bar(x - 55, y + 77, 110, 1, earth3);
        }
}

// The freighter's hold: shelves full of containers, crates and barrels, and cranes between them.
void hold(Cloth& c) {
    constexpr int bay = 100, storey = 104, post = 8;  // px
    constexpr Colour paints[] = {blue3, red3, green3, gold3, steel2, violet3};
    const Tones steel{steel2, steel1, steel3};
    c.fill(night4);
    for (int x = 0; x < c.width(); x += 20) c.bar(x, 0, 2, c.height(), night3);
    for (int y = 0, k = 0; y < c.height(); y += storey, ++k) {
        const int foot = y + storey - 10;
        for (int x = post, i = 0; x < c.width(); x += bay, ++i) {
            const int load = lot(i, k, 5), wide = bay - post;
            if (load < 3) {  // a container, with ribs and a label
                const Colour paint = paints[lot(i, k + 9, 6)];
                const int high = 54 + 8 * load;
                c.bar(x + 4, foot - high, wide - 8, high, paint);
                for (int u = 10; u < wide - 8; u += 7) c.bar(x + u, foot - high + 5, 2, high - 10, lighter(paint, -1));
                c.bar(x + 4, foot - high, wide - 8, 2, lighter(paint));
                c.bar(x + 4, foot - 4, wide - 8, 4, lighter(paint, -2));
                c.bar(x + wide - 34, foot - high + 12, 20, 12, steel4);
                c.bar(x + wide - 31, foot - high + 16, 14, 1, steel1);
                c.bar(x + wide - 31, foot - high + 19, 9, 1, steel1);
            } else if (load == 3) {  // crates
                for (int row = 0; row < 3; ++row)
                    for (int u = 6 + 7 * row; u + 24 < wide - 3 * row; u += 27) {
                        const int top = foot - 22 * (row + 1);
                        c.bar(x + u, top, 25, 21, earth4);
                        c.bar(x + u, top, 25, 2, earth5);
                        c.bar(x + u, top + 10, 25, 2, earth3);
                        c.bar(x + u + 11, top + 2, 2, 19, earth3);
                    }
            } else {  // barrels
                for (int u = 6; u + 18 < wide; u += 21) {
                    upright(c, x + u, foot - 38, 18, 38, {gold3, gold2, gold4});
                    for (const int band : {30, 12}) c.bar(x + u, foot - band, 18, 2, gold1);
                }
            }
        }
        c.bar(0, foot, c.width(), 10, steel.base);
        c.bar(0, foot, c.width(), 2, steel.light);
        c.bar(0, foot + 8, c.width(), 2, steel.dark);
        for (int x = 0; x < c.width(); x += bay) {
            upright(c, x, y, post, storey, steel);
            for (int v = 6; v < storey - 12; v += 9) c.bar(x + 3, y + v, 2, 3, night2);
            c.bar(x + bay / 2, foot + 10, 10, 2, gold5);  // a lamp below the next shelf
        }
    }
    for (const int x : {230, 630}) {  // cranes
        c.bar(x, 0, 3, 190, steel4);
        c.bar(x - 9, 186, 21, 8, gold3);
        c.bar(x - 9, 186, 21, 2, gold4);
        c.art(x - 4, 194, "  www\n    ww\n     ww\n     ww\nww  www\n wwwww", {{'w', steel4}});
    }
}

Family::Row seen_behind(const char* sprite, void (*paint)(Cloth&)) {
    return {sprite, [=](const Sprite& s) {
                Cloth c(s.width, s.height, s.name, false);
                behind(paint)(c);
                return c.picture;
            }};
}
const Family buildings({seen_behind("prop_floor_behind_offices", offices),
                        seen_behind("prop_floor_behind_cells", cells),
                        seen_behind("prop_floor_behind_vaults", vaults),
                        seen_behind("rm_cargohold_bg", hold),
                        {"prop_floor_tower_alarm", tower_alarm}});
}
