#pragma once
#include "battle/engine/meeting.h"

// How a skill plays. Each skill has a file of its own with this row and its script. Its cost and power are in
// skills/table.cpp.
struct Skill {
    Who who = her;
    int number = 0;
    Aim aim = Aim::chosen;
    Staging stage = {};
    int voice = 0, recovery = 60;
    Weapon weapon = Weapon::other;
    Script<> (*play)(Ally&) = nullptr;
    Bonus bonus = Bonus::once;
    bool flashes = true;
    Traced traced = nullptr;
};
struct Skills {
    Skills(std::initializer_list<Skill> rows);
};
const Skill& skill(Who who, int number);

// An extra action that a support skill or an item has armed. It plays after the member's own action, see
// OfFight::armed.
struct FollowUp {
    int number = 0;  // 1 to 8; the lowest armed number plays first
    Aim aim = Aim::chosen;
    Script<> (*play)(Ally&) = nullptr;
    bool lasts = false, lasts_for_him = false;  // stays armed when the round ends, for both members or only for Dereze
};
struct FollowUps {
    FollowUps(std::initializer_list<FollowUp> rows);
};
const FollowUp* follow_up(int number);

// Plays a whole skill: the choice of the target, the steps to the middle, the skill's own script, the way back.
Script<> skill_turn(Ally& ally, const Skill& how);
