#pragma once
#include "battle/start.h"
#include "runtime/names.h"

// The battle of an encounter, by its number in the maps, for the difficulty of the settings. `variants` chooses one of
// three variants (1 to 3) for each enemy. The codex notes the enemies.
BattlePlan encounter(int number, const std::array<int, 3>& variants);
extern const int encounters;

// The same enemy for a higher difficulty. `level` is like difficulty_tier(): 0 changes nothing, 1 is one tier up, 2 is
// the highest tier.
int harder(int id, int level);
Sprite ghost_of(int id);  // the picture that announces an enemy before the battle
