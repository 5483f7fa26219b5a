// Surfaces of floors and other grounds: paving, planks, soil, sand, water.
#include <algorithm>
#include <cstdlib>

#include "places_kit.h"
#include "runtime/maths.h"

namespace {
int wrapped(int i, int size) { return ((i % size) + size) % size; }
}

Colour Cloth::at(int x, int y) const {
    return picture.at(wrapped(x, width()), top_meets_bottom ? wrapped(y, height()) : y);
}
void Cloth::dot(int x, int y, Colour c) {
    picture.dot(wrapped(x, width()), top_meets_bottom ? wrapped(y, height()) : y, c);
}
void Cloth::bar(int x, int y, int w, int h, Colour c) {
    for (int j = 0; j < h; ++j)
        for (int i = 0; i < w; ++i) dot(x + i, y + j, c);
}
void Cloth::bar(Bar b) { bar(b.x, b.y, b.wide, b.high, b.colour); }
void Cloth::art(int x, int y, std::string_view rows, const std::vector<Picture::Key>& key) {
    each_pixel(rows, key, [&](int i, int j, Colour c) { dot(x + i, y + j, c); });
}
void Cloth::art(int x, int y, std::string_view rows, std::initializer_list<Picture::Key> key) {
    art(x, y, rows, std::vector(key));
}
void Cloth::strew(int grid, const std::function<void(int, int)>& draw, int out_of_ten) {
    const int across = std::max(1, width() / grid), down = std::max(1, height() / grid);
    for (int j = 0; j < down; ++j)
        for (int i = 0; i < across; ++i) {
            const int x = i * width() / across + dice.pick(grid) + (j % 2) * grid / 2,
                      y = j * height() / down + dice.pick(grid);
            if (dice.pick(10) < out_of_ten) draw(x, y);
        }
}

Surface both(Surface below, Surface above) {
    return [=](Cloth& c) {
        below(c);
        above(c);
    };
}

