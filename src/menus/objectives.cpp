#include <algorithm>

#include "core/chapters.h"
#include "core/flags.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/state.h"
#include "core/touch.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "menus/pause.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "puzzles/ruins.h"
#include "puzzles/switches.h"
#include "runtime/random.h"
#include "runtime/world.h"
#include "scenes/sequence.h"
#include "travel/world_map.h"

// "What now, Viriv?" She knows the objective, and says it in her way.
namespace {
struct Answer {
    int objective;
    Pages pages;
    Condition when = {};  // the first that holds is the one
    Pages again = {};     // asked twice in the same place: the way only
};
constexpr Few<RoomName, 6> corporation{"rm_90_energ_corp_1", "rm_91_energ_corp_2", "rm_92_energ_corp_3"},
    upper_floors{"rm_14_vss_west_dock", "rm_16_vss_floor_2", "rm_17_vss_floor_3_main", "rm_20_vss_floor_3_corridors",
                 "rm_21_vss_floor_3_rooms"},
    station{"rm_14_vss_west_dock",    "rm_15_vss_floor_1",           "rm_16_vss_floor_2",
            "rm_17_vss_floor_3_main", "rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms"},
    headquarters{"rm_35_veltrix_hq_1", "rm_36_veltrix_hq_2", "rm_37_veltrix_hq_3", "rm_38_sewer", "rm_39_prison"},
    wasteland{"rm_34_wasteland_zone_1", "rm_40_wasteland_zone_2"},
    sanctuary{"rm_67_sanctuary_1", "rm_68_sanctuary_2", "rm_69_sanctuary_3"},
    trail{"rm_87_forsaken_trail_1", "rm_88_forsaken_trail_2", "rm_89_forsaken_trail_3"};

// clang-format off
constexpr Answer answers[] = {
    {0, "110000-110001 viriv_mug"},
    {1, "110003 viriv_happy", {.rooms = {"rm_5_vivizavaru_indoor"}}},
    {1, "110004 viriv_mug"},
    {2, "110007 viriv_happy"},
    {3, "110008 zorar_yum, 110009 viriv_mug, 110010 viriv_wink"},
    {4, "110012 viriv_mug"},
    {5, "110013 viriv_shook, 921601 viriv_mug", {.rooms = {"rm_4_barrier_facility"}}},
    {5, "110013-110014 viriv_shook"},
    {6, "110015 viriv_sad, 110016 zorar_sad, '...' viriv_hmph"},
    {7, "110048 viriv_mad", {.rooms = {"rm_4_barrier_facility"}, .x = below(330)}},
    {7, "110019 viriv_mad"},
    {8, "110020-110022 viriv_sad"},
    {10, "110068-110071 viriv_mug", {.flags = {{flags::coil_bought, 0}}}},
    {10, "110066-110067 viriv_mug"},
    {11, "110047 viriv_happy"},
    {12, "985 zorar_curious, 110048 viriv_happy", {.story = story::rift_open}},
    {12, "1554 viriv_happy", {.story = story::chronos_beaten}},
    {12, "110048 viriv_happy"},
    {13, "110049 spr_dot"},
    {14, "921501 viriv_mug", {.rooms = {"rm_10_phantom_realm_1"}}},
    {14, "921500 viriv_mug", {.story = 21}},
    {14, "1023 viriv_hmph, 1380 viriv_mug"},
    {15, "110050 viriv_mug", {.rooms = upper_floors}},
    {15, "110050-110052 viriv_mug"},
    {16, "922505 viriv_mug", {.rooms = {"rm_22_oceanus"}}},
    {16, "2482 viriv_mug, 922506 viriv_happy", {.rooms = {"rm_13_vss_east_dock"}}},
    {16, "2482 viriv_mug"},
    {17, "110050 viriv_mug", {.rooms = upper_floors}},
    {17, "110050-110051 viriv_mug", {.rooms = {"rm_13_vss_east_dock", "rm_15_vss_floor_1"}}},
    {17, "2543 viriv_yell"},
    {18, "110053-110054 viriv_yell, 922506 viriv_happy", {.rooms = {"rm_13_vss_east_dock"}}},
    {18, "110053-110054 viriv_yell"},
    {19, "110055 viriv_yell"},
    {20, "950009 viriv_yell"},
    {21, "2978-2979 viriv_mad", {.rooms = {"rm_24_copernicus"}}},
    {21, "950010, 2979 viriv_mad"},
    {22, "3207 viriv_sad", {.rooms = {"rm_21_vss_floor_3_rooms"}, .x = between(880, 1080), .y = above(620)}},
    {22, "952130 viriv_mug, 3207 viriv_sad",
     {.rooms = {"rm_20_vss_floor_3_corridors"}, .x = above(1000), .y = below(260)}},
    {22, "922039 viriv_mug, 3206-3207 viriv_sad", {.rooms = {"rm_26_cafe_copernicus"}, .x = above(200)}},
    {22, "952000 viriv_mug, 3206-3207 viriv_sad", {.rooms = {"rm_24_copernicus"}}},
    {22, "3206 viriv_sad, 110051 viriv_mug", {.rooms = {"rm_13_vss_east_dock", "rm_15_vss_floor_1"}}},
    {22, "3206-3207 viriv_sad"},
    {23, "952114 viriv_mug", {.rooms = {"rm_15_vss_floor_1"}}},
    {23, "3854 viriv_mug"},
    {24, "3855-3856 viriv_mug"},
    {25, "3857-3860 viriv_mug"},
    {26, "4201-4202 viriv_mug, 952132", {.rooms = {"rm_34_wasteland_zone_1"}}},
    {26, "4201-4202 viriv_mug"},
    {27, "4203-4204 viriv_mug"},
    {28, "952010 viriv_cry, 4237 zorar_cry", {.rooms = {"rm_34_wasteland_zone_1"}}},
    {28, "952014 viriv_cry", {.rooms = {"rm_38_sewer"}}},
    {28, "952133 viriv_shook", {.rooms = {"rm_80_secret_sewer"}}},
    {28, "4236 viriv_cry, 4237 zorar_cry"},
    {29, "4248 viriv_mug", {.rooms = {"rm_39_prison"}}},
    {29, "952014 viriv_cry", {.rooms = {"rm_38_sewer"}}},
    {29, "4236 viriv_cry, 4237 zorar_cry"},
    {30, "952011 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_35_veltrix_hq_1"}, .flags = {{laser_switch, 0}, {arrow_switch, 0}}, .x = above(1060),
      .y = below(880)}},
    {30, "952136 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_35_veltrix_hq_1"}, .flags = {{arrow_switch, 0}}, .x = below(400), .y = below(250)}},
    {30, "952012 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_35_veltrix_hq_1"}, .flags = {{arrow_switch, 0}}}},
    {30, "952013 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_35_veltrix_hq_1"}, .flags = {{flags::cell_switch, 0}}}},
    {30, "952015 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_36_veltrix_hq_2"}, .flags = {{flags::cell_switch, 0}}}},
    {30, "962011 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_37_veltrix_hq_3"}, .flags = {{flags::cell_switch, 0}}, .x = {1000, 1500},
      .y = below(500)}},
    {30, "952015 spr_mug_veltrix_soldier_red",
     {.story = 65, .rooms = {"rm_37_veltrix_hq_3"}, .flags = {{flags::cell_switch, 0}}, .x = above(1000)}},
    {30, "4293 spr_mug_veltrix_soldier_red",
     {.story = story::disguised, .rooms = headquarters, .flags = {{flags::cell_switch, 0}}}},
    {30, "958120 spr_mug_veltrix_soldier_red",
     {.story = story::disguised, .rooms = {"rm_37_veltrix_hq_3"}, .x = below(1500), .y = below(500)}},
    {30, "958121 spr_mug_veltrix_soldier_red",
     {.story = story::disguised, .rooms = {"rm_35_veltrix_hq_1"}, .x = below(700), .y = below(560)}},
    {30, "952117 spr_mug_veltrix_soldier_red", {.story = story::disguised, .rooms = {"rm_35_veltrix_hq_1"}}},
    {30, "952118 spr_mug_veltrix_soldier_red", {.story = story::disguised, .rooms = {"rm_39_prison"}, .y = above(400)}},
    {30, "952138 spr_mug_veltrix_soldier_red",
     {.story = story::disguised, .rooms = {"rm_39_prison"}, .x = above(1000)}},
    {30, "4307 spr_mug_veltrix_soldier_red", {.story = story::disguised, .rooms = headquarters}},
    {30, "952129 spr_mug_veltrix_soldier_red", {.story = story::disguised, .rooms = wasteland}},
    {30, "4201-4202 spr_mug_veltrix_soldier_red", {.story = story::disguised}},
    {30, "952116 viriv_mug", {.rooms = {"rm_39_prison"}}},
    {30, "952014 viriv_cry", {.rooms = {"rm_38_sewer"}}},
    {30, "4236 viriv_cry, 4237 zorar_cry"},
    {31, "952115 spr_mug_veltrix_soldier_red", {.rooms = {"rm_39_prison"}, .x = below(900), .y = below(400)}},
    {31, "4291-4292 spr_mug_veltrix_soldier_red", {.rooms = headquarters}},
    {31, "952129 spr_mug_veltrix_soldier_red", {.rooms = wasteland}},
    {31, "4201-4202 spr_mug_veltrix_soldier_red"},
    {32, "4512 viriv_yell"},
    {33, "4518 viriv_yell", {.rooms = wasteland}},
    {33, "4201 viriv_mug, 4518 viriv_yell"},
    {34, "110056 viriv_yell", {.rooms = {"rm_40_wasteland_zone_2"}}},
    {34, "4518 viriv_yell", {.rooms = wasteland}},
    {34, "4201 viriv_mug, 4518 viriv_yell"},
    {35, "954030 viriv_happy", {.story = 87, .rooms = {"rm_41_silica_rifts"}, .y = below(230)}},
    {35, "952134 viriv_mad", {.rooms = {"rm_41_silica_rifts"}, .y = below(230)}},
    {35, "110057 dereze_mug, 110058 viriv_hmph"},
    {36, "4872 dereze_mug, 954027 viriv_sad", {.story = 89, .rooms = {"rm_33_magnesia"}}},
    {36, "4871-4872 dereze_mug, 954005 viriv_mug", {.story = 89}},
    {36, "952137 viriv_happy", {.story = 90, .rooms = {"rm_44_silica"}}},
    {36, "5115 viriv_happy, 954010 viriv_mug", {.story = 90}},
    {36, "110059 viriv_mug, 954011", {.rooms = {"rm_44_silica"}}},
    {36, "110059 viriv_mug, 954010"},
    {37, "110060-110061 zorar_cry, 110062 dereze_mug, 110063 viriv_wink, 110064 zorar_cry, 110065 zorar_pout, "
         "954001 viriv_mug", {.rooms = {"rm_22_oceanus"}}, "954001 viriv_mug"},
    {37, "110062 dereze_mug, 954000 viriv_happy", {.rooms = {"rm_44_silica", "rm_79_silica_indoor"}}},
    {37, "110062 dereze_mug"},
    {38, "954026 viriv_shook", {.rooms = {"rm_48_oceanus_2"}}},
    {38, "110072-110073 viriv_shook", {.rooms = {"rm_22_oceanus"}}},
    {38, "110062 dereze_mug, 110072 viriv_shook"},
    {39, "954002 viriv_mug", {.story = 103, .rooms = {"rm_54_tavi_ruins_1"}}},
    {39, "5486 viriv_mug, 5487 zorar_mug", {.rooms = {"rm_22_oceanus", "rm_48_oceanus_2", "rm_54_tavi_ruins_1"}}},
    {39, "110062 dereze_mug, 5486 viriv_mug"},
    {40, "955031 viriv_mug, 955027", {.rooms = {"rm_54_tavi_ruins_1"}, .flags = gems_awake}},
    {40, "955032 viriv_happy, 955027 viriv_mug", {.rooms = {"rm_56_tavi_ruins_3"}, .flags = gems_awake}},
    {40, "954004 viriv_happy, 954024 viriv_mug, 955027", {.flags = gems_awake}},
    {40,
     "5501 viriv_mug, 5502-5503 viriv_heh, 5504 viriv_mug, 5505 zorar_curious, 5506 viriv_goof, 5507 zorar_curious, "
     "5508 zorar_mug, 954003 viriv_hmph, 5509 viriv_happy", {}, "954012 viriv_mug"},
    {41, "6001 viriv_happy, 6002 viriv_heh"},
    {42, "924026 viriv_happy",
     {.story = from(story::out_of_the_ruins), .rooms = {"rm_22_oceanus", "rm_48_oceanus_2"}}},
    {42, "954031 viriv_happy", {.story = from(story::out_of_the_ruins)}},
    {42, "5779 viriv_mad, 6003"},
    {43, "3207 viriv_mug", {.rooms = {"rm_21_vss_floor_3_rooms"}, .x = between(880, 1080), .y = above(620)}},
    {43, "6227 dereze_mug, 954006 viriv_wink, 6228 dereze_mug"},
    {44, "955000 viriv_yell, 7127 viriv_mad", {.flags = {{flags::lower_group_beaten, 1}}}},
    {44, "955033 viriv_yell, 7127 viriv_mad", {.rooms = {"rm_17_vss_floor_3_main"}}},
    {44, "7126 viriv_yell, 7127 viriv_mad"},
    {45, "7192 viriv_wink", {.rooms = {"rm_21_vss_floor_3_rooms"}}},
    {45, "7192 viriv_wink, 955020"},
    {46, "955034 viriv_happy", {.rooms = {"rm_19_vss_mission_control"}}},
    {46, "7193-7194 viriv_mug, 955001"},
    {47, "7245 viriv_shook, 955021 viriv_mug, 7246 dereze_mug", {.rooms = {"rm_63_saros_room"}}},
    {47, "7245 viriv_shook, 955022 viriv_mug, 7246 dereze_mug", {.rooms = {"rm_64_secret_lab"}}},
    {47, "7245 viriv_shook, 955036 viriv_mug, 7246 dereze_mug", {.rooms = headquarters}},
    {47, "7245 viriv_shook, 4201-4202 viriv_mug, 7246 dereze_mug"},
    {48, "7389 viriv_mad, 955023 viriv_mug, 7390", {.rooms = {"rm_67_sanctuary_1"}}},
    {48, "7389 viriv_mad, 955035 viriv_mug, 7390", {.rooms = {"rm_64_secret_lab"}}},
    {48, "7389 viriv_mad, 955021 viriv_mug, 7390", {.rooms = {"rm_63_saros_room"}}},
    {48, "7389 viriv_mad, 955036 viriv_mug, 7390", {.rooms = headquarters}},
    {48, "7389 viriv_mad, 4201-4202 viriv_mug, 7390"},
    {49, "7391 viriv_mad, 7392-7393 dereze_mug", {.rooms = sanctuary}},
    {49, "7391 viriv_mad, 955035 viriv_mug, 7392-7393 dereze_mug", {.rooms = {"rm_64_secret_lab"}}},
    {49, "7391 viriv_mad, 955021 viriv_mug, 7392-7393 dereze_mug", {.rooms = {"rm_63_saros_room"}}},
    {49, "7391 viriv_mad, 955036 viriv_mug, 7392-7393 dereze_mug", {.rooms = headquarters}},
    {49, "7391 viriv_mad, 4201-4202 viriv_mug, 7392-7393 dereze_mug"},
    {50, "7438 spr_dot"},
};
constexpr Few<FlagIs, 7> board_empty{{flags::bandits, 2}, {flags::lost_crates, 2}, {flags::ranch_hunt, 2},
                                     {flags::dragon_hunt, 2}, {flags::miners, 2}, {flags::tower, 2},
                                     {flags::trail_quest, 2}};
