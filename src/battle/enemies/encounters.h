#pragma once
#include "battle/start.h"
#include "runtime/names.h"

// Returns the plan for the battle with this number, the `encounter_value` of the maps, at the difficulty of the
// settings. `variants`: one of three variants (1 to 3) for each enemy. The codex shows these enemies from now on.
BattlePlan encounter(int number, const std::array<int, 3>& variants);
extern const int encounters;

// Returns the id of the same enemy for a higher difficulty. `level` is one of `tiers`: base changes nothing, ex is
// one tier up, zx is the highest tier.
int harder(int id, int level);
Sprite ghost_of(int id);  // the picture of an enemy that fades in before the battle
