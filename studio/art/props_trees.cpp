// Plants: trees with leaves or crystals, bushes, and the plant that has burst its tank.
#include <cmath>

#include "props.h"

#include "runtime/maths.h"

namespace {
// A round heap of leaves with a scalloped edge.
void clump(Prop& p, double x, double y, double rx, double ry, Colour c) {
    std::vector<Point> edge;
    const int lobes = std::max(6, int(rx * 0.9));
    for (int i = 0; i < lobes * 2; ++i) {
        const double a = pi * i / lobes, r = i % 2 ? 0.93 : 1.03;
        edge.push_back({x + rx * r * maths::cos(a), y + ry * r * maths::sin(a)});
    }
    p.d.part(c, smooth(edge));
    for (int i = 0; i < int(rx / 3); ++i) {  // some single leaves, lighter or darker
        const double a = p.dice.between(pi * 0.9, pi * 1.6), r = p.dice.between(0.35, 0.75);
        p.d.bar(x + rx * r * maths::cos(a), y + ry * r * maths::sin(a), 2, 1, lighter(c, 2));
        p.d.bar(x - rx * r * maths::cos(a) * 0.8, y - ry * r * maths::sin(a) * 0.7, 2, 1, lighter(c, -2));
    }
}
void trunk(Prop& p, double w, double h) {
    const Shape wood = limb({{-w * 0.16, -1, w * 0.1}, {0, -4, w * 0.14}}) +
                       limb({{w * 0.18, -1, w * 0.1}, {0, -4, w * 0.14}}) +
                       limb({{0, -2, w * 0.15}, {w * 0.02, -h * 0.5, w * 0.11}}) +
                       limb({{w * 0.02, -h * 0.32, w * 0.08}, {w * 0.34, -h * 0.52, w * 0.06}}) +
                       limb({{0, -h * 0.36, w * 0.07}, {-w * 0.3, -h * 0.52, w * 0.05}});
    p.d.part(earth3, p.among(false, true, true, false) ? wood.mirrored() : wood);
}
void tree(Prop& p) {
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.92, 1.0, 0.83);
    constexpr struct Leaves {
        double x, y, rx, ry;
    } crowns[gait::siblings][4] = {
        // on the left, on the right, at the top and in the middle
        {{-0.48, 0.55, 0.5, 0.15}, {0.5, 0.57, 0.48, 0.17}, {0.02, 0.79, 0.62, 0.2}, {-0.04, 0.54, 0.42, 0.12}},
        {{-0.5, 0.61, 0.48, 0.18}, {0.46, 0.53, 0.5, 0.14}, {-0.1, 0.8, 0.56, 0.19}, {0.06, 0.55, 0.44, 0.12}},
        {{-0.4, 0.51, 0.46, 0.14}, {0.44, 0.55, 0.48, 0.15}, {0.06, 0.84, 0.42, 0.15}, {-0.04, 0.67, 0.58, 0.15}},
        {{-0.5, 0.57, 0.48, 0.17}, {0.52, 0.6, 0.46, 0.17}, {0.08, 0.77, 0.6, 0.21}, {-0.1, 0.56, 0.44, 0.14}}};
    const auto& crown = crowns[p.sprite.sibling];
    trunk(p, w, h);
    for (const Leaves& one : crown) clump(p, w * one.x, -h * one.y, w * one.rx, h * one.ry, green3);
    if (p.says("moss"))  // moss that hangs from the lowest leaves
        for (int i = 0; i < 9; ++i) {
            const double x = -w * 0.84 + i * w * 0.2;
            if (std::fabs(x) < w * 0.14) continue;
            const int high = 4 + p.dice.pick(int(h * 0.2));
            p.d.bar(x, -h * 0.44, 2, high, green2);
            p.d.bar(x, -h * 0.44, 1, high - 2, green4);
        }
    if (p.says("apple"))
        // The last apples, which are too high for everybody.
        for (Point f : {Point{0.22, 0.55}, {-0.42, 0.25}, {0.64, 0.05}})
            p.d.part(red4,
                     ellipse((crown[2].x + f.x * crown[2].rx) * w, -(crown[2].y + f.y * crown[2].ry) * h, 2.2, 2.2));
}
void dead_tree(Prop& p) {
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.9, 0.8, 1.0), side = p.among(1, -1, 1, -1);
    const Shape wood =
        limb({{0, 0, w * 0.2}, {0, -h * 0.5, w * 0.14}, {-w * 0.3, -h * 0.8, w * 0.08}, {-w * 0.5, -h + 1, 0.6}}) +
        limb({{0, -h * 0.45, w * 0.1}, {w * 0.5, -h * 0.72, w * 0.06}, {w * 0.8, -h * 0.95, 0.5}}) +
        limb({{0, -h * 0.36, w * 0.08}, {-w * 0.7, -h * 0.6, 0.6}});
    p.d.part(night4, wood.scaled(side, 1));
    for (Point s : {Point{-0.3, 0.7}, {0.4, 0.66}, {0.1, 0.45}, {-0.5, 0.55}, {0.6, 0.8}})
        p.d.dot(side * s.x * w, -s.y * h, red4);
}
void palm(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.88, 1.0, 0.94), leans = p.among(0, -5, 4, 1),
                 top = leans - 1, reach = p.among(0.98, 0.78, 0.86, 0.94);
    d.part(earth4, limb({{0, -1, 3}, {2 + leans * 0.2, -h * 0.4, 2.4}, {top, -h * 0.72, 2}}));
    for (int i = 0; i < 6; ++i) d.bar(-1 + i % 2 + leans * 0.1 * i, -h * 0.12 * (i + 0.6), 4, 1, earth3);
    for (double turn : {-112.0, -72.0, -30.0, 14.0, 58.0, 100.0}) {
        turn += p.among(0, 9, -8, 16);
        d.part(green3,
               limb({{0, 0, 1.6}, {0, -w * 0.55, 2.6}, {2, -w * reach, 0.6}}).turned(turn).moved(top, -h * 0.74));
    }
    d.part(earth3, ellipse(top - 2, -h * 0.7, 2, 2));
    if (p.sprite.sibling != 1) d.part(earth3, ellipse(top + 3, -h * 0.69, 2, 2));
}

