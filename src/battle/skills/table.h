#pragma once
#include <string>

#include "battle/engine/battle.h"

// What every skill costs, how strong it is and what menus, traders and the codex say about it.
constexpr int first_red = cards::viriv_burst;  // red support skills have one level

std::string skill_name(Who who, int number);
std::string skill_text(Who who, int number, int level = 0);  // 0: the level they have
double power_of(Who who, int number);                        // at the level they have
int cost_of(Who who, int number);                            // less what equipment and gumdrops take off
struct SkillBasics {
    double power = 0;
    int cost = 0;
};
SkillBasics basics_of(Who who, int number);  // as a trader promises them: at level 1, whatever she wears
double& gumdrops_of(Who who, int number);    // how many that skill was given

std::string support_name(int card);
std::string support_text(int card, int level);
int support_price(int card, int level);  // skill points for the next level; 0: it cannot be raised
inline int support_level(int card) { return game.support[card].level; }
