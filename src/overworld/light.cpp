#include "overworld/light.h"

#include "core/state.h"
#include "dialogue/overlays.h"
#include "runtime/files.h"
#include "runtime/room.h"
#include "runtime/world.h"

// The light of a room, as its map or its tiles say: `light` is its colour, `light story 117-121` that of those days.
namespace {
constexpr The<Nightfall> night = "obj_nightfall";

std::uint32_t mixed(std::uint32_t a, std::uint32_t b, double share) {
    std::uint32_t all = 0;
    for (const int part : {0, 8, 16})
        all |= static_cast<std::uint32_t>((a >> part & 255) * (1 - share) + (b >> part & 255) * share) << part;
    return all;
}
Light light_here() {
    const auto& settings = map_of(room()).settings;
    constexpr std::string_view only = "light ";
    for (auto at = settings.lower_bound(only); at != settings.end() && at->first.starts_with(only); ++at)
        if (hooks.holds(at->first.substr(only.size()))) return {.colour = files::colour(at->second)};
    const auto setting = [&](const char* name) {
        const auto at = settings.find(name);
        return at == settings.end() ? std::string() : at->second;
    };
    const double shadows = files::number(setting("shadows"));  // where the sun throws them, no lamp is seen
    return {.colour = files::colour(setting("light")), .lamps = shadows > 0 ? 0.0 : 1.0, .shadows = shadows};
}
}
Light room_light() {
    constexpr double battlefield = 5000.5, people = 0, signs = -9050;  // light lies behind these
    constexpr std::uint32_t far_back = 0x4a4658;                       // where the ground of a fight goes
    Light light = light_here();
    if (light.colour == as_painted) return light;
    const double left = 1 - lit_by_scene();
    if (game.mode == Mode::battle) {
        light.colour = mixed(light.colour, far_back, 0.6);
        light.lamps /= 2;
        light.veils = {{battlefield, left}};
        return light;
    }
    const double falls = night ? night->alpha : 0;
    if (falls > 0) light = {.colour = mixed(light.colour, night->colour, falls)};
    if (left > 0) light.veils = {{people, 0.6 * left * (1 - falls)}, {signs, (0.4 + 0.6 * falls) * left}};
    return light;
}
