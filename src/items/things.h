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
        flat,      // does not block the heroine; its depth is the map's
        // The next three can be taken only while the heroine walks on that level.
        upper_level,
        lower_level,
        bridge  // or flies over it
    };
    Kind kind = {};
    int pickup = 0, flag = 0;  // one of the two is set when the thing is taken; both 0: it stays
    Few<Gift, 1> until = {};   // the thing is there until the heroine owns this
    Lies lies = solid;
    bool still = false;
    bool talked_about = false;  // the thing disappears only after the text about it is closed
    Condition open = {};        // the thing can be taken once this condition holds
    Pages locked = {};          // what is said before `open` holds
    Sequence refuses = {};      // a scene that plays in place of `locked`
    Sprite opened = {};         // the picture once `open` holds
    Reward gives = {};
    void (*also)() = nullptr;    // called after the reward is paid and before the words are shown
    Talks talks = {};            // what is said; none: the usual words about the reward
    Pages (*tells)() = nullptr;  // chooses the words in place of `talks`

    double& taken() const;  // 1: the thing is taken; always 0 if it stays
    bool stays() const { return !pickup && !flag; }
};
struct Things {
    Things(std::span<const Thing> list);  // `list` must live as long as the program
};
// Many things of one sort. Each number makes a kind such as "obj_912_energ", and is also the `pickup` of that thing.
struct Lot {
    const char* name;
    Thing each;
    Few<int, 48> numbers;
};
struct Lots {
    Lots(std::span<const Lot> lots);
};
std::span<const Thing* const> things();
