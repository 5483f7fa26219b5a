#pragma once
#include "battle/attacks/common.h"

// Blades lock: five seconds of pressing A decide. 2: the member has won, 1: he has not.
//     const int result = co_await clash(t, where, 0.05);    // what a press is worth; the bar loses 0.3 a second
Script<int> clash(Attacker& t, Vec where, double gain);
