// Things that fly: the pod and its battle in the sky, hovercrafts, ships, drones; and the skies behind them.
#include <algorithm>
#include <array>
#include <cmath>

#include "panels.h"
#include "places_kit.h"
#include "props.h"
#include "stages.h"

#include "runtime/maths.h"

namespace {
// The flame of an engine, which points to the left.
void jet(Drawing& d, double x, double y, double long_, int frame, Ramp r) {
    const double reach = long_ * (frame % 2 ? 1 : 0.76);
    Paint outer = flat(of(r, 3)), middle = flat(of(r, 4)), core = flat(steel5);
    outer.edge = middle.edge = core.edge = false;
    d.part(outer, polygon({{x, y - 3.4}, {x - reach, y}, {x, y + 3.4}}));
    d.part(middle, polygon({{x, y - 2.4}, {x - reach * 0.66, y}, {x, y + 2.4}}));
    d.part(core, polygon({{x, y - 1.4}, {x - reach * 0.4, y}, {x, y + 1.4}}));
}
Picture pod(const Sprite& s) {  // the white pod with red fins, from the side
    Drawing d = s.drawing();
    d.part(red3, polygon({{-8, -5}, {-13, -14}, {-2, -8}}));
    d.part(steel2, box(-15, -3.4, -9, 3.4));
    d.part(steel5, ellipse(2, 0, 15, 9));
    d.part(red3, polygon({{-8, 5}, {-13, 14}, {-1, 8}}));
    d.part(blue2, ellipse(8, -2, 6.4, 5.6));
    d.part(inside(flat(blue4)), ellipse(6, -4, 2.8, 1.8));
    d.bar(-7, 3, 9, 2, red4);
    d.finish();
    const bool on_the_ground = s.name == "spr_minipod_cutscene_2";
    if (!on_the_ground) jet(d, -15, 0, 6, s.frame, Ramp::teal);
    return d.picture;
}
// The pod above the world map, seen from above: its nose points up, its shadow lies 17 pixels below it.
Picture pod_above(const Sprite& s) {
    Drawing d = s.drawing();
    d.pair(red3, polygon({{6, 2}, {15, 8}, {14, 13}, {6, 11}}));
    d.pair(steel2, box(2.4, 10, 6.4, 15));
    d.part(steel5, smooth({{0, -17}, {6, -11}, {8.4, 0}, {7, 10}, {0, 12}, {-7, 10}, {-8.4, 0}, {-6, -11}}));
    d.part(blue2, ellipse(0, -6, 5, 6.4));
    d.part(inside(flat(blue4)), ellipse(-1.6, -8, 1.8, 2.6));
    d.bar(-1, 3, 2, 6, steel3);
    d.finish();
    for (int side : {-5, 3}) {
        const int long_ = s.frame % 2 ? 8 : 6;
        d.bar(side, 16, 2, long_ / 2, steel5);
        d.bar(side, 16 + long_ / 2, 2, long_ / 2, teal4);
    }
    return d.picture;
}
Picture missile(const Sprite& s) {
    Drawing d = s.drawing();
    jet(d, -2, 0, 30, s.frame, Ramp::red);
    d.part(flat(red4), ellipse(0, 0, 6.4, 4.4));
    d.part(inside(flat(gold5)), ellipse(0.6, 0, 4.4, 2.8));
    d.part(inside(flat(steel5)), ellipse(2, -0.6, 2, 1.2));
    Picture p = d.picture;  // the outline goes round the ball of fire, not round the flame behind it
    Drawing head = s.drawing();
    head.part(flat(red4), ellipse(0, 0, 6.4, 4.4));
    Picture ring = head.finish();
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x)
            if (ring.at(x, y) == night1) p.dot(x, y, night1);
    return p;
}

