#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "picture.h"

// The tile sets, one picture for each kind of place. Their plan: content/tiles/README.md.
std::vector<std::string> places();
Picture tile_set(std::string_view place);
