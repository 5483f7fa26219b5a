#pragma once
#include "runtime/instance.h"
#include "runtime/maths.h"

// Moves somebody one step along a direction (-1: none) and slides round corners. True when a wall stopped him.
bool move(Instance& who, double direction, double speed, Kind wall = "obj_wall_base");
// How much longer a step is here and now.
double stride();
// Whoever steps onto a belt against its way, and no faster than this, goes on beside it: carried back he would tremble.
bool kept_off(Instance& who, const Instance& belt, Vec way, double fastest);
