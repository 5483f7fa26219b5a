// Houses and what belongs to them: roofs in the town's colour, plaster, doors, signs, stalls, fountains.
#include <algorithm>

#include "props.h"

namespace {
// Tiles in courses. Towards the ridge the roof gets narrower, on each side by `slant` px.
void roof(Prop& p, int top, int bottom, int slant = 9) {
    Drawing& d = p.d;
    constexpr int course = 6, tile = 8;
    const int x = p.left, w = p.wide, eaves = bottom - 6;
    const auto in = [&](int y) { return 1 + slant * (eaves - y) / (eaves - top); };
    const int ridge = x - 1 + in(top), wide = w - 2 * in(top) + 2;
    for (int y = top; y < eaves; ++y) {
        const int row = (eaves - 1 - y) / course, up = (eaves - 1 - y) % course;
        const int from = x + in(y), to = x + w - in(y);
        d.bar(from, y, to - from, 1, p.tone(up ? 3 : 2));
        for (int i = from; i < to; ++i) {
            const int at = i - x + row % 2 * tile / 2, lot = (at / tile * 7 + row * 5) % 11;
            if (at % tile == 0 && up < course - 2)
                d.bar(i, y, 1, 1, p.tone(2));
            else if (up == 1 && lot < 5)
                d.bar(i, y, 1, 1, p.tone(4));
            else if (up > 0 && lot == 8)
                d.bar(i, y, 1, 1, shady(p.tone(3)));
        }
        d.bar(from, y, 2, 1, p.tone(4));
        d.bar(to - 2, y, 2, 1, p.tone(2));
    }
    d.bar(ridge, top, wide, 1, p.tone(5));
    d.bar(ridge, top + 1, wide, 2, p.tone(4));
    d.bar(ridge, top + 3, wide, 1, p.tone(2));
    for (int i = 6; i < wide; i += 10) d.bar(ridge + i, top, 1, 3, p.tone(3));
    // The edge of the roof: a light gutter over a dark line.
    d.bar(x - 1, bottom - 6, w + 2, 1, night1);
    d.bar(x - 1, bottom - 5, w + 2, 3, p.tone(4));
    d.bar(x - 1, bottom - 2, w + 2, 2, p.tone(2));
    d.bar(x, bottom, w, 1, night1);
}
void wall(Prop& p, int top) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide;
    d.bar(x, top, w, -top, skin5);
    d.bar(x, top, w, 3, skin4);
    d.bar(x, -6, w, 6, earth3);
    d.bar(x, -6, w, 1, earth4);
    d.bar(x, -1, w, 1, earth2);
    d.bar(x, top, 3, -top, earth3);
    d.bar(x, top, 1, -top, earth4);
    d.bar(x + w - 3, top, 3, -top, earth3);
    d.bar(x + w - 1, top, 1, -top, earth2);
}
void leaves(Drawing& d, int x, int high, Ramp r, bool off = false) {  // a door with two leaves, 18 px wide, from x on
    d.bar(x - 3, -high - 2, 24, high + 2, earth2);
    d.bar(x - 2, -high - 2, 1, high + 1, earth3);
    for (int side : {0, 1}) {
        const int at = x + 9 * side;
        d.bar(at, -high, 9, high, of(r, side ? 2 : 3));
        d.bar(at, -high, 1, high, of(r, side ? 3 : 4));
        d.bar(at + 2, -high + 3, 5, high / 3 + 1, off ? night3 : alight(gold4));
        d.bar(at + 2, -high + 3, 2, high / 3 - 2, off ? night4 : alight(gold5));
        d.bar(at + 2, -high + 4 + high / 3, 5, 1, off ? night2 : gold2);
    }
    d.bar(x + 7, -high / 2 + 2, 1, 2, gold5);
    d.bar(x + 10, -high / 2 + 2, 1, 2, gold5);
    d.bar(x - 4, -1, 26, 2, earth5);
}
void shutter(Drawing& d, int x, int high, int frame) {
    d.bar(x - 3, -high - 2, 24, high + 2, earth2);
    d.bar(x - 2, -high - 2, 1, high + 1, earth3);
    for (int y = -high; y < 0; ++y)
        d.bar(x, y, 18, 1, (y + high) % 4 == 0 ? steel2 : (y + high) % 4 == 3 ? night5 : steel1);
    d.bar(x + 5, -high / 2 - 3, 8, 8, night1);
    d.bar(x + 6, -high / 2 - 2, 6, 6, frame % 2 ? red3 : red4);
    d.bar(x + 8, -high / 2 - 1, 2, 4, red1);
}

