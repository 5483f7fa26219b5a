#pragma once

// Four rows of goods, and a cursor that stays from one visit to the next.
struct Shelf {
    enum Wish { none, this_one, leave };

    int row = 0;
    Wish step();

  private:
    int seen_ = 0;
};
