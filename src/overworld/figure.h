#pragma once
#include "runtime/paint.h"

// Somebody as he is. Who stands still breathes: now and then all above his hips is a pixel lower, each at his own time.
void draw_person(Painter&, const Instance&, double lifted = 0);
// The surf of the cove goes over the feet of whoever stands in it.
void ankle_deep(Painter&, double x, double y);
struct Figure : Instance {};  // one of the story's people, whom a room keeps for its scenes
