#pragma once
#include "battle/engine/meeting.h"

// How a skill plays. Each skill has a file of its own in battle/skills, with its script and a row of this type. Its
// cost and power are in skills/table.cpp.
struct Skill {
    Who who = her;
    int number = 0;
    Aim aim = Aim::chosen;
    Staging stage = {};
    SoundName voice = {};  // the party member shouts the name of the skill
    int recovery = 60;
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

// An extra action that a support skill or an item gives to a party member. It plays after the member's own action, if
// OfFight::armed has charges for it.
struct FollowUp {
    int number = 0;  // 1 to 8; if a party member has several follow-ups, the one with the lowest number plays first
    Aim aim = Aim::chosen;
    Script<> (*play)(Ally&) = nullptr;
    // lasts: the follow-up keeps its charges after the round, for both party members. lasts_for_him: only for Dereze.
    bool lasts = false, lasts_for_him = false;
};
struct FollowUps {
    FollowUps(std::initializer_list<FollowUp> rows);
};
const FollowUp* follow_up(int number);

// Plays a whole skill: the choice of the target, the steps to the middle, the skill's own script, the way back.
Script<> skill_turn(Ally& ally, const Skill& how);
