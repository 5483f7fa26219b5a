#pragma once
#include "synth.h"

// Effects for the whole signal of an instrument or a track.

// The echo that a room adds to the signal, from all sides. It dies away within so many seconds.
Stereo room(Signal signal, double seconds);

// Lifts what lies above the tunes, where one hears breath, bows and sticks.
void brighten(Stereo& sound);

// Softens the loudest moments, so that they are not cut off.
void bend_peaks(Stereo& sound);
