#pragma once
#include "runtime/instance.h"

class Painter;

// Functions and types that several scenes of the last chapter use.

// The heroine, Viriv and Dereze walk until they stand side by side, and look up; true when all are there. `apart`: px
// from one to the next, to the right of the heroine, or to her left if it is negative.
bool line_up(double x, double y, double apart, double speed, Sprite hers = "spr_zorar_up");
bool played_out(const Instance& who);  // true when the animation shows its last frame

// Shows rings of light around a figure, one after the other until the next call. Rings::none only ends them.
enum class Rings { none, spread, close_in, burst };
void rings(const Instance& around, Rings how);

// A meter that fills while the player presses A quickly. In the first 30 seconds it also sinks a little every half
// second. The player cannot lose.
struct Strength {
    static constexpr double full = 64;
    double now = 0;
    int frames = 0, since_full = 0;

    bool step();  // true if the player has just pressed A and the meter is not full yet
    void draw(Painter& paint, double y) const;
};
