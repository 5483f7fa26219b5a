#pragma once
#include <array>

#include "runtime/maths.h"

class Painter;

// Stars behind the scenery. When the camera moves, they shift by only a tenth of its way. They twinkle at two speeds.
struct Stars {
    double left = -150, right = 310, top = -80, bottom = 36;  // px from the middle of the view
    double small = 0.25, large = 0.5;
    int frames = 0;

    void scatter();  // gives each star a random place
    void step() { ++frames; }
    void draw(Painter& paint) const;

  private:
    std::array<std::array<Vec, 16>, 3> stars_{};
};
// The middle of the view, which never leaves the room. Backdrops shift by it.
Vec view_middle();
