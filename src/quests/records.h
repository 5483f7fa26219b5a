#pragma once

// What the menus count of the heroine's deeds. It follows from the flags, also how much the towns like her.
struct Records {
    int sidequests = 0, lucky_events = 0, combos = 0;  // finished, had, mastered
    int species = 0, ex_enemies = 0, zx_enemies = 0;   // all that there are, and met in these forms
    int ship_parts = 0;
};
extern Records records;
void recount();  // after loading and whenever the pause menu opens