constexpr Pages visits = "7552 viriv_mug, 7553 viriv_happy, 7556 dereze_happy, 7557 zorar_heh, 7558-7559 zorar_yum";
constexpr struct {
    Condition when;
    Pages pages;
} missions_right_here[] = {
    {{.rooms = {"rm_32_tycho"}, .flags = {{flags::tower, 1}, {flags::corporation, from(1)}}}, "12361-12362 viriv_mad"},
    {{.rooms = {"rm_32_tycho"}, .flags = {{flags::tower, 1}}}, "955041 viriv_mug"},
    {{.rooms = {"rm_40_wasteland_zone_2"}, .flags = {{flags::dragon_hunt, 1}, {flags::dragons_met, 2}}},
     "955042 viriv_yell"},
    {{.rooms = wasteland, .flags = {{flags::dragon_hunt, 1}}}, "955037 viriv_yell"},
    {{.rooms = {"rm_44_silica"}, .flags = {{flags::miners, 1}, {flags::mine_key, 1}}}, "955039 viriv_happy"},
};
constexpr Answer afterwards[] = {
    {49, "955045 viriv_happy_beach, 955026", {.rooms = {"rm_85_summers_cove"}, .flags = {{flags::beach, 1}}}},
    {49, "12337-12338 viriv_mug, 955024, 955026", {.rooms = station, .flags = {{flags::beach, 1}}}},
    {49, "12337-12338 viriv_mug, 955026", {.flags = {{flags::beach, 1}}}},
    {49, "12319 viriv_happy_beach", {.rooms = {"rm_85_summers_cove"}}},
    {49, "955047 viriv_shook",
     {.rooms = corporation, .flags = {{flags::corporation, {3, 6}}, {flags::turns_left, below(4)}}}},
    {49, "12361-12362 viriv_mad, 12363 viriv_wink", {.rooms = corporation, .flags = {{flags::tower, below(2)}}}},
    {49, "10794 zorar_yell, 10795 viriv_mad", {.rooms = {"rm_19_vss_mission_control"}, .flags = {{flags::trail, 1}}}},
    {49, "955043 viriv_mad, 955001 viriv_mug", {.flags = {{flags::trail, 1}}}},
    {49, "12311-12312 viriv_mad, 955044, 955046", {.flags = {{flags::trail, 2}}}, "955044 viriv_mad"},
    {49, "12344 viriv_mad", {.flags = {{flags::trail, 3}}}},
    {49, "12365 viriv_sad, 12366 viriv_cry, 12367 viriv_mad", {.flags = {{flags::trail, 5}}}},
    {49, "12314-12315 viriv_sad, 12316 viriv_mad", {.flags = {{flags::trail, {6, 8}}}}},
    {49, "12317 viriv_shook, 12318 viriv_heh", {.rooms = trail, .flags = {{flags::trail_quest, 2}}}},
    {49, "955037 viriv_yell", {.flags = {{flags::dragon_hunt, 1}}}},
    {49, "955038 viriv_mug", {.flags = {{flags::miners, 1}, {flags::mine_key, 0}}}},
    {49, "955039 viriv_happy", {.flags = {{flags::miners, 1}, {flags::mine_key, 1}}}},
    {49, "955041 viriv_mug", {.flags = {{flags::tower, 1}}}},
    {49, visits,
     {.rooms = {"rm_22_oceanus", "rm_48_oceanus_2", "rm_54_tavi_ruins_1", "rm_93_sealed_chamber"},
      .flags = board_empty}, "11029 spr_dot"},
    {49, visits, {.flags = board_empty}, "11029 spr_dot, 110062 dereze_mug"},
    {49, "7552 viriv_mug, 7553 viriv_happy, 7554-7556 dereze_happy, 7557 zorar_heh, 7558-7559 zorar_yum", {},
     "7555 dereze_happy"},
};
// Old stones lead her far off her way, long before she can do anything there.
constexpr struct {
    Condition when;
    Pages pages;
} astray[] = {
    {{.story = {83, 92}, .rooms = {"rm_49_phantom_realm_3"}}, "954007 viriv_mug"},
    {{.story = {83, 92}, .rooms = {"rm_48_oceanus_2", "rm_62_mt_piton"}}, "954008 viriv_mug"},
    {{.story = {83, 92}, .rooms = {"rm_50_phantom_realm_4"}}, "954009 viriv_mug"},
    {{.story = {98, 114}, .rooms = {"rm_49_phantom_realm_3", "rm_50_phantom_realm_4"}}, "954009 viriv_mug"},
};
// clang-format on
struct {
    RoomName room;
    int told = -1;  // the objective she has asked about: a long answer is short the second time
    Scene about_dizo = {};
    bool warned = false;  // that she is weak: once is enough
    int idle = 0;         // frames in which the heroine stood and nothing happened
} here;

