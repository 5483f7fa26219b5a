#pragma once
#include <string_view>

#include "painting/acting.h"
#include "runtime/names.h"

// The plates behind the speakers' names, by their frame in textbox_character_names.
enum NamePlate { no_plate = -1, short_plate, long_plate, unknown_plate };
// What the text box needs to know about the speaker whom a portrait shows.
struct Portrait {
    Sprite base;                   // drawn first if the portrait is the owner's, which may be only eyes and mouth
    int group = 0;                 // a portrait replaces one of its own group without sliding in; 0: always slides in
    int plate = no_plate;          // a NamePlate
    int name = 0;                  // the text number of the name; 0: a speaker without a name
    double voice = 0;              // pitch of the sound that appearing letters make; 0: silent
    std::string_view figure = {};  // a word in the names of the speaker's sprites, to find them in scenes; or empty
    Mood mood = Mood::calm;
    Temper temper = Temper::calm;
};
Portrait about(Sprite portrait);
constexpr Sprite viriv_with_dereze = "spr_nt_downleft";  // shows Viriv carrying Dereze
bool shows_figure(Sprite picture, std::string_view figure);
