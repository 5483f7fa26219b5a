#pragma once

// A number from -1 to 1, always the same for the same place of a grid. Between the places it changes evenly.
double uneven(double x, double y, int which);
