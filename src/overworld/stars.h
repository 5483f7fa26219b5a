#pragma once
#include <array>

#include "runtime/maths.h"

class Painter;

// Stars behind the scenery: they move with a tenth of the camera's way and twinkle at two paces.
struct Stars {
    double left = -150, right = 310, top = -80, bottom = 36;  // round the middle of the view
    double small = 0.25, large = 0.5;
    int frames = 0;

    void scatter();  // once
    void step() { ++frames; }
    void draw(Painter& paint) const;

  private:
    std::array<std::array<Vec, 16>, 3> stars_{};
};
// The camera's place as far as the room lets the view follow it: what backdrops shift against.
Vec view_middle();
