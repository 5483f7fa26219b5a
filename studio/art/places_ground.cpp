#include <algorithm>
#include <cstdlib>

#include "places_kit.h"
#include "runtime/maths.h"

namespace {
int wrapped(int i, int size) { return ((i % size) + size) % size; }
}

Colour Cloth::at(int x, int y) const {
    return picture.at(wrapped(x, width()), upwards ? wrapped(y, height()) : y);
}
void Cloth::dot(int x, int y, Colour c) { picture.dot(wrapped(x, width()), upwards ? wrapped(y, height()) : y, c); }
void Cloth::bar(int x, int y, int w, int h, Colour c) {
    for (int j = 0; j < h; ++j)
        for (int i = 0; i < w; ++i) dot(x + i, y + j, c);
}
void Cloth::art(int x, int y, std::string_view rows, const std::vector<Picture::Key>& key) {
    int i = x;
    for (char letter : rows) {
        if (letter == '\n') {
            i = x, ++y;
            continue;
        }
        for (const auto& k : key)
            if (k.letter == letter) dot(i, y, k.colour);
        ++i;
    }
}
void Cloth::strew(int grid, const std::function<void(int, int)>& draw, int out_of_ten) {
    const int across = std::max(1, width() / grid), down = std::max(1, height() / grid);
    for (int j = 0; j < down; ++j)
        for (int i = 0; i < across; ++i) {
            const int x = i * width() / across + dice.pick(grid) + (j % 2) * grid / 2, y = j * height() / down + dice.pick(grid);
            if (dice.pick(10) < out_of_ten) draw(x, y);
        }
}

Surface both(Surface below, Surface above) {
    return [=](Cloth& c) { below(c), above(c); };
}

Surface stones(Tones t, Stones s) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const int rows = std::max(1, (c.height() + s.high / 2) / s.high), count = std::max(1, 2 * c.width() / (s.narrow + s.wide));
        std::vector<int> above;
        for (int row = 0; row < rows; ++row) {
            const int top = row * c.height() / rows, foot = (row + 1) * c.height() / rows - 1;
            // Of a few tries the row whose joints keep farthest from those above.
            std::vector<int> joints;
            int best = -1;
            for (int attempt = 0; attempt < 12; ++attempt) {
                std::vector<int> tried;
                const int offset = c.dice.pick(c.width()), play = std::max(1, (s.wide - s.narrow) / 2);
                for (int i = 0; i < count; ++i) tried.push_back((offset + i * c.width() / count + c.dice.pick(play + 1)) % c.width());
                int nearest = c.width();
                for (int a : above)
                    for (int b : tried) nearest = std::min({nearest, std::abs(a - b), c.width() - std::abs(a - b)});
                if (nearest > best) best = nearest, joints = tried;
            }
            std::sort(joints.begin(), joints.end());
            for (int i = 0; i < count; ++i) {
                const int left = joints[std::size_t(i)], right = joints[std::size_t((i + 1) % count)] + (i + 1 == count ? c.width() : 0);
                const int wide = right - left, high = foot - top;
                if (c.dice.pick(10) < s.lit) {
                    c.bar(left + 1 + s.cut, top, std::max(2, (wide - 3) * s.glint / 10), 1, t.light);
                    c.bar(left + 1, top + s.cut, 1, std::max(2, (high - 2) * s.glint / 10), t.light);
                }
                // The joint on the left, with cut corners, and the one below.
                if (c.dice.pick(10) < s.open) {
                    c.bar(left, top, 1, 2 + c.dice.pick(2), t.dark);
                    c.bar(left, foot - 2, 1, 2, t.dark);
                } else c.bar(left, top, 1, high, t.dark);
                if (s.cut) {
                    c.bar(left - 1, foot - 1, 3, 1, t.dark);
                    c.dot(left - 1, top, t.dark);
                }
                const int from = 2 + c.dice.pick(std::max(1, wide / 3)), gap = wide / 3 + c.dice.pick(std::max(1, wide / 3));
                const bool open = c.dice.pick(10) < s.open;
                for (int x = 0; x < wide; ++x)
                    if (!open || x < from || x >= from + gap) c.dot(left + x, foot, t.dark);
            }
            above = joints;
        }
    };
}

