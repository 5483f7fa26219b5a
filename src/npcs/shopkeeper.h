#pragma once
#include "npcs/talker.h"

// A person who sells four goods. `row` is the chosen one; it stays chosen until the next visit.
struct Shopkeeper : Townsperson {
    int row = 0;

    bool browse();  // handles one frame of input; true once the player leaves the shop
    virtual void buy() = 0;
};
bool browses(Scene& scene);  // calls browse() from the script of a shopkeeper: hold(time, browses)
