#pragma once
#include "npcs/talker.h"

// A person who sells four goods. `row` is where the cursor stands in their list, 0 to 3; it stays there between visits.
struct Shopkeeper : Townsperson {
    int row = 0;
    bool sells = false;  // the list is open

    bool browse();  // handles one frame of input; true once the player leaves the shop
    virtual void buy() = 0;
};
Script<> browses(Scene& s);  // opens the list until the player leaves the shop
