#pragma once
#include "runtime/instance.h"

class Painter;

// Draws a fighter with this sprite, bent like a bow by his `angle`: his feet stay where they are, and the higher a part
// of him is, the more it leans. If his `yscale` differs from his `xscale`, he crouches or stretches. Only whole rows of
// his drawing move, are left out or are repeated, never those of his face. `face`: see Bearing::face().
void draw_bent(Painter& paint, const Instance& it, Sprite look, int face);
