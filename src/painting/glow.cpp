#include "painting/glow.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <unordered_map>
#include <utility>
#include <vector>

#include "painting/look.h"
#include "painting/pictures.h"
#include "painting/uneven.h"
#include "runtime/maths.h"
#include "runtime/world.h"

namespace {
// The light of a square of the picture. Its place is the middle of its bright pixels, in px from the upper left corner.
struct Spot {
    double x = 0, y = 0;
    GlowMap::Tone tone{};
};
std::vector<Spot> spots_in(pixman_image_t* image) {
    constexpr int size = 16;
    constexpr float colourful = 0.8f;  // share of the white that is left out, so that the colour shows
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
const std::vector<Spot>& spots_of(Sprite sprite, int frame, int finer) {
    static std::unordered_map<std::uint64_t, std::vector<Spot>> known;
    const int number = finer < 0 ? frame : info(sprite).frames + finer;
    const auto [at, fresh] =
        known.try_emplace(std::uint64_t{sprite.index()} << 32 | static_cast<std::uint32_t>(number));
    if (fresh) at->second = spots_in(picture(sprite, frame, 0xffffff, finer));
    return at->second;
}
// For each px of a row of the room: how far the edge between two tones strays, from 0.2 to 0.8 tones. It strays in
// strokes that are wider than high, and lie still while the view moves.
constexpr int stroke_cells = 64;  // px, then the strokes begin anew
const float* strokes_at(int row) {
    constexpr double wide = 3, high = 1.5;
    static const auto all = [] {
        std::array<float, std::size_t(stroke_cells) * stroke_cells> strays;
        for (int i = 0; float& stray : strays) {
            stray = static_cast<float>(0.5 + 0.3 * uneven(i % stroke_cells / wide, i / stroke_cells / high, 1));
            ++i;
        }
        return strays;
    }();
    return &all[std::size_t(row & (stroke_cells - 1)) * stroke_cells];
}
}

void GlowMap::begin(double left, double top) {
    constexpr float fades = 0.93f;                  // the share of the light that is left after a frame
    constexpr float forgets = 0.98f, dazzled = 14;  // how soon flashes are forgotten, and how much they dim the next
    constexpr double cut = 32;  // px: if the view moves further in one frame, it shows another place
    const bool stays = std::fabs(left - left_) + std::fabs(top - top_) < cut;
    const auto passed = static_cast<float>(frames_run() - std::exchange(frame_, frames_run()));
    const float rest = stays ? std::pow(fades, passed) : 0;
    // While the view moves, the light of earlier frames stays where it is in the room.
    const double aside = (left - std::exchange(left_, left)) / apart, lower = (top - std::exchange(top_, top)) / apart;
    for (int row = 0; row < down && passed > 0; ++row)
        for (int i = 0; i < across; ++i) {
            const double x = std::clamp(i + aside, 0.0, across - 1.0), y = std::clamp(row + lower, 0.0, down - 1.0);
            const int column = std::min(static_cast<int>(x), across - 2),
                      line = std::min(static_cast<int>(y), down - 2);
            const auto u = static_cast<float>(x - column), v = static_cast<float>(y - line);
            const Tone *upper = &at_[line][column], *under = &at_[line + 1][column];
            for (int part = 0; part < 3; ++part)
                before_[row][i].part[part] =
                    rest * ((upper[0].part[part] * (1 - u) + upper[1].part[part] * u) * (1 - v) +
                            (under[0].part[part] * (1 - u) + under[1].part[part] * u) * v);
        }
    std::fill_n(at_[0], down * across, Tone{});
    if (!stays) bright_ = flashed_ = 0;
    if (passed <= 0) return;
    flashed_ *= std::pow(forgets, passed);
    dims_ = 1 / (1 + dazzled * flashed_);
}

void GlowMap::add(Sprite sprite, double frame, double x, double y, const Look& look) {
    constexpr double strength = 0.005;  // of one bright pixel
    const SpriteInfo& about = info(sprite);
    if (about.reach <= 0 || about.light != SpriteInfo::own_colours || look.alpha <= 0) return;
    const double radians = look.angle * pi / 180, c = maths::cos(radians), s = maths::sin(radians);
    const double bright = strength * look.alpha * std::fabs(look.xscale * look.yscale);
    const int now = static_cast<int>(std::clamp(frame, 0.0, about.frames - 1.0));
    for (const Spot& spot : spots_of(sprite, now, look.finer)) {
        const double u = (spot.x - about.x) * look.xscale, v = (spot.y - about.y) * look.yscale;
        Tone tone = spot.tone;
        for (int i = 0; i < 3; ++i) tone.part[i] *= static_cast<float>(bright * (look.tint >> 8 * (2 - i) & 255) / 255);
        add_spot(x + u * c + v * s - left_, y - u * s + v * c - top_, tone, about.reach);
    }
}
void GlowMap::add_spot(double x, double y, const Tone& tone, double reach) {
    constexpr double flat = 0.8;  // height by width of the light: it lies on the floor, seen at an angle
    const double wide = reach / apart, high = wide * flat;
    x /= apart;
    y /= apart;
    const auto first = [](double place, int most) { return static_cast<int>(std::clamp<double>(place, 0, most)); };
    for (int row = first(y - high, down); row < std::min<double>(down, y + high); ++row)
        for (int i = first(x - wide, across); i < std::min<double>(across, x + wide); ++i) {
            const double aside = (i - x) / wide, below = (row - y) / high;
            const auto near = static_cast<float>(std::max(0.0, 1 - aside * aside - below * below));
            for (int part = 0; part < 3; ++part) at_[row][i].part[part] += tone.part[part] * near * near;
        }
}

void GlowMap::finish() {
    constexpr float least = 0.02f;
    constexpr double strays = 0.2;  // how far an edge lies from where it would be even, as a share of the light
    first_ = rows;
    end_ = 0;
    float light = 0;
    for (int row = 0; row < down; ++row)
        for (int i = 0; i < across; ++i) {
            // Much light in one place gets brighter and brighter, but never brighter than 1, and it keeps its colour.
            Tone& tone = at_[row][i];
            const float all = 1 + std::ranges::max(tone.part);
            for (int part = 0; part < 3; ++part)
                tone.part[part] = std::max(dims_ * tone.part[part] / all, before_[row][i].part[part]);
            light += std::ranges::max(tone.part) / (down * across);
            if (std::ranges::max(tone.part) > least) {
                first_ = std::min(first_, std::max(0, (row - 1) * apart));
                end_ = std::min(rows, (row + 1) * apart);
            }
            tone.part[3] = static_cast<float>(1 + strays * uneven(i + left_ / apart, row + top_ / apart, 0));
        }
    flashed_ += std::max(0.0f, std::exchange(bright_, light) - light);
    for (int row = first_; row < end_; ++row) paint(row);
}
// The light lies in a few tones, like the painted ground on which it falls, and each of them ends in short strokes.
void GlowMap::paint(int row) {
    constexpr int tones = 10;
    constexpr float strength = 1.5f;
    const Tone *upper = at_[row / apart], *lower = at_[row / apart + 1];
    const float low = static_cast<float>(row % apart) / apart;
    const float* strays = strokes_at(row + static_cast<int>(top_));
    Tone points[across];
    for (int i = 0; i < across; ++i) {
        float(&part)[4] = points[i].part;
        for (int j = 0; j < 4; ++j) part[j] = upper[i].part[j] * (1 - low) + lower[i].part[j] * low;
        const float light = std::max({part[0], part[1], part[2], 0.001f});
        for (int j = 0; j < 3; ++j) part[j] = full * (1 - part[j] / light);
        part[3] = tones * std::min(1.0f, part[3] * light * strength);
    }
    std::int16_t* more = more_[row];
    for (int i = 0; i + 1 < across; ++i) {
        // Short loops of fixed length, so that compilers vectorise them.
        float now[4][apart], tone[apart];
        for (int part = 0; part < 4; ++part) {
            const float left = points[i].part[part], right = points[i + 1].part[part];
            for (int x = 0; x < apart; ++x) now[part][x] = left + (right - left) * static_cast<float>(x) / apart;
        }
        for (int x = 0; x < apart; ++x) {
            const float stray = strays[(i * apart + x + static_cast<int>(left_)) & (stroke_cells - 1)];
            tone[x] = static_cast<float>(static_cast<int>(now[3][x] + stray)) / tones;
        }
        for (int part = 0; part < 3; ++part)
            for (int x = 0; x < apart; ++x) now[part][x] *= tone[x];
        for (int x = 0; x < apart; ++x)
            for (int part = 0; part < 4; ++part)
                *more++ = static_cast<std::int16_t>(part < 3 ? now[part][x] : full * tone[x]);
    }
}
void Instance::shine(GlowMap& glow) const { glow.add(sprite, frame, x, y, {xscale, yscale, angle, alpha, tint}); }
