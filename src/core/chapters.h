#pragma once
#include "core/condition.h"

// Values of game.story, which rises from 0 to 144 as the story goes on. A name says what is true from that value on.
// The values in between only lead from one scene to the next. They are plain numbers in story/triggers.cpp and in the
// code that sets them for a scene. A value that more files need has a name here.
namespace story {
enum Point {
    awake = 1,
    up_and_about = 2,
    cafe_visited = 3,   // the heroine has been to the café, and now looks for the pier
    crash_seen = 5,     // the heroine has seen a burning hovercraft fly past the pier
    murks_in_town = 6,  // the first enemies are in the streets of Vivizavaru
    wreck_in_sight = 7,
    wreck_seen = 8,  // the heroine has seen the wreck of the hovercraft
    mett_met = 9,
    cry_heard = 10,
    core_stolen = 12,  // the core of the barrier is stolen
    moleculoid_beaten = 13,
    storage_key_given = 14,
    ship_mended = 16,
    lift_off = 17,
    rift_open = 18,     // a rift has opened at the barrier
    in_the_realm = 19,  // the heroine wakes in the phantom realm
    awake_in_the_realm = 20,
    out_of_the_realm = 21,  // the heroine has found a way out of the phantom realm
    viriv_near = 24,        // the heroine has come to the part of the phantom realm where Viriv is
    murks_passed = 26,      // two murks have rushed past the heroine there
    chronos_beaten = 28,
    at_the_dock = 30,  // the heroine has come to the station
    summoned = 31,     // Dizo has called the heroine to the office
    test_ahead = 33,   // the General wants to test the heroine
    may_fly = 37,      // the heroine may fly to other places of the moon
    off_to_the_sea = 38,
    core_buried = 41,  // the heroine has given the red core to the sea
    sent_to_copernicus = 42,
    copernicus_dark = 43,
    relays_to_repair = 44,  // the heroine knows that she has to repair the four relays of Copernicus
    relays_up = 48,
    slayer_beaten = 50,
    copernicus_safe = 51,  // also: Dereze has taken off his mask
    bedtime = 52,          // the heroine may go to her new room
    second_morning = 53,
    lisk_knows = 54,        // Lisk can tell of a door in the wasteland
    missions_hang = 55,     // the mission board offers missions
    prison_forbidden = 56,  // the commander has forbidden the party to go to the prison
    prison_found = 57,      // the heroine has found the prison, but its front door is shut
    pipe_found = 58,        // the heroine has found the pipe that leads into the prison
    cell_found = 60,        // the heroine has found the cell of Dereze, but it is locked
    in_uniform = 62,        // the heroine and Viriv are disguised as soldiers
    in_headquarters = 64,   // the disguised party has come into the headquarters of Veltrix
    dereze_free = 71,       // Dereze is in the party, and the disguise is off
    alarm = 72,             // the headquarters of Veltrix are on alert
    escape = 74,            // the party fights its way out of the headquarters
    rozir_beaten = 78,
    fled = 79,  // the party flies from the prison in two small pods
    first_sky_battle = 80,
    shot_down = 81,
    replia_appears = 85,
    replia_waits = 86,
    replia_beaten = 87,      // the core of the replia lies on the ground
    replia_core_taken = 88,  // the heroine has picked up the core of a replia on the way to Silica
    silica_open = 90,        // the gate of Silica is open
    pod_to_repair = 91,      // the party looks for somebody who repairs the pod
    pod_repaired = 93,
    second_sky_battle = 95,
    second_battle_over = 96,
    low_tide = 98,             // the party can walk along the shore of Oceanus to the ruins
    rivals_at_the_ruins = 99,  // Vavor, Revaze and Zivu stop the party in front of the ruins
    ruins_found = 100,
    pit_reached = 104,  // the party has reached the pit in the ruins
    gems_wanted = 109,
    guardian_beaten = 111,
    truth_told = 112,  // the party has learned what a core is
    out_of_the_ruins = 113,
    heading_home = 114,  // the party can take off for the station
    home_again = 115,
    core_switched_off = 116,  // also: all lamps of the station are out
    asleep = 117,             // the heroine sleeps until the alarm on the station
    invaded = 118,            // enemies are on the station
    invasion = 120,           // the heroine meets the enemies in the hall of the station
    station_falls = 121,
    station_saved = 125,
    off_to_the_general = 126,
    laboratory_open = 127,
    in_the_laboratory = 128,
    sanctuary_open = 134,
    sanctuary_reached = 135,  // the party has been asked whether to go in
    parted = 138,             // the heroine, Viriv and Dereze stand on three bridges
    saros_waits = 140,
    saros_fights = 141,
    chaos_wakes = 142,
    sunset = 143,
    the_end = 144,
};
constexpr Range blackout{copernicus_dark, relays_up - 1};  // Copernicus has no power
constexpr Range disguised{in_uniform, dereze_free - 1};
constexpr bool in_sky_battle(int now) {  // now: a value of game.story
    return now == first_sky_battle || now == second_sky_battle;
}
}

// Values of game.objective that are compared, or set outside of scenes. menus/objectives.cpp has all values, with what
// Viriv says about each.
namespace objectives {
enum {
    find_the_pier = 3,
    up_the_pier = 4,
    to_dizo = 9,
    lost_in_the_realm = 13,
    into_the_dark_town = 19,
    to_the_observatory = 21,
    to_the_cell = 30,
    sanctuary_ahead = 49,
    on_the_bridges = 50,
};
}
