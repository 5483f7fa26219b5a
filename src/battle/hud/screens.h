#pragma once
#include "battle/hud/hud.h"

// The parts of the battle HUD. hud.cpp draws them in this order, so the later ones cover the earlier ones.
void draw_total(Painter&);  // the damage of the last hit
void draw_phase(Painter&);  // whose turn it is, commands, enemies' abilities, lasting effects
void draw_action_box(Painter&);
void draw_item_panel(Painter&);
void draw_support(Painter&);
void draw_action(Painter&);  // the open prompt and large words
void draw_stats(Painter&);
void draw_combo(Painter&);  // skills picked for a combo, choice of the phase form, opening of a combo
void draw_codex_list(Painter&);
void draw_victory(Painter&);
