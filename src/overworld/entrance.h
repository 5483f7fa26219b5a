#pragma once
#include "core/state.h"
#include "overworld/gate.h"

// A gate through which she goes in the dark: its scene covers the view before she is somewhere else.
struct Entrance : Gate {
    double black = 0;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
};
bool covered(Scene& scene, double black);           // every frame, until it is as black as that
inline bool refused() { return game.choice != 1; }  // the last question