namespace {
// Broad bands that wander across the ground: gives -1 for the darkest places, 1 for the lightest.
std::function<double(int x, int y)> swathes(Cloth& c, int bands) {
    const double across = 2 * pi / c.width(), down = 2 * pi / c.height(), turn = c.dice.between(0, 6);
    return [=](int x, int y) {
        const double u = x * across, v = y * down;
        const double bend = 1.3 * maths::sin(u + turn) + 0.8 * maths::sin(2 * u + v + 2 * turn);
        const double here = 0.7 + 0.45 * maths::sin(u - v + turn) + 0.3 * maths::sin(3 * u + 2 * v);
        return maths::sin(bands * v + bend) * here;
    };
}

// Lighter and darker bands on a ground without stones.
struct Drift {
    int apart;  // pixels from one band to the next
    enum { smooth, rough, blades } edge = rough;
    bool deep = true;  // dark bands, too; false: only light ones
};
void drift(Cloth& c, Drift d) {
    const auto way = swathes(c, c.height() / d.apart);
    const double across = 2 * pi / c.width(), down = 2 * pi / c.height();
    for (int y = 0; y < c.height(); ++y)
        for (int x = 0; x < c.width(); ++x) {
            const double u = x * across, v = y * down;
            double at = way(x, y);
            if (d.edge == Drift::rough) at += 0.1 * maths::sin(11 * u + 5 * v) + 0.07 * maths::sin(23 * u - 9 * v);
            if (d.edge == Drift::blades) at += 0.16 * maths::sin(37 * u + 2 * v) + 0.12 * maths::sin(61 * u - 3 * v);
            if (at > 0.45) c.dot(x, y, sunny(c.at(x, y)));
            if (at < -0.4 && d.deep) c.dot(x, y, shady(c.at(x, y)));
        }
}

int whole(double a) { return int(std::floor(a)); }
}
Stone square(double x, double y) { return {2 * whole(x) + 1, 2 * whole(y) + 1}; }
Stone hexagon(double x, double y) {  // the hexagon whose middle is nearest
    Stone nearest{0, 0};
    double least = 9;
    for (int row = whole(y) - 1; row <= whole(y) + 2; ++row)
        for (int column = whole(x) - 1; column <= whole(x) + 1; ++column) {
            const int odd = row & 1;
            const double aside = x - column - odd / 2.0, up = (y - row) * 0.866;
            const double off = aside * aside + up * up;
            if (off < least) {
                least = off;
                nearest = {2 * column + odd, 2 * row};
            }
        }
    return nearest;
}
Stone lozenge(double x, double y) {
    const int right = whole(x + y), left = whole(x - y);
    return {right + left + 1, right - left, (right + left) & 1};
}
Stone octagon(double x, double y) {
    constexpr double small = 0.2;
    const int column = whole(x + 0.5), row = whole(y + 0.5);
    if (std::fabs(x - column) + std::fabs(y - row) < small) return {2 * column, 2 * row, 1};
    return square(x, y);
}
namespace {
constexpr std::string_view small_pictures[] = {  // the sun, a fish, waves, a planet, a boat
    "         l\n    l    l    l\n     l  lll  l\n       l   l\nllll  l     l  llll\n       l   l\n     l  lll  l\n"
    "    l    l    l\n         l",
    "       lllllll\nl    ll       ll\nll  l           l\n ll         l    l\nll  l           l\nl    ll       ll\n"
    "       lllllll",
    "  lll     lll     ll\n l   l   l   l   l\nl     lll     lll\n\n  lll     lll     ll\n l   l   l   l   l\n"
    "l     lll     lll",
    "       lllll\n     ll     ll  lll\n    l        lll  l\n  lll     lll  l l\n l  l lll     ll\nl  ll        l\n"
    " lll ll     ll\n       lllll",
    "         l\n         lll\n         lllll\n         l\nl        l        l\n ll      l      ll\n   lllllllllllll\n"
    "     lllllllll"};
}
Surface paving(Colour one, Colour second, Colour joint, Paving p) {
    return [=](Cloth& c) {
        const auto at = [&](int x, int y) {
            return p.cut((x + 0.5) * p.across / c.width(), (y + 0.5) * p.down / c.height());
        };
        const auto lot = [&](const Stone& s, int more) {
            return (unsigned(wrapped(s.x, 2 * p.across) * 7919 + wrapped(s.y, 2 * p.down) * 104729 + more) *
                    2654435761u) >>
                   16;
        };
        // Whether the stone goes on for `far` pixels to all sides.
        const auto inside = [&](const Stone& stone, int x, int y, int far) {
            return stone == at(x - far, y) && stone == at(x + far, y) && stone == at(x, y - far) &&
                   stone == at(x, y + far);
        };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const Stone own = at(x, y), right = at(x + 1, y), below = at(x, y + 1);
                const Colour face = own.kind ? second : one;
                const bool ends = (own != right && int(lot(own, 1) % 10) >= p.worn) ||
                                  (own != below && int(lot(own, 2) % 10) >= p.worn);
                const unsigned look = lot(own, 3) % 7;
                const bool lit = look == 0 || !inside(own, x, y, 1),
                           shaded = own != at(x + 2, y) || own != at(x, y + 2);
                const bool carved = lot(own, 4) % 5 < 2 && inside(own, x, y, 5) && !inside(own, x, y, 6);
                c.dot(x, y,
                      ends                  ? joint
                      : carved              ? (p.inlay ? p.inlay : shady(face))
                      : lit                 ? sunny(face)
                      : shaded || look == 1 ? shady(face)
                                            : face);
            }
        std::size_t number = 0;
        for (int y = 0; y < 2 * p.down && p.drawn; ++y)
            for (int x = 0; x < 2 * p.across; ++x)
                if (const Stone stone = p.cut(x / 2.0, y / 2.0);
                    stone == Stone{x, y} && lot(stone, 4) % 5 < 2 && lot(stone, 5) % 3) {
                    const int left = x * c.width() / p.across / 2 - 10, top = y * c.height() / p.down / 2 - 4;
                    const auto picture = small_pictures[number++ % std::size(small_pictures)];
                    c.art(left, top + 1, picture, {{'l', joint}});
                    c.art(left, top, picture, {{'l', p.drawn}});
                }
    };
}

