#pragma once
#include "shapes.h"

// What a thing does, whatever it is drawn on.
enum class Sign {
    sword,
    bolt,
    flame,
    drop,
    shield,
    heart,
    plus,
    star,
    fist,
    claws,
    eye,
    spiral,
    up,
    down,
    coin,
    skull,
    bomb,
    gun,
    boot,
    wing,
    axe,
    ring,
    moon,
    cross,
    clock,
    key,
};
// 9 x 9, white above, coloured below.
void put_sign(Picture&, int x, int y, Sign, Colour below, Colour above = steel5);
// The thing itself, about 34 x 34 round (x, y) at size 1.
void draw_thing(Drawing&, double x, double y, Sign, Colour, double size = 1);
// Rays from the middle in two dark tones of a ramp.
void rays(Picture&, int x, int y, int w, int h, Ramp, int count = 12, int tone = 1);
// What a skill shows: of the heroine (0 to 19), of Dereze (20 to 39), support (40 to 69).
struct Emblem {
    Sign sign;
    Ramp ramp;
};
Emblem emblem(int skill);
// An item of the bag, 16 x 16.
Picture item_icon(int number);
// What can be picked up, as it lies about, without its shadow, 16 x 16.
Picture as_it_lies(std::string_view name);
