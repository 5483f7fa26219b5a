#pragma once
#include "overworld/warp.h"

// The way into the networks and back. Viriv dives; the heroine stays behind and is not drawn.

// Begins a dive and remembers where the heroine stands. False: no dive, as another warp already leaves the room or
// `into` is no network.
bool dive(const Warp& into);
void surface();                // ends the dive and returns to where the heroine stood
bool network_open(int row);    // whether a row of the list of networks, 1 to 5, can be chosen
bool choose_network(int row);  // dives into the network of this row; false: no dive
