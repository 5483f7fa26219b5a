// Things that fly: the pod and its battle in the sky, hovercrafts, ships, drones; and the skies behind them.
#include <algorithm>
#include <array>
#include <cmath>
#include <tuple>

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
Picture pod_jet(const Sprite& s) {  // the flame below a pod that takes off
    Drawing d = s.drawing();
    const double reach = s.height - 8 - (s.frame % 2 ? 5 : 0) - (s.frame % 4 == 2 ? 3 : 0);
    for (const auto& [colour, wide, far] :
         {std::tuple(teal3, 7.5, 1.0), {teal4, 6.0, 0.84}, {teal5, 4.4, 0.66}, {steel5, 3.0, 0.46}})
        d.part(edgeless(colour), limb({{0, 0, wide}, {0, reach * far * 0.5, wide * 0.7}, {0, reach * far, 0.4}}));
    return d.picture;
}
Picture pod_dust(const Sprite& s) {  // what a pod blows away to both sides as it takes off or lands
    Drawing d = s.drawing();
    Dice dice("pod dust");
    const double t = (s.frame + 0.5) / s.frames, far = std::sqrt(t), thins = 1.1 * (1 - t * t);
    for (const int tone : {3, 4, 5})
        for (int i = 0; i < 9; ++i) {
            const double side = i % 2 ? 1 : -1, reach = dice.between(0.35, 1), size = dice.between(4, 7),
                         rises = dice.between(2, 12);
            const double x = side * (6 + (s.width / 2.0 - 16) * reach * far),
                         r = size * (0.6 + 0.7 * far) - (tone - 3) * 1.8;
            if (r > 0.8)
                d.part(edgeless(thin(of(Ramp::steel, tone), thins * (0.5 + 0.1 * tone))),
                       ellipse(x - (tone - 3) * 0.8, -r * 0.6 - rises * t - (tone - 3) * 1.2, r, r * 0.72));
        }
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
// The same ship as it leaves the moon to the upper left, on long flames.
Picture rising_ship(const Sprite& s) {
    Drawing d(s.width, s.height, {double(s.x), s.y - 10.0}, 1.3);
    const double turn = -32 * pi / 180, cosine = maths::cos(turn), sine = maths::sin(turn);
    d.bend = [=](Point p) { return Point{p.x * cosine - p.y * sine, p.x * sine + p.y * cosine}; };
    for (const int side : {-5, 5})
        for (const auto& [colour, wide, high] : {std::tuple(teal4, 4.4, 34.0), {teal5, 3.2, 24.0}, {steel5, 2.0, 16.0}})
            d.part(edgeless(colour), limb({{double(side), 16, wide}, {double(side), 16 + high, 0.5}}));
    d.pair(red3, polygon({{8, 0}, {24, 11}, {22, 19}, {8, 15}}));
    d.pair(steel2, box(2, 12, 9, 20));
    d.part(steel5, smooth({{0, -31}, {8, -22}, {12, -4}, {11, 11}, {0, 15}, {-11, 11}, {-12, -4}, {-8, -22}}));
    d.part(blue2, ellipse(0, -14, 6.6, 8));
    d.part(inside(flat(blue4)), ellipse(-2, -17, 2.6, 3.4));
    d.part(inside(flat(red4)), box(-12, 1, 12, 5));
    return d.finish();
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
// What the burning hovercraft leaves in the air: a ball of fire that becomes smoke and thins out.
Picture burning_trail(const Sprite& s) {
    Drawing d = s.drawing();
    const double t = s.phase(), r = 8 + 9 * std::sqrt(t), up = -7 * t, cover = t < 0.5 ? 1 : 2 - 2 * t;
    const Colour ball = t < 0.12   ? red4
                        : t < 0.25 ? red3
                        : t < 0.45 ? night4
                                   : night5,
                 below = t < 0.25 ? red2 : night3;
    const Shape puffs = ellipse(-0.5, 0.15, 0.6, 0.54) + ellipse(0.5, 0.2, 0.6, 0.54) + ellipse(0, -0.35, 0.6, 0.54);
    d.part(edgeless(thin(below, cover)), puffs.scaled(r * 1.08, r * 1.08).moved(0, up + 1));
    d.part(edgeless(thin(ball, cover)), puffs.scaled(r, r).moved(0, up));
    if (t < 0.25) d.part(edgeless(t < 0.12 ? gold5 : gold4), ellipse(0, up, r * 0.8, r * (0.5 - t)));
    return d.picture;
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
Picture warship_far(const Sprite& s) {  // a warship of the corporation: a shark of steel, with its cannon below the jaw
    Drawing d = s.drawing();
    d.part(night4, polygon({{-14, -14}, {-40, -41}, {-24, -39}, {8, -15}}));
    d.part(steel1, smooth({{-44, -13}, {-20, -18}, {12, -16}, {34, -8}, {46, 1}, {30, 6}, {-8, 8}, {-44, 7}}));
    d.part(inside(flat(steel3)), polygon({{-40, -13}, {-18, -17}, {12, -15}, {30, -9}, {8, -11}, {-20, -13}}));
    d.part(night4, smooth({{-44, 3}, {-10, 4}, {22, 4}, {32, 8}, {14, 15}, {-20, 17}, {-42, 13}}));  // the jaw
    for (double x = -8; x < 26; x += 6) d.part(inside(flat(steel4)), polygon({{x, 4}, {x + 5, 4}, {x + 2.5, 8}}));
    d.part(inside(flat(red3)), polygon({{-44, -3}, {14, -5}, {20, -2}, {-44, 1}}));
    d.part(flat(night1), polygon({{14, -10}, {28, -6}, {24, -3}, {14, -5}}));  // the bridge looks like an eye
    d.part(inside(flat(gold4)), polygon({{17, -8}, {26, -5.6}, {23, -4}, {17, -5.4}}));
    for (double x = -38; x < 6; x += 6) d.bar(x, -10, 3, 2, gold4);
    d.part(steel1, limb({{-16, 19, 4.4}, {12, 21, 3.6}}));
    d.part(night3, limb({{8, 21, 4.4}, {12, 21, 4.4}}));
    d.part(flat(red4), ellipse(16, 21, 2.4, 3));
    d.part(flat(gold5), ellipse(16.6, 21, 1, 1.4));
    d.part(night4, polygon({{-26, 8}, {-40, 26}, {-26, 25}, {-8, 12}}));
    return d.finish();
}
Picture warship(const Sprite& s) {  // the General's ship from above; it flies down
    Drawing d = s.drawing();
    for (const auto& [colour, wide, far] : {std::tuple(violet3, 3.6, 43.0), {violet5, 2.2, 40.0}})
        d.pair(edgeless(colour), limb({{7, -33, wide}, {7, -far, 0.5}}));
    d.pair(night3, limb({{22, 4, 1.8}, {22, 25, 1.4}}));
    d.pair(flat(red4), ellipse(22, 27, 1.6, 1.6));
    d.pair(night5, polygon({{9, -24}, {43, 4}, {43, 19}, {36, 12}, {9, 18}}));
    d.pair(violet2, polygon({{10, -24}, {43, 4}, {43, 10}, {10, -17}}));
    d.pair(inside(flat(night3)), limb({{14, 4, 0.6}, {38, 9, 0.6}}));
    d.pair(gold4, ellipse(41, 14, 1.8, 2.6));
    d.pair(night4, box(3, -36, 11, -28));
    d.part(steel1, smooth({{-11, -31}, {11, -31}, {14, -4}, {9, 22}, {0, 39}, {-9, 22}, {-14, -4}}));
    d.part(inside(flat(violet3)), polygon({{-3, 12}, {3, 12}, {1, 34}, {-1, 34}}));
    d.part(steel2, smooth({{-7, -24}, {7, -24}, {8, -6}, {0, 8}, {-8, -6}}));
    for (int row = 0; row < 3; ++row)
        for (int x = -5 + row; x < 5 - row; x += 3) d.bar(x, -20 + 7 * row, 2, 2, gold4);
    d.part(gold4, star(0, 15, 5, 2.2, 4));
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
// Mountains behind a room, lit from the left, and lower and lower hills in front of them. The picture's left and right
// side join.
Picture mountains(const Sprite& s) {
    constexpr int foot = 186, hills = 26;
    const bool red = s.says("vivizavaru");
    const Colour light = red ? skin2 : night4, middle = red ? skin1 : night3, dark = red ? earth2 : night2;
    Picture p(s.width, s.height);
    const auto at = [&](int x) { return (x % s.width + s.width) % s.width; };
    struct Peak {
        int x, half, high;
    };
    std::vector<Peak> peaks;
    Dice dice(s.name);
    for (int i = 0; i < s.width / 46; ++i) {
        const int x = dice.pick(s.width), half = 40 + dice.pick(110);
        peaks.push_back({x, half, int(half * dice.between(0.5, 0.86))});
    }
    std::ranges::stable_sort(peaks, std::greater{}, &Peak::high);
    for (const Peak& peak : peaks)
        for (int x = -peak.half; x <= peak.half; ++x) {
            const double side = 1 - std::abs(double(x)) / peak.half;
            const int top =
                foot - int((peak.high + 3 * maths::sin((peak.x + x) * 0.21) + 2 * maths::sin(x * 0.47)) * side) - 14;
            for (int y = top; y < foot; ++y) {
                const int down = y - foot + peak.high + 14;  // from the peak
                const double crest = 4 * maths::sin(down * 0.19 + peak.x) + 2 * maths::sin(down * 0.5) + down * 0.12;
                const double fan = (x - crest) / (down + 14);  // gullies run down from the peak to all sides
                const bool lit = x < crest;
                const bool gully = maths::sin(fan * 11 + 0.5 * maths::sin(down * 0.23) + peak.x) > 0.72;
                p.dot(at(peak.x + x), y,
                      y == top ? (lit ? lighter(light) : middle)
                      : gully  ? (lit ? middle : lighter(dark, -1))
                      : lit    ? light
                               : dark);
            }
        }
    for (int row = 0; foot - 12 + row * hills < s.height; ++row)
        for (int x = 0; x < s.width; ++x) {
            const double u = 2 * pi * x / s.width, slope = maths::sin((9 + row) * u + row + 1.2);
            const int top =
                foot - 12 + row * hills +
                int(6 * maths::sin((9 + row) * u + row) + 4 * maths::sin(23 * u - row) + 1.5 * maths::sin(97 * u));
            p.rect(x, top, 1, s.height - top, row % 2 ? middle : shady(middle));
            p.rect(x, top, 1, 1, slope > -0.4 ? light : middle);
            p.rect(x, top + 1, 1, int(6 * std::fabs(slope) + maths::sin(x * 0.9)), slope > 0 ? sunny(middle) : dark);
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
// What one sees from the east dock: two rings of the station, the further one in the dark, and below them the moon.
Picture station_walls(const Sprite& s) {
    Picture p(s.width, s.height);
    const double middle = s.width / 2.0;
    const auto ring = [&](int top, int bend, int high, double light) {
        for (int x = 0; x < s.width; ++x) {
            const double aside = (x - middle) / middle;
            const int y = top + int(bend * aside * aside), rib = x % 90, window = x % 15;
            const auto part = [&](int from, int rows, Colour c) {
                p.rect(x, y + high * from / 60, 1, high * rows / 60, dim(c, light));
            };
            part(0, 60, rib < 5 ? steel3 : steel2);
            part(0, 4, steel5);
            part(4, 10, rib < 5 ? steel5 : steel4);
            part(20, 16, window < 2 || rib < 9 ? steel1 : lot(x / 15, top, 4) ? gold4 : night3);
            part(20, 3, night2);
            part(42, 3, rib % 30 < 20 ? blue4 : steel1);
            part(50, 10, night5);
            if (rib == 47) part(60, 12, steel1);
            if (rib > 45 && rib < 50) part(72, 4, red4);
        }
    };
    ring(44, 40, 34, 0.35);
    ring(100, 56, 62, 0.9);
    const double r = 1300, x0 = middle + 90, y0 = 362 + r;
    for (int x = 0; x < s.width; ++x)
        for (int y = 350; y < s.height; ++y) {
            const double deep = r - std::hypot(x + 0.5 - x0, y + 0.5 - y0);
            if (deep < 0) continue;
            const double u = (x - x0) / 110, v = deep / 26;
            const bool sea = maths::sin(u * 3 + 1) + maths::sin(v * 3 - u * 2) + 0.5 * maths::sin(u * 11 + v * 5) > 0.6;
            p.dot(x, y, deep < 4 ? steel5 : deep < 12 ? steel4 : sea ? steel2 : deep < 40 ? steel3 : shady(steel3));
        }
    return p;
}
// The sky of the pod's battle. Frame 0 has the sky; the others lie in front of it and scroll faster, each a bit more: far
// peaks, a range with a town, hills, then the ground. Left and right side join.
void mountain(Picture& p, int middle, int foot, int half, int high, Colour bright, Colour dark) {
    for (int x = -half; x <= half; ++x) {
        const int at = (middle + x + p.width) % p.width;
        const int top = int(high * (1 - std::abs(double(x)) / half) + maths::sin(x * 0.9) + maths::sin(x * 0.4 + high));
        for (int up = 0; up < top; ++up) {
            // The ridge runs down from the peak. To its left lies the light, to its right a few ledges catch some.
            const int down = high - up;
            const double ridge = 0.3 * down + 2.2 * maths::sin(down * 0.55 + half) - 2;
            const bool ledge = x > ridge + 3 && (down + x / 2 + half) % 9 < 2 && x < ridge + 10;
            p.dot(at, foot - up, up + 1 >= top && x < ridge ? lighter(bright) : x < ridge || ledge ? bright : dark);
        }
    }
}
void range(Picture& p, const char* name, int foot, int high, Colour bright, Colour dark) {
    Dice dice(name);
    for (int i = 0; i < 12; ++i) {  // the nearer, the lower
        const int middle = i * p.width * 5 / 12 + dice.pick(20), tall = high * (20 - i) / 20 - dice.pick(high / 4);
        mountain(p, middle % p.width, foot, tall + 6 + dice.pick(12), tall, bright, dark);
    }
    p.rect(0, foot, p.width, p.height, dark);
}
void town(Picture& p, const char* name, int from, int to, int foot) {  // domes among towers, with lit windows
    Dice dice(name);
    for (int x = from; x < to - 6; x += 8) {
        const int high = 12 + dice.pick(17);
        p.rect(x, foot - high, 7, high, night2);
        p.rect(x, foot - high, 7, 1, violet3);
        p.rect(x, foot - high, 1, high, violet2);
        for (int row = foot - high + 3; row < foot; row += 3)
            for (int column = x + 2; column < x + 6; column += 2)
                if (dice.pick(5) > 1) p.dot(column, row, dice.pick(4) ? gold3 : gold5);
    }
    for (int x = from + 10; x < to - 8; x += 21) {
        const int r = 9 + dice.pick(7);
        for (int up = 0; up <= r; ++up)
            for (int across = -r; across <= r; ++across) {
                const int out = across * across + up * up;
                if (out > r * r) continue;
                const bool window = across % 3 == 0 && up % 4 == 2 && dice.pick(3) == 0;
                p.dot(x + across, foot - up,
                      out > (r - 1) * (r - 1) ? (across < 0 ? blue4 : blue2)
                      : window                ? gold4
                      : across < -r / 3       ? blue1
                                              : night2);
            }
    }
}
Picture battle_sky(const Sprite& s) {
    Picture p(s.width, s.height, s.frame == 0 ? night1 : clear);
    if (s.frame == 0) {
        constexpr Colour bands[] = {night1, night2, blue1, violet1, violet2};
        constexpr int from[] = {0, 30, 60, 84, 104};
        for (int band = 0; band < 5; ++band)
            for (int x = 0; x < s.width; ++x) {
                const double turn = 2 * pi * x / s.width;
                const int top = from[band] + int(3 * maths::sin(2 * turn + band) + 1.5 * maths::sin(7 * turn + band));
                p.rect(x, std::max(0, top), 1, s.height, bands[band]);
            }
        stars(p, 70, 84);
        Picture planet(s.width, s.height);
        ringed_planet(planet, 92, 34, 15);
        for (int y = 0; y < 70; ++y)
            for (int x = 0; x < s.width; ++x)  // dim, so that one sees what flies before it
                if (const Colour c = planet.at(x, y)) p.dot(x, y, dim(c, 0.5));
    } else if (s.frame == 1) {
        range(p, "far peaks", 126, 44, dim(violet4, 0.4), dim(violet3, 0.3));
    } else if (s.frame == 2) {
        range(p, "range", 142, 30, night5, night3);
        town(p, "town below", 60, 128, 143);
        town(p, "suburb", 238, 270, 143);
    } else if (s.frame == 3) {
        range(p, "hills", 156, 14, blue1, night2);
    } else {
        for (int x = 0; x < s.width; ++x) {
            const int top = 152 - int(4.5 * maths::sin(2 * pi * x / s.width));
            p.rect(x, top, 1, s.height, night3);
            p.rect(x, top, 1, 1, steel1);
            p.rect(x, top + 1, 1, 2 + (x * 7 % 5 == 0), night5);
            p.rect(x, top + 3 + x * 5 % 3, 1, 3, night4);
        }
        for (const auto& [x, y, wide] :
             {std::array{36, 167, 13}, {98, 162, 8}, {150, 172, 15}, {222, 165, 10}, {286, 171, 14}}) {
            Drawing d(s.width, s.height, {double(x), double(y)});
            d.part(flat(night2), ellipse(0, 0, wide, wide * 0.26));
            d.part(inside(flat(night4)), ellipse(1.5, 1, wide * 0.78, wide * 0.16));
            p.paste(d.finish(clear), 0, 0);
        }
    }
    return p;
}
// What passes in the air of that battle: 0 far clouds, 1 near ones, 2 the bank of clouds in which the first flight ends, 3
// the sea to which the second one leads, 4 wind. Left and right side join here, too.
Picture battle_air(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto at = [&](int x) { return (x % s.width + s.width) % s.width; };
    Dice dice("battle air");
    // Puffs side by side, with light on their upper left side.
    const auto heap = [&](int x, int foot, int half, int high, Colour body, Colour light) {
        Shape puffs;
        for (double side = -0.8; side <= 0.8; side += 0.27) {
            const double r = high * (1 - 0.75 * side * side) * dice.between(0.42, 0.62);
            puffs = puffs + ellipse(half * side, -r * 0.8, r * 1.5, r);
        }
        const Shape below = box(-3 * half, 0, 3 * half, 2 * high);
        for (const int turn : {-s.width, 0, s.width}) {
            Drawing d(s.width, s.height, {double(x + turn), double(foot)});
            d.part(edgeless(light), puffs - below);
            d.part(edgeless(body), puffs.moved(1.3, 1.6) - below);
            d.part(edgeless(body), box(-half * 1.3, -1, half * 0.9, 0) + box(-half * 0.5, 2, half * 1.4, 3));
            p.paste(d.picture, 0, 0);
        }
    };
    if (s.frame == 0) {
        for (const auto& [x, foot, half, high] :
             {std::array{52, 60, 34, 9}, {158, 48, 22, 7}, {248, 72, 42, 12}, {110, 86, 26, 8}})
            heap(x, foot, half, high, dim(violet2, 0.6), dim(violet4, 0.42));
    } else if (s.frame == 1) {
        for (const auto& [x, foot, half, high] : {std::array{100, 110, 52, 17}, {262, 100, 34, 12}})
            heap(x, foot, half, high, dim(violet3, 0.52), dim(violet4, 0.62));
    } else if (s.frame == 2) {
        struct Row {
            int foot, high, apart;
            Colour body, light;
        };
        for (const auto& [foot, high, apart, body, light] : {Row{136, 26, 64, dim(violet3, 0.66), dim(violet5, 0.6)},
                                                             {152, 28, 80, dim(violet2, 0.8), dim(violet4, 0.7)},
                                                             {172, 32, 107, night2, dim(violet3, 0.7)}}) {
            for (int x = foot; x < foot + s.width - 8; x += apart)
                heap(x, foot, apart * 7 / 10, high - dice.pick(9), body, light);
            p.rect(0, foot - 2, s.width, s.height - foot + 2, body);
        }
    } else if (s.frame == 3) {
        constexpr int horizon = 142;
        for (int y = horizon; y < s.height; ++y) {
            const int down = y - horizon;
            p.rect(0, y, s.width, 1, down < 2 ? violet3 : down < 7 ? dim(blue2, 0.9) : down < 20 ? blue1 : night2);
        }
        for (int i = 0; i < 120; ++i) {
            const int down = 2 + dice.pick(s.height - horizon - 2), x = dice.pick(s.width),
                      wide = 3 + down / 3 + dice.pick(5);
            for (int k = 0; k < wide; ++k)
                p.dot(at(x + k), horizon + down, i % 7 == 0 ? blue4 : i % 2 ? blue2 : dim(violet3, 0.7));
        }
    } else {
        constexpr int gusts[][3] = {{20, 22, 44}, {150, 47, 30},  {262, 71, 52},
                                    {70, 97, 36}, {196, 118, 48}, {300, 134, 28}};
        for (const auto& [left, y, wide] : gusts)
            for (int i = 0; i < wide; ++i) p.dot(at(left + i), y, thin(violet5, 0.3 * maths::sin(pi * i / wide)));
    }
    return p;
}

const Family flight({
    {"spr_minipod", pod},
    {"spr_minipod_cutscene*", pod},
    {"spr_player", pod_above},
    {"spr_pod_jet", pod_jet},
    {"spr_pod_dust", pod_dust},
    {"spr_skybattle_effect_*", missile},
    {"spr_skybattle_ship*", warship_far},
    {"spr_veltrix_ship_down", warship},
    {"spr_ship_4", rising_ship},
    {"spr_hovercraft*", hovercraft},
    {"spr_burning_trail", burning_trail},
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
    {"spr_mondra_sky_1", mondra_sky},
    {"spr_sun", sun},
    {"spr_astro_barrier*", barrier},
    {"prop_sky_battle", battle_sky},
    {"spr_sky_battle_air", battle_air},
});
}
