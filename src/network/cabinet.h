#pragma once

class Painter;

void draw_networks(Painter& paint, int row);  // the list with the best times; rows from 1
