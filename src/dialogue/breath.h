#pragma once
#include "runtime/paint.h"

// Somebody as he is. Who stands still breathes: now and then all above his hips is a pixel lower, each at his own time.
void draw_person(Painter&, const Instance&, double lifted = 0);
