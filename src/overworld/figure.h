#pragma once
#include "runtime/paint.h"

// Draws a person. A person who stands still breathes: from time to time the part above the hips is drawn 1 px lower.
void draw_person(Painter&, const Instance&, double lifted = 0);
// Draws water over the feet of a person who stands in the surf of the cove.
void ankle_deep(Painter&, double x, double y);
struct Figure : Instance {};  // a person of the story who stands in a room for its scenes
