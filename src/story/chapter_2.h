#pragma once
#include "dialogue/sequence.h"

// What the scenes of chapter two share. The first two are waited for.
bool acts(Instance& who, Sprite picture, double last);  // plays a picture up to this frame and stays there
bool pan(Scene& scene, double push, double y);          // the view moves ever faster, up or down to this height
void red_flash();                                       // with three alarms
void stay_beside();  // Viriv keeps her place to the right of the heroine until they walk
