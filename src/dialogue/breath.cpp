#include "dialogue/breath.h"

#include "runtime/catalogue.h"
#include "runtime/world.h"

void draw_person(Painter& paint, const Instance& it, double lifted) {
    constexpr int breath = 80, out = 24, width = 26, feet = 28, hips = 20;  // of every person's picture
    const SpriteInfo& look = info(it.sprite);
    const double y = it.y - lifted;
    const bool stands =
        it.rate == 0 && it.angle == 0 && it.xscale == 1 && it.yscale == 1 && look.width == width && look.y == feet;
    const auto own = static_cast<std::uint64_t>(std::max(0.0, it.x * 7 + it.y * 3));
    if (!stands || (frames_run() + own) % breath >= out)
        return paint.sprite(it.sprite, it.frame, it.x, y, {it.xscale, it.yscale, it.angle, it.alpha, it.tint});
    const double left = it.x - look.x, top = y - look.y;
    const Look how{.alpha = it.alpha, .tint = it.tint};
    paint.part(it.sprite, it.frame, {0, hips, double(look.width), double(look.height)}, left, top + hips, how);
    paint.part(it.sprite, it.frame, {0, 0, double(look.width), hips}, left, top + 1, how);
}
