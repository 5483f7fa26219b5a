#pragma once
#include "overworld/warp.h"

// How Viriv gets into the networks and back. The heroine stays behind and is not drawn.

// Begins a dive and remembers where the heroine stands. Returns false if there is no dive, because the room is changing
// already or `into` is no network.
bool dive(const Warp& into);
void surface();                // ends the dive and goes back to where the heroine stood
bool network_open(int row);    // whether the player can choose this row, 1 to 5, of the menu of networks
bool choose_network(int row);  // dives into the network of this row of the menu; false: no dive
