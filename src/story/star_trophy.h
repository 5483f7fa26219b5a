#pragma once

void award_star();  // begins the scene of the star trophy; at its end the player can move the heroine again
