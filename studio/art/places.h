#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "picture.h"

// The names of all kinds of place. Each has a tile set; content/tiles/README.md says what lies where in it.
std::vector<std::string> places();
// Pairs: a tile, and the tile that shows it for a moment when it moves.
using Moving = std::vector<std::pair<int, int>>;
Moving moving_tiles(const std::filesystem::path& tsx);
Picture tile_set(std::string_view place, const Moving& = {});
