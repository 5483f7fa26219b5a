// Furniture of kitchens, bedrooms, studies and laboratories.
#include <algorithm>

#include "props.h"
#include "runtime/maths.h"

namespace {
// A table or cupboard: its upper `deep` pixels show the top, seen from above, the rest shows the front.
void bench_top(Prop& p, Colour top, Colour face, int deep, int every = 0) {
    Drawing& d = p.d;
    const int h = p.high, w = p.wide, x = p.left;
    d.bar(x, -h, w, deep, top);
    d.bar(x, -h, w, 1, lighter(top));
    d.bar(x, -h, 1, deep, lighter(top));
    d.bar(x, -h + deep, w, h - deep, face);
    d.bar(x, -h + deep, w, 1, lighter(face, -1));
    d.bar(x, -1, w, 1, lighter(face, -1));
    d.bar(x, -h + deep + 1, 1, h - deep - 2, lighter(face));
    if (every) {
        boards(d, x, -h + deep + 2, w, h - deep - 4, every, lighter(face, -1));
        for (int i = 1; i < w - 4; i += every)
            d.bar(x + i + 1, -h + deep + 2, std::min(every - 3, w - i - 3), 1, lighter(face));
    }
}

void sink_cabinet(Prop& p) {
    p.high -= 4;  // room for tap and jar
    const int deep = std::min(11, p.high / 2);
    bench_top(p, steel5, earth4, deep, 20);
    Drawing& d = p.d;
    const int x = p.left + 6, y = -p.high + 3;
    d.bar(x, y, 13, 5, steel2);
    d.bar(x + 1, y + 1, 11, 3, blue4);
    d.bar(x + 5, y - 6, 2, 7, night2);
    d.bar(x + 5, y - 6, 5, 1, night2);
    if (p.wide > 45) {
        d.bar(x + 22, y, 11, 5, earth3);
        d.bar(x + 22, y, 11, 3, earth5);
    }
    if (p.wide > 58) {
        d.bar(x + 38, y - 4, 8, 8, night1);
        d.bar(x + 39, y - 3, 6, 7, red4);
        d.bar(x + 43, y - 3, 2, 7, red3);
    }
}
void till(Drawing& d, int x, int y) {
    d.bar(x - 1, y - 1, 20, 18, night1);
    front(d, x, y, 18, 16, steel4);
    d.bar(x + 2, y + 2, 14, 4, teal4);
    d.bar(x + 2, y + 2, 14, 1, teal5);
    for (int i = 0; i < 4; ++i) d.bar(x + 3 + i * 4, y + 10, 2, 2, red4);
}
void counter_cafe(Prop& p) {
    p.high -= 8;  // room for the till
    bench_top(p, earth5, p.tone(3), 11, 16);
    till(p.d, p.left + p.wide - 26, -p.high - 7);
    const double x = p.left + 17, y = -p.high + 8;  // a tray with a lid
    p.d.part(steel4, ellipse(x, y, 9, 10) - box(x - 10, y, x + 10, y + 11));
    p.d.part(steel4, ellipse(x, y - 11, 1.5, 1.5));
    p.d.part(steel3, box(x - 11, y - 1, x + 11, y + 1));
}
void counter_canteen(Prop& p) {
    p.high -= 8;  // room for the lamps over it
    bench_top(p, steel4, steel2, 11, 20);
    constexpr Colour food[] = {gold4, green4, red4, earth4};
    for (int i = 0; i < 4; ++i) {
        const int x = p.left + 4 + i * (p.wide - 8) / 4;
        p.d.bar(x, -p.high + 2, (p.wide - 8) / 4 - 2, 7, steel1);
        p.d.bar(x + 1, -p.high + 3, (p.wide - 8) / 4 - 4, 5, food[i]);
        p.d.bar(x + 1, -p.high + 3, (p.wide - 8) / 4 - 4, 1, lighter(food[i]));
    }
    p.d.bar(p.left + 2, -p.high - 7, p.wide - 4, 3, steel2);
    p.d.bar(p.left + 2, -p.high - 4, p.wide - 4, 1, gold5);
    p.d.bar(p.left + 2, -p.high - 7, 2, 8, steel2);
    p.d.bar(p.left + p.wide - 4, -p.high - 7, 2, 8, steel2);
}

void oven(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel4);
    d.bar(x, -h, w, 9, steel5);
    for (int i = 0; i < 3; ++i) {
        const int at = x + 4 + i * (w - 12) / 2;
        d.bar(at, -h + 3, 6, 2, night2);
        d.bar(at + 1, -h + 2, 4, 4, night2);
    }
    d.bar(x + 2, -h + 11, 2, 2, red4);
    d.bar(x + 10, -h + 11, 2, 2, red4);
    d.bar(x + w - 5, -h + 11, 2, 2, red4);
    d.bar(x + 4, -h + 14, w - 8, h - 21, night1);
    d.bar(x + 6, -h + 16, w - 12, h - 25, earth1);
    const int y = -h + 16 + (h - 25) / 3;
    d.bar(x + 6, y, w - 12, 2, red3);
    d.bar(x + 6, y + 2, w - 12, -9 - y - 2, gold3);
    d.bar(x + 8, y + 4, w - 16, -9 - y - 5, p.sprite.frame % 2 ? gold5 : gold4);
}
void fridge(Prop& p) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, steel4);
    d.bar(p.left, -p.high + p.high / 3, p.wide, 1, steel1);
    d.bar(p.left, -p.high + p.high / 3 + 1, p.wide, 1, steel5);
    d.bar(p.left + 3, -p.high + p.high / 3 - 7, 2, 5, steel1);
    d.bar(p.left + 3, -p.high + p.high / 3 + 4, 2, 8, steel1);
    d.bar(p.left + p.wide - 7, -p.high + 4, 4, 3, p.tone(4));
}

