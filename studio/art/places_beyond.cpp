// Surfaces behind and below the floors: skies, chasms, far hills and towns.
#include <algorithm>
#include <cmath>

#include "places_kit.h"
#include "runtime/maths.h"

// A sky with heaps of clouds, flat and shaded at their lower side.
Surface sky(Colour ground, Colour cloud, Colour shade, Colour star) {
    return [=](Cloth& c) {
        c.fill(ground);
        c.strew(
            32, [&](int x, int y) { c.dot(x, y, star); }, 5);
        const auto heap = [&](int x, int y, int wide, int most) {
            for (int at = 0; at < wide;) {
                const double middle = 1 - std::fabs(2.0 * at / wide - 0.8);
                const int r = std::max(4, int(most * (0.4 + 0.6 * middle)) + c.dice.pick(3));
                for (int j = -r; j <= 0; ++j) {
                    const int half = int(std::sqrt(double(r * r - j * j)));
                    c.bar(x + at + r - half, y + j, 2 * half, 1, cloud);
                }
                at += r + r / 3;
            }
            c.bar(x - 9, y, wide + 24, 2, cloud);
            c.bar(x - 2, y + 2, wide + 2, 1, shade);
            c.bar(x + 10, y + 3, wide / 2, 1, shade);
            for (int i = 0; i < wide / 16; ++i)
                c.bar({x + 6 + i * 15, y - 2 - c.dice.pick(3), 8 + c.dice.pick(6), 1, shade});
        };
        heap(20, 38, 80, 13);
        heap(150, 70, 56, 9);
        heap(60, 104, 40, 7);
        heap(196, 120, 74, 11);
    };
}

// A chasm: ledges of rock one below the other, each darker than the one above.
Surface chasm(Tones ledge, Colour depth) {
    return [=](Cloth& c) {
        c.fill(depth);
        const Colour far = depth == night1 ? night2 : lighter(depth);
        struct Shelf {
            int x, y, wide, high;
            Colour top, body, joint;
        };
        const auto shelf = [&](const Shelf& s) {
            const auto& [x, y, wide, high, top, body, joint] = s;
            int up = 0;
            for (int i = 0; i < wide; ++i) {
                if (i % 7 == 0) up = c.dice.pick(3);
                const int low = high - (i * 5 / wide + 2) % 4 * 2 + (i % 9 < 4 ? 2 : 0);
                c.bar(x + i, y + up, 1, low, body);
                c.dot(x + i, y + up, top);
                if (i % 11 == 6 || i % 17 == 3) c.bar(x + i, y + up + 2, 1, low - 5, joint);
            }
        };
        for (int i = 0; i < 4; ++i)
            shelf({i * 64 + c.dice.pick(30), 6 + (i % 2) * 60 + c.dice.pick(20), 40 + c.dice.pick(30), 22, far, far,
                   depth});
        for (int i = 0; i < 4; ++i)
            shelf({i * 64 + c.dice.pick(30), 30 + (i % 2) * 62 + c.dice.pick(16), 34 + c.dice.pick(30), 18, ledge.base,
                   ledge.dark, depth});
        for (int i = 0; i < 2; ++i)
            shelf({i * 130 + c.dice.pick(50), 50 + i * 60, 30 + c.dice.pick(20), 16, ledge.light, ledge.base,
                   ledge.dark});
    };
}

// Lakes of lava, far below. They are drawn flat: high ones would look like columns.
Surface seam() {
    return [](Cloth& c) {
        constexpr struct { int x, y, wide, high; } lakes[] = {{70, 32, 56, 8}, {196, 92, 42, 6}, {24, 112, 20, 4}};
        for (const auto& lake : lakes)
            for (int y = -2 * lake.high; y <= 2 * lake.high; ++y)
                for (int x = -2 * lake.wide; x <= 2 * lake.wide; ++x) {
                    const double out = std::hypot(double(x) / lake.wide, double(y) / lake.high) +
                                       0.13 * maths::sin(x * 0.17 + y * 0.5) + 0.08 * maths::sin(x * 0.41 - y);
                    if (out < 1)
                        c.dot(lake.x + x, lake.y + y, out > 0.9 ? red1 : out > 0.7 ? red2 : out > 0.4 ? red3 : red4);
                }
        c.strew(
            50,
            [&](int x, int y) {
                c.dot(x, y, red4);
                c.dot(x, y + 1, gold4);
            },
            6);
    };
}

