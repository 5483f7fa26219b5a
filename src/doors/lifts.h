#pragma once
#include <span>

#include "runtime/names.h"

// A place to which a lift or an express pad can take the heroine.
struct Stop {
    RoomName room;
    double x, y;
};
// The stops of a lift, in the order of the options in its question. Empty: `lift` is no lift.
std::span<const Stop> stops_of(Kind lift);
