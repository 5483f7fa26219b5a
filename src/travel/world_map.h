#pragma once
#include <vector>

#include "painting/paint.h"
#include "runtime/instance.h"
#include "runtime/maths.h"

// The moon from above. The party's pod flies over it and lands at sites; the player can turn the view.
struct WorldMap : Instance {
    double dark = 1;       // black over the map while it fades in, from 1 to 0
    Kind leaving_to = {};  // the site that the player has chosen; {}: none
    double leaving = 0;    // black over the map while it fades out, from 0 to 1

    void start() override;
    void step() override;
    void draw(Painter&) const override {}
    void draw_screen(Painter& paint) const override;
    bool open() const { return dark < 0.25; }
};
extern const The<WorldMap> world_map;

struct Pod : Instance {
    static constexpr double over_the_moon = -5000;  // the depth of the pod
    double across = 0, down = 0;                    // speed in px a frame, to the right and down
    int place = -1;                                 // the next goal, by its number on the mini map; -1: none
    int banner = -1;                                // frame of the sprite location_banner for a site nearby; -1: none
    int frames = 0;

    void start() override;
    void step() override;
    void draw(Painter& paint) const override;
    bool blinks() const { return frames / 30 % 2 == 1; }
};
extern const The<Pod> pod;

// The open site that is nearest to a point of the moon, and its distance in px.
struct Nearest {
    int banner = -1;
    double distance = 1e9;
};
Nearest nearest_site(double x, double y);
double farthest_site(Vec from);  // the distance in px from this point to the farthest site
struct NextStop {
    RoomName room;
    int place;    // the site's number on the mini map
    double x, y;  // where the party lands in the room
};
std::vector<NextStop> next_stops();       // rooms where the story goes on or a mission waits
Kind site_of(RoomName room);              // the site on the moon map that leads into this room now; {}: none
Vec site_place(RoomName room);            // where the room's site stands on the moon
inline constexpr Vec oceanus{1032, 510};  // where the site Oceanus is created if the map lacks it
Vec landing_in(RoomName room);            // where the party lands in the room
extern RoomName just_landed_in;           // until the pod there has blown its dust away

// Draws the frames of a sprite as slices, each 1 px further up the screen than the one below, at every angle of the
// view.
void draw_stack(Painter& paint, const Instance& it, Look look);
