// Weapons and summoned things in a fight, pickups of the wave ride, and the parts of ships.
#include "icons.h"
#include "panels.h"
#include "runtime/maths.h"
#include "stages.h"
#include "strikes.h"

namespace {
// How far a thing has appeared, 0 to 1. It appears in the first part of its frames (until the share `in`) and
// disappears in the last part (from the share `out` on).
double presence(const Sprite& s, double in = 0.2, double out = 0.8) {
    if (s.frames < 5) return 1;
    const double t = (s.frame + 0.5) / s.frames;
    return t < in ? t / in : t > out ? std::max(0.05, (1 - t) / (1 - out)) : 1;
}
void speed_lines(Drawing& d, const Sprite& s, double x, Ramp ramp, bool right = true) {
    for (int i = -2; i < 3; ++i) {
        const double far = 6 + (i * 5 + s.frame * 7 + 20) % 9, dir = right ? -1 : 1;
        d.part(flat(of(ramp, 5)), limb({{x, i * s.height * 0.13, 0.9}, {x + dir * far, i * s.height * 0.13, 0.4}}));
    }
}

Picture draw_grenade(const Sprite& s) {
    const Colour c = s.says("aquagrenade")                 ? blue3
                     : s.name.find("flame") != s.name.npos ? red3
                     : s.says("nebula")                    ? violet3
                     : s.says("draingrenade")              ? green3
                     : s.says("elemental")                 ? teal3
                                                           : gold3;
    Drawing d = from_middle(s);
    const double a = 90 * s.frame;
    d.part(c, ellipse(0, 1.4, 4.8, 5.2).turned(a));  // the grenade's body; its grooves, lever and ring follow
    for (const Shape& groove : {box(-5, 1, 5, 2), box(-2.4, -3, -1.6, 6), box(1.6, -3, 2.4, 6)})
        d.part(inside(flat(lighter(c, -1))), groove.turned(a));
    d.part(steel4, box(-2, -5.6, 2, -3).turned(a));
    d.part(steel3, limb({{1.6, -5, 0.9}, {5, -3.6, 0.9}, {5.6, 0.6, 0.8}}).turned(a));
    d.part(flat(gold4), (ellipse(-3.8, -5, 2.3, 2.3) - ellipse(-3.8, -5, 1.2, 1.2)).turned(a));
    return d.finish();
}
Picture draw_boomerang(const Sprite& s) {  // spins; its tips leave arcs of light
    const Colour c = s.says("flame") ? red4 : s.says("electric") ? gold4 : teal4;
    const double a = 360 * s.phase(), r = std::min(s.width, s.height) / 2.0 - 1.5;
    Drawing d = from_middle(s);
    d.part(c, smooth({{-r, -r * 0.4},
                      {-r * 0.5, r * 0.25},
                      {0, r * 0.5},
                      {r * 0.5, r * 0.25},
                      {r, -r * 0.4},
                      {r * 0.3, -r * 0.14},
                      {0, -r * 0.02},
                      {-r * 0.3, -r * 0.14}})
                  .turned(a));
    d.part(inside(flat(steel5)),
           limb({{-r * 0.8, -r * 0.18, 0.5}, {-r * 0.3, r * 0.22, 0.9}, {0, r * 0.34, 0.9}}).turned(a));
    Picture p = d.finish();
    for (const double tip : {202.0, 338.0})
        for (int back = 4; back < 60; back += 3) {
            const double turn = (a + tip - back) * pi / 180;
            const int x = int(s.width / 2.0 + r * maths::cos(turn)), y = int(s.height / 2.0 + r * maths::sin(turn));
            if (p.at(x, y) == clear) p.dot(x, y, thin(lighter(c), 1 - back / 60.0));
        }
    return p;
}
Picture draw_shuriken(const Sprite& s) {
    Drawing d = from_middle(s);
    const double a = 90 * s.phase(), r = s.width / 2.0 - 2;
    d.part(steel4, star(0, 0, r, r * 0.34, 4, a));
    d.part(violet3, ellipse(0, 0, r * 0.24, r * 0.24));
    return d.finish();
}
Picture draw_fist(const Sprite& s) {  // a flying fist with speed lines, in the colour of the gloves
    const Colour c = s.says("giant") ? green3 : s.says("zx") ? gold3 : red3;
    Drawing d = from_middle(s);
    const double r = std::min(s.width * 0.3, s.height * 0.42);
    speed_lines(d, s, -r * 1.4, ramp(c));
    fist(d, {r * 0.1, 0}, r, c);
    return s.says("giant") ? d.finish() : mirrored(d.finish());
}
Picture draw_feather(const Sprite& s) {
    const Ramp ramp = rank(s, Ramp::red);
    Drawing d = from_middle(s);
    d.part(of(ramp, 4), smooth({{0, -7}, {3, -1}, {1.5, 6}, {0, 7}, {-2.6, 2}, {-2, -3}}));
    d.line({0, -6}, {0, 6}, steel5);
    return d.finish();
}
Picture draw_meteor(const Sprite& s) {  // a glowing rock that falls, with a tail of fire above it
    Picture p(s.width, s.height);
    const double r = s.width * 0.31, x0 = s.width / 2.0, y0 = s.y;
    constexpr Colour fire[] = {gold5, gold4, red4, red3};
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x)
            if (const int hot = burns(y0 - y - 0.5, x + 0.5 - x0, r + 1.7, s.y - 2, s.phase()); hot >= 0)
                p.dot(x, y, fire[hot]);
    outline(p);
    Drawing d(s.width, s.height, {x0, y0});
    d.part(
        earth3,
        smooth(
            {{-r, 0}, {-r * 0.6, -r * 0.8}, {r * 0.2, -r}, {r, -r * 0.3}, {r * 0.75, r * 0.7}, {-r * 0.2, r * 0.95}}));
    for (const Colour glows : {red4, gold4}) {  // its cracks
        const double wide = glows == red4 ? 1.5 : 0.5;
        d.part(inside(flat(glows)),
               limb({{-r * 0.9, r * 0.1, wide}, {-r * 0.2, r * 0.25, wide}, {r * 0.3, -r * 0.2, wide}}));
        d.part(inside(flat(glows)), limb({{-r * 0.2, r * 0.25, wide}, {r * 0.1, r * 0.9, wide}}));
        d.part(inside(flat(glows)), limb({{r * 0.3, -r * 0.2, wide}, {r * 0.9, r * 0.1, wide}}));
    }
    p.paste(d.finish(earth1), 0, 0);
    return p;
}
// What floats in the sea: the water hides its foot and foams round it. The drawing's origin lies on the water.
Picture afloat(Drawing& d, double half) {
    Picture p = d.finish();
    const int x = int(d.place({}).x), y = int(d.place({}).y);
    for (int i = -int(half) - 2; i <= int(half) + 2; ++i) {
        const int foot = y + int(3.4 * std::sqrt(std::max(0.0, 1 - i * i / (half * half))) + 0.5);
        p.rect(x + i, foot, 1, p.height, clear);
        if (std::abs(i) > half) continue;
        p.rect(x + i, foot, 1, 2, i * 5 % 7 < 2 ? teal4 : teal5);
        if (i * 3 % 8 < 5) p.dot(x + i, foot, steel5);
    }
    return p;
}
Picture draw_rock(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 6.0});
    d.part(steel1, smooth({{4, 6}, {7, -9}, {12, -14}, {17, -8}, {18, 6}}));
    d.part(steel2, smooth({{-18, 6}, {-17, -9}, {-11, -19}, {-3, -25}, {5, -21}, {10, -8}, {12, 6}}));
    d.part(inside(flat(steel4)), polygon({{-14, -11}, {-9, -18}, {-3, -22}, {-5, -14}, {-10, -8}}));
    for (const auto& [from, to] :
         {std::pair{Point{-3, -22}, Point{-1, -13}}, {{-1, -13}, {3, -8}}, {{-10, -8}, {-8, -3}}})
        d.line(from, to, night5);
    d.band(night5, box(-20, -3, 20, 8));  // wet
    return afloat(d, 19);
}
Picture draw_log(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 8.0});
    d.part(earth3, limb({{-6, -12, 2}, {-11, -19, 1.6}}));
    d.part(earth3, limb({{-14, -4, 8}, {14, -4, 8}}));
    for (const double y : {-9.0, -5.0, -2.0}) d.line({-16 + y, y}, {7 + 2 * y, y}, earth2);
    d.part(earth5, ellipse(15, -4, 5, 8));
    d.part(flat(earth4), ellipse(15, -4, 3, 5.4));
    d.part(flat(earth5), ellipse(15, -4, 1.4, 2.8));
    d.band(earth2, box(-24, 0, 24, 8));  // wet
    return afloat(d, 20);
}
Picture draw_bomb(const Sprite& s) {
    Drawing d = from_middle(s);
    const double r = s.width * 0.31;
    d.part(gold3, polygon({{-r, 1}, {r, -4}, {r, r * 0.5}, {-r, r * 0.85}}));
    d.part(gold5, polygon({{-r, 1}, {-r * 0.3, -r * 0.7}, {r, -r * 0.6}, {r, -4}}));
    d.part(red3, ellipse(r * 0.25, -r * 0.75, r * 0.3, r * 0.28));
    d.part(earth3, limb({{r * 0.2, -r * 0.8, 1.1}, {r * 0.6, -r * 1.2, 1.1}}));
    d.part(flat(s.frame % 2 ? gold5 : red4), star(r * 0.7, -r * 1.25, 3.6, 1.3, 6, s.frame * 20));
    Picture p = d.finish();
    if (s.says("timer")) {
        Picture number(20, 24);
        write(number, 1, 5, std::u32string(1, char32_t(U'0' + s.frame)), Face::battle, gold5);
        p.paste(number, s.width / 2 - 8, s.height / 2 - 8);
    }
    return p;
}
Picture draw_drone(const Sprite& s) {  // flies in from the right
    Drawing d = from_middle(s);
    d.pair(steel3, limb({{4, -1, 1.3}, {11, -4, 1.3}}));
    d.pair(flat(s.frame % 2 ? steel5 : steel4), ellipse(11, -6, s.frame % 2 ? 3.6 : 2.4, 0.8));
    d.part(steel4, ellipse(0, 0, 7, 5.6));
    d.part(blue3, ellipse(2, 1, 3.2, 3));
    d.dot(1, 0, steel5);
    d.part(steel2, limb({{5, 4, 1.1}, {9, 7, 1}}));
    return mirrored(d.finish());
}
Picture draw_claw(const Sprite& s) {
    const Colour c = s.says("holo") ? teal4 : steel4;
    Drawing d = from_middle(s);
    const double open = s.frame % 2 ? 12 : 24;
    for (int i = -1; i < 2; ++i) d.part(c, limb({{-8, 0, 3}, {2, 0, 2.4}, {10, 0, 1}}).turned(open * i, {-8, 0}));
    d.part(s.says("holo") ? teal2 : green3, ellipse(-8, 0, 5, 5));
    return d.finish();
}
Picture draw_claw_anchor(const Sprite& s) {
    const Colour c = s.says("holo") ? teal4 : steel4;
    Drawing d = from_middle(s);
    for (int i = -1; i < 2; ++i) d.part(c, ellipse(5.0 * i, 0, 3, 2) - ellipse(5.0 * i, 0, 1.3, 0.7));
    return d.finish();
}
Picture draw_spikes(const Sprite& s) {  // red crystals break out of the floor
    const double up = presence(s, 0.3, 0.75);
    const bool tall = s.height > s.width, strikes = up == 1;
    const int way = s.says("down") ? -1 : 1;  // spikes from above point down
    const double foot = tall ? s.y + 8.0 : way < 0 ? 14 : s.y;
    Drawing d(s.width, s.height, {s.width / 2.0, foot});
    const int count = tall ? 5 : 13;
    const double wide = s.width / (count + 0.5);
    for (const bool front : {false, true})
        for (int i = front; i < count; i += 2) {
            const double x = wide * (i + 0.5 - count / 2.0),
                         high = s.height * (tall ? 0.58 : 0.66) * up * (front ? 0.55 : 0.8 + 0.05 * lot(i, 3, 5)),
                         lean = (tall ? 2.2 : 1.4) * (lot(i, 5, 5) - 2), tip = -high * way, side = wide * 0.62;
            d.part(flat(red3), polygon({{x - side, 0}, {x + lean, tip}, {x + side, 0}}));
            d.part(inside(flat(red4)), polygon({{x - side, 0}, {x + lean, tip}, {x + side * 0.1, 0}}));
            d.part(inside(flat(strikes ? gold5 : red5)), polygon({{x + lean * 0.3 - side * 0.6, tip * 0.3},
                                                                  {x + lean, tip},
                                                                  {x + lean * 0.3 - side * 0.1, tip * 0.3}}));
        }
    Picture p = d.finish();
    if (strikes) outline(p, thin(red4, 0.6));
    return p;
}
Picture draw_cage(const Sprite& s) {  // one half of a cage: the bars behind the prisoner, or those in front
    const Ramp ramp = Ramp::violet;
    const bool back = s.says("back");
    const double up = presence(s, 0.3, 0.9);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 5.0});
    const double w = s.width * 0.42, h = 44 * up;  // low enough that the prisoner's head looks out
    const double dip = back ? -5 : 5;
    for (int i = -2; i < 3; ++i) {
        const double x = w * maths::sin(i * 0.62), y = dip * maths::cos(i * 0.62);
        d.part(of(ramp, back ? 2 : 4),
               limb({{x, y - 3, 1.4}, {x + maths::sin(s.frame + i) * 0.8, y - 3 - h * 0.5, 1.2}, {x, y - 3 - h, 1.4}}));
    }
    for (double y : {-3.0, -3 - h}) {
        std::vector<Joint> ring;
        for (int i = 0; i <= 8; ++i)
            ring.push_back({w * maths::sin((i - 4) * 0.39), y + dip * maths::cos((i - 4) * 0.39), 1.8});
        for (std::size_t i = 0; i + 1 < ring.size(); ++i)
            d.part(bright(of(ramp, back ? 3 : 4)), limb({ring[i], ring[i + 1]}));
    }
    return d.finish();
}
Picture draw_great_shield(const Sprite& s) {  // a wall of light that protects the whole party
    constexpr Ramp ramps[] = {Ramp::teal, Ramp::teal, Ramp::blue, Ramp::gold, Ramp::violet};
    const Ramp ramp = ramps[s.number() % 5];
    const double up = s.says("spawn") ? (s.frame + 1.0) / s.frames : 1;
    Picture p(s.width, s.height);
    const int high = int((s.height - 6) * up), foot = s.height - 4;
    for (int y = foot - high; y < foot; ++y)
        for (int x = 2; x < s.width - 2; ++x) {
            const double edge = std::abs(x - s.width / 2.0) / (s.width / 2.0 - 2);
            const int top = foot - high + int(edge * edge * 13);
            if (y < top) continue;
            const bool rim = y < top + 2 || x < 4 || x > s.width - 5 || y > foot - 3;
            const int hex = (x + (y / 8 % 2) * 6 + s.frame) % 12;
            p.dot(x, y, rim ? of(ramp, 5) : hex == 0 || y % 8 == 0 ? glass(of(ramp, 4)) : veil(of(ramp, 4)));
        }
    if (s.says("cracked")) {
        Dice dice(s.name);
        for (int i = 0; i < 5; ++i) {
            int x = 20 + dice.pick(s.width - 40), y = foot - high + 10;
            for (int k = 0; k < 5; ++k) {
                const int to = x + dice.pick(13) - 6, below = y + 4 + dice.pick(5);
                p.line(x, y, to, below, steel5);
                x = to;
                y = below;
            }
        }
    }
    outline(p);
    return p;
}
void jaws(Drawing& d, double r, double open, Colour c) {
    for (int side : {-1, 1}) {
        const auto turn = [&](const Shape& shape) {
            return (side > 0 ? shape.scaled(1, -1) : shape).moved(0, side * open * r * 0.5);
        };
        d.part(c, turn(smooth(
                      {{-r, 0}, {-r * 0.85, -r * 0.6}, {0, -r * 0.95}, {r * 0.85, -r * 0.6}, {r, 0}, {0, -r * 0.18}})));
        for (int i = -2; i < 3; ++i)
            d.part(steel5, turn(polygon({{i * r * 0.34 - r * 0.13, -r * 0.16},
                                         {i * r * 0.34 + r * 0.13, -r * 0.16},
                                         {i * r * 0.34, r * 0.16}})));
        if (side < 0) d.pair(flat(gold4), ellipse(r * 0.4, -r * 0.55 - open * r * 0.5, r * 0.13, r * 0.1));
    }
}
Picture draw_eater(const Sprite& s) {
    const Colour c = s.says("shield") ? blue3 : s.says("soul") ? violet3 : s.says("item") ? earth3 : green3;
    Drawing d = from_middle(s);
    const double t = (s.frame + 0.5) / s.frames, open = std::abs(maths::sin(t * pi * 2));
    jaws(d, std::min(s.width, s.height) * 0.34, open * 0.8, c);
    return d.finish();
}
// A dragon of fire rises from the ground and flies round the enemies, nearer and larger below them than above. It bites
// in frame 25, in which it flares up.
Picture draw_dragon(const Sprite& s) {
    constexpr int bites = 25;
    constexpr double begins = 2.5, pace = 0.41, length = 4.6;  // radians on the oval on which it flies
    const double front = begins + pace * (std::min(s.frame, bites) + 1), rear = std::max(begins, front - length);
    const auto at = [&](double turn) {
        const double wide = 112 - 1.4 * (turn - begins);
        return Point{s.width * 0.48 + wide * maths::cos(turn), s.height * 0.42 + 0.38 * wide * maths::sin(turn)};
    };
    const auto near = [&](double y) { return 0.62 + 0.55 * y / s.height; };
    std::vector<Point> back;
    for (double turn = rear; turn < front; turn += 0.16) back.push_back(at(turn));
    back.push_back(at(front));
    Picture p(s.width, s.height);
    const double all = (front - rear) * 72;
    const bool grown = rear > begins;
    Way(back).on(p, 18, [&](int x, int y, double off, double along) {
        const double thick = 11 * near(y) * (grown ? std::min(1.0, 0.15 + along / 120) : 1), side = off / thick;
        const double spike = 7 * near(y) * (1 - std::fmod(along, 11) / 11);
        if (side < -1 && -off - thick < spike && along > 12 && along < all - 14)
            p.dot(x, y, -off - thick < spike * 0.5 ? gold4 : gold3);
        if (std::fabs(side) > 1) return;
        const bool scale = std::fmod(along + 40 + 3.5 * std::fabs(side + 0.2), 7) < 1.2,
                   plate = std::fmod(along, 5) < 1;
        const Colour c = side > 0.72    ? gold2
                         : side > 0.3   ? plate ? gold2 : gold4
                         : side > -0.05 ? scale ? red3 : red4
                         : side > -0.6  ? scale ? red2 : red3
                                        : red2;
        p.dot(x, y, y < s.height * 0.34 ? lighter(c, -1) : c);
    });
    outline(p);
    const Point head = at(front), before = at(front - 0.06);
    const double size = 12.5 * near(head.y), turn = maths::atan2(head.y - before.y, head.x - before.x) * 180 / pi,
                 opens = s.frame % 8 > 3 || s.frame > 20 ? 0.3 : 0.1;
    const bool left = head.x < before.x;
    Drawing d(s.width, s.height, head);
    const auto place = [&](const Shape& shape) { return shape.scaled(size, left ? -size : size).turned(turn); };
    const auto spot = [&](double x, double y) {
        const double a = turn * pi / 180, v = left ? -y : y;
        return Point{size * (x * maths::cos(a) - v * maths::sin(a)), size * (x * maths::sin(a) + v * maths::cos(a))};
    };
    for (int i = 0; i < 5; ++i)  // its mane
        d.part(i % 2 ? gold4 : red4, place(polygon({{-0.2, -0.75 + 0.36 * i},
                                                    {-1.9 + 0.14 * std::abs(2 - i), -1.15 + 0.5 * i + 0.1 * s.wave(i)},
                                                    {-0.1, -0.35 + 0.36 * i}})));
    d.part(red3,
           place(smooth(
               {{-0.6, 0.2}, {0.6, 0.25 + opens}, {1.7, 0.3 + opens}, {1.5, 0.6 + opens}, {0.3, 0.9}, {-0.6, 0.75}})));
    d.part(
        red4,
        place(smooth(
            {{-0.8, -0.55}, {0, -1}, {0.75, -0.7}, {1.3, -0.5}, {2.1, -0.45}, {2.25, 0}, {1.2, 0.18}, {-0.6, 0.4}})));
    for (int i = 0; i < 3; ++i)
        d.part(flat(steel5), place(polygon({{0.9 + 0.4 * i, 0.08}, {1.2 + 0.4 * i, 0.05}, {1.06 + 0.4 * i, 0.42}})));
    for (const double behind : {0.0, 0.35})
        d.part(gold5,
               place(limb({{-0.2 - behind, -0.8, 0.2}, {-1 - behind, -1.45, 0.15}, {-1.9 - behind, -1.6, 0.06}})));
    const Point eye = spot(0.62, -0.4), nose = spot(1.95, -0.25);
    d.part(flat(gold5), ellipse(eye.x, eye.y, size * 0.17, size * 0.14));
    d.bar(eye.x, eye.y - 1, 1, 2, night1);
    d.dot(nose.x, nose.y, red1);
    d.part(flat(gold4), place(limb({{1.9, -0.1, 0.07}, {1.2, 0.9, 0.07}, {-0.3, 1.3 + 0.3 * s.wave(), 0.05}})));
    p.paste(d.finish(), 0, 0);
    if (s.frame < 9) {  // where it comes from, the ground burns
        Drawing gate(s.width, s.height, at(begins));
        glow(gate, {0, 4}, gold4, 54, 22, 0.9 - 0.08 * s.frame);
        Picture below = gate.picture;
        below.paste(p, 0, 0);
        p = below;
    }
    if (const int after = s.frame - bites; after >= 0)
        for (Colour& c : p.pixels)
            if (c != clear) c = thin(c == night1 ? red4 : of(Ramp::gold, tone(c) + 2), 1 - 0.35 * after);
    return p;
}
// A snake of mist winds its way up round an enemy. It bites in frame 5, then it drips away.
Picture draw_venom(const Sprite& s) {
    constexpr int bites = 5;
    constexpr double winds = 11, rises = 3.5, begins = 0.6;  // radians all the way up; px for one of them
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 8.0});
    const auto at = [&](double turn) {
        const double wide = 20 - 0.55 * turn;
        return Point{wide * maths::cos(turn + begins), 4 * maths::sin(turn + begins) - rises * turn};
    };
    const double front = winds * std::min(1.0, (s.frame + 1.0) / bites);
    glow(d, {0, 0}, green4, s.width, 16, 0.8);
    for (const bool near : {false, true}) {  // behind the enemy one hardly sees it
        Drawing own = layer(d);
        for (double turn = 0; turn < front; turn += 0.2) {
            if ((maths::sin(turn + begins) > -0.25) != near) continue;
            const Point a = at(turn), b = at(turn + 0.2);
            const double thick = std::min(3.2, 0.8 + turn * 0.5);
            own.part(flat(int(turn / 0.6) % 3 ? green4 : violet3), limb({{a.x, a.y, thick}, {b.x, b.y, thick}}));
            own.part(inside(flat(green5)), limb({{a.x - 1, a.y - 1, thick * 0.3}, {b.x - 1, b.y - 1, thick * 0.3}}));
        }
        Picture p = own.finish(green1);
        for (Colour& c : p.pixels)
            if (c && !near) c = thin(c, 0.3);
        put(d, p);
    }
    const Point head = at(front);
    const bool left = at(front - 0.2).x > head.x;
    const double dir = left ? -1 : 1;
    Drawing own = layer(d);
    own.part(green4, smooth({{head.x - 4 * dir, head.y - 4},
                             {head.x + 3 * dir, head.y - 4.5},
                             {head.x + 8 * dir, head.y},
                             {head.x + 3 * dir, head.y + 4},
                             {head.x - 4 * dir, head.y + 3}}));
    own.bar(head.x + 2 * dir, head.y - 3, 2, 2, gold5);
    own.bar(head.x + (left ? 2 : 3) * dir, head.y - 3, 1, 2, night1);
    own.bar(head.x + 6 * dir, head.y + 2, 1, 3, steel5);
    put(d, own.finish(green1));
    if (s.frame == bites) flash(d, {head.x + 7 * dir, head.y + 3}, 9, Ramp::green);
    if (s.says("death") && s.frame >= bites) draw_thing(d, 0, -s.height * 0.4, Sign::skull, steel4, 0.75);
    if (const int after = s.frame - bites; after > 0)
        for (Colour& c : d.picture.pixels)
            if (c) c = thin(c, 0.9 - 0.3 * after);
    return d.picture;
}
// Flames of light round a fighter. One sees him through them: they are bright at their rims and where they begin.
Picture draw_aura(const Sprite& s) {
    const bool both = s.says("vs");
    const Ramp ramp = s.says("crimson")     ? Ramp::red
                      : both                ? Ramp::red
                      : s.says("vital")     ? Ramp::green
                      : s.says("revive")    ? Ramp::gold
                      : s.says("astral")    ? Ramp::gold
                      : s.says("zx")        ? Ramp::violet
                      : s.says("antisaber") ? Ramp::violet
                      : s.says("nebula")    ? Ramp::violet
                                            : Ramp::blue;
    const Ramp heart = both ? Ramp::green : ramp;  // vs_aura: the green vital aura inside the red crimson one
    const double w = s.width / 2.0, high = s.height * 1.05, foot = s.height * 0.93, licks = 2 * pi * s.phase();
    const auto burns = [&](double aside, double up) {
        const double swells = 0.7 + 0.3 * maths::sin(pi * std::min(1.0, 0.1 + 1.1 * up / high));
        for (int i = -2; i <= 2; ++i) {
            const double tall = high * (1 - 0.19 * std::abs(i)) * (0.87 + 0.13 * s.wave(i * 2.1)),
                         bent = w * 0.27 * i * swells + 0.07 * w * maths::sin(up * 0.13 - licks + i),
                         out = std::fabs(aside - bent) / (w * 0.42);
            if (out < 1 && up < tall * (1 - out) * (1 - out / 1.5)) return true;
        }
        return false;
    };
    std::vector<int> deep(std::size_t(s.width * s.height));  // how far inside the flames each pixel is; 0: outside
    const auto at = [&](int x, int y) -> int& { return deep[std::size_t(y * s.width + x)]; };
    constexpr int middle = 9;
    for (int y = 1; y < s.height - 1; ++y)
        for (int x = 1; x < s.width - 1; ++x)
            if (y < foot && burns(x + 0.5 - w, foot - y - 0.5)) at(x, y) = middle;
    for (int rim = 1; rim < middle; ++rim)
        for (int y = 1; y < foot - 1; ++y)
            for (int x = 1; x < s.width - 1; ++x)
                if (at(x, y) == middle && std::min({at(x - 1, y), at(x + 1, y), at(x, y - 1)}) == rim - 1)
                    at(x, y) = rim;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double up = foot - y - 0.5, out = std::hypot((x + 0.5 - w) / (w * 0.9), up / (s.height - foot));
            const bool spark = lot(x, 7, 6) == 0 && std::fmod(up + 24 * (2 - s.phase()) + lot(x, 1, 24), 24) < 5;
            if (const int in = at(x, y))
                p.dot(x, y,
                      in < 2   ? thin(of(ramp, 5), 0.95)
                      : in < 5 ? thin(of(ramp, 4), 0.85)
                      : spark  ? thin(of(heart, 5), 0.85)
                      : in < 8 ? thin(of(heart, 4), 0.5)
                               : thin(of(heart, 5), 0.7 - 0.5 * std::min(1.0, up / 14)));
            else if (out < 1 && up < 0)  // the floor shines
                p.dot(x, y, thin(of(heart, 5), 0.9 * (1 - out)));
        }
    return p;
}
// A small nebula turns round an enemy: two arms of gas with stars in them. One sees him through its middle.
Picture draw_nebula(const Sprite& s) {
    Picture p(s.width, s.height);
    const double x0 = s.x, y0 = s.y - 14, age = s.phase(), size = 0.7 + 0.3 * std::min(1.0, 2.4 * age),
                 strong = age > 0.6 ? 1 - (age - 0.6) * 1.8 : 1;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = (x + 0.5 - x0) / (s.width / 2.0 * size), dy = (y + 0.5 - y0) / (s.height * 0.42 * size),
                         out = std::hypot(dx, dy);
            if (out >= 1) continue;
            const double turn = maths::atan2(dy, dx) * 2 + 7 * out - 2 * pi * age * 1.5,
                         arm = 0.5 + 0.5 * maths::sin(turn) + 0.18 * maths::sin(x * 0.9) * maths::sin(y * 0.8),
                         gas = arm * (1 - out * out) * std::min(1.0, 0.3 + 1.6 * out);
            const bool star = lot(x, y, 26) == 0 && gas > 0.2;
            if (star)
                p.dot(x, y, thin(steel5, strong));
            else if (gas > 0.12)
                p.dot(x, y,
                      thin(gas > 0.62   ? violet5
                           : gas > 0.42 ? violet4
                           : gas > 0.26 ? violet3
                                        : blue3,
                           strong * std::min(0.92, 0.35 + gas)));
        }
    return p;
}

