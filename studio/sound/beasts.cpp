#include "beasts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>

#include "runtime/maths.h"
#include "throat.h"

namespace {
// What is hollow has resonances; how they lie tells its shape and what it is made of.
struct Material {
    std::array<double, 5> tones;  // times the lowest resonance
    double width;                 // of each resonance beside its frequency: soft walls swallow the tone
    double least;                 // Hz, so wide at least
};
constexpr Material flesh{{1, 3, 5, 7, 9}, 0.1, 60};  // a tube that is open at one end
constexpr Material wood{{1, 2.4, 3.9, 6.2, 8.8}, 0.035, 18};
constexpr Material stone{{1, 1.6, 2.7, 4.1, 6.7}, 0.05, 20};
constexpr Material metal{{1, 2.76, 5.4, 8.93, 13.3}, 0.006, 5};
}

struct Beast {
    std::string_view name;
    const Material& made_of;
    double lowest;   // Hz, of the lowest resonance: 500 is a man's throat, 17 cm long
    double opens;    // how far the mouth opens: so much the resonances rise in the middle, 0.3 = 30 %
    double split;    // how much softer each second pulse is: from 0.3 on one hears a growl an octave below
    double rough;    // how irregular the pulses are, from 0 to 1
    double air;      // how much breath there is beside the pulses; 1: nothing but breath
    double flutter;  // how often the voice trembles in a second: wings, a tongue, a sob
    double depth;    // how much it trembles, from 0 to 1
    double knocks;   // how many grains, drops or teeth of a wheel strike in a second
    double wet;      // 0: they are knocks; 1: they are bubbles
};

namespace {
// clang-format off
constexpr Beast beasts[] = {
    //              made of  lowest opens split rough  air flutter depth knocks wet
    {"hyperbee",     flesh,    900, 0.10, 0.15, 0.10, 0.06,  31, 0.60,   0, 0},  // wings
    {"grimrock",     stone,    118, 0.05, 0.55, 0.60, 0.30,   0, 0,    150, 0},  // rocks that grind
    {"moleculoid",   metal,    420, 0.00, 0.10, 0.05, 0.10, 7.5, 0.75,   0, 0},  // glass balls, and somebody who sobs
    {"riptide",      flesh,    300, 0.35, 0.45, 0.30, 0.25,  17, 0.45,  44, 1},
    {"specter",      wood,     330, 0.45, 0.00, 0.00, 0.94,   5, 0.30,   0, 0},  // wind in an empty hood
    {"avirell",      flesh,   1250, 0.25, 0.30, 0.22, 0.30,   0, 0,      0, 0},
    {"kaprosaur",    flesh,    480, 0.30, 0.10, 0.12, 0.15,  10, 0.70,   0, 0},  // bleats
    {"hydravine",    wood,     260, 0.15, 0.40, 0.70, 0.10,   0, 0,     26, 0},  // creaks and snaps
    {"replia",       flesh,    680, 0.20, 0.10, 0.20, 0.90,  24, 0.60,   0, 0},  // hisses
    {"pyrowyrm",     flesh,    190, 0.60, 0.50, 0.35, 0.60,   0, 0,      0, 0},
    {"slinky",       metal,    610, 0.20, 0.00, 0.05, 0.08,  13, 0.50,   0, 0},  // a squeak on a spring
    {"kerberos",     flesh,    420, 0.60, 0.45, 0.30, 0.25,   0, 0,      0, 0},
    {"psychozoa",    flesh,    640, 0.50, 0.00, 0.02, 0.05,   6, 0.80,  16, 1},
    {"xenotaur",     flesh,    310, 0.50, 0.00, 0.08, 0.10,   0, 0,      0, 0},  // a bull
    {"corruptoid",   flesh,    520, 0.70, 0.60, 0.50, 0.15,  12, 0.50,  70, 1},
    {"chronos",      metal,    165, 0.02, 0.35, 0.04, 0.12, 6.7, 0.65,   0, 0},  // a bell that beats like a clock
    {"lumiknight",   metal,    300, 0.10, 0.30, 0.10, 0.45,   0, 0,      0, 0},  // a breath in a helmet
    {"machine",      metal,    230, 0.00, 0.20, 0.00, 0.05,   0, 0,     46, 0},
    {"man",          flesh,    500, 0.30, 0.10, 0.05, 0.12,   0, 0,      0, 0},
    {"stomach",      flesh,    210, 0.40, 0.30, 0.50, 0.05,   9, 0.60,  34, 1},
};
// clang-format on

// A drop or a bubble: its tone rises while it fades.
struct Bubble {
    double turn = 0, step = 0, loud = 0;
    double next() {
        turn += step;
        step *= 1.0004;
        loud *= 0.9982;
        return loud * maths::sin(2 * pi * (turn - std::floor(turn)));
    }
};
}

