// Surfaces of walls: stone, plaster, boards, windows, shelves, and what grows or hangs on them.
#include <algorithm>

#include "places_kit.h"
#include "runtime/maths.h"

Surface boulders(Tones t, Colour outline) {
    return [=](Cloth& c) {
        const Colour deep = lighter(t.dark, -1);
        c.fill(deep);
        c.bar(0, 0, c.width(), 1, t.light);
        const int courses = 2;
        for (int course = 0; course < courses; ++course) {
            const int top = 1 + course * 14, foot = course + 1 == courses ? 29 : top + 13;
            const int count = course ? 17 : 15;
            std::vector<int> joints;
            for (int i = 0; i < count; ++i) joints.push_back(i * c.width() / count + c.dice.pick(7));
            for (int i = 0; i < count; ++i) {
                const int left = joints[std::size_t(i)],
                          right = i + 1 < count ? joints[std::size_t(i + 1)] : joints[0] + c.width();
                const int wide = right - left - 1, up = course ? c.dice.pick(4) - 2 : 0,
                          low = foot - (course ? 0 : c.dice.pick(3));
                const int y = top + up, high = low - y;
                c.bar(left, y, wide, high, t.base);
                c.bar(left + wide - 2, y, 2, high, t.dark);
                c.bar(left, y + high - 1, wide, 1, t.dark);
                if (c.dice.pick(10) < 7) {
                    c.bar(left, y, std::max(3, wide * (4 + c.dice.pick(4)) / 10), 1, t.light);
                    c.bar(left, y, 1, high * 7 / 10, t.light);
                }
                c.bar(left - 1, y, 1, high, deep);
                c.bar(left, y - 1, course ? wide : 0, 1, deep);
            }
        }
        c.bar(0, 29, c.width(), 1, t.dark);
        c.bar(0, 30, c.width(), 1, deep);
        c.bar(0, 31, c.width(), 1, outline);
    };
}

// Bare rock: leaning pillars, each with a lit and a shaded side, and broken stones at their foot.
Surface crags(Tones t, Colour outline) {
    return [=](Cloth& c) {
        const Colour deep = lighter(t.dark, -1);
        c.fill(t.dark);
        // A block with a sloping top. Its ridge parts the lit side from the shaded one.
        const auto block = [&](int x, int top, int foot, int wide, int lean) {
            const int ridge = wide * (40 + c.dice.pick(30)) / 100, fall = 1 + c.dice.pick(3);
            const int long_light = 5 + c.dice.pick(12);
            for (int y = top; y < foot; ++y) {
                const int from = x + (foot - y) * lean / 12, bend = (y - top) / 6;
                for (int i = 0; i < wide; ++i) {
                    const int cap = top + std::abs(i - ridge) / fall - (top ? 0 : 3);  // it slopes down from the ridge
                    if (y < cap) continue;
                    const bool lit = i < ridge + bend;
                    c.dot(from + i, y,
                          i == 0 || i == wide - 1                         ? deep
                          : y == cap && top > 0                           ? (lit ? t.light : t.base)
                          : i == ridge + bend - 1 && y < cap + long_light ? t.light
                          : lit                                           ? t.base
                          : i > wide - 3                                  ? t.dark
                                                                          : shady(t.base));
                }
            }
        };
        for (int x = 0; x < c.width();) {
            const int wide = 9 + c.dice.pick(9), lean = c.dice.pick(7) - 3;
            block(x, 0, 30, wide + 2, lean);
            if (c.dice.pick(2)) c.bar({x + 2 + c.dice.pick(3), 8 + c.dice.pick(9), 3 + c.dice.pick(4), 1, t.dark});
            x += wide;
        }
        for (int x = c.dice.pick(9); x < c.width(); x += 11 + c.dice.pick(17)) {
            const int high = 7 + c.dice.pick(10), wide = 8 + c.dice.pick(8);
            block(x, 30 - high, 30, wide, 0);
        }
        for (int x = 0; x < c.width(); ++x)  // the foot lies in the shade
            for (int y = 27 - x * 5 % 7 / 5; y < 30; ++y)
                if (c.at(x, y) != deep) c.dot(x, y, t.dark);
        c.bar(0, 0, c.width(), 1, t.light);
        c.bar(0, 30, c.width(), 1, deep);
        c.bar(0, 31, c.width(), 1, outline);
    };
}

