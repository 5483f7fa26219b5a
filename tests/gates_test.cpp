#include <array>
#include <map>
#include <vector>

#include "core/audio.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/dive.h"
#include "items/items.h"
#include "overworld/heroine.h"
#include "overworld/scenery.h"
#include "overworld/walls.h"
#include "overworld/warp.h"
#include "painting/paint.h"
#include "runtime/room.h"
#include "scenes/runner.h"
#include "support.h"

namespace {
struct Case {
    const char *room, *gate;
    int story = 144;
    std::map<int, double> flags = {};
    const char* leads_to = "";  // the room to which the gate leads, at x, y; empty: the gate stays shut
    double x = 0, y = 0;
    const char* answers = "1";
    int story_after = -1;
};
// The heroine walks into the gate of this Case, at the Case's point of the story.
struct AtGate : Playthrough {
    Handle gate;
    double back = 0;
    bool found = false;
    explicit AtGate(const Case& one) {
        room("rm_6_storage_area", 100, 100);
        game.story = one.story;
        for (const auto& [number, value] : one.flags) flag(number) = value;
        set("party", "3");
        room(one.room, 100, 100);
        Instance* it = first(Kind::find(one.gate));
        if (!it) return;
        gate = *it;
        found = true;
        back = gate->setting("special_y", -1);
        const Box door = box_of(*gate);
        const bool from_above = gate->setting("special_y", 1e9) < gate->y;
        for (double away = 1; away < 40; ++away) {  // she starts as near as possible without touching the gate
            heroine->x = (door.left + door.right) / 2;
            heroine->y = from_above ? door.top - away : door.bottom + away;
            if (!overlap(*heroine, *gate) && !blocked(*heroine, heroine->x, heroine->y, "obj_wall_base")) break;
        }
        game.mode = Mode::free;
        frames(1);
        hold(from_above ? "DOWN" : "UP");
        const RoomName here = ::room();
        for (int i = 0; i < 60 && !text_box && ::room() == here && !exists("obj_fade"); ++i) {
            if (i % 6 == 0) press("A", 1);  // some gates open only when the player presses A
            frames(1);
        }
        release("UP");
        release("DOWN");
    }
};
using namespace flags;
constexpr const char* yes = "1";
constexpr const char* no = "2";
const Case cases[] = {
    {"rm_24_copernicus", "obj_lockedwarp_copernicus_cafe", 50},
    {"rm_24_copernicus", "obj_lockedwarp_copernicus_cafe", 52, {}, "rm_26_cafe_copernicus", 128, 180},
    {"rm_vivizavaru_main", "obj_lockedwarp_storage_unit", 60},
    {"rm_vivizavaru_main", "obj_lockedwarp_storage_unit", 60, {{storage_open, 1}}, "rm_6_storage_area", 176, 1236},
    {"rm_6_storage_area", "obj_lockedwarp_storage_room", 60},
    {"rm_6_storage_area", "obj_lockedwarp_storage_room", 60, {{storage_cleared, 1}}, "rm_6_storage_area", 848, 688},
    {"rm_39_prison", "obj_lockedwarp_dereze_cell", 61},
    {"rm_39_prison", "obj_lockedwarp_dereze_cell", 63},
    {"rm_39_prison", "obj_lockedwarp_dereze_cell", 75, {{cell_switch, 2}}, "rm_39_prison", 1565, 1145},
    {"rm_33_magnesia", "obj_lockedwarp_forsaken_trail", 127, {{trail, 1}}},
    {"rm_33_magnesia", "obj_lockedwarp_forsaken_trail", 127, {{trail, 2}}, "", 0, 0, no},
    {"rm_33_magnesia", "obj_lockedwarp_forsaken_trail", 127, {{trail, 2}}, "rm_87_forsaken_trail_1", 1046, 108, yes},
    {"rm_33_magnesia", "obj_lockedwarp_forsaken_trail", 127, {{trail, 12}}, "rm_87_forsaken_trail_1", 1046, 108},
    {"rm_90_energ_corp_1", "obj_lockedwarp_energ_corp", 127, {{tower_mission, 1}}, "", 0, 0, "2 2"},
    {"rm_90_energ_corp_1", "obj_lockedwarp_energ_corp", 127, {{tower_mission, 1}}, "rm_32_tycho", 148, 672, "2 1"},
    {"rm_48_oceanus_2", "obj_tavi_ruins_entrance", 101, {}, "", 0, 0, no},
    {"rm_48_oceanus_2", "obj_tavi_ruins_entrance", 101, {}, "rm_54_tavi_ruins_1", 232, 270, yes},
    {"rm_48_oceanus_2", "obj_tavi_ruins_entrance", 100, {}, "rm_63_saros_room", 265, 172, yes},
    {"rm_54_tavi_ruins_1", "obj_tavi_ruins_entrance2", 115, {}, "", 0, 0, no},
    {"rm_54_tavi_ruins_1", "obj_tavi_ruins_entrance2", 115, {}, "rm_48_oceanus_2", 342, 220, yes},
    {"rm_54_tavi_ruins_1", "obj_tavi_ruins_floor_pit", 104, {}, "", 0, 0, no},
    {"rm_54_tavi_ruins_1", "obj_tavi_ruins_floor_pit", 104, {}, "rm_55_tavi_ruins_2", 286, 194, yes},
    {"rm_64_secret_lab", "obj_alpha_celestia_warp", 134, {}, "", 0, 0, "2 2", 135},
    {"rm_64_secret_lab", "obj_alpha_celestia_warp", 136, {}, "rm_67_sanctuary_1", 1006, 308, yes},
    {"rm_44_silica", "obj_minewarp", 92, {{mine_open, 1}}, "", 0, 0, no},
    {"rm_44_silica", "obj_minewarp", 92, {{mine_open, 1}}, "rm_81_silica_mines_1", 320, 212, yes},
    {"rm_vivizavaru_main", "world_map_exit", 36},
    {"rm_vivizavaru_main", "world_map_exit", 37, {}, "", 0, 0, no},
    {"rm_vivizavaru_main", "world_map_exit", 37, {}, "rm_world_map", 400, 560, yes},
    {"rm_33_magnesia", "world_map_exit", 90},  // shut, because the pod is being repaired
};
}

