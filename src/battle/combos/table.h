#pragma once
#include <array>
#include <string>
#include <vector>

#include "battle/combos/names.h"
#include "battle/engine/battle.h"

// What three skills make together, what it deals, and what the codex says about it.
int combo_of(std::array<int, 3> picks);      // in any order; there is always one
std::array<int, 3> combo_skills(int combo);  // that make it, the first way
std::string combo_name(int combo);
std::string combo_text(int combo);
std::vector<std::string> combo_recipe(int combo);  // up to three lines
int combo_uses(int combo);                         // from two on it is mastered
void count_combo(int combo);
void learn_combo(int combo);  // the codex knows it from now on

struct ComboInput {  // the codex asks with the best of everything
    double level = 1, hp = 0, sp = 0, shields = 0, target_hp = 0;
    double worn = 0;                          // the combo equipment, 0 or 1
    std::array<double, 20> skill{}, power{};  // levels and powers of the heroine's
    double factor = 1;                        // of the combo's own small game
    bool critical = false;
};
ComboInput combo_input(const Foe& target);
double combo_damage(int combo, int hit, const ComboInput& input);  // hits count from 1; all beyond the last are like it
double combo_power(int combo);                                     // with all its hits, at their best

struct ComboHit {  // how a hit is shown
    bool to_all = false;
    enum Odds { no_critical, even, three_in_five } critical = no_critical;
    SoundName sound = {};
    int sound_of = 0;  // which hit; 0: each
    bool stuns = false;
    int burns = 0;    // turns
    int shields = 0;  // for her
};
const ComboHit& combo_hit(int combo);
