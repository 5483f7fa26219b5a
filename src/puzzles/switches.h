#pragma once

// The flags of two switches in the headquarters: 0 untouched, 1 from the click on, 2 when the heroine has read what the
// switch did.
constexpr int laser_switch = 308, arrow_switch = 309;
