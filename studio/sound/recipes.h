#pragma once
#include <span>
#include <string_view>

// The recipes of all stand-in sounds stand in recipes.cpp, the music in tunes.cpp; Layer in synth.h tells how to read
// a recipe.

struct Effect {
    double db;                       // louder or softer than a full-blown sound
    std::string_view layers, names;  // each further name sounds one semitone lower, or as many as the digit before it
};
extern const std::span<const Effect> effects;

struct Instrument {
    char letter;
    std::string_view layers;
    double room;        // how much of it the room answers
    bool many = false;  // as if two played it
    double place = 0;   // of a drum: how much more of it the left ear hears; others sit where their role does
};
extern const std::span<const Instrument> instruments, drums;

// What goes on under a tune. One bar, a character a sixteenth; - holds, . rests. Bass: 1 root, 3 5 8 above it.
// Chords: 1 2 3 their notes from below, 4 the first an octave up, c all. Drums: a letter of `drums`; small, it is soft.
struct Groove {
    std::string_view bass, chords, light, full;
    int swing = 50;     // where in a beat its second half falls, in percent
    double drums = -7;  // dB under the tune
    double room = 1.3;  // seconds until it is silent

    bool calm() const { return full.find('K') == full.npos; }  // no kick drum, not even in full
};

// A section is a text of chords and bars: "1564142+51 589a---9 8-7-65-- ...". Chords: a degree of the scale for each
// bar, D the fifth with its leading note, 2+5 two in one bar. Bars, a character an eighth (or, twice as many, a
// sixteenth): 1 to 9, a to e for 10 to 14, x y z for 5 6 7 below the 1; - holds, also over the bar line, . rests.
// The form names sections and their strength: 1 the bare tune, 2 a light groove, 3 everybody, 4 the tune in two voices.
// A' closes with the bars of `ending`, a small letter is the second half of its section. What stands before the | is
// heard once; of that, only the last bars that `lead` counts.
struct Track {
    std::string_view name, key;  // D major, Dm minor, else the mode
    const Groove& groove;
    std::string_view voices;  // tune, chord line, second voice (sings B), pad; . for nobody
    int lead;
    std::string_view form, a, b, c, ending, d = {};
};
extern const std::span<const Track> tracks;
