#pragma once
#include "painting/room_light.h"

Light room_light();    // the light of the hour (overworld/hours.h), and what a fight or a scene makes of it
void lamps_flicker();  // all lamps of the room go down and come back within a second
double air_moves();    // from 0 to 1; the air is still in fights and while a scene lights or dims the room