Surface plaster(Tones wall, Tones base, Colour beam) {
    return [=](Cloth& c) {
        c.fill(wall.base);
        c.bar(0, 0, c.width(), 1, night1);
        c.bar(0, 1, c.width(), 2, wall.dark);
        c.bar(0, 3, c.width(), 1, wall.light);
        c.bar(0, 23, c.width(), 1, base.light);
        c.bar(0, 24, c.width(), 5, base.base);
        c.bar(0, 29, c.width(), 2, base.dark);
        c.bar(0, 31, c.width(), 1, night1);
        for (int x = 0; beam != clear && x < c.width(); x += 64) {
            c.bar(x, 1, 4, 30, beam);
            c.bar(x, 1, 1, 30, lighter(beam));
            c.bar(x + 3, 1, 1, 30, lighter(beam, -1));
        }
        for (int x = 9; x < c.width(); x += 14)
            if (x % 64 > 5) c.bar(x, 24, 1, 5, base.dark);
        c.strew(
            40,
            [&](int x, int y) {
                if (y > 6 && y < 20 && x % 64 > 6 && x % 64 < 56) c.bar(x, y, 4 + c.dice.pick(4), 1, wall.dark);
            },
            7);
    };
}

namespace {
// What all built walls have: the light line on top, and the two rows that stand on the floor.
void frame(Cloth& c, Tones t) {
    c.bar(0, 0, c.width(), 1, t.light);
    c.bar(0, 29, c.width(), 2, t.dark);
    c.bar(0, 31, c.width(), 1, night1);
}
}

Surface blocks(Tones t, int courses) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const int top = 2, foot = 29;
        for (int course = 0; course < courses; ++course) {
            const int y = top + course * (foot - top) / courses, high = top + (course + 1) * (foot - top) / courses - y;
            const int count = 13 - course % 2, offset = c.dice.pick(c.width());
            c.bar(0, y + high - 1, c.width(), 1, t.dark);
            for (int i = 0; i < count; ++i) {
                const int x = offset + i * c.width() / count + c.dice.pick(6);
                c.bar(x, y, 1, high, t.dark);
                c.bar(x + 1, y, 1, high - 1, t.light);
                c.bar(x + 1, y, 4 + c.dice.pick(12), 1, t.light);
            }
        }
        frame(c, t);
        c.bar(0, 1, c.width(), 1, t.light);
    };
}

Surface panels(Tones t, int wide, Colour strip, Colour strip_light) {
    return [=](Cloth& c) {
        c.fill(t.base);
        c.bar(0, 21, c.width(), 8, t.dark);
        for (int x = wide / 3; x < c.width(); x += wide) {
            c.bar(x, 2, 1, 26, lighter(t.dark, -1));
            c.bar(x + 1, 2, 1, 26, t.light);
        }
        frame(c, t);
        c.bar(0, 1, c.width(), 1, t.light);
        c.bar(0, 27, c.width(), 1, lighter(t.dark, -1));
        c.bar(0, 28, c.width(), 1, strip);
        c.bar(0, 29, c.width(), 1, strip_light);
        c.bar(0, 30, c.width(), 1, lighter(t.dark, -1));
    };
}

Surface boards(Tones t, int wide, Colour beam) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const int count = c.width() / wide;
        for (int i = 0; i < count; ++i) {
            const int x = i * c.width() / count;
            c.bar(x, 0, 1, 30, t.dark);
            c.bar(x + 1, 2, 1, 12 + c.dice.pick(14), t.light);
            if (c.dice.pick(3) == 0) c.bar({x + wide / 2, 5 + c.dice.pick(8), 1, 5 + c.dice.pick(8), t.dark});
        }
        frame(c, t);
        if (beam == clear) return;
        for (const int y : {1, 26}) {
            c.bar(0, y, c.width(), 3, beam);
            c.bar(0, y + 3, c.width(), 1, lighter(beam, -1));
        }
    };
}

