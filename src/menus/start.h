#pragma once

// Starts a game from the title screen. `slot`: 1 to 3 for a saved game, 0 for a new one.
void start_game(int slot);
// Reads a saved game into `game`, which must be Game::fresh(), and corrects it. False: the slot has no saved game.
bool load_game(int slot);
