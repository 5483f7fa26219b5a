#pragma once
#include "scenes/sequence.h"

extern const Sequence the_last_evening;  // second part of the story's last scene, after the clash at sunset
extern const Cues in_the_last_evening;   // what they do while they talk there
