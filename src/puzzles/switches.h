#pragma once

// The switches of the headquarters: 0 untouched, 1 from the click on, 2 when the heroine has read what it did.
constexpr int laser_switch = 308, arrow_switch = 309;
