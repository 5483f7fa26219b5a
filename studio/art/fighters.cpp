// Draws the heroine and Dereze in battle: a pose (Stand) becomes a body with clothes, hair and weapon.
#include "fighters.h"

#include <algorithm>
#include <cmath>

#include "enemies.h"
#include "runtime/maths.h"

Stand mix(const Stand& a, const Stand& b, double k) {
    return {mix(a.hip, b.hip, k),
            mix(a.lean, b.lean, k),
            mix(a.back_hand, b.back_hand, k),
            mix(a.front_hand, b.front_hand, k),
            mix(a.back_foot, b.back_foot, k),
            mix(a.front_foot, b.front_foot, k),
            mix(a.blade, b.blade, k),
            mix(a.wind, b.wind, k),
            mix(a.turn, b.turn, k),
            mix(a.lift, b.lift, k),
            k < 0.5 ? a.shut : b.shut,
            k < 0.5 ? a.cries : b.cries};
}

namespace {
struct Dress {
    Colour hair, skin, coat, trim, legs, boots, glove, blade, ring;
};
Dress dress(const Fighter& who) {  // form 1 and 2: the stronger forms
    if (!who.dereze) {
        if (who.form == 1) return {gold4, skin4, steel5, red3, steel2, steel5, night3, gold4, gold4};
        if (who.form == 2) return {steel5, skin4, red4, gold4, steel2, steel5, night3, red4, red4};
        return {teal4, skin4, steel5, red3, night5, steel5, night3, teal4, clear};
    }
    if (who.masked) return {night3, night3, night3, red3, night3, red2, night3, violet4, clear};
    if (who.form == 1) return {steel4, skin2, night4, red4, night3, night3, night3, red4, red4};
    if (who.form == 2) return {violet4, skin2, night4, teal4, night3, night3, night3, teal4, teal4};
    return {steel4, skin2, violet3, gold4, night4, night3, night3, violet4, clear};
}

Point turned(double length, double degrees) {  // a step of this length; degrees: 0 forward, 90 up
    const double a = degrees * pi / 180;
    return {length * maths::cos(a), -length * maths::sin(a)};
}
Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }

// Where the elbow or knee between `a` and `b` is. `bone`: length of each half; `way`: +1 bends it forward, -1 back.
Point bent(Point a, Point b, double bone, double way) {
    const double dx = b.x - a.x, dy = b.y - a.y, d = std::sqrt(dx * dx + dy * dy);
    const double out = std::sqrt(std::max(0.0, bone * bone - d * d / 4));
    if (d < 0.01) return {a.x + way * bone, a.y};
    return {(a.x + b.x) / 2 + way * out * dy / d, (a.y + b.y) / 2 - way * out * dx / d};
}
}

