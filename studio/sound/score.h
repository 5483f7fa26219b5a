#pragma once
#include <array>
#include <vector>

#include "recipes.h"

enum class Role { tune, bass, second, chords, pad, drums };

// A sounding note; times in steps from the loop start. A bar has 16 steps, a waltz 12.
struct Note {
    Role role;
    char voice;  // an instrument or a drum
    double start, length;
    int pitch;           // 60 is the C in the middle of the piano
    double force, late;  // late: seconds, below 0 it is early
};
using Chord = std::array<int, 3>;
struct Score {
    std::vector<Note> notes;
    std::vector<Chord> chords;  // two for each bar, from the lead-in on
    int steps = 16, lead = 0, bars = 0;
};

const Track* find_track(std::string_view name);
Score arrange(const Track& track, bool once);
