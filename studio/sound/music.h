#pragma once
#include "sounds.h"

std::string track_recipe(std::string_view name);
Stereo make_track(const Entry& entry);

// One part of a track, the tune or what accompanies it, before it gets the room's echo and its final length.
struct Part {
    Signal dry;   // what both ears hear
    Signal side;  // is added for the left ear and subtracted for the right ear
    Signal wet;   // what room() gets, to make an echo of it

    explicit Part(std::size_t length) : dry(length), side(length), wet(length) {}
};
struct Parts {
    Part tune, rest;
};
Parts perform(const Entry& entry);
