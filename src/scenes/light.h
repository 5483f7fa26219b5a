#pragma once
#include "painting/room_light.h"

Light room_light();
std::uint32_t light_behind(const Instance& door);  // see PaintingHooks
void lamps_flicker();  // all lamps of the room go down and come back within a second
double air_moves();    // from 0 to 1; the air is still in fights and while a scene lights or dims the room
