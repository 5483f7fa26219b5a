#pragma once
#include "overworld/warp.h"

// The way into the networks and back. She stays behind, unseen; Viriv dives.
bool dive(const Warp& into);   // from a spot or a list; remembers where she stood. False: she leaves the room already
void surface();                // back to that place
bool network_open(int row);    // of the list of networks, 1 to 5
bool choose_network(int row);  // dives at once; false: it is not open
