#pragma once
#include <cstdint>
#include <span>

#include "runtime/instance.h"

// The eight looks of the jet suit; the first is always owned.
struct SuitStyle {
    int flag;  // owned when it is 1
    int name;
    std::uint32_t colour;
};
std::span<const SuitStyle> suit_styles();
bool has_more_styles();
void next_suit_style();                 // the next one that she owns
void toggle_suit(int walk_layer);       // on foot she walks on this layer
void land();                            // wherever she flies, all with her, on ground that she can leave
bool works_as_pad(const Instance& it);  // she can put the suit on there, and take it off
