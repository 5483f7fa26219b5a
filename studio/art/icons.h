#pragma once
#include "shapes.h"

// Small signs for what a skill or an item does. The same signs stand on cards, items and buttons.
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
// A sign of 9 x 9 pixels; its upper four rows have the colour `above`, the others `below`.
void put_sign(Picture&, int x, int y, Sign, Colour below, Colour above = steel5);
// What the sign stands for, drawn large with light and shadow: about 34 x 34 pixels round (x, y) at size 1.
void draw_thing(Drawing&, double x, double y, Sign, Colour, double size = 1);
// Fills a box with rays from its middle, in two neighbouring tones: `tone` (1 dark to 5 light) and the next one.
void rays(Picture&, int x, int y, int w, int h, Ramp, int count = 12, int tone = 1);
// The sign and colour on a skill's card. Skills are numbered from 0: the heroine's first, then Dereze's, then the
// support cards, the last ten of which are red.
struct Emblem {
    Sign sign;
    Ramp ramp = Ramp::red;
};
constexpr int first_of_dereze = 20, first_support = 40, first_red = 60;
Emblem emblem(int skill);
// An item's icon, 16 x 16 pixels. The number is a frame of `spr_items`.
Picture item_icon(int number);
