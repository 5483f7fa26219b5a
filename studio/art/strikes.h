#pragma once
#include "registry.h"

// Functions that draw the parts of attacks and skills: cuts, fire, light. Each draws its own outline, so a picture made
// with them returns `d.picture` and not d.finish().
// `age` counts the frames since the effect began. The attack hurts in those frames in which its picture shows the blow.

Drawing from_middle(const Sprite&);  // an empty drawing whose origin is the picture's middle
// The colour for the enemy's tier, which the sprite's name tells: base, EX or ZX.
Ramp rank(const Sprite&, Ramp base, Ramp ex = Ramp::gold, Ramp zx = Ramp::violet);

// The way that a blade takes: part of an oval, thickest near its end.
struct Arc {
    Point middle;
    double wide = 30, high = 30;    // radii of the oval, in pixels
    double from = 160, turn = 230;  // degrees: where it begins (0 right, 90 down), and how far it goes clockwise
    double thick = 12;
};
void slash(Drawing&, const Arc&, Ramp, int age);  // age 0: a glint, 1-2: it strikes, 3-4: thin lines, 5-6: sparks
// A straight cut. Age 0: a glint, 1-2: it strikes, from 3 on: thin lines.
void streak(Drawing&, Point from, Point to, double thick, Ramp, int age);
void thrust(Drawing&, Point from, Point to, Ramp, int age);  // age 0: two glints, 1: it strikes, 2: thin lines
Ramp heart_of(Ramp);  // the colour in the middle of a blast, and of its light: red, earth and steel glow golden there
// Age 0: a flash, 1: a ball of fire, 2: the ball darkens, 3 to 6: smoke that thins out.
void blast(Drawing&, Point, double radius, Ramp, double age, int sparks = 9);

void flash(Drawing&, Point, double radius, Ramp = Ramp::gold, double turn = 0);  // a star of light, turned by degrees
// Paints the shape white with a shining rim. A `core` below 5 paints it in the ramp's tone `core` + 1 instead, with a
// darker rim.
void light(Drawing&, const Shape&, Ramp, int core = 5);
// What is left of a cut or a beam: five thin parallel lines, each `apart / 2` pixels below the one before it.
void threads(Drawing&, Point from, Point to, double apart, Ramp, int age);
// The green threads by which Necromia holds somebody, from the sprite's upper edge down to y = `head`.
void strings(Drawing&, const Sprite&, double head);
// Sparks that fly out up to `far` pixels; age 0 to 1.
void embers(Drawing&, Point, double far, Ramp, double age, int count = 9);
void pool(Drawing&, Point, Colour, double wide = 28, double high = 6);  // an oval on the floor, behind what is there

void glow(Drawing&, Point, Colour, double wide, double high, double strongest = 0.6);  // light that fades to its rim

// For a part with an outline of its own: draw it on an empty layer, finish that, then put it above the drawing.
Drawing layer(const Drawing&);
void put(Drawing&, const Picture& above);
Shape path(const std::vector<Joint>&);  // a thick line like limb(), but it may cross itself
// Lightning. Each `zigzag` gives it another course. thick: in pixels, usually about 4; below 1 only the faint line is
// drawn that shows before the lightning strikes.
void bolt(Drawing&, Point from, Point to, double thick, Ramp, int zigzag, double spread = 13);
// A horizontal beam from the muzzle to x = `end`, where it is round.
void beam(Drawing&, Point muzzle, double end, double high, Ramp, int age);

// How hot the fire behind something that flies is, from 0, its heart, to 3; -1: there is none. `behind`: px behind its
// middle, `side`: px beside its way. The tail is `far` px long.
int burns(double behind, double side, double r, double far, double phase);

// The cell of a honeycomb in which a place lies, each `wide` px wide, and how far that place is from the cell's sides.
struct Comb {
    int cell;
    double edge;
};
Comb honeycomb(double x, double y, double wide);

void fist(Drawing&, Point, double r, Colour, double turn = 0);  // its knuckles to the right, then turned by degrees

// One side of the battle's floor has 3 x 3 panels of 41 x 22 pixels, their middles 43 apart across and 24 apart down.
// They are numbered down each column: 1 2 3 are the left one, 5 is the middle.
Point cell(int number);              // that panel's middle, as seen from the middle of panel 5
void danger(Drawing&, Point panel);  // red stripes and a warning sign on the panel with this middle
void panel_fire(Drawing&, Point panel, Ramp, double high, int frame);
// Water that shoots up out of the floor. `cover`: how much it hides of whom it has caught.
void spout(Drawing&, Point foot, double high, double wide, int frame, double cover = 1);
