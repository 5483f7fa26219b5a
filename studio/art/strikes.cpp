#include "strikes.h"

#include <algorithm>
#include <cmath>

#include "panels.h"
#include "runtime/maths.h"

namespace {
void shine(Picture& p, Ramp ramp, int tone) {
    outline(p, of(ramp, tone));
    outline(p, glass(of(ramp, tone - 1)));
}
Point on(const Arc& arc, double way, double far = 1) {
    const double a = (arc.from + arc.turn * way) * pi / 180;
    return {arc.middle.x + arc.wide * far * maths::cos(a), arc.middle.y + arc.high * far * maths::sin(a)};
}
// One stroke along the arc, from the share `first` of its way to the share `last` (0 to 1). `far` scales the oval;
// `even`: thickest in the middle, else near the end. The colours `tones` run from the inner rim to the outer one.
void sweep(Picture& p, Point origin, Arc arc, double first, double last, double far, double thick, bool even,
           const std::vector<Colour>& tones) {
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const double dx = (x + 0.5 - origin.x - arc.middle.x) / (arc.wide * far),
                         dy = (y + 0.5 - origin.y - arc.middle.y) / (arc.high * far),
                         out = std::sqrt(dx * dx + dy * dy);
            if (out < 0.05) continue;
            double turn = maths::atan2(dy, dx) * 180 / pi - arc.from;
            if (arc.turn < 0) turn = -turn;
            while (turn < 0) turn += 360;
            while (turn >= 360) turn -= 360;
            const double way = (turn / std::fabs(arc.turn) - first) / (last - first);
            if (way < 0 || way > 1) continue;
            const double swell = maths::sin(pi * (even ? way : maths::pow(way, 2.2)));
            const double wide = std::max(way < 0.9 ? 0.8 : 0.0, thick * swell);
            if (wide < 0.1) continue;
            const double px = dx * arc.wide * far, py = dy * arc.high * far;
            // The distance from the oval's rim inwards to (x, y), in pixels.
            const double inside = std::sqrt(px * px + py * py) * (1 / out - 1);
            const double share = 0.85 - inside / wide;
            if (share < 0 || share > 1) continue;
            p.dot(x, y, tones[std::min(tones.size() - 1, std::size_t(share * double(tones.size())))]);
        }
}
}

Drawing layer(const Drawing& d) { return Drawing(d.picture.width, d.picture.height, d.place({})); }
void put(Drawing& d, const Picture& above) { d.picture.paste(above, 0, 0); }

Drawing from_middle(const Sprite& s) { return Drawing(s.width, s.height, {s.width / 2.0, s.height / 2.0}); }
Ramp rank(const Sprite& s, Ramp base, Ramp ex, Ramp zx) { return s.says("zx") ? zx : s.says("ex") ? ex : base; }

void slash(Drawing& d, const Arc& arc, Ramp ramp, int age) {
    Drawing own = layer(d);
    const Point origin = d.place({});
    const auto stroke = [&](double first, double last, double far, double thick, bool even,
                            const std::vector<Colour>& tones) {
        sweep(own.picture, origin, arc, first, last, far, thick, even, tones);
    };
    if (age == 0) {
        stroke(0, 0.5, 1, std::min(2.6, arc.thick * 0.3), true, {steel5});
        const Point tip = on(arc, 0.5);
        own.part(flat(steel5), star(tip.x, tip.y, 4.5, 1.4, 4));
    } else if (age < 3) {
        const double late = age == 2 ? 0.2 : 0;
        stroke(late, 0.8, 0.8, arc.thick * 0.22, true, {of(ramp, 2)});
        stroke(late, 1, 1, arc.thick * (age == 2 ? 0.6 : 1), false,
               {of(ramp, 3), of(ramp, 3), of(ramp, 4), of(ramp, 4), of(ramp, 5), steel5, steel5, steel5});
    } else if (age < 5) {
        const double later = age == 4 ? 0.08 : 0;
        const Colour c = of(ramp, age == 3 ? 4 : 3);
        stroke(0.30 + later, 0.66 + later, 1.0, 2.4, true, {c});
        stroke(0.48 + later, 0.84 + later, 0.9, 2.0, true, {c});
        stroke(0.66 + later, 0.92 + later, 0.98, 2.2, true, {c});
    } else if (age < 7) {
        Dice dice("sparks");
        const Point end = on(arc, 1), before = on(arc, 0.97);  // the sparks fly on in the blade's direction
        for (int i = 0; i < 7; ++i) {
            const double far = age - 4 + dice.between(0, 1.5), aside = dice.between(-2, 2);
            const Point from = on(arc, 0.6 + 0.06 * i);
            own.bar(from.x + (end.x - before.x) * far + aside, from.y + (end.y - before.y) * far + aside, i % 2 ? 1 : 2,
                    1,
                    of(ramp, i % 2      ? 5
                             : age == 5 ? 4
                                        : 3));
        }
        return put(d, own.picture);
    } else {
        return;
    }
    outline(own.picture);
    put(d, own.picture);
}