Surface hanging(Colour plant) {
    return [=](Cloth& c) {
        c.bar(0, 0, c.width(), 1, lighter(plant));
        c.bar(0, 1, c.width(), 1, plant);
        for (int x = 0; x < c.width();) {
            const int wide = 2 + c.dice.pick(6), down = 1 + c.dice.pick(4);
            c.bar(x, 2, std::min(wide, c.width() - x), down, plant);
            c.bar(x, 2 + down, std::min(wide, c.width() - x), 1, lighter(plant, -1));
            x += wide;
        }
    };
}

// Calls `draw` for each place along a wall where something gathers.
static void heaps(Cloth& c, int gap, const std::function<void(int left, int wide)>& draw) {
    for (int x = 0; x < c.width();) {
        const int wide = 8 + c.dice.pick(26);
        draw(x, wide);
        x += wide + gap / 2 + c.dice.pick(gap);
    }
}

Surface tufts(Colour plant, int gap) {
    return [=](Cloth& c) {
        heaps(c, gap, [&](int left, int wide) {
            for (int i = 0; i < wide; ++i) {
                const double middle = maths::sin(pi * (i + 0.5) / wide);
                const int high = 1 + int(4 * middle) + c.dice.pick(4), foot = 9 + int(2 * middle);
                c.bar(left + i, foot - high, 1, high, c.dice.pick(3) ? plant : lighter(plant, -1));
                if (high > 4) c.dot(left + i, foot - high, lighter(plant));
                c.dot(left + i, foot, lighter(plant, -2));
            }
        });
    };
}

Surface rubble(Tones t, int gap) {
    return [=](Cloth& c) {
        heaps(c, gap, [&](int left, int wide) {
            for (int x = left; x < left + wide;) {
                const int size = 3 + c.dice.pick(6), high = 2 + size / 2, top = 8 - size / 2 + c.dice.pick(4);
                for (int j = 0; j < high; ++j) {
                    const int in = j == 0 ? size / 3 : j == 1 && size > 5 ? 1 : 0, across = size - 2 * in;
                    c.bar(x + in, top + j, across, 1, j == high - 1 ? t.dark : t.base);
                    if (j < 2) c.bar(x + in, top + j, across / 2, 1, t.light);
                    c.dot(x + in + across - 1, top + j, t.dark);
                }
                c.bar(x, top + high, size, 1, lighter(t.dark, -1));
                x += size + c.dice.pick(5) - 1;
            }
        });
    };
}

Surface timber(Colour wood, Colour metal, int every) {
    return [=](Cloth& c) {
        const Tones t = tones(wood);
        for (int x = 0; x < c.width(); x += every) {
            c.bar(x, 0, 7, 32, night1);
            c.bar(x + 1, 0, 5, 31, t.base);
            c.bar(x + 1, 0, 1, 31, t.light);
            c.bar(x + 5, 0, 1, 31, t.dark);
            if (metal != clear)
                for (const int y : {10, 24}) {
                    c.bar(x, y, 7, 3, metal);
                    c.bar(x, y, 7, 1, lighter(metal));
                    c.bar(x, y + 3, 7, 1, night1);
                }
        }
        c.bar(0, 0, c.width(), 6, night1);
        c.bar(0, 0, c.width(), 5, t.base);
        c.bar(0, 0, c.width(), 1, t.light);
        c.bar(0, 4, c.width(), 1, t.dark);
    };
}

