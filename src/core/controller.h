#pragma once
#include "runtime/instance.h"

// The one that holds a running game together: clock, modes, arrival after a warp, bars, hints.
// It steps first of all.
struct Controller : Instance {
    static constexpr int wait_frames = 60;

    bool arriving = false;  // set by whoever moves the heroine to another room
    int arrival_frames = 0;
    double sway = 0;  // an angle for everything that bobs on menus and arrows
    int quit = 0;     // while above 0 the game stands still behind a picture

    int clock_frames = 0, reset_frames = 0, cursor_frames = 0, cursor_picture = 0;
    double bars = 0;

    void start() override;
    void step() override;
    void draw(Painter&) const override;
    void draw_screen(Painter&) const override;
    void advance_sway();

  private:
    void run_clock();
    void free_frame();
    void arrive();
    void frozen_frame();
};
extern const The<Controller> controller;
bool open_view();  // on the map, in the sky battle and on the waves nothing lies over the picture
