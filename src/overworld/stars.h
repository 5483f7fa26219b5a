#pragma once
#include <array>

#include "runtime/maths.h"

class Painter;

// Stars behind the scenery, which twinkle at two speeds. When the camera moves sideways, they move across the screen
// only a tenth as far as the room.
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
// The point of the room that is in the middle of the view. Pictures behind the room take their place from it.
Vec view_middle();