// The deck of a ship: steel plates with cut corners, and a small lamp where four of them meet. Some are ribbed, so that
// nobody slips, some are halved, some can be lifted, and some have slots for the air.
Surface deck(Tones t, Colour lamp, int across, int down) {
    return [=](Cloth& c) {
        const Colour light = sunny(t.base), shade = shady(t.base);
        const auto framed = [&](int x, int y, int wide, int high, Colour face) {
            c.bar(x, y, wide, high, face);
            c.bar(x, y, wide, 1, t.light);
            c.bar(x, y, 1, high, light);
            c.bar(x, y + high - 1, wide, 1, shade);
        };
        c.fill(t.dark);
        for (int j = 0; j < down; ++j)
            for (int i = 0; i < across; ++i) {
                const int x = i * c.width() / across, y = j * c.height() / down;
                const int wide = (i + 1) * c.width() / across - x - 1, high = (j + 1) * c.height() / down - y - 1;
                const char kind = "r.2g.rh.g2s."[(i * 5 + j * 3) % 12];
                framed(x, y, wide, high, kind == 's' ? shade : t.base);
                if (kind == 'r')  // ribs
                    for (int v = 6; v < high - 5; v += 4)
                        for (int u = 7 + v % 8; u < wide - 7; u += 8) {
                            c.bar(x + u, y + v, 4, 1, shade);
                            c.bar(x + u + 1, y + v - 1, 3, 1, light);
                        }
                if (kind == '2') {
                    c.bar(x + wide / 2, y, 1, high, t.dark);
                    framed(x + wide / 2 + 1, y, wide - wide / 2 - 1, high, light);
                }
                if (kind == 'g')  // a gleam
                    for (int v = 1; v < high - 1; ++v) {
                        c.bar(x + wide - 12 - v / 2, y + v, 8, 1, light);
                        c.bar(x + wide - 16 - v / 2, y + v, 2, 1, light);
                    }
                if (kind == 'h') {  // a lid
                    framed(x + 7, y + 6, wide - 14, high - 12, t.base);
                    c.picture.frame(x + 6, y + 5, wide - 12, high - 10, t.dark);
                    c.bar(x + wide / 2 - 5, y + high - 12, 10, 2, t.dark);
                }
                if (kind == 's')
                    for (int u = 9; u < wide - 9; u += 4) c.bar(x + u, y + high / 2 - 4, 2, 8, t.dark);
                for (int k = 0; k < 4; ++k)  // the cut corners
                    for (const int v : {k, high - 1 - k}) {
                        c.bar(x, y + v, 4 - k, 1, t.dark);
                        c.bar(x + wide - 4 + k, y + v, 4 - k, 1, t.dark);
                    }
            }
        for (int j = 0; j < down; ++j)
            for (int i = 0; i < across; ++i) c.bar(i * c.width() / across - 2, j * c.height() / down - 1, 3, 2, lamp);
    };
}

Surface meadow(Colour grass, bool flowers) {
    return [=](Cloth& c) {
        const Colour dark = lighter(grass, -1), deep = lighter(grass, -2), light = lighter(grass);
        const Key key{{'d', dark}, {'k', deep}, {'l', light}};
        c.fill(grass);
        drift(c, {.apart = 64, .edge = Drift::blades});
        c.strew(21, [&](int x, int y) {
            switch (c.dice.pick(6)) {
                case 0: return c.art(x, y, "d d\n d", key);
                case 1: return c.art(x, y, "dddddddd\n dddd", key);
                case 2: return c.art(x, y, "lllllll\n  llll", key);
                case 3: return c.art(x, y, "ld\n d", key);
                case 4: return c.art(x, y, "k  k\n kk", key);
                default: return c.art(x, y, "ll\nld", key);
            }
        });
        if (!flowers) return;
        constexpr Colour petals[] = {red4, steel5, gold4, steel5, red4, violet4};
        c.strew(
            30,
            [&](int x, int y) {
                const Colour petal = petals[c.dice.pick(6)];
                c.bar(x, y, 2, 2, petal);
                c.dot(x + 1, y + 1, lighter(petal, -1));
                c.dot(x + 1, y + 2, deep);
            },
            6);
    };
}

Surface water(Tones t, int calm) { return both(plain(t.base), ripples(t, calm)); }

Surface ripples(Tones t, int calm) {
    return [=](Cloth& c) {
        c.strew(calm, [&](int x, int y) {
            const int wide = 5 + c.dice.pick(13);
            if (c.dice.pick(3) == 0) return c.bar(x, y, wide, 1, t.dark);
            c.bar(x, y, wide, 1, t.light);
            if (wide > 12) c.bar(x + wide / 2, y - 1, wide / 2 + 3, 1, t.light);
        });
    };
}

Surface shoals(Colour shallow, Colour sand) {
    return [=](Cloth& c) {
        c.strew(22, [&](int x, int y) {
            const int wide = 20 + c.dice.pick(16), high = 5 + c.dice.pick(3);
            for (int i = 0; i < high; ++i) {
                const int in = std::abs(2 * i - high + 1) * 2;
                c.bar(x + in, y + i, wide - 2 * in, 1, shallow);
            }
            if (c.dice.pick(2)) c.bar(x + 9, y + high / 2, wide - 18, 1, sand);
        });
    };
}

Surface veils() {
    return [](Cloth& c) { drift(c, {.apart = 64, .deep = false}); };
}

Surface drifts() {
    return [](Cloth& c) { drift(c, {.apart = 64, .edge = Drift::smooth}); };
}

Surface seams(Colour joint, Colour weak, Colour strong) {
    return [=](Cloth& c) {
        const auto way = swathes(c, 3);
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x)
                if (const double light = way(x, y); c.at(x, y) == joint && light > 0.6)
                    c.dot(x, y, light > 0.9 ? strong : weak);
    };
}

