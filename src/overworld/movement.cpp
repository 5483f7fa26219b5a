#include "overworld/movement.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/chapters.h"
#include "core/controller.h"
#include "core/input.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "runtime/maths.h"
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

// Moves `who` one step in the direction `way`, a vector of length 1. If a wall is there, `who` slips aside, in the free
// direction nearest to `way`. True: all directions near `way` are blocked, and `who` has only moved up to the wall.
bool attempt(Instance& who, Vec way, double step, Kind wall) {
    const auto there = [&](Vec to) { return Vec{who.x + step * to.x, who.y + step * to.y}; };
    Vec target = there(way);
    if (!blocked(who, target.x, target.y, wall)) {
        who.x = target.x;
        who.y = target.y;
        return false;
    }
    // 3.73 is the tangent of 75 degrees: the last point to try lies 75 degrees to the side of `way`.
    const int last = static_cast<int>(step * 3.7320508) + 1;
    const Around around(who, 2 * step + last + 1, wall);
    for (int count = 1; count <= most_attempts; ++count) {
        // Looks to the left and right of the target, at right angles to `way`, for the nearest free point. If both are
        // equally near, the left one counts.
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
        target = there(way);
        if (around.blocked(target.x, target.y)) continue;
        for (double gap = step; gap > 0.03; gap /= 2) {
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

bool move(Instance& who, double direction, double speed, Kind wall) {
    if (direction < 0 || speed == 0 || (controller && controller->quit != 0)) return false;
    const Vec way = along(1, direction), here{who.x, who.y};
    const double step = speed * stride(), hardly = step / 4, further = std::min(step, 0.5);
    const bool stopped = attempt(who, way, step, wall);
    const Vec there{who.x, who.y};
    if (dot(there - here, way) > hardly) return stopped;
    // `who` has hardly moved. A few more steps show why: if they lead round an edge, `who` goes on. In a corner they
    // lead back to the same place, and `who` stands still, as moving to and fro would look like trembling.
    constexpr int ahead = 7;
    for (int i = 0; i < ahead; ++i) attempt(who, way, step, wall);
    const bool gets_on = length(Vec{who.x, who.y} - here) >= further;
    who.x = gets_on ? there.x : here.x;
    who.y = gets_on ? there.y : here.y;
    return stopped || !gets_on;
}

// The direction in which `who` can step aside, off the conveyor belt. {}: the belt's edges are further than 6 px away,
// or `who` walks away from the near one.
static Vec past_its_edge(const Instance& who, const Instance& belt, Vec way, Vec leans) {
    constexpr int near = 6;
    for (const Vec out : {Vec{way.y, -way.x}, Vec{-way.y, way.x}})
        if (dot(leans, out) >= 0 && !blocked(who, who.x + near * out.x, who.y + near * out.y, belt.acts_as()))
            return out;
    return {};
}
bool hold_off(Instance& who, const Instance& belt, Vec way, double fastest) {
    const Vec there{who.x, who.y}, step = there - Vec{who.previous_x, who.previous_y};
    const double against = -dot(step, way);
    if (against <= 0 || against > fastest) return false;
    // Where `who` would be without the step against the belt.
    const Vec aside{there.x + against * way.x, there.y + against * way.y};
    if (blocked(who, aside.x, aside.y, belt.acts_as())) return false;  // `who` got onto the belt from its side
    const Vec wish = wished_way() == Vec{} ? step : wished_way();
    const double in = dot(wish, way);
    Vec beside{wish.x - in * way.x, wish.y - in * way.y};
    if (1.5 * length(beside) <= std::fabs(in))  // `who` walks straight into the belt
        beside = past_its_edge(who, belt, way, beside);
    who.x = who.previous_x;
    who.y = who.previous_y;
    if (beside != Vec{})
        move(who, direction(beside), length(step) * std::min(length(beside) / length(wish), 1.0) / stride());
    camera->come_along(who, Vec{who.x, who.y} - there);
    return true;
}
