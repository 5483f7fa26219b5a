#pragma once
#include "core/condition.h"

// Values of game.story, which counts how far the story is. Each is named after what is true from then on. Values that
// only one file uses stand in that file as plain numbers.
namespace story {
enum Point {
    up_and_about = 2,
    core_stolen = 12,  // the core of the barrier
    moleculoid_beaten = 13,
    ship_mended = 16,
    rift_open = 18,     // the rift at the barrier
    in_the_realm = 19,  // the heroine wakes in the phantom realm
    chronos_beaten = 28,
    may_fly = 37,  // the heroine may fly to other places of the moon
    copernicus_dark = 43,
    relays_up = 48,
    slayer_beaten = 50,
    copernicus_safe = 51,  // Dereze has also taken off his mask
    second_morning = 53,
    missions_hang = 55,  // on the mission board
    pipe_found = 58,     // the pipe that leads into the prison
    in_uniform = 62,     // the heroine and Viriv are disguised as soldiers
    alarm = 72,          // in the headquarters of Veltrix
    shot_down = 81,
    pod_repaired = 93,
    ruins_found = 100,
    gems_wanted = 109,
    out_of_the_ruins = 113,
    home_again = 115,
    core_switched_off = 116,  // all lamps of the station are out, too
    invaded = 118,            // enemies are on the station
    invasion = 120,           // the heroine meets the enemies in the hall of the station
    station_saved = 125,
    off_to_the_general = 126,
    parted = 138,  // the heroine, Viriv and Dereze stand on three bridges
    chaos_wakes = 142,
    sunset = 143,
    the_end = 144,
};
constexpr Range blackout{copernicus_dark, relays_up - 1};  // Copernicus has no power
constexpr Range disguised{in_uniform, 70};
constexpr bool in_sky_battle(int now) { return now == 80 || now == 95; }  // the heroine steers the pod through fire
}
