// Gardens, streets and wild places: lamps, trees, rocks, fences, crystals, statues.
#include <algorithm>
#include <cmath>

#include "props.h"

namespace {
void lamp_blue_shore(Prop& p) {  // a lamp on a piece of driftwood
    Drawing& d = p.d;
    const int h = p.high;
    d.part(earth4, limb({{-5, -1, 1.4}, {-1, -h * 0.4, 1.5}, {1, -h + 11.0, 1.2}}));
    d.part(earth3, limb({{0, -h * 0.4, 1}, {4, -h * 0.55, 0.6}}));
    d.part(bright(blue4), ellipse(1, -h + 6, 4, 5));
    d.part(inside(flat(steel5)), ellipse(0, -h + 4.4, 1.3, 1.8));
    d.bar(-1, -h, 4, 2, night4);
}
void lamp_globe(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high;
    const Colour c = p.says("off") ? night4 : p.says("blue") ? blue4 : p.says("pier") ? steel4 : violet4;
    d.bar(-1, -h + 9, 2, h - 9, night5);
    d.bar(-3, -3, 6, 3, night4);
    d.part(bright(c), ellipse(0, -h + 5, 4.6, 4.6));
    d.part(inside(flat(p.says("off") ? night5 : steel5)), ellipse(-1.4, -h + 3.6, 1.6, 1.6));
    const int sibling = p.sprite.sibling, middle = -h / 2;
    if (sibling == 2) {  // rings round the post
        d.bar(-3, -h + 10, 6, 1, steel2);
        front(d, -2, middle, 4, 3, steel3);
    }
    if (p.says("pier")) {
        if (sibling == 1) d.part(red4, ellipse(0, middle, 4.4, 4.4) - ellipse(0, middle, 1.8, 1.8));  // a lifebelt
        if (sibling == 3)
            for (int turn = 0; turn < 6; ++turn) d.bar(-2, middle + turn, 4, 1, turn % 2 ? earth3 : earth5);  // a rope
        return;
    }
    if (sibling == 1) {  // a basket of flowers
        d.bar(1, -h + 14, 4, 1, night4);
        d.bar(2, -h + 18, 5, 3, earth3);
        d.bar(1, -h + 16, 7, 2, green3);
        for (const int at : {1, 4, 6}) d.bar(at, -h + 15 + at % 2, 2, 1, p.tone(5));
    }
    if (sibling == 3) {  // a pennant
        const double top = -h + 12;
        d.part(flat(p.tone(3)), polygon({{1, top}, {8, top}, {8, top + 11}, {4.5, top + 8}, {1, top + 11}}));
        d.bar(1, top, 1, 10, p.tone(4));
        d.bar(4, top + 3, 2, 2, gold4);
    }
}
void lamp_member(Prop& p) {  // the lamp of Zorar, Viriv or Dereze, each with a flame of another colour
    Drawing& d = p.d;
    const int h = p.high;
    const Colour c = p.says("viriv") ? gold4 : p.says("dereze") ? violet4 : teal4;
    d.bar(-1, -h + 13, 2, h - 13, steel4);
    d.bar(0, -h + 13, 1, h - 13, steel3);
    d.bar(-3, -2, 6, 2, steel3);
    d.bar(-3, -h + 12, 6, 2, steel5);
    d.part(bright(c), smooth({{0, -h + 12.0},
                              {-4, -h + 8.0},
                              {-2, -h + 4.0},
                              {p.sprite.frame % 2 ? 1.0 : -0.6, -h + 0.5},
                              {2, -h + 4.0},
                              {4, -h + 8.0}}));
    d.part(inside(flat(steel5)), ellipse(0, -h + 8.6, 1.4, 2));
}
void lamp_post(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high - p.among(0, 2, 0, 1);
    const Colour light = p.says("steel") ? steel4 : p.says("green") ? green4 : gold4;
    d.bar(-1, -h + 10, 3, h - 10, night4);
    d.bar(-1, -h + 10, 1, h - 10, night5);
    d.bar(-3, -2, 7, 2, night4);
    const int flame = 5 - (p.sprite.frame == 3) * 2 + (p.sprite.frame == 1);
    d.bar(-3, -h + 3, 7, 8, light);
    d.bar(-3, -h + 8 - flame, 3, flame, lighter(light));
    d.bar(3, -h + 3, 1, 8, lighter(light, -1));
    const Colour roof = p.tone(3);
    d.bar(-5, -h + 1, 11, 2, roof);
    d.bar(-3, -h, 7, 1, lighter(roof));
    d.bar(-4, -h + 11, 9, 1, night4);
    if (p.sprite.sibling == 1) {  // somebody has put up a note
        d.bar(-2, -h * 0.56, 5, 6, steel5);
        for (const int row : {1, 3}) d.bar(-1, -h * 0.56 + row, 3, 1, steel2);
    }
    if (p.sprite.sibling == 2) {  // a ribbon, left over from a feast
        d.bar(-2, -h * 0.6, 5, 2, p.tone(4));
        d.bar(2, -h * 0.6 + 2, 1, 5, p.tone(4));
        d.bar(4, -h * 0.6 + 1, 1, 4, p.tone(3));
    }
    if (p.sprite.sibling == 3) front(d, -3, -7, 7, 3, steel2);  // the foot has been mended
    if (p.says("spoon")) {
        d.bar(2, -h + 13, 4, 1, night4);
        d.bar(5, -h + 14, 1, 8, steel3);
        d.part(steel3, ellipse(5.5, -h + 24.5, 2.4, 3.4));
        d.bar(5, -h + 23, 1, 2, steel5);
    }
}
void lantern(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high;
    d.bar(-1, -h + 8, 3, h - 8, steel1);
    d.bar(-3, -h, 7, 9, night3);
    d.bar(-2, -h + 2, 2, 5, steel1);
    d.bar(-3, -2, 7, 2, steel1);
    if (p.says("sock")) {
        d.bar(2, -h + 11, 5, 1, steel1);
        d.bar(4, -h + 12, 3, 6, red4);
        d.bar(4, -h + 14, 3, 1, steel5);
        d.bar(4, -h + 18, 6, 3, red4);
        d.bar(8, -h + 18, 2, 3, steel5);
    }
}
void lantern_string(Prop& p) {
    Drawing& d = p.d;
    const int w = p.wide;
    for (int i = 0; i < w; ++i) {
        const double t = 2.0 * i / (w - 1) - 1, y = -p.high + 1 + (1 - t * t) * (p.high - 12);
        d.bar(p.left + i, y, 1, 1, night2);
        if (i % 21 != 11) continue;
        const int x = p.left + i, top = int(y) + 2;  // a paper lantern with a light in it
        d.bar(x - 1, top - 1, 3, 1, gold3);
        d.bar(x - 3, top, 7, 7, alight(green4));
        d.bar(x - 4, top + 1, 9, 5, alight(green4));
        d.bar(x - 2, top + 1, 4, 3, alight(green5));
        d.bar(x - 4, top + 4, 9, 1, green3);
        d.bar(x + 3, top + 1, 2, 4, green3);
        d.bar(x - 1, top + 7, 3, 1, gold3);
    }
}
void bench(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour slat = p.says("blue")      ? blue3
                        : p.says("steel")   ? steel3
                        : p.says("purple")  ? violet3
                        : p.says("phantom") ? steel2
                                            : earth4;
    const Colour leg = p.says("red") ? red2 : p.says("green") ? green2 : p.says("phantom") ? violet2 : night4;
    for (int at : {x + 2, x + w - 5}) {
        d.bar(at, -h + 2, 3, h - 2, leg);
        d.bar(at, -h + 2, 1, h - 2, lighter(leg));
    }
    for (int y : {-h, -h + 4}) {
        d.bar(x, y, w, 3, slat);
        d.bar(x, y, w, 1, lighter(slat));
    }
    d.bar(x, -h / 2 + 1, w, 4, lighter(slat, -1));
    d.bar(x, -h / 2 + 1, w, 1, lighter(slat));
    d.bar(x, -h / 2 + 4, w, 1, lighter(slat, -2));
    if (p.sprite.sibling == 1) {  // somebody has left a newspaper
        front(d, x + w - 13, -h / 2 - 1, 8, 4, steel5);
        d.bar(x + w - 11, -h / 2, 4, 1, steel2);
    }
    if (p.sprite.sibling == 2) d.bar(x, -h + 4, w, 2, lighter(slat));      // one board is new
    if (p.sprite.sibling == 3) front(d, x + 6, -h / 2 - 2, 3, 4, steel5);  // a cup
    if (p.says("worn")) d.bar(x, -h / 2 + 1, w / 2, 3, steel3);            // worn on the left, where people sit
    if (p.says("carved")) d.rows(x + 5, -h / 2 + 1, "ss\ns s\ns s\nss", {{'s', steel4}});
}
void bench_bags(Prop& p) {  // a bench with a small one beside it, and bags on both
    Prop large = p, small = p;
    large.wide = 30;
    small.left += 32;
    small.wide = small.high = 14;
    bench(large);
    bench(small);
    constexpr Colour cloth[] = {red3, green3, gold3, violet3};
    for (int i = 0; i < 4; ++i) {
        const int x = p.left + (i == 3 ? 35 : 2 + 9 * i), foot = i == 3 ? -6 : -9, high = 6 + i % 2;
        p.d.bar(x - 1, foot - high - 1, 10, high + 1, night1);
        p.d.bar(x + 2, foot - high - 2, 4, 1, earth4);
        front(p.d, x, foot - high, 8, high, cloth[i]);
    }
}
void bench_toppled(Prop& p) {  // a stone bench that has fallen on its back, its feet in the air
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -7, w, 7, steel2);
    d.bar(x + 1, -7, w - 2, 2, steel3);
    for (int leg : {x + 3, x + w - 9}) front(d, leg, -h, 6, h - 6, steel2);
    d.line({x + w * 0.5, -6}, {x + w * 0.5 + 3, -1}, night4);
}
void flowers(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    if (h > 6) {
        d.bar(x, -5, w, 5, earth3);
        d.bar(x, -5, w, 1, earth5);
    }
    for (int i = 1; i + 3 < w; i += 4) {
        const int top = p.dice.pick(std::max(1, h - 11)) + 8;
        d.bar(x + i + 1, -top, 1, top - 5, green3);
        d.bar(x + i, -7, 3, 2, green4);
        if (p.says("gold") && i == 25) continue;  // a gap: a calf has eaten here
        constexpr Colour colours[] = {red4, gold4, violet4, steel5};
        const Colour c = p.says("gold") ? gold4 : colours[p.dice.pick(4)];
        d.bar(x + i, -top - 1, 3, 3, c);
        d.dot(x + i + 1, -top, lighter(c, c == gold4 ? -2 : 2));
    }
    if (!p.sprite.frame) return;
    d.bar(6, -8, 1, 8, earth2);  // a small sign
    front(d, 2, -h, 9, 5, steel5);
    d.bar(4, -h + 2, 5, 1, steel1);
}
Colour stone(const Prop& p) {
    if (p.says("red")) return skin2;
    if (p.says("brown") || p.says("earth") || p.says("spire")) return earth3;
    if (p.says("wet")) return night4;
    if (p.says("violet") || p.says("purple") || p.says("phantom")) return violet2;
    return steel2;
}
void rock(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0 * p.among(1.0, 0.94, 1.0, 0.86), h = p.high * p.among(1.0, 0.84, 0.72, 1.0);
    const Colour c = stone(p);
    // Where its top is, how high it is on the left and on the right, and where its light and its dark side meet.
    const double a = p.sprite.sibling ? p.among(0.0, 0.36, -0.12, -0.2) : p.dice.between(-0.3, 0.2),
                 left = p.among(0.88, 0.62, 0.94, 0.8), right = p.among(0.8, 0.9, 0.72, 0.62),
                 ridge = p.among(0.1, 0.4, -0.1, 0.16);
    const auto piece = [&](double x, double w, double h) {
        const auto at = [&](double u, double v) { return Point{x + w * u, -h * v}; };
        d.part(c, polygon({at(-1, 0.04), at(-0.92, 0.5), at(-0.5, left), at(a, 1), at(0.55, right), at(0.95, 0.42),
                           at(1, 0.04), at(0, -0.02)}));
        d.part(inside(flat(lighter(c))),
               polygon({at(-0.9, 0.5), at(-0.5, left - 0.02), at(a, 0.97), at(ridge, 0.62), at(-0.5, 0.44)}));
        d.part(inside(flat(lighter(c, -1))),
               polygon({at(ridge, 0.62), at(0.9, 0.42), at(1, 0), at(0.2, 0), at(ridge + 0.24, 0.3)}));
        d.line(at(ridge, 0.62), at(ridge + 0.2, 0.3), lighter(c, -2));
    };
    piece(0, w, h);
    d.line({-w * 0.5, -h * 0.42}, {-w * 0.36, -h * 0.16}, lighter(c, -1));
    if (p.sprite.sibling == 2) piece(w * 0.62, w * 0.36, h * 0.46);  // a piece that has come off
    if (p.says("brows"))
        for (const int x : {-8, 2}) {  // two brows over closed eyes
            d.bar(x, -13, 6, 2, night2);
            d.bar(x + 1, -9, 4, 1, night2);
        }
    if (p.says("moss")) {
        d.part(inside(flat(green3)), ellipse(-w * 0.3, -h * 0.86, w * 0.6, h * 0.16));
        d.part(inside(flat(green4)), ellipse(-w * 0.4, -h * 0.9, w * 0.36, h * 0.08));
    }
    if (p.says("tide")) {  // the lines that the tide has left on the rock, and a shell and a starfish
        for (double y : {0.26, 0.4, 0.8}) d.band(y == 0.4 ? steel1 : night5, box(-w, -h * y - 1.5, w, -h * y));
        d.rows(-8, -h * 0.72, "n nnn n n\nn  n  nnn\nn nnn n n", {{'n', night4}});
        d.part(gold5, ellipse(-w * 0.4, -4, 3, 2));
        d.part(red4, star(w * 0.4, -5, 3.6, 1.6, 5));
    }
}
void spire(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0 * p.among(1, -1, 1, -1), h = p.high * p.among(1.0, 0.86, 0.7, 0.94);
    const Colour c = stone(p);
    d.part(c, polygon({{-w, 0},
                       {-w * 0.7, -h * 0.5},
                       {-w * 0.36, -h * 0.62},
                       {-w * 0.1, -h},
                       {w * 0.2, -h * 0.9},
                       {w * 0.4, -h * 0.5},
                       {w * 0.8, -h * 0.3},
                       {w, 0}}));
    for (double y = 0.12; y < 0.85; y += 0.14)
        d.line({-w * (1 - y * 0.9), -h * y}, {w * (0.9 - y * 0.8), -h * (y - 0.04)}, lighter(c, -1));
}
void spike(Prop& p, double x, double lean, double half, double high) {  // of a crystal
    const auto at = [&](std::vector<Point> points) { return polygon(std::move(points)).turned(lean).moved(x, 0); };
    const auto face = [&](int tone, std::vector<Point> points) {
        p.d.part(inside(flat(p.tone(tone))), at(std::move(points)));
    };
    p.d.part(flat(p.tone(2)), at({{-half, 0}, {-half, -high * 0.72}, {0, -high}, {half, -high * 0.72}, {half, 0}}));
    face(4, {{-half, 0}, {-half, -high * 0.72}, {0, -high}, {0, 0}});
    face(5, {{-half, -high * 0.72}, {0, -high}, {-half * 0.2, -high * 0.6}});
    face(3, {{0, -high}, {half, -high * 0.72}, {half * 0.4, -high * 0.6}});
}
void crystal(Prop& p) {
    if (p.says("lamp")) p.town = Ramp::gold;
    if (p.says("pale")) p.town = Ramp::steel;
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.9, 0.8, 1.0);
    const auto shard = [&](double x, double lean, double half, double high) { spike(p, x, lean, half, high); };
    const bool big = p.says("big");  // its left spike leans less, or it would leave the picture
    if (p.sprite.sibling == 2) {     // four short spikes
        shard(-w * 0.2, -11, w * 0.26, h);
        shard(w * 0.66, 27, w * 0.2, h * 0.5);
        shard(-w * 0.64, -22, w * 0.22, h * 0.56);
        return shard(w * 0.24, 10, w * 0.3, h * 0.86);
    }
    shard(-w * (big ? 0.46 : 0.5), big ? -17 : p.among(-24, -18, 0, -26), w * 0.26, h * p.among(0.66, 0.8, 0.0, 0.44));
    shard(w * 0.5, p.among(24, 27, 0, 17), w * 0.26, p.says("picked") ? 4 : h * p.among(0.6, 0.5, 0.0, 0.76));
    shard(w * p.among(0.0, 0.1, 0.0, -0.12), p.among(3, 5, 0, -5), w * 0.34, h);
}
void crystal_wall(Prop& p) {  // large spikes behind small ones, and a light that shines through them from inside
    const double w = p.wide / 2.0 - 12, h = p.high;
    constexpr struct {
        double x, lean, half, high;
    } spikes[] = {{-0.84, -20, 13, 0.6}, {0.86, 21, 13, 0.56},  {-0.52, -13, 17, 0.84}, {0.56, 14, 17, 0.78},
                  {0.04, 2, 23, 1},      {-0.28, -7, 13, 0.66}, {0.33, 9, 12, 0.6},     {-0.96, -27, 8, 0.34},
                  {0.98, 27, 8, 0.3},    {-0.66, -18, 10, 0.4}, {0.7, 16, 11, 0.42},    {0.1, 5, 12, 0.46},
                  {-0.42, -6, 7, 0.26},  {-0.1, -12, 8, 0.3},   {0.46, 4, 7, 0.24},     {0.86, 12, 6, 0.18},
                  {-0.82, -9, 6, 0.2}};
    for (const auto& one : spikes) spike(p, one.x * w, one.lean, one.half, one.high * h);
    Picture& all = p.d.picture;
    const Point heart = p.d.place({0, -h * 0.42});
    for (int y = 0; y < all.height; ++y)
        for (int x = 0; x < all.width; ++x) {
            const double far = std::hypot((x - heart.x) / w, (y - heart.y) / h);
            if (const Colour c = all.at(x, y); c != clear && ramp(c) == Ramp::red)
                all.dot(x, y, far < 0.22 ? lighter(c) : far < 0.32 ? sunny(c) : far < 0.5 ? c : lighter(c, -1));
        }
}
void fence(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const bool iron = p.says("wire");
    const Colour c = iron ? steel2 : earth4;
    const int top = p.says("sign") ? h - 8 : h;
    for (int y : {-top + 3, -top / 2 + 1}) {
        d.bar(x, y, w, 3, c);
        d.bar(x, y, w, 1, lighter(c));
        d.bar(x, y + 2, w, 1, lighter(c, -1));
    }
    const int post = iron ? 3 : 4;
    const int step = iron ? 8 : p.says("gold") ? (w - post) / 3 : 16;  // the golden town's fence also ends with a post
    for (int i = 0; i < w; i += step) {
        d.bar(x + i, -top, post, top, c);
        d.bar(x + i, -top, 1, top, lighter(c));
        d.bar(x + i, -top, post, 1, lighter(c));
    }
    if (!p.says("sign")) return;
    boxed(d, -9, -h, 18, 15, earth5);  // a warning sign with a duck
    d.rows(-6, -h + 3, "   ww\n   wwoo\nw  ww\nwwwwww\n wwwww\n  www", {{'w', steel5}, {'o', red4}});
    d.dot(-2, -h + 3, night1);
}
void hay(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const auto dent = [&](int i) {  // somebody has slept on it
        const int side = 100 * std::abs(2 * i + 1 - w) / w;
        return side < 45 ? 4 : side < 60 ? 3 : side < 72 ? 2 : side < 82 ? 1 : 0;
    };
    for (int i = 0; i < w; ++i) {
        const int top = -h + dent(i);
        d.bar(x + i, top, 1, -top, gold3);
        d.bar(x + i, top, 1, h / 2, gold4);
        d.bar(x + i, top, 1, 2, gold5);
    }
    for (int i = 0; i < w * h / 14; ++i) {
        const auto across = p.dice.pick(w - 3);
        const auto down = 4 + p.dice.pick(h - 7);
        const auto which = p.dice.pick(2);
        d.bar(x + across, -h + 2 + down, 3, 1, which ? gold2 : gold5);
    }
    for (const int rope : {w / 4, w / 4 + 1, w * 3 / 4 - 2, w * 3 / 4 - 1})
        d.bar(x + rope, -h + dent(rope), 1, h - dent(rope), earth3);
}
void scarecrow(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.part(earth4, limb({{0, 0, 1.4}, {0, -h * 0.7, 1.4}}) +
                       limb({{-p.wide / 2.0 + 1.5, -h * 0.56, 1.4}, {p.wide / 2.0 - 1.5, -h * 0.56, 1.4}}));
    d.part(blue3, polygon({{-p.wide * 0.34, -h * 0.62},
                           {p.wide * 0.34, -h * 0.62},
                           {p.wide * 0.24, -h * 0.26},
                           {-p.wide * 0.24, -h * 0.26}}));
    d.bar(3, -h * 0.5, 6, 4, steel5);  // a cup on the sign
    d.bar(4, -h * 0.5 + 1, 4, 1, night4);
    d.part(gold5, ellipse(0, -h * 0.74, 5, 5));
    d.bar(-3, -h * 0.76, 2, 2, night1);
    d.bar(1, -h * 0.76, 2, 2, night1);
    d.part(earth3, polygon({{-8, -h * 0.82}, {8, -h * 0.82}, {3, -h * 0.88}, {0, -h}, {-4, -h * 0.88}}));
}
void crop(Prop& p) {
    Drawing& d = p.d;
    for (int i = 0; i + 6 < p.wide; i += 7) {  // a stalk with its leaves, a cob and a tassel
        const int x = p.left + i + 3, high = p.high - 3 - p.dice.pick(4), side = i % 2 ? -3 : 2;
        d.bar(x, -high, 2, high, green2);
        for (const double at : {0.3, 0.62}) {
            d.line({x + 1.0, -high * at}, {x + 4.0, -high * at - 4}, green4);
            d.line({x + 0.0, -high * at - 3}, {x - 3.0, -high * at - 7}, green3);
        }
        d.bar(x + side, -high * 0.66, 3, 7, gold4);
        d.bar(x + side, -high * 0.66, 1, 5, gold5);
        d.bar(x + side, -high * 0.66 + 5, 3, 3, green4);
        d.bar(x, -high - 2, 2, 3, gold3);
    }
}
void statue(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.93, 0.97, 0.88);
    const Colour c = p.says("blank") ? steel4 : steel3;
    front(d, -w, -9, p.wide, 9, lighter(c, -1));
    front(d, -w + 2, -12, p.wide - 4, 4, c);
    d.part(c, smooth({{-w * 0.62, -11},
                      {-w * 0.5, -h * 0.5},
                      {-w * 0.66, -h * 0.68},
                      {0, -h * 0.76},
                      {w * 0.66, -h * 0.68},
                      {w * 0.5, -h * 0.5},
                      {w * 0.62, -11}}));
    d.line({0, -h * 0.6}, {-2, -14}, lighter(c, -1));
    d.line({w * 0.3, -h * 0.5}, {w * 0.3, -14}, lighter(c, -1));
    d.part(c, ellipse(0, -h * 0.84, w * 0.36, h * 0.12));
    if (p.says("guardian")) {
        d.part(steel4, limb({{w * 0.8, -10, 1.3}, {w * 0.8, -h * 0.9, 0.8}}));
        d.part(teal3, ellipse(-w * 0.6, -h * 0.4, w * 0.34, h * 0.16));
        d.bar(-3, -h * 0.85, 2, 1, teal5);
        d.bar(1, -h * 0.85, 2, 1, teal5);
    }
}
void statue_founder(Prop& p) {  // a bust on a pillar
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w + 2, -4, p.wide - 4, 4, steel2);
    front(d, -w * 0.56, -h * 0.5, int(w * 1.12), int(h * 0.5) - 4, steel3);
    front(d, -w + 3, -h * 0.5 - 3, p.wide - 6, 4, steel4);
    d.part(steel3, smooth({{-w * 0.72, -h * 0.54},
                           {-w * 0.6, -h * 0.68},
                           {0, -h * 0.74},
                           {w * 0.6, -h * 0.68},
                           {w * 0.72, -h * 0.54}}));
    d.part(steel3, ellipse(0, -h * 0.84, w * 0.42, h * 0.14));
    d.part(steel4, ellipse(-0.5, -h * 0.93, w * 0.46, h * 0.07));
    d.bar(-3, -h * 0.84, 2, 1, steel1);
    d.bar(1, -h * 0.84, 2, 1, steel1);
    d.bar(-2, -h * 0.77, 4, 1, steel1);
    d.bar(-1, -h * 0.82, 2, 2, steel5);  // the bust's nose shines, because people touch it
    d.bar(-3, -h * 0.3, 6, 4, gold3);
}
void statue_headless(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w, -9, p.wide, 9, lighter(night5, -1));
    front(d, -w + 2, -12, p.wide - 4, 4, night5);
    // The statue sits, with its hands on its knees.
    d.part(night5, smooth({{-w * 0.7, -11},
                           {-w * 0.62, -h * 0.62},
                           {-w * 0.7, -h * 0.82},
                           {0, -h * 0.92},
                           {w * 0.7, -h * 0.82},
                           {w * 0.62, -h * 0.62},
                           {w * 0.7, -11}}));
    const Shape arm =
        limb({{w * 0.66, -h * 0.76, w * 0.2}, {w * 0.7, -h * 0.5, w * 0.17}, {w * 0.34, -h * 0.42, w * 0.16}});
    if (p.sprite.sibling != 1) d.part(night5, arm);
    if (p.sprite.sibling != 3) d.part(night5, arm.mirrored());
    d.pair(night5, limb({{w * 0.3, -h * 0.42, w * 0.24}, {w * 0.38, -14, w * 0.2}}));
    d.part(flat(night3), ellipse(0, -h * 0.9, w * 0.3, 1.6));
    if (p.sprite.sibling > 1)  // moss
        for (int i = 0; i < 12; ++i) {
            const double across = p.dice.between(-w * 0.8, w * 0.2), up = i % 3 ? p.dice.between(4, 12) : h * 0.8;
            d.bar(across, -up, 3, 1, i % 2 ? green2 : green3);
        }
    if (p.sprite.frame == 1) {  // frame 1: a hat lies on the neck, where the head is missing
        d.part(earth3, ellipse(0, -h * 0.9, w * 0.8, 2.4));
        d.part(earth3, box(-4, -h - 1, 4, -h * 0.9));
        d.bar(-4, -h * 0.9 - 2, 8, 1, red4);
    }
    if (p.sprite.frame == 2) {  // frame 2: with a nest in its lap
        d.part(earth4, ellipse(0, -h * 0.42, w * 0.56, 3.6));
        d.part(flat(earth2), ellipse(0, -h * 0.44, w * 0.4, 1.8));
        for (int x : {-3, 0, 3}) d.bar(x - 1, -h * 0.44 - 2, 2, 3, steel5);
    }
}
void guardian_broken(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w, -9, p.wide, 9, lighter(steel3, -1));
    front(d, -w + 2, -12, p.wide - 4, 4, steel3);
    // The statue is broken off at the hips; there is writing on its foot.
    d.part(steel3, polygon({{-w * 0.62, -11},
                            {-w * 0.52, -h * 0.72},
                            {-w * 0.2, -h * 0.86},
                            {0, -h * 0.7},
                            {w * 0.26, -h * 0.94},
                            {w * 0.5, -h * 0.66},
                            {w * 0.62, -11}}));
    d.part(inside(flat(steel5)), polygon({{-w * 0.5, -h * 0.7},
                                          {-w * 0.2, -h * 0.84},
                                          {0, -h * 0.68},
                                          {w * 0.26, -h * 0.92},
                                          {w * 0.4, -h * 0.72},
                                          {0, -h * 0.6}}));
    d.line({0, -h * 0.56}, {0, -13}, lighter(steel3, -2));
    d.part(steel2, ellipse(w * 0.9, -3, 3, 2.6));
    for (int i = 0; i < 4; ++i) d.bar(-w + 4 + i * 5, -6, 3, 2, teal4);
}
void column(Prop& p) {
    Drawing& d = p.d;
    const bool broken = p.says("broken");
    const int x = p.left, w = p.wide, h = p.high - (broken ? p.high * p.among(0, 4, 2, 6) / 16 : 0);
    const Colour c = p.says("dark") ? night5 : steel3;
    const int top = broken ? -h + 4 : -h;
    d.bar(x + 2, top, w - 4, -top, c);
    for (int i = 3; i < w - 3; i += 4) {
        d.bar(x + i, top, 1, -top, lighter(c));
        d.bar(x + i + 2, top, 1, -top, lighter(c, -1));
    }
    d.bar(x + w - 4, top, 2, -top, lighter(c, -1));
    front(d, x, -5, w, 5, c);
    if (broken) {
        const Shape edge = polygon({{x + 2.0, top + 1.0},
                                    {x + w * 0.3, -h * 1.0},
                                    {x + w * 0.6, top - 1.0},
                                    {x + w - 2.0, top + 3.0},
                                    {x + 2.0, top + 5.0}});
        d.part(flat(lighter(c)), p.among(false, true, true, false) ? edge.mirrored() : edge);
    } else {
        front(d, x, -h, w, 6, lighter(c));
        d.bar(x + 1, -h + 6, w - 2, 1, lighter(c, -2));
        if (p.sprite.sibling == 1)  // a corner has come off
            d.part(inside(flat(lighter(c, -1))),
                   polygon({{x + w * 0.5, -h + 0.0}, {x + w + 1.0, -h + 0.0}, {x + w + 1.0, -h + 5.0}}));
    }
    if (p.sprite.sibling > 1) {  // a crack
        double at = p.among(0, 0, 1, -3);
        for (int y = -h * p.among(0, 0, 7, 4) / 8, end = y + h / 3; y < std::min(end, -6);
             ++y, at += p.dice.pick(3) - 1)
            d.bar(std::clamp(at, x + 3.0, x + w - 5.0), y, 1, 1, lighter(c, -2));
    }
    if (p.says("white")) front(d, x + 1, -h * 0.45, w - 2, 4, gold3);
    if (p.says("steel")) {
        d.bar(-1, -h + 12, 2, h - 24, violet4);
        d.bar(-1, -h + 12, 1, h - 24, violet5);
    }
}
void grave(Prop& p) {  // an old gravestone with fresh flowers
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.says("hat") ? p.high - 6 : p.high;
    d.part(steel2, smooth({{-w, -h * 0.7}, {-w * 0.6, -h * 0.96}, {0, -h}, {w * 0.6, -h * 0.96}, {w, -h * 0.7}}) +
                       box(-w, -h * 0.74, w, 0));
    if (!p.says("nameless"))
        for (int i = 0; i < 3; ++i) d.bar(-w * 0.55, -h * 0.66 + 4 * i, int(w * (i == 2 ? 0.7 : 1.1)), 1, night5);
    d.bar(-w, -2, 3, 2, green3);
    d.bar(w - 4, -3, 3, 3, green3);
    if (!p.says("old")) return;
    constexpr Colour petals[] = {red4, gold4, violet5};
    for (int i = 0; i < 3; ++i) {
        d.bar(-4 + 3 * i, -4 - i % 2, 1, 4 + i % 2, green3);
        d.bar(-5 + 3 * i, -6 - i % 2, 3, 2, petals[i]);
    }
    if (!p.says("hat")) return;
    d.part(gold4, ellipse(0, -h + 1, w + 1, 2.5));
    d.part(gold4, ellipse(0, -h - 2, 5, 4));
    d.bar(-5, -h - 1, 10, 2, red3);
}
void barrel(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0 * p.among(1.0, 1.0, 0.9, 1.0), h = p.high * p.among(1.0, 0.92, 1.0, 0.96);
    d.part(
        earth3,
        smooth(
            {{-w * 0.86, -1}, {-w, -h * 0.5}, {-w * 0.86, -h + 3}, {w * 0.86, -h + 3}, {w, -h * 0.5}, {w * 0.86, -1}}));
    d.part(flat(lighter(earth3)), ellipse(0, -h + 3, w * 0.86, 2.6));
    d.part(inside(flat(p.among(earth2, blue3, earth2, night1))),
           ellipse(0, -h + 3.3, w * p.among(0.6, 0.66, 0.3, 0.66), 1.5));
    d.band(steel3, box(-w - 1, -h * p.among(0.72, 0.66, 0.78, 0.72), w + 1, -h * p.among(0.62, 0.56, 0.68, 0.62)));
    d.band(steel3, box(-w - 1, -h * 0.26, w + 1, -h * 0.16));
}
void box_of_wood(Drawing& d, int x, int foot, int w, int h, Colour c = earth4, bool falls = false) {
    const int deep = std::max(4, h / 4), top = foot - h;
    d.bar(x, top, w, deep, lighter(c));
    d.bar(x, top, w, 1, lighter(c, 2));
    front(d, x, top + deep, w, h - deep, c);
    d.bar(x + 3, top + deep + 3, w - 6, h - deep - 6, lighter(c, -1));
    for (int y = top + deep + 6; y < foot - 4; y += 4) d.bar(x + 3, y, w - 6, 1, lighter(c, -2));
    // A board across the front. It rises to the right, or falls.
    const double left = falls ? x + w - 4.0 : x + 3.0, right = falls ? x + 3.0 : x + w - 4.0, back = falls ? 1 : -1;
    d.line({left, foot - 4.0}, {right, top + deep + 3.0}, lighter(c));
    d.line({left, foot - 5.0}, {right + back, top + deep + 3.0}, c);
}
void crate(Prop& p) {
    const int w = p.wide - p.among(0, 2, 0, 0), h = p.high - p.among(0, 1, 3, 0);
    box_of_wood(p.d, p.left, 0, w, h, p.among(earth4, earth4, earth3, earth4), p.among(false, true, false, true));
}
void crate_steel(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, deep = std::max(4, h / 4);
    d.bar(x, -h, w, deep, p.tone(4));
    d.bar(x, -h, w, 1, p.tone(5));
    front(d, x, -h + deep, w, h - deep, p.tone(3));
    for (int i = 3; i < w - 3; i += 5) {
        d.bar(x + i, -h + deep + 2, 2, h - deep - 4, p.tone(2));
        d.bar(x + i + 2, -h + deep + 2, 1, h - deep - 4, p.tone(4));
    }
    d.bar(-5, -h + deep + 4, 10, 6, steel5);
    d.bar(-3, -h + deep + 6, 6, 2, night4);
}
void crate_broken(Prop& p) {  // a burst crate with boards beside it
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    box_of_wood(d, x + 2, 0, w / 2 + 2, h - 3);
    d.part(flat(night1), polygon({{x + w * 0.3, -h + 3.0},
                                  {x + w * 0.66, -h + 1.0},
                                  {x + w * 0.66, -4},
                                  {x + w * 0.5, -7},
                                  {x + w * 0.42, -h * 0.5}}));
    for (double turn : {-58.0, 78.0, 20.0})
        d.part(earth4, box(-1.8, -h * 0.66, 1.8, 0)
                           .turned(turn, {0, 0})
                           .moved(x + w * (turn < 0    ? 0.96
                                           : turn > 50 ? 0.5
                                                       : 0.72),
                                  -2));
}
void crate_open(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high - p.among(0, 2, 4, 0);
    box_of_wood(d, x, 0, w, h - 4, p.among(earth4, earth4, earth3, earth4), p.among(false, true, true, false));
    d.bar(x + 2, -h + 4, w - 4, 4, earth1);
    for (int i = 0; i < 5; ++i) {
        const double at = x + 3.5 + i * (w - 7) / 4.0;
        if (p.says("ore")) {
            if (i == p.among(9, 9, 4, 0)) continue;  // it is not quite full
            const int up = (i + p.sprite.sibling) % 2 * 2;
            d.part(up ? skin3 : skin2, star(at, -h + 4 - up, 3.6, 2.8, 6, 25 * p.sprite.sibling));
            d.dot(at - 1, -h + 2 - up, gold5);
        } else
            d.part(flat(i % 2 ? gold4 : gold3), limb({{at - 2, -h + 7.0, 1}, {at + i - 2, -h + 2.0 - i % 2, 0.7}}));
    }
}
void crate_stack(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const int half = w / 2, low = h / 2, aside = p.among(0, 4, -4, 2);
    const bool darker = p.among(false, true, false, true);
    box_of_wood(d, x, 0, half, low, darker ? earth3 : earth4, darker);
    box_of_wood(d, x + half + 1, 0, half - 1, low - 2, darker ? earth4 : earth3);
    d.bar(x + half, -low, 1, low, night1);
    d.bar(x + half / 2 + aside, -low - 1, half + 2, 1, night1);
    box_of_wood(d, x + half / 2 + aside, -low - 1, half + 1, h - low - 1, earth4, p.among(false, false, true, false));
    if (p.sprite.sibling == 3)  // a rope round the top one
        d.bar(x + half / 2 + aside + 4, -h + 1, 2, h - low - 2, earth5);
    if (!p.sprite.frame) {  // an arrow for "This way up"
        d.rows(x + half - 2 + aside, -low - 12, "  s\n  s\n  s\n  s\nsssss\n sss\n  s", {{'s', steel5}});
        return;
    }
    d.rows(x + 5, -9, "s sss\ns   s\ns sss\ns s\ns sss", {{'s', steel5}});
    d.rows(x + half + 8, -9, "sss\n  s\n s\n s\n s", {{'s', steel5}});
    d.rows(x + half / 2 + 5 + aside, -low - 10, "  sss s\n    s s\nrrrrrrrrr\n    s s\n  sss s",
           {{'s', steel5}, {'r', red4}});
}
void crate_viriv(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, deep = std::max(4, h / 4);
    box_of_wood(d, x, 0, w, h);
    d.bar(x + 3, -h + deep + 3, w - 6, h - deep - 6, earth5);  // a face with two ears, painted on the crate: Viriv
    d.rows(-5, -h + deep + 4, "v       v\nvv     vv\n vv   vv\n  ggggg\n  gngng\n  ggggg\n   ggg",
           {{'v', violet3}, {'g', gold4}, {'n', night1}});
}
void parasol(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.bar(-1, -h * 0.6, 2, int(h * 0.6), steel4);
    d.part(
        p.tone(3),
        smooth({{-w, -h * 0.5}, {-w * 0.7, -h * 0.84}, {0, -h}, {w * 0.7, -h * 0.84}, {w, -h * 0.5}, {0, -h * 0.44}}));
    for (double k : {-0.62, 0.0, 0.62})
        d.band(steel5, polygon({{0, -h - 1}, {w * (k - 0.17), -h * 0.4}, {w * (k + 0.17), -h * 0.4}}));
}
void towel(Prop& p) {
    Drawing& d = p.d;
    d.bar(p.left, -p.high, p.wide, p.high, steel5);
    for (int y = 0; y < p.high; y += 6) d.bar(p.left, -p.high + y, p.wide, 3, p.tone(4));
}
void mine_cart(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, polygon({{-w, -h * 0.8}, {w, -h * 0.8}, {w * 0.76, -5}, {-w * 0.76, -5}}));
    d.bar(-w, -h * 0.82, p.wide, 3, steel4);
    const int sibling = p.sprite.sibling;
    for (int i = sibling == 3 ? 1 : 0; i < 4; ++i) {
        const int up = (i + sibling) % 2 * 2;
        d.part(up ? skin3 : skin2, star(-w * 0.6 + i * w * 0.4, -h * 0.84 - up, w * 0.3, w * 0.22, 7, 20 * i));
        d.dot(-w * 0.66 + i * w * 0.4, -h * 0.9 - up, gold5);
    }
    if (sibling == 1) front(d, w * 0.1, -h * 0.6, 8, 6, earth3);  // a hole has been mended
    if (sibling == 2)                                             // a cross in chalk
        for (const int way : {-1, 1})
            d.line({-w * 0.3 - 2 * way, -h * 0.6}, {-w * 0.3 + 2 * way, -h * 0.6 + 4}, steel5);
    for (double x : {-w * 0.5, w * 0.5}) {
        d.part(night4, ellipse(x, -4, 4, 4));
        d.part(flat(steel4), ellipse(x, -4, 1.4, 1.4));
    }
    if (p.says("ticket"))
        d.rows(-2, -h * 0.6, "wwwww\nwrrrw\nwwwww\nwnnww\nwwwww\nwnnnw\nwwwww",
               {{'w', steel5}, {'r', red4}, {'n', steel2}});
}
void cart_hay(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high - 4;  // 4 pixels are left for a hat on top
    d.part(gold3, smooth({{-w + 2, -h * 0.5},
                          {-w * 0.8, -h * 0.8},
                          {-w * 0.2, -h + 1},
                          {w * 0.5, -h * 0.92},
                          {w - 3, -h * 0.6},
                          {w - 2, -h * 0.46}}));
    for (int i = 0; i < 34; ++i) {
        const double t = p.dice.between(-0.84, 0.8), y = p.dice.between(0.5, 0.94 - t * t * 0.34);
        d.bar(t * w, -h * y, 3, 1, i % 3 ? gold5 : gold2);
    }
    d.rows(-11, -p.high + 1, "    ggggg\n   ggggggg\n   ggggggg\n   rrrrrrr\nggggggggggggg\n nnnnnnnnnnn",
           {{'g', blue3}, {'r', red4}, {'n', gold1}});
    front(d, -w, -h * 0.5, p.wide, 4, earth4);
    front(d, -w + 2, -h * 0.5 + 4, p.wide - 4, int(h * 0.5) - 9, earth3);
    boards(d, -w + 2, -h * 0.5 + 5, p.wide - 4, int(h * 0.5) - 11, 7, earth2);
    for (double x : {-w * 0.55, w * 0.55}) {
        d.part(earth4, ellipse(x, -6, 6, 6));
        d.part(flat(earth1), ellipse(x, -6, 4.2, 4.2));
        d.bar(x - 4, -6, 8, 1, earth4);
        d.bar(x, -10, 1, 8, earth4);
        d.part(flat(gold3), ellipse(x + 0.5, -5.5, 1.4, 1.4));
    }
}
void flag(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.bar(p.left, -h, 2, int(h), steel3);
    d.bar(p.left, -h, 1, int(h), steel5);
    const double wave = p.sprite.frame % 2 ? 1.5 : -1;
    d.part(p.tone(3), smooth({{p.left + 2.0, -h + 1},
                              {p.left + p.wide * 0.5, -h + 2 + wave},
                              {p.left + p.wide - 1.0, -h + 1 - wave},
                              {p.left + p.wide - 1.0, -h * 0.62 - wave},
                              {p.left + p.wide * 0.5, -h * 0.6 + wave},
                              {p.left + 2.0, -h * 0.62}}));
}
void banner(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x - 1, -h, w + 2, 2, gold3);
    d.part(flat(p.tone(3)),
           polygon(
               {{x + 1.0, -h + 2.0}, {x + w - 1.0, -h + 2.0}, {x + w - 1.0, -5.0}, {x + w / 2.0, 0}, {x + 1.0, -5.0}}));
    d.bar(x + 1, -h + 2, 1, h - 7, p.tone(4));
    d.bar(x + w - 2, -h + 2, 1, h - 7, p.tone(2));
    d.part(flat(gold4), star(0, -h * 0.55, w * 0.3, w * 0.13, 4));
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family outdoors({
    prop("lamp_blue_shore", lamp_blue_shore, 3),
    prop("lamp_globe_blue", lamp_globe, 3),
    prop("lamp_globe_blue_off", lamp_globe, 3),
    prop("lamp_globe_purple", lamp_globe, 3),
    prop("lamp_globe_purple_off", lamp_globe, 3),
    prop("lamp_member_dereze", lamp_member, 3),
    prop("lamp_member_viriv", lamp_member, 3),
    prop("lamp_member_zorar", lamp_member, 3),
    prop("lamp_mine*", lamp_post, 3, Ramp::earth),
    prop("lamp_oil", lamp_post, 3, Ramp::earth),
    prop("lamp_*", lamp_post, 3),
    prop("pier_lamp", lamp_globe, 3, Ramp::steel),
    prop("lantern_dead", lantern, 3),
    prop("lantern_sock", lantern, 3),
    prop("lantern_string", lantern_string, 0),
    prop("bench_toppled", bench_toppled, 6),
    prop("bench_blue_bags", bench_bags, 6),
    prop("bench_*", bench, 6),
    prop("flowerbed*", flowers, 3),
    prop("rock_*", rock, 8),
    prop("spire*", spire, 10),
    prop("crystal_*", crystal, 8, Ramp::violet),
    prop("crystal_red_wall", crystal_wall, 8),
    prop("fence_*", fence, 4),
    prop("hay_bale", hay, 8),
    prop("scarecrow_suit", scarecrow, 6),
    prop("corn_row", crop, 4),
    prop("statue_blank", statue, 10),
    prop("statue_founder", statue_founder, 10),
    prop("statue_headless", statue_headless, 10),
    prop("guardian_broken", guardian_broken, 10),
    prop("guardian_stone", statue, 10),
    prop("column_*", column, 10),
    prop("pillar_*", column, 10),
    prop("grave_*", grave, 8),
    prop("barrel", barrel, 8),
    prop("crate", crate, 8),
    prop("crate_broken", crate_broken, 8),
    prop("crate_open", crate_open, 8),
    prop("crate_ore", crate_open, 8),
    prop("crate_stack", crate_stack, 8),
    prop("crate_viriv", crate_viriv, 8),
    prop("crate*", crate_steel, 8),
    prop("parasol_*", parasol, 3),
    prop("towel", towel, 0, Ramp::teal),
    prop("mine_cart*", mine_cart, 6),
    prop("cart_hay", cart_hay, 6),
    prop("flag_lander", flag, 3),
    prop("banner_*", banner, 0),
});
}
