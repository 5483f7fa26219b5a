#pragma once
#include "scenes/moves.h"
#include "scenes/sequence.h"

// Functions that several scenes of chapter one use.

// Moves the view faster and faster, up (push < 0) or down. Call it in every frame until it returns true: the view has
// reached the speed `fastest`, in px a frame, and stops.
bool drifts(Scene& scene, double push, double fastest);
void look(Facing hers, Facing virivs);  // the heroine and Viriv stand and look in these directions
void both_exclaim();                    // shows a "!" above each member of the party
bool viriv_comes_beside(Scene& scene);  // Viriv disappears, then appears beside the heroine; true when done