TEST(Gates, OpenAndRefuseWithTheStory) {
    for (const Case& one : cases) {
        SCOPED_TRACE(std::string(one.gate) + " at story " + std::to_string(one.story) + ", answers " + one.answers);
        AtGate run(one);
        ASSERT_TRUE(run.found);
        const RoomName here = RoomName::find(one.room);
        for (const Page& page : text_box ? text_box->pages : std::vector<Page>{})
            EXPECT_FALSE(disguised() && page.portrait.text().starts_with("zorar")) << "a soldier with her own face";
        run.talk(one.answers);
        const std::string answers = one.answers;
        if (answers.size() > 1 && run.until("exists.obj_textbox", "1", 12)) run.talk(answers.substr(2));
        if (!*one.leads_to) {
            ASSERT_TRUE(run.until("mode", "0", 120));
            EXPECT_EQ(room(), here);
            EXPECT_TRUE(run.back < 0 || std::fabs(heroine->y - run.back) <= 1) << heroine->y;
            EXPECT_FALSE(overlap(*heroine, *run.gate));
        } else {
            for (int i = 0; i < 260 && (std::abs(heroine->x - one.x) > 1 || std::abs(heroine->y - one.y) > 1); ++i)
                run.frames();
            if (requested_room()) run.frames();
            EXPECT_EQ(room(), RoomName::find(one.leads_to));
            EXPECT_EQ(heroine->x, one.x);
            EXPECT_EQ(heroine->y, one.y);
        }
        if (one.story_after >= 0) { EXPECT_EQ(game.story, one.story_after); }
    }
}

// These two rooms are joined by two doors, which are both entered by walking up. So the player still holds UP after the
// first door, and must not go back through the second one.
TEST(Gates, TheStepThatBringsHerInDoesNotTakeHerBack) {
    Playthrough run;
    run.room("rm_4_barrier_facility", 1228, 800);
    run.hold("UP");
    run.frames(400);
    EXPECT_EQ(room(), RoomName("rm_9_cargohold"));
    run.release("UP");
    run.frames(30);
    EXPECT_EQ(room(), RoomName("rm_9_cargohold")) << "she was let go on the sill";
    run.hold("UP");
    run.frames(30);
    EXPECT_EQ(room(), RoomName("rm_4_barrier_facility"));
}

