#pragma once

// On the forsaken trail bridges lie above the ground. The heroine is stopped only by the walls of the level on which
// she walks.
void walk_on_bridges(bool bridges);
bool on_bridges();
