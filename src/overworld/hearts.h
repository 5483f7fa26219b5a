#pragma once
#include "core/towns.h"
#include "runtime/instance.h"

// How much the people of the six towns like the heroine: points, which never fall, and hearts from 1 to 5.
void first_talk(const Instance& with);                // gives the points for the first talk with this person
constexpr int above_her_head = 36, at_her_head = 28;  // px; values for `up`
// Gives the heroine points in a town. The number of points appears `up` px above her feet and rises; heard: with a
// sound.
void win_over(Heart town, int points, double up = at_her_head, bool heard = true);
