#pragma once
#include "npcs/talker.h"

// Somebody with four rows of goods, and a cursor that stays from one visit to the next.
struct Shopkeeper : Townsperson {
    int row = 0;

    bool browse();  // true once she leaves
    virtual void buy() = 0;
    static void draw_buttons(Painter& paint, double y);  // what they do, over the rows
};
bool browses(Scene& scene);  // a step for the script of his visit
