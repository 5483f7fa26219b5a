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

void moleculoid(Foe& f) {
    const int balls = f.plain() ? 3 : f.ex() ? 5 : 6;
    const bool sealed = f.word == "sealed" || f.word == "weeps";
    const double lift = (sealed ? -3 : -21) + f.wave(1), reach = sealed ? 9.5 : 14.5 - 6 * f.back + 4 * f.hit;
    const double start = sealed ? 0 : f.word == "charge" ? 360 * f.t : 360 * f.t / balls;
    const auto ball = [&](int i, bool front) {
        const double a = (start + 360.0 * i / balls - 90) * pi / 180;
        const double depth = maths::sin(a);
        if ((depth > 0.2) != front) return;
        const double x = reach * maths::cos(a), y = lift + reach * depth;
        f.part(steel4, limb({{x * 0.64, lift + (y - lift) * 0.64, 1.5}, {x, y, 1.5}}));
        f.part(f.b, ellipse(x, y, 4.7, 4.7));
        f.bar(x - 2.4, y - 3, 2, 1, lighter(f.b, 2));
    };
    for (int i = 0; i < balls; ++i) ball(i, false);
    f.part(f.a, ellipse(0, lift, 8.4, 8.4));
    for (int i = 0; i < balls; ++i) ball(i, true);
    const double x = f.look() - f.hit;
    f.part(flat(steel5), ellipse(x, lift, 5.6, 4.6));
    f.part(inside(f.plain() ? blue3 : red3), ellipse(x - (f.side ? 1 : 0), lift, 2.9, 3.6));
    f.bar(x - (f.side ? 2 : 1), lift - 1.6, 2, 3, night1);
    f.bar(x - (f.side ? 3 : 2), lift - 2.6, 1, 1, steel5);
    if (f.word == "weeps")  // a tear; moleculoid weeps for the friend next to him
        f.part(teal5, smooth({{x - 3, lift + 2 + 12 * f.t},
                              {x - 0.8, lift + 6 + 12 * f.t},
                              {x - 3, lift + 8 + 12 * f.t},
                              {x - 5.2, lift + 6 + 12 * f.t}}));
    if (sealed) {  // the eye is half closed, and two clamps hold the body
        f.part(inside(flat(lighter(f.a, -1))), box(-9, lift - 9, 9, lift - 0.6));
        for (int side : {-1, 1}) {
            f.part(steel4, path({{side * 5.0, lift - 17, 1.7},
                                 {side * 13.0, lift - 13, 1.7},
                                 {side * 17.0, lift - 5, 1.7},
                                 {side * 17.0, lift + 6, 1.7},
                                 {side * 13.0, lift + 14, 1.7},
                                 {side * 5.0, lift + 17, 1.7}}));
            f.part(gold4, box(side * 17.0 - 2, lift - 1, side * 17.0 + 2, lift + 2));
        }
        for (double y : {lift - 18, lift + 17}) {
            f.part(steel5, box(-8, y - 2, 8, y + 2));
            f.part(inside(flat(red4)), box(-1.6, y - 1, 1.6, y + 1));
        }
    } else if (f.mood == Foe::struck)  // squeezed shut
        f.part(inside(flat(lighter(f.a, -1))), box(-9, lift - 9, 9, lift - 0.6) + box(-9, lift + 1, 9, lift + 9));
    else if (f.back > 0 || f.hit > 0 || f.mood == Foe::exerted)
        f.part(inside(flat(lighter(f.a, -1))),
               polygon({{-9, lift - 9}, {9, lift - 9}, {9, lift - 5}, {x, lift - 1.6}, {-9, lift - 5}}));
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
    for (int s = -1; s <= 1; s += 2) {  // the raised wings
        const auto at = [&](double px, double py, double share) { return Point{s * px, py - lift * share}; };
        f.part(dark, polygon({at(5, -27, 0), at(14, -31, 0.5), at(21, -26, 0.8), at(17, -20, 0.6), at(14.5, -20, 0.5),
                              at(13, -15, 0.4), at(10, -17, 0.2), at(7, -12, 0)}));
        f.part(wing,
               polygon({at(4, -28, 0), at(12, -33, 0.5), at(20, -41, 1), at(21.5, -33, 1), at(18.5, -33, 0.9),
                        at(19, -26, 0.8), at(15.5, -27, 0.6), at(14.5, -21, 0.5), at(11, -23, 0.3), at(8, -18, 0)}));
        f.part(inside(flat(lighter(wing, -1))),
               limb({{at(8, -26, 0.2).x, at(8, -26, 0.2).y, 0.5}, {at(18, -35, 0.9).x, at(18, -35, 0.9).y, 0.5}}));
    }
    f.part(dark, polygon({{-4, -9}, {4, -9}, {6, -2}, {2, -4}, {0, -0.5}, {-2, -4}, {-6, -2}}));  // tail
    const double drop = 3 * f.hit;
    f.pair(body, limb({{4, -11, 3}, {5.5, -6 + drop, 1.7}}));
    f.pair(steel5, limb({{5.5, -5 + drop, 1.2}, {3.5, -0.5 + drop, 0.8}}) +
                       limb({{5.5, -5 + drop, 1.2}, {6.5, 0 + drop, 0.8}}) +
                       limb({{5.5, -5 + drop, 1.2}, {9.2, -1.5 + drop, 0.8}}));
    f.part(body, smooth({{-6, -26}, {-7.5, -18}, {-5, -10}, {0, -8}, {5, -10}, {7.5, -18}, {6, -26}, {0, -29}}));
    f.part(inside(flat(lighter(body))), polygon({{-5, -22}, {0, -19}, {5, -22}, {3, -16}, {0, -13}, {-3, -16}}));
    f.part(inside(flat(lighter(body, -1))), box(-4, -12, 4, -11));
    // The head, with a crest and a hooked beak.
    if (f.plain())
        f.part(wing,
               polygon({{x - 4, -32}, {x - 7, -39}, {x - 2, -36}, {x, -41}, {x + 2, -36}, {x + 7, -39}, {x + 4, -32}}));
    else
        f.part(f.zx() ? body : wing, polygon({{x - 4, -32},
                                              {x - 9, -42},
                                              {x - 4, -38},
                                              {x - 3, -45},
                                              {x, -38},
                                              {x + 3, -45},
                                              {x + 4, -38},
                                              {x + 9, -42},
                                              {x + 4, -32}}));
    f.part(body, smooth({{x - 5, -28}, {x - 5, -33}, {x, -36.5}, {x + 5, -33}, {x + 5, -28}, {x, -26}}));
    f.part(steel5, polygon({{x - 2.2, -31}, {x + 2.2, -31}, {x + 1, -27}, {x - 0.6, -25}}));
    f.bar(x - 4, -33, 2, 2, f.ex() ? f.eye : night1);
    f.bar(x + 2, -33, 2, 2, f.ex() ? f.eye : night1);
    f.feel({x - 4, x + 2, -33, 2, 2, body, f.ex() ? f.eye : night1});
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
    // Neck and hood.
    if (f.zx())
        f.part(f.b,
               polygon({{x - 4, -38}, {x - 8, -46}, {x - 2, -41}, {x, -48}, {x + 2, -41}, {x + 8, -46}, {x + 4, -38}}));
    if (f.ex()) f.pair(f.b, polygon({{7, -32}, {10, -30}, {14, -42}, {9, -38}}));
    f.part(scale, smooth({{x - 5, -40},
                          {x + 5, -40},
                          {x + 11, -33 - sway},
                          {x + 11.5, -27},
                          {x + 6.5, -20},
                          {5, -10},
                          {-5, -10},
                          {x - 6.5, -20},
                          {x - 11.5, -27},
                          {x - 11, -33 - sway}}));
    f.part(inside(flat(lighter(scale, -1))), ellipse(x - 8, -29, 1.8, 3.6, -12) + ellipse(x + 8, -29, 1.8, 3.6, 12));
    f.part(inside(belly),
           smooth({{x - 3.4, -29}, {x + 3.4, -29}, {x * 0.6 + 4, -20}, {3.4, -11}, {-3.4, -11}, {x * 0.6 - 4, -20}}));
    for (int i = 0; i < 5; ++i)
        f.part(inside(flat(lighter(belly, -1))), box(-4 + x * 0.7, -26.4 + i * 3.4, 4 + x * 0.7, -25.5 + i * 3.4));
    f.part(
        scale,
        smooth({{x - 5.4, -33}, {x - 5, -39}, {x, -42}, {x + 5, -39}, {x + 5.4, -33}, {x + 2.6, -29}, {x - 2.6, -29}}));
    f.bar(x - 4, -37, 2, 2, f.plain() ? gold5 : f.eye);
    f.bar(x + 2, -37, 2, 2, f.plain() ? gold5 : f.eye);
    f.bar(x - 3, -37, 1, 2, night1);
    f.bar(x + 2, -37, 1, 2, night1);
    f.feel({x - 4, x + 2, -37, 2, 2, scale, f.plain() ? night1 : f.eye});
    f.bar(x - 2.6, -31, 1, 3, steel5);
    f.bar(x + 1.8, -31, 1, 3, steel5);
    if (sway > 0 || f.hit > 0) {
        f.bar(x - 0.5, -31, 1, 4, red4);
        f.bar(x - 1.5, -27, 1, 1, red4);
        f.bar(x + 0.5, -27, 1, 1, red4);
    }
}

