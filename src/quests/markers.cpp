#include <algorithm>
#include <cmath>

#include "core/chapters.h"
#include "core/condition.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "overworld/heroine.h"
#include "puzzles/ruins.h"
#include "runtime/world.h"
#include "scenes/overlays.h"

// Arrows and stars that mark where the story or a mission goes on.
namespace {
using namespace flags;
// Values of Marker::depth. by_height: the depth is -y, as for people; as_placed: it is that of the map layer.
constexpr double by_height = 1, as_placed = 0, over_people = -5000;
struct Marker {
    Kind kind;
    double depth = by_height;
    Few<Condition, 2> shown = {};  // visible while one of these holds; empty: the map decides
    Few<Condition, 2> gone = {};   // destroyed as soon as one of these holds
    bool stays = false;            // once visible, the marker stays visible
    bool (*also)() = nullptr;      // destroyed as soon as this returns false
};
constexpr Marker markers[] = {
    {.kind = "obj_indicator_02",
     .depth = as_placed,
     .shown = {{.story = {story::cafe_visited, story::crash_seen - 1}}, {.story = story::chronos_beaten}}},
    {.kind = "obj_indicator_03",
     .depth = as_placed,
     .shown = {{.story = below(story::mett_met)}, {.story = story::ship_mended, .flags = {{parts_brought, 1}}}}},
    {.kind = "obj_indicator_04", .depth = depths::lying, .shown = {{.story = story::moleculoid_beaten}}},
    {.kind = "obj_indicator_05",
     .depth = depths::lying,
     .shown = {{.story = below(story::lift_off), .flags = {{storage_cleared, 0}}}}},
    {.kind = "obj_indicator_06", .depth = depths::lying, .shown = {{.flags = {{sewer_dry, 0}}}}},
    {.kind = "obj_indicator_07", .shown = {{.flags = {{robots_network, 0}, {robot_left, 1}}}}},
    {.kind = "obj_indicator_ladder", .depth = over_people, .shown = {{.story = story::pipe_found}}},
    {.kind = "obj_indicator_adbs",
     .depth = depths::glow,
     .shown = {{.story = from(story::off_to_the_general), .flags = {{credits_seen, 0}}}}},
    {.kind = "obj_indicator_ch2_1", .depth = depths::lying},
    {.kind = "obj_indicator_glass_door1",
     .shown = {{.story = from(story::prison_found)}},
     .gone = {{.flags = {{first_glass, 1}}}, {.flags = {{first_glass + 2, 1}}}},
     .stays = true},
    {.kind = "obj_indicator_rift", .shown = {{.story = story::rift_open}, {.story = story::out_of_the_realm}}},
    {.kind = "obj_indicator_story_53", .shown = {{.story = story::second_morning}}},
    {.kind = "obj_indicator_story_54", .shown = {{.story = story::lisk_knows}}},
    {.kind = "obj_indicator_story_57",
     .shown = {{.story = from(story::prison_found)}},
     .gone = {{.flags = {{first_glass + 1, 1}}}},
     .stays = true},
    {.kind = "obj_indicator_story_78", .shown = {{.story = {story::rozir_beaten, story::fled}}}},
    {.kind = "obj_indicator_story_100", .shown = {{.story = from(story::ruins_found)}}},
    {.kind = "obj_indicator_story_104", .shown = {{.story = story::pod_to_repair}}},
    {.kind = "obj_indicator_story_125", .shown = {{.story = story::station_saved, .flags = {{nebula_suit, 0}}}}},
    {.kind = "obj_indicator_story_prison_switch", .depth = as_placed, .gone = {{.flags = {{cell_switch, above(0)}}}}},
    {.kind = "obj_boss_marker", .depth = 100, .shown = {{.story = story::gems_wanted, .flags = gems_awake}}},
    {.kind = "obj_fire", .shown = {{.story = story::shot_down}}},
    {.kind = "obj_milestone", .depth = 100, .shown = {{.story = story::pod_repaired}}},
    {.kind = "obj_mission_indicator_1", .depth = over_people, .gone = {{.flags = {{lost_crates, quest_done}}}}},
    {.kind = "obj_mission_indicator_2", .depth = over_people, .gone = {{.flags = {{ranch_hunt, quest_done}}}}},
    {.kind = "obj_mission_indicator_3",
     .depth = over_people,
     .gone = {{.flags = {{dragon_hunt, 0}}}, {.flags = {{dragon_hunt, quest_done}}}}},
    {.kind = "obj_mission_indicator_4",
     .depth = over_people,
     .gone = {{.flags = {{miners_mission, 0}}}, {.flags = {{miners_mission, quest_done}}}},
     .also = [] { return stock(items::mine_key) > 0; }},
    {.kind = "obj_mission_indicator_5",
     .depth = over_people,
     .shown = {{.flags = {{trail, trail_steps::gate_open}, {trail_mission, quest_open}}}},
     .stays = true},
    {.kind = "obj_mission_indicator_6",
     .depth = over_people,
     .gone = {{.flags = {{tower_mission, 0}}}, {.flags = {{tower_mission, quest_done}}}}},
};

bool any(const Few<Condition, 2>& list) {
    return std::ranges::any_of(list, [](const Condition& one) { return one.holds(); });
}
struct Pointer : Instance {
    const Marker* rules = nullptr;
    // Somebody has talked since the heroine could last walk. The scene may still go on, and this marker may go with it.
    bool talked = false;

    void start() override {
        rules = std::ranges::find(markers, acts_as(), &Marker::kind);
        if (rules->depth != by_height && rules->depth != as_placed) depth = rules->depth;
        step();
    }
    void step() override {
        if (any(rules->gone) || (rules->also && !rules->also())) return destroy(*this);
        talked = talking() || (talked && game.mode != Mode::free);
        if (any(rules->shown))
            visible = true;
        else if (!rules->shown.empty() && !rules->stays)
            visible = false;
        if (rules->depth == by_height) depth = -y;
        if (is("obj_indicator_story_100"))
            pose(game.story < story::truth_told ? Sprite("spr_notif2_strip4") : "spr_notif1_strip4");
    }
    void draw(Painter& paint) const override {
        const bool on_her_head = !is("obj_fire") && std::fabs(x - heroine->x) < 24 && std::fabs(y - heroine->y) < 48;
        if (!on_her_head || !(talking() || talked)) Instance::draw(paint);
    }
};
const Types types(markers, &Marker::kind, row<Pointer>({}));
}
