#pragma once
#include "items/reward.h"
#include "npcs/talker.h"

// Somebody who asks for something and pays when it is done. The first talk takes the quest, a later one hands in.
//   constexpr Giver givers[] = {
//       {.who = {.kind = "obj_npc_sidequest_187"}, .quest = flags::teacher_quest,
//        .met = {.flags = {{flags::unhurt_wins, from(20)}}},
//        .offer = "3688-3692", .reminder = "3690-3692", .thanks = "3694-3695", .after = "3696-3700",
//        .gives = {{gift::skill(hers::aqua_grenade), gift::hearts(Heart::green, 10)}}}};
//   const Givers here(givers);
struct Giver {
    Talker who;                  // a script of his own: {rows, &giver_course}
    int quest = 0;               // its flag
    Condition met = {};          // what must be done,
    bool (*proven)() = nullptr;  // if that takes more than flags to say,
    Few<Gift, 3> wants = {};     // and what she must own
    bool takes = true;           // it away
    Pages offer = {}, reminder = {}, thanks = {}, after = {};
    Pages thanks_to_soldiers = {};  // while she and Viriv are disguised, if it differs
    Reward gives = {};
    int stage = 0;             // a mission of the board: his own flag, set by the first talk
    void (*also)() = nullptr;  // as he pays

    bool done() const;  // all that he asked for
};
struct Givers {
    Givers(std::span<const Giver> list);  // which must live as long as the program
};
std::span<const Giver* const> givers();
// His words at 6, at 10 he looks whether it is done, what she gets is told at 15 and paid at 20.
extern const Sequence giver_course;
// For a mission: the goods at 20, then "mission complete" and a town's hearts.
extern const Sequence mission_course;
// Steps for rows of one's own:
void his_words(Scene& talk);  // by how far the quest is
bool hands_in(Scene& talk);
void takes_it_on(Scene& talk);
void pays(Scene& talk);
void tells_the_reward(Scene& talk);