// Shelves, one over the other. `fill` draws the things on one shelf: they stand on y = `foot`, with `high` pixels of
// room above it.
void shelf(Prop& p, void (*fill)(Prop&, int row, int foot, int high)) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, earth4);
    d.bar(x, -h, w, 4, earth5);
    const int rows = std::max(2, (h - 4) / 12), step = (h - 6) / rows;
    for (int row = 0; row < rows; ++row) {
        const int y = -h + 5 + row * step, foot = y + step - 2;
        d.bar(x + 2, y, w - 4, step - 2, earth1);
        d.bar(x + 2, y, w - 4, 1, night1);
        fill(p, row, foot, step - 3);
        d.bar(x + 2, foot, w - 4, 1, earth5);
    }
}
void shelf_goods(Prop& p) {
    shelf(p, [](Prop& p, int, int foot, int high) { goods(p.d, p.left + 3, foot, p.wide - 6, p.dice, high - 1); });
}
void shelf_jars(Prop& p) {  // frame 1: jars of pickles; frame 2: tins without labels
    if (p.sprite.frame == 0) return shelf_goods(p);
    shelf(p, [](Prop& p, int row, int foot, int) {
        for (int i = 0; i < 4; ++i) {
            const int x = p.left + 3 + 7 * i, high = 6 + (i + row) % 2;
            if (p.sprite.frame == 1) {
                p.d.bar(x, foot - high, 6, high, green5);
                for (const int pickle : {1, 3}) p.d.bar(x + pickle, foot - high + 2 + pickle / 3, 1, high - 3, green2);
                p.d.bar(x, foot - high - 1, 6, 2, red3);
            } else {
                p.d.bar(x, foot - high, 6, high, steel4);
                p.d.bar(x, foot - high, 6, 1, steel5);
                p.d.bar(x + 5, foot - high, 1, high, steel2);
                for (const int ridge : {2, 4}) p.d.bar(x, foot - high + ridge, 5, 1, steel3);
            }
        }
    });
}
void shelf_items(Prop& p) {  // bottles on the left, packets on the right
    shelf(p, [](Prop& p, int row, int foot, int) {
        constexpr Colour tastes[] = {red4, green4, blue4, gold4, violet4};
        for (int i = 0; i < 3; ++i) {
            const int x = p.left + 4 + 5 * i;
            p.d.bar(x, foot - 6, 4, 6, tastes[(i + 2 * row) % 5]);
            p.d.bar(x + 1, foot - 9, 2, 3, steel5);
        }
        for (int i = 0; i < 2; ++i) {
            const int x = p.left + p.wide - 14 + 6 * i;
            p.d.bar(x, foot - 6, 5, 6, tastes[(i + 3 + row) % 5]);
            p.d.bar(x, foot - 6, 5, 1, steel5);
            p.d.bar(x + 1, foot - 4, 3, 2, gold5);
        }
    });
}
void shelf_toys(Prop& p) {  // three cups on the upper shelf, a rocket and a sea shell on the lower one
    shelf(p, [](Prop& p, int row, int foot, int) {
        const std::vector<Picture::Key> key{{'g', gold4},  {'h', gold2}, {'r', red4},
                                            {'w', steel5}, {'s', skin4}, {'t', skin2}};
        for (int i = 0; row == 0 && i < 3; ++i)
            p.d.rows(p.left + 5 + 9 * i, foot - 7, "ggggg\nggggh\n gggh\n  h\n  h\n gggh", key);
        if (row == 0) return;
        p.d.rows(p.left + 7, foot - 9, "  r\n rrr\n www\n wtw\n www\n www\nrwwwr\nr r r", key);
        p.d.rows(p.left + 18, foot - 7, "   ss\n sstss\nsstsst\nststsss\nsststss\n sssss", key);
    });
}
void shelf_clocks(Prop& p) {  // clocks, each of which shows another time
    shelf(p, [](Prop& p, int row, int foot, int) {
        constexpr Colour cases[] = {red3, gold3, teal3};
        constexpr Point hours[] = {{1, 0}, {-1, 0}, {0, 1}, {1, 1}, {-1, 1}, {1, -1}};
        for (int i = 0; i < 2; ++i) {
            const int x = p.left + 4 + 10 * i;
            const Point hour = hours[(2 * row + i) % 6];
            p.d.bar(x, foot - 8, 8, 8, cases[(row + i) % 3]);
            p.d.bar(x + 1, foot - 7, 6, 6, steel5);
            p.d.bar(x + 3, foot - 6, 1, 3, night1);
            p.d.dot(x + 3 + hour.x, foot - 4 + hour.y, night1);
        }
    });
}
void shelf_books(Prop& p) {  // ten books
    shelf(p, [](Prop& p, int row, int foot, int most) {
        constexpr Colour covers[] = {red3, blue3, green3, gold3, violet3};
        for (int i = 0; i < 5; ++i) {
            const int x = p.left + 4 + 5 * i, high = std::min(most - 1, 7 + (i + row) % 3);
            p.d.bar(x, foot - high, 4, high, covers[(i + 2 * row) % 5]);
            p.d.bar(x, foot - high, 1, high, lighter(covers[(i + 2 * row) % 5]));
            p.d.bar(x, foot - high + 2, 4, 1, gold5);
        }
    });
}
void bread_shelf(Prop& p) {
    shelf(p, [](Prop& p, int row, int foot, int) {
        for (int i = 3; i + 8 < p.wide - 2; i += 9) {
            if (row == 1 && i == 12) continue;  // a gap: this loaf has been sold
            const int x = p.left + i;
            p.d.bar(x, foot - 5, 8, 5, gold2);
            p.d.bar(x, foot - 5, 8, 3, row % 2 == i / 9 % 2 ? gold4 : gold3);
            p.d.dot(x, foot - 5, earth1);
            p.d.dot(x + 7, foot - 5, earth1);
        }
    });
}
void bookcase(Prop& p) {
    shelf(p, [](Prop& p, int, int foot, int most) {
        constexpr Colour covers[] = {red3, blue3, green3, gold3, violet3, steel4, teal3, earth5};
        for (int i = 3; i < p.wide - 5;) {
            const int wide = 2 + p.dice.pick(2), high = std::min(most - 1, 6 + p.dice.pick(3));
            if (p.dice.pick(9) == 0) {
                i += 3;
                continue;
            }
            const Colour c = covers[p.dice.pick(8)];
            p.d.bar(p.left + i, foot - high, wide, high, c);
            p.d.bar(p.left + i, foot - high, 1, high, lighter(c));
            if (high > 6) p.d.bar(p.left + i, foot - high + 2, wide, 1, gold5);
            i += wide + (p.dice.pick(6) == 0);
        }
    });
}
void shelf_boxes(Prop& p) {
    shelf(p, [](Prop& p, int, int foot, int most) {
        const Colour c = p.says("archive") ? steel2 : earth4;
        for (int i = 3; i + 10 < p.wide; i += 11 + p.dice.pick(2)) {
            const int x = p.left + i, high = std::min(most, 7 + p.dice.pick(3));
            p.d.bar(x, foot - high, 10, high, c);
            p.d.bar(x, foot - high, 10, 1, lighter(c));
            p.d.bar(x + 9, foot - high, 1, high, lighter(c, -1));
            p.d.bar(x + 2, foot - high + 3, 5, 3, steel5);
            p.d.bar(x + 3 + p.dice.pick(2), foot - high + 4, 2, 1, night4);
        }
    });
}
void shelf_parts(Prop& p) {
    shelf(p, [](Prop& p, int, int foot, int) {
        for (int i = 7; i + 4 < p.wide; i += 9) {
            p.d.part(i % 2 ? gold3 : steel3, star(p.left + i, foot - 4, 4, 2.6, 7));
            p.d.dot(p.left + i, foot - 4, night1);
        }
    });
}
void shelf_links(Prop& p) {
    shelf(p, [](Prop& p, int, int foot, int) {
        constexpr Colour lights[] = {violet4, teal4, gold4, blue4};
        for (int i = 7; i + 4 < p.wide; i += 9) {  // each neural link has its own glass cover
            const int x = p.left + i;
            p.d.part(flat(steel3), ellipse(x, foot - 5, 4.4, 4.6) + box(x - 4, foot - 5, x + 4, foot));
            p.d.part(flat(night2), ellipse(x, foot - 5, 3.4, 3.6) + box(x - 3, foot - 5, x + 3, foot - 1));
            p.d.part(flat(lights[i / 9 % 4]), ellipse(x, foot - 4, 2.6, 2.4) - ellipse(x, foot - 4, 1, 0.9));
            p.d.dot(x - 2, foot - 8, steel5);
        }
    });
}