Surface meadow(Colour grass, bool flowers) {
    return [=](Cloth& c) {
        const Colour dark = lighter(grass, -1), deep = lighter(grass, -2), light = lighter(grass);
        const Key key{{'d', dark}, {'k', deep}, {'l', light}};
        c.fill(grass);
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
        c.strew(30, [&](int x, int y) {
            const Colour petal = petals[c.dice.pick(6)];
            c.bar(x, y, 2, 2, petal);
            c.dot(x + 1, y + 1, lighter(petal, -1));
            c.dot(x + 1, y + 2, deep);
        }, 6);
    };
}

Surface water(Tones t, int calm) {
    return [=](Cloth& c) {
        c.fill(t.base);
        c.strew(calm, [&](int x, int y) {
            const int wide = 6 + c.dice.pick(12);
            c.bar(x, y, wide, 1, t.light);
            c.bar(x + wide / 3, y - 1, wide / 3, 1, t.light);
            c.bar(x + 2, y + 1, wide, 1, t.dark);
        });
    };
}

// Flat clouds with round heads, their lower edge level.
Surface sky(Colour ground, Colour cloud, Colour star) {
    return [=](Cloth& c) {
        c.fill(ground);
        c.strew(43, [&](int x, int y) { c.dot(x, y, star); }, 6);
        c.strew(64, [&](int x, int y) {
            const int wide = 44 + c.dice.pick(50);
            c.bar(x - 6, y + 1, wide, 1, cloud);
            c.bar(x, y, wide, 1, cloud);
            for (int head = 0, at = 4; at + 12 < wide; ++head) {
                const int r = 5 + c.dice.pick(6), high = r * 2 / 3;
                for (int j = 0; j < high; ++j) {
                    const int half = int(std::sqrt(double(high * high - j * j)) * r / high + 0.5);
                    c.bar(x + at + r - half, y - 1 - j, 2 * half, 1, cloud);
                }
                at += r + c.dice.pick(r);
            }
        }, 8);
    };
}

Surface plain(Colour colour) {
    return [=](Cloth& c) { c.fill(colour); };
}

// Every pixel belongs to the nearest of many scattered points; a joint runs where the owner changes.
Surface flags(Tones t, int size, int open, int lit) {
    return [=](Cloth& c) {
        const int across = c.width() / size, down = std::max(2, c.height() * 3 / (size * 2));
        std::vector<Point> middles;
        for (int j = 0; j < down; ++j)
            for (int i = 0; i < across; ++i)
                middles.push_back({(i + (j % 2 ? 0.5 : 0) + c.dice.between(-0.3, 0.3)) * c.width() / across,
                                   (j + 0.5 + c.dice.between(-0.3, 0.3)) * c.height() / down});
        std::vector<int> owners(c.picture.pixels.size());
        const auto owner = [&](int x, int y) -> int& {
            return owners[std::size_t(wrapped(y, c.height()) * c.width() + wrapped(x, c.width()))];
        };
        const auto way = [](double a, double b, double round) {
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
                        const double dx = way(x, middles[std::size_t(k)].x, c.width()), dy = way(y, middles[std::size_t(k)].y, c.height()) * 1.7;
                        const double d = dx * dx * 0.8 + dy * dy + 6 * std::max(dx, dy);
                        if (d < least) least = d, owner(x, y) = k;
                    }
            }
        const auto mixed = [](int a, int b) { return unsigned(a * 7919 + b * 104729) * 2654435761u >> 16; };
        const auto joint = [&](int x, int y) {
            const int a = owner(x, y);
            for (const int b : {owner(x + 1, y), owner(x, y + 1)})
                if (a != b && int(mixed(std::min(a, b), std::max(a, b)) % 10) >= open) return true;
            return false;
        };
        c.fill(t.base);
        for (int y = 0; y < c.height(); ++y)
            for (int x = 0; x < c.width(); ++x)
                if (joint(x, y)) c.dot(x, y, t.dark);
                else if (int(mixed(owner(x, y), 3) % 10) < lit && (joint(x, y - 1) || joint(x - 1, y)) && owner(x, y) != owner(x - 1, y - 1))
                    c.dot(x, y, t.light);
    };
}

