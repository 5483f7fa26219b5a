#pragma once
#include <vector>

#include "runtime/map.h"

// All pictures that the room needs. Those in the map's setting `ahead` come first, because they are large.
std::vector<Sprite> pictures_of(const Map& map);
// Read once. A missing or damaged file gives an empty room and a line in the log; with `again` it is read once more, in
// case it has come back.
const Map& map_of(RoomName room, bool again = false);
