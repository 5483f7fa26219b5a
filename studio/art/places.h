#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "picture.h"

// The names of all kinds of place. Each has a tile set; content/tiles/README.md says what lies where in it.
std::vector<std::string> places();
// Pairs of tiles: a tile that moves, and the tile that is shown in its place for a moment.
using Moving = std::vector<std::pair<int, int>>;
Moving moving_tiles(const std::string& tsx);
Picture tile_set(std::string_view place, const Moving& = {});
