#pragma once

// The progress flags that more than one file reads, by what they mean: flag(flags::trail) == 2.
// A flag of a single file is named there.
namespace flags {
enum {
    lens_quest = 19,
    asked_for_the_lens = 20,
    cube_charged = 32,  // by the laser
    panels_given = 35,
    first_fight = 36,   // how far Viriv has explained it
    relays_back = 144,  // Copernicus is itself again
    entry_point = 145,  // of Copernicus, from which she dived last: 1 to 4
    first_relay = 147,  // four of them
    viriv_quest = 198,  // 2: her burst is at its best
    vavors_match = 199,
    keystone_quest = 200,
    unhurt_wins = 211,  // battles won without a hit
    combos_used = 212,
    ship_parts = 215,   // how many she has
    suits_owned = 216,  // how many; the flags behind it say which
    warp_found = 225,   // that leads out of the relays
    suit_style = 250,
    cakes_found = 251,
    barrier_worn = 252,
    two_cards_worn = 259,
    // the missions of the board; also trail_quest
    bandits = 283,
    lost_crates = 294,
    ranch_hunt = 295,
    miners = 502,
    tower = 503,
    turns_left = 288,  // of a battle, or a chain of them, that must be won in time
    fence_eater_met = 305,
    sewer_dry = 307,
    cell_switch = 315,
    last_amount = 322,  // that a find has paid
    lucky_day = 324,    // the next find pays twice
    mine_open = 473,
    mine_key = 484,
    keystone = 499,
    difficulty = 500,  // 0 to 2
    trail_quest = 504,
    beach = 508,  // how far the stories after the story are
    corporation = 509,
    trail = 510,
    looking_round = 579,  // where the party has split up
    steered = 580,        // and whom the player steers there, see shown_member()
    greeting_left = 593,  // on the mountain
    his_meter = 666,      // Dereze's, 0 to 100
    fourth_level = 749,   // skills can be raised once more
    pace_told = 774,      // who counts the hours: 1 has told her, 2 the title is hers
    hours_told = 775,     // and how many they were
    play_minutes = 777,
    play_hours = 778,
};
}
