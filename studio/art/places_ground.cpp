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
