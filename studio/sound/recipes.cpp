#include "recipes.h"

namespace {
// clang-format off
// Columns: loudness in dB, recipe, the sounds made from it. Each sound is a semitone lower than the one before it; a
// number before a name makes that sound so many semitones lower than the recipe instead.
constexpr Effect effect_rows[] = {
    {-10, "sq25 880 30 a1 d12 l5000 + noi 4500 5 a0 d2 l9000 g25",
     "snd_cursor snd_cursor_2 snd_move"},
    {-11, "tri 523 28 a2 d10 l2800 + noi 2800 6 a0 d3 l7000 g45",  // while a text appears letter by letter
     "snd_alt_cursor"},
    // While somebody speaks: vowels, murmured by a woman and by a man.
    {-17, "ah 232>215 34 a7 r26 l4500", "snd_murmur_ah"},
    {-17, "eh 232>215 34 a7 r26 l4500", "snd_murmur_eh"},
    {-15, "ee 232>215 34 a7 r26 l4500", "snd_murmur_ee"},
    {-15, "oh 232>215 34 a7 r26 l4500", "snd_murmur_oh"},
    {-13, "oo 232>215 34 a7 r26 l4500", "snd_murmur_oo"},
    {-17, "ah 150>139 34 a7 r26 l4500", "snd_murmur_low_ah"},
    {-17, "eh 150>139 34 a7 r26 l4500", "snd_murmur_low_eh"},
    {-15, "ee 150>139 34 a7 r26 l4500", "snd_murmur_low_ee"},
    {-15, "oh 150>139 34 a7 r26 l4500", "snd_murmur_low_oh"},
    {-13, "oo 150>139 34 a7 r26 l4500", "snd_murmur_low_oo"},
    {-7, "tri 587,880 55 a1 d40 l6000 + sin 587,880 55 o24 a1 d13 l9000 g22",
     "snd_select 0 snd_menu_activate 2 snd_confirm 5 snd_alt_menu_1 5 snd_alt_menu_2 7 snd_menu_battle "
     "7 snd_skill_select_complete"},
    {-7, "tri 587,880 55 a2 d40 + sin 587,880 55 o24 a1 d10 l9000 g8",  // softer, as every page of a talk has it
     "snd_alt_select 0 snd_network_dialogue_start 0 snd_network_dialogue_next"},
    {-7, "tri 659,440 55 a1 d35 l6000 + sin 659,440 55 o24 a1 d11 l9000 g20",
     "snd_back"},
    {-7, "noi 2600 16 a0 d5 l9000 g120 + tri 330>247 45 d14"  // clicks, and locks in place
     " + noi 1500 22 w55 a0 d7 l7000 + tri 247>165 55 w55 d18",
     "snd_switch"},
    {-8, "sq50 175,165 100 a2 d90 l2400",
     "snd_buzzer snd_negative snd_error"},
    {-8, "noi 2800 9 a0 d3 l9000 g130 + tri 760>680 40 a0 d9 l6000 g70 + noi 450 50 a1 d14 l1500 + sin 120>60 60 d25",
     "snd_knock"},
    {-11, "noi 3400 7 a0 d3 l8000 g55 + noi 1100 40 a2 d11 l3500 + sin 190>110 45 a1 d14 g50",
     "snd_footstep"},
    {-7, "sin 784,1175 70 a1 d55 e25 + sin 784,1175 70 o24 a1 d18 l9000 e25 g20",
     "snd_link 5 snd_bytes 5 snd_network_busterup"},
    {-8, "noi 700>3200 170 a70 d45 l7000 + sin 247>988 150 a10 d70 e25 g80",  // leaps, or seizes somebody
     "snd_get"},
    {-5.5, "comb 494 300 a1 d150 r260 b8000 e20 + comb 988 200 a1 d80 r200 b9000 e20 g34"  // a small chime
     " + tri 494 120 a1 d40 l5000 g30 + noi 5200 6 a0 d2 l11000 g14",
     "snd_support_skill 2 snd_reward2"},
    {-6, "sin 392>1175 70 a6 d40 + sin 523>1397 55 w110 a6 d35 g70 + sin 330>988 65 w220 a6 d40 g50"
     " + noi 3000 9 w62 a0 d3 l9000 g28 + noi 3600 9 w158 a0 d3 l9000 g24 + noi 2700 9 w277 a0 d3 l9000 g20",
     "snd_bubble"},
    {-3, "sq25 988 110 a1 d30 l7000 + tri 494 110 a1 d40",
     "snd_synth1 2 snd_synth_1 2 snd_synth3 snd_synth_2 snd_reward"},
    {-3, "str38 523,659,784,1047 90 d260 r160 b7000 e25 + sin 523,659,784,1047 90 o24 a1 d45 r60 l9000 g12",
     "snd_quenby_item_obtained snd_quenby_shop_get3 5 snd_power_up_1 5 snd_power_up_2 5 snd_network_jingle "
     "7 snd_rps_win"},
    {-2, "str38 523,523,659,784,1047 110 d320 r160 b7000 e25 + bow 262,392 275 a30 n3 u8 l6000 g50",
     "snd_quenby_skill_obtained"},
    {-2, "str38 392,523,587 90 d300 r160 b7000 e25 + str38 659 600 w270 d300 b7000 e25 + str38 523 600 w270 d300 b7000 g45",
     "snd_quenby_level_up"},
    {-2, "str38 392,523,587 180 d500 r200 b7000 e25 + str38 659 540 w540 d500 r200 b7000 e25"
     " + str38 587 180 w1080 d500 r200 b7000 e25 + str38 784 2200 w1260 d700 b7000 e25"
     " + bow 131,196 540 a60 n3 u8 r120 l5000 g22 + bow 262 2300 w1080 a60 n3 u8 r200 l5000 g22"
     " + bow 330 2300 w1080 a60 n3 u8 r200 l5000 g16",
     "snd_quenby_quest_complete"},
    {-6, "barrel 784 60 a1 d45 r60 b9000 + barrel 1175 110 w60 a1 d60 r70 b9000 + sq25 784,1175 55 a1 d24 l6500 g22"
     " + noi 4200 6 a0 d2 l10000 g40",
     "snd_notice 5 snd_mission_control_comms"},
    {-7, "sin 1175,880,1175 130 a25 d150 v60 e45 + tri 294 390 a60 d180 v40 g45"
     " + sin 1175,880,1175 130 o19 a8 d60 l9000 e45 g14",
     "snd_quenby_phantom_sound"},
    {-7, "noi 2600 9 a0 d3 l9000 g110 + tri 1047 60 a1 d16 + tri 523 45 a1 d12 g50"  // a clock ticks
     " + sin 3400 25 a0 d6 l9000 g20",
     "snd_timer snd_timer_done"},
    {-4, "noi 2600 14 a0 d6 l9000 g45 + sin 147 1200 a2 d250 + tri 294,440 200 a1 d250 e30 g50"  // a gong
     " + noi 5200 900 a4 d130 l11000 g9",
     "snd_emphasis_effect 3 snd_banner"},
    {-9, "noi 600>2200 250 a120 d90 l7000 + saw 196>392 700 d200 l3000 g50",
     "snd_anchor_action"},
    {-9, "sin 330>990 600 a80 v40 e35 + sin 330>990 600 o19 a80 v40 l9000 e35 g16"  // something gleams
     " + sin 2637,3951,3136,4699 35 a2 d30 l11000 x5 j70 g20",
     "snd_appear_another snd_alt_appear 3 snd_portal 5 snd_phase_mode snd_network_divebeam snd_network_divebeam_2 "
     "snd_woop snd_tavi2"},
    {-9.5, "noi 250>2600 330 a280 r90 l7000 g70 + sin 98>294 340 a260 r60 g60"  // a hole is torn into the air, and hums
     " + noi 5200 14 w330 a0 d5 l14000 g60 + sin 147>98 700 w330 a2 d230 v30 + sin 220>147 700 w330 a2 d200 v45 g50"
     " + noi 2400>500 600 w330 a2 d130 l6000 g45 + sin 1976>1319,1760>1175 90 w350 a10 d60 x3 j40 g14",
     "snd_quenby_wormhole_open"},
    {-8, "sin 196>587 130 a3 d90 v60 e22 + saw 98>294 130 a3 d45 l2600 e22 g40 + noi 900>3600 110 a15 d40 l9000 g30"
     " + metal 1175 160 a1 d40 r80 l9000 e22 g9",  // leaps up, as from a spring
     "snd_spawn"},
    {-9, "sin 440,554,659,880 250 a90 r400 e40 v20 + sin 440,554,659,880 250 o24 a90 r300 l9000 e40 v20 g12"
     " + sin 2637,3322,3951,5274 45 w150 a2 d40 l11000 x6 j90 g12",
     "2 snd_appear 2 snd_whitelight 0 snd_ambience_1 0 snd_ambience_2"},
    {-8.5, "sin 1047>196 450 a2 d250 v30 e30 + noi 5000>900 500 a30 d130 l9000 e30 g18",  // flies past
     "snd_comet snd_descend snd_exit snd_flyby"},
    {-7, "sin 523,659,784,988,1175 70 a10 d90 e35 + sin 523,659,784,988,1175 70 o24 a2 d30 l9000 e35 g18",
     "snd_heal 0 snd_heal2"},
    {-2.5, "noi 4200 12 a0 d4 l11000 g90 + noi 1700 120 a0 d20 l7000 + sin 190>55 160 a1 d40 g70",
     "snd_hit snd_hurt2"},
    {-3, "noi 3600 12 a0 d5 l12000 g150 + noi 800 120 a0 d30 l4000 + sin 160>49 160 a1 d42 g80",  // falls to the ground
     "snd_drop"},
    {-5, "noi 5200 12 a0 d5 l15000 g120 + noi 2300 90 a0 d20 l9000 g110 + noi 900 150 a1 d36 g110"  // a blow
     " + sin 200>62 150 a1 d42 g75",
     "snd_darkshot"},
    // The same blow when it costs much, and most.
    {-2.5, "snd_darkshot + sin 150>46 330 a1 d90 + noi 700>170 300 a2 d65 l2200 g70",
     "snd_darkshot_2"},
    {-2, "snd_darkshot + sin 125>32 850 a2 d210 + saw 125>40 420 a2 d90 l800 g40 + noi 700>100 800 a2 d170 l1600 g80"
     " + noi 2400 45 w80 a0 d9 l8000 x7 j55 g12",
     "snd_darkshot_3"},
    {-3.5, "noi 5000 7 a0 d2 l13000 g60 + noi 1500 40 a0 d10 + tri 1319 200 a1 d35 l8000"
     " + sin 3640 120 a0 d18 l9000 g25",
     "snd_laser_bounce 4 snd_quenby_laser_gun"},
    {-5, "noi 5200 10 a0 d4 l14000 g110 + noi 1400 50 a0 d12 l6000 g70 + tri 1568 230 a1 d60 l8000 g70"
     " + sin 784 140 a1 d34 g40 + sin 2446 200 a0 d45 l9000 g40 + sin 4322 170 a0 d30 l12000 g32",  // a block: metal
     "snd_clink"},
    {-7, "noi 4200 10 a0 d4 l11000 g60 + noi 2500 60 a6 d18 l8000 g35 + sin 392>784 130 a3 d70"
     " + sin 392>784 130 o19 a2 d30 l9000 g22",
     "snd_shield"},
    {-7.5, "noi 5600 10 a0 d4 l14000 g60 + noi 1000>3600 140 a25 d45 l8000 + saw 660>220 120 d40 l6500 g40"
     " + metal 1480 150 a8 d60 r50 l13000 g28",  // a blade slides out
     "snd_gunsaber_release"},
    {-6, "noi 6400 11 a0 d5 l15000 g130 + noi 5600>1300 110 a2 d24 l11000 g80 + noi 1000>420 120 a2 d32 l3200 g70"
     " + metal 2093 150 a0 d55 r50 l14000 g55 + sin 330>110 80 a1 d24 g45",  // a blade
     "snd_cut"},
    {-6.5, "noi 5200 12 a0 d5 l15000 g125 + noi 3200 110 a4 d28 l9000 g45 + saw 165>294 170 a8 d80 l6500",
     "snd_lasersword_1"},
    {-6, "noi 6000 9 a0 d3 l14000 g100 + saw 2800>190 120 a0 d34 l9000 + sin 1150>80 150 a1 d46 g80"
     " + noi 3000>600 150 a1 d30 l7000 g30 + metal 1480 150 a0 d36 r30 l9000 g10",
     "snd_laser snd_lasershot 3 snd_synth_laser_1"},
    // Softer, as one shoots without end.
    {-6, "noi 4200 7 a0 d2 l9000 g35 + tri 1760>247 100 a1 d28 l7000 + sin 620>98 130 a1 d42 g60",
     "snd_network_buster"},
    {-5, "noi 5200 10 a0 d4 l15000 g110 + noi 3600>500 130 a1 d30 l9000 g90"  // a great blow
     " + saw 740>82 170 a1 d60 l6000 + sin 160>50 170 a1 d55",
     "snd_synth_laser_2"},
    {-7, "noi 5000 12 a0 d5 l13000 g60 + saw 220>165 700 a12 l4500 v25 + noi 4200 700 a12 d500 l9000 g12",
     "snd_laserbeam snd_laserbeam2"},
    {-4, "noi 4200 45 a0 d10 l14000 g75 + noi 2400>400 500 a0 d70 l7000 g75 + noi 500>120 850 a2 d170 l2000"
     " + sin 110>35 600 a2 d160"  // then falls what it has torn up
     " + noi 2900 45 w110 a0 d8 l9000 x6 j45 g20 + noi 2300 60 w380 a0 d9 l9000 x6 j60 g9",
     "snd_explosion snd_explosion_2 snd_explosion_3 snd_breach snd_death 5 snd_quenby_boss_defeat2"},
    // A boss bursts, burns, and bursts once more.
    {-3, "snd_death + sin 95>28 700 a2 d220 + noi 900>200 300 w170 a2 d80 l3000 g45"
     " + noi 800>160 300 w430 a2 d90 l2600 g50 + noi 2400>300 700 w670 a0 d100 l6000 g75"
     " + sin 100>26 1600 w670 a2 d400 g120 + saw 100>34 500 w670 a2 d110 l700 g40"
     " + noi 380>70 1600 w670 a3 d430 l1100 g90 + noi 2600 60 w900 a0 d10 l8000 x10 j90 g10",
     "snd_boss_falls"},
    {-8.5, "noi 500>1100 450 a60 d150 + noi 3000 30 a0 d7 l9000 x13 j60 g80",  // crackles
     "snd_fire"},
    {-7.5, "noi 3200>900 300 a2 d40 l9000 g55 + noi 1200>400 350 a10 d90 l3500"
     " + sin 900>1900,1300>2300,700>1500 35 w110 a2 d12 x2 j35 g45",  // drops
     "snd_splash"},
    {-7, "noi 3600 12 a0 d4 l11000 g80 + noi 2600>500 320 a3 d60 l8000 g70 + noi 1000>200 380 a6 d110 l2600"
     " + sin 130>42 300 a2 d85 g80 + noi 2400 60 a2 d18 w170 l7000 x3 j60 g16"  // a mass of it, which falls back
     " + sin 700>1500,1100>1900,560>1250 35 w130 a2 d12 x2 j45 g30",
     "snd_heavy_splash"},
    {-8, "noi 4200 12 a0 d5 l12000 g120 + noi 3400 16 a0 d7 l10000 x15 j25 + noi 1700 43 a0 d11 l5000 x6 j20"
     " + sq12 110 270 a2 l3000 g22",
     "snd_sparks"},
    {-11, "sq12 98 4950 a60 v60 + noi 3600 60 a0 d12 l10000 x80 j120 g60",
     "snd_mad_voltage"},
    {-8.5, "saw 82>330 1350 a400 u16 l2600 g75 + saw 165>660 1350 a1000 u12 l5000 g28"  // crackles, climbs, is ready
     " + noi 700>7000 1350 a1150 l12000 g20 + noi 4400 14 a0 d5 l13000 w200 x6 j180 g50"
     " + noi 5200 14 a0 d5 l14000 w800 x16 j36 g60"
     " + tri 294,330,392,440,494,587,659,784,880,988 62 w740 a2 d24 l8000 g130"
     " + comb 1175 120 a1 d70 w1380 b9000 g130 + tri 1175 100 a1 d40 w1380 l8000 g50",
     "snd_quenby_charging_end_blip 2 snd_charge2 5 snd_charging2"},
    {-8.5, "saw 73>294 2150 a700 u16 l2600 + saw 147>587 2150 a1600 u12 l5000 g40"
     " + noi 700>7000 2150 a1900 l12000 g20 + noi 4400 14 a0 d5 l13000 w300 x8 j190 g50"
     " + noi 5200 14 a0 d5 l14000 w1250 x24 j36 g60",
     "snd_quenby_charging_no_blip"},
    {-6, "sin 262>523 850 a150 v60 d500 + sin 262>523 850 o31 a150 v60 d300 l9000 g9"
     " + sin 3136,4186,3520,4699 40 a2 d35 l11000 x5 j80 g12",
     "snd_photonfield"},
    {-6.5, "saw 55>73 2900 a400 l1400 v40 d1500 + sin 208>156 2900 a900 v60 g40"
     " + noi 700>3500 2900 a1500 d500 l9000 g12",
     "snd_chaos"},
    {-9.5, "sq50 110 300 a40 l2400 v30 + saw 880>988 300 a50 l6000 v30 g10",
     "snd_drone snd_drone_alert"},
    {-8.5, "tri 220>587,587>294,294>440 75 a4 d110 v40 + sq25 220>587,587>294,294>440 75 a2 d45 v40 l7000 g25",
     "snd_wacky"},
    {-8.5, "noi 3000 9 a0 d3 l9000 g50 + saw 82>247 900 a200 l3000 + noi 1200>3500 900 a500 l8000 g9",
     "snd_activate_new snd_elevator snd_space_ship_floating_1"},
    {-10.5, "noi 3600>500 1400 a15 d320 l8000 g70 + noi 1600>300 1400 a40 d450 l2500",
     "snd_airlock_up"},
    {-5.5, "sq25 587,440 200 a3 l3000 x2",
     "snd_quenby_warning_alarm"},
    // How beasts growl, and how they die: one hears the cry out of the explosion.
    {-3, "chronos 55>46 440 a25 r90", "snd_murk_noise_1"},
    {-5.5, "moleculoid 190>150 440 a25 r90", "snd_murk_noise_2"},
    {-8, "avirell 1150>760 380 a15 r90", "snd_monster1"},
    {-6.5, "stomach 52>40 440 a25 r90", "snd_hungry"},
    {-6, "grimrock 34>27 440 a25 r90", "snd_growl_grimrock"},
    {-5.5, "riptide 58>44 440 a25 r90", "snd_growl_riptide"},
    {-9, "kaprosaur 210>165 440 a25 r90", "snd_growl_kaprosaur"},
    {-10, "pyrowyrm 74>42 440 a25 r90", "snd_growl_pyrowyrm"},
    {-4, "snd_death + hyperbee 235>110 380 w70 a12 r90 g40", "snd_death_hyperbee"},
    {-4, "snd_death + grimrock 38>20 420 w70 a12 r90 g40", "snd_death_grimrock"},
    {-4, "snd_death + moleculoid 240>120 420 w70 a12 r90 g40", "snd_death_moleculoid"},
    {-4, "snd_death + riptide 74>36 400 w70 a12 r90 g40", "snd_death_riptide"},
    {-4, "snd_death + specter 200>110 420 w70 a12 r90 g40", "snd_death_specter"},
    {-4, "snd_death + avirell 1450>620 360 w70 a12 r90 g40", "snd_death_avirell"},
    {-4, "snd_death + kaprosaur 270>130 400 w70 a12 r90 g40", "snd_death_kaprosaur"},
    {-4, "snd_death + hydravine 80>30 380 w70 a12 r90 g40", "snd_death_hydravine"},
    {-4, "snd_death + replia 110>60 400 w70 a12 r90 g40", "snd_death_replia"},
    {-4, "snd_death + pyrowyrm 95>38 460 w70 a12 r90 g40", "snd_death_pyrowyrm"},
    {-4, "snd_death + slinky 1100>480 320 w70 a12 r90 g40", "snd_death_slinky"},
    {-4, "snd_death + kerberos 190>80 360 w70 a12 r90 g40", "snd_death_kerberos"},
    {-4, "snd_death + psychozoa 400>190 420 w70 a12 r90 g40", "snd_death_psychozoa"},
    {-4, "snd_death + xenotaur 160>75 420 w70 a12 r90 g40", "snd_death_xenotaur"},
    {-4, "snd_death + corruptoid 90>40 380 w70 a12 r90 g40", "snd_death_corruptoid"},
    {-4, "snd_death + chronos 70>35 460 w70 a12 r90 g40", "snd_death_chronos"},
    {-4, "snd_death + lumiknight 150>90 420 w70 a12 r90 g40", "snd_death_lumiknight"},
    {-4, "snd_death + machine 300>45 460 w70 a12 r90 g40", "snd_death_machine"},
    {-4, "snd_death + man 210>95 300 w70 a12 r90 g40", "snd_death_man"},
    {-7, "tri 784,880 55 a1 d60 l7000 + tri 1047 220 w110 a1 d130 v12 l7000 + sin 1047 220 w110 o24 a1 d40 l9000 g10",
     "snd_viriv"},
    // An engine: two tones a quarter of a hertz apart swell every 4 seconds, and something turns twice a second.
    {-18.5, "saw 55 8500 l300 + saw 55.25 8500 l420 g45 + sin 110 8500 v10 g40 + noi 260 8500 l700 g45"
     " + noi 1500 8500 l3500 g9 + sin 62>46 500 a25 d110 x17 g55 + noi 2100 500 a8 d30 l5000 x17 g9",
     "snd_engine_ambience snd_electro_drone"},
    // A wind that never stops, and its gusts.
    {-13, "noi 280 24500 l900 g55 + noi 240>340,340>210,210>380,380>240 6200 a1600 r2200 l900 g75"
     " + noi 620>940,940>560,560>1150,1150>700 6200 a2600 r2600 l2200 g42"
     " + noi 900>1700,1700>800 1700 a800 r1500 l3600 x6 j1800 g30"
     " + sin 590>700,700>560 3100 a1500 r1400 v30 x4 j900 g2",
     "snd_silent_wind"},
};

constexpr Word word_rows[] = {
    // lines whose names tell when they are said
    {"start", "hay"}, {"victory", "yes"}, {"choice", "ohk'ay"}, {"healthy_turn", "lets goh"},
    {"dying_turn", "naht yet"}, {"strong_attack", "hy'ah"}, {"joy", "yay"}, {"satisfaction", "wel dun"},
    {"good_bye", "goodb'igh"}, {"growth_level_up", "levuhl up"},
    {"alright", "awlr'ight"}, {"antisaber", "antis'ayber"}, {"aqua", "ahkwuh"}, {"astral", "astruhl"},
    {"astro", "astroh"}, {"atomic", "uht'ahmik"}, {"aura", "awruh"}, {"axe", "aks"}, {"barrage", "buhr'ahzh"},
    {"battle", "batuhl"}, {"berzerker", "berz'erker"}, {"blade", "blayd"}, {"boltblast", "bohltblast"},
    {"bomb", "bahm"}, {"burst", "berst"}, {"cage", "kayj"}, {"chain", "chayn"}, {"drain", "drayn"}, {"flux", "fluks"}, {"gear", "geer"}, {"cannon", "kanuhn"}, {"charge", "chahrj"}, {"cheesecake", "cheezkayk"},
    {"close", "klohs"}, {"closer", "klohser"}, {"combat", "kahmbat"}, {"cosmic", "kahzmik"}, {"deluxe", "duhl'uks"},
    {"dereze", "duhr'eez"}, {"dive", "dighv"}, {"double", "dubuhl"}, {"drone", "drohn"}, {"echo", "ekoh"},
    {"electric", "uhl'ektrik"}, {"electro", "uhl'ektroh"}, {"electrolyte", "uhl'ektruhlight"},
    {"elemental", "eluhm'entuhl"}, {"energy", "enerjee"}, {"essence", "esuhns"}, {"excalibur", "eksk'aliber"},
    {"fiesta", "fee'estuh"}, {"flame", "flaym"}, {"flare", "fle-r"}, {"for", "fawr"}, {"force", "fawrs"},
    {"frenzy", "frenzee"}, {"geyser", "gighzer"}, {"gravity", "gravuhtee"}, {"grenade", "gruhn'ayd"},
    {"guardian", "gahrdeeuhn"}, {"gunsaber", "gunsayber"}, {"holo", "hohloh"}, {"hurricane", "heruhkayn"},
    {"hyah", "hy'ah"}, {"hydro", "highdroh"}, {"hyper", "highper"}, {"i", "igh"}, {"infinity", "inf'inuhtee"},
    {"judgement", "jujmuhnt"}, {"justice", "justuhs"}, {"ki", "kee"}, {"knuckle", "nukuhl"}, {"laser", "layzer"},
    {"levistone", "levuhstohn"}, {"lost", "lawst"}, {"meteor", "meeteeer"}, {"mirror", "mirer"},
    {"molten", "mohltuhn"}, {"mondra", "mahndruh"}, {"monster", "mahnster"}, {"moonlight", "moonlight"},
    {"nebula", "nebyuhluh"}, {"nice", "nighs"}, {"nightingale", "nightuhngayl"}, {"one", "wun"},
    {"overdrive", "ohverdrighv"}, {"phantom", "fantuhm"}, {"phasepunch", "fayzpunch"}, {"photon", "fohtahn"},
    {"photonfield", "fohtahnfeeld"}, {"piercer", "peerser"}, {"plasma", "plazmuh"}, {"propulsion", "pruhp'ulshuhn"},
    {"radiant", "raydeeuhnt"}, {"revival", "ruhv'ighvuhl"}, {"shield", "sheeld"}, {"shuriken", "shooruhkuhn"},
    {"solar", "sohler"}, {"soul", "sohl"}, {"squad", "skwahd"}, {"starlight", "stahrlight"}, {"steam", "steem"},
    {"strike", "strighk"}, {"sword", "sawrd"}, {"take", "tayk"}, {"tavi", "tahvee"}, {"team", "teem"},
    {"thanks", "thangks"}, {"this", "dhis"}, {"time", "tighm"}, {"to", "too"}, {"underestimate", "under'estuhmayt"},
    {"vavor", "vayver"}, {"vortex", "vawrteks"}, {"wave", "wayv"}, {"we", "wee"}, {"work", "werk"},
    {"xarmor", "eks'ahrmer"},
};

// Columns: letter, recipe, how much echo it has (0 to 1), whether its players sit to both sides.
constexpr Instrument instrument_rows[] = {
    {'b', "str15 a2 d600 r60 b2700 + str30 o-12 a4 d700 r60 b900 g75 + noi o24 a1 d7 r8 l4000 g6", 0},  // bass
    {'d', "str14 a2 d500 r60 b3800 + sq30 a3 d500 r60 b2200 g55 + sin o-12 a4 d700 r60 g85"
          " + noi o24 a1 d7 r8 l5000 g8", 0},  // the bass of fights
    {'p', "bow a300 r500 u12 n2 l5000 g70 + ah a350 r500 v8 u10 n2 l6000 g50", 0.3, true},  // pad
    {'h', "str44 a2 d240 r450 b5400 + noi o12 a1 d6 r9 l9000 g14", 0.3},  // harp
    {'g', "sin a2 d560 r400 g80 + sin o24 a1 d110 r90 l9000 g20 + sin o40 a1 d22 r20 l12000 g12", 0.4},  // glass
    {'f', "air a45 v16 r90 l9000 + noi o7 a25 r70 l8000 g7", 0.3},  // flute
    {'q', "sq25 a6 d2500 v12 r70 b12500 u9 g70 + saw a6 d2500 v12 r70 b9000 u5 g50", 0.2},  // pulse
    {'r', "reed a28 v9 r70 l8000", 0.25},  // reed
    {'s', "bow a70 v13 u10 n4 r160 l11000 + noi o26 a50 r120 l9000 g5", 0.3, true},  // strings
    {'c', "bow a60 v12 u7 n3 r130 l9000 + noi o31 a40 r100 l8000 g5", 0.3, true},  // cello
    {'e', "str31 u5 a2 d560 r160 b4800 + sin o33 a1 d30 r30 l9000 g9", 0.25, true},  // keys
    {'n', "str24 a2 d300 r240 b3600 + noi o5 a1 d9 r8 l1500 g9", 0.25},  // guitar
    {'t', "trumpet a40 v8 r80 l9000", 0.3},  // trumpet
    // Capital letters are the voices of places.
    {'A', "flue a34 r130 l9000 g60 + flue o12 a28 r130 l9000 g48 + flue o24 a24 r130 l11000 g20", 0.5},  // organ
    {'B', "air o12 a26 v7 r60 l13000 + air o24 a22 v7 r60 l13000 g35 + noi o24 a18 r50 l12000 g9", 0.25},  // fife
    {'C', "hum a75 v15 r170 l5000 g78 + hum o0.08 a75 v15 r200 l5000 g12 + hum o-0.13 a75 v15 r200 l5000 g10",
     0.35},  // people who hum
    {'D', "wood a1 d180 r300 b3600 + noi o3 a1 d8 r8 l2500 g16", 0.35},  // xylophone
    {'E', "sq12 a3 d900 r50 b9000 v9 u6 g60 + sin a3 r50 v9 g30", 0.25},  // thin pulse
    {'F', "clay a34 v9 r90 l6000 + noi o4 a12 d60 r40 l6000 g14 + noi o4 a30 r70 l5000 g6", 0.45},  // ocarina
    {'G', "sq50 a7 r80 b6000 v12 u9 g70 + sq50 o12 a12 r80 b6000 v12 g22", 0.3},  // hollow pulse
    {'H', "saw a4 d1800 r60 b10000 v7 u17 g70 + sq50 o12 a4 d500 r60 b9000 g25", 0.25},  // saw waves
    {'I', "comb o12 a2 d480 r450 b8000 + comb a2 d400 r450 b6000 g30 + noi o31 a1 d4 r6 l14000 g6", 0.4},  // music box
    {'J', "barrel a2 d240 r260 b5500 + noi o5 a1 d9 r8 l3000 g10", 0.3},  // steel drum
    {'K', "tongue a42 r70 l8000 g74 + tongue o0.13 a42 r70 l8000 g24 + tongue o12 a42 r70 l9000 g24",
     0.2},  // squeeze-box
    {'L', "oboe a22 v13 r70 l6000", 0.3},  // oboe
    {'M', "metal a1 d720 r360 b4500 g78 + metal o0.08 a1 d640 r360 b4500 g22 + noi o31 a1 d7 r9 l12000 g14",
     0.3},  // rails
    {'N', "wheels a4 d60000 r30 l9000 g75 + wheels o0.07 a4 d60000 r30 l9000 g25 + noi o24 a1 d4 r5 l6000 g5",
     0.25},  // electric organ
    {'O', "song a85 v22 r220 l6500 g78 + song o0.1 a85 v22 r240 l6000 g12 + song o-0.07 a85 v22 r240 l6000 g12",
     0.45},  // singers
    {'P', "blade a130 v22 r260 l6000 + blade o12 a300 v22 r300 l8000 g22", 0.5},  // singing saw
    {'R', "bowl a5 d1500 r900 b2600 g75 + bowl o0.05 a5 d1500 r900 b2600 g25", 0.5},  // bowls
    {'S', "glass a2 d800 r420 b4500 + blade o12 a170 v6 r420 l9000 g14 + noi o29 a1 d6 r8 l12000 g8", 0.4},  // glasses
    {'T', "str9 a1 d420 r320 b7000 + noi o17 a1 d5 r7 l9000 g10", 0.3},  // zither
    {'V', "clarinet a38 v5 r80 l7000 + noi o12 a25 r60 l7000 g3", 0.3},  // clarinet
    {'W', "horn a42 v6 r110 l6000", 0.4},  // horn
    {'X', "pipe a45 v10 r90 l7000 + noi o19 a4 d28 r40 l9000 g18 + noi o7 a30 r70 l7000 g12", 0.4},  // panpipes
    {'Y', "fiddle a100 v24 r160 l10000 + noi o26 a50 r120 l9000 g8", 0.4},  // fiddle
    {'Z', "clay a75 v18 r150 l7000 + noi o14 a40 r150 l7000 g22", 0.3},  // blown bottle
    {'k', "str17 a2 d240 r120 b8500 + noi o12 a1 d5 r6 l9000 g16", 0.2},  // pluck
};
// The fifth value is the drum's place, from -1, the right ear, to 1, the left ear. A drum without it is in the middle.
constexpr Instrument drum_rows[] = {
    // kick drum
    {'K', "sin 150>54 55 a1 d80 r240 g84 + sin 420>150 40 a1 d12 g32 + noi 3200 14 a1 d3 r10 l9000 g28", 0.05},
    // snare drum
    {'S', "sin 215>178 120 a1 d28 g40 + sin 348>320 70 a1 d14 g16 + noi 1900 170 a1 d34 l9000 g13"
          " + noi 5200 200 a1 d42 l13000 g21", 0.14},
    // hi-hat
    {'H', "noi 9800 70 a1 d17 l14000 g21 + noi 5200 60 a1 d13 l12000 g9", 0.06, false, 0.35},
    // hi-hat, open
    {'O', "noi 9300 380 a1 d85 l14000 g17 + noi 5400 300 a1 d60 l12000 g7", 0.1, false, 0.35},
    // the snare drum's rim
    {'R', "tri 1650 40 a1 d9 l7000 g13 + tri 815 40 a1 d8 g9 + noi 3000 30 a1 d7 l9000 g13", 0.14, false, -0.3},
    // high tom
    {'T', "sin 205>132 330 a1 d95 g42 + sin 420>270 70 a1 d18 g12 + noi 1500 30 a1 d7 l6000 g12", 0.14, false, -0.4},
    // low tom
    {'U', "sin 145>86 420 a1 d125 g48 + sin 300>190 80 a1 d20 g14 + noi 1200 30 a1 d7 l6000 g12", 0.14, false, 0.4},
    // cymbal
    {'C', "noi 7500 1700 a1 d330 l14000 g14 + noi 3400 1500 a1 d300 l9000 g7 + noi 11500 300 a1 d60 l15000 g9", 0.14,
     false, -0.25},
};
// clang-format on
}

const std::span<const Effect> effects = effect_rows;
const std::span<const Word> words = word_rows;
const std::span<const Instrument> instruments = instrument_rows, drums = drum_rows;