Surface pools(Tones t) {
    return [=](Cloth& c) {
        c.strew(
            85,
            [&](int x0, int y0) {
                const double wide = c.dice.between(13, 24), high = wide * 0.3, turn = c.dice.between(0, 6);
                const auto wet = [&](int x, int y) {
                    return std::hypot(x / wide, y / high) + 0.1 * maths::sin(x * 0.3 + turn) +
                               0.08 * maths::sin(x * 0.13 - y * 0.5) <
                           1;
                };
                for (int y = int(-high - 3); y < high + 3; ++y)
                    for (int x = int(-wide - 6); x < wide + 6; ++x)
                        if (wet(x, y))
                            c.dot(x0 + x, y0 + y, !wet(x, y - 1) ? t.dark : !wet(x, y + 1) ? t.light : t.base);
                c.bar(x0 - int(wide / 2), y0 - 1, int(wide * 0.6), 1, t.light);
                c.bar(x0 + int(wide / 5), y0 + 2, int(wide * 0.4), 1, t.light);
            },
            5);
    };
}

Surface mist(Tones t) {
    return [=](Cloth& c) {
        c.fill(t.base);
        drift(c, {.apart = 42});
        c.strew(32, [&](int x, int y) {
            const int wide = 30 + c.dice.pick(50), thick = 2 + c.dice.pick(3);
            const Colour colour = c.dice.pick(2) ? t.light : t.dark;
            for (int i = 0; i < thick; ++i)
                c.bar(x + i * 5 * (i + 1) / 2, y - i, std::max(4, wide - i * 5 * (i + 1)), 1, colour);
            c.bar(x + 8, y + 1, wide - 14, 1, colour);
        });
    };
}

Surface plain(Colour colour) {
    return [=](Cloth& c) { c.fill(colour); };
}

// Broken slabs: each pixel belongs to the nearest of many scattered points. Between two slabs runs a joint.
Surface flags(Tones t, Slabs slabs) {
    return [=](Cloth& c) {
        const int across = c.width() / slabs.size, down = std::max(2, c.height() * 3 / (slabs.size * 2));
        std::vector<Point> middles;
        for (int j = 0; j < down; ++j)
            for (int i = 0; i < across; ++i)
                middles.push_back({(i + (j % 2 ? 0.5 : 0) + c.dice.between(-0.3, 0.3)) * c.width() / across,
                                   (j + 0.5 + c.dice.between(-0.3, 0.3)) * c.height() / down});
        std::vector<int> owners(c.picture.pixels.size());
        const auto owner = [&](int x, int y) -> int& {
            return owners[std::size_t(wrapped(y, c.height()) * c.width() + wrapped(x, c.width()))];
        };
        const auto apart = [](double a, double b, double round) {
            const double d = std::fabs(a - b);
            return std::min(d, round - d);
        };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                double least = 1e9;
                const int near = y * down / c.height();
                for (int j = near - 2; j <= near + 2; ++j)
                    for (int i = 0; i < across; ++i) {
                        const int k = wrapped(j, down) * across + i;
                        const double dx = apart(x, middles[std::size_t(k)].x, c.width()),
                                     dy = apart(y, middles[std::size_t(k)].y, c.height()) * 1.7;
                        const double d = dx * dx * 0.8 + dy * dy + 6 * std::max(dx, dy);
                        if (d < least) {
                            least = d;
                            owner(x, y) = k;
                        }
                    }
            }
        const auto mixed = [](int a, int b) { return unsigned(a * 7919 + b * 104729) * 2654435761u >> 16; };
        // Here the slabs lie bare, there dust covers them and most of their joints.
        const auto way = swathes(c, 2);
        const auto bare = [&](int slab) {
            const Point& middle = middles[std::size_t(slab)];
            return slabs.dusty && way(int(middle.x), int(middle.y)) > 0.2;
        };
        const auto joint = [&](int x, int y) {
            const int a = owner(x, y);
            for (const int b : {owner(x + 1, y), owner(x, y + 1)}) {
                const int gone = slabs.worn + (!slabs.dusty ? 0 : bare(a) || bare(b) ? -3 : 4);
                if (a != b && int(mixed(std::min(a, b), std::max(a, b)) % 10) >= gone) return true;
            }
            return false;
        };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const int own = owner(x, y), lot = int(mixed(own, 3) % 10);
                if (joint(x, y))
                    c.dot(x, y, t.dark);
                else if (lot < slabs.lit && (joint(x, y - 1) || joint(x - 1, y)) && own != owner(x - 1, y - 1))
                    c.dot(x, y, t.light);
                else
                    c.dot(x, y, !bare(own) ? t.base : lot < 4 ? sunny(t.base) : lot < 5 ? shady(t.base) : t.base);
            }
    };
}

