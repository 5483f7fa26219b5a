#pragma once
#include <cstdint>

// Simulated players of the sky battle and of the ride on the waves. They press buttons until the room is left. The
// reaction time is in seconds. Both return -1 if the room has no such game.
// The sky battle; returns the HP that the pod has left.
int fly(double reaction, std::uint64_t seed = 1);
// The ride on the waves, until the score is `enough`; returns the score.
int ride(double reaction, std::uint64_t seed = 1, int enough = 2000);
