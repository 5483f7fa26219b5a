#pragma once
#include "battle/attacks/common.h"

// Blades lock: five seconds of pressing A decide whether the member wins.
//     const bool won = co_await clash(t, where, 0.05);    // what a press is worth; the bar loses 0.3 a second
Script<bool> clash(Attacker& t, Vec where, double gain);
