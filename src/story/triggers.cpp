#include "core/audio.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/suit.h"
#include "puzzles/ruins.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/chapter_2.h"
#include "story/dark_copernicus.h"
#include "story/scenes.h"

// The rules that begin most scenes of story/scenes.h. If several rules hold at once, the last one wins.
namespace {
using namespace flags;
using namespace scenes;
constexpr The<> ruins_exit = "obj_tavi_ruins_entrance2";

void wait_facing_down() { stand(*heroine, Facing::down); }
void wait_still() { heroine->stop(); }
void in_the_dark() { runner->black = 1; }
bool in_free_play() { return game.mode == Mode::free; }

// clang-format off
// The values of a rule are in the order of Trigger: scene, when, always, first, also.
constexpr Trigger rules[] = {
    {relay_works_again, {.story = {story::relays_to_repair, story::relays_up}, .rooms = {"rm_24_copernicus"}}, {}, {},
     relay_to_tell_of},
    {in_the_cafe, {.story = story::slayer_beaten, .rooms = {"rm_26_cafe_copernicus"}}, {}, in_the_dark},
    {evening_in_copernicus, {.story = story::copernicus_safe, .rooms = {"rm_24_copernicus"}}},
    {radio_call, {.story = story::missions_hang,
                  .flags = {{bandits_mission, quest_done}, {lost_crates, quest_done}, {ranch_hunt, quest_done},
                            {crates_wanted, 1}}},
     wait_facing_down, {}, in_free_play},
    {the_pipe, {.story = story::prison_found, .rooms = {"rm_34_wasteland_zone_1"}}, wait_facing_down},
    {cells_to_the_right, {.story = story::pipe_found, .rooms = {"rm_39_prison"}}, {}, land},
    {cell_to_the_left, {.story = 59, .rooms = {"rm_39_prison"}, .x = below(1647), .y = above(550)}},
    {the_switch, {.story = story::in_headquarters, .rooms = {"rm_35_veltrix_hq_1"}}, wait_facing_down},
    {viriv_finds_her, {.story = story::viriv_near, .rooms = {"rm_11_phantom_realm_2"}, .flags = {{left_alone, 1}}},
     wait_still},
    {viriv_finds_her_at_home, {.story = story::out_of_the_realm, .rooms = {"rm_8_caverns2"},
                               .flags = {{left_alone, 1}}}, wait_still},
    {front_door_in_sight, {.story = story::prison_forbidden, .rooms = {"rm_34_wasteland_zone_1"}}, wait_facing_down, {},
     in_free_play},
    {.scene = two_guards,
     .when = {.story = story::cell_found, .rooms = {"rm_39_prison"}, .x = {896, 912}, .y = {608, 688}},
     .always = wait_still, .first = land, .fights = true},
    {the_cell, {.story = 65, .rooms = {"rm_39_prison"}, .flags = {{cell_switch, from(1)}}, .x = {1470, 1650},
                .y = {1050, 1170}}},
    {.scene = alarm_at_headquarters, .when = {.story = story::alarm, .rooms = {"rm_36_veltrix_hq_2"}}, .fights = true},
    {.scene = alarm_at_headquarters, .when = {.story = 73, .rooms = {"rm_35_veltrix_hq_1"}}, .fights = true},
    {landed, {.story = story::shot_down, .rooms = {"rm_41_silica_rifts"}}},
    {the_ship, {.story = 83, .rooms = {"rm_41_silica_rifts"}, .y = {1150, 1196}}, wait_still},
    {the_gift, {.story = 84, .rooms = {"rm_41_silica_rifts"}, .x = from(420), .y = up_to(500)}, wait_still, land},
    {on_the_summit, {.story = story::replia_core_taken, .rooms = {"rm_41_silica_rifts"}, .x = above(670),
                     .y = up_to(225)}, wait_still, land},
    {magnesia, {.story = 89, .rooms = {"rm_33_magnesia"}, .x = from(335)}, wait_still},
    {evening_in_silica, {.story = story::silica_open, .rooms = {"rm_44_silica"}, .x = from(440)}},
    {.scene = orders,
     .when = {.story = story::low_tide, .rooms = {"rm_48_oceanus_2"}, .x = {304, 384}, .y = {312, 328}},
     .always = wait_still, .fights = true},
    {a_visitor, {.story = story::ruins_found, .rooms = {"rm_63_saros_room", "rm_54_tavi_ruins_1"}},
     [] { show({"obj_npc_rozir_cutscene_up", "obj_npc_viruzo_cutscene_up", "obj_npc_saros_cutscene_up"}); }},
    {first_knight, {.story = 101, .rooms = {"rm_54_tavi_ruins_1"}, .x = from(370)}},
    {the_shaft, {.story = 103, .rooms = {"rm_54_tavi_ruins_1"}, .x = from(900), .y = up_to(340)}},
    // y above 500, up to 650. A Range includes both its ends or neither, so its lower end is a little more than 500.
    {the_mural, {.story = story::pit_reached, .rooms = {"rm_55_tavi_ruins_2"}, .x = from(340), .y = {500.001, 650}}},
    {three_knights, {.story = 105, .rooms = {"rm_55_tavi_ruins_2"}, .x = from(550)}},
    {last_knight, {.story = 107, .rooms = {"rm_57_tavi_ruins_4"}, .x = up_to(515), .y = above(450)}},
    {guardian, {.story = story::gems_wanted, .rooms = {"rm_54_tavi_ruins_1"}, .flags = gems_awake, .x = from(370)}},
    {the_truth, {.story = story::guardian_beaten, .rooms = {"rm_58_tavi_ruins_5"}}, {}, [] {
         in_the_dark();
         fall_silent();
         show({"obj_anticore_ruins_cutscene", "obj_npc_zorar_cutscene_up", "obj_npc_viriv_cutscene_up",
               "obj_npc_vavor_cutscene_up", "obj_npc_melody_cutscene_up", "obj_npc_zivu_cutscene_up",
               "obj_npc_dereze_cutscene_down"});
         hide(us);
         camera->follow("camera_target_5");
     }},
    {drone_overhears, {.story = story::truth_told, .rooms = {"rm_54_tavi_ruins_1"}}, {}, {},
     [] { return ruins_exit && ruins_exit->y == 0; }},  // doors/gates.cpp sets y to 0 when the party leaves here
    {a_speech, {.story = story::out_of_the_ruins, .rooms = {"rm_22_oceanus"}}, wait_still},
    {heroine_tells_everybody, {.story = story::home_again,
                               .rooms = {"rm_21_vss_floor_3_rooms", "rm_17_vss_floor_3_main",
                                         "rm_20_vss_floor_3_corridors"}},
     {}, in_the_dark},
    {alarm_on_the_station, {.story = {story::asleep, story::invaded},
                            .rooms = {"rm_65_tavi_ruins_9", "rm_20_vss_floor_3_corridors"}},
     {}, in_the_dark},
    {lower_group, {.story = story::invasion, .rooms = {"rm_17_vss_floor_3_main"}, .flags = {{lower_group_beaten, 0}},
                   .x = up_to(600), .y = from(700)}},
    {upper_group, {.story = story::invasion, .rooms = {"rm_17_vss_floor_3_main"}, .flags = {{upper_group_beaten, 0}},
                   .x = from(350), .y = up_to(600)}},
    {in_the_station, {.story = story::station_falls,
                      .rooms = {"rm_71_vss_mission_control_cutscene", "rm_18_vss_nexus_lab", "rm_66_vss_space",
                                "rm_14_vss_west_dock"}}, {}, [] {
         in_the_dark();
         show({"obj_npc_zorar_cutscene_up", "obj_npc_viriv_cutscene_up", "obj_npc_dereze_cutscene_up",
               "obj_npc_vavor_cutscene_up", "obj_npc_melody_cutscene_up", "obj_npc_zivu_cutscene_up",
               "obj_npc_ravodo_cutscene_up", "obj_npc_dizo_cutscene_up"});
     }},
    {through_the_roof, {.story = story::off_to_the_general, .rooms = {"rm_35_veltrix_hq_1"}}},
    {first_hall, {.story = story::in_the_laboratory, .rooms = {"rm_64_secret_lab"}, .x = from(525)}},
    {second_hall, {.story = 130, .rooms = {"rm_64_secret_lab"}, .x = up_to(850), .y = up_to(500)}},
    {before_the_gate, {.story = 132, .rooms = {"rm_64_secret_lab"}, .x = up_to(390), .y = up_to(500)}},
    {strokes_on_the_wall, {.story = {story::sanctuary_reached, 136}, .rooms = {"rm_67_sanctuary_1"}, .x = {730, 890},
                           .y = {580, 680}}},
    {three_paths, {.story = 137, .rooms = {"rm_68_sanctuary_2"}, .y = up_to(696)}},
    {saros_tells, {.story = story::saros_waits, .rooms = {"rm_69_sanctuary_3"}, .y = up_to(440)}},
    {farewell, {.story = story::sunset, .rooms = {"rm_70_sunset", "rm_vivizavaru_main"}}},
    {.scene = nobody_home,
     .when = {.story = from(story::chronos_beaten), .rooms = {"rm_10_phantom_realm_1", "rm_11_phantom_realm_2",
                                                              "rm_49_phantom_realm_3", "rm_50_phantom_realm_4"},
              .flags = {{realm_talk, 0}}},
     .disguised = true},
    {.scene = a_doorbell, .when = {.rooms = {"rm_73_loot_area_5"}, .flags = {{vault_talk, 0}}, .x = up_to(250)},
     .disguised = true},
    {.scene = the_tip_jar, .when = {.story = from(story::copernicus_safe), .rooms = {"rm_26_cafe_copernicus"},
                           .flags = {{medal_talk, 0}}, .x = up_to(170)}, .disguised = true},
    {to_the_dragons, {.rooms = {"rm_40_wasteland_zone_2"},
                      .flags = {{dragons_met, dragon_steps::heard_of}, {dragon_hunt, quest_open}},
                      .x = below(750)}},
    {to_the_dragons, {.rooms = {"rm_40_wasteland_zone_2"},
                      .flags = {{dragons_met, dragon_steps::heard_of}, {dragon_hunt, quest_open}},
                      .x = below(850), .y = below(690)}},
    {into_the_mine, {.rooms = {"rm_81_silica_mines_1"},
                     .flags = {{mine_key, 1}, {miners_mission, quest_open}, {knots_seen, 0}}, .y = above(260)}},
    {to_the_shift, {.rooms = {"rm_82_silica_mines_2"}, .flags = {{hostages_met, 0}, {miners_mission, quest_open}},
                    .y = below(412)}},
    {her_new_room, {.story = story::bedtime, .rooms = {"rm_21_vss_floor_3_rooms"}, .flags = {{new_room_seen, 0}},
                    .x = between(880, 1080), .y = above(620)}, {}, in_the_dark},
    {call_from_the_beach, {.story = story::the_end, .flags = {{beach, 0}}}, wait_still, {},
     [] { return !runner->credits_running; }},
    {day_at_the_beach, {.rooms = {"rm_85_summers_cove"}, .flags = {{beach, beach_steps::invited}},
                        .x = up_to(1108), .y = below(410)}},
    {ride_on_the_waves, {.rooms = {"rm_86_wavy_waters"}}, {}, [] {
         in_the_dark();
         hide(us);
     }},
    {.scene = the_match,
     .when = {.rooms = {"rm_85_summers_cove"}, .flags = {{beach, {beach_steps::ride_over, beach_steps::match_won}}}},
     .fights = true},
    {.scene = match_again, .when = {.rooms = {"rm_85_summers_cove"}, .flags = {{beach, beach_steps::rematch}}},
     .fights = true},
    {dereze_hears_the_town, {.rooms = {"rm_15_vss_floor_1"}, .flags = {{trail_mission, quest_open}, {trail, 0}}},
     wait_still, {}, in_free_play},
    {the_clerk, {.rooms = {"rm_32_tycho"}, .flags = {{tower_mission, quest_open}, {corporation, 0}},
                 .x = {110, 180}, .y = {610, 760}},
     wait_still},
    {one_at_a_time, {.rooms = {"rm_91_energ_corp_2"}, .flags = {{corporation, corporation_steps::first_over}}},
     wait_facing_down, [] {
         in_the_dark();
         show({"obj_char_player"});
         hide({"obj_viriv_follow", "obj_dereze_follow"});
     }},
    {after_first_ravagers, {.rooms = {"rm_90_energ_corp_1"}, .flags = {{corporation, corporation_steps::first_won}}}},
    {after_second_ravagers, {.rooms = {"rm_91_energ_corp_2"}, .flags = {{corporation, corporation_steps::second_won}}}},
    {after_third_ravagers, {.rooms = {"rm_92_energ_corp_3"}, .flags = {{corporation, corporation_steps::third_won}}}},
    {three_ghosts, {.rooms = {"rm_87_forsaken_trail_1"}, .flags = {{trail, trail_steps::gate_open}}}, wait_facing_down},
    {after_first_trail_fight, {.rooms = {"rm_88_forsaken_trail_2"}, .flags = {{trail, trail_steps::first_won}}}},
    {dereze_leaves, {.rooms = {"rm_88_forsaken_trail_2"}, .flags = {{trail, trail_steps::first_over}},
                     .y = below(400)}, wait_still},
    {after_second_trail_fight, {.rooms = {"rm_88_forsaken_trail_2"}, .flags = {{trail, trail_steps::second_won}}}},
    {end_of_the_trail, {.rooms = {"rm_89_forsaken_trail_3"}, .flags = {{trail, trail_steps::last_won}}}},
    {.scene = murk_slayer_again,
     .when = {.rooms = {"rm_89_forsaken_trail_3"}, .flags = {{trail, trail_steps::rematch}}}, .fights = true},
};
// clang-format on
const Triggers here(rules);
}
