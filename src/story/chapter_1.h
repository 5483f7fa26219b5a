#pragma once
#include "overworld/warp.h"
#include "scenes/moves.h"
#include "scenes/sequence.h"

// What the scenes of chapter one share.
bool drifts(Scene& scene, double push, double fastest);  // it moves ever faster up (push < 0) or down, and stops
void look(Facing hers, Facing virivs);                   // both stand and look
void both_start();                                       // a "!" over each of them
bool viriv_comes_beside(Scene& scene);                   // out of sight first; both look up