void dish(Drawing& d, int x, int foot, int size, int way = 1) {  // it looks to the right, or with -1 to the left
    const double r = size / 2.0;
    d.bar(x - 2, foot - size, 4, size, steel2);
    d.bar(x - 2, foot - size, 1, size, steel4);
    d.part(steel4, ellipse(x, foot - size - r * 0.5, r, r * 0.74));
    d.part(inside(flat(steel2)), ellipse(x + way, foot - size - r * 0.4, r * 0.66, r * 0.42));
    d.part(inside(flat(steel1)), ellipse(x + 2 * way, foot - size - r * 0.3, r * 0.4, r * 0.22));
    d.bar(x - 1, foot - size - int(r), 2, int(r * 0.7), night1);
    d.bar(x - 1, foot - size - int(r) - 2, 2, 2, red4);
}
void solar(Drawing& d, int x, int y, int w, int h, Colour shadow) {
    d.bar(x + 2, y + 3, w + 1, h, shadow);
    d.bar(x - 1, y - 1, w + 2, h + 2, night1);
    d.bar(x, y, w, h, steel2);
    d.bar(x, y, w, 1, steel4);
    d.bar(x + 2, y + 3, w - 4, h - 5, blue2);
    d.bar(x + 2, y + 3, (w - 4) / 2, (h - 5) / 2, blue3);
    d.bar(x + 2, y + 3, (w - 4) / 4, 2, blue4);
    d.bar(x + w / 2, y + 3, 1, h - 5, blue1);
    d.bar(x + 2, y + 2 + h / 2, w - 4, 1, blue1);
}
void cafe_sign(Drawing& d, int x, int y, const Prop& p) {  // a framed picture of a cup
    d.bar(x - 1, y - 1, 28, 18, night1);
    front(d, x, y, 26, 16, earth4);
    d.bar(x + 2, y + 2, 22, 12, gold5);
    d.bar(x + 2, y + 2, 22, 1, gold4);
    d.rows(x + 7, y + 3, "  g g\n\nRRrrrrrrr\nRRrrrrr  r\nRRrrrrr  r\nRRrrrrrrr\n rrrrrd\n  rrrd",
           {{'r', p.tone(3)}, {'R', p.tone(4)}, {'d', p.tone(2)}, {'g', gold3}});
}

void house(Prop& p) {
    Drawing& d = p.d;
    const int walls = p.high < 50 ? p.high / 2 : 34, top = -p.high, x = p.left, w = p.wide;
    wall(p, -walls);
    roof(p, top, -walls);
    const bool cafe = p.says("cafe");
    const int door = w > 60 ? -9 : x + w / 2 - 9;
    p.says("storage") ? shutter(d, door, 24, p.sprite.frame) : leaves(d, door, 24, p.town);
    if (cafe) awning(d, door - 8, -walls - 1, 34, 10, p.tone(3));
    for (int side : {-1, 1})
        for (int at = 22; at + 15 < w / 2 - 3; at += 20) {
            const int wx = side > 0 ? at : -at - 15;
            window(d, wx, -walls + 8, 15, 16, earth2, p.sprite.sibling > 1 && side > 0 ? night3 : gold4);
            if (at == 42) {
                d.bar(side > 0 ? 38 : -41, -walls + 1, 3, walls - 1, earth3);
                d.bar(side > 0 ? 38 : -41, -walls + 1, 1, walls - 1, earth4);
            }
        }
    if (cafe) cafe_sign(d, -w / 4 - 13, -walls - 14, p);
    if (cafe)  // a pie on the windowsill
        d.rows(64, -walls + 18, "  nnnnn\n nrwrwrn\nnrwrwrwrn\nneeeeeeen\n nnnnnnn",
               {{'n', night1}, {'r', red4}, {'w', gold5}, {'e', earth4}});
    if (p.high > 70 && w > 80) {
        const bool turned = p.sprite.sibling % 2;
        solar(d, turned ? x + w * 7 / 8 - 22 : x + w / 8, top + 7, 22, 19, p.tone(2));
        dish(d, turned ? x + 18 : x + w - 18, top + 30, 14, turned ? -3 : 1);
    }
}

