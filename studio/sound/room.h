#pragma once
#include "synth.h"

// What happens to a whole signal after its notes have been played.
Signal second_player(const Signal& signal, double phase);  // a little late, now more, now less; phase: from 0 to 1
Signal room(const Signal& signal, double seconds, double size = 1);  // what it answers; silent after so many seconds
void bend_peaks(Stereo& sound);
