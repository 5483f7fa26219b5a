#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "runtime/names.h"

// The folder that has content/ and made/ in it: the current one, that of the program, or one above these. If there is
// none, the program ends.
std::filesystem::path game_folder();

// Loads the catalogues and connects the runtime to this game; a second call does nothing. `source`: see game_folder.
void prepare_game(const std::filesystem::path& source);
void begin_game();  // clears the world and enters the first room
// The pictures that the player sees first: those of the title screen and of the rooms in which a new game or a saved
// one begins. They are read from the disk before all others.
std::vector<Sprite> first_pictures();
// Prepares a room once all instances of its map exist. For instance, it hides a ship that has left (rooms.cpp).
void enter_room();
std::string lacks(RoomName room);  // what is wrong with the map of this room; empty: nothing
