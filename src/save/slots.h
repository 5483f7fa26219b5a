#pragma once

// The three saved games, a file each.
constexpr int save_slots = 3;

struct Slot {  // what a save screen tells of one
    enum State { empty, damaged, used } state = empty;
    int story = 0, hours = 0, minutes = 0, difficulty = 0;
};
Slot look_at(int slot);
bool has_file(int slot);

bool save_game(int slot);  // false: the log says why, and what was saved there before still stands
bool read_game(int slot);  // over a fresh game; false: there is none, and nothing changed
