#pragma once
#include <array>
#include <vector>

#include "recipes.h"

enum class Role { tune, bass, second, chords, pad, drums };

// One note of an instrument or drum. A step is a sixteenth note: a bar has 16 of them, in a waltz 12.
struct Note {
    Role role;
    char voice;            // the letter of the instrument or drum
    double start, length;  // in steps; start counts from the loop start and is negative before it
    int pitch;             // in semitones; 60 is the C in the middle of the piano
    double force;          // how loud it is played, around 1
    double late;           // seconds after its exact time; negative: before it
};
using Chord = std::array<int, 3>;
struct Score {
    std::vector<Note> notes;
    std::vector<Chord> chords;           // two for each bar, including those before the loop
    int steps = 16, lead = 0, bars = 0;  // steps in a bar; bars before the loop; bars of the loop
};

const Track* find_track(std::string_view name);
Score arrange(const Track& track, bool once);  // once: it does not loop, and ends with a held chord