struct Livery {
    Colour hull, trim;
};
Picture in_two(const Picture& whole) {  // breaks the picture in two along a jagged line; the right half lies lower
    Picture halves(whole.width, whole.height);
    for (int y = 0; y < whole.height; ++y)
        for (int x = 0; x < whole.width; ++x) {
            const int from_break = x - whole.width / 2 - 16 + y / 2 + y / 5 % 2 * 2;
            const Colour there = whole.at(x, from_break < 0 ? y : y - 3);
            if (std::abs(from_break) >= 3)
                halves.dot(x, y, std::abs(from_break) == 3 && rgba(there).alpha == 255 ? night1 : there);
        }
    return halves;
}
// A hovercraft in the colour of its town, with its nose on the left.
Picture hovercraft(Sprite s) {
    if (s.says("noshadow")) s.y += 16;  // a flying hovercraft has its origin in its middle, others at their foot
    Drawing d = s.drawing();
    const Ramp r = town(s, Ramp::red);
    const Colour c = of(r, 3);
    const double up = -2;  // y of the hull's lower edge
    const bool burning = s.says("noshadow"), wreck = s.name == "spr_hovercraft";
    if (burning || wreck) {  // a burning hovercraft flies with its nose down; a wreck is dented
        const double a = (burning ? -12 : 5) * pi / 180, cosine = maths::cos(a), sine = maths::sin(a);
        d.bend = [=](Point p) {
            const double y = p.y + 14 - (wreck && p.y < -12 ? 3 * maths::sin(p.x * 0.16) - 2 : 0);
            return Point{p.x * cosine - y * sine, p.x * sine + y * cosine - 14 + (wreck ? 2 : 0)};
        };
    }
    d.part(night3, limb({{-30, up - 4, 5}, {30, up - 4, 5}}));
    d.part(flat(night1), box(-30, up, 30, up + 2));
    if (!wreck && !burning) d.part(c, polygon({{24, up - 14}, {40, up - 30}, {30, up - 31}, {12, up - 16}}));
    d.part(steel2, limb({{34, up - 13, 3.4}, {42, up - 13, 3.6}}));
    d.part(
        c,
        smooth(
            {{-42, up - 8}, {-36, up - 14}, {-12, up - 18}, {22, up - 18}, {38, up - 15}, {40, up - 8}, {0, up - 5}}));
    d.part(blue2, polygon({{-19, up - 17}, {-10, up - 30}, {12, up - 30}, {18, up - 17}}));
    d.part(inside(flat(blue4)), polygon({{-15, up - 18}, {-8, up - 28}, {-2, up - 28}, {-8, up - 18}}));
    d.bar(0, up - 30, 1, 13, night2);
    d.bar(-30, up - 11, 60, 2, steel5);
    d.part(gold4, ellipse(-38, up - 11, 3, 2.4));
    if (s.says("mondralpanel")) {
        const bool flies = s.frame > 0;  // it runs on moonlight: the panel and the hull's lower edge shine
        d.part(flies ? blue5 : blue4, polygon({{-4, up - 16}, {8, up - 16}, {5, up - 9}, {-7, up - 9}}));
        d.bar(-3, up - 14, 7, 1, steel5);
        d.bar(-4, up - 12, 7, 1, steel5);
        if (flies) {
            d.bar(5 - s.frame * 2, up - 15, 2, 6, steel5);
            Picture p = d.finish();
            const int left = s.x - 28, below = s.y + int(up) + 2;
            p.rect(left, below, 57, 1, teal5);
            for (int x = 0; x < 56; x += 8) {
                const int at = left + (x + s.frame * 2) % 56;
                p.rect(at, below, 4, 1, steel5);
                p.rect(at, below + 1, 3, 1, teal4);
                if (x % 16 == 0) p.rect(at + 1, below + 2, 1, 2, teal3);
            }
            return p;
        }
    }
    if (burning) {  // flames behind the hull, where the fin was
        Drawing fire = s.drawing();
        const double lick = s.frame % 2 ? 5 : 0;
        fire.part(flat(red4), polygon({{6, -26},
                                       {20, -30 - lick},
                                       {26, -26},
                                       {44, -31 + lick},
                                       {34, -21},
                                       {45, -17 - lick},
                                       {28, -12},
                                       {38, -7},
                                       {14, -10}}));
        fire.part(inside(flat(gold4)),
                  polygon({{8, -24}, {20, -26 - lick * 0.6}, {34, -24 + lick * 0.5}, {27, -18}, {34, -15}, {16, -13}}));
        fire.part(inside(flat(steel5)), polygon({{10, -22}, {20, -22}, {24, -18}, {15, -15}}));
        Picture p = d.finish();
        p.paste(fire.finish(), 0, 0);
        return p;
    }
    if (wreck) {  // a fin beside the wreck, and cracks
        d.bend = nullptr;
        d.part(of(r, 2), polygon({{22, 0}, {40, -3}, {37, 3}, {24, 4}}));
        d.line({-22, -15}, {-14, -9}, night2);
        d.line({-14, -9}, {-16, -5}, night2);
        d.line({14, -16}, {19, -9}, night2);
    }
    return wreck ? in_two(grounded(d, 9, 4)) : grounded(d, 9, 4);
}
// Ships that cross the sky above the towns, and one that is moored at the station. Each frame is another ship.
Picture civil_ship(const Sprite& s) {
    Drawing d = s.drawing();
    constexpr Ramp hulls[] = {Ramp::red,    Ramp::blue,  Ramp::gold, Ramp::green,
                              Ramp::violet, Ramp::steel, Ramp::teal, Ramp::earth};
    const bool moored = s.name.back() == '5';
    const Ramp r = moored ? Ramp::steel : s.name.back() == '4' ? hulls[(s.frame + 4) % 8] : hulls[s.frame % 8];
    const Colour c = of(r, 3);
    const double w = s.width / 2.0 - 6, y = -s.y * 0.45;
    const int kind = moored ? 2 : s.frame % 3;
    d.part(lighter(c, -1), polygon({{-w * 0.5, y}, {-w * 0.9, y - 16}, {-w * 0.6, y - 16}, {-w * 0.1, y - 3}}));
    if (kind == 0) {
        d.part(c, smooth({{-w * 0.9, y - 5},
                          {-w * 0.2, y - 10},
                          {w * 0.6, y - 8},
                          {w, y},
                          {w * 0.5, y + 8},
                          {-w * 0.8, y + 7}}));
        d.part(blue3, ellipse(w * 0.5, y - 3, w * 0.2, 4));
        d.part(inside(flat(blue5)), ellipse(w * 0.46, y - 4.4, w * 0.08, 1.6));
    } else if (kind == 1) {
        d.part(c, box(-w * 0.9, y - 8, w * 0.5, y + 9));
        d.part(lighter(c), polygon({{w * 0.5, y - 8}, {w, y + 2}, {w * 0.9, y + 9}, {w * 0.5, y + 9}}));
        for (double x = -w * 0.7; x < w * 0.4; x += 9) {
            d.bar(x, y - 3, 5, 4, gold4);
            d.bar(x, y - 3, 5, 1, gold5);
        }
    } else {
        d.part(c, ellipse(0, y + 1, w * 0.95, 8));
        d.part(lighter(c), ellipse(-w * 0.04, y - 7, w * 0.5, 6));
        d.part(blue3, ellipse(w * 0.16, y - 8, w * 0.2, 3.4));
        for (double x = -w * 0.7; x < w * 0.8; x += 8) d.bar(x, y + 2, 3, 2, gold4);
    }
    d.bar(-w * 0.6, y + 5, int(w), 2, steel5);
    d.part(steel2, box(-w, y - 3, -w * 0.86, y + 5));
    d.finish();
    jet(d, -w, y + 1, 6, 1, Ramp::teal);
    return d.picture;
}
Picture raider(const Sprite& s) {  // the bandits' ships, patched, with a skull
    Drawing d = s.drawing();
    const bool second = s.name.back() == '2';
    const Colour c = second ? green3 : violet3;
    const double w = s.width / 2.0 - 6;
    d.part(night4, polygon({{-w * 0.2, -6}, {-w * 0.8, -22}, {w * 0.1, -10}}));
    d.part(c, polygon({{-w, -7}, {-w * 0.3, -12}, {w * 0.6, -7}, {w, 3}, {w * 0.5, 12}, {-w * 0.8, 12}}));
    d.part(earth3, polygon({{-w * 0.5, 4}, {-w * 0.2, 2}, {-w * 0.1, 12}, {-w * 0.46, 12}}));
    d.part(gold3, ellipse(w * 0.56, 0, 7, 5));
    d.part(steel5, ellipse(0, -1, 5.6, 5));
    d.bar(-3, -2, 2, 3, night1);
    d.bar(2, -2, 2, 3, night1);
    d.bar(-2, 3, 5, 2, steel5);
    d.bar(-1, 3, 1, 2, night1);
    d.bar(1, 3, 1, 2, night1);
    return d.finish();
}
Picture warship_far(const Sprite& s) {  // a warship of the corporation, far away
    Drawing d = s.drawing();
    const double w = s.width / 2.0 - 4, h = s.height / 2.0 - 4;
    d.part(steel1, polygon({{-w * 0.4, -h * 0.2}, {-w * 0.9, -h}, {w * 0.1, -h * 0.3}}));
    d.part(steel2, polygon({{-w, -h * 0.16}, {w * 0.4, -h * 0.3}, {w, h * 0.06}, {w * 0.3, h * 0.4}, {-w, h * 0.3}}));
    d.part(red2, box(-w, h * 0.04, w * 0.5, h * 0.14));
    d.part(night3, limb({{w * 0.2, h * 0.4, 3.4}, {w * 0.8, h * 0.44, 3}}));
    d.part(flat(red4), ellipse(w * 0.9, h * 0.44, 2, 2));
    d.part(blue2, ellipse(w * 0.36, -h * 0.08, 8, 5));
    for (double x = -w * 0.8; x < w * 0.1; x += 9) d.bar(x, -h * 0.08, 4, 3, gold4);
    return d.finish();
}
Picture warship(const Sprite& s) {  // a warship from above; its nose points in the direction of its flight
    Drawing d = s.drawing();
    const double w = s.width / 2.0 - 4, h = (s.height / 2.0 - 4) * (s.says("down") ? 1 : -1);
    d.pair(steel2, polygon({{w * 0.2, -h * 0.3}, {w, h * 0.2}, {w * 0.9, h * 0.5}, {w * 0.2, h * 0.4}}));
    d.part(steel3,
           smooth({{-w * 0.3, -h * 0.8}, {w * 0.3, -h * 0.8}, {w * 0.3, h * 0.5}, {0, h}, {-w * 0.3, h * 0.5}}));
    d.part(blue2, ellipse(0, h * 0.5, w * 0.16, h * 0.2));
    d.pair(violet3, box(w * 0.34, -h * 0.1, w * 0.7, 0));
    d.pair(red4, ellipse(w * 0.84, h * 0.34, 2.4, 2.4));
    d.part(flat(steel1), box(-1, -h * 0.7, 1, h * 0.3));
    return d.finish();
}
Picture drone(const Sprite& s) {
    Drawing d = s.drawing();
    const bool down = s.says("downleft");
    const int way = s.says("right") ? 1 : down || s.says("upleft") ? -1 : 0;  // -1 left, 1 right, 0 towards the player
    for (int side : {-1, 1}) {
        const double x = side * 8.0, y = -5 - way * side * 2, spin = s.frame % 2 ? 5.4 : 3;
        d.part(night5, limb({{0, -1, 1.4}, {x, y + 1, 1.2}}));
        d.part(steel4, ellipse(x, y - 2, spin, 1.2));
    }
    d.pair(night5, limb({{3, 4, 1}, {5, 8, 0.8}}));
    d.part(night4, ellipse(0, 0, 6.4, 5.4));
    const double eye = 2.6 * way;
    d.part(red3, ellipse(eye, down || !way ? 1 : -1, 2.8, 2.6));
    d.dot(eye - 1, down || !way ? 0 : -2, red5);
    return d.finish();
}

