#pragma once
#include <span>

#include "items/reward.h"
#include "scenes/answers.h"

// Something that lies or stands about and answers: it is read, pressed or taken. With a flag of its own it does so
// once, and is gone for good.
//   constexpr Thing things[] = {
//       {.kind = "obj_interact_starlight_point", .lies = Thing::flat, .talks = "1135"},
//       {.kind = "obj_702_as_moonlight_dive", .pickup = 702, .lies = Thing::standing,
//        .gives = {{gift::skill(hers::moonlight_dive)}}}};
//   const Things here(things);
struct Thing {
    // What stops her, and what is drawn before what: behind all figures, among them, under her feet as placed.
    enum Lies : unsigned char { solid, standing, flat, upper_level, lower_level, bridge };
    Kind kind = {};
    int pickup = 0, flag = 0;  // set when it is taken: one of the two
    Few<Gift, 1> until = {};   // it is there until she has got this
    Lies lies = solid;
    bool still = false;
    bool talked_about = false;  // it lies there until its words are read
    Condition open = {};        // until this holds, it only says
    Pages locked = {};
    Sequence refuses = {};  // a scene in place of that
    Sprite opened = {};     // and looks like this afterwards
    Reward gives = {};
    void (*also)() = nullptr;    // after that, before the words
    Talks talks = {};            // what one reads; none: what is said about the reward
    Pages (*tells)() = nullptr;  // the same, where no condition knows

    double& taken() const;  // 0 for what stays
    bool stays() const { return !pickup && !flag; }
};
struct Things {
    Things(std::span<const Thing> list);  // which must live as long as the program
};
// Many alike: "obj_912_energ" for each number, which is also that of its pickup flag.
struct Lot {
    const char* name;
    Thing each;
    Few<int, 48> numbers;
};
struct Lots {
    Lots(std::span<const Lot> lots);
};
std::span<const Thing* const> things();
