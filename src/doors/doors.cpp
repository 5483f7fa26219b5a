#include "core/chapters.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/gate.h"
#include "overworld/banner.h"
#include "overworld/places.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "runtime/world.h"

namespace {
constexpr Row nobody_home[] = {say(6, "8004-8005 zorar_yell"), back_off(21)};

// Whether a door leads to a place within 48 px of `there`. Tells apart doors that join the same rooms. {}: any door.
bool leads(const Warp& way, Vec there) {
    constexpr double about = 48;
    return there == Vec{} || length(Vec{way.x, way.y} - there) < about;
}

// Steps of the story that happen when the heroine goes through a door from one room to another.
struct Passage {
    RoomName from, to;
    Range story;
    void (*then)();
    Vec there = {};  // only doors that lead to this place in the room `to` count; {0, 0}: all doors between both rooms
};
constexpr Vec office_door{184, 268};
constexpr Passage passages[] = {
    {"rm_4_barrier_facility", "rm_10_phantom_realm_1", story::rift_open,
     [] {
         game.story = story::in_the_realm;
         game.objective = objectives::lost_in_the_realm;
         create("obj_slowfade", 0, 0)->alpha = 1;
     }},
    {"rm_10_phantom_realm_1", "rm_8_caverns2", story::awake_in_the_realm, [] { game.story = story::out_of_the_realm; }},
    {"rm_10_phantom_realm_1",
     "rm_11_phantom_realm_2",
     {story::awake_in_the_realm, story::viriv_near - 1},
     [] { game.story = story::viriv_near; }},
    {"rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms", story::summoned,
     [] {
         if (flag(flags::office_calls) == 0) flag(flags::office_calls) = 1;
     },
     office_door},
    {"rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms", story::core_buried,
     [] {
         if (flag(flags::general_calls) == 0) flag(flags::general_calls) = 1;
     },
     office_door},
};

constexpr int locked = 900001, tide = 948000, gate_of_silica = 948001, patrol = 948003, barred = 6265;  // texts
constexpr int no_door = 0;
// Doors from one room to another that are shut while the condition `when` holds.
struct Closing {
    RoomName from, to;
    Condition when;
    int text = locked;  // number of the text at the shut door; 0: the door is not there at all
    Vec there = {};     // if only one of the doors between these rooms is meant: the place in `to` where it leads
};
constexpr Condition before(int story) { return {.story = below(story)}; }
constexpr Closing closings[] = {
    {"rm_9_cargohold", "rm_6_storage_area", {.flags = {{flags::storage_open, 0}}}},
    {"rm_17_vss_floor_3_main", "rm_84_the_hollow", before(story::the_end), no_door},
    {"rm_20_vss_floor_3_corridors",
     "rm_17_vss_floor_3_main",
     {.story = story::invasion, .flags = {{flags::lower_group_beaten, 0}}},
     barred,
     {680, 372}},
    {"rm_22_oceanus", "rm_48_oceanus_2", before(story::low_tide), tide},
    {"rm_48_oceanus_2", "rm_22_oceanus", before(story::low_tide), tide},
    {"rm_33_magnesia", "rm_44_silica", before(story::silica_open), gate_of_silica},
    {"rm_34_wasteland_zone_1", "rm_35_veltrix_hq_1", before(story::in_uniform)},
    {"rm_34_wasteland_zone_1", "rm_39_prison", before(story::in_uniform)},
    {"rm_34_wasteland_zone_1", "rm_34_wasteland_zone_1", before(story::in_uniform), patrol, {254, 738}},
    {"rm_35_veltrix_hq_1", "rm_63_saros_room", before(story::laboratory_open)},
    {"rm_36_veltrix_hq_2", "rm_34_wasteland_zone_1", {.story = story::alarm}},
    {"rm_36_veltrix_hq_2", "rm_35_veltrix_hq_1", {.story = story::alarm}},
    {"rm_36_veltrix_hq_2", "rm_37_veltrix_hq_3", {.story = story::alarm}, locked, {1715, 120}},
    {"rm_63_saros_room", "rm_64_secret_lab", before(story::laboratory_open), no_door},
    {"rm_85_summers_cove", "rm_86_wavy_waters", {.flags = {{flags::beach, below(beach_steps::match_won)}}}, no_door},
};
const Closing* closed(const Instance& door) {
    const Warp way = warp_of(door);
    for (const Closing& one : closings)
        if (one.from == room() && one.to == way.room && leads(way, one.there) && one.when.holds()) return &one;
    return nullptr;
}
// clang-format off
constexpr Row refusal[] = {
    once(6, [](Scene& s) { if (const Closing* one = closed(*s.owner)) tell(one->text, false); }),
    back_off(21)};
// clang-format on

struct Door : Gate {
    void start() override {
        Gate::start();
        if (const Closing* one = closed(*this); one && one->text == no_door) destroy(*this);
    }
};

void go_through(Instance& door) {
    const Warp way = warp_of(door);
    for (const Passage& one : passages)
        if (one.from == room() && one.to == way.room && one.story.has(game.story) && leads(way, one.there)) {
            one.then();
            break;
        }
    const int picture = place_of(way.room).banner;
    if (warp(way) && picture >= 0 && picture != banner->frame) banner->restart();
}

// The rift appears where the ship stood until then.
struct Rift : Gate {
    static constexpr int opens = story::rift_open;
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
    void draw(Painter& paint) const override { paint.instance(*this, -14); }
};
constexpr GateRow doors[] = {
    {.kind = "obj_rift",
     .shut = [](const Instance&) { return game.story < Rift::opens; },
     .pass = go_through,
     .type = row<Rift>({})},
    {.kind = "door_warp",
     .scene = refusal,
     .shut = [](const Instance& door) { return closed(door) != nullptr; },
     .pass = go_through,
     .type = row<Door>({})},
    {"obj_pipewarp_sewer", {}, never_shut, go_through},
    {"obj_ruins_warp_sealed_chamber", {}, never_shut, go_through},
    {"obj_copernicus_indoor_warp", nobody_home, [](const Instance&) { return game.story < story::copernicus_safe; }},
};
const Gates gates(doors);
}