// Fields in strips, with a hedge between every two.
Surface hills() {
    return [](Cloth& c) {
        constexpr Colour fields[] = {gold4, green4, gold3, green4};
        const int strips = 4;
        for (int x = 0; x < c.width(); ++x) {
            const double turn = 2 * pi * x / c.width();
            for (int i = 0; i < strips; ++i) {
                const int top = i * 32 + int(4 * maths::sin(turn * (1 + i % 2) + i) + 4), high = 44;
                const Colour field = fields[i];
                c.bar(x, top, 1, high, field);
                const bool grain = ramp(field) == Ramp::gold;
                for (int y = 5; y < high; y += 8) {
                    c.bar(x, top + y, 1, grain ? 2 : 1, lighter(field, -1));
                    if (grain && x % 5 < 3) c.dot(x, top + y + 3 + x % 2, lighter(field));
                }
                c.bar(x, top, 1, 3, green2);
                c.bar(x, top - 1 - (x % 13 < 8) - (x % 13 > 1 && x % 13 < 6), 1, 3, green3);
            }
        }
    };
}

// Towns in the dark, far away: low hills with roofs and lit windows.
Surface far_town(Colour ground, Colour land, Colour lamp) {
    return [=](Cloth& c) {
        c.fill(ground);
        constexpr int hills[][4] = {{10, 42, 130, 20}, {150, 66, 96, 13}, {60, 96, 80, 11}, {170, 118, 150, 22}};
        for (const auto& [left, foot, wide, high] : hills) {
            for (int i = 0; i < wide; ++i) {
                const double way = double(i) / wide;
                const int up =
                    int(high * maths::sin(pi * way) * (0.75 + 0.25 * maths::sin(11 * way)) + maths::sin(40 * way)) + 1;
                c.bar(left + i, foot - up, 1, up, land);
                if (i % 29 < 20) c.dot(left + i, foot + 1, land);
                if (i % 37 < 14 && way > 0.15 && way < 0.85) c.dot(left + i, foot + 3, land);
            }
            for (int i = 0; i < wide / 14; ++i) {
                const int x = left + wide / 5 + c.dice.pick(wide * 3 / 5), up = high * 3 / 4 + c.dice.pick(5),
                          roof = 4 + c.dice.pick(5);
                c.bar(x, foot - up, roof, up, land);
                c.bar(x + 1, foot - up - 2, 2, 2, land);
            }
            for (int i = 0; i < wide / 6; ++i) {
                const int x = left + wide / 6 + c.dice.pick(wide * 2 / 3),
                          y = foot - 2 - c.dice.pick(std::max(3, high * 2 / 3)) / 2 * 2;
                c.dot(x, y, c.dice.pick(3) ? lighter(lamp, -1) : lamp);
                if (c.dice.pick(4) == 0) c.dot(x + 2, y, lighter(lamp, -2));
            }
        }
    };
}

// Clouds from above, heaped like hills, light at their upper edge. Between them one sees lamps far below.
Surface storm(Colour ground, Colour cloud, Colour rim) {
    return [=](Cloth& c) {
        c.fill(ground);
        c.strew(
            21,
            [&](int x, int y) {
                c.dot(x, y, gold2);
                c.dot(x + 3, y + 1, gold1);
            },
            5);
        constexpr int banks[][4] = {{-30, 20, 170, 24}, {120, 34, 150, 20}, {40, 56, 130, 26},
                                    {170, 76, 160, 28}, {-10, 92, 120, 20}, {90, 118, 170, 26}};
        for (const auto& [left, foot, wide, high] : banks)
            for (int i = 0; i < wide; ++i) {
                const double way = double(i) / wide, swell = maths::sin(pi * way);
                const int up = int(high * swell * (0.6 + 0.4 * std::fabs(maths::sin(4.5 * pi * way)))),
                          low = int(6 * swell + 3 * swell * maths::sin(13 * way));
                c.bar(left + i, foot - up, 1, up + low, cloud);
                if (up > 2) c.dot(left + i, foot - up, rim);
                if (up > 10 && i % 37 < 21) c.dot(left + i, foot - up + 5, rim);
                if (low > 3)
                    c.bar(left + i, foot + low - 3, 1, 3, lighter(cloud, -1) == cloud ? night2 : lighter(cloud, -1));
            }
    };
}

