#include <algorithm>
#include <cmath>

#include "core/later.h"
#include "core/step_order.h"
#include "overworld/camera.h"
#include "overworld/floor.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/suit.h"
#include "overworld/warp.h"
#include "run/path.h"
#include "runtime/space.h"
#include "runtime/world.h"

// Puts the heroine on free ground from which a way leads on, if a door, a flight or a damaged saved game has brought
// her elsewhere.
namespace {
constexpr Kind station = "obj_kyrogate_2";

bool turns_back(Instance& it) {
    const Gate* const one = gate(it);
    return one && !one->listens() && shut(static_cast<Gate&>(it));
}
Floor ground_with_a_way() {
    Floor ground;
    const auto all = everything();
    for (const Handle one : all)
        if (turns_back(*one) || takes_back(*one)) ground.mark(*one, Floor::wall);
    for (const Handle one : all) {
        const bool leads_on = one->is(station) || works_as_pad(*one) || (gate(*one) && !shut(static_cast<Gate&>(*one)));
        if (!leads_on) continue;
        if (takes_back(*one))
            ground.flood_larger_side(*one, 24);
        else
            ground.flood_around(*one, 24);
    }
    const Box she{heroine->x, heroine->y, heroine->x, heroine->y};
    // If this room has no door, because a scene leads out of it, then all free ground around the heroine counts.
    if (ground.near(she, 1e6) < 0) ground.flood_around(*heroine, 1e6);
    return ground;
}
bool put_her(Box near, const Floor& ground) {
    const int place = ground.near(near, 1e6);
    if (place < 0) return false;
    heroine->x = ground.at(place).x;
    heroine->y = ground.at(place).y;
    return true;
}
void find_ground() {
    const Floor ground = ground_with_a_way();
    const Vec she{heroine->x, heroine->y};
    if (!ground.reached(she.x, she.y) || !ground.fits(she)) put_her({she.x, she.y, she.x, she.y}, ground);
}
const bool ready = [] {
    later.find_ground = find_ground;
    return true;
}();

// ---- after loading a saved game, which may be damaged

bool can_go_on(Vec she, const Floor& ground) {
    const auto all = everything();
    const auto stays = [&](Vec point) {
        return ground.fits(point) && std::ranges::none_of(all, [&](const Handle one) {
                   return turns_back(*one) && meet(*heroine, point.x, point.y, *one);
               });
    };
    const Vec size = room_size();
    if (she.x <= 0 || she.y <= 0 || she.x >= size.x || she.y >= size.y) return false;
    if (ground.reached(she.x, she.y) && stays(she)) return true;
    // The heroine may stay in a narrow gap, for instance behind a save station, if a straight way leads out of it.
    for (const Vec way : {Vec{1, 0}, Vec{-1, 0}, Vec{0, 1}, Vec{0, -1}}) {
        Vec point = she;
        for (int steps = 0; steps < 40 && stays(point); ++steps, point = point + way)
            if (ground.reached(point.x, point.y)) return true;
    }
    return false;
}
// The station at which the game was probably saved: the one that is nearest in x or in y, as one of the two may still
// be right. If this room has none, the place itself.
Box saved_at(Vec she) {
    Box found{she.x, she.y, she.x, she.y};
    double best = 1e9;
    for (const Handle one : all(station))
        if (const double away = std::min(std::fabs(one->x - she.x), std::fabs(one->y - she.y)); away < best) {
            best = away;
            found = box_of(*one);
        }
    return found;
}
void find_her_feet() {
    const Floor ground = ground_with_a_way();
    const Vec she{heroine->x, heroine->y};
    if (can_go_on(she, ground) || !put_her(saved_at(she), ground)) return;
    camera->x = heroine->x;
    camera->y = heroine->y;
    heroine->gather_trail();
    send_followers_away();
    call_followers();
}
struct EntryFooting : Instance {  // only in the first frame, because people and stations are not solid earlier
    void step() override {
        find_her_feet();
        destroy(*this);
    }
};
const Types types{row<EntryFooting>("entry_footing", step_order::last)};
}
