#pragma once
#include <span>
#include <string>
#include <string_view>
#include <vector>

constexpr int sample_rate = 32000;  // samples a second
constexpr std::size_t samples(double seconds) { return std::size_t(seconds * sample_rate + 0.5); }

using Signal = std::vector<float>;
struct Stereo {
    Signal middle, side;  // left ear: middle + side, right ear: middle - side; an empty `side` means mono
};

// One layer of a recipe, such as "tri 659,988 55 d40 e25": the wave, its notes in Hz, the length of each note in ms,
// then letters with a number. In brackets: the value that counts if a recipe lacks the letter.
//   wave       sin, tri (triangle), saw, sq25 (a pulse 25 % wide), noi (noise around the given Hz);
//              str25 (a string plucked at 25 % of its length); wood, metal, glass, ... (struck) and bow, air, reed,
//              ah, ... (held tones; see players.cpp); grimrock, riptide, ... (see beasts.cpp: a beast growls)
//   notes      440,660 are two notes, one after the other; 440>880 is one note that glides up
//   a          ms until the note is at its loudest (4)
//   d          ms in which it then fades to half its loudness (none: it does not fade)
//   r          ms that the end of the note takes (40)
//   l          frequencies above so many Hz are softened (4000)
//   b          the same for a note at full force; softer notes are duller, and a note grows duller while it fades
//   v u        vibrato in cents (0); a second voice so many cents beside the first (none)
//   n          how many players a held tone has, up to u cents beside the note (1)
//   e          echo: each is so many % as loud as the one before (none)
//   o g        semitones higher (0); loudness in % (100)
//   w x        ms until the layer begins (0); how many times its notes are played (1)
//   j          each note comes up to so many ms late and softer, by chance: sparks, drops (0)
struct Layer {
    enum Wave { sine, triangle, saw, pulse, noise, string, struck, body, beast };
    struct Tone {
        double from, to;
    };
    Wave wave = sine;
    double width = 0.5;
    std::vector<Tone> tones;
    double length = 0;  // length of each note in seconds
    // Times are in seconds, frequencies in Hz. What is written as 100 % in a recipe is 1 here.
    double attack = 0.004, half_life = 0, release = 0.04;
    double low_pass = 4000, bright = 0, vibrato = 0, unison = 0, echo = 0;
    double higher = 1, level = 1, start = 0, late = 0;
    int times = 1, players = 1;
    const struct Body* held = nullptr;
    const struct Struck* rings = nullptr;
    const struct Beast* growls = nullptr;

    explicit Layer(std::string_view text);
    // Adds a note, which is heard from at most `attack` before `at` until `release` after its end.
    // player: each sounds different.
    void sound(Signal& into, double at, double seconds, Tone tone, double volume, int player = 0) const;

  private:
    template <class Shape>
    void single(Signal& into, double at, double seconds, Tone tone, double volume, Shape shape) const;
};

std::vector<std::string_view> split(std::string_view text, std::string_view by);

// Plays a recipe, whose layers are joined by " + ". Every frequency is multiplied by `pitch`.
Signal sound(std::string_view recipe, double seconds, double pitch = 1);

// Adds the second signal to the first one, from the sample `begin` on and as far as there is room.
void add(Signal& to, const Signal& from, float loud = 1, std::size_t begin = 0);

// How loud a signal is for the ear: its root mean square (1 is full scale), where tones below 150 Hz hardly count.
double loudness(std::span<const float> signal);
// Several players may silence each other, as their waves happen to meet. With this factor they are as loud as each by
// himself adds up to: `alone` is the sum of the squares of those loudnesses.
double evened(double alone, const Signal& all);
double loudest(const Signal& signal, double window_seconds);  // the loudness of the loudest moment of that length
// The square of the loudness in each window of so many samples.
std::vector<double> energy(std::span<const float> signal, std::size_t window);
double loudness_where_it_sounds(const std::vector<double>& energy);  // without the rests

double decibels(double db);      // the factor for the amplitude: decibels(-6) is about 0.5
double semitones(double count);  // the factor for the frequency: semitones(12) is 2
