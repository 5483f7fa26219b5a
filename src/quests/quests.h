#pragma once
#include <span>
#include <string>

#include "core/flags.h"
#include "items/reward.h"
#include "runtime/maths.h"

// All quests, in the order of the log: first what people ask for, then the missions of the board, then new ones. Each
// keeps in one flag how far it is: 0 never heard of, 1 taken, and then done. A Giver (quests/giver.h) is not repeated
// here: from him the log knows how he looks, what must be done and what he gives.
struct Quest {
    struct Line {
        int text = 0, amount = 0, number = 0;  // "60 Astrotech", "Duck 1"
        std::string words() const;
    };
    struct Goal {
        Line line;
        bool (*own)() = nullptr;  // whether it is met; none: she has this, or has handed it in:
        Gift what = {};           // the next thing that the giver waits for
    };
    struct Post {  // on the board
        int title = 0;
        Pages briefing = {};
        Condition hangs = {};
        bool stays = false;  // can be read when it is done
    };
    int flag, name, about;  // the texts of the log: who asks, and what for
    int place;
    Sprite who = {};          // none: the giver
    Few<Goal, 3> goals = {};  // none: the items that the giver wants
    Few<Line, 3> pays = {};   // none: what the giver gives, hearts first
    Vec at = {54, 70};        // his picture's place
    int done = 2;             // what the flag is then
    bool secret = false;      // who asks and what he pays shows at the end
    Post post = {};

    bool met(const Goal&) const;
};
std::span<const Quest> quests();
std::span<const Quest> missions();                                // those of the board
constexpr Condition after_the_end{.flags = {{flags::beach, 5}}};  // its last ones hang
Quest::Line line_for(const Gift& one);                            // what the log says of it
bool is_done(const Quest& quest);
int quests_done();
bool bait_is_missing();  // all that the fence eater left is read, and she has no mint for the trap
