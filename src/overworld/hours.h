#pragma once
#include "painting/room_light.h"

// The light that this room has at this point of the story, before scenes and fights change it.
Light light_of_the_hour();
std::uint32_t light_behind(const Instance& door);                              // see PaintingHooks
std::uint32_t mixed(std::uint32_t colour, std::uint32_t other, double share);  // `share`: how much of `other`, 0 to 1
