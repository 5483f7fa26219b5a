// Drawings on the floor: rings, emblems, marks, cracks, light. Without outline: people walk over them.
#include <array>

#include "props.h"

#include "runtime/maths.h"
#include "stages.h"
#include "strikes.h"

namespace {
constexpr double tau = 2 * pi;
struct Tones {
    Colour stone, joint, light, glow;
};
Tones tones(const Prop& p) {
    if (p.says("purple")) return {violet2, violet1, violet3, violet4};
    if (p.says("green")) return {green3, green2, green4, green5};
    if (p.says("gold")) return {gold3, gold2, gold4, gold5};
    if (p.says("steel") || p.says("station")) return {steel1, night5, steel2, blue4};
    if (p.says("phantom")) return {violet2, violet1, steel2, violet4};
    if (p.says("ruin")) return {teal2, teal1, teal3, blue4};
    if (p.says("star") || p.says("altar")) return {night4, night2, night5, violet4};
    if (p.says("energ")) return {green3, green2, green4, steel5};
    return {earth4, earth3, skin2, skin4};
}
// A ring; `outer` and `inner`: 1 is the size of the whole ellipse.
void band(Prop& p, double outer, double inner, Colour c) {
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    p.d.part(edgeless(c), ellipse(0, -ry, rx * outer, ry * outer) - ellipse(0, -ry, rx * inner, ry * inner));
}
void ring(Prop& p) {
    const Tones t = tones(p);
    const double rx = p.wide / 2.0, ry = p.high / 2.0, thick = std::max(0.06, 7.0 / p.wide * 2);
    band(p, 1, 1 - thick, t.stone);
    // Every second stone of the ring is a little lighter.
    const int stones = p.wide / 4;
    for (int i = 0; i < stones; i += 2) {
        std::vector<Point> piece;
        for (int k = 0; k <= 4; ++k) {
            const double a = tau * (i + k / 4.0) / stones;
            piece.push_back({rx * maths::cos(a), -ry + ry * maths::sin(a)});
        }
        for (int k = 4; k >= 0; --k) {
            const double a = tau * (i + k / 4.0) / stones;
            piece.push_back({rx * (1 - thick) * maths::cos(a), -ry + ry * (1 - thick) * maths::sin(a)});
        }
        p.d.part(edgeless(t.light), polygon(piece));
    }
    band(p, 1, 1 - 1.6 / rx, t.joint);
    band(p, 1 - thick + 1.4 / rx, 1 - thick, t.joint);
    if (p.says("star")) {
        for (int i = 0; i < 6; ++i) {
            const double a = tau * i / 6 - tau / 4, b = a + tau * 2 / 6, k = 1 - thick - 0.02;
            p.d.line({rx * k * maths::cos(a), -ry + ry * k * maths::sin(a)},
                     {rx * k * maths::cos(b), -ry + ry * k * maths::sin(b)}, violet3);
        }
        band(p, 0.34, 0.34 - 2.0 / rx, violet3);
    } else if (p.says("steel") || p.says("ruin") || p.says("phantom")) {
        band(p, 0.7, 0.7 - 1.6 / rx, t.glow);
    }
}
void floor_emblem_energ(Prop& p) {
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    p.d.part(edgeless(green2), ellipse(0, -ry, rx, ry));
    band(p, 0.96, 0.9, green4);
    band(p, 0.86, 0.84, green3);
    p.d.part(edgeless(steel5), polygon({{rx * 0.14, -ry * 1.66},
                                        {-rx * 0.3, -ry * 0.92},
                                        {-rx * 0.02, -ry * 0.92},
                                        {-rx * 0.14, -ry * 0.34},
                                        {rx * 0.3, -ry * 1.08},
                                        {rx * 0.02, -ry * 1.08}}));
}
void floor_emblem_station(Prop& p) {
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    p.d.part(edgeless(night4), ellipse(0, -ry, rx, ry));
    band(p, 0.97, 0.91, steel3);
    band(p, 0.91, 0.89, night4);
    p.d.part(edgeless(night5), ellipse(0, -ry, rx * 0.89, ry * 0.89));
    band(p, 0.87, 0.87 - 1.2 / rx, blue3);
    for (double turn : {0.0, 60.0, 120.0}) {
        std::vector<Point> path;
        for (int i = 0; i < 60; ++i) {
            const double a = tau * i / 60, c = maths::cos(turn * tau / 360), s = maths::sin(turn * tau / 360);
            const double x = 0.86 * maths::cos(a), y = 0.3 * maths::sin(a);
            path.push_back({rx * (x * c - y * s), -ry + ry * (x * s + y * c)});
        }
        for (int i = 0; i < 60; ++i) p.d.line(path[std::size_t(i)], path[std::size_t((i + 1) % 60)], blue3);
    }
    p.d.part(edgeless(blue3), ellipse(0, -ry, rx * 0.2, ry * 0.2));
    p.d.part(edgeless(blue5), ellipse(-2, -ry - 2, rx * 0.1, ry * 0.1));
}
void dive_rings(Prop& p) {
    if (p.says("asleep")) {  // switched off: the rings have no colour
        for (int i = 0; i < 4; ++i) band(p, 1 - 0.25 * i, 1 - 0.25 * i - 0.14, i % 2 ? steel1 : steel2);
        return;
    }
    const Ramp r = p.says("dive") ? Ramp::blue : p.says("jump") ? Ramp::teal : Ramp::gold;
    for (int i = 0; i < 4; ++i) band(p, 1 - 0.25 * i, 1 - 0.25 * i - 0.14, of(r, 2 + (i + p.sprite.frame) % 4));
}
void round_light(Prop& p) { glow(p.d, {0, -p.high / 2.0}, gold5, p.wide, p.high); }
void plate(Prop& p) {
    const bool gold = p.says("gold"), seal = p.says("seal");
    const Colour c = gold ? gold3 : seal ? violet2 : steel2;
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    const auto round = [&](double size) { return ellipse(0, -ry, rx * size, ry * size); };
    const Shape ring = round(0.8) - round(0.75), sun = star(0, -ry, rx * 0.44, rx * 0.16, 8).scaled(1, 0.55, {0, -ry});
    p.d.part(edgeless(lighter(c, -1)), round(1));
    p.d.part(edgeless(c), round(0.95));
    p.d.part(edgeless(lighter(c)), ring);
    p.d.part(edgeless(lighter(c)), sun);
    if (p.sprite.frame) {  // frame after frame the gold turns to steel, from the rim inwards
        const Shape gold_left = round(1 - 0.25 * p.sprite.frame);
        p.d.part(inside(flat(steel1)), round(1) - gold_left);
        p.d.part(inside(flat(steel2)), round(0.95) - gold_left);
        p.d.part(inside(flat(steel1)), ring - gold_left);
        p.d.part(inside(flat(steel1)), sun - gold_left);
    }
    if (seal) {
        p.d.line({-rx * 0.8, -ry}, {-rx * 0.1, -ry * 1.1}, night1);
        p.d.line({-rx * 0.1, -ry * 1.1}, {rx * 0.5, -ry * 1.9}, night1);
        p.d.line({-rx * 0.1, -ry * 1.1}, {rx * 0.2, -3}, night1);
    }
}
void cracks(Prop& p) {
    const bool fissure = p.says("fissure"), seam = p.says("seam");
    const Colour dark = seam ? violet2 : fissure ? red2 : veil(night1);
    const Colour hot = seam ? violet4 : red4;
    const int lines = seam || fissure ? 1 : 3;
    for (int n = 0; n < lines; ++n) {
        double x = p.left + 1, y = -p.high * (lines == 1 ? 0.5 : 0.2 + 0.7 * n / lines);
        while (x < -p.left - 4) {
            const double nx = std::min(-p.left - 2.0, x + 4 + p.dice.pick(7)),
                         ny = std::clamp(y + p.dice.pick(9) - 4.0, -p.high + 3.0, -3.0);
            const bool wide = fissure && x > p.left + 8 && nx < -p.left - 8;
            if (wide) {
                p.d.line({x, y - 1}, {nx, ny - 1}, dark);
                p.d.line({x, y + 1}, {nx, ny + 1}, dark);
            }
            p.d.line({x, y}, {nx, ny}, fissure || seam ? hot : dark);
            if (!fissure && !seam && p.dice.pick(3) == 0)
                p.d.line({nx, ny}, {nx + 3, ny + (p.dice.pick(2) ? 5 : -5)}, dark);
            x = nx;
            y = ny;
        }
    }
}
void floor_claw_marks(Prop& p) {  // four scratches, deepest in the middle
    for (int i = 0; i < 4; ++i) {
        const double x = p.left + 8 + i * (p.wide - 22) / 3.0, y = -p.high + 3 + i % 2 * 2;
        const std::vector<Point> cut{
            {x + 12, y}, {x + 7, y + p.high * 0.4}, {x - 4, y + p.high * 0.8}, {x + 2, y + p.high * 0.4}};
        p.d.part(edgeless(glass(night1)), polygon(cut));
        p.d.part(edgeless(veil(steel5)), polygon(cut).moved(2, 0) - polygon(cut));
    }
}
void chasm(Prop& p) {  // a hole in the floor
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    std::vector<Point> edge, inner;
    constexpr int n = 14;
    for (int i = 0; i < n; ++i) {
        const double a = tau * i / n, r = p.dice.between(0.8, 1.0);
        edge.push_back({rx * r * maths::cos(a), -ry + ry * r * maths::sin(a)});
        inner.push_back({rx * (r - 0.1) * maths::cos(a), -ry + 3 + ry * (r - 0.14) * maths::sin(a)});
    }
    p.d.part(edgeless(earth1), polygon(edge));
    p.d.part(edgeless(night1), polygon(inner));
    if (p.says("shaft"))
        p.d.part(edgeless(veil(gold5)),
                 polygon({{-rx * 0.3, -ry - 3}, {rx * 0.2, -ry - 3}, {rx * 0.5, -2}, {-rx * 0.5, -2}}));
}
void fissure(Prop& p) {  // a fissure under a black crust: fire shows only in its cracks
    const double rx = p.wide / 2.0 - 3, y = -p.high + 9.0;
    p.d.part(edgeless(earth1), ellipse(0, y, rx, 9));
    p.d.part(edgeless(night1), ellipse(0, y + 1, rx - 3, 7));
    p.d.part(edgeless(night3), ellipse(0, y, rx - 5, 6));
    for (const int half : {-1, 1})
        for (const auto& [x, up, to_x, to_up] : {std::array{0, 0, 11, 2},
                                                 {11, 2, 19, -1},
                                                 {19, -1, 27, 1},
                                                 {11, 2, 15, 6},
                                                 {0, 0, 4, -6},
                                                 {19, -1, 17, -5}})
            p.d.line({double(half * x), y - half * up}, {double(half * to_x), y - half * to_up}, x ? red3 : gold3);
    for (int i = -5; i <= 5; ++i) {
        const double x = i * rx / 5, size = 3.4 + p.dice.between(0, 1.6);
        p.d.part(i % 3 ? earth3 : skin2, ellipse(x, y + 3 + 9 * std::sqrt(1 - i * i / 26.0), size * 1.3, size));
    }
}
void loose_bricks(Prop& p) {  // bricks in front of a hole in a wall
    for (int i = 0; i < 9; ++i) {
        const int side = i % 2 ? 1 : -1, x = side * (p.wide / 2 - 5 - p.dice.pick(9)), y = -4 - p.dice.pick(p.high - 5);
        p.d.bar(x - 4, y, 8, 4, earth1);
        p.d.bar(x - 3, y, 6, 3, skin1);
        p.d.bar(x - 3, y, 6, 1, skin2);
    }
}
void stripes(Prop& p) {
    p.d.bar(p.left, -p.high, p.wide, p.high, night2);
    for (int y = 1; y < p.high - 1; ++y)
        for (int x = 0; x < p.wide; ++x)
            if ((x + y) / 5 % 2) p.d.bar(p.left + x, -p.high + y, 1, 1, y == 1 ? gold5 : gold3);
}
void ship_shape(Prop& p) {
    const double h = p.high;
    const auto half = [&](double w) {
        constexpr double brush = 1.1;
        return limb({{0, -h, brush},
                     {w * 0.3, -h * 0.7, brush},
                     {w * 0.36, -h * 0.4, brush},
                     {w, -h * 0.16, brush},
                     {w * 0.9, -2, brush},
                     {w * 0.3, -h * 0.12, brush},
                     {0, -h * 0.12, brush}});
    };
    p.d.part(edgeless(glass(steel5)), half(p.wide / 2.0) + half(-p.wide / 2.0));
}
void flowers(Prop& p) {
    constexpr Colour petals[] = {red4, steel5, gold4, violet4};
    for (int i = 0; i < p.wide * p.high / 26; ++i) {
        const double across = p.dice.between(-1, 1), down = p.dice.between(-1, 1);
        if (across * across + down * down > 1) continue;
        const double x = across * (p.wide / 2.0 - 3), y = -p.high / 2.0 + down * (p.high / 2.0 - 3);
        const Colour c = petals[(i / 5 + p.dice.pick(2)) % 4];
        p.d.bar(x - 1, y + 2, 3, 1, green2);
        p.d.bar(x - 1, y, 3, 1, c);
        p.d.bar(x, y - 1, 1, 3, c);
        p.d.dot(x, y, c == gold4 ? red3 : gold5);
    }
}
void floor_leaves(Prop& p) {
    for (int i = 0; i < p.wide * p.high / 30; ++i) {
        const int x = p.left + p.dice.pick(p.wide - 3), y = -p.high + p.dice.pick(p.high - 2);
        p.d.bar(x, y, 3, 1, i % 3 ? red4 : gold3);
        p.d.bar(x + 1, y + 1, 2, 1, i % 3 ? red3 : gold2);
    }
}
void dust(Prop& p) {
    for (int i = 0; i < p.wide * p.high / 22; ++i) {
        const int x = p.left + p.dice.pick(p.wide - 3), y = -p.high + p.dice.pick(p.high - 2);
        p.d.bar(x, y, 1 + i % 2, 1, i % 4 ? veil(steel5) : veil(night1));
    }
}
void floor_foam(Prop& p) {
    for (int x = 0; x < p.wide; ++x) {
        const int y = int(2 * maths::sin(x * 0.35) + maths::sin(x * 0.13 + 1) * 3);
        p.d.bar(p.left + x, -p.high / 2 + y, 1, 2, steel5);
        p.d.bar(p.left + x, -p.high / 2 + y + 2, 1, 3, glass(blue5));
    }
}
void dust_ring(Prop& p) {
    for (int i = 0; i < 70; ++i) {
        const double a = tau * i / 70, r = p.dice.between(0.82, 1);
        p.d.bar(p.wide / 2.0 * r * maths::cos(a), -p.high / 2.0 + p.high / 2.0 * r * maths::sin(a), 1 + i % 2, 1,
                i % 3 ? violet5 : steel5);
    }
}
void puddle(Prop& p) {
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    p.d.part(edgeless(thin(teal4, 0.25)), smooth({{-rx, -ry},
                                                  {-rx * 0.6, -ry * 1.7},
                                                  {rx * 0.2, -ry * 1.94},
                                                  {rx * 0.9, -ry * 1.4},
                                                  {rx, -ry * 0.7},
                                                  {rx * 0.3, -1},
                                                  {-rx * 0.6, -2}}));
    p.d.bar(-rx * 0.5, -ry * 1.4, int(rx * 0.5), 1, blue5);
    p.d.bar(-rx * 0.2, -ry * 1.1, int(rx * 0.3), 1, steel5);
    p.d.bar(rx * 0.3, -ry * 0.7, int(rx * 0.3), 1, blue4);
}
void sprouts(Prop& p) {  // a row of young plants
    for (int x = p.left + 3; x < -p.left - 4; x += 9) {
        const int lean = p.dice.pick(3) - 1;
        p.d.bar(x - 1, -3, 5, 2, earth3);
        p.d.bar(x + 1, -7, 1, 5, green2);
        p.d.bar(x - 1 + lean, -8, 2, 2, green5);
        p.d.bar(x + 2 + lean, -9, 2, 2, green4);
        p.d.bar(x + 1, -10, 1, 2, green5);
    }
}
void reflection(Prop& p) {  // the reflection of a mountain: its snowy top points down
    const double rx = p.wide / 2.0, h = p.high;
    p.d.part(edgeless(steel4), ellipse(0, -h / 2, rx, h / 2));
    p.d.part(edgeless(violet1), ellipse(0, -h / 2, rx - 1, h / 2 - 1));
    p.d.part(inside(flat(steel2)),
             polygon({{-rx * 0.66, -h * 0.85}, {rx * 0.1, -h * 0.95}, {0, -h * 0.1}, {-rx * 0.26, -h * 0.5}}));
    p.d.part(inside(flat(steel1)),
             polygon({{0, -h * 0.95}, {rx * 0.66, -h * 0.85}, {rx * 0.3, -h * 0.55}, {0, -h * 0.1}}));
    p.d.part(inside(flat(steel5)), polygon({{-rx * 0.13, -h * 0.3},
                                            {-rx * 0.05, -h * 0.38},
                                            {0, -h * 0.3},
                                            {rx * 0.06, -h * 0.4},
                                            {rx * 0.13, -h * 0.3},
                                            {0, -h * 0.1}}));
    for (double y : {0.7, 0.4}) {
        p.d.bar(-rx * 0.8, -h * y, int(rx * 0.22), 1, violet4);
        p.d.bar(rx * 0.5, -h * y + 2, int(rx * 0.26), 1, violet4);
    }
}
void floor_footprints(Prop& p) {
    for (int i = 0; i < 14; ++i) {
        const double a = tau * i / 14, r = i % 2 ? 0.9 : 0.76;
        p.d.bar(p.wide / 2.0 * r * maths::cos(a), -p.high / 2.0 + p.high / 2.0 * r * maths::sin(a), 3, 2, veil(night1));
        p.d.bar(p.wide / 2.0 * r * maths::cos(a) + 1, -p.high / 2.0 + p.high / 2.0 * r * maths::sin(a) - 2, 2, 1,
                veil(night1));
    }
}
void drag(Prop& p) {
    for (int i = 0; i < 3; ++i)
        for (int x = 0; x < p.wide; ++x)
            if (p.dice.pick(7))
                p.d.bar(p.left + x, -4 - i * 6 - int(2 * maths::sin(x * 0.06 + i)), 1, 1 + i % 2, veil(night1));
}
void cables(Prop& p) {
    constexpr Colour colours[] = {night3, red2, blue2};
    for (int i = 0; i < 3; ++i)
        for (int x = 0; x < p.wide; ++x) {
            const int y = int(-p.high / 2.0 + (p.high * 0.34) * maths::sin(x * (0.08 + 0.03 * i) + i * 2));
            if (p.says("chain")) {
                if (i == 0) p.d.bar(p.left + x, y, 1, 2, x % 4 < 2 ? steel4 : steel1);
            } else {
                p.d.bar(p.left + x, y, 1, 2, colours[i]);
                p.d.bar(p.left + x, y, 1, 1, lighter(colours[i]));
            }
        }
}
void mended(Prop& p) {  // four new metal sheets in an old floor
    const int w = p.wide / 2, h = p.high / 2;
    for (const Point at : {Point{0, 0}, Point{1, 0}, Point{0, 1}, Point{1, 1}}) {
        const int x = p.left + int(at.x) * w, y = -p.high + int(at.y) * h;
        p.d.bar(x, y, w, h, night5);
        p.d.bar(x + 1, y + 1, w - 2, h - 2, at.x == at.y ? steel2 : sunny(steel1));
        for (const int dx : {3, w - 4})
            for (const int dy : {3, h - 4}) p.d.dot(x + dx, y + dy, night5);
    }
}
void number(Prop& p) { p.d.rows(-5, -12, "  nn\n nnn\n  nn\n  nn\n  nn\n  nn\n nnnn", {{'n', teal5}}); }
void ace(Prop& p) {
    p.d.rows(-4, -10,
             "wwwwwwww\nwrwwwwww\nwwwwwwww\nwwrwwrww\nwrrrrrrw\nwrrrrrrw\nwwrrrrww\nwwwrrwww\nwwwwwwrw\nwwwwwwww",
             {{'w', steel5}, {'r', red3}});
}
void glass(Prop& p) {  // a broken window
    Drawing& d = p.d;
    d.part(blue4, polygon({{-12, -5}, {-6, -9}, {-5, -4}}));
    d.part(blue5, polygon({{-2, -9}, {4, -11}, {3, -7}}));
    d.part(blue4, polygon({{6, -5}, {12, -8}, {10, -2}}));
    d.part(blue5, polygon({{-3, -1}, {1, -4}, {3, -1}}));
}
void hour(Prop& p) {  // a Roman number of a clock's face: by frame 12, 3, 6, 9
    constexpr std::string_view hours[] = {"XII", "III", "VI", "IX"};
    int x = -6;
    for (const char letter : hours[p.sprite.frame % 4]) {
        p.d.rows(x, -11,
                 letter == 'I'   ? "nn\nnn\nnn\nnn\nnn\nnn"
                 : letter == 'X' ? "n    n\n n  n\n  nn\n  nn\n n  n\nn    n"
                                 : "n    n\nn    n\n n  n\n n  n\n  nn\n  nn",
                 {{'n', gold3}});
        x += letter == 'I' ? 3 : 7;
    }
}
void clock_floor(Prop& p) {
    band(p, 1, 0.95, gold3);
    band(p, 0.94, 0.92, gold2);
    band(p, 0.74, 0.73, gold2);
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    for (int i = 0; i < 12; ++i) {
        if (i == 4 || i == 7) continue;
        const double a = tau * i / 12, c = maths::cos(a), s = maths::sin(a);
        p.d.part(edgeless(gold4), polygon({{rx * 0.9 * c - 2, -ry + ry * 0.9 * s - 2},
                                           {rx * 0.9 * c + 2, -ry + ry * 0.9 * s - 2},
                                           {rx * 0.78 * c + 2, -ry + ry * 0.78 * s + 2},
                                           {rx * 0.78 * c - 2, -ry + ry * 0.78 * s + 2}}));
    }
    for (int i = 0; i < 3; ++i)
        p.d.line({rx * (0.2 + 0.2 * i), -ry * 0.4}, {rx * (0.5 + 0.14 * i), -ry * (0.1 + 0.3 * i)}, veil(night1));
}
void grid(Prop& p) {
    p.d.bar(p.left - 2, -p.high - 2, p.wide + 4, p.high + 4, steel2);
    p.d.bar(p.left - 1, -p.high - 1, p.wide + 2, p.high + 2, night4);
    p.d.bar(p.left, -p.high, p.wide, p.high, night2);
    for (int y = 0, i = 0; y < p.high; y += 16)
        for (int x = 0; x < p.wide; x += 16, ++i)  // light goes round its middle
            if (const double out = std::hypot((x + 8.0) * 2 / p.wide - 1, (y + 8.0) * 2 / p.high - 1); out < 1.1)
                p.d.bar(p.left + x + 2, -p.high + y + 2, 13, 13, dim(teal2, out < 0.5 ? 0.7 : i % 3 ? 0.42 : 0.24));
    for (int x = 0; x <= p.wide; x += 16) p.d.bar(p.left + std::min(x, p.wide - 1), -p.high, 1, p.high, teal2);
    for (int y = 0; y <= p.high; y += 16) p.d.bar(p.left, -p.high + std::min(y, p.high - 1), p.wide, 1, teal2);
    for (int x = 16; x < p.wide; x += 16)
        for (int y = 16; y < p.high; y += 16) p.d.dot(p.left + x, -p.high + y, teal4);
}
// A strip in front of an exit, which the game stretches to its width. Three frames: light comes in, a beam bars the
// exit, and the posts at both ends of the beam.
Picture sill(const Sprite& s) {
    enum { lit, beam, post };
    Picture p(s.width, s.height);
    if (s.frame == lit) {
        p.rect(0, 4, 12, 4, veil(steel5));
        p.rect(0, 8, 12, 3, glass(steel5));
        p.rect(0, 11, 12, 1, steel5);
    } else if (s.frame == beam) {
        p.rect(0, 5, 12, 3, red4);
        p.rect(0, 6, 12, 1, red5);
    } else if (s.frame == post) {
        p.rect(4, 2, 4, 9, steel3);
        p.rect(4, 2, 1, 9, steel5);
        p.rect(4, 3, 4, 2, red4);
        outline(p);
    }
    return p;
}
// The arrow on the strip in front of an exit: it moves a little towards the exit and back.
Picture way(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int nod[] = {0, 1, 2, 1};
    p.rows(3, 2 + nod[s.frame], "w   w\nww ww\n www\n  w", {{'w', gold5}});
    outline(p, night1);
    return p;
}
// Shows to which room a door leads: a mat in front of the door, or a plate that points the way to it.
void door_sign(Prop& p) {
    static constexpr struct {
        const char* room;
        std::string_view rows;
        Colour ground, sign;
    } doors[] = {
        {"office", "     #\n    ###\n###########\n #########\n  #######\n  #######\n ###   ###\n ##     ##", red2,
         gold4},
        {"infirmary", "    ###\n    ###\n #########\n #########\n #########\n    ###\n    ###", steel5, green3},
        {"garden", "      ####\n   ######\n ##### ##\n #### ###\n ### ###\n ## ###\n # ##\n#", green2, green5},
        {"archive", " #### ####\n#    #    #\n# ## # ## #\n#    #    #\n# ## # ## #\n#    #    #\n #### ####", earth2,
         gold4},
        {"barracks", "    ###\n  ###\n ###\n ###\n ###     #\n  #######\n    ###", violet2, gold5},
        {"squad", "##       ##\n###     ###\n ###   ###\n  ### ###\n   #####\n    ###\n     #", violet3, steel5},
        {"home", "  ###  ###\n #########\n #########\n  #######\n   #####\n    ###\n     #", teal2, red4},
        {"control", "#         #\n# #     # #\n# # ### # #\n# # ### # #\n# #  #  # #\n#    #    #\n   #####", blue2,
         teal5}};
    for (const auto& door : doors) {
        if (!p.says(door.room)) continue;
        const int lines = 1 + int(std::ranges::count(door.rows, '\n'));
        p.d.bar(p.left, -p.high, p.wide, p.high, door.sign);
        p.d.bar(p.left + 1, 1 - p.high, p.wide - 2, p.high - 2, door.ground);
        p.d.rows(-5, -(p.high + lines + 1) / 2, door.rows, {{'#', door.sign}});
    }
}
void mat(Prop& p) {
    p.d.bar(p.left, -p.high, p.wide, p.high, blue2);
    p.d.bar(p.left + 1, -p.high + 1, p.wide - 2, p.high - 2, blue3);
    p.d.bar(p.left + p.wide / 2, -p.high + 1, 1, p.high - 2, blue2);
    p.d.bar(p.left + 3, -p.high + 3, p.wide - 6, 1, blue4);
    p.d.bar(p.left + 3, -4, p.wide - 6, 1, blue4);
}
void shadows(Prop& p) {
    const double rx = p.wide / 2.0, ry = p.high / 2.0;
    for (int i = 0; i < 7; ++i) {
        const double a = tau * i / 7 + 0.4, c = maths::cos(a), s = maths::sin(a);
        const double x = rx * 0.9 * c, y = -ry + ry * 0.9 * s;
        p.d.part(edgeless(veil(night1)),
                 limb({{x, y, 5}, {rx * 0.5 * c, -ry + ry * 0.5 * s, 4}, {rx * 0.2 * c, -ry + ry * 0.2 * s, 1.4}}));
    }
}
void names(Prop& p) {
    for (int y = -p.high + 2; y < -6; y += 7) {
        const int w = 16 + p.dice.pick(p.wide / 2 - 20);
        for (int side : {0, 1})
            for (int x = 0; x < w; x += 2 + p.dice.pick(2))
                p.d.bar(side ? x + 3 : x - p.wide / 2 + 2, y + p.dice.pick(2), 1, 3, y > -16 ? gold5 : gold3);
    }
}
void keystones(Prop& p) {  // two slabs, each with a hollow for a keystone
    const double high = p.high;
    for (int side : {-1, 1}) {
        const double x = side * 10;
        p.d.part(steel2, box(x - 9, -high + 1, x + 9, -1));
        p.d.part(flat(night4), polygon({{x - 6, -high + 4}, {x + 6, -high + 4}, {x + 3, -3}, {x - 3, -3}}));
        p.d.part(flat(side < 0 ? blue4 : red4), ellipse(x, -high / 2, 1.6, 1.6));
    }
}
void arc(Prop& p) {
    p.d.part(edgeless(veil(night1)), ellipse(0, 0, p.wide / 2.0, p.high - 1.0) -
                                         ellipse(0, 0, p.wide / 2.0 - 4, p.high - 5.0) - box(-99, 0, 99, 99));
}
void roots(Prop& p) {  // roots that come from under the wall in the upper left; their glow shows between the boards
    const std::vector<Joint> all[] = {
        {{16, 6, 4},
         {26, 14, 3.4},
         {40, 19, 2.8},
         {54, 18, 2.4},
         {68, 22, 2},
         {82, 30, 1.7},
         {98, 31, 1.4},
         {112, 26, 1},
         {126, 29, 0.7},
         {136, 36, 0.5}},
        {{26, 14, 3}, {30, 26, 2.6}, {40, 35, 2.1}, {54, 38, 1.7}, {64, 46, 1.3}, {78, 49, 0.9}, {88, 56, 0.5}},
        {{16, 6, 3}, {12, 18, 2.4}, {15, 30, 1.9}, {11, 42, 1.4}, {15, 52, 0.9}, {24, 58, 0.5}},
        {{54, 18, 2}, {66, 11, 1.5}, {80, 12, 1.1}, {92, 7, 0.7}, {102, 9, 0.5}},
        {{40, 35, 1.6}, {38, 46, 1.1}, {46, 55, 0.6}}};
    for (const double more : {1.8, 0.0}) {
        Shape glow;
        for (std::vector<Joint> one : all) {
            for (Joint& j : one) j = {j.x + p.left, j.y - p.high, j.radius + more};
            glow = glow + limb(one);
        }
        p.d.part(edgeless(more > 0 ? veil(violet4) : glass(violet4)), glow);
    }
}
void shaft_of_light(Prop& p) {  // brightest in the middle and at the top
    const double w = p.wide / 2.0, h = p.high;
    const bool column = p.says("column");
    for (int y = 0; y < h; ++y) {
        const double down = y / h, half = column ? w : w * (0.4 + 0.6 * down);
        const double ends = std::min({1.0, down * 12, (1 - down) * 2.5});
        for (int x = int(-half); x <= half; ++x) {
            const double light = (1 - std::fabs(x) / half) * ends;
            p.d.dot(x, y - h, thin(teal5, light / 3));
        }
    }
    for (int i = 0; i < h / 9; ++i) {
        const auto across = p.dice.between(-w * 0.5, w * 0.5);
        const auto down = p.dice.between(4, h - 4);
        p.d.dot(across, -down, steel5);
    }
}

// `mark`: a drawing on the floor, without outline and shadow. A number: the height in px of the part that throws a
// shadow; 0: an outline, but no shadow.
const Family floors({
    {"prop_floor_sill", sill},
    {"prop_floor_way", way},
    raised(prop("floor_ring_*", ring, mark)),
    prop("floor_ring_star", ring, mark),  // this one and the next lie on raised floors
    prop("floor_ring_gold", ring, mark),
    prop("floor_emblem_energ", floor_emblem_energ, mark),
    raised(prop("floor_emblem_station", floor_emblem_station, mark)),
    prop("floor_dive_ring*", dive_rings, mark),
    prop("floor_target", dive_rings, mark),
    prop("floor_pad_*", dive_rings, mark),
    prop("floor_light_*", round_light, mark),
    raised(prop("floor_plate_*", plate, mark)),
    raised(prop("floor_seal_disc", plate, mark)),
    prop("floor_cracks*", cracks, mark),
    prop("floor_fissure", cracks, mark),
    prop("floor_seam", cracks, mark),
    prop("floor_claw_marks", floor_claw_marks, mark),
    prop("fissure_big", fissure, mark),
    prop("floor_loose_bricks", loose_bricks, mark),
    prop("pit_hole", chasm, mark),
    prop("floor_shaft_hole", chasm, mark),
    prop("floor_stripes", stripes, mark),
    prop("floor_outline_ship", ship_shape, mark),
    prop("floor_flowers*", flowers, mark),
    prop("floor_sprouts", sprouts, mark),
    prop("floor_leaves", floor_leaves, mark),
    prop("floor_dust", dust, mark),
    prop("floor_foam", floor_foam, mark),
    prop("floor_dust_ring", dust_ring, mark),
    prop("floor_puddle", puddle, mark),
    prop("floor_reflection", reflection, mark),
    prop("floor_footprints", floor_footprints, mark),
    prop("floor_drag_marks", drag, mark),
    prop("floor_cables", cables, mark),
    prop("floor_chain", cables, mark),
    prop("floor_mended_plates", mended, mark),
    prop("floor_number_*", number, mark),
    prop("floor_clock_number", hour, mark),
    prop("floor_ace", ace, 0),
    prop("floor_glass", glass, 0),
    prop("floor_clock", clock_floor, mark),
    prop("floor_hologrid", grid, mark),
    prop("floor_mat", mat, mark),
    prop("floor_door_*", door_sign, mark),
    prop("wall_door_*", door_sign, 0),
    prop("floor_shadows_seven", shadows, mark),
    prop("floor_names", names, mark),
    prop("floor_keystones", keystones, mark),
    prop("floor_worn_arc", arc, mark),
    prop("floor_roots_glow", roots, mark),
    prop("over_light_*", shaft_of_light, mark),
});
}
