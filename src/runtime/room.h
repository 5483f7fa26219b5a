#pragma once
#include <vector>

#include "runtime/map.h"

// All pictures that the room needs. Those in the map's setting `ahead` come first, because they are large.
std::vector<Sprite> pictures_of(const Map& map);
const Map& map_of(RoomName room);  // read once; a missing or damaged file gives an empty room and a line in the log
