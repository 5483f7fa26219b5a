#include "picture.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace {
constexpr std::array<std::uint32_t, solid_colours> palette{
    0x07060f, 0x141425, 0x26263e, 0x3a3d5a, 0x565c77,  // night
    0x707a90, 0x8f9dae, 0xb2c0cb, 0xd5e0e6, 0xf8f9f4,  // steel
    0x470c20, 0x82082a, 0xc21628, 0xec5639, 0xfa9d68,  // red
    0x6d3714, 0xa25f12, 0xd48e00, 0xf3c530, 0xf8ee9f,  // gold
    0x003336, 0x005c4a, 0x1a8a51, 0x6cb84f, 0xc8e273,  // green
    0x261d57, 0x2f3b97, 0x2a6cc9, 0x40a5e3, 0x8fdcef,  // blue
    0x2d134c, 0x571f84, 0x8d3cb6, 0xc270cf, 0xedacde,  // violet
    0x301717, 0x552e25, 0x805037, 0xaa7b54, 0xcfaa7c,  // earth
    0x723b32, 0xa16249, 0xcb8f6a, 0xe8ba92, 0xf7ddbe,  // skin
    0x043247, 0x005d6e, 0x0d9298, 0x3accc5, 0xa3f3e8,  // teal
};
}

Colour lighter(Colour c, int steps) {
    if (c == clear) return clear;
    const int kind = (c - 1) / solid_colours * solid_colours;  // solid, glass, veil and so on: see solid_colours
    const Ramp r = ramp(c);
    const int t = tone(c) + steps;
    if (r == Ramp::skin && t < 1) return Colour(kind + (t == 0 ? earth2 : earth1));
    return Colour(kind + of(r, t));
}

static Rgba solid(Colour c) {
    const std::uint32_t rgb = palette[std::size_t(c - 1)];
    return {std::uint8_t(rgb >> 16), std::uint8_t(rgb >> 8), std::uint8_t(rgb), 255};
}

// The next lighter or darker tone. Beyond a ramp's lightest tone comes white, beyond its darkest one black. But night
// and steel are one row of greys, so night5 and steel1 are neighbours, and after the darkest skin comes earth.
static Colour neighbour(Colour c, bool up) {
    if (up) return c == night5 ? steel1 : tone(c) == 5 ? steel5 : lighter(c);
    return c == steel1 ? night5 : tone(c) == 1 && ramp(c) != Ramp::skin ? night1 : lighter(c, -1);
}

// The colours of `sunny` and `shady`: a small step towards the next tone, about the same size in every ramp.
static Rgba near(Colour c, bool up) {
    const Rgba from = solid(c), to = solid(neighbour(c, up));
    const int red = to.red - from.red, green = to.green - from.green, blue = to.blue - from.blue;
    const int most = std::max({std::abs(red), std::abs(green), std::abs(blue), 1});
    const int whole = (most + (2 * std::abs(red) + 3 * std::abs(green) + std::abs(blue)) / 6 + 1) / 2;
    const int step = std::min(whole, 14);
    return {std::uint8_t(from.red + red * step / whole), std::uint8_t(from.green + green * step / whole),
            std::uint8_t(from.blue + blue * step / whole), 255};
}

Rgba rgba(Colour c) {
    if (c == clear) return {0, 0, 0, 0};
    if (c > veil(teal5) && c <= shady(teal5)) return near(Colour(opaque(c)), c <= sunny(teal5));
    if (c > before_dim) {
        const Rgba from = solid(night2), to = solid(Colour(opaque(c)));
        const int share = (c - before_dim - 1) / solid_colours + 1;
        const auto mixed = [&](int a, int b) { return std::uint8_t(a + (b - a) * share / dim_steps); };
        return {mixed(from.red, to.red), mixed(from.green, to.green), mixed(from.blue, to.blue), 255};
    }
    // Of solid colours, glass, veil, two that are not used here, and alight: the game knows those by their opacity.
    constexpr std::uint8_t cover[] = {255, 168, 84, 255, 255, 254};
    Rgba result = solid(Colour(opaque(c)));
    result.alpha = c > before_thin ? std::uint8_t(((c - before_thin - 1) / solid_colours + 1) * 256 / cover_steps)
                                   : cover[(c - 1) / solid_colours];
    return result;
}

