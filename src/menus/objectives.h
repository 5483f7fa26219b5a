#pragma once
#include <span>

#include "core/condition.h"
#include "dialogue/pages.h"

// What Viriv says when the player asks her what to do next. One piece of advice lasts for a whole stretch of the story,
// so its words must fit every place where the player can ask.
struct Advice {
    int objective;
    Pages pages;
    Condition when = {};       // if rows have the same objective, the first one whose condition holds is used
    bool (*also)() = nullptr;  // another condition. Tests set only the flags in `when`, so name there what `also` reads
};
std::span<const Advice> all_advice();  // the rows for the main story; once that is over, the rows for the time after it
const Advice* advice();                // the advice that fits now; null: none
