#pragma once
#include "sounds.h"

std::string track_recipe(std::string_view name);
Stereo make_track(const Entry& entry);

// A track without the room's echo, not yet cut to its length: the tune, and all that accompanies it.
struct Part {
    Signal dry;   // what both ears hear
    Signal side;  // is added for the left ear and subtracted for the right ear
    Signal wet;   // what room() gets, to make an echo of it
};
struct Parts {
    Part tune, rest;
};
Parts perform(const Entry& entry);
