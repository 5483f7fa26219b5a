#pragma once
#include "runtime/instance.h"

// Gives a person who stands in a room a body that stops the heroine. To be called in every frame, because a scene may
// have destroyed the body.
void stand_solid(const Instance& who, Handle& body);

// On the forsaken trail bridges lie above the ground. On a bridge only the walls of the bridges stop the heroine, below
// them only the walls on the ground.
void walk_on_bridges(bool bridges);
bool on_bridges();
