#pragma once
#include <span>

// All quests, in the order of the log: first what people ask for, then the missions of the board. Each keeps in one
// flag how far it is: 0 never heard of, 1 taken, and then done.
struct Quest {
    int flag, name, about;  // the texts of the log
    int done = 2;
};
std::span<const Quest> quests();
bool is_done(const Quest& quest);
int quests_done();
