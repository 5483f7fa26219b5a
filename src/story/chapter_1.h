#pragma once
#include "overworld/warp.h"
#include "scenes/moves.h"
#include "scenes/sequence.h"

// What several scenes of chapter one use.

// Call on every frame: the view moves faster and faster, up (push < 0) or down. At the speed `fastest`, in px a frame,
// it stops, and the result is true.
bool drifts(Scene& scene, double push, double fastest);
void look(Facing hers, Facing virivs);  // the heroine and Viriv stand and look in these directions
void both_exclaim();                    // shows a "!" above each member of the party
bool viriv_comes_beside(Scene& scene);  // Viriv disappears, then appears beside the heroine; true when done
