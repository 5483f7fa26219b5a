// Weapons and summoned things in a fight, pickups of the wave ride, and the parts of ships.
#include "icons.h"
#include "panels.h"
#include "runtime/maths.h"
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
Picture draw_boomerang(const Sprite& s) {
    Drawing d = from_middle(s);
    const double a = 360 * s.phase(), r = s.width / 2.0 - 2;
    const Colour c = s.says("flame") ? red4 : s.says("electric") ? gold4 : teal4;
    d.part(
        c,
        polygon(
            {{-r, -r * 0.2}, {-r * 0.55, -r * 0.75}, {0, -r * 0.1}, {r * 0.55, -r * 0.75}, {r, -r * 0.2}, {0, r * 0.6}})
            .turned(a));
    d.part(inside(flat(steel5)), limb({{-r * 0.7, -r * 0.35, 1}, {0, r * 0.22, 1}, {r * 0.7, -r * 0.35, 1}}).turned(a));
    return d.finish();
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
Picture draw_meteor(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, double(s.y)});
    const double r = s.width * 0.33, lick = s.wave() * 2;
    d.part(red4,
           smooth({{-r, -r * 0.3}, {-r * 0.7, -r * 1.8}, {lick, -s.y + 3.0}, {r * 0.7, -r * 1.8}, {r, -r * 0.3}}));
    d.part(inside(flat(gold4)), smooth({{-r * 0.6, -r * 0.3},
                                        {-r * 0.3, -r * 1.6},
                                        {lick, -s.y * 0.7},
                                        {r * 0.4, -r * 1.6},
                                        {r * 0.6, -r * 0.3}}));
    d.part(
        earth3,
        smooth(
            {{-r, 0}, {-r * 0.6, -r * 0.8}, {r * 0.2, -r}, {r, -r * 0.3}, {r * 0.75, r * 0.7}, {-r * 0.2, r * 0.95}}));
    d.part(flat(earth2), ellipse(-r * 0.2, 0, r * 0.26, r * 0.2));
    return d.finish();
}
Picture draw_rock(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height * 0.55});
    const double w = s.width * 0.42, h = s.height * 0.38;
    d.part(steel2, smooth({{-w, h * 0.4},
                           {-w * 0.8, -h * 0.5},
                           {-w * 0.1, -h},
                           {w * 0.7, -h * 0.7},
                           {w, h * 0.2},
                           {w * 0.4, h},
                           {-w * 0.5, h * 0.9}}));
    d.dot(-w * 0.2, 0, night3);
    d.dot(-w * 0.2 + 1, 1, night3);
    d.dot(w * 0.3, -h * 0.3, night3);
    d.part(bright(blue5), ellipse(0, h * 0.95, w * 0.95, 2));  // the water that runs round the rock
    return d.finish();
}
Picture draw_log(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height * 0.55});
    const double w = s.width * 0.42, h = s.height * 0.38, bob = s.wave();
    d.part(earth3, limb({{-w * 0.8, bob, h * 0.6}, {w * 0.8, bob, h * 0.6}}));
    d.part(earth5, ellipse(w * 0.85, bob, h * 0.36, h * 0.58));
    d.part(flat(earth4), ellipse(w * 0.85, bob, h * 0.17, h * 0.3));
    d.part(bright(blue5), ellipse(0, h * 0.95, w * 0.95, 2));  // the water that runs round the log
    return d.finish();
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
Picture draw_spikes(const Sprite& s) {
    const double up = presence(s, 0.3, 0.75);
    const bool tall = s.height > s.width;
    const int way = s.says("down") ? -1 : 1;  // spikes from above point down
    const double foot = tall ? s.y + 8.0 : way < 0 ? 14 : s.y;
    Drawing d(s.width, s.height, {s.width / 2.0, foot});
    const int count = tall ? 3 : 8;
    for (int i = 0; i < count; ++i) {
        const double x = s.width * (-0.5 + (i + 0.5) / count),
                     high = (tall ? s.height * 0.55 : s.height * 0.62) * up * (i % 2 ? 1 : 0.78);
        d.part(i % 2 ? steel4 : steel3, polygon({{x - s.width * 0.32 / count, 0},
                                                 {x + (i % 2 ? 2.0 : -2.0), -high * way},
                                                 {x + s.width * 0.32 / count, 0}}));
    }
    return d.finish();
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
Picture draw_dragon(const Sprite& s) {  // appears, breathes fire and disappears
    const double t = (s.frame + 0.5) / s.frames;
    Drawing d(s.width, s.height, {s.width / 2.0, s.height * 0.55});
    const double r = std::min(s.width * 0.3, s.height * 0.42) * (0.4 + 0.6 * presence(s, 0.2, 0.85));
    std::vector<Joint> body;
    for (int i = 0; i < 12; ++i)
        body.push_back({-r * 1.55 + i * r * 0.185, r * 0.4 * maths::sin(i * 0.7 + t * 9), r * (0.1 + 0.022 * i)});
    for (std::size_t i = 0; i + 1 < body.size(); ++i) {
        Paint skin(i % 2 ? green3 : green4);
        skin.edge = false;
        d.part(skin, limb({body[i], body[i + 1]}));
    }
    const Joint head = body.back();
    const auto at = [&](const Shape& shape) { return shape.scaled(r, r).moved(head.x, head.y); };
    if (t > 0.4 && t < 0.85) {
        const double lick = 0.2 * maths::sin(t * 60);
        d.part(red4, at(polygon({{0.7, 0.05},
                                 {1.2, -0.32},
                                 {1.34, -0.16},
                                 {1.7 + lick, -0.2},
                                 {1.45, 0.03},
                                 {1.7 - lick, 0.24},
                                 {1.34, 0.22},
                                 {1.2, 0.42}})));
        d.part(flat(gold4), at(smooth({{0.75, 0.05}, {1.1, -0.12}, {1.3 + lick, 0.05}, {1.1, 0.22}})));
    }
    for (int i = 0; i < 2; ++i) d.part(gold4, at(limb({{-0.1, -0.3, 0.07}, {-0.5, -0.6 - 0.15 * i, 0.03}})));
    d.part(green3, at(smooth({{-0.3, 0.05}, {0.3, 0.12}, {0.75, 0.14}, {0.2, 0.36}, {-0.3, 0.25}})));
    d.part(green4, at(smooth({{-0.3, -0.3}, {0.2, -0.42}, {0.85, -0.08}, {0.8, 0.06}, {0.2, 0.1}, {-0.3, 0.1}})));
    d.part(flat(red4), at(ellipse(0.18, -0.17, 0.08, 0.06)));
    for (int i = 0; i < 3; ++i)
        d.part(flat(steel5), at(polygon({{0.3 + 0.16 * i, 0.04}, {0.4 + 0.16 * i, 0.04}, {0.35 + 0.16 * i, 0.17}})));
    return d.finish();
}
Picture draw_venom(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 4.0});
    const double t = s.phase();
    for (int i = 0; i < 7; ++i) {
        double up = t + i * 0.143;
        up -= int(up);
        const double r = 2 + (i * 5 % 4), x = s.width * 0.36 * maths::sin(i * 2.3);
        d.part(i % 3 ? green3 : violet3, ellipse(x, -up * (s.height - 14), r * (1.1 - up * 0.4), r * (1.1 - up * 0.4)));
    }
    if (s.says("death")) draw_thing(d, 0, -s.height * 0.5, Sign::skull, green4, 0.6 + 0.2 * t);
    return d.finish();
}
Picture draw_aura(const Sprite& s) {  // flames of light round a fighter
    const bool both = s.says("vs");
    const Ramp ramp = s.says("crimson")     ? Ramp::red
                      : both                ? Ramp::red
                      : s.says("vital")     ? Ramp::green
                      : s.says("revive")    ? Ramp::gold
                      : s.says("zx")        ? Ramp::violet
                      : s.says("antisaber") ? Ramp::violet
                      : s.says("nebula")    ? Ramp::violet
                                            : Ramp::blue;
    const Ramp heart = both ? Ramp::green : ramp;  // vs_aura: the green vital aura inside the red crimson one
    const double w = s.width / 2.0, h = s.height * 0.8;
    Drawing d(s.width, s.height, {w, s.height * 0.9});
    // One flame with seven tongues; three of them, each brighter and smaller, make the aura.
    const auto flame = [&](double size, Colour colour) {
        std::vector<Point> edge{{-w * 0.8 * size, 0}};
        for (int i = -3; i <= 3; ++i) {
            const double lick = s.wave(i * 1.9), x = i * w * 0.25 * size,
                         high = h * size * (1 - 0.2 * std::abs(i)) * (0.88 + 0.12 * lick);
            edge.push_back({x + lick * w * 0.05, -high});
            if (i < 3) edge.push_back({x + w * 0.125 * size, -high * 0.6});
        }
        edge.push_back({w * 0.8 * size, 0});
        edge.push_back({0, h * 0.07 * size});
        d.part(edgeless(colour), smooth(edge));
    };
    flame(1, of(ramp, 3));
    flame(0.74, of(heart, 4));
    flame(0.46, of(heart, 5));
    Picture p = d.picture;
    for (int i = 0; i < 6; ++i) {
        double rise = s.phase() + i * 0.37;
        rise -= int(rise);
        p.rect(int(w + w * 0.75 * maths::sin(i * 2.4 + 1)), int(s.height * 0.6 * (1 - rise)), 2, 2,
               of(ramp, rise > 0.5 ? 4 : 5));
    }
    for (Colour& c : p.pixels)
        if (c != clear) c = tone(c) == 5 ? c : glass(c);
    return p;
}
Picture draw_seal(const Sprite& s) {
    const double here = presence(s, 0.4, 0.9);
    Drawing d = from_middle(s);
    const double r = s.width * 0.44 * here;
    d.part(violet3, ellipse(0, 0, r, r) - ellipse(0, 0, r * 0.84, r * 0.84));
    d.part(flat(violet4), (star(0, 0, r * 0.84, r * 0.4, 6) - star(0, 0, r * 0.66, r * 0.3, 6)).turned(s.frame * 8));
    if (here > 0.6) draw_thing(d, 0, 0, Sign::key, gold4, 0.55);
    return d.finish();
}
Picture draw_shield_sign(const Sprite& s) {
    Drawing d = from_middle(s);
    draw_thing(d, 0, 0, Sign::shield, blue4, s.width / 42.0 * (0.9 + 0.1 * s.wave()));
    return d.finish();
}
Picture draw_star_burst(const Sprite& s) {  // rings and a star: the anti-core shines
    const double t = (s.frame + 0.5) / s.frames;
    Drawing d = from_middle(s);
    const double r = s.width * 0.46;
    for (int i = 0; i < 3; ++i)
        d.part(flat(of(Ramp::teal, 3 + i % 3)),
               (ellipse(0, 0, r * std::min(1.0, t + 0.18 * i), r * std::min(1.0, t + 0.18 * i)) -
                ellipse(0, 0, r * std::min(1.0, t + 0.18 * i) - 3, r * std::min(1.0, t + 0.18 * i) - 3)));
    d.part(flat(steel5), star(0, 0, r * (1 - t * 0.6), r * 0.1, 4, 45 * t));
    return d.finish();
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
Picture draw_soap(const Sprite& s) {  // a soap bubble; see-through, because it may hold a fighter
    Picture p(s.width, s.height);
    const double r = s.width / 2.0 - 1;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = x + 0.5 - s.width / 2.0, dy = y + 0.5 - s.height / 2.0,
                         far = std::sqrt(dx * dx + dy * dy) / r;
            if (far <= 1) p.dot(x, y, far > 0.88 ? blue5 : far > 0.78 ? blue4 : veil(blue4));
        }
    p.rect(s.width / 3, s.height / 4 + s.frame % 2, 3, 2, steel5);
    p.rect(s.width / 3 - 1, s.height / 4 + 2 + s.frame % 2, 2, 2, steel5);
    return p;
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
Picture draw_drain(const Sprite& s) {
    Drawing d = from_middle(s);
    for (int i = 0; i < 5; ++i) {
        const double a = i * 2 * pi / 5 + s.frame * 0.5, far = s.width * 0.42 * (1 - s.phase() * 0.7);
        d.part(i % 2 ? green4 : violet3,
               ellipse(far * maths::cos(a), far * maths::sin(a), 3.4 - s.phase() * 1.4, 3.4 - s.phase() * 1.4));
    }
    return d.finish();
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

const Family weapons("weapons", {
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
                                    {"spr_nebula_grenade_effect", draw_aura},
                                    {"spr_heavenly_nebula", draw_aura},
                                    {"character_spawn_*", draw_aura},
                                    {"crimson_aura", draw_aura},
                                    {"vital_aura", draw_aura},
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
