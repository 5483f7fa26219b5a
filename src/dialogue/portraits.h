#pragma once
#include <string_view>

#include "runtime/names.h"

// What a portrait tells of its speaker.
struct Portrait {
    Sprite base;                   // a mood carries only what differs and lies over this one
    int group = 0;                 // two moods of one group do not slide; 0: a group of its own
    int plate = -1;                // the frame of the name plate; -1: none
    int name = 0;                  // its text; 0: a speaker without a name
    double voice = 0;              // how high the letters sound while they appear; 0: silent
    std::string_view figure = {};  // a word in the names of all pictures that show whoever speaks; empty: not in scenes
};
Portrait about(Sprite portrait);
constexpr Sprite viriv_with_dereze = "spr_nt_downleft";  // she carries him
bool shows_figure(Sprite picture, std::string_view figure);
