#pragma once
#include "items/items.h"

// What items do, in battle and elsewhere.
bool is_worn(int cell);  // an equipment that is on
// Some work on one member, whom the player chooses; some on both, or on nobody.
bool for_one_member(int cell, bool in_battle);
// Gives one of them to a member. False: refused with a hint, and nothing is lost. Sweets and boosters for a skill
// work on the one under the member's cursor.
bool use_item(int cell, Who who);