Surface rock(Tones t) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const Key key{{'d', t.dark}, {'l', t.light}, {'k', lighter(t.dark, -1)}};
        // Long streaks, rising or falling by one pixel now and then.
        c.strew(43, [&](int x, int y) {
            const Colour colour = c.dice.pick(5) < 3 ? t.dark : t.light;
            const int slope = c.dice.pick(3) - 1, pieces = 3 + c.dice.pick(4);
            for (int i = 0; i < pieces; ++i) {
                const int wide = 4 + c.dice.pick(8);
                c.bar(x, y, wide, colour == t.dark && i > 0 && i + 2 < pieces && pieces > 4 ? 2 : 1, colour);
                x += wide, y += slope;
            }
        });
        c.strew(30, [&](int x, int y) {
            switch (c.dice.pick(5)) {
                case 0: return c.art(x, y, "dddddddd\n dddd", key);
                case 1: return c.art(x, y, "llld\nd ld\n dd", key);
                case 2: return c.art(x, y, "lllll\n  lll", key);
                case 3: return c.art(x, y, "ddddd\n dd", key);
                default: return c.art(x, y, "lld\n dd", key);
            }
        }, 8);
    };
}

Surface sand(Tones t, Colour fleck) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const Key key{{'d', t.dark}, {'l', t.light}, {'f', fleck}};
        c.strew(28, [&](int x, int y) {
            switch (c.dice.pick(6)) {
                case 0: return c.art(x, y, "dddddddddd\n  ddddd", key);
                case 1: return c.art(x, y, "lllllllll\n  lllll", key);
                case 2: return c.art(x, y, "lll\n ld", key);
                case 3: return c.art(x, y, "dddddd\n  ddd", key);
                case 4: return c.art(x, y, "llllll\n  ll", key);
                default: return c.art(x, y, "ff\nfd", key);
            }
        }, 8);
    };
}

Surface waves(Tones t, int count, int high) {
    return [=](Cloth& c) {
        c.fill(t.base);
        for (int wave = 0; wave < count; ++wave) {
            const int round = 1 + c.dice.pick(2);
            const double from = c.dice.between(0, 2 * pi), middle = (wave + 0.5) * c.height() / count;
            int gap = 0, run = 20;
            for (int x = 0; x < c.width(); ++x) {
                const double turn = 2 * pi * x / c.width();
                const int y = int(middle + high * maths::sin(round * turn + from) + high * 0.4 * maths::sin((round + 2) * turn + 2 * from) + 1000) - 1000;
                if (run-- > 0) {
                    c.dot(x, y, t.light);
                    c.bar(x, y + 1, 1, 2, t.dark);
                    if (run == 0) gap = 8 + c.dice.pick(30);
                } else if (--gap <= 0) run = 14 + c.dice.pick(50);
            }
        }
        c.strew(38, [&](int x, int y) { c.bar(x, y, 5 + c.dice.pick(10), 1, c.dice.pick(3) ? t.dark : t.light); }, 7);
    };
}

Surface planks(Tones t, int high, int length) {
    return [=](Cloth& c) {
        c.fill(t.base);
        const int rows = c.height() / high, count = std::max(1, c.width() / length);
        const Colour grain = t.dark;
        for (int row = 0; row < rows; ++row) {
            const int top = row * c.height() / rows, foot = (row + 1) * c.height() / rows - 1, offset = row * 37 + c.dice.pick(20);
            c.bar(0, foot, c.width(), 1, t.dark);
            for (int i = 0; i < count; ++i) {
                const int x = offset + i * c.width() / count + c.dice.pick(length / 4), wide = c.width() / count;
                c.bar(x, top, 1, foot - top, t.dark);
                c.dot(x - 3, top + 2, t.dark), c.dot(x + 3, top + 2, t.dark);
                if (high > 7) c.dot(x - 3, foot - 3, t.dark), c.dot(x + 3, foot - 3, t.dark);
                if (c.dice.pick(10) < 5) c.bar(x + 1, top, 6 + c.dice.pick(wide / 2), 1, t.light);
                if (c.dice.pick(10) < 2) c.bar(x + 12 + c.dice.pick(wide / 3), top + high / 2, 8 + c.dice.pick(10), 1, grain);
            }
        }
    };
}