// A gate that refuses the heroine must work wherever a map has it, and must leave her on the side from which she came.
TEST(Gates, RefuseWhereverTheyStandAndLetHerGoOnHerSide) {
    const struct {
        const char *gate, *answer = "";
    } list[] = {
        {"obj_lockedwarp_copernicus_cafe"}, {"obj_lockedwarp_storage_unit"},   {"obj_lockedwarp_storage_room"},
        {"obj_lockedwarp_dereze_cell"},     {"obj_lockedwarp_forsaken_trail"}, {"obj_lockedwarp_energ_corp", "2"},
        {"obj_copernicus_indoor_warp"},     {"obj_roadblock_story_45"},        {"obj_tavi_ruins_entrance"},
        {"obj_tavi_ruins_entrance2", no},   {"obj_alpha_celestia_warp", no},   {"world_map_exit"}};
    constexpr struct {
        const char* key;
        int x, y;
    } ways[] = {{"UP", 0, -1}, {"DOWN", 0, 1}, {"LEFT", -1, 0}, {"RIGHT", 1, 0}};
    Playthrough run;
    for (const auto& one : list)
        for (const auto& way : ways)
            for (const double y : {912, 812}) {  // 812 is close to where one of these gates sends her
                SCOPED_TRACE(std::string(one.gate) + " " + way.key + " " + std::to_string(y));
                run.room("rm_vivizavaru_main", 976 - way.x * 40.0, y - way.y * 40.0);  // an empty square
                game.story = 30;
                game.suit_on = y == 912;
                const Handle gate = create(Kind::find(one.gate), 976, y);
                run.hold(way.key);
                ASSERT_TRUE(run.until("exists.obj_textbox", "1", 90));
                run.release(way.key);
                for (int i = 0; i < 300 && game.mode != Mode::free; ++i) {
                    run.talk(one.answer);
                    run.frames();
                }
                const double along = (heroine->x - gate->x) * way.x + (heroine->y - gate->y) * way.y;
                EXPECT_LT(along, -18) << heroine->x << ' ' << heroine->y;
                EXPECT_GT(along, -70) << heroine->x << ' ' << heroine->y;
                run.frames(20);
                EXPECT_EQ(game.mode, Mode::free);
                destroy(gate);
            }
}

TEST(Gates, TheStoryShutsDoorsThatOnlySayWhereTheyLead) {
    const struct {
        const char *from, *to;
        int shut, open;
        bool gone = false;
    } list[] = {{"rm_22_oceanus", "rm_48_oceanus_2", 97, 98},
                {"rm_48_oceanus_2", "rm_22_oceanus", 97, 98},
                {"rm_33_magnesia", "rm_44_silica", 60, 90},
                {"rm_34_wasteland_zone_1", "rm_35_veltrix_hq_1", 61, 62},
                {"rm_34_wasteland_zone_1", "rm_39_prison", 61, 62},
                {"rm_35_veltrix_hq_1", "rm_63_saros_room", 100, 127},
                {"rm_17_vss_floor_3_main", "rm_84_the_hollow", 143, 144, true},
                {"rm_63_saros_room", "rm_64_secret_lab", 126, 127, true}};
    for (const auto& one : list)
        for (const bool open : {false, true}) {
            SCOPED_TRACE(std::string(one.from) + " to " + one.to + (open ? ", open" : ""));
            Playthrough run;
            run.room("rm_6_storage_area", 100, 100);
            game.story = open ? one.open : one.shut;
            game.walk_layer = 1;
            run.room(one.from, 20, 20);
            runner->finish();
            const Instance* door = nullptr;
            for (const Handle it : all("door_warp"))
                if (it->words("targetRoom") == one.to) door = it.get();
            ASSERT_EQ(!door, one.gone && !open);
            if (one.gone) continue;
            static constexpr const char* keys[] = {"", "UP", "RIGHT", "DOWN", "LEFT"};
            const auto leads = static_cast<std::size_t>(door->setting("leads", door->setting("directionface")));
            const Vec way = along(1, degrees(Facing(leads)));
            const Vec before{door->x - way.x * (door->zone_width / 2 + 14),
                             door->y - way.y * (door->zone_height / 2 + 10)};
            heroine->x = before.x;
            heroine->y = before.y;
            run.hold(keys[leads]);
            for (int i = 0; i < 40 && !text_box && !requested_room(); ++i) run.frames();
            run.release(keys[leads]);
            EXPECT_EQ(requested_room() == RoomName::find(one.to), open);
            if (open) continue;
            run.talk();
            EXPECT_TRUE(run.until("mode", "0", 90));
            EXPECT_LT(length(Vec{heroine->x, heroine->y} - before), 32);
            run.frames(20);
            EXPECT_EQ(game.mode, Mode::free);
        }
}

