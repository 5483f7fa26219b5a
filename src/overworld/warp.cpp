#include "overworld/warp.h"

#include <algorithm>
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
Warp order;
bool asked = false;

constexpr double nowhere = -1;  // for targetX and targetY, if the map does not set them
// The room from which the heroine has just come. None once stand_free() has checked that she does not stand in a wall.
RoomName led_by;

// The room from which the heroine came. While it is set, the door back does not open, so that a key that is still held
// cannot lead her back. None once the player releases the direction keys or presses another direction.
RoomName room_left;
Vec walked_in;

Teleport spot;
bool coming = false;  // true until the screen is black; then the heroine is moved to `spot`
int held = 0;

void show_party(bool shown) {
    heroine->visible = shown;
    viriv_follower->visible = shown;
    each("obj_shadow", [&](Instance& it) { it.visible = shown; });
}
}

bool warp(const Warp& to) {
    if (!to.room || (requested_room() && !to.replaces)) return false;
    order = to;
    asked = true;
    room_left = room();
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
    asked = coming = false;
    held = 0;
    room_left = {};
}
void come_out() {
    camera->arrive();
    coming = false;
    held = 0;
    led_by = {};
    if (!asked) return;
    asked = false;
    if (order.curtain_ends) destroy_all("obj_slowfade");
    if (order.room != room()) return;  // another call of go_to() has changed the room since warp()
    heroine->x = heroine->previous_x = order.x;
    heroine->y = heroine->previous_y = order.y;
    if (!order.hidden) led_by = room_left;
    if (order.walk_layer >= 0) game.walk_layer = order.walk_layer;
    if (order.suit_off && game.suit_on) {
        game.suit_on = false;
        turn(Facing::down);
    }
    turn(order.facing);
    heroine->gather_trail();
    if (order.regroup) {
        send_followers_away();
        call_followers();
    }
    if (order.shown || order.hidden) show_party(order.shown);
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
// Once the walls exist: if a door has led the heroine into a wall, moves her out and logs it.
static void stand_free() {
    const RoomName map = std::exchange(led_by, {});
    const Vec place{heroine->x, heroine->y}, size = room_size();
    const bool outside = place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y;
    if (!map) return;
    const bool to_and_fro = map != room() && std::ranges::any_of(everything(), [&](const Handle one) {
                                return overlap(*heroine, *one) && warp_of(*one).room == map;
                            });
    if (!outside && !to_and_fro && !blocked(*heroine, place.x, place.y, "obj_wall_base")) return;
    const std::string way = way_of(map, place);
    if (!outside && way.empty()) return;
    const char* const where = outside ? "nowhere in " : to_and_fro ? "onto the way back in " : "into a wall of ";
    complain_once(map.text() + ".tmx: " + (way.empty() ? "a way" : way) + " leads " + where + room().text());
    if (to_and_fro) room_left = map;  // find_ground() then avoids the door back
    later.find_ground();
}
void gather_party() {
    stand_free();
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
    if (way == Vec{} || length(way - walked_in) > 0.5) room_left = {};
}
bool takes_back(const Instance& door) { return room_left && warp_of(door).room == room_left; }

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
constexpr int held_frames = 30;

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
        if (coming) {
            coming = false;
            held = held_frames;
        }
        destroy(*this);
    }
    void draw(Painter& paint) const override { paint.rectangle(view.x, view.y, view.width, view.height, 0, alpha); }
};

const Types types{row<Fade>("obj_fade")};
}

void teleport(const Teleport& to) {
    spot = to;
    if (held == 0) coming = true;
    game.mode = Mode::frozen;
    heroine->stop();
    if (to.walk_layer >= 0) game.walk_layer = to.walk_layer;
    create_as<Fade>("obj_fade", 0, 0).slow = to.slow;
}
void hold_at_spot() {
    if (held == 0) return;
    game.camera_speed = 1;
    heroine->x = heroine->previous_x = spot.x;
    heroine->y = heroine->previous_y = spot.y;
    heroine->gather_trail();
    if (spot.there) spot.there();
    if (--held > 0) return;
    game.mode = Mode::free;
    led_by = room();
    stand_free();
}
