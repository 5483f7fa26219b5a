#include "battle/hud/screens.h"
void draw_item_panel(Painter&) {}
