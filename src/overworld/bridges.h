#pragma once

// On the forsaken trail bridges lie above the ground. On a bridge only the walls of the bridges stop the heroine, below
// them only the walls on the ground.
void walk_on_bridges(bool bridges);
bool on_bridges();
