#pragma once
#include <span>

#include "items/reward.h"
#include "scenes/answers.h"

// A thing on a map that the heroine can read, press or take. If `pickup` or `flag` is set, it can be taken only once,
// and is then gone for good.
//   constexpr Thing things[] = {
//       {.kind = "obj_interact_starlight_point", .lies = Thing::flat, .talks = "1135"},
//       {.kind = "obj_702_as_moonlight_dive", .pickup = 702, .lies = Thing::standing,
//        .gives = {{gift::skill(hers::moonlight_dive)}}}};
//   const Things here(things);
struct Thing {
    enum Lies : unsigned char {
        solid,     // blocks the heroine; drawn behind all figures
        standing,  // blocks the heroine; drawn behind or in front of figures, by its y
        flat,      // does not block the heroine; the map sets its depth
        // The heroine must walk on this level to take the thing. There are two levels only in rooms with cliffs or
        // bridges.
        on_ground,
        on_cliff,
        bridge  // can also be taken while the heroine flies
    };
    Kind kind = {};
    int pickup = 0, flag = 0;  // index of game.pickup, or a flag, that becomes 1 when the thing is taken; 0: none
    Few<Gift, 1> until = {};   // the thing is in the room only if the heroine does not own this
    Lies lies = solid;
    bool still = false;         // the sprite is not animated
    bool talked_about = false;  // the thing disappears only after the text about it is closed
    Condition open = {};        // the thing can be taken once this condition holds
    Pages locked = {};          // what is said as long as `open` does not hold
    Sequence refuses = {};      // a scene that plays in place of `locked`
    Sprite opened = {};         // the thing's sprite once `open` holds
    Reward gives = {};
    void (*also)() = nullptr;    // called after the reward is paid and before the words are shown
    Talks talks = {};            // what is said; none: the usual words about the reward
    Pages (*tells)() = nullptr;  // chooses the words in place of `talks`

    double& taken() const;  // 1: the thing is taken; always 0 for a thing that stays
    bool stays() const { return !pickup && !flag; }
};
struct Things {
    // `list` must live as long as the program
    Things(std::span<const Thing> list, const char* file = __builtin_FILE());
};
// Many things that are equal except for their numbers. For the name "energ" and the number 912, the thing has the type
// "obj_912_energ" and the `pickup` 912.
struct Lot {
    const char* name;
    Thing each;
    Few<int, 48> numbers;
};
struct Lots {
    Lots(std::span<const Lot> lots);
};
std::span<const Thing* const> things();
