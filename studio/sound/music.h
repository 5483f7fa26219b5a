#pragma once
#include "sounds.h"

std::string track_recipe(std::string_view name);
Stereo make_track(const Entry& entry);

// The same track before the room answers and its end meets its beginning.
struct Part {
    Signal dry, side, wet;  // side: how much more of it the left ear hears; wet: what the room does
};
struct Parts {
    Part tune, rest;
};
Parts perform(const Entry& entry);
