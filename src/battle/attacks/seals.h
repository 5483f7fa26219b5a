#pragma once
#include "battle/attacks/common.h"

// Three learned skills of each member cannot be chosen until an attack lifts the seal or the fight is over. A row:
//     {.name = "skill seal", .guard = Guard::hidden, .staged = false, .rest = 0, .play = seal_skills}
Script<> seal_skills(Attacker& t);
Script<> seal_skills(Attacker& t, SoundName cast);
void lift_seals();
