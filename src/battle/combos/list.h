#pragma once
#include <array>
#include <string>
#include <vector>

// What three of her skills make together, and what the codex says about it. Each combo has a file of its own (combo.h),
// and a number, its place in the codex. These are the ones that others speak of:
namespace combos {
enum Combo {
    tavi_force = 6,
    drone_fiesta = 7,
    holo_drain = 10,
    vavor_squad_deluxe = 17,
    snack_time = 27,
    guardian_slash = 28,
    tavi_overdrive = 29
};
}
int combo_count();
int combo_of(std::array<int, 3> picks);      // in any order; there is always one
std::array<int, 3> combo_skills(int combo);  // that make it, the first way
std::string combo_name(int combo);
std::string combo_text(int combo);
std::vector<std::string> combo_recipe(int combo);  // up to three lines
double combo_power(int combo);                     // with all its hits, at their best
int combo_uses(int combo);                         // from two on it is mastered
void count_combo(int combo);
void learn_combo(int combo);  // the codex knows it from now on
