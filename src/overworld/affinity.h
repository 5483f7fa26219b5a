#pragma once
#include "core/towns.h"
#include "runtime/instance.h"

// What the six towns think of the heroine: points that only grow, and hearts from 1 to 5.
void first_talk(const Instance& with);  // the first word with somebody pays once
// A reward: points, a number over her head, a sound.
void win_over(Heart town, int points, double up = 28, bool heard = true);
int hearts_of(Heart town);  // 1 to 5
constexpr int hearts_flag(Heart town) { return 390 + static_cast<int>(town); }
