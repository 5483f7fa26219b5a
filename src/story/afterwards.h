#pragma once
#include "core/audio.h"
#include "core/flags.h"
#include "scenes/sequence.h"
#include "story/together.h"

// This header is shared by the three quests after the end of the story: the beach, the drinks company, and the trail on
// which Dereze looks for his lost town. Each of these flags tells how far its quest is. The file core/quest_steps.h has
// names for their values.
using flags::beach, flags::corporation, flags::trail;

// clang-format off
// A scene after a battle: the dark screen becomes clear again, then the flag `chain` is set to `stage`.
template <int chain, int stage>
constexpr Row comes_out[] = {
    fade(60, 0, 0.05, [](Scene& s) { music_mode = MusicMode::room; s.end({.flag = chain, .value = stage}); }),
};
// clang-format on
