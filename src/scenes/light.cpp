#include "scenes/light.h"

#include <algorithm>
#include <cmath>

#include "core/depths.h"
#include "core/state.h"
#include "dialogue/speech.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hours.h"
#include "runtime/room.h"
#include "runtime/world.h"
#include "scenes/overlays.h"

namespace {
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
std::uint32_t ground_of_fight(std::uint32_t colour, bool sunny) {
    const double share = sunny ? 0.94 : 1, near = on_people(colour);
    std::uint32_t all = 0;
    for (const int part : {0, 8, 16}) {
        const double less = 1 - (colour >> part & 255) / 128.0;
        const double left = share * (1 - (1 - near) * less) * (1 - near * less);
        all |= static_cast<std::uint32_t>(std::min(128 * left, 255.0)) << part;
    }
    return all;
}
// The picture of whoever carries Dereze shows both. The General has no shadow, as Dereze notices.
std::vector<const Instance*> without_shadow() {
    std::vector<const Instance*> all;
    if (game.suit_on) all.push_back(dereze_follower.get());
    for (const Kind general : {Kind("obj_particle_saros"), Kind("obj_sanctuary_saros")})
        if (const Instance* one = first(general)) all.push_back(one);
    return all;
}
}

void lamps_flicker() { camera->flicker = frames_run(); }
double air_moves() { return (1 - (camera ? camera->fight : 0)) * (1 - lit_by_scene()) * (1 - dimmed_by_scene()); }
Light room_light() {
    // Depths of two veils. A veil darkens everything behind it, which has a larger depth. What a scene shows (depths up
    // to 101) is in front of the veil `actors`, the people of the room (depths below 0) are in front of `people`.
    constexpr double actors = 102, people = 0;
    constexpr std::uint32_t dusk = 0x483434, hush = 0x281410;
    // px; while a scene dims the room, lights that reach no further than this go out, such as the glow of things to
    // pick up.
    constexpr double finds = 30;

    Light light = light_of_the_hour();
    const bool sunny = light.shadows > 0, painted = light.colour == as_painted;
    // How much there is of each, from 0 to 1; `share`: how much of the room's light, which a scene's own can replace.
    const double fight = camera ? camera->fight : 0, dim = dimmed_by_scene() * (1 - fight),
                 night = nightfall ? nightfall->alpha * (1 - fight) : 0, share = std::max(1 - lit_by_scene(), dim),
                 lamps = after_flicker();
    // While somebody tells what hurts, the edge of the view gets a little darker; by day only half as much.
    const double near = 0.3 * confesses() * (1 - fight) * (1 - dim) * (sunny ? 0.5 : 1);
    const std::uint32_t own = mixed(light.colour, 0, 0.3 * (1 - lamps));
    light.colour = own;
    if (painted && dim <= 0 && !nightfall) {  // nothing changes the colours, only the edge gets darker
        if (near <= 0) return light;
        return {.colour = own, .lamps = 0, .rim = near, .sky = light.sky, .veils = {{depths::light, share}}};
    }
    if (share <= 0) return light;

    // A room that is painted with its light has no lamps, and its rim gets darker only as far as night falls.
    const double falls = std::max(night, dim), own_rim = painted ? falls : 1;
    light.colour = mixed(mixed(mixed(own, dusk, dim), nightfall ? nightfall->colour : 0, night),
                         ground_of_fight(own, sunny), fight);
    if (camera) light.colour = mixed(light.colour, hush, 0.6 * camera->hush * fight);
    light.lamps = std::max(painted ? 0 : std::max(light.lamps * lamps, night), dim);
    light.least = dim > 0 ? finds : 0;
    light.sun = sunny ? 1 - night : 0;
    light.rim = std::max((sunny ? 0.1 : 0.4) * fight, 0.2 * (sunny ? falls : own_rim)) + near;
    light.dyes = 0.75 * (1 - fight);
    light.shadowless = without_shadow();

    const double over_people = (1 - fight) * std::lerp(on_people(own), 1, night);
    const auto veil = [&](double depth, double strength, double shades = 0) {
        if (strength > 0) light.veils.push_back({depth, strength * share, false, shades * share});
    };
    // Shadows lie on the floor. In a fight this veil covers things, too, so only the shadows of the sun stay.
    veil(depths::battlefield + 0.5, fight, sunny ? fight : 0);
    if (fight > 0) light.veils.push_back({-(view.y + view.height), fight, true});  // in front of all fighters
    veil(actors, dim);
    veil(people, (1 - fight - over_people) * (1 - dim), (1 - fight) * (1 - night) * (1 - dim) * own_rim);
    veil(depths::light, over_people * (1 - dim));
    return light;
}
