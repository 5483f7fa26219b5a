#pragma once
#include <span>

#include "runtime/names.h"

// Where a lift or an express pad can take her, in the order of its question.
struct Stop {
    RoomName room;
    double x, y;
};
std::span<const Stop> stops_of(Kind lift);  // none: it is no lift
