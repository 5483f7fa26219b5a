#pragma once
#include <array>
#include <string>
#include <vector>

// A combo is made of three of the heroine's skills. Each combo has a file of its own (see combo.h) and a number, its
// place in the codex. Only the combos that other files need have a name here:
namespace combos {
enum Number {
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
int combo_of(std::array<int, 3> picks);      // the combo of three skills in any order; there is always one
std::array<int, 3> combo_skills(int combo);  // three skills that make the combo
std::string combo_name(int combo);
std::string combo_text(int combo);
std::vector<std::string> combo_recipe(int combo);  // the names of its three skills; empty without a recipe
double combo_power(int combo);                     // the most damage that all its hits can do together
// 0: unknown. Each use adds 1. If somebody tells of an unknown combo (learn_combo), that makes it 1, too. The codex
// shows a combo from 1 on, and its power from 2 on.
int combo_uses(int combo);
void count_combo(int combo);
void learn_combo(int combo);  // the codex shows the combo from now on
