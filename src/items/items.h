#pragma once

// The fifty cells of the item grid, ten to a row. A cell's number is the item, everywhere.
constexpr int item_cells = 50;

double& stock(int cell);  // how many of it she has