// A long crystal with three sides. It grows from `foot`; `turn` is its direction in degrees, 0 straight up.
void shard(Prop& p, Point foot, double turn, double high, double half, int tone) {
    const auto face = [&](Colour c, std::vector<Point> points, bool whole = false) {
        const Shape shape = polygon(std::move(points)).turned(turn).moved(foot.x, foot.y);
        p.d.part(whole ? flat(c) : inside(flat(c)), shape);
    };
    face(p.tone(tone), {{-half * 0.5, 0}, {-half, -high * 0.7}, {0, -high}, {half, -high * 0.66}, {half * 0.5, 0}},
         true);
    face(p.tone(tone + 1),
         {{-half * 0.5, 0}, {-half, -high * 0.7}, {0, -high}, {half * 0.1, -high * 0.6}, {half * 0.1, 0}});
    face(p.tone(tone + 2), {{-half, -high * 0.7}, {0, -high}, {half * 0.1, -high * 0.62}, {-half * 0.3, -high * 0.56}});
}
void crystal_tree(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, ring = h * 0.11;
    d.part(steel2, ellipse(0, -ring, w * 0.66, ring));
    d.part(steel3, ellipse(0, -ring - 3, w * 0.66, ring));
    d.part(flat(night3), ellipse(0, -ring - 3, w * 0.57, ring * 0.78));
    const double foot = -ring - 1, top = -h * 0.55;
    // A fan of five crystals at the end of a branch.
    const auto tuft = [&](double x, double y, double lean, double size) {
        constexpr double fan[] = {-66, 62, -38, 34, -8}, high[] = {0.6, 0.56, 0.86, 0.8, 1.06};
        for (int i = 0; i < 5; ++i)
            shard(p, {x * w, y * h}, lean + fan[i], size * high[i], size * 0.17, i < 2 ? 1 : i < 4 ? 2 : 3);
    };
    const auto branch = [&](double x, double y, double from) {
        d.part(violet2, limb({{x > 0 ? w * 0.08 : -w * 0.08, h * from, w * 0.085},
                              {x * w * 0.55, h * (from + y) / 2 - 1, w * 0.06},
                              {x * w, h * y, w * 0.035}}));
    };
    for (double side : {-1.0, 1.0}) {
        branch(0.66 * side, -0.4, -0.3);
        branch(0.54 * side, -0.6, -0.4);
        branch(0.26 * side, -0.72, -0.46);
    }
    tuft(0, -0.72, 2, h * 0.26);
    for (double side : {-1.0, 1.0}) {
        tuft(0.26 * side, -0.68, 16 * side, h * 0.25);
        tuft(0.56 * side, -0.57, 36 * side, h * 0.24);
    }
    d.part(violet2, polygon({{-w * 0.23, foot},
                             {-w * 0.16, -h * 0.3},
                             {-w * 0.15, top},
                             {w * 0.14, top},
                             {w * 0.16, -h * 0.3},
                             {w * 0.24, foot}}));
    d.part(inside(flat(violet3)),
           polygon({{-w * 0.2, foot}, {-w * 0.14, -h * 0.3}, {-w * 0.16, top}, {-w * 0.05, top}, {-w * 0.05, foot}}));
    d.part(inside(flat(violet4)),
           polygon({{-w * 0.17, foot}, {-w * 0.12, -h * 0.3}, {-w * 0.13, top}, {-w * 0.09, top}, {-w * 0.1, foot}}));
    d.part(inside(flat(violet1)),
           polygon({{w * 0.07, foot}, {w * 0.05, -h * 0.3}, {w * 0.05, top}, {w * 0.3, top}, {w * 0.3, foot}}));
    for (double x : {-0.12, 0.13}) tuft(x, -0.5, 70 * x, h * 0.17);
    for (double side : {-1.0, 1.0}) {
        tuft(0.68 * side, -0.37, 52 * side, h * 0.2);
        tuft(0.36 * side, -0.4, 26 * side, h * 0.13);
    }
    for (double x : {-0.3, 0.31, -0.16, 0.17, 0.0})  // roots
        shard(p, {x * w * 0.5, foot - 8}, 180 - x * 190, h * 0.1 + std::fabs(x) * 16, w * 0.09, x > 0.1 ? 1 : 2);
    for (Point s : {Point{-0.36, 0.84}, {0.3, 0.78}, {-0.66, 0.5}, {0.02, 0.9}, {0.62, 0.66}})
        glint(d, s.x * w, -s.y * h);
}

