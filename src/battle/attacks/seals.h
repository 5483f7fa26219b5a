#pragma once
#include "battle/attacks/common.h"

// Seals three learned skills of each party member: the player cannot choose them until an attack calls lift_seals() or
// the fight is over. An attack that only does this is one row in a table of type Attacks:
//     {.name = "skill seal", .guard = Guard::hidden, .staged = false, .rest = 0, .play = seal_skills}
Script<> seal_skills(Attacker& t);
Script<> seal_skills(Attacker& t, SoundName cast);
void lift_seals();