void pyrowyrm(Foe& f) {
    const double breath = f.wave(0.7), x = f.look() - 3 * f.hit + 2 * f.back, flap = f.wave(2);
    const Colour skin = f.a, plate = f.b;
    f.part(skin, limb({{4, -5, 5}, {13, -3.6, 3.8}, {19, -6, 2.4}, {21, -11, 1.2}}));
    f.part(plate, polygon({{18.5, -10}, {24.5, -12}, {21.5, -18}}));
    for (int s = -1; s <= 1; s += 2) {  // two small wings
        const double up = flap + 4 * f.back;
        f.part(plate, polygon({{s * 6.0, -26},
                               {s * 12.0, -33 - up},
                               {s * 20.0, -34 - up},
                               {s * 21.0, -26 - up / 2},
                               {s * 17.5, -27},
                               {s * 16.5, -20},
                               {s * 13.0, -23},
                               {s * 9.0, -18}}));
        f.part(skin, limb({{s * 6.0, -25, 1.5}, {s * 12.0, -32.6 - up, 1.2}, {s * 20.0, -34 - up, 0.8}}));
        f.part(inside(flat(lighter(plate, -1))), limb({{s * 12.0, -32 - up, 0.5}, {s * 16.0, -22, 0.5}}));
    }
    f.part(skin, smooth({{-7, -30},
                         {7, -30},
                         {9.5 + breath, -20},
                         {8, -10},
                         {9, -2},
                         {4, 0.4},
                         {-5, 0.4},
                         {-9, -3},
                         {-8, -10},
                         {-9.5 - breath, -20}}));
    f.part(plate,
           smooth({{-4, -28}, {4, -28}, {6 + breath, -19}, {5, -9}, {5, -1}, {-5, -1}, {-5, -9}, {-6 - breath, -19}}));
    for (int i = 0; i < 6; ++i) f.part(inside(flat(lighter(plate, -1))), box(-8, -25 + i * 4, 8, -24.1 + i * 4));
    // The head: horns, brow and snout.
    const double y = -f.back * 2;
    const Colour horn = f.plain() ? earth4 : f.ex() ? red3 : gold4;
    for (int s = -1; s <= 1; s += 2) {
        f.part(horn, limb({{x + s * 4.0, -38 + y, 2}, {x + s * 8.4, -41 + y, 1.6}, {x + s * 10.0, -46 + y, 0.6}}));
        f.part(plate, polygon({{x + s * 5.0, -36 + y},
                               {x + s * 12.4, -37 + y},
                               {x + s * 8.0, -33 + y},
                               {x + s * 10.6, -30 + y},
                               {x + s * 5.0, -30 + y}}));
    }
    if (!f.plain()) f.part(horn, polygon({{x - 3, -39 + y}, {x, -47 + y}, {x + 3, -39 + y}}));
    if (f.zx())
        f.part(horn, polygon({{x - 6, -38 + y}, {x - 6.5, -46 + y}, {x - 2, -39 + y}}) +
                         polygon({{x + 6, -38 + y}, {x + 6.5, -46 + y}, {x + 2, -39 + y}}));
    f.part(skin, smooth({{x - 6.4, -35 + y},
                         {x - 4, -40 + y},
                         {x, -41 + y},
                         {x + 4, -40 + y},
                         {x + 6.4, -35 + y},
                         {x + 4, -31 + y},
                         {x - 4, -31 + y}}));
    f.part(lighter(skin, f.ex() ? 0 : 1), polygon({{x - 1.6, -38 + y},
                                                   {x + 1.6, -38 + y},
                                                   {x + 3, -33 + y},
                                                   {x + 4, -27 + y},
                                                   {x + 1.6, -25 + y},
                                                   {x - 1.6, -25 + y},
                                                   {x - 4, -27 + y},
                                                   {x - 3, -33 + y}}));
    for (int s = -1; s <= 1; s += 2) {
        f.part(inside(flat(night1)),
               polygon({{x + s * 1.6, -33.4 + y}, {x + s * 7.4, -39 + y}, {x + s * 7.0, -33 + y}}));
        f.bar(x + (s < 0 ? -5 : 3), -36 + y, 3, 2, f.ex() ? red4 : f.plain() ? gold5 : f.eye);
        f.bar(x + (s < 0 ? -3 : 2), -29 + y, 1, 1, night1);
        f.bar(x + (s < 0 ? -4 : 3), -26 + y, 1, 3, steel5);
    }
    f.feel({x - 5, x + 3, -36 + y, 3, 2, night1, f.ex() ? red4 : f.plain() ? gold5 : f.eye});
    if (f.hit > 0) {
        f.part(flat(red1), ellipse(x - 1, -26.6 + y, 4, 2.4));
        f.bar(x - 3, -28 + y, 1, 2, steel5);
        f.bar(x + 1, -28 + y, 1, 2, steel5);
    }
}

