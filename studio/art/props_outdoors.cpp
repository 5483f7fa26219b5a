// Gardens, streets and wild places: lamps, trees, rocks, fences, crystals, statues.
#include <cmath>

#include "props.h"

#include "runtime/maths.h"

namespace {
void lamp(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high;
    if (p.says("globe") || p.says("purple") || p.says("violet")) {
        d.bar(-1, -h + 9, 2, h - 9, night5), d.bar(-3, -3, 6, 3, night4);
        d.part(bright(violet4), ellipse(0, -h + 5, 4.6, 4.6)), d.part(inside(flat(steel5)), ellipse(-1.4, -h + 3.6, 1.6, 1.6));
        return;
    }
    if (p.says("dead")) {
        d.bar(-1, -h + 8, 3, h - 8, steel1), d.bar(-3, -h, 7, 9, night3), d.bar(-2, -h + 2, 2, 5, steel1), d.bar(-3, -2, 7, 2, steel1);
        return;
    }
    d.bar(-1, -h + 10, 3, h - 10, night4), d.bar(-1, -h + 10, 1, h - 10, night5), d.bar(-3, -2, 7, 2, night4);
    d.bar(-3, -h + 3, 7, 8, gold4), d.bar(-3, -h + 3, 3, 5, gold5), d.bar(3, -h + 3, 1, 8, gold3);
    d.bar(-5, -h + 1, 11, 2, p.tone(3)), d.bar(-3, -h, 7, 1, p.tone(4)), d.bar(-4, -h + 11, 9, 1, night4);
}
void lantern_string(Prop& p) {
    Drawing& d = p.d;
    const int w = p.wide;
    for (int i = 0; i < w; ++i) {
        const double t = 2.0 * i / (w - 1) - 1, y = -p.high + 1 + (1 - t * t) * (p.high - 9);
        d.bar(p.left + i, y, 1, 1, night2);
        if (i % 18 == 9) {
            constexpr Colour colours[] = {gold4, red4, green4, teal4};
            const Colour c = colours[i / 18 % 4];
            d.bar(p.left + i - 2, y + 1, 5, 6, c), d.bar(p.left + i - 1, y + 2, 2, 3, lighter(c)), d.bar(p.left + i - 1, y + 7, 3, 1, lighter(c, -2));
        }
    }
}
void bench(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int leg : {x + 2, x + w - 5}) d.bar(leg, -h + 2, 3, h - 2, night4);
    for (int y : {-h, -h + 4}) d.bar(x, y, w, 3, earth4), d.bar(x, y, w, 1, earth5);
    d.bar(x, -h / 2 + 1, w, 4, earth3), d.bar(x, -h / 2 + 1, w, 1, earth5), d.bar(x, -h / 2 + 4, w, 1, earth2);
}
void crown(Prop& p, double x, double y, double rx, double ry, Colour c) {
    std::vector<Point> edge;
    const int lobes = std::max(7, int(rx / 2.2));
    for (int i = 0; i < lobes * 2; ++i) {
        const double a = 3.14159265358979 * i / lobes, r = i % 2 ? 0.86 : 1.0 + p.dice.between(-0.05, 0.06);
        edge.push_back({x + rx * r * maths::cos(a), y + ry * r * maths::sin(a)});
    }
    p.d.part(c, smooth(edge));
}
void tree(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    if (p.says("dead")) {
        d.part(night4, limb({{0, 0, w * 0.2}, {0, -h * 0.5, w * 0.14}, {-w * 0.3, -h * 0.8, w * 0.08}, {-w * 0.5, -h + 1, 0.6}}) +
                           limb({{0, -h * 0.45, w * 0.1}, {w * 0.5, -h * 0.72, w * 0.06}, {w * 0.8, -h * 0.95, 0.5}}) +
                           limb({{0, -h * 0.36, w * 0.08}, {-w * 0.7, -h * 0.6, 0.6}}));
        for (Point s : {Point{-0.3, 0.7}, {0.4, 0.66}, {0.1, 0.45}, {-0.5, 0.55}, {0.6, 0.8}}) d.dot(s.x * w, -s.y * h, violet5);
        return;
    }
    if (p.says("crystal")) {  // shards for leaves, a ring of stone round its foot
        const auto shard = [&](double x, double foot, double top, double half) {
            const double lean = x * 0.14, waist = -foot - (top - foot) * 0.55;
            d.part(flat(p.tone(3)), polygon({{x, -foot}, {x - half, waist}, {x + lean, -top}, {x + half, waist}}));
            d.part(inside(flat(p.tone(4))), polygon({{x, -foot}, {x - half, waist}, {x + lean, -top}}));
            d.part(inside(flat(p.tone(5))), polygon({{x - half, waist}, {x + lean, -top}, {x - half * 0.3, waist}}));
            d.part(inside(flat(p.tone(2))), polygon({{x, -foot}, {x + half, waist}, {x + half * 0.4, waist}}));
        };
        const double ring = h * 0.13;
        d.part(steel2, ellipse(0, -ring, w * 0.62, ring)), d.part(steel4, ellipse(0, -ring - 3, w * 0.62, ring)), d.part(flat(green2), ellipse(0, -ring - 3, w * 0.52, ring * 0.76));
        d.part(violet2, limb({{0, -ring, w * 0.13}, {0, -h * 0.5, w * 0.09}}) + limb({{0, -h * 0.3, w * 0.07}, {-w * 0.5, -h * 0.52, 2}}) + limb({{0, -h * 0.34, w * 0.07}, {w * 0.5, -h * 0.54, 2}}));
        for (double x : {-0.82, 0.82}) shard(x * w, h * 0.4, h * 0.7, w * 0.13);
        for (double x : {-0.56, 0.56, -0.22, 0.22}) shard(x * w, h * 0.44, h * (0.95 - std::fabs(x) * 0.2), w * 0.17);
        for (double x : {-0.68, 0.68, -0.36, 0.36}) shard(x * w, h * 0.34, h * 0.62, w * 0.12);
        shard(0, h * 0.4, h - 1, w * 0.2);
        return;
    }
    if (p.says("palm")) {
        d.part(earth4, limb({{0, -1, 3}, {2, -h * 0.4, 2.4}, {-1, -h * 0.72, 2}}));
        for (int i = 0; i < 6; ++i) d.bar(-1 + i % 2, -h * 0.12 * (i + 0.6), 4, 1, earth3);
        for (double turn : {-112.0, -72.0, -30.0, 14.0, 58.0, 100.0})
            d.part(green3, limb({{0, 0, 1.6}, {0, -w * 0.55, 2.6}, {2, -w * 0.98, 0.6}}).turned(turn).moved(-1, -h * 0.74));
        d.part(earth3, ellipse(-3, -h * 0.7, 2, 2)), d.part(earth3, ellipse(2, -h * 0.69, 2, 2));
        return;
    }
    if (p.says("pine") || p.says("fir")) {
        d.part(earth3, box(-2.5, -h * 0.2, 2.5, 0));
        for (int i = 0; i < 3; ++i) {
            const double y = -h * (0.12 + 0.26 * i), r = w * (1 - 0.24 * i);
            d.part(green2, polygon({{-r, y}, {-r * 0.4, y - h * 0.2}, {0, y - h * 0.36}, {r * 0.4, y - h * 0.2}, {r, y}, {r * 0.4, y + 2}, {0, y}, {-r * 0.4, y + 2}}));
        }
        return;
    }
    const Colour leaf = p.says("red") || p.says("autumn") ? red3 : p.says("violet") || p.says("purple") ? violet3 : green3;
    d.part(earth3, limb({{0, 0, w * 0.2}, {0, -h * 0.45, w * 0.15}}) + limb({{-w * 0.3, 0, 1}, {0, -3, 2}}) + limb({{w * 0.3, 0, 1}, {0, -3, 2}}));
    crown(p, 0, -h * 0.64, w * 0.98, h * 0.35, lighter(leaf, -1));
    crown(p, -w * 0.12, -h * 0.7, w * 0.74, h * 0.27, leaf);
    crown(p, -w * 0.24, -h * 0.77, w * 0.42, h * 0.15, lighter(leaf));
    for (int i = 0; i < p.wide / 4; ++i) {
        const double a = p.dice.between(0, 6.28), r = p.dice.between(0.2, 0.8);
        const double x = w * r * maths::cos(a), y = -h * 0.64 + h * 0.3 * r * maths::sin(a);
        d.bar(x, y, 2, 1, y < -h * 0.62 ? lighter(leaf, 1) : lighter(leaf, -2)), d.dot(x + 1, y + 1, lighter(leaf, y < -h * 0.62 ? 0 : -1));
    }
    if (p.says("fruit") || p.says("apple"))
        for (Point f : {Point{-0.5, 0.62}, {0.1, 0.8}, {0.5, 0.6}, {-0.1, 0.5}, {0.6, 0.75}}) d.part(red4, ellipse(f.x * w, -f.y * h, 2, 2));
}
void bush(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    crown(p, 0, -h * 0.48, w, h * 0.48, green2), crown(p, -w * 0.12, -h * 0.6, w * 0.74, h * 0.34, green3), crown(p, -w * 0.3, -h * 0.7, w * 0.36, h * 0.2, green4);
    if (p.says("flower") || p.says("berry"))
        for (int i = 0; i < p.wide / 3; ++i) p.d.bar(p.dice.between(-w * 0.8, w * 0.7), p.dice.between(-h * 0.85, -h * 0.2), 2, 2, i % 2 ? p.tone(4) : p.tone(5));
}
void flowers(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    if (h > 6) d.bar(x, -5, w, 5, earth3), d.bar(x, -5, w, 1, earth5);
    for (int i = 1; i + 3 < w; i += 4) {
        const int top = p.dice.pick(std::max(1, h - 11)) + 8;
        d.bar(x + i + 1, -top, 1, top - 5, green3), d.bar(x + i, -7, 3, 2, green4);
        constexpr Colour colours[] = {red4, gold4, violet4, steel5};
        const Colour c = colours[p.dice.pick(4)];
        d.bar(x + i, -top - 1, 3, 3, c), d.dot(x + i + 1, -top, lighter(c, c == gold4 ? -2 : 2));
    }
}
Colour stone(const Prop& p) {
    if (p.says("red") || p.says("rift") || p.says("rifts")) return skin2;
    if (p.says("brown") || p.says("cave") || p.says("silica") || p.says("earth")) return earth3;
    if (p.says("black") || p.says("night") || p.says("wet")) return night4;
    if (p.says("beach") || p.says("sand")) return skin4;
    if (p.says("violet") || p.says("purple") || p.says("phantom")) return violet2;
    return steel2;
}
void rock(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = stone(p);
    const double a = p.dice.between(-0.3, 0.2);
    const std::vector<Point> edge{{-w, -1}, {-w * 0.92, -h * 0.5}, {-w * 0.5, -h * 0.88}, {w * a, -h}, {w * 0.55, -h * 0.8}, {w * 0.95, -h * 0.42}, {w, -1}, {0, 0.5}};
    d.part(c, polygon(edge));
    d.part(inside(flat(lighter(c))), polygon({{-w * 0.9, -h * 0.5}, {-w * 0.5, -h * 0.86}, {w * a, -h * 0.97}, {w * 0.1, -h * 0.62}, {-w * 0.5, -h * 0.44}}));
    d.part(inside(flat(lighter(c, -1))), polygon({{w * 0.1, -h * 0.62}, {w * 0.9, -h * 0.42}, {w, 0}, {w * 0.2, 0}, {w * 0.34, -h * 0.3}}));
    d.line({w * 0.1, -h * 0.62}, {w * 0.3, -h * 0.3}, lighter(c, -2)), d.line({-w * 0.5, -h * 0.42}, {-w * 0.36, -h * 0.16}, lighter(c, -1));
    if (p.says("moss")) d.part(inside(flat(green3)), ellipse(-w * 0.3, -h * 0.86, w * 0.5, h * 0.14));
}
void spire(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = stone(p);
    d.part(c, polygon({{-w, 0}, {-w * 0.7, -h * 0.5}, {-w * 0.36, -h * 0.62}, {-w * 0.1, -h}, {w * 0.2, -h * 0.9}, {w * 0.4, -h * 0.5}, {w * 0.8, -h * 0.3}, {w, 0}}));
    for (double y = 0.12; y < 0.85; y += 0.14) d.line({-w * (1 - y * 0.9), -h * y}, {w * (0.9 - y * 0.8), -h * (y - 0.04)}, lighter(c, -1));
}
void crystal(Prop& p) {
    Drawing& d = p.d;
    if (p.says("lamp")) p.town = Ramp::gold;
    if (p.says("pale")) p.town = Ramp::steel;
    const double w = p.wide / 2.0, h = p.high;
    const auto shard = [&](double x, double lean, double half, double high) {
        const auto at = [&](std::vector<Point> points) { return polygon(std::move(points)).turned(lean).moved(x, 0); };
        d.part(flat(p.tone(2)), at({{-half, 0}, {-half, -high * 0.72}, {0, -high}, {half, -high * 0.72}, {half, 0}}));
        d.part(inside(flat(p.tone(4))), at({{-half, 0}, {-half, -high * 0.72}, {0, -high}, {0, 0}}));
        d.part(inside(flat(p.tone(5))), at({{-half, -high * 0.72}, {0, -high}, {-half * 0.2, -high * 0.6}}));
        d.part(inside(flat(p.tone(3))), at({{0, -high}, {half, -high * 0.72}, {half * 0.4, -high * 0.6}}));
    };
    shard(-w * 0.5, -24, w * 0.26, h * 0.66), shard(w * 0.5, 24, w * 0.26, h * 0.6), shard(0, 3, w * 0.34, h);
}
void fence(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const bool iron = p.says("iron") || p.says("steel") || p.says("wire") || p.says("railing") || p.says("rail");
    const Colour c = iron ? steel2 : earth4;
    for (int y : {-h + 3, -h / 2 + 1}) d.bar(x, y, w, 3, c), d.bar(x, y, w, 1, lighter(c)), d.bar(x, y + 2, w, 1, lighter(c, -1));
    for (int i = 0; i < w; i += iron ? 8 : 16) d.bar(x + i, -h, 4 - iron, h, c), d.bar(x + i, -h, 1, h, lighter(c)), d.bar(x + i, -h, 4 - iron, 1, lighter(c));
}
void hay(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x, -h, w, h, gold3), d.bar(x, -h, w, h / 2, gold4), d.bar(x, -h, w, 2, gold5);
    for (int i = 0; i < w * h / 14; ++i) d.bar(x + p.dice.pick(w - 3), -h + 2 + p.dice.pick(h - 3), 3, 1, p.dice.pick(2) ? gold2 : gold5);
    d.bar(x + w / 4, -h, 2, h, earth3), d.bar(x + w * 3 / 4 - 2, -h, 2, h, earth3);
}
void scarecrow(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.part(earth4, limb({{0, 0, 1.4}, {0, -h * 0.7, 1.4}}) + limb({{-p.wide / 2.0 + 1.5, -h * 0.56, 1.4}, {p.wide / 2.0 - 1.5, -h * 0.56, 1.4}}));
    d.part(blue3, polygon({{-p.wide * 0.34, -h * 0.62}, {p.wide * 0.34, -h * 0.62}, {p.wide * 0.24, -h * 0.26}, {-p.wide * 0.24, -h * 0.26}}));
    d.part(gold5, ellipse(0, -h * 0.74, 5, 5)), d.bar(-3, -h * 0.76, 2, 2, night1), d.bar(1, -h * 0.76, 2, 2, night1);
    d.part(earth3, polygon({{-8, -h * 0.82}, {8, -h * 0.82}, {3, -h * 0.88}, {0, -h}, {-4, -h * 0.88}}));
}
void crop(Prop& p) {
    Drawing& d = p.d;
    for (int i = 0; i + 3 < p.wide; i += 4) {
        const int high = p.high - 2 - p.dice.pick(4);
        d.bar(p.left + i + 1, -high, 1, high, i % 8 ? gold3 : green3), d.bar(p.left + i, -high - 1, 3, 5, gold4), d.bar(p.left + i, -high - 1, 1, 4, gold5);
    }
}
void statue(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = p.says("gold") ? gold3 : p.says("black") || p.says("trail") ? night5 : p.says("phantom") ? steel3 : steel3;
    front(d, -w, -9, p.wide, 9, lighter(c, -1)), front(d, -w + 2, -12, p.wide - 4, 4, c);
    d.part(c, smooth({{-w * 0.62, -11}, {-w * 0.5, -h * 0.5}, {-w * 0.66, -h * 0.68}, {0, -h * 0.76}, {w * 0.66, -h * 0.68}, {w * 0.5, -h * 0.5}, {w * 0.62, -11}}));
    d.line({0, -h * 0.6}, {-2, -14}, lighter(c, -1)), d.line({w * 0.3, -h * 0.5}, {w * 0.3, -14}, lighter(c, -1));
    if (!p.says("headless")) d.part(c, ellipse(0, -h * 0.84, w * 0.36, h * 0.12));
    if (p.says("guardian") || p.says("knight") || p.says("guard")) {
        d.part(steel4, limb({{w * 0.8, -10, 1.3}, {w * 0.8, -h * 0.9, 0.8}})), d.part(teal3, ellipse(-w * 0.6, -h * 0.4, w * 0.34, h * 0.16));
        d.bar(-3, -h * 0.85, 2, 1, teal5), d.bar(1, -h * 0.85, 2, 1, teal5);
    }
}
void column(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour c = p.says("gold") ? gold3 : p.says("dark") || p.says("black") ? night5 : steel3;
    const int top = p.says("broken") ? -h + 4 : -h;
    d.bar(x + 2, top, w - 4, -top, c);
    for (int i = 3; i < w - 3; i += 4) d.bar(x + i, top, 1, -top, lighter(c)), d.bar(x + i + 2, top, 1, -top, lighter(c, -1));
    d.bar(x + w - 4, top, 2, -top, lighter(c, -1));
    front(d, x, -5, w, 5, c);
    if (p.says("broken")) d.part(flat(lighter(c)), polygon({{x + 2.0, top + 1.0}, {x + w * 0.3, -h * 1.0}, {x + w * 0.6, top - 1.0}, {x + w - 2.0, top + 3.0}, {x + 2.0, top + 5.0}}));
    else front(d, x, -h, w, 6, lighter(c)), d.bar(x + 1, -h + 6, w - 2, 1, lighter(c, -2));
}
void grave(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, smooth({{-w, -h * 0.7}, {-w * 0.6, -h * 0.96}, {0, -h}, {w * 0.6, -h * 0.96}, {w, -h * 0.7}}) + box(-w, -h * 0.74, w, 0));
    for (int i = 0; i < 3; ++i) d.bar(-w * 0.55, -h * 0.66 + 4 * i, int(w * (i == 2 ? 0.7 : 1.1)), 1, night5);
    d.bar(-w, -2, 3, 2, green3), d.bar(w - 4, -3, 3, 3, green3);
}
void barrel(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = p.says("steel") || p.says("toxic") || p.says("fuel") ? p.says("toxic") ? green3 : steel2 : earth3;
    d.part(c, smooth({{-w * 0.86, -1}, {-w, -h * 0.5}, {-w * 0.86, -h + 3}, {w * 0.86, -h + 3}, {w, -h * 0.5}, {w * 0.86, -1}}));
    d.part(flat(lighter(c)), ellipse(0, -h + 3, w * 0.86, 2.6)), d.part(inside(flat(lighter(c, -1))), ellipse(0, -h + 3.3, w * 0.6, 1.5));
    d.band(steel3, box(-w - 1, -h * 0.72, w + 1, -h * 0.62)), d.band(steel3, box(-w - 1, -h * 0.26, w + 1, -h * 0.16));
}
void crate(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, deep = std::max(4, h / 4);
    const bool metal = p.says("steel") || p.says("container") || p.says("cargo");
    const Colour c = metal ? p.tone(3) : earth4;
    d.bar(x, -h, w, deep, lighter(c)), d.bar(x, -h, w, 1, lighter(c, 2));
    front(d, x, -h + deep, w, h - deep, c);
    if (metal) {
        for (int i = 4; i < w - 3; i += 5) d.bar(x + i, -h + deep + 2, 2, h - deep - 4, lighter(c, -1)), d.bar(x + i + 2, -h + deep + 2, 1, h - deep - 4, lighter(c));
        d.bar(x + w / 2 - 5, -h + deep + 4, 10, 6, steel5), d.bar(x + w / 2 - 3, -h + deep + 6, 6, 2, night4);
        return;
    }
    d.bar(x + 3, -h + deep + 3, w - 6, h - deep - 6, earth3);
    for (int y = -h + deep + 6; y < -4; y += 4) d.bar(x + 3, y, w - 6, 1, earth2);
    d.line({x + 3.0, -4}, {x + w - 4.0, -h + deep + 3.0}, earth5), d.line({x + 3.0, -5}, {x + w - 5.0, -h + deep + 3.0}, earth4);
}
void parasol(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.bar(-1, -h * 0.6, 2, int(h * 0.6), steel4);
    d.part(p.tone(3), smooth({{-w, -h * 0.5}, {-w * 0.7, -h * 0.84}, {0, -h}, {w * 0.7, -h * 0.84}, {w, -h * 0.5}, {0, -h * 0.44}}));
    for (double k : {-0.62, 0.0, 0.62}) d.band(steel5, polygon({{0, -h - 1}, {w * (k - 0.17), -h * 0.4}, {w * (k + 0.17), -h * 0.4}}));
}
void towel(Prop& p) {
    Drawing& d = p.d;
    d.bar(p.left, -p.high, p.wide, p.high, steel5);
    for (int y = 0; y < p.high; y += 6) d.bar(p.left, -p.high + y, p.wide, 3, p.tone(4));
}
void cart(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(p.says("hay") ? earth3 : steel2, polygon({{-w, -h * 0.8}, {w, -h * 0.8}, {w * 0.76, -5}, {-w * 0.76, -5}}));
    d.bar(-w, -h * 0.82, p.wide, 3, p.says("hay") ? earth4 : steel4);
    const Colour ore = p.says("hay") ? gold4 : p.says("crystal") ? teal4 : earth5;
    for (int i = 0; i < 4; ++i) d.part(ore, ellipse(-w * 0.6 + i * w * 0.4, -h * 0.84 - i % 2 * 2, w * 0.26, h * 0.12));
    for (double x : {-w * 0.5, w * 0.5}) d.part(night4, ellipse(x, -4, 4, 4)), d.part(flat(steel4), ellipse(x, -4, 1.4, 1.4));
}
void flag(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.bar(p.left, -h, 2, int(h), steel3), d.bar(p.left, -h, 1, int(h), steel5);
    const double wave = p.sprite.frame % 2 ? 1.5 : -1;
    d.part(p.tone(3), smooth({{p.left + 2.0, -h + 1}, {p.left + p.wide * 0.5, -h + 2 + wave}, {p.left + p.wide - 1.0, -h + 1 - wave}, {p.left + p.wide - 1.0, -h * 0.62 - wave}, {p.left + p.wide * 0.5, -h * 0.6 + wave}, {p.left + 2.0, -h * 0.62}}));
}
void banner(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x - 1, -h, w + 2, 2, gold3);
    d.part(flat(p.tone(3)), polygon({{x + 1.0, -h + 2.0}, {x + w - 1.0, -h + 2.0}, {x + w - 1.0, -5.0}, {x + w / 2.0, 0}, {x + 1.0, -5.0}}));
    d.bar(x + 1, -h + 2, 1, h - 7, p.tone(4)), d.bar(x + w - 2, -h + 2, 1, h - 7, p.tone(2));
    d.part(flat(gold4), star(0, -h * 0.55, w * 0.3, w * 0.13, 4));
}

