#pragma once
#include <array>

#include "battle/start.h"
#include "core/condition.h"
#include "runtime/instance.h"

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
