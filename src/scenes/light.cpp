#include "scenes/light.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <utility>

#include "core/condition.h"
#include "core/depths.h"
#include "core/later.h"
#include "core/state.h"
#include "dialogue/speech.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/warp.h"
#include "runtime/numbers.h"
#include "runtime/room.h"
#include "runtime/world.h"
#include "scenes/overlays.h"

namespace {
std::uint32_t mixed(std::uint32_t a, std::uint32_t b, double share) {
    std::uint32_t all = 0;
    for (const int part : {0, 8, 16})
        all |= static_cast<std::uint32_t>((a >> part & 255) * (1 - share) + (b >> part & 255) * share) << part;
    return all;
}
// What a room's map or tileset says now: the property `light story 117-121` while game.story is 117 to 121, else the
// property `light`.
std::string now(const Properties& rows, const std::string& otherwise) {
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
// The light that falls in through doors, by their numbers, see light_behind().
std::unordered_map<std::uint64_t, std::uint32_t> behind_doors;
// The sun moves slowly: when the story goes on while one looks, its light takes a minute to follow. The sky, and what
// falls in through doors, follow once nobody looks.
Light by_the_hour(const Light& next) {
    constexpr double second = 60, minute = 60 * second;  // frames
    static struct {
        RoomName over;
        Light from, to;
        double ahead = 0;  // how much of the way from one to the other lies ahead, from 0 to 1
        std::uint64_t looked = 0;
    } sun;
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
// How bright lamps are that flicker, from 0 to 1.
double after_flicker() {
    constexpr int dips = 5, returns = 9, falls = 14, dark = 24, whole = 60;  // frames
    if (!camera || camera->flicker == 0) return 1;
    const std::uint64_t since = frames_run() - camera->flicker;
    if (since < dips) return 0.5;
    if (since < returns || since >= whole) return 1;
    if (since < falls) return 0.7;
    return since < dark ? 0.3 : 0.3 + 0.7 * (since - dark) / (whole - dark);
}
// People stay brighter than the floor, except at night: they get this share of the room's light. The darker the room,
// the smaller the share, so that faces keep their colours. Where the sun rises and sets they get more of it.
double on_people(std::uint32_t colour) {
    constexpr double most = 0.4;
    const bool under_the_sky = !map_of(room()).property("shadows").empty();
    const double takes = under_the_sky ? 0.12 : 0.03;  // how much of any colour the light may take away
    const std::uint32_t least = std::min({colour & 255, colour >> 8 & 255, colour >> 16 & 255});
    return std::min(most, takes / std::max(1 - least / 128.0, takes));
}
// The ground of a fight looks as before: one veil does what `people` and `light` of room_light() do together. Only in
// sunlight it gets a little darker, so that the fighters stand out.
std::uint32_t ground_of_fight(const Light& light) {
    const double share = light.shadows > 0 ? 0.94 : 1, near = on_people(light.colour);
    std::uint32_t all = 0;
    for (const int part : {0, 8, 16}) {
        const double less = 1 - (light.colour >> part & 255) / 128.0;
        const double left = share * (1 - (1 - near) * less) * (1 - near * less);
        all |= static_cast<std::uint32_t>(std::min(128 * left, 255.0)) << part;
    }
    return all;
}
}

void lamps_flicker() { camera->flicker = frames_run(); }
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
double air_moves() { return (1 - (camera ? camera->fight : 0)) * (1 - lit_by_scene()) * (1 - dimmed_by_scene()); }
Light room_light() {
    // Depths of two veils. A veil darkens everything behind it, which has a larger depth. What a scene shows (depths up
    // to 101) is in front of the veil `actors`, the people of the room (depths below 0) are in front of `people`.
    constexpr double actors = 102, people = 0;
    Light light = by_the_hour(as_written(map_of(room())));
    const double fight = camera ? camera->fight : 0;
    const double dim = dimmed_by_scene() * (1 - fight), share = std::max(1 - lit_by_scene(), dim);
    // While somebody tells what hurts, the edge of the view gets a little darker; by day only half as much.
    const double near = 0.3 * confesses() * (1 - fight) * (1 - dim) * (light.shadows > 0 ? 0.5 : 1),
                 lamps = after_flicker();
    const bool painted = light.colour == as_painted, plain = painted && dim <= 0 && !nightfall;
    light.colour = mixed(light.colour, 0, 0.3 * (1 - lamps));
    if (plain && near > 0)
        return {.colour = light.colour, .lamps = 0, .rim = near, .sky = light.sky, .veils = {{depths::light, share}}};
    if (plain || share <= 0) return light;

    // A room that is painted with its light has no lamps, and its rim gets darker only as far as night falls.
    const std::uint32_t sky = light.sky;
    const double sun = light.shadows, night = nightfall ? nightfall->alpha * (1 - fight) : 0,
                 own_rim = painted ? std::max(night, dim) : 1;
    const std::uint32_t ground = ground_of_fight(light);
    const double over_people = (1 - fight) * std::lerp(on_people(light.colour), 1, night);
    light.lamps *= painted ? 0 : lamps;
    if (dim > 0) {
        constexpr std::uint32_t dusk = 0x483434;
        // While a scene dims the room, lights that reach less far than this (px) go out, such as the glow of
        // things to pick up.
        constexpr double finds = 30;
        light = {.colour = mixed(light.colour, dusk, dim), .lamps = std::max(light.lamps, dim), .least = finds};
    }
    if (night > 0)
        light = {.colour = mixed(light.colour, nightfall->colour, night),
                 .lamps = std::max(light.lamps, painted ? 0 : night)};
    light.colour = mixed(light.colour, ground, fight);
    light.rim = std::max((sun > 0 ? 0.1 : 0.4) * fight, 0.2 * (sun > 0 ? std::max(night, dim) : own_rim)) + near;
    light.shadows = sun;  // at nightfall they fade and do not turn
    light.sun = sun > 0 ? 1 - night : 0;
    light.sky = sky;

    // The picture of whoever carries Dereze shows both. The General has no shadow, as Dereze notices.
    if (game.suit_on) light.shadowless = {dereze_follower.get()};
    for (const Kind general : {Kind("obj_particle_saros"), Kind("obj_sanctuary_saros")})
        if (const Instance* one = first(general)) light.shadowless.push_back(one);

    const auto veil = [&](double depth, double strength, double shades = 0) {
        if (strength > 0) light.veils.push_back({depth, strength * share, false, shades * share});
    };
    // Shadows lie on the floor. In a fight this veil covers things, too, so only the shadows of the sun stay.
    veil(depths::battlefield + 0.5, fight, sun > 0 ? fight : 0);
    if (fight > 0) light.veils.push_back({-(view.y + view.height), fight, true});  // in front of all fighters
    veil(actors, dim);
    veil(people, (1 - fight - over_people) * (1 - dim), (1 - fight) * (1 - night) * (1 - dim) * own_rim);
    veil(depths::light, over_people * (1 - dim));
    return light;
}
