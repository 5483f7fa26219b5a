#pragma once
#include "battle/hud/hud.h"

// The parts of the battle HUD. hud.cpp draws them in this order, so the later ones cover the earlier ones.
void draw_total(Painter&);  // the damage of the last hit
void draw_phase(Painter&);  // whose turn it is, the command menu, enemies' abilities, effects that last for rounds
void draw_action_box(Painter&);
void draw_item_panel(Painter&);
void draw_support(Painter&);
void draw_action(Painter&);  // the prompt that the player must answer, and large words such as "Stun"
void draw_stats(Painter&);
void draw_combo(Painter&);  // the skills picked for a combo, the menu of phase forms, the panels that open a combo
void draw_codex_list(Painter&);
void draw_victory(Painter&);