void slinky(Foe& f) {
    const double bob = f.wave(1.5) + 5 * f.back - 12 * f.hit, x = f.look();
    const double top = -17 + bob, lean = -10 * f.hit;
    f.part(skin3, limb({{9, -2, 1.3}, {16, -1.6, 1.2}, {20, -5, 1.1}, {18, -10, 1}, {20, -13, 0.8}}));
    // The body is a spring.
    const int coils = 5;
    for (int i = coils; i >= 0; --i) {
        const double share = double(i) / coils;
        const double cy = mix(top, -2.2, share), cx = lean * (1 - share) * (1 - share);
        f.part(i == coils ? steel3 : steel4, ellipse(cx, cy, 8.6, 2.4));
        f.part(inside(flat(night3)), ellipse(cx, cy - 0.9, 6.2, 0.8));
    }
    const double cx = x + lean;
    const Colour fur = f.a, ear = f.plain() ? skin4 : f.ex() ? skin5 : f.b;
    for (int s = -1; s <= 1; s += 2)
        f.part(fur, limb({{lean + s * 7.0, top - 3, 1.8}, {lean + s * 11.5, top - 5 + s * 0.5 * f.wave(1), 1.5}}));
    f.part(skin4, ellipse(lean - 12.5, top - 5.4, 1.5, 1.5) + ellipse(lean + 12.5, top - 5.4, 1.5, 1.5));
    f.part(
        fur,
        smooth({{lean - 8, top + 1}, {lean - 6, top - 7}, {lean + 6, top - 7}, {lean + 8, top + 1}, {lean, top + 3}}));
    if (f.zx())
        f.part(
            f.b,
            polygon({{cx - 3, top - 17}, {cx - 5, top - 27}, {cx, top - 20}, {cx + 5, top - 27}, {cx + 3, top - 17}}));
    for (int s = -1; s <= 1; s += 2) {
        f.part(fur, ellipse(cx + s * 9.5, top - 16.5, 6.4, 6.6));
        f.part(inside(ear), ellipse(cx + s * 9.5 + s * 0.3, top - 15.8, 3.9, 4.3));
    }
    f.part(fur, smooth({{cx - 8, top - 9},
                        {cx - 6, top - 15},
                        {cx, top - 17},
                        {cx + 6, top - 15},
                        {cx + 8, top - 9},
                        {cx + 3, top - 4},
                        {cx - 3, top - 4}}));
    f.part(inside(flat(lighter(fur, f.zx() ? 2 : 1))), ellipse(cx, top - 6.6, 4, 2.6));
    f.bar(cx - 4.6, top - 12, 2, 3, f.plain() ? night1 : f.eye);
    f.bar(cx + 2.6, top - 12, 2, 3, f.plain() ? night1 : f.eye);
    if (f.plain()) {
        f.bar(cx - 4.6, top - 12, 1, 1, steel5);
        f.bar(cx + 2.6, top - 12, 1, 1, steel5);
    }
    f.feel({cx - 4.6, cx + 2.6, top - 12, 2, 3, fur, f.plain() ? night1 : f.eye});
    f.bar(cx - 1, top - 9, 2, 2, red4);
    f.bar(cx - 1, top - 6, 2, 2, steel5);
    f.bar(cx - 9, top - 8, 3, 1, steel3);
    f.bar(cx + 6, top - 8, 3, 1, steel3);
}