void house_back(Prop& p) {  // a house that one sees over a wall; its roof juts out
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, walls = h * 3 / 8, sibling = p.sprite.sibling;
    front(d, x + p.among(w - 26, 28, 16, w - 40), -h + p.among(0, 2, 5, 0), 10, 16, earth3);
    Prop below = p;
    below.left += 4;
    below.wide -= 8;
    wall(below, -walls);
    roof(p, -h + p.among(6, 9, 12, 5), -walls, p.among(14, 22, 9, 17));
    const int sill = -19;
    if (sibling == 1) {  // two windows, one of them dark
        window(d, -w * 0.34, sill, 14, 12);
        return window(d, w * 0.18, sill, 14, 12, earth2, night3);
    }
    if (sibling == 2) {  // a window in the roof, and planks that mend it
        window(d, w * 0.08, -h * 0.64, 13, 12);
        for (int i = 0; i < 3; ++i) front(d, -w * 0.3 - i % 2, -h * 0.64 + 4 * i, 15, 4, earth4);
    }
    window(d, p.among(-8, 0, -26, 12), sill, 16, 12);
    if (sibling == 3)  // open shutters
        for (const int at : {4, 29}) front(d, at, sill, 7, 12, p.tone(3));
}

void dome_house(Prop& p) {  // a house with a round roof, as they stand in the green town
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.93, 0.97, 0.9), eaves = -std::min(34.0, p.high / 2.0);
    const int walls = int(-eaves), sibling = p.sprite.sibling;
    wall(p, -walls);
    if (sibling == 2) front(d, -w * 0.6, -p.high, 9, 26, earth3);  // a chimney
    d.part(p.tone(3), smooth({{-w, eaves},
                              {-w * 0.92, -h * 0.72},
                              {-w * 0.5, -h * 0.95},
                              {0, -h},
                              {w * 0.5, -h * 0.95},
                              {w * 0.92, -h * 0.72},
                              {w, eaves},
                              {0, eaves + 2}}));
    dome_tiles(d, p.town);
    if (sibling == 3)  // two windows in the roof
        for (const double k : {-0.3, 0.3}) window(d, w * k - 6, -h * 0.7, 12, 12, p.tone(2));
    if (sibling == 1)  // moss
        for (const Point at : {Point{-0.56, 0.66}, {-0.4, 0.6}, {0.34, 0.54}}) {
            for (const int tone : {2, 4})
                d.part(inside(flat(p.tone(tone))), ellipse(at.x * w, -at.y * h - tone / 4, 9, 3));
            d.bar(at.x * w - 4, -at.y * h - 3, 5, 1, p.tone(5));
        }
    d.bar(-w, -walls - 2, p.wide, 3, p.tone(2));
    d.bar(-w, -walls - 3, p.wide, 1, p.tone(4));
    leaves(d, -9, 24, p.town);
    for (int at = 22; at + 15 < w - 3; at += 20) {
        window(d, at, -walls + 9, 15, 15, earth2, p.among(gold4, night3, gold4, gold4));
        window(d, -at - 15, -walls + 9, 15, 15, earth2, p.among(gold4, gold4, gold4, night3));
    }
}

void barn(Prop& p) {
    Drawing& d = p.d;
    const int walls = p.high / 2, w = p.wide;
    d.bar(p.left, -walls, w, walls, of(Ramp::red, 3));
    boards(d, p.left, -walls, w, walls, 6, red2);
    roof(p, -p.high, -walls);
    d.bar(-15, -walls + 6, 30, walls - 6, steel5);
    d.bar(-13, -walls + 8, 26, walls - 8, red2);
    d.line({-13, -walls + 8.0}, {12, -1}, steel5);
    d.line({12, -walls + 8.0}, {-13, -1}, steel5);
    d.bar(-1, -walls + 8, 2, walls - 8, steel5);
    const int loft = -walls - 27;  // an open loft, full of hay
    d.bar(-14, loft, 28, 20, steel5);
    d.bar(-12, loft + 2, 24, 16, red1);
    d.bar(-12, loft + 8, 24, 10, gold3);
    d.bar(-10, loft + 6, 17, 3, gold4);
    for (int i = 0; i < 16; ++i) {
        const auto across = p.dice.pick(21);
        const auto down = p.dice.pick(10);
        d.bar(-12 + across, loft + 7 + down, 3, 1, i % 3 ? gold5 : gold2);
    }
    for (const int leaf : {1, 2})  // siblings have shut one half of it, or both
        if (p.sprite.sibling & leaf) front(d, 12 * leaf - 24, loft + 2, 12, 16, red2);
}
void calf(Prop& p) {  // a calf that looks out of the barn's window
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel5);
    d.bar(x + 2, -h + 2, w - 4, h - 6, night2);
    d.bar(x, -4, w, 4, steel4);
    d.bar(x, -1, w, 1, steel2);
    d.pair(earth3, limb({{6, -h * 0.64, 2.4}, {9, -h * 0.7, 1.2}}));
    d.part(steel5,
           smooth({{-6, -h * 0.72}, {0, -h * 0.8}, {6, -h * 0.72}, {5, -h * 0.36}, {0, -h * 0.26}, {-5, -h * 0.36}}));
    d.part(inside(flat(earth3)), ellipse(4, -h * 0.64, 3.4, 4));
    d.part(inside(flat(earth3)), ellipse(-5, -h * 0.76, 2, 2));
    d.part(skin5, ellipse(0, -h * 0.31, 4.6, 2.8));
    d.bar(-2, -h * 0.32, 1, 1, earth2);
    d.bar(2, -h * 0.32, 1, 1, earth2);
    d.bar(-4, -h * 0.6, 2, 2, night1);
    d.bar(3, -h * 0.6, 2, 2, night1);
}

