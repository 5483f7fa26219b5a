#pragma once
#include <span>
#include <string_view>

// The recipes of all stand-in sounds and music stand in recipes.cpp; Layer in synth.h tells how to read one.

struct Effect {
    double db;                       // louder or softer than a full-blown sound
    std::string_view layers, names;  // each further name sounds one semitone lower
};
extern const std::span<const Effect> effects;

struct Instrument {
    char letter;
    std::string_view layers;
};
extern const std::span<const Instrument> instruments, drums;

// Two bars, a character an eighth: a degree of the scale (a is 10), - holds, . rests.
struct Motif {
    char letter;
    std::string_view notes;
};
extern const std::span<const Motif> motifs;

// One bar, a character a sixteenth. Bass: 1 root, 5 fifth, 8 octave. Chords: 1 2 3 their notes from below,
// 4 the first an octave up, c all. Drums: K kick, S snare, H hat.
struct Pattern {
    std::string_view bass, chords, drums;
    int bars = 1;  // that a chord lasts
};

// Voices: melody, chord line, then p for a pad. Motifs: the first for the tune, the last for its answer.
// The bars after the lead-in fill the time between the loop points in the catalogue: that sets the tempo.
struct Track {
    std::string_view name, key, chords;
    Pattern pattern;
    std::string_view voices, motifs;
    int lead, bars;
};
extern const std::span<const Track> tracks;
