#pragma once
#include <span>
#include <string>

#include "core/condition.h"
#include "runtime/maths.h"

// All quests, in the order of the log: first what people ask for, then the missions of the board. Each keeps in one
// flag how far it is: 0 never heard of, 1 taken, and then done.
struct Quest {
    struct Line {
        int text = 0, amount = 0, number = 0;  // "60 Astrotech", "Duck 1"
        std::string words() const;
    };
    struct Goal {
        Line line;
        bool (*met)() = nullptr;
    };
    int flag, name, about;  // the texts of the log: who asks, and what for
    Sprite who;
    int place;
    Few<Goal, 3> goals = {};
    Few<Line, 3> pays = {};
    Vec at = {54, 70};    // his picture's place
    int done = 2;         // what the flag is then
    bool secret = false;  // who asks and what he pays shows at the end
};
std::span<const Quest> quests();
bool is_done(const Quest& quest);
int quests_done();
bool bait_is_missing();  // all that the fence eater left is read, and she has no mint for the trap
