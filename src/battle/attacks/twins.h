#pragma once
#include "battle/attacks/common.h"

// What two species do in the same way, each with its own things.

// Rocks gather before him, one a lane but for one lane; then they fly.
struct Rocks {
    Kind thing = {};
    Tiers<Sprite> looks = {};
    std::array<double, 3> speed = {};
    double size = 1;
};
Script<> rock_waves(Attacker& t, Rocks how);

// Up to three places are marked in a row, the last one under the member. Then they are struck in the same order, and
// only the last strike hurts.
struct Marks {
    Kind mark = {};
    double above = 0, behind = 0;  // the member's feet, the member
    std::array<int, 3> tempo = {};
    SoundName sound = {};
    Handle (*strike)(Attacker&, double x, bool last) = nullptr;
    bool lands = false;  // and the attack waits for it
};
Script<> marked_strikes(Attacker& t, Marks how);
