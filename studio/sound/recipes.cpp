#include "recipes.h"

namespace {
// clang-format off
// Columns: loudness in dB, recipe, the sounds made from it. Each sound is a semitone lower than the one before it; a
// number before a name makes that sound so many semitones lower than the recipe instead.
constexpr Effect effect_rows[] = {
    {-10, "sq25 880 30 d12",
     "snd_cursor snd_cursor_2 snd_move"},
    {-11, "tri 523 28 a3 d10 l2200",  // while a text appears letter by letter
     "snd_alt_cursor"},
    {-7, "tri 587,880 55 d40",
     "snd_select 0 snd_alt_select 0 snd_menu_activate 0 snd_network_dialogue_start 0 snd_network_dialogue_next "
     "2 snd_confirm 5 snd_alt_menu_1 5 snd_alt_menu_2 7 snd_menu_battle 7 snd_skill_select_complete"},
    {-7, "tri 659,440 55 d35",
     "snd_back 7 snd_switch"},
    {-7, "sq50 175,165 100 d90 l1400",
     "snd_buzzer snd_negative snd_error"},
    {-9, "noi 450 50 d14 l1500 + sin 120>60 60 d25",
     "snd_knock"},
    {-11, "noi 900 40 d11 l3500 + sin 190>110 45 d14 g50",
     "snd_footstep"},
    {-7, "sin 784,1175 70 d55 e25",
     "snd_link 5 snd_bytes 7 snd_get 5 snd_network_busterup"},
    {-4, "tri 494 300 d70 e20",
     "snd_support_skill 2 snd_bubble 2 snd_reward2"},
    {-3, "sq25 988 110 d30 + tri 494 110 d40",
     "snd_synth1 2 snd_synth_1 2 snd_synth3 snd_synth_2 snd_reward"},
    {-3, "tri 523,659,784,1047 90 d110 e25",
     "snd_quenby_item_obtained snd_quenby_shop_get3 5 snd_power_up_1 5 snd_power_up_2 5 snd_network_jingle "
     "7 snd_rps_win"},
    {-2, "tri 523,523,659,784,1047 110 d200 e25 + sq25 262,392 275 d300 l1600 g40",
     "snd_quenby_skill_obtained 5 snd_quenby_boss_defeat2"},
    {-2, "tri 392,523,587 90 d160 e25 + tri 659 600 w270 d260 e25 + tri 523 600 w270 d260 g45",
     "snd_quenby_level_up"},
    {-2, "tri 392,523,587 180 d400 e25 + tri 659 540 w540 d400 e25 + tri 587 180 w1080 d400 e25"
     " + tri 784 2200 w1260 d600 v8 e25 + saw 131,196 540 a60 l1200 g50"
     " + saw 262 2380 w1080 a60 d700 l1200 g50 + saw 330 2380 w1080 a60 d700 l1200 g35",
     "snd_quenby_quest_complete"},
    {-6, "sq25 784,1175 60 d60",
     "snd_notice 5 snd_quenby_phantom_sound 5 snd_mission_control_comms"},
    {-9, "sin 1047 60 d15",
     "snd_timer snd_timer_done"},
    {-4, "sin 147 1200 d250 + tri 294,440 200 d250 e30 g50",
     "snd_emphasis_effect 3 snd_banner"},
    {-4, "noi 600>1600 250 a120 d90 l2500 + saw 196>392 700 d200 l1800 g50",
     "snd_anchor_action"},
    {-7, "sin 330>990 600 a80 v40 e35",
     "snd_appear_another snd_alt_appear snd_spawn snd_portal snd_quenby_wormhole_open snd_phase_mode "
     "snd_network_divebeam snd_network_divebeam_2 snd_woop snd_tavi2"},
    {-9, "sin 440,554,659,880 250 a90 r400 e40 v20",
     "2 snd_appear 2 snd_whitelight 0 snd_ambience_1 0 snd_ambience_2"},
    {-7, "sin 1047>196 450 d250 v30 e30",
     "snd_comet snd_descend snd_exit snd_flyby"},
    {-7, "sin 523,659,784,988,1175 70 a10 d90 e35",
     "snd_heal 0 snd_heal2"},
    {-3, "noi 900 120 d30 l2500 + sin 180>55 160 d45",
     "snd_hit snd_hurt2 snd_drop"},
    {-3, "noi 3500 30 d7 l9000 g80 + noi 1000 110 d26 l4000 + sin 190>65 130 d38 g80",  // a blow
     "snd_darkshot"},
    {-4, "tri 1319 200 d35 + noi 1500 40 d10 l3000",
     "snd_laser_bounce 4 snd_quenby_laser_gun"},
    {-3, "tri 1568 230 d65 l8000 + sin 3951 160 d40 l9000 g45 + noi 5000 15 d5 l9000 g70",  // a block
     "snd_clink"},
    {-7, "sin 392>784 130 a8 d70 + noi 2500 60 a10 d18 l8000 g30",
     "snd_shield"},
    {-5, "noi 1000>2200 140 a30 d40 l2500 + saw 660>220 120 d40 l2500 g40",
     "snd_gunsaber_release"},
    {-5, "noi 2200>1100 120 a10 d30 l6000 + sin 1568>784 90 d25 g25",
     "snd_cut"},
    {-6, "saw 165>294 170 a15 d80 l3200 + noi 2500 60 a5 d15 l8000 g40",
     "snd_lasersword_1"},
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
     "snd_quenby_charging_end_blip 2 snd_charge2 5 snd_charging2"},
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
    {-4, "sq25 587,440 200 l1600 x2",
     "snd_quenby_warning_alarm"},
    {-6, "saw 98>62 500 a50 v90 l900 + noi 300 450 a60 l900 g50",
     "snd_murk_noise_1 snd_murk_noise_2 snd_monster1 snd_hungry"},
    {-7, "tri 784,880 55 d60 + tri 1047 220 w110 d130 v12",
     "snd_viriv"},
    {-20, "saw 55 8500 l300 + sin 110 8500 v10 g60",
     "snd_engine_ambience snd_electro_drone"},
    {-14, "noi 300>500,500>300 4250 a100 r400 l1200",
     "snd_silent_wind"},
};