// ---- Skies ----

void stars(Picture& p, int count, int to) {
    Dice dice("stars");
    for (int i = 0; i < count; ++i) {
        const int x = dice.pick(p.width), y = dice.pick(to);
        p.rect(x, y, i % 9 ? 1 : 2, 1, i % 5 ? steel2 : steel5);
    }
}
// Mountains behind a room. The picture's left and right side join; below the mountains it is plain ground.
Picture mountains(const Sprite& s) {
    constexpr int foot = 180;
    const bool red = s.name.find("vivizavaru") != std::string::npos;
    Picture p(s.width, s.height);
    const Colour near = red ? skin1 : night3, light = red ? skin2 : night4, dark = red ? earth2 : night2;
    Dice dice(s.name);
    std::vector<double> heights(std::size_t(s.width) + 1, 0);
    for (int i = 0; i < s.width / 46; ++i) {
        const int at = dice.pick(s.width), half = 40 + dice.pick(110);
        const double top = half * dice.between(0.5, 0.86);
        for (int x = -half; x <= half; ++x) {
            double& h = heights[std::size_t(((at + x) % s.width + s.width) % s.width)];
            const double rough = 3 * maths::sin((at + x) * 0.21) + 2 * maths::sin((at + x) * 0.47);
            h = std::max(h, top * (1 - std::abs(double(x)) / half) + rough * (1 - std::abs(double(x)) / half));
        }
    }
    for (int x = 0; x < s.width; ++x) {
        const int top = foot - int(heights[std::size_t(x)]) - 14;
        const bool lit = heights[std::size_t((x + 3) % s.width)] > heights[std::size_t(x)];
        for (int y = std::max(0, top); y < s.height; ++y) {
            const int depth = y - top, crease = int(12 + 7 * maths::sin(x * 0.11) + 4 * maths::sin(x * 0.31));
            p.dot(x, y, depth == 0 ? lighter(light) : depth < crease ? (lit ? light : dark) : near);
        }
    }
    return p;
}
Picture space(const Sprite& s) {
    Picture p = painted(s, [](int x, int y) { return dust(x * 5 / 9, y * 5 / 9); });
    stars(p, s.width * s.height / 700, s.height);
    if (s.says("space")) {
        const int r = s.width / 5, cx = s.width * 2 / 3, cy = s.height + r / 3;
        for (int y = -r; y <= 0; ++y)
            for (int x = -r; x <= r; ++x)
                if (x * x + y * y < r * r)
                    p.dot(cx + x, cy + y,
                          x * x + y * y > (r - 3) * (r - 3)                              ? steel2
                          : maths::sin(x * 0.05) + maths::sin(y * 0.07 + x * 0.02) > 0.5 ? night4
                                                                                         : night5);
        for (const auto& [x, y, wide] : {std::array<int, 3>{-r / 2, -r / 2, 16},
                                         {r / 5, -r * 2 / 3, 22},
                                         {r / 2, -r / 3, 12},
                                         {-r / 6, -r / 4, 18}})
            for (int row = 0; row < wide / 2; ++row)
                p.rect(cx + x - wide / 2 + std::abs(row - wide / 4), cy + y + row, wide - 2 * std::abs(row - wide / 4),
                       1, row < wide / 4 ? night3 : night4);
    }
    return p;
}
Picture mondra_sky(const Sprite& s) {  // a violet evening sky in flat bands, over cliffs
    Picture p(s.width, s.height, night1);
    constexpr Colour bands[] = {night1, night2, blue1, violet1, violet2};
    for (int x = 0; x < s.width; x += 2)
        for (int y = 0; y < s.height; ++y) {
            const double wave = 9 * maths::sin(x * 0.011) + 4 * maths::sin(x * 0.037);
            p.rect(x, y, 2, 1, bands[std::clamp(int((y + wave) * 5 / s.height * 1.06), 0, 4)]);
        }
    stars(p, 700, s.height * 3 / 5);
    return p;
}
Picture sun(const Sprite& s) {
    const double r = s.width / 2.0;
    return painted(s, [&](int x, int y) {
        const double here = ((x - r) * (x - r) + (y - r) * (y - r)) / (r * r);
        return here < 0.22   ? gold5
               : here < 0.3  ? gold4
               : here < 0.56 ? glass(gold4)
               : here < 0.98 ? veil(gold5)
                             : clear;
    });
}
Picture barrier(const Sprite& s) {  // the dome of light over the colony, and its reflection below
    Picture p(s.width, s.height);
    const bool broken = s.name.back() == '2';
    const int ground = s.height / 2;
    const double rx = s.width / 2.0 - 2, ry = ground - 4.0;
    for (int y = 0; y < ground; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = (x - s.width / 2.0) / rx, v = (ground - y) / ry, r = u * u + v * v;
            const auto cell = [](int x, int y) { return hexagon(x / 46.0, y / 40.0); };
            const Stone here = cell(x, y);
            if (r > 1 || (broken && (here.x * 7 + here.y * 5 + here.x * here.y) % 11 < 3))
                continue;  // some cells of the broken dome are dark
            const bool line = here != cell(x + 2, y) || here != cell(x, y + 2);
            for (const int row : {y, s.height - 1 - y})
                p.dot(x, row, r > 0.97 ? violet5 : line ? glass(violet5) : veil(violet4));
        }
    return p;
}
Picture hull_inside(const Sprite& s) {
    Picture p(s.width, s.height, night2);
    for (int x = 0; x < s.width; x += 90) {
        p.rect(x, 0, 84, s.height, night3);
        p.rect(x, 0, 2, s.height, night4);
        for (int y = 40; y < s.height; y += 130) {
            p.rect(x + 14, y, 56, 70, night2);
            p.rect(x + 14, y, 56, 2, night1);
            p.rect(x + 20, y + 50, 44, 3, (x / 90 + y) % 3 ? night4 : gold2);
        }
        if (x / 90 % 3 == 1) {
            p.rect(x + 36, 0, 10, s.height, earth2);
            p.rect(x + 37, 0, 2, s.height, earth3);
        }
    }
    return p;
}
Picture station_walls(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; y += 130) {
        p.rect(0, y, s.width, 78, steel3);
        p.rect(0, y, s.width, 2, steel5);
        p.rect(0, y + 74, s.width, 4, steel1);
        for (int x = 0; x < s.width; x += 60) {
            p.rect(x, y + 2, 1, 72, steel2);
            p.rect(x + 12, y + 20, 36, 3, blue4);
            p.rect(x + 16, y + 36, 28, 18, night3);
            p.rect(x + 16, y + 36, 28, 1, night1);
        }
    }
    return p;
}
// The sky of the pod's battle. Frame 0 has bands and stars; the others lie in front of it and scroll faster, each a bit
// more: three rows of clouds, then the moon's ground. Left and right side join.
Picture battle_sky(const Sprite& s) {
    Picture p(s.width, s.height, s.frame == 0 ? night1 : clear);
    if (s.frame == 0) {
        for (int x = 0; x < s.width; ++x) {
            p.rect(x, 25 + int(1.5 * maths::sin(x * 0.05)), 1, 50, night2);
            p.rect(x, 72 + int(1.5 * maths::sin(x * 0.04 + 2)), 1, s.height, blue1);
        }
        stars(p, 46, 70);
    }
    const auto bar = [&](int x, int y, int wide, Colour c, int high = 1) {
        for (int end = x + wide; x < end; ++x) p.rect((x + s.width) % s.width, y, 1, high, c);
    };
    const auto clouds = [&](int foot, Colour fill, Colour rim, int seed) {
        Dice dice("clouds" + std::to_string(seed));
        for (int n = 0; n < 4; ++n) {
            const int cx = n * 88 + dice.pick(30), w = 26 + dice.pick(14), h = 10 + dice.pick(5);
            for (int x = -w; x <= w; ++x) {
                const double u = double(x) / w;
                const int top = int(h * std::sqrt(1 - u * u) + 1.6 * maths::sin(x * 0.35));
                if (top > 0) {
                    bar(cx + x, foot - top, 1, fill, top);
                    bar(cx + x, foot - top, 1, rim);
                }
            }
            bar(cx + w - 8, foot - 3, 30, fill);
            bar(cx - w - 12, foot - 6, 22, fill);
        }
    };
    if (s.frame == 1) clouds(66, night3, night4, 1);
    if (s.frame == 2) clouds(113, violet1, violet2, 2);
    if (s.frame == 3) clouds(146, blue2, blue3, 3);
    if (s.frame < 4) return p;
    for (int x = 0; x < s.width; ++x) {
        const int top = 152 - int(4.5 * maths::sin(2 * pi * x / s.width));
        p.rect(x, top, 1, s.height, night4);
        p.rect(x, top, 1, 1, steel1);
    }
    Dice dice("ground below");
    for (int i = 0; i < 9; ++i) {
        const int x = dice.pick(300), y = 162 + dice.pick(12);
        p.rect(x, y, 14, 3, night3);
        p.rect(x + 1, y - 1, 12, 1, night5);
    }
    return p;
}

