#pragma once
#include "battle/attacks/common.h"

// An attack that the party member can neither evade nor block. After 90 frames `take` removes something from the
// member, such as shields or an item.
Script<> drain(Attacker& t, Sprite glow, void (*take)(Attacker&));
