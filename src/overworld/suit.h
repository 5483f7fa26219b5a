#pragma once
#include <cstdint>
#include <span>

#include "runtime/instance.h"

// The eight looks of the jet suit; the first is always owned.
struct SuitStyle {
    int flag;  // the heroine owns this look if the flag is 1
    int name;
    std::uint32_t colour;
};
std::span<const SuitStyle> suit_styles();
bool has_more_styles();
void next_suit_style();            // puts on the next look that the heroine owns
void toggle_suit(int walk_layer);  // walk_layer: which walls stop the heroine after a flight, see Footing
void land();  // ends a flight; if the heroine cannot walk here, moves her to the nearest place where she can
// Whether `it` is a pad on which the heroine can put the suit on and take it off now.
bool works_as_pad(const Instance& it);
