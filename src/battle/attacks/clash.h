#pragma once
#include "battle/attacks/common.h"

// The blades of the member and the enemy lock, and the player presses A for five seconds. True: the member wins.
//     const bool won = co_await clash(t, where, 0.05);
// `gain` is what a press adds to the bar. The bar loses 0.3 a second and must end above 0.5, its middle.
Script<bool> clash(Attacker& t, Vec where, double gain);
