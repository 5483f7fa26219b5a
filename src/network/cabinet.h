#pragma once

class Painter;

// Draws the list of networks with the best times. `row` is the marked one, from 1.
void draw_networks(Painter& paint, int row);
