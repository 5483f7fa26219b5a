#include "overworld/warp.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/controller.h"
#include "core/depths.h"
#include "core/input.h"
#include "core/later.h"
#include "core/state.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/room.h"
#include "runtime/world.h"

namespace {
std::optional<Warp> order;  // until the new room begins
// The room whose door has just led the heroine here, until gather_party() has looked whether she stands in a wall.
RoomName led_from;

// The room to which no door leads back yet, so that a key that is still held cannot take the heroine there: until the
// player releases the direction keys or presses another direction than `walked_in`.
RoomName shut_behind_her;
Vec walked_in;

// A teleport() that is under way. `coming`: until the screen is black; then the heroine is held at the spot.
struct {
    Teleport to;
    bool coming = false;
    int held = 0;  // frames left
} teleported;

constexpr double nowhere = -1;  // for targetX and targetY, if the map does not set them

void show_party(bool shown) {
    heroine->visible = shown;
    viriv_follower->visible = shown;
    each("obj_shadow", [&](Instance& it) { it.visible = shown; });
}
}

bool warp(const Warp& to) {
    if (!to.room || (requested_room() && !to.replaces)) return false;
    order = to;
    shut_behind_her = room();
    walked_in = wished_way();
    go_to(to.room);
    heroine->velocity = {};
    game.camera_speed = 1;
    if (to.room_music) music_mode = MusicMode::room;
    if (to.banner == Warp::again) banner->show();
    if (to.banner == Warp::if_elsewhere) banner->show_if_elsewhere();
    controller->arriving = true;
    return true;
}

void stay_here() {
    order.reset();
    teleported = {};
    shut_behind_her = {};
}
void come_out() {
    camera->arrive();
    teleported = {};
    led_from = {};
    if (!order) return;
    const Warp to = *std::exchange(order, {});
    if (to.curtain_ends) destroy_all("obj_slowfade");
    if (to.room != room()) return;  // another call of go_to() has changed the room since warp()
    heroine->x = heroine->previous_x = to.x;
    heroine->y = heroine->previous_y = to.y;
    if (!to.hidden) led_from = shut_behind_her;
    if (to.walk_layer >= 0) game.walk_layer = to.walk_layer;
    if (to.suit_off && game.suit_on) {
        game.suit_on = false;
        turn(Facing::down);
    }
    turn(to.facing);
    heroine->gather_trail();
    if (to.regroup) {
        send_followers_away();
        call_followers();
    }
    if (to.shown || to.hidden) show_party(to.shown);
}

// For the log: the instance in `map` that leads to the point `to` of the current room; empty: a scene has led there.
static std::string way_of(RoomName map, Vec to) {
    for (const Placed& one : map_of(map).placed) {
        const auto words = [&](const char* name) { return words_of(one.settings, name); };
        if (RoomName::find(words("targetRoom")) == room() && files::number(words("targetX"), nowhere) == to.x &&
            files::number(words("targetY"), nowhere) == to.y)
            return one.kind.text() + " at " + decimal(one.x) + ", " + decimal(one.y);
    }
    return {};
}
// Once the walls exist: if a door of the room `map` has led the heroine into a wall, moves her out and logs it.
static void stand_free(RoomName map) {
    const Vec place{heroine->x, heroine->y}, size = room_size();
    const bool outside = place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y;
    const bool to_and_fro = map != room() && std::ranges::any_of(everything(), [&](const Handle one) {
                                return overlap(*heroine, *one) && warp_of(*one).room == map;
                            });
    if (!outside && !to_and_fro && !blocked(*heroine, place.x, place.y, "obj_wall_base")) return;
    const std::string way = way_of(map, place);
    if (!outside && way.empty()) return;
    const char* const where = outside ? "nowhere in " : to_and_fro ? "onto the way back in " : "into a wall of ";
    complain_once(map.text() + ".tmx: " + (way.empty() ? "a way" : way) + " leads " + where + room().text());
    if (to_and_fro) shut_behind_her = map;  // find_ground() then avoids the door back
    later.find_ground();
}
void gather_party() {
    if (const RoomName map = std::exchange(led_from, {})) stand_free(map);
    heroine->stop();
    heroine->gather_trail();
    // A scene begins here while the party is still invisible. The scene shows the party later.
    const bool hidden = game.story == story::alarm && room() == "rm_36_veltrix_hq_2" && later.scene_due();
    if (hidden) heroine->visible = false;
    each({"obj_viriv_follow", "obj_dereze_follow"}, [&](Instance& it) {
        it.x = heroine->x;
        it.y = heroine->y;
        if (hidden) it.visible = false;
    });
}

void walk_on() {
    const Vec way = wished_way();
    if (way == Vec{} || length(way - walked_in) > 0.5) shut_behind_her = {};
}
bool takes_back(const Instance& door) { return shut_behind_her && warp_of(door).room == shut_behind_her; }

Warp warp_of(const Instance& door) {
    const int way = static_cast<int>(door.setting("directionface"));
    return {.room = RoomName::find(door.words("targetRoom")),
            .x = door.setting("targetX", nowhere),
            .y = door.setting("targetY", nowhere),
            .facing = way >= 1 && way <= 4 ? Facing(way) : Facing::as_before,
            .walk_layer = static_cast<int>(door.setting("value", -1))};
}

void give_width(Instance& door) {
    if (!box_of(door).empty()) return;
    const Facing way = warp_of(door).facing;
    const bool aside = way == Facing::left || way == Facing::right;
    door.zone_width = aside ? 12 : 28;
    door.zone_height = aside ? 28 : 12;
}

// ---- teleports within a room

namespace {
struct Fade : Instance {
    bool slow = false;
    void start() override {
        depth = depths::cover;
        alpha = 0;
    }
    void step() override {
        alpha = step_to(alpha, 1, slow ? 1 / 60.0 : 1 / 15.0);
        if (alpha < 1) return;
        create("obj_fade_in", 0, 0);
        constexpr int half_a_second = 30;
        if (std::exchange(teleported.coming, false)) teleported.held = half_a_second;
        destroy(*this);
    }
    void draw(Painter& paint) const override { paint.rectangle(view.x, view.y, view.width, view.height, 0, alpha); }
};

const Types types{row<Fade>("obj_fade")};
}

void teleport(const Teleport& to) {
    teleported.to = to;
    if (teleported.held == 0) teleported.coming = true;
    game.mode = Mode::frozen;
    heroine->stop();
    if (to.walk_layer >= 0) game.walk_layer = to.walk_layer;
    create_as<Fade>("obj_fade", 0, 0).slow = to.slow;
}
void hold_at_spot() {
    if (teleported.held == 0) return;
    const Teleport& to = teleported.to;
    game.camera_speed = 1;
    heroine->x = heroine->previous_x = to.x;
    heroine->y = heroine->previous_y = to.y;
    heroine->gather_trail();
    if (to.there) to.there();
    if (--teleported.held > 0) return;
    game.mode = Mode::free;
    stand_free(room());
}
