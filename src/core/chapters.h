#pragma once
#include "core/condition.h"

// How far the story is: the points that several folders ask for, by what is so from then on. A point that only one
// scene knows stands there as its number.
namespace story {
enum Point {
    up_and_about = 2,
    core_stolen = 12,  // from the barrier
    moleculoid_beaten = 13,
    ship_mended = 16,
    rift_open = 18,     // at the barrier
    in_the_realm = 19,  // she wakes there
    chronos_beaten = 28,
    may_fly = 37,  // over the moon
    copernicus_dark = 43,
    relays_up = 48,
    slayer_beaten = 50,
    copernicus_safe = 51,  // and Dereze unmasked
    second_morning = 53,
    missions_hang = 55,
    pipe_found = 58,  // that leads into the prison
    in_uniform = 62,
    alarm = 72,  // in the headquarters
    shot_down = 81,
    pod_repaired = 93,
    ruins_found = 100,
    gems_wanted = 109,
    out_of_the_ruins = 113,
    home_again = 115,
    core_switched_off = 116,  // and all lamps with it
    invaded = 118,
    invasion = 120,  // she meets it in the hall
    station_saved = 125,
    off_to_the_general = 126,
    parted = 138,  // on three bridges
    chaos_wakes = 142,
    sunset = 143,
    the_end = 144,
};
constexpr Range blackout{copernicus_dark, relays_up - 1};  // of Copernicus
constexpr Range disguised{in_uniform, 70};
constexpr bool in_sky_battle(int now) { return now == 80 || now == 95; }  // twice she steers the pod through fire
}