void kerberos(Foe& f) {
    const Colour fur = f.a, mane = f.b;
    const double roar = f.hit;
    f.part(fur, limb({{10, -12, 2.4}, {17, -15, 2}, {19, -20 + f.wave(1.5), 1.2}}));
    f.part(fur, smooth({{-12, -22}, {12, -22}, {14, -10}, {10, -4}, {-10, -4}, {-14, -10}}));
    for (int s = -1; s <= 1; s += 2) {
        f.part(fur, limb({{s * 11.0, -12, 4}, {s * 11.5, -4, 3}, {s * 12.0, -1.6, 3.2}}));
        f.part(fur, limb({{s * 4.6, -12, 3.8}, {s * 4.6, -4, 2.9}, {s * 4.6, -1.5, 3.2}}));
        f.bar(s * 4.6 - 2, -1, 1, 1, steel5);
        f.bar(s * 4.6 + 1, -1, 1, 1, steel5);
        f.bar(s * 12.0 - 2, -1, 1, 1, steel5);
        f.bar(s * 12.0 + 1, -1, 1, 1, steel5);
    }
    f.part(mane, polygon({{-9, -21}, {9, -21}, {6, -13}, {3, -15}, {0, -9}, {-3, -15}, {-6, -13}}));
    const auto head = [&](double x, double y, double ahead, double size) {
        const double up = f.wave(1.2, ahead);
        y -= up + 2 * f.back - roar;
        x += f.look() * 0.8;
        const double w = 5.8 * size;
        if (!f.plain()) f.part(mane, polygon({{x - 2.5, y - 6}, {x + 2.5, y - 6}, {x, y - 14 * size}}));
        f.part(fur, polygon({{x - w, y - 3},
                             {x - w - 0.6, y - 11},
                             {x - 1.5, y - 6},
                             {x + 1.5, y - 6},
                             {x + w + 0.6, y - 11},
                             {x + w, y - 3}}));
        f.part(fur, smooth({{x - w, y - 4},
                            {x, y - 7},
                            {x + w, y - 4},
                            {x + w, y + 1},
                            {x + 3, y + 6},
                            {x - 3, y + 6},
                            {x - w, y + 1}}));
        f.part(lighter(fur),
               smooth({{x - 3, y - 0.4}, {x + 3, y - 0.4}, {x + 3.2, y + 5}, {x, y + 6.6}, {x - 3.2, y + 5}}));
        f.bar(x - 1, y, 2, 2, night1);
        const Colour eye = f.plain() ? gold5 : f.eye;
        f.bar(x - 5, y - 4, 3, 2, night1);
        f.bar(x + 2, y - 4, 3, 2, night1);
        f.bar(x - 4, y - 3, 2, 1, eye);
        f.bar(x + 2, y - 3, 2, 1, eye);
        f.feel({x - 4, x + 2, y - 3, 2, 1, night1, eye});
        if (roar > 0) {
            f.part(flat(red1), ellipse(x, y + 5, 3, 2.6 * roar));
            f.part(inside(flat(gold4)), ellipse(x, y + 5.6, 1.6, 1.4 * roar));
            f.bar(x - 2.6, y + 3, 1, 1, steel5);
            f.bar(x + 1.8, y + 3, 1, 1, steel5);
        } else {
            f.bar(x - 2, y + 4, 1, 1, steel5);
            f.bar(x + 1, y + 4, 1, 1, steel5);
        }
    };
    if (f.zx()) f.pair(mane, polygon({{13, -25}, {18, -22}, {22, -38}, {17, -33}}));
    head(-12, -24, 0, 0.92);
    head(12, -24, 0.33, 0.92);
    head(0, -27, 0.66, 1.06);
}

