#include "runtime/glow.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

#include "runtime/maths.h"
#include "runtime/paint.h"
#include "runtime/pictures.h"

namespace {
// The light of a square of the picture. Its place is the middle of its bright pixels, in px from the upper left corner.
struct Spot {
    double x = 0, y = 0;
    GlowMap::Tone tone{};
};
std::vector<Spot> spots_in(pixman_image_t* image) {
    constexpr int size = 16;
    constexpr float colourful = 0.6f;  // share of the white that is left out, so that the colour shows
    const int width = pixman_image_get_width(image), height = pixman_image_get_height(image),
              stride = pixman_image_get_stride(image) / 4;
    std::vector<Spot> spots;
    for (int top = 0; top < height; top += size)
        for (int left = 0; left < width; left += size) {
            Spot spot;
            double all = 0;
            for (int y = top; y < std::min(top + size, height); ++y)
                for (int x = left; x < std::min(left + size, width); ++x) {
                    const std::uint32_t pixel = pixman_image_get_data(image)[y * stride + x];
                    float part[3];
                    for (int i = 0; i < 3; ++i) part[i] = static_cast<float>(pixel >> 8 * i & 255) / 255;
                    const auto [least, most] = std::ranges::minmax(part);
                    const float bright = most * most;
                    for (int i = 0; i < 3; ++i) spot.tone.part[i] += (part[i] - colourful * least) * bright;
                    spot.x += (x + 0.5) * bright;
                    spot.y += (y + 0.5) * bright;
                    all += bright;
                }
            if (all < 1) continue;
            spot.x /= all;
            spot.y /= all;
            spots.push_back(spot);
        }
    return spots;
}
const std::vector<Spot>& spots_of(Sprite sprite, int frame) {
    static std::unordered_map<std::uint64_t, std::vector<Spot>> known;
    const auto [at, fresh] = known.try_emplace(std::uint64_t{sprite.index()} << 32 | static_cast<std::uint32_t>(frame));
    if (fresh) at->second = spots_in(picture(sprite, frame));
    return at->second;
}
}

void GlowMap::begin(double left, double top) {
    left_ = left;
    top_ = top;
    any_ = false;
    std::fill_n(at_[0], rows * columns, Tone{});
}

void GlowMap::add(Sprite sprite, double frame, double x, double y, const Look& look) {
    constexpr double strength = 0.005;  // of one bright pixel
    const SpriteInfo& about = info(sprite);
    if (about.reach <= 0 || about.light != SpriteInfo::own_colours || look.alpha <= 0) return;
    const double radians = look.angle * pi / 180, c = maths::cos(radians), s = maths::sin(radians);
    const double bright = strength * look.alpha * std::fabs(look.xscale * look.yscale);
    for (const Spot& spot : spots_of(sprite, static_cast<int>(std::clamp(frame, 0.0, about.frames - 1.0)))) {
        const double u = (spot.x - about.x) * look.xscale, v = (spot.y - about.y) * look.yscale;
        Tone tone = spot.tone;
        for (int i = 0; i < 3; ++i) tone.part[i] *= static_cast<float>(bright * (look.tint >> 8 * (2 - i) & 255) / 255);
        add_spot(x + u * c + v * s - left_, y - u * s + v * c - top_, tone, about.reach);
    }
}
void GlowMap::add_spot(double x, double y, const Tone& tone, double reach) {
    constexpr double flat = 0.8;  // height by width of the light: it lies on the floor, seen at an angle
    const double across = reach / apart, down = across * flat;
    x /= apart;
    y /= apart;
    const auto first = [](double place, int most) { return static_cast<int>(std::clamp<double>(place, 0, most)); };
    for (int row = first(y - down, rows); row < std::min<double>(rows, y + down); ++row)
        for (int i = first(x - across, columns); i < std::min<double>(columns, x + across); ++i) {
            const double aside = (i - x) / across, below = (row - y) / down;
            const auto near = static_cast<float>(std::max(0.0, 1 - aside * aside - below * below));
            for (int part = 0; part < 3; ++part) at_[row][i].part[part] += tone.part[part] * near * near;
            any_ = true;
        }
}

std::array<GlowMap::Tone, GlowMap::width> GlowMap::row(int y) const {
    // Much light in one place gets brighter and brighter, but never brighter than 1, and it keeps its colour.
    const auto seen = [](const Tone& tone, int part) { return tone.part[part] / (1 + std::ranges::max(tone.part)); };
    const Tone *upper = at_[y / apart], *lower = at_[y / apart + 1];
    const float low = static_cast<float>(y % apart) / apart;
    Tone points[columns];
    for (int i = 0; i < columns; ++i)
        for (int part = 0; part < 3; ++part)
            points[i].part[part] = seen(upper[i], part) * (1 - low) + seen(lower[i], part) * low;
    std::array<Tone, width> pixels;
    for (int x = 0; x < width; ++x) {
        const Tone *left = &points[x / apart], *right = left + 1;
        const float far = static_cast<float>(x % apart) / apart;
        for (int part = 0; part < 3; ++part)
            pixels[x].part[part] = left->part[part] * (1 - far) + right->part[part] * far;
    }
    return pixels;
}
