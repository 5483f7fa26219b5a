#pragma once
#include "scenes/sequence.h"

// What the scenes of chapter two share. The first two are waited for.
bool acts(Instance& who, Sprite picture, double last);  // plays a picture up to this frame and stays there
bool pan(Scene& scene, double push, double y);          // the view moves ever faster, up or down to this height
void red_flash();                                       // with three alarms
bool relay_to_tell_of();                                // Viriv has mended one in Copernicus
