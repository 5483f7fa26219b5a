#include "runtime/space.h"

#include <algorithm>
#include <array>

#include "runtime/maths.h"

namespace {
constexpr double cell = 64;

Box plain_box(const Instance& it) {
    if (it.zone_width > 0) return {-it.zone_width / 2, -it.zone_height / 2, it.zone_width / 2, it.zone_height / 2};
    return it.sprite ? info(it.sprite).box : Box{};
}
std::array<Vec, 4> corners(const Instance& it, double x, double y) {
    const Box b = plain_box(it);
    const Vec across = along(it.xscale, it.angle),
              down = along(it.yscale, it.angle - 90 < 0 ? it.angle + 270 : it.angle - 90);
    const auto at = [&](double u, double v) {
        return Vec{x + u * across.x + v * down.x, y + u * across.y + v * down.y};
    };
    return {at(b.left, b.top), at(b.right, b.top), at(b.right, b.bottom), at(b.left, b.bottom)};
}
bool apart(const std::array<Vec, 4>& a, const std::array<Vec, 4>& b) {
    for (const int side : {0, 1}) {
        const Vec axis = a[side + 1] - a[side];
        double low[2] = {1e300, 1e300}, high[2] = {-1e300, -1e300};
        for (int i = 0; i < 4; ++i) {
            const double on[2] = {dot(a[i], axis), dot(b[i], axis)};
            for (const int who : {0, 1}) {
                low[who] = std::min(low[who], on[who]);
                high[who] = std::max(high[who], on[who]);
            }
        }
        const double hair = 1e-9 * (std::fabs(axis.x) + std::fabs(axis.y));
        if (high[0] <= low[1] + hair || high[1] <= low[0] + hair) return true;
    }
    return false;
}
}

Box box_at(const Instance& it, double x, double y) {
    Box b = plain_box(it);
    if (b.empty()) return {x, y, x, y};
    if (it.angle == 0) {
        b = {b.left * it.xscale, b.top * it.yscale, b.right * it.xscale, b.bottom * it.yscale};
        if (b.left > b.right) std::swap(b.left, b.right);
        if (b.top > b.bottom) std::swap(b.top, b.bottom);
        return {x + b.left, y + b.top, x + b.right, y + b.bottom};
    }
    Box around{1e300, 1e300, -1e300, -1e300};
    for (const Vec c : corners(it, x, y))
        around = {std::min(around.left, c.x), std::min(around.top, c.y), std::max(around.right, c.x),
                  std::max(around.bottom, c.y)};
    return around;
}
bool meet(const Instance& a, double ax, double ay, const Instance& b) {
    const Box mine = box_at(a, ax, ay), other = box_at(b, b.x, b.y);
    if (mine.empty() || other.empty() || !overlap(mine, other)) return false;
    if (a.angle == 0 && b.angle == 0) return true;
    const auto one = corners(a, ax, ay), two = corners(b, b.x, b.y);
    return !apart(one, two) && !apart(two, one);
}

Instance* find_touched(const std::vector<Instance*>& among, const Instance& it, double x, double y, bool any,
                       Instance* oldest) {
    for (Instance* other : among)
        if (other && other != &it && (!oldest || other->serial() < oldest->serial()) && meet(it, x, y, *other)) {
            if (any) return other;
            oldest = other;
        }
    return oldest;
}

Space::Space(double width, double height)
    : columns_(std::clamp(static_cast<int>(width / cell) + 1, 1, 512)),
      rows_(std::clamp(static_cast<int>(height / cell) + 1, 1, 512)),
      grid_(static_cast<std::size_t>(columns_) * static_cast<std::size_t>(rows_)) {}

Space::Cells Space::cells(const Box& b) const {
    const auto to = [](double place, int count) {
        return place > 0 ? place < count * cell ? static_cast<int>(place * (1 / cell)) : count - 1 : 0;
    };
    return {to(b.left, columns_), to(b.top, rows_), to(b.right, columns_), to(b.bottom, rows_)};
}
void Space::remove(Instance& it) {
    if (!it.gridded_) {
        std::erase(loose_, &it);
        return;
    }
    const Cells c = cells(box_at(it, it.x, it.y));
    for (int row = c.top; row <= c.bottom; ++row)
        for (int column = c.left; column <= c.right; ++column)
            std::erase_if(grid_[row * columns_ + column], [&](const Entry& e) { return e.it == &it; });
}
void Space::loosen(Instance& it) {
    remove(it);
    loose_.push_back(&it);
}
void Space::settle() {
    std::erase_if(loose_, [&](Instance* it) {
        if (it->handlers_ || it->hspeed != 0 || it->vspeed != 0) return false;
        const Box box = box_at(*it, it->x, it->y);
        const Cells c = cells(box);
        if (!box.empty())
            for (int row = c.top; row <= c.bottom; ++row)
                for (int column = c.left; column <= c.right; ++column)
                    grid_[row * columns_ + column].push_back({box, it});
        it->gridded_ = true;
        return true;
    });
}
Instance* Space::find(const Instance& it, double x, double y, bool any) const {
    const Box box = box_at(it, x, y);
    if (box.empty()) return nullptr;
    Instance* oldest = nullptr;
    const Cells c = cells(box);
    for (int row = c.top; row <= c.bottom; ++row)
        for (int column = c.left; column <= c.right; ++column)
            for (const Entry& e : grid_[row * columns_ + column])
                if (overlap(box, e.box) && e.it != &it &&
                    ((it.angle == 0 && e.it->angle == 0) || meet(it, x, y, *e.it))) {
                    if (any) return e.it;
                    if (!oldest || e.it->serial_ < oldest->serial_) oldest = e.it;
                }
    return find_touched(loose_, it, x, y, any, oldest);
}
