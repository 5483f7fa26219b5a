#pragma once
#include <initializer_list>

#include "overworld/warp.h"

// The party in scenes, and its actors when all three look up.
inline constexpr std::initializer_list<Kind> three = {"obj_npc_zorar_cutscene_up", "obj_npc_dereze_cutscene_up",
                                                      "obj_npc_viriv_cutscene_up"};

void stand_in(std::initializer_list<Kind> actors);        // for the party, which goes out of sight
void take_over_from(std::initializer_list<Kind> actors);  // and back: followers stand where their actors stood
void back_to_her();                                       // the view, the music and her own steps as ever
void all_look(Facing way);
void viriv_beside(double way);  // at once, so far to the right
bool comes_beside();  // each follower, from behind the heroine, to a side of hers that is free; they face each other
void stay_beside();   // and there they keep their places until she walks
bool to_the_shore(double speed);        // the heroine, from the neck of land, where something was let go
void look_up_from(double x, double y);  // the heroine, Viriv to her left, on foot
void close_behind();                    // her followers keep close to her while the scene makes her walk
