#pragma once
#include "synth.h"

// The waves of a Layer that are not a circuit's but an instrument's: strings, pipes and throats, and who plays them.

struct Held {
    double at, seconds, from, to, force;  // to: the frequency to which it glides
    // As in Layer. apart: how many cents the players lie apart.
    double attack, release, half_life, low_pass, vibrato, apart, level;
};

struct Body;    // what makes a bowed, blown or sung tone; see players.cpp
struct Struck;  // bars, glasses and the like
const Body* find_body(std::string_view name);
const Struck* find_struck(std::string_view name);

// Bowed, blown or sung: the tone lasts as long as its players want. `first`: the number of the first one.
void hold(Signal& into, const Body& body, const Held& note, int first, int players);
// Struck, or plucked at this place of the string, from 0 to 0.5: each partial fades in its own time, the higher the
// sooner.
void strike(Signal& into, const Struck& what, const Held& note, int player);
void pluck(Signal& into, double place, const Held& note, int player);
