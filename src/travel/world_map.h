#pragma once
#include <vector>

#include "runtime/instance.h"
#include "runtime/maths.h"
#include "runtime/paint.h"

// The moon from above: the party's pod flies over it under a view that the player turns, and lands at the sites.
struct WorldMap : Instance {
    double dark = 1;     // comes in from black
    int leaving_to = 0;  // the site she has chosen, by its code
    double leaving = 0;  // and out again

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
    bool open() const { return dark < 0.25; }
};
extern const The<WorldMap> world_map;

struct Pod : Instance {
    double across = 0, down = 0;  // how it drifts
    int place = -1;               // the next goal, as the map's cursor counts them; -1: none
    int banner = -1;              // of a site that is near; -1: none
    int frames = 0;

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    bool blinks() const { return frames / 30 % 2 == 1; }
};
extern const The<Pod> pod;

// The site nearest to a point of the moon, among those that are open.
struct Nearest {
    int banner = -1;
    double distance = 1e9;
};
Nearest nearest_site(double x, double y);
struct NextStop {
    RoomName room;
    int place;    // as the map's cursor counts them
    double x, y;  // where one lands there
};
std::vector<NextStop> next_stops();  // where the story goes on, and where a job waits
Kind site_of(RoomName room);         // where one lands there; none: not now
Vec site_place(RoomName room);       // and where on the moon that is
Vec landing_in(RoomName room);       // where in that room

// Slices one over the other, each a pixel further up the screen, however the view is turned.
void draw_stack(Painter& paint, const Instance& it, Look look);
