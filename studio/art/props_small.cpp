// Small things of which there is only one in the game.
#include "people.h"
#include "props.h"

#include "runtime/maths.h"

namespace {
void planter(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide;
    const Colour tub = p.says("moss") ? steel2 : p.says("blue") ? steel3 : p.says("purple") ? steel4 : earth3;
    for (double at = x + 6.0; at < x + w - 3; at += 9)
        if (!p.says("trodden") || at < x + 20 || at > x + 28) d.part(green3, ellipse(at, -12, 6.4, 6));
    if (p.says("trodden")) d.bar(x + 18, -12, 12, 5, earth1);  // the print of a shoe
    if (p.says("twig")) d.part(green4, limb({{x + 24.0, -16, 0.8}, {x + 27.0, -21, 0.6}}));
    for (int i = 0; i < w / 4; ++i) {
        const auto across = p.dice.pick(w - 5);
        const auto down = p.dice.pick(8);
        if (p.says("trodden") && across > 13 && across < 28) continue;
        d.bar(x + 2 + across, -16 + down, 2, 1, p.says("moss") ? green5 : p.tone(4));
    }
    if (p.says("spectacles")) d.rows(x + 15, -15, "wwww wwww\nwbbwwwbbw\nwwww wwww", {{'w', gold4}, {'b', blue5}});
    if (p.says("flag")) {
        d.bar(x + w - 11, -19, 1, 10, earth5);
        d.bar(x + w - 10, -19, 5, 4, steel5);
    }
    front(d, x, -8, w, 8, tub);
    d.bar(x, -9, w, 2, lighter(tub));
}
void arbour(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int post : {x + 2, x + w - 6}) front(d, post, -h + 8, 4, h - 8, steel4);
    for (int i = 2; i < w - 3; i += 8) front(d, x + i, -h + 4, 3, 9, steel4);
    front(d, x, -h + 7, w, 4, steel5);
    for (int i = 3; i < w - 3; i += 5) {
        const int hang = 6 + p.dice.pick(h / 3);
        d.part(green3, limb({{x + i + 1.0, -h + 9.0, 2.4}, {x + i + 1.0, -h + 9.0 + hang, 1.2}}));
        d.bar(x + i, -h + 9 + hang / 2, 3, 3, violet4);
        d.bar(x + i, -h + 8 + hang, 2, 2, violet5);
    }
}
void bunk(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour post = p.says("gold") ? earth3 : steel2;
    if (p.says("steel")) p.town = Ramp::earth;
    for (int bed = 0; bed < 2; ++bed) {
        const int top = -h + 4 + bed * (h / 2), deep = h / 2 - 8;
        d.bar(x + 2, top, w - 4, deep, steel5);
        d.bar(x + 4, top + 1, w - 8, 4, steel4);
        d.bar(x + 2, top + 7, w - 4, deep - 7, p.tone(3));
        d.bar(x + 2, top + 7, w - 4, 2, p.tone(4));
        d.bar(x, top + deep, w, 4, post);
        d.bar(x, top + deep, w, 1, lighter(post));
    }
    for (int s : {x, x + w - 3}) {
        d.bar(s, -h, 3, h, post);
        d.bar(s, -h, 1, h, lighter(post));
    }
    for (int y = -h / 2; y < -2; y += 5) d.bar(x + w - 10, y, 8, 1, lighter(post));
    d.bar(x + w - 10, -h / 2 - 3, 1, h / 2 + 2, post);
}
void bedroll(Prop& p) {
    const int x = p.left, w = p.wide, h = p.high;
    p.d.bar(x, -h, w, h, teal2);
    p.d.bar(x, -h, w, 2, teal3);
    const int end = x + w;
    p.d.bar(end - 10, -h, 2, h, steel5);
    p.d.part(steel5, smooth({{end - 8.0, -h + 3.0}, {end - 1.0, -h + 3.0}, {end - 1.0, -4}, {end - 8.0, -4}}));
    for (int i = 15; i < w - 2; i += 6) p.d.bar(end - i, -h + 2, 1, h - 4, teal1);
    if (!p.sprite.frame) return;
    // Somebody has slept in it: the blanket is turned back, and crumpled.
    p.d.part(flat(steel4),
             polygon({{end - 10.0, -h + 0.0}, {end - 10.0, -1}, {end - 14.0, -1}, {end - 23.0, -h + 0.0}}));
    p.d.part(teal4, polygon({{end - 23.0, -h + 0.0}, {end - 14.0, -1}, {end - 19.0, -1}, {end - 28.0, -h + 3.0}}));
}
void hammock(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (double post : {-w, w - 3}) {
        front(p.d, post, -h, 3, int(h), earth3);
        p.d.bar(post - 1, -2, 5, 2, earth2);
    }
    p.d.part(earth5, limb({{-w + 1, -h + 2, 0.8}, {-w * 0.66, -h * 0.6, 0.8}}) +
                         limb({{w - 1, -h + 2, 0.8}, {w * 0.66, -h * 0.6, 0.8}}));
    p.d.part(gold4, smooth({{-w * 0.7, -h * 0.66},
                            {0, -h * 0.34},
                            {w * 0.7, -h * 0.66},
                            {w * 0.4, -h * 0.1},
                            {0, 0},
                            {-w * 0.4, -h * 0.1}}));
    for (double k : {-0.4, -0.1, 0.2, 0.5}) p.d.band(red4, box(w * k, -h, w * k + 4, 0));
}
void seat(Prop& p, Colour c) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(c, smooth({{-w + 2, -4},
                        {-w + 2, -h * 0.8},
                        {-w * 0.4, -h},
                        {w * 0.4, -h},
                        {w - 2, -h * 0.8},
                        {w - 2, -4},
                        {0, -1}}));
    p.d.part(lighter(c), box(-w + 6, -h * 0.5, w - 6, -5));
    p.d.pair(c, limb({{w - 3.4, -h * 0.46, 3.4}, {w - 3.4, -4, 3.4}}));
}
void armchair(Prop& p) { seat(p, p.says("violet") ? violet3 : earth3); }
void plush_giant_chair(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    seat(p, red3);
    d.part(earth4, ellipse(0, -h * 0.34, w * 0.56, h * 0.26));
    d.part(earth5, ellipse(0, -h * 0.32, w * 0.3, h * 0.16));
    d.pair(earth4, ellipse(w * 0.4, -h * 0.84, 4, 4));
    d.part(earth4, ellipse(0, -h * 0.68, w * 0.5, h * 0.2));
    d.part(earth5, ellipse(0, -h * 0.63, 4, 3));
    d.bar(-5, -h * 0.72, 2, 2, night1);
    d.bar(3, -h * 0.72, 2, 2, night1);
    d.bar(-1, -h * 0.65, 2, 1, night1);
    d.pair(earth4, ellipse(w * 0.46, -5, 5, 4.4));
}
void rocking_chair(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(earth3, limb({{-w + 1, -3, 1.4}, {0, -1, 1.4}, {w - 1, -3, 1.4}}));
    d.part(earth4, box(-w + 3, -h, w - 3, -h * 0.4));
    d.part(red3, box(-w + 5, -h * 0.8, w - 5, -h * 0.26));
    d.band(gold4, box(-w, -h * 0.6, w, -h * 0.5));
    d.pair(earth3, limb({{w - 3, -h * 0.5, 1.6}, {w - 3, -4, 1.4}}));
}
void old_woman(Prop& p) {
    p.d.picture.paste(figure(person(p.sprite.name), {}), p.sprite.x - 20, p.sprite.y - 34);
    under(p.d.picture, p.sprite, 1, 12);
}
void old_man(Prop& p) {  // an old man in an armchair, with a blanket over his knees
    const Picture all = figure(person(p.sprite.name), {});
    for (int y = 0; y < 28; ++y)
        for (int x = 0; x < all.width; ++x)
            if (all.at(x, y) != clear) p.d.picture.dot(p.sprite.x - 20 + x, p.sprite.y - 36 + y, all.at(x, y));
    p.d.bar(-7, -10, 14, 9, night1);
    p.d.bar(-6, -9, 12, 7, teal3);
    p.d.bar(-6, -9, 12, 1, teal4);
    p.d.bar(-6, -6, 12, 1, gold4);
    p.d.bar(5, -9, 1, 7, teal2);
}
void bandit(Prop& p) {  // a bandit who lies on the ground
    Drawing& d = p.d;
    const Colour scarf = p.says("1") ? gold4 : violet4;
    const double w = p.wide / 2.0, h = p.high;
    d.part(night4, limb({{w * 0.2, -h * 0.4, 3.4}, {w * 0.9, -h * 0.3, 2.4}}) +
                       limb({{w * 0.2, -h * 0.5, 3}, {w * 0.86, -h * 0.66, 2.2}}));
    d.part(p.says("1") ? green2 : violet2, ellipse(-w * 0.1, -h * 0.46, w * 0.4, h * 0.3));
    d.part(skin3, limb({{-w * 0.1, -h * 0.7, 2}, {-w * 0.3, -h + 3, 1.6}}));
    d.part(p.says("1") ? skin4 : earth2, ellipse(-w * 0.64, -h * 0.46, 5.6, 5.4));
    d.part(scarf, limb({{-w * 0.42, -h * 0.7, 1.8}, {-w * 0.42, -h * 0.2, 1.8}, {-w * 0.2, -1.6, 1.2}}));
    if (p.says("1")) {
        d.bar(-w * 0.72, -h * 0.6, 2, 6, night1);
        d.part(inside(flat(earth2)), ellipse(-w * 0.94, -h * 0.46, 3.4, 6));
    }
    for (const double rope : {0.0, w * 0.14, w * 0.6}) d.part(inside(flat(earth5)), box(rope, -h, rope + 1.4, 0));
    d.part(earth5, ellipse(w * 0.08, -h * 0.46, 1.6, 1.6));  // the knot of the rope with which the bandit is tied
}
void bar_counter(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, body = h - 10;
    d.bar(x, -body, w, 9, night5);
    d.bar(x, -body, w, 1, steel1);
    d.bar(x, -body + 9, w, body - 9, night3);
    d.bar(x, -body + 9, w, 1, violet4);
    d.bar(x, -3, w, 1, violet3);
    for (int i = 12; i < w - 6; i += 16) d.bar(x + i, -body + 11, 1, body - 14, night2);
    for (int i : {w / 4, w / 4 + 6}) {
        d.bar(x + i, -body - 7, 3, 9, gold3);
        d.bar(x + i - 1, -body - 8, 5, 2, gold4);
    }
    for (int i : {w / 2, w * 2 / 3, w * 3 / 4}) {
        d.bar(x + i, -body - 3, 4, 6, teal5);
        d.bar(x + i, -body - 1, 4, 4, p.dice.pick(2) ? violet4 : gold4);
    }
}
void bottles(Prop& p) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, night4);
    d.bar(p.left + 2, -p.high + 2, p.wide - 4, p.high - 4, blue1);
    for (int i = 0; i < 6; ++i) d.bar(p.left + 6 + i * 2, -p.high + 8 + i, 2, 9, blue2);
    for (int y : {-p.high / 2, -3}) {
        goods(d, p.left + 4, y, p.wide - 8, p.dice, 10);
        d.bar(p.left + 2, y, p.wide - 4, 1, steel2);
    }
}
void showcase(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h / 3, w, h / 3, earth3);
    d.bar(x + 1, -h, w - 2, h * 2 / 3 + 1, teal2);
    d.bar(x + 1, -h, w - 2, 1, steel5);
    d.bar(x + 1, -h, 1, h * 2 / 3, steel4);
    d.bar(x + w - 2, -h, 1, h * 2 / 3, steel4);
    if (p.sprite.frame) {  // frame 1: a toy boat
        d.part(red3, polygon({{-9, -h * 0.5}, {9, -h * 0.5}, {6, -h * 0.36}, {-6, -h * 0.36}}));
        d.part(steel5, polygon({{0, -h * 0.9}, {7, -h * 0.54}, {0, -h * 0.54}}));
        d.bar(-1, -h * 0.92, 1, h * 0.42, earth3);
    } else {
        d.part(gold3, star(x + w * 0.3, -h * 0.56, 5, 2.4, 5));
        d.part(steel4, polygon({{x + w * 0.56, -h * 0.4}, {x + w * 0.68, -h * 0.8}, {x + w * 0.8, -h * 0.4}}));
    }
    // Labels with a number but without a name.
    for (const double at : p.sprite.frame ? std::vector{0.5} : std::vector{0.3, 0.68}) {
        d.bar(x + w * at - 5, -h / 3 + 3, 10, 3, steel5);
        d.bar(x + w * at - 4, -h / 3 + 4, 2, 1, night3);
    }
    d.line({x + 4.0, -h * 0.5}, {x + 10.0, -h + 3.0}, teal5);
}
void model_dome(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h / 3, w, h / 3, earth3);
    const Shape glass = ellipse(0, -h / 3, w / 2.0 - 1, h * 0.64) - box(-w, -h / 3, w, h);
    d.part(flat(blue5), glass);
    d.part(flat(gold5), glass.scaled(0.9, 0.92).moved(0, -1));
    for (int i : {-9, -3, 3}) {
        const int high = 7 + (i + 9) % 5;
        d.bar(i, -h / 3 - high, 5, high, i % 2 ? violet3 : violet4);
        for (int y = -h / 3 - high + 2; y < -h / 3 - 2; y += 3)
            d.bar(i + 1, y, 1, 1, gold4), d.bar(i + 3, y, 1, 1, gold4);
    }
    d.bar(-w / 2 + 6, -h * 0.66, 1, 6, steel5);
}
void model_moon(Prop& p) {
    Drawing& d = p.d;
    const int w = p.wide, h = p.high;
    d.part(earth3, limb({{0, -2, 3}, {0, -h * 0.3, 1.6}}));
    d.bar(-7, -2, 14, 2, earth2);
    d.part(steel3, ellipse(0, -h * 0.62, w * 0.46, w * 0.46));
    d.part(inside(flat(steel2)), ellipse(-3, -h * 0.66, 3, 3));
    d.part(inside(flat(steel2)), ellipse(5, -h * 0.54, 2, 2));
    constexpr struct {
        int x, y;
        Colour town;
    } flags[] = {{-7, 1, red3}, {-2, -6, gold3}, {4, -8, violet3}, {8, -1, green3}, {-1, 8, teal3}, {4, 4, earth3}};
    for (const auto& [x, y, town] : flags) {
        d.bar(x, -h * 0.62 + y - 3, 1, 4, night1);
        d.bar(x + 1, -h * 0.62 + y - 3, 2, 2, town);
    }
    d.dot(-6, -h * 0.62 + 6, night1);  // a hole for a seventh flag
}
void brazier(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(steel2, polygon({{-w * 0.3, -h * 0.4}, {w * 0.3, -h * 0.4}, {w * 0.6, 0}, {-w * 0.6, 0}}));
    p.d.part(steel3, polygon({{-w, -h * 0.56}, {w, -h * 0.56}, {w * 0.5, -h * 0.34}, {-w * 0.5, -h * 0.34}}));
}
void fire_basin(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel1, ellipse(0, -h * 0.4, w, h * 0.38));
    for (const double k : {-0.92, -0.7, -0.4, 0.0, 0.4, 0.7, 0.92})  // the stones of its side
        d.part(inside(flat(night4)), box(w * k, -h * 0.4, w * k + 1, 0));
    d.part(steel2, ellipse(0, -h * 0.5, w, h * 0.36));
    for (int i = 0; i < 16; ++i) {  // the stones of its rim
        const double x = maths::cos(pi * i / 8), y = maths::sin(pi * i / 8);
        d.line({w * 0.84 * x, h * (0.3 * y - 0.5)}, {w * 0.97 * x, h * (0.35 * y - 0.5)}, steel1);
    }
    d.part(flat(night2), ellipse(0, -h * 0.5, w * 0.82, h * 0.28));
    d.part(inside(flat(night4)), ellipse(0, -h * 0.44, w * 0.7, h * 0.2));  // ash
    d.part(inside(flat(steel1)), ellipse(-w * 0.1, -h * 0.46, w * 0.5, h * 0.13));
    for (int i = 0; i < 34; ++i) {  // charcoal, and embers in its middle
        const auto out = p.dice.between(0, 1), turn = p.dice.between(0, 2 * pi);
        const double x = w * 0.6 * out * maths::cos(turn), y = h * (0.18 * out * maths::sin(turn) - 0.47);
        d.bar(x - 2, y, 5, 3, night2);
        d.bar(x - 1, y, 3, 1, out < 0.45 && i % 3 ? (i % 2 ? alight(red4) : alight(gold4)) : night4);
    }
}
void flame(Prop& p) {
    const double w = p.wide / 2.0, h = p.high, s = maths::sin(p.sprite.frame * 1.57) * 1.6;
    const Ramp r = p.says("violet")  ? Ramp::violet
                   : p.says("blue")  ? Ramp::blue
                   : p.says("white") ? Ramp::steel
                   : p.says("gold")  ? Ramp::gold
                                     : Ramp::red;
    const double foot = p.says("camp") ? -4 : -h * 0.54;
    const double high = h + foot;
    const auto tongue = [&](double k, Colour c) {
        p.d.part(edgeless(c), smooth({{0, foot},
                                      {-w * 0.66 * k, foot - high * 0.3 * k},
                                      {-w * 0.3 * k, foot - high * 0.6 * k},
                                      {s, foot - high * k},
                                      {w * 0.36 * k, foot - high * 0.54 * k},
                                      {w * 0.66 * k, foot - high * 0.3 * k}}));
    };
    tongue(1, of(r, 3));
    tongue(0.74, of(r, 4));
    tongue(0.44, r == Ramp::red ? gold5 : of(r, 5));
}
void camp_fire(Prop& p) {
    p.d.part(earth3, limb({{-9, -2, 2}, {8, -6, 2}}));
    p.d.part(earth4, limb({{9, -2, 2}, {-8, -6, 2}}));
    for (double x : {-10.0, -5.0, 5.0, 10.0}) p.d.part(steel2, ellipse(x, -1.5, 2.6, 2));
}
void soup_pot(Prop& p) {  // a large pot of soup over a low fire
    Drawing& d = p.d;
    const double w = p.wide / 2.0 - 2, h = p.high, s = p.sprite.frame % 2;
    for (double x : {-9.0, -3.0, 4.0, 10.0}) {
        d.part(flat(red4), ellipse(x, -3 - s, 3.4, 3.6));
        d.part(flat(gold4), ellipse(x, -2.4, 1.8, 2.4));
    }
    d.part(steel1, smooth({{-w, -h * 0.66},
                           {-w * 0.94, -h * 0.3},
                           {-w * 0.5, -5},
                           {w * 0.5, -5},
                           {w * 0.94, -h * 0.3},
                           {w, -h * 0.66}}));
    d.part(steel3, ellipse(0, -h * 0.68, w, h * 0.17));
    d.part(flat(red3), ellipse(0, -h * 0.67, w - 2.4, h * 0.11));
    for (double x : {-7.0, -1.0, 6.0}) d.part(flat(gold4), ellipse(x + s, -h * 0.67, 1.8, 1.2));
    d.part(earth4, limb({{5, -h * 0.66, 1.4}, {11, -h + 2, 1.6}}));  // the spoon
}
void forge(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.part(steel1, polygon({{x + 4.0, -h * 0.6}, {-6, -h + 1.0}, {6, -h + 1.0}, {x + w - 4.0, -h * 0.6}}));
    front(d, x, -h * 0.62, w, int(h * 0.62), steel2);
    for (int y = -h / 2; y < -3; y += 5) d.bar(x + 1, y, w - 2, 1, steel1);
    d.bar(x + 6, -h / 2, w - 12, 10, night1);
    for (int i = 0; i < 12; ++i) {
        const auto across = p.dice.pick(w - 16);
        const auto down = p.dice.pick(5);
        d.bar(x + 7 + across, -h / 2 + 4 + down, 3, 2, (i + p.sprite.frame) % 3 ? red4 : gold4);
    }
}
void stove_iron(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, -3, -h, 6, h / 3, night5);
    front(d, x, -h * 2 / 3, w, h * 2 / 3 - 3, night4);
    d.bar(x + 1, -3, 3, 3, night3);
    d.bar(x + w - 4, -3, 3, 3, night3);
    d.bar(x + 5, -h / 2, w - 10, 10, night1);
    d.bar(x + 6, -h / 2 + 4, w - 12, 5, p.sprite.frame % 2 ? gold4 : gold3);
    d.bar(x + 6, -h / 2 + 2, w - 12, 2, red3);
    d.bar(x - 1, -h * 2 / 3, w + 2, 2, steel1);
}
void basin(Prop& p, Colour c, Colour inner) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(c, smooth({{-w, -h * 0.72},
                      {-w * 0.86, -h * 0.2},
                      {-w * 0.6, -1},
                      {w * 0.6, -1},
                      {w * 0.86, -h * 0.2},
                      {w, -h * 0.72}}));
    d.part(lighter(c), ellipse(0, -h * 0.74, w, h * 0.24));
    d.part(flat(inner), ellipse(0, -h * 0.72, w - 2.4, h * 0.24 - 2));
    d.part(inside(flat(lighter(inner))), ellipse(-w * 0.2, -h * 0.74, w * 0.5, h * 0.08));
}
void duck(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(gold4, ellipse(w * 0.4, -h * 0.84, 4, 3));
    p.d.part(gold4, ellipse(w * 0.3, -h + 1.6, 2.4, 2.4));
    p.d.dot(w * 0.3 - 3, -h + 2, red4);
}
void bathtub(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    basin(p, steel5, blue3);
    for (int i = 0; i < 5; ++i) d.part(flat(steel5), ellipse(-w * 0.5 + i * w * 0.16, -h * 0.76 - i % 2 * 2, 3, 2.4));
    duck(p);
}
void wash_tub(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    basin(p, earth3, blue3);
    for (int i = 0; i < 5; ++i) p.d.part(flat(steel5), ellipse(-w * 0.5 + i * w * 0.16, -h * 0.76 - i % 2 * 2, 3, 2.4));
    if (p.sprite.frame) return duck(p);
    constexpr Colour sails[] = {red4, gold4, teal4, green4, violet4};
    for (int i = 0; i < 9; ++i) {  // toy boats
        const double x = -w + 4 + i * 2.6, y = -h * 0.7 - i % 3 * 2 + 1;
        p.d.bar(x, y, 3, 1, earth2);
        p.d.bar(x + 1, y - 2, 1, 2, sails[i % 5]);
    }
    p.d.bar(w * 0.44, -h * 0.72, 6, 3, earth4);  // a boat made of an old door
    p.d.dot(w * 0.44 + 4, -h * 0.72 + 1, gold4);
}
void water_trough(Prop& p) { basin(p, earth3, blue3); }
void tree_basin(Prop& p) { basin(p, steel3, green3); }
void basin_burst(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    basin(p, steel3, earth2);
    p.d.part(flat(night1), polygon({{2, -h * 0.6}, {8, -h * 0.5}, {4, 0}, {-2, 0}}));
    for (double x : {-0.7, -0.2, 0.5})
        p.d.part(earth4, limb({{w * x, -h * 0.74, 2}, {w * x * 1.3, -h * 0.3, 1.6}, {w * x * 1.5, -1, 1}}));
}
void chest(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h * 0.6, w, int(h * 0.6), earth3);
    d.part(earth4, smooth({{x + 0.0, -h * 0.56},
                           {x + 1.0, -h * 0.86},
                           {x + 5.0, -h + 0.0},
                           {x + w - 5.0, -h + 0.0},
                           {x + w - 1.0, -h * 0.86},
                           {x + w + 0.0, -h * 0.56}}));
    d.bar(x + 4, -h + 1, 3, h - 1, steel2);
    d.bar(x + w - 7, -h + 1, 3, h - 1, steel2);
    d.bar(-3, -h * 0.66, 6, 7, gold4);
    d.bar(-1, -h * 0.56, 2, 3, night1);
}
void vault_treasure(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h * 0.6, w, int(h * 0.6), steel2);
    d.bar(x + 2, -h, w - 4, h / 2 - 1, steel1);
    d.bar(x + 3, -h * 0.6 + 1, w - 6, 5, blue5);
    d.bar(x + 5, -h * 0.6 - 4, w - 10, 5, blue4);
    d.bar(x + 8, -h * 0.6 - 7, w - 16, 3, blue3);
}
void cooler(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h * 0.6, w, int(h * 0.6), red3);
    d.bar(x - 1, -h, w + 2, h / 2 - 2, steel5);
    d.bar(x - 1, -h / 2 - 3, w + 2, 2, steel4);
    d.bar(x + w / 2 - 5, -h + 2, 10, 2, steel3);
}
void parcel(Prop& p) {  // a parcel with a lot of ribbon
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high * 2 / 3;
    front(d, x, -h, w, h, violet3);
    d.bar(x, -h, w, 3, violet4);
    d.bar(x, -h / 2, w, 2, gold4);
    for (const int at : {3, w / 2 - 2, w - 6}) {
        d.bar(x + at, -h, 3, h, gold4);
        d.bar(x + at, -h, 3, 3, gold5);
    }
    d.pair(gold4, ellipse(4.6, -h - 2, 4.4, 2.8));
    d.part(gold5, ellipse(0, -h - 1, 2, 2));
}
void wood_box(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h * 0.6, w, int(h * 0.6), earth3);
    for (int i = 3; i < w - 4; i += 6) {
        d.part(earth5, ellipse(x + i + 2.0, -h * 0.66, 3.2, 3));
        d.dot(x + i + 2, -h * 0.68, earth3);
    }
    front(d, x, -h * 0.5, w, h / 2, earth3);
    boards(d, x, -h / 2 + 1, w, h / 2 - 2, 7, earth2);
}
void medicine(Prop& p) {
    front(p.d, p.left, -p.high, p.wide, p.high, steel5);
    p.d.bar(0, -p.high + 2, 1, p.high - 4, steel3);
    p.d.bar(-3, -p.high + 7, 7, 15, green4);
    p.d.bar(-7, -p.high + 11, 15, 7, green4);
    p.d.bar(-4, -p.high / 3, 2, 4, steel2);
    p.d.bar(3, -p.high / 3, 2, 4, steel2);
}
void work_top(Prop& p, Colour top, Colour light, Colour edge, Colour under, Colour legs) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high - 5;
    d.bar(x, -h, w, 11, top);
    d.bar(x, -h, w, 1, light);
    d.bar(x, -h + 11, w, 3, edge);
    d.bar(x + 2, -h + 14, w - 4, h - 16, under);
    for (int s : {x + 1, x + w - 6}) front(d, s, -h + 13, 5, h - 13, legs);
}
void workbench(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high - 5;
    work_top(p, earth4, earth5, earth2, earth1, earth3);
    front(d, x + 4, -h - 4, 10, 8, steel2);
    d.bar(x + 2, -h - 1, 14, 2, steel4);
    if (p.sprite.frame) {  // frame 1: three hammers, each smaller than the one before, and a biscuit
        for (int i = 0; i < 3; ++i) {
            const int at = x + 20 + 9 * i - i * i / 2, head = 7 - 2 * i;
            d.bar(at + head / 2, -h + 3, 1, 8 - 2 * i, red3);
            d.bar(at, -h + 1, head, 3 - i / 2, steel4);
            d.bar(at, -h + 1, head, 1, steel5);
        }
        d.part(gold3, ellipse(x + w - 6, -h + 5, 3.4, 2.8));
        d.dot(x + w - 7, -h + 4, earth1);
        d.dot(x + w - 5, -h + 6, earth1);
        return;
    }
    d.part(gold3, star(x + w * 0.46, -h + 5, 4.4, 2.8, 8));
    d.part(steel4, star(x + w * 0.58, -h + 7, 3, 2, 7));
    d.line({x + w * 0.7, -h + 7.0}, {x + w * 0.8, -h + 2.0}, steel5);
    d.bar(x + w * 0.66, -h + 6, 4, 2, red3);
    d.line({x + w * 0.84, -h + 8.0}, {x + w * 0.94, -h + 4.0}, steel5);
}
void tablet_table(Prop& p) {
    work_top(p, steel3, steel5, steel1, steel2, steel2);
    for (int row : {-15, -7}) tavi_signs(p.d, p.left + 2, row, p.wide - 4, p.dice, steel1);
    goods(p.d, p.left + 8, -(p.high - 5) + 5, p.wide - 18, p.dice, 8);
}
void on_posts(Prop& p, Colour c) {  // a board on two posts
    for (int x : {p.left + 3, p.left + p.wide - 6}) p.d.bar(x, -p.high / 2, 3, p.high / 2, lighter(c, -1));
    front(p.d, p.left, -p.high, p.wide, p.high * 2 / 3, c);
}
void notice_closed(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    on_posts(p, earth3);
    d.bar(x + 2, -h + 2, w - 4, h * 2 / 3 - 4, steel5);
    d.bar(x + 4, -h + 4, w - 8, 1, steel2);
    d.bar(x + 4, -h + 7, w - 10, 1, steel2);
    d.part(red3, ellipse(x + w - 7.0, -h * 0.44, 3, 3));
}
void notice(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const Colour frame = p.says("purple") ? violet3 : p.says("green") ? green3 : earth3;
    on_posts(p, frame);
    d.bar(x + 2, -h + 2, w - 4, h * 2 / 3 - 4, earth4);
    if (p.sprite.sibling) {
        constexpr Colour papers[] = {steel5, gold5, teal5, skin5};
        for (int at = 3, i = p.sprite.sibling; at + 5 < w - 2; ++i) {
            const int wide = std::min(5 + p.dice.pick(4), w - 3 - at), high = 6 + p.dice.pick(7),
                      top = -h + 3 + p.dice.pick(3);
            d.bar(x + at, top, wide, high, papers[i % 4]);
            for (int row = 2; row < high - 1; row += 2)
                d.bar(x + at + 1, top + row, wide - 2 - p.dice.pick(2), 1, earth4);
            at += wide + 1;
        }
        return;
    }
    d.bar(x + 3, -h + 4, 8, 10, gold5);
    d.bar(x + 13, -h + 3, 7, 9, steel5);
    d.bar(x + 5, -h + 6, 4, 1, earth3);
    d.bar(x + 5, -h + 8, 5, 1, earth3);
    d.bar(x + 14, -h + 5, 5, 1, steel2);
    d.bar(x + 14, -h + 7, 3, 1, steel2);
    d.bar(x + 14, -h + 13, 8, 4, teal5);
}
void name_board_beach(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    on_posts(p, earth3);
    d.bar(x + 2, -h + 2, w - 4, h * 2 / 3 - 4, teal3);
    d.bar(x + 2, -h / 2 - 1, w - 4, 4, gold5);
    d.part(gold4, ellipse(x + w * 0.7, -h + 8, 3, 3));
    d.part(flat(green3), ellipse(x + w * 0.3, -h + 8, 5, 3));
    d.bar(x + w * 0.3, -h + 9, 2, 8, earth3);
}
void name_board_trail(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    on_posts(p, earth3);
    d.bar(x + 2, -h + 2, w - 4, h * 2 / 3 - 4, night3);
    // A child's drawing: three houses, the third one the largest.
    int at = x + 4;
    for (int size : {5, 6, 11}) {
        const int foot = -h * 0.4;
        d.bar(at, foot - size * 0.6, size, size * 0.6, violet4);
        for (int i = 0; i <= size / 2; ++i) d.bar(at + i, foot - size * 0.6 - i - 1, size - 2 * i, 1, violet3);
        d.bar(at + size / 2, foot - 2, 1 + size / 8, 2, gold5);
        at += size + 2;
    }
}
// An old sign on which one letter is new: in frame 0 a wrong one, in frame 1 the right one.
void crooked_board(Prop& p) {
    Drawing& d = p.d;
    for (int x : {-11, 9}) d.bar(x, -12, 3, 12, earth2);
    d.part(earth4, polygon({{-15, -27}, {15, -22}, {14, -8}, {-15, -13}}));
    d.rows(-12, -23, "###\n#  #\n#  #\n#  #\n###", {{'#', earth1}});
    d.rows(-6, -22, "###\n #\n #\n #\n###", {{'#', earth1}});
    d.rows(-1, -21, "####\n  #\n #\n#\n####", {{'#', earth1}});
    d.rows(5, -20, p.sprite.frame == 0 ? " ###\n##  #\n#   #\n#  ##\n ###" : " ###\n  #\n  #\n  #\n ###",
           {{'#', red4}});
}
void sign_danger(Prop& p) {
    Drawing& d = p.d;
    d.bar(-1, -p.high / 2, 3, p.high / 2, steel2);
    d.part(gold4, polygon({{0, -p.high + 0.0}, {p.wide / 2.0, -p.high * 0.42}, {-p.wide / 2.0, -p.high * 0.42}}));
    d.rows(-2, -p.high + 6, "  n\n nn\nnnnn\n nn\n n", {{'n', night1}});
}
void signpost_burnt(Prop& p) {
    Drawing& d = p.d;
    d.bar(-1, -p.high / 2, 3, p.high / 2, steel2);
    d.part(night5, polygon({{-10, -p.high + 4.0},
                            {8, -p.high + 2.0},
                            {12, -p.high + 7.0},
                            {7, -p.high + 12.0},
                            {-10, -p.high + 11.0}}));
    d.part(night4, polygon({{10, -p.high * 0.56},
                            {-7, -p.high * 0.6},
                            {-11, -p.high * 0.48},
                            {-6, -p.high * 0.38},
                            {9, -p.high * 0.4}}));
    d.bar(-6, -p.high + 6, 9, 1, earth3);
}
void wall_sign_sewer(Prop& p) {
    Drawing& d = p.d;
    d.bar(-1, -p.high / 2, 3, p.high / 2, steel2);
    front(d, p.left, -p.high, p.wide, p.high, blue2);
    d.rows(-8, -12, "    w\n    ww\nwwwwwww\n    ww\n    w", {{'w', steel5}});
    d.bar(2, -8, 6, 2, steel5);
}
void mailbox(Prop& p) {
    p.d.bar(-1, -p.high / 2, 3, p.high / 2, earth3);
    p.d.part(gold3, smooth({{-7, -p.high * 0.44},
                            {-7, -p.high * 0.8},
                            {-3, -p.high + 1.0},
                            {4, -p.high + 1.0},
                            {7, -p.high * 0.8},
                            {7, -p.high * 0.44}}));
    for (double slot : {0.78, 0.6}) p.d.bar(-4, -p.high * slot, 8, 2, night1);
    p.d.bar(6, -p.high + 1, 2, 7, red4);
}
void scope(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    for (double x : {-0.6, 0.6, 0.0})
        d.part(p.says("shell") ? earth4 : steel2, limb({{0, -h * 0.5, 1.4}, {x * w, -1, 1}}));
    d.part(p.says("shell") ? skin4 : gold3,
           limb({{-w * 0.6, -h * 0.5, 2.4}, {w * 0.5, -h * 0.84, p.says("shell") ? 5.0 : 4.0}}));
    if (p.says("shell"))  // the turns of the shell
        for (int i = 0; i < 5; ++i)
            d.part(skin4, ellipse(w * (-0.62 + 0.25 * i), -h * (0.5 + 0.08 * i), 1.8, 2.2 + 0.9 * i, -30));
    d.part(flat(blue4), ellipse(w * 0.62, -h * 0.88, 2, 2.6, -30));
}
void scope_capped(Prop& p) {  // a telescope with a cap on it; it points at the windows across the street
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    for (double x : {-0.6, 0.6, 0.0}) d.part(steel2, limb({{0, -h * 0.6, 1.4}, {x * w, -1, 1}}));
    d.part(gold3, limb({{-w * 0.8, -h * 0.68, 2.4}, {w * 0.5, -h * 0.74, 4}}));
    d.part(steel4, box(w * 0.5, -h * 0.74 - 5, w * 0.5 + 4, -h * 0.74 + 5));
    d.bar(w * 0.5 + 1, -h * 0.74 - 3, 1, 5, steel5);
}
void lectern(Prop& p, Colour leaf) {
    front(p.d, -2, -p.high / 2, 5, p.high / 2, earth3);
    p.d.bar(-6, -2, 13, 2, earth2);
    p.d.part(leaf, polygon({{p.left + 0.0, -p.high * 0.5},
                            {p.left + 3.0, -p.high + 0.0},
                            {-p.left - 3.0, -p.high + 0.0},
                            {-p.left + 0.0, -p.high * 0.5}}));
}
void star_chart_stand(Prop& p) {
    Drawing& d = p.d;
    lectern(p, blue1);
    for (int i = 0; i < 9; ++i) {
        const auto across = p.dice.between(p.left + 5.0, -p.left - 6.0);
        const auto down = p.dice.pick(p.high / 2 - 4);
        d.dot(across, -p.high + 3 + down, i % 3 ? blue5 : gold5);
    }
}
void guest_book(Prop& p) {
    Drawing& d = p.d;
    lectern(p, steel5);
    d.bar(0, -p.high + 1, 1, p.high / 2, steel2);
    for (int y = -p.high + 4; y < -p.high / 2 - 2; y += 3) {
        d.bar(-8, y, 6, 1, steel2);
        d.bar(3, y, 6, 1, steel2);
    }
}
void plush_box(Drawing& d) {
    front(d, -8, -7, 16, 7, earth4);
    d.bar(-8, -7, 16, 1, earth5);
    d.bar(-3, -4, 7, 3, steel5);  // a name plate
    d.bar(-2, -3, 4, 1, blue3);
}
void plush_face(Drawing& d, double x, double y) {
    d.bar(x - 3, y - 2, 2, 2, night1);
    d.bar(x + 2, y - 2, 2, 2, night1);
    d.bar(x - 1, y + 2, 2, 1, night1);
}
void plush_cat(Prop& p) {
    Drawing& d = p.d;
    plush_box(d);
    const double y = -p.high * 0.56;
    d.pair(violet4, polygon({{1, y - 4}, {6, y - 9}, {7, y - 1}}));
    d.part(violet4, ellipse(0, y, 7, 6));
    plush_face(d, 0, y);
}
void plush_cow(Prop& p) {
    Drawing& d = p.d;
    plush_box(d);
    const double y = -p.high * 0.56;
    d.pair(gold5, polygon({{2, y - 4}, {5, y - 9}, {6, y - 3}}));
    d.pair(earth3, ellipse(8, y - 2, 2.6, 1.8));
    d.part(steel5, ellipse(0, y, 7, 6));
    d.part(inside(flat(earth3)), ellipse(4, y - 3, 4, 3.6));
    d.part(inside(flat(skin4)), ellipse(0, y + 4, 5, 2.6));
    plush_face(d, 0, y);
}
void plush_mug(Prop& p) {
    Drawing& d = p.d;
    plush_box(d);
    const double y = -p.high * 0.56;
    d.part(red4, ellipse(6, y, 3.4, 3.4) - ellipse(6, y, 1.6, 1.6));
    d.part(red4, box(-6, y - 5, 5, y + 5));
    d.part(flat(steel5), ellipse(-0.5, y - 5, 5, 1.6));
    plush_face(d, 0, y);
}
void plush_robot(Prop& p) {
    Drawing& d = p.d;
    plush_box(d);
    const double y = -p.high * 0.56;
    d.part(teal4, box(-6, y - 5, 6, y + 5));
    d.bar(0, y - 9, 1, 4, steel3);
    d.bar(-1, y - 9, 3, 2, red4);
    plush_face(d, 0, y);
}
void plush_star(Prop& p) {
    Drawing& d = p.d;
    plush_box(d);
    const double y = -p.high * 0.56;
    d.part(gold4, star(0, y, 9, 4.6, 5));
    plush_face(d, 0, y);
}
void plush_worm(Prop& p) {
    Drawing& d = p.d;
    plush_box(d);
    const double y = -p.high * 0.56;
    d.part(green4, limb({{-6, y + 4, 3}, {-2, y + 2, 3.4}, {2, y, 3.8}, {4, y - 4, 4}}));
    d.part(inside(flat(red4)), limb({{-2, y - 1, 1}, {6, y + 2, 1}}));  // a red scarf
    d.bar(-1, y, 2, 4, red4);
    plush_face(d, 4, y);
}
// Small plushies, as they sit under a window once Zorar has bought them. This draws their eyes.
void small_eyes(Drawing& d, int x, int y) {
    d.dot(x - 2, y, night1);
    d.dot(x + 1, y, night1);
}
void name_plate(Prop& p) {  // a plate with "DEREZE", painted by Viriv, who has made a mistake in the Z
    p.d.bar(-12, -12, 25, 8, gold5);
    p.d.rows(-11, -11,
             "tt  ttt tt  ttt     ttt\n"
             "t t t   t t t   zzz t  \n"
             "t t tt  tt  tt    z tt \n"
             "t t t   t t t    z  t  \n"
             "tt  ttt t t ttt z   ttt\n"
             "                zzz    ",
             {{'t', teal2}, {'z', red3}});
}
void small_star(Prop& p) {
    p.d.part(gold4, star(0, -7, 6, 3.2, 5));
    small_eyes(p.d, 0, -7);
}
void small_peach(Prop& p) {
    p.d.part(red5, ellipse(0, -6, 4.6, 4));
    p.d.bar(0, -12, 3, 2, green4);
    small_eyes(p.d, 0, -6);
}
void small_teddy(Prop& p) {
    p.d.pair(earth4, ellipse(3.4, -10, 1.8, 1.8));
    p.d.part(earth4, ellipse(0, -6, 4.4, 4.2));
    small_eyes(p.d, 0, -7);
}
void small_pair(Prop& p) {
    p.d.part(blue4, ellipse(-4, -6, 4, 4.4));
    p.d.part(gold4, ellipse(4, -6, 4, 4));
    small_eyes(p.d, -3, -7);
    small_eyes(p.d, 4, -7);
}
void lamb(Drawing& d, double x, double y, double k) {
    for (const double leg : {-5.2, -2.4, 3.0, 5.8})
        d.part(night4, limb({{x + leg * k, y - 5 * k, 1.2 * k}, {x + leg * k, y - 1, 1.2 * k}}));
    Shape wool = ellipse(x, y - 9.4 * k, 8 * k, 4.8 * k);
    for (const Point tuft : {Point{-6.6, -11.6},
                             {-3, -13.8},
                             {1.4, -14},
                             {5.4, -12.4},
                             {8, -9},
                             {6.6, -5.8},
                             {2.4, -4.8},
                             {-2.2, -4.8},
                             {-6.4, -6.4}})
        wool = wool + ellipse(x + tuft.x * k, y + tuft.y * k, 2.6 * k, 2.4 * k);
    d.part(steel5, wool);
    for (const Point curl : {Point{-3, -11}, {2, -11.6}, {5.6, -9}, {-0.4, -8}})
        d.bar(x + curl.x * k, y + curl.y * k, 2, 1, steel3), d.dot(x + curl.x * k + 2, y + curl.y * k - 1, steel3);
    d.part(night5, ellipse(x - 10 * k, y - 7.4 * k, 2.8 * k, 3.8 * k, 25));
    d.part(night4, ellipse(x - 6.8 * k, y - 9.4 * k, 2.2 * k, 1.1 * k, 25));  // an ear
    d.part(steel5, ellipse(x - 9.4 * k, y - 11 * k, 2.2 * k, 1.4 * k));
    d.dot(x - 11 * k, y - 8.4 * k, steel5);
}
void sheep(Prop& p) {
    const double h = p.high;
    lamb(p.d, 2, 0, h / 17);
}
void pen_lambs(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0;
    lamb(d, -8, -3, 0.8);
    lamb(d, 10, -3, 0.8);
    for (int y : {-11, -5}) {
        d.bar(-w, y, p.wide, 2, earth4);
        d.bar(-w, y, p.wide, 1, earth5);
    }
    for (int x = 0; x <= p.wide; x += 14) front(d, -w + x, -14, 3, 14, earth4);
    for (const int x : {-11, 7}) {  // two lambs look over the fence
        for (const double side : {-4.4, 4.4}) d.part(night5, ellipse(x + side, -16, 2, 1.2));
        d.part(night5, ellipse(x, -14.5, 3.4, 3.8));
        for (const int side : {-2, 1}) d.bar(x + side, -16, 1, 2, steel5);
    }
}
void crab(Prop& p) {
    p.d.rows(-7, -9,
             ".lr.........rr.\n"
             "l.rr.......rr.r\n"
             "lrr..w...w..rrr\n"
             ".rr..b...b..rr.\n"
             "..rr.llRRR.rr..\n"
             "...rlllRRRRr...\n"
             "..rRlRRRRRRRr..\n"
             ".o.rRRRRRRRr.o.\n"
             "o.o..ooooo..o.o",
             {{'l', red5}, {'R', red4}, {'r', red3}, {'o', red2}, {'w', steel5}, {'b', night1}});
}
void surf_boards(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    constexpr Colour c[] = {red4, teal4, gold4, violet4};
    for (int i = 0; i < 4; ++i) {
        const Shape board = smooth({{x + 7.0 + i * 13, -h + 1.0},
                                    {x + 12.5 + i * 13, -h * 0.6},
                                    {x + 11.0 + i * 13, -2},
                                    {x + 3.0 + i * 13, -2},
                                    {x + 1.5 + i * 13, -h * 0.6}});
        d.part(c[i], p.sprite.frame && i == 2 ? board - ellipse(x + 12.5 + i * 13, -h * 0.72, 4, 4)
                                              : board);  // frame 1: somebody has bitten into the third board
        d.bar(x + 6 + i * 13, -h + 5, 2, h - 8, steel5);
    }
    front(d, x, -h / 3, w, 4, earth4);
    front(d, x, -5, w, 4, earth4);
}
void lifeguard_chair(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int s : {x + 2, x + w - 6}) front(d, s, -h * 0.7, 4, int(h * 0.7), steel5);
    for (int y = -h / 2; y < -3; y += 9) d.bar(x + 4, y, w - 8, 3, steel4);
    front(d, x, -h * 0.7, w, 5, steel5);
    front(d, x + 3, -h, w - 6, int(h * 0.32), red3);
    d.bar(-2, -h + 4, 4, 10, steel5);
    d.bar(-5, -h + 7, 10, 4, steel5);
}
void jetty_surf(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int i = 0; i < w; i += 8) front(d, x + i, -h + 8, 8, h - 18, earth4);
    for (int i = 3; i < w; i += 24) front(d, x + i, -h, 4, h, earth3);
    d.part(red4, ellipse(w / 2 - 9, -7, 7, 5) - ellipse(w / 2 - 9, -7, 3, 2));
}
void shell_star(Prop& p) {
    const int h = p.high;
    p.d.part(red4, star(0, -h / 2.0, 5.6, 2.4, 5, 12));
    p.d.dot(-1, -h / 2 - 1, red5);
}
void sir_button(Prop& p) {
    Drawing& d = p.d;
    d.part(flat(red5),
           polygon({{-4, -5}, {-11, -17}, {-9, -22}, {-5, -25}, {0, -26}, {5, -25}, {9, -22}, {11, -17}, {4, -5}}));
    d.pair(flat(red4), limb({{4, -6, 0.6}, {9, -18, 0.6}}) + limb({{3, -8, 0.6}, {5, -24, 0.6}}));
    d.part(skin5, ellipse(0, -3.5, 9, 3.5));
    d.pair(steel5, ellipse(3.6, -18.5, 1.8, 2));
    d.part(steel5, ellipse(0, -7, 4.4, 4.2));
    d.part(steel5, ellipse(0, -14, 5.4, 4.6));
    d.bar(-3, -10, 6, 2, blue3);
    d.bar(-3, -15, 2, 2, night1);  // one eye is a button, the other one a stitch
    d.rows(1, -15, "s s\n s\ns s", {{'s', night4}});
}
void drinks_stand(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int s : {x + 2, x + w - 6}) front(d, s, -h + 12, 4, h - 12, earth4);
    for (int y = -h + 16; y < -18; ++y) d.bar(x + 6, y, w - 12, 1, (y + 99) % 4 ? steel3 : steel1);
    front(d, x, -18, w, 18, teal3);
    boards(d, x, -16, w, 15, 9, teal2);
    d.part(gold4,
           polygon({{x - 2.0, -h + 17.0}, {x + 7.0, -h + 0.0}, {x + w - 7.0, -h + 0.0}, {x + w + 2.0, -h + 17.0}}));
    for (int i = 2; i < w; i += 4) d.line({x + 7 + i * 0.7, -h + 2.0}, {double(x + i), -h + 15.0}, gold3);
}
void net_drying(Prop& p) {
    const int x = p.left, w = p.wide, h = p.high;
    for (int s : {x + 1, x + w - 4}) front(p.d, s, -h, 3, h, earth4);
    for (int i = 4; i < w - 4; ++i)
        for (int y = 2; y < h * 0.7 - 5 * std::abs(2.0 * i / w - 1); ++y)
            if ((i + y) % 5 == 0 || (i - y + 99) % 5 == 0) p.d.bar(x + i, -h + y, 1, 1, steel3);
    if (p.says("hat"))
        p.d.rows(x + 16, -h + 10, "   eeeee\n   eeeee\n   rrrrr\neeeeeeeeeee", {{'e', earth4}, {'r', red4}});
}
void boat_dry(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(
        earth3,
        smooth({{-w, -h * 0.8}, {-w * 0.5, -h * 0.62}, {w * 0.5, -h * 0.62}, {w, -h}, {w * 0.7, -2}, {-w * 0.6, -1}}));
    d.part(
        flat(earth1),
        smooth(
            {{-w * 0.8, -h * 0.7}, {0, -h * 0.56}, {w * 0.8, -h * 0.82}, {w * 0.5, -h * 0.5}, {-w * 0.5, -h * 0.48}}));
    d.band(blue3, box(-w, -h * 0.34, w, -h * 0.22));
    d.part(earth4, limb({{-w * 0.3, -h * 0.6, 1.2}, {w * 0.2, -h + 1, 1.2}}));
}
void ship_model(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w, -3, p.wide, 3, earth3);
    d.part(earth4, polygon({{-w + 3, -10}, {w - 3, -10}, {w * 0.5, -4}, {-w * 0.6, -4}}));
    d.bar(-1, -h, 1, int(h) - 9, earth2);
    d.part(steel5, polygon({{1, -h + 1}, {w * 0.7, -12}, {1, -12}}));
    d.part(steel4, polygon({{-2, -h + 5}, {-w * 0.6, -12}, {-2, -12}}));
}
void anchor_old(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, ellipse(0, -h + 4, 4, 4) - ellipse(0, -h + 4, 2, 2));
    d.part(steel2,
           limb({{0, -h + 8, 1.8}, {0, -3, 1.8}}) + limb({{-w * 0.5, -h * 0.66, 1.4}, {w * 0.5, -h * 0.66, 1.4}}));
    d.part(earth3, limb({{-w + 2, -h * 0.34, 1.4},
                         {-w * 0.6, -5, 2.2},
                         {0, -2, 2.4},
                         {w * 0.6, -5, 2.2},
                         {w - 2, -h * 0.34, 1.4}}));
}
void bollard(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(night5, box(-3, -h * 0.7, 3, 0));
    p.d.part(night5, ellipse(0, -h * 0.76, w, 3.6));
}
void rope_coil(Prop& p) {
    const double w = p.wide / 2.0;
    for (int i = 0; i < 3; ++i)
        p.d.part(earth5, ellipse(0, -3 - i * 3, w - i, 3.6) - ellipse(0, -3.6 - i * 3, w * 0.44, 1.4));
}
void tether_cut(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(steel4, limb({{-w + 3, -h + 1, 1.2}, {-2, -h * 0.6, 1.2}, {2, -h * 0.2, 1.2}, {3, -4, 1.2}}));
    p.d.dot(2, -2, red4);
}
void rope_lookout(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (double x : {-w + 1, w - 4}) front(p.d, x, -h, 3, int(h), earth4);
    for (int i = 3; i < p.wide - 3; ++i) p.d.bar(-w + i, -h + 5 + 6 * maths::sin(3.1416 * i / p.wide), 1, 2, earth5);
    p.d.part(steel5, polygon({{-4, -h + 13}, {2, -h + 12}, {3, -h + 17}, {-3, -h + 18}}));  // a label on a string
    p.d.bar(-2, -h + 15, 4, 1, red3);
}
void driftwood(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(earth4, limb({{-w + 5, -h * 0.4, h * 0.3}, {w - 6, -h * 0.46, h * 0.26}}) +
                       limb({{w * 0.2, -h * 0.5, 2}, {w * 0.4, -h + 1, 1}}));
    d.part(flat(earth5), ellipse(-w + 4, -h * 0.4, h * 0.16, h * 0.24));
    d.bar(-w * 0.3, -h * 0.4, int(w * 0.7), 1, earth3);
}
void bones_big(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(steel4, limb({{-w + 3, -4, 2.4}, {w - 3, -6, 1.6}}));
    for (int i = 0; i < 5; ++i)
        p.d.part(steel4, limb({{-w * 0.7 + i * w * 0.34, -4, 1.6},
                               {-w * 0.62 + i * w * 0.34, -h * (0.9 - 0.1 * i), 1.4},
                               {-w * 0.4 + i * w * 0.34, -h * (0.94 - 0.1 * i), 0.8}}));
}
void firewood(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (int row = 0; row < int(h) / 6; ++row)
        for (double x = -w + 4 + row * 2; x < w - 3 - row * 2; x += 6.4) {
            p.d.part(earth3, ellipse(x, -3.4 - row * 5.4, 3.3, 3.2));
            p.d.part(inside(flat(earth5)), ellipse(x, -3.4 - row * 5.4, 2, 2));
        }
}
void milk_cans(Prop& p) {
    Drawing& d = p.d;
    // Three cans, each smaller than the last; the smallest has a medal.
    for (Point can : {Point{-13, 1}, {-1, 0.84}, {10, 0.6}}) {
        const double x = can.x, half = 6 * can.y, h = p.high * can.y;
        d.part(steel3, box(x - half, -h * 0.7, x + half, 0));
        d.part(steel4, box(x - half * 0.6, -h + 3, x + half * 0.6, -h * 0.66));
        d.part(steel4, ellipse(x, -h + 3, half * 0.8, 2));
    }
    d.rows(8, -10, "r r\nrrr\n g\nggg\n g", {{'r', red4}, {'g', gold4}});
}
void beehive(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 4; ++i) d.part(gold3, ellipse(0, -4 - i * h * 0.23, w * (1 - 0.18 * i), h * 0.16));
    d.part(flat(night1), ellipse(0, -5, 3, 3));
    if (p.says("sign")) {  // a small sign
        d.bar(-6, -h * 0.62 - 1, 12, 7, earth1);
        d.bar(-5, -h * 0.62, 10, 5, steel5);
        d.bar(-3, -h * 0.62 + 2, 6, 1, night4);
    }
    d.dot(w * 0.7, -h * 0.8, gold5);
    d.dot(-w * 0.8, -h * 0.6, gold5);
}
void pumpkin(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (double x : {-0.5, 0.5, 0.0}) p.d.part(gold3, ellipse(x * w, -h * 0.42, w * 0.5, h * 0.42));
    p.d.part(green3, limb({{0, -h * 0.8, 1.4}, {2, -h + 1, 1}}));
}
void pump_water(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(red3, box(-3, -h * 0.8, 3, 0));
    d.part(red3, limb({{3, -h * 0.6, 1.8}, {w - 2, -h * 0.54, 1.6}}));
    d.part(steel2, limb({{0, -h * 0.84, 1.6}, {-w + 2, -h + 2, 1.4}, {-w + 2, -h * 0.6, 1.2}}));
    d.bar(w - 3, -h * 0.5, 1, 6, blue5);
}
void pots_clay(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (Point q : {Point{-0.5, 0}, {0.45, 0}, {0, 0.46}}) {
        const double x = q.x * w, y = -q.y * h;
        p.d.part(
            skin2,
            smooth({{x - 4, y - 1}, {x - 7, y - 6}, {x - 4, y - 10}, {x + 4, y - 10}, {x + 7, y - 6}, {x + 4, y - 1}}));
        p.d.bar(x - 5, y - 12, 10, 3, skin4);
        p.d.bar(x - 4, y - 12, 8, 1, skin1);
    }
}
void backpack(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(green2, smooth({{-w + 1, -1}, {-w + 1, -h * 0.6}, {0, -h}, {w - 1, -h * 0.6}, {w - 1, -1}}));
    d.part(green3, box(-w + 4, -h * 0.42, w - 4, -2));
    d.bar(-2, -h * 0.5, 4, 3, gold4);
}
void anvil(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(earth3, box(-w * 0.5, -h * 0.4, w * 0.5, 0));
    p.d.part(night5, polygon({{-w, -h * 0.86},
                              {w * 0.8, -h * 0.9},
                              {w * 0.8, -h * 0.68},
                              {w * 0.3, -h * 0.58},
                              {w * 0.4, -h * 0.4},
                              {-w * 0.4, -h * 0.4},
                              {-w * 0.2, -h * 0.6}}));
    if (!p.sprite.frame) return;
    p.d.part(inside(flat(steel2)), ellipse(w * 0.1, -h * 0.9, 5, 4.6));  // a dent, and a word beside it
    p.d.part(inside(flat(night1)), ellipse(w * 0.1, -h * 0.92, 4, 3.6));
    for (int i = 0; i < 4; ++i) p.d.bar(-w * 0.4 + 1 + 2 * i, -7 + i % 2, 1, 3 - i % 2, skin5);
}
void cleaning_cart(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(blue3, box(-w + 2, -h * 0.5, w - 4, -5));
    d.part(gold4, box(-w + 4, -h * 0.66, -2, -h * 0.46));
    d.part(earth4, limb({{w * 0.4, -h * 0.5, 1}, {w * 0.7, -h + 4, 1}}));
    d.part(steel5, ellipse(w * 0.74, -h + 4, 4, 3.4));
    d.part(night4, ellipse(-w + 6, -2.6, 2.6, 2.6));
    d.part(night4, ellipse(w - 7, -2.6, 2.6, 2.6));
}
void tent(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(green3, polygon({{-w, -1}, {-w * 0.16, -h}, {w * 0.3, -h * 0.94}, {w, -1}}));
    d.part(flat(gold4), polygon({{-w * 0.56, -1}, {-w * 0.14, -h * 0.8}, {w * 0.16, -1}}));
    d.part(inside(flat(gold5)), ellipse(-w * 0.16, -h * 0.26, 5, 6));
    d.part(green2, polygon({{-w * 0.14, -h * 0.84}, {w * 0.26, -1}, {w * 0.1, -1}}));
}
void merchant_camp(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(violet3, polygon({{-w, -8}, {w * 0.6, -10}, {w * 0.8, -1}, {-w * 0.9, 0}}));
    d.part(earth5, ellipse(-w * 0.5, -10, 7, 7));
    d.part(red3, ellipse(-w * 0.1, -9, 6, 6));
    d.part(earth4, limb({{w * 0.5, -4, 1}, {w * 0.4, -h * 0.8, 1}}));
    d.part(gold4, smooth({{-w * 0.2, -h * 0.6}, {w * 0.4, -h}, {w, -h * 0.6}, {w * 0.4, -h * 0.54}}));
    d.bar(0, -6, 5, 4, teal4);
}
void carved_letters(Prop& p, Colour c, double from, double to) {  // old letters, cut into a column
    for (double y = from; y < to; y += 6) {
        p.d.bar(-3, y - p.high, 5, 1, c);
        p.d.bar(p.dice.pick(2) ? -3 : 1, y + 1 - p.high, 1, 3, c);
    }
}
void pedestal(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = p.says("red") ? red4 : p.says("blue") ? blue4 : p.says("yellow") ? gold4 : steel5;
    front(d, -w, -6, p.wide, 6, steel2);
    front(d, -w + 4, -h + 6, p.wide - 8, int(h) - 11, steel3);
    front(d, -w + 1, -h, p.wide - 2, 8, steel4);
    d.part(flat(lighter(c, -2)), ellipse(0, -h + 3.6, 7, 2.6));
    d.part(inside(flat(night1)), ellipse(0, -h + 3.6, 4.6, 1.6));
    d.bar(-w + 2, -h + 7, p.wide - 4, 1, c);
    d.part(bright(c), polygon({{0, -h - 4.0}, {4, -h + 0.0}, {0, -h + 5.0}, {-4, -h + 0.0}}));
    d.dot(-1, -h - 1, steel5);
}
void plinth(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    front(p.d, -w, -h * 0.6, p.wide, int(h * 0.6), steel3);
    front(p.d, -w + 2, -h, p.wide - 4, int(h * 0.5), steel4);
}
void altar_stone_ring(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel3, polygon({{-w, 0}, {-w * 0.8, -h + 2}, {w * 0.6, -h}, {w, 0}}));
    carved_letters(p, violet4, 7, h - 5);
}
void gem_sockets(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    // Two posts; people walk through between them.
    for (double side : {-w, w - 9}) front(d, side, -h, 9, int(h), steel2);
    front(d, -w, -h, p.wide, 10, steel2);
    constexpr Colour gems[] = {blue4, red4, steel5, gold4};
    for (int i = 0; i < 4; ++i) {
        const double x = -w + 12 + i * (p.wide - 24) / 3.0;
        d.part(flat(night2), ellipse(x, -h + 5, 3.6, 3.6));
        d.part(flat(lighter(gems[i], -1)),
               polygon({{x - 4, -h + 4}, {x - 2, -h + 1}, {x + 2, -h + 1}, {x + 4, -h + 4}, {x, -h + 9}}));
        d.part(inside(flat(gems[i])), polygon({{x - 4, -h + 4}, {x - 2, -h + 1}, {x, -h + 4}, {x, -h + 9}}));
    }
}
void seal_slab(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w, -h, p.wide, int(h), steel2);
    d.part(violet3, ellipse(0, -h / 2, h * 0.34, h * 0.34) - ellipse(0, -h / 2, h * 0.26, h * 0.26));
    d.part(flat(violet4), star(0, -h / 2, h * 0.24, h * 0.09, 4));
}
void upright_stone(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    const Shape stone = polygon(
        {{-w + 1, 0}, {-w * 0.9, -h * 0.8}, {-w * 0.4, -h + 1}, {w * 0.5, -h}, {w * 0.9, -h * 0.76}, {w - 1, 0}});
    p.d.part(steel3, stone.scaled(p.among(1.0, -1.0, 1.0, -0.94), p.among(1.0, 0.95, 0.9, 1.0)));
}
void carved_stone(Prop& p) {  // carved into a stone: small people round a pot, one of whom tastes
    upright_stone(p);
    p.d.bar(-3, -11, 6, 1, steel1);
    p.d.bar(-2, -10, 4, 5, steel1);
    for (int x : {-12, -7, 4, 9}) {
        p.d.bar(x, -19, 3, 3, steel1);
        p.d.bar(x, -15, 3, 8, steel1);
        p.d.dot(x, -7, steel1);
        p.d.dot(x + 2, -7, steel1);
    }
    p.d.line({-3, -17}, {0, -13}, steel1);
}
void standing_stone(Prop& p) {
    upright_stone(p);
    carved_letters(p, steel1, 9, p.high - 6);
}
void written_stone(Prop& p) {
    upright_stone(p);
    carved_letters(p, blue4, 9, p.high - 6);
    p.d.bar(-p.wide / 2.0, -6, p.wide, 6, steel2);
}
void stone_figure_away(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0 * p.among(1.0, 0.94, 1.0, 0.9), h = p.high * p.among(1.0, 0.92, 0.82, 0.97);
    const Colour stone = steel3;
    d.part(stone, smooth({{-w * 0.8, 0}, {-w * 0.6, -h * 0.6}, {0, -h * 0.7}, {w * 0.6, -h * 0.6}, {w * 0.8, 0}}));
    d.part(stone, ellipse(0, -h * 0.82, w * 0.44, h * 0.17));
    d.line({0, -h * 0.6}, {1, -3}, lighter(stone, -1));
}
void wall_piece_phantom(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(
        violet2,
        polygon({{-w, 0}, {-w, -h * 0.7}, {-w * 0.4, -h}, {0, -h * 0.8}, {w * 0.5, -h * 0.9}, {w, -h * 0.4}, {w, 0}}));
    d.bar(-9, -h * 0.6, 9, 9, violet1);
    d.bar(-9, -h * 0.6, 9, 1, steel2);
}
void stalagmite(Prop& p) {
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.8, 0.92, 0.68);
    const Shape stone = smooth({{-w, 0}, {-w * 0.5, -h * 0.36}, {-w * 0.16, -h}, {w * 0.3, -h * 0.5}, {w, 0}, {0, 1}});
    p.d.part(earth3, p.among(false, true, true, false) ? stone.mirrored() : stone);
    p.d.part(inside(flat(earth4)), limb({{-w * 0.3, -h * 0.2, 1}, {-w * 0.14, -h * 0.8, 0.7}}));
}
void cleft_sword(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(night4, polygon({{-w, -3}, {-w * 0.5, -h * 0.6}, {w * 0.2, -h * 0.8}, {w, -4}, {0, 0}}));
    p.d.part(flat(steel5), polygon({{-w * 0.3, -4}, {0, -h * 0.66}, {w * 0.3, -5}}));
}
void cup_coffee(Prop& p) {
    Drawing& d = p.d;
    d.part(steel5, box(-2.6, -5, 2, 0));
    d.bar(2, -4, 2, 2, steel4);
    d.bar(-2, -5, 4, 1, earth3);
}
void bowl_cracked(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel5, smooth({{-w, -h + 2}, {w, -h + 2}, {w * 0.5, 0}, {-w * 0.5, 0}}));
    d.bar(-w + 1, -h + 2, p.wide - 2, 1, earth4);
    d.line({1, -h + 3.0}, {0, -1}, night4);
}
void doorbell(Prop& p) {
    const double h = p.high;
    p.d.part(gold3, ellipse(0, -h / 2, 4, 5));
    p.d.part(flat(steel5), ellipse(0, -h / 2, 1.6, 1.6));
}
void cushion(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = p.among(violet4, teal3, gold3, red3);
    p.d.part(c, smooth({{-w, -2}, {-w + 1, -h + 1}, {w - 1, -h + 1}, {w, -2}, {0, 0}}));
    p.d.dot(0, -h / 2, lighter(c, -2));
}
void toy_floating(Prop& p) {  // a rubber duck
    Drawing& d = p.d;
    d.part(gold4, ellipse(1, -3, 4.6, 2.6));
    d.part(gold4, ellipse(-2.5, -6, 2.3, 2.2));
    d.bar(-6, -6, 2, 1, red4);
    d.dot(-3, -7, night1);
    d.bar(-7, -1, 14, 1, blue5);
}
void lily(Prop& p) {
    p.d.part(green3, ellipse(0, -3, 7, 2.8) - polygon({{0, -3}, {8, -6}, {8, -3}}));
    p.d.part(flat(steel5), star(-2, -5, 3, 1.4, 5));
}
void grass_tuft(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 5; ++i) {
        const double x = -w + 2 + i * (p.wide - 4) / 5.0, top = h * p.dice.between(0.6, 0.98);
        p.d.line({x * 0.7, -1}, {x, -top}, i % 2 ? green3 : green4);
    }
}
void reed(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 6; ++i) {
        const double x = -w + 2 + i * (p.wide - 4) / 5.0, top = h * p.dice.between(0.6, 0.98);
        p.d.line({x * 0.7, -1}, {x, -top}, i % 2 ? green3 : green4);
        if (i % 2) p.d.bar(x - 1, -top, 2, 6, earth3);
    }
}
void ledge_snow(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(steel5, smooth({{-w, -2}, {-w * 0.5, -h + 3}, {w * 0.3, -h + 1}, {w, -3}, {0, 0}}));
}
void eye_mark(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(flat(violet2), smooth({{-w, -h * 0.6}, {0, -h * 0.3}, {w, -h * 0.6}, {0, -h * 0.16}}));
    for (int i = -3; i <= 3; ++i) d.line({i * w * 0.26, -h * 0.26 - i * i}, {i * w * 0.32, -1.0 - i * i}, violet3);
    for (int i = 0; i < 40; ++i) {
        const auto across = p.dice.between(-w, w - 2);
        const auto down = p.dice.between(0, h);
        d.bar(across, -down, 2, 1, i % 3 ? night4 : violet2);
    }
}
void crane_rail(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.bar(-w, -h, p.wide, 4, steel2);
    d.bar(-w, -h, p.wide, 1, steel4);
    front(d, -8, -h + 3, 16, 9, gold3);
    d.bar(-1, -h + 12, 2, 4, steel3);
    d.part(steel4, ellipse(0, -3, 3, 3) - ellipse(0, -3, 1.2, 1.2));
}
void beam_mine(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -3, -h, 6, int(h), earth3);
    front(d, -w, -h, p.wide, 6, earth4);
    if (p.sprite.sibling != 1) d.line({-w, -h + 14}, {-3, -h + 6}, earth3);
    if (p.sprite.sibling % 2) d.line({w - 1, -h + 14}, {3, -h + 6}, earth3);
    if (p.sprite.sibling > 1) front(d, -4, -h * p.among(0.0, 0.0, 0.5, 0.3), 8, 4, steel2);  // mended with iron
}
void helmet_lamps(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0;
    for (int i = 0; i < 7; ++i) {
        d.part(gold3, ellipse(-w + 7 + i * 13.5, -4, 5, 5) - box(-99, -2, 99, 9));
        d.bar(-w + 2 + i * 13.5, -3, 11, 2, gold2);
        d.bar(-w + 5 + i * 13.5, -7, 3, 3, steel5);
    }
}
void roots_lamp(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 5; ++i)
        d.part(earth3, limb({{-w + 3 + i * 4.6, -h, 1.4},
                             {-w + 5 + i * 4.0, -h * 0.6, 1},
                             {-w + 2 + i * 5.0, -h * p.dice.between(0.3, 0.5), 0.7}}));
    d.part(earth2, limb({{-w + 2, -h + 1, 2}, {w - 2, -h + 1, 2}}));
    d.bar(0, -h * 0.6, 1, int(h * 0.26), night3);
    front(d, -4, -h * 0.36, 8, 9, gold4);
    d.bar(-3, -h * 0.36 + 1, 3, 4, gold5);
    d.bar(-5, -h * 0.36 - 1, 10, 2, night4);
    d.bar(-4, -h * 0.36 + 9, 8, 2, night4);
    d.bar(0, -h * 0.36, 1, 9, gold2);
}
void mine_cart_fallen(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, polygon({{-w, -2}, {-w * 0.6, -h}, {w * 0.5, -h * 0.9}, {w * 0.7, -1}}));
    d.part(night4, ellipse(w * 0.7, -h * 0.7, 4, 4));
    d.part(night4, ellipse(w * 0.76, -4, 4, 4));
    d.part(skin2, ellipse(-w * 0.9, -3, 4, 3));
}
void deck(Prop& p, int high) {
    front(p.d, p.left, -high, p.wide, high, earth3);
    p.d.bar(p.left, -high, p.wide, 4, earth4);
    p.d.bar(p.left, -high, p.wide, 1, earth5);
    boards(p.d, p.left, -high + 5, p.wide, high - 6, 10, earth2);
}
void stage_small(Prop& p) {
    Drawing& d = p.d;
    const int h = p.high;
    deck(p, 9);
    d.bar(0, -h, 1, h - 7, steel3);
    d.part(night4, ellipse(0.5, -h + 2, 2, 2.4));
}
void stage_theatre(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x + 6, -h, w - 12, h - 8, blue1);
    d.part(inside(flat(gold5)), ellipse(w * 0.16, -h * 0.66, 10, 10));
    d.part(inside(flat(gold4)), ellipse(w * 0.18, -h * 0.62, 3, 3));
    for (int i = 0; i < 16; ++i) {
        const auto across = p.dice.pick(w - 20);
        const auto down = p.dice.pick(h / 2);
        d.dot(x + 10 + across, -h + 3 + down, steel5);
    }
    for (int s : {x + 2, x + w - 14})
        for (int i = 0; i < 12; ++i) d.bar(s + i, -h, 1, h - 8, i % 4 < 2 ? red3 : red2);
    deck(p, 14);
    d.part(red4, ellipse(w * 0.33, -14, 3, 2.8));  // an apple, from somebody who likes the singer
    d.bar(w * 0.33, -19, 1, 2, green4);
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family small({
    prop("planter_*", planter, 6),
    prop("bunk_*", bunk, 8),
    prop("bedroll", bedroll, 0),
    prop("hammock", hammock, 0),
    prop("armchair_violet", armchair, 6),
    prop("plush_giant_chair", plush_giant_chair, 6),
    prop("rocking_chair", rocking_chair, 6),
    prop("couch", armchair, 6),
    prop("old_man_chair", armchair, 6, Ramp::red, old_man),
    prop("old_woman", old_woman, mark),
    prop("bandit_down_*", bandit, 4),
    prop("bar_long", bar_counter, 8),
    prop("bar_bottles", bottles, 0),
    prop("showcase", showcase, 8),
    prop("model_dome", model_dome, 6),
    prop("model_moon", model_moon, 6),
    prop("brazier_*", brazier, 6, Ramp::red, flame),
    prop("fire_basin", fire_basin, 8),
    prop("camp_fire*", camp_fire, 0, Ramp::red, flame),
    prop("soup_pot", soup_pot, 6),
    prop("forge", forge, 8),
    prop("stove_iron", stove_iron, 8),
    prop("bathtub", bathtub, 6),
    prop("wash_tub", wash_tub, 6),
    prop("water_trough", water_trough, 6),
    prop("basin_burst", basin_burst, 6),
    prop("tree_basin", tree_basin, 0),
    prop("chest", chest, 6),
    prop("vault_treasure", vault_treasure, 6),
    prop("cooler", cooler, 6),
    prop("wood_box", wood_box, 6),
    prop("parcel", parcel, 6),
    prop("medicine_cabinet", medicine, 8),
    prop("workbench", workbench, 8),
    prop("tablet_table", tablet_table, 8),
    prop("notice_closed", notice_closed, 6),
    prop("notice_*", notice, 6),
    prop("name_board_beach", name_board_beach, 6),
    prop("name_board_trail", name_board_trail, 6),
    prop("sign_danger", sign_danger, 4),
    prop("board_crooked", crooked_board, 4),
    prop("signpost_burnt", signpost_burnt, 4),
    prop("wall_sign_sewer", wall_sign_sewer, 0),
    prop("mailbox_gold", mailbox, 4),
    prop("telescope", scope, 4),
    prop("telescope_capped", scope_capped, 4),
    prop("shell_telescope", scope, 4),
    prop("star_chart_stand", star_chart_stand, 6),
    prop("guest_book", guest_book, 6),
    prop("plush_cat", plush_cat, 4),
    prop("plush_cow", plush_cow, 4),
    prop("plush_mug", plush_mug, 4),
    prop("plush_robot", plush_robot, 4),
    prop("plush_star", plush_star, 4),
    prop("plush_worm", plush_worm, 4),
    prop("name_plate", name_plate, 0),
    prop("plushie_star", small_star, 0),
    prop("plushie_peach", small_peach, 0),
    prop("plushie_teddy", small_teddy, 0),
    prop("plushie_pair", small_pair, 0),
    prop("sheep", sheep, 5),
    prop("pen_lambs", pen_lambs, 5),
    prop("crab", crab, 0),
    prop("surf_boards", surf_boards, 6),
    prop("lifeguard_chair", lifeguard_chair, 6),
    prop("jetty_surf", jetty_surf, 0),
    prop("shell_star", shell_star, 0),
    prop("sir_button", sir_button, 0),
    prop("drinks_stand", drinks_stand, 8),
    prop("net_drying*", net_drying, 4),
    prop("boat_dry", boat_dry, 6),
    prop("ship_model", ship_model, 4),
    prop("anchor_old", anchor_old, 5),
    prop("bollard", bollard, 4),
    prop("rope_coil", rope_coil, 3),
    prop("tether_cut", tether_cut, 0),
    prop("rope_lookout", rope_lookout, 3),
    prop("driftwood", driftwood, 4),
    prop("log_fallen", driftwood, 4),
    prop("bones_big", bones_big, 4),
    prop("firewood", firewood, 3),
    prop("woodpile", firewood, 6),
    prop("milk_cans", milk_cans, 5),
    prop("beehive*", beehive, 6),
    prop("pumpkin*", pumpkin, 4),
    prop("pump_water", pump_water, 5),
    prop("pots_clay", pots_clay, 5),
    prop("backpack", backpack, 4),
    prop("anvil", anvil, 5),
    prop("cleaning_cart", cleaning_cart, 5),
    prop("tent", tent, 6),
    prop("merchant_camp", merchant_camp, 5),
    prop("pedestal_*", pedestal, 6),
    prop("plinth_*", plinth, 5),
    prop("altar_flat", plinth, 6),
    prop("altar_stone_ring", altar_stone_ring, 6),
    prop("gem_sockets", gem_sockets, 0),
    prop("seal_slab", seal_slab, 6),
    prop("standing_*", standing_stone, 6),
    prop("written_stone", written_stone, 6),
    prop("carved_stone", carved_stone, 6),
    prop("stone_figure_away", stone_figure_away, 5),
    prop("wall_piece_phantom", wall_piece_phantom, 6),
    prop("stalagmite", stalagmite, 5),
    prop("cleft_sword", cleft_sword, 0),
    prop("cup_coffee", cup_coffee, 0),
    prop("bowl_cracked", bowl_cracked, 0),
    prop("doorbell", doorbell, 0),
    prop("cushion", cushion, 0),
    prop("toy_floating", toy_floating, 0),
    prop("lily", lily, 0),
    prop("grass_tuft", grass_tuft, mark),
    prop("reed", reed, 0),
    prop("ledge_snow", ledge_snow, 0),
    prop("eye_mark", eye_mark, mark),
    prop("crane_rail", crane_rail, 0),
    prop("beam_mine", beam_mine, 0),
    prop("helmet_lamps", helmet_lamps, 0),
    prop("roots_lamp", roots_lamp, 0),
    prop("mine_cart_fallen", mine_cart_fallen, 5),
    prop("stage_small", stage_small, 6),
    prop("stage_theatre", stage_theatre, 6),
    prop("arbour_purple", arbour, 0),
});
}
