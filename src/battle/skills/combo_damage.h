#pragma once
#include "battle/engine/ally.h"

// What the hits of a combo deal. Plot armour, support bonuses and shares for others do not touch it.
constexpr int combos = 30;

struct ComboInput {  // the codex asks with values of its own
    double level = 1, hp = 0, sp = 0, shields = 0, target_hp = 0;
    double worn = 0;                          // the combo equipment, 0 or 1
    std::array<double, 20> skill{}, power{};  // levels and powers of the heroine's
    double factor = 1;                        // of the combo's own small game
    bool critical = false;

    static ComboInput now(const Ally& ally);
};
double combo_damage(int combo, int hit, const ComboInput& input);  // hits count from 1; all beyond the last are like it

// A running combo: each hit adds to the number on the panel, and the sum is taken once.
//     ComboBlow blow(a, 17); blow.hit(); ... blow.hit(); ... blow.deal();
struct ComboBlow {
    Ally& ally;
    int combo;
    ComboInput input;
    int hits = 0;
    double sum = 0;

    ComboBlow(Ally& who, int number);
    void hit();   // shows it, critical or not, and sounds
    void deal();  // to the target, or to all, with what else the combo does
};
