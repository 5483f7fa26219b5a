#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Moves `who` one step in a direction in degrees (-1: none). If a wall is in the way, `who` slides along it or round
// its corner. True: a wall has stopped `who`.
bool move(Instance& who, double direction, double speed, Kind wall = "obj_wall_base");
// Factor for the length of each step. It depends on the room and on the mode of the game.
double stride();
// Keeps `who` from walking onto a conveyor belt against its direction `way`: the belt would only carry `who` back.
// Returns false if the belt may carry `who`, for example because `who` comes from the side. `fastest`: px that `who`
// can walk or fly in a frame. Whoever has moved further was put onto the belt, and the belt may carry them.
bool hold_off(Instance& who, const Instance& belt, Vec way, double fastest);
