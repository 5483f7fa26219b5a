#pragma once
#include "battle/engine/battle.h"

// The fifty cells of the item grid, ten to a row. A cell's number is the item, everywhere.
constexpr int item_cells = 50, first_equipment = 40;
constexpr int battle_mint = 6, gumdrop = 8, skill_booster = 13;  // for the skill under the cursor

double& stock(int cell);     // how many of it she has
void cap_stocks();           // of what can be stacked
int item_picture(int cell);  // of "spr_items"
int item_name(int cell);     // texts
int item_description(int cell);
bool is_worn(int cell);  // an equipment that is on

// Some work on one member, whom the player chooses; some on both, or on nobody.
bool for_one_member(int cell, bool in_battle);
// Gives one of them to a member. False: refused with a hint, and nothing is lost. Sweets and boosters for a skill
// work on the one under the member's cursor.
bool use_item(int cell, Who who);