void middle_leg(Prop& p) {
    p.d.bar(-5, -3, 10, 3, earth3);
    p.d.bar(-2, -p.high / 2, 4, p.high / 2, earth2);
}
void table_cards(Prop& p) {
    Drawing& d = p.d;
    const double r = p.wide / 2.0, ry = std::min(r * 0.56, p.high * 0.42), middle = -p.high + ry;
    middle_leg(p);
    d.part(flat(earth2), ellipse(0, middle + 3.5, r, ry));
    d.part(flat(earth4), ellipse(0, middle + 1, r, ry));
    d.part(inside(flat(green2)), ellipse(0, middle + 1, r - 2, ry - 1.6));
    for (double i : {-1.0, 0.0, 1.0}) {
        d.part(steel5, box(-2, -2.6, 2, 2.6).turned(24 * i).moved(-4 + 5 * i, middle - 1 + i * i));
        d.dot(-4 + 5 * i, middle - 1 + i * i, i ? red3 : night1);
    }
    for (int i = 0; i < 4; ++i) d.bar(5 + i % 2 * 3, middle + 2 - i, 3, 2, i % 2 ? gold5 : gold3);
}
double round_cloth(Prop& p) {  // returns y of the table top's middle
    Drawing& d = p.d;
    const double r = p.wide / 2.0, ry = std::min(r * 0.52, p.high * 0.4), middle = -p.high + ry;
    middle_leg(p);
    d.part(flat(p.tone(2)), ellipse(0, middle + 5, r, ry + 0.5));
    d.part(flat(steel5), ellipse(0, middle + 1.5, r, ry));
    d.part(inside(flat(steel4)),
           ellipse(0, middle + 1.5, r * 0.72, ry * 0.66) - ellipse(0, middle + 1.2, r * 0.72 - 1, ry * 0.66 - 0.8));
    for (int i = -3; i <= 3; ++i) d.bar(i * r * 0.26 - 1, -p.high + ry * 2 - i * i * ry * 0.065 + 0.6, 2, 2, p.tone(4));
    return middle;
}
void table_round(Prop& p) {
    const double middle = round_cloth(p);
    if (p.sprite.frame) {  // a tin, tied up with a ribbon
        p.d.bar(-8, middle - 5, 15, 10, night1);
        p.d.bar(-7, middle - 4, 13, 8, teal3);
        p.d.bar(-7, middle - 4, 13, 2, teal5);
        p.d.bar(-7, middle - 2, 13, 1, teal2);
        p.d.bar(-2, middle - 4, 3, 8, red4);
        p.d.rows(-5, middle - 8, " rr   rr\nrrrr rrrr\n rrrRrrr\n  rr rr", {{'r', red4}, {'R', red5}});
        return;
    }
    const int cup = p.dice.pick(2) ? -7 : 2;
    p.d.bar(cup - 1, middle - 3, 7, 7, night1);
    p.d.bar(cup, middle - 2, 5, 5, p.dice.pick(2) ? red3 : teal3);
    p.d.bar(cup, middle - 2, 5, 1, steel5);
}
void table_round_chess(Prop& p) {
    Drawing& d = p.d;
    const double top = round_cloth(p) - 3;
    d.bar(-12, top - 1, 23, 10, night1);
    for (int i = 0; i < 28; ++i) d.bar(-11 + i % 7 * 3, top + i / 7 * 2, 3, 2, i % 2 ? earth2 : earth5);
    for (int at : {-10, -4, 2}) {
        d.bar(at, top - 1, 2, 3, night1);
        d.bar(at + 3, top + 4, 2, 3, steel5);
    }
    d.bar(8, top - 4, 4, 7, night1);
    d.bar(9, top - 3, 2, 5, red3);
    d.bar(9, top - 3, 2, 2, steel5);  // a pepper pot
}

