#include "battle/engine/bent.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <map>
#include <span>

#include "painting/paint.h"
#include "painting/pictures.h"
#include "runtime/gait.h"
#include "runtime/maths.h"

namespace {
// What the rows of a sprite's drawing can bear.
struct Build {
    int face_top = 0, face_bottom = 0;  // these rows stay together
    std::vector<int> spare;  // rows that look most like the one below them come first; he can do without them

    bool face(int row) const { return row >= face_top && row < face_bottom; }
};

std::span<const std::uint32_t> row_of(pixman_image_t* image, int row) {
    return {pixman_image_get_data(image) + row * pixman_image_get_stride(image) / 4,
            static_cast<std::size_t>(pixman_image_get_width(image))};
}
int difference(std::uint32_t a, std::uint32_t b) {
    constexpr int outline = 2000;  // more than any two colours differ
    if ((a == 0) != (b == 0)) return outline;
    int sum = 0;
    for (const int shift : {0, 8, 16}) sum += std::abs(int(a >> shift & 255) - int(b >> shift & 255));
    return sum;
}

// An enemy's face is where his pictures differ when he feels something.
void find_face(Build& build, Sprite look, int height) {
    const SpriteInfo& about = info(look);
    if (about.gait != Gait::fights) return;
    build.face_top = height;
    for (int frame = 0; frame < about.frames; ++frame)
        for (int feeling = 0; feeling < gait::feelings; ++feeling)
            for (int row = 0; row < height; ++row) {
                const int felt = feeling * about.frames + frame;
                if (std::ranges::equal(row_of(picture(look, frame), row),
                                       row_of(picture(look, frame, 0xffffff, felt), row)))
                    continue;
                build.face_top = std::min(build.face_top, row);
                build.face_bottom = std::max(build.face_bottom, row + 1);
            }
    build.face_top = std::min(build.face_top, build.face_bottom);
}
void find_spare_rows(Build& build, Sprite look, int height) {
    constexpr double never = std::numeric_limits<double>::infinity();
    constexpr int soles = 3;
    std::vector<double> loss(height, never);  // for each pixel of the row
    for (int row = 1; row < std::min(height - 1, static_cast<int>(info(look).y) - soles); ++row) {
        double sum = 0, inked = 0;
        for (int frame = 0; frame < info(look).frames; ++frame) {
            const auto here = row_of(picture(look, frame), row), below = row_of(picture(look, frame), row + 1);
            for (std::size_t x = 0; x < here.size(); ++x) {
                sum += difference(here[x], below[x]);
                inked += here[x] != 0;
            }
        }
        if (inked > 0 && !build.face(row)) loss[row] = sum / inked;
    }
    for (const int apart : {6, 4, 2}) {  // first those that are far from each other
        std::vector<double> left = loss;
        const auto take = [&](int row) {
            const int from = std::max(0, row - apart + 1), to = std::min(height, row + apart);
            std::fill(left.begin() + from, left.begin() + to, never);
        };
        for (const int row : build.spare) take(row);
        for (auto least = std::ranges::min_element(left); *least < never; least = std::ranges::min_element(left)) {
            build.spare.push_back(static_cast<int>(least - left.begin()));
            take(build.spare.back());
        }
    }
}
const Build& build_of(Sprite look) {
    static std::map<Sprite, Build> known;
    const auto [at, fresh] = known.try_emplace(look);
    if (fresh) {
        const int height = pixman_image_get_height(picture(look, 0));
        find_face(at->second, look, height);
        find_spare_rows(at->second, look, height);
    }
    return at->second;
}
}

void draw_bent(Painter& paint, const Instance& it, Sprite look, int face) {
    const double size = std::fabs(it.xscale);
    const SpriteInfo& about = info(look);
    const int grows = size > 0 ? static_cast<int>(std::lround((it.yscale / size - 1) * about.y)) : 0;
    if (it.angle == 0 && grows == 0)
        return paint.sprite(look, it.frame, it.x, it.y,
                            {.xscale = it.xscale, .yscale = size, .alpha = it.alpha, .tint = it.tint, .finer = face});
    const Build& build = build_of(look);
    const int feet = static_cast<int>(about.y), bends = feet - (build.face_bottom - build.face_top);
    const double most = std::max(0, bends) / 3.0;  // so that the outline stays whole, even where a row is left out
    const double leans = std::clamp(about.y * maths::sin(it.angle * pi / 180), -most, most);
    const auto aside = [&](int row) {
        const int stiff = std::clamp(build.face_bottom - row, 0, build.face_bottom - build.face_top);
        const double high = std::max(0.0, double(feet - row - stiff) / bends);
        return std::round(leans * high * std::sqrt(high));
    };
    const int changed = std::min(std::abs(grows), static_cast<int>(build.spare.size()));
    const std::span<const int> changes(build.spare.data(), changed);
    const auto special = [&](int row) { return std::ranges::find(changes, row) != changes.end(); };
    // From his feet. Whole pixels of the screen, else one would see through between the rows of who is drawn smaller.
    const auto edge = [](double y) { return std::round(y * Painter::zoom) / Painter::zoom; };
    double y = -(about.y + (grows < 0 ? -changed : changed)) * size;
    for (int top = 0, next = 0; top < about.height; top = next) {  // rows that stay together are painted together
        next = top + 1;
        while (next < about.height && aside(next) == aside(top) && !special(next - 1)) ++next;
        const bool changes_here = special(next - 1);
        const auto rows = [&](int from, int to) {
            if (from == to) return;
            const double upper = edge(y), lower = edge(y += (to - from) * size);
            paint.part(look, it.frame, {0, double(from), double(about.width), double(to)},
                       it.x - about.x * it.xscale - aside(top) * size, it.y + upper,
                       {.xscale = it.xscale,
                        .yscale = (lower - upper) / (to - from),
                        .alpha = it.alpha,
                        .tint = it.tint,
                        .finer = face});
        };
        rows(top, changes_here && grows < 0 ? next - 1 : next);
        if (changes_here && grows > 0) rows(next - 1, next);
    }
}
