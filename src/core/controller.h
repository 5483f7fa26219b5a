#pragma once
#include "runtime/instance.h"

// Runs in each frame before all other instances. It counts the hours of play, runs battles and menus, stops the heroine
// for a moment in a new room, and draws the black bars of scenes and Viriv's hints.
struct Controller : Instance {
    static constexpr int wait_frames = 60;  // how many frames the heroine stands still in a new room

    bool arriving = false;  // the heroine has just come into a new room; set by warp()
    int arrival_frames = 0;
    double sway = 0;  // radians; menus and arrows sway by its sine, in px
    int quit = 0;     // always 0 so far; above 0, the game would pause and show this frame of spr_quit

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
bool open_view();  // true in rooms whose scenes have no black bars: world map, sky battle, ride on the waves
