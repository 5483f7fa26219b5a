#pragma once
#include "sounds.h"

// A sounding note of a track; times in steps, of which a bar has 16 (a waltz 12), from the loop start.
struct Note {
    char voice;  // see `instruments`
    double start, length;
    int pitch;  // 60 is the C in the middle of the piano; 0 for drums
    double volume = 1;
    bool melody = false;
};
struct Score {
    std::vector<Note> notes;
    std::vector<std::vector<int>> chords;  // the pitch classes of each bar, from the lead-in on
    int steps = 16, lead = 0, bars = 0;
};

std::string track_recipe(std::string_view name);
Score score(const Entry& entry);
Signal make_track(const Entry& entry);
