#pragma once
#include "runtime/instance.h"

class Painter;

// What the scenes of the last chapter share.

// The three walk into a row and look up, her followers at her right, or at her left with less than 0 between them.
bool line_up(double x, double y, double apart, double speed, Sprite hers = "spr_zorar_up");
bool played_out(const Instance& who);  // his animation shows its last picture

// Rings around somebody, until he has others.
enum class Rings { none, spread, close_in, burst };
void rings(const Instance& around, Rings how);

// A meter that fills while the player presses A fast, and at first sinks while the thumb rests. Nobody can lose it.
struct Strength {
    static constexpr double full = 64;
    double now = 0;
    int frames = 0, since_full = 0;

    bool step();  // true on a press that pushes
    void draw(Painter& paint, double y) const;
};

extern const struct Sequence sunset_clash;  // the first half of the last scene
