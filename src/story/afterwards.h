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

// Shared by the three quests after the end of the story: the beach, the corporation, and the trail of Dereze. These
// flags count how far each quest is.
using flags::beach, flags::corporation, flags::trail;

// clang-format off
// A scene after a battle: the dark screen becomes clear again, then the flag `chain` is set to `stage`.
template <int chain, int stage>
constexpr Row comes_out[] = {
    fade(60, 0, 0.05, [](Scene& s) { music_mode = MusicMode::room; s.end({.flag = chain, .value = stage}); }),
};
// clang-format on

// A battle against stronger forms of known enemies. A scene of the runner begins it with take_on.
struct Duel {
    std::array<int, 3> enemies;  // ids for normal difficulty; on a higher one, stronger forms replace them
    Boss boss;
    The<> centre;          // the camera follows it during the battle
    Few<Kind, 6> figures;  // figures of the room that are hidden when the battle begins
    Aftermath after;
};
extern const Duel three_rivals;
bool warned();  // call on every frame: silence, and the word WARNING; true once the player has seen it
void take_on(const Duel& duel);
