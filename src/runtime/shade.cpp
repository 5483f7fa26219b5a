#include "runtime/shade.h"

#include <algorithm>
#include <cmath>
#include <cstring>

#include "runtime/instance.h"
#include "runtime/paint.h"
#include "runtime/pictures.h"
#include "runtime/room.h"

void ShadeMap::make(Vec fall, const std::vector<Source>& sources, const Map& room,
                    const std::vector<const Instance*>& there, int left, int top) {
    constexpr double flat = 0.7, longer = 0.7;  // height by width of a circle on the floor, seen at an angle
    left_ = left;
    top_ = top;
    std::memset(at_, 0, sizeof at_);
    for (const Instance* it : there) {
        if (!info(it->sprite).stands || it->alpha < 1) continue;
        Vec way = fall;
        for (const Source& source : sources) {
            const Vec to{it->x - source.place.x, (it->y - source.place.y) / flat};
            const double far = length(to), near = 1 - far / source.reach;
            if (near <= 0) continue;
            const Vec away = with_length(to, near * longer);
            way = way + Vec{away.x, away.y * flat};
        }
        throw_by(*it, way);
    }
    keep_to_floor(room);
}

void ShadeMap::throw_by(const Instance& it, Vec fall) {
    constexpr int highest = 64, far = 128;  // px: how much of a figure throws a shadow, how far away that can begin
    constexpr int thick = 4;                // px: figures are not flat, so neither is the shadow of one row of them
    const int x = static_cast<int>(std::floor(it.x)) - left_, y = static_cast<int>(std::floor(it.y)) - top_;
    if (x < -far || x > columns + far || y < -far || y > rows + far) return;
    const SpriteInfo& look = info(it.sprite);
    pixman_image_t* image = picture(it.sprite, it.frame, 0xffffff, pace_of(it));
    const int wide = pixman_image_get_width(image), line = pixman_image_get_stride(image) / 4;
    const int foot = std::min(static_cast<int>(look.y), pixman_image_get_height(image));
    const std::uint32_t* from = pixman_image_get_data(image) + foot * line;
    for (int up = 0; up < std::min(foot, highest); ++up) {
        from -= line;
        const int start = x - static_cast<int>(look.x) + static_cast<int>(std::floor(up * fall.x));
        const int row = y + static_cast<int>(std::floor(up * fall.y)) - thick / 2;
        const int first = std::max(0, -start), end = std::min(wide, columns - start);
        for (int i = std::max(0, row); i < std::min(rows, row + thick); ++i)
            for (int aside = first; aside < end; ++aside) at_[i][start + aside] |= from[aside] >> 31;
    }
}

void ShadeMap::keep_to_floor(const Map& room) {
    for (int y = 0; y < rows; ++y)
        for (int x = 0, next; x < columns; x = next) {
            next = std::min(columns, x + room.tile - ((x + left_) % room.tile + room.tile) % room.tile);
            if (room.surface_at(x + left_, y + top_) > Surface::third) std::memset(&at_[y][x], 0, std::size_t(next - x));
        }
}
