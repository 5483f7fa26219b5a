#include "doors/dive.h"

#include <array>

#include "core/flags.h"
#include "core/later.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/log.h"
#include "runtime/world.h"

namespace {
struct Network {
    RoomName room;
    std::array<int, 4> flags;  // the player can choose the network once all these flags are above 0; 0: no flag
};
using namespace flags;
constexpr Network networks[network::in_menu] = {
    {"rm_12_network_1", {storage_cleared}},
    {"rm_25_network_2", {first_relay, first_relay + 1, first_relay + 2, first_relay + 3}},
    {"rm_42_network_3", {sewer_dry}},
    {"rm_47_network_4", {robots_network}},
    {"rm_51_network_5", {pass_paid}}};
}

bool dive(const Warp& into) {
    if (requested_room()) return false;
    if (into.room && !later.is_network(into.room)) {
        complain_once(room().text() + ".tmx: a ring leads to " + into.room.text() + ", where Viriv cannot dive");
        return false;
    }
    game.dive.from = room();
    game.dive.x = heroine->x;
    game.dive.y = heroine->y;
    Warp way = into;
    way.hidden = true;
    way.facing = Facing::as_before;  // the heroine keeps facing the same way
    way.walk_layer = -1;
    return warp(way);
}

void surface() {
    game.dive.granted = false;
    game.mode = Mode::free;
    camera->follow("obj_char_player");
    heroine->loose = false;
    const bool known = bool(game.dive.from);
    warp({.room = known ? game.dive.from : RoomName("rm_vivizavaru_main"),
          .x = known ? game.dive.x : Game::first_x,
          .y = known ? game.dive.y : Game::first_y,
          .regroup = true,
          .shown = true,
          .replaces = true});
}

bool network_open(int row) {
    if (row < 1 || row > network::in_menu) return false;
    for (const int number : networks[row - 1].flags)
        if (number && flag(number) <= 0) return false;
    return true;
}
bool choose_network(int row) {
    if (!network_open(row) || !dive({.room = networks[row - 1].room, .x = -100, .y = -100})) return false;
    if (row == network::relays) flag(flags::entry_point) = 1;
    return true;
}