const Family outdoors("outdoors", {
    prop("lamp_*", lamp, 3), prop("pier_lamp", lamp, 3, Ramp::steel), prop("lantern_dead", lamp, 3), prop("lantern_string", lantern_string, 0), prop("bench_*", bench, 6),
    prop("tree_*", tree, 8, Ramp::violet), prop("apple_tree", tree, 8), prop("dead_tree", tree, 8), prop("palm", tree, 6), prop("bush_dry", bush, 6), prop("flowerbed*", flowers, 3),
    prop("rock_*", rock, 8), prop("spire*", spire, 10), prop("crystal_*", crystal, 8, Ramp::violet), prop("fence_*", fence, 4), prop("hay_bale", hay, 8),
    prop("scarecrow_suit", scarecrow, 6), prop("corn_row", crop, 4), prop("statue_*", statue, 10), prop("guardian_*", statue, 10), prop("column_*", column, 10),
    prop("pillar_*", column, 10), prop("grave_old", grave, 8), prop("barrel", barrel, 8), prop("crate*", crate, 8), prop("parasol_*", parasol, 3),
    prop("towel", towel, 0, Ramp::teal), prop("mine_cart", cart, 6), prop("cart_hay", cart, 6), prop("flag_lander", flag, 3), prop("banner_*", banner, 0),
});
}
