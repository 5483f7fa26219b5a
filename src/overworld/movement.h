#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Moves `who` one step in a direction in degrees (-1: none). If a wall is in the way, `who` slides along it or round
// its corner. True: a wall has stopped `who`.
bool move(Instance& who, double direction, double speed, Kind wall = "obj_wall_base");
// Factor for the length of each step. It depends on the room and on the mode of the game.
double stride();
// For somebody who walks onto a conveyor belt against its direction `way`, at up to `fastest` px per frame: the belt
// would carry `who` back at each step, so `who` stays off it and walks past it. False: the belt may carry `who`.
bool hold_off(Instance& who, const Instance& belt, Vec way, double fastest);