void streak(Drawing& d, Point from, Point to, double thick, Ramp ramp, int age) {
    const double dx = to.x - from.x, dy = to.y - from.y, far = std::sqrt(dx * dx + dy * dy);
    const auto lens = [&](double wide, double aside, double first) {
        std::vector<Point> upper, lower;
        for (int i = 0; i <= 16; ++i) {
            const double way = first + (1 - first) * i / 16,
                         half = wide / 2 * maths::sin(pi * maths::pow(i / 16.0, 1.6)) + 0.3;
            const double x = from.x + dx * way - aside * dy / far, y = from.y + dy * way + aside * dx / far;
            upper.push_back({x + half * dy / far, y - half * dx / far});
            lower.insert(lower.begin(), {x - half * dy / far, y + half * dx / far});
        }
        upper.insert(upper.end(), lower.begin(), lower.end());
        return polygon(upper);
    };
    if (age > 2) return threads(d, from, to, thick * 0.8, ramp, age - 3);
    Drawing own = layer(d);
    if (age == 0)
        own.part(flat(steel5), lens(2, 0, 0));
    else {
        const double wide = age == 1 ? thick : thick * 0.6, first = age == 1 ? 0 : 0.2;
        own.part(flat(of(ramp, 3)), lens(wide, 0, first));
        own.part(inside(flat(of(ramp, 4))), lens(wide * 0.76, -wide * 0.06, first));
        own.part(inside(flat(of(ramp, 5))), lens(wide * 0.56, -wide * 0.1, first));
        own.part(inside(flat(steel5)), lens(wide * 0.42, -wide * 0.12, first));
    }
    put(d, own.finish());
}

void thrust(Drawing& d, Point from, Point to, Ramp ramp, int age) {
    if (age == 0) {
        for (int i = -1; i < 2; i += 2) flash(d, {from.x, from.y + 4.0 * i}, 4, ramp);
    } else if (age == 1) {
        for (int side : {-1, 1})
            light(d,
                  polygon({{from.x, from.y + 7.0 * side - 1.2},
                           {to.x, to.y + 4.0 * side},
                           {from.x, from.y + 7.0 * side + 1.2}}),
                  ramp);
        flash(d, to, 9, ramp, 12);
    } else if (age == 2) {
        threads(d, from, to, 7, ramp, 0);
    }
}

