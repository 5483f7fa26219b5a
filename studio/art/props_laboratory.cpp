// Things in laboratories and offices.
#include "props.h"

namespace {
void tank_open(Prop& p) {  // an empty, clean tank with its lid pushed aside
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.part(steel2,
           polygon({{x + 5.0, -h + 5.0}, {x + w - 1.0, -h * 1.0}, {x + w * 1.0, -h + 4.0}, {x + 6.0, -h + 9.0}}));
    front(d, x, -h + 10, w, 3, steel3);
    d.bar(x + 2, -h + 13, w - 4, h - 19, night3);
    d.bar(x + 3, -h + 13, 2, h - 20, steel3);
    d.bar(x + w - 4, -h + 13, 1, h - 20, night5);
    d.line({x + 8.0, -h * 0.34}, {x + 17.0, -h * 0.6}, night5);
    d.line({x + 11.0, -h * 0.34}, {x + 20.0, -h * 0.6}, night5);
    front(d, x, -6, w, 6, steel2);
    tank_number(d);
}
void blanket(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x, -h, w, h - 2, red3);
    d.bar(x, -h, w, 2, red4);
    for (int y = 6; y < h - 4; y += 7) {
        d.bar(x, -h + y, w, 2, gold4);
        d.bar(x, -h + y + 2, w, 1, red2);
    }
    for (int i = 7; i < w; i += 8) d.bar(x + i, -h + 2, 1, h - 4, red2);
    for (int i = 0; i < w; i += 3) d.bar(x + i, -2, 2, 2, gold4);
}
void coat_stand(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.part(earth3, limb({{0, -h + 2, 1.3}, {0, -3, 1.3}}));
    d.pair(earth2, limb({{0, -3, 1.2}, {6, -1, 1.2}}));
    d.part(gold3, ellipse(0, -h + 2, 2, 2));
    d.part(steel5, polygon({{-3, -h + 5}, {3, -h + 5}, {8, -h + 9}, {9, -9}, {-9, -9}, {-8, -h + 9}}));
    d.pair(steel5, limb({{7, -h + 10, 1.6}, {9, -h * 0.5, 1.6}}));
    d.bar(0, -h + 8, 1, int(h) - 17, steel3);
    d.bar(-6, -18, 4, 4, steel4);
    d.bar(3, -19, 5, 6, earth2);
    d.bar(4, -18, 3, 4, night2);
}
void goggles(Prop& p) {  // goggles on a small table
    Drawing& d = p.d;
    const int x = p.left, w = p.wide;
    front(d, x, -10, w, 4, steel4);
    for (int side : {x + 2, x + w - 5}) front(d, side, -6, 3, 6, steel2);
    d.part(earth2, limb({{-9, -12, 1}, {0, -17, 1}, {9, -12, 1}}));
    d.pair(gold3, ellipse(4.5, -14, 4.4, 4.4));
    d.pair(flat(teal3), ellipse(4.5, -14, 2.6, 2.6));
    d.dot(-6, -15, teal5);
    d.dot(4, -15, teal5);
}
void printer(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x + 1, -9, w - 2, 9, earth3);
    d.bar(x + 4, -6, w - 8, 6, earth1);
    d.bar(x + 7, -h, w - 14, 8, steel5);
    front(d, x, -h + 6, w, h - 15, steel4);
    d.bar(x + 3, -h + 9, w - 6, 2, night2);
    d.bar(x + 6, -h + 10, w - 12, 13, steel5);
    for (int y = 12; y < 22; y += 3) d.bar(x + 8, -h + y, w - 16 - y % 2 * 3, 1, steel2);
    d.dot(x + w - 4, -h + 13, green4);
}
void test_tubes(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    constexpr Colour filled[] = {red4, gold4, green4, teal4, blue4, violet4};
    front(d, x, -12, w, 5, steel4);
    for (int side : {x + 2, x + w - 5}) front(d, side, -7, 3, 7, steel2);
    front(d, x + 1, -h + 6, w - 2, 3, earth3);
    front(d, x + 1, -15, w - 2, 3, earth3);
    for (int i = 0; i < 6; ++i) {
        const int at = x + 3 + i * (w - 6) / 6;
        d.bar(at, -h, 3, h - 14, steel5);
        d.bar(at, -h + 4 + i % 3, 3, h - 19 - i % 3, filled[i]);
        d.bar(at, -h + 4 + i % 3, 1, h - 19 - i % 3, lighter(filled[i]));
    }
}
void sock_in_glass(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const double top = -h;
    front(d, x, -8, w, 8, earth3);
    d.bar(x + 6, -5, w - 12, 2, gold4);
    d.bar(x + 2, -h, w - 4, h - 8, teal2);
    d.bar(x + 2, -h, w - 4, 1, steel5);
    d.bar(x + 2, -h, 1, h - 8, steel4);
    d.bar(x + w - 3, -h, 1, h - 8, steel4);
    d.part(red3, limb({{1, top + 6, 2.2}, {1, -14, 2.4}, {-3, -12, 2.2}}));
    d.bar(-1, -h + 4, 5, 2, steel5);
    d.bar(-1, -h + 8, 5, 1, gold4);
    d.line({x + 4.0, -h + 7.0}, {x + 7.0, -h + 3.0}, teal5);
}
void hat_stand(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.part(earth3, limb({{0, -h + 4, 1.3}, {0, -3, 1.3}}));
    d.pair(earth2, limb({{0, -3, 1.2}, {6, -1, 1.2}}));
    d.pair(earth3, limb({{0, -h * 0.6, 1}, {6, -h * 0.72, 1}}));
    const auto hat = [&](double x, double y, Colour felt, Colour ribbon) {
        d.part(felt, smooth({{x - 3, y}, {x - 3, y - 5}, {x + 3, y - 5}, {x + 3, y}}));
        d.bar(x - 5, y, 11, 2, felt);
        d.bar(x - 3, y - 1, 7, 1, ribbon);
    };
    hat(0, -h + 6, night4, red4);
    hat(-6, -h * 0.68, gold3, teal3);
    hat(6, -h * 0.62, violet3, gold4);
}
void slippers(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    for (double x : {-4.0, 3.0}) {
        d.part(red3, ellipse(x, -h * 0.46, 2.6, h * 0.46));
        d.bar(x - 1, -h + 1, 3, 3, red1);
        d.dot(x, -2, steel5);
    }
}
void shoe_row(Prop& p) {
    int x = p.left;
    constexpr Colour leather[] = {red3, teal3, gold3, earth3};
    for (int size : {3, 5, 7, 9}) {
        p.d.bar(x, -size * 0.5 - 1, size * 0.4 + 1, size * 0.5 + 1, leather[size / 2 - 1]);
        p.d.bar(x, -size / 3 - 1, size, size / 3 + 1, leather[size / 2 - 1]);
        p.d.bar(x, 0, size, 1, night2);
        x += size + 2;
    }
}
void mousehole(Prop& p) {
    p.d.part(flat(earth5), ellipse(0, -7, 6.4, 6.4) + box(-6.4, -7, 6.4, -3));  // a frame, and two eyes in the dark
    p.d.part(edgeless(night1), ellipse(0, -6.4, 4.8, 5) + box(-4.8, -6, 4.8, -2));
    for (int x : {-2, 1}) p.d.bar(x, -6, 1, 1, steel5);
    p.d.bar(-6, -2, 12, 2, green4);
    for (int x : {-7, 6}) p.d.bar(x, -2, 1, 2, gold5);
}
void fiddle(Prop& p) {
    const double h = p.high;
    p.d.part(night4, limb({{3, -4, 5}, {3, -11, 4}, {4, -h + 4, 2.4}}));  // the fiddle's case, with a signature
    for (int y : {-12, -9, -5}) p.d.bar(5, y, 3, 1, steel5);
    p.d.part(earth4, ellipse(-3, -4, 4.4, 4) + ellipse(-3, -10, 3.4, 3));
    p.d.bar(-4, -h + 1, 2, h - 9, earth2);
    p.d.bar(-4, -9, 2, 6, steel5);
}
void wall_box(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h + 3, w, h - 3, blue3);
    front(d, x, -h, w, 4, blue4);
    d.bar(x + 4, -h + 1, w - 8, 1, night1);
    d.bar(x + 5, -h, w - 10, 1, steel5);
    d.bar(x + 4, -h + 7, w - 8, 5, steel5);
    d.bar(x + 6, -h + 9, w - 12, 1, steel2);
    d.dot(x + w / 2, -3, gold4);
}
void wall_intercom(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel3);
    for (int y = 3; y < 10; y += 2) d.bar(x + 3, -h + y, w - 6, 1, night2);
    d.bar(x + 3, -5, 3, 3, red4);
    d.bar(x + w - 5, -4, 2, 1, teal5);
}
// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family laboratory({prop("tank_green_open", tank_open, 8), prop("blanket", blanket, 0),
                         prop("coat_stand", coat_stand, 5), prop("goggles", goggles, 5), prop("printer", printer, 6),
                         prop("test_tubes", test_tubes, 6), prop("showcase_sock", sock_in_glass, 6),
                         prop("hat_stand", hat_stand, 5), prop("shoe_row", shoe_row, 0),
                         prop("wall_mousehole", mousehole, 0), prop("fiddle", fiddle, 4), prop("slippers", slippers, 0),
                         prop("wall_box", wall_box, 0), prop("wall_intercom", wall_intercom, 0)});
}
