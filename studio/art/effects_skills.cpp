// Effects of the party's skills and combos. What flies goes to the right, its bright end in front.
#include <algorithm>

#include "battle/attacks/pulses.h"
#include "enemies.h"
#include "fighters.h"
#include "icons.h"
#include "panels.h"
#include "runtime/maths.h"
#include "strikes.h"

namespace {
// ---- Balls and moons ----
Picture draw_comet(const Sprite& s) {  // its tail flickers, its size stays the same
    const double lick = 1.2 * s.wave();
    Drawing d = s.drawing();
    d.part(flat(gold3),
           smooth({{12, 0}, {9, -6.4}, {3, -6}, {-5, -3.4 + lick}, {-12, lick}, {-5, 3.4 + lick}, {3, 6}, {9, 6.4}}));
    d.part(inside(flat(gold4)), smooth({{11, 0}, {8, -4.6}, {2, -4}, {-7, lick}, {2, 4}, {8, 4.6}}));
    d.part(inside(flat(steel5)), ellipse(6.4, 0, 3.6, 3.4));
    return d.finish();
}
Picture draw_hydroball(const Sprite& s) {  // flies at the height of the heroine's cannon, rings of spray behind it
    constexpr double y = -14;
    const double lick = 1.8 * s.wave();
    Drawing d = s.drawing();
    for (int ring = 3; ring >= 0; --ring)
        d.part(flat(ring % 2 ? blue4 : blue5),
               crescent({1.0 - 8 * ring + lick * 0.5, y}, 12.0 - 2 * ring, 3.6 - 0.4 * ring, 110, 250));
    d.part(blue3, ellipse(7, y, 10, 10));
    d.part(inside(flat(blue4)), ellipse(8, y - 1, 6.6, 6.6));
    d.part(inside(flat(steel5)), ellipse(9.6, y - 3, 3, 2.4));
    return d.finish();
}
void moon(Drawing& d, double r, double turn, bool grey) {
    d.part(grey ? steel2 : steel4, ellipse(0, 0, r, r));
    constexpr Joint craters[] = {
        {-0.4, -0.3, 0.24}, {0.36, 0.1, 0.3}, {-0.1, 0.52, 0.17}, {0.2, -0.58, 0.14}, {-0.62, 0.26, 0.12}};
    for (const Joint& c : craters) {
        const double a = turn * pi / 180, x = r * (c.x * maths::cos(a) - c.y * maths::sin(a)),
                     y = r * (c.x * maths::sin(a) + c.y * maths::cos(a));
        d.part(inside(flat(grey ? steel1 : steel3)), ellipse(x, y, r * c.radius, r * c.radius));
        d.part(inside(flat(grey ? night5 : steel2)),
               ellipse(x, y, r * c.radius, r * c.radius) - ellipse(x + 1, y + 1, r * c.radius, r * c.radius));
    }
}
// Sprite 1: dust gathers until it is a moon. Sprite 2: the moon flies and turns.
Picture draw_thrown_moon(const Sprite& s) {
    Drawing d = from_middle(s);
    const bool flies = s.number() == 2;
    if (!flies && s.frame < 6)
        for (int i = 0; i < 12; ++i) {
            const double a = i * 2.4 + 0.5 * s.frame, far = (31 - 4.0 * s.frame) * (0.65 + 0.35 * (i % 3));
            if (far > 5.0 * (s.frame - 2))
                d.part(i % 2 ? violet4 : steel3, ellipse(far * maths::cos(a), far * maths::sin(a), 1.8, 1.6));
        }
    if (!flies && s.frame < 3) return d.finish();
    if (!flies && s.frame == 6) {
        flash(d, {0, 0}, 34, Ramp::violet);
        return d.picture;
    }
    const bool grows = !flies && s.frame < 6;
    moon(d, grows ? 7.0 + 5 * (s.frame - 3) : 22, flies ? 22.5 * s.frame : 0, grows);
    Picture p = d.finish();
    if (!grows) {
        outline(p, violet5);
        outline(p, violet4);
        outline(p, glass(violet3));
    }
    if (!flies) return p;
    Drawing stones = from_middle(s);
    for (int i = 0; i < 3; ++i) {
        const double a = 2 * pi * (i / 3.0 + s.phase() / 3);
        stones.part(steel2, boulder(29.5 * maths::cos(a), 29.5 * maths::sin(a), 4.4, 3.8, i));
    }
    put(stones, p);
    return stones.finish();
}

// ---- Fists ----
Picture draw_clone_punch(const Sprite& s) {  // the fist flies until frame `lands`, then it hits in a flash
    constexpr int lands = 9;
    constexpr Colour c = blue3;
    const double r = s.height * 0.31;
    Drawing d = from_middle(s);
    if (s.frame < lands) {
        const double x = r * 0.1;
        for (int i = 0; i < 4; ++i)
            d.line({x - r * 1.5, -r * 0.5 + r * 0.34 * i},
                   {x - r * 1.5 - 4 - (i * 5 + s.frame * 3) % 7, -r * 0.5 + r * 0.34 * i}, of(ramp(c), 5));
        Drawing own = layer(d);
        fist(own, {x, 0}, r, c);
        put(d, own.finish());
    } else {
        flash(d, {r * 0.8, 0}, s.height / 2.0 - 1, ramp(c), 10 * s.frame);
        Drawing own = layer(d);
        own.part(c, ellipse(-r * 0.1, 0, r * 0.55, r * 0.85));
        for (int i = 0; i < 4; ++i) own.part(lighter(c), ellipse(r * 0.3, r * (-0.6 + 0.4 * i), r * 0.24, r * 0.22));
        put(d, own.finish());
    }
    return mirrored(d.picture);
}
// A fist comes out of a rift in the air, draws back and strikes. It meets its twin, which is mirrored, in the middle of
// the enemy; both press him, then turn to splinters.
Picture draw_phase_punch(const Sprite& s) {
    constexpr int lands = 11, breaks = 14;
    constexpr double r = 14, rift = -56;
    constexpr double open[] = {0.35, 0.8, 1.1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0.9, 0.7, 0.45, 0.25, 0.1};
    constexpr double far[] = {60, 60, 50, 38, 34, 36,   39,
                              42, 44, 45, 27, 11, 10.4, 11.4};  // of the fist from the middle
    const int age = s.frame;
    Drawing d = from_middle(s);
    const double wide = 5.5 * open[age], high = 21 * open[age];
    light(d, ellipse(rift, 0, wide, high), Ramp::violet, 4);
    d.part(flat(violet1), ellipse(rift, 0, wide - 1, high - 1.5));
    d.part(inside(flat(violet2)), crescent({rift, 0}, wide - 1, 2, 120, 300).scaled(1, high / std::max(1.0, wide)));
    if (age > 1 && age < breaks) {
        const double x = -far[age], squeezed = age >= lands ? 0.82 : 1,
                     shakes = age > 6 && age < 10 ? age % 2 - 0.5 : 0;
        Drawing own = layer(d);
        own.part(violet2, limb({{rift, 0, 5}, {std::max(rift, x - r), shakes, 6.4}}));
        own.bend = [=](Point p) { return Point{x + (p.x - x) * squeezed, p.y / std::sqrt(squeezed)}; };
        fist(own, {x, shakes}, r, violet3);
        Picture p = own.finish();
        for (int y = 0; y < p.height; ++y)  // what is still behind the rift
            for (int left = 0; left < d.place({rift, 0}).x; ++left) p.dot(left, y, clear);
        put(d, p);
        if (age == 10)
            for (int i = -2; i <= 2; ++i)
                d.line({x - 15.0 - 3 * std::abs(i), 5.0 * i}, {x - 27.0 + 2 * std::abs(i), 5.0 * i}, violet5);
        if (age > 5 && age < 10) flash(d, {x + 13, 0}, 1.5 * (age - 4), Ramp::violet, 25 * age);
    }
    if (age >= lands && age < breaks) flash(d, {0, 0}, age == lands ? 26 : 30 - 7.0 * (age - lands), Ramp::violet, 15);
    if (age >= breaks) {
        Dice dice("splinters");
        const double t = (age - breaks + 1) / 4.0;
        for (int i = 0; i < 16; ++i) {
            const double up = dice.between(-13, 13), back = dice.between(4, 34),
                         size = dice.between(3.4, 7) * (1.25 - t), x = -back - 20 * t * dice.between(0.5, 1),
                         turn = dice.between(0, 360);
            d.part(flat(i % 3 ? violet4 : violet5), polygon({{-size, 0}, {0, -size * 0.5}, {size, 0}, {0, size * 0.5}})
                                                        .turned(turn + 90 * t)
                                                        .moved(x, up * (1 + 0.4 * t)));
        }
    }
    return d.picture;
}
Picture draw_hanging_fist(const Sprite& s) {  // hangs over the enemy before it falls
    Drawing d = s.drawing();
    for (int i = 0; i < 4; ++i) d.line({-4.5 + 3 * i, -11}, {-4.5 + 3 * i, -14.0 - (i * 5 + s.frame) % 3}, gold5);
    Drawing own = layer(d);
    fist(own, {0, 3}, 10, gold3, 90);
    put(d, own.finish());
    return d.picture;
}
// An iron glove with a rocket in its cuff. Sprites 1, 2, 3 come from above, from below, from the upper left.
Picture draw_propulsion(const Sprite& s) {
    constexpr double r = 12.5, cuff = -13;
    const double turn = s.number() == 2   ? -90
                        : s.number() == 3 ? 38
                                          : 90,
                 a = turn * pi / 180, lick = s.wave(), flame = 21 + 4 * lick;
    Drawing d = s.drawing();
    const auto at = [&](const Shape& shape) { return shape.turned(turn); };
    Drawing fire = layer(d);
    const auto jet = [&](double wide, double far, double bent) {
        return at(smooth({{cuff, -wide},
                          {cuff - far * 0.4, -wide * 0.85 + bent},
                          {cuff - far, -bent},
                          {cuff - far * 0.45, wide * 0.7 + bent},
                          {cuff, wide}}));
    };
    fire.part(flat(red4), jet(7, flame, 1.6 * lick));
    fire.part(inside(flat(gold4)), jet(5, flame * 0.74, -1.2 * lick));
    fire.part(inside(flat(steel5)), jet(3, flame * 0.46, 0.6 * lick));
    outline(fire.picture, red3);
    outline(fire.picture, glass(red2));
    put(d, fire.picture);
    for (int i = 0; i < 5; ++i) {  // sparks that it leaves behind
        const double back = std::fmod(i * 7.0 + 3.4 * s.frame, 17), aside = (i * 5 % 7 - 3) * (0.8 + back / 22);
        const Point spark{cuff - 12 - back, aside};
        d.bar(spark.x * maths::cos(a) - spark.y * maths::sin(a), spark.x * maths::sin(a) + spark.y * maths::cos(a),
              back < 9 ? 2 : 1, back < 9 ? 2 : 1, back < 9 ? gold5 : red4);
    }
    Drawing own = layer(d);
    fist(own, {4 * maths::cos(a), 4 * maths::sin(a)}, r, red3, turn);
    own.part(night5, at(polygon({{cuff - 2, -5}, {-6, -8}, {-6, 8}, {cuff - 2, 5}})));
    own.part(inside(flat(gold4)), at(box(-8.4, -9, -6.4, 9)));
    put(d, own.finish());
    return d.picture;
}
// An arm out of a vortex; its twin (sprite 2) is mirrored, and the fists meet.
Picture draw_meeting_fists(const Sprite& s) {
    Drawing d = s.drawing();
    const double out = std::min(1.0, s.frame / 12.0), open = s.frame < 4    ? 0.25 * (s.frame + 1)
                                                             : s.frame > 27 ? 0.2 * (32 - s.frame)
                                                                            : 1;
    const double back = s.frame > 20 ? std::min(1.0, (s.frame - 20) / 8.0) : 0, x = -26 + 40 * out - 30 * back;
    Drawing own = layer(d);
    own.part(violet2, ellipse(-25, 0, 6 * open, 17 * open));
    own.part(flat(violet1), ellipse(-24.4, 0, 4 * open, 13 * open));
    own.part(violet3, limb({{-26, 0, 4.5}, {x, 0, 5.2}}));
    if (out > 0.2 && back < 0.9) fist(own, {x, 0}, 9.5, violet3);
    put(d, own.finish());
    d.part(flat(violet4), (ellipse(-25, 0, 6.6 * open, 17.6 * open) - ellipse(-24, 0, 5.4 * open, 15.6 * open) -
                           box(-25, -20, 0, 20)));
    if (s.frame >= 12 && s.frame < 20) flash(d, {23, 0}, s.frame < 15 ? 17 : 11, Ramp::violet, 14 * s.frame);
    return s.number() == 2 ? mirrored(d.picture) : d.picture;
}

// ---- Swords, chains and armour of light ----
// Its hilt is at the origin, and it turns to the left: light trails behind the blade. A gleam runs up to the tip.
Picture draw_holo_sword(const Sprite& s) {
    constexpr double guard = 12, tip = 97, half = 9;  // px from the hilt; half the blade's width
    Drawing d = s.drawing();
    for (double up = guard; up < tip; ++up)
        for (double x = 0; x < 20; ++x) {
            const double behind = x / (0.07 * up + 13), threads = 0.12 * maths::sin(up * 0.8);
            if (behind + threads < 1 && std::hypot(x + half, up) < tip)
                d.dot(x, -up, thin(behind < 0.7 ? teal5 : teal4, 1.7 * (1 - behind)));
        }
    Drawing own = layer(d);
    own.part(flat(teal4), polygon({{-half, -guard}, {-half, -78}, {0, -tip}, {half, -78}, {half, -guard}}));
    own.part(inside(flat(teal5)), polygon({{-half, -guard}, {-half, -78}, {0, -tip}, {1.6, -78}, {1.6, -guard}}));
    own.part(inside(flat(steel5)), polygon({{-5.4, -guard}, {-5.4, -78}, {-1, -tip + 6}, {0, -78}, {0, -guard}}));
    const double gleam = 22.0 + 18 * s.frame;
    own.part(inside(flat(steel5)), polygon({{-8, -gleam}, {8, -gleam - 9}, {8, -gleam - 19}, {-8, -gleam - 10}}));
    own.part(gold4, smooth({{-15, -14}, {-6, -10.5}, {6, -10.5}, {15, -14}, {12, -7.5}, {0, -6}, {-12, -7.5}}));
    own.part(blue2, limb({{0, -5, 2.4}, {0, 3, 2.2}}));
    own.part(gold4, ellipse(0, 6, 3.2, 3.2));
    outline(own.picture, teal3);
    put(d, own.picture);
    return d.picture;
}
// Three turns of a chain of light round an enemy: sprite 1 lies before him, sprite 2 behind. Frames 0 to 2: it whips
// round him. 3 to 6: its links run on. 7 to 11: it is pulled tight and begins to glow.
Picture draw_chain(const Sprite& s) {
    constexpr int turns = 3, links = 14, runs = 3, pulled = 7;
    constexpr double radius[] = {33, 32, 31, 30, 30, 30, 30, 28, 24, 20.5, 18.5, 17.5};
    const bool front = s.number() != 2;
    const int hot = std::max(0, s.frame - pulled);  // 0 to 4
    const double shown = s.frame < runs ? (s.frame + 1.0) / (runs + 1) : 1, run = s.frame < runs ? 0
                                                                                  : s.frame < pulled
                                                                                      ? 0.5 * (s.frame - runs)
                                                                                      : 0.5 * hot;
    // The chain is drawn at half the sprite's size, then doubled, and shown at half its size.
    Drawing d(s.width / 2, s.height / 2, {s.x / 2.0, s.y / 2.0});
    Drawing own = layer(d);
    Point tip;
    for (int turn = 0; turn < turns; ++turn) {
        constexpr double height[] = {-11, 0, 11}, slant[] = {-10, 9, -8}, size[] = {0.92, 1, 0.96};
        const double r = radius[s.frame] * size[turn], flatness = 0.25;
        for (int i = 0; i < links; ++i) {
            if ((turn * links + i + 1.0) / (turns * links) > shown) break;
            const double a = 2 * pi * (i + run) / links + pi, up = maths::sin(a);
            const Point at{r * maths::cos(a), r * flatness * up};
            const double way = maths::atan2(maths::cos(a) * flatness, -up) * 180 / pi,
                         wide = std::max(2.2, pi * r / links * std::hypot(up, flatness) + 1.4);
            const Shape link = i % 2 ? limb({{-wide + 0.8, 0, 1.3}, {wide - 0.8, 0, 1.3}})
                                     : ellipse(0, 0, wide, 3.4) - ellipse(0, 0, wide - 1.9, 1.4);
            const double tilt = slant[turn] * (1 - 0.12 * hot), y = height[turn] * (1 - 0.07 * hot);
            const Shape placed = link.turned(way).moved(at.x, at.y).turned(tilt).moved(0, y);
            tip = {at.x, at.y + y};
            if ((up > -0.02) != front) continue;
            const int tone = (front ? 4 : 2) + (i % 2 == 0) + (hot > 1);
            own.part(flat(tone > 5 || (front && hot > 2) ? steel5 : of(Ramp::violet, tone)), placed);
        }
    }
    outline(own.picture, hot > 2 ? violet4 : violet1);
    if (front) outline(own.picture, glass(hot > 2 ? violet5 : violet3));
    put(d, own.picture);
    if (front && shown < 1) flash(d, tip, 8, Ramp::violet, 30 * s.frame);
    if (front && hot > 2)
        for (const int side : {-1, 1}) flash(d, {side * radius[s.frame], 0}, 4.0 + 2 * hot, Ramp::violet, 20 * hot);
    return doubled(d.picture);
}
// Four chains from the corners hold a fifth round the body; the face stays free.
Picture draw_chain_prison(const Sprite& s) {
    Drawing d = s.drawing();
    const double pull = s.frame % 2;
    const auto chain = [&](Point from, Point to) {
        const double dx = to.x - from.x, dy = to.y - from.y, far = std::sqrt(dx * dx + dy * dy),
                     angle = maths::atan2(dy, dx) * 180 / pi;
        for (int i = 0; i * 6 < far; ++i) {
            const double way = (i * 6 + 3) / far;
            d.part(i % 2 ? steel3 : steel4,
                   (i % 2 ? limb({{-2.6, 0, 1.2}, {2.6, 0, 1.2}}) : ellipse(0, 0, 5, 3.4) - ellipse(0, 0, 2.8, 1.4))
                       .turned(angle)
                       .moved(from.x + dx * way, from.y + dy * way));
        }
    };
    for (const int side : {-1, 1}) {
        chain({side * 27.0, -56 + pull}, {side * 11.0, -14});
        chain({side * 27.0, 2 - pull}, {side * 10.0, -11});
    }
    chain({-11, -13}, {11, -13});
    return d.finish();
}
// Plates of light close round the body, one after the other, to an armour, on which a cross shines.
Picture draw_armour(const Sprite& s) {
    const Ramp ramp = s.says("up") ? Ramp::violet : Ramp::blue;
    constexpr int closes = 4;
    constexpr double wide = 15, high = 20;
    const Point middle{0.5, -16};
    Drawing d = s.drawing();
    const Point at = d.place(middle);
    const double gleam = 14.0 * (s.frame - closes) - 18, fades = s.frame == 7 ? 0.5 : 1;
    if (s.frame >= closes) glow(d, middle, of(ramp, 5), 50, 58, 0.8 * fades);
    Picture shell(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double aside = x + 0.5 - at.x, down = y + 0.5 - at.y;
            const double out = std::hypot(aside / wide, down / high);
            const Comb comb = honeycomb(aside, down, 10);
            if (out > 1 || (s.frame < closes && (comb.cell * 7 + 700) % closes > s.frame)) continue;
            const bool shines = std::fabs(aside + down * 0.6 - gleam) < 3;
            shell.dot(x, y,
                      comb.edge < 0.7 || out > 0.93 ? thin(of(ramp, 5), fades)
                      : shines                      ? thin(steel5, 0.8 * fades)
                                                    : thin(of(ramp, comb.cell % 2 ? 4 : 3), 0.5 * fades));
        }
    if (fades == 1) outline(shell, of(ramp, 2));
    put(d, shell);
    for (const int side : {-1, 1})
        if (s.frame >= closes && s.frame < 7)
            light(d,
                  limb({{middle.x - 10.0 * side, middle.y - 13, 0.3},
                        {middle.x, middle.y, 2.6 - 0.6 * (s.frame - closes)},
                        {middle.x + 10.0 * side, middle.y + 13, 0.3}}),
                  ramp);
    return d.picture;
}

// ---- Lightning ----
Picture draw_discharge(const Sprite& s) {  // a ball of lightning; arcs leap out of it, to other sides in each frame
    Drawing d = s.drawing();
    const double r = std::min(s.width, s.height) / 2.0 - 3;
    glow(d, {0, 0}, violet4, 2 * r, 2 * r, 0.6);
    for (int i = 0; i < 5; ++i) {
        const double a = 2 * pi * i / 5 + 1.9 * s.frame, kink = (i + s.frame) % 2 ? 0.45 : -0.45,
                     far = r * (i % 2 ? 1 : 0.72);
        const auto at = [&](double out, double turn) {
            return Point{out * far * maths::cos(a + turn), out * far * maths::sin(a + turn)};
        };
        const Point knee = at(0.5, kink), back = at(0.68, -0.5 * kink), end = at(1, 0.3 * kink);
        light(d, path({{0, 0, 1.1}, {knee.x, knee.y, 0.9}, {back.x, back.y, 0.7}, {end.x, end.y, 0.3}}), Ramp::violet);
    }
    flash(d, {0, 0}, s.frame % 2 ? 7 : 5.6, Ramp::violet, 40 * s.frame);
    return d.picture;
}
Picture draw_ball_lightning(const Sprite& s) {  // a steady ball; every third frame its arcs take other ways
    constexpr int arcs = 5;
    Drawing d = s.drawing();
    const int way = s.frame / 3;
    const double far = s.width / 2.0 - 3;
    for (int i = 0; i < arcs; ++i) {
        const double a = 2 * pi * (i + 0.37 * way) / arcs, out = far * ((i + way) % 2 ? 1 : 0.82);
        bolt(d, {7 * maths::cos(a), 7 * maths::sin(a)}, {out * maths::cos(a), out * maths::sin(a)}, 2.2, Ramp::gold,
             arcs * way + i, 5);
    }
    d.part(edgeless(gold3), ellipse(0, 0, 12, 12));
    d.part(edgeless(gold4), ellipse(0, 0, 11, 11));
    d.part(edgeless(gold5), ellipse(0.6, -0.4, 9, 9));
    d.part(edgeless(steel5), ellipse(1, -0.8, 6.4, 6.4));
    return d.picture;
}
Picture draw_rush(const Sprite& s) {  // the heroine, rolled up in a ball of lightning
    Drawing d = s.drawing();
    Drawing own = layer(d);
    own.part(teal4, crescent({0, 0}, 19, 9, 60, 330));
    own.part(inside(flat(teal5)), crescent({0, 0}, 17.5, 3, 150, 280));
    own.part(steel5, ellipse(0, 2, 11, 10.5));
    own.part(steel1, limb({{-4, 9, 3.4}, {6, 8, 3.4}, {9, 3, 2.8}}));
    own.part(steel5, limb({{9, 1, 2.4}, {11, -2, 2}}));
    own.part(skin4, ellipse(2, -5, 6, 5.4));
    own.part(teal4, smooth({{-6, -3}, {-5, -11}, {2, -13}, {9, -9}, {8, -6}, {2, -8}, {-2, -3}}));
    own.part(red4, limb({{-7, 2, 2}, {0, 1, 2.2}, {6, 1, 1.8}}));
    own.part(red4, ellipse(-7, -9, 2, 2));
    own.bar(3, -5, 2, 1, night1);
    own.bar(7, -5, 1, 1, night1);
    put(d, own.finish());
    for (int i = 0; i < 3; ++i) {
        const auto on = [&](int step) {
            const double a = pi * (2 * i + step) / 3 + 0.7 * s.frame;
            return Point{29 * maths::cos(a), 29 * maths::sin(a)};
        };
        bolt(d, on(0), on(1), 2, Ramp::gold, 5 * s.frame + i, 7);
        bolt(d, on(1), on(2), 2, Ramp::gold, 5 * s.frame + i + 3, 7);
    }
    return d.picture;
}

// ---- Thrown by an enemy, to the left ----
Picture draw_mythos_spear(const Sprite& s) {
    const Ramp ramp = rank(s, Ramp::blue);
    Drawing d = s.drawing();
    d.part(earth3, limb({{-12, 0, 1.3}, {20, 0, 1.3}}));
    d.part(of(ramp, 4), polygon({{-27, 0}, {-14, -5}, {-9, 0}, {-14, 5}}));
    d.part(inside(flat(steel5)), polygon({{-25, 0}, {-14, -3}, {-11, -1}}));
    d.part(gold4, limb({{-9, -3, 1}, {-9, 3, 1}}));
    Picture p = d.finish();
    Drawing speed = s.drawing();
    speed.picture = p;
    for (int i = -1; i < 2; ++i)
        speed.line({i ? 15.0 : 23.0, 4.0 * i}, {i ? 21.0 + (s.frame + i + 4) % 4 : 26.0 + s.frame % 2, 4.0 * i},
                   of(ramp, 5));
    return speed.picture;
}
Picture draw_mouse(const Sprite& s) {  // a running mouse; its four frames: stretched, landing, crouched, leaping
    constexpr double lift[] = {3, 0, 0, 4}, length[] = {8, 6, 5, 7.4};
    const double y = -5 - lift[s.frame % 4], l = length[s.frame % 4];
    Drawing d = s.drawing();
    d.part(skin3, limb({{l, y, 1.2}, {l + 3, y - 4, 1}, {l + 1.6, y - 8, 0.7}}));
    if (s.frame % 4 == 0 || s.frame % 4 == 3)
        d.part(earth2,
               limb({{-l + 1, y + 2, 1.3}, {-l - 3, y + 4, 1}}) + limb({{l - 1, y + 2, 1.5}, {l + 3, y + 4, 1}}));
    else
        d.part(earth2, limb({{-l + 2, y + 2, 1.3}, {-l + 1, 1, 1.1}}) + limb({{l - 2, y + 2, 1.5}, {l - 1, 1, 1.2}}));
    d.part(earth3, ellipse(1, y, l, 4.2));
    d.part(earth3, ellipse(-l, y - 2.4, 4.4, 3.8));
    for (const double x : {-l - 1.0, -l + 4.6}) {
        d.part(earth3, ellipse(x, y - 7, 3.2, 3.4));
        d.part(inside(flat(skin4)), ellipse(x, y - 6.6, 1.7, 2));
    }
    d.bar(-l - 2, y - 3, 1, 2, night1);
    d.bar(-l - 5, y - 2, 1, 1, red4);
    Picture p = d.finish();
    if (s.frame % 4 == 3)
        for (int i = 0; i < 3; ++i) p.rect(int(s.x + l + 3 + 3 * i), s.y - i % 2 * 2, 2, 2, glass(steel4));
    return p;
}

// ---- The pulses of chaos ----
// The panel that announces the next six pulses. The player must block those that have a shield; small rings are feints.
Picture draw_pulses(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::violet, violet1);
    Drawing d(s.width, s.height, {0, s.height / 2.0});
    p.rect(14, s.height / 2, s.width - 28, 1, violet3);
    for (int i = 0; i < 6; ++i) {
        const double x = 21 + 29.6 * i;
        if (real_pulses[s.frame % 4][i]) {
            d.part(flat(steel5), ellipse(x, 0, 13, 13));
            d.part(flat(violet4), ellipse(x, 0, 11.4, 11.4));
            d.part(flat(violet2), ellipse(x, 0, 9.6, 9.6));
            draw_thing(d, x, 0, Sign::shield, blue4, 0.4);
        } else {
            d.part(flat(violet4), ellipse(x, 0, 5, 5));
            d.part(flat(violet1), ellipse(x, 0, 3.6, 3.6));
        }
    }
    p.paste(d.finish(), 0, 0);
    return p;
}
Picture draw_pulse(const Sprite& s) {  // a ring that grows over the panels; only sprite 2 must be blocked
    Drawing d = s.drawing();
    const double t = (s.frame + 1.0) / s.frames, r = 8 + 48 * t;
    if (s.number() != 2) {  // a feint: a thin ring that does no harm
        d.part(flat(veil(violet5)), ellipse(0, 0, r, r) - ellipse(0, 0, r - 1.6, r - 1.6));
        return d.picture;
    }
    for (int i = 5; i > 0; --i) {  // it rings on
        const double in = r - 3.5 * i * (0.4 + 0.6 * t);
        d.part(edgeless(thin(violet4, 0.75 - 0.13 * i)), ellipse(0, 0, in + 3.5, in + 3.5) - ellipse(0, 0, in, in));
        if (i % 2) d.part(edgeless(violet5), ellipse(0, 0, in, in) - ellipse(0, 0, in - 1, in - 1));
    }
    light(d, ellipse(0, 0, r, r) - ellipse(0, 0, r - 4 + 2 * t, r - 4 + 2 * t), Ramp::violet);
    for (int i = 0; i < 18; ++i) {
        const double a = 2 * pi * (i + 0.08 * s.frame) / 18, far = r - 1.5, size = i % 3 ? 1.4 : 2.8;
        d.part(flat(steel5), star(far * maths::cos(a), far * maths::sin(a), size, size * 0.5, 4));
    }
    return d.picture;
}

const Family skills({
    {"spr_ki", draw_comet},
    {"spr_ki_active_skill", draw_comet},
    {"spr_hydroball", draw_hydroball},
    {"cosmic_impact_*", draw_thrown_moon},
    {"spr_knuckle", draw_hanging_fist},
    {"spr_phase_punch", draw_phase_punch},
    {"spr_clone_punch", draw_clone_punch},
    {"spr_propulsion_punch*", draw_propulsion},
    {"spr_phase_punch_sanctuary*", draw_meeting_fists},
    {"spr_holo_sword", draw_holo_sword},
    {"spr_radiant_chain*", draw_chain},
    {"spr_chain_prison", draw_chain_prison},
    {"spr_xarmor", draw_armour},
    {"spr_armor_up", draw_armour},
    {"spr_electric_purple*", draw_discharge},
    {"electric_purple_saros", draw_discharge},
    {"vfx5", draw_ball_lightning},
    {"spr_electrolight_rush", draw_rush},
    {"spr_mythos_spear*", draw_mythos_spear},
    {"spr_rat_stampede", draw_mouse},
    {"spr_rw_viriv*", draw_pulses},
    {"spr_radial_chaos*", draw_pulse},
});
}
