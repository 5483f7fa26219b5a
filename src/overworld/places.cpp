#include "overworld/places.h"

#include <algorithm>
#include <cmath>

#include "core/differ.h"
#include "core/labels.h"
#include "core/later.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/room.h"
#include "runtime/world.h"

namespace {
// The values of each row: room, number, log_name, banner, area_banner, header, name (a text), heart, indoor.
constexpr Place places[] = {
    {"rm_vivizavaru_main", 3, "Vivizavaru", 0, 0, 1, 9654, Heart::red},
    {"rm_4_barrier_facility", 4, "BarrierFacility", 0, 0, 1, 9805, Heart::red},
    {"rm_5_vivizavaru_indoor", 5, "Vivizavaru Indoor", -1, -1, 1, 9654, Heart::red},
    {"rm_6_storage_area", 6, "Storage Area", -1, -1, 1, 9654, Heart::red},
    {"rm_7_caverns1", 7, "Caverns", 0, 0, 1, 9654, Heart::red},
    {"rm_8_caverns2", 8, "Caverns 2", 0, 0, 1, 9654, Heart::red},
    {"rm_9_cargohold", 9, "Cargohold", -1, -1, 1, 9805, Heart::red},
    {"rm_10_phantom_realm_1", 10, "PhantomRealm", 2, 2, 0, 9671, Heart::none},
    {"rm_11_phantom_realm_2", 11, "PhantomRealm2", 2, 2, 0, 9671, Heart::none},
    {"rm_12_network_1", 12, "Network Area 1", -1, -1, -1, 0, Heart::none},
    {"rm_13_vss_east_dock", 13, "vss_outdoor_east", 1, 1, 2, 9655, Heart::blue},
    {"rm_14_vss_west_dock", 14, "vss_outdoor_west", 1, 1, 2, 9655, Heart::blue},
    {"rm_15_vss_floor_1", 15, "vss_floor_1", 1, 1, 2, 9655, Heart::blue},
    {"rm_16_vss_floor_2", 16, "vss_floor_2", 1, 1, 2, 9655, Heart::blue, true},
    {"rm_17_vss_floor_3_main", 17, "vss_floor_3", 1, 1, 2, 9655, Heart::blue},
    {"rm_18_vss_nexus_lab", 18, "Nexus Lab", 1, 1, 2, 9655, Heart::blue, true},
    {"rm_19_vss_mission_control", 19, "Mission Control", 1, 1, 2, 9655, Heart::blue, true},
    {"rm_20_vss_floor_3_corridors", 20, "vss_corridors", 1, 1, 2, 9655, Heart::blue, true},
    {"rm_21_vss_floor_3_rooms", 21, "vss_rooms", 1, 1, 2, 9655, Heart::blue},
    {"rm_22_oceanus", 22, "Oceanus", 3, 3, 3, 9656, Heart::none},
    {"rm_world_map", 22, "World Map", -1, -1, -1, 0, Heart::none},
    {"rm_23_underwater", 23, "Oceanus", -1, -1, -1, 0, Heart::none},
    {"rm_24_copernicus", 24, "Copernicus", 4, 4, 4, 9657, Heart::purple},
    {"rm_25_network_2", 25, "Network Area 2", -1, -1, -1, 0, Heart::none},
    {"rm_26_cafe_copernicus", 26, "Cafe Copernicus", -1, 4, 4, 9657, Heart::purple, true},
    {"rm_27_loot_area_1", 27, "Loot Area 1", 18, 18, 17, 9670, Heart::none},
    {"rm_28_bandit_ship_1", 28, "Bandit Ship 1", 17, 17, 16, 9669, Heart::none},
    {"rm_29_loot_area_2", 29, "Loot Area 2", 18, 18, 17, 9670, Heart::none},
    {"rm_30_loot_area_3", 30, "Loot Area 3", 18, 18, 17, 9670, Heart::none},
    {"rm_31_kepler_ranch", 31, "Kepler Ranch", 5, 5, 5, 9658, Heart::yellow},
    {"rm_32_tycho", 32, "Tycho", 6, 6, 6, 9659, Heart::green},
    {"rm_33_magnesia", 33, "Magnesia", 10, 10, 10, 9663, Heart::none},
    {"rm_34_wasteland_zone_1", 34, "Wasteland Zone 1", 8, 8, 8, 9661, Heart::blue},
    {"rm_35_veltrix_hq_1", 35, "Veltrix HQ 1", 9, 9, 9, 9662, Heart::blue},
    {"rm_36_veltrix_hq_2", 36, "Veltrix HQ 2", 9, 9, 9, 9662, Heart::blue},
    {"rm_37_veltrix_hq_3", 37, "Veltrix HQ 3", 9, 9, 9, 9662, Heart::blue},
    {"rm_38_sewer", 38, "Sewer", 9, 9, 9, 9662, Heart::blue},
    {"rm_39_prison", 39, "Prison", 9, 9, 9, 9662, Heart::blue},
    {"rm_40_wasteland_zone_2", 40, "Wasteland Zone 2", 8, 8, 8, 9661, Heart::blue},
    {"rm_41_silica_rifts", 41, "Silica Rifts", 10, 10, 10, 9663, Heart::brown},
    {"rm_42_network_3", 42, "Network Area 3", -1, -1, -1, 0, Heart::none},
    {"rm_44_silica", 44, "Silica", 11, 11, 11, 9664, Heart::brown},
    {"rm_45_sky_battle", 45, "Sky Battle", -1, -1, -1, 0, Heart::none},
    {"rm_46_cave_1", 46, "Cave 1", 10, 10, 10, 9663, Heart::brown},
    {"rm_47_network_4", 47, "Network Area 4", -1, -1, -1, 0, Heart::none},
    {"rm_48_oceanus_2", 48, "Oceanus 2", 3, 3, 3, 9656, Heart::none},
    {"rm_49_phantom_realm_3", 49, "PhantomRealm3", 2, -1, 0, 9671, Heart::none},
    {"rm_50_phantom_realm_4", 50, "PhantomRealm4", 2, -1, 0, 9671, Heart::none},
    {"rm_51_network_5", 51, "Network Area 5", -1, -1, -1, 0, Heart::none},
    {"rm_52_network_6", 52, "Network Area 6", -1, -1, -1, 0, Heart::none},
    {"rm_53_network_7", 53, "Network Area 7", -1, -1, -1, 0, Heart::none},
    {"rm_54_tavi_ruins_1", 54, "Tavi Ruins 1", 12, 12, 12, 9665, Heart::none},
    {"rm_55_tavi_ruins_2", 55, "Tavi Ruins 2", 12, 12, 12, 9665, Heart::none},
    {"rm_56_tavi_ruins_3", 56, "Tavi Ruins 3", 12, 12, 12, 9665, Heart::none},
    {"rm_57_tavi_ruins_4", 57, "Tavi Ruins 4", 12, 12, 12, 9665, Heart::none},
    {"rm_58_tavi_ruins_5", 58, "Tavi Ruins 5", 12, 12, 12, 9665, Heart::none},
    {"rm_59_tavi_ruins_6", 59, "Tavi Ruins 6", 12, 12, 12, 9665, Heart::none},
    {"rm_60_tavi_ruins_7", 60, "Tavi Ruins 7", 12, 12, 12, 9665, Heart::none},
    {"rm_61_tavi_ruins_8", 61, "Tavi Ruins 8", 12, 12, 12, 9665, Heart::none},
    {"rm_62_mt_piton", 62, "Mt. Piton", 14, 14, 14, 9667, Heart::none},
    {"rm_63_saros_room", 63, "Saros Room", 9, 9, 9, 9662, Heart::none},
    {"rm_64_secret_lab", 64, "Secret Lab", 15, 15, 15, 9668, Heart::none},
    {"rm_65_tavi_ruins_9", 65, "Tavi Ruins 8", -1, -1, -1, 0, Heart::none},
    {"rm_66_vss_space", 66, "vss_space", -1, -1, -1, 0, Heart::none},
    {"rm_67_sanctuary_1", 67, "Sanctuary 1", 2, 2, 0, 9671, Heart::none},
    {"rm_68_sanctuary_2", 68, "Sanctuary 2", 2, 2, 0, 9671, Heart::none},
    {"rm_69_sanctuary_3", 69, "Sanctuary 3", 2, 2, 0, 9671, Heart::none},
    {"rm_70_sunset", 70, "Final Battlefield", 8, 9, 8, 9661, Heart::blue},
    {"rm_71_vss_mission_control_cutscene", 0, "", -1, -1, -1, 0, Heart::none, true},
    {"rm_72_loot_area_4", 72, "Loot Area 4", 18, 18, 17, 9670, Heart::none},
    {"rm_73_loot_area_5", 73, "Loot Area 5", 18, 18, 17, 9670, Heart::none},
    {"rm_74_loot_area_6", 74, "Loot Area 6", 18, 18, 17, 9670, Heart::none},
    {"rm_75_loot_area_7", 75, "Loot Area 7", 18, 18, 17, 9670, Heart::none},
    {"rm_76_copernicus_indoor", 76, "Copernicus Indoor", 4, 4, 4, 9657, Heart::purple, true},
    {"rm_77_tycho_indoor", 77, "Tycho Indoor", 6, 6, 6, 9659, Heart::green},
    {"rm_78_kepler_indoor", 78, "Kepler Indoor", 5, 5, 5, 9658, Heart::yellow, true},
    {"rm_79_silica_indoor", 79, "Silica Indoor", 11, 11, 11, 9664, Heart::brown, true},
    {"rm_80_secret_sewer", 80, "Secret Sewer", 9, 9, 9, 9662, Heart::blue},
    {"rm_81_silica_mines_1", 81, "Silica Mines 1", 13, 13, 13, 9666, Heart::none, true},
    {"rm_82_silica_mines_2", 82, "Silica Mines 2", 13, 13, 13, 9666, Heart::none},
    {"rm_83_bandit_ship_2", 83, "Bandit Ship 2", 17, 17, 16, 9669, Heart::none},
    {"rm_84_the_hollow", 84, "The Hollow", 16, 0, 0, 9653, Heart::none},
    {"rm_85_summers_cove", 85, "Summer's Cove", 19, 19, 18, 11058, Heart::none},
    {"rm_86_wavy_waters", 86, "Wavy Waters", -1, -1, -1, 0, Heart::none},
    {"rm_87_forsaken_trail_1", 87, "Forsaken Trail 1", 20, 20, 19, 11062, Heart::none},
    {"rm_88_forsaken_trail_2", 88, "Forsaken Trail 2", 20, 20, 19, 11062, Heart::none},
    {"rm_89_forsaken_trail_3", 89, "Forsaken Trail 3", 7, 7, 7, 9660, Heart::none},
    {"rm_90_energ_corp_1", 90, "Ener-G Corp 1", 6, 6, 6, 9659, Heart::none, true},
    {"rm_91_energ_corp_2", 91, "Ener-G Corp 2", 6, 6, 6, 9659, Heart::none},
    {"rm_92_energ_corp_3", 92, "Ener-G Corp 3", 6, 6, 6, 9659, Heart::none},
    {"rm_93_sealed_chamber", 93, "Sealed Chamber", 12, 12, 12, 11064, Heart::none},
    {"titlescreen", 0, "", 16, 0, -1, 0, Heart::none},
    {"rm_splash"},
    {"rm_start_transition"},
    {"rm_game_over"},
    {"rm_game_reset"},
};
static_assert(all_differ(places, &Place::room));
// Rooms that somebody adds to the game have no row above. Their number follows from their name.
int number_of_own(RoomName room) { return 1000 + static_cast<int>(room.hash % 999'000'000); }

// The room with this number, if a saved game can continue there; else none. No door leads out of rooms that
// are only for a scene or a minigame, so a saved game cannot continue there.
RoomName begins_in(double number) {
    constexpr RoomName never[] = {"rm_12_network_1",  "rm_25_network_2",   "rm_42_network_3", "rm_47_network_4",
                                  "rm_51_network_5",  "rm_52_network_6",   "rm_53_network_7", "rm_45_sky_battle",
                                  "rm_66_vss_space",  "rm_86_wavy_waters", "rm_world_map",    "rm_70_sunset",
                                  "rm_23_underwater", "rm_65_tavi_ruins_9"};
    const auto at = std::ranges::find_if(places, [&](const Place& place) {
        return place.number > 0 && place.number == number && std::ranges::find(never, place.room) == std::end(never);
    });
    if (at != std::end(places)) return at->room;
    if (number >= 1000)
        for (const RoomName one : RoomName::all())
            if (number_of_own(one) == number) return one;
    return {};
}
const bool ready = [] {
    later.can_begin = [](double number) { return bool(begins_in(number)); };
    return true;
}();

struct Site {
    int picture, name;  // name: a text number
    Heart heart = Heart::none;
};
constexpr Site sites[] = {{0, 9653},
                          {1, 9654, Heart::red},
                          {2, 9655, Heart::blue},
                          {3, 9656},
                          {4, 9657, Heart::purple},
                          {5, 9658, Heart::yellow},
                          {6, 9659, Heart::green},
                          {7, 9660},
                          {8, 9661, Heart::blue},
                          {10, 9663, Heart::brown},
                          {11, 9664, Heart::brown},
                          {14, 9667},
                          {16, 9669},
                          {17, 9670},
                          {18, 11058},
                          {19, 11062}};
static_assert(all_differ(sites, &Site::picture, &Site::name));
}