// Each row of the list says how many things of a type a room must have at a point of the story. If the row names a
// setting, only things count whose setting has this value.
TEST(Rooms, PlaceTheirThingsAsTheStoryGoes) {
    struct There {
        const char* room;
        int story;
        std::map<int, double> flags;
        const char *kind, *setting;
        double value;
        int count;
    };
    const There list[] = {
        {"rm_24_copernicus", 89, {}, "town_story90_entity", "", 0, 0},
        {"rm_24_copernicus", 90, {}, "town_story90_entity", "", 0, 1},
        {"rm_24_copernicus", 99, {}, "town_story90_entity", "", 0, 1},
        {"rm_24_copernicus", 100, {}, "town_story90_entity", "", 0, 0},
        {"rm_24_copernicus", 90, {}, "obj_copernicus_indoor_warp", "targetY", 486, 1},
        {"rm_24_copernicus", 91, {}, "obj_copernicus_indoor_warp", "targetY", 486, 0},
        {"rm_24_copernicus", 100, {}, "obj_copernicus_indoor_warp", "targetY", 486, 1},
        {"rm_31_kepler_ranch", 95, {}, "door_warp", "targetY", 320, 0},
        {"rm_31_kepler_ranch", 90, {}, "door_warp", "targetY", 320, 1},
        {"rm_32_tycho", 95, {}, "door_warp", "targetY", 1084, 0},
        {"rm_32_tycho", 60, {}, "door_warp", "targetY", 1084, 1},
        {"rm_32_tycho", 144, {}, "door_warp", "targetY", 545, 0},
        {"rm_32_tycho", 144, {{tower_mission, 1}}, "door_warp", "targetY", 545, 1},
        {"rm_32_tycho", 144, {{tower_mission, 1}}, "town_gate_entity", "", 0, 0},
        {"rm_11_phantom_realm_2", 60, {}, "obj_murk_spot", "encounter_value", 30, 0},
        {"rm_11_phantom_realm_2", 60, {{37, 1}}, "obj_murk_spot", "encounter_value", 30, 1},
        {"rm_20_vss_floor_3_corridors", 52, {}, "door_warp", "targetY", 704, 1},
        {"rm_20_vss_floor_3_corridors", 52, {{new_room_seen, 1}}, "door_warp", "targetY", 704, 0},
        {"rm_20_vss_floor_3_corridors", 52, {{new_room_seen, 1}}, "door_warp", "targetY", 746, 1},
        {"rm_20_vss_floor_3_corridors", 53, {}, "door_warp", "targetY", 746, 1},
        {"rm_34_wasteland_zone_1", 58, {}, "obj_interact_ch3_ch4_ch5", "event", 57, 2},
        {"rm_34_wasteland_zone_1", 61, {}, "obj_interact_ch3_ch4_ch5", "event", 57, 1},
        {"rm_40_wasteland_zone_2", 144, {{dragon_hunt, 1}}, "obj_murk_spot", "encounter_value", 21, 0},
        {"rm_40_wasteland_zone_2", 144, {{dragon_hunt, 2}}, "obj_murk_spot", "encounter_value", 21, 1},
        {"rm_54_tavi_ruins_1", 114, {}, "obj_murk_spot", "encounter_value", 17, 0},
        {"rm_54_tavi_ruins_1", 115, {}, "obj_murk_spot", "encounter_value", 17, 1},
        {"rm_58_tavi_ruins_5", 115, {}, "obj_murk_spot", "encounter_value", 18, 1},
        {"rm_69_sanctuary_3", 143, {}, "obj_murk_spot", "encounter_value", 29, 0},
        {"rm_69_sanctuary_3", 144, {}, "obj_murk_spot", "encounter_value", 29, 1},
        {"rm_72_loot_area_4", 60, {}, "obj_murk_spot", "encounter_value", 15, 2},
        {"rm_72_loot_area_4", 60, {{first_keystone, 1}}, "obj_murk_spot", "encounter_value", 22, 1},
        {"rm_72_loot_area_4", 60, {{first_keystone, 2}}, "obj_murk_spot", "encounter_value", 15, 2},
        {"rm_81_silica_mines_1", 144, {{mine_key, 1}, {miners_mission, 2}}, "obj_interact_ch3_ch4_ch5", "event", 95, 8},
        {"rm_82_silica_mines_2", 144, {{miners_mission, 1}}, "obj_murk_spot", "encounter_value", 20, 0},
        {"rm_82_silica_mines_2", 144, {{miners_mission, 2}}, "obj_murk_spot", "encounter_value", 20, 1},
        {"rm_83_bandit_ship_2", 60, {}, "obj_murk_spot", "encounter_value", 27, 0},
        {"rm_83_bandit_ship_2", 60, {{mine_key, 1}}, "obj_murk_spot", "encounter_value", 27, 1},
        {"rm_87_forsaken_trail_1", 127, {{trail_mission, 1}}, "door_warp", "targetY", 470, 0},
        {"rm_87_forsaken_trail_1", 127, {{trail_mission, 2}}, "door_warp", "targetY", 470, 1},
        {"rm_88_forsaken_trail_2", 127, {{trail_mission, 2}}, "obj_murk_spot", "encounter_value", 33, 1},
        {"rm_89_forsaken_trail_3", 127, {{trail_mission, 1}}, "world_map_exit", "", 0, 0},
        {"rm_89_forsaken_trail_3", 127, {{trail_mission, 2}}, "world_map_exit", "", 0, 1},
        {"rm_90_energ_corp_1", 127, {{tower_mission, 1}}, "obj_murk_spot", "encounter_value", 32, 0},
        {"rm_90_energ_corp_1", 127, {{tower_mission, 2}}, "obj_murk_spot", "encounter_value", 32, 1},
        {"rm_13_vss_east_dock", 40, {}, "obj_exwarp_1", "", 0, 0},
        {"rm_13_vss_east_dock", 41, {}, "obj_exwarp_1", "", 0, 1},
        {"rm_17_vss_floor_3_main", 120, {}, "obj_invasion_wall", "", 0, 3},  // both groups of enemies are there
        {"rm_17_vss_floor_3_main", 120, {{lower_group_beaten, 1}}, "obj_invasion_wall", "", 0, 2},
        {"rm_85_summers_cove", 144, {{beach, 3}}, "door_warp", "", 0, 0},
        {"rm_85_summers_cove", 144, {{beach, 4}}, "door_warp", "", 0, 1},
        {"rm_20_vss_floor_3_corridors", 117, {}, "obj_exwarp_2", "", 0, 0},
        {"rm_20_vss_floor_3_corridors", 119, {}, "obj_exwarp_2", "", 0, 1},
        {"rm_20_vss_floor_3_corridors", 120, {}, "obj_exwarp_2", "", 0, 0},
        {"rm_90_energ_corp_1", 127, {{tower_mission, 1}}, "obj_lockedwarp_energ_corp", "", 0, 1},
        {"rm_90_energ_corp_1", 127, {{tower_mission, 2}}, "obj_lockedwarp_energ_corp", "", 0, 0},
        {"rm_4_barrier_facility", 21, {}, "obj_indicator_rift", "", 0, 1},
        {"rm_4_barrier_facility", 22, {}, "obj_indicator_rift", "", 0, 0},
        {"rm_31_kepler_ranch", 144, {{ranch_hunt, 1}}, "obj_mission_indicator_2", "", 0, 1},
        {"rm_31_kepler_ranch", 144, {{ranch_hunt, 2}}, "obj_mission_indicator_2", "", 0, 0},
        {"rm_31_kepler_ranch", 144, {{301, 1}, {302, 1}, {303, 1}}, "obj_kepler_cutsc_1", "", 0, 0},
        {"rm_31_kepler_ranch", 144, {{301, 1}, {302, 1}, {303, 1}, {304, 1}}, "obj_kepler_cutsc_1", "", 0, 1},
        {"rm_88_forsaken_trail_2", 144, {{trail, 5}}, "obj_forsaken_trail_2_object_1", "", 0, 0},
        {"rm_88_forsaken_trail_2", 144, {{trail, 6}}, "obj_forsaken_trail_2_object_1", "", 0, 1},
        {"rm_32_tycho", 144, {{tower_mission, 1}}, "obj_mission_indicator_6", "", 0, 1},
        {"rm_32_tycho", 144, {{tower_mission, 2}}, "obj_mission_indicator_6", "", 0, 0},
        {"rm_34_wasteland_zone_1", 144, {{lost_crates, 1}}, "obj_mission_indicator_1", "", 0, 1},
        {"rm_34_wasteland_zone_1", 144, {{lost_crates, 2}}, "obj_mission_indicator_1", "", 0, 0},
        {"rm_34_wasteland_zone_1", 144, {{dragon_hunt, 1}}, "obj_mission_indicator_3", "", 0, 1},
        {"rm_34_wasteland_zone_1", 144, {{dragon_hunt, 2}}, "obj_mission_indicator_3", "", 0, 0},
        {"rm_47_network_4", 144, {}, "obj_network_warp4", "target_x", 450, 4},
        {"rm_52_network_6", 144, {}, "obj_item_box", "item_type", 2, 3},
        {"rm_53_network_7", 144, {}, "obj_network_warp4", "target_x", 450, 4},
        {"rm_53_network_7", 144, {}, "obj_network4_hazard_1", "rotation_speed", -1.5, 2},
    };
    Playthrough run;
    run.room("rm_6_storage_area", 100, 100);
    for (const There& one : list) {
        game.story = one.story;
        game.flag = {};
        for (const auto& [number, value] : one.flags) flag(number) = value;
        run.room(one.room, 20, 20);
        int found = 0;
        for (const Handle it : all(Kind::find(one.kind)))
            found += it->visible &&
                     (!*one.setting || (!it->words(one.setting).empty() && it->setting(one.setting) == one.value));
        EXPECT_EQ(found, one.count) << one.room << ' ' << one.story << ' ' << one.kind << ' ' << one.setting << ' '
                                    << one.value;
    }
    for (const int story : {114, 115, 144}) {  // from 115 on enemies wait there: encounter 23 or 28, by chance
        game.story = story;
        run.room("rm_39_prison", 20, 20);
        EXPECT_EQ(count("obj_murk_spot"), story >= 115) << story;
        for (const Handle it : all("obj_murk_spot")) EXPECT_EQ(it->words("encounter_value"), "23/28") << story;
    }
}

