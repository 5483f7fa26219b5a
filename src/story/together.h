#pragma once
#include <initializer_list>

#include "overworld/warp.h"

// The party in the scenes of the chapters three and four.

void stand_in(std::initializer_list<Kind> actors);        // for the party, which goes out of sight
void take_over_from(std::initializer_list<Kind> actors);  // and back
void all_look(Facing way);
void close_behind();  // her followers keep close to her while the scene makes her walk
