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
    Talker who;                  // can have its own script: {rows, &giver_course}
    int quest = 0;               // flag of the quest
    Condition met = {};          // holds once the quest is done
    bool (*proven)() = nullptr;  // true once the quest is done, if a Condition cannot tell it
    Few<Gift, 3> wants = {};     // what the heroine must have
    bool takes = true;           // the heroine hands `wants` over
    Pages offer = {}, reminder = {}, thanks = {}, after = {};
    Pages thanks_to_soldiers = {};  // while the heroine and Viriv are disguised; empty: `thanks`
    Reward gives = {};
    int stage = 0;             // only for missions of the board: flag that the first talk sets
    void (*also)() = nullptr;  // called when the reward is paid

    bool done() const;  // met, proven and wants are all fulfilled
};
struct Givers {
    Givers(std::span<const Giver> list);  // the list must live as long as the program
};
std::span<const Giver* const> givers();
// The usual script of a giver, by the clock of the scene: talk at 6, check at 10, reward told at 15 and paid at 20.
extern const Sequence giver_course;
// The script for missions of the board: items are paid at 20, then come "mission complete" and the hearts of a town.
extern const Sequence mission_course;
// Steps for the own script of a giver:
void his_words(Scene& talk);  // offer, reminder, thanks or after, by the state of the quest
bool hands_in(Scene& talk);
void takes_it_on(Scene& talk);
void pays(Scene& talk);
void tells_the_reward(Scene& talk);
