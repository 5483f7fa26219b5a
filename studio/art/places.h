#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "picture.h"

// The tile sets, one picture for each kind of place. Their plan: content/tiles/README.md.
std::vector<std::string> places();
using Moving = std::vector<std::pair<int, int>>;  // a tile, and what it is for a moment
Moving moving_tiles(const std::filesystem::path& tsx);
Picture tile_set(std::string_view place, const Moving& = {});
