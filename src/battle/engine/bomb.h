#pragma once
#include "runtime/instance.h"

// The Cheesecake Bomb, a skill of the heroine. Only one can stand on the battlefield. Before the first action of each
// round the engine lowers its countdown; at 0 it explodes.
struct Bomb : Instance {
    int countdown = 4;
    // y of the bomb from the beginning of a round until its countdown is lowered. For the rest of the round the bomb is
    // lower, hidden behind the HUD.
    double rest_y = 0;
    bool spent = false;  // it has exploded, and all its damage is done
};
extern const The<Bomb> bomb;
