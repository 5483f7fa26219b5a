#pragma once
#include "runtime/instance.h"

// The name of the place slides in from the right, stays for three seconds and leaves.
struct Banner : Instance {
    enum { coming, staying, idle } phase = coming;
    int timer = 0;

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;

    void show() { phase = coming; }  // one that is already there stays for its time
    void restart();
    void leave();              // before its time
    void show_if_elsewhere();  // unless it last showed this area
};
extern const The<Banner> banner;