void door(Prop& p) { leaves(p.d, -9, p.high - 3, p.town, p.says("off")); }
void closed_door(Prop& p) { shutter(p.d, -9, p.high - 3, p.sprite.frame); }
void dish_prop(Prop& p) {
    const int size = p.high * 2 / 3 - p.among(0, 2, 4, 1);
    dish(p.d, 0, 0, size, p.among(1, -3, 2, -1));
    if (!p.sprite.frame) return;  // in frame 0 one sees the dish from the front, in frame 1 from behind
    const double r = size / 2.0, y = -size - r * 0.5;
    p.d.part(steel3, ellipse(0, y, r, r * 0.74));
    p.d.bar(-3, y - 2, 6, 5, steel1);
    p.d.bar(-2, y - 1, 4, 1, steel4);
}

// A trader's stall: a counter with goods, posts, a striped roof. One sees the trader's head behind it.
void stall(Prop& p) {
    Drawing& d = p.d;
    const int w = p.wide, x = p.left, roof_high = 17;
    const Colour wood = earth3;
    for (int post : {x + 3, x + w - 6}) front(d, post, -p.high + roof_high - 4, 3, p.high - roof_high - 8, wood);
    d.part(inside(flat(night1)), box(x, -15, x + w, 0));
    d.bar(x + 1, -14, w - 2, 5, earth5);
    d.bar(x + 1, -14, w - 2, 1, skin4);
    d.bar(x + 1, -9, w - 2, 9, wood);
    d.bar(x + 1, -9, w - 2, 1, earth2);
    d.bar(x + 1, -1, w - 2, 1, earth2);
    boards(d, x + 1, -8, w - 2, 7, 10, earth2);
    goods(d, x + 7, -11, w - 14, p.dice, 6);
    awning(d, x, -p.high + 1, w, roof_high, p.tone(3));
}

