#pragma once
#include <string_view>

#include "picture.h"

// The picture of a thing that lies in a room to be picked up, without its shadow, 16 x 16 pixels.
Picture as_it_lies(std::string_view name);
