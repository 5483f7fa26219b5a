#pragma once

class Painter;

// Draws the list of networks with the best times. `row`: the row under the cursor, from 1.
void draw_networks(Painter& paint, int row);
