#pragma once

// On the forsaken trail bridges lie above the ground. The heroine meets only the walls of her own level.
void walk_on_bridges(bool bridges);
bool on_bridges();
