#pragma once

// Flags of two switches in the headquarters. Values: 0 not pressed, 1 pressed, 2 when the heroine has also read what
// the switch did.
constexpr int laser_switch = 308, arrow_switch = 309;
