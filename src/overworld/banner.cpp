#include "overworld/banner.h"

#include <algorithm>

#include "core/labels.h"
#include "core/state.h"
#include "core/step_order.h"
#include "overworld/banner_names.h"
#include "overworld/places.h"
#include "painting/paint.h"
#include "runtime/world.h"

const The<Banner> banner = "obj_location_banner";

namespace {
constexpr double outside = 320, inside = 192;
constexpr int stays = 180;
const Types types{row<Banner>("obj_location_banner", step_order::covers, in_all_rooms)};
}

void Banner::start() {
    x = outside;
    y = 20;
    rate = 0;
}
void Banner::step() {
    switch (phase) {
        case coming:
            if (const int picture = place_of(room()).banner; picture >= 0) frame = picture;
            if (x <= inside)
                phase = staying;
            else
                x -= 4;
            break;
        case staying:
            if (++timer >= stays) x += 4;
            if (x >= outside) {
                x = outside;
                phase = idle;
                timer = 0;
            }
            break;
        case idle: break;
    }
}
void Banner::show_if_elsewhere() {
    if (std::max(place_of(room()).area_banner, 0) != frame) restart();
}
void Banner::restart() {
    phase = coming;
    x = outside;
    timer = 0;
}
void Banner::leave() {
    if (phase == idle) return;
    phase = staying;
    timer = std::max(timer, stays);
}

void Banner::draw_screen(Painter& paint) const {
    if (room() == "rm_world_map" || room() == "rm_45_sky_battle" || x >= outside) return;
    if (game.mode == Mode::battle) return;  // the enemies' HP bars are drawn in the same place
    constexpr Look half{.xscale = 0.5, .yscale = 0.5};
    if (!draw_lettered(paint, {"spr_location_banner_overworld", "spr_location_banner_blank"}, frame, x, y, half))
        return;
    const int name = banner_names[static_cast<std::size_t>(frame)];
    if (name == 0) return;
    outlined(paint, text(name), x + 124, y + 8 + layout().drop, small(0xffffff, Side::right));
}
