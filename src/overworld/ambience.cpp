#include <algorithm>
#include <cmath>
#include <span>

#include "core/chapters.h"
#include "core/state.h"
#include "overworld/hours.h"
#include "overworld/stars.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/room.h"
#include "runtime/world.h"

// Pictures behind the room, which move more slowly than the room when the view moves, and the light in rooms.
namespace {
struct Drop {
    Sprite picture;
    // The place of the picture is the middle of the view times x_pace and y_pace, plus dx and dy in px.
    double x_pace, y_pace, scale = 1, dx = 0, dy = 0;
};
void draw_drop(Painter& paint, const Drop& drop, double alpha = 1) {
    const Vec middle = view_middle();
    paint.sprite(drop.picture, 0, middle.x * drop.x_pace + drop.dx, middle.y * drop.y_pace + drop.dy,
                 {.xscale = drop.scale, .yscale = drop.scale, .alpha = alpha});
}

constexpr Drop cargo_hold[] = {{"rm_cargohold_bg", 0.9, 0.9}};
constexpr Drop east_dock[] = {{"bg_vss_space", 0.96, 1, 0.6}, {"bg_station_walls_right_facing", 0.9, 1, 0.6}};
constexpr Drop red_town[] = {{"spr_planet_by_day", 0.96, 0.96, 1, 125, -25}};
constexpr Drop mission_control[] = {{"bg_vss_space", 0.96, 0.96, 0.5, 0, -24}};
constexpr struct {
    Kind kind;
    std::span<const Drop> drops;
    int not_at = -1;  // value of game.story at which the backdrop is not drawn
} backdrops[] = {
    {"obj_cargohold_parallax", cargo_hold},
    {"obj_vss_east_parallax", east_dock},
    {"obj_vivizavaru_parallax", red_town, story::chronos_beaten},  // that evening has a sky of its own
    {"obj_vss_mission_control", mission_control, story::station_falls},
};
struct Backdrop : Instance {
    void draw(Painter& paint) const override {
        for (const auto& one : backdrops)
            if (acts_as() == one.kind && game.story != one.not_at)
                for (const Drop& drop : one.drops) draw_drop(paint, drop);
    }
};

// The planet hangs in the sky that our tile set paints. If the owner has painted the tiles, the sky is his alone.
struct PlanetByDay : Backdrop {
    void start() override {
        if (std::ranges::any_of(map_of(room()).sets, &TileSet::own)) destroy(*this);
    }
};

// Whether the sun has set here. Where nothing is said of its shadows, it never does.
bool is_night() { return !map_of(room()).property("shadows").empty() && light_of_the_hour().shadows == 0; }

// The sky over Vivizavaru: stars, the sun, mountains, and the barrier, which slowly grows brighter and darker.
struct BarrierSky : Instance {
    Stars stars;
    double barrier = 0.2;
    int breath = 0;
    bool fading = false;

    void start() override { stars.scatter(); }
    void step() override {
        stars.step();
        if (++breath < 120) {
            barrier += fading ? -0.0025 : 0.0025;
            return;
        }
        fading = !fading;
        barrier = fading ? 0.5 : 0.2;
        breath = 0;
    }
    void draw(Painter& paint) const override {
        const bool torn = game.story >= story::murks_in_town && game.story < story::rift_open;
        draw_drop(paint, {"spr_mondra_sky_1", 0.9, 0.96, 0.5});
        stars.draw(paint);
        if (!is_night()) draw_drop(paint, {"spr_sun", 0.9, 0.96, 0.5});
        draw_drop(paint, {torn ? Sprite("spr_astro_barrier_2") : Sprite("spr_astro_barrier"), 0.9, 0.93, 0.5}, barrier);
        draw_drop(paint, {"bg_dark_mountains", 0.8, 0.8, 0.75, -1024 * 0.8, 48 * 0.8});
        draw_drop(paint, {"bg_vivizavaru_mountains", 0.7, 0.75, 0.75, -1024 * 0.7, 136 * 0.75});
    }
};

// The background of the phantom realm. It drifts at the speed `hspeed`, which scenes change.
struct PhantomVoid : Instance {
    void start() override { hspeed = 0.2; }
    void draw(Painter& paint) const override {
        const double wide = info(Sprite("bg_phantom_realm")).width;
        const double gone = std::fmod(x + view.x * 0.1, wide);
        for (double left = -gone; left < view.width; left += wide)
            paint.sprite("bg_phantom_realm", 0, view.x + left, view.y);
    }
};

struct Glow {
    Kind kind;
    double alpha, depth;
    bool animated;
};
constexpr Glow glows[] = {{"obj_lighting", 0.3, -9991, true},
                          {"obj_lighting_phantom", 0.3, -20, false},
                          {"obj_lighting_red", 0.4, -5555, true},
                          {"obj_lighting_yellow", 0.4, -9991, true}};
struct Light : Instance {
    void start() override {
        for (const Glow& one : glows)
            if (acts_as() == one.kind) {
                alpha = one.alpha;
                depth = one.depth;
                rate = one.animated;
            }
        if (is("obj_lighting_yellow") && room() == "rm_44_silica") depth = 49;  // behind all people
    }
    void draw(Painter& paint) const override {
        paint.sprite(sprite, frame, x, y, {xscale, yscale, angle, alpha, tint, true});
    }
};

const Types types{row<Backdrop>("obj_cargohold_parallax"),         row<Backdrop>("obj_vss_east_parallax"),
                  row<PlanetByDay>("obj_vivizavaru_parallax"),     row<Backdrop>("obj_vss_mission_control"),
                  row<BarrierSky>("obj_barrierfacility_parallax"), row<PhantomVoid>("obj_phantom_realm_parallax")};
const Types lights(glows, &Glow::kind, row<Light>({}));
}
