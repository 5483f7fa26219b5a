// The fourteen enemies that are animals, plants, spirits or stones.

#include "enemies.h"
#include "runtime/maths.h"
#include "strikes.h"

namespace foes {

void hyperbee(Foe& f) {
    if (f.hit > 0) f.twist(64 * f.hit, {0, -24});  // attacks with its sting in front
    const double flap = f.wave(16);
    const Colour wing = f.zx() ? gold4 : blue4;
    f.pair(bright(wing), ellipse(13, -33, 9.5, 5.2, -30 + flap));
    f.pair(wing, ellipse(12.5, -23, 7, 3.8, 14 - flap));
    f.pair(inside(flat(lighter(wing))), limb({{7, -30, 0.6}, {17, -36 + flap / 6, 0.6}}));
    // The sting, shaped like a lance.
    f.part(steel4, polygon({{-3.2, -9}, {3.2, -9}, {0.4, 1}, {-0.4, 1}}));
    if (!f.plain()) f.pair(steel4, polygon({{9, -24}, {12.5, -22}, {11.5, -7}, {9, -13}}));
    f.part(f.a, smooth({{-7, -21}, {-7.6, -15}, {-4.5, -9}, {0, -6.5}, {4.5, -9}, {7.6, -15}, {7, -21}}));
    f.band(f.b, box(-9, -18, 9, -15.6) + box(-9, -13, 9, -10.8) + box(-9, -8.8, 9, -6));
    f.pair(f.b, limb({{6, -23, 1.5}, {10, -20, 1.3}, {8.5, -15.5, 0.9}}));
    f.part(f.plain() ? f.a : f.b, ellipse(0, -24.5, 8, 5.5));
    f.part(steel5,
           smooth({{-6, -27.5}, {6, -27.5}, {5, -24.5}, {2, -25.3}, {0, -23}, {-2, -25.3}, {-5, -24.5}}));  // ruff
    const double x = f.look();
    f.pair(f.b, limb({{2.5, -37, 0.9}, {5, -41, 0.8}, {8.5, -41.5, 1.1}}));
    if (f.zx()) f.pair(f.a, polygon({{1, -37}, {4, -37}, {6, -46}}) + polygon({{5, -36}, {8, -34}, {12.5, -42}}));
    f.part(f.b, ellipse(x, -32.5, 7.5, 6));
    f.part(red3, ellipse(x - 4.6, -33.5, 3.6, 4.2, 12) + ellipse(x + 4.6, -33.5, 3.6, 4.2, -12));
    f.bar(x - 6, -36, 2, 1, red5);
    f.bar(x + 3, -36, 2, 1, red5);
    f.feel({x - 6, x + 3, -35, 3, 3, red3, night1});
    f.bar(x - 2, -28.6, 1, 2, f.plain() ? gold4 : steel5);
    f.bar(x + 1, -28.6, 1, 2, f.plain() ? gold4 : steel5);
}

void grimrock(Foe& f) {
    const double lift = f.back, slam = f.hit;
    const double glow = f.wave(0.5) + 0.5;
    f.pair(f.a, polygon({{2, -9}, {11, -10}, {12.5, -3}, {12, 0.5}, {2.5, 0.5}}));
    f.pair(inside(lighter(f.a, -1)), polygon({{2, -2}, {13, -3}, {13, 1}, {2, 1}}));
    if (f.ex()) f.pair(f.b, polygon({{9, -29}, {15, -27}, {19, -41}, {15, -38}}));
    if (f.zx())
        f.pair(f.b, polygon({{0.5, -33}, {4, -33}, {3.5, -43}}) + polygon({{4, -33}, {8, -32}, {10, -42}}) +
                        polygon({{8, -32}, {14, -29}, {17, -40}}) + polygon({{13, -29}, {18, -25}, {22, -35}}));
    f.part(
        f.a,
        polygon({{-9, -33}, {-3, -35}, {9, -33}, {14, -27}, {12.5, -15}, {8, -7}, {-8, -7}, {-12.5, -15}, {-14, -27}}));
    f.part(inside(lighter(f.a)), polygon({{-12, -28}, {-7, -32}, {-3, -31}, {-7, -25}, {-12, -23}}));
    f.part(inside(lighter(f.a, -1)), polygon({{12, -16}, {5, -13}, {2, -7}, {9, -7}}));
    // Cracks that glow in the colour of the core.
    const Colour hot = f.zx() ? red4 : f.b;
    f.line({-5, -18}, {-9, -14}, lighter(hot, -1));
    f.line({-9, -14}, {-8, -11}, lighter(hot, -1));
    f.line({5, -19}, {9, -22}, lighter(hot, -1));
    f.line({9, -22}, {10, -25}, lighter(hot, -1));
    const double r = 5.2 + glow;
    f.part(bright(hot), polygon({{0, -18 - r}, {r, -18}, {0, -18 + r}, {-r, -18}}));
    f.part(inside(flat(lighter(hot, glow > 0.5 ? 2 : 1))), polygon({{0, -21}, {2, -18.5}, {0, -16}, {-2.4, -18.5}}));
    const double x = f.look();
    f.part(f.a,
           polygon({{x - 5, -38}, {x + 4, -38.5}, {x + 6.5, -35}, {x + 6, -28.5}, {x - 6, -28.5}, {x - 6.5, -35}}));
    f.bar(x - 4, -34, 8, 3, night1);
    f.bar(x - 3, -33, 2, 1, f.eye);
    f.bar(x + 1, -33, 2, 1, f.eye);
    f.feel({x - 3, x + 1, -33, 2, 1, night1, f.eye});
    // The fists: hanging, then over the head, then on the ground in front.
    for (int s = -1; s <= 1; s += 2) {
        const Point rest{s * 16.5, -11}, over{s * 10.0 + s * 2, -44}, ground{s * 6.0 - 11, -4};
        Point fist = mix(rest, over, lift);
        fist = mix(fist, ground, slam);
        const Point shoulder{s * 15.0 - 3 * slam, -26 - 2 * lift};
        const Point elbow{(shoulder.x + fist.x) / 2 + s * (2.0 + 3 * lift), (shoulder.y + fist.y) / 2};
        f.part(f.a, boulder(shoulder.x, shoulder.y, 5.6, 5.4, s + 1));
        f.part(f.a, boulder(elbow.x, elbow.y, 4.4, 4.6, s + 2));
        f.part(f.a, boulder(fist.x, fist.y, 5.6, 5.8, s + 3));
        if (!f.plain())
            f.part(f.b, polygon({{shoulder.x - 2, shoulder.y - 4},
                                 {shoulder.x + 2, shoulder.y - 4},
                                 {shoulder.x + s * 2, shoulder.y - 10}}));
    }
}

// One eye on two feet, with a lantern that it carries on its head: balls, held by what the body stretches out to them. EX
// has hands as well, ZX a second lantern.
void moleculoid(Foe& f) {
    const bool sealed = f.word == "sealed" || f.word == "weeps", spins = f.word == "charge";
    const double lift = (sealed ? -3 : -20.5) + f.wave(sealed ? 0.5 : 1), sway = f.wave(1.6, 0.2), forward = f.hit;
    std::vector<Point> balls;
    if (sealed)
        balls = {{-6.5, lift + 9}, {7, lift + 9.5}, {-11.5, lift - 3}};  // the lantern hangs
    else {
        const double step = f.word == "runs" ? f.wave(2.5, 0.12) : 0;
        balls = {{-8.6 - 3 * forward, -4.5 - std::max(0.0, step)}, {8.6, -4.5 + std::min(0.0, step)}};
        const Point over{-15, -29};  // the lantern is its club
        if (f.zx()) balls.push_back(mix({9 + sway, -36.5}, over, forward * 0.4));
        balls.push_back(mix({f.zx() ? -9 + sway : 2.5 + sway, -37.5}, over, forward));
        if (!f.plain())
            for (const int side : {-1, 1}) balls.push_back({side * 17.0 - 3 * forward, -20 + side * sway - 5 * f.back});
    }
    const int all = int(balls.size());
    if (spins)
        for (int i = 0; i < all; ++i) {
            const double turn = 2 * pi * (f.t + double(i) / all);
            balls[i] = {12.5 * maths::cos(turn), lift + 9.5 * maths::sin(turn)};
        }
    const auto ball = [&](Point at) {
        const bool shines = at.y < lift - 4 && !sealed;
        f.part(f.b, ellipse(at.x, at.y, 4.4, 4.4));
        f.part(inside(flat(lighter(f.b, shines ? 2 : 1))), ellipse(at.x - 0.7, at.y - 0.8, 2.6, 2.4));
        f.bar(at.x - 2, at.y - 2.5, 2, 1, shines ? steel5 : lighter(f.b, 2));
    };
    for (const Point& at : balls) {
        const Point way{at.x, at.y - lift};
        f.part(lighter(f.a, f.zx() ? 0 : -1), limb({{way.x * 0.45, lift + way.y * 0.45, 3.2},
                                                    {way.x * 0.7, lift + way.y * 0.7, 1.4},
                                                    {at.x, at.y, 2.6}}));
        if (!spins || at.y < lift) ball(at);
    }
    f.part(f.a, smooth({{-9.6, lift + 1.5},
                        {-7.6, lift - 6.5},
                        {0, lift - 9.6},
                        {7.6, lift - 6.5},
                        {9.6, lift + 1.5},
                        {6.5, lift + 7.6},
                        {0, lift + 9.4},
                        {-6.5, lift + 7.6}}));
    const double x = sealed ? 2.5 : f.look() - forward, eye = lift - 1.5;
    f.part(flat(steel5), ellipse(x, eye, 6, 5.3));
    const double gaze = x + (sealed ? 1.5 : f.side ? -1.5 : 0);
    f.part(inside(flat(f.plain() ? blue3 : red3)), ellipse(gaze, eye + 0.3, 3.4, 3.9));
    f.bar(gaze - 1, eye - 1.5, 3, 4, night1);
    f.bar(gaze - 2, eye - 2.5, 2, 2, steel5);
    const Colour lid = lighter(f.a, f.zx() ? 1 : -1);
    if (sealed)
        f.part(inside(lid), polygon({{-9, lift - 9}, {9, lift - 9}, {9, eye + 1}, {x, eye - 3.6}, {-9, eye + 2}}));
    else if (f.mood == Foe::struck)
        f.part(inside(lid), box(-9, lift - 9, 9, eye - 0.4) + box(-9, eye + 0.8, 9, eye + 6));
    else if (f.back > 0 || forward > 0 || f.mood == Foe::exerted)
        f.part(inside(lid), polygon({{-9, lift - 9}, {9, lift - 9}, {9, eye - 4}, {x, eye - 1}, {-9, eye - 4}}));
    if (!sealed) {  // a mouth with one tooth
        f.bar(x - 3, lift + 5, 6, 1, night1);
        f.bar(x + 1, lift + 6, 1, 1, steel5);
        f.gape(x, lift + 5);
    }
    if (spins)
        for (const Point& at : balls)
            if (at.y >= lift) ball(at);
    if (!sealed) return;
    if (f.word == "weeps")  // for the friend next to it
        f.part(teal5, smooth({{x + 3, eye + 2 + 11 * f.t},
                              {x + 5, eye + 6 + 11 * f.t},
                              {x + 3, eye + 8 + 11 * f.t},
                              {x + 1, eye + 6 + 11 * f.t}}));
    for (const int side : {-1, 1}) {  // the claws that hold it
        f.part(steel3, path({{side * 4.0, lift - 15, 0.6},
                             {side * 12.0, lift - 14, 2},
                             {side * 17.5, lift - 6, 2.4},
                             {side * 17.5, lift + 7, 2.4},
                             {side * 12.0, lift + 15, 2},
                             {side * 4.0, lift + 16, 0.6}}));
        f.part(steel4, box(side * 17.5 - 3, lift - 3, side * 17.5 + 3, lift + 4));
        f.bar(side * 17.5 - 1, lift - 1, 2, 3, red4);
    }
}

void riptide(Foe& f) {
    const double jaw = 3 + 4 * f.hit + f.wave(0.6), roll = f.wave(2.2);
    const double x = f.look() * 1.3;
    const Colour water = f.b;
    if (!f.plain())
        f.part(f.b, polygon({{7, -33}, {13, -29}, {15, -39}}) + polygon({{-5, -34}, {-11, -29}, {-13, -38}}));
    f.part(f.a, smooth({{-4, -32}, {-1, -38}, {6, -43.5}, {9, -44}, {7, -39}, {7, -32}}));
    if (f.zx())
        f.part(f.a, polygon({{-6, -31}, {-3, -35}, {-2, -42}, {-8, -36}}) +
                        polygon({{8, -32}, {12, -35}, {18, -39}, {13, -30}}));
    f.pair(f.a, smooth({{12, -9}, {20, -21 - f.hit * 3}, {21, -24 - f.hit * 4}, {17, -22}, {12, -18}}));
    f.part(f.a, smooth({{-14, -4}, {-14, -18}, {-10, -28}, {0, -34}, {10, -28}, {14, -18}, {14, -4}}));
    f.part(inside(flat(steel4)),
           smooth({{x - 12, -5}, {x - 11.5, -17}, {x, -20}, {x + 11.5, -17}, {x + 12, -5}}));  // belly
    // A grin full of teeth.
    const double top = -19, low = top + 5 + jaw;
    f.part(inside(flat(red1)),
           smooth({{x - 11, top}, {x, top + 1}, {x + 11, top}, {x + 9, low - 1}, {x, low + 1}, {x - 9, low - 1}}));
    if (jaw > 4) f.part(inside(flat(red3)), ellipse(x, low - 1, 4.5, 2));
    for (int i = -4; i <= 4; ++i) {
        const double at = x + i * 2.4;
        f.part(inside(flat(steel5)), polygon({{at - 1.2, top + 0.2}, {at + 1.2, top + 0.2}, {at, top + 3.4}}));
        if (i > -4 && i < 4)
            f.part(inside(flat(steel5)), polygon({{at - 1.2, low + 0.6}, {at + 1.2, low + 0.6}, {at, low - 2.8}}));
    }
    for (int s = -1; s <= 1; s += 2) {  // narrow eyes under slanting brows
        f.part(inside(flat(night1)),
               polygon({{x + s * 3.6, -24}, {x + s * 10.0, -28.4}, {x + s * 9.4, -23}, {x + s * 5.0, -22}}));
        f.part(inside(flat(f.plain() ? steel5 : f.eye)),
               polygon({{x + s * 5.0, -23.6}, {x + s * 9.0, -26}, {x + s * 8.4, -23}, {x + s * 6.0, -22.6}}));
    }
    f.feel({x - 9, x + 6, -26, 4, 3, f.a, f.plain() ? steel5 : f.eye});
    // The wave on which riptide rides.
    f.part(water, smooth({{-21, 0},
                          {-22, -5},
                          {-15, -9 + roll / 2},
                          {-8, -6 - roll / 2},
                          {0, -8.5 + roll / 3},
                          {8, -6 - roll / 2},
                          {15, -9 + roll / 2},
                          {22, -5},
                          {21, 0}}));
    f.part(inside(flat(steel5)),
           smooth({{-17, -8 + roll / 2}, {-14, -9 + roll / 2}, {-9, -6 - roll / 2}, {-13, -6.5}}) +
               smooth({{-3, -8 + roll / 3}, {1, -8.5 + roll / 3}, {5, -6.5}, {0, -6.5}}) +
               smooth({{12, -8 + roll / 2}, {16, -9 + roll / 2}, {20, -5}, {15, -6}}));
    f.part(inside(flat(lighter(water, -1))),
           box(-16 + roll, -2.6, -7 + roll, -1.6) + box(3 + roll, -3.4, 13 + roll, -2.4));
}

void specter(Foe& f) {
    const double hem = f.wave(1.6), x = f.look();
    const Point orb{mix(x * 0.6, -19, f.hit) + 4 * f.back, mix(-16, -19, f.hit) + f.wave(0.8, 0.25)};
    const Colour cloak = f.a;
    if (!f.plain()) f.pair(f.zx() ? f.b : cloak, smooth({{4, -33}, {9, -36}, {13, -42}, {13, -36}, {9, -30}}));
    if (f.zx()) f.part(f.b, polygon({{-3, -37}, {-1, -37}, {-2.5, -46}}) + polygon({{3, -37}, {1, -37}, {2.5, -46}}));
    f.part(cloak, smooth({{0, -39},
                          {8, -35},
                          {10, -27},
                          {15, -17},
                          {16, -7},
                          {13 + hem, -1},
                          {9, -5},
                          {5 + hem, 0},
                          {0, -4},
                          {-5 + hem, 0},
                          {-9, -5},
                          {-13 + hem, -1},
                          {-16, -7},
                          {-15, -17},
                          {-10, -27},
                          {-8, -35}}));
    f.part(inside(flat(lighter(cloak, -1))), limb({{-6, -20, 0.7}, {-8, -7, 0.7}}) +
                                                 limb({{7, -20, 0.7}, {9, -7, 0.7}}) +
                                                 limb({{1, -12, 0.7}, {1, -5, 0.7}}));
    // The hood, empty except for two shining eyes.
    f.part(cloak, smooth({{x - 8, -24},
                          {x - 8.5, -32},
                          {x - 4, -38},
                          {x + 1, -40},
                          {x + 6, -36},
                          {x + 8.5, -31},
                          {x + 8, -24},
                          {x, -21}}));
    f.part(flat(night1), smooth({{x - 5, -25}, {x - 5.4, -31}, {x, -36}, {x + 5.4, -31}, {x + 5, -25}, {x, -22.6}}));
    const Colour gleam = f.plain() ? teal5 : f.eye;
    f.bar(x - 3.5, -30, 2, 2, gleam);
    f.bar(x + 1.5, -30, 2, 2, gleam);
    f.feel({x - 3.5, x + 1.5, -30, 2, 2, night1, gleam});
    // Two sleeves that hold the orb.
    const double reach = f.hit * 7;
    f.part(cloak, limb({{-13, -21, 3}, {-11 - reach, -15, 3.2}, {orb.x - 4.5, orb.y + 1, 2}}));
    f.part(cloak, limb({{13, -21, 3}, {11 - reach, -14, 3.2}, {orb.x + 5, orb.y + 1, 2}}));
    f.part(bright(f.b), ellipse(orb.x, orb.y, 5.2 + f.hit, 5.2 + f.hit));
    f.part(inside(flat(lighter(f.b, 2))), ellipse(orb.x - 1.6, orb.y - 1.8, 1.7, 1.4));
    f.part(lighter(cloak, -1), limb({{orb.x - 5, orb.y + 2.5, 1.2}, {orb.x - 2, orb.y + 4.5, 1}}) +
                                   limb({{orb.x + 5, orb.y + 2.5, 1.2}, {orb.x + 2, orb.y + 4.5, 1}}));
}

void avirell(Foe& f) {
    const double lift = f.wave(2.2) + 5 * f.back - 9 * f.hit, x = f.look();
    const Colour wing = f.a, body = f.b, dark = lighter(f.a, -1);
    for (int s = -1; s <= 1; s += 2) {  // the raised wings: long feathers below short ones
        const auto at = [&](double px, double py, double share) { return Point{s * px, py - lift * share}; };
        f.part(wing, polygon({at(4, -27, 0), at(12, -35, 0.5), at(22, -41, 1), at(23, -36, 1), at(20.4, -35.4, 0.9),
                              at(25, -33, 1), at(24.4, -28, 0.9), at(20.6, -28.6, 0.8), at(23.4, -24, 0.8),
                              at(21, -20, 0.7), at(17.4, -22.4, 0.6), at(18.4, -16.6, 0.6), at(14.6, -14.6, 0.4),
                              at(11.8, -18, 0.3), at(10, -12, 0.2), at(5, -15, 0)}));
        f.part(body, polygon({at(4, -26, 0), at(11.4, -32.4, 0.5), at(17.6, -36, 0.8), at(15.4, -30, 0.7),
                              at(16.4, -26.6, 0.6), at(12.6, -26, 0.5), at(12.4, -21.4, 0.3), at(8.6, -22, 0.2),
                              at(6, -18, 0)}));
        for (const Point& tip : {Point{20, -37.4}, Point{20, -30.8}, Point{17.6, -25}})
            f.part(inside(flat(dark)), limb({{at(13, -28, 0.5).x, at(13, -28, 0.5).y, 0.4},
                                             {at(tip.x, tip.y, 0.9).x, at(tip.x, tip.y, 0.9).y, 0.5}}));
    }
    f.part(dark,
           polygon({{-4, -9}, {4, -9}, {8, -3}, {4.4, -4}, {3, -0.5}, {0, -3}, {-3, -0.5}, {-4.4, -4}, {-8, -3}}));
    const double drop = 3 * f.hit;
    f.pair(body, limb({{3.8, -11, 2.8}, {5.2, -6.4 + drop, 1.5}}));
    f.pair(steel4, limb({{5.4, -5 + drop, 0.9}, {5.4, -2 + drop, 0.8}, {3, 0 + drop, 0.6}}) +
                       limb({{5.4, -2 + drop, 0.8}, {5.8, 0.4 + drop, 0.6}}) +
                       limb({{5.4, -2 + drop, 0.8}, {8.4, -0.2 + drop, 0.6}}));
    f.part(body, smooth({{-5, -26}, {-7, -19}, {-5, -11}, {0, -8}, {5, -11}, {7, -19}, {5, -26}, {0, -28}}));
    for (int i = 0; i < 3; ++i)  // feathers on the breast
        f.rows(i < 2 ? -3 : -2, -21 + 4 * i, i < 2 ? "d d d d\n d d d" : "d d d\n d d", {{'d', lighter(body, -1)}});
    // The head: a crest, slanting eyes, a hooked beak.
    const double tall = f.plain() ? 0 : 4;
    f.part(f.zx() ? body : wing, polygon({{x - 4, -32},
                                          {x - 8.4, -38 - tall},
                                          {x - 3.4, -36.4},
                                          {x - 2.4, -42 - tall},
                                          {x + 0.6, -37},
                                          {x + 4, -41 - tall},
                                          {x + 4, -36},
                                          {x + 8.4, -37 - tall},
                                          {x + 4, -32}}));
    f.part(wing, smooth({{x - 6, -27}, {x - 6, -33}, {x, -37}, {x + 6, -33}, {x + 6, -27}, {x, -24.4}}));
    f.part(lighter(body),
           smooth({{x - 2.6, -31.4}, {x, -32.6}, {x + 2.6, -31.4}, {x + 2, -27.4}, {x + 0.4, -24}, {x - 2, -27.4}}));
    f.bar(x - 5, -32, 3, 2, steel5);
    f.bar(x + 2, -32, 3, 2, steel5);
    f.bar(x - 3, -32, 1, 2, night1);
    f.bar(x + 2, -32, 1, 2, night1);
    f.rows(x - 6, -34, "nn\n nnn", {{'n', night1}});
    f.rows(x + 2, -34, "  nn\nnnn", {{'n', night1}});
    f.feel({x - 5, x + 2, -32, 3, 2, f.zx() ? night2 : wing, f.zx() ? steel5 : night1});
}

void kaprosaur(Foe& f) {
    const double sway = f.wave(2), x = f.look(), y = -2 * f.hit;
    f.part(f.a, limb({{8, -7, 5}, {15, -5, 4}, {19.5, -9, 3}, {20 + sway, -15, 2}, {17 + sway, -19, 0.8}}));
    if (!f.plain()) f.part(f.b, polygon({{13, -9}, {17, -8}, {17, -14}}) + polygon({{17, -11}, {21, -12}, {23, -17}}));
    f.pair(f.a, limb({{6, -6, 4.2}, {8, -2, 3.2}, {9.5, -1.4, 2.4}}));
    f.part(f.a, ellipse(0, -13.5, 11, 10.5));
    f.part(f.b, smooth({{-6.5, -19}, {0, -21}, {6.5, -19}, {7, -10}, {4, -4.5}, {-4, -4.5}, {-7, -10}}));
    f.part(inside(flat(lighter(f.b, -1))), box(-8, -16, 8, -15) + box(-8, -12, 8, -11) + box(-8, -8, 8, -7));
    f.bar(-10, -1, 1, 1, steel5);
    f.pair(f.a, limb({{9, -18, 2.8}, {12, -14, 2.4}, {9.5, -11, 2}}));
    if (!f.plain()) f.pair(f.b, polygon({{8, -21}, {13, -20}, {16, -27}}));
    // The head, with horns like a ram's.
    const Colour horn = f.zx() ? gold4 : earth4;
    f.part(f.a, smooth({{x - 7, -25 + y},
                        {x - 6, -33 + y},
                        {x, -36 + y},
                        {x + 6, -33 + y},
                        {x + 7, -25 + y},
                        {x + 4, -20 + y},
                        {x - 4, -20 + y}}));
    f.part(inside(flat(lighter(f.a))),
           smooth({{x - 5, -24 + y}, {x, -26 + y}, {x + 5, -24 + y}, {x + 3, -20.5 + y}, {x - 3, -20.5 + y}}));
    for (int s = -1; s <= 1; s += 2) {
        const double cx = x + s * 11.5, cy = -31 + y, size = f.zx() ? 1.2 : 1;
        f.part(horn, limb({{x + s * 4.0, -35 + y, 2.6},
                           {cx - s * 3, cy - 6.5 * size, 3.2},
                           {cx + s * 2.6, cy - 5.4 * size, 3.1},
                           {cx + s * 5.4 * size, cy - 0.6, 2.8},
                           {cx + s * 3, cy + 4.4 * size, 2.3},
                           {cx - s * 1.6, cy + 4.6 * size, 1.7},
                           {cx - s * 2.4, cy + 1, 1}}));
        for (int i = 0; i < 3; ++i) f.dot(cx + s * (i * 2.6 - 2), cy - 8 + i * 1.8, lighter(horn, -2));
    }
    if (f.hit > 0.3) {  // the open mouth of the howl
        f.part(flat(red1), ellipse(x, -23 + y, 3.4, 3 * f.hit + 0.4));
        f.bar(x - 3, -25.5 + y, 1, 2, steel5);
        f.bar(x + 2, -25.5 + y, 1, 2, steel5);
        f.bar(x - 5, -29 + y, 3, 1, night1);
        f.bar(x + 2, -29 + y, 3, 1, night1);
    } else {
        f.bar(x - 5, -30 + y, 3, 3, f.zx() ? f.eye : steel5);
        f.bar(x + 2, -30 + y, 3, 3, f.zx() ? f.eye : steel5);
        f.bar(x - 4, -29 + y, 2, 2, f.ex() ? red2 : night1);
        f.bar(x + 2, -29 + y, 2, 2, f.ex() ? red2 : night1);
        f.bar(x - 5, -31 + y, 4, 1, lighter(f.a, -2));
        f.bar(x + 1, -31 + y, 4, 1, lighter(f.a, -2));
        f.bar(x - 2, -24 + y, 1, 1, lighter(f.a, -2));
        f.bar(x + 1, -24 + y, 1, 1, lighter(f.a, -2));
        f.bar(x - 3, -21.4 + y, 1, 2, steel5);
        f.bar(x + 2, -21.4 + y, 1, 2, steel5);
        f.feel({x - 5, x + 2, -30 + y, 3, 3, f.a, night1});
        f.gape(x, -24 + y);
    }
}

void hydravine(Foe& f) {
    const Colour leaf = f.a, bud = f.b;
    const auto head = [&](Point base, Point at, double size, double ahead, double bite) {
        const double nod = f.wave(1.4, ahead);
        at.x += nod * 0.6;
        at.y += nod;
        const double bend = (at.x - base.x) * 0.75;
        f.part(leaf, limb({{base.x, base.y, 2.6},
                           {base.x + bend * 0.2, base.y - (base.y - at.y) * 0.4, 2.1},
                           {base.x + bend, at.y + 8, 1.9},
                           {at.x, at.y + 3, 1.9}}));
        f.part(leaf, polygon({{base.x + bend * 0.4, base.y - (base.y - at.y) * 0.45},
                              {base.x + bend * 0.4 + 5, base.y - (base.y - at.y) * 0.55 - 2},
                              {base.x + bend * 0.4 + 1, base.y - (base.y - at.y) * 0.6}}));
        const double r = 5.6 * size;
        f.part(bud, smooth({{at.x - r, at.y - r * 0.9},
                            {at.x - r * 0.45, at.y - r * 0.75},
                            {at.x, at.y - r * 1.35},
                            {at.x + r * 0.45, at.y - r * 0.75},
                            {at.x + r, at.y - r * 0.9},
                            {at.x + r * 1.1, at.y + r * 0.2},
                            {at.x + r * 0.5, at.y + r},
                            {at.x - r * 0.5, at.y + r},
                            {at.x - r * 1.1, at.y + r * 0.2}}));
        f.part(inside(flat(night1)), smooth({{at.x - 3.8, at.y - 0.6},
                                             {at.x, at.y},
                                             {at.x + 3.8, at.y - 0.6},
                                             {at.x + 2.6, at.y + 2.6 + bite},
                                             {at.x - 2.6, at.y + 2.6 + bite}}));
        for (int i = -1; i <= 1; ++i) f.bar(at.x + i * 2.4 - 0.5, at.y - 0.6, 1, 2, steel5);
        f.bar(at.x - 1.6, at.y + 2 + bite, 1, 1, steel5);
        f.bar(at.x + 1, at.y + 2 + bite, 1, 1, steel5);
        f.bar(at.x - 3, at.y - 2.6, 2, 1, f.plain() ? gold5 : f.eye);
        f.bar(at.x + 1.4, at.y - 2.6, 2, 1, f.plain() ? gold5 : f.eye);
        f.feel({at.x - 3, at.x + 1.4, at.y - 2.6, 2, 1, bud, f.plain() ? gold5 : f.eye});
    };
    if (f.zx()) {
        head({-3, -3}, {-19, -14}, 0.9, 0.2, 0);
        head({3, -3}, {19, -14}, 0.9, 0.6, 0);
    }
    head({0, -5}, {f.look() * 0.5, -33}, 1.05, 0.33, 0);
    head({5, -4}, {13.5, -24}, 1, 0.66, 0);
    // The head at the left attacks: it rears up, then whips forward.
    const Point rest{-13.5, -24}, reared{-5, -38}, out{-30, -7};
    if (f.word != "no tentacle")
        head({-5, -4}, mix(mix(rest, reared, f.back), out, f.hit), 1 + 0.15 * f.hit, 0, f.hit * 1.6);
    // Roots and thorns.
    f.part(leaf, smooth({{-17, 0}, {-16, -4}, {-9, -7}, {0, -8}, {9, -7}, {16, -4}, {17, 0}}));
    f.part(leaf, limb({{-7, -4, 2.6}, {-14, -2, 2.4}, {-19, -2.6, 1.3}}) +
                     limb({{7, -4, 2.6}, {14, -2, 2.4}, {19, -2.6, 1.3}}));
    f.part(f.zx() ? gold3 : gold4, polygon({{-7, -3}, {-4, -3}, {-6.5, -9}}) +
                                       polygon({{-1.6, -3}, {1.6, -3}, {0, -10}}) +
                                       polygon({{4, -3}, {7, -3}, {6.5, -9}}));
}

void replia(Foe& f) {
    const double sway = f.wave(1), x = f.look() - 4 * f.hit + 3 * f.back;
    const Colour scale = f.a, belly = f.b;
    // The tail lies beside the coiled body. In the attack it whips round to the left and leaves a line of light.
    if (f.hit == 1) f.part(flat(steel5), crescent({-12, -14}, 27, 3.4, 135, 240));
    if (f.hit > 0)
        f.part(scale,
               limb({{6, -5, 4}, {-4, -2, 3.6}, {-16, -3, 3}, {-26, -7, 2.2}, {-33, -13, 1.2}, {-35, -17, 0.6}}));
    else
        f.part(scale, limb({{10, -5, 4},
                            {17 + 3 * f.back, -4, 2.6},
                            {22 + 5 * f.back, -8 - 4 * f.back, 1.6},
                            {23 + sway + 5 * f.back, -13 - 6 * f.back, 0.7}}));
    f.part(scale, smooth({{-17, -3}, {-14, -9}, {0, -11.5}, {14, -9}, {17, -3}, {10, 0.4}, {-10, 0.4}}));
    f.part(inside(flat(lighter(scale, -1))), limb({{-13, -2.6, 0.6}, {0, -1.4, 0.6}, {13, -2.6, 0.6}}));
    f.part(scale, smooth({{-12, -9}, {-9, -14}, {2, -15.5}, {11, -13}, {12, -8.5}, {2, -6.5}}));
    for (int i = 0; i < 4; ++i)
        f.part(inside(flat(belly)),
               polygon({{-10.0 + i * 6, -4.6}, {-8.0 + i * 6, -6.2}, {-6.0 + i * 6, -4.6}, {-8.0 + i * 6, -3}}));
    // Neck and hood, with a false eye on each side.
    if (f.zx())
        f.part(f.b,
               polygon({{x - 4, -39}, {x - 8, -47}, {x - 2, -42}, {x, -48}, {x + 2, -42}, {x + 8, -47}, {x + 4, -39}}));
    if (f.ex()) f.pair(f.b, polygon({{6, -34}, {9, -31}, {15, -43}, {8, -39}}));
    f.part(scale, smooth({{x - 5, -40},
                          {x + 5, -40},
                          {x + 12, -35 - sway},
                          {x + 14, -28},
                          {x + 8, -19},
                          {5, -10},
                          {-5, -10},
                          {x - 8, -19},
                          {x - 14, -28},
                          {x - 12, -35 - sway}}));
    for (const int s : {-1, 1}) {
        f.part(inside(flat(lighter(scale, -1))), ellipse(x + s * 9.4, -28, 3.4, 6.4, s * 14));
        f.part(inside(flat(belly)), ellipse(x + s * 9.6, -29, 1.9, 2.8, s * 14));
        f.bar(x + s * 9.6 - 0.5, -30, 1, 2, night1);
    }
    f.part(
        inside(belly),
        smooth({{x - 4.4, -29}, {x + 4.4, -29}, {x * 0.6 + 4.6, -20}, {3.6, -11}, {-3.6, -11}, {x * 0.6 - 4.6, -20}}));
    for (int i = 0; i < 5; ++i)
        f.part(inside(flat(lighter(belly, -1))), box(-4 + x * 0.7, -25.4 + i * 3.4, 4 + x * 0.7, -24.5 + i * 3.4));
    const bool hisses = sway > 0 || f.hit > 0;
    if (hisses) {
        f.part(red1, smooth({{x - 4.4, -32}, {x + 4.4, -32}, {x + 3, -25.4}, {x - 3, -25.4}}));
        f.bar(x - 0.5, -29, 1, 5, red4);
        f.bar(x - 1.5, -24, 1, 2, red4);
        f.bar(x + 0.5, -24, 1, 2, red4);
    }
    f.part(scale, smooth({{x - 7.4, -35},
                          {x - 5.4, -40.4},
                          {x, -42.6},
                          {x + 5.4, -40.4},
                          {x + 7.4, -35},
                          {x + 4.4, -30},
                          {x, -28.8},
                          {x - 4.4, -30}}));
    f.part(inside(flat(lighter(scale))), smooth({{x - 2, -41}, {x + 2, -41}, {x + 3, -33}, {x, -31}, {x - 3, -33}}));
    const Colour eye = f.plain() ? gold5 : f.ex() ? steel5 : f.eye;
    f.rows(x - 7, -38, "nn\neenn\nenee\n ee", {{'n', night1}, {'e', eye}});
    f.rows(x + 3, -38, "  nn\nnnee\neene\n ee", {{'n', night1}, {'e', eye}});
    f.feel({x - 6, x + 3, -37, 3, 3, scale, f.plain() ? night1 : eye});
    f.bar(x - 2, -32, 1, 1, night1);
    f.bar(x + 1, -32, 1, 1, night1);
    f.bar(x - 4, -30, 1, hisses ? 4 : 2, steel5);
    f.bar(x + 3, -30, 1, hisses ? 4 : 2, steel5);
}

void pyrowyrm(Foe& f) {
    const double breath = f.wave(0.7), x = f.look() - 3 * f.hit + 2 * f.back, flap = f.wave(2);
    const Colour skin = f.a, plate = f.b;
    f.part(skin, limb({{4, -5, 5}, {13, -3.6, 3.8}, {19, -6, 2.4}, {21, -11, 1.2}}));
    f.part(plate, polygon({{18.5, -10}, {24.5, -12}, {21.5, -18}}));
    for (int s = -1; s <= 1; s += 2) {  // two small wings
        const double up = flap + 4 * f.back;
        f.part(plate, polygon({{s * 6.0, -24},
                               {s * 13.0, -33 - up},
                               {s * 21.0, -35 - up},
                               {s * 22.0, -26 - up / 2},
                               {s * 19.0, -27},
                               {s * 18.0, -20},
                               {s * 14.0, -23},
                               {s * 9.0, -16}}));
        f.part(skin, limb({{s * 6.0, -23, 1.5}, {s * 13.0, -32.6 - up, 1.2}, {s * 21.0, -35 - up, 0.8}}));
        f.part(inside(flat(lighter(plate, -1))), limb({{s * 13.0, -32 - up, 0.5}, {s * 17.6, -22, 0.5}}));
    }
    f.part(skin, smooth({{-6, -28},
                         {6, -28},
                         {9 + breath, -19},
                         {8.4, -10},
                         {11, -3},
                         {6, 0.4},
                         {-7, 0.4},
                         {-11, -3},
                         {-8.4, -10},
                         {-9 - breath, -19}}));
    f.part(
        plate,
        smooth({{-4, -28}, {4, -28}, {6 + breath, -18}, {5.4, -9}, {6, -1}, {-6, -1}, {-5.4, -9}, {-6 - breath, -18}}));
    for (int i = 0; i < 5; ++i) f.part(inside(flat(lighter(plate, -1))), box(-8, -21 + i * 4, 8, -20.1 + i * 4));
    // The head: horns, ears like fins, slanting eyes, a broad muzzle with fangs.
    const double y = -f.back * 2;
    const Colour horn = f.plain() ? earth4 : f.ex() ? red3 : gold4;
    for (int s = -1; s <= 1; s += 2) {
        f.part(horn, limb({{x + s * 4.0, -39 + y, 2.2}, {x + s * 8.4, -41.4 + y, 1.7}, {x + s * 10.0, -46 + y, 0.6}}));
        f.part(lighter(skin, -1), polygon({{x + s * 5.0, -37 + y},
                                           {x + s * 13.0, -36 + y},
                                           {x + s * 10.4, -33 + y},
                                           {x + s * 11.6, -28 + y},
                                           {x + s * 6.0, -28 + y}}));
    }
    if (!f.plain()) f.part(horn, polygon({{x - 3, -40 + y}, {x, -47 + y}, {x + 3, -40 + y}}));
    if (f.zx())
        f.part(horn, polygon({{x - 6, -38 + y}, {x - 6.5, -46 + y}, {x - 2, -39 + y}}) +
                         polygon({{x + 6, -38 + y}, {x + 6.5, -46 + y}, {x + 2, -39 + y}}));
    f.part(skin, smooth({{x - 7.6, -35 + y},
                         {x - 5, -40 + y},
                         {x, -41.4 + y},
                         {x + 5, -40 + y},
                         {x + 7.6, -35 + y},
                         {x + 5, -29 + y},
                         {x - 5, -29 + y}}));
    const double chin = y - 23.6 + 2 * f.hit;
    f.part(skin, smooth({{x - 5, -29 + y}, {x + 5, -29 + y}, {x + 3.6, chin}, {x - 3.6, chin}}));
    if (f.hit > 0)
        f.part(flat(red1), smooth({{x - 4, -29 + y}, {x + 4, -29 + y}, {x + 2.8, chin - 1.6}, {x - 2.8, chin - 1.6}}));
    f.part(lighter(skin, f.ex() ? 0 : 1), smooth({{x - 3.4, -32.6 + y},
                                                  {x + 3.4, -32.6 + y},
                                                  {x + 7, -29.6 + y},
                                                  {x + 5, -26.4 + y},
                                                  {x - 5, -26.4 + y},
                                                  {x - 7, -29.6 + y}}));
    const Colour eye = f.ex() ? steel5 : f.plain() ? gold5 : f.eye;
    f.rows(x - 7, -38 + y, "nn\neenn\neeen\n ee", {{'n', night1}, {'e', eye}});
    f.rows(x + 3, -38 + y, "  nn\nnnee\nneee\n ee", {{'n', night1}, {'e', eye}});
    f.feel({x - 6, x + 3, -37 + y, 3, 3, f.zx() ? night2 : skin, eye});
    for (int s = -1; s <= 1; s += 2) {
        f.bar(x + (s < 0 ? -3 : 2), -31 + y, 1, 1, night1);
        f.bar(x + (s < 0 ? -5 : 4), -26 + y, 1, 2, steel5);
    }
    f.bar(x - 4, -27 + y, 8, 1, lighter(skin, -2));
}

// A sewer mouse on a spring, with more teeth than sense.
void slinky(Foe& f) {
    const double bob = f.wave(1.5) + 5 * f.back - 12 * f.hit, x = f.look();
    const double top = -18 + bob, lean = -10 * f.hit;
    f.part(skin3, limb({{9, -2, 1.3}, {16, -1.6, 1.2}, {20, -5, 1.1}, {18, -10, 1}, {20, -13, 0.8}}));
    const int coils = std::max(3, int(-top / 5.5));
    const auto ring = [&](double share) {  // the middle of the spring, from the floor, 0, up to the body, 1
        return Point{lean * share * share, mix(-2, top + 2, share)};
    };
    for (int i = 0; i < coils; ++i) {  // the inside of the spring, then its rings, which rise to the right
        const Point low = ring(double(i) / coils), high = ring((i + 0.7) / coils);
        f.part(
            flat(night3),
            polygon(
                {{low.x - 6.5, low.y}, {low.x + 6.5, low.y}, {high.x + 6.5, high.y - 2}, {high.x - 6.5, high.y - 2}}));
    }
    for (int i = 0; i <= coils; ++i) {
        const Point at = ring(double(i) / coils);
        f.part(steel4, limb({{at.x - 8.6, at.y + 0.2, 1.1},
                             {at.x - 4, at.y + 1.4, 1.3},
                             {at.x + 3, at.y + 0.8, 1.3},
                             {at.x + 8.6, at.y - 1.6, 1.1}}));
    }
    const double cx = x + lean;
    const Colour fur = f.a, ear = f.plain() ? skin4 : f.ex() ? skin5 : f.b, light = lighter(fur, f.zx() ? 2 : 1);
    f.part(
        fur,
        smooth(
            {{lean - 8.4, top + 1}, {lean - 6, top - 7}, {lean + 6, top - 7}, {lean + 8.4, top + 1}, {lean, top + 3}}));
    f.part(inside(flat(light)), ellipse(lean, top, 4.4, 4));
    if (f.zx())
        f.part(
            f.b,
            polygon({{cx - 3, top - 18}, {cx - 5, top - 28}, {cx, top - 21}, {cx + 5, top - 28}, {cx + 3, top - 18}}));
    for (int s = -1; s <= 1; s += 2) {
        const Shape bite = s > 0 ? polygon({{cx + 19, top - 25}, {cx + 12, top - 18}, {cx + 19, top - 17}}) : Shape{};
        f.part(fur, ellipse(cx + s * 10, top - 17, 6.6, 6.8) - bite);
        f.part(inside(ear), ellipse(cx + s * 10.4, top - 16.4, 4, 4.4) - bite);
    }
    f.part(fur, smooth({{cx - 8.6, top - 9},
                        {cx - 6.4, top - 16},
                        {cx, top - 18},
                        {cx + 6.4, top - 16},
                        {cx + 8.6, top - 9},
                        {cx + 5, top - 3},
                        {cx - 5, top - 3}}));
    f.part(inside(flat(light)), ellipse(cx, top - 6.4, 5.4, 3.4));
    for (int s = -1; s <= 1; s += 2) {  // fists, raised
        f.part(fur, limb({{lean + s * 7.0, top - 2, 1.9}, {lean + s * 12, top - 1 + s * 0.5 * f.wave(1), 1.8}}));
        f.part(skin4, ellipse(lean + s * 12.6, top - 4.4 + s * 0.5 * f.wave(1), 2.3, 2.3));
    }
    const auto mark = [&](Colour c, double left, double up, double wide, double high) {  // smaller in small pictures
        f.part(inside(flat(c)), box(cx + left, top - up, cx + left + wide, top - up + high));
    };
    mark(f.plain() ? steel5 : f.eye, -5, 13, 4, 4);
    mark(f.plain() ? steel5 : f.eye, 1, 13, 4, 4);
    mark(night1, -3, 11, 2, 2);
    mark(night1, 1, 11, 2, 2);
    for (const int s : {-1, 1})  // he frowns
        f.part(inside(flat(night1)), limb({{cx + s * 6, top - 14.6, 0.7}, {cx + s * 1.4, top - 11.9, 0.7}}));
    f.feel({cx - 5, cx + 1, top - 13, 4, 4, fur, f.plain() ? night1 : f.eye});
    mark(red4, -1, 9, 2, 2);
    mark(night1, -4, 6, 8, 1);
    mark(steel5, -2, 6, 2, 3);
    mark(steel4, 0, 6, 2, 3);
    for (const int s : {-1, 1}) {
        f.bar(cx + (s > 0 ? 7 : -11), top - 8, 4, 1, steel4);
        f.bar(cx + (s > 0 ? 7 : -10), top - 6, 3, 1, steel4);
    }
}

void kerberos(Foe& f) {
    const Colour fur = f.a, mane = f.b, dark = lighter(f.a, -1);
    f.part(dark, limb({{9, -12, 2.6}, {17, -13, 2}, {21, -19 + f.wave(1.5), 1.1}}));
    f.pair(dark, limb({{10, -12, 4.6}, {12.6, -5, 2.8}, {13.6, -1.6, 2.6}}));
    f.part(fur, smooth({{-11, -22}, {11, -22}, {11, -12}, {6, -6}, {-6, -6}, {-11, -12}}));
    f.pair(fur, limb({{5.4, -14, 4}, {5.4, -5, 2.9}, {5.6, -1.6, 3.2}}));
    for (int i = 0; i < 3; ++i)  // claws
        for (const double paw : {-8.0, 3.0}) f.bar(paw + 2 * i, -1, 1, 1, steel5);
    // `turn`: px by which the head looks aside.
    const auto head = [&](double x, double y, double turn, double ahead, double size) {
        y -= f.wave(1.2, ahead) + 2 * f.back;
        const double w = 5.8 * size, snout = x + turn + f.look() * 0.8;
        x += f.look() * 0.5;
        f.part(mane,
               smooth({{x - w, y + 1}, {x + w, y + 1}, {x * 0.7 + w, y + 9}, {x * 0.7, y + 11}, {x * 0.7 - w, y + 9}}));
        if (!f.plain()) f.part(mane, polygon({{x - 2.5, y - 5}, {x + 2.5, y - 5}, {x, y - 14 * size}}));
        for (int s = -1; s <= 1; s += 2)  // ears
            f.part(dark, polygon({{x + s * w, y - 1}, {x + s * (w + 1.6), y - 11 * size}, {x + s * 1.4, y - 5.4}}));
        f.part(fur, smooth({{x - w, y - 3},
                            {x, y - 6.6 * size},
                            {x + w, y - 3},
                            {x + w * 0.9, y + 2},
                            {x + 3, y + 5},
                            {x - 3, y + 5},
                            {x - w * 0.9, y + 2}}));
        f.part(lighter(fur),
               smooth({{snout - 3, y}, {snout + 3, y}, {snout + 3.8, y + 4}, {snout, y + 6}, {snout - 3.8, y + 4}}));
        const double look = x + turn * 0.34;
        const Colour eye = f.plain() ? gold5 : f.eye;
        f.rows(look - 4, y - 4, "nn\neen", {{'n', night1}, {'e', eye}});
        f.rows(look + 1, y - 4, " nn\nnee", {{'n', night1}, {'e', eye}});
        f.feel({look - 4, look + 2, y - 3, 2, 1, f.zx() ? night2 : fur, eye});
        f.bar(snout - 1, y, 2, 2, night1);
        f.bar(snout - 3, y + 4, 6, 1, night1);
        f.bar(snout - 3, y + 5, 1, 1, steel5);
        f.bar(snout + 2, y + 5, 1, 1, steel5);
    };
    if (f.zx()) f.pair(mane, polygon({{13, -25}, {18, -22}, {22, -38}, {17, -33}}));
    head(-12.4, -22, -3, 0, 0.92);
    head(12.4, -22, 3, 0.33, 0.92);
    head(0, -27, 0, 0.66, 1.1);
}

void psychozoa(Foe& f) {
    const double pump = f.wave(1), lift = 4 * f.hit;
    const Colour bell = f.a, arm = f.b;
    for (int i = 0; i < 8; ++i) {  // thin arms that curl, and two broad ones with frills before them
        const double side = (i - 3.5) / 3.5, x = 11.5 * side, bend = f.wave(2, i * 0.17),
                     out = side * (2.4 + 6 * f.hit);
        f.part(i % 2 ? arm : lighter(arm, -1), limb({{x, -20, 1.6},
                                                     {x + bend * 0.6 + out * 0.4, -13 - lift * 1.4, 1.6},
                                                     {x - bend * 0.6 + out, -6 - lift * 2.6, 1.4},
                                                     {x + out * 1.4, -1.4 - lift * 4, 1.2},
                                                     {x + out * 1.4 + 3 * side, -1.8 - lift * 4.4, 0.9},
                                                     {x + out * 1.4 + 4.6 * side, -4 - lift * 4.4, 0.7}}));
    }
    for (const int s : {-1, 1}) {
        std::vector<Joint> frill;
        for (int i = 0; i < 6; ++i)
            frill.push_back({s * (3.4 + 1.4 * f.hit * i) + f.wave(0.5 * i, 0.2 * i), -19.0 + (3.1 - lift * 0.5) * i,
                             (i % 2 ? 2.9 : 2) - 0.2 * i});
        f.part(lighter(arm), limb(frill));
    }
    if (!f.plain()) f.pair(f.zx() ? bell : arm, smooth({{11, -26}, {14, -28}, {21, -35}, {20, -28}, {14, -22}}));
    if (f.zx()) f.part(f.b, polygon({{-7, -36}, {-10, -45}, {-3, -39}, {0, -46}, {3, -39}, {10, -45}, {7, -36}}));
    f.part(bell, smooth({{-14 - pump, -20},
                         {-14, -29},
                         {-8, -37 - pump},
                         {0, -39.5 - pump},
                         {8, -37 - pump},
                         {14, -29},
                         {14 + pump, -20},
                         {9, -17.6},
                         {4, -19.4},
                         {0, -17.4},
                         {-4, -19.4},
                         {-9, -17.6}}));
    // The folds of a brain, seen through the bell.
    const Colour fold = lighter(bell, -1);
    const auto groove = [&](std::vector<Joint> line) {
        f.part(inside(flat(f.zx() ? blue4 : fold)), limb(std::move(line)));
    };
    const double up = -pump;
    groove({{0, -39 + up, 0.6}, {-0.8, -33 + up, 0.6}, {0.6, -28, 0.6}});
    groove({{-4, -36 + up, 0.6}, {-7, -33 + up, 0.6}, {-4, -31, 0.6}, {-7, -28, 0.6}});
    groove({{5, -36 + up, 0.6}, {4, -32 + up, 0.6}, {8, -31, 0.6}, {6, -28, 0.6}});
    groove({{-11, -31, 0.6}, {-10, -27, 0.6}});
    groove({{11, -32, 0.6}, {10.6, -27, 0.6}});
    f.part(inside(flat(f.zx() ? night4 : lighter(bell, 2))), ellipse(-7, -34 - pump, 2.4, 1.2, -35));
    const double x = f.look();
    const Colour dark = lighter(bell, -2), eye = f.plain() ? gold5 : f.eye;
    f.part(inside(flat(dark)),
           smooth({{x - 11, -27}, {x, -24.6}, {x + 11, -27}, {x + 9, -20.6}, {x, -19.6}, {x - 9, -20.6}}));
    f.rows(x - 8, -26, "e\neee\neene\n eee", {{'n', night1}, {'e', eye}});
    f.rows(x + 4, -26, "   e\n eee\nenee\neee", {{'n', night1}, {'e', eye}});
    f.feel({x - 8, x + 4, -26, 4, 4, dark, eye});
    for (int i = -3; i <= 3; ++i)  // lights along the rim
        f.bar(4 * i + (i < 0 ? 0 : -1), -19.6 + (i % 2 ? 0.6 : 0), 2, 1, lighter(arm, i % 2 ? 2 : 1));
}

void xenotaur(Foe& f) {
    const double flick = f.wave(2), x = f.look() - 7;
    const Colour coat = f.a, trim = f.b;
    // The horse's body, with its rear to the right.
    f.part(trim, limb({{17, -18, 2}, {21, -15, 2.6}, {22 + flick, -9, 2.4}, {20 + flick, -3, 0.9}}));
    f.part(lighter(coat, -1), limb({{11, -13, 3.2}, {13.5, -7, 1.9}, {12, -2, 1.7}}) +
                                  limb({{-5, -12, 2.8}, {-3, -7, 1.8}, {-3.6, -2, 1.6}}));
    f.part(
        coat,
        smooth(
            {{-10, -19}, {-2, -21}, {8, -20.5}, {16, -20}, {19, -15}, {16, -10}, {6, -9.6}, {-6, -9.6}, {-11, -13}}));
    f.part(coat,
           limb({{15, -13, 3.8}, {18, -7, 2}, {16.6, -2, 1.8}}) + limb({{-8, -12, 3}, {-9.4, -7, 1.9}, {-9, -2, 1.8}}));
    for (double hoof : {16.6, 12.0, -3.6, -9.0})
        f.part(trim, polygon({{hoof - 2, -2.4}, {hoof + 1.6, -2.4}, {hoof + 2.2, 0.4}, {hoof - 2.6, 0.4}}));
    f.part(trim, smooth({{4, -21.5}, {12, -21.5}, {13, -15}, {8, -12}, {4, -15}}));  // saddle cloth
    // The man's body: chest, arms and a horned head.
    const double lean = -3 * f.hit + 2 * f.back;
    f.part(lighter(coat, -1), limb({{-1 + lean, -29, 2.5}, {3.4 + lean, -25, 2.2}, {0.4, -20, 1.9}}));
    f.part(
        coat,
        smooth(
            {{-12, -16}, {-12.5, -24}, {-14 + lean, -31}, {-7 + lean, -33}, {0.6 + lean, -31}, {-1, -24}, {-2, -16}}));
    f.part(trim, smooth({{-11 + lean, -30}, {-7 + lean, -27.6}, {-2 + lean, -30}, {-4, -24}, {-7, -21.6}, {-10, -24}}));
    const double hx = x + lean;
    f.part(trim, limb({{hx - 3, -39, 1.8}, {hx - 8, -41, 1.6}, {hx - 9, -46, 0.8}}) +
                     limb({{hx + 3, -39, 1.8}, {hx + 8, -41, 1.6}, {hx + 9, -46, 0.8}}));
    if (!f.plain()) f.part(trim, polygon({{hx - 3, -40}, {hx - 4, -48}, {hx, -43}, {hx + 4, -48}, {hx + 3, -40}}));
    f.part(coat,
           smooth({{hx - 4.6, -36}, {hx - 3, -41}, {hx + 3, -41}, {hx + 4.6, -36}, {hx + 2, -31}, {hx - 2, -31}}));
    f.part(lighter(coat), smooth({{hx - 2.4, -35}, {hx + 2.4, -35}, {hx + 2, -31}, {hx, -30}, {hx - 2, -31}}));
    f.bar(hx - 3, -38, 2, 1, f.plain() ? gold5 : f.eye);
    f.bar(hx + 1, -38, 2, 1, f.plain() ? gold5 : f.eye);
    f.feel({hx - 3, hx + 1, -38, 2, 1, coat, f.plain() ? gold5 : f.eye});
    // The spear.
    const double grip = -17 + lean;
    if (f.hit < 0.5) {
        f.part(earth3, limb({{grip - f.back * 4, 0, 0.9}, {grip + f.back * 6, -39, 0.9}}));
        f.part(steel5, polygon({{grip - 2.4 + f.back * 6, -38},
                                {grip + f.back * 6, -47},
                                {grip + 2.4 + f.back * 6, -38},
                                {grip + f.back * 6, -36}}));
        if (!f.plain()) f.part(trim, limb({{grip - 2.5 + f.back * 6, -36, 1.1}, {grip + 2.5 + f.back * 6, -36, 1.1}}));
        f.part(coat, limb({{-12 + lean, -29, 2.5}, {-16 + lean, -25, 2.2}, {grip, -21, 2}}));
    } else
        f.part(coat, limb({{-12 + lean, -29, 2.5}, {-18 + lean, -30, 2.2}, {-23 + lean, -29, 2}}));
}
}