Surface windows(Colour rim, Colour glass, Colour glow, int every, int wide) {
    return [=](Cloth& c) {
        for (int i = 0; i < c.width() / every; ++i) {
            const int x = i * every + (every - wide) / 2, y = 5, high = 15;
            c.bar(x, y, wide, high, rim);
            c.bar(x, y + high, wide, 1, lighter(rim, 2));
            c.bar(x + 2, y + 2, wide - 4, high - 3, glass);
            c.bar(x + 2, y + 2, wide - 4, 1, lighter(glass));
            for (int k = 0; k < 9; ++k)
                c.bar({x + 2 + c.dice.pick(wide - 4), y + 3 + c.dice.pick(high - 5), 1, 1, k < 7 ? night5 : steel5});
            for (int k = 0; k < high - 4; ++k) {
                c.bar(x + 20 - k, y + 3 + k, 2, 1, glow);
                c.dot(x + wide - 5 - k, y + 3 + k, glow);
            }
        }
    };
}

// A wall of a network: falling code. Its upper and lower half are alike, so that the lower half alone makes a low wall.
Surface curtain(Ramp r, bool lit) {
    return [=](Cloth& c) {
        const Colour line = code(r, 1), dim = code(r, 3), bright = code(r, 4), rim = code(r, 5);
        c.fill(code(r, 2));
        for (const int top : {0, 16}) {
            for (int x = 0; x < c.width(); x += 16) {
                c.bar(x, top, 1, 16, line);
                if (lit && x % 32) {
                    c.bar(x + 3, top + 4, 11, 8, night1);
                    for (int y = 5; y < 11; y += 2)
                        c.bar({x + 4, top + y, 3 + c.dice.pick(7), 1, c.dice.pick(2) ? bright : dim});
                } else {
                    for (int i = 0; i < 3; ++i)
                        c.bar({x + 3 + c.dice.pick(5) * 2, top + 4 + c.dice.pick(6), 2, 2 + c.dice.pick(4),
                               c.dice.pick(3) ? dim : bright});
                }
            }
            c.bar(0, top, c.width(), 1, rim);
            c.bar(0, top + 1, c.width(), 1, bright);
            c.bar(0, top + 14, c.width(), 1, rim);
            c.bar(0, top + 15, c.width(), 1, line);
        }
    };
}

// A wall with panels in the town's colour, and above them a shelf with jars, books and cups.
Surface shelves(Ramp town) {
    return [=](Cloth& c) {
        constexpr Colour goods[] = {green3, gold4, red4, teal4, steel4, gold4, violet4, blue4};
        for (int shelf = 0; shelf < 4; ++shelf) {
            const int x = shelf * 64 + 6, wide = 46;
            c.bar(x, 13, wide, 4, night1);
            c.bar(x + 1, 14, wide - 2, 2, earth3);
            c.bar(x + 1, 14, wide - 2, 1, earth4);
            for (int at = x + 2; at < x + wide - 7;) {
                const int w = 4 + c.dice.pick(3), h = 5 + c.dice.pick(4);
                const Colour colour = c.dice.pick(3) ? goods[c.dice.pick(8)] : of(town, 4);
                c.bar(at, 13 - h, w + 1, h, night1);
                c.bar(at + 1, 14 - h, w - 1, h - 1, colour);
                c.bar(at + 1, 14 - h, 1, h - 1, lighter(colour));
                at += w + 1 + (c.dice.pick(4) == 0 ? 4 : 0);
            }
        }
    };
}