void psychozoa(Foe& f) {
    const double pump = f.wave(1), lift = 4 * f.hit;
    const Colour bell = f.a, arm = f.b;
    for (int i = 0; i < 6; ++i) {
        const double x = -10 + 4 * i, bend = f.wave(2.2, i * 0.17), out = (i - 2.5) * (0.9 + 1.8 * f.hit);
        f.part(i % 2 ? arm : lighter(arm, -1), limb({{x, -20, 2},
                                                     {x + bend * 0.5 + out, -14 - lift * 1.4, 2},
                                                     {x - bend * 0.6 + out * 2, -7 - lift * 2.6, 1.7},
                                                     {x + bend + out * 2.6, -1 - lift * 4, 1.1}}));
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
    const double x = f.look();
    f.part(inside(flat(lighter(bell, -2))), smooth({{x - 9, -25}, {x + 9, -25}, {x + 8, -21}, {x - 8, -21}}));
    f.bar(x - 6, -25, 3, 3, f.plain() ? gold5 : f.eye);
    f.bar(x + 3, -25, 3, 3, f.plain() ? gold5 : f.eye);
    f.bar(x - 5, -24, 1, 2, night1);
    f.bar(x + 4, -24, 1, 2, night1);
    f.feel({x - 6, x + 3, -25, 3, 3, lighter(bell, -2), f.plain() ? gold5 : f.eye});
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