Surface shards(Colour ground, Colour shard) {
    return [=](Cloth& c) {
        c.fill(ground);
        const Key key{{'a', lighter(shard, -1)}, {'b', shard}, {'c', lighter(shard, -2)}};
        c.strew(85, [&](int x, int y) {  // rocks that hang down in points, hardly lighter than the ground
            const int wide = 40 + c.dice.pick(40);
            int point = 0;
            for (int i = 0; i < wide; ++i) {
                if (i % 9 == 0) point = 4 + c.dice.pick(14);
                const int side = std::min(i, wide - 1 - i), up = std::min(side / 3, 4) + i / 5 % 2;
                const int down = std::min(side / 2, 6) + std::max(point - 4 * std::abs(i % 9 - 4), 0);
                c.bar(x + i, y - up, 1, up + std::min(down, side + 1), lighter(ground));
            }
        });
        c.strew(
            43,
            [&](int x, int y) {
                switch (c.dice.pick(4)) {
                    case 0: return c.art(x, y, " b\nbba\nbac\nbac\nbac\n ac\n c", key);
                    case 1: return c.art(x, y, "  b\n ba\n bac\nbbac\nbaac\n bac\n bac\n  c", key);
                    case 2: return c.art(x, y, "b\nba\nac\n c", key);
                    default: return c.bar(x, y, 24 + c.dice.pick(20), 1, lighter(shard, -2));
                }
            },
            8);
        c.strew(
            50, [&](int x, int y) { c.dot(x, y, lighter(shard)); }, 5);
    };
}

Surface tracks(Colour ground, Colour track) {
    return [=](Cloth& c) {
        c.fill(ground);
        c.strew(
            32,
            [&](int x, int y) {
                const int down = 12 + c.dice.pick(40), across = 6 + c.dice.pick(26);
                if (c.dice.pick(2)) {
                    for (int i = 0; i < down; i += 3) c.bar(x, y + i, 3, 2, track);
                } else {
                    c.bar(x, y, 1, down, track);
                    c.bar(x, y + down, across, 1, track);
                    c.bar(x + across, y + down - 1, 3, 3, track);
                }
            },
            8);
    };
}

namespace {
struct Peak {
    int x, high;
    double slope;
};

// Mountains lit from the left. From each peak a ragged line runs down between light and shade.
void mountains(Cloth& c, const std::vector<Peak>& peaks, int foot, Tones t, Colour snow, int snow_line) {
    for (int x = 0; x < c.width(); ++x) {
        struct Slope {
            double top, high, side;
        };
        std::vector<Slope> here;
        double top = 0;
        for (const Peak& peak : peaks)
            for (const int round : {-c.width(), 0, c.width()}) {
                const double away = x - peak.x - round, up = peak.high - std::fabs(away) * peak.slope;
                if (up > 0) here.push_back({up, double(peak.high), away});
                top = std::max(top, up);
            }
        std::ranges::sort(here, {}, &Slope::high);  // lower peaks stand in front of higher ones
        const int high = int(top + 1.5 * maths::sin(x * 2 * pi * 23 / c.width()));
        for (int up = 0; up < high; ++up) {
            const int down = high - up;
            const auto front = std::ranges::find_if(here, [&](const Slope& s) { return up < s.top + 2; });
            const double side = front == here.end() ? 0 : front->side;
            const double ridge = 3 * maths::sin(down * 0.45) + down * 0.25;
            const bool lit = side < ridge - 1,
                       cap = snow != clear && up > snow_line + 3 * maths::sin(x * 0.9) + 4 * maths::sin(x * 0.37);
            const Colour body = cap ? (lit ? snow : lighter(snow, -1)) : lit ? t.base : t.dark;
            c.dot(x, foot - 1 - up, down == 1 && lit ? (cap ? snow : t.light) : body);
        }
    }
}

void buoy(Cloth& c, int x, int y, int size) {
    if (size > 1) {
        c.art(x, y, "   xxxx\n  xwwwwx\n xrwwwwrx\nxrrrrrrrrx\nxrrrrrrrax\nxwwwwwwwnx\nxwwwwwwnnx\n xrrrraax\n  xxxxxx",
              {{'x', night1}, {'w', steel5}, {'n', steel4}, {'r', red4}, {'a', red3}});
    } else {
        c.art(x, y, " xxx\nxwwwx\nxrrax\nxrrax\n xxx", {{'x', night1}, {'w', steel5}, {'r', red4}, {'a', red3}});
    }
}
}