Surface terraces(Tones t) {
    return [=](Cloth& c) {
        const double across = 2 * pi / c.width(), down = 2 * pi / c.height(), turn = c.dice.between(0, 6);
        const auto high = [&](int x, int y) {
            const double u = x * across, v = y * down;
            return maths::sin(v + 1.5 * maths::sin(u + turn) + 0.5 * maths::sin(2 * u - turn)) +
                   0.3 * maths::sin(3 * u - v + turn) + 0.1 * maths::sin(11 * u + v) + 0.05 * maths::sin(29 * u);
        };
        const auto upper = [&](int x, int y) { return high(x, y) > 0.25; };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                int below = 0;  // px below the edge of the upper step
                while (below < 6 && !upper(x, y - below)) ++below;
                const bool edge = !upper(x, y + 1) || (!upper(x, y - 1) && x % 47 < 31);
                c.dot(x, y,
                      below == 0  ? (edge ? t.light : sunny(t.base))
                      : below < 4 ? t.dark
                      : below < 6 ? shady(t.base)
                                  : t.base);
            }
        const Key key{{'d', t.dark}, {'l', t.light}, {'b', t.base}};
        c.strew(
            38,
            [&](int x, int y) {
                switch (c.dice.pick(5)) {
                    case 0: return c.art(x, y, "dddddd\n     ddd", key);
                    case 1: return c.art(x, y, " ll\nlbbd\n dd", key);
                    case 2: return c.art(x, y, " lll\nlbbbd\nbbbdd\n ddd", key);
                    case 3: return c.art(x, y, "   ddd\nddd", key);
                    default: return c.art(x, y, "ld\n  ld", key);
                }
            },
            7);
    };
}

Surface sand(Tones t, Colour fleck) {
    return [=](Cloth& c) {
        c.fill(t.base);
        drifts()(c);
        const Key key{{'d', t.dark}, {'l', t.light}, {'f', fleck}};
        c.strew(
            28,
            [&](int x, int y) {
                switch (c.dice.pick(6)) {
                    case 0: return c.art(x, y, "dddddddddd\n  ddddd", key);
                    case 1: return c.art(x, y, "lllllllll\n  lllll", key);
                    case 2: return c.art(x, y, "lll\n ld", key);
                    case 3: return c.art(x, y, "dddddd\n  ddd", key);
                    case 4: return c.art(x, y, "llllll\n  ll", key);
                    default: return c.art(x, y, "ff\nfd", key);
                }
            },
            8);
    };
}

// Single waves, each with a broken crest and a dark side below it.
Surface waves(Tones t, int count, int high) {
    return [=](Cloth& c) {
        c.fill(t.base);
        drift(c, {.apart = 42});
        for (int wave = 0; wave < count; ++wave) {
            const int wide = 90 + c.dice.pick(80), x = wave * 157 % c.width() + c.dice.pick(20),
                      y = wave * c.height() / count + c.dice.pick(8);
            const double lean = c.dice.between(-0.4, 0.4);
            for (int i = 0; i < wide; ++i) {
                const double way = double(i) / wide, swell = maths::sin(pi * way);
                const int crest = y - int(high * swell * (1 + lean * way) + 2 * maths::sin(9 * way)),
                          deep = int(high * 1.2 * swell * swell);
                c.bar(x + i, crest + 1, 1, deep, t.dark);
                if (way > 0.08 && way < 0.92 && (i + wave * 13) % 61 > 5) c.dot(x + i, crest, t.light);
                if (way > 0.35 && way < 0.6) c.dot(x + i, crest - 3, t.light);
            }
        }
        c.strew(
            30,
            [&](int x, int y) {
                const Colour under = Colour(opaque(c.at(x, y)));
                if (under == t.light) return;
                const int wide = 7 + c.dice.pick(12);
                for (int i = 0; i < wide; ++i)
                    if (opaque(c.at(x + i, y)) == under) c.dot(x + i, y, under == t.base ? t.dark : t.base);
            },
            7);
    };
}

