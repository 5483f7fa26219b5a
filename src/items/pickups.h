#pragma once
#include <span>

#include "runtime/instance.h"

// What lies about once, until she takes it with A.
struct Find {
    Kind kind;
    int number = 0;                 // of its pickup flag
    int cell = -1, bytes = 0;       // an item, or money
    int words = 0, lucky_words = 0; // text; another one when it was doubled
    bool doubles = true;            // on a lucky day
    enum Lies { solid, flat, upper_level, bridge } lies = solid;
    bool still = false, strange = false;  // strange: it sounds as if it came from elsewhere
};
struct Finds {
    Finds(std::span<const Find> rows);  // which must live as long as the program
};

// A lucky event that waits doubles the next find, and is spent.
bool lucky();
