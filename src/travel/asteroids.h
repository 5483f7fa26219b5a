#pragma once
#include "runtime/instance.h"

// Creates the 35 asteroids of a belt, one in each frame.
struct Asteroids : Instance {
    int count = 0;  // asteroids created so far
    bool complete = false;
    void step() override;
    void draw(Painter&) const override {}
};
extern const The<Asteroids> asteroids;  // the belt around the moon, on the world map
