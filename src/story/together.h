#pragma once
#include <initializer_list>

#include "overworld/warp.h"

// The party in the scenes from chapter three on.

void stand_in(std::initializer_list<Kind> actors);        // for the party, which goes out of sight
void take_over_from(std::initializer_list<Kind> actors);  // and back
void all_look(Facing way);
void look_up_from(double x, double y);                     // the heroine, Viriv to her left, on foot
void close_behind();  // her followers keep close to her while the scene makes her walk