Surface gauges(Colour glow) {
    return [=](Cloth& c) {
        const Key key{{'x', night1},        {'m', steel3}, {'o', steel1}, {'w', steel5}, {'g', glow},
                      {'h', lighter(glow)}, {'r', red4},   {'y', gold4},  {'n', night3}};
        for (int x = 0; x < c.width(); x += 64) {
            c.art(x + 4, 5,
                  "  xxxxx\n xwwwwwx\nxwwwwwrwx\nxwwwwrwwx\nxwwwrwwwx\nxwwxwwwwx\nxowwwwwox\n xoooooxx\n  xxxxx", key);
            c.art(x + 17, 5,
                  "xxxxxxxxxxxxxx\nxggnnggggnnggx\nxgnnggnggngggx\nxnnnggngngnnnx\nxnnnnnnnnnnnnx\nxxxxxxxxxxxxxx",
                  key);
            c.art(x + 17, 13, "xxx xxx xxx xxx\nxhx xyx xgx xrx\nxxx xxx xxx xxx", key);
            c.art(x + 36, 3,
                  "xxxxxxxxxx\nxmmmmmmmox\nxmxxxxxxox\nxmxhhhgxox\nxmxhggggox\nxmxhggggox\nxmxhggggox\nxmxhggggox\nxmxh"
                  "gggxox\nxmxxxxxxox\nxooooooox\nxxxxxxxxx",
                  key);
            c.art(x + 50, 6, "xxxxxxxxxx\nxnnnnnnnnx\nxxxxxxxxxx\nxnnnnnnnnx\nxxxxxxxxxx\nxnnnnnnnnx\nxxxxxxxxxx", key);
        }
    };
}

// A long carved picture: people come from the sea, follow a light and walk through a ring.
Surface mural() {
    return [](Cloth& c) {
        const Key key{{'a', teal4}, {'b', teal3}, {'v', violet4}, {'p', violet5},
                      {'g', gold4}, {'h', gold5}, {'s', steel4},  {'d', teal2}};
        c.bar(0, 4, c.width(), 22, steel5);
        c.bar(0, 5, c.width(), 21, steel1);
        c.bar(0, 5, c.width(), 19, teal1);
        for (int x = 0; x < c.width(); ++x)
            if (x % 9 < 5) c.dot(x, 22 + (x / 3) % 2, teal2);
        const auto walker = [&](int x, int y, bool arm) {
            c.art(x, y, arm ? " aa\n aa a\naaaaa\na a\n aa\n a a\na  a" : " aa\n aa\naaaa\na a a\n aa\n a a\n a a",
                  key);
        };
        for (int x = 2; x < 52; x += 8) {
            c.art(x, 15 + x / 8 % 2, "  bb\n b  b\nb    bb", key);
            c.art(x, 19, " dd\nd  ddd", key);
        }
        walker(57, 14, false);
        walker(67, 14, true);
        walker(78, 14, false);
        c.art(90, 7, "   g  g\n    hhh\n  ghhhhhg\n   hhhhh\n  ghhhhhg\n    hhh\n   g  g", key);
        walker(105, 14, true);
        walker(114, 14, true);
        c.art(128, 7,
              "    vvvvvv\n  vv      vv\n v   vvvv   v\nv   v    v   v\nv   v pp v   v\nv   v pp v   v\nv   v    v   "
              "v\n v   vvvv   v\n  vv      vv\n    vvvvvv",
              key);
        c.art(130, 18, "aa a    a aa\naa a    a aa\naa a    a aa", key);
        walker(152, 14, false);
        c.art(166, 8,
              "     a\n    aaa\n    a a\n   aa aa\n   a   a\n  aaa aaa\n  a  a  a\n aa  a  aa\n a  aaa  a\naaaaaaaaaaa",
              key);
        for (int i = 0; i < 4; ++i) c.art(184 + i * 6, 8 + i * 5 % 9, " h\nhgh\n h", key);
        c.art(211, 8,
              "  ss  ss\n sssssss\n  s s s\n  sssss\n   sss\n sssssss\nsssssssss\ns sssss s\n  sssss\n  ss ss\n  ss "
              "ss\n  s   s",
              key);
        c.art(230, 10, "    vv\n   vppv\n  vp  pv\n vp    pv\n  vp  pv\n   vppv\n    vv", key);
        walker(246, 14, true);
    };
}