Picture::Picture() = default;
Picture::Picture(int w, int h, Colour fill) : width(w), height(h), pixels(std::size_t(w) * h, fill) {}
Picture::Picture(const Picture&) = default;
Picture::Picture(Picture&&) noexcept = default;
Picture& Picture::operator=(const Picture&) = default;
Picture& Picture::operator=(Picture&&) noexcept = default;
Picture::~Picture() = default;

Colour Picture::at(int x, int y) const { return has(x, y) ? pixels[std::size_t(y) * width + x] : clear; }
void Picture::dot(int x, int y, Colour c) {
    if (has(x, y)) pixels[std::size_t(y) * width + x] = c;
}

void Picture::rect(int x, int y, int w, int h, Colour c) {
    for (int j = std::max(y, 0); j < std::min(y + h, height); ++j)
        for (int i = std::max(x, 0); i < std::min(x + w, width); ++i) dot(i, j, c);
}

void Picture::frame(int x, int y, int w, int h, Colour c) {
    rect(x, y, w, 1, c);
    rect(x, y + h - 1, w, 1, c);
    rect(x, y, 1, h, c);
    rect(x + w - 1, y, 1, h, c);
}

void Picture::line(int x0, int y0, int x1, int y1, Colour c) {
    const int dx = std::abs(x1 - x0), dy = -std::abs(y1 - y0);
    for (int error = dx + dy;;) {
        dot(x0, y0, c);
        if (x0 == x1 && y0 == y1) return;
        const int twice = 2 * error;
        if (twice >= dy) {
            error += dy;
            x0 += x0 < x1 ? 1 : -1;
        }
        if (twice <= dx) {
            error += dx;
            y0 += y0 < y1 ? 1 : -1;
        }
    }
}

void each_pixel(std::string_view rows, const std::vector<Picture::Key>& key,
                const std::function<void(int x, int y, Colour)>& paint) {
    int x = 0, y = 0;
    for (char letter : rows) {
        if (letter == '\n') {
            x = 0;
            ++y;
            continue;
        }
        for (const Picture::Key& k : key)
            if (k.letter == letter) paint(x, y, k.colour);
        ++x;
    }
}

void Picture::rows(int x, int y, std::string_view text, const std::vector<Key>& key) {
    each_pixel(text, key, [&](int i, int j, Colour c) { dot(x + i, y + j, c); });
}
void Picture::rows(int x, int y, std::string_view text, std::initializer_list<Key> key) {
    rows(x, y, text, std::vector(key));
}

void Picture::paste(const Picture& other, int x, int y) {
    for (int j = 0; j < other.height; ++j)
        for (int i = 0; i < other.width; ++i)
            if (const Colour c = other.at(i, j); c != clear) dot(x + i, y + j, c);
}

Picture mirrored(const Picture& p) {
    Picture result(p.width, p.height);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) result.dot(p.width - 1 - x, y, p.at(x, y));
    return result;
}

Picture fallen(const Picture& p) {
    Picture result(p.height, p.width);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) result.dot(y, p.width - 1 - x, p.at(x, y));
    return result;
}

Picture enlarged(const Picture& p, int times) {
    Picture result(p.width * times, p.height * times);
    for (int y = 0; y < result.height; ++y)
        for (int x = 0; x < result.width; ++x) result.dot(x, y, p.at(x / times, y / times));
    return result;
}

void outline(Picture& p, Colour c) {
    const Picture inner = p;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (!inner.at(x, y) &&
                (inner.at(x - 1, y) || inner.at(x + 1, y) || inner.at(x, y - 1) || inner.at(x, y + 1)))
                p.dot(x, y, c);
}

void recolour(Picture& p, Ramp from, Ramp to) {
    for (Colour& c : p.pixels)
        if (c && ramp(c) == from) c = Colour((c - 1) / solid_colours * solid_colours + of(to, tone(c)));
}