TEST(Gates, TheMineOpensForGoodWithItsKey) {
    AtGate run({"rm_44_silica", "obj_mine_door", 92});
    run.talk();
    EXPECT_EQ(flag(flags::mine_open), 0);
    EXPECT_EQ(game.mode, Mode::free);
    stock(items::mine_key) = 1;
    run.frames(15);
    run.press("A");
    run.talk();
    EXPECT_EQ(flag(flags::mine_open), 1);
    EXPECT_FALSE(exists("obj_obstacle_3"));
    run.room("rm_44_silica", 460, 1100);
    EXPECT_FALSE(exists("obj_mine_door") || exists("obj_obstacle_3"));
}

TEST(Gates, SomebodyIsHeardAtTheRuinsExit) {
    AtGate run({"rm_54_tavi_ruins_1", "obj_tavi_ruins_entrance2", 112});
    run.talk("1");
    run.frames(8);
    EXPECT_EQ(room(), RoomName("rm_54_tavi_ruins_1"));
    EXPECT_EQ(run.gate->y, 0) << "what the story waits for";
    EXPECT_TRUE(first("obj_npc_drone_cutscene")->visible);
    EXPECT_EQ(game.mode, Mode::frozen);
}

TEST(Gates, TheTowerBeginsItsMissionInTheDark) {
    AtGate run({"rm_90_energ_corp_1", "obj_lockedwarp_energ_corp", 127, {{tower_mission, 1}}});
    run.talk("1");
    ASSERT_TRUE(run.until("flag.509", "1", 60));
    EXPECT_EQ(flag(flags::rounds_left), 10);
    EXPECT_TRUE(first("obj_ravager_2")->visible);
    EXPECT_TRUE(run.until("mode", "0", 200));
    EXPECT_LE(heroine->y, 540);
}