Ramp heart_of(Ramp ramp) { return ramp == Ramp::red || ramp == Ramp::earth || ramp == Ramp::steel ? Ramp::gold : ramp; }
void blast(Drawing& d, Point at, double r, Ramp ramp, double age, int sparks) {
    const Ramp heart = heart_of(ramp);
    if (age < 1) return flash(d, at, r, heart);
    std::vector<Joint> puffs;
    for (int i = 0; i < 6; ++i) {
        const double turn = (i * 60 - 98) * pi / 180, size = i % 2 ? 0.36 : 0.44, far = 0.96 - size;
        puffs.push_back({far * maths::cos(turn), far * maths::sin(turn), size});
    }
    puffs.push_back({0, 0, 0.58});
    const auto ball = [&](double size, double dx, double dy) {
        Shape all;
        for (const Joint& puff : puffs)
            all = all + ellipse(at.x + r * (puff.x * size + dx), at.y + r * (puff.y * size + dy),
                                r * puff.radius * size, r * puff.radius * size);
        return all;
    };
    Drawing own = layer(d);
    if (age < 3) {
        const bool red = ramp == Ramp::red, golden = heart != ramp, darkens = age >= 2;
        const int outer = red ? 4 : ramp == Ramp::steel ? 2 : 3;
        own.part(of(ramp, darkens ? std::min(2, outer - 1) : outer), ball(1, 0, 0));
        own.part(inside(flat(darkens ? of(ramp, red ? 4 : 3) : of(heart, golden ? 4 : 5))), ball(0.62, -0.1, -0.1));
        own.part(inside(flat(!darkens ? steel5 : of(heart, golden ? 3 : 4))), ball(0.34, -0.16, -0.16));
        outline(own.picture);
    } else {
        const double t = std::min(1.0, (age - 3) / 3), rise = -0.12 - 0.3 * t;
        const Shape hole = ball(0.25 + 0.62 * t, 0.06, rise + 0.1);
        own.part(flat(night3), ball(1.02, 0, rise) - hole);
        own.part(inside(flat(night5)), ball(0.92, -0.1, rise - 0.1) - ball(0.85, 0.04, rise + 0.06) - hole);
        for (Colour& c : own.picture.pixels)
            if (c) c = t > 0.6 ? veil(c) : glass(c);
    }
    put(d, own.picture);
    embers(d, at, r * 1.15, heart, (age - 1) / 5, sparks);
}

void flash(Drawing& d, Point at, double r, Ramp ramp, double turn) {
    constexpr double rays[] = {1, 0.62, 0.9, 0.55, 1, 0.66, 0.86, 0.5};
    const auto burst = [&](double size) {
        std::vector<Point> points;
        for (int i = 0; i < 16; ++i) {
            const double a = (i * 22.5 + turn - 68) * pi / 180, far = r * size * (i % 2 ? 0.36 : rays[i / 2]);
            points.push_back({at.x + far * maths::cos(a), at.y + far * maths::sin(a)});
        }
        return polygon(points);
    };
    Drawing own = layer(d);
    own.part(flat(of(ramp, 5)), burst(1));
    own.part(inside(flat(steel5)), burst(r > 8 ? 0.66 : 0.9));
    outline(own.picture, of(ramp, 4));
    if (r > 8) outline(own.picture, glass(of(ramp, 3)));
    put(d, own.picture);
}

void light(Drawing& d, const Shape& shape, Ramp ramp, int core) {
    Drawing own = layer(d);
    own.part(flat(core == 5 ? steel5 : of(ramp, core + 1)), shape);
    shine(own.picture, ramp, std::min(4, core));
    put(d, own.picture);
}

void threads(Drawing& d, Point from, Point to, double apart, Ramp ramp, int age) {
    Dice dice("threads");
    for (int i = 0; i < 5; ++i) {
        const double first = dice.between(0, 0.6), length = dice.between(0.15, 0.35) * (1 - 0.25 * age),
                     y = (i - 2) * apart / 2;
        const auto at = [&](double way) {
            return Point{from.x + (to.x - from.x) * way, from.y + (to.y - from.y) * way + y};
        };
        d.line(at(first), at(first + length), of(ramp, 5 - std::min(2, age)));
    }
}

void strings(Drawing& d, const Sprite& s, double head) {
    for (int i = -2; i < 3; ++i)
        d.line({i * 5.0 + (s.frame + i) % 2, 1.0 - s.y}, {i * 2.0, head}, i % 2 ? green4 : green5);
}

