#pragma once
#include "overworld/warp.h"

// How Viriv gets into the networks and back. The heroine stays behind and is not drawn.

// The numbers of the seven networks. The player can choose the first five from a menu, where they are rows 1 to 5.
namespace network {
enum Number { shutter = 1, relays, firewalls, digit, vault, password, behind_the_password };
constexpr int in_menu = vault;
}

// Begins a dive and remembers where the heroine stands. Returns false if there is no dive, because the room is changing
// already or `into` is no network.
bool dive(const Warp& into);
void surface();                // ends the dive and goes back to where the heroine stood
bool network_open(int row);    // whether the player can choose this row of the menu of networks
bool choose_network(int row);  // dives into the network of this row of the menu; false: no dive
