#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Moves `who` one step in a direction in degrees (-1: none). If a wall is in the way, `who` slides along it or round
// its corner. True: a wall has stopped `who`.
bool move(Instance& who, double direction, double speed, Kind wall = "obj_wall_base");
// Factor for the length of each step. It depends on the room and on the mode of the game.
double stride();
// Keeps `who` from walking onto a conveyor belt against its direction `way`: the belt would only carry `who` back.
// Returns false if the belt may carry `who`, for example because `who` comes from the side or has moved against the
// belt by more than `fastest` px in this frame.
bool hold_off(Instance& who, const Instance& belt, Vec way, double fastest);
