#pragma once
#include "core/party.h"
#include "items/items.h"

// What items do, in battle and elsewhere.
bool is_worn(int cell);  // whether the item is equipment that a party member has put on
// Whether the player must choose a party member for the item. Other items work on both members, or on none.
bool for_one_member(int cell, bool in_battle);
// Uses up one item on a party member, or puts equipment on or off. If the item cannot be used now, this shows a hint
// that tells why, and returns false. Gumdrops and skill boosters work on the skill under the member's cursor.
bool use_item(int cell, Who who);
