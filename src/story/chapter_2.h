#pragma once
#include "scenes/sequence.h"

// Functions that several scenes of chapter two use. Call `acts` and `pan` in every frame until they return true.
bool acts(Instance& who, Sprite picture, double last);  // plays an animation up to the frame `last` and stops there
// Moves the view faster and faster, up (push < 0) or down, to the height y. Its speed, in px a frame, changes by `push`
// on every frame.
bool pan(Scene& scene, double push, double y);
void red_flash();  // the screen pulses in red three times, along with three alarms
