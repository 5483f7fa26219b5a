#include "recipes.h"

namespace {
// clang-format off
constexpr Effect effect_rows[] = {
    {-10, "sq25 880 30 d12",
     "snd_cursor snd_cursor_2 snd_alt_cursor snd_move"},
    {-7, "tri 659,988 55 d40",
     "snd_select snd_confirm snd_alt_select snd_menu_activate snd_network_dialogue_next snd_alt_menu_1 "
     "snd_alt_menu_2 snd_skill_select_complete snd_menu_battle snd_network_dialogue_start"},
    {-8, "tri 659,440 55 d35",
     "snd_back snd_switch"},
    {-7, "sq50 175,165 100 d90 l1400",
     "snd_buzzer snd_negative snd_error"},
    {-9, "noi 450 50 d14 l1500 + sin 120>60 60 d25",
     "snd_footstep snd_knock"},
    {-7, "sin 784,1175 70 d55 e25",
     "snd_link snd_bytes snd_get snd_network_busterup"},
    {-7, "tri 523 300 d70 e20",
     "snd_reward2 snd_support_skill snd_bubble"},
    {-6, "sq25 988 110 d30 + tri 494 110 d40",
     "snd_synth1 snd_synth_1 snd_synth_2 snd_synth3 snd_reward"},
    {-6, "tri 523,659,784,1047 90 d110 e25",
     "snd_quenby_item_obtained snd_quenby_shop_get3 snd_power_up_1 snd_power_up_2 snd_network_jingle snd_rps_win"},
    {-5, "tri 523,523,659,784,1047 110 d200 e25 + sq25 262,392 275 d300 l1600 g40",
     "snd_quenby_level_up snd_quenby_skill_obtained snd_quenby_boss_defeat2"},
    {-5, "tri 392,523,659,784,659,784 180 d400 e25 + tri 1047 2380 w1080 d600 v8 e25 + saw 131,196 540 a60 l1200 g50"
     " + saw 262 2380 w1080 a60 d700 l1200 g50 + saw 330 2380 w1080 a60 d700 l1200 g35",
     "snd_quenby_quest_complete"},
    {-6, "sq25 784,1175 60 d60",
     "snd_notice snd_quenby_phantom_sound snd_mission_control_comms"},
    {-9, "sin 1047 60 d15",
     "snd_timer snd_timer_done"},
    {-4, "sin 147 1200 d250 + tri 294,440 200 d250 e30 g50",
     "snd_emphasis_effect snd_banner"},
    {-4, "noi 600>1600 250 a120 d90 l2500 + saw 196>392 700 d200 l1800 g50",
     "snd_anchor_action"},
    {-7, "sin 330>990 600 a80 v40 e35",
     "snd_appear_another snd_alt_appear snd_spawn snd_portal snd_quenby_wormhole_open snd_phase_mode "
     "snd_network_divebeam snd_network_divebeam_2 snd_woop snd_tavi2"},
    {-9, "sin 440,554,659,880 400 a150 e40 v20",
     "snd_appear snd_whitelight snd_ambience_1 snd_ambience_2"},
    {-7, "sin 1047>196 450 d250 v30 e30",
     "snd_comet snd_descend snd_exit snd_flyby"},
    {-7, "sin 523,659,784,988,1175 70 a10 d90 e35",
     "snd_heal snd_heal2"},
    {-3, "noi 900 120 d30 l2500 + sin 180>55 160 d45",
     "snd_hit snd_hurt2 snd_darkshot snd_drop"},
    {-4, "tri 1319 200 d35 + noi 1500 40 d10 l3000",
     "snd_clink snd_shield snd_laser_bounce snd_quenby_laser_gun"},
    {-5, "noi 1000>2200 140 a30 d40 l2500 + saw 660>220 120 d40 l2500 g40",
     "snd_cut snd_lasersword_1 snd_gunsaber_release"},
    {-6, "sq25 1200>220 160 d70 l3200",
     "snd_laser snd_lasershot snd_network_buster snd_synth_laser_1 snd_synth_laser_2"},
    {-5, "saw 220>165 700 a20 l1800 v25",
     "snd_laserbeam snd_laserbeam2"},
    {-2, "noi 500>120 850 d170 l1500 + sin 110>35 600 d160",
     "snd_explosion snd_explosion_2 snd_explosion_3 snd_breach snd_death"},
    {-6, "noi 500>1100 450 a60 d150 l2000",
     "snd_fire"},
    {-6, "noi 1200>400 350 a20 d90 l2000",
     "snd_splash snd_heavy_splash"},
    {-7, "noi 2000 35 d10 l3000 x7",
     "snd_sparks"},
    {-9, "sq12 98 4950 a60 v60 l1800",
     "snd_mad_voltage"},
    {-6, "saw 110>440 1350 a500 l1800 v20 + tri 1175 100 d40 w1380 g80",
     "snd_quenby_charging_end_blip snd_charging2 snd_charge2"},
    {-6, "saw 98>392 2150 a900 l1800 v20",
     "snd_quenby_charging_no_blip"},
    {-6, "sin 262>523 850 a150 v60 d500",
     "snd_photonfield"},
    {-5, "saw 55>73 2900 a400 l700 v40 d1500 + sin 208>156 2900 a900 v60 g40",
     "snd_chaos"},
    {-7, "sq50 110 300 a40 l900 v30",
     "snd_drone snd_drone_alert snd_wacky"},
    {-6, "saw 82>247 900 a200 l1400",
     "snd_activate_new snd_elevator snd_space_ship_floating_1"},
    {-6, "noi 1600>300 1400 a40 d450 l2000",
     "snd_airlock_up"},
    {-7, "sq25 587,440 200 l1600 x2",
     "snd_quenby_warning_alarm"},
    {-6, "saw 98>62 500 a50 v90 l900 + noi 300 450 a60 l900 g50",
     "snd_murk_noise_1 snd_murk_noise_2 snd_monster1 snd_hungry"},
    {-7, "sin 880>1319 90 x2 + sin 1319>988 120 w180",
     "snd_viriv"},
    {-15, "saw 55 8500 l300 + sin 110 8500 v10 g60",
     "snd_engine_ambience snd_electro_drone"},
    {-14, "noi 300>500 8500 l1200",
     "snd_silent_wind"},
};

constexpr Instrument instrument_rows[] = {
    {'b', "saw a6 d500 l700 g30"},               // bass
    {'p', "saw a250 r350 l1500 u9 g12"},         // pad: holds the whole chord
    {'h', "tri a4 d150 r120 e25 g56"},           // harp
    {'g', "sin a4 d300 r250 e35 g48"},           // glass
    {'f', "tri a35 v10 r70 l3500 e25 g29"},      // flute
    {'q', "sq25 a12 d700 v8 r50 l3600 e20 g31"}, // pulse
    {'r', "sq50 a15 d500 v6 r50 l2600 e15 g30"}, // reed
    {'s', "saw a70 v10 r120 l2800 u8 e25 g34"},  // strings
};
constexpr Instrument drum_rows[] = {
    {'K', "sin 130>48 140 d45 g55"},
    {'S', "noi 1800 130 d30 l7000 g32 + sin 190>150 60 d25 g14"},
    {'H', "noi 6500 45 d11 l9000 g13"},
};

constexpr Motif motif_rows[] = {
    {'H', "589a---98---...."},  // the heroine
    {'M', "8---5---9-8-----"},  // the moon
    {'E', "5--65-3-1---...."},  // the enemy
    {'T', "3-5-6-5-3-2-1..."},  // towns
    {'W', "..5-3-2-3-----.."},  // wide land
    {'D', "1.13.4.58--7-5.."},  // duels
    {'N', "8.5.8.a.9.5....."},  // the network
    {'S', "5---4-3-2---1..."},  // sorrow
    {'J', "5.5.6.5.8.7.5..."},  // jolly folk
};

constexpr Pattern
    drift  {"1---------------", "1---2---3---2---", "................", 2},
    stroll {"1-----..5-----..", "..1.3.2...1.3.2.", "K.......S......."},
    waltz  {"1-------....",     "....c-..c-..",     "K...H...H..."},
    hop    {"1---..5-1---..5-", "..c...c...c.c.c.", "K..HS.H.K..HS.HH"},
    march  {"1---5---1---5---", "..c...c...c...c.", "K...S...K..SS..."},
    pulse  {"1.1.1.1.1.1.5.5.", "1-3-2-3-4-3-2-3-", "K...H...S...H..."},
    drive  {"1.11.1.11.11.5.8", "..c..c....c..c..", "K..HS..HK.K.S..H"},
    chase  {"1.8.1.8.1.8.5.8.", "c--...c--...c...", "K.H.S.HKK.H.S.HH"},
    heavy  {"1-----1-5---8---", "c-----..c-----..", "K.....K.S......."},
    grid   {"1...1..1..1.1...", "1324132413241324", "K...H.K...S.H..."};

constexpr Track track_rows[] = {
    {"mus_orbivane",                "D",      "1465", stroll, "fhp", "HM",   5,  68},  // title
    {"mus_the_journey_begins",      "D",      "1435", stroll, "fgp", "HT",   0,  48},  // opening
    {"mus_vivizavaru",              "G",      "1645", stroll, "qh",  "TH",   0,  48},  // red town
    {"mus_le_mondra",               "E dor",  "1474", pulse,  "fhp", "WH",   0,  40},  // barrier
    {"mus_phantom_realm",           "Bm",     "1643", drift,  "gp",  "MS",   0,  32},  // violet void
    {"mus_storage_area",            "C dor",  "1147", stroll, "rh",  "WE",   0,  40},  // stores
    {"mus_far_and_beyond",          "Am",     "1673", drift,  "ghp", "WM",   0,  32},  // caverns
    {"mus_veltrix_space_station",   "F lyd",  "1526", pulse,  "qhp", "TW",   0,  48},  // station
    {"mus_nexus_lab",               "G dor",  "1437", pulse,  "ghp", "NM",  12,  72},  // laboratory
    {"mus_military_base",           "Cm",     "1671", march,  "rh",  "ED",   0,  48},  // headquarters
    {"mus_world_map",               "E",      "1645", pulse,  "fhp", "HW",   8,  40},  // map
    {"mus_oceanus",                 "A",      "1426", waltz,  "fhp", "MW",  18, 120},  // shore
    {"mus_copernicus",              "F#m",    "1637", pulse,  "qgp", "TS",   7,  76},  // purple town
    {"mus_kepler_ranch",            "C",      "1425", hop,    "rh",  "JT",  10,  56},  // yellow ranch
    {"mus_tycho",                   "D dor",  "1417", stroll, "fh",  "TJ",   0,  48},  // green town
    {"mus_silica",                  "Bb",     "1652", hop,    "rhp", "JW",   4,  64},  // brown town
    {"mus_silica_rifts",            "Em",     "1764", march,  "fhp", "WS",   0,  40},  // canyon
    {"mus_wasteland_zone",          "Bm",     "1167", heavy,  "rhp", "SE",   0,  32},  // wasteland
    {"mus_loot_area",               "G mix",  "1741", march,  "qh",  "JD",   0,  48},  // bandits
    {"mus_mondral_snow",            "Ab lyd", "1632", waltz,  "ghp", "MH",   0,  48},  // mountain
    {"mus_magnesia",                "C#m",    "1463", drift,  "sgp", "SM",   0,  32},  // trail
    {"mus_tavi_ruins",              "D phr",  "1276", drift,  "fgp", "ME",   0,  32},  // ruins
    {"mus_your_fate_awaits",        "Em",     "1634", drift,  "sgp", "MH",   5,  56},  // sanctuary
    {"mus_phase_world",             "A lyd",  "1625", pulse,  "fhp", "HJ",   0,  48},  // jet suit
    {"mus_save_the_world",          "D",      "1634", drive,  "shp", "HD",   0,  48},  // last hope
    {"mus_network_adventure",       "C lyd",  "1526", grid,   "qh",  "NJ",   0,  48},  // network 1 2 7
    {"mus_cyberscape",              "A dor",  "1473", grid,   "gh",  "NW",   0,  48},  // network 3-5
    {"mus_network_battle",          "Em",     "1674", drive,  "qh",  "ND",   0,  48},  // network 6
    {"mus_battle_astral_duel",      "Am",     "1673", drive,  "qh",  "DH",   0,  48},  // battle
    {"mus_battle_galactic_rush",    "D dor",  "1437", drive,  "shp", "DH",   0,  48},  // late battle
    {"mus_battle_cosmic_clash",     "Cm",     "1651", chase,  "qhp", "DM",   0,  48},  // boss 1 2
    {"mus_battle_vs_murk_slayer",   "Fm",     "1614", heavy,  "rhp", "ED",   0,  48},  // boss 3 12
    {"mus_battle_vs_rozir",         "Bm",     "1476", chase,  "rh",  "DS",   0,  48},  // boss 4 7
    {"mus_battle_vs_vavor_squad",   "G mix",  "1471", drive,  "qh",  "JD",   0,  48},  // boss 5 13
    {"mus_battle_vs_the_ancients",  "D phr",  "1627", heavy,  "sgp", "ME",  16,  48},  // boss 6 10 14
    {"mus_battle_vs_chaos_saros",   "C har",  "1645", chase,  "shp", "EH",   8,  96},  // boss 8 11
    {"mus_battle_hyperspace_rumble", "Em",    "1647", grid,   "shp", "MD",   0,  48},  // boss 9 15
    {"mus_battle_vs_general_saros", "Cm",     "1641", march,  "shp", "ED",  12,  40},  // general's duel
    {"mus_general_saros",           "C har",  "1645", heavy,  "shp", "ES",   0,  24},  // general
    {"mus_mad_scientist",           "C har",  "1415", waltz,  "rhp", "EJ",   0,  32},  // his plan
    {"mus_murk_slayer",             "Fm",     "1616", heavy,  "rgp", "ES",   0,  24},  // slayer
    {"mus_vavor_squad",             "G mix",  "1427", march,  "qh",  "JH",   3,  40},  // allies
    {"mus_danger_zone",             "E phr",  "1621", march,  "rh",  "ED",   0,  32},  // ambush
    {"mus_outbreak",                "Em",     "1616", march,  "shp", "ES",   1,  24},  // town attacked
    {"mus_code_blue",               "Am",     "1645", pulse,  "shp", "SE",   0,  32},  // alarm
    {"mus_hyper_zone",              "Em",     "1664", grid,   "shp", "ME",   0,  32},  // boss nears
    {"mus_revelation",              "Am",     "1637", drift,  "sgp", "SM",   0,  24},  // truth told
    {"mus_latent_tavi",             "D lyd",  "1532", drift,  "ghp", "MH",   0,  24},  // force wakes
    {"mus_heartfelt_calm",          "D",      "1425", waltz,  "ghp", "HS",   0,  48},  // evening
    {"mus_seize_the_future",        "D mix",  "1471", march,  "fhp", "HT",   0,  40},  // setting out
    {"mus_synthtronic",             "F dor",  "1474", grid,   "qhp", "JN",   0,  48},  // fashion show
    {"mus_warriors_triumph",        "G",      "1451", march,  "qhp", "HJ",   1,  28},  // victory
    {"mus_game_over",               "Dm",     "1651", drift,  "gp",  "H",    0,   4},  // once: 9 s
    {"mus_dive_in",                 "C lyd",  "1211", grid,   "qh",  "N",    0,   4},  // once: 5.5 s
    {"mus_slow_stride",             "D",      "1456", stroll, "fhp", "H",    0,   6},  // once: 12 s
    {"mus_credits",                 "D",      "1645", stroll, "fhp", "HM",   0,  88},  // once: 217 s
};
// clang-format on
}

const std::span<const Effect> effects = effect_rows;
const std::span<const Instrument> instruments = instrument_rows, drums = drum_rows;
const std::span<const Motif> motifs = motif_rows;
const std::span<const Track> tracks = track_rows;
