#include <algorithm>

#include "core/chapters.h"
#include "core/state.h"
#include "overworld/figure.h"
#include "overworld/walls.h"
#include "painting/paint.h"
#include "runtime/world.h"

// People who are only there to be seen: the heroine cannot talk to them, and few of them block her way.
// content/types.tsv says during which part of the story each of them is there.
namespace {
struct Onlooker {
    Kind kind;
    bool moves = false, shadow = false, solid = false;
};
// clang-format off
constexpr Onlooker figures[] = {
    {"obj_npc_mom_son"}, {"obj_npc_veltrix_dummy"}, {"obj_npc_veltrix_dummy_2"}, {"obj_npc_veltrix_dummy_3"},
    {"obj_npc_veltrix_dummy_4"}, {"obj_npc_58"}, {"obj_sidequest_189"}, {"obj_ks_npc_vennick_bed_2"},
    {"obj_ks_npc_vennick_bed_3"},
    {.kind = "obj_dummy_npc_10", .shadow = true}, {.kind = "obj_dummy_npc_13", .shadow = true},
    {.kind = "obj_dummy_npc_16", .shadow = true}, {.kind = "obj_dummy_npc_31", .shadow = true},
    {.kind = "obj_dummy_npc_33_civilian", .shadow = true},
    {.kind = "obj_ks_npc_vennick_sparkle", .moves = true}, {.kind = "obj_brenk_indicator", .moves = true},
    {.kind = "obj_gals_sitting", .moves = true}, {.kind = "obj_npc_49", .moves = true},
    {.kind = "obj_npc_prison_1", .solid = true},
};
// clang-format on
struct Seen : Figure {
    const Onlooker* it = figures;
    Group group;
    Handle body;
    void start() override {
        it = std::ranges::find(figures, acts_as(), &Onlooker::kind);
        rate = it->moves;
        if (is("obj_gals_sitting") && game.story > story::slayer_beaten) sprite = "spr_gals_sitting_nozorar";
    }
    void step() override {
        if (!info(kind()).depth) depth = -y;
        if (it->solid && visible) stand_solid(*this, body);
    }
    void late() override { group.follow(*this); }
    void draw(Painter& paint) const override {
        if (group.draw(paint, *this)) return;
        if (it->shadow) paint.sprite("spr_npc_shadow", 0, x - 1, y);
        Instance::draw(paint);
    }
};
const Types types(figures, &Onlooker::kind, row<Seen>({}));
}
