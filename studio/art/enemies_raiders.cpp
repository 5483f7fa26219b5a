// Bandits, vessels (war machines), the dummy, the lumiknight, ravagers and the corruptoid.
#include "enemies.h"
#include "runtime/maths.h"

namespace foes {
// They stand with bent knees, ready to run: wide trousers, wrapped shins, boots with a tip.
static void ready_to_run(Foe& f, Colour trousers, Colour wraps, Colour boots, double wide) {
    for (const int side : {1, -1}) {
        const double knee = side * (6.4 + wide), foot = side * (5.4 + 1.5 * wide);
        f.part(wraps, limb({{knee, -7, 2}, {foot, -2.6, 1.7}}));
        f.bar(foot - 2, -4, 4, 1, lighter(wraps, -2));
        f.part(boots, smooth({{foot - side * 2.2, -2.6},
                              {foot + side * 2.2, -2.6},
                              {foot + side * 5.2, -0.6},
                              {foot + side * 4.6, 0.5},
                              {foot - side * 2.4, 0.5}}));
        f.part(side > 0 ? lighter(trousers, -1) : trousers, smooth({{side * 0.4, -13.5},
                                                                    {side * 6.4, -13.5},
                                                                    {knee + side * 3, -8},
                                                                    {knee + side * 1.6, -5},
                                                                    {knee - side * 2.4, -5},
                                                                    {side * 1.4, -9}}));
    }
}

void bandit_p(Foe& f) {
    const double x = f.look(), spin = f.wave(14), lunge = f.hit, blows = f.wave(1.5);
    const Colour coat = f.a, sash = f.b, steel = steel5;
    for (const double low : {0.0, 4.5})  // the ends of the scarf
        f.part(lighter(sash, -1), limb({{4, -21, 1.8},
                                        {11, -20 + low * 0.6 - blows * 0.5, 1.9},
                                        {15 + 2 * lunge, -17 + low + blows, 1.6},
                                        {19 + 3 * lunge, -17.5 + low - blows, 0.8}}));
    ready_to_run(f, lighter(coat, f.zx() ? 1 : -1), skin4, earth2, 2 * lunge);
    f.part(coat, smooth({{-6.6, -22}, {6.6, -22}, {5.4, -16}, {6, -11}, {-6, -11}, {-5.4, -16}}));
    f.part(inside(flat(lighter(coat, -1))), polygon({{-3, -22}, {3, -22}, {0, -15}}));
    f.part(sash, smooth({{-6, -14.6}, {6, -14.6}, {6.4, -11.6}, {-6.4, -11.6}}) +
                     polygon({{-4, -12}, {-1.4, -12}, {-2.4, -6.5}, {-5.6, -7}}));
    f.part(inside(flat(gold4)), box(-4, -14.4, -1.4, -11.8));
    // Hood, mask and eyes.
    if (!f.plain()) f.pair(coat, polygon({{2.4, -30}, {6, -28}, {9.5, -38}}));
    if (f.zx()) f.part(sash, polygon({{-3, -31}, {3, -31}, {0, -41}}));
    f.part(coat,
           smooth({{x - 7, -25}, {x - 6, -31}, {x, -34}, {x + 6, -31}, {x + 7, -25}, {x + 4, -20.5}, {x - 4, -20.5}}));
    f.part(inside(flat(skin2)), box(x - 5, -28, x + 5, -25));
    f.part(sash, smooth({{x - 5.8, -25.4}, {x + 5.8, -25.4}, {x + 4, -21}, {x, -19.6}, {x - 4, -21}}));
    f.bar(x - 4, -28, 3, 2, steel5);
    f.bar(x + 2, -28, 3, 2, steel5);
    f.bar(x - 3, -28, 1, 2, f.plain() ? night1 : red3);
    f.bar(x + 2, -28, 1, 2, f.plain() ? night1 : red3);
    f.bar(x - 5, -29, 4, 1, lighter(coat, -2));
    f.bar(x + 2, -29, 4, 1, lighter(coat, -2));
    f.feel({x - 4, x + 2, -28, 3, 2, skin2, night1});
    if (f.word == "speed")
        for (int i = 0; i < 5; ++i)
            f.part(flat(steel5), polygon({{14.0 + 3 * (i % 3), -32.0 + 6 * i},
                                          {28.0 + 3 * (i % 2), -32.0 + 6 * i},
                                          {28.0 + 3 * (i % 2), -30.9 + 6 * i},
                                          {14.0 + 3 * (i % 3), -30.9 + 6 * i}}));
    // The daggers: both are raised, then thrust to the left.
    for (int s = -1; s <= 1; s += 2) {
        const Point up{s * 12.5, -23.0 + (f.back > 0 ? -3 * f.back : 0)}, out{-17.0 + s * 1.5, -17.0 - s * 4};
        const Point hand = mix(up, out, lunge), shoulder{s * 7.5, -19},
                    elbow = mix(Point{s * 12.5, -16}, Point{-10.0 + 4 * s, -16}, lunge);
        if (f.zx()) blade(f, {hand.x + s * 1.0, hand.y + 6}, mix(s < 0 ? 215 : -35, 190, lunge), 12, 1.5, steel, sash);
        blade(f, hand, mix(90 - s * 8 + spin * s, 180, lunge), f.plain() ? 13 : 15, 1.7, steel, gold3);
        f.part(coat, limb({{shoulder.x, shoulder.y, 2.7}, {elbow.x, elbow.y, 2.2}, {hand.x, hand.y, 1.8}}));
        f.part(skin2, ellipse(hand.x, hand.y, 2, 2));
    }
}

void bandit_y(Foe& f) {
    const double x = f.look(), shift = f.wave(0.7), kneel = 4 * f.hit;
    const Colour coat = f.a, cloth = f.b;
    const auto rocket = [&](double px, double py, double angle, double size) {
        const double a = angle * pi / 180, c = maths::cos(a), s = maths::sin(a);
        const auto at = [&](double u, double v) {
            return Point{px + (u * c - v * s) * size, py + (u * s + v * c) * size};
        };
        f.part(cloth, polygon({at(-3, 5), at(-7, 10), at(-3, 9), at(3, 9), at(7, 10), at(3, 5)}));
        f.part(steel5, polygon({at(-3.2, -6), at(3.2, -6), at(3.2, 8), at(-3.2, 8)}));
        f.part(red4, smooth({at(-3.2, -6), at(-2, -10), at(0, -13), at(2, -10), at(3.2, -6)}));
        f.part(inside(flat(red3)), polygon({at(-3.2, 1), at(3.2, 1), at(3.2, 3), at(-3.2, 3)}));
    };
    const bool fired = f.hit > 0.6;
    if (!fired) {
        rocket(mix(10, 4, f.hit), mix(-25, -27, f.hit) + shift, mix(35, -70, f.hit), 1);
        if (!f.plain()) rocket(-10, -25 + shift, -35, 1);
        if (f.zx()) rocket(0, -33 + shift, 0, 1);
    }
    ready_to_run(f, earth3, cloth, earth2, 0.6 * kneel);
    f.shift(0, 0.6 * kneel);
    f.part(coat, smooth({{-7.4, -22}, {7.4, -22}, {6.4, -16}, {7.4, -10.6}, {-7.4, -10.6}, {-6.4, -16}}));
    f.part(earth3, polygon({{-7.4, -20}, {-4.5, -22}, {7, -13}, {5, -11}}));
    for (int i = 0; i < 4; ++i) f.bar(-4 + i * 2.6, -19 + i * 2.2, 1, 2, gold5);
    f.part(earth2, box(-7.6, -13, 7.6, -10.8));
    f.bar(-1, -13, 3, 2, gold4);
    f.part(cloth, smooth({{-6.5, -22.5}, {0, -24}, {6.5, -22.5}, {7, -19}, {0, -17}, {-7, -19}}));  // a scarf
    f.part(skin3, smooth({{x - 6, -26}, {x - 5, -31}, {x + 5, -31}, {x + 6, -26}, {x + 3, -21}, {x - 3, -21}}));
    f.part(cloth, smooth({{x - 6.4, -26}, {x + 6.4, -26}, {x + 4, -20.6}, {x, -19}, {x - 4, -20.6}}));
    f.part(coat, smooth({{x - 7, -29}, {x - 5.5, -34}, {x, -36}, {x + 5.5, -34}, {x + 7, -29}}));
    f.part(lighter(coat, -1), box(x - 7.4, -31.6, x + 7.4, -29.8));
    if (!f.plain()) f.pair(cloth, polygon({{2, -34}, {6, -32}, {10, -41}}));
    f.bar(x - 5, -29, 3, 2, steel5);
    f.bar(x + 2, -29, 3, 2, steel5);
    f.bar(x - 4, -29, 1, 2, f.plain() ? night1 : red3);
    f.bar(x + 3, -29, 1, 2, f.plain() ? night1 : red3);
    f.feel({x - 5, x + 2, -29, 3, 2, skin3, night1});
    const Point left = mix(Point{-11, -12}, Point{-11, -24}, std::max(f.hit, f.ex() ? 0.8 : 0.0)),
                right = mix(Point{9, -24}, Point{8, -25}, f.hit);
    f.part(coat, limb({{-7.5, -19, 2.7}, {-11, -16, 2.3}, {left.x, left.y, 1.9}}));
    f.part(coat, limb({{7.5, -19, 2.7}, {11.5, -18, 2.3}, {right.x, right.y, 1.9}}));
    f.part(skin3, ellipse(left.x, left.y, 2, 2) + ellipse(right.x, right.y, 2, 2));
    if (fired) {  // the rocket has left its tube
        f.part(steel3, limb({{9, -27, 3}, {-9, -28, 3}}));
        f.part(inside(flat(night1)), ellipse(-10.6, -28, 1.4, 2.2));
        f.part(gold4, star(-16, -28, 7 * f.hit, 3, 7, 12));
        f.part(flat(steel5), star(-16, -28, 3.6 * f.hit, 2, 7, 12));
    }
}

void vessel_w(Foe& f) {
    const double kick = 4 * f.hit, sweep = f.wave(2), x = f.look();
    const Colour shell = f.a, trim = f.b;
    f.pair(shell, polygon({{2.4, -11}, {9, -12}, {10, -4}, {3, -4}}));
    f.pair(trim, polygon({{2, -5}, {10, -5.4}, {12, 0.4}, {1.4, 0.4}}));
    for (int s = -1; s <= 1; s += 2)
        f.part(trim, polygon({{s * 8.0, -26},
                              {s * 11.0, -29},
                              {s * (f.plain() ? 15.0 : 17.0), f.plain() ? -36.0 : -39.0},
                              {s * 16.0, -25}}));  // fins
    if (f.zx()) f.part(trim, polygon({{-2, -34}, {2, -34}, {0, -46}}));
    f.part(night4, box(-5, -13, 5, -9));
    f.part(shell, smooth({{-11, -28}, {11, -28}, {12, -20}, {7, -11}, {-7, -11}, {-12, -20}}));
    f.part(trim, polygon({{-6, -26}, {6, -26}, {3.4, -20}, {-3.4, -20}}));
    f.part(inside(flat(lighter(trim, 2))), box(-2, -25, 2, -23.4));
    f.part(inside(flat(lighter(shell, -2))), box(-9, -16.6, 9, -15.8));
    // The arm at the right, and the cannon at the left.
    f.part(shell, ellipse(13.5, -24, 4.8, 5));
    f.part(night4, limb({{14.5, -20, 2}, {15, -15, 2}}));
    f.part(shell, polygon({{11.6, -16}, {18.4, -16}, {18, -8}, {12.4, -8}}));
    f.part(trim, polygon({{12.4, -9}, {18, -9}, {17, -5.4}, {13.4, -5.4}}));
    if (f.side || f.hit > 0) {  // the cannon is level, ready to fire
        f.part(trim, limb({{-12 + kick, -21, 4.6}, {-22 + kick, -21, 4.2}}));
        f.part(shell, polygon({{-23 + kick, -26}, {-19 + kick, -26}, {-19 + kick, -16}, {-23 + kick, -16}}));
        f.part(flat(night1), ellipse(-23.5 + kick, -21, 1.2, 2.8));
        f.part(inside(flat(lighter(trim, 2))), box(-18 + kick, -23.6, -10 + kick, -22.6));
        if (f.hit > 0.6 && f.word == "shot") {
            f.part(bright(blue5), star(-28, -21, 11, 5, 8, 20 * f.hit));
            f.part(flat(steel5), star(-28, -21, 6, 3, 8, 0));
        }
    } else {
        f.part(trim, polygon({{-10, -20}, {-18, -19}, {-19.4, -6}, {-11, -6}}));
        f.part(shell, polygon({{-10, -8}, {-20, -8}, {-20, -4}, {-10, -4}}));
        f.part(inside(flat(night1)), box(-18, -5.6, -12, -3));
        f.part(inside(flat(lighter(trim))), box(-17.6, -17, -16, -10));
    }
    f.part(shell, ellipse(-13 + kick * 0.5, -24, 5.2, 5.2));
    f.part(shell, smooth({{x - 5.6, -27}, {x - 6, -33}, {x - 3, -37}, {x + 3, -37}, {x + 6, -33}, {x + 5.6, -27}}));
    if (!f.plain()) f.part(trim, polygon({{x - 1.2, -36}, {x + 1.2, -36}, {x, -43}}));
    f.bar(x - 5, -33, 10, 3, night1);
    if (f.mood == Foe::calm) f.bar(x - 1.5 + sweep, -32, 3, 1, f.plain() ? teal5 : f.eye);
    f.feel({x - 4, x + 1, -32, 3, 1, night1, f.plain() ? teal5 : f.eye});
    f.bar(x - 3, -29, 6, 1, lighter(shell, -2));
}

void vessel_t(Foe& f) {
    const double x = f.look(), slide = f.wave(0.8), ram = f.hit;
    const Colour shell = f.a, trim = f.b;
    const bool sword = f.word == "sword", shields = f.word != "bare" && !sword;
    f.pair(trim, polygon({{2.4, -11}, {8.4, -12}, {9.6, -4}, {3, -4}}));
    f.pair(shell, polygon({{2, -5}, {10, -5.4}, {12, 0.4}, {1.4, 0.4}}));
    for (int s = -1; s <= 1; s += 2) {
        if (f.plain())
            f.part(steel4, polygon({{s * 7.0, -27}, {s * 9.6, -28}, {s * 14.0, -36}, {s * 11.0, -35}}));
        else
            f.part(steel5, polygon({{s * 6.0, -27}, {s * 9.0, -27}, {s * 19.0, -44}, {s * 15.0, -41}}));
    }
    f.part(night4, box(-5, -13, 5, -9));
    f.part(shell, smooth({{-10, -28}, {10, -28}, {11, -20}, {6, -11}, {-6, -11}, {-11, -20}}));
    f.part(trim, polygon({{-5, -27}, {5, -27}, {0, -17}}));
    f.part(inside(flat(steel5)), ellipse(0, -24, 1.8, 1.8));
    if (f.zx())
        f.part(trim,
               polygon({{x - 5, -35}, {x - 9, -44}, {x - 3, -38}, {x, -47}, {x + 3, -38}, {x + 9, -44}, {x + 5, -35}}));
    f.part(shell, smooth({{x - 5.6, -27}, {x - 6, -33}, {x - 3, -37}, {x + 3, -37}, {x + 6, -33}, {x + 5.6, -27}}));
    f.part(trim, polygon({{x - 1.5, -38}, {x + 1.5, -38}, {x + 1, -33}, {x - 1, -33}}));
    f.bar(x - 5, -33, 10, 2, night1);
    f.bar(x - 4, -33, 3, 2, f.plain() ? red4 : f.eye);
    f.bar(x + 1, -33, 3, 2, f.plain() ? red4 : f.eye);
    f.feel({x - 4, x + 1, -33, 3, 2, night1, f.plain() ? red4 : f.eye});
    for (int s = -1; s <= 1; s += 2) {
        f.part(trim, ellipse(s * 12.5, -24, 5, 4.8));
        Point hand = mix(Point{s * 14.0, -14 + slide * s}, Point{-17.0 + 5 * s, -15.0 + s}, ram);
        if (sword)
            hand =
                mix(mix(Point{s * 14.0, -14}, Point{s * 13.0, -34}, f.back), Point{-13.0 + s * 4, -17.0 + s * 3}, ram);
        f.part(night4, limb({{s * 12.5, -22, 2}, {hand.x, hand.y, 2}}));
        if (sword) {
            blade(f, hand, mix(mix(s < 0 ? 235 : -55, 90 - 20 * s, f.back), 180 + 28 * s, ram), 24, 1.8, bright(teal4),
                  trim);
            f.part(trim, ellipse(hand.x, hand.y, 2.8, 2.8));
        } else if (shields) {
            const double sx = hand.x + s * 1.0 * (1 - ram), sy = hand.y;
            const Shape plate = smooth({{sx - 5, sy - 10},
                                        {sx, sy - 12},
                                        {sx + 5, sy - 10},
                                        {sx + 5.6, sy + 2},
                                        {sx + 3, sy + 10},
                                        {sx, sy + 12},
                                        {sx - 3, sy + 10},
                                        {sx - 5.6, sy + 2}});
            f.part(trim, plate);
            f.part(shell, plate.scaled(0.66, 0.72, {sx, sy}));
            f.part(inside(flat(steel5)),
                   box(sx - 0.6, sy - 6, sx + 0.6, sy + 6) + box(sx - 2.4, sy - 1.6, sx + 2.4, sy - 0.4));
        } else
            f.part(trim, ellipse(hand.x, hand.y, 3, 3.2));
    }
}

void dummy(Foe& f) {
    const double tilt = f.wave(1.4), x = f.look(), open = f.hit;
    const Colour drum = f.a, trim = f.b;
    f.part(steel3, polygon({{-2, -9}, {2, -9}, {2, -2}, {-2, -2}}));
    f.part(steel4, smooth({{-9, 0.4}, {-7, -3}, {0, -4.4}, {7, -3}, {9, 0.4}}));
    for (int s = -1; s <= 1; s += 2) {  // the arms: mittens on rods; EX and ZX hold swords
        const double wag = f.wave(1.5, 0.25 * s) + 4 * open;
        f.part(steel4, limb({{s * 9.0, -20, 1.4}, {s * 15.0, -19 - wag, 1.4}}));
        if (f.plain())
            f.part(trim, ellipse(s * 18.0, -20 - wag, 4, 3.6));
        else {
            f.part(trim, ellipse(s * 17.0, -20 - wag, 3.4, 3.4));
            f.part(f.zx() ? steel5 : gold4,
                   polygon({{s * 15.0, -22 - wag}, {s * 20.0, -22 - wag}, {s * 19.5, -34 - wag}}));
        }
    }
    f.part(drum, smooth({{-9.6, -26}, {9.6, -26}, {11, -18}, {8, -10}, {3, -6.4}, {-3, -6.4}, {-8, -10}, {-11, -18}}));
    f.part(trim, box(-10.6, -27.4, 10.6, -25));
    if (f.rear) {
        f.part(steel4, box(-5, -22, 5, -12));
        for (int i = 0; i < 3; ++i) f.part(inside(flat(night2)), box(-3.6, -20.4 + 3 * i, 3.6, -19 + 3 * i));
    } else
        for (int i = 0; i < 4; ++i) {
            const double r = 6.6 - 1.75 * i;
            f.part(i ? inside(flat(i % 2 ? red3 : steel5)) : flat(steel5), ellipse(x, -17, f.side ? r * 0.8 : r, r));
        }
    if (open > 0) {
        f.part(flat(night1), ellipse(x * 0.6, -17, 5.4 * open, 5.4 * open));
        f.part(bright(gold4), box(-18 - 4 * open, -22, -12 - 4 * open, -16));
        f.part(bright(blue4), box(-11, -15, -6, -10));
    }
    f.part(steel3, box(-2, -30, 2, -27));
    const double hy = -30 + 0.5 * tilt;
    f.part(drum, polygon({{x - 8, hy + tilt * 0.4},
                          {x + 8, hy - tilt * 0.4},
                          {x + 8, hy - 10 - tilt * 0.4},
                          {x - 8, hy - 10 + tilt * 0.4}}));
    const Colour face = f.plain() ? teal5 : f.eye;
    if (f.rear) {
        f.part(steel3, box(x - 3, hy - 8, x + 3, hy - 3));
    } else {
        const double turn = f.side ? -1.6 : 0;
        f.part(flat(night2), box(x - 6 + turn, hy - 8, x + 6 + turn, hy - 2));
        f.bar(x - 4 + turn, hy - 7, 2, 3, face);
        f.bar(x + 2 + turn, hy - 7, 2, 3, face);
        f.bar(x - 2 + turn, hy - 3.4, 4, 1, face);
        f.feel({x - 4 + turn, x + 2 + turn, hy - 7, 2, 3, night2, face});
    }
    if (f.plain()) {
        f.part(steel4, limb({{x, hy - 10, 0.7}, {x, hy - 13, 0.7}}));
        f.part(red4, ellipse(x, hy - 14.6, 1.9, 1.9));
    } else
        f.part(gold4, polygon({{x - 7, hy - 9.6},
                               {x - 8, hy - 17},
                               {x - 3.4, hy - 12.6},
                               {x, hy - 18},
                               {x + 3.4, hy - 12.6},
                               {x + 8, hy - 17},
                               {x + 7, hy - 9.6}}));
}

void lumiknight(Foe& f) {
    const double x = f.look(), turn = f.wave(1.4), thrust = f.hit;
    const Colour mail = f.a, trim = f.b;
    // A halo behind the helmet, whose rays turn.
    const double halo = f.plain() ? 10.4 : 11.4;
    if (!f.plain())
        for (int i = 0; i < 7; ++i) {
            const double a = (180 + 30 * i + 8 * turn) * pi / 180;
            f.part(bright(trim), star(x + 13 * maths::cos(a), -32 + 13 * maths::sin(a), 3, 1.2, 4));
        }
    f.part(bright(trim), ellipse(x, -32, halo, halo) - ellipse(x, -32, halo - 2.2, halo - 2.2));
    f.part(f.zx() ? trim : red3, smooth({{x - 1, -37},  // the plume
                                         {x + 2, -44},
                                         {x + 8, -45.4},
                                         {x + 13, -41 + turn * 0.5},
                                         {x + 13, -34 + turn},
                                         {x + 9.6, -38.4},
                                         {x + 4, -37}}));
    f.pair(mail, limb({{3.6, -9, 2.9}, {4.6, -4, 2.5}}));
    f.pair(mail, smooth({{1.8, -3.4}, {6.6, -3.6}, {9, -0.2}, {1.8, -0.2}}));
    f.pair(trim, ellipse(4.6, -5.8, 2.3, 1.9));
    f.part(trim, polygon({{-5, -14}, {5, -14}, {8.6, -7.4}, {3.4, -9}, {0, -5.4}, {-3.4, -9}, {-8.6, -7.4}}));
    f.part(mail, smooth({{-8.4, -24}, {8.4, -24}, {7.4, -17}, {5.2, -12.4}, {-5.2, -12.4}, {-7.4, -17}}));
    f.part(bright(trim), star(0, -18, 4.6, 1.7, 4));
    f.pair(trim, ellipse(9.6, -21.4, 4.6, 4));
    f.pair(mail, ellipse(9.4, -22.8, 4.2, 3));
    // The helmet: a golden brow over a slit.
    f.part(mail, smooth({{x - 6.6, -26},
                         {x - 7, -33},
                         {x - 4, -38.4},
                         {x + 4, -38.4},
                         {x + 7, -33},
                         {x + 6.6, -26},
                         {x + 2.6, -22.6},
                         {x - 2.6, -22.6}}));
    f.part(trim, polygon({{x - 7.6, -38}, {x, -35.6}, {x + 7.6, -38}, {x + 7.4, -34}, {x, -32.6}, {x - 7.4, -34}}));
    f.part(flat(night1), box(x - 6.4, -33.4, x + 6.4, -29) + box(x - 1.5, -30, x + 1.5, -25));
    const Colour gleam = f.plain() ? teal4 : f.eye;
    f.bar(x - 5, -32, 3, 2, gleam);
    f.bar(x + 2, -32, 3, 2, gleam);
    f.feel({x - 5, x + 2, -32, 3, 2, night1, gleam});
    // The spear: upright, then leaning back, then thrust to the left.
    const Point hand = mix(Point{-12, -16}, Point{-18, -19}, thrust);
    const double angle = mix(mix(90, 128, f.back), 184, thrust) * pi / 180, c = maths::cos(angle),
                 s = -maths::sin(angle);
    const auto at = [&](double along, double across) {
        return Point{hand.x + along * c - across * s, hand.y + along * s + across * c};
    };
    f.part(gold3, limb({{at(-15, 0).x, at(-15, 0).y, 0.9}, {at(18, 0).x, at(18, 0).y, 0.9}}));
    f.part(bright(steel4), polygon({at(17, -1), at(18, -3.6), at(29, 0), at(18, 3.6), at(17, 1)}));
    if (thrust > 0.5) f.part(bright(gold5), crescent({hand.x - 4, -19}, 24, 5, 110, 250));
    f.part(mail, limb({{-9, -20, 2.4}, {(hand.x - 11) / 2, -16, 2.2}, {hand.x, hand.y, 2.2}}));
    // shield
    const Shape plate =
        smooth({{6, -21}, {11.5, -23}, {17, -21}, {17.4, -13}, {15, -7}, {11.5, -3.6}, {8, -7}, {5.6, -13}});
    f.part(trim, plate);
    f.part(mail, plate.scaled(0.74, 0.74, {11.5, -13.6}));
    f.part(bright(trim), star(11.5, -14, 4.6, 1.6, 4));
}

namespace {
void raider(Foe& f, bool boss) {
    const double x = f.look(), fold = f.wave(1.6), cross = f.hit;
    const Colour suit = f.a, wing = f.b, gold = gold4;
    for (int s = -1; s <= 1; s += 2) {
        const double up = fold + 6 * f.back;
        f.part(lighter(wing, -1), polygon({{s * 4.0, -24},
                                           {s * 14.0, -27 - up / 2},
                                           {s * 20.0, -19},
                                           {s * 15.0, -20},
                                           {s * 16.0, -13},
                                           {s * 10.0, -17}}));
        f.part(wing, polygon({{s * 4.0, -25},
                              {s * 10.0, -33 - up},
                              {s * 19.0, -39 - up},
                              {s * 21.0, -32 - up / 2},
                              {s * 17.5, -31 - up / 2},
                              {s * 20.0, -25},
                              {s * 15.0, -26},
                              {s * 14.0, -19},
                              {s * 8.0, -20}}));
        if (boss) f.part(gold, polygon({{s * 10.0, -33 - up}, {s * 19.0, -39 - up}, {s * 16.0, -34 - up}}));
        if (f.zx()) f.part(wing, polygon({{s * 6.0, -18}, {s * 17.0, -14}, {s * 19.0, -6}, {s * 12.0, -10}}));
    }
    f.pair(suit, polygon({{1.4, -13}, {7, -13}, {6.4, -6}, {8, 0.4}, {2, 0.4}, {2.6, -6}}));
    f.pair(wing, polygon({{2, -3.4}, {7, -3.4}, {8.8, 0.4}, {1.8, 0.4}}));
    f.part(suit, smooth({{-8.4, -27}, {8.4, -27}, {7, -19}, {6, -11}, {-6, -11}, {-7, -19}}));
    f.part(wing, polygon({{-5.6, -26}, {5.6, -26}, {0, -16}}));
    f.part(inside(flat(night3)), box(-7, -14, 7, -12.4));
    f.part(bright(f.zx() ? f.eye : teal4), polygon({{0, -23}, {1.8, -21}, {0, -18.6}, {-1.8, -21}}));
    f.pair(boss ? gold : suit,
           boss ? smooth({{6, -24}, {7, -29}, {13, -30}, {15, -25}, {11, -22}}) : ellipse(9, -25, 3.8, 3.4));
    // The helmet, with pointed ears.
    f.part(f.ex() || f.zx() ? wing : suit,
           polygon({{x - 5, -31}, {x - 9, -40}, {x - 2, -36}, {x + 2, -36}, {x + 9, -40}, {x + 5, -31}}));
    f.part(suit, smooth({{x - 6, -29}, {x - 5.6, -35}, {x, -38.4}, {x + 5.6, -35}, {x + 6, -29}, {x, -24}}));
    f.part(inside(flat(night1)),
           polygon({{x - 5.6, -34}, {x, -32}, {x + 5.6, -34}, {x + 5, -29}, {x, -26}, {x - 5, -29}}));
    f.part(suit, polygon({{x - 1, -31}, {x + 1, -31}, {x + 2.6, -25}, {x, -23.6}, {x - 2.6, -25}}));
    const Colour eye = f.zx() ? f.eye : gold5;
    f.rows(x - 5, -32, "e\neee", {{'e', eye}});
    f.rows(x + 2, -32, "  e\neee", {{'e', eye}});
    f.feel({x - 5, x + 2, -32, 3, 2, night1, eye});
    if (boss)
        f.part(gold, polygon({{x - 2, -35}, {x, -46}, {x + 2, -35}}) +
                         polygon({{x - 4.6, -35}, {x - 5.4, -42}, {x - 1.6, -36}}) +
                         polygon({{x + 4.6, -35}, {x + 5.4, -42}, {x + 1.6, -36}}));
    for (int s = -1; s <= 1; s += 2) {
        const Point low{s * 11.0, -14}, high{s * 13.0, -32}, over{-8.0 - 5 * s, -19.0 + 2 * s};
        const Point hand = mix(mix(low, high, f.back), over, cross);
        const double angle = mix(mix(s < 0 ? 235 : -55, s < 0 ? 120 : 60, f.back), s < 0 ? 205 : 155, cross);
        blade(f, hand, angle, f.plain() ? 17 : 19, 1.1, bright(f.zx() ? red4 : teal4), gold3);
        f.part(suit, limb({{s * 9.0, -24, 2.4},
                           {mix(s * 12.5, hand.x, cross * 0.4), mix(-19, -20, cross), 2.2},
                           {hand.x, hand.y, 2}}));
        if (cross == 1)
            f.part(flat(s < 0 ? steel5 : teal5), limb({{-34.0 + 11 * s, -34, 0.5},
                                                       {-34.0 + 2 * s, -17, 2.6},
                                                       // The lines of light that both blades leave.
                                                       {-34.0 - 11 * s, 5, 0.6}}));
    }
}
}
void ravager(Foe& f) { raider(f, false); }
void ravager_boss(Foe& f) { raider(f, true); }

void corruptoid(Foe& f) {
    const double pop = f.wave(1), x = f.look(), snap = f.hit;
    const Colour blob = f.a, growth = f.b;
    for (int s = -1; s <= 1; s += 2) {  // crooked legs
        f.part(lighter(blob, -1), limb({{s * 7.0, -9, 2.4}, {s * 13.0, -9, 2}, {s * 15.0, -1, 1.1}}));
        f.part(blob, limb({{s * 4.0, -7, 2.4}, {s * 8.0, -5, 2}, {s * 8.6, 0, 1.1}}));
    }
    if (!f.plain()) f.part(growth, smooth({{-4, -27}, {-3, -34}, {2, -40}, {7, -38}, {3, -36}, {4, -27}}));
    f.part(blob, smooth({{-12, -8},
                         {-13, -16},
                         {-9, -25},
                         {0, -28 - pop * 0.6},
                         {9, -25},
                         {13, -16},
                         {12, -8},
                         {4, -5},
                         {-4, -5}}));
    // Bubbles that grow and shrink.
    f.part(growth, ellipse(-8, -22, 2.6 + pop * 0.5, 2.6 + pop * 0.5) + ellipse(7, -24, 3 - pop * 0.5, 3 - pop * 0.5));
    f.part(growth, ellipse(10, -11, 2.2 + pop * 0.4, 2.2 + pop * 0.4) + ellipse(-10, -10, 2, 2));
    if (f.zx())
        f.part(growth, polygon({{-10, -25}, {-6, -27}, {-11, -34}}) + polygon({{10, -25}, {6, -27}, {11, -34}}));
    if (f.rear) {  // seen from behind: spines along the back
        for (int i = 0; i < 4; ++i)
            f.part(growth, polygon({{-3.4, -10.0 - 4 * i}, {3.4, -10.0 - 4 * i}, {0, -17.0 - 4 * i}}));
    } else {
        f.part(flat(night1), ellipse(x * 0.9, -16, 8, 7));
        f.part(bright(f.zx() ? green4 : growth), ellipse(x, -16, 6, 5.4));
        f.part(inside(flat(night1)), ellipse(x * 1.5, -16, 1.5, 4.6));
        f.bar(x - 4, -19, 2, 1, steel5);
        if (f.mood != Foe::calm) {  // its lids
            const double open = f.mood == Foe::struck ? 1 : 2.6;
            f.part(inside(flat(lighter(blob, -1))),
                   box(x - 9, -24, x + 9, -16 - open) + box(x - 9, -16 + open, x + 9, -8));
        }
    }
    // Bent arms that end in scythes.
    for (int s = -1; s <= 1; s += 2) {
        const Point elbow = mix(Point{s * 15.0, -30.0 - 3 * f.back}, Point{-10.0 + 5 * s, -27.0 - 3 * s}, snap);
        const Point tip = mix(Point{s * 21.0, -15.0 - 8 * f.back}, Point{-25.0 + 2 * s, -13.0 - 4 * s}, snap);
        f.part(blob, limb({{s * 9.0, -22, 2.2}, {elbow.x, elbow.y, 1.8}}));
        const double dx = tip.x - elbow.x, dy = tip.y - elbow.y, side = s * (snap > 0.5 ? -1 : 1);
        f.part(steel5, smooth({{elbow.x - 1.6 * side, elbow.y + 1.6},
                               {elbow.x + dx * 0.3 + side * 2.4, elbow.y + dy * 0.16 - 2.6},
                               {elbow.x + dx * 0.8 + side * 2.2, elbow.y + dy * 0.55},
                               {tip.x, tip.y},
                               {elbow.x + dx * 0.55, elbow.y + dy * 0.55 + 1}}));
        f.part(growth, ellipse(elbow.x, elbow.y, 2.2, 2.2));
    }
}
}
