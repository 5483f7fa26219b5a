#pragma once
#include "battle/attacks/common.h"

// The blades of the party member and the enemy lock, and the player presses A as often as possible for five seconds.
//     const bool won = co_await clash(t, where, 0.05);
// A bar from 0 to 1 starts at 0.5 and loses 0.3 a second; each press adds `gain`. The member wins if it ends above 0.5.
Script<bool> clash(Attacker& t, Vec where, double gain);
