#pragma once
#include "runtime/instance.h"

// A banner with the name of the place where the heroine is. It slides in from the right, stays for three seconds and
// slides out.
struct Banner : Instance {
    enum { coming, staying, idle } phase = coming;
    int timer = 0;

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;

    void show() { phase = coming; }  // a banner that is already shown does not stay longer
    void restart();
    void leave();              // slides the banner out at once, even if its three seconds are not over
    void show_if_elsewhere();  // shows the banner unless it last showed the current area
};
extern const The<Banner> banner;
