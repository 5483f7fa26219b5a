#pragma once
#include "overworld/warp.h"

// The way into the networks and back. She stays behind, unseen; Viriv dives.
void dive(const Warp& into);   // from a spot or a list; remembers where she stood
void surface();                // back to that place
bool network_open(int row);    // of the list of networks, 1 to 5
bool choose_network(int row);  // false: not now. The trigger under her feet takes her there