// A seal of light: old writing runs round a star, and in its middle a key turns.
Picture draw_seal(const Sprite& s) {
    const double here = presence(s, 0.4, 0.9), r = s.width * 0.46 * here, turns = pi / 3 * s.phase();
    Drawing d = from_middle(s);
    const auto on = [&](double a, double far) { return Point{far * maths::cos(a), far * maths::sin(a)}; };
    const auto ring = [&](double far, double thick, Colour c) {
        d.part(edgeless(c), ellipse(0, 0, far, far) - ellipse(0, 0, far - thick, far - thick));
    };
    d.part(edgeless(thin(violet1, 0.75)), ellipse(0, 0, r, r));
    for (int corner = 0; corner < 6; ++corner) {  // two triangles
        const Point a = on(corner * pi / 3 + turns, r * 0.7), b = on((corner + 2) * pi / 3 + turns, r * 0.7);
        d.part(edgeless(thin(violet4, 0.6)), limb({{a.x, a.y, 1.7}, {b.x, b.y, 1.7}}));
        d.line(a, b, violet5);
    }
    ring(r, 2.6, violet4);
    ring(r - 0.8, 1.2, steel5);
    ring(r * 0.71, 1.2, violet5);
    constexpr int letters = 12;
    for (int sign = 0; sign < letters && here > 0.7; ++sign) {
        const Point middle = on(2 * pi * sign / letters - turns, r * 0.83);
        for (int i = 0; i < 5; ++i)
            for (int j = 0; j < 5; ++j)
                if (stroke(sign, i, j)) d.bar(middle.x + i - 2.5, middle.y + j - 2.5, 1, 1, violet5);
    }
    if (here > 0.6) {
        d.part(edgeless(violet2), ellipse(0, 0, r * 0.34, r * 0.34));
        ring(r * 0.34, 1.2, gold4);
        Drawing own = layer(d);
        draw_thing(own, 0, 0, Sign::key, gold4, 0.55);
        put(d, own.finish());
    }
    return d.picture;
}
Picture draw_shield_sign(const Sprite& s) {
    Drawing d = from_middle(s);
    draw_thing(d, 0, 0, Sign::shield, blue4, s.width / 42.0 * (0.9 + 0.1 * s.wave()));
    return d.finish();
}
// The anti-core shines: a star, and round it a ring of old letters, the names that Zorar hears.
Picture draw_star_burst(const Sprite& s) {
    const double t = (s.frame + 0.5) / s.frames, r = s.width * 0.46, ring = r * (0.34 + 0.56 * std::sqrt(t));
    Drawing d = from_middle(s);
    glow(d, {0, 0}, teal4, 2 * r, 2 * r, 0.55 * (1 - t));
    Drawing names = layer(d);
    constexpr int letters = 12;
    for (int sign = 0; sign < letters; ++sign) {
        const double a = (sign + 0.6 * t) * 2 * pi / letters;
        for (int i = 0; i < 5; ++i)
            for (int j = 0; j < 5; ++j)
                if (stroke(sign, i, j))
                    names.bar(ring * maths::cos(a) + i - 2, ring * maths::sin(a) + j - 2, 1, 1,
                              t < 0.5 ? steel5 : teal5);
    }
    outline(names.picture, t < 0.7 ? teal2 : glass(teal2));
    put(d, names.picture);
    Drawing light = layer(d);
    const double tips = r * (t < 0.2 ? 0.5 + 2.5 * t : 1.2 * (1 - t) + 0.04);
    light.part(flat(teal5),
               star(0, 0, tips * 0.6, tips * 0.12, 4, 45 + 20 * t) + star(0, 0, tips, tips * 0.13, 4, 20 * t));
    light.part(inside(flat(steel5)),
               star(0, 0, tips * 0.86, tips * 0.09, 4, 20 * t) + ellipse(0, 0, tips * 0.12, tips * 0.12));
    outline(light.picture, teal3);
    put(d, light.picture);
    return d.picture;
}
Picture draw_status(const Sprite& s) {  // a small sign that hangs over a fighter
    constexpr Sign signs[] = {Sign::up, Sign::down, Sign::star, Sign::drop};
    constexpr Colour colours[] = {green4, red4, gold4, blue4};
    Drawing d = from_middle(s);
    draw_thing(d, 0, 0, signs[s.frame % 4], colours[s.frame % 4], 0.45);
    return d.finish();
}