Surface planks(Tones t, int high, int length) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const int rows = c.height() / high, count = std::max(1, c.width() / length);
        const Colour grain = t.dark;
        for (int row = 0; row < rows; ++row) {
            const int top = row * c.height() / rows, foot = (row + 1) * c.height() / rows - 1,
                      offset = row * 37 + c.dice.pick(20);
            std::vector<int> ends;
            for (int i = 0; i < count; ++i) ends.push_back(offset + i * c.width() / count + c.dice.pick(length / 4));
            for (int i = 0; i < count; ++i) {  // boards differ a little in colour
                const int x = ends[std::size_t(i)], lot = c.dice.pick(10),
                          end = i + 1 < count ? ends[std::size_t(i) + 1] : ends[0] + c.width();
                c.bar(x, top, end - x, foot - top, lot < 4 ? t.base : lot < 7 ? shady(t.base) : sunny(t.base));
            }
            c.bar(0, foot, c.width(), 1, t.dark);
            for (int i = 0; i < count; ++i) {
                const int x = ends[std::size_t(i)], wide = c.width() / count;
                c.bar(x, top, 1, foot - top, t.dark);
                c.dot(x - 3, top + 2, t.dark);
                c.dot(x + 3, top + 2, t.dark);
                if (high > 7) {
                    c.dot(x - 3, foot - 3, t.dark);
                    c.dot(x + 3, foot - 3, t.dark);
                }
                if (c.dice.pick(10) < 5) c.bar(x + 1, top, 6 + c.dice.pick(wide / 2), 1, t.light);
                if (c.dice.pick(10) < 2)
                    c.bar({x + 12 + c.dice.pick(wide / 3), top + high / 2, 8 + c.dice.pick(10), 1, grain});
            }
        }
    };
}

// A woven carpet with small lozenges.
Surface carpet(Colour ground, Colour pattern) {
    return [=](Cloth& c) {
        c.fill(ground);
        const Key key{{'s', sunny(ground)}, {'p', pattern}};
        for (int y = 0; y < c.height(); y += 8)
            for (int x = y % 16; x < c.width(); x += 16) c.art(x, y, "  s\n s s\ns p s\n s s\n  s", key);
    };
}

Surface tiles(Colour one, Colour other, Colour joint) {
    return [=](Cloth& c) {
        const int across = c.width() / 24 * 2, down = c.height() / 18 * 2;
        for (int j = 0; j < down; ++j)
            for (int i = 0; i < across; ++i) {
                const int x = i * c.width() / across, y = j * c.height() / down;
                const int wide = (i + 1) * c.width() / across - x, high = (j + 1) * c.height() / down - y;
                c.bar(x, y, wide, high, joint);
                c.bar(x, y, wide - 1, high - 1, (i + j) % 2 ? other : one);
            }
    };
}

Surface grating(Colour ground, Colour bar, Colour light) {
    return [=](Cloth& c) {
        c.fill(ground);
        for (int x = 0; x < c.width(); x += 32)
            for (int y = 0; y < c.height(); y += 32) {
                const int lot = c.dice.pick(5);
                if (lot < 3) c.bar(x, y, 32, 32, lot ? sunny(ground) : shady(ground));
                c.bar(x, y, 32, 2, bar);
                c.bar(x, y, 2, 32, bar);
                c.bar(x + 2, y + 2, 30, 1, lighter(ground, -1));
                c.bar(x + 2, y + 2, 1, 30, lighter(ground, -1));
                c.bar(x, y, 2, 2, light);
                if (c.dice.pick(3) == 0)
                    for (int i = 0; i < 14; ++i) c.bar(x + 22 - i, y + 7 + i, 3, 1, lighter(ground));
                else if (c.dice.pick(2))
                    c.bar(x + 12, y, 9, 1, light);
            }
    };
}

Surface mosaic(Tones t) {  // small stones that stand on their corners; in rows they would look like a wall
    return [=](Cloth& c) {
        const int across = c.width() / 8, down = c.height() / 8;
        const auto stone = [&](int x, int y) { return lozenge((x + 0.5) / 8, (y + 0.5) / 8); };
        std::vector<int> looks;
        for (int i = 0; i < 4 * across * down; ++i) looks.push_back(c.dice.pick(9));
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const Stone here = stone(x, y);
                const int look =
                    looks[std::size_t(wrapped(here.y, 2 * down) * 2 * across + wrapped(here.x, 2 * across))];
                const bool joint = here != stone(x + 1, y) || here != stone(x, y + 1);
                c.dot(x, y, joint ? t.dark : look == 0 ? t.light : look < 3 ? sunny(t.base) : t.base);
            }
    };
}

// The colours of a network. Grey and black networks get lighter ones: on the dark floor one would not see their lines.
Colour code(Ramp ramp, int tone) {
    constexpr Colour grey[] = {night4, night5, steel1, steel3, steel5},
                     black[] = {night3, night4, night5, steel1, steel3};
    return ramp == Ramp::steel ? grey[tone - 1] : ramp == Ramp::night ? black[tone - 1] : of(ramp, tone);
}

