#pragma once
#include <vector>

#include "recipes.h"

// A sounding note; times in steps from the loop start. A bar has 16 steps, a waltz 12.
struct Note {
    char voice;  // an instrument or a drum
    double start, length;
    int pitch;  // 60 is the C in the middle of the piano
    double volume = 1;
    bool melody = false;
};
struct Score {
    std::vector<Note> notes;
    std::vector<std::vector<int>> chords;  // the pitch classes of each bar, from the lead-in on
    int steps = 16, lead = 0, bars = 0;
};

const Track* find_track(std::string_view name);
Score arrange(const Track& track, bool once);
