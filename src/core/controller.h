#pragma once
#include "runtime/instance.h"

// What others see and change of the conductor, who runs in each frame before all other instances (run/conductor.cpp).
struct Controller : Instance {
    static constexpr int wait_frames = 60;  // how many frames the heroine stands still in a new room

    bool arriving = false;  // the heroine has just come into a new room; set by warp()
    int arrival_frames = 0;
    double sway = 0;  // radians; menus and arrows sway by its sine, in px
    int quit = 0;     // always 0 so far; above 0, the game would pause and show this frame of spr_quit

    int clock_frames = 0, reset_frames = 0, cursor_frames = 0, cursor_picture = 0;
    double bars = 0;

    void advance_sway();
};
extern const The<Controller> controller;
bool open_view();  // true in rooms whose scenes have no black bars: world map, sky battle, ride on the waves
