#pragma once

// Numbers of the scenes that the runner (scenes/runner.h) plays, grouped by the file in src/story that defines them.
// Most scenes begin by a rule in triggers.cpp, the others by runner->play().
namespace scenes {
enum Number {
    // scenes of to_the_prison.cpp
    radio_call = 1,
    the_pipe = 2,
    cells_to_the_right = 3,
    cell_to_the_left = 4,
    the_switch = 5,
    // scenes of jailbreak.cpp
    front_door_in_sight = 61,
    two_guards = 62,
    the_cell = 63,
    alarm_at_headquarters = 6,
    // scenes of rifts.cpp
    landed = 7,
    the_ship = 8,
    the_gift = 9,
    on_the_summit = 10,
    magnesia = 11,
    // scenes of evening_in_silica.cpp
    evening_in_silica = 12,
    orders = 64,
    a_speech = 65,
    // scenes of ruins.cpp
    a_visitor = 13,
    first_knight = 14,
    the_shaft = 15,
    the_mural = 16,
    three_knights = 17,
    last_knight = 18,
    guardian = 19,
    // scenes of the_truth.cpp
    the_truth = 20,
    drone_overhears = 21,
    heroine_tells_everybody = 22,
    // scenes of invasion.cpp
    alarm_on_the_station = 23,
    lower_group = 24,
    upper_group = 25,
    // scenes of falling_station.cpp
    in_the_station = 26,
    through_the_roof = 27,
    // scenes of secret_lab.cpp
    first_hall = 28,
    second_hall = 29,
    before_the_gate = 30,
    // scenes of sanctuary.cpp
    strokes_on_the_wall = 31,
    three_paths = 32,
    saros_tells = 33,
    // scenes of farewell.cpp
    farewell = 34,
    // scenes of side_talks.cpp
    nobody_home = 35,
    a_doorbell = 36,
    the_tip_jar = 37,
    // scenes of dragons_and_miners.cpp
    to_the_dragons = 39,
    into_the_mine = 40,
    to_the_shift = 41,
    // scenes of the_prisoner.cpp
    her_new_room = 42,
    questioning = 66,
    // scenes of beach.cpp
    call_from_the_beach = 43,
    day_at_the_beach = 44,
    ride_on_the_waves = 45,
    the_match = 46,
    // scenes of rematches.cpp
    match_again = 47,
    murk_slayer_again = 59,
    // scenes of corporation.cpp
    the_clerk = 49,
    one_at_a_time = 50,
    after_first_ravagers = 51,
    after_second_ravagers = 52,
    after_third_ravagers = 53,
    // scenes of forsaken_trail.cpp
    dereze_hears_the_town = 48,
    three_ghosts = 54,
    after_first_trail_fight = 55,
    dereze_leaves = 56,
    after_second_trail_fight = 57,
    end_of_the_trail = 58,
    // scenes of lost_town.cpp
    a_door_opens = 60,
    // scenes of dark_copernicus.cpp
    relay_works_again = 68,
    // scenes of observatory.cpp
    in_the_cafe = 69,
    evening_in_copernicus = 70,
    // scenes of phantom_realm.cpp
    viriv_finds_her = 73,
    viriv_finds_her_at_home = 74,
    // scenes of star_trophy.cpp
    star = 9999,
};
}
// During the day at the beach a talk shows no dark bars at the upper and lower edge of the screen.
bool bars_hidden();
