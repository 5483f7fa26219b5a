#pragma once

class Painter;

// The panel with the damage of the last hit, in the upper right corner. The HUD draws it first, below all else.
void draw_total(Painter& paint);
