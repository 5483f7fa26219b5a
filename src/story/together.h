#pragma once
#include <initializer_list>

#include "overworld/warp.h"

// The actors that stand in for the party in many scenes: Zorar, Dereze and Viriv, as they look up.
inline constexpr std::initializer_list<Kind> three = {"obj_npc_zorar_cutscene_up", "obj_npc_dereze_cutscene_up",
                                                      "obj_npc_viriv_cutscene_up"};

void stand_in(std::initializer_list<Kind> actors);  // hides the party and shows these actors instead
// hides these actors and shows the party again, Viriv and Dereze where their actors stood
void take_over_from(std::initializer_list<Kind> actors);
void back_to_her();  // the view follows the heroine again, the room's music plays, and the player can move her
void all_look(Facing way);
void viriv_beside(double aside);  // puts Viriv `aside` px to the right of the heroine, at once
// The followers walk to free places on both sides of the heroine, and all face each other. True: they are there.
bool comes_beside();
void stay_beside();  // after comes_beside: the followers stay there until the heroine walks
// Walks the heroine up the narrow path to the shore. Call it in every frame until it returns true.
bool to_the_shore(double speed);
// puts the heroine at x, y, without her suit, and Viriv to her left; both look up
void look_up_from(double x, double y);
void close_behind();  // the followers keep close to the heroine while a scene makes her walk
