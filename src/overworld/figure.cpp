#include "overworld/figure.h"

#include <algorithm>

#include "core/people.h"
#include "runtime/catalogue.h"
#include "runtime/life.h"
#include "runtime/world.h"

static bool rests(const Instance& it) { return it.rate == 0 && it.x == it.previous_x && it.y == it.previous_y; }
static bool breathes_in(const Instance& it) {
    constexpr int breath = 80, in = 24;
    return rests(it) && (frames_run() + std::uint64_t(own_number(it))) % breath < in;
}
// A child's weight goes from one leg to the other: how far all above the hips is aside, in px.
static int rocks(const Instance& it) {
    constexpr int there_and_back = 112;
    constexpr int aside[] = {-1, 0, 1, 0};
    const bool may = rests(it) && acting(it).picture() < 0 && person(it.kind()).rocks;
    return may ? aside[frames_run() % there_and_back * 4 / there_and_back] : 0;
}
void draw_person(Painter& paint, const Instance& one, double lifted) {
    constexpr int width = 26, feet = 28, hips = 20;  // px, the same in the pictures of all people
    const Acting& acts = acting(one);
    Instance it = one;
    it.x += acts.moved().x;
    lifted -= acts.moved().y;
    const SpriteInfo& look = info(it.sprite);
    const bool upright = it.angle == 0 && it.xscale == 1 && it.yscale == 1 && look.width == width && look.y == feet;
    const bool hops = !gait::of_people(look.gait) && !upright;  // animals and machines hop where people nod
    if (hops && acts.sinks()) lifted += 1;
    const int sinks = acts.sinks() || breathes_in(one), aside = rocks(one);
    if (!upright || !(sinks || aside)) return paint.instance(it, -lifted);
    const double left = it.x - look.x, top = it.y - lifted - look.y;
    const Look how{.alpha = it.alpha, .tint = it.tint, .finer = finer_picture(it)};
    paint.part(it.sprite, it.frame, {0, hips, width, double(look.height)}, left, top + hips, how);
    paint.part(it.sprite, it.frame, {0, 0, width, hips}, left + aside, top + sinks, how);
}
void ankle_deep(Painter& paint, double x, double y) {
    const double surf = 340 + std::clamp((x - 428) * 0.78, 0.0, 112.0);
    if (room() == "rm_85_summers_cove" && x < 880 && y > surf) paint.sprite("spr_wet_feet", 0, x, y);
}
