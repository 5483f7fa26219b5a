#pragma once
#include "npcs/talker.h"

// A person who sells four goods. `row` is the marked one, also when the heroine comes back.
struct Shopkeeper : Townsperson {
    int row = 0;

    bool browse();  // handles one frame of input; true once the player leaves the shop
    virtual void buy() = 0;
};
bool browses(Scene& scene);  // calls browse() from the script of a shopkeeper: hold(time, browses)
