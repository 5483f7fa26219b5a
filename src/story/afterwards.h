#pragma once
#include <array>

#include "battle/start.h"
#include "core/audio.h"
#include "core/condition.h"
#include "core/flags.h"
#include "runtime/instance.h"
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

// A battle against stronger forms of known enemies. A scene begins it with take_on().
struct Duel {
    std::array<int, 3> enemies;  // ids for normal difficulty; on higher difficulties stronger forms replace them
    Boss boss;
    The<> centre;          // the camera follows this instance during the battle
    Few<Kind, 6> figures;  // figures of the room that are hidden when the battle begins
    Aftermath after;
};
extern const Duel three_rivals;
// Stops the music and shows the word WARNING. Call it in every frame until it returns true.
bool warned();
void take_on(const Duel& duel);
