#include "overworld/movement.h"

#include <utility>

#include "core/chapters.h"
#include "core/controller.h"
#include "core/state.h"
#include "runtime/maths.h"
#include "runtime/space.h"
#include "runtime/world.h"

double stride() {
    if (game.mode == Mode::dive) return 2;
    if (game.mode == Mode::locked) return 3;
    if (story::in_sky_battle(game.story)) return 2.5;
    if (room() == "rm_86_wavy_waters") return 1.5;
    return 1;
}

namespace {
constexpr int most_attempts = 4;

// Which way is a vector of length 1, so that nobody asks for its sine again.
bool attempt(Instance& who, Vec way, double step, Kind wall) {
    const auto there = [&](Vec to) { return Vec{who.x + step * to.x, who.y + step * to.y}; };
    Vec target = there(way);
    if (!blocked(who, target.x, target.y, wall)) {
        who.x = target.x;
        who.y = target.y;
        return false;
    }
    const Vec wish = way;
    const int last = static_cast<int>(step * 3.7320508) + 1;  // there the probe lies 75 degrees off
    const Around around(who, 2 * step + last + 1, wall);
    for (int count = 1; count <= most_attempts; ++count) {
        // Probes beside the target, nearer ones first, the left hand before the right.
        const auto free = [&]() -> Vec {
            for (int d = 1; d <= last; ++d)
                for (const int side : {d, -d}) {
                    const Vec probe{target.x + side * way.y, target.y - side * way.x};
                    if (!around.blocked(probe.x, probe.y)) return probe;
                }
            return {who.x, who.y};
        }();
        if (free == Vec{who.x, who.y}) {
            for (double gone = 1; gone <= step && !around.blocked(who.x + way.x, who.y + way.y); ++gone) {
                who.x += way.x;
                who.y += way.y;
            }
            return true;
        }
        if (count == most_attempts) return false;
        Vec shut = std::exchange(way, with_length(free - Vec{who.x, who.y}, 1));
        constexpr double backwards = -0.5;  // out of a corner, and into it again
        if (way.x * wish.x + way.y * wish.y < backwards) return true;
        target = there(way);
        if (around.blocked(target.x, target.y)) continue;
        for (int halved = 0; halved < 6; ++halved) {  // as straight along the wall as it lets him, or the view trembles
            const Vec between = with_length(shut + way, 1), nearer = there(between);
            if (around.blocked(nearer.x, nearer.y)) {
                shut = between;
            } else {
                way = between;
                target = nearer;
            }
        }
        who.x = target.x;
        who.y = target.y;
        return false;
    }
    return false;
}
}

bool move(Instance& who, double way, double speed, Kind wall) {
    if (way < 0 || speed == 0 || (controller && controller->quit != 0)) return false;
    return attempt(who, along(1, way), speed * stride(), wall);
}

bool kept_off(Instance& who, const Instance& belt, Vec way, double speed) {
    const double against = (who.previous_x - who.x) * way.x + (who.previous_y - who.y) * way.y;
    const Vec before{who.x + against * way.x, who.y + against * way.y};
    if (against <= 0 || against > speed || meet(who, before.x, before.y, belt)) return false;
    who.x = before.x;
    who.y = before.y;
    return true;
}
