#pragma once
#include "battle/attacks/common.h"

// Attacks that two species have in common, each with its own sprites and speeds.

// One rock appears before the enemy on each lane but one. Then the rocks fly at the member.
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
    double above = 0;   // px from the member's feet up to the marks
    double behind = 0;  // the marks' depth, counted from the member's
    std::array<int, 3> tempo = {};
    SoundName sound = {};
    Handle (*strike)(Attacker&, double x, bool last) = nullptr;
    bool lands = false;  // the attack waits until the last strike is gone
};
Script<> marked_strikes(Attacker& t, Marks how);