void Puppet::hold(Point hand, double angle, bool front) {
    const Dress d = dress(who);
    const auto at = [&](double along, double across) {
        const Point u = turned(1, angle);
        return Point{hand.x + u.x * along - u.y * across, hand.y + u.y * along + u.x * across};
    };
    const auto spot = [&](double along, double across, double r) {
        return Joint{at(along, across).x, at(along, across).y, r};
    };
    if (!front && tool != Tool::claws) return;
    muzzle = at(8, 0);
    switch (tool) {
        case Tool::none: break;
        case Tool::saber:
        case Tool::great_sword: {
            const bool great = tool == Tool::great_sword;
            const double length = great ? 33 : 18, wide = great ? 3.4 : 1.5;
            const Colour c = great ? gold4 : d.blade;
            part(gold4, limb({spot(2.6, 0, great ? 2 : 1.5)}));
            part(gold3,
                 great ? limb({spot(3, -4, 1.3), spot(3, 4, 1.3)}) : limb({spot(3.4, -2.4, 0.7), spot(3.4, 2.4, 0.7)}));
            const double point = great ? 4.8 : 7;  // px from where the blade narrows to its end
            part(bright(c), polygon({at(4, -wide), at(length - point, -wide), at(length, great ? 0 : -wide),
                                     at(length - point, wide), at(4, wide)}));
            part(inside(flat(steel5)),
                 limb({spot(4.6, -wide * 0.3, great ? 1.1 : 0.55), spot(length - 3, -wide * 0.3, great ? 0.9 : 0.5)}));
            muzzle = at(length, 0);
            break;
        }
        case Tool::axe:
            part(earth3, limb({spot(-9, 0, 1), spot(24, 0, 1)}));
            for (int side = -1; side <= 1; side += 2)
                part(bright(violet4), polygon({at(17, side * 1.0), at(17, side * 4.0), at(12, side * 10.0),
                                               at(16, side * 12.4), at(21, side * 13.2), at(26, side * 12.0),
                                               at(29, side * 9.0), at(23, side * 4.0), at(23, side * 1.0)}));
            part(inside(flat(steel5)), limb({spot(16, -9, 0.7), spot(20, -10.4, 0.8), spot(25, -8, 0.6)}) +
                                           limb({spot(16, 9, 0.7), spot(20, 10.4, 0.8), spot(25, 8, 0.6)}));
            muzzle = at(24, 0);
            break;
        case Tool::orb: {  // a star of light
            const double r = 2.4 + 4.6 * power;
            const Point c = at(r + 0.6, 0);
            part(flat(d.blade),
                 star(c.x, c.y, r * 1.6, r * 0.7, 4, 90 * t) + star(c.x, c.y, r * 1.2, r * 0.8, 4, 90 * t + 45));
            part(inside(flat(lighter(d.blade))), ellipse(c.x, c.y, r * 0.76, r * 0.76));
            part(inside(flat(steel5)), ellipse(c.x, c.y, r * 0.48, r * 0.48));
            muzzle = c;
            break;
        }
        case Tool::moon: {
            const double r = 2.2 + 9 * power;
            const Point c = at(r + 1, 0);
            part(bright(gold4), ellipse(c.x, c.y, r, r));
            part(inside(flat(steel5)), ellipse(c.x - r * 0.35, c.y - r * 0.35, r * 0.3, r * 0.3));
            muzzle = c;
            break;
        }
        case Tool::gun:
        case Tool::cannon:
        case Tool::big_cannon: {
            const double size = tool == Tool::gun ? 1 : tool == Tool::cannon ? 1.35 : 1.9;
            const Colour body = tool == Tool::cannon ? blue3 : tool == Tool::big_cannon ? violet3 : steel4;
            part(body, polygon({at(-4 * size, -2.8 * size), at(8 * size, -2.8 * size), at(8 * size, 2.4 * size),
                                at(-4 * size, 2.8 * size)}));
            part(steel5, polygon({at(7 * size, -3.3 * size), at(10.5 * size, -3.3 * size), at(10.5 * size, 3 * size),
                                  at(7 * size, 3 * size)}));
            part(inside(flat(lighter(d.blade, power > 0.5 ? 1 : 0))),
                 limb({spot(-2 * size, -0.8, 0.7 * size), spot(5 * size, -0.8, 0.7 * size)}));
            if (size > 1.5) part(gold4, limb({spot(-3, -6, 1.6), spot(9, -6, 1.6)}));
            if (power > 0) {
                const Point c = at(11.5 * size + 3 * power, 0);
                part(bright(tool == Tool::big_cannon ? gold4 : d.blade),
                     ellipse(c.x, c.y, 4.4 * power * size, 4.4 * power * size));
                part(inside(flat(steel5)), ellipse(c.x, c.y, 2 * power * size, 2 * power * size));
            }
            muzzle = at(12 * size, 0);
            break;
        }
        case Tool::claws:
            for (int i = -1; i <= 1; ++i)
                part(bright(d.blade), polygon({at(1.4, i * 1.7 - 0.8), at(10.5, i * 2.9), at(1.4, i * 1.7 + 0.8)}));
            part(steel4, limb({spot(-1, 0, 2.6), spot(1, 0, 2.4)}));
            break;
        case Tool::boomerang:
            part(gold4, limb({spot(1, -6, 1), spot(4, -1, 1.9), spot(7, -1, 1.9), spot(8, 4, 1)}));
            break;
        case Tool::cake:
            part(gold5, polygon({at(-3, -1), at(6, -1), at(6, -6.6), at(-3, -5)}));
            part(inside(flat(earth4)), polygon({at(-3, -1), at(6, -1), at(6, -2.6), at(-3, -2.6)}));
            part(inside(flat(red4)), polygon({at(-3, -4.2), at(6, -5), at(6, -7), at(-3, -6)}));
            break;
        case Tool::star:
            part(steel5, star(at(3, 0).x, at(3, 0).y, 5.4, 1.9, 4, angle));
            part(flat(night2), ellipse(at(3, 0).x, at(3, 0).y, 0.9, 0.9));
            break;
        case Tool::launcher:
            part(violet3, polygon({at(-4, -2.6), at(6, -2.6), at(6, 2.6), at(-4, 2.6)}));
            part(steel5, limb({spot(6, -1, 0.8), spot(10, -3.6, 0.9), spot(12.6, -1.6, 0.6)}) +
                             limb({spot(6, 1, 0.8), spot(10, 3.6, 0.9), spot(12.6, 1.6, 0.6)}));
            break;
        case Tool::fist:
            part(bright(d.blade), star(at(1.5, 0).x, at(1.5, 0).y, 5.4 + 3.4 * power, 3.8 + 2 * power, 9, 20 * t));
            part(inside(flat(steel5)), ellipse(at(1.5, 0).x, at(1.5, 0).y, 3.4 + power, 3.4 + power));
            break;
    }
}

