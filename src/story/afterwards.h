#pragma once
#include <array>

#include "battle/start.h"
#include "core/audio.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/state.h"
#include "runtime/instance.h"
#include "scenes/sequence.h"
#include "story/together.h"

// What comes after the story: a summer at the beach, a corporation in need, a trail that calls Dereze.
using flags::beach, flags::corporation, flags::trail;

// clang-format off
// They come out of the dark where the fight before has left them.
template <int chain, int stage>
constexpr Row comes_out[] = {
    fade(60, 0, 0.05, [](Scene& s) { music_mode = MusicMode::room; s.end({.flag = chain, .value = stage}); }),
};
// clang-format on

// A fight that a scene of the runner begins by itself, against somebody's higher forms.
struct Duel {
    std::array<int, 3> enemies;  // of the normal difficulty
    int boss;                    // layout
    The<> centre;                // the view stays with it
    Few<Kind, 6> figures;        // make room for the fighters
    Aftermath after;
};
extern const Duel three_rivals;
bool warned();  // every frame: silence, and the word that slams down
void take_on(const Duel& duel);