Surface carpet(Colour ground, Colour pattern) {
    return [=](Cloth& c) {
        c.fill(ground);
        for (int y = 3; y < c.height(); y += 8)
            for (int x = c.dice.pick(6); x < c.width();) {
                const int wide = 4 + c.dice.pick(12);
                c.bar(x, y, std::min(wide, c.width() - x), 1, pattern);
                x += wide + 3 + c.dice.pick(3) * 3;
            }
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
                c.bar(x, y, 32, 2, bar), c.bar(x, y, 2, 32, bar);
                c.bar(x + 2, y + 2, 30, 1, lighter(ground, -1)), c.bar(x + 2, y + 2, 1, 30, lighter(ground, -1));
                c.bar(x, y, 2, 2, light);
                if (c.dice.pick(3) == 0)
                    for (int i = 0; i < 14; ++i) c.bar(x + 22 - i, y + 7 + i, 3, 1, lighter(ground));
                else if (c.dice.pick(2)) c.bar(x + 12, y, 9, 1, light);
            }
    };
}

// Small stones in four tones, laid in waves.
Surface mosaic(Tones t) {
    return [=](Cloth& c) {
        c.fill(t.dark);
        const int across = c.width() / 8, down = c.height() / 6;
        for (int j = 0; j < down; ++j)
            for (int i = 0; i < across; ++i) {
                const int x = i * c.width() / across + (j % 2) * 4, y = j * c.height() / down, high = (j + 1) * c.height() / down - y - 1;
                const int wave = int(4 + 3 * maths::sin(2 * pi * i / across * 2)) + j;
                const Colour colour = wave % 8 == 0 ? t.light : c.dice.pick(9) == 0 ? t.light : t.base;
                c.bar(x, y, 7, high, colour);
                if (c.dice.pick(6) == 0) c.bar(x, y, 5, 1, lighter(colour));
            }
    };
}

// Grey and black networks need their lines lighter to be seen on the dark floor.
Colour code(Ramp ramp, int tone) {
    constexpr Colour grey[] = {night4, night5, steel1, steel3, steel5}, black[] = {night3, night4, night5, steel1, steel3};
    return ramp == Ramp::steel ? grey[tone - 1] : ramp == Ramp::night ? black[tone - 1] : of(ramp, tone);
}