Surface bits(Ramp r) {
    return [=](Cloth& c) {
        const Colour faint = code(r, 1), line = code(r, 2), mid = code(r, 3), node = code(r, 4);
        c.fill(night3);
        const auto way = swathes(c, 2);
        for (int y = 0; y < c.height(); y += 32)
            for (int x = 0; x < c.width(); x += 32) {
                if (way(x, y) > 0) c.bar(x, y, 32, 32, sunny(night3));
                c.bar(x, y, 32, 1, line);
                c.bar(x, y + 1, 32, 1, faint);
                c.bar(x, y, 1, 32, line);
                c.bar(x + 1, y + 1, 1, 31, faint);
                const int kind = c.dice.pick(7);
                if (kind < 2) {
                    for (int i = 0; i < 12; ++i) {
                        c.dot(x + 11 + i, y + 11, faint);
                        c.dot(x + 11 + i, y + 22, faint);
                        c.dot(x + 11, y + 11 + i, faint);
                        c.dot(x + 22, y + 11 + i, faint);
                    }
                } else if (kind == 2) {
                    c.bar(x + 6, y + 21, 20, 1, faint);
                    c.bar(x + 25, y + 16, 1, 5, faint);
                } else if (kind == 3) {
                    c.bar(x + 7, y + 8, 2, 2, line);
                    c.bar(x + 11, y + 8, 2, 1, line);
                }
            }
        for (int y = 0; y < c.height(); y += 32)
            for (int x = 0; x < c.width(); x += 32) {
                c.bar(x - 1, y, 4, 2, mid);
                c.bar(x, y - 1, 2, 4, mid);
                c.bar(x, y, 2, 2, node);
            }
    };
}

Surface lit_cells(Ramp r) {
    return [=](Cloth& c) {
        const Colour ground = code(r, 2), cell = code(r, 3), bright = code(r, 4);
        c.fill(ground);
        for (int y = 0; y < c.height(); y += 16)
            for (int x = 0; x < c.width(); x += 16) {
                c.bar(x + 2, y + 2, 12, 12, cell);
                c.bar(x + 2, y + 2, 12, 1, bright);
                c.bar(x + 2, y + 2, 1, 4, bright);
                if (c.dice.pick(4) == 0)
                    c.bar(x + 6, y + 6, 4, 4, bright);
                else if (c.dice.pick(4) == 0)
                    c.bar(x + 5, y + 10, 6, 1, ground);
            }
    };
}

Surface belt(Colour ground, Colour arrow, Colour edge) {
    return [=](Cloth& c) {
        c.fill(ground);
        for (int y = 0; y < c.height(); y += 16) {
            c.bar(0, y, c.width(), 1, lighter(ground, -1));
            c.bar(0, y + 15, c.width(), 1, edge);
            for (int x = 0; x < c.width(); x += 16)
                for (int i = 0; i < 9; ++i) {
                    const int in = i < 5 ? i : 8 - i;
                    c.bar(x + 3 + in, y + 3 + i, 3, 1, x % 32 ? arrow : lighter(arrow, -1));
                }
        }
    };
}

Surface striped(Tones plate, Colour stripe) {
    return [=](Cloth& c) {
        paving(plate.base, plate.base, plate.dark, {.cut = square, .across = 4, .down = 4})(c);
        for (int y = 0; y < c.height(); y += 32)
            for (int x = 0; x < c.width(); ++x)
                for (int j = 3; j < 8; ++j)
                    if (opaque(c.at(x, y + j)) == plate.base) c.dot(x, y + j, (x + j) % 12 < 6 ? stripe : night3);
    };
}

Surface strewn(Colour light, int grid, int out_of_ten) {
    return [=](Cloth& c) {
        c.strew(
            grid, [&](int x, int y) { c.dot(x, y, light); }, out_of_ten);
    };
}

