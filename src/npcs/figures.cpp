#include <algorithm>

#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "npcs/talker.h"
#include "overworld/walls.h"
#include "runtime/paint.h"

// Who is only seen, at some time of the story: nobody talks to them, and hardly anybody is in the way.
namespace {
using namespace flags;
struct Figure {
    Kind kind;
    Condition there = {};
    double depth = 0;  // 0: sorted with all others
    bool moves = false, shadow = false, solid = false;
};
constexpr Condition outbreak = {.flags = {{relays_back, 0}}};
// clang-format off
constexpr Figure figures[] = {
    {"obj_npc_mom_son", {.story = from(story::copernicus_safe)}},
    {"obj_npc_veltrix_dummy"},
    {"obj_npc_veltrix_dummy_2", {.flags = {{trail, 3}}}},
    {"obj_npc_veltrix_dummy_3", {.flags = {{trail, 3}}}},
    {"obj_npc_veltrix_dummy_4", {.flags = {{trail, 3}}}},
    {"obj_dummy_npc_10", {.story = story::invasion, .flags = {{lower_group_beaten, 0}}}, 0, false, true},
    {"obj_dummy_npc_13", {.story = story::invasion, .flags = {{upper_group_beaten, 0}}}, 0, false, true},
    {"obj_dummy_npc_16", {.story = story::sunset}, 0, false, true},
    {"obj_dummy_npc_31", {.flags = {{tower, below(2)}}}, 0, false, true},
    {"obj_dummy_npc_33_civilian", {.flags = {{tower, 1}, {corporation, 0}}}, 0, false, true},
    {"obj_ks_npc_vennick_bed_2", {.story = from(story::second_morning), .flags = {{vennicks_talks, 1}}}, 100},
    {"obj_ks_npc_vennick_bed_3", {.story = from(80), .flags = {{vennicks_talks, 2}}}, 100},
    {"obj_ks_npc_vennick_sparkle", {.story = from(story::invaded), .flags = {{vennicks_talks, 3}}}, 100, true},
    {"obj_sidequest_189", {.flags = {{coach_quest, below(2)}}}},
    {"obj_brenk_indicator", {.story = from(story::home_again), .flags = {{lisk_paid, 0}}}, 500, true},
    {"obj_gals_sitting", {.story = below(52)}, 100, true},
    {"obj_npc_49", outbreak, -6995, true},
    {"obj_npc_58", outbreak},
    {"obj_npc_prison_1", {.story = from(61)}, 100, false, false, true},
};
// clang-format on
struct Seen : Instance {
    const Figure* it = figures;
    Handle body;
    void start() override {
        it = std::ranges::find(figures, kind(), &Figure::kind);
        rate = it->moves;
        visible = it->there.holds();
        if (is("obj_gals_sitting") && game.story > story::slayer_beaten) sprite = "spr_gals_sitting_nozorar";
    }
    void step() override {
        depth = it->depth != 0 ? it->depth : -y;
        if (it->solid && visible) stand_solid(*this, body);
    }
    void draw(Painter& paint) const override {
        if (it->shadow) paint.sprite("spr_npc_shadow", 0, x - 1, y);
        Instance::draw(paint);
    }
};
const Types types(figures, &Figure::kind, row<Seen>({}));
}
