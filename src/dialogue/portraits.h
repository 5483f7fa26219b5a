#pragma once
#include <string_view>

#include "runtime/names.h"

// What the text box needs to know about the speaker whom a portrait shows.
struct Portrait {
    Sprite base;                   // drawn below a portrait that contains only what differs; none: it is complete
    int group = 0;                 // portraits of one group replace each other without sliding in; 0: always slides
    int plate = -1;                // the frame of the name plate; -1: none
    int name = 0;                  // the text number of the name; 0: a speaker without a name
    double voice = 0;              // pitch of the sound that appearing letters make; 0: silent
    std::string_view figure = {};  // a word in the names of all the speaker's pictures; empty: never in scenes
};
Portrait about(Sprite portrait);
constexpr Sprite viriv_with_dereze = "spr_nt_downleft";  // shows Viriv carrying Dereze
bool shows_figure(Sprite picture, std::string_view figure);
