#pragma once
#include "runtime/instance.h"

// Gives a person who stands in a room a body that stops the heroine. To be called in every frame, because a scene may
// have destroyed the body.
void stand_solid(const Instance& who, Handle& body);

struct Footing;
struct Layered;
// Whether a wall stops the heroine if she moves so, even if it is not active now, because she moves otherwise.
bool stops_her(const Layered& wall, const Footing& footing);

// On the forsaken trail bridges lie above the ground. On a bridge only the walls of the bridges stop the heroine, below
// them only the walls on the ground.
void walk_on_bridges(bool bridges);
bool on_bridges();
