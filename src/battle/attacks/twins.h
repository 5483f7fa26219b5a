#pragma once
#include "battle/attacks/common.h"

// Attacks that two species of enemies share, each with its own sprites and speeds.

// In front of the enemy a rock appears on two of the three lanes. Then both rocks fly at the party member.
struct Rocks {
    Kind thing = {};
    Tiers<Sprite> looks = {};
    std::array<double, 3> speed = {};
    double size = 1;
};
Script<> rock_waves(Attacker& t, Rocks how);

// Marks appear on up to three places in a line, the last one where the party member stands. Then the places are struck
// in the same order, and only the last strike hurts.
struct Marks {
    Kind mark = {};
    double above = 0;   // px from the party member's feet up to the marks
    double behind = 0;  // depth of the marks minus that of the party member
    std::array<int, 3> tempo = {};
    SoundName sound = {};
    Handle (*strike)(Attacker&, double x, bool last) = nullptr;
    bool awaits_effect = false;  // the attack waits until the effect of the last strike is gone
};
Script<> marked_strikes(Attacker& t, Marks how);
