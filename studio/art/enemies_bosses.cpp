// Bosses. Those who are people of the story have the same hair, skin and colours as everywhere else.
#include "enemies.h"
#include "runtime/maths.h"

namespace foes {
namespace {
struct Face {
    Colour skin, eyes;
    bool shut = false;
};
void face(Foe& f, double x, double y, const Face& look) {  // (x, y): between the eyes
    f.part(look.skin, smooth({{x - 5.4, y + 1},
                              {x - 5.4, y - 4},
                              {x, y - 6.4},
                              {x + 5.4, y - 4},
                              {x + 5.4, y + 1},
                              {x + 3, y + 4.4},
                              {x - 3, y + 4.4}}));
    const double turn = f.side ? -1 : 0;
    if (look.shut || f.down) {
        f.bar(x - 4 + turn, y, 3, 1, lighter(look.skin, -2));
        f.bar(x + 1 + turn, y, 3, 1, lighter(look.skin, -2));
    } else {
        f.bar(x - 3 + turn, y - 1, 1, 2, look.eyes);
        f.bar(x + 2 + turn, y - 1, 1, 2, look.eyes);
        f.feel({x - 4 + turn, x + 2 + turn, y - 1, 2, 2, look.skin, look.eyes});
        f.gape(x + turn, y + 2);
    }
}
void hand(Foe& f, Point shoulder, Point elbow, Point at, Colour sleeve, Colour skin, double thick = 2.3) {
    f.part(sleeve, limb({{shoulder.x, shoulder.y, thick}, {elbow.x, elbow.y, thick - 0.3}, {at.x, at.y, thick - 0.7}}));
    f.part(skin, ellipse(at.x, at.y, 1.9, 1.9));
}
}

void chronos(Foe& f) {
    const double x = f.look() * 1.2, jump = f.wave(1) > 0 ? 1 : 0, claw = f.hit;
    const Colour robe = f.a, trim = f.b;
    // A clock behind Chronos, whose hands jump from mark to mark.
    const double cy = -45;
    f.part(bright(trim), ellipse(0, cy, 19.5, 18.5));
    f.part(flat(f.zx() ? night1 : night2), ellipse(0, cy, 16.4, 15.4));
    for (int i = 0; i < 12; ++i) {
        const double a = i * pi / 6;
        f.bar(14 * maths::cos(a) - 0.5, cy + 13 * maths::sin(a) - 0.5, 1, 1, i % 3 ? lighter(trim, 1) : steel5);
    }
    const double at = f.back > 0 || f.hit > 0 ? 2 : int(f.t * 4);  // the quarter of the dial that the hands point to
    const double big = (at * 90 - 60) * pi / 180, small = (at * 30 + 200) * pi / 180;
    f.part(flat(steel5), limb({{0, cy, 0.8}, {13 * maths::cos(big), cy + 12 * maths::sin(big), 0.7}}));
    f.part(flat(lighter(trim)), limb({{0, cy, 0.9}, {10 * maths::cos(small), cy + 9 * maths::sin(small), 0.9}}));
    if (f.zx())
        for (int i = 0; i < 7; ++i) {
            const double a = (180 + i * 30) * pi / 180, c = maths::cos(a), s = maths::sin(a);
            f.part(trim, polygon({{18 * c - 2.4 * s, cy + 17 * s + 2.4 * c},
                                  {26 * c, cy + 25 * s},
                                  {18 * c + 2.4 * s, cy + 17 * s - 2.4 * c}}));
        }
    // robe
    f.part(robe, smooth({{-9, -36},
                         {9, -36},
                         {14, -24},
                         {14, -10},
                         {17, 0.4},
                         {8, -1.4},
                         {0, 0.8},
                         {-8, -1.4},
                         {-17, 0.4},
                         {-14, -10},
                         {-14, -24}}));
    f.part(inside(flat(lighter(robe, -1))),
           limb({{-9, -20, 0.7}, {-11, -3, 0.7}}) + limb({{9, -20, 0.7}, {11, -3, 0.7}}));
    f.part(trim, polygon({{-5, -34}, {5, -34}, {5.4, -3}, {0, 1}, {-5.4, -3}}));
    for (int i = 0; i < 3; ++i) {
        const double y = -27.0 + i * 8;
        f.part(bright(f.ex() ? blue4 : teal4), polygon({{0, y - 3.2}, {2.6, y}, {0, y + 3.2}, {-2.6, y}}));
        f.bar(-1, y - 2, 1, 2, steel5);
    }
    // Wide sleeves with claws of bone.
    for (int s = -1; s <= 1; s += 2) {
        const Point rest{s * 18.0, -12.0 + jump * 0.4}, high{s * 21.0, -40}, out{-24.0 + 9 * s, -20.0 - 6 * s};
        const Point paw = mix(mix(rest, high, f.back), out, claw);
        f.part(
            robe,
            limb({{s * 11.0, -33, 5}, {mix(s * 17.0, paw.x, 0.4), mix(-25, paw.y, 0.35), 5}, {paw.x, paw.y - 2, 4.4}}));
        f.part(trim, ellipse(paw.x, paw.y - 0.6, 4.8, 2));
        for (int i = -1; i <= 1; ++i)
            f.part(steel5, limb({{paw.x + i * 2.2, paw.y + 1, 1.2}, {paw.x + i * 3.0 - 2 * claw, paw.y + 6.4, 0.7}}));
    }
    // The face, between horns.
    const double y = -43;
    for (int s = -1; s <= 1; s += 2) {
        f.part(trim, smooth({{x + s * 3.0, y - 3},
                             {x + s * 6.4, y + 1.4},
                             {x + s * 11.0, y - 3},
                             {x + s * 12.0, y - 11},
                             {x + s * 8.4, y - 6}}));
    }
    if (!f.plain())
        f.part(trim, polygon({{x - 5, y - 3},
                              {x - 6, y - 12},
                              {x - 2, y - 6},
                              {x, y - 15},
                              {x + 2, y - 6},
                              {x + 6, y - 12},
                              {x + 5, y - 3}}));
    f.part(f.zx() ? night3 : steel4,
           smooth({{x - 6, y - 2}, {x, y - 5.4}, {x + 6, y - 2}, {x + 5, y + 4}, {x, y + 11}, {x - 5, y + 4}}));
    f.part(inside(flat(night1)), polygon({{x - 5, y - 0.4}, {x - 1, y + 1.6}, {x - 4, y + 2.4}}) +
                                     polygon({{x + 5, y - 0.4}, {x + 1, y + 1.6}, {x + 4, y + 2.4}}));
    f.bar(x - 4, y, 2, 1, f.plain() ? gold5 : f.eye);
    f.bar(x + 2, y, 2, 1, f.plain() ? gold5 : f.eye);
    f.feel({x - 4, x + 2, y, 2, 1, night1, f.plain() ? gold5 : f.eye});
    f.bar(x - 1, y + 5, 2, 1, night1);
    f.bar(x - 2, y + 6, 4, 1, night1);
    f.part(trim, smooth({{-10, -35}, {-5, -37}, {0, -32}, {5, -37}, {10, -35}, {6, -30}, {0, -28}, {-6, -30}}));
}

void saros(Foe& f) {
    const double x = f.look() * 0.7, sway = f.wave(1.2), point = f.hit;
    const Colour cape = f.zx() ? night2 : night3, lining = violet3, robe = f.zx() ? night3 : night4;
    const Colour hair = steel5, fire = f.plain() ? steel4 : violet4;
    if (!f.plain())  // EX and ZX: shards of the phantom realm float round Saros
        for (int i = 0; i < (f.zx() ? 6 : 4); ++i) {
            const double a = (i % 2 ? 1 : -1), sx = a * (16.0 + (i / 2) * 3),
                         sy = -12.0 - (i / 2) * 12 + f.wave(1.4, i * 0.2);
            f.part(bright(violet4), polygon({{sx, sy - 5}, {sx + 2.4, sy}, {sx, sy + 5}, {sx - 2.4, sy}}));
        }
    f.part(cape, smooth({{-7, -33},
                         {7, -33},
                         {12, -20},
                         {15 + sway, -2},
                         {9 + sway, 0.4},
                         {-9 + sway, 0.4},
                         {-15 + sway, -2},
                         {-12, -20}}));
    const Shape collar = polygon({{3, -27}, {6, -33}, {9, -41}, {14.6, -47}, {14, -37}, {11, -29}, {8, -24}});
    if (f.rear) {
        f.part(inside(flat(lighter(cape, -1))), limb({{-4, -28, 0.7}, {-7 + sway, -2, 0.7}}) +
                                                    limb({{4, -28, 0.7}, {7 + sway, -2, 0.7}}) +
                                                    limb({{0, -22, 0.7}, {sway, -2, 0.7}}));
        f.part(inside(flat(lining)),
               polygon({{-14 + sway, -3}, {14 + sway, -3}, {14 + sway, -1.6}, {-14 + sway, -1.6}}));
        f.part(hair, smooth({{x - 6.6, -36},
                             {x - 5, -43},
                             {x, -46},
                             {x + 5, -43},
                             {x + 6.6, -36},
                             {x + 5, -18},
                             {x, -15},
                             {x - 5, -18}}));
        f.part(inside(flat(lighter(hair, -1))),
               limb({{x - 2, -43, 0.6}, {x - 2.4, -20, 0.6}}) + limb({{x + 2, -43, 0.6}, {x + 2.4, -20, 0.6}}));
        f.pair(lining, collar);
    } else {
        f.part(inside(lining), smooth({{-6, -30}, {6, -30}, {11 + sway, -1}, {-11 + sway, -1}}));
        f.pair(lining, collar);
        f.pair(inside(flat(lighter(lining, -1))), limb({{6, -29, 0.6}, {12.6, -43, 0.5}}));
        // The robe, open below a golden belt.
        f.part(robe, smooth({{-6.4, -31},
                             {6.4, -31},
                             {5, -21},
                             {8 + sway * 0.6, -1.6},
                             {4, -0.2},
                             {0, -13},
                             {-4, -0.2},
                             {-8 + sway * 0.6, -1.6},
                             {-5, -21}}));
        f.part(violet2, polygon({{-1.6, -18}, {1.6, -18}, {3.4, -0.4}, {-3.4, -0.4}}));
        f.part(inside(flat(steel4)), polygon({{-2.4, -31}, {2.4, -31}, {0, -25}}));
        f.part(gold4, box(-5.6, -21.6, 5.6, -19.4));
        f.part(bright(violet4), polygon({{0, -23}, {2.2, -20.4}, {0, -18}, {-2.2, -20.4}}));
        // White hair, combed back from a narrow face.
        f.pair(hair, limb({{7 + x, -38, 2}, {7.4 + x * 0.7, -31, 2}, {6.4, -24, 1.6}, {5.4, -17, 0.6}}));
        f.part(hair,
               smooth({{x - 7, -33}, {x - 7.4, -41}, {x - 4, -46.4}, {x + 4, -46.4}, {x + 7.4, -41}, {x + 7, -33}}));
        const Shape head = smooth({{x - 4.6, -36},
                                   {x - 4.6, -39},
                                   {x - 2, -40.4},
                                   {x, -39},
                                   {x + 2, -40.4},
                                   {x + 4.6, -39},
                                   {x + 4.6, -36},
                                   {x + 2, -31},
                                   {x - 2, -31}});
        f.part(flat(lighter(hair, -2)), head.moved(0, -1));
        f.part(inside(skin5), head);
        f.part(inside(flat(lighter(hair, -2))),
               limb({{x - 1, -45, 0.5}, {x - 4, -41.6, 0.5}}) + limb({{x + 1, -45, 0.5}, {x + 4, -41.6, 0.5}}));
        const double turn = f.side ? -1 : 0;
        if (f.down) {
            f.bar(x - 4 + turn, -36, 3, 1, skin3);
            f.bar(x + 1 + turn, -36, 3, 1, skin3);
        } else {
            f.rows(x - 4 + turn, -37, "ss\n rr", {{'s', night4}, {'r', red3}});
            f.rows(x + 2 + turn, -37, " ss\nrr", {{'s', night4}, {'r', red3}});
            f.feel({x - 3 + turn, x + 2 + turn, -36, 2, 1, skin5, red3});
            f.gape(x + turn, -34);
        }
    }
    if (f.ex() || f.zx())
        f.pair(f.zx() ? violet4 : violet3, smooth({{2, -44}, {5.6, -42}, {8.6, -46}, {8, -52}, {5.4, -47}}));
    // the spear
    const Point grip = mix(Point{-15.6, -21}, Point{-16, -26}, point);
    const double angle = mix(mix(90, 115, f.back), 182, point) * pi / 180, c = maths::cos(angle),
                 s = -maths::sin(angle);
    const auto at = [&](double along, double across) {
        return Point{grip.x + along * c - across * s, grip.y + along * s + across * c};
    };
    f.part(f.plain() ? steel3 : violet2,
           limb({{at(-19.6, 0).x, at(-19.6, 0).y, 0.9}, {at(18, 0).x, at(18, 0).y, 0.9}}));
    f.part(bright(fire), polygon({at(14, 0), at(16, -4.4), at(20, -2.6), at(30, 0), at(20, 2.6), at(16, 4.4)}));
    f.part(bright(violet4), ellipse(at(17, 0).x, at(17, 0).y, 1.4, 1.4));
    if (f.zx()) f.part(bright(violet5), limb({{at(19, 0).x, at(19, 0).y, 0.7}, {at(26, 0).x, at(26, 0).y, 0.5}}));
    hand(f, {-7, -29}, {-12, -24}, grip, cape, skin5);
    if (f.word == "laugh")
        hand(f, {7, -29}, {13, -30}, {14, -38}, cape, skin5);
    else
        hand(f, {7, -29}, {11, -24}, {8, -19}, cape, skin5);
}

void murkslayer(Foe& f) {
    const double x = f.look(), stream = f.wave(1.8), draw = f.hit;
    const Colour suit = f.zx() ? night2 : night3, scarf = f.plain() ? red3 : f.ex() ? gold3 : violet3;
    const Colour pad = f.zx() ? violet4 : gold3, glow = f.plain() ? red4 : f.ex() ? gold4 : violet5;
    // The scarf blows to the right.
    f.part(scarf, smooth({{3, -25},
                          {10, -25 + stream * 0.4},
                          {17, -21 + stream},
                          {25, -19 - stream},
                          {22, -15 - stream},
                          {24, -11 - stream * 0.6},
                          {15, -14 + stream},
                          {8, -19}}));
    f.part(inside(flat(lighter(scarf, -1))), limb({{8, -21, 0.6}, {15, -17 + stream, 0.6}, {21, -15 - stream, 0.6}}));
    legs(f, suit, f.plain() ? red2 : f.ex() ? gold2 : violet2, 4.4 + 2 * draw);
    f.part(suit, smooth({{-7, -24}, {7, -24}, {6, -16}, {7, -8.6}, {-7, -8.6}, {-6, -16}}));
    if (!f.rear) f.part(inside(flat(scarf)), polygon({{-2, -22}, {2, -22}, {1, -10}, {-1, -10}}));
    f.part(scarf, box(-7, -12.6, 7, -10.4));
    if (!f.rear) f.part(inside(flat(gold4)), box(-1.4, -12.4, 1.4, -10.6));
    // The mask, with horns that bend outward and up.
    const double big = f.zx() ? 1.2 : 1;
    for (int s = -1; s <= 1; s += 2)
        f.part(f.zx() ? violet4 : steel4, limb({{x + s * 4.0, -33, 2.6},
                                                {x + s * 8.6 * big, -35, 2.2},
                                                {x + s * 11.0 * big, -38.6, 1.6},
                                                {x + s * 11.0 * big, -41.6 * (1 + (big - 1) / 2), 0.5}}));
    f.part(suit, smooth({{x - 6.4, -27}, {x - 6.6, -33}, {x, -37}, {x + 6.6, -33}, {x + 6.4, -27}, {x, -22.6}}));
    f.part(f.zx() ? violet4 : lighter(suit), smooth({{x - 6.8, -32},
                                                     {x - 5, -36},
                                                     {x, -38},
                                                     {x + 5, -36},
                                                     {x + 6.8, -32},
                                                     {x + 2, -33},
                                                     {x, -30},
                                                     {x - 2, -33}}));
    if (f.rear)
        f.part(inside(flat(lighter(suit))), limb({{x, -33, 0.7}, {x, -26, 0.7}}));
    else {
        f.bar(x - 5, -31, 4, 3, night1);
        f.bar(x + 1, -31, 4, 3, night1);
        f.rows(x - 5, -31, "g\ngg\n ggg", {{'g', glow}});
        f.rows(x + 1, -31, "   g\n  gg\nggg", {{'g', glow}});
        f.feel({x - 5, x + 1, -31, 4, 3, night1, glow});
    }
    f.part(scarf, smooth({{x - 6.6, -25}, {x, -23.6}, {x + 6.6, -25}, {6.4, -21}, {0, -19.4}, {-6.4, -21}}));
    // One golden pad, on the shoulder at the right.
    f.part(pad, smooth({{4.6, -22}, {6, -26.4}, {12, -26.4}, {14.6, -21}, {12, -17.6}, {7, -18.4}}));
    f.part(inside(flat(lighter(pad))), limb({{7.4, -24, 0.6}, {12, -24, 0.6}}));
    if (f.word == "anticore") {  // holds the anticore on one palm and lowers the sword
        blade(f, {13, -12}, -58, 20, 1.3, bright(steel5), gold3);
        f.part(suit, limb({{10, -20, 2.3}, {13, -16, 2}, {13, -12, 1.8}}));
        f.part(suit, limb({{-8, -21, 2.6}, {-16, -19, 2.2}, {-24, -29, 1.8}}));
        f.part(steel4, ellipse(-25, -31, 2.6, 2));
        return;
    }
    f.part(suit, limb({{10, -20, 2.3}, {12, -15, 2}, {9, -11.6, 1.8}}));
    // The sword: first low at the side, then swung to the left.
    const Point grip = mix(mix(Point{-13, -14}, Point{6, -16}, f.back), Point{-17, -18}, draw);
    blade(f, grip, mix(mix(f.down ? 190 : 220, 205, f.back), 172, draw), f.plain() ? 22 : 23, 1.7,
          bright(f.zx() ? violet4 : steel4), f.zx() ? violet3 : gold3);
    if (draw > 0.5) f.part(bright(f.zx() ? violet5 : f.ex() ? gold5 : steel5), crescent({-10, -20}, 29, 7, 178, 268));
    f.part(suit, limb({{-8, -21, 2.5}, {mix(-12, -13, draw), -17, 2.1}, {grip.x, grip.y, 1.9}}));
    if (f.word == "powers")
        for (int i = 0; i < 4; ++i)
            f.part(bright(violet4), flame(-15.0 + 10 * i, 0, 5, 9 + 4 * (i % 2) + f.wave(3, 0.25 * i)));
}

void rozir(Foe& f) {
    const double x = f.look(), spin = f.wave(1), sign = f.hit;
    const bool dark = f.zx();
    const Colour coat = dark ? night3 : red3, white = dark ? steel4 : steel5, ring = dark ? red4 : gold4;
    const bool changes = f.word == "transform";  // the ring opens, two stars appear, the coat closes
    const double open = changes ? std::clamp((f.t - 0.2) * 3, 0.0, 1.0) : 1,
                 stars = changes ? std::clamp((f.t - 0.5) * 4, 0.0, 1.0) : 0;
    if (open > 0.1)
        f.part(bright(ring), ellipse(0, -27, 15 * open, 14.6 * open) - ellipse(0, -27, 15 * open - 3, 14.6 * open - 3));
    for (int s = -1; s <= 1 && stars > 0; s += 2)
        f.part(bright(ring), star(s * 20.0, -28, 6 * stars, 2.6 * stars, 5, 90 * f.t));
    for (int i = 0; i < 8 && open == 1; ++i) {
        const double a = (i * 45 + 12 * spin) * pi / 180;
        f.bar(13.4 * maths::cos(a) - 0.5, -27 + 13 * maths::sin(a) - 0.5, 1, 1, steel5);
    }
    if (f.word == "stars")
        for (int s = -1; s <= 1; s += 2) f.part(bright(ring), star(s * 20.0, -28, 6, 2.6, 5, 20 * spin));
    f.pair(white, limb({{2.8, -11, 2.4}, {3.6, -5, 2}, {3.8, -2.6, 1.9}}));
    f.pair(dark ? red3 : steel4, smooth({{1.8, -4.6}, {5.6, -4.6}, {7.6, 0.3}, {1.8, 0.3}}));
    f.part(coat, smooth({{-6.6, -23},  // open in front, with two long tails
                         {6.6, -23},
                         {5.2, -15},
                         {9.4, -5},
                         {7, -2.6},
                         {3.4, -10},
                         {-3.4, -10},
                         {-7, -2.6},
                         {-9.4, -5},
                         {-5.2, -15}}));
    const double coat_open = changes ? 1 + 2.4 * std::clamp((0.95 - f.t) * 5, 0.0, 1.0) : 1;
    f.part(white, polygon({{-2.6, -22}, {2.6, -22}, {2 * coat_open, -8}, {-2 * coat_open, -8}}));
    if (coat_open < 1.5) f.part(inside(flat(ring)), box(-5.6, -15.4, 5.6, -13.6));
    for (int s = -1; s <= 1; s += 2) {
        const Point rest{s * 13.0, -18}, wide{s * 14.0, -27}, ahead{-14.0 + 6 * s, -20.0 - s};
        const Point paw = mix(mix(rest, wide, f.back), ahead, sign);
        f.part(coat, limb({{s * 7.0, -20, 2.6}, {mix(s * 10.5, paw.x * 0.7, sign), -17, 2.2}, {paw.x, paw.y, 1.9}}));
        f.part(white, ellipse(paw.x, paw.y, 2.2, 2.2));
    }
    const Colour hair = night4;
    f.part(
        hair,
        smooth({{x - 7.6, -25}, {x - 8, -32}, {x, -39}, {x + 8, -32}, {x + 7.6, -25}, {x + 5, -22.6}, {x - 5, -22.6}}));
    face(f, x, -28, {skin4, night1});
    f.part(
        hair,
        smooth({{x - 7, -28}, {x - 6.4, -34}, {x, -37.6}, {x + 6.4, -34}, {x + 7, -28}, {x + 5, -31}, {x - 5, -31}}));
    f.bar(x - 3, -36, 4, 1, lighter(hair));
    f.part(bright(teal4), polygon({{x - 7, -30.6}, {x + 7, -30.6}, {x + 6, -26.6}, {x - 6, -26.6}}));
    f.bar(x - 5, -30, 5, 1, steel5);
    // A flash on Rozir's visor, with which she calls the saws or beams that attack.
    if (sign > 0.6) f.part(flat(steel5), star(x - 5, -28.6, 9, 1.6, 4));
}

void vavor(Foe& f) {
    const double x = f.look(), puff = f.wave(1) + 1, punch = f.hit;
    const bool dark = f.zx();
    const Colour suit = dark ? night2 : night4, trim = dark ? gold4 : red4, jet = dark ? gold3 : steel4;
    for (int s = -1; s <= 1; s += 2) {  // jet engines at the shoulders
        const double burn = 3 + 2 * puff + 7 * punch;
        f.part(bright(gold4),
               polygon({{s * 8.6, -17}, {s * 14.4, -17}, {s * 13.4, -13}, {s * 11.5, -15 + burn}, {s * 9.6, -13}}));
        f.part(flat(steel5), polygon({{s * 10.0, -17}, {s * 13.0, -17}, {s * 11.5, -17 + burn / 2}}));
        f.part(jet, smooth({{s * 8.0, -34},
                            {s * 11.5, -37},
                            {s * 15.0, -34},
                            {s * 15.4, -22},
                            {s * 13.6, -17},
                            {s * 9.4, -17},
                            {s * 7.6, -22}}));
        f.part(inside(flat(dark ? red4 : red3)), box(s > 0 ? 7.6 : -15.4, -31, s > 0 ? 15.4 : -7.6, -28.6));
        f.part(inside(flat(night2)), box(s > 0 ? 9 : -14, -18.4, s > 0 ? 14 : -9, -16));
    }
    legs(f, suit, dark ? gold2 : red3, 3.6 + 1.6 * punch);
    f.part(suit, smooth({{-7, -22}, {7, -22}, {6, -14}, {6.4, -8.6}, {-6.4, -8.6}, {-6, -14}}));
    f.part(trim, polygon({{-4.4, -22}, {4.4, -22}, {0, -14}}));
    f.part(skin3, polygon({{-2, -22}, {2, -22}, {0, -18}}));
    f.part(trim, box(-6.6, -11.6, 6.6, -9.6));
    for (int s = -1; s <= 1; s += 2) {  // the fists, in heavy gloves
        const Point guard{s * 9.0, -17.0 + f.wave(0.7, 0.25 * s)}, cocked{s * 11.0, -23},
            out{s < 0 ? -25.0 : 4.0, s < 0 ? -20.0 : -15.0};
        const Point fist = mix(mix(guard, cocked, f.back), out, punch);
        f.part(suit,
               limb({{s * 7.0, -20, 2.6}, {mix(s * 11.5, fist.x * 0.55, punch), -15, 2.3}, {fist.x, fist.y, 2.2}}));
        f.part(dark ? gold4 : red4, boulder(fist.x, fist.y, 4.2, 4, s + 1));
        f.part(inside(flat(steel5)), box(fist.x - 3, fist.y - 2.4, fist.x + 2, fist.y - 1.2));
    }
    const Colour hair = red3;
    f.part(hair, polygon({{x - 6, -26},
                          {x - 11, -26},
                          {x - 8, -30},
                          {x - 13, -33},
                          {x - 8, -34.6},
                          {x - 10, -41},
                          {x - 4.4, -38},
                          {x - 2, -45},
                          {x + 1.6, -39},
                          {x + 7, -43.6},
                          {x + 6.4, -37},
                          {x + 12, -37.6},
                          {x + 8.4, -32},
                          {x + 12, -29},
                          {x + 7, -26}}));
    face(f, x, -28, {skin3, night1});
    f.part(hair, polygon({{x - 6.6, -28},
                          {x - 6, -36},
                          {x, -38},
                          {x + 6, -36},
                          {x + 6.6, -28},
                          {x + 4, -32},
                          {x + 2.4, -30},
                          {x, -33},
                          {x - 3, -30},
                          {x - 4, -33}}));
    f.bar(x - 4, -30, 3, 1, red1);
    f.bar(x + 1, -30, 3, 1, red1);
    if (dark)
        f.part(gold4, polygon({{x - 5, -33.4}, {x, -32}, {x + 5, -33.4}, {x + 5, -35.4}, {x, -34}, {x - 5, -35.4}}));
}

void melody(Foe& f) {
    const double x = f.look() - 0.5, sway = f.wave(1.8), after = f.wave(1.8, -0.16), ring = f.hit;
    const bool dark = f.zx();
    const Colour dress = dark ? night3 : blue4, trim = dark ? teal4 : steel5, hair = violet5,
                 metal = dark ? teal4 : gold4, boots = dark ? night4 : blue3, socks = dark ? night4 : steel4;
    for (int s = -1; s <= 1; s += 2) {  // two long tails of hair, wider than the shoulders; their tips swing last
        const double out = s * sway * 0.5 + 6 * ring + 1.5, tip = s * 2.5 + after + 10 * ring + 2.5;
        f.part(hair, smooth({{x + s * 5.0, -40},
                             {x + s * 11.0, -43},
                             {x + s * 16.5 + out * 0.4, -36},
                             {x + s * 16.5 + out, -25},
                             {x + s * 15.0 + tip, -12 - 3 * ring},
                             {x + s * 11.5 + out, -19},
                             {x + s * 9.0, -30}}));
        f.part(inside(flat(lighter(hair, -1))),
               limb({{x + s * 11.0, -38, 0.6}, {x + s * 13.4 + out * 0.7, -28, 0.6}, {x + s * 14.0 + tip, -17, 0.6}}));
        f.part(trim, ellipse(x + s * 7.4, -39.6, 2, 2.4));
    }
    // She stands on the leg behind; the other one is set out before her.
    f.part(lighter(socks, -1), limb({{3.6, -10, 2.1}, {5.2, -3, 1.8}}));
    f.part(boots, smooth({{3.2, -4.4}, {7, -4.4}, {8.8, -1}, {8.4, 0.4}, {3, 0.4}}));
    f.part(socks, limb({{-3, -10, 2.2}, {-6.6, -3.4, 1.8}}));
    f.part(lighter(boots), smooth({{-4.8, -4.6}, {-8.6, -4.4}, {-11.4, -1}, {-11, 0.4}, {-5.2, 0.4}}));
    const double hem = sway * 0.5 + 3 * ring;
    const Shape skirt = smooth({{-5.2, -21},
                                {4.8, -21},
                                {9, -14},
                                {13.6 + hem, -9},
                                {7.4 + hem * 0.5, -7.4},
                                {1, -8.6},
                                {-6, -7.2},
                                {-12 + hem * 0.5, -9.8},
                                {-7.4, -14}});
    f.part(dress, skirt);
    for (const double fold : {-4.4, 1.6, 7.2})
        f.part(inside(flat(lighter(dress, -1))),
               polygon({{fold * 0.5, -17}, {fold - 0.9 + hem * 0.4, -7}, {fold + 1.3 + hem * 0.4, -7}}));
    f.part(inside(flat(trim)), skirt - skirt.moved(-0.3, -2.2));
    f.part(dress, smooth({{-5.8, -27}, {5, -27.4}, {4.6, -19.4}, {-4.8, -19.4}}));
    f.part(trim, polygon({{-3.4, -27}, {2.6, -27}, {-0.6, -21.4}}));
    f.part(inside(flat(lighter(dress, -2))), box(-5.4, -20.2, 5.4, -18.6));
    // One hand on her hip; she throws it back as she strikes.
    hand(f, {5, -25.4}, mix(Point{11.4, -21.4}, Point{11, -25}, ring), mix(Point{6.6, -17.6}, Point{16, -29}, ring),
         dress, skin5, 2.1);
    f.part(hair, smooth({{x - 7, -30}, {x - 7, -38}, {x, -43}, {x + 7, -38}, {x + 7, -30}, {x, -28}}));
    face(f, x, -33, {skin5, dark ? teal2 : blue1});
    f.part(hair, smooth({{x - 6.6, -32},
                         {x - 6, -39},
                         {x, -42},
                         {x + 6, -39},
                         {x + 6.6, -32},
                         {x + 4.6, -36.4},
                         {x, -37.4},
                         {x - 4.6, -36.4}}));
    f.bar(x - 4, -40, 4, 1, violet5);
    // The staff with a ring on top, held at a slant; for a blow she lifts it high beside her.
    const Point grip = mix(mix(Point{-14, -21}, Point{-15, -28}, f.back), Point{-17, -23}, ring);
    const double lean = mix(mix(-13, -26, f.back), -42, ring) * pi / 180, c = maths::cos(lean), s = maths::sin(lean);
    const auto up = [&](double h, double w = 0) { return Point{grip.x + s * h + c * w, grip.y - c * h + s * w}; };
    f.part(dark ? night4 : steel3, limb({{up(-17).x, up(-17).y, 0.9}, {up(16).x, up(16).y, 0.9}}));
    const Point head = up(21);
    f.part(bright(metal), ellipse(head.x, head.y, 5.6, 5.6) - ellipse(head.x, head.y, 3, 3));
    f.part(bright(teal4), ellipse(head.x, head.y, 1.6, 1.6));
    f.part(metal, polygon({up(26, -1.6), up(31), up(26, 1.6)}));
    if (ring > 0.5)
        for (int i = 1; i <= 2; ++i) f.part(bright(i == 1 ? blue5 : blue4), crescent(head, 7.0 + 5 * i, 2.6, 130, 260));
    hand(f, {-5.6, -25}, {-10.4, -22.4}, grip, dress, skin5, 2.1);
}

void zivu(Foe& f) {
    const double x = f.look(), shoot = f.hit;
    const bool dark = f.zx();
    const Colour coat = dark ? night3 : green3, plate = dark ? night4 : green4, stone = dark ? green4 : teal4;
    const auto stones = [&](bool front) {
        const int n = dark ? 5 : 3;
        for (int i = 0; i < n; ++i) {
            const double a = 2 * pi * (f.t / n + double(i) / n) + 0.5, deep = maths::sin(a);
            if ((shoot > 0.5) != front) continue;
            const Point round{18.5 * maths::cos(a), -39.0 - 6 * maths::sin(a) * maths::sin(a) + 2 * deep - 3 * f.back};
            const Point gone{-22.0 - 7 * i, -20.0 - 4 * (i % 3)};
            const Point p = mix(round, gone, shoot);
            f.part(bright(stone),
                   polygon({{p.x, p.y - 6}, {p.x + 3.4, p.y - 1}, {p.x, p.y + 5}, {p.x - 3.4, p.y - 1}}));
            f.bar(p.x - 1.4, p.y - 3, 1, 3, steel5);
        }
    };
    stones(false);
    // Heavy armour with golden edges; a stone lies in the breastplate.
    f.pair(coat, limb({{4.6, -10, 3.2}, {5.8, -4, 2.8}}));
    f.pair(plate, smooth({{1.8, -4}, {9, -4}, {10.4, 0.4}, {1.4, 0.4}}));
    f.part(coat, smooth({{-7, -15}, {7, -15}, {8.6, -7.4}, {0, -6}, {-8.6, -7.4}}));
    f.part(gold4, box(-7.4, -13.4, 7.4, -11));
    f.part(plate, smooth({{-9, -25}, {9, -25}, {10, -19}, {7, -13}, {0, -11.6}, {-7, -13}, {-10, -19}}));
    f.part(gold4, polygon({{0, -23}, {4.6, -18.6}, {0, -13.6}, {-4.6, -18.6}}));
    f.part(bright(stone), polygon({{0, -21.4}, {2.8, -18.6}, {0, -15.4}, {-2.8, -18.6}}));
    for (int s = -1; s <= 1; s += 2) {
        const Point rest{s * 14.0, -11}, up{s * 14.0, -28}, out{s < 0 ? -21.0 : -3.0, s < 0 ? -22.0 : -17.0};
        const Point paw = mix(mix(rest, up, f.back), out, shoot);
        f.part(coat, limb({{s * 11.0, -21, 3},
                           {mix(s * 15.0, paw.x * 0.6, shoot), mix(-17, -19, shoot), 2.8},
                           {paw.x, paw.y, 2.6}}));
        f.part(plate, ellipse(paw.x, paw.y, 3.8, 3.6));
        f.part(inside(flat(gold4)), box(paw.x - 4, paw.y - 3.6, paw.x + 4, paw.y - 2.4));
        f.part(gold4, ellipse(s * 12.0, -22, 6, 5));
        f.part(plate, ellipse(s * 12.0, -23.2, 5.6, 4.4));
    }
    const Colour hair = earth3;
    f.part(gold4, smooth({{x - 6.6, -24}, {x, -26.6}, {x + 6.6, -24}, {x + 5, -21.6}, {x - 5, -21.6}}));
    face(f, x, -29, {skin3, night1});
    f.part(hair, smooth({{x - 7, -27},
                         {x - 7.4, -34},
                         {x - 3.6, -39},
                         {x + 4, -38.6},
                         {x + 7.4, -34},
                         {x + 7, -27},
                         {x + 5, -32},
                         {x + 2, -33},
                         {x - 1, -31},
                         {x - 5, -32.4}}));
    f.part(inside(flat(lighter(hair, 1))), limb({{x - 4, -35.6, 0.8}, {x, -37, 0.7}}));
    f.bar(x - 1, -26, 2, 1, lighter(skin3, -1));
    stones(true);
}

void guardia(Foe& f) {
    const double x = f.look() * 1.2, pulse = f.wave(1), fall = f.hit;
    const Colour stone = f.a, trim = f.b;
    const bool sword = f.word != "throw" || f.hit == 0;  // after a throw the sword is a sprite of its own
    f.pair(stone, polygon({{2, -15}, {12, -16}, {13, -5}, {2.6, -5}}));
    f.pair(stone, polygon({{1.6, -6}, {14, -6.4}, {17, 0.6}, {1, 0.6}}));
    f.part(trim, polygon({{-12, -19}, {12, -19}, {8, -12}, {0, -6}, {-8, -12}}));
    if (!f.plain()) f.pair(f.zx() ? trim : stone, polygon({{12, -46}, {20, -44}, {25, -58}, {18, -53}}));
    f.part(stone, smooth({{-15, -47}, {15, -47}, {18, -38}, {13, -25}, {9, -17}, {-9, -17}, {-13, -25}, {-18, -38}}));
    f.part(inside(flat(lighter(stone, -1))), limb({{-13, -29, 0.6}, {-6, -25, 0.6}, {6, -25, 0.6}, {13, -29, 0.6}}) +
                                                 limb({{0, -25, 0.6}, {0, -18, 0.6}}));
    f.part(inside(flat(lighter(trim, f.ex() ? 0 : 1))), limb({{-14, -41, 0.6}, {-10, -37, 0.6}, {-8, -37, 0.6}}) +
                                                            limb({{14, -41, 0.6}, {10, -37, 0.6}, {8, -37, 0.6}}));
    f.part(gold3, ellipse(0, -35, 7.4, 7.4));
    f.part(bright(f.ex() ? steel4 : teal4), ellipse(0, -35, 5, 5));
    f.part(inside(flat(steel5)), ellipse(-1.6, -36.6, 1.4 + pulse * 0.5, 1.4 + pulse * 0.5));
    // The head, with a golden crest.
    f.part(stone,
           polygon({{x - 6.4, -46}, {x - 7.6, -54}, {x - 4, -58}, {x + 4, -58}, {x + 7.6, -54}, {x + 6.4, -46}}));
    f.part(gold4, polygon({{x - 2.4, -56}, {x + 2.4, -56}, {x + 1, -65}, {x - 0.4, -66}}));
    if (f.zx())
        f.part(trim, polygon({{x - 7, -55}, {x - 4, -57.6}, {x - 10, -67}}) +
                         polygon({{x + 7, -55}, {x + 4, -57.6}, {x + 10, -67}}));
    f.bar(x - 5, -53, 10, 4, night1);
    f.bar(x - 4, -52, 2, 2, f.plain() ? teal5 : f.eye);
    f.bar(x + 2, -52, 2, 2, f.plain() ? teal5 : f.eye);
    f.feel({x - 4, x + 2, -52, 2, 2, night1, f.plain() ? teal5 : f.eye});
    f.bar(x - 2, -48, 4, 1, lighter(stone, -2));
    // The arm with the shield.
    f.part(stone, ellipse(20, -43, 6.4, 6));
    f.part(stone, limb({{20, -38, 4.2}, {22, -29, 4}}));
    const double sx = 22.5;
    const Shape plate = polygon({{sx - 9, -37}, {sx, -41}, {sx + 9, -37}, {sx + 9, -18}, {sx, -8}, {sx - 9, -18}});
    f.part(trim, plate);
    f.part(stone, plate.scaled(0.78, 0.8, {sx, -25}));
    f.part(gold4, polygon({{sx, -34}, {sx + 4, -25}, {sx, -16}, {sx - 4, -25}}));
    f.part(inside(flat(gold5)), polygon({{sx, -32}, {sx, -25}, {sx - 3, -25}}));
    // The arm with the sword: it hangs, rises and strikes once.
    const Point rest{-22, -20}, high{-17, -58}, low{-26, -22};
    const Point paw = mix(mix(rest, high, f.back), low, fall);
    if (sword) {
        const double angle = mix(mix(268, 80, f.back), 196, fall), a = -angle * pi / 180, c = maths::cos(a),
                     s = maths::sin(a);
        const auto at = [&](double u, double v) { return Point{paw.x + u * c - v * s, paw.y + u * s + v * c}; };
        f.part(f.zx() ? Paint(bright(teal4)) : Paint(steel5),
               polygon({at(4, -3), at(18, -3.4), at(24, 0), at(18, 3), at(4, 3)}));
        f.part(inside(flat(f.zx() ? teal5 : steel3)),
               limb({{at(5, 0).x, at(5, 0).y, 0.5}, {at(19, 0).x, at(19, 0).y, 0.5}}));
        f.part(gold3, polygon({at(2, -6), at(5, -6), at(5, 6), at(2, 6)}));
    }
    f.part(stone, limb({{-20, -40, 4.6}, {mix(-24, paw.x - 2, 0.4), mix(-30, paw.y, 0.45), 4.2}, {paw.x, paw.y, 3.8}}));
    f.part(trim, limb({{mix(-20, paw.x, 0.82), mix(-40, paw.y, 0.82), 4.2}, {paw.x, paw.y, 4.2}}));
    f.part(stone, ellipse(-20, -43, 6.6, 6.2));
    if (fall > 0.6 && sword) f.part(bright(f.zx() ? teal5 : steel5), crescent({-16, -30}, 37, 8, 172, 268));
}

void chaos(Foe& f) {
    const double x = f.look() * 1.2, flap = f.wave(1.6), wide = 1 - 0.55 * f.back + 0.14 * f.hit;
    const Colour body = f.a, skin = f.b;
    for (int s = -1; s <= 1; s += 2) {  // wide wings
        const auto at = [&](double px, double py) {
            return Point{s * (8 + (px - 8) * wide), py - flap * (px / 40) - (py < -40 ? 4 * f.hit : 0)};
        };
        f.part(skin, polygon({at(8, -42), at(17, -50), at(28, -61), at(42, -60), at(40, -50), at(45, -41), at(38, -41),
                              at(37, -31), at(30, -34), at(26, -24), at(20, -29), at(10, -26)}));
        const Paint rib = inside(flat(lighter(skin, 1)));
        f.part(rib, limb({{at(14, -45).x, at(14, -45).y, 0.6}, {at(28, -59).x, at(28, -59).y, 0.6}}));
        f.part(rib, limb({{at(15, -43).x, at(15, -43).y, 0.5}, {at(41, -43).x, at(41, -43).y, 0.5}}));
        f.part(rib, limb({{at(15, -41).x, at(15, -41).y, 0.5}, {at(36, -33).x, at(36, -33).y, 0.5}}));
        f.part(rib, limb({{at(14, -39).x, at(14, -39).y, 0.5}, {at(26, -26).x, at(26, -26).y, 0.5}}));
        f.part(steel5, polygon({at(27, -60), at(30, -62), at(27, -68)}));
    }
    // The body ends in hooked roots.
    f.part(body, smooth({{-4, -18}, {-12, -8}, {-24, -1}, {-13, -3}, {-5, -9}}) +
                     smooth({{4, -18}, {12, -8}, {24, -1}, {13, -3}, {5, -9}}));
    f.part(body,
           smooth({{-13, -46}, {13, -46}, {15, -36}, {9, -22}, {6, -10}, {0, 1}, {-6, -10}, {-9, -22}, {-15, -36}}));
    f.part(inside(flat(lighter(body))), limb({{-11, -42, 0.7}, {-5, -26, 0.7}, {0, -19, 0.7}}) +
                                            limb({{11, -42, 0.7}, {5, -26, 0.7}, {0, -19, 0.7}}));
    if (f.zx())  // veins
        f.part(inside(flat(f.eye)), limb({{-9, -33, 0.5}, {-7, -26, 0.5}, {-3, -20, 0.5}, {-2, -12, 0.5}}) +
                                        limb({{9, -33, 0.5}, {7, -26, 0.5}, {3, -20, 0.5}}));
    // The eye in the chest.
    f.part(flat(night1), ellipse(0, -34, 8, 9));
    f.part(bright(f.ex() ? violet3 : violet4), ellipse(0, -34, 5.6, 7));
    f.part(inside(flat(f.zx() ? steel5 : violet5)), ellipse(-1.4, -36, 2.6, 3.2));
    f.part(inside(flat(night1)), ellipse(x * 0.8 + f.wave(1.2), -34, 1.3, 5));
    for (int s = -1; s <= 1; s += 2) {  // arms with claws of bone
        const Point rest{s * 20.0, -15}, folded{s * 8.0, -24}, open{s * 31.0, -34};
        const Point paw = mix(mix(rest, folded, f.back), open, f.hit);
        f.part(body, limb({{s * 13.0, -43, 5.4},
                           {mix(s * 21.0, paw.x, 0.3), mix(-33, paw.y, 0.2), 4.4},
                           {paw.x, paw.y - 3, 3.2}}));
        if (!f.plain()) f.part(f.zx() ? skin : body, polygon({{s * 11.0, -47}, {s * 17.0, -46}, {s * 19.0, -57}}));
        for (int i = -1; i <= 1; ++i)
            f.part(steel5, limb({{paw.x + i * 2.6, paw.y, 1.4}, {paw.x + i * 3.8 + s, paw.y + 7, 0.7}}));
    }
    // The skull, with horns.
    const double y = -52;
    for (int s = -1; s <= 1; s += 2)
        f.part(skin, smooth({{x + s * 3.0, y - 4},
                             {x + s * 10.0, y - 6},
                             {x + s * 17.0, y - 13},
                             {x + s * 15.0, y - 4},
                             {x + s * 8.0, y + 0.6}}));
    if (f.zx())
        f.part(skin, polygon({{x - 4, y - 5},
                              {x - 6, y - 16},
                              {x - 1, y - 9},
                              {x, y - 19},
                              {x + 1, y - 9},
                              {x + 6, y - 16},
                              {x + 4, y - 5}}));
    if (f.ex()) f.part(skin, polygon({{x - 2, y - 5}, {x, y - 15}, {x + 2, y - 5}}));
    f.part(f.zx() ? night3 : steel4, smooth({{x - 6, y - 3},
                                             {x, y - 7},
                                             {x + 6, y - 3},
                                             {x + 5, y + 4},
                                             {x + 2, y + 10},
                                             {x - 2, y + 10},
                                             {x - 5, y + 4}}));
    f.bar(x - 5, y - 1, 4, 3, night1);
    f.bar(x + 1, y - 1, 4, 3, night1);
    f.bar(x - 4, y, 2, 1, violet5);
    f.bar(x + 2, y, 2, 1, violet5);
    f.feel({x - 4, x + 2, y, 2, 1, night1, violet5});
    f.bar(x - 1, y + 3, 2, 1, night1);
    f.bar(x - 3, y + 6, 6, 1, night1);
    for (int i = 0; i < 3; ++i) f.bar(x - 2 + i * 2, y + 6, 1, 2, steel5);
}

void necromia(Foe& f) {
    const double x = f.look(), call = f.hit, sway = f.wave(1);
    const Colour gown = f.a, trim = f.b, bone = f.zx() ? steel4 : steel5;
    const auto skulls = [&](bool front) {  // burning skulls that circle Necromia; `front`: those in front of her
        const int n = f.plain() ? 3 : f.ex() ? 4 : 6;
        for (int i = 0; i < n; ++i) {
            const double a = 2 * pi * (f.t / n + double(i) / n) + 0.4, deep = maths::sin(a);
            if ((deep > 0) != front) continue;
            const double px = (20 + 5 * call) * maths::cos(a) - 4 * call, py = -31 + 6 * deep - 10 * f.back;
            f.part(bright(green4), flame(px, py + 1, 6, 11, f.wave(1.5, i * 0.3)));
            f.part(steel5,
                   smooth({{px - 3, py - 1}, {px, py - 4}, {px + 3, py - 1}, {px + 1.8, py + 3}, {px - 1.8, py + 3}}));
            f.bar(px - 2, py - 1, 1, 2, night1);
            f.bar(px + 1, py - 1, 1, 2, night1);
        }
    };
    skulls(false);
    // The scythe.
    const Point grip = mix(mix(Point{16.5, -29}, Point{16, -38}, f.back), Point{-13, -27}, call);
    const double lean = mix(mix(2, 24, f.back), -62, call) * pi / 180, c = maths::cos(lean), s = maths::sin(lean);
    const auto up = [&](double h, double w) { return Point{grip.x + s * h + c * w, grip.y - c * h + s * w}; };
    f.part(earth3, limb({{up(-26, 0).x, up(-26, 0).y, 1.1}, {up(29, 0).x, up(29, 0).y, 1.1}}));
    f.part(f.zx() ? Paint(bright(green4)) : Paint(steel5),
           smooth({up(31, 2), up(33, -6), up(29, -15), up(21, -21), up(25, -13), up(26, -5), up(26, 1)}));
    f.part(gold3, ellipse(up(28, 0).x, up(28, 0).y, 2, 2));
    f.part(trim, smooth({{-7, -40},
                         {7, -40},
                         {13, -24},
                         {17 + sway, -2},
                         {10, -4},
                         {0, 0},
                         {-10, -4},
                         {-17 + sway, -2},
                         {-13, -24}}));
    f.part(gown, smooth({{-8, -39},
                         {8, -39},
                         {9, -28},
                         {13 + sway, -1},
                         {7, 0.4},
                         {3, -3},
                         {0, 0.6},
                         {-3, -3},
                         {-7, 0.4},
                         {-13 + sway, -1},
                         {-9, -28}}));
    f.part(trim, polygon({{-3, -24}, {3, -24}, {5, -2}, {0, 1}, {-5, -2}}));
    f.part(inside(flat(lighter(trim))), limb({{-1, -22, 0.6}, {-2, -4, 0.6}}));
    for (int i = 0; i < 4; ++i) {  // ribs
        const double w = 6.4 - i * 0.9, y = -36.0 + i * 3.2;
        f.part(flat(bone),
               polygon({{-w, y - 0.8}, {0, y}, {w, y - 0.8}, {w - 0.6, y + 0.8}, {0, y + 1.5}, {-w + 0.6, y + 0.8}}));
    }
    f.bar(-0.5, -37, 1, 13, lighter(bone, -1));
    // Hair, skull and crown.
    f.part(f.ex() ? night3 : gown, smooth({{x - 8, -44},
                                           {x - 7, -52},
                                           {x, -55},
                                           {x + 7, -52},
                                           {x + 8, -44},
                                           {x + 9, -33},
                                           {x + 4, -38},
                                           {x - 4, -38},
                                           {x - 9, -33}}));
    f.part(bone, smooth({{x - 6, -47},
                         {x - 5, -52},
                         {x + 5, -52},
                         {x + 6, -47},
                         {x + 3.4, -42},
                         {x + 2.4, -39.4},
                         {x - 2.4, -39.4},
                         {x - 3.4, -42}}));
    f.bar(x - 5, -48, 4, 3, night1);
    f.bar(x + 1, -48, 4, 3, night1);
    f.bar(x - 4, -47, 2, 1, f.zx() ? green5 : green4);
    f.bar(x + 2, -47, 2, 1, f.zx() ? green5 : green4);
    f.feel({x - 4, x + 2, -47, 2, 1, night1, f.zx() ? green5 : green4});
    f.bar(x - 1, -44, 2, 1, night1);
    f.bar(x - 2, -41, 1, 2, night3);
    f.bar(x, -41, 1, 2, night3);
    f.bar(x + 2, -41, 1, 2, night3);
    const double tall = f.plain() ? 0 : f.ex() ? 3 : 5;
    f.part(f.zx() ? green4 : gold4, polygon({{x - 6.4, -51},
                                             {x - 8, -59 - tall},
                                             {x - 4, -55.6},
                                             {x - 3, -61 - tall},
                                             {x, -56},
                                             {x + 3, -61 - tall},
                                             {x + 4, -55.6},
                                             {x + 8, -59 - tall},
                                             {x + 6.4, -51}}));
    f.bar(x - 1, -54, 2, 2, f.zx() ? steel5 : red3);
    f.part(gown, limb({{8, -36, 3}, {mix(12, 2, call), -31, 2.8}}));
    f.part(bone, limb({{mix(12, 2, call), -30, 1.3}, {grip.x, grip.y, 1.4}}));
    const Point free = mix(Point{-13, -22}, Point{-16, -40}, std::max(f.back, call));
    f.part(gown, limb({{-8, -36, 3}, {-12, -31, 2.8}}));
    f.part(bone, limb({{-12, -30, 1.3}, {free.x, free.y, 1.3}}));
    for (int i = -1; i <= 1; ++i)
        f.part(bone, limb({{free.x, free.y, 0.8}, {free.x - 1.5 + i * 2.2, free.y + (free.y < -30 ? -4 : 4), 0.6}}));
    skulls(true);
}
}
