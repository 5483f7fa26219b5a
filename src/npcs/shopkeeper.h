#pragma once
#include "npcs/talker.h"

// Somebody with four rows of goods, and a cursor that stays from one visit to the next.
struct Shopkeeper : Townsperson {
    int row = 0;

    bool browse();  // true once she leaves
    virtual void buy() = 0;
};
bool browses(Scene& scene);  // a step for the script of his visit
