#include "painting/shade.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "painting/life.h"
#include "painting/pictures.h"
#include "painting/room_light.h"
#include "runtime/instance.h"
#include "runtime/room.h"

void ShadeMap::make(const Light& light, const Map& room, const std::vector<const Instance*>& there,
                    std::vector<Source> sources, int left, int top) {
    constexpr double flat = 0.7;  // height by width of a circle on the floor, seen at an angle
    constexpr double far = 128;   // px from the view; what is further away does not change it
    // Where the shadow of a point lies that is 1 px above the floor, and how much further it lies beside a lamp.
    const Vec from_sun{1.1 * light.shadows, light.shadows};
    constexpr Vec indoors{0.3, 0.3};
    constexpr double from_lamp = 0.7;
    left_ = left;
    top_ = top;
    std::memset(at_, unchanged, sizeof at_);
    const auto counts = [&](double x, double y) {
        return x >= left - far && x <= left + columns + far && y >= top - far && y <= top + rows + far;
    };
    std::erase_if(sources, [&](const Source& one) { return !counts(one.place.x, one.place.y); });
    for (const Instance* it : there) {
        const bool stands = info(it->sprite).stands && it->alpha == 1 && it->xscale != 0;
        if (!stands || !counts(it->x, it->y) || std::ranges::count(light.shadowless, it) || life(*it).in_arms())
            continue;
        const Vec foot = Vec{it->x, it->y} + it->drawn_aside();
        Vec fall = light.shadows > 0 ? from_sun : indoors;
        for (const Source& source : sources) {
            const Vec to{foot.x - source.place.x, (foot.y - source.place.y) / flat};
            const Vec away = with_length(to, from_lamp * light.lamps * std::max(0.0, 1 - length(to) / source.reach));
            fall = fall + Vec{away.x, away.y * flat};
        }
        throw_shadow(*it, foot, fall);
    }
    keep_to_floor(room);
}

// Darkens the floor in the shape of a figure that stands at `foot`. `fall`: where the shadow of a point lies that is
// 1 px above the floor.
void ShadeMap::throw_shadow(const Instance& it, Vec foot, Vec fall) {
    constexpr int dark = 98;
    constexpr int highest = 64;  // px: how much of a tall figure throws a shadow
    constexpr int thick = 4;     // px: figures are not flat, so neither is the shadow of one row of them
    const Sprite shown = life(it).sprite(it.sprite);
    const SpriteInfo& look = info(shown);
    pixman_image_t* image = picture(shown, it.frame, 0xffffff, finer_picture(it));
    const int wide = pixman_image_get_width(image), line = pixman_image_get_stride(image) / 4;
    const int high = std::min(static_cast<int>(look.y), pixman_image_get_height(image));
    const std::uint32_t* from = pixman_image_get_data(image) + high * line;
    for (int up = 0; up < std::min(high, highest); ++up) {
        from -= line;
        const int left = static_cast<int>(std::floor(foot.x) - look.x + std::floor(up * fall.x)) - left_;
        const int top = static_cast<int>(std::floor(foot.y) + std::floor(up * fall.y)) - top_ - thick / 2;
        for (int row = std::max(0, top); row < std::min(rows, top + thick); ++row)
            for (int i = std::max(0, -left); i < std::min(wide, columns - left); ++i)
                if (from[i] >> 31) at_[row][left + i] = dark;
    }
}

void ShadeMap::keep_to_floor(const Map& room) {
    const int size = room.tile;
    const auto cell = [size](int px) { return static_cast<int>(std::floor(double(px) / size)) * size; };
    for (int y = cell(top_); y < top_ + rows; y += size)
        for (int x = cell(left_); x < left_ + columns; x += size) {
            if (room.surface_at(x, y) <= Surface::third) continue;
            const int first = std::max(x, left_) - left_, end = std::min(x + size, left_ + columns) - left_;
            for (int row = std::max(y, top_) - top_; row < std::min(y + size - top_, rows); ++row)
                std::memset(&at_[row][first], unchanged, std::size_t(end - first));
        }
}