int long_top(Prop& p, Colour top, bool planks = true) {  // returns y of the table top's middle
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, deep = std::max(6, h - 13);
    const Colour side = lighter(top, -1);
    d.bar(x, -h, w, deep, top);
    d.bar(x, -h, w, 1, lighter(top));
    d.bar(x, -h, 1, deep, lighter(top));
    for (int y = -h + 5; planks && y < -h + deep - 2; y += 5) d.bar(x + 2, y, w - 4, 1, side);
    d.bar(x, -h + deep, w, 3, side);
    d.bar(x, -h + deep + 2, w, 1, lighter(top, -2));
    d.bar(x + 2, -h + deep + 3, w - 4, 3, earth1);
    for (int leg : {x + 1, x + w - 5}) {
        d.bar(leg, -h + deep + 3, 4, h - deep - 3, side);
        d.bar(leg, -h + deep + 3, 1, h - deep - 3, top);
    }
    return -h + deep / 2;
}
void cup(Drawing& d, double x, int y, Colour c) {
    d.bar(x - 1, y - 4, 5, 6, night1);
    d.bar(x + 4, y - 3, 3, 4, night1);  // its handle
    d.bar(x + 4, y - 2, 2, 2, c);
    d.dot(x + 4, y - 1, night1);
    d.bar(x, y - 3, 3, 4, c);
    d.bar(x, y - 3, 3, 1, earth3);
}
void candle(Drawing& d, double x, int y) {
    d.bar(x, y - 4, 2, 5, steel5);
    d.bar(x, y - 7, 2, 2, gold4);
    d.bar(x, y - 8, 1, 1, gold5);
    d.bar(x - 1, y + 1, 4, 1, gold3);
}
void table_canteen(Prop& p) {  // a tray for each person
    Drawing& d = p.d;
    const int y = long_top(p, steel3, false);
    for (int x = p.left + 5; x + 14 < p.left + p.wide; x += 22) {
        d.bar(x - 1, y - 3, 14, 7, night1);
        d.bar(x, y - 2, 12, 5, blue3);
        d.bar(x, y - 2, 12, 1, blue4);
        d.bar(x + 1, y - 1, 5, 3, steel5);
        d.bar(x + 2, y, 3, 1, x > p.left + 20 ? green4 : red4);
        d.bar(x + 8, y - 1, 3, 3, gold4);
    }
    const int glass = p.left + 21;  // a glass of water with a fly in it
    d.bar(glass - 1, y - 6, 6, 9, night1);
    d.bar(glass, y - 5, 4, 7, steel5);
    d.bar(glass, y - 3, 4, 5, blue5);
    d.bar(glass + 1, y - 3, 2, 1, night1);
}
void table_farm(Prop& p) {  // a table with bread and milk
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, y = long_top(p, earth4);
    d.part(gold3, smooth({{x + 8.0, y + 3.0}, {x + 9.0, y - 3.0}, {x + 20.0, y - 3.0}, {x + 21.0, y + 3.0}}));
    d.line({x + 12.0, y - 2.0}, {x + 13.0, y + 0.0}, gold5);
    d.line({x + 16.0, y - 2.0}, {x + 17.0, y + 0.0}, gold5);
    d.part(steel5, limb({{x + w * 0.68, y + 1.0, 3}, {x + w * 0.68, y - 5.0, 2}}));
    cup(d, x + w * 0.84, y, steel4);
    boxed(d, -8, -p.high + 16, 16, 6, earth4);  // the table's drawer
    d.bar(-1, -p.high + 18, 2, 2, gold4);
}
// Two plates, then what `between` draws, and so on.
void plates(Prop& p, int y, void (*between)(Drawing&, double x, int y)) {
    constexpr Colour food[] = {red4, green4, gold4, earth4};
    for (int x = p.left + 9, n = 0; x < p.left + p.wide - 8; x += 13, ++n) {
        if (n % 3 == 2) {
            between(p.d, x, y);
            continue;
        }
        p.d.part(steel5, ellipse(x, y, 5, 2.6));
        p.d.part(inside(flat(food[n % 4])), ellipse(x, y, 2.4, 1.2));
    }
}
void table_evening(Prop& p) {
    plates(p, long_top(p, earth4), [](Drawing& d, double x, int y) { candle(d, x - 1, y); });
}
void table_long_hall(Prop& p) {
    const int y = long_top(p, earth4);
    p.d.bar(p.left + 8, -5, p.wide - 16, 3, earth4);  // benches under the table
    p.d.bar(p.left + 8, -5, p.wide - 16, 1, earth5);
    plates(p, y, [](Drawing& d, double x, int y) { cup(d, x - 2, y, blue4); });
}
void tea_shelf(Prop& p) {
    if (!p.sprite.frame) {
        shelf_goods(p);
        boxed(p.d, -4, -p.high / 2 - 3, 9, 11, steel5);  // a recipe on a piece of paper
        for (int row : {0, 2, 4}) p.d.bar(-2, -p.high / 2 + row, 5 - row / 2, 1, steel2);
        return;
    }
    shelf(p, [](Prop& p, int row, int foot, int high) {
        if (!row) return goods(p.d, p.left + 3, foot, p.wide - 6, p.dice, high - 1);
        for (int x = p.left + 4; x + 5 < p.left + p.wide; x += 6) {  // cups, and behind each of them a key
            p.d.bar(x + 1, foot - high + 1, 1, 4, gold4);
            p.d.bar(x, foot - 4, 4, 4, steel5);
            p.d.bar(x + 4, foot - 3, 1, 2, steel4);
        }
    });
}
void table_low(Prop& p) {
    p.high -= 5;  // room for the tea pot
    Drawing& d = p.d;
    const int y = long_top(p, earth4);
    if (p.sprite.frame == 1) return candle(d, -1, y);
    if (p.sprite.frame == 2) {  // a bowl of sweets with a spoon
        d.part(steel5, ellipse(-6, y - 1, 6, 3));
        for (Point sweet : {Point{-9, -3}, {-6, -4}, {-3, -3}, {-7, -2}})
            d.bar(sweet.x, y + sweet.y, 2, 2, sweet.x < -6 ? red4 : sweet.x < -3 ? gold4 : green4);
        d.part(steel4, limb({{2, y - 1.0, 2}, {3, y - 1.0, 2}, {6, y - 1.0, 0.7}, {12, y - 3.0, 0.7}}));
        return;
    }
    const double x = p.left + p.wide * 0.4;
    d.part(teal3, ellipse(x, y - 2, 5, 4));
    d.part(teal3, limb({{x + 4, y - 1.0, 1.4}, {x + 8, y - 4.0, 0.8}}));
    d.bar(x - 1, y - 7, 2, 2, gold4);
    cup(d, p.left + p.wide * 0.76, y, steel5);
}
void table_small(Prop& p) {
    p.high -= 5;  // room for the cup
    const int top = long_top(p, earth4);
    cup(p.d, -3, top, steel5);
    p.d.bar(3, top - 2, 4, 4, night1);  // a lump of sugar
    p.d.bar(4, top - 1, 2, 2, steel5);
}
void desk(Prop& p) {
    p.high -= 6;  // room for the screen
    Drawing& d = p.d;
    const int deep = std::max(8, p.high / 2), x = p.left, w = p.wide, y = -p.high;
    const bool reception = p.says("reception");
    if (reception) {
        bench_top(p, steel4, steel3, deep);
        d.bar(x, -p.high + deep + 5, w, 2, green4);
        d.bar(x, -p.high + deep + 7, w, 1, green5);
    } else {
        bench_top(p, earth4, earth3, deep, w / 3);
    }
    d.bar(x + 4, y - 5, 16, 12, night1);
    d.bar(x + 5, y - 4, 14, 10, steel2);
    d.bar(x + 6, y - 3, 12, 7, blue2);
    d.bar(x + 7, y - 2, 6, 1, teal4);
    d.bar(x + 7, y, 9, 1, teal4);
    d.bar(x + 7, y + 2, 4 + p.sprite.frame % 3 * 2, 1, teal5);
    if (w > 34 && !reception) {
        d.bar(x + 25, y + 2, 7, 4, steel5);
        d.bar(x + 26, y + 3, 4, 1, steel3);
    }
    if (p.says("guard")) {
        d.bar(x + w - 11, y + 1, 4, 5, steel5);
        d.bar(x + w - 11, y + 1, 4, 1, earth2);
    }
}
void desk_commander(Prop& p) {  // a flag, papers, two cups, and a framed picture from behind
    p.high -= 6;
    Drawing& d = p.d;
    const int deep = std::max(8, p.high / 2), x = p.left, w = p.wide, y = -p.high;
    bench_top(p, earth4, earth3, deep, w / 3);
    d.bar(x + 3, y - 5, 1, 12, steel5);
    d.bar(x + 4, y - 5, 6, 5, blue3);
    d.bar(x + 4, y - 5, 6, 1, blue4);
    d.dot(x + 6, y - 3, gold4);
    d.bar(x + 11, y, 10, 8, night1);
    d.bar(x + 12, y + 1, 8, 6, steel4);
    for (int i = 1; i < 6; i += 2) d.bar(x + 12, y + i, 8, 1, steel5);
    cup(d, x + 24, y + 5, earth2);
    cup(d, x + 31, y + 5, steel5);
    d.bar(x + 37, y - 3, 8, 9, night1);
    d.bar(x + 38, y - 2, 6, 7, earth2);
    d.line({x + 40.0, y + 1.0}, {x + 41.0, y + 5.0}, earth5);
}
void desk_diary(Prop& p) {  // an open diary with a pen beside it
    p.high -= 6;
    Drawing& d = p.d;
    const int deep = std::max(8, p.high / 2), w = p.wide, y = -p.high;
    bench_top(p, earth4, earth3, deep, w / 3);
    d.bar(-10, y + 1, 20, 10, night1);
    d.bar(-9, y + 2, 9, 8, steel5);
    d.bar(1, y + 2, 8, 8, steel4);
    d.bar(0, y + 2, 1, 8, steel2);
    for (int i = 0; i < 3; ++i) {
        d.bar(-7, y + 4 + 2 * i, 5 - i, 1, night5);
        d.bar(3, y + 4 + 2 * i, 4, 1, night5);
    }
    d.line({13, y + 9.0}, {16, y + 3.0}, red4);
}
void desk_saros(Prop& p) {  // straight piles of paper, a cup of coffee, a violet lamp
    p.high -= 6;
    Drawing& d = p.d;
    const int deep = std::max(8, p.high / 2), x = p.left, w = p.wide, y = -p.high;
    bench_top(p, night5, night4, deep, w / 3);
    for (int i = 0; i < 3; ++i) {
        d.bar(x + 6 + i * 11, y + 3, 8, 6, steel4);
        d.bar(x + 6 + i * 11, y + 3, 8, 1, steel5);
    }
    d.bar(x + 41, y + 4, 5, 5, steel5);
    d.bar(x + 42, y + 4, 3, 1, earth2);
    d.dot(x + 46, y + 6, steel5);
    d.bar(x + w - 14, y + 5, 7, 2, steel2);
    d.bar(x + w - 11, y - 2, 1, 8, steel3);
    d.part(bright(violet4),
           polygon({{x + w - 16.0, y - 1.0}, {x + w - 5.0, y - 1.0}, {x + w - 8.0, y - 5.0}, {x + w - 13.0, y - 5.0}}));
}
void stool_three_legs(Prop& p) {
    Drawing& d = p.d;
    const double r = p.wide / 2.0;
    for (double foot : {-r + 1, 0.0, r - 1}) d.part(earth3, limb({{foot * 0.6, -p.high + 5.0, 1}, {foot, -1, 1}}));
    d.part(earth4, ellipse(0, -p.high + 4, r, 3.4));
    d.part(inside(flat(earth5)), ellipse(-1, -p.high + 3, r - 2.4, 1.6));
}
void stool(Prop& p) {
    Drawing& d = p.d;
    const double r = p.wide / 2.0;
    d.bar(-2, -p.high + 5, 4, p.high - 5, steel2);
    d.bar(-4, -1, 8, 1, steel1);
    d.part(p.tone(3), ellipse(0, -p.high + 4, r, 3.6) + ellipse(0, -p.high + 5.4, r, 3.4));
    d.part(inside(flat(p.tone(4))), ellipse(-1, -p.high + 3, r - 2.4, 2));
}
void stool_bag(Prop& p) {  // a stool with a bag on it
    p.high -= 8;
    stool(p);
    p.d.rows(-6, -p.high - 8,
             "   hhhhhh\n   h    h\n   h    h\n   h    h\n  llllllll\n bbbbbbbbbb\nbddddggddddd\nbbbbbggbbbbd\n"
             "bbbbbbbbbbbd\nbbbbbbbbbbbd\nbbbbbbbbbbdd\n dddddddddd",
             {{'h', blue3}, {'l', blue5}, {'b', blue4}, {'d', blue2}, {'g', gold5}});
}
void tip_jar(Prop& p) {  // a jar on a stool, half full of coins
    const int jar = 9;
    p.high -= jar;
    stool(p);
    Drawing& d = p.d;
    const int y = -p.high + 3;
    d.bar(-5, y - jar + 2, 10, jar - 1, teal5);
    d.bar(-4, y - jar, 8, 2, steel4);
    for (int i = 0; i < 4; ++i) {
        d.bar(-4 + i % 2 * 4, y - i, 4, 1, gold5);
        d.bar(-4 + (i + 1) % 2 * 4, y - i, 4, 1, gold3);
    }
}
void chair(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int leg : {x, x + w - 3}) {
        d.bar(leg, -h, 3, h, earth3);
        d.bar(leg, -h, 1, h, earth4);
    }
    d.bar(x + 2, -h + 1, w - 4, h / 2 - 2, p.tone(3));
    d.bar(x + 2, -h + 1, w - 4, 1, p.tone(4));
    d.bar(x, -h / 2, w, 4, p.tone(4));
    d.bar(x, -h / 2 + 3, w, 2, earth2);
}
void chair_listener(Prop& p) {  // a chair of black stone with a red cushion
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x + 1, -h, w - 2, h - 2, night4);
    d.bar(x + 3, -h + 3, w - 6, h / 2 - 4, violet2);
    for (const int arm : {x, x + w - 3}) front(d, arm, -h / 2 - 2, 3, h / 2 + 2, night5);
    d.part(red4, smooth({{x + 2.0, -h * 0.42}, {0, -h * 0.56}, {x + w - 2.0, -h * 0.42}, {0, -h * 0.26}}));
    for (const int corner : {x + 3, x + w - 5}) d.bar(corner, -h * 0.42, 2, 2, gold4);
}
void chair_fallen(Prop& p) {  // an office chair that lies on its side, its wheels in the air
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.part(blue3, box(x, -h + 1, x + 5, 0));
    d.part(blue3, box(x + 5, -h * 0.56, x + w * 0.56, 0));
    d.part(steel2, limb({{x + w * 0.56, -h * 0.3, 1.2}, {x + w - 3.0, -h * 0.3, 1.2}}));
    d.part(steel2, limb({{x + w - 3.0, -h + 3.0, 1}, {x + w - 3.0, -2, 1}}));
    for (double y : {-h + 2.0, -h * 0.3, -2.0}) d.part(night4, ellipse(x + w - 1.5, y, 1.6, 1.6));
}
void chair_prisoner(Prop& p) {  // a steel chair with straps and cables
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x + 2, -h, w - 4, h * 0.55, steel2);
    front(d, x + 5, -h + 3, w - 10, h * 0.45, steel1);
    front(d, x, -h * 0.46, 4, h * 0.46, steel2);
    front(d, x + w - 4, -h * 0.46, 4, h * 0.46, steel2);
    front(d, x + 3, -h * 0.42, w - 6, 5, steel3);
    front(d, x + 4, -h * 0.3, w - 8, h * 0.3, steel1);
    for (double y : {-h * 0.8, -h * 0.58}) {
        d.bar(x + 3, y, w - 6, 2, earth3);
        d.bar(-1, y, 3, 2, gold4);
    }
    for (int at : {x, x + w - 4}) d.bar(at, -h * 0.4, 4, 2, earth3);
    d.part(red3, limb({{x + 1.0, -h + 2.0, 0.9}, {x - 1.0, -h * 0.6, 0.9}, {x + 1.0, -h * 0.3, 0.9}}));
    d.part(teal3, limb({{x + w - 1.0, -h + 2.0, 0.9}, {x + w + 0.5, -h * 0.6, 0.9}, {x + w - 1.0, -h * 0.3, 0.9}}));
}
void barricade(Prop& p) {  // a barricade of upright canteen tables with chairs on top
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, table = w / 2 - 1, tall = h / 2 + 2;
    for (const int at : {x + 3, x + w / 2 - 6, x + w - 15}) {  // chairs, their legs in the air
        for (const int leg : {at, at + 10}) d.bar(leg, -h, 2, h - tall, earth4);
        d.bar(at, -tall - 6, 12, 6, blue3);
        d.bar(at, -tall - 6, 12, 1, blue4);
    }
    for (const int at : {x, x + w - table}) {
        front(d, at, -tall, table, tall, steel3);
        d.bar(at + 3, -tall + 4, table - 6, 1, steel4);
        d.bar(at + table / 2, -tall + 6, 2, tall - 8, steel2);
    }
    boxed(d, -9, -tall + 4, 18, tall - 4, red3);
    d.bar(-6, -tall + 7, 12, 4, night2);
    d.bar(-5, -tall + 8, 6, 1, gold4);
    d.bar(-4, -10, 8, 7, night1);
    d.bar(-2, -7, 4, 4, steel5);
}
void sofa(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(p.tone(3), smooth({{-w + 2, -h * 0.3}, {-w + 3, -h + 1}, {0, -h}, {w - 3, -h + 1}, {w - 2, -h * 0.3}}));
    d.part(p.tone(4), box(-w + 5, -h * 0.52, -0.5, -4));
    d.part(p.tone(4), box(0.5, -h * 0.52, w - 5, -4));
    d.pair(p.tone(3), limb({{w - 3.5, -h * 0.55, 3.4}, {w - 3.5, -4, 3.4}}));
    d.bar(-w + 3, -2, p.wide - 6, 2, earth2);
}
void bed(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const bool hers = p.says("heroine"), ill = p.says("infirmary");
    if (hers) p.town = Ramp::teal;
    if (ill) p.town = Ramp::steel;
    const Colour wood = ill ? steel2 : earth3;
    front(d, x, -h, w, 9, wood);
    d.bar(x, -h, w, 2, lighter(wood));
    d.bar(x + 1, -h + 7, w - 2, h - 12, steel5);
    d.bar(x + w - 3, -h + 7, 2, h - 12, steel4);
    d.part(hers ? red4 : steel5,
           smooth({{x + 4.0, -h + 9.0}, {x + w - 4.0, -h + 9.0}, {x + w - 4.0, -h + 15.0}, {x + 4.0, -h + 15.0}}));
    const int fold = -h + 19;
    d.bar(x, fold, w, -6 - fold, p.tone(3));
    d.bar(x, fold, w, 3, p.tone(5) == red5 ? steel5 : p.tone(5));
    d.bar(x, fold + 3, w, 1, p.tone(2));
    d.bar(x, fold + 4, 2, -10 - fold, p.tone(4));
    d.bar(x + w - 2, fold + 4, 2, -10 - fold, p.tone(2));
    for (int y = fold + 8; y < -9; y += 7)
        for (int i = 5 + (y - fold) % 2 * 4; i < w - 5; i += 8) d.bar(x + i, y, 2, 2, p.tone(4));
    d.bar(x, -6, w, 6, wood);
    d.bar(x, -6, w, 1, lighter(wood));
    d.bar(x, -1, w, 1, lighter(wood, -1));
    if (hers) {  // a plush star on the bed
        d.part(gold4, star(4, -h * 0.36, 6, 3, 5));
        d.dot(2, -h * 0.36, night1);
        d.dot(5, -h * 0.36, night1);
    }
    if (ill) {  // a hospital bed: rails, and a small screen that shows the heartbeat
        for (int at : {x, x + w - 2}) {
            d.bar(at, -h * 0.5, 2, h * 0.3, steel1);
            d.bar(at, -h * 0.5, 1, h * 0.3, steel4);
        }
        boxed(d, x + w - 9, -h - 1, 10, 8, steel2);
        d.bar(x + w - 7, -h + 1, 6, 4, teal1);
        d.rows(x + w - 7, -h + 1, "   g\ngg g g\n  g", {{'g', green5}});
    }
}
void wardrobe(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, earth3);
    d.bar(x, -h, w, 4, earth4);
    d.bar(x, -h + 4, w, 1, earth2);
    for (int side : {0, 1}) {
        const int at = x + 2 + side * (w / 2 - 1), wide = w / 2 - 3;
        d.bar(at, -h + 7, wide, h - 11, earth4);
        d.bar(at + 1, -h + 9, wide - 2, h - 15, earth3);
        d.bar(at + 1, -h + 9, wide - 2, 1, earth2);
    }
    d.bar(x + w / 2 - 3, -h / 2, 1, 4, gold4);
    d.bar(x + w / 2 + 2, -h / 2, 1, 4, gold4);
}
void drawers(Prop& p) {
    Drawing& d = p.d;
    // A cupboard with many small drawers for seeds, a plant on each label; otherwise a steel one for files.
    const bool seeds = p.says("seed");
    seeds ? bench_top(p, earth5, earth4, 5) : bench_top(p, steel4, steel3, 5);
    const int columns = seeds ? 4 : 2, wide = (p.wide - 3) / columns, step = seeds ? 7 : 10;
    int n = 0;
    for (int y = -p.high + 7; y + step - 1 < 0; y += step)
        for (int i = 0; i < columns; ++i, ++n) {
            const int x = p.left + 2 + i * wide;
            front(d, x, y, wide - 1, step - 1, seeds ? earth3 : steel2);
            constexpr Colour signs[] = {green4, red4, gold4, violet4, green5};
            if (seeds) {
                d.bar(x + 1, y + 1, wide - 3, 3, steel5);
                d.bar(x + wide / 2 - 1, y + 1, 2, 2, signs[(n * 3 + n / 4) % 5]);
                d.dot(x + wide / 2 - 1, y + 4, gold4);
            } else {
                d.bar(x + 3, y + 2, wide - 8, 2, steel5);
                d.bar(x + wide / 2 - 3, y + 6, 5, 1, night3);
            }
        }
}
void floor_rug_brown(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x, -h, w, h, p.tone(2));
    d.bar(x + 1, -h + 1, w - 2, h - 2, p.tone(3));
    for (int i : {3, 6}) {
        d.bar(x + i, -h + i, w - 2 * i, 1, i == 3 ? gold4 : p.tone(4));
        d.bar(x + i, -i - 1, w - 2 * i, 1, i == 3 ? gold4 : p.tone(4));
        d.bar(x + i, -h + i, 1, h - 2 * i, i == 3 ? gold4 : p.tone(4));
        d.bar(x + w - i - 1, -h + i, 1, h - 2 * i, i == 3 ? gold4 : p.tone(4));
    }
    for (int i = 14; i < w - 12; i += 14) d.part(flat(p.tone(4)), star(x + i + 0.5, -h / 2.0, 5, 2, 4));
    for (int y = -h + 1; y < 0; y += 2) {
        d.bar(x - 2, y, 2, 1, gold4);
        d.bar(x + w, y, 2, 1, gold4);
    }
}
void floor_rug_round(Prop& p) {  // rings of colour, and a fringe
    const double wide = p.wide / 2.0, high = p.high / 2.0;
    const auto ring = [&](Colour c, double size) {
        p.d.part(inside(flat(c)), ellipse(0, -high, wide * size, high * size));
    };
    p.d.part(flat(p.tone(2)), ellipse(0, -high, wide, high));
    for (int i = 0; i < 24; ++i) {
        const double x = maths::cos(pi * i / 12), y = maths::sin(pi * i / 12);
        p.d.line({wide * 0.9 * x, high * (0.9 * y - 1)}, {wide * x, high * (y - 1)}, gold5);
    }
    const Colour rings[] = {p.tone(3), gold4, p.tone(3), p.tone(2), p.tone(4), p.tone(3), gold4, p.tone(2)};
    constexpr double sizes[] = {0.92, 0.82, 0.77, 0.6, 0.52, 0.44, 0.2, 0.12};
    for (std::size_t i = 0; i < std::size(sizes); ++i) ring(rings[i], sizes[i]);
}
void sacks(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const auto sack = [&](double x, double r, Colour c) {
        d.part(c, smooth({{x - r, -1},
                          {x - r - 0.6, -h * 0.45},
                          {x - r * 0.5, -h * 0.82},
                          {x + r * 0.5, -h * 0.82},
                          {x + r + 0.6, -h * 0.45},
                          {x + r, -1}}));
        d.part(p.tone(3), limb({{x - r * 0.45, -h * 0.86, 1.8}, {x + r * 0.45, -h * 0.86, 1.8}}));
    };
    if (p.wide < 20) return sack(0, w - 1, earth5);
    sack(-w * 0.45, w * 0.5, earth5);
    sack(w * 0.42, w * 0.54, skin4);
    // A dent the shape of a cat.
    d.rows(w * 0.42 - 4, -h * 0.62, "s     s\nss   ss\nsssssss\nsssssss\nsssssss\nsssssss\n sssss", {{'s', skin1}});
}
void plant(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const double pot = int(std::min(9.0, h * 0.42));
    front(d, -w * 0.62, -pot, int(w * 1.24), int(pot), p.tone(2));
    d.bar(-w * 0.7, -pot - 1, int(w * 1.4), 2, p.tone(3));
    if (h > 26) {  // a palm in a tub
        for (double turn : {-75.0, -40.0, -8.0, 28.0, 62.0})
            d.part(green3,
                   limb({{0, -pot - 1.0, 1.6}, {0, -h * 0.66, 2.4}, {0, -h + 3, 0.8}}).turned(turn, {0, -pot - 2.0}));
        if (p.says("blue") || p.says("purple")) {  // a small flag with writing on it
            d.bar(1, -pot - 6, 3, 6, night1);
            d.bar(2, -pot - 7, 9, 6, night1);
            d.bar(2, -pot - 6, 1, 7, earth5);
            d.bar(3, -pot - 6, 7, 4, steel5);
            d.bar(4, -pot - 4, 4, 1, steel1);
        }
        return;
    }
    d.part(green3, smooth({{-w + 0.5, -pot - 2.0},
                           {-w * 0.8, -h * 0.8},
                           {0, -h + 0.5},
                           {w * 0.8, -h * 0.8},
                           {w - 0.5, -pot - 2.0},
                           {0, -pot}}));
    const Colour bud = p.dice.pick(2) ? red4 : gold4;
    for (Point f : {Point{-0.5, 0.62}, {0.1, 0.86}, {0.5, 0.66}, {-0.1, 0.6}, {0.3, 0.5}, {-0.62, 0.5}})
        d.bar(f.x * w, -h * f.y, 2, 1, bud);
}
void plant_tray(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w, -8, p.wide, 8, earth3);
    d.bar(-w + 1, -8, p.wide - 2, 3, earth1);
    const bool bare = p.says("bare"), lettuce = p.says("lettuce"), tomatoes = p.says("tomatoes");
    if (bare) {  // bare earth with a label
        d.bar(-w + 4, -12, 1, 6, earth5);
        d.bar(-w + 4, -13, 6, 4, steel5);
    }
    for (int i = 5; i < p.wide - 3 && (lettuce || tomatoes); i += 8) {
        if (tomatoes) d.bar(-w + i, -17, 1, 10, green3);
        d.rows(-w + i - 3, tomatoes ? -16 : -13,
               tomatoes ? " gg  g\ng rr g\n  rr\nrr  g\nrr gg" : "  gHg\n gHHHg\n HHgHH\n gHHHg\n  ggg",
               {{'g', green4}, {'H', green5}, {'r', red4}});
    }
    if (tomatoes) {  // a label with two lines
        d.bar(-5, -7, 10, 6, steel5);
        d.bar(-4, -6, 7, 1, night4);
        d.bar(-4, -4, 5, 1, blue3);
    }
    if (lettuce) d.bar(4, -16, 2, 7, red4);  // a bookmark
    for (int i = 4; i < p.wide - 3 && !(bare || lettuce || tomatoes); i += 6) {
        d.rows(-w + i - 2, -13, i % 4 ? "g   g\n gHg\n  h" : "  g\n gHg\n  h",
               {{'g', green4}, {'H', green5}, {'h', green3}});
        d.bar(-w + i, -9, 1, 2, green3);
    }
    for (double side : {-1.0, 1.0}) d.bar(side * (w - 2) - 0.5, -h + 3, 1, int(h) - 10, steel2);
    front(d, -w, -h, p.wide, 4, steel2);
    d.bar(-w + 2, -h + 4, p.wide - 4, 2, violet4);
    d.bar(-w + 3, -h + 6, p.wide - 6, 1, violet5);
}
void clock_(Prop& p) {
    Drawing& d = p.d;
    p.high -= p.among(0, 3, 1, 5);
    const double middle = -p.high + p.wide / 2;
    front(d, p.left, -p.high, p.wide, p.high, earth3);
    d.part(steel5, ellipse(0, -p.high + p.wide / 2.0, p.wide / 2.0 - 2, p.wide / 2.0 - 2));
    // Each clock shows another time.
    const Point minutes = p.among(Point{0, -3}, Point{0, 3}, Point{-3, 0}, Point{2, -2}),
                hours = p.among(Point{2, 0}, Point{-2, 0}, Point{0, -2}, Point{0, 2});
    for (const Point& hand : {minutes, hours}) d.line({0, middle}, {hand.x, middle + hand.y}, night1);
    if (p.high > 24) {
        d.bar(p.left + 3, -p.high + p.wide + 1, p.wide - 6, p.high - p.wide - 5, earth1);
        d.part(gold4, ellipse(p.sprite.frame % 2 ? 1 : -1, -8, 2, 2));
    }
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family furniture({
    prop("counter_cafe", counter_cafe, 10),
    prop("counter_canteen", counter_canteen, 10),
    prop("sink_cabinet", sink_cabinet, 10),
    prop("oven", oven, 6),
    prop("fridge", fridge, 8),
    prop("shelf_*", shelf_goods, 8),
    prop("shelf_jars", shelf_jars, 8),
    prop("shelf_items", shelf_items, 8),
    prop("shelf_toys", shelf_toys, 8),
    prop("shelf_clocks", shelf_clocks, 8),
    prop("shelf_books", shelf_books, 8),
    prop("shelf_archive", shelf_boxes, 8),
    prop("shelf_crates", shelf_boxes, 8),
    prop("shelf_parts", shelf_parts, 8),
    prop("shelf_links", shelf_links, 8),
    prop("tea_shelf", tea_shelf, 8),
    prop("bread_shelf", bread_shelf, 8),
    prop("bookcase", bookcase, 8),
    prop("table_cafe*", table_round, 8),
    prop("table_round", table_round, 8),
    prop("table_round_chess", table_round_chess, 8),
    prop("table_cards", table_cards, 8),
    prop("table_canteen", table_canteen, 8),
    prop("table_farm", table_farm, 8),
    prop("table_evening", table_evening, 8),
    prop("table_long_hall", table_long_hall, 8),
    prop("table_low", table_low, 8),
    prop("table_small", table_small, 8),
    prop("desk_commander", desk_commander, 10),
    prop("desk_diary", desk_diary, 10),
    prop("desk_saros", desk_saros, 10),
    prop("desk_*", desk, 10),
    prop("tip_jar", tip_jar, 6),
    prop("stool", stool, 6),
    prop("stool_bag", stool_bag, 6),
    prop("stool_three_legs", stool_three_legs, 6),
    prop("chair_fallen", chair_fallen, 6),
    prop("chair_listener", chair_listener, 6),
    prop("chair_prisoner", chair_prisoner, 6),
    prop("chair_*", chair, 6),
    prop("sofa_*", sofa, 8),
    prop("barricade_canteen", barricade, 8),
    prop("bed_*", bed, 8),
    prop("wardrobe", wardrobe, 8),
    prop("seed_drawers", drawers, 8),
    prop("drawer_row", drawers, 8),
    prop("floor_rug_brown", floor_rug_brown, 0, Ramp::red),
    prop("floor_rug_round", floor_rug_round, 0, Ramp::red),
    prop("flour_sacks", sacks, 6),
    prop("plant_tray*", plant_tray, 6),
    prop("plant_*", plant, 6),
    prop("clock_tall", clock_, 4),
});
}
