#pragma once

// What the menus tell about the heroine's progress. recount() counts it from the flags.
struct Records {
    // Numbers of quests done, lucky events seen, combos used at least twice.
    int sidequests = 0, lucky_events = 0, combos = 0;
    // Number of all species of enemies; of those, how many the heroine has met in tier EX or ZX, and how many in ZX.
    int species = 0, ex_enemies = 0, zx_enemies = 0;
    int ship_parts = 0;
};
extern Records records;
void recount();  // counts everything anew; called after loading and whenever the pause menu opens
