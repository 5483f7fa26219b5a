#pragma once

class Painter;

void draw_credits(Painter& paint, double y);  // draws all credits; y: where their first line stands
double credits_height();                      // px from the first line to the last
