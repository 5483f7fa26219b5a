#include "core/chapters.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/state.h"
#include "doors/gate.h"
#include "overworld/banner.h"
#include "overworld/places.h"
#include "runtime/paint.h"
#include "runtime/world.h"

namespace {
constexpr Row nobody_home[] = {say(6, "8004-8005 zorar_yell"), back_off(21)};

// Steps of the story that are taken by going somewhere.
struct Passage {
    RoomName from, to;
    Range story;
    void (*then)();
    double x = 0;  // this very door
};
constexpr Passage passages[] = {
    {"rm_4_barrier_facility", "rm_10_phantom_realm_1", 18,
     [] {
         game.story = story::in_the_realm;
         game.objective = 13;
         create("obj_slowfade", 0, 0)->alpha = 1;
     }},
    {"rm_10_phantom_realm_1", "rm_8_caverns2", 20, [] { game.story = 21; }},
    {"rm_10_phantom_realm_1", "rm_11_phantom_realm_2", {20, 23}, [] { game.story = 24; }},
    {"rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms", 31,
     [] {
         if (flag(flags::office_calls) == 0) flag(flags::office_calls) = 1;
     },
     184},
    {"rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms", 41,
     [] {
         if (flag(flags::general_calls) == 0) flag(flags::general_calls) = 1;
     },
     184},
};

void go_through(Instance& door) {
    const Warp way = warp_of(door);
    for (const Passage& one : passages)
        if (one.from == room() && one.to == way.room && one.story.has(game.story) && (one.x == 0 || one.x == way.x)) {
            one.then();
            break;
        }
    const int area = place_of(way.room).banner;
    if (warp(way) && area >= 0 && area != banner->frame) banner->restart();
}

// It opens where the ship stood, as soon as that is gone.
struct Rift : Gate {
    static constexpr int opens = 18;
    void start() override {
        Gate::start();
        visible = game.story >= opens;
        frame = visible ? 2 : 0;
        rate = 0;
    }
    void step() override {
        depth = -y;
        if (game.story < opens) return;
        visible = true;
        constexpr double whole = 2, closes = 10;
        frame += 0.15;
        if (frame >= closes) frame = whole;
    }
    void contact(Instance& she) override {
        if (visible) Gate::contact(she);
    }
    void draw(Painter& paint) const override { paint.sprite(sprite, frame, x, y - 14); }
};
constexpr GateRow doors[] = {
    {.kind = "obj_rift",
     .shut = [](const Instance&) { return game.story < Rift::opens; },
     .pass = go_through,
     .type = row<Rift>({})},
    {"door_warp", {}, [](const Instance&) { return false; }, go_through},
    {"obj_pipewarp_sewer", {}, [](const Instance&) { return false; }, go_through},
    {"obj_copernicus_indoor_warp", nobody_home, [](const Instance&) { return game.story < story::copernicus_safe; }},
};
const Gates gates(doors);
}
