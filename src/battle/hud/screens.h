#pragma once
#include "battle/hud/hud.h"

// The screens, in the order in which they lie over one another; hud.cpp calls them.
void draw_total(Painter&);  // the damage of the last hit
void draw_phase(Painter&);  // banners, commands, special enemies, lasting effects
void draw_action_box(Painter&);
void draw_item_panel(Painter&);
void draw_support(Painter&);
void draw_action(Painter&);  // prompts and words over the field
void draw_stats(Painter&);
void draw_combo(Painter&);  // picks, the phase form's choice, the opening of a combo
void draw_codex_list(Painter&);
void draw_victory(Painter&);
