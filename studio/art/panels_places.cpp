// Small views of places: on the banner that slides in where one comes to a new place, and beside the place's name in the
// pause menu and over the map.
#include <cmath>
#include <tuple>

#include "panels.h"
#include "runtime/maths.h"

namespace {
constexpr int wide = 126, high = 16;  // px of a view

void air(Picture& p, Colour top, Colour middle, Colour low) {
    p.rect(0, 0, wide, high, low);
    for (int x = 0; x < wide; ++x) {  // the bands end in long steps
        p.rect(x, 0, 1, 9 + (x / 11 % 3 == 1), middle);
        p.rect(x, 0, 1, 4 + (x / 7 % 4 == 2), top);
    }
}
void stars(Picture& p, Colour c) {
    for (int i = 0; i < 17; ++i) p.dot((i * 53 + 5) % wide, i * 5 % 6, i % 4 ? c : lighter(c));
}
// Land as high as `up`, with hills that rise and fall by `swing`; `rim`: where the light meets it.
void land(Picture& p, int up, double swing, double often, Colour c, Colour rim) {
    for (int x = 0; x < wide; ++x) {
        const int top = high - int(up + swing * (maths::sin(x * often + up) + 0.5 * maths::sin(x * often * 2.3)) + 0.5);
        p.rect(x, top, 1, high - top, c);
        p.dot(x, top, rim);
    }
}
void peak(Picture& p, int x, int top, double slope, Ramp r, int snow = 0) {
    for (int y = top; y < high; ++y) {
        const int half = int((y - top) * slope + 0.5), edge = half > 3 ? (y * 5 + x) % 4 - half / 4 : 0;
        for (int i = -half; i <= half; ++i)
            p.dot(x + i, y,
                  snow && y - top < snow + (x + i) % 2 ? (i < edge ? steel5 : steel3) : of(r, i < edge ? 3 : 1));
    }
}
void house(Picture& p, int x, int foot, int w, int up, Colour wall, Ramp roof) {
    p.rect(x, foot - up, w, up, wall);
    p.rect(x + w - 2, foot - up, 2, up, lighter(wall, -1));
    for (int i = 0; i < 3; ++i) p.rect(x - 1 + i, foot - up - 1 - i, w + 2 - 2 * i, 1, of(roof, 3 + i / 2));
    p.rect(x - 1, foot - up, w + 2, 1, of(roof, 2));
    for (int i = x + 1; i < x + w - 1; i += 3) p.rect(i, foot - up + 2, 1, 2, gold4);
}
void dome(Picture& p, int x, int foot, int r, Ramp ramp) {
    for (int y = 0; y < r; ++y) {
        const int half = int(std::sqrt(double(r * r - y * y)));
        p.rect(x - half, foot - 1 - y, 2 * half, 1, of(ramp, 3));
        p.rect(x - half, foot - 1 - y, std::max(1, half / 2), 1, of(ramp, y > r - 3 ? 5 : 4));
        p.rect(x + half - half / 2, foot - 1 - y, half / 2, 1, of(ramp, 2));
    }
}
void tower(Picture& p, int x, int foot, int w, int up, Ramp r, Colour lamp) {
    p.rect(x, foot - up, w, up, of(r, 2));
    p.rect(x, foot - up, 1, up, of(r, 4));
    p.rect(x, foot - up, w, 1, of(r, 4));
    for (int y = foot - up + 2; y < foot - 1; y += 2)
        for (int i = x + 1 + y / 2 % 2; i < x + w - 1; i += 2) p.dot(i, y, lamp);
}
void crystal(Picture& p, int x, int foot, int up, Ramp r) {
    for (int y = 0; y < up; ++y) {
        const int half = std::min({2, y / 2, (up - 1 - y) / 2});
        p.rect(x - half, foot - 1 - y, 2 * half + 1, 1, of(r, 3));
        p.rect(x - half, foot - 1 - y, half + (y > up / 2), 1, of(r, 5));
    }
}
void tree(Picture& p, int x, int foot, Ramp r) {
    p.rows(x - 3, foot - 7, "  LL\n LLmm\nLLmmmd\nLmmmdd\n mmdd\n  t\n  t",
           {{'L', of(r, 4)}, {'m', of(r, 3)}, {'d', of(r, 2)}, {'t', earth2}});
}

// Each of these paints a whole view, with what one knows the place by from `x` on, some 40 px wide. What lies beyond is
// plain, because the place's name is written there.
void hollow(Picture& p, int x) {
    air(p, night2, violet1, violet2);
    stars(p, violet3);
    land(p, 4, 1.5, 0.16, night2, violet2);
    for (const auto& [at, up] : {std::pair{4, 7}, {11, 12}, {17, 9}, {28, 6}, {34, 10}})
        crystal(p, x + at, 15, up, Ramp::violet);
    land(p, 1, 0.7, 0.3, night1, violet1);
}
void vivizavaru(Picture& p, int x) {
    air(p, blue2, blue3, blue4);
    land(p, 6, 1.5, 0.07, green1, green2);
    land(p, 3, 0.8, 0.11, skin2, skin3);
    tower(p, x + 17, 13, 5, 10, Ramp::skin, gold5);
    dome(p, x + 19, 4, 3, Ramp::red);
    house(p, x + 1, 14, 9, 4, skin4, Ramp::red);
    house(p, x + 11, 15, 8, 4, skin5, Ramp::red);
    house(p, x + 24, 14, 10, 4, skin4, Ramp::red);
    tree(p, x + 38, 15, Ramp::green);
}
void station(Picture& p, int x) {
    air(p, night2, blue1, blue2);
    stars(p, blue4);
    for (int i = 0; i < wide; ++i) {  // the moon below
        const double away = (i - 84) / 60.0;
        const int up = int(6 * std::sqrt(std::max(0.0, 1 - away * away)));
        p.rect(i, high - up, 1, up, night4);
        if (up) p.dot(i, high - up, steel1);
    }
    p.rows(x, 1,
           "                  r\n"
           "                  s\n"
           "               wwwwwww\n"
           "               sbsbsbd\n"
           "         wwwwwwwwwwwwwwwwwww\n"
           "         sbsbsbsbsbsbsbsbsdd\n"
           " wwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwww\n"
           "wwssssssssssssssssssssssssssssssssddd\n"
           " sgbsgbsgbsgbsgbsgbsgbsgbsgbsgbsgbdd\n"
           "   dddddddddddddddddddddddddddddnn\n"
           "            ddddddddddddn\n"
           "                dddn",
           {{'w', steel5}, {'s', steel4}, {'d', steel2}, {'n', steel1}, {'b', blue3}, {'g', gold4}, {'r', red4}});
}
void oceanus(Picture& p, int x) {
    air(p, blue1, blue2, blue3);
    stars(p, blue3);
    dome(p, x + 20, 9, 6, Ramp::steel);  // the sun's pale disc sinks into the sea
    p.rect(0, 9, wide, high - 9, blue1);
    p.rect(0, 9, wide, 1, blue4);
    for (int i = 0; i < 26; ++i) p.rect(i * 29 % wide, 10 + i * 7 % 6, 4 + i % 5, 1, i % 3 ? blue2 : blue3);
    for (int i = 0; i < 5; ++i) p.rect(x + 16 - i % 2 * 3 + i, 10 + i, 9 - i, 1, i % 2 ? steel3 : steel4);
}
void copernicus(Picture& p, int x) {
    air(p, night2, violet1, violet2);
    stars(p, violet4);
    land(p, 4, 1, 0.09, violet1, violet2);
    for (const auto& [at, r] : {std::pair{5, 5}, {17, 7}, {35, 6}}) {
        p.rect(x + at - r + 1, 11, 2 * r - 2, 4, steel4);
        p.rect(x + at + r - 3, 11, 2, 4, steel3);
        for (int i = -r + 3; i < r - 2; i += 3) p.rect(x + at + i, 12, 2, 2, gold4);
        dome(p, x + at, 12, r, Ramp::violet);
    }
    tree(p, x + 27, 15, Ramp::violet);
    p.rect(0, 15, wide, 1, violet2);
}
void ranch(Picture& p, int x) {
    air(p, blue2, blue3, gold4);
    land(p, 6, 1.5, 0.06, green1, green2);
    land(p, 3, 1, 0.1, green2, green3);
    p.rows(x + 1, 0,
           "ww     ww\n"
           " ww   ww\n"
           "  ww ww\n"
           "    www\n"
           "  wwrww\n"
           " ww s ww\n"
           "ww  ss ww\n"
           "    sd\n"
           "   ssd\n"
           "   ssdd\n"
           "   ssdd\n"
           "  sssdd\n"
           "  sstddd\n"
           "  sstddd",
           {{'w', steel5}, {'s', skin5}, {'d', skin3}, {'r', red3}, {'t', earth2}});
    house(p, x + 14, 14, 12, 5, red3, Ramp::earth);
    for (int i = 0; i < 14; i += 2) p.rect(x + 29 + i, 12, 1, 3, i % 4 ? gold4 : gold3);
    p.rect(x + 29, 11, 13, 1, gold5);
}
void tycho(Picture& p, int x) {
    air(p, green1, green2, gold3);
    land(p, 7, 1.5, 0.07, green1, green2);
    land(p, 3, 0.6, 0.1, earth2, green3);
    for (const auto& [at, foot, r] : {std::tuple{6, 13, 5}, {19, 11, 5}, {34, 13, 6}}) {
        p.rect(x + at - r + 1, foot - 1, 2 * r - 2, 3, skin4);
        for (int i = -r + 2; i < r - 1; i += 3) p.rect(x + at + i, foot, 1, 1, gold5);
        dome(p, x + at, foot, r, Ramp::green);
    }
    tower(p, x + 26, 14, 3, 12, Ramp::steel, gold4);
    for (int i = 0; i < 40; i += 4) p.dot(x + i, 14 + i / 4 % 2, gold4);
}
void magnesia(Picture& p, int x) {
    air(p, night2, night3, night4);
    stars(p, steel3);
    land(p, 4, 1, 0.12, night3, night5);
    Drawing d(wide, high, {x + 18.0, 8});  // the gate
    d.part(flat(violet3), ellipse(0, 0, 4.5, 6));
    d.part(inside(flat(violet5)), ellipse(0, 0, 2, 3.5));
    d.part(flat(steel2), ellipse(0, 0, 7.5, 8) - ellipse(0, 0, 5, 6.2));
    p.paste(d.finish(clear), 0, 0);
    for (const auto& [at, up] : {std::pair{1, 6}, {6, 9}, {29, 9}, {35, 5}}) {
        p.rect(x + at, 15 - up, 4, up, steel1);
        p.rect(x + at, 15 - up, 1, up, steel3);
        p.rect(x + at, 15 - up, 3, 1, steel3);
    }
    land(p, 1, 0.5, 0.2, night2, steel1);
}
void wasteland(Picture& p, int x) {
    air(p, night2, earth1, earth2);
    stars(p, skin4);
    land(p, 5, 1.5, 0.08, earth1, earth2);
    for (const auto& [at, top, r] : {std::tuple{6, 6, 6}, {25, 3, 9}, {40, 8, 4}}) {  // rocks that hang in the air
        for (int i = 0; i < r; ++i) p.rect(x + at - r + i, top + i, 2 * (r - i), 1, i % 3 ? earth2 : earth3);
        p.rect(x + at - r, top - 1, 2 * r, 1, skin3);
        p.rect(x + at - r, top, r, 1, earth4);
    }
    tower(p, x + 22, 2, 2, 2, Ramp::steel, red4);
    p.dot(x + 22, 0, red4);
}
void headquarters(Picture& p, int x) {
    air(p, night2, blue1, blue2);
    stars(p, blue3);
    for (int i = 0; i < 15; ++i) p.rect(i * 9, high - 4 - i * 5 % 4, 7, 8, night3);
    for (const auto& [at, w, up] : {std::tuple{0, 7, 8}, {8, 6, 11}, {24, 7, 10}, {32, 8, 7}})
        tower(p, x + at, 16, w, up, Ramp::blue, blue5);
    tower(p, x + 15, 16, 8, 14, Ramp::steel, violet5);
    p.rect(x + 18, 0, 1, 2, steel3);
    p.dot(x + 18, 0, red4);
}
void rifts(Picture& p, int x) {
    air(p, night2, earth1, red2);
    land(p, 6, 2, 0.09, earth1, earth2);
    for (const auto& [at, top] : {std::pair{3, 6}, {12, 1}, {23, 4}, {36, 2}}) peak(p, x + at, top, 0.42, Ramp::skin);
    land(p, 3, 0.7, 0.2, earth1, earth3);
    for (int i = 0; i < wide; ++i) {  // lava
        const int y = 14 + int(maths::sin(i * 0.15) + 0.5);
        p.dot(i, y, i < x + 44 ? red4 : red2);
        if (i < x + 44) p.dot(i, y + 1, i % 7 < 3 ? gold4 : red3);
    }
}
void silica(Picture& p, int x) {
    air(p, night1, earth1, earth2);
    for (int i = 0; i < wide; ++i) p.rect(i, 0, 1, 2 + int(1.5 * maths::sin(i * 0.4) + maths::sin(i * 0.13)), night1);
    land(p, 4, 1, 0.1, earth1, earth2);
    house(p, x, 15, 10, 5, earth4, Ramp::earth);
    house(p, x + 29, 15, 11, 5, earth4, Ramp::earth);
    crystal(p, x + 20, 12, 11, Ramp::gold);
    for (int i = 0; i < 14; ++i) p.rect(x + 13 + i, 10, 1, 3 - i % 2, i / 2 % 2 ? red3 : steel5);  // an awning
    p.rect(x + 14, 13, 12, 2, earth3);
    p.rect(x + 14, 13, 12, 1, earth4);
    p.rect(0, 15, wide, 1, earth3);
}
void ruins(Picture& p, int x) {
    air(p, night2, teal1, teal2);
    for (int i = 0; i < wide; i += 14) {  // a row of arches in the dark
        p.rect(i, 4, 3, 12, night2);
        for (int k = 0; k < 4; ++k) {
            p.rect(i + 3 + k, 3, 1, 4 - k, night2);
            p.rect(i + 13 - k, 3, 1, 4 - k, night2);
        }
    }
    for (const int at : {2, 11, 29, 38}) {
        p.rect(x + at, 3, 3, 12, steel2);
        p.rect(x + at, 3, 1, 12, steel4);
        p.rect(x + at - 1, 2, 5, 1, steel4);
        p.rect(x + at - 1, 14, 5, 1, steel3);
    }
    p.rect(x, 0, 17, 2, steel3);
    p.rect(x, 0, 17, 1, steel5);
    p.rect(x + 28, 0, 11, 2, steel3);
    p.rect(x + 28, 0, 9, 1, steel5);
    crystal(p, x + 22, 14, 10, Ramp::teal);
    p.rect(0, 15, wide, 1, teal2);
}
void mines(Picture& p, int x) {
    air(p, night1, red1, earth1);
    for (int i = 0; i < wide; ++i) p.rect(i, 0, 1, 2 + int(maths::sin(i * 0.31) + maths::sin(i * 0.17) + 1), night1);
    for (int at = 2; at < wide; at += 22) {  // timber
        const Colour wood = at < x + 44 ? earth4 : earth2;
        p.rect(at, 2, 2, 13, wood);
        p.rect(at + 18, 2, 2, 13, lighter(wood, -1));
        p.rect(at - 1, 2, 22, 2, wood);
    }
    p.rect(0, 14, wide, 1, steel2);
    for (int i = 0; i < wide; i += 4) p.rect(i, 15, 2, 1, earth3);
    p.rows(x + 6, 6, "  v   V\n vVv vVv\nvVvVvVvVv\nsssssssss\nsddddddds\n sddddds\n sddddds\n  o   o",
           {{'v', teal3}, {'V', teal5}, {'s', steel4}, {'d', steel2}, {'o', night1}});
    for (const int at : {12, 34}) {
        p.rect(x + at, 4, 1, 1, earth2);
        p.rect(x + at - 1, 5, 3, 2, gold4);
        p.dot(x + at, 5, gold5);
    }
}
void piton(Picture& p, int x) {
    air(p, night2, violet1, violet2);
    stars(p, violet4);
    peak(p, x + 60, 7, 2.2, Ramp::night);
    peak(p, x + 95, 9, 2.6, Ramp::night);
    peak(p, x + 6, 6, 1.2, Ramp::violet, 1);
    peak(p, x + 36, 5, 1.3, Ramp::violet, 2);
    peak(p, x + 20, 1, 1.3, Ramp::steel, 4);
}
void laboratory(Picture& p, int x) {
    air(p, teal1, teal1, night2);
    for (int i = 0; i < wide; i += 12) p.rect(i, 0, 1, 14, teal2);
    p.rect(0, 3, wide, 1, teal2);
    p.rect(0, 13, wide, 3, night3);
    p.rect(0, 13, wide, 1, steel1);
    for (const auto& [at, light] : {std::pair{2, Ramp::green}, {15, Ramp::teal}, {28, Ramp::green}}) {  // glass tanks
        p.rect(x + at, 3, 9, 10, of(light, 2));
        p.rect(x + at + 1, 4, 2, 8, of(light, 5));
        p.rect(x + at + 3, 4, 4, 8, of(light, 3));
        p.rect(x + at - 1, 1, 11, 2, steel4);
        p.rect(x + at - 1, 12, 11, 2, steel3);
        p.rect(x + at + 4, 6, 3, 4, of(light, 1));
        p.dot(x + at + 4, 5, of(light, 4));
    }
    p.rect(x + 40, 6, 5, 7, steel3);
    p.rect(x + 41, 7, 3, 2, red4);
}
void bandits(Picture& p, int x) {
    air(p, night1, red1, red2);
    stars(p, red4);
    land(p, 3, 1, 0.08, night1, red1);
    p.rows(x + 1, 0,
           "                   rr\n"
           "        rrrrrr     xrr\n"
           "       rRRRRRRr    x\n"
           "      rRRRwRwRRr   x\n"
           "      rRRRRRRRRr  ssss\n"
           "       rRRwwRRr   sgsd\n"
           "        rrrrrr    sssd\n"
           "sssss     x   sssssssssssss\n"
           " sssssssssssssssssssssssssd\n"
           "  sgsgsgsgsgsgsgsgsgsgssdd\n"
           "   ssssssssssssssssssssdd\n"
           "     dddddddddddddddddd\n"
           "       fF         fF",
           {{'r', red3},
            {'R', red4},
            {'w', night1},
            {'x', steel1},
            {'s', steel3},
            {'d', steel1},
            {'g', gold4},
            {'f', gold5},
            {'F', gold3}});
}
void loot(Picture& p, int x) {
    air(p, red2, red3, gold3);
    land(p, 6, 2, 0.08, red1, red2);
    land(p, 3, 1, 0.12, earth3, earth4);
    p.rows(x + 12, 4,
           "  eeeeeeeeeee\n"
           " eEEEEgEEEEEEe\n"
           " eEEEEgEEEEEed\n"
           " gggggGggggggg\n"
           " eEEEgGgEEEEed\n"
           " eEEEEgEEEEEed\n"
           " eEEEEEEEEEEed\n"
           " eeeeeeeeeeeed",
           {{'e', earth2}, {'E', earth4}, {'d', earth1}, {'g', gold4}, {'G', gold5}});
    for (const int at : {6, 9, 29, 33}) p.rect(x + at, 13 - at % 2, 2, 1, gold5);
    tower(p, x + 2, 15, 1, 8, Ramp::earth, earth3);
    tower(p, x + 38, 15, 1, 7, Ramp::earth, earth3);
}
void cove(Picture& p, int x) {
    air(p, blue3, blue4, blue5);
    p.rect(0, 7, wide, 9, teal2);
    p.rect(0, 7, wide, 1, teal4);
    for (int i = 0; i < 18; ++i) p.rect(i * 31 % wide, 8 + i * 3 % 4, 5, 1, i % 3 ? teal3 : teal4);
    for (int i = 0; i < wide; ++i) {
        const int y = 12 + int(1.4 * maths::sin(i * 0.12) + 0.5);
        p.dot(i, y, steel5);
        p.rect(i, y + 1, 1, high, gold5);
        p.dot(i, 15, gold4);
    }
    for (const int at : {6, 34})
        p.rows(x + at - 5, at == 6 ? 0 : 2,
               "  ggg ggg\n"
               " gGGgggGGg\n"
               "gg GGtGG gg\n"
               "g gG t Gg g\n"
               "     t\n"
               "     tt\n"
               "      t\n"
               "      t\n"
               "      tt\n"
               "      tt\n"
               "      tt\n"
               "     ttt",
               {{'g', green3}, {'G', green4}, {'t', earth3}});
    p.rows(x + 15, 5, "    r\n  rrwrr\n rrwwwrr\nrrwwwwwrr\n    s\n    s\n    s\n    s",
           {{'r', red4}, {'w', steel5}, {'s', steel3}});
}
void trail(Picture& p, int x) {
    air(p, night2, green1, green2);
    stars(p, green4);
    land(p, 5, 1.5, 0.1, night2, green1);
    for (const auto& [at, foot] : {std::pair{3, 13}, {13, 11}, {26, 12}, {37, 14}}) {  // bare trees
        p.rect(x + at, foot - 9, 1, 11, night5);
        p.line(x + at, foot - 5, x + at - 3, foot - 8, night5);
        p.line(x + at, foot - 6, x + at + 3, foot - 10, night5);
        p.dot(x + at, foot - 9, steel2);
    }
    land(p, 2, 0.8, 0.15, night3, steel1);
    for (const int at : {8, 20, 32}) {  // lights that wander
        p.dot(x + at, 8 + at % 3, green5);
        p.rect(x + at - 1, 9 + at % 3, 3, 1, green3);
    }
}

struct Place {
    Ramp rim;
    void (*view)(Picture&, int x);
    int top;  // the first of the rows that the narrow picture beside a name has room for
};
constexpr Place header_places[] = {
    {Ramp::violet, hollow, 4},     {Ramp::red, vivizavaru, 4},    {Ramp::blue, station, 1}, {Ramp::blue, oceanus, 3},
    {Ramp::violet, copernicus, 5}, {Ramp::gold, ranch, 2},        {Ramp::green, tycho, 4},  {Ramp::steel, magnesia, 4},
    {Ramp::earth, wasteland, 1},   {Ramp::blue, headquarters, 1}, {Ramp::earth, rifts, 5},  {Ramp::earth, silica, 5},
    {Ramp::teal, ruins, 0},        {Ramp::earth, mines, 5},       {Ramp::steel, piton, 1},  {Ramp::teal, laboratory, 1},
    {Ramp::red, bandits, 1},       {Ramp::gold, loot, 3},         {Ramp::teal, cove, 2},    {Ramp::green, trail, 4},
};
// For each frame of the banner that slides in: its row of `header_places`.
constexpr int banner_places[] = {1, 2, 0, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 0, 16, 17, 18, 19};

Picture draw_header(const Sprite& s) {
    constexpr int left = 14, landmark = 32, name = 8;  // px; the topmost `name` px stay free for its name
    const Place& place = header_places[s.frame % 20];
    Picture p(s.width, s.height), all(wide, high);
    place.view(all, landmark);
    p.rect(left, name, s.width - left, s.height - name, night1);
    const int rows = s.height - name - 2;
    p.paste(cut(all, 0, place.top, s.width - left - 2, rows), left + 1, name + 1);
    return p;
}
Picture draw_place_banner(const Sprite& s) {
    const Place& place = header_places[banner_places[s.frame % 21]];
    Picture p(s.width / 2, s.height / 2), all(wide, high);  // shown at half its size
    panel(p, 0, 0, p.width + 4, p.height, place.rim);
    place.view(all, 4);
    p.paste(all, 2, 2);
    return enlarged(p, 2);
}
const Family views({{"location_banner", draw_header}, {"spr_location_banner_blank", draw_place_banner}});
}