void bush(Prop& p) {  // a bush with bare twigs and a few leaves
    const double w = p.wide / 2.0;
    for (double turn : {-64.0, -40.0, -16.0, 10.0, 34.0, 60.0}) {
        const double h = p.high * (p.sprite.sibling ? p.dice.between(0.66, 1) : 1);
        turn += p.among(0, 6, -7, 2);
        p.d.part(earth4, limb({{0, -1, 1.3}, {0, -h * 0.55, 1}, {turn > 0 ? 2.0 : -2.0, -h * 0.95, 0.5}})
                             .turned(turn * 0.9, {0, -1}));
    }
    for (int i = 0; i < 9; ++i) {
        const auto across = p.dice.between(-w * 0.8, w * 0.7);
        const auto down = p.dice.between(-p.high * 0.9, -p.high * 0.4);
        p.d.bar(across, down, 2, 2, i % 3 ? gold2 : gold3);
    }
}
void giant(Prop& p) {  // the plant that has burst its tank and grows over the wall
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel3, polygon({{-w * 0.26, -11}, {-w * 0.1, -9}, {-w * 0.12, 0}, {-w * 0.2, 0}}));
    d.part(steel3, polygon({{w * 0.08, -8}, {w * 0.25, -12}, {w * 0.19, 0}, {w * 0.1, 0}}));
    d.part(earth2, ellipse(0, -4, w * 0.14, 4));
    const auto leaf = [&](double x, double y, double turn, double size) {
        d.part(green3, smooth({{0, 0}, {-size * 0.4, -size * 0.5}, {0, -size * 1.15}, {size * 0.4, -size * 0.5}})
                           .turned(turn)
                           .moved(x, y));
        d.part(inside(flat(green5)), limb({{0, -size * 0.1, 0.5}, {0, -size * 0.85, 0.4}}).turned(turn).moved(x, y));
    };
    for (double side : {-1.0, 1.0}) {
        const Point way[] = {{0.02, -0.1}, {0.2, -0.62}, {0.44, -0.74}, {0.66, -0.44}, {0.9, -0.3}};
        std::vector<Joint> vine;
        for (const Point& q : way) vine.push_back({q.x * w * side, q.y * h, 4.6 - 4 * q.x});
        for (int i = 1; i < 5; ++i) leaf(way[i].x * w * side, way[i].y * h + 2, side * (20 + 26 * i), 20 - 2 * i);
        d.part(green2, limb(vine));
        for (int i = 1; i < 5; ++i)
            leaf(way[i].x * w * side - 4 * side, way[i].y * h, side * (-60 + 30 * i), 17 - 2 * i);
    }
    leaf(-3, -h * 0.2, -14, h * 0.6);
    leaf(4, -h * 0.2, 18, h * 0.5);
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family trees({
    prop("tree_round", tree, 8),
    prop("tree_moss", tree, 8),
    prop("apple_tree", tree, 8),
    prop("dead_tree", dead_tree, 8),
    prop("palm", palm, 6),
    prop("tree_crystal", crystal_tree, 8, Ramp::violet),
    prop("bush_dry", bush, 4),
    prop("plant_giant", giant, 4),
});
}
