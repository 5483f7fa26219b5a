#pragma once
#include "synth.h"

// Says a recipe such as "zorar 0 ekoh slash": who speaks, how many semitones higher than usual (one digit), then words
// as they sound (see `Word` in recipes.h). They are spoken as fast as the seconds demand. A word that begins with "!" is
// a cry, which falls from a high tone.
Signal speak(std::string_view recipe, double seconds);
