#pragma once

// Enters the game from the title: 0 begins a new one, 1 to 3 goes on with a saved one.
void start_game(int slot);
// Over a fresh game, with all that follows from it. False: there is none, and nothing changed.
bool load_game(int slot);
