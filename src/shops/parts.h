#pragma once
#include <string>

#include "runtime/names.h"

// The parts of the heroine's ship: ten sets of three kinds. A part's number is the flag that says she owns it.
struct ShipPart {
    int flag, set;  // set: the text number of the set's name
    int kind;       // 1 engine, 2 wings, 3 tail
    Sprite looks, below = {};
    int frame = 0;
    double y = 0;  // px: where the shop's panel shows the part

    std::string name() const;
    int icon() const { return 39 + kind; }  // the frame of the part's icon in spr_items
};
const ShipPart* ship_part(int flag);  // nullptr: no trader sells it