// ---- Pickups of the wave ride and of the flight ----
Drawing bobbing(const Sprite& s) {
    return Drawing(s.width, s.height, {s.width / 2.0, s.height / 2.0 + 1.4 * s.wave()});
}
Picture draw_cheesecake(const Sprite& s) {
    Drawing d = bobbing(s);
    d.part(gold3, polygon({{-9, 1}, {9, -3}, {9, 4}, {-9, 8}}));
    d.part(gold5, polygon({{-9, 1}, {-3, -6}, {9, -5}, {9, -3}}));
    d.part(red3, ellipse(2, -7, 2.8, 2.6));
    return d.finish();
}
Picture draw_mints(const Sprite& s) {
    Drawing d = bobbing(s);
    d.part(teal4, ellipse(-3, 1, 4, 3));
    d.part(steel5, ellipse(3, -1, 4, 3));
    return d.finish();
}
Picture draw_heart(const Sprite& s) {
    Drawing d = bobbing(s);
    draw_thing(d, 0, 0, Sign::heart, green4, s.width / 42.0);
    return d.finish();
}
Picture draw_bonus_star(const Sprite& s) {
    Drawing d = bobbing(s);
    draw_thing(d, 0, 0, Sign::star, gold4, s.width / 42.0);
    return d.finish();
}
// A bubble with a young Psychozoa in it, who looks as angry as the old ones.
Picture draw_soap(const Sprite& s) {
    const double r = std::min(s.width, s.height) / 2.0 - 1, bob = s.frame % 2;
    const bool other = s.number() == 2;
    Drawing d = from_middle(s);
    d.part(edgeless(veil(blue4)), ellipse(0, 0, r, r));
    Drawing young = layer(d);
    for (const int x : {-3, 0, 3})
        young.part(flat(other ? violet3 : blue3), limb({{x * 0.9, 1, 1}, {x * 1.1 + bob - 0.5, 5 - bob, 0.8}}));
    young.part(other ? blue4 : violet4,
               smooth({{-5, 2 - bob}, {-4.4, -3 - bob}, {0, -5.6 - bob}, {4.4, -3 - bob}, {5, 2 - bob}}));
    young.bar(-4, -1 - bob, 2, 2, gold5);
    young.bar(1, -1 - bob, 2, 2, gold5);
    young.bar(-3, -bob, 1, 1, night1);
    young.bar(1, -bob, 1, 1, night1);
    put(d, young.finish(night2));
    d.part(edgeless(blue5), ellipse(0, 0, r, r) - ellipse(0, 0, r - 1.3, r - 1.3));
    d.bar(-6, -7, 3, 1, steel5);
    d.bar(-7, -6, 1, 3, steel5);
    return d.picture;
}
Picture draw_machine(const Sprite& s) {  // a rotor with two blades; two arrows on its hub show which way it turns
    Drawing d = from_middle(s);
    const bool back = s.number() == 1;
    const Ramp ramp = back ? Ramp::blue : Ramp::red;
    const auto both = [&](const Paint& look, const Shape& half) {
        const Shape one = back ? half.mirrored() : half;
        for (const double angle : {0, 180}) d.part(look, one.turned(angle));
    };
    both(of(ramp, 3), polygon({{-4, -11}, {-4, -34}, {4, -41}, {4, -11}}));
    both(inside(flat(of(ramp, 5))), polygon({{1, -12}, {1, -36}, {3, -38}, {3, -12}}));
    // See-through, because a fighter may stand in the middle.
    both(edgeless(thin(of(ramp, 4), 0.35)), box(-4, -11, 4, 0));
    both(flat(of(ramp, 4)),
         ellipse(0, 0, 12, 12) - ellipse(0, 0, 8.5, 8.5) - box(-14, 1, 14, 14) - box(0, -14, 14, 14));
    both(flat(of(ramp, 5)), polygon({{-1, -16}, {8, -10}, {-1, -4}}));
    return d.finish();
}
Picture draw_wall_of_light(const Sprite& s) {
    const Ramp ramp = rank(s, Ramp::red);
    Drawing d = from_middle(s);
    d.part(of(ramp, 3), polygon({{0, -s.height / 2.0 + 2},
                                 {5, -s.height * 0.35},
                                 {5, s.height * 0.35},
                                 {0, s.height / 2.0 - 2},
                                 {-5, s.height * 0.35},
                                 {-5, -s.height * 0.35}}));
    d.part(inside(flat(steel5)), box(-1, -s.height * 0.38, 1, s.height * 0.38));
    return d.finish();
}
Picture draw_drain(const Sprite& s) {  // drops of light that run together
    Drawing d = from_middle(s);
    const double near = s.width * 0.42 * (1 - 0.7 * s.phase());
    glow(d, {0, 0}, green5, s.width, s.height, 0.3 + 0.5 * s.phase());
    Drawing own = layer(d);
    for (int i = 0; i < 6; ++i) {
        const double a = i * pi / 3 + s.frame * 0.5, r = 2.6 - s.phase(), x = near * maths::cos(a),
                     y = near * maths::sin(a), tail = a - 0.7;
        const Colour c = i % 2 ? green5 : violet4;
        own.part(flat(c), limb({{x, y, r}, {1.15 * near * maths::cos(tail), 1.15 * near * maths::sin(tail), 0.4}}));
        own.bar(x - 1, y - 1, 1, 1, steel5);
    }
    put(d, own.finish());
    return d.picture;
}
Picture draw_eye_mark(const Sprite& s) {  // a red iris
    Drawing d = from_middle(s);
    const double r = s.width / 2.0 - 2;
    d.part(red3, ellipse(0, 0, r, r));
    d.part(flat(red4), ellipse(0, 0, r * 0.72, r * 0.72) - ellipse(0, 0, r * 0.6, r * 0.6));
    d.part(flat(night1), ellipse(0, 0, r * 0.26, r * 0.72));
    d.bar(-r * 0.5, -r * 0.6, 3, 3, steel5);
    return d.finish();
}
// ---- Parts of ships, seen from eight directions: body, wings, tail ----
Picture draw_ship_part(const Sprite& s) {
    // Each ship's colour, by the number in the sprite's name: 2 Sparrow, 3 Lantern, 5 Heron, 6 Comet, 7 Anvil,
    // 8 Marigold, 9 Night Owl, 10 First Light.
    constexpr Ramp sets[] = {Ramp::steel, Ramp::steel, Ramp::earth, Ramp::red,   Ramp::steel, Ramp::blue,
                             Ramp::teal,  Ramp::steel, Ramp::gold,  Ramp::night, Ramp::violet};
    int set = 0;  // the number in the sprite's name
    for (char c : s.name.substr(1, 4))
        if (c >= '0' && c <= '9') set = set * 10 + c - '0';
    const Ramp ramp = sets[set % 11];
    const Colour hull = of(ramp, ramp == Ramp::night ? 5 : 4), trim = ramp == Ramp::gold ? red4 : gold4;
    Drawing d = from_middle(s);
    // The ship is seen from above at a slant, so its picture is only 0.62 times as high.
    const auto at = [&](const Shape& shape) { return shape.turned(45 * s.frame).scaled(1, 0.62); };
    if (s.name[0] == 'b') {
        d.part(bright(gold4), at(polygon({{-5, 14}, {5, 14}, {0, 25}})));
        d.part(steel2, at(polygon({{-3, 8}, {3, 8}, {8, 17}, {-8, 17}})));
        d.part(hull, at(smooth({{-6, -17}, {6, -17}, {9, -6}, {7, 9}, {-7, 9}, {-9, -6}})));
        d.part(flat(night1), at(ellipse(0, -14, 4.6, 3.4)));
        d.part(trim, at(box(-8, -4, 8, 0)));
    } else if (s.name[0] == 'w') {
        const bool under = s.name[1] == 'u';
        d.part(under ? lighter(hull, -1) : hull,
               at(polygon({{0, -8}, {26, 8}, {26, 14}, {0, 8}}) + polygon({{0, -8}, {-26, 8}, {-26, 14}, {0, 8}})));
        d.part(trim, at(limb({{25, 6, 1.6}, {25, 15, 1.6}}) + limb({{-25, 6, 1.6}, {-25, 15, 1.6}})));
    } else {
        const Shape plane = polygon({{0, 2}, {15, 11}, {15, 16}, {0, 13}});
        d.part(lighter(hull, -1), at(plane + plane.mirrored()));
        d.part(hull, at(limb({{0, -18, 2}, {0, 12, 4}})));
        d.part(trim, at(limb({{0, 2, 1}, {0, 18, 1.8}})));
    }
    return d.finish();
}