Surface bits(Ramp r) {
    return [=](Cloth& c) {
        const Colour faint = code(r, 1), line = code(r, 2), mid = code(r, 3), node = code(r, 4);
        c.fill(night2);
        for (int y = 0; y < c.height(); y += 32)
            for (int x = 0; x < c.width(); x += 32) {
                c.bar(x, y, 32, 1, line), c.bar(x, y + 1, 32, 1, faint);
                c.bar(x, y, 1, 32, line), c.bar(x + 1, y + 1, 1, 31, faint);
                const int kind = c.dice.pick(7);
                if (kind < 2) {
                    for (int i = 0; i < 12; ++i)
                        c.dot(x + 11 + i, y + 11, faint), c.dot(x + 11 + i, y + 22, faint), c.dot(x + 11, y + 11 + i, faint), c.dot(x + 22, y + 11 + i, faint);
                } else if (kind == 2) c.bar(x + 6, y + 21, 20, 1, faint), c.bar(x + 25, y + 16, 1, 5, faint);
                else if (kind == 3) c.bar(x + 7, y + 8, 2, 2, line), c.bar(x + 11, y + 8, 2, 1, line);
            }
        for (int y = 0; y < c.height(); y += 32)
            for (int x = 0; x < c.width(); x += 32) {
                c.bar(x - 1, y, 4, 2, mid), c.bar(x, y - 1, 2, 4, mid);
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
                if (c.dice.pick(4) == 0) c.bar(x + 6, y + 6, 4, 4, bright);
                else if (c.dice.pick(4) == 0) c.bar(x + 5, y + 10, 6, 1, ground);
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
        stones(plate, {.high = 32, .narrow = 60, .wide = 68, .open = 0, .lit = 9, .glint = 3, .cut = 0})(c);
        for (int y = 0; y < c.height(); y += 32)
            for (int x = 0; x < c.width(); ++x)
                for (int j = 3; j < 8; ++j)
                    if (c.at(x, y + j) == plate.base) c.dot(x, y + j, (x + j) % 12 < 6 ? stripe : night3);
    };
}

Surface strewn(Colour light, int grid, int out_of_ten) {
    return [=](Cloth& c) {
        c.strew(grid, [&](int x, int y) { c.dot(x, y, light); }, out_of_ten);
    };
}

Surface rivets(Colour colour, int across, int down) {
    return [=](Cloth& c) {
        for (int y = 3; y < c.height(); y += down)
            for (int x = 3; x < c.width(); x += across)
                if (c.dice.pick(3)) c.dot(x, y, colour);
        c.strew(90, [&](int x, int y) { c.bar(x, y, 10, 1, colour), c.bar(x, y + 2, 10, 1, colour); }, 7);
    };
}

Surface space(Colour nebula) {
    return [=](Cloth& c) {
        c.fill(night1);
        if (nebula != clear)
            c.strew(100, [&](int x, int y) {
                for (int i = 0; i < 26; ++i) c.bar(x + i * 2 - c.dice.pick(9), y + i / 2 + c.dice.pick(3), 18 - std::abs(i - 13), 1, nebula);
            });
        c.strew(13, [&](int x, int y) { c.dot(x, y, c.dice.pick(3) ? night4 : night5); }, 7);
        c.strew(26, [&](int x, int y) { c.dot(x, y, steel1); }, 7);
        c.strew(44, [&](int x, int y) {
            c.bar(x - 1, y, 3, 1, night5), c.bar(x, y - 1, 1, 3, night5);
            c.dot(x, y, steel5);
        }, 8);
    };
}

// Ledges one below the other, each darker.
Surface chasm(Tones ledge, Colour depth) {
    return [=](Cloth& c) {
        c.fill(depth);
        const Colour far = depth == night1 ? night2 : lighter(depth);
        const auto shelf = [&](int x, int y, int wide, int high, Colour top, Colour body, Colour joint) {
            int up = 0;
            for (int i = 0; i < wide; ++i) {
                if (i % 7 == 0) up = c.dice.pick(3);
                const int low = high - (i * 5 / wide + 2) % 4 * 2 + (i % 9 < 4 ? 2 : 0);
                c.bar(x + i, y + up, 1, low, body);
                c.dot(x + i, y + up, top);
                if (i % 11 == 6 || i % 17 == 3) c.bar(x + i, y + up + 2, 1, low - 5, joint);
            }
        };
        for (int i = 0; i < 4; ++i) shelf(i * 64 + c.dice.pick(30), 6 + (i % 2) * 60 + c.dice.pick(20), 40 + c.dice.pick(30), 22, far, far, depth);
        for (int i = 0; i < 4; ++i)
            shelf(i * 64 + c.dice.pick(30), 30 + (i % 2) * 62 + c.dice.pick(16), 34 + c.dice.pick(30), 18, ledge.base, ledge.dark, depth);
        for (int i = 0; i < 2; ++i) shelf(i * 130 + c.dice.pick(50), 50 + i * 60, 30 + c.dice.pick(20), 16, ledge.light, ledge.base, ledge.dark);
    };
}

Surface seam() {
    return [](Cloth& c) {
        constexpr Colour heat[] = {red1, red2, red3, red4};
        for (int ring = 0; ring < 4; ++ring)
            for (int y = 0; y < c.height(); ++y) {
                const double turn = 2 * pi * y / c.height();
                const int x = int(150 + 13 * maths::sin(turn) + 5 * maths::sin(3 * turn + 1)), half = 11 - ring * 3 + int(2 * maths::sin(5 * turn + ring));
                c.bar(x - half, y, 2 * half, 1, heat[ring]);
            }
        c.strew(50, [&](int x, int y) { c.dot(x, y, red4), c.dot(x, y + 1, gold4); }, 6);
    };
}

// Strips of fields, a hedge between every two.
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

Surface far_town(Colour ground, Colour land, Colour lamp) {
    return [=](Cloth& c) {
        c.fill(ground);
        for (int i = 0; i < 3; ++i)
            for (int x = 0; x < c.width(); ++x) {
                const double turn = 2 * pi * x / c.width();
                const int top = i * 43 + 8 + int(6 * maths::sin(turn * (i + 1) + 2 * i) + 3 * maths::sin(turn * 5 + i));
                c.bar(x, top, 1, 16, land);
            }
        c.strew(15, [&](int x, int y) {
            if (c.at(x, y) != land) return;
            const int kind = c.dice.pick(4);
            c.dot(x, y, kind ? lighter(lamp, -1) : lamp);
            if (kind == 1) c.dot(x + 2, y, lighter(lamp, -2)), c.dot(x + 4, y, lighter(lamp, -1));
        }, 8);
    };
}

Surface shards(Colour ground, Colour shard) {
    return [=](Cloth& c) {
        c.fill(ground);
        const Key key{{'a', lighter(shard, -1)}, {'b', shard}, {'c', lighter(shard, -2)}};
        c.strew(85, [&](int x, int y) {  // far shapes, hardly seen
            const int wide = 40 + c.dice.pick(40);
            for (int i = 0; i < 20; ++i) c.bar(x + i, y + i, wide - 2 * i > 0 ? wide - 2 * i : 1, 1, lighter(ground));
        });
        c.strew(43, [&](int x, int y) {
            switch (c.dice.pick(4)) {
                case 0: return c.art(x, y, " b\nbba\nbac\nbac\nbac\n ac\n c", key);
                case 1: return c.art(x, y, "  b\n ba\n bac\nbbac\nbaac\n bac\n bac\n  c", key);
                case 2: return c.art(x, y, "b\nba\nac\n c", key);
                default: return c.bar(x, y, 24 + c.dice.pick(20), 1, lighter(shard, -2));
            }
        }, 8);
        c.strew(50, [&](int x, int y) { c.dot(x, y, lighter(shard)); }, 5);
    };
}

Surface tracks(Colour ground, Colour track) {
    return [=](Cloth& c) {
        c.fill(ground);
        c.strew(32, [&](int x, int y) {
            const int down = 12 + c.dice.pick(40), across = 6 + c.dice.pick(26);
            if (c.dice.pick(2)) {
                for (int i = 0; i < down; i += 3) c.bar(x, y + i, 3, 2, track);
            } else {
                c.bar(x, y, 1, down, track);
                c.bar(x, y + down, across, 1, track);
                c.bar(x + across, y + down - 1, 3, 3, track);
            }
        }, 8);
    };
}

Surface columns(Colour ground, Colour column) {
    return [=](Cloth& c) {
        c.fill(ground);
        for (int i = 0; i < 4; ++i) {
            const int x = i * 64 + c.dice.pick(40), y = c.dice.pick(c.height()), high = 40 + c.dice.pick(40), wide = 9 + c.dice.pick(5);
            c.bar(x, y, wide, high, column);
            c.bar(x - 2, y, wide + 4, 4, column);
            for (int j = 3; j < wide - 1; j += 3) c.bar(x + j, y + 5, 1, high - 8, ground);
            for (int j = 0; j < 5; ++j) c.bar(x - 5 + c.dice.pick(8), y + high + 2 + 3 * j, wide + 2 - j, 1, column);
        }
        c.strew(30, [&](int x, int y) { c.bar(x, y, 6 + c.dice.pick(20), 1, column); }, 7);
    };
}
