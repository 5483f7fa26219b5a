#pragma once
#include <span>
#include <string_view>

// recipes.cpp has the recipes of all sounds and instruments, tunes.cpp the music. `Layer` in synth.h
// explains how to read a recipe.

struct Effect {
    double db;                // loudness; all are below 0, and the loudest have -2
    std::string_view layers;  // the recipe
    // The sounds that are made from this recipe. Each is one semitone lower than the sound before it. A number before a
    // name makes that sound so many semitones lower than the recipe instead.
    std::string_view names;
};
extern const std::span<const Effect> effects;

// A word of the voice lines, or a whole line, that does not sound as it is written. It is spelled with the sounds of
// speech.cpp; ' stands before the stressed vowel if this isn't the first one.
struct Word {
    std::string_view written, sounds;
};
extern const std::span<const Word> words;

struct Instrument {
    char letter;              // names it in Track::voices, or a drum in the patterns of a Groove
    std::string_view layers;  // the recipe
    double room;              // how much echo it has, from 0 to 1
    bool many = false;        // true: its players sit to the left and to the right
    double place = 0;         // only for drums: from -1 (right ear) to 1 (left ear)
};
extern const std::span<const Instrument> instruments, drums;

// How bass, chords and drums accompany a tune. Each pattern is one bar long and has a character for each sixteenth
// note: "-" holds the note before it, "." is a rest. The players listen to the tune and to each other, and vary the
// patterns (score.cpp).
struct Groove {
    std::string_view bass;    // 1: the root of the chord; 3, 5, 8: the third, fifth and octave above it
    std::string_view chords;  // 1 2 3: one note of the chord, 1 is the lowest; 4: the 1, an octave up; c: all
    // Drums: a capital letter for each blow, a lower-case letter for a soft one. Sections of strength 2 have the
    // pattern `light`, those of strength 3 and 4 have `full` (see Track::form).
    std::string_view light, full;
    int swing = 50;     // where the second half of a beat begins, in percent of the beat; 50 is even
    double drums = -4;  // loudness of the drums in dB; the tune has 0
    double room = 1.3;  // seconds until the room's echo is silent

    bool fight() const { return drums >= -2; }  // only fights and alarms have such loud drums
    char bassist() const { return fight() ? 'd' : 'b'; }
    bool calm() const { return full.find('K') == full.npos; }  // even the loudest pattern has no kick drum (K)
    bool soft() const { return full.find_first_of("STU") == full.npos; }         // neither snare drum nor toms
    bool gentle() const { return soft() && full.find('K') == full.rfind('K'); }  // and the kick drum once a bar at most
};

// The notes by which one knows a person. A section that begins with them is played by this instrument in every track.
struct Motif {
    std::string_view notes;
    char voice;
};
extern const std::span<const Motif> motifs;

struct Track {
    std::string_view name, key;  // "D" is D major, "Dm" D minor, "D dor" the Dorian mode on D (other modes: see Scale)
    const Groove& groove;
    enum Voice { tune, chords, second, pad };
    std::string_view voices;  // the letter of the instrument that plays each Voice; . for none
    int lead;                 // number of bars that are heard only once, before the loop

    // The order of the sections, such as "A2 c2 | A3 A3' B4":
    //   A to D     the whole section a, b, c or d (see below)
    //   a to d     only the second half of that section
    //   1 to 4     strength: 1 the tune nearly alone, 2 light drums, 3 all instruments, 4 the tune in two parts
    //   '          the section's last bars are replaced by `ending`
    //   |          the loop begins here. Of the section before it, only the last `lead` bars are heard, so that a track
    //              can begin with a few bars in place of a whole section.
    std::string_view form;

    // A section, such as "142+51 589a---9 8-7-65-- 3------- 1-----..", is first its chords, then the tune bar by bar.
    // Chords: for each bar the degree of the scale on which the chord stands.
    //   2+5        two chords in one bar
    //   D          the fifth degree as a major chord, also where the scale has a minor one
    //   M          the fourth degree as a minor chord, also where the scale has a major one
    //   N          in a minor scale: the second degree, a semitone lower, as a major chord
    // Tune: a character for each eighth note, or twice as many for sixteenths.
    //   1 to 9, a to e    degrees of the scale from 1 to 14
    //   x y z             degrees 5 6 7 of the octave below
    //   -                 holds the note, also into the next bar; if it begins just before that bar, it belongs to
    //                     that bar's chord
    //   .                 a rest
    std::string_view a, b, c, ending, d = {};
};
extern const std::span<const Track> tracks;
