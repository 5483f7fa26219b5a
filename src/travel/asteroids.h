#pragma once
#include "runtime/instance.h"

// Lets a belt of 35 asteroids come, one a frame.
struct Asteroids : Instance {
    int count = 0;
    void step() override;
    void draw(Painter&) const override {}
    bool complete() const { return count > 36; }
};
extern const The<Asteroids> asteroids;  // round the moon
