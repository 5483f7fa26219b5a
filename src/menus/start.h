#pragma once

// Enters the game from the title: 0 begins a new one, 1 to 3 goes on with a saved one.
void start_game(int slot);
// Reads a saved game into `game`, which must be fresh, and corrects it. False: the slot has no game; nothing changed.
bool load_game(int slot);
