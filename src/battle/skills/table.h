#pragma once
#include <string>

#include "battle/engine/battle.h"
#include "core/skills.h"

// What every skill costs, how strong it is and what menus, traders and the codex say about it.
constexpr int first_red = cards::viriv_burst;  // from this number on the support skills are red and have only one level

std::string skill_name(Who who, int number);
std::string skill_text(Who who, int number, int level = 0);  // level 0: the party member's current level of the skill
double power_of(Who who, int number);                        // at the party member's current level of the skill
int cost_of(Who who, int number);                            // in SP, reduced by equipment and gumdrops
struct SkillBasics {
    double power = 0;
    int cost = 0;
};
SkillBasics basics_of(Who who, int number);  // at level 1 and without equipment, as traders show them
double& gumdrops_of(Who who, int number);    // how many gumdrops were used on the skill; each lowers its cost

std::string support_name(int card);
std::string support_text(int card, int level);
int support_price(int card, int level);  // skill points for the next level; 0: there is no next level
int support_level(int card);
