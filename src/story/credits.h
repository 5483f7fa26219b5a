#pragma once

class Painter;

void draw_credits(Painter& paint, double y);  // draws all credits, their first line at the height y
double credits_height();                      // px from the first line to the last
