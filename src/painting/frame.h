#pragma once

struct Light;
class Painter;

// What the game says of the room while it is painted. These functions must not change anything.
struct PaintingHooks {
    Light (*light)() = nullptr;
    double (*air_moves)() = nullptr;  // from 0 (not at all, as in a fight) to 1
};
extern PaintingHooks painting_hooks;

// Paints what one sees of the room after run_frame. It changes nothing there.
void draw_frame(Painter& painter);
