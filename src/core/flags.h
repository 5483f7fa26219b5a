#pragma once

// The progress flags that more than one file reads, by what they mean: flag(flags::trail) == 2.
// A flag of a single file is named there.
namespace flags {
enum {
    panels_given = 35,
    first_fight = 36,   // how far Viriv has explained it
    entry_point = 145,  // of Copernicus, from which she dived last: 1 to 4
    viriv_quest = 198,  // 2: her burst is at its best
    unhurt_wins = 211,  // battles won without a hit
    suit_style = 250,
    barrier_worn = 252,
    two_cards_worn = 259,
    turns_left = 288,  // of a battle, or a chain of them, that must be won in time
    ranch_hunt = 295,
    cell_switch = 315,
    mine_open = 473,
    keystone = 499,
    difficulty = 500,  // 0 to 2
    trail_quest = 504,
    beach = 508,  // how far the stories after the story are
    corporation = 509,
    trail = 510,
    looking_round = 579,  // where the party has split up
    steered = 580,        // and whom the player steers there, see shown_member()
    his_meter = 666,      // Dereze's, 0 to 100
    fourth_level = 749,   // skills can be raised once more
    play_minutes = 777,
    play_hours = 778,
};
}
