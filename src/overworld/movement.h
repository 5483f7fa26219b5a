#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Moves somebody one step along a direction (-1: none) and slides round corners. True when a wall stopped him.
bool move(Instance& who, double direction, double speed, Kind wall = "obj_wall_base");
// How much longer a step is here and now.
double stride();
// Leads whoever steps into a belt's mouth against its way, and no faster than this, on beside it: carried back he would
// tremble. False: the belt takes him.
bool hold_off(Instance& who, const Instance& belt, Vec way, double fastest);
