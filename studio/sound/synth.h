#pragma once
#include <string>
#include <string_view>
#include <vector>

constexpr int sample_rate = 32000;
constexpr std::size_t samples(double seconds) { return std::size_t(seconds * sample_rate + 0.5); }

using Signal = std::vector<float>;
struct Stereo {
    Signal middle, side;  // left is their sum, right their difference; without a side both ears hear the same
};

// One layer of a recipe such as "tri 659,988 55 d40 e25": wave, Hz, ms of each note, then
//   a d r   attack ms (4), half-life ms (none: it holds), release ms (40)
//   l v u   low-pass Hz (4000), vibrato cents (0), unison: a second one so many cents away (0)
//   e o     echo, each N % of the last; semitones up
//   g w x   level %, start ms, times played
//   b       low-pass Hz of a full blow; softer notes are duller, and each grows duller as it dies away
// Waves: sin tri saw, sqN a pulse N % wide, noi noise around Hz. "440,660" one after the other, "440>880" a glide.
struct Layer {
    enum Wave { sine, triangle, saw, pulse, noise };
    struct Tone {
        double from, to;
    };
    Wave wave = sine;
    double width = 0.5;
    std::vector<Tone> tones;
    double length = 0;  // of each note; this and all below in seconds, Hz or shares of 1
    double attack = 0.004, half_life = 0, release = 0.04;
    double low_pass = 4000, bright = 0, vibrato = 0, unison = 0, echo = 0;
    double higher = 1, level = 1, start = 0;
    int times = 1;

    explicit Layer(std::string_view text);
    void sound(Signal& into, double at, double seconds, Tone tone, double volume) const;
    void finish(Signal& signal, double echo_seconds) const;  // low-pass, echo and level

  private:
    void single(Signal& into, double at, double seconds, Tone tone, double volume) const;
};

std::vector<std::string_view> split(std::string_view text, std::string_view by);

// All layers, joined by " + ". Every frequency is multiplied by `pitch`.
Signal sound(std::string_view recipe, double seconds, double pitch = 1);

// As the ear has it: what lies below 150 Hz hardly counts. Root mean square, 1 is full scale.
double loudness(const Signal& signal);
double loudest(const Signal& signal, double window_seconds);
double loudness_where_it_sounds(const Signal& signal);  // without its rests
void scale(Signal& signal, double factor);              // never beyond the highest peak allowed
constexpr double highest_peak = 0.59;

double decibels(double db);  // as a factor
double semitones(double count);