void stand_on(Driver& run, const char* where, const char* spot) {
    run.room(where, 20, 20);
    const Instance* it = first(Kind::find(spot));
    ASSERT_TRUE(it) << spot;
    const double x = it->x, y = it->y;
    run.frames(70);
    heroine->x = x;
    heroine->y = y;
    run.frames(2);
}

TEST(DiveSpots, SleepUntilOneYesWakesThemAllForOneDive) {
    Playthrough run;
    run.room("rm_6_storage_area", 100, 100);
    game.story = 95;
    flag(flags::robot_left) = flag(flags::sewer_dry) = 1;
    for (int i = 0; i < 4; ++i) flag(flags::first_relay + i) = 1;
    const struct {
        const char *room, *spot, *network;
        int entry;
    } cases[] = {{"rm_24_copernicus", "obj_divewarp_copernicus_1", "rm_25_network_2", 1},
                 {"rm_24_copernicus", "obj_divewarp_copernicus_2", "rm_25_network_2", 2},
                 {"rm_24_copernicus", "obj_divewarp_copernicus_3", "rm_25_network_2", 3},
                 {"rm_24_copernicus", "obj_divewarp_copernicus_4", "rm_25_network_2", 4},
                 {"rm_38_sewer", "obj_divewarp_halvek", "rm_42_network_3", 4}};
    for (const auto& one : cases) {
        stand_on(run, one.room, one.spot);
        run.press("A");
        run.frames(30);
        EXPECT_EQ(run.get("room"), one.room) << one.spot << " sleeps, and has nothing to say";
        EXPECT_EQ(game.mode, Mode::free);

        run.room("rm_44_silica", 712, 262);
        run.go("obj_network_dive_robot");
        run.listen("1");
        run.frames(30);
        EXPECT_EQ(run.get("room"), "rm_44_silica") << "a yes only wakes the rings";
        EXPECT_TRUE(game.dive.granted);
        stand_on(run, one.room, one.spot);
        EXPECT_EQ(run.get("room"), one.network) << one.spot;
        EXPECT_EQ(flag(flags::entry_point), one.entry);
        EXPECT_FALSE(heroine->visible);
        surface();
        run.frames(70);
        EXPECT_EQ(run.get("room"), one.room);
        EXPECT_TRUE(heroine->visible);
    }
}