Surface arches(Tones t, Colour inside, Colour line) {
    return [=](Cloth& c) {
        c.fill(t.base);
        frame(c, t);
        c.bar(0, 1, c.width(), 1, t.light);
        for (int x = 0; x < c.width(); x += 32) {
            for (int y = 5; y < 29; ++y) {
                const int up = std::max(0, 12 - y);  // makes the top of the arch round
                const int in = up * up / 6;
                c.bar(x + 5 + in, y, 22 - 2 * in, 1, line);
                if (y > 5) c.bar(x + 7 + in, y, 18 - 2 * in, 1, inside);
                c.bar(x + 7 + in, y, 2, 1, lighter(inside, -1));
            }
            c.bar(x, 3, 2, 26, t.light);
            c.bar(x + 2, 3, 1, 26, lighter(t.base, -1));
            c.bar(x + 15, 15, 2, 8, line);
            c.bar(x + 13, 17, 6, 4, line);
            c.bar(x + 15, 18, 2, 2, lighter(line, 2));
        }
    };
}

// Niches with headless statues. A red crack runs through each.
Surface niches() {
    return [](Cloth& c) {
        for (int i = 0; i < 5; ++i) {
            const int x = i * 51 + 12;
            c.bar(x, 2, 29, 28, night1);
            c.bar(x + 1, 5, 27, 25, violet1);
            Drawing d(29, 30, {14.5, 27});
            d.part(night5, smooth({{-9, 0}, {-10, -8}, {-11, -16}, {-7, -19}, {7, -19}, {11, -16}, {10, -8}, {9, 0}}));
            d.part(night5, limb({{-8, -14, 3.2}, {-7, -9, 2.8}, {1, -8, 2}}));
            d.part(night5, limb({{8, -14, 3.2}, {7, -9, 2.8}, {-1, -8, 2}}));
            if (i == 2) {
                d.part(night5, ellipse(0, -21, 5, 5));
                d.part(flat(night1), ellipse(0, -20.5, 3, 3.5));
            }
            d.part(steel1, box(-12, -2, 12, 2));
            Picture statue = d.finish();
            for (int y = 0; y < statue.height; ++y)
                for (int xx = 0; xx < statue.width; ++xx)
                    if (const Colour colour = statue.at(xx, y); colour != clear && y + 1 < 31)
                        c.dot(x + xx, y + 1, colour);
            for (int k = 0; k < 13; ++k) c.dot(x + 16 + (k / 3) % 2 + k / 6, 11 + k, k % 5 == 2 ? red4 : red3);
        }
    };
}

Surface rust_streaks() {
    return [](Cloth& c) {
        for (int i = 0; i < 12; ++i) {
            const int x = i * 21 + c.dice.pick(16), wide = 2 + c.dice.pick(2), high = 3 + c.dice.pick(4);
            c.bar(x, 3, wide, high, earth3);
            c.bar(x, 3 + high, 1, 2 + c.dice.pick(9), earth3);
        }
    };
}

Surface shells() {
    return [](Cloth& c) {
        const Key key{{'w', steel5}, {'n', steel4}, {'m', steel2}, {'b', blue4}, {'v', violet5}};
        c.strew(26, [&](int x, int y) {
            if (y < 12 || y > 25) return;
            if (c.dice.pick(2))
                c.art(x, y, " wn\nwnwn\n mm", key);
            else
                c.art(x, y, "vw\nwm", key);
        });
        for (int x = 0; x < c.width(); ++x)
            if (x % 23 < 13) c.dot(x, 27 + (x / 7) % 2, blue4);
    };
}

// A fence of pointed boards, drawn over the wall behind it.
Surface pickets(Tones t) {
    return [=](Cloth& c) {
        c.bar(0, 20, c.width(), 3, t.dark);
        for (int x = 0; x < c.width(); x += 8) {
            const int up = c.dice.pick(2);
            c.bar(x, 15 + up, 7, 16 - up, night1);
            c.bar(x + 2, 14 + up, 3, 1, night1);
            c.bar(x + 1, 16 + up, 5, 14 - up, t.base);
            c.bar(x + 2, 15 + up, 3, 1, t.light);
            c.bar(x + 1, 16 + up, 1, 14 - up, t.light);
            c.bar(x + 5, 17 + up, 1, 13 - up, t.dark);
            c.dot(x + 3, 20, t.dark);
        }
    };
}

