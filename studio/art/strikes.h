#pragma once
#include "registry.h"

// Brushes for whatever strikes, burns and shines. Each brings its own rim: hand back `d.picture`, without finish().
// `age` counts pictures. Where a picture looks as if it hurts, it does.

Drawing from_middle(const Sprite&);
Ramp rank(const Sprite&, Ramp base, Ramp ex = Ramp::gold, Ramp zx = Ramp::violet);  // of a higher difficulty

// A blade's way: an arc along an oval, thickest near its head. Degrees: 0 right, 90 down; `turn` below 0 runs back.
struct Arc {
    Point middle;
    double wide = 30, high = 30, from = 160, turn = 230, thick = 12;
};
void slash(Drawing&, const Arc&, Ramp, int age);               // 0 glint, 1 2 strikes, 3 4 threads, 5 6 sparks
void thrust(Drawing&, Point from, Point to, Ramp, int age);    // 0 glints, 1 strikes, 2 threads
void blast(Drawing&, Point, double radius, Ramp, double age);  // 0 light, 1 ball, 2 dark ball, 3 up to 5 smoke

void streak(Drawing&, Point from, Point to, double thick, Ramp,
            int age);  // a straight cut: 0 glint, 1 2 strikes, 3 4 threads

void flash(Drawing&, Point, double radius, Ramp = Ramp::gold, double turn = 0);  // a star of pure light
void light(Drawing&, const Shape&, Ramp, int core = 5);                          // white, with a shining rim
void threads(Drawing&, Point from, Point to, double apart, Ramp, int age);       // what is left of something level
void embers(Drawing&, Point, double far, Ramp, double age, int count = 9);       // age 0 up to 1
void pool(Drawing&, Point, Colour, double wide = 28, double high = 6);           // light on the floor

void glow(Drawing&, Point, Colour, double wide, double high, double strongest = 0.6);  // fades away to its rim

// Something with a rim of its own: draw on a layer, then put it above what is there.
Drawing layer(const Drawing&);
void put(Drawing&, const Picture& above);
Shape path(const std::vector<Joint>&);  // a line that may cross itself
// Lightning; another way for each `way`. Thick 4 at its root, a forerunner below 1.
void bolt(Drawing&, Point from, Point to, double thick, Ramp, int way, double spread = 13);
// From its muzzle to its round end, level.
void beam(Drawing&, Point muzzle, double end, double high, Ramp, int age);

void fist(Drawing&, Point, double r, Colour, double turn = 0);  // knuckles to the right

// Panels are 41 x 22, three columns 43 apart, three rows 24 apart; 1 to 9 down each column.
Point cell(int number);              // from the middle one
void danger(Drawing&, Point panel);  // striped red, with its sign
void panel_fire(Drawing&, Point panel, Ramp, double high, int frame);
