#pragma once
#include <cstdint>

struct Instance;
struct Light;
class Painter;

// What the game says of the room while it is painted. These functions must not change the game.
struct PaintingHooks {
    Light (*light)() = nullptr;
    // By how much the room to which a door leads is brighter than this one, as a colour; as_painted: it is the same.
    std::uint32_t (*light_behind)(const Instance& door) = nullptr;
    // Whether the light of the room falls on it as on the ground. People and what one can pick up stay brighter.
    bool (*is_scenery)(const Instance& it) = nullptr;
    double (*air_moves)() = nullptr;  // from 0 (not at all, as in a fight) to 1
};
extern PaintingHooks painting_hooks;

// Paints what one sees of the room after run_frame. It changes nothing there.
void draw_frame(Painter& painter);