std::vector<Page> mission_right_here() {
    for (const auto& one : missions_right_here) {
        if (!one.when.holds()) continue;
        std::vector<Page> pages = one.pages.read();
        const std::vector<Page> invitation = Pages("12337-12338 viriv_mug").read();
        if (flag(flags::beach) == 1) pages.insert(pages.begin(), invitation.begin(), invitation.end());
        return pages;
    }
    return {};
}

std::vector<Page> answer() {
    if (room() == "rm_world_map" && next_stops().size() == 1) {
        if (here.told == game.objective) return Pages("954028 viriv_mug");
        here.told = game.objective;
        return Pages("954028 viriv_mug, 954029 viriv_hmph");
    }
    const bool over = game.story == story::the_end;
    if (!over) {
        if (game.objective == 3 && rng.one_of({1, 2, 3}) == 2) return Pages("110088 viriv_happy");
        if (game.objective == 6 && rng.one_of({1, 2}) == 2) return Pages("110017-110018 viriv_mug");
        if (auto counted = what_is_left(); !counted.empty()) {
            if (room() == "rm_world_map") counted.push_back(Pages("962018 viriv_mug").read()[0]);
            return counted;
        }
    }
    for (const auto& one : astray)
        if (one.when.holds()) return one.pages;
    constexpr int to_the_ruins = 39, gems = 40, deeper = 41;
    const bool left_them = (game.objective == gems || game.objective == deeper) && !in_the_ruins();
    const int objective = left_them ? to_the_ruins : game.objective;
    if (over)
        if (auto mission = mission_right_here(); !mission.empty()) return mission;
    for (const Answer& one : over ? std::span<const Answer>(afterwards) : answers) {
        if (one.objective != objective || !one.when.holds()) continue;
        if (here.told == game.objective && one.again) return one.again;
        here.told = game.objective;
        return one.pages;
    }
    return {};
}

