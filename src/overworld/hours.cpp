#include "overworld/hours.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <unordered_map>
#include <utility>

#include "core/condition.h"
#include "core/later.h"
#include "overworld/warp.h"
#include "runtime/numbers.h"
#include "runtime/room.h"
#include "runtime/world.h"

std::uint32_t mixed(std::uint32_t colour, std::uint32_t other, double share) {
    std::uint32_t all = 0;
    for (const int part : {0, 8, 16})
        all |= static_cast<std::uint32_t>((colour >> part & 255) * (1 - share) + (other >> part & 255) * share) << part;
    return all;
}

namespace {
// What a room's map or tile set says now: the property `light story 117-121` while game.story is 117 to 121, else the
// property `light`.
std::string now(const std::vector<std::pair<std::string, std::string>>& rows, const std::string& otherwise) {
    for (const auto& [name, value] : rows)
        if (condition_holds(name.substr(name.find(' ') + 1))) return value;
    return otherwise;
}
Light as_written(const Map& map) {
    Light light{.colour = files::colour(now(map.properties("light "), map.property("light"))),
                .shadows = files::number(now(map.properties("shadows "), map.property("shadows"))),
                .sky = files::colour(now(map.properties("sky "), map.property("sky")))};
    if (light.shadows > 0) light.lamps = 0;  // in sunlight, lamps do not visibly shine
    return light;
}
// The colours of light_behind() by the numbers of the doors. They stay until nobody looks.
std::unordered_map<std::uint64_t, std::uint32_t> behind_doors;
}

// The sun moves slowly: when the story goes on while one looks, its light takes a minute to follow. The sky, and what
// falls in through doors, follow once nobody looks.
Light light_of_the_hour() {
    constexpr double second = 60, minute = 60 * second;  // frames
    static struct {
        RoomName over;
        Light from, to;
        double ahead = 0;  // how much of the way from one to the other lies ahead, from 0 to 1
        std::uint64_t looked = 0;
    } sun;
    const Light next = as_written(map_of(room()));
    const double since = static_cast<double>(frames_run() - std::exchange(sun.looked, frames_run()));
    const bool looks = sun.over == room() && since < second && later.seen_of_room() >= barely_seen;
    if (!looks) behind_doors.clear();
    sun.ahead = std::max(sun.ahead - since / minute, 0.0);
    const auto light = [&] {
        const double passed = 1 - sun.ahead;
        return Light{.colour = mixed(sun.from.colour, sun.to.colour, passed),
                     .lamps = next.lamps,
                     .shadows = std::lerp(sun.from.shadows, sun.to.shadows, passed),
                     .sky = sun.from.sky};
    };
    if (!looks || sun.to.shadows == 0 || next.shadows == 0)
        sun = {room(), next, next, 0, sun.looked};
    else if (next.colour != sun.to.colour || next.shadows != sun.to.shadows)
        sun = {room(), light(), next, 1, sun.looked};
    return light();
}

std::uint32_t light_behind(const Instance& door) {
    constexpr double glare = 1.3;  // the sun itself is brighter than the ground on which it shines
    const auto [at, fresh] = behind_doors.try_emplace(door.serial(), as_painted);
    const RoomName there = fresh ? warp_of(door).room : RoomName();
    if (!there || there == room() || map_of(there).property("dark") == "1") return at->second;
    const Light here = as_written(map_of(room())), behind = as_written(map_of(there));
    std::uint32_t all = 0;
    for (const int part : {0, 8, 16}) {
        const double own = std::max(here.colour >> part & 255, 1u),
                     other = (behind.colour >> part & 255) * (behind.shadows > 0 ? glare : 1);
        all |= static_cast<std::uint32_t>(std::min(128 * other / own, 255.0)) << part;
    }
    return at->second = all;
}