void embers(Drawing& d, Point at, double far, Ramp ramp, double age, int count) {
    Dice dice("embers " + std::to_string(int(at.x)) + " " + std::to_string(int(at.y)));
    for (int i = 0; i < count; ++i) {
        const double a = dice.between(0, 2 * pi), speed = dice.between(0.65, 1.1),
                     out = far * speed * (0.45 + 0.55 * std::min(1.0, age * 1.4));
        const Colour c = ramp == Ramp::gold ? (age < 0.35  ? gold5
                                               : age < 0.7 ? gold4
                                                           : red4)
                                            : of(ramp, age < 0.35  ? 5
                                                       : age < 0.7 ? 4
                                                                   : 3);
        const int size = i % 3 && age < 0.75 ? 2 : 1;
        if (age < 1)
            d.bar(at.x + out * maths::cos(a), at.y + out * maths::sin(a) + age * age * far * 0.5, size, size, c);
    }
}

void pool(Drawing& d, Point at, Colour c, double wide, double high) {
    Drawing own = layer(d);
    own.part(flat(c), ellipse(at.x, at.y, wide / 2, high / 2));
    for (std::size_t i = 0; i < own.picture.pixels.size(); ++i)  // only on pixels that are still empty
        if (own.picture.pixels[i] && !d.picture.pixels[i]) d.picture.pixels[i] = own.picture.pixels[i];
}

void glow(Drawing& d, Point at, Colour c, double wide, double high, double strongest) {
    const Point middle = d.place(at);
    for (int y = 0; y < d.picture.height; ++y)
        for (int x = 0; x < d.picture.width; ++x) {
            const double out = std::hypot((x + 0.5 - middle.x) * 2 / wide, (y + 0.5 - middle.y) * 2 / high);
            if (out < 1 && !d.picture.at(x, y)) d.picture.dot(x, y, thin(c, strongest * (1 - out)));
        }
}

Shape path(const std::vector<Joint>& joints) {
    Shape all;
    for (std::size_t i = 0; i + 1 < joints.size(); ++i) all = all + limb({joints[i], joints[i + 1]});
    return all;
}

void bolt(Drawing& d, Point from, Point to, double thick, Ramp ramp, int zigzag, double spread) {
    Dice dice("bolt" + std::to_string(zigzag));
    const double dx = to.x - from.x, dy = to.y - from.y, far = std::sqrt(dx * dx + dy * dy);
    const auto at = [&](double done, double aside) {
        return Point{from.x + dx * done / far - aside * dy / far, from.y + dy * done / far + aside * dx / far};
    };
    std::vector<Joint> trunk{{from.x, from.y, thick / 2}};
    Shape all;
    double done = 0, aside = 0;
    for (int i = 0;; ++i) {  // long strokes to one side, short ones back: so it has sharp corners
        const double side = i % 2 ? 1 : -1;
        done += (i % 2 ? dice.between(3, 8) : dice.between(8, 25)) * std::min(1.0, 0.3 + far / 90);
        if (done > far - 5) break;
        aside = std::clamp(aside + side * dice.between(0.35, 1) * spread * (i % 2 ? 1 : 0.9), -spread, spread) *
                std::min(1.0, (far - done) / 20);
        const Point knee = at(done, aside);
        trunk.push_back({knee.x, knee.y, thick / 2 * (1 - 0.35 * done / far)});
        if (i % 3 || thick < 2) continue;
        const double length = dice.between(9, 20);  // a branch, which leaves the trunk where it turns
        const Point bend = at(done + length * 0.55, aside + side * length * 0.35),
                    end = at(done + length, aside + side * length * 0.8);
        all = all + path({{knee.x, knee.y, 0.9}, {bend.x, bend.y, 0.7}, {end.x, end.y, 0.3}});
    }
    trunk.push_back({to.x, to.y, thick / 2 * 0.6});
    if (thick < 1) {  // only the faint line that shows before the lightning strikes
        for (std::size_t i = 0; i + 1 < trunk.size(); ++i)
            d.line({trunk[i].x, trunk[i].y}, {trunk[i + 1].x, trunk[i + 1].y}, of(ramp, i % 2 ? 5 : 4));
        return;
    }
    light(d, all + path(trunk), ramp);
}