const Beast* find_beast(std::string_view name) {
    const auto found = std::ranges::find(beasts, name, &Beast::name);
    return found == std::end(beasts) ? nullptr : found;
}

void growl(Signal& into, const Beast& beast, const Held& note) {
    constexpr std::size_t control = 32;  // samples for which one value of the pitch and of the mouth is used
    constexpr double rises = 3;          // semitones, in the middle
    constexpr double usual = 0.3;        // loudness of every beast in a recipe without g
    const std::size_t begin = std::min(samples(note.at), into.size());
    const std::size_t end = std::min(samples(note.seconds + note.release), into.size() - begin);
    Signal own(end);
    std::uint32_t dice = 1;
    const auto chance = [&] {  // from -1 to 1
        dice ^= dice << 13;
        dice ^= dice >> 17;
        dice ^= dice << 5;
        return dice / 2147483648.0 - 1;
    };
    std::array<Resonator, 5> hollow;
    std::array<Bubble, 4> bubbles;
    std::size_t bubble = 0;
    double turn = 0, step = 0, pulse = 1, odd = 0, late = 1, knock = 0, until = 0, strength = 0;
    for (std::size_t i = 0; i < end; ++i) {
        if (i % control == 0) {
            const double t = double(i) / sample_rate, done = std::min(1.0, t / note.seconds);
            const double arch = 4 * done * (1 - done);
            const double hz = note.from * maths::pow(note.to / note.from, done) * semitones(rises * arch);
            step = hz * late / sample_rate;
            const double lowest = beast.lowest * (1 + beast.opens * (arch - 0.5));
            for (std::size_t k = 0; k < hollow.size(); ++k) {
                const double at = lowest * beast.made_of.tones[k];
                hollow[k].tune(at, std::max(beast.made_of.least, at * beast.made_of.width));
            }
            const double fades = t < note.seconds ? 1 : std::max(0.0, 1 - (t - note.seconds) / note.release);
            const double trembles = 1 - beast.depth * (0.5 - 0.5 * maths::cos(2 * pi * beast.flutter * t));
            strength = std::min(1.0, t / note.attack) * fades * fades * trembles;
        }
        turn += step;
        if (turn >= 1) {
            turn -= 1;
            odd = 1 - odd;
            pulse = (1 - beast.split * odd) * (1 - 0.5 * beast.rough * (1 + chance()));
            late = 1 + 0.25 * beast.rough * chance();
        }
        const double noise = chance(), open = turn < 0.6 ? 1 : 0.35;  // one breathes through open cords
        double source = (1 - beast.air) * pulse * cords(turn, step, 0.6, 0) + beast.air * open * 0.5 * noise;
        double drops = 0, sound = 0.05 * source;
        if (beast.knocks > 0) {
            if (--until < 0) {
                until = sample_rate / beast.knocks * (1 + 0.8 * chance());
                const double loud = 0.55 + 0.45 * chance();
                if (beast.wet > 0)
                    bubbles[bubble++ % bubbles.size()] = {0, beast.lowest * (1.6 + chance()) / sample_rate, 0.3 * loud};
                else
                    knock = loud;
            }
            source += 1.5 * knock * noise;
            knock *= 0.985;
            for (Bubble& one : bubbles) drops += one.next();
        }
        double share = 1;
        for (Resonator& one : hollow) {
            sound += share * one.noise(source);
            share *= -0.8;
        }
        own[i] = float(strength * (sound + drops));
    }
    const double factor = note.level * note.force * usual / std::max(loudest(own, 0.05), 1e-9);
    for (std::size_t i = 0; i < end; ++i) into[begin + i] += float(factor * own[i]);
}
