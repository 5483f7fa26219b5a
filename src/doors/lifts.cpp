#include "doors/lifts.h"

#include <algorithm>
#include <array>

#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "overworld/heroine.h"
#include "runtime/world.h"

namespace {
constexpr std::array<Stop, 3> express{{{"rm_20_vss_floor_3_corridors", 342, 320},
                                       {"rm_20_vss_floor_3_corridors", 1356, 320},
                                       {"rm_13_vss_east_dock", 330, 180}}};
constexpr std::array<Stop, 3> floors{
    {{"rm_15_vss_floor_1", 1332, 238}, {"rm_16_vss_floor_2", 656, 242}, {"rm_17_vss_floor_3_main", 448, 256}}};

const Stop& chosen(const std::array<Stop, 3>& stops) { return stops[std::clamp(game.choice, 1, 3) - 1]; }

// clang-format off
constexpr Row express_ride[] = {
    passing(6, [] { talk("3513, 3514 | 3515 | 3516"); }),
    once(10, [] {
        const Stop& to = chosen(express);
        warp({.room = to.room, .x = to.x, .y = to.y, .facing = Facing::down, .regroup = true});
    }),
};
constexpr Row elevator_ride[] = {
    passing(6, [] { talk("1701, 1702 | 1703 | 1704"); }),
    once(10, [] {
        const Stop& to = chosen(floors);
        if (to.room != room()) warp({.room = to.room, .x = to.x, .y = to.y, .facing = Facing::down});
    }),
    hold(11, [](Scene& scene) {  // the player has chosen the current floor: the heroine steps off
        if (scene.wait == 24) return true;
        ++scene.wait;
        stride_off({0, 1});
        return false;
    }, set_free),
};
// clang-format on
struct ExpressPad : Gate {  // an express pad, whose sign is in the player's language
    void start() override {
        Gate::start();
        depth = 6666;
    }
    void step() override {
        static constexpr Sprite signs[][2] = {{"spr_exwarp_1", "spr_exwarp_1_1"}, {"spr_exwarp_2", "spr_exwarp_2_2"}};
        sprite = signs[is("obj_exwarp_2")][settings.language != english];
        Gate::step();
    }
};
constexpr GateRow lifts[] = {{.kind = "obj_exwarp_1", .scene = express_ride, .type = row<ExpressPad>({})},
                             {.kind = "obj_exwarp_2", .scene = express_ride, .type = row<ExpressPad>({})},
                             {.kind = "obj_vss_elevator", .scene = elevator_ride, .press = true}};
const Gates gates(lifts);
}

std::span<const Stop> stops_of(Kind lift) {
    lift = acts_as(lift);
    if (lift == "obj_vss_elevator") return floors;
    if (lift == "obj_exwarp_1" || lift == "obj_exwarp_2") return express;
    return {};
}
