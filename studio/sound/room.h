#pragma once
#include "synth.h"

// What happens to a whole signal after its notes have been played.
void chorus(Signal& signal);                        // as if two played it
Signal room(const Signal& signal, double seconds);  // what it answers; silent after so many seconds
void bend_peaks(Signal& signal);
