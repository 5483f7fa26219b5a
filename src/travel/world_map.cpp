#include "travel/world_map.h"

#include <algorithm>

#include "core/audio.h"
#include "core/fonts.h"
#include "core/input.h"
#include "core/labels.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/step_order.h"
#include "dialogue/text_box.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "runtime/maths.h"
#include "runtime/room.h"
#include "runtime/world.h"
#include "travel/asteroids.h"

const The<WorldMap> world_map = "obj_init_world_map";
const The<Pod> pod = "obj_player";

// ---- the pod

void Pod::start() {
    depth = over_the_moon;
    if (const Vec size = room_size(); heroine->x > 0 && heroine->y > 0 && heroine->x < size.x && heroine->y < size.y) {
        x = heroine->x;  // above the place that the party has left
        y = heroine->y;
    }
    heroine->visible = false;  // the whole party is in the pod
    each("obj_viriv_follow", [](Instance& it) { it.visible = false; });
}
void Pod::step() {
    constexpr double fastest = 3;
    ++frames;
    const Vec wish = game.mode == Mode::free ? wished_way() : Vec{};
    const Vec way = length(wish) > 0 ? along(length(wish) * fastest, direction(wish) - view.angle) : Vec{};
    across = glide(across, way.x, 0.08);
    down = glide(down, way.y, 0.08);
    x += across;
    y += down;
    const Vec middle{room_size().x / 2, room_size().y / 2}, out = Vec{x, y} - middle;
    const double edge = std::max(600.0, farthest_site(middle));
    if (length(out) > edge) {  // the moon is round, so the pod must stay inside a circle
        const Vec rim = middle + with_length(out, edge);
        x = rim.x;
        y = rim.y;
    }
    heroine->x = x;
    heroine->y = y;
    heroine->velocity = {};
    const Nearest site = nearest_site(x, y);
    constexpr int turn = 60;  // frames for which the map shows each of several goals
    const std::vector<NextStop> goals = next_stops();
    place = goals.empty() ? -1 : goals[static_cast<std::size_t>(frames / turn) % goals.size()].place;
    banner = site.distance < 80 ? site.banner : -1;
}
void Pod::draw(Painter& paint) const {
    // It takes off while the map fades in, and lands while it fades out.
    const double fade = world_map ? std::max(world_map->dark, world_map->leaving) : 0;
    const double high = (1 + maths::cos(pi * std::min(1.0, fade / 0.7))) / 2, size = 0.4 + 0.6 * high;
    const Vec below = along(17 * high, 270 - view.angle);
    paint.sprite("spr_shadow", 0, x + below.x, y + below.y,
                 {.xscale = 1.5 * size, .yscale = 1.5 * size, .angle = -view.angle});
    paint.sprite(sprite, frame, x, y, {.xscale = size, .yscale = size, .angle = -view.angle});
}

// ---- the view, which the player can turn

namespace {
struct TurningCamera : Instance {
    double looks = 0, turned = 0;

    void step() override {
        looks += input.held(Button::rt) ? 0.5 : input.held(Button::lt) ? -0.5 : 0;
        if (looks > 359) looks = 0;
        if (looks < 0) looks = 359;
        const double gap = std::remainder(turned - looks, 360);
        turned -= gap / 10;
        if (pod) {
            x = pod->x;
            y = pod->y;
        }
        view.angle = turned;
        view.x = x - view.width / 2;
        view.y = y - view.height / 2;
    }
    void draw(Painter&) const override {}
};
}

// ---- fading in and out, and what is drawn over the map

void WorldMap::start() {
    constexpr Kind site = "obj_3d_oceanus";
    const auto& placed = map_of(room()).placed;
    if (std::ranges::find(placed, site, &Placed::kind) == placed.end()) create(site, oceanus.x, oceanus.y);
}
void WorldMap::step() {
    destroy_all("obj_world_map_fade");
    constexpr double pace = 0.01;
    if (same(dark, 0.25)) {
        game.mode = Mode::free;
        dark -= pace;
    } else if (dark < 0.25) {
        dark = step_to(dark, 0, pace);
    } else if (asteroids && asteroids->complete) {
        game.mode = Mode::frozen;
        dark -= pace;
    }
    if (leaving_to) leaving = step_to(leaving, 1, pace);
}

void WorldMap::draw_screen(Painter& paint) const {
    paint.sprite("spr_wm_menu_top", 0, 0, 0);
    if (pod && pod->banner >= 0) {
        paint.sprite("location_banner", pod->banner, 130, 2);
        draw_site(paint, pod->banner, 0);
    }
    const bool touch = touch_screen();
    // Width in px of the left part of spr_wm_buttons. Touch screens do not show this part, since they have no buttons
    // that turn the view.
    constexpr double turning = 78;
    constexpr int turn = 9768;
    if (touch) {
        const auto& plate = info(Sprite("spr_wm_buttons"));
        paint.part("spr_wm_buttons", button_family(), {turning, 0, double(plate.width), double(plate.height)},
                   320 - plate.width + turning, 180 - plate.height);
    } else {
        paint.sprite("spr_wm_buttons", button_family(), 320, 180);
        label(paint, turn, 237, 171);
    }
    if (pod) {
        constexpr double scale = 0.2, margin = 4;
        const auto& map = info(Sprite("spr_mini_map"));
        const double across = map.width * scale, down = map.height * scale, portrait = 66,
                     top = touch ? 28 : 180 - down - margin - (talking() ? portrait : 0);
        paint.rectangle(margin, top, across, down, 0, 0.5);
        paint.sprite("spr_mini_map", 0, margin, top, {.xscale = scale, .yscale = scale, .alpha = 0.5});
        paint.sprite("spr_mini_map_locations", 0, margin, top, {.xscale = scale, .yscale = scale});
        if (pod->place >= 0 && !pod->blinks())
            paint.sprite("spr_map_cursor", pod->place, margin, top, {.xscale = scale, .yscale = scale});
        static constexpr Sprite compasses[] = {"spr_compass", "spr_compass_es", "spr_compass_bp", "spr_compass"};
        paint.sprite(in_language(compasses), 0, 12, 12, {.xscale = 0.5, .yscale = 0.5, .angle = view.angle});
        const double x = margin + across * pod->x / room_size().x, y = top + down * pod->y / room_size().y;
        for (const auto& [radius, colour] : {std::pair{1.5, 0x140808u}, {1.0, 0xffff00u}})  // a dot with a dark rim
            for (const double wide : {0.5, 0.75, 1.0}) {
                const double high = 1.5 - wide;
                paint.rectangle(x - wide * radius, y - high * radius, 2 * wide * radius, 2 * high * radius, colour);
            }
    }
    paint.rectangle(0, 0, 320, 180, 0, dark);
    paint.rectangle(0, 0, 320, 180, 0, leaving);
}

static const Types types{row<Pod>("obj_player", step_order::pod),
                         row<TurningCamera>("obj_camera2", step_order::turning_camera),
                         row<WorldMap>("obj_init_world_map", step_order::world_map)};
