#pragma once
#include "sounds.h"

std::string track_recipe(std::string_view name);
Signal make_track(const Entry& entry);

// The same track before the room answers and its end meets its beginning.
struct Part {
    Signal dry, wet;  // wet: what the room hears of it
};
struct Parts {
    Part tune, rest;
};
Parts perform(const Entry& entry);