void fountain(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, deep = std::min(w * 0.62, p.high * 0.36), y = -deep;
    d.part(steel3, ellipse(0, y, w, deep - 0.5) + box(-w, y - 7, w, y));
    for (double k : {-0.8, -0.55, -0.28, 0.0, 0.28, 0.55, 0.8})
        d.bar(w * k, y - 4 + deep * (1 - k * k * 0.55) - 4, 1, 7, steel1);
    d.part(steel4, ellipse(0, y - 7, w, deep - 0.5));
    d.part(inside(flat(steel5)), ellipse(-1, y - 8, w - 2, deep - 2.5));
    d.part(inside(flat(steel3)), ellipse(0, y - 6.6, w - 2.4, deep - 2.4));
    const bool dry = p.says("dry");
    d.part(flat(dry ? night3 : blue1), ellipse(0, y - 7, w - 5, deep - 4));
    d.part(inside(flat(dry ? steel1 : blue3)), ellipse(0, y - 5, w - 5.5, deep - 4.6));
    const int f = p.sprite.frame % 4;
    for (int i = 0; i < 3 && !dry; ++i) {
        const double r = 0.36 + 0.2 * ((i * 4 + f) % 12) / 4.0;
        if (r > 0.86) continue;
        d.part(inside(flat(r > 0.7 ? blue2 : blue4)),
               ellipse(0, y - 5, w * r, deep * r * 0.86) - ellipse(0, y - 5.4, w * r - 1.6, deep * r * 0.86 - 1.2));
    }
    if (!dry) d.part(inside(flat(blue5)), ellipse(0, y - 4, w * 0.3, deep * 0.26));
    for (int i = 0; i < 11 && p.says("red"); ++i)  // eleven coins, as the text about this fountain says
        d.bar(i * 3 - 16, y - 2 + i * 4 % 11, 2, 1, gold4);
    if (p.says("phantom"))  // coins float over the phantom realm's fountain
        for (Point coin : {Point{-0.6, -7}, {-0.42, 1}, {0.5, -1}, {0.66, -8}, {0.2, 3}, {-0.14, 4}}) {
            d.bar(coin.x * w, y + coin.y, 4, 2, gold4);
            d.bar(coin.x * w, y + coin.y, 3, 1, gold5);
        }
    // The fountain's column, on a foot of its own, and its upper bowl.
    const double bowl = -p.high + 13, bw = w * 0.42;
    d.part(steel3, ellipse(0, y - 3, 9, 4));
    d.part(steel4, box(-4, bowl + 4, 4, y - 3));
    for (const int edge : {1, 0})  // the bowl, and a dark line round it
        d.part(edge ? edgeless(night1) : steel4,
               ellipse(0, bowl, bw + edge, 4.5 + edge) + smooth({{-bw - edge, bowl},
                                                                 {-bw * 0.7 - edge, bowl + 7 + edge},
                                                                 {0, bowl + 10 + edge},
                                                                 {bw * 0.7 + edge, bowl + 7 + edge},
                                                                 {bw + edge, bowl}}));
    d.part(steel5, ellipse(0, bowl, bw, 4.5));
    d.part(flat(dry ? night3 : blue4), ellipse(0, bowl, bw - 2, 2.8));
}
void falling_water(Prop& p) {
    if (p.says("dry")) return;
    Drawing& d = p.d;
    const double deep = std::min(p.wide * 0.31, p.high * 0.36), y = -deep, bowl = -p.high + 13, bw = p.wide * 0.21;
    const int f = p.sprite.frame % 4;
    d.bar(-1, -p.high + 1, 2, 13, steel5);
    d.bar(-2, -p.high + 4, 1, 8, blue5);
    d.bar(1, -p.high + 5, 1, 8, blue5);
    for (int side : {-1, 1}) {
        for (int i = f % 2; i < 9; i += 2)
            d.dot(side * (2 + i * 0.6) - (side > 0 ? 0 : 1), -p.high + 1 + i * i * 0.13, blue5);
        for (int i = int(bowl) + 2; i < y - 3; ++i)
            if ((i + f) % 4) d.dot(side * (bw - 1) - (side > 0 ? 1 : 0), i, (i + f) % 4 == 1 ? steel5 : blue5);
        d.bar(side * (bw - 1) - 3, y - 4, 6, 1, steel5);
    }
    if (p.says("phantom")) recolour(d.picture, Ramp::blue, Ramp::violet);
}

void arch(Prop& p) {  // a gate that one walks through, or the mouth of a cave
    const double w = p.wide / 2.0, h = p.high;
    const Shape outside = smooth(
        {{-w, 0}, {-w, -h * 0.6}, {-w * 0.5, -h * 0.95}, {0, -h}, {w * 0.5, -h * 0.95}, {w, -h * 0.6}, {w, 0}, {0, 1}});
    const Shape opening = smooth({{-w + 7, 1}, {-w + 7, -h * 0.5}, {0, -h + 8}, {w - 7, -h * 0.5}, {w - 7, 1}, {0, 2}});
    if (p.says("purple")) {  // without a dark inside, so that one sees who walks through
        p.d.part(violet4, outside - opening - box(-w, -2, w, 9));
        return;
    }
    p.d.part(skin2, outside);
    p.d.part(flat(night1), opening);
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family houses({
    prop("house_*", house, 8),
    prop("cafe_*", house, 8),
    prop("storage_unit_*", house, 8),
    prop("house_back_*", house_back, 0),
    prop("barn_*", barn, 8, Ramp::gold),
    prop("house_green", dome_house, 8),
    prop("barn_window", calf, 0),
    prop("door_*", door, 0),
    prop("shutter_*", closed_door, 0),
    prop("dish_*", dish_prop, 10),
    prop("stall_*", stall, 16),
    prop("fountain_*", fountain, 20, Ramp::red, falling_water),
    prop("cave_mouth*", arch, 0),
    prop("arch_purple", arch, 6),
});
}
