#pragma once
#include "sounds.h"

std::string track_recipe(std::string_view name);
Stereo make_track(const Entry& entry);

// What is played in a track, before it gets the room's echo and its final length.
struct Part {
    Signal dry;   // what both ears hear
    Signal side;  // is added for the left ear and subtracted for the right ear
    Signal wet;   // what room() gets, to make an echo of it

    explicit Part(std::size_t length) : dry(length), side(length), wet(length) {}
};
enum class Whom { all, tune, rest };  // rest: all who accompany the tune
Part perform(const Entry& entry, Whom whom = Whom::all);
