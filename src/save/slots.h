#pragma once

// The three saved games, a file each.
constexpr int save_slots = 3;

// What a save screen tells of one; barred: it may not be read.
struct Slot {
    enum State { empty, barred, damaged, used } state = empty;
    int story = 0, hours = 0, minutes = 0, difficulty = 0;
    bool own = false;  // this play has loaded it or saved it there, and nobody has written it since
    int room = 0;      // its number
    bool operator==(const Slot&) const = default;
};
Slot look_at(int slot);
bool has_file(int slot);

bool save_game(int slot);  // false: the log says why, and what was saved there before still stands
bool read_game(int slot);  // over a fresh game; false: there is none, and nothing changed
