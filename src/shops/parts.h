#pragma once
#include <string>

#include "runtime/names.h"

// The parts of her ship: ten sets of three kinds. A part's flag is its number everywhere.
struct ShipPart {
    int flag, set;  // the text of its set
    int kind;       // 1 engine, 2 wings, 3 tail
    Sprite looks, below = {};
    int frame = 0;
    double y = 0;  // where the panel shows it

    std::string name() const;
    int icon() const { return 39 + kind; }  // among the items
};
const ShipPart* ship_part(int flag);  // none: no trader has it
