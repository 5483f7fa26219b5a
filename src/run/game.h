#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "runtime/names.h"

// Where content/ and made/ lie: here, or beside the program, or in a folder above. Without them the game ends.
std::filesystem::path game_folder();

// How the runtime becomes this game, with a window or without.
void prepare_game(const std::filesystem::path& source);  // catalogues and hooks, once; source holds content/ and made/
void begin_game();                                       // from nothing into the first room
std::vector<Sprite> first_pictures();                    // those of the title and of where she may begin or go on
void enter_room();  // rooms.cpp: all that the map places is there, now come the room's own arrangements
std::string lacks(RoomName room);
