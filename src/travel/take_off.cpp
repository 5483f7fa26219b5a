#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/gate.h"
#include "runtime/world.h"

// The ways from the towns up to the map of the moon.
namespace {
constexpr int first_flight = 37;  // of the story

constexpr Row take_off[] = {
    passing(6, [] { talk(game.story < first_flight ? Pages("900102") : Pages("900103, 100001 | 100002")); }),
    hold(10,
         [](Scene& s) {
             if (game.story < first_flight || refused()) return true;
             if (!covered(s, 1)) return false;
             if (game.story == 114) game.story = 115;  // they are awaited on the station
             if (game.story == 93)                     // somebody awaits them up there
                 warp({.room = "rm_45_sky_battle", .x = 160, .y = 90, .hidden = true});
             else
                 warp({.room = "rm_world_map",
                       .x = s.owner->setting("world_x"),
                       .y = s.owner->setting("world_y"),
                       .room_music = true,
                       .hidden = true});
             return false;
         }),
    back_off(11),
};
constexpr GateRow exits[] = {{.kind = "world_map_exit", .scene = take_off, .type = row<Entrance>({})}};
const Gates here(exits);
}