TEST(DiveSpots, TheStoryNeedsNobodysYes) {
    Playthrough run;
    run.room("rm_6_storage_area", 100, 100);
    game.story = 45;                           // the blackout: each dive spot is open until its relay is repaired
    flag(flags::first_relay) = flag(183) = 1;  // the first relay is repaired, and Viriv has talked about it
    stand_on(run, "rm_24_copernicus", "obj_divewarp_copernicus_1");
    EXPECT_EQ(room(), RoomName("rm_24_copernicus"));
    EXPECT_EQ(all("obj_indicator_ch2_1").size(), 3u) << "an arrow over each ring that still calls";
    heroine->sprite = "spr_zorar_left";
    game.walk_layer = 0;
    stand_on(run, "rm_24_copernicus", "obj_divewarp_copernicus_2");
    EXPECT_EQ(room(), RoomName("rm_25_network_2"));
    surface();
    run.frames(70);
    EXPECT_EQ(room(), RoomName("rm_24_copernicus")) << "she comes up on the spot and stays there";
    EXPECT_EQ(heroine->sprite, Sprite("spr_zorar_left")) << "as she stood";
    EXPECT_EQ(game.walk_layer, 0);
    run.press("A");
    EXPECT_EQ(room(), RoomName("rm_25_network_2")) << "until she wants once more";
    surface();
    run.frames(70);

    stand_on(run, "rm_38_sewer", "obj_divewarp_halvek");
    EXPECT_EQ(room(), RoomName("rm_42_network_3"));
    surface();
    run.frames(70);

    stand_on(run, "rm_6_storage_area", "divewarp_storage");
    EXPECT_EQ(room(), RoomName("rm_6_storage_area"));
    run.press("A");
    EXPECT_EQ(room(), RoomName("rm_12_network_1"));
}

