#pragma once
#include <filesystem>

std::filesystem::path game_folder();  // where content/ and made/ lie: here, or in ORBIVANE_FOLDER

// How the runtime becomes this game, with a window or without.
void prepare_game(const std::filesystem::path& source);  // catalogues and hooks, once; source holds content/ and made/
void begin_game();                                       // from nothing into the first room
