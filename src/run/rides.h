#pragma once
#include <cstdint>

// Players of the games on the way, by their keys; the reaction time is in seconds. They play on until the room is
// left. -1: that never happened.
int fly(double reaction, std::uint64_t seed = 1);                      // the sky battle; the HP that were left
int ride(double reaction, std::uint64_t seed = 1, int enough = 2000);  // the waves, up to so many points; the score
