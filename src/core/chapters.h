#pragma once
#include "core/condition.h"

// Values of game.story, which rises from 0 to 144 as the story goes on. A name says what is true from that value on.
// The values in between have no names: the scenes and story/triggers.cpp use them as plain numbers.
namespace story {
enum Point {
    up_and_about = 2,
    crash_seen = 5,     // the heroine has seen a burning hovercraft fly past the pier
    murks_in_town = 6,  // the first enemies are in the streets of Vivizavaru
    wreck_seen = 8,     // the heroine has seen the wreck of the hovercraft
    mett_met = 9,
    core_stolen = 12,  // the core of the barrier is stolen
    moleculoid_beaten = 13,
    storage_key_given = 14,
    ship_mended = 16,
    lift_off = 17,
    rift_open = 18,         // a rift has opened at the barrier
    in_the_realm = 19,      // the heroine wakes in the phantom realm
    out_of_the_realm = 21,  // the heroine has found a way out of the phantom realm
    chronos_beaten = 28,
    may_fly = 37,  // the heroine may fly to other places of the moon
    sent_to_copernicus = 42,
    copernicus_dark = 43,
    relays_up = 48,
    slayer_beaten = 50,
    copernicus_safe = 51,  // also: Dereze has taken off his mask
    second_morning = 53,
    lisk_knows = 54,     // Lisk can tell of a door in the wasteland
    missions_hang = 55,  // the mission board offers missions
    prison_found = 57,   // the heroine has found the prison, but its front door is shut
    pipe_found = 58,     // the heroine has found the pipe that leads into the prison
    in_uniform = 62,     // the heroine and Viriv are disguised as soldiers
    alarm = 72,          // the headquarters of Veltrix are on alert
    escape = 74,         // the party fights its way out of the headquarters
    rozir_beaten = 78,
    fled = 79,  // the party flies from the prison in two small pods
    first_sky_battle = 80,
    shot_down = 81,
    silica_open = 90,    // the gate of Silica is open
    pod_to_repair = 91,  // the party looks for somebody who repairs the pod
    pod_repaired = 93,
    second_sky_battle = 95,
    low_tide = 98,  // the party can walk along the shore of Oceanus to the ruins
    ruins_found = 100,
    pit_reached = 104,  // the party has reached the pit in the ruins
    gems_wanted = 109,
    truth_told = 112,  // the party has learned what a core is
    out_of_the_ruins = 113,
    home_again = 115,
    core_switched_off = 116,  // also: all lamps of the station are out
    invaded = 118,            // enemies are on the station
    invasion = 120,           // the heroine meets the enemies in the hall of the station
    station_saved = 125,
    off_to_the_general = 126,
    laboratory_open = 127,
    sanctuary_open = 134,
    parted = 138,  // the heroine, Viriv and Dereze stand on three bridges
    saros_fights = 141,
    chaos_wakes = 142,
    sunset = 143,
    the_end = 144,
};
constexpr Range blackout{copernicus_dark, relays_up - 1};  // Copernicus has no power
constexpr Range disguised{in_uniform, 70};
constexpr bool in_sky_battle(int now) {  // now: a value of game.story
    return now == first_sky_battle || now == second_sky_battle;
}
}