TEST(Trail, PortalsLeadToTheLevelThatTheyName) {
    Playthrough run;
    run.room("rm_6_storage_area", 100, 100);
    game.story = 127;
    flag(flags::trail_mission) = 2;
    int used = 0;
    for (const char* where : {"rm_87_forsaken_trail_1", "rm_89_forsaken_trail_3"}) {
        const auto& placed = map_of(RoomName::find(where)).placed;
        for (const Placed& it : placed) {
            if (it.kind != "obj_forsaken_trail_warp") continue;
            const auto value = [&](const char* name) {
                const auto at = it.settings.find(name);
                return at == it.settings.end() ? 0.0 : std::atof(at->second.c_str());
            };
            for (const int way : {0, 1, 2}) {  // 0: on the ground, 1: on the bridge, 2: flying
                walk_on_bridges(way == 1);
                game.suit_on = way == 2;
                run.room(where, 20, 20);
                heroine->x = it.x;
                heroine->y = it.y;
                run.frames(50);
                const bool works = way == 1 || (way == 0 && value("touch_type") == 0);
                EXPECT_EQ(heroine->x == value("targetX") && heroine->y == value("targetY"), works)
                    << where << it.x << ' ' << way;
                if (!works) continue;
                EXPECT_EQ(on_bridges(), value("warp_type") == 1);
                EXPECT_TRUE(run.until("mode", "0", 40));
                ++used;
            }
        }
    }
    EXPECT_EQ(used, 8 + 5);
}

TEST(Props, FloatForFortyFrames) {
    int sum = 0, high = 0;
    for (int i = 1; i <= 40; ++i) {
        sum += bob(i);
        high = std::max(high, bob(i));
    }
    EXPECT_EQ(high, 20);
    EXPECT_EQ(bob(20), bob(21));
    EXPECT_EQ(bob(39), 2);
    EXPECT_EQ(bob(40), 0);
    EXPECT_EQ(sum, 210 + 20 + 189);
}

TEST(Props, ThatPassAreSeenAgainAndAgain) {
    Playthrough run;
    for (const auto& [where, kind] : {std::pair{"rm_24_copernicus", Kind("obj_civilian_ship_1")},
                                      {"rm_24_copernicus", Kind("obj_civilian_ship_4")},
                                      {"rm_34_wasteland_zone_1", Kind("obj_drone_flying")}}) {
        run.set("story", "60");
        run.room(where, 20, 20);
        run.frames(4000);
        int seen = 0;
        for (int i = 0; i < 2000; ++i) {
            run.frames(1);
            const Instance& it = *first(kind);
            seen += it.x > 0 && it.x < room_size().x && it.y > 0 && it.y < room_size().y;
        }
        EXPECT_GT(seen, 1000) << kind.text();
    }
}

TEST(Props, LieStandAndHangWhereTheirNamesSay) {
    Playthrough run;
    int floors = 0;
    for (const RoomName where : RoomName::all()) {
        if (map_of(where).placed.empty()) continue;
        run.room(where.text(), 20, 20);
        const double height = room_size().y;
        for (const Handle it : everything()) {
            const std::string& name = it->kind().text();
            const bool floor = name.starts_with("prop_floor_"), over = name.starts_with("prop_over_");
            floors += floor;
            EXPECT_TRUE(!floor || it->depth > 0) << where.text() << ' ' << name;
            EXPECT_TRUE(!over || it->depth < -height) << where.text() << ' ' << name;
        }
    }
    EXPECT_GT(floors, 150);
}

TEST(Gates, ADamagedMapMayLeadAnywhere) {
    EXPECT_EQ(degrees(Facing(1'000'000'000)), 0);

    Playthrough run;
    run.room("rm_5_vivizavaru_indoor", 256, 1040);
    warp({.room = "rm_vivizavaru_main", .x = 600, .y = 9000});
    run.frames(60);
    const double from = heroine->x;
    run.hold("LEFT");
    run.frames(20);
    EXPECT_LT(heroine->y, room_size().y);
    EXPECT_NE(heroine->x, from) << "she is stuck";
}
