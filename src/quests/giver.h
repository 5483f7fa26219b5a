#pragma once
#include "items/reward.h"
#include "npcs/talker.h"

// A person who gives the heroine a quest in the first talk. When she has done it, he pays her in the next talk.
//   constexpr Giver givers[] = {
//       {.who = {.kind = "obj_npc_sidequest_187"}, .quest = flags::teacher_quest,
//        .met = {.flags = {{flags::unhurt_wins, from(20)}}},
//        .offer = "3688-3692", .reminder = "3690-3692", .thanks = "3694-3695", .after = "3696-3700",
//        .gives = {{gift::skill(hers::aqua_grenade), gift::hearts(Heart::green, 10)}}}};
//   const Givers here(givers);
struct Giver {
    Talker who;                  // the person; without a script of his own he has the usual one of a giver
    int quest = 0;               // number of the quest's flag
    Condition met = {};          // holds once the quest is done
    bool (*proven)() = nullptr;  // for goals that no Condition can describe: returns true once the quest is done
    Few<Gift, 3> wants = {};     // what the heroine must have
    bool takes = true;           // the heroine gives `wants` away when she is paid
    Pages offer = {}, reminder = {}, thanks = {}, after = {};
    // Said in place of `thanks` while the heroine and Viriv are disguised; empty: `thanks`.
    Pages thanks_to_soldiers = {};
    Reward gives = {};
    int stage = 0;             // only for missions of the mission board: number of the flag that the first talk sets
    void (*also)() = nullptr;  // called when the reward is paid

    bool done() const;  // met, proven and wants are all fulfilled
};
struct Givers {
    Givers(std::span<const Giver> list);  // the list must live as long as the program
};
std::span<const Giver* const> givers();
// For a giver's own script. He says `offer`, `reminder`, `thanks` or `after`, by the value of the quest's flag, in the
// frame `before` after she has asked. True: she has done what he wants, and the script goes on, usually to
// rewards_her(). False: the scene is over 3 frames after the talk. She takes the quest on then, or already in the frame
// `taken`.
Script<bool> is_content(Scene& s, int before = 6, int taken = 3);
Script<> rewards_her(Scene& s);  // he says what she gets, pays it, and the scene is over
// Parts of rewards_her(), for another order:
Script<> tells_the_reward(Scene& s);
void pays(Scene& s);
