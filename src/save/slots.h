#pragma once

// There are three saved games, each in a file of its own.
constexpr int save_slots = 3;

// What the screen shows about a saved game. `barred`: the file cannot be read.
struct Slot {
    enum State { empty, barred, damaged, used } state = empty;
    int story = 0, hours = 0, minutes = 0, difficulty = 0;
    bool own = false;  // loaded or saved by this running game, and not changed by another one since
    int room = 0;      // number of the room where the heroine is
    bool operator==(const Slot&) const = default;
};
Slot look_at(int slot);
bool has_file(int slot);

bool save_game(int slot);  // false if it fails: the log says why, and the old saved game is unchanged
// Loads a saved game into `game`, which must be as in a new game. If the saved game is damaged or missing, returns
// false and leaves `game` unchanged.
bool read_game(int slot);
