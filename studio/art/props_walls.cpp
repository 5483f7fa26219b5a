// Things on walls: pictures, boards, screens, lamps, windows, curtains, murals. Pipes are in props_machines.cpp.
#include <algorithm>

#include "props.h"

#include "runtime/maths.h"

namespace {
void sheet(Prop& p, Colour paper, Colour ink, int every = 3) {  // a sheet of paper with lines of writing
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x, -h, w, h, paper);
    d.bar(x + w - 1, -h + 1, 1, h - 1, lighter(paper, -1));
    d.bar(x, -1, w, 1, lighter(paper, -1));
    for (int y = -h + 3; y < -3; y += every) d.bar(x + 2, y, std::max(2, w - 4 - p.dice.pick(w / 3 + 1)), 1, ink);
}
void framed(Prop& p, Colour frame, Colour ground) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, frame);
    d.bar(p.left + 2, -p.high + 2, p.wide - 4, p.high - 4, ground);
    d.bar(p.left + 2, -p.high + 2, p.wide - 4, 1, lighter(ground, -1));
}
// A tiny person in a picture.
void person(Drawing& d, double x, double foot, double high, Colour hair, Colour coat, Colour skin) {
    d.part(flat(coat), polygon({{x - high * 0.24, foot},
                                {x - high * 0.2, foot - high * 0.5},
                                {x + high * 0.2, foot - high * 0.5},
                                {x + high * 0.24, foot}}));
    d.part(flat(skin), ellipse(x, foot - high * 0.68, high * 0.2, high * 0.22));
    d.part(inside(flat(hair)), ellipse(x, foot - high * 0.86, high * 0.24, high * 0.16));
}
void notice(Prop& p) {
    sheet(p, steel5, steel2);
    for (int stamp = 0; stamp < (p.sprite.frame ? 2 : 4); ++stamp)
        p.d.bar(p.left + p.wide - 4 - 3 * stamp, -6, 2, 3, red3);
    if (p.sprite.frame) {  // frame 1: a very small flower, drawn by hand
        const int x = p.left + 4;
        for (const int side : {-1, 1}) {
            p.d.dot(x + side, -6, violet3);
            p.d.dot(x, -6 + side, violet3);
        }
        p.d.dot(x, -6, gold3);
        p.d.bar(x, -4, 1, 2, green3);
    }
}
void note(Prop& p) {  // a small piece of paper that is stuck to something
    p.d.bar(p.left, -p.high, p.wide, p.high, steel5);
    for (int y = -p.high + 2; y < -1; y += 2) p.d.bar(p.left + 1, y, p.wide - 2, 1, steel2);
    p.d.bar(p.left + p.wide / 2, -p.high, 1, 1, red3);
}
void card(Prop& p) {  // a card that hangs on a ribbon
    constexpr int high = 10;
    p.d.bar(-1, -p.high, 1, p.high - high, red2);
    front(p.d, p.left, -high, p.wide, high, red3);
    p.d.bar(p.left + 3, -7, p.wide - 6, 1, steel5);
    p.d.bar(p.left + 3, -5, p.wide - 8, 1, steel5);
}
void poster(Prop& p) {
    Drawing& d = p.d;
    const Colour ground[] = {blue3, red3, violet3, teal3};
    const Colour c = ground[p.dice.pick(4)];
    d.bar(p.left, -p.high, p.wide, p.high, c);
    d.bar(p.left, -p.high, p.wide, 1, lighter(c, 2));
    d.part(inside(flat(gold4)), star(0, -p.high * 0.62, p.wide * 0.34, p.wide * 0.16, 5));
    d.part(inside(flat(steel5)), ellipse(0, -p.high * 0.62, 2, 2));
    d.bar(p.left + 2, -6, p.wide - 4, 1, steel5);
    d.bar(p.left + 3, -4, p.wide - 7, 1, steel5);
}
void poster_soup(Prop& p) {  // a bowl of soup, on paper that the sun has turned yellow
    sheet(p, gold5, gold3);
    p.d.bar(p.left + 1, -p.high + 2, p.wide - 2, 12, gold5);
    p.d.rows(-5, -p.high + 3, "   g  g\n  g  g\n\neeeeeeeeee\n eeeeeeee\n  eeeeee", {{'g', gold2}, {'e', earth3}});
}
void poster_quiet(Prop& p) {  // a face with a finger on its lips
    Drawing& d = p.d;
    const double y = -p.high * 0.58;
    d.bar(p.left, -p.high, p.wide, p.high, red3);
    d.bar(p.left, -p.high, p.wide, 1, red5);
    d.part(inside(flat(skin4)), ellipse(0, y, 8, 8));
    for (int x : {-5, 2}) d.bar(x, y - 3, 3, 1, night1);
    d.bar(-3, y + 3, 6, 1, red2);
    d.bar(-1, y, 2, 10, skin5);
    d.bar(1, y + 1, 1, 9, skin2);
    d.bar(p.left + 4, -3, p.wide - 8, 1, steel5);
}
void poster_bunk(Prop& p) {  // an animal in a bunk; its blanket has fallen on the floor
    Drawing& d = p.d;
    d.bar(p.left, -p.high, p.wide, p.high, teal3);
    d.bar(p.left, -p.high, p.wide, 1, teal5);
    d.rows(-7, -p.high + 4,
           "e            e\ne ww         e\neewwwwwrrwwwwe\neeeeeerrreeeee\ne     rrr    e\ne    rrrrr   e",
           {{'e', earth2}, {'w', steel5}, {'r', red4}});
    d.bar(p.left + 2, -6, p.wide - 4, 1, steel5);
    d.bar(p.left + 3, -4, p.wide - 7, 1, steel5);
}
void eyes(Prop& p) {  // two eyes that look at the player
    for (double x : {-5.5, 5.5}) {
        p.d.part(flat(steel5), ellipse(x, -6, 5, 5.4));
        p.d.part(flat(night1), ellipse(x + 1, -5, 2.2, 2.6));
    }
}
void wanted(Prop& p) {  // an empty wanted poster: a red line above, a price below, and room for a face
    front(p.d, p.left, -p.high, p.wide, p.high, skin5);
    p.d.bar(p.left + 3, -p.high + 2, p.wide - 6, 2, red3);
    p.d.bar(p.left + 4, -4, p.wide - 8, 2, night3);
}
void wall_wanted_mask(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high;
    wanted(p);
    d.part(flat(steel5),
           polygon({{-6, -h + 6.0}, {-3, -h + 11.0}, {3, -h + 11.0}, {6, -h + 6.0}, {5, -h + 13.0}, {-5, -h + 13.0}}));
    d.bar(-3, -h + 9, 7, 8, night3);
    d.bar(-2, -h + 12, 2, 1, red4);
    d.bar(2, -h + 12, 2, 1, red4);
}
void wall_wanted_zorar(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high;
    wanted(p);
    d.bar(-4, -h + 7, 8, 5, teal4);
    d.bar(4, -h + 7, 3, 8, teal3);
    d.bar(-3, -h + 10, 6, 6, skin4);
    d.bar(-2, -h + 12, 1, 2, night1);
    d.bar(1, -h + 12, 1, 2, night1);
    d.bar(-7, -h + 11, 3, 1, night1);  // her lamp
    d.bar(-7, -h + 12, 3, 4, gold4);
    d.dot(-6, -h + 13, gold5);
}
void wall_picture(Prop& p) {
    framed(p, earth4, blue5);
    Drawing& d = p.d;
    const int x = p.left + 2, w = p.wide - 4, low = p.high / 3;
    if (p.sprite.frame) {  // frame 1: a street with three houses, and two tags on the frame
        d.bar(x, -7, w, 5, steel3);
        for (int i = 0; i < 3; ++i) {
            d.bar(x + 5 * i + 1, -11, 4, 4, skin5);
            d.bar(x + 5 * i + 2, -9, 1, 2, earth2);
            d.bar(x + 5 * i + 1, -13, 4, 2, red3);
        }
        for (const int tag : {x, x + w - 6}) {
            d.bar(tag, -4, 6, 4, gold5);
            d.bar(tag + 1, -3, 4, 1, tag == x ? red3 : night4);
        }
        return;
    }
    d.bar(x, -low - 2, w, low, green3);
    d.bar(x, -low - 2, w, 1, green4);
    d.part(inside(flat(gold4)), ellipse(x + w * 0.74, -p.high * 0.68, 2.4, 2.4));
    d.part(inside(flat(red3)),
           polygon({{x + w * 0.1, -low - 1.0}, {x + w * 0.34, -low - 6.0}, {x + w * 0.58, -low - 1.0}}));
    d.bar(x + w * 0.2, -low - 1, int(w * 0.3), 3, skin5);
}
// A picture of the corridor in which it hangs: a blue carpet, a door, and pictures on both sides.
void wall_picture_corridor(Prop& p) {
    framed(p, earth4, steel4);
    Drawing& d = p.d;
    const double x = p.left + 2, right = x + p.wide - 4, far = -p.high * 0.5;
    d.part(inside(flat(steel3)), polygon({{x, -2}, {-2, far + 2}, {2, far + 2}, {right, -2}}));
    d.part(inside(flat(blue3)), polygon({{x + 4, -2}, {-1, far + 2}, {1, far + 2}, {right - 4, -2}}));
    d.bar(-2, far - 2, 4, 4, night3);
    for (double at : {x + 2, right - 4}) d.bar(at, far - 3, 2, 3, gold3);
}
void wall_picture_squad(Prop& p) {  // a picture of three people who fly past and have set something on fire
    framed(p, earth4, blue2);
    Drawing& d = p.d;
    const int x = p.left + 2, top = -p.high + 4;
    d.bar(x, -4, p.wide - 4, 2, night4);
    d.bar(x + 2, -9, 4, 6, blue4);
    d.rows(x + 1, -13, "  r\n rgr\nrggr\nrgggr", {{'r', red4}, {'g', gold4}});
    constexpr Colour who[] = {red4, teal4, green4};
    for (int i = 0; i < 3; ++i) {
        const int at = x + 9 + 3 * i, y = top + (i * 2 + 1) % 3 * 3;
        d.bar(at - 4, y + 1, 5, 1, steel4);
        d.bar(at + 1, y, 3, 2, who[i]);
        d.bar(at + 4, y, 1, 2, skin4);
    }
    d.bar(x + 18, -8, 2, 1, skin4);  // somebody runs in from the edge, with a bucket
    d.bar(x + 18, -7, 2, 3, gold4);
    d.bar(x + 15, -6, 2, 2, steel5);
}
void wall_picture_cafe(Prop& p) {  // a picture of somebody who looks at a picture
    framed(p, earth4, violet2);
    Drawing& d = p.d;
    const int x = p.left + 2;
    d.bar(x, -6, p.wide - 4, 4, earth3);
    d.bar(x + 13, -p.high + 4, 8, 7, gold3);
    d.bar(x + 14, -p.high + 5, 6, 5, violet4);
    d.bar(x + 16, -p.high + 7, 2, 2, gold5);
    person(d, x + 7, -3, p.high * 0.56, red3, teal3, red3);
}
void wall_picture_family(Prop& p) {
    framed(p, earth4, blue5);
    Drawing& d = p.d;
    const int x = p.left + 2, w = p.wide - 4;
    d.bar(x, -p.high + 2, w, p.high - 4, gold5);
    // Nine children, and a tenth person who holds them all.
    d.bar(x + 3, -6, w - 6, 4, green3);
    d.bar(x + 1, -9, w - 2, 2, green3);
    d.bar(x + w / 2 - 2, -8, 5, 4, skin3);
    d.bar(x + w / 2 - 2, -9, 5, 2, earth2);
    constexpr Colour coats[] = {red3, teal3, violet3, blue3, gold3}, hairs[] = {earth2, steel4, earth4};
    for (int i = 0; i < 9; ++i) {
        const int at = i < 5 ? x + 2 + i * 4 + i / 3 : x + 4 + (i - 5) * 4 + (i - 5) / 2, foot = i < 5 ? -9 : -13;
        d.bar(at, foot - 2, 3, 2, coats[i % 5]);
        d.bar(at, foot - 4, 3, 2, skin4);
        d.bar(at, foot - 5, 3, 1, hairs[i % 3]);
    }
}
void wall_picture_station(Prop& p) {
    framed(p, earth4, blue5);
    Drawing& d = p.d;
    const int x = p.left + 2, w = p.wide - 4;
    d.bar(x, -p.high + 2, w, p.high - 4, night2);
    for (int i = 0; i < 9; ++i) {
        const auto across = p.dice.pick(w);
        const auto down = p.dice.pick(p.high - 5);
        d.dot(x + across, -3 - down, steel5);
    }
    d.part(steel4, ellipse(0, -p.high * 0.5, w * 0.32, p.high * 0.13));
    d.part(blue4, ellipse(0, -p.high * 0.56, w * 0.13, p.high * 0.13));
    d.part(steel4, box(-1, -p.high * 0.82, 1, -p.high * 0.2));
}
void portrait(Prop& p) {
    const bool saros = p.says("saros"), upside = p.says("upside");
    framed(p, gold3, saros ? night3 : green1);
    Drawing& d = p.d;
    const double h = p.high, w = p.wide;
    if (upside) d.bend = [=](Point q) { return Point{q.x, -h - q.y}; };
    d.part(saros ? violet2 : blue2,
           smooth({{-w * 0.34, -2}, {-w * 0.28, -h * 0.32}, {0, -h * 0.42}, {w * 0.28, -h * 0.32}, {w * 0.34, -2}}));
    d.part(saros ? skin5 : skin4, ellipse(0, -h * 0.56, w * 0.17, h * 0.17));
    d.part(saros ? steel5 : steel3, smooth({{-w * 0.22, -h * 0.5},
                                            {-w * 0.2, -h * 0.78},
                                            {0, -h * 0.84},
                                            {w * 0.2, -h * 0.78},
                                            {w * 0.22, -h * 0.5},
                                            {w * 0.14, -h * 0.66},
                                            {-w * 0.14, -h * 0.66}}));
    if (saros) {  // kind eyes and a smile
        for (const int x : {-4, 2}) {
            d.bar(x, -h * 0.56 - 1, 2, 1, night1);
            d.bar(x, -h * 0.56, 2, 1, red2);
        }
        d.dot(-2, -h * 0.47, skin2);
        d.bar(-1, -h * 0.47 + 1, 2, 1, skin2);
        d.dot(1, -h * 0.47, skin2);
    } else {
        d.bar(-w * 0.1, -h * 0.56, 1, 1, night1);
        d.bar(w * 0.08, -h * 0.56, 1, 1, night1);
        d.bar(-w * 0.12, -h * 0.47, int(w * 0.26), 2, steel3);
    }
    d.bend = nullptr;
}
// A plan of cables: one from each of six towns, and a thick seventh one from below.
void plan_of_cables(Drawing& d, double middle) {
    constexpr Colour towns[] = {red3, violet3, green3, teal3, earth3, gold3};
    for (int i = 0; i < 6; ++i) {
        const double x = 10 * maths::cos(i * pi / 3), y = middle + 6 * maths::sin(i * pi / 3);
        d.line({0, middle}, {x, y}, steel2);
        d.bar(std::lround(x) - 1, std::lround(y) - 1, 3, 3, towns[i]);
    }
    d.bar(-1, middle, 3, int(-middle) - 2, red4);
    d.bar(-2, middle - 2, 5, 4, night4);
}
void plan_of_corridors(Drawing& d) {  // on it a red pin, and the holes of a pin that has gone round in a circle
    d.bar(-11, -18, 22, 3, earth5);
    d.bar(-11, -7, 22, 3, earth5);
    for (const int x : {-11, -2, 8}) d.bar(x, -18, 3, 14, earth5);
    for (int i = 0; i < 14; ++i) {
        const double turn = 2 * pi * i / 14;
        d.dot(std::lround(8.5 * maths::cos(turn)), std::lround(-11 + 6.5 * maths::sin(turn)), night1);
    }
    d.part(red4, ellipse(6.5, -16, 1.6, 1.6));
}
void map(Prop& p) {
    framed(p, earth3, gold5);
    Drawing& d = p.d;
    if (p.sprite.frame == 1) return plan_of_cables(d, -p.high * 0.5);
    if (p.sprite.frame == 2) return plan_of_corridors(d);
    for (Point c : {Point{-0.24, 0.6}, {0.2, 0.42}, {0.05, 0.7}})
        d.part(inside(flat(earth5)), ellipse(c.x * p.wide, -c.y * p.high, p.wide * 0.15, p.high * 0.13));
    d.line({-p.wide * 0.3, -p.high * 0.3}, {p.wide * 0.2, -p.high * 0.6}, red3);
    d.part(red4, ellipse(p.wide * 0.22, -p.high * 0.64, 1.6, 1.6));
}
void wall_screen(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel2);
    d.bar(x + 2, -h + 2, w - 4, h - 4, blue1);
    if (p.says("lost")) {  // nothing but the digit 1
        d.rows(-2, -h + 5, " ttt\ntttt\n ttt\n ttt\n ttt\n ttt\n ttt\nttttt", {{'t', teal5}});
        return;
    }
    if (p.says("asleep")) {  // a slow, regular wave: somebody sleeps
        for (int i = 3; i < w - 3; ++i)
            d.bar(x + i, -h / 2.0 - 3 * maths::sin(2 * pi * (double(i) / (w - 6) + p.sprite.phase())), 1, 2, teal5);
        return;
    }
    int last = 0;
    for (int i = 3; i < w - 3; ++i) {
        if ((i + p.sprite.frame) % 3 == 0) last = p.dice.pick(h / 2);
        if (p.says("up")) last = (i - 3) * h / 2 / (w - 6);
        if (p.says("cake")) last = i < w * 2 / 3 ? h / 2 - i / 6 : 0;
        constexpr int rides[] = {6, 10, 5, 0};  // how often the lift went to each floor, as heights in px
        if (p.says("lifts")) last = (i - 3) % 6 == 5 ? 0 : rides[std::min((i - 3) / 6, 3)];
        d.bar(x + i, -5 - last, 1, 1, teal5);
        d.bar(x + i, -4 - last, 1, last, teal2);
    }
    d.bar(x + 3, -h + 3, w / 3, 1, teal4);
}
void wall_screen_big(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, f = p.sprite.frame;
    front(d, x, -h, w, h, steel2);
    d.bar(x + 2, -h + 2, w - 4, h - 4, blue1);
    d.part(inside(flat(blue2)), ellipse(-w * 0.16, -h / 2.0, h * 0.38, h * 0.36));
    d.part(inside(flat(blue3)), ellipse(-w * 0.2, -h * 0.56, h * 0.14, h * 0.1));
    for (Point q : {Point{-0.24, 0.6}, {-0.1, 0.42}, {-0.14, 0.7}, {-0.2, 0.3}})
        d.dot(q.x * w, -q.y * h, f % 2 ? gold5 : gold4);
    for (int i = 0; i < 4; ++i) d.bar(w * 0.16, -h + 6 + 4 * i, 6 + (i * 5 + f * 3) % 9, 1, teal4);
}
void monitors(Prop& p) {
    Drawing& d = p.d;
    for (int row = 0; row < 2; ++row)
        for (int col = 0; col < 3; ++col) {
            const int w = p.wide / 3, h = p.high / 2, x = p.left + col * w, y = -p.high + row * h;
            front(d, x, y, w, h, steel2);
            d.bar(x + 2, y + 2, w - 4, h - 4, green1);
            d.bar(x + 2, y + h - 5, w - 4, 1, green3);
            d.bar(x + w - 5, y + 3, 1, h - 8, green3);
            d.bar(x + 2, y + 2 + (p.sprite.frame + row + col) % (h - 4), w - 4, 1, green2);
        }
}
void wall_menu(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    framed(p, earth4, night3);
    d.rows(x + 4, -h + 4, " w w\n\nwwwww\nwwwwwww\nwwwww w\nwwwwww\n www", {{'w', steel5}});
    for (int i = 0; i < 4; ++i) {
        d.bar(x + 14, -h + 4 + 3 * i, 6 + p.dice.pick(3), 1, i % 2 ? gold4 : steel4);
        d.bar(x + w - 7, -h + 4 + 3 * i, 3, 1, teal4);
    }
}
void wall_menu_soup(Prop& p) {  // a menu in chalk: two bowls, and a small cake with wings
    framed(p, earth4, night3);
    constexpr std::string_view bowl = "  w w\n w w\n\nwwwwwww\n wwwww\n  www";
    p.d.rows(p.left + 4, -p.high + 7, bowl, {{'w', steel5}});
    p.d.rows(p.left + 13, -p.high + 7, bowl, {{'w', gold4}});
    p.d.rows(p.left + 22, -p.high + 4, "w   w\nwwrww\n rrr", {{'w', steel5}, {'r', red5}});
}
void wall_price_list(Prop& p) {
    const int x = p.left, w = p.wide, h = p.high;
    sheet(p, gold5, earth3, 5);
    for (int i = 0; i < 3; ++i)
        p.d.part(flat(i == 1 ? blue3 : red3), polygon({{x + w - 12.0, -h + 6.0 + 7 * i},
                                                       {x + w - 4.0, -h + 4.0 + 7 * i},
                                                       {x + w - 5.0, -h + 8.0 + 7 * i}}));
}
void green_line(Prop& p) {  // a curve on a screen. Frame 0: it falls; 1: a straight line up; 2: it runs off the screen
    const double x = p.left, w = p.wide, h = p.high;
    framed(p, steel2, night2);
    p.d.bar(x + 4, -h + 4, 1, h - 8, steel4);
    p.d.bar(x + 4, -5, w - 8, 1, steel4);
    const std::vector<Point> lines[] = {{{6, -9}, {12, -13}, {17, -h + 6}, {19, -8}, {w - 4, -11}},
                                        {{6, -9}, {w - 4, -h + 5}},
                                        {{6, -8}, {11, -10}, {15, -9}, {w - 1, -h + 1}}};
    const auto& line = lines[p.sprite.frame % 3];
    for (std::size_t i = 1; i < line.size(); ++i)
        for (int thick : {0, 1})
            p.d.line({x + line[i - 1].x, line[i - 1].y + thick}, {x + line[i].x, line[i].y + thick}, green4);
}
void directory(Prop& p) {  // the list of floors: a lamp for each of three, and above them a hole for a fourth
    framed(p, steel2, night2);
    for (int row = 0; row < 4; ++row) {
        const int x = p.left + 4, y = -p.high + 5 + 5 * row;
        if (row == 0) {
            p.d.bar(x - 1, y - 1, 4, 4, steel1);
            p.d.bar(x, y, 2, 2, night1);
            continue;
        }
        p.d.bar(x, y, 2, 2, row == 1 + p.sprite.frame % 3 ? gold4 : teal3);
        p.d.bar(x + 5, y, p.wide - 13 + p.dice.pick(3), 1, steel4);
    }
}
void flag_blue(Prop& p) {
    Drawing& d = p.d;
    d.bar(p.left, -p.high, p.wide, 2, gold3);
    d.bar(p.left + 1, -p.high + 2, p.wide - 2, p.high - 2, p.tone(3));
    for (int x = p.left + 3; x < p.left + p.wide - 2; x += 4) d.bar(x, -p.high + 2, 1, p.high - 2, p.tone(2));
    d.part(flat(steel5), star(0, -p.high / 2.0, p.wide * 0.3, p.wide * 0.14, 4));
}
// The frame of a shop's lit sign. Returns y of its middle, where the picture of the goods goes.
double shop_sign(Prop& p, Colour glow) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, steel2);
    d.bar(p.left + 1, -p.high + 1, p.wide - 2, p.high - 2, lighter(glow, -3));
    d.bar(p.left + 1, -p.high + 1, p.wide - 2, 1, glow);
    d.bar(p.left + 1, -2, p.wide - 2, 1, glow);
    for (int x : {p.left + 3, p.left + p.wide - 5}) d.bar(x, -3 - (p.high - 6) / 2, 2, 2, steel5);
    return -p.high / 2.0;
}
void sign_items(Prop& p) {
    const double y = shop_sign(p, green4);
    p.d.part(green4, ellipse(0, y + 1, 3.4, 3));
    p.d.bar(-1, y - 4, 2, 3, steel5);
}
void sign_parts(Prop& p) {
    const double y = shop_sign(p, gold4);
    p.d.part(gold4, star(0, y, 5, 3, 8));
    p.d.bar(-1, y - 1, 2, 2, night2);
}
void sign_links(Prop& p) {
    const double y = shop_sign(p, violet4);
    for (double x : {-4.0, 4.0}) p.d.part(flat(violet4), ellipse(x, y, 3.4, 3) - ellipse(x, y, 1.4, 1.2));
    p.d.bar(-3, y, 6, 1, steel5);
}
void sign_suits(Prop& p) {
    const double y = shop_sign(p, teal4);
    p.d.part(teal4, polygon({{-6, y - 3},
                             {-2, y - 4},
                             {2, y - 4},
                             {6, y - 3},
                             {4, y},
                             {3, y - 1},
                             {3, y + 4},
                             {-3, y + 4},
                             {-3, y - 1},
                             {-4, y}}));
}
void sign_arcade(Prop& p) {
    const double y = shop_sign(p, red4);
    p.d.part(flat(red4), ellipse(-5, y, 4, 4) - polygon({{-5, y}, {2, y - 4}, {2, y + 4}}));
    p.d.bar(2, y, 2, 2, gold5);
    p.d.bar(7, y, 2, 2, gold5);
}
void wall_shop_sign(Prop& p) {  // a house's roof, for a shop that sells everything
    const double y = shop_sign(p, gold4);
    p.d.part(red4, polygon({{-12, y + 4}, {0, y - 5}, {12, y + 4}}));
    p.d.bar(-8, y + 3, 16, 2, steel5);
}
void vent(Prop& p) {
    front(p.d, p.left, -p.high, p.wide, p.high, steel2);
    for (int y = -p.high + 3; y < -2; y += 3) {
        p.d.bar(p.left + 3, y, p.wide - 6, 2, night2);
        p.d.bar(p.left + 3, y, p.wide - 6, 1, night1);
    }
}
void wall_clock(Prop& p) {
    Drawing& d = p.d;
    const double r = p.wide / 2.0 - 0.5, y = -r - 0.5;
    d.part(earth3, ellipse(0, y, r, r));
    d.part(flat(steel5), ellipse(0, y, r - 2, r - 2));
    const Point minutes = p.among(Point{0, -3}, Point{0, 3}, Point{-3, 0}, Point{2, 2}),
                hours = p.among(Point{2, 0}, Point{-2, 0}, Point{1, -2}, Point{0, -2});
    for (const Point& hand : {minutes, hours}) d.line({0, y}, {hand.x, y + hand.y}, night1);
    d.dot(0, y - r + 2, red3);
    d.dot(0, y + r - 3, steel2);
}
void dartboard(Prop& p) {
    Drawing& d = p.d;
    const double r = 9, x = p.left + r, y = -p.high / 2.0;
    d.part(earth3, ellipse(x, y, r, r));
    d.part(flat(steel5), ellipse(x, y, r - 2, r - 2));
    d.part(flat(green3), ellipse(x, y, r - 3, r - 3));
    d.part(flat(gold5), ellipse(x, y, r - 5, r - 5));
    d.part(flat(red4), ellipse(x, y, 1.6, 1.6));
    // Two darts in the board, the third one in the wall.
    for (Point dart : {Point{x, y}, {x + 3, y + 4}, {x + r + 3, y - 5}}) {
        d.line(dart, {dart.x + 3, dart.y - 3}, night1);
        d.bar(dart.x + 3, dart.y - 5, 2, 2, blue4);
    }
    const int score = p.left + p.wide - 9;
    front(d, score, y - 4, 9, 13, night3);
    for (int i = 0; i < 3; ++i) d.bar(score + 2, y - 2 + 2 * i, 2, 1, steel5);
    d.bar(score + 2, y + 5, 5, 3, red4);  // an empty box for the score
    d.bar(score + 3, y + 6, 3, 1, night3);
    d.bar(score + 6, y - 2, 1, 1, steel5);
}
void wall_lamp(Prop& p) {
    Drawing& d = p.d;
    const bool off = p.says("off");
    const Colour c = off                ? night4
                     : p.says("white")  ? steel5
                     : p.says("orange") ? gold3
                     : p.says("violet") ? violet4
                                        : p.tone(4);
    const double h = p.high;
    d.bar(-2, -h, 4, 4, steel2);
    d.bar(-2, -h, 4, 1, steel4);
    d.part(night5, polygon({{-4, -h * 0.78}, {4, -h * 0.78}, {p.wide * 0.44, -h * 0.44}, {-p.wide * 0.44, -h * 0.44}}));
    d.part(bright(c), ellipse(0, -h * 0.4, p.wide * 0.3, h * 0.2));
    d.part(inside(flat(off ? night5 : steel5)), ellipse(-1, -h * 0.4, 1.6, 1.4));
    if (p.says("orange")) {
        d.bar(-4, -h * 0.55, 1, int(h * 0.4), steel1);
        d.bar(3, -h * 0.55, 1, int(h * 0.4), steel1);
    }
}
void lamp_ball(Prop& p) {
    Drawing& d = p.d;
    const bool paper = p.says("paper");
    const Colour light = paper ? gold4 : violet4;
    const double h = p.high;
    d.bar(0, -h, 1, int(h * 0.4), night3);
    d.part(bright(light), ellipse(0, -h * 0.34, p.wide * 0.42, h * 0.3));
    if (paper)
        for (int y = -int(h * 0.54); y < -h * 0.1; y += 3) d.band(gold3, box(-p.wide, y, p.wide, y + 1));
    d.part(inside(flat(lighter(light, 2))), ellipse(-2, -h * 0.42, 2, 2));
}
void splinter_lamp(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high, up = p.among(0, 3, 1, 4), side = p.among(4, -4, -4, 4);
    d.bar(0, -h, 1, int(h * 0.4), night3);
    d.part(gold4, polygon({{0, -h * 0.66 - up}, {4, -h * 0.36 - up}, {0, -1 - up}, {-4, -h * 0.36 - up}}));
    d.line({-side, -h * 0.36 - up}, {side * 0.75, -h * 0.5 - up}, night3);
}
void lamp_glow(Prop& p) {  // the light that a lamp throws on the wall below it
    const Colour c = p.says("white") ? steel5 : p.says("orange") ? gold4 : p.says("violet") ? violet5 : p.tone(5);
    for (int y = -int(p.high * 0.2); y < 0; ++y) {
        const int half = 3 + (y + int(p.high * 0.2));
        for (int x = -half; x < half; ++x)
            if (const Point q = p.d.place({double(x), double(y)}); p.d.picture.at(int(q.x), int(q.y)) == clear)
                p.d.picture.dot(int(q.x), int(q.y), veil(c));
    }
}
void cross_and_sill(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x + w / 2 - 1, -h + 2, 2, h - 7, earth3);
    d.bar(x + 2, -h / 2 - 2, w - 4, 1, earth3);
    d.bar(x - 1, -4, w + 2, 3, earth4);
    d.bar(x - 1, -4, w + 2, 1, earth5);
}
void wall_window(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, earth3);
    const bool dark = p.says("dark");
    const Colour sky = dark ? violet1 : gold4;
    d.bar(x + 3, -h + 3, w - 6, h - 8, sky);
    if (dark) {
        d.dot(x + 6, -h + 7, violet5);
        d.dot(x + w - 8, -h + 10, violet4);
        d.bar(x + 3, -9, w - 6, 4, violet2);
    } else {
        d.bar(x + 3, -h + 3, w - 6, 2, gold3);
        d.bar(x + 4, -h + 6, (w - 6) / 3, (h - 8) / 3, gold5);
    }
    cross_and_sill(p);
    if (p.sprite.frame) d.rows(x + w / 2 + 2, -h / 2, "e  e\n\ne  e\n ee", {{'e', earth2}});  // frame 1: a smile
}
void wall_window_tree(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, earth3);
    d.bar(x + 3, -h + 3, w - 6, h - 8, violet2);
    d.part(inside(flat(violet4)),
           polygon({{-5, -5}, {-9, -h * 0.5}, {-2, -h + 5.0}, {5, -h * 0.6}, {8, -h * 0.4}, {4, -5}}));
    d.part(inside(flat(violet5)), polygon({{-3, -6}, {-5, -h * 0.5}, {-2, -h + 6.0}, {0, -h * 0.5}}));
    cross_and_sill(p);
}
void star_window(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel3);
    const int edge = 3;
    d.bar(x + edge, -h + edge, w - 2 * edge, h - 2 * edge, night1);
    for (int i = 0; i < w * h / 60; ++i) {
        const auto across = p.dice.pick(w - 2 * edge);
        const auto down = p.dice.pick(h - 2 * edge);
        d.dot(x + edge + across, -h + edge + down, i % 4 ? steel2 : steel5);
    }
    if (p.says("wide") || p.says("home")) {
        d.part(inside(flat(night5)), ellipse(x + w * 0.62, h * 0.5 - 3, w * 0.4, h * 0.95));
        d.part(inside(flat(steel1)), ellipse(x + w * 0.6, h * 0.5 + 1 - 3, w * 0.38, h * 0.92));
        if (p.says("home"))  // red roofs, and the one lamp of the cafe
            d.rows(x + w * 0.45, -11, "    r    \n r rrr r \nrrr   rrr\n   yyg   \n gg   ggg",
                   {{'r', red4}, {'y', alight(gold5)}, {'g', green3}});
        for (int i = 0; i < edge; ++i) d.bar(x, -1 - i, w, 1, i ? steel3 : steel2);
    }
    if (p.says("moon")) {  // the lights of six towns on the moon, and a gap where a seventh is dark
        d.part(inside(flat(night5)), ellipse(x + w * 0.5, h * 0.5 - 3, w * 0.46, h));
        d.part(inside(flat(steel1)), ellipse(x + w * 0.5, h * 0.5 - 2, w * 0.43, h * 0.97));
        constexpr Colour towns[] = {red4, gold4, violet5, clear, green4, teal5, blue5};
        for (int i = 0; i < 7; ++i)
            if (towns[i] != clear) d.bar(x + w * 0.26 + i * w * 0.08, -6 - (3 - std::abs(i - 3)), 1, 1, towns[i]);
        d.bar(x, -3, w, 3, steel3);
        d.bar(x, -1, w, 1, steel2);
    }
    if (w > 50) d.bar(x + w / 2 - 1, -h, 2, h, steel3);
}
void curtain(Prop& p) {
    Drawing& d = p.d;
    d.bar(p.left - 1, -p.high, p.wide + 2, 3, gold3);
    d.bar(p.left - 1, -p.high, p.wide + 2, 1, gold4);
    for (int i = 0; i < p.wide; ++i) {
        const int fold = i % 7, drop = fold == 0 ? 2 : fold == 6 ? 1 : 0;
        d.bar(p.left + i, -p.high + 3, 1, p.high - 3 - drop, p.tone(fold < 2 ? 4 : fold < 5 ? 3 : 2));
    }
    d.bar(p.left, -5, p.wide, 1, gold4);
}
void names_below(Prop& p, Colour cut) {  // a name under each of five figures
    for (int i = -2; i <= 2; ++i) {
        const int x = static_cast<int>(std::lround(i * p.wide * 0.165)) - 2;
        p.d.bar(x, -4, 5, 1, cut);
        for (int k = 0; k < 5; k += 2) p.d.dot(x + (k + i + 2) % 5, -3, cut);
    }
}
// People hand in hand, each with a nose and a head of his own. `row` chooses the people.
void hand_in_hand(Prop& p, int row, Colour hair, Colour skin, Colour coat, Colour second) {
    Drawing& d = p.d;
    const Colour nose = lighter(skin, -1);
    for (int i = 0; i < 5; ++i) {
        const int x = -15 + 7 * i, top = -20 - (i * 2 + row) % 3 * 2, head = (i + 2 * row) % 5;
        d.bar(x - 2, top + 6, 5, -6 - top - 6, i % 2 ? coat : second);
        d.bar(x, -8, 1, 2, lighter(i % 2 ? coat : second, -1));
        d.bar(x + 3, -12, 2, 1, skin);
        d.bar(x - 2, top, 5, 6, skin);
        if (head != 1) d.bar(x - 2, top, 5, 2, hair);
        if (head == 1) d.bar(x, top - 2, 1, 2, hair);
        if (head == 2) d.bar(x - 3, top, 1, 7, hair);
        if (head == 3) d.bar(x - 1, top - 2, 3, 2, hair);
        if (head == 4) d.bar(x - 3, top + 1, 7, 1, hair);
        if (row == 2 && i == 2) continue;  // a face worn smooth
        d.dot(x - 1, top + 2, night1);
        d.dot(x + 1, top + 2, night1);
        switch ((i + row) % 5) {
            case 0: d.bar(x, top + 3, 1, 3, nose); break;
            case 1: d.bar(x - 1, top + 3, 3, 2, nose); break;
            case 2: d.bar(x + 1, top + 3, 3, 1, nose); break;
            case 3: d.dot(x, top + 4, nose); break;
            case 4: d.bar(x - 3, top + 3, 3, 2, nose); break;
        }
    }
    d.bar(16, -13, 3, 1, skin);  // the last one holds out a hand
    d.dot(18, -14, skin);
}
void mural_bright(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, gold4);
    hand_in_hand(p, 5, earth3, skin4, teal3, red3);
    d.part(flat(gold5), ellipse(-0.5, -h + 4, 2.6, 2.6));
    names_below(p, earth2);
}
void two_names(Prop& p) {  // two names under a carving: of the person in it and, larger, of the carver
    for (int i = 0; i < 4; ++i) {
        p.d.bar(-14 + 3 * i, -4, 2, 1, night4);
        p.d.bar(1 + 4 * i, -5, 3, 1, night4);
        p.d.bar(1 + 4 * i + i % 3, -4, 1, 2, night4);
    }
}
void mural_gem(Prop& p) {  // a carved person who holds up a shining gem
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel2);
    person(d, 0, -7, 13, steel1, night5, steel4);
    for (const int side : {-1, 1}) {
        d.line({side * 3.0, -13}, {side * 5.0, -20}, night5);
        for (int i = 0; i < 3; ++i) d.line({side * 8.0, -23.0 + 2 * i}, {side * 15.0, -27.0 + 6 * i}, steel4);
    }
    d.part(flat(steel5), polygon({{-5, -23}, {0, -28}, {5, -23}, {0, -18}}));
    d.part(inside(flat(steel3)), polygon({{0, -28}, {5, -23}, {0, -18}}));
    two_names(p);
}
void mural_people(Prop& p) {
    const int x = p.left, w = p.wide, h = p.high;
    front(p.d, x, -h, w, h, steel2);
    hand_in_hand(p, p.sprite.frame, night5, steel4, steel1, night5);
    names_below(p, night4);
}
void mural_ring(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour cut = lighter(steel2, -1);
    front(d, x, -h, w, h, steel2);
    for (int i = 0; i < 6; ++i) {  // six gates in a ring, and a person who waves in each
        const double turn = i * pi / 3;
        const int gate = int(std::lround(14 * maths::cos(turn))), y = int(std::lround(-17 + 7 * maths::sin(turn)));
        d.bar(gate - 2, y - 4, 5, 1, cut);
        d.bar(gate - 3, y - 3, 7, 7, cut);
        d.bar(gate, y - 2, 1, 1, steel5);
        d.bar(gate, y, 1, 4, steel5);
        d.dot(gate + 1, y, steel5);
        d.dot(gate + 2, y - 1, steel5);
    }
    two_names(p);
}
void carved_wall(Prop& p) {  // old writing, cut into stone
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour cut = blue4;
    front(d, x, -h, w, h, steel2);
    for (int row = -h + 5; row < -6; row += 8)
        for (int i = x + 4; i + 6 < x + w - 2; i += 8) {
            const int sign = p.dice.pick(6);
            if (sign == 0) continue;
            if (sign == 1) {
                d.bar(i, row, 5, 1, cut);
                d.bar(i + 2, row, 1, 5, cut);
            } else if (sign == 2) {
                d.bar(i, row, 5, 5, cut);
                d.bar(i + 1, row + 1, 3, 3, steel2);
            } else if (sign == 3) {
                d.bar(i, row + 2, 5, 1, cut);
                d.dot(i, row, cut);
                d.dot(i + 4, row + 4, cut);
            } else if (sign == 4) {
                d.line({double(i), row + 4.0}, {i + 2.0, double(row)}, cut);
                d.line({i + 2.0, double(row)}, {i + 4.0, row + 4.0}, cut);
            } else {
                d.bar(i + 1, row, 3, 1, cut);
                d.bar(i, row + 1, 1, 3, cut);
                d.bar(i + 4, row + 1, 1, 3, cut);
                d.bar(i + 2, row + 2, 1, 3, cut);
            }
        }
}
void scratched_names(Prop& p) {  // two columns of names, each neatly scratched out
    for (int row = -p.high + 4; row < -3; row += 4)
        for (const int at : {-9, 1}) {
            for (int i = 0; i < 7; i += 2) p.d.bar(at + i, row - p.dice.pick(2), 1, 3, lighter(steel2, -1));
            p.d.bar(at - 1, row, 9, 1, steel4);
        }
}
// A stone with writing from top to bottom. Frame 1: names, scratched out; frame 2: its lower part is broken off.
void tablet_stone(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour cut = lighter(steel2, -1);
    const bool broken = p.sprite.frame == 2;
    if (broken) {
        const double top = -h;
        d.part(flat(steel2),
               polygon({{-11, top}, {11, top}, {11, -15}, {6, -12}, {3, -14}, {-2, -8}, {-6, -9}, {-11, -4}}));
        d.bar(x, -h, w, 1, steel3);
        d.bar(x, -h, 1, h - 5, steel3);
    } else {
        front(d, x, -h, w, h, steel2);
    }
    if (p.sprite.frame == 1) return scratched_names(p);
    for (int row = -h + 4; row < (broken ? -15 : -5); row += 5) tavi_signs(d, x + 3, row, w - 4, p.dice, cut);
}
void tablet_white(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel4);
    if (p.sprite.frame) {  // frame 1: a few lines of writing
        for (int row = 0; row < 4; ++row) d.bar(x + 4, -h + 6 + row * 5, w - 8 - row % 2 * 4, 2, steel1);
        return;
    }
    // Lines that count something, in groups of five.
    for (int row = -h + 4; row < -5; row += 6)
        for (int i = x + 3; i + 6 < x + w; i += 9) {
            for (int k = 0; k < 4; ++k) d.bar(i + 2 * k, row, 1, 4, steel1);
            d.line({i - 1.0, row + 3.0}, {i + 7.0, row + 0.0}, steel1);
        }
}
void star_map(Prop& p) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, blue1);
    double x0 = 0, y0 = 0;
    for (int i = 0; i < p.wide / 5; ++i) {  // constellations of three stars, side by side
        const double x = p.left + 4 + i / 3 * 14 + p.dice.pick(18), y = -4 - p.dice.pick(p.high - 7);
        if (i % 3) d.line({x0, y0}, {x, y}, blue2);
        d.bar(x, y, i % 5 ? 1 : 2, i % 5 ? 1 : 2, i % 2 ? blue5 : gold5);
        x0 = x;
        y0 = y;
    }
    const double gap = -p.wide * 0.3, middle = -p.high * 0.5;  // the place of the next star, with a hook for its lamp
    d.part(inside(flat(blue1)), ellipse(gap, middle, 9, 9));
    d.part(inside(flat(blue3)), ellipse(gap, middle, 6, 6) - ellipse(gap, middle, 5, 5));
    d.bar(gap + 11, middle - 5, 1, 5, gold4);
    d.bar(gap + 12, middle, 2, 1, gold4);
    d.bar(gap + 14, middle - 2, 1, 2, gold4);
    d.line({p.wide * 0.2, -p.high + 1.0}, {p.wide * 0.12, -p.high * 0.5}, night1);
    d.line({p.wide * 0.12, -p.high * 0.5}, {p.wide * 0.24, -2}, night1);
}
void names(Prop& p) {  // names, written close together over the whole wall
    for (int row = -p.high; row < -2; row += 4)
        for (int at = p.left; at < p.left + p.wide - 14; at += 3) {
            const Colour ink = p.dice.pick(4) ? blue2 : teal3;
            for (int letter = 3 + p.dice.pick(4); letter > 0; --letter, at += 2) {
                const int sign = p.dice.pick(4);
                p.d.bar(at, row + (sign == 1 ? 1 : 0), 1, sign == 2 ? 3 : 2, ink);
            }
        }
}
void wall_tallies(Prop& p) {
    const int groups = std::max(1, p.wide / 14);
    for (int row = -p.high + 1; row + 8 < 2; row += 10)
        for (int g = 0; g < groups; ++g) {
            const int x = p.left + g * 14;
            const bool last = row + 18 >= 2 && g == groups - 1;
            for (int i = 0; i < (last ? 2 : 4); ++i) p.d.bar(x + i * 3, row, 1, 7, steel4);
            if (!last) p.d.line({x - 1.0, row + 5.0}, {x + 10.0, row + 1.0}, steel4);
        }
}
void wall_scratches(Prop& p) {
    const int groups = std::max(1, p.wide / 14);
    for (int row = -p.high + 1; row + 8 < 2; row += 10)
        for (int g = 0; g < groups; ++g) {
            const int x = p.left + g * 14;
            for (int i = 0; i < 3; ++i) p.d.line({x + i * 3.0, row + 0.0}, {x + i * 3.0 + 4, row + 8.0}, steel4);
        }
}
void noughts_and_crosses(Prop& p) {  // a finished game of noughts and crosses that nobody has won
    constexpr std::string_view game = "xoxxoooxx";
    for (int i = 0; i < 9; ++i) {
        const int x = -7 + i % 3 * 6, y = -18 + i / 3 * 6, cross = game[i] == 'x';
        for (int k = 0; k < 9; ++k)
            if (cross ? k % 2 == 0 : k != 4) p.d.dot(x + k % 3, y + k / 3, skin5);
    }
    for (const int line : {5, 11}) {
        p.d.bar(-9 + line, -19, 1, 17, skin4);
        p.d.bar(-8, -20 + line, 17, 1, skin4);
    }
}
void girl_from_behind(Prop& p) {  // she sits on the ground, and her plait hangs down her back
    p.d.rows(-8, -20,
             "     kkkkkk     \n    khhhhhhk    \n   khhhhhhhhk   \n   khhhhhhhhk   \n   khhhhhhhhk   \n"
             "    khhhhhhk    \n     khhhhk     \n   kkkkhhkkkk   \n  k    kk    k  \n k    khhk    k \n"
             " k     kk     k \n k    khhk    k \n k     kk     k \n k k  khhk  k k \n k k   hh   k k \n"
             " k k        k k \n kkk        kkk \nk   kkkkkkkk   k\nk              k\n kkkkkkkkkkkkkk ",
             {{'k', night4}, {'h', blue3}});
}
void drawing_in_rock(Prop& p) {
    if (p.sprite.frame == 2) return girl_from_behind(p);
    if (p.sprite.frame) return noughts_and_crosses(p);
    for (int i = -1; i <= 1; ++i) {
        const double x = i * 9, h = i < 0 ? 14 : i ? 10 : 17, arms = -h + (i > 0 ? 3 : 6);
        p.d.line({x, -5}, {x, -h}, skin5);
        p.d.line({x - 3, arms}, {x, arms}, skin5);
        p.d.line({x, arms}, {x + 4, i > 0 ? arms - 5 : arms}, skin5);  // the smallest figure waves
        p.d.line({x, -5}, {x - 3, -1}, skin5);
        p.d.line({x, -5}, {x + 3, -1}, skin5);
        p.d.bar(x - 1, -h - 3, 3, 3, skin5);
    }
}
void moss(Prop& p) {
    Drawing& d = p.d;
    const bool glows = p.says("glow");
    for (int i = 0; i < 5; ++i) {
        const auto across = p.dice.between(p.left + 5.0, -p.left - 5.0);
        const auto down = p.dice.between(-p.high + 4.0, -p.high * 0.4);
        d.part(flat(glows ? teal3 : green2), ellipse(across, down, 5, 3.4));
    }
    for (int i = 0; i < 9; ++i) {
        const auto across = p.dice.between(p.left + 3.0, -p.left - 5.0);
        const auto down = p.dice.between(-p.high + 3.0, -p.high * 0.35);
        d.bar(across, down, 2, 1, glows ? teal5 : green4);
    }
    if (!glows) {
        constexpr double ends[] = {0.3, 0.08, 0.4, 0.22};
        for (int i = 0; i < 4; ++i) {
            const double x = p.left + 6 + i * (p.wide - 12) / 3.0;
            d.part(flat(green2), limb({{x, -p.high * 0.65, 2.4}, {x, -p.high * ends[i], 0.6}}));
            d.bar(x, -p.high * 0.5, 1, 3, green4);
        }
    }
}
void hanging_plant(Prop& p) {
    const double h = p.high;
    for (int i = 0; i < 4; ++i) {
        const double x = p.left + 3 + i * (p.wide - 6) / 3.0, long_ = h * p.dice.between(0.55, 0.98);
        p.d.part(green2, limb({{x, -h, 0.8}, {x + 1, -h + long_, 0.6}}));
        for (double y = 3; y < long_; y += 5)
            p.d.part(green3, ellipse(x + (int(y) % 2 ? 2 : -2), -h + y, 2.4, 1.6, int(y) % 2 ? 30 : -30));
    }
}
void cap_wall(Prop& p) {
    constexpr Colour colours[] = {red4, gold4, green4, teal4, blue3, violet4};
    p.d.bar(p.left, -p.high, p.wide, p.high, earth2);
    for (int x = 1; x + 4 < p.wide; x += 5)
        for (int y = 1; y + 4 < p.high; y += 5) {
            const Colour c = colours[x * 6 / p.wide % 6];
            p.d.bar(p.left + x, -p.high + y, 4, 4, c);
            p.d.bar(p.left + x + 1, -p.high + y + 1, 2, 2, lighter(c));
        }
}
void soot(Prop& p) {
    for (int i = 0; i < 6; ++i) {
        const double x = p.dice.between(-8, 8), y = -p.high * p.dice.between(0.2, 0.8);
        p.d.part(edgeless(i < 4 ? veil(night1) : glass(night1)), ellipse(x, y, i < 4 ? 6 : 4, i < 4 ? 8 : 6));
    }
}
void broken_panel(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, blue5);
    // A hole in a wall with a painted sky: one sees wood and cables behind it.
    d.bar(x + 3, -h + 3, w - 6, h - 6, night1);
    for (Point q : {Point{x + 1.0, -h + 1.0}, {x + w - 2.0, -h + 1.0}, {x + 1.0, -2}, {x + w - 2.0, -2}})
        d.dot(q.x, q.y, steel1);
    for (int i = 0; i < 3; ++i) d.bar(x + 6 + i * (w - 14) / 2, -h + 3, 2, h - 6, earth2);
    d.line({-8, -h + 4.0}, {-4, -9}, red4);
    d.line({4, -h + 4.0}, {9, -11}, gold4);
    d.line({-1, -h + 4.0}, {2, -13}, blue4);
    glint(d, 2, -12);
}
void huge_eye(Prop& p) {  // an eye without its iris; the game draws the iris, which follows whoever is there
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, y = -h / 2;
    const auto almond = [&](double k, double lift) {
        return smooth({{-w * k, y},
                       {-w * k * 0.5, y - h * 0.36 * k - lift},
                       {w * k * 0.5, y - h * 0.36 * k - lift},
                       {w * k, y},
                       {w * k * 0.5, y + h * 0.36 * k},
                       {-w * k * 0.5, y + h * 0.36 * k}});
    };
    d.part(night3, almond(1, 4));
    d.part(violet2, almond(0.9, 2));
    d.part(flat(steel5), almond(0.8, 0));
    d.part(inside(flat(steel4)), almond(0.8, 0) - almond(0.8, 0).moved(0, 5));
    for (int side : {-1, 1})
        for (int i = 0; i < 4; ++i) {
            const double from = y + (i - 1.5) * 5, bend = p.dice.between(-3, 3);
            d.line({side * w * 0.7, from}, {side * w * 0.56, from + bend}, red4);
            d.line({side * w * 0.56, from + bend}, {side * w * 0.4, from}, red4);
        }
}
void pane(Prop& p) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, steel4);
    d.bar(p.left + 2, -p.high + 2, p.wide - 4, p.high - 4, violet3);
    const double glint = p.left + p.wide * p.among(0.0, 0.3, 0.1, 0.4);
    d.part(inside(flat(violet4)), polygon({{std::max(glint, p.left + 4.0), -3},
                                           {glint + p.wide * 0.4, -p.high + 2.0},
                                           {glint + p.wide * 0.56, -p.high + 2.0},
                                           {glint + p.wide * 0.2, -3}}));
    if (!p.sprite.sibling)
        for (Point q : {Point{-14, -p.high + 6.0}, {12, -p.high + 4.0}, {15, -8}, {-10, -6}, {0, -4}})
            d.line({2, -p.high * 0.5}, q, steel5);
    const Point hit{p.among(0.0, -12.0, 13.0, -5.0), -p.high * p.among(0.0, 0.64, 0.4, 0.3)};
    const int cracks = p.among(0, 5, 7, 4);
    for (int i = 0; i < cracks; ++i) {  // each bends a little, and ends at the frame
        double turn = 2 * pi * (i + p.dice.between(-0.3, 0.3)) / cracks, x = hit.x, y = hit.y;
        const int far = 7 + p.dice.pick(14);
        for (int k = 0; k < far && std::abs(x) < p.wide / 2 - 3 && y > -p.high + 3 && y < -4; ++k) {
            d.dot(x, y, steel5);
            if (k % 6 == 5) turn += p.dice.between(-0.5, 0.5);
            x += maths::cos(turn);
            y += maths::sin(turn);
        }
    }
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family walls({
    prop("wall_notice", notice, 0),
    prop("note", note, 0),
    prop("wall_card", card, 0),
    prop("wall_poster", poster, 0),
    prop("wall_poster_soup", poster_soup, 0),
    prop("wall_poster_quiet", poster_quiet, 0),
    prop("wall_poster_bunk", poster_bunk, 0),
    prop("wall_eyes", eyes, 0),
    prop("wall_wanted_mask", wall_wanted_mask, 0),
    prop("wall_wanted_zorar", wall_wanted_zorar, 0),
    prop("wall_picture", wall_picture, 0),
    prop("wall_picture_corridor", wall_picture_corridor, 0),
    prop("wall_picture_squad", wall_picture_squad, 0),
    prop("wall_picture_cafe", wall_picture_cafe, 0),
    prop("wall_picture_family", wall_picture_family, 0),
    prop("wall_picture_station", wall_picture_station, 0),
    prop("wall_portrait_*", portrait, 0),
    prop("portrait_saros", portrait, 0),
    prop("wall_map", map, 0),
    prop("wall_screen*", wall_screen, 0),
    prop("wall_screen_big", wall_screen_big, 0),
    prop("monitor_wall", monitors, 0),
    prop("wall_menu", wall_menu, 0),
    prop("wall_menu_soup", wall_menu_soup, 0),
    prop("wall_price_list", wall_price_list, 0),
    prop("wall_directory", directory, 0),
    prop("wall_board_info", green_line, 0),
    prop("wall_flag_blue", flag_blue, 0),
    prop("sign_items", sign_items, 0),
    prop("sign_parts", sign_parts, 0),
    prop("sign_links", sign_links, 0),
    prop("sign_suits", sign_suits, 0),
    prop("sign_arcade", sign_arcade, 0),
    prop("wall_shop_sign", wall_shop_sign, 0),
    prop("wall_vent", vent, 0),
    prop("wall_clock", wall_clock, 0),
    prop("dartboard", dartboard, 0),
    prop("wall_lamp_*", wall_lamp, 0, Ramp::gold, lamp_glow),
    prop("lamp_violet", wall_lamp, 0, Ramp::violet, lamp_glow),
    prop("lamp_orange", wall_lamp, 0, Ramp::gold, lamp_glow),
    prop("lamp_ball_purple", lamp_ball, 0),
    prop("lamp_paper", lamp_ball, 0),
    prop("lamp_star_paper", lamp_ball, 0),
    prop("splinter_lamp", splinter_lamp, 0),
    prop("wall_window_tree", wall_window_tree, 0),
    prop("wall_window*", wall_window, 0),
    prop("window_home", star_window, 0),
    prop("star_window*", star_window, 0),
    prop("porthole", star_window, 0),
    prop("curtain_*", curtain, 0),
    prop("mural_bright", mural_bright, 0),
    prop("mural_gem", mural_gem, 0),
    prop("mural_people", mural_people, 0),
    prop("mural_ring", mural_ring, 0),
    prop("carved_wall", carved_wall, 0),
    prop("tablet_stone", tablet_stone, 0),
    prop("tablet_white", tablet_white, 0),
    prop("star_map", star_map, 0),
    prop("wall_names", names, mark),
    prop("wall_tallies", wall_tallies, mark),
    prop("wall_scratches", wall_scratches, mark),
    prop("scratched_drawing", drawing_in_rock, mark),
    prop("wall_moss_drip", moss, 0),
    prop("moss_glow", moss, 0),
    prop("vine_hanging", hanging_plant, 0),
    prop("bottle_cap_wall", cap_wall, 0),
    prop("soot_marks", soot, mark),
    prop("dome_panel_missing", broken_panel, 0),
    prop("eye_huge", huge_eye, 0),
    prop("dome_pane*", pane, 0),
});
}
