#pragma once
#include <string>

#include "runtime/names.h"

// A part of the heroine's ship. Each set has an engine, wings and a tail.
struct ShipPart {
    // `flag`: number of the flag that is 1 if the heroine owns the part; `set`: number of the text with the set's name.
    int flag, set;
    enum Piece { engine = 1, wings, tail } kind;
    Sprite looks, below = {};
    int frame = 0;
    double y = 0;  // y in px at which the shop's panel shows the part

    std::string name() const;
    int icon() const { return 39 + kind; }  // the frame of the part's icon in spr_items
};
const ShipPart* ship_part(int flag);  // the part with this flag; nullptr if no trader sells it
