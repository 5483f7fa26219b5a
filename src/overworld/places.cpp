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
// clang-format off
// The values of each: banner, header, heart, name. Usually the name is the one on the banner.
constexpr Area nowhere,
    vivizavaru{0, 1, Heart::red},       barrier{0, 1, Heart::red, 9805},     station{1, 2, Heart::blue},
    phantom_realm{2, 0},                oceanus{3, 3},                       copernicus{4, 4, Heart::purple},
    kepler{5, 5, Heart::yellow},        tycho{6, 6, Heart::green},           magnesia{7, 7},
    wasteland{8, 8, Heart::blue},       headquarters{9, 9, Heart::blue},     silica_rifts{10, 10, Heart::brown},
    silica{11, 11, Heart::brown},       ruins{12, 12},                       sealed_chamber{12, 12, Heart::none, 11064},
    mines{13, 13},                      piton{14, 14},                       secret_lab{15, 15},
    hollow{16, 0, Heart::none, 9653},   bandit_ship{17, 16},                 loot_area{18, 17},
    cove{19, 18},                       trail{20, 19};
// clang-format on
constexpr Area without_banner(Area area) {
    area.banner = -1;
    return area;
}
constexpr Area without_heart(Area area) {
    area.heart = Heart::none;
    return area;
}