// Columns: letter, recipe, how much echo it has (0 to 1), whether it sounds like two players.
constexpr Instrument instrument_rows[] = {
    {'b', "tri a4 d260 l2400 g60 + saw a3 d180 b4200 g40", 0},  // bass
    {'p', "saw a250 r350 l2600 u9", 0.25, true},  // pad
    {'h', "saw a2 d190 r170 b9000 g62 + sin o12 a2 d60 r60 l9000 g30 + noi a1 d5 r5 l9000 g6", 0.25},  // harp
    {'g', "sin a3 d420 r350 l8000 g80 + sin o24 a1 d90 r90 l9000 g22", 0.4},  // glass
    {'f', "saw a45 v14 r90 l3400 g25 + tri a30 d700 v14 r90 l7000 g80 + noi a25 d120 r60 l9000 g8", 0.25},  // flute
    {'q', "sq25 a8 d420 v9 r60 b13000 u6", 0.2},  // pulse
    {'r', "sq50 a14 d420 v8 r70 b9500 g80 + saw a20 d350 v8 r70 l6000 g20", 0.25},  // reed
    {'s', "saw a45 d700 v10 r120 b10500 u12", 0.25, true},  // strings
    {'c', "saw a35 d900 v8 r110 b7000 u8 g70 + tri a20 d900 v8 r110 l4000 g40", 0.25, true},  // cello
    {'e', "sin a3 d380 r160 l7000 g80 + sin o12 a2 d140 r90 g25", 0.25, true},  // keys
    {'k', "saw a2 d110 r80 b13000 g60 + tri o12 a2 d40 r50 l9000 g35", 0.2},  // pluck
};
// The fifth value is the drum's place, from -1, the right ear, to 1, the left ear. A drum without it is in the middle.
constexpr Instrument drum_rows[] = {
    {'K', "sin 130>48 140 d45 g40", 0.08},  // kick drum
    {'S', "noi 2400 150 d36 l12000 g28 + sin 190>150 60 d25 g14", 0.08},  // snare drum
    {'H', "noi 9500 45 d13 l14000 g17", 0.08, false, 0.35},  // hi-hat
    {'R', "tri 1650 30 d8 l7000 g15 + noi 2600 20 d6 l7000 g15", 0.08, false, -0.3},  // the snare drum's rim
    {'T', "sin 210>130 200 d60 g38", 0.08, false, -0.4},  // high tom
    {'U', "sin 140>85 240 d70 g42", 0.08, false, 0.4},  // low tom
    {'C', "noi 8000 1100 d240 l14000 g18", 0.08, false, -0.25},  // cymbal
};
// clang-format on
}

const std::span<const Effect> effects = effect_rows;
const std::span<const Instrument> instruments = instrument_rows, drums = drum_rows;