void beam(Drawing& d, Point muzzle, double end, double high, Ramp ramp, int age) {
    const Point a = d.place(muzzle), b = d.place({end, muzzle.y});
    const double left = std::min(a.x, b.x), right = std::max(a.x, b.x), half = high / 2;
    const bool to_left = b.x < a.x;
    for (int y = int(a.y - half) - 1; y <= int(a.y + half) + 1; ++y)
        for (int x = int(left); x < int(right); ++x) {
            const double tip = to_left ? x + 0.5 - left : right - x - 0.5, round = std::min(1.0, tip / (half * 2));
            const double wide = half * std::sqrt(round * (2 - round));
            const int knot = (x * (to_left ? 1 : -1) + age * 9 + 9000) % 58;
            const double out = std::fabs(y + 0.5 - a.y) / std::max(0.5, wide);
            if (out > 1) continue;
            const double core = knot < 14 ? 0.56 : 0.4;
            d.picture.dot(x, y,
                          out < core   ? steel5
                          : out < 0.62 ? of(ramp, 5)
                          : out < 0.82 ? of(ramp, 4)
                                       : of(ramp, 3));
        }
    flash(d, muzzle, half * 1.5, ramp, 30 * age);
}

int burns(double behind, double side, double r, double far, double phase) {
    const double t = std::max(0.0, behind / far), licks = 2 * pi * phase;
    if (t >= 1) return -1;
    const double aside = side - 0.13 * far * t * maths::sin(behind * 0.16 + licks),
                 licked = 0.16 * std::min(1.0, 5 * t) * maths::sin(behind * 0.5 + licks + (aside > 0)),
                 out = behind > 0 ? std::fabs(aside) / std::max(0.5, r * std::sqrt(1 - t) * (1 + licked))
                                  : std::hypot(side, behind) / r;
    const double cools = 0.45 * out + 0.85 * t;
    return out >= 1 ? -1 : cools < 0.4 ? 0 : cools < 0.62 ? 1 : cools < 0.9 ? 2 : 3;
}

Comb honeycomb(double x, double y, double wide) {
    const double high = wide * 0.87;  // from row to row
    const int above = int(std::floor(y / high));
    double nearest = 1e9, next = 1e9;
    int cell = 0;
    for (int row = above; row < above + 2; ++row) {
        const double shift = row % 2 ? 0.5 : 0;
        const int left = int(std::floor(x / wide - shift));
        for (int i = left; i < left + 2; ++i) {
            const double far = std::hypot(x - (i + shift) * wide, y - row * high);
            next = std::min(next, std::max(far, nearest));
            if (far < nearest) {
                nearest = far;
                cell = row * 37 + i;
            }
        }
    }
    return {cell, (next - nearest) / 2};
}

void fist(Drawing& d, Point at, double r, Colour c, double turn) {
    const auto place = [&](const Shape& shape) { return shape.scaled(r / 10, r / 10).turned(turn).moved(at.x, at.y); };
    d.part(lighter(c, -1), place(limb({{-13, 0, 4.4}, {-6, 0, 5.5}})));
    d.part(c, place(smooth({{-6, -8}, {6, -8}, {9, 0}, {6, 8}, {-6, 8}, {-8, 0}})));
    for (int i = 0; i < 4; ++i) d.part(lighter(c), place(limb({{1, -6.2 + 4.1 * i, 2.3}, {7, -6.2 + 4.1 * i, 2.2}})));
    d.part(lighter(c), place(limb({{-4, 6, 2.4}, {3, 4, 2.2}})));
}

Point cell(int number) { return {43.0 * ((number - 1) / 3 - 1), 24.0 * ((number - 1) % 3 - 1)}; }

void danger(Drawing& d, Point panel) {
    static const Picture sign = sprite_art("spr_battle_tile_player", 1);
    const Point at = d.place(panel);
    d.picture.paste(sign, int(at.x) - 20, int(at.y) - 11);
}

