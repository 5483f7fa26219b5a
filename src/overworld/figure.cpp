#include "overworld/figure.h"

#include <algorithm>

#include "runtime/catalogue.h"
#include "runtime/life.h"
#include "runtime/world.h"

static bool breathes_in(const Instance& it) {
    constexpr int breath = 80, in = 24;
    const bool rests = it.rate == 0 && it.x == it.previous_x && it.y == it.previous_y;
    return rests && (frames_run() + std::uint64_t(own_number(it))) % breath < in;
}
void draw_person(Painter& paint, const Instance& one, double lifted) {
    constexpr int width = 26, feet = 28, hips = 20;  // px, the same in the pictures of all people
    const Acting& acts = acting(one);
    Instance it = one;
    it.x += acts.moved().x;
    lifted -= acts.moved().y;
    const SpriteInfo& look = info(it.sprite);
    const bool upright = it.angle == 0 && it.xscale == 1 && it.yscale == 1 && look.width == width && look.y == feet;
    if (look.gait == Gait::none && !upright && acts.sinks()) lifted += 1;  // animals and machines hop where people nod
    if (!upright || !(acts.sinks() || breathes_in(it))) return paint.instance(it, -lifted);
    const double left = it.x - look.x, top = it.y - lifted - look.y;
    const Look how{.alpha = it.alpha, .tint = it.tint, .finer = finer_picture(it)};
    paint.part(it.sprite, it.frame, {0, hips, width, double(look.height)}, left, top + hips, how);
    paint.part(it.sprite, it.frame, {0, 0, width, hips}, left, top + 1, how);
}
void ankle_deep(Painter& paint, double x, double y) {
    const double surf = 340 + std::clamp((x - 428) * 0.78, 0.0, 112.0);
    if (room() == "rm_85_summers_cove" && x < 880 && y > surf) paint.sprite("spr_wet_feet", 0, x, y);
}
