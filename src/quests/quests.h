#pragma once
#include <span>
#include <string>

#include "core/flags.h"
#include "items/reward.h"
#include "runtime/maths.h"

// A quest in the quest log. Its flag is 0 before the heroine has heard of it, 1 once she has taken it on, and `done` at
// the end. If the quest has a Giver (quests/giver.h), the log uses his picture, goals and reward.
struct Quest {
    struct Line {
        int text = 0, amount = 0, number = 0;  // "60 Astrotech" has an amount, "Duck 1" a number
        std::string words() const;
    };
    struct Goal {
        Line line;
        // True if the goal is met. Null: the goal is met once the heroine has `what` or the quest is done.
        bool (*own)() = nullptr;
        Gift what = {};  // something that the giver asks for; filled in by quests()
    };
    struct Post {  // the notice of a mission on the mission board
        int title = 0;
        Pages briefing = {};
        Condition hangs = {};
        bool stays = false;  // the notice can still be read once the mission is done
    };
    // `flag` is the number of the quest's flag. `name` and `about` are text numbers: the name of the giver, such as
    // "Soldier", and what he wants.
    int flag, name, about;
    int place;
    Sprite who = {};               // the sprite that the log shows for the quest; none: the sprite of the giver
    Few<Goal, 3> goals = {};       // what the log lists as still to do; empty: the things that the giver wants
    Few<Line, 3> pays = {};        // rewards that the log shows, hearts before all others; empty: those of the giver
    Vec at = {54, 70};             // where the log draws `who`, in px
    int done = flags::quest_done;  // value of the flag once the quest is done
    bool secret = false;           // the log shows giver and reward only when the quest is done
    Post post = {};

    bool met(const Goal&) const;
};
std::span<const Quest> quests();    // in the order of the quest log
std::span<const Quest> missions();  // the quests on the mission board
// After the main story, the mission board also has notices for the last two missions, `tower_mission` and
// `trail_mission`.
constexpr Condition after_the_end{.flags = {{flags::beach, beach_steps::over}}};
Quest::Line line_for(const Gift& one);  // the words for a reward in the log
bool is_done(const Quest& quest);
int quests_done();