void panel_fire(Drawing& d, Point panel, Ramp ramp, double high, int frame) {
    struct Tongue {
        double x, high, lean;
    };
    const Point at = d.place(panel);
    Dice dice("fire " + std::to_string(int(panel.x)) + " " + std::to_string(int(panel.y)) + " " +
              std::to_string(frame / 2));
    std::vector<Tongue> tongues;
    const int tallest = dice.pick(3);
    for (int i = 0; i < 3; ++i) {
        const double x = -11.0 + 11 * i + dice.between(-2, 2), size = dice.between(0.45, 0.62),
                     lean = dice.between(-0.1, 0.16);
        tongues.push_back({x, high * (i == tallest ? 1 : size), lean});
    }
    pool(d, {panel.x, panel.y - 1}, glass(of(ramp, 4)), 39, 17);
    Drawing own = layer(d);
    const int foot = int(at.y) + 8;
    const bool red = ramp == Ramp::red;
    const Colour tones[] = {steel5, red ? gold5 : of(ramp, 5), red ? gold4 : of(ramp, 4), of(ramp, red ? 4 : 3)};
    for (int x = -18; x <= 18; ++x)
        for (int y = 0; y < int(high); ++y) {
            double share = 2;  // how high (x, y) is in its tongue of flame: 0 foot, 1 edge, more: outside
            for (const Tongue& t : tongues) {
                const double out = std::fabs(x - t.x - t.lean * y - 0.8 * maths::sin(y * 0.5 + t.x)) / 11.5;
                if (out < 1) share = std::min(share, (y + 0.5) / (t.high * (1 - out) * (1.25 - out) / 1.25));
            }
            if (share <= 1 && std::abs(x) < 19 - (y < 2 ? 3 - y : 0))
                own.picture.dot(int(at.x) + x, foot - y,
                                tones[share < 0.16   ? 0
                                      : share < 0.36 ? 1
                                      : share < 0.64 ? 2
                                                     : 3]);
        }
    put(d, own.finish());
}

void spout(Drawing& d, Point foot, double high, double wide, int frame, double cover) {
    pool(d, foot, glass(blue5), wide * 2.2, wide * 0.7);
    Drawing own = layer(d);
    Picture& p = own.picture;
    const Point at = d.place(foot);
    for (int up = 0; up < high; ++up) {
        const double t = up / high, flares = 0.7 * maths::pow(1 - t, 5) + 0.5 * maths::pow(t, 8),
                     half = wide / 2 * (0.85 + flares) + 0.8 * maths::sin(up * 0.4 + frame * 2.1),
                     sways = 1.3 * maths::sin(up * 0.06 - frame * 0.9);
        for (int x = int(at.x - half - 2); x <= at.x + half + 2; ++x) {
            const double aside = x + 0.5 - at.x - sways, out = std::fabs(aside) / half;
            if (out > 1) continue;
            const double strands = 0.2 * maths::sin(aside * 1.1 + 1.6 * maths::sin(up * 0.07 + frame * 1.3)) +
                                   0.12 * maths::sin(up * 0.21 + frame * 2.4 + aside * 0.6),
                         in = std::fabs(aside + half * 0.2) / half + strands;
            const Colour c = in < 0.16 ? steel5 : in < 0.42 ? blue5 : in < 0.78 ? blue4 : blue3;
            p.dot(x, int(at.y) - up, c == steel5 || out > 0.9 || t > 0.85 ? c : thin(c, cover));
        }
    }
    Dice dice("spout");
    for (int i = 0; i < 9; ++i) {  // foam on its top, thrown aside
        const double place = dice.between(-1, 1), falls = std::fmod(dice.between(0, 1) + 0.27 * frame, 1),
                     x = at.x + wide * place * (0.45 + 0.5 * falls),
                     y = at.y - high + 9 * falls * falls - 5 * (1 - std::fabs(place)),
                     size = wide * 0.21 * (1.25 - falls);
        own.part(flat(i % 3 ? blue5 : steel5), ellipse(x - at.x + foot.x, y - at.y + foot.y, size, size * 0.85));
    }
    for (int i = -2; i < 3; ++i)
        own.part(flat((i + frame) % 2 ? steel5 : blue5),
                 ellipse(foot.x + i * wide * 0.36, foot.y + 0.5, wide * 0.24, 2.3));
    put(d, own.finish());
}
