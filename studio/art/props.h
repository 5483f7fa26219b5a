#pragma once
#include "registry.h"

// Helpers for things with straight edges: houses, furniture, machines. Places are pixels from the sprite's origin, the
// middle of the thing's lower edge: x to the right, y down.

// A rectangle in the light: its upper and left edge one tone lighter, its lower and right edge one tone darker.
void front(Drawing&, double x, double y, int width, int height, Colour);
// The same with a dark outline, which `width` and `height` include.
void boxed(Drawing&, double x, double y, int width, int height, Colour);
// A line of the writing of the Tavi, 3 high.
void tavi_signs(Drawing&, int x, int y, int width, Dice&, Colour);
// Upright lines over a front(), one every `every` pixels, so that it looks like boards or cupboard doors.
void boards(Drawing&, double x, double y, int width, int height, int every, Colour joint);
// The striped cloth roof of a stall, with a scalloped edge, from the front.
void awning(Drawing&, double x, double y, int width, int height, Colour, Colour second = steel5);
// Tins, jars and books in changing colours that stand side by side on y, for counters and shelves.
void goods(Drawing&, double x, double y, int width, Dice&, int highest = 7);
// A window with a lit room behind it.
void window(Drawing&, double x, double y, int width, int height, Colour frame = earth2, Colour light = gold4);
// Lays tiles over a dome that is painted in the tones of this ramp.
void dome_tiles(Drawing&, Ramp);
// The number of a tank, on the middle of its foot.
void tank_number(Drawing&);
// A sparkle: a small plus of light pixels.
void glint(Drawing&, double x, double y);

// Adds the outline and a shadow on the ground. The shadow lies to the right of the thing, `high` pixels high and
// `reach` pixels wide.
Picture grounded(Drawing&, int high = 12, int reach = 4);
// Paints an oval shadow on the ground, `width` pixels wide, under something that floats.
void under(Picture&, const Sprite&, double x, int width);

// The colour of the town that the sprite's name mentions, by its name ("tycho") or colour ("red").
Ramp town(const Sprite&, Ramp otherwise = Ramp::red);

// A thing in a room, while it is drawn. It fills the pixels from (left, -high) to (left + wide, 0).
struct Prop {
    Drawing& d;
    const Sprite& sprite;
    int wide, high, left;
    Ramp town;
    Dice dice;
    Colour tone(int t) const { return of(town, t); }
    bool says(const char* word) const { return sprite.says(word); }
    // Its own value, or that of one of its siblings, who look a little different (Sprite::sibling).
    template <class T>
    T among(T own, T first, T second, T third) const {
        const T all[] = {own, first, second, third};
        return all[sprite.sibling];
    }
};
// The row in a Family for the sprites "prop_" + pattern. `shadow`: height in pixels of the part that throws a shadow;
// 0: no shadow; `mark`: a drawing on the floor, without shadow and outline. `otherwise`: the colour if the name has no
// town. `light`: draws water, sparks or glow over the finished thing, without outline.
constexpr int mark = -1;
Family::Row prop(const char* pattern, void (*draw)(Prop&), int shadow = 12, Ramp otherwise = Ramp::red,
                 void (*light)(Prop&) = nullptr);