// The values of each row: area, room, number, log_name, indoor, area_banner.
constexpr bool indoor = true, outdoor = false;
constexpr Place places[] = {
    {vivizavaru, "rm_vivizavaru_main", 3, "Vivizavaru"},
    {barrier, "rm_4_barrier_facility", 4, "BarrierFacility"},
    {without_banner(vivizavaru), "rm_5_vivizavaru_indoor", 5, "Vivizavaru Indoor"},
    {without_banner(vivizavaru), "rm_6_storage_area", 6, "Storage Area"},
    {vivizavaru, "rm_7_caverns1", 7, "Caverns"},
    {vivizavaru, "rm_8_caverns2", 8, "Caverns 2"},
    {without_banner(barrier), "rm_9_cargohold", 9, "Cargohold"},
    {phantom_realm, "rm_10_phantom_realm_1", 10, "PhantomRealm"},
    {phantom_realm, "rm_11_phantom_realm_2", 11, "PhantomRealm2"},
    {nowhere, "rm_12_network_1", 12, "Network Area 1"},
    {station, "rm_13_vss_east_dock", 13, "vss_outdoor_east"},
    {station, "rm_14_vss_west_dock", 14, "vss_outdoor_west"},
    {station, "rm_15_vss_floor_1", 15, "vss_floor_1"},
    {station, "rm_16_vss_floor_2", 16, "vss_floor_2", indoor},
    {station, "rm_17_vss_floor_3_main", 17, "vss_floor_3"},
    {station, "rm_18_vss_nexus_lab", 18, "Nexus Lab", indoor},
    {station, "rm_19_vss_mission_control", 19, "Mission Control", indoor},
    {station, "rm_20_vss_floor_3_corridors", 20, "vss_corridors", indoor},
    {station, "rm_21_vss_floor_3_rooms", 21, "vss_rooms"},
    {oceanus, "rm_22_oceanus", 22, "Oceanus"},
    {nowhere, "rm_world_map", 22, "World Map"},
    {nowhere, "rm_23_underwater", 23, "Oceanus"},
    {copernicus, "rm_24_copernicus", 24, "Copernicus"},
    {nowhere, "rm_25_network_2", 25, "Network Area 2"},
    {without_banner(copernicus), "rm_26_cafe_copernicus", 26, "Cafe Copernicus", indoor, copernicus.banner},
    {loot_area, "rm_27_loot_area_1", 27, "Loot Area 1"},
    {bandit_ship, "rm_28_bandit_ship_1", 28, "Bandit Ship 1"},
    {loot_area, "rm_29_loot_area_2", 29, "Loot Area 2"},
    {loot_area, "rm_30_loot_area_3", 30, "Loot Area 3"},
    {kepler, "rm_31_kepler_ranch", 31, "Kepler Ranch"},
    {tycho, "rm_32_tycho", 32, "Tycho"},
    {without_heart(silica_rifts), "rm_33_magnesia", 33, "Magnesia"},
    {wasteland, "rm_34_wasteland_zone_1", 34, "Wasteland Zone 1"},
    {headquarters, "rm_35_veltrix_hq_1", 35, "Veltrix HQ 1"},
    {headquarters, "rm_36_veltrix_hq_2", 36, "Veltrix HQ 2"},
    {headquarters, "rm_37_veltrix_hq_3", 37, "Veltrix HQ 3"},
    {headquarters, "rm_38_sewer", 38, "Sewer"},
    {headquarters, "rm_39_prison", 39, "Prison"},
    {wasteland, "rm_40_wasteland_zone_2", 40, "Wasteland Zone 2"},
    {silica_rifts, "rm_41_silica_rifts", 41, "Silica Rifts"},
    {nowhere, "rm_42_network_3", 42, "Network Area 3"},
    {silica, "rm_44_silica", 44, "Silica"},
    {nowhere, "rm_45_sky_battle", 45, "Sky Battle"},
    {silica_rifts, "rm_46_cave_1", 46, "Cave 1"},
    {nowhere, "rm_47_network_4", 47, "Network Area 4"},
    {oceanus, "rm_48_oceanus_2", 48, "Oceanus 2"},
    {phantom_realm, "rm_49_phantom_realm_3", 49, "PhantomRealm3", outdoor, -1},
    {phantom_realm, "rm_50_phantom_realm_4", 50, "PhantomRealm4", outdoor, -1},
    {nowhere, "rm_51_network_5", 51, "Network Area 5"},
    {nowhere, "rm_52_network_6", 52, "Network Area 6"},
    {nowhere, "rm_53_network_7", 53, "Network Area 7"},
    {ruins, "rm_54_tavi_ruins_1", 54, "Tavi Ruins 1"},
    {ruins, "rm_55_tavi_ruins_2", 55, "Tavi Ruins 2"},
    {ruins, "rm_56_tavi_ruins_3", 56, "Tavi Ruins 3"},
    {ruins, "rm_57_tavi_ruins_4", 57, "Tavi Ruins 4"},
    {ruins, "rm_58_tavi_ruins_5", 58, "Tavi Ruins 5"},
    {ruins, "rm_59_tavi_ruins_6", 59, "Tavi Ruins 6"},
    {ruins, "rm_60_tavi_ruins_7", 60, "Tavi Ruins 7"},
    {ruins, "rm_61_tavi_ruins_8", 61, "Tavi Ruins 8"},
    {piton, "rm_62_mt_piton", 62, "Mt. Piton"},
    {without_heart(headquarters), "rm_63_saros_room", 63, "Saros Room"},
    {secret_lab, "rm_64_secret_lab", 64, "Secret Lab"},
    {nowhere, "rm_65_tavi_ruins_9", 65, "Tavi Ruins 8"},
    {nowhere, "rm_66_vss_space", 66, "vss_space"},
    {phantom_realm, "rm_67_sanctuary_1", 67, "Sanctuary 1"},
    {phantom_realm, "rm_68_sanctuary_2", 68, "Sanctuary 2"},
    {phantom_realm, "rm_69_sanctuary_3", 69, "Sanctuary 3"},
    {wasteland, "rm_70_sunset", 70, "Final Battlefield", outdoor, headquarters.banner},
    {nowhere, "rm_71_vss_mission_control_cutscene", 0, "", indoor},
    {loot_area, "rm_72_loot_area_4", 72, "Loot Area 4"},
    {loot_area, "rm_73_loot_area_5", 73, "Loot Area 5"},
    {loot_area, "rm_74_loot_area_6", 74, "Loot Area 6"},
    {loot_area, "rm_75_loot_area_7", 75, "Loot Area 7"},
    {copernicus, "rm_76_copernicus_indoor", 76, "Copernicus Indoor", indoor},
    {tycho, "rm_77_tycho_indoor", 77, "Tycho Indoor"},
    {kepler, "rm_78_kepler_indoor", 78, "Kepler Indoor", indoor},
    {silica, "rm_79_silica_indoor", 79, "Silica Indoor", indoor},
    {headquarters, "rm_80_secret_sewer", 80, "Secret Sewer"},
    {mines, "rm_81_silica_mines_1", 81, "Silica Mines 1", indoor},
    {mines, "rm_82_silica_mines_2", 82, "Silica Mines 2"},
    {bandit_ship, "rm_83_bandit_ship_2", 83, "Bandit Ship 2"},
    {hollow, "rm_84_the_hollow", 84, "The Hollow", outdoor, vivizavaru.banner},
    {cove, "rm_85_summers_cove", 85, "Summer's Cove"},
    {nowhere, "rm_86_wavy_waters", 86, "Wavy Waters"},
    {trail, "rm_87_forsaken_trail_1", 87, "Forsaken Trail 1"},
    {trail, "rm_88_forsaken_trail_2", 88, "Forsaken Trail 2"},
    {magnesia, "rm_89_forsaken_trail_3", 89, "Forsaken Trail 3"},
    {without_heart(tycho), "rm_90_energ_corp_1", 90, "Ener-G Corp 1", indoor},
    {without_heart(tycho), "rm_91_energ_corp_2", 91, "Ener-G Corp 2"},
    {without_heart(tycho), "rm_92_energ_corp_3", 92, "Ener-G Corp 3"},
    {sealed_chamber, "rm_93_sealed_chamber", 93, "Sealed Chamber"},
    {{.banner = hollow.banner}, "titlescreen", 0, "", outdoor, vivizavaru.banner},
    {nowhere, "rm_splash"},
    {nowhere, "rm_start_transition"},
    {nowhere, "rm_game_over"},
    {nowhere, "rm_game_reset"},
};
static_assert(all_differ(places, &Place::room));
// Rooms that somebody adds to the game have no row above. Their number follows from their name.
int number_of_own(RoomName room) { return 1000 + static_cast<int>(room.hash % 999'000'000); }

// The room with this number, if a saved game can continue there; else none. No door leads out of rooms that are only
// for a scene or a minigame. All but one of them are in no area.
RoomName begins_in(double number) {
    const auto at = std::ranges::find_if(places, [&](const Place& place) {
        return place.number == number && place.header >= 0 && place.room != "rm_70_sunset";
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

// Where one can land.
constexpr Area sites[] = {hollow,    vivizavaru,   station, oceanus, copernicus,  kepler,    tycho, magnesia,
                          wasteland, silica_rifts, silica,  piton,   bandit_ship, loot_area, cove,  trail};
static_assert(all_differ(sites, &Area::header, &Area::name));
}

const Place& place_of(RoomName room) {
    static constexpr Place unknown;
    const auto at = std::ranges::find(places, room, &Place::room);
    return at == std::end(places) ? unknown : *at;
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
void draw_site(Painter& paint, int header, double top) {
    const auto at = std::ranges::find(sites, header, &Area::header);
    if (at == std::end(sites)) return;
    label(paint, at->name, 145, top + 3);
    if (at->heart != Heart::none) draw_heart(paint, at->heart, top);
}
