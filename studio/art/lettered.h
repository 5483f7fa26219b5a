#pragma once
#include <string_view>

bool lettered(std::string_view sprite);  // whether words of the game's texts are painted into this sprite
