#pragma once

constexpr int laser_switch = 308, arrow_switch = 309;  // flags of two switches in the headquarters
// Values of the flags of switches. explained: the heroine has also read what the switch did.
constexpr int not_pressed = 0, pressed = 1, explained = 2;