const Family flight("flight", {
                                  {"spr_minipod", pod},
                                  {"spr_minipod_cutscene*", pod},
                                  {"spr_player", pod_above},
                                  {"spr_skybattle_effect_*", missile},
                                  {"spr_skybattle_ship*", warship_far},
                                  {"spr_veltrix_ship_down", warship},
                                  {"spr_ship_4", warship},
                                  {"spr_hovercraft*", hovercraft},
                                  {"spr_civilian_ship_*", civil_ship},
                                  {"spr_bs_1", raider},
                                  {"spr_bs_2", raider},
                                  {"spr_drone", drone},
                                  {"spr_drone_downleft*", drone},
                                  {"spr_drone_upleft", drone},
                                  {"spr_drone_right_ow", drone},
                                  {"bg_dark_mountains", mountains},
                                  {"bg_vivizavaru_mountains", mountains},
                                  {"bg_vss_space", space},
                                  {"spr_stars_beyond", space},
                                  {"bg_station_walls_right_facing", station_walls},
                                  {"rm_cargohold_bg", hull_inside},
                                  {"spr_mondra_sky_1", mondra_sky},
                                  {"spr_sun", sun},
                                  {"spr_astro_barrier*", barrier},
                                  {"prop_sky_battle", battle_sky},
                              });
}
