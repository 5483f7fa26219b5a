#pragma once
#include <span>

#include "core/condition.h"
#include "dialogue/pages.h"

// "What now, Viriv?" She knows the objective, and says it in her way. One piece of advice serves for a whole stretch of
// the story, so its words tell the way from wherever one may ask.
struct Advice {
    int objective;
    Pages pages;
    Condition when = {};       // the first that holds is the one
    bool (*also)() = nullptr;  // `when` names the flags that this needs, too: a test sets only those
};
std::span<const Advice> all_advice();  // of the story, or of what comes after it
const Advice* advice();                // now
