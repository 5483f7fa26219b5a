// Surfaces behind and below the floors: skies, chasms, far hills and towns.
#include <algorithm>
#include <array>
#include <cmath>

#include "places_kit.h"
#include "runtime/maths.h"
#include "stages.h"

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

// A canyon, far below: its walls go down in steps to a river of lava, which lights them from there.
Surface canyon(Colour rock) {
    return [=](Cloth& c) {
        constexpr double steps[] = {-0.2, 0.6, 0.9};  // the last one is the river's bank
        constexpr int river = int(std::size(steps));
        const Colour ground[] = {dim(rock, 0.18), dim(rock, 0.26), dim(rock, 0.36)};
        const double across = 2 * pi / c.width(), down = 2 * pi / c.height();
        const auto deep = [&](int x, int y) {
            const double u = x * across, v = y * down;
            return maths::sin(v + 0.7 * maths::sin(u) + 0.3 * maths::sin(2 * u + 1)) + 0.05 * maths::sin(3 * u + 2) +
                   0.03 * maths::sin(7 * u + 3 * v) + 0.02 * maths::sin(17 * u - 2 * v);
        };
        const auto step = [&](int x, int y) {
            return int(std::ranges::count_if(steps, [at = deep(x, y)](double from) { return at > from; }));
        };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const int here = step(x, y);
                if (here == river) {  // dark crusts float on it
                    const double heat = deep(x, y) - steps[river - 1] + 0.03 * maths::sin(x * 0.45 + y * 0.9) +
                                        0.03 * maths::sin(x * 0.21 - y * 0.7);
                    c.dot(x, y,
                          heat < 0.02    ? dim(red1, 0.9)
                          : heat < 0.05  ? dim(red2, 0.9)
                          : heat < 0.075 ? dim(red3, 0.9)
                          : heat < 0.1   ? dim(red4, 0.8)
                                         : dim(red2, 0.8));
                    continue;
                }
                int wall = 0;  // px below the edge of a higher step
                for (int up = 1; up <= 5 && !wall; ++up)
                    if (step(x, y - up) < here) wall = up;
                const bool lit = step(x, y - 1) > here && (x + 31 * here) % 53 < 37;
                c.dot(x, y, wall ? dim(rock, 0.1) : lit ? dim(red2, 0.2 + 0.1 * here) : ground[here]);
            }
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

// Hills at night, one behind the other, with woods and the lit windows of far towns. Mist fills the valleys.
Surface far_town(Colour mist, Colour lamp) {
    return [=](Cloth& c) {
        constexpr int ranges = 4, sinks[] = {2, 6, 11, 17, 24};  // px below its ridge, where a hill gets lighter
        constexpr double light[] = {0.08, 0.18, 0.34, 0.54, 0.78, 1};
        const Colour dark = dim(mist, light[0]);
        const auto ridge = [&](int range, int x) {
            const double u = 2 * pi * x / c.width(), turn = 2.1 * (range % ranges);
            const double wood = maths::sin(2 * u + turn) > 0.1 ? 1.3 * maths::sin(51 * u) : 0;
            return range * c.height() / ranges +
                   int(9 + 6 * maths::sin((1 + range % 2) * u + turn) + 3 * maths::sin(5 * u - turn) - wood);
        };
        for (int x = 0; x < c.width(); ++x)
            for (int range = 0; range < ranges; ++range)
                for (int top = ridge(range, x), y = top; y < ridge(range + 1, x); ++y) {
                    const double deep = y - top + 1.5 * maths::sin(2 * pi * x * 7 / c.width() + range);
                    c.dot(x, y, dim(mist, light[std::ranges::count_if(sinks, [&](int at) { return deep > at; })]));
                }
        for (int range = 0; range < ranges; ++range)
            for (const int town : {0, 1}) {
                const int left = range * 83 + town * 121 + c.dice.pick(20);
                for (int house = 0, x = left; house < 6; ++house) {
                    const int half = 2 + c.dice.pick(3), high = 2 + c.dice.pick(4), wide = 2 * half + 1,
                              foot = ridge(range, x + half);
                    c.bar(x, foot - high, wide, high + 3, dark);
                    for (int up = 1; up <= half; ++up) c.bar(x + up, foot - high - up, wide - 2 * up, 1, dark);
                    for (int window = 1; window < wide - 1; window += 2)
                        if (const int lot = c.dice.pick(9); lot > 2)
                            c.dot(x + window, foot - high + 1, lot < 6 ? lamp : lighter(lamp));
                    x += wide + c.dice.pick(4);
                }
                for (int i = 0, x = left + 14; i < 9; ++i, x += 2 + c.dice.pick(3))  // a road down into the valley
                    c.dot(x, ridge(range, x) + 4 + 2 * i, lighter(lamp, -1 - i / 4));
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

// Heaps of clouds over a sea of light, whose waves are slow. Below, the heaps are flat and in the shade.
Surface cloud_sea(const std::array<Colour, 6>& tones) {  // from shade to light
    return [=](Cloth& c) {
        struct Puff {
            double x, y, r;
        };
        std::vector<Puff> puffs;
        constexpr int heaps = 11, in_a_heap = 13;
        for (int i = 0; i < heaps * in_a_heap; ++i) {
            const int heap = i / in_a_heap, wide = 24 + lot(heap, 1, 34);
            const double aside = 2.0 * (i % in_a_heap) / (in_a_heap - 1) - 1,
                         r = 4 + (1.1 - std::fabs(aside)) * (5 + c.dice.pick(11));
            puffs.push_back({heap * 0.618 * c.width() + aside * wide, heap * c.height() / double(heaps) - 0.45 * r, r});
        }
        const auto near = [](double way, double all) { return way - all * std::round(way / all); };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const double turn = 2 * pi * x / c.width(), down = 2 * pi * y / c.height();
                double light = 0.53 +
                               0.13 * maths::sin(5 * down + 1.4 * maths::sin(turn) + 0.8 * maths::sin(2 * turn + down)),
                       top = 0;
                for (const Puff& puff : puffs) {
                    const double u = near(x - puff.x, c.width()) / puff.r / 1.2,
                                 v = near(y - puff.y, c.height()) / puff.r;
                    const double up = std::sqrt(std::max(0.0, 1 - u * u - v * v * (v > 0 ? 3 : 1)));
                    if (up * puff.r <= top) continue;
                    top = up * puff.r;
                    light = 0.72 - 0.25 * u - (v > 0 ? 1.1 : 0.4) * v;
                }
                c.dot(x, y, tones[std::size_t(std::clamp(int(light * 6), 0, 5))]);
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

// The evening sea: the farther, the more of the sky's light lies on it. Each band begins `from` px below the shore.
constexpr struct Sea {
    int from;
    Colour water, face, crest, trough;
} sea[] = {{0, dim(red5, 0.8), red5, gold5, dim(violet5, 0.7)},
           {8, dim(skin4, 0.65), dim(skin4, 0.75), gold5, dim(violet5, 0.55)},
           {20, dim(violet5, 0.57), dim(violet5, 0.67), skin5, dim(violet4, 0.5)},
           {36, dim(violet5, 0.48), dim(violet5, 0.58), skin5, dim(violet4, 0.4)},
           {54, dim(blue5, 0.47), dim(blue5, 0.56), skin5, dim(blue4, 0.42)},
           {76, dim(blue4, 0.57), dim(blue4, 0.67), teal5, dim(blue4, 0.42)},
           {98, dim(teal4, 0.6), dim(teal4, 0.7), teal5, dim(teal3, 0.66)},
           {138, dim(teal4, 0.54), dim(teal4, 0.64), teal5, dim(teal3, 0.6)}};
const Sea& sea_at(int y) {
    const Sea* here = sea;
    for (const Sea& band : sea)
        if (y >= band.from) here = &band;
    return *here;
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
            {0, violet4}, {20, violet5}, {35, red5}, {48, skin5}, {60, gold5}};
        for (const auto& [y, colour] : evening) {
            c.bar(0, y, c.width(), 80, colour);
            for (int x = 0; x < c.width(); x += 64)
                c.bar({x + c.dice.pick(40), y - 2, 20 + c.dice.pick(24), 1, colour});
        }
        mountains(c,
                  {{20, 20, 0.5},
                   {70, 27, 0.6},
                   {118, 17, 0.4},
                   {172, 22, 0.5},
                   {216, 16, 0.3},
                   {262, 30, 0.6},
                   {300, 21, 0.5}},
                  80, {dim(violet4, 0.34), dim(violet4, 0.24), dim(violet5, 0.5)}, clear, 0);
        c.art(212, 38,
              "   xxx\n  xrrax\n xrrrrax\n  xggx\n  xhgx\n xxxxxxx\n  xwwnx\n  xwwnx\n  xrrax\n  xrrax\n  xrrax\n  "
              "xwwnx\n  xwwnx\n"
              " xwwwnnx\n xrrraax\n xrrraax\n xrrraax\n xwwwnnx\n xwwwnnx\n "
              "xwwwnnx\nxrrrraaax\nxrrrraaax\nxrrrraaax\nxwwwwnnnx\n"
              "xwwwwnnnx\nxwwwwnnnx\nxwwwwnnnx",
              {{'x', night1}, {'r', red4}, {'a', red3}, {'w', steel5}, {'n', steel3}, {'g', gold4}, {'h', gold5}});
    });
    strip(80, 96, [](Cloth& c) {
        c.bar(0, 63, c.width(), 15, dim(violet4, 0.34));  // the foot of the mountains that stand behind
        mountains(c, {{44, 34, 0.8}, {96, 22, 0.6}, {150, 40, 0.9}, {206, 18, 0.5}, {244, 30, 0.7}, {300, 19, 0.5}}, 84,
                  {dim(violet5, 0.6), dim(violet4, 0.45), violet5}, skin5, 14);
        c.bar(0, 78, c.width(), 6, green2);  // woods on the shore
        for (int x = 0; x < c.width(); x += 5) {
            const int high = 2 + c.dice.pick(4);
            c.bar(x, 78 - high, 4, high, green2);
            c.bar(x, 78 - high, 2, 1, gold3);
        }
        c.bar(0, 82, c.width(), 2, green1);
    });
    strip(176, 32, [](Cloth& c) {
        c.bar(0, 4, c.width(), 28, red5);
        c.bar(0, 4, c.width(), 1, gold5);
        for (int i = 0; i < 16; ++i)
            c.bar({c.dice.pick(320), 6 + c.dice.pick(9), 8 + c.dice.pick(16), 1, i % 3 ? gold5 : dim(violet5, 0.8)});
        for (int x = 0; x < c.width(); ++x) c.dot(x, 10 + (x % 20 > 5 && x % 20 < 16), steel5);
        for (int x = 0; x < c.width(); x += 20) buoy(c, x - 2, 7, 1);
    });
    strip(208, 176, [](Cloth& c) {
        for (int y = 0; y < 176; ++y)  // the light lies on the water in streaks
            for (int x = 0; x < c.width(); ++x) {
                const int streaks = std::max(6, 32 - y / 8), streak = (x + 40 * lot(y / 2, 1, 8)) % 320 * streaks / 320;
                c.dot(x, y, sea_at(y + lot(streak, y / 2, 9) * (y + 20) / 50 - (y + 20) / 12).water);
            }
        // Waves grow larger towards the front. They rush past, so brighter ones would make the picture flicker.
        for (int row = 0, y = 6; y < 172; ++row, y += 9 + row * 2) {
            const int count = std::max(2, 6 - row / 2), high = 2 + row / 2;
            const Sea& here = sea_at(y);
            for (int i = 0; i < count; ++i) {
                const int x = i * c.width() / count + row * 47 + c.dice.pick(20), wide = c.width() / count * 4 / 5;
                for (int k = 0; k < wide; ++k) {
                    const double way = double(k) / wide,
                                 swell = maths::sin(pi * way * way * (1.6 - 0.6 * way));  // the wave leans to the right
                    const int crest = y - int(high * 1.4 * swell), deep = int((high + 2) * swell * swell);
                    c.bar(x + k, crest + 1, 1, deep, here.face);
                    if (way > 0.55) c.bar(x + k, crest + 1 + deep, 1, 1 + deep / 3, here.trough);
                    if (way > 0.03 && way < 0.96) c.dot(x + k, crest, way > 0.5 && way < 0.8 ? here.crest : here.face);
                    if (way > 0.2 && way < 0.5 && row > 1) c.dot(x + k, crest + 4 + row / 2, here.face);
                }
            }
        }
        for (int i = 0; i < 40; ++i) {
            const int y = 14 + c.dice.pick(158);
            c.bar({c.dice.pick(320), y, 5 + c.dice.pick(12), 1, i % 2 ? sea_at(y).face : sea_at(y).trough});
        }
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
