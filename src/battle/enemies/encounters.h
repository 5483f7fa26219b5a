#pragma once
#include "battle/start.h"
#include "runtime/names.h"

// The game's encounters by their number in the maps, for the difficulty of the settings.
// Each enemy may come in three variants; the codex knows them from now on.
BattlePlan encounter(int number, const std::array<int, 3>& variants);
extern const int encounters;

int harder(int id, int level);  // one tier up, or the highest; difficulty_tier() is a level
Sprite ghost_of(int id);        // how an enemy shows himself before the battle
