#include "core/controller.h"

#include <algorithm>

#include "core/later.h"
#include "runtime/world.h"

Later later;
const The<Controller> controller = "obj_control";

// `sway` is an angle in radians, from which things that hover get their height. Above this value it restarts near 0,
// and they jump by less than 1 px.
constexpr double highest_sway = 57.29577951308232;
void Controller::advance_sway() {
    sway += 0.25;
    if (sway > highest_sway) sway -= highest_sway;
}

bool open_view() {
    constexpr RoomName rooms[] = {"rm_world_map", "rm_45_sky_battle", "rm_86_wavy_waters"};
    return std::ranges::count(rooms, room()) > 0;
}