// The floor of a hall: steel plates of many sizes, bolted down.
Surface hall_plates(Tones t) {
    return [=](Cloth& c) {
        constexpr int across = 8, size = 32;  // px, of the smallest plate
        // Each letter is a plate. Its kind stands in `kinds`: ribbed, dark, light, a grate or a hatch.
        constexpr std::string_view plan =
            "aabbbcdd"
            "aaeefcdd"
            "gheefiii"
            "ghjjjkll"
            "mmmnnkll"
            "mmmoppqq"
            "rssotttu"
            "rssotttu";
        constexpr std::string_view kinds = "r..dlr.g.r.hl.g.dr..d";
        const Colour light = sunny(t.base), shade = shady(t.base);
        c.fill(t.dark);
        for (std::size_t i = 0; i < kinds.size(); ++i) {
            const int from = int(plan.find(char('a' + i))), to = int(plan.rfind(char('a' + i)));
            const int x = from % across * size, y = from / across * size, wide = to % across * size + size - x - 1,
                      high = to / across * size + size - y - 1;
            const char kind = kinds[i];
            const auto framed = [&](int in, Colour face) {
                c.bar(x + in, y + in, wide - 2 * in, high - 2 * in, face);
                c.bar(x + in, y + in, wide - 2 * in, 1, t.light);
                c.bar(x + in, y + in, 1, high - 2 * in, light);
                c.bar(x + in, y + high - in - 1, wide - 2 * in, 1, shade);
            };
            framed(0, kind == 'd' ? shade : kind == 'l' ? light : t.base);
            if (kind == 'r')
                for (int v = 7; v < high - 6; v += 5)
                    for (int u = 8 + v % 2 * 5; u < wide - 8; u += 10)
                        for (int k = 0; k < 4; ++k) {
                            const int up = v % 2 ? k : 3 - k;
                            c.dot(x + u + k, y + v + up, light);
                            c.dot(x + u + k, y + v + up + 1, shade);
                        }
            if (kind == 'g') {
                c.picture.frame(x + 6, y + 6, wide - 12, high - 12, t.dark);
                for (int v = 9; v < high - 9; v += 4)
                    for (int u = 9; u < wide - 9; u += 4) c.bar(x + u, y + v, 2, 2, t.dark);
            }
            if (kind == 'h') {
                c.picture.frame(x + 7, y + 7, wide - 14, high - 14, t.dark);
                framed(8, t.base);
                for (const int v : {12, high - 15}) c.bar(x + wide / 2 - 5, y + v, 10, 2, t.dark);
            }
            for (const int u : {3, wide - 5})  // bolts
                for (const int v : {3, high - 5}) {
                    c.bar(x + u, y + v, 2, 2, t.dark);
                    c.dot(x + u, y + v, t.light);
                }
        }
    };
}

// A floor of glassy plates in wide rings, some of them pale.
Surface ring_plates(Tones t) {
    return [=](Cloth& c) {
        const int rows = c.height() / 32, count = 5;
        std::vector<int> plate(c.picture.pixels.size());
        std::vector<int> offsets, slants;
        for (int i = 0; i < rows * count; ++i) {
            offsets.push_back(c.dice.pick(18));
            slants.push_back(c.dice.pick(17) - 8);
        }
        const auto at = [&](int x, int y) -> int& {
            return plate[std::size_t(wrapped(y, c.height()) * c.width() + wrapped(x, c.width()))];
        };
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const int bend = int(5 * maths::sin(2 * pi * x / c.width()) + 100) - 100,
                          row = wrapped(y + bend, c.height()) / 32;
                int owner = count - 1;
                for (int i = 0; i < count; ++i) {
                    const int k = row * count + i;
                    if (x >= i * c.width() / count + offsets[std::size_t(k)] +
                                 slants[std::size_t(k)] * ((y + bend) % 32) / 32)
                        owner = i;
                }
                at(x, y) = row * count + owner;
            }
        std::vector<Colour> glass;
        for (int i = 0; i < rows * count; ++i) {
            const int lot = c.dice.pick(8);
            glass.push_back(lot < 2 ? t.light : lot < 4 ? sunny(t.base) : lot < 5 ? shady(t.base) : t.base);
        }
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x) {
                const int own = at(x, y);
                const Colour base = glass[std::size_t(own)];
                const bool joint = own != at(x + 1, y) || own != at(x, y + 1);
                const bool lit = own != at(x, y - 2) && own == at(x, y - 1) && own % 3 != 1;
                c.dot(x, y, joint ? t.dark : lit ? lighter(Colour(opaque(base))) : base);
            }
    };
}

// Slanted bands of light on a polished floor: everything under them is one tone lighter.
Surface gleam() {
    return [](Cloth& c) {
        const auto band = [&](int x, int y, int wide, int high) {
            for (int j = 0; j < high; ++j)
                for (int i = 0; i < wide; ++i) c.dot(x + i - j / 2, y + j, lighter(c.at(x + i - j / 2, y + j)));
        };
        band(60, 10, 15, 70);
        band(80, 10, 4, 58);
        band(210, 120, 20, 96);
        band(236, 120, 5, 80);
    };
}

Surface rug(Colour ground, Colour pattern, Colour dot) {
    return [=](Cloth& c) {
        c.fill(ground);
        for (int y = 0; y < c.height(); y += 16)
            for (int x = 0; x < c.width(); x += 32) {
                const int middle = x + 16 + y / 16 % 2 * 16;
                for (int i = 0; i < 7; ++i)
                    for (int side : {-1, 1}) {
                        c.bar(middle + side * (13 - 2 * i) - 1, y + 8 - i, 2, 1, pattern);
                        c.bar(middle + side * (13 - 2 * i) - 1, y + 8 + i, 2, 1, pattern);
                    }
                c.bar(middle - 1, y + 7, 3, 3, dot);
                c.bar(middle + 15, y + 8, 2, 1, pattern);
            }
    };
}