// A hedge from above: heaps of leaves in all sizes, lit from the upper left. In one size they would look
// like a floor.
Surface hedge(Colour leaf) {
    return [=](Cloth& c) {
        const Colour dark = lighter(leaf, -1), light = lighter(leaf);
        c.fill(dark);
        struct Heap {
            double x, y, rx, ry;
        };
        std::vector<Heap> heaps;
        const int rows = c.height() / 8, across = c.width() / 18;
        for (int i = 0; i < rows * across; ++i) {
            const double x = (i % across + i / across % 3 / 3.0) * c.width() / across + c.dice.between(-7, 7);
            const double y = i / across * 8 + c.dice.between(-3, 3);
            const double size = c.dice.between(7, 12.5);
            heaps.push_back({x, y, size, size * 0.72});
        }
        std::ranges::sort(heaps, {}, &Heap::y);
        const auto heap = [&](const Heap& at, bool upper_half) {
            const int wide = int(at.rx) + 1, high = int(at.ry) + 1;
            for (int y = -high; y <= (upper_half ? 0 : high); ++y)
                for (int x = -wide; x <= wide; ++x) {
                    const double u = x / at.rx, v = y / at.ry, d = u * u + v * v;
                    if (d > 1) continue;
                    // leaves are 3 x 2 pixels
                    const int leaf_at = ((x + 30) / 3 * 5 + (y + 30) / 2 * 3 + int(at.x)) % 4;
                    const double lit = -0.5 * u - 0.9 * v + (leaf_at - 1.5) * 0.2;
                    c.dot(int(at.x) + x, int(at.y) + y,
                          lit > 0.66             ? light
                          : d > 0.8 && lit < 0.1 ? lighter(dark, -1)
                          : lit < -0.25          ? dark
                                                 : leaf);
                }
        };
        for (const Heap& at : heaps) heap(at, false);
        for (const Heap& at : heaps)
            // The upper half of a heap at the top edge comes in again at the bottom edge. Other heaps have covered it
            // there, so it is painted once more.
            if (at.y < 9) heap(at, true);
    };
}

// Ripe grain in rows.
Surface grain(Colour ear) {
    return [=](Cloth& c) {
        const Colour dark = lighter(ear, -1), light = lighter(ear);
        c.fill(ear);
        for (int y = 0; y < c.height(); y += 16) {
            c.bar(0, y + 13, c.width(), 3, dark);
            c.bar(0, y + 15, c.width(), 1, lighter(dark, -1));
            for (int x = 0; x < c.width(); x += 4) {
                c.bar({x + c.dice.pick(2), y + 1 + c.dice.pick(2), 2, 1, light});
                c.bar({x + c.dice.pick(3), y + 5 + c.dice.pick(2), 2, 1, c.dice.pick(3) ? light : dark});
                c.bar({x + c.dice.pick(3), y + 9 + c.dice.pick(2), 2, 1, dark});
                c.bar(x + c.dice.pick(3), y + 12, 2, 1, ear);
                if (c.dice.pick(3)) c.dot(x + c.dice.pick(4), y - 1, ear);
            }
        }
    };
}

// The top of a wall: one row of cover stones for each row of tiles (16 px). More rows would look like a floor.
Surface coping(Tones t, int wide) {
    return [=](Cloth& c) {
        constexpr int high = 16;
        for (int y = 0; y < c.height(); y += high)
            for (int x = y / high % 2 * wide / 2; x < c.width(); x += wide) {
                const int look = c.dice.pick(6);
                c.bar(x, y, wide, high, look == 0 ? sunny(t.base) : look == 1 ? shady(t.base) : t.base);
                c.bar(x + 1, y, wide - 1, 1, sunny(t.base));
                c.bar(x, y + high - 1, wide, 1, shady(t.base));
                c.bar(x, y, 1, high, t.dark);
                if (look > 3) c.bar(x + 4, y + 5, 3 * look - 6, 1, t.light);
            }
    };
}
