#pragma once
#include "runtime/instance.h"

// The Cheesecake Bomb. Only one can stand on the battlefield. It moves and explodes by itself, but the engine counts it
// down, before the first action of a round.
struct Bomb : Instance {
    int countdown = 4;
    double rest = 0;     // y of the bomb while it is counted down
    bool spent = false;  // it has exploded, and all its damage is done
};
extern const The<Bomb> bomb;
