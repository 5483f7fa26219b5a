#pragma once

class Painter;

// Four rows of goods, and a cursor that stays from one visit to the next.
struct Shelf {
    enum Wish { none, this_one, leave };

    int row = 0;
    Wish step();
    static void draw_buttons(Painter& paint, double y);  // what they do, over the rows

  private:
    int seen_ = 0;
};
