#include "overworld/movement.h"

#include <algorithm>

#include "core/controller.h"
#include "core/state.h"
#include "runtime/maths.h"
#include "runtime/world.h"

double stride() {
    if (game.mode == Mode::dive) return 2;
    if (game.mode == Mode::locked) return 3;
    if (game.story == 80 || game.story == 95) return 2.5;  // the flights through the sky battle
    if (room() == "rm_86_wavy_waters") return 1.5;
    return 1;
}

namespace {
constexpr int most_attempts = 4;

bool attempt(Instance& who, double way, double step, Kind wall, int count) {
    if (count > most_attempts) return false;
    const Vec ahead = along(step, way), target{who.x + ahead.x, who.y + ahead.y};
    if (!blocked(who, target.x, target.y, wall)) {
        who.x = target.x;
        who.y = target.y;
        return false;
    }
    // Probes beside the target, nearer ones first, the left hand before the right.
    const Vec left = along(1, way + 90 < 360 ? way + 90 : way - 270);
    const int last = static_cast<int>(step * 3.7320508) + 1;  // there the probe lies 75 degrees off
    for (int d = 1; d <= last; ++d)
        for (const int side : {d, -d}) {
            const Vec probe{target.x + side * left.x, target.y + side * left.y};
            if (!blocked(who, probe.x, probe.y, wall))
                return attempt(who, direction({probe.x - who.x, probe.y - who.y}), step, wall, count + 1);
        }
    const Vec pixel = along(1, way);
    for (double gone = 1; gone <= step && !blocked(who, who.x + pixel.x, who.y + pixel.y, wall); ++gone)
        who.x += pixel.x, who.y += pixel.y;
    return true;
}
}

bool move(Instance& who, double way, double speed, Kind wall) {
    if (way < 0 || speed == 0 || (controller && controller->quit != 0)) return false;
    return attempt(who, way, speed * stride(), wall, 1);
}