const Family weapons({
    {"spr_*grenade", draw_grenade},
    {"spr_boomerang*", draw_boomerang},
    {"spr_shuriken", draw_shuriken},
    {"spr_bullet_punch*", draw_fist},
    {"spr_giant_fist", draw_fist},
    {"spr_feather*", draw_feather},
    {"spr_*meteor", draw_meteor},
    {"spr_rock", draw_rock},
    {"spr_log", draw_log},
    {"spr_cbomb*", draw_bomb},
    {"spr_drone*", draw_drone},
    {"spr_drain_claw", draw_claw},
    {"spr_drain_claw_anchor", draw_claw_anchor},
    {"spr_holo_drain", draw_claw},
    {"spr_holo_drain_anchor", draw_claw_anchor},
    {"spr_ravager_spikes*", draw_spikes},
    {"spr_plasma_cage*", draw_cage},
    {"spr_bshield_*", draw_great_shield},
    {"spr_*_eater", draw_eater},
    {"spr_dragons_call", draw_dragon},
    {"spr_venom_*", draw_venom},
    {"spr_zx_aura", draw_aura},
    {"spr_nebula_grenade_effect", draw_nebula},
    {"spr_heavenly_nebula", draw_aura},
    {"crimson_aura", draw_aura},
    {"vital_aura", draw_aura},
    {"spr_particle_astral_aura", draw_aura},
    {"revive", draw_aura},
    {"vs_aura", draw_aura},
    {"spr_skill_seal", draw_seal},
    {"spr_shield_prompt", draw_shield_sign},
    {"spr_tavi", draw_star_burst},
    {"spr_stat", draw_status},
    {"spr_cheesecake", draw_cheesecake},
    {"spr_sky_cheesecake", draw_cheesecake},
    {"spr_item_mints", draw_mints},
    {"spr_*_heart", draw_heart},
    {"spr_wavy_bonus", draw_bonus_star},
    {"spr_bubble*", draw_soap},
    {"spr_mecha_madness_*", draw_machine},
    {"spr_awall*", draw_wall_of_light},
    {"spr_drain", draw_drain},
    {"spr_eye", draw_eye_mark},
    {"spr_antisaber_effect", draw_aura},
    {"b_*_d_strip8", draw_ship_part},
    {"wo_*_d_strip8", draw_ship_part},
    {"wu_*_d_strip8", draw_ship_part},
    {"t_*_u_strip8", draw_ship_part},
});
}
