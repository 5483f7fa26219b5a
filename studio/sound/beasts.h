#pragma once
#include "players.h"

// The waves of a Layer that are the voices of beasts. One hears how large each is, and what it is made of.

struct Beast;  // see beasts.cpp
const Beast* find_beast(std::string_view name);
// One growl. Its pitch rises a little above the line from `from` to `to`, as the mouth opens and closes again.
void growl(Signal& into, const Beast& beast, const Held& note);