void Puppet::draw(const Stand& s) {
    const Dress c = dress(who);
    const double tall = who.dereze ? 1.1 : 1, drift = who.form ? 3 + maths::sin(2 * pi * t) : 0;
    const Point hip{s.hip.x, -s.hip.y * tall};
    const Point pivot = hip;
    const double a = s.turn * pi / 180, ca = maths::cos(a), sa = maths::sin(a), up = s.lift + drift;
    bend = [=, before = bend](Point p) {
        const double x = p.x - pivot.x, y = p.y - pivot.y;
        const Point moved{pivot.x + x * ca - y * sa, pivot.y + x * sa + y * ca - up};
        return before ? before(moved) : moved;
    };
    const Point neck = hip + turned(8 * tall, 90 - s.lean), head = neck + turned(6, 90 - s.lean * 0.45);
    const Point back_hand = neck + Point{s.back_hand.x, -s.back_hand.y},
                front_hand = neck + Point{s.front_hand.x, -s.front_hand.y};
    const Point back_foot{s.back_foot.x, -s.back_foot.y - 1.6}, front_foot{s.front_foot.x, -s.front_foot.y - 1.6};
    const auto above = [](Point knee) { return Point{knee.x, std::min(knee.y, -2.2)}; };
    // The next point of a strand of hair or cloth, as the wind blows it.
    const auto flow = [&](Point from, double length, double hang) {
        return from + turned(length, 180 + (1 - std::min(1.0, std::max(0.0, s.wind))) * hang -
                                         std::max(0.0, -s.wind) * (hang + 55));
    };
    const double wave = maths::sin(2 * pi * t);

    if (who.form == 1)  // wings of light round the first strong form
        for (int i = 0; i < 3; ++i) {
            const Point root = neck + Point{-3, 2}, tip = root + turned(20.0 - 3 * i, 150 + i * 27 + 3 * wave);
            const Point mid{(root.x + tip.x) / 2, (root.y + tip.y) / 2};
            part(bright(c.ring), limb({{root.x, root.y, 1}, {mid.x, mid.y, 3 - i * 0.3}, {tip.x, tip.y, 0.6}}));
        }
    if (who.form == 2)  // floating shards round the second strong form
        for (int i = 0; i < 6; ++i) {
            const Point at = neck + Point{0, 3} + turned(18, 30 + i * 60 + 6 * wave);
            part(bright(c.ring), polygon({{at.x, at.y - 4}, {at.x + 2.6, at.y}, {at.x, at.y + 4}, {at.x - 2.6, at.y}}));
        }

    Paint cloth = c.trim;  // of the scarf
    cloth.lightest = 1;
    if (!who.dereze) {  // the heroine's side tail, and the end of her scarf
        const Point tie = head + Point{-5, -4};
        const Point mid = flow(tie, 8, 14), low = flow(mid, 7.5, 58 + 5 * wave), end = flow(low, 7, 84 + 9 * wave);
        part(c.hair, limb({{tie.x, tie.y, 2.4}, {mid.x, mid.y, 4.1}, {low.x, low.y, 3.3}, {end.x, end.y, 0.7}}));
        part(inside(flat(lighter(c.hair, -1))), limb({{mid.x, mid.y + 1.6, 0.6}, {low.x, low.y + 1, 0.6}}));
        const Point knot = neck + Point{-3, 0}, fold = flow(knot, 7, 20 - 8 * wave),
                    tip = flow(fold, 9, 62 + 12 * wave);
        const auto beside = [&](Point from, Point to, double along, double across) {
            const double dx = to.x - from.x, dy = to.y - from.y, d = std::sqrt(dx * dx + dy * dy);
            return Point{to.x + (along * dx - across * dy) / d, to.y + (along * dy + across * dx) / d};
        };
        part(cloth, polygon({beside(fold, knot, 0, 1.4), beside(fold, knot, 0, -1.4), beside(knot, fold, 0, 2),
                             beside(fold, tip, 0, 3), beside(fold, tip, -2.4, 0), beside(fold, tip, 0, -3),
                             beside(knot, fold, 0, -2)}));
    }
    const Paint far_sleeve = lighter(c.coat, -1);
    {  // the arm and the leg farther from the viewer
        const Point shoulder = neck + Point{-1.4, 2.2}, elbow = bent(shoulder, back_hand, 4.6, -1);
        part(far_sleeve,
             limb({{shoulder.x, shoulder.y, 2.1}, {elbow.x, elbow.y, 1.9}, {back_hand.x, back_hand.y, 1.6}}));
        part(c.glove, ellipse(back_hand.x, back_hand.y, 1.8, 1.8));
        hold(back_hand, s.blade + 10, false);
        const Point top = hip + Point{-1.6, 0}, knee = above(bent(top, back_foot, 4.8 * tall, 1));
        part(lighter(c.legs, -1), limb({{top.x, top.y, 2.5}, {knee.x, knee.y, 2.1}, {back_foot.x, back_foot.y, 1.7}}));
        part(lighter(c.boots, -1),
             limb({{back_foot.x - 0.6, back_foot.y, 1.9}, {back_foot.x + 1.8, back_foot.y + 0.3, 1.6}}));
    }
    {
        const Point top = hip + Point{1.6, 0}, knee = above(bent(top, front_foot, 4.8 * tall, 1));
        part(c.legs, limb({{top.x, top.y, 2.6}, {knee.x, knee.y, 2.2}, {front_foot.x, front_foot.y, 1.8}}));
        part(c.boots, limb({{front_foot.x - 0.6, front_foot.y, 2}, {front_foot.x + 2, front_foot.y + 0.3, 1.7}}));
    }
    // The directions forward and up of the leaning trunk.
    const Point across = turned(1, -s.lean), along = turned(1, 90 - s.lean);
    const auto on = [&](double forward, double high) {
        return Point{hip.x + across.x * forward + along.x * high, hip.y + across.y * forward + along.y * high};
    };
    const double high = 8 * tall;
    if (who.dereze) {  // Dereze's long coat
        const double blow = std::max(0.0, s.wind), rise = std::max(0.0, -s.wind);
        const Point hem{hip.x - 6.6 - 8 * blow, std::min(-1.6, hip.y + 6.5 - 4.5 * blow - 5 * rise) + 0.6 * wave},
            under{hip.x - 1 - 2 * blow, std::min(-1.4, hip.y + 6.6 - 1.5 * blow - 4 * rise)};
        part(lighter(c.coat, -1), smooth({on(-4, high - 2), on(-5, 1), hem + Point{-1.4, 0}, hem + Point{3.4, 1.2},
                                          under, on(2, 0), on(2, high)}));
        part(c.coat, smooth({on(-3.8, high + 0.6), on(3.2, high + 0.6), on(4.4, 3), on(4, -1), on(3.4, -5), on(0, -3.6),
                             under + Point{-2.6, 0}, on(-5, -1), on(-4.8, 3)}));
        if (!who.rear) part(inside(flat(c.legs)), polygon({on(1, high), on(3.6, high), on(4.4, -6), on(2.8, -6)}));
    } else {
        part(c.coat, smooth({on(-3.4, high + 0.8), on(3.2, high + 0.8), on(3.9, 4), on(4.6, -1.6), on(0, -2.4),
                             on(-4.6, -1.6), on(-4.2, 4)}));
        part(inside(flat(c.trim)), polygon({on(-5, 2.2), on(5, 0.8), on(5, 2.2), on(-5, 3.6)}));
    }

    const Point shoulder = neck + Point{1.2, 2.4}, elbow = bent(shoulder, front_hand, 4.6, -1);
    const auto near_arm = [&] {  // the arm nearer to the viewer, with the weapon
        if (tool != Tool::fist) hold(front_hand, s.blade, true);
        part(c.coat, limb({{shoulder.x, shoulder.y, 2.3}, {elbow.x, elbow.y, 2}, {front_hand.x, front_hand.y, 1.6}}));
        part(c.glove, ellipse(front_hand.x, front_hand.y, 1.9, 1.9));
        if (tool == Tool::fist) hold(front_hand, s.blade, true);
    };
    const bool raised = s.front_hand.y > 7;  // a raised arm is drawn first, so that the face covers it
    if (raised) near_arm();

    // The head, turned halfway to the viewer.
    const double hx = head.x, hy = head.y, size = who.dereze ? 1.05 : 1.13;
    const auto lock = [&](std::vector<Point> points) {
        for (Point& p : points) p = {hx + p.x * size, hy + p.y * size};
        return points;
    };
    if (who.masked) {  // the mask: two horns over a dark face
        for (const double side : {-1, 1})
            part(steel4,
                 smooth(lock({{side * 3, -4}, {side * 6.4, -6}, {side * 9, -12}, {side * 9.4, -6}, {side * 6, -1}})));
        part(c.skin, smooth(lock({{-5, 1}, {-5, -4}, {0, -7}, {5, -4}, {5.2, 1}, {1, 5}})));
        part(lighter(c.skin),
             smooth(lock({{-5.6, -2}, {-4.4, -6}, {0, -8}, {4.8, -6}, {5.8, -2}, {3, -3}, {2, 0}, {0.6, -3}})));
    } else if (who.dereze) {
        part(c.skin, smooth(lock({{-4.6, 1}, {-4.6, -3}, {0, -5}, {4.6, -3}, {5, 1}, {3.4, 4.4}, {-1.6, 4.6}})));
        if (who.rear) part(c.hair, smooth(lock({{-5, 2}, {-5.4, -3}, {0, -6}, {5.4, -3}, {5, 2}, {0, 4}})));
        const double blown = -1.5 * std::max(0.0, s.wind) + wave * 0.3;
        part(c.hair, polygon(lock({{-5.4, 3.4},
                                   {-7.4, -1},
                                   {-6, -2},
                                   {-8.4 + blown, -6},
                                   {-5.2, -6},
                                   {-6.4 + blown, -11},
                                   {-2.6, -8},
                                   {-1.6 + blown, -13.4},
                                   {1, -8.6},
                                   {3.6 + blown, -12.4},
                                   {4, -7.4},
                                   {7.4 + blown, -8.6},
                                   {5.8, -3.4},
                                   {5, -1.6},
                                   {3, -3},
                                   {1, -1.4},
                                   {-1, -2.6},
                                   {-2.4, 0},
                                   {-3.2, 3}})));
    } else {
        part(c.skin, smooth(lock({{-4.6, 1}, {-4.6, -3}, {0, -5}, {4.8, -3}, {5.2, 1}, {3.6, 4.2}, {-1.6, 4.4}})));
        part(c.hair, smooth(lock({{-5.4, 3.8},
                                  {-6.6, -1},
                                  {-5.6, -5.4},
                                  {0, -7.4},
                                  {5, -5.6},
                                  {6.2, -2},
                                  {5.2, -1.6},
                                  {3.6, -2.6},
                                  {0.4, -2.2},
                                  {-1.4, -0.4},
                                  {-2.4, 3.8}})));
        if (who.rear) part(c.hair, smooth(lock({{-5.4, 3.4}, {-5.6, -3}, {5.6, -3}, {5, 3.4}, {0, 4.6}})));
        part(inside(flat(lighter(c.hair))), limb({{hx - 3, hy - 5, 0.8}, {hx + 1, hy - 5.6, 0.7}}));
        part(who.form ? gold4 : red4, ellipse(hx - 5, hy - 4, 1.3, 2));
    }
    if (who.masked) {
        bar(hx - 0.4, hy, 2, 1, red4);
        bar(hx + 3, hy, 2, 1, red4);
    } else if (!who.rear) {
        if (s.shut) {
            bar(hx + 0.4, hy + 1, 2, 1, lighter(c.skin, -2));
            bar(hx + 3.6, hy + 1, 1, 1, lighter(c.skin, -2));
        } else {
            bar(hx + 0.6, hy, 1, 2, night1);
            bar(hx + 3.6, hy, 1, 2, night1);
        }
        if (s.cries) bar(hx + 1.6, hy + 2.6, 2, 2, red1);
    }
    if (!who.dereze || who.masked)
        part(cloth,
             limb({{neck.x - 3.6, neck.y + 0.2, 2.2}, {neck.x, neck.y + 0.8, 2.5}, {neck.x + 3.6, neck.y + 0.2, 2.1}}));

    if (!raised) near_arm();
    if (who.dereze)
        part(who.form ? c.ring : gold4,
             smooth({shoulder + Point{-3, 0.6}, shoulder + Point{-2, -2.8}, shoulder + Point{2, -2.8},
                     shoulder + Point{3.4, 0.8}, shoulder + Point{0.4, 2.4}}));
}
