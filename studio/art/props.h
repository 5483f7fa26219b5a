#pragma once
#include "registry.h"

// Straight-edged things: houses, furniture, machines. Places are from the sprite's origin, which is the middle of
// the thing's lower edge: x to the right, y down.

// A front with the light on it: upper and left edge one tone up, lower and right edge one tone down.
void front(Drawing&, double x, double y, int width, int height, Colour);
// The same inside its own dark outline; width and height count the outline.
void boxed(Drawing&, double x, double y, int width, int height, Colour);
// Upright joints over a front: boards, doors of a cupboard.
void boards(Drawing&, double x, double y, int width, int height, int every, Colour joint);
// Scalloped cloth in two colours, seen from the front.
void awning(Drawing&, double x, double y, int width, int height, Colour, Colour second = steel5);
// Goods for counters and shelves: tins, jars, books in changing colours, standing on y.
void goods(Drawing&, double x, double y, int width, Dice&, int highest = 7);
// A pane with the warm light of a room behind it.
void window(Drawing&, double x, double y, int width, int height, Colour frame = earth2, Colour light = gold4);
// The number of a tank, on the middle of its foot.
void tank_number(Drawing&);
// A little plus of light.
void glint(Drawing&, double x, double y);

// Outline, then a shadow on the ground to the right of the lowest `high` pixels and below them.
Picture grounded(Drawing&, int high = 12, int reach = 4);
// An oval shadow under something that floats.
void under(Picture&, const Sprite&, double x, int width);

// The town whose colours a name asks for: "red", "gold", "vivizavaru", "tycho" ...
Ramp town(const Sprite&, Ramp otherwise = Ramp::red);

// One thing of a room: `wide` x `high` pixels to fill, from (left, -high) to (left + wide, 0).
struct Prop {
    Drawing& d;
    const Sprite& sprite;
    int wide, high, left;
    Ramp town;
    Dice dice;
    Colour tone(int t) const { return of(town, t); }
    bool says(const char* word) const { return sprite.says(word); }
};
// A row for the things prop_PATTERN. `shadow`: how far up the thing casts one, 0 for none, `mark` for what lies flat
// in the floor and has no outline either. `otherwise`: its town if the name tells none. `light` is drawn last, without
// outline: water, sparks, glow.
constexpr int mark = -1;
Family::Row prop(const std::string& pattern, void (*draw)(Prop&), int shadow = 12, Ramp otherwise = Ramp::red,
                 void (*light)(Prop&) = nullptr);
