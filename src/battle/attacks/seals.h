#pragma once
#include "battle/attacks/common.h"

// Seals three learned skills of each member. They cannot be chosen until an attack calls lift_seals() or the fight is
// over. The row of such an attack:
//     {.name = "skill seal", .guard = Guard::hidden, .staged = false, .rest = 0, .play = seal_skills}
Script<> seal_skills(Attacker& t);
Script<> seal_skills(Attacker& t, SoundName cast);
void lift_seals();
