#pragma once
#include "synth.h"

// Effects for the whole signal of an instrument or a track.

// The same notes as if another player played them: a little later, by a delay that changes all the time. `phase`, from
// 0 to 1, is where this change begins, so that two such players differ.
Signal second_player(const Signal& signal, double phase);

// The echo that a room adds to the signal. It dies away within so many seconds.
Signal room(const Signal& signal, double seconds, double size = 1);

// Softens the loudest moments, so that they are not cut off.
void bend_peaks(Stereo& sound);
