#pragma once

class Painter;

void draw_credits(Painter& paint, double y);  // the whole roll, its first line at y
double credits_height();                      // from there to its last line