// The backdrop of the ride on the waves: five strips, 320 pixels wide, one behind the other. Far ones scroll
// more slowly.
Picture wavy_waters() {
    Picture all(320, 400);
    const auto strip = [&](int y, int high, const std::function<void(Cloth&)>& draw) {
        Cloth c(320, high, "wavy waters" + std::to_string(y), false);
        draw(c);
        all.paste(c.picture, 0, y);
    };
    strip(0, 80, [](Cloth& c) {
        constexpr std::pair<int, Colour> evening[] = {
            {0, violet4}, {14, violet5}, {27, red5}, {40, skin5}, {54, gold5}};
        for (const auto& [y, colour] : evening) {
            c.bar(0, y, c.width(), 80, colour);
            for (int x = 0; x < c.width(); x += 64)
                c.bar({x + c.dice.pick(40), y - 2, 20 + c.dice.pick(24), 1, colour});
        }
        mountains(c,
                  {{20, 34, 0.7},
                   {70, 48, 0.9},
                   {118, 30, 0.6},
                   {172, 40, 0.8},
                   {216, 30, 0.5},
                   {262, 52, 0.9},
                   {300, 38, 0.7}},
                  80, {night3, night2, night4}, clear, 0);
        c.art(212, 26,
              "   xxx\n  xrrax\n xrrrrax\n  xggx\n  xhgx\n xxxxxxx\n  xwwnx\n  xwwnx\n  xrrax\n  xrrax\n  xrrax\n  "
              "xwwnx\n  xwwnx\n"
              " xwwwnnx\n xrrraax\n xrrraax\n xrrraax\n xwwwnnx\n xwwwnnx\n "
              "xwwwnnx\nxrrrraaax\nxrrrraaax\nxrrrraaax\nxwwwwnnnx\n"
              "xwwwwnnnx\nxwwwwnnnx\nxwwwwnnnx",
              {{'x', night1}, {'r', red4}, {'a', red3}, {'w', steel5}, {'n', steel3}, {'g', gold4}, {'h', gold5}});
    });
    strip(80, 96, [](Cloth& c) {
        c.bar(0, 63, c.width(), 15, night3);  // the foot of the mountains that stand behind
        mountains(c, {{44, 56, 1.0}, {96, 38, 0.8}, {150, 66, 1.1}, {206, 34, 0.7}, {244, 50, 0.9}, {300, 30, 0.7}}, 84,
                  {steel3, steel2, steel4}, steel5, 24);
        c.bar(0, 78, c.width(), 6, green3);  // woods on the shore
        for (int x = 0; x < c.width(); x += 5) {
            const int high = 2 + c.dice.pick(4);
            c.bar(x, 78 - high, 4, high, green3);
            c.bar(x, 78 - high, 2, 1, green4);
        }
        c.bar(0, 82, c.width(), 2, green2);
    });
    strip(176, 32, [](Cloth& c) {
        c.bar(0, 4, c.width(), 28, teal4);
        c.bar(0, 4, c.width(), 1, teal5);
        for (int i = 0; i < 12; ++i)
            c.bar({c.dice.pick(320), 6 + c.dice.pick(9), 8 + c.dice.pick(16), 1, i % 3 ? teal5 : teal3});
        for (int x = 0; x < c.width(); ++x) c.dot(x, 10 + (x % 20 > 5 && x % 20 < 16), steel5);
        for (int x = 0; x < c.width(); x += 20) buoy(c, x - 2, 7, 1);
    });
    strip(208, 176, [](Cloth& c) {
        c.bar(0, 0, c.width(), 176, teal3);
        c.bar(0, 0, c.width(), 10, teal4);
        for (int x = 0; x < c.width(); ++x)  // the water is lighter far out
            c.bar(x, 10, 1, 30 + int(5 * maths::sin(4 * pi * x / c.width())), sunny(teal3));
        // Waves grow larger towards the front. They rush past, so brighter ones would make the picture flicker.
        for (int row = 0, y = 6; y < 172; ++row, y += 9 + row * 2) {
            const int count = std::max(2, 6 - row / 2), high = 2 + row / 2;
            for (int i = 0; i < count; ++i) {
                const int x = i * c.width() / count + row * 47 + c.dice.pick(20), wide = c.width() / count * 4 / 5;
                for (int k = 0; k < wide; ++k) {
                    const double way = double(k) / wide,
                                 swell = maths::sin(pi * way * way * (1.6 - 0.6 * way));  // the wave leans to the right
                    const int crest = y - int(high * 1.4 * swell), deep = int((high + 2) * swell * swell);
                    c.bar(x + k, crest + 1, 1, deep, sunny(teal3));
                    if (way > 0.55) c.bar(x + k, crest + 1 + deep, 1, 1 + deep / 3, teal2);
                    if (way > 0.03 && way < 0.96)
                        c.dot(x + k, crest, row > 3 && way > 0.5 && way < 0.8 ? teal5 : teal4);
                    if (way > 0.2 && way < 0.5 && row > 1) c.dot(x + k, crest + 4 + row / 2, teal4);
                }
            }
        }
        for (int i = 0; i < 40; ++i)
            c.bar({c.dice.pick(320), 14 + c.dice.pick(158), 5 + c.dice.pick(12), 1, i % 2 ? teal4 : teal2});
    });
    strip(384, 16, [](Cloth& c) {
        for (int x = 0; x < c.width(); ++x) {
            const int from = x % 40, low = from * (40 - from) / 100;
            c.dot(x, 6 + low, steel5);
            c.dot(x, 7 + low, steel3);
            c.dot(x, 8 + low, night1);
        }
        for (int x = 0; x < c.width(); x += 40) buoy(c, x - 5, 3, 2);
    });
    return all;
}