const Place& place_of(RoomName room) {
    static constexpr Place nowhere;
    const auto at = std::ranges::find(places, room, &Place::room);
    return at == std::end(places) ? nowhere : *at;
}
int number_of(RoomName room) {
    const Place& place = place_of(room);
    return place.room ? place.number : number_of_own(room);
}

Spot saved_spot(double number, double x, double y) {
    const RoomName at = begins_in(number);
    if (!at || !std::isfinite(x) || !std::isfinite(y)) return {"rm_vivizavaru_main", Game::first_x, Game::first_y};
    const Map& map = map_of(at);
    return {at, std::clamp(x, 0.0, double(map.width)), std::clamp(y, 0.0, double(map.height))};
}

// Draws how many hearts the heroine has in a town.
static void draw_heart(Painter& paint, Heart town, double top) {
    paint.sprite(town_of(town).badge, hearts_of(town), 320, top);
    constexpr int heart = 7806;
    label(paint, heart, std::min(270.0, 295 - label_width(heart)), top + 12);
}
void draw_place(Painter& paint, double top) {
    const Place& place = place_of(room());
    if (place.header < 0) return;
    paint.sprite("location_banner", place.header, 130, top + 2);
    if (place.heart != Heart::none) draw_heart(paint, place.heart, top);
    label(paint, place.name, 145, top + 3);
}
void draw_site(Painter& paint, int picture, double top) {
    const auto at = std::ranges::find(sites, picture, &Site::picture);
    if (at == std::end(sites)) return;
    label(paint, at->name, 145, top + 3);
    if (at->heart != Heart::none) draw_heart(paint, at->heart, top);
}
