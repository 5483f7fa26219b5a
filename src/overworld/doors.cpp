#include "core/condition.h"
#include "core/state.h"
#include "overworld/banner.h"
#include "overworld/gate.h"
#include "overworld/places.h"

namespace {
constexpr Row locked[] = {say(6, "900001"), back_off(21)};
constexpr Row nobody_home[] = {say(6, "8004-8005 zorar_yell"), back_off(21)};

void go_through(Instance& door) {
    const Warp way = warp_of(door);
    const int area = place_of(way.room).banner;
    if (warp(way) && area >= 0 && area != banner->frame) banner->restart();
}
constexpr GateRow doors[] = {
    {"door_warp", locked,
     [](Instance& door) {
         const std::string& closed = door.words("closed_when");
         return !closed.empty() && condition_holds(closed);
     },
     go_through},
    {"obj_copernicus_indoor_warp", nobody_home, [](Instance&) { return game.story < 51; }},
};
const Gates gates(doors);
}