constexpr Pages all_about_dizo =
    "110023 zorar_curious, 110024 viriv_happy, 110025 zorar_yell, 110026 zorar_curious, 110027 viriv_hmph, "
    "110028 viriv_happy, 110029 zorar_curious, 110030 zorar_mug, 110031-110034 viriv_mug, 110035 viriv_wink, "
    "110036 zorar_heh, 110037 zorar_curious, 110038 viriv_heh";
constexpr int objective_dizo = 9;
// clang-format off
constexpr Row course[] = {
    passing(3, [] { talk(here.told == objective_dizo ? Pages("110039 viriv_mug") : all_about_dizo); }),
    once(10, [](Scene& s) { here.told = objective_dizo; s.end(); }),
};
// clang-format on
constexpr Sequence dizo{course};

bool only_y() {
    return input.pressed(Button::y) && !input.pressed(Button::a) && !input.pressed(Button::b) &&
           !input.pressed(Button::x);
}
bool she_can_be_asked() {
    return viriv_follower && game.mode == Mode::free && room() != "rm_68_sanctuary_2" && !talking();
}
}

void draw_offer(Painter& paint) {
    constexpr int patience = 300, stays = 240, comes_again = 1200, hint = 9747, menu = 910005;
    if (here.idle < patience || !she_can_be_asked() || touch_screen() || room() == "rm_world_map") return;
    const int shown = (here.idle - patience) % comes_again;
    if (shown > stays) return;  // what lies below wants to be seen, too
    constexpr int pace = 2, hidden = 26;
    const int y = 156 + std::max(0, hidden - pace * std::min(shown, stays - shown));
    prompt(paint, 2, Button::y, hint, 18, y);
    prompt(paint, 3, Button::b, menu, 82, y);
}

void fresh_talks() { here = {}; }
void ask_viriv() {
    if (here.room != room()) here = {.room = room()};
    here.about_dizo.step();
    const bool stands = heroine->x == heroine->previous_x && heroine->y == heroine->previous_y;
    here.idle = stands && game.mode == Mode::free ? here.idle + 1 : 0;
    if (!she_can_be_asked() || !only_y()) return;
    std::vector<Page> pages = answer();
    const Member& she = game.party[her];
    if (!pages.empty() && she.hp < 0.3 * she.hp_max && !disguised() && !here.warned && room() != "rm_world_map") {
        here.warned = true;
        pages.insert(pages.begin(), Pages("952125 viriv_shook").read()[0]);
    } else if (game.objective == 28 && room() == "rm_34_wasteland_zone_1" && !any_energ())
        pages.insert(pages.begin(), Pages("952131 viriv_shook").read()[0]);
    if (game.story != story::the_end && game.objective == objective_dizo)
        here.about_dizo.play(dizo);
    else if (!pages.empty())
        talk(pages, true);
    else
        return;  // she did not stop for nothing
    heroine->stop();
    game.mode = Mode::frozen;
}
