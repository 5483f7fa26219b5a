// Entrances and large fronts: hatches, cell doors, gates, portals, halls, towers.
#include "props.h"

#include "runtime/maths.h"

namespace {
void door_in_frame(Prop& p, Colour frame, Colour leaf) {
    front(p.d, p.left, -p.high, p.wide, p.high, frame);
    p.d.bar(p.left + 4, -p.high + 5, p.wide - 8, p.high - 5, night2);
    front(p.d, p.left + 5, -p.high + 6, p.wide - 10, p.high - 6, leaf);
}
void door_steel(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const bool bath = p.says("bathroom");
    door_in_frame(p, bath ? earth4 : steel2, bath ? earth3 : steel3);
    if (bath) {
        d.bar(x + w / 2 - 2, -h + 1, 4, 3, green4);
        d.bar(x + w - 9, -h / 2, 2, 2, gold4);
        d.bar(x + 8, -h + 9, w - 16, 10, earth4);
        return;
    }
    d.part(inside(flat(blue4)), ellipse(0, -h * 0.62, 5, 5));
    d.bar(-2, -h * 0.62 - 3, 2, 2, blue5);
}
void cell_door(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    door_in_frame(p, steel2, steel1);
    d.bar(x + 9, -h + 11, w - 18, 5, night1);
    d.bar(x + 9, -h + 15, w - 18, 1, steel4);
    for (int y = -9; y < -2; y += 3) d.bar(x + 9, y, w - 18, 1, night5);
    if (!p.says("violet")) {
        d.bar(x + w - 12, -h / 2 + 2, 5, 7, night1);
        d.bar(x + w - 11, -h / 2 + 3, 3, 3, red4);
        // Who is, or was, behind it: counts the days, hangs out a sock, or has drawn a house.
        if (p.sprite.sibling == 1) {
            for (int i = 0; i < 9; ++i) d.bar(x + 9 + i % 5 * 2, -h / 2 + 1 + i / 5 * 5, 1, 4, steel5);
            d.line({double(x + 8), -h / 2.0 + 4}, {double(x + 18), -h / 2.0 + 1}, steel5);
        } else if (p.sprite.sibling == 2) {
            d.part(red3, polygon({{-7, 0}, {-1, 0}, {-1, 9}, {4, 12}, {3, 15}, {-7, 14}}).moved(0, 13 - h));
            d.bar(-7, -h + 15, 6, 2, gold4);
            d.bar(-7, -h + 19, 6, 2, gold4);
        } else if (p.sprite.sibling == 3) {
            d.part(flat(skin5), polygon({{-8, 0}, {2, 0}, {3, 10}, {-7, 11}}).moved(0, 13 - h));
            d.bar(-5, 18 - h, 5, 4, red4);
            d.bar(-4, 17 - h, 3, 1, red4);
            d.bar(-3, 20 - h, 1, 2, night1);
            d.bar(0, 15 - h, 2, 2, gold4);
        }
        return;
    }
    for (int s : {x + 1, x + w - 3}) {
        d.bar(s, -h + 8, 2, 12, violet4);
        d.bar(s, -h + 8, 2, 3, violet5);
    }
    boxed(d, -9, -h / 2 - 2, 18, 17, steel4);  // a lock without a keyhole
    boxed(d, -5, -h / 2 + 2, 10, 9, violet4);
    d.bar(x + 6, -2, w - 12, 2, gold5);  // light under the door
}
void lift_door(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, steel2);
    if (p.sprite.frame == 1) {  // frame 1: the door is open
        d.bar(x + 4, -h + 8, w - 8, h - 8, steel5);
        d.bar(x + 4, -h + 8, 3, h - 8, steel3);
        d.bar(x + w - 7, -h + 8, 3, h - 8, steel3);
        return;
    }
    d.bar(x + 4, -h + 8, w - 8, h - 8, night2);
    front(d, x + 5, -h + 9, w / 2 - 5, h - 9, steel4);
    front(d, x + w / 2 + 1, -h + 9, w / 2 - 6, h - 9, steel4);
    d.bar(x + w / 2, -h + 9, 1, h - 9, violet5);
    for (int i = 0; i < 4; ++i) d.bar(x + w / 2 - 8 + i * 4, -h + 3, 3, 2, i == p.sprite.frame ? gold4 : violet2);
    for (int i = 8; i < w - 8; i += 4) d.bar(x + i, -h + 12, 1, h - 15, i % 8 ? steel5 : steel3);
}
void glass_door_green(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, green3);
    d.bar(x + 3, -h + 4, w - 6, h - 4, teal2);
    d.bar(x + w / 2 - 1, -h + 4, 2, h - 4, green3);
    for (int s : {0, 1})
        d.part(inside(flat(teal3)), polygon({{x + 8.0 + s * w / 2, -2},
                                             {x + 14.0 + s * w / 2, -h + 5.0},
                                             {x + 20.0 + s * w / 2, -h + 5.0},
                                             {x + 14.0 + s * w / 2, -2}}));
    d.bar(x + w / 2 - 5, -h / 2, 2, 7, steel5);
    d.bar(x + w / 2 + 3, -h / 2, 2, 7, steel5);
}
void gate_energ_closed(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    door_in_frame(p, steel2, steel3);
    d.bar(x + 5, -h + 6, w - 10, 2, blue5);
    d.part(green3, ellipse(0, -h * 0.5, 8, 8));
    d.rows(-3, -h / 2 - 5, "   s\n  ss\n ss\nsssss\n  ss\n ss\n s", {{'s', steel5}});
}
void airlock_door(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const double r = std::min(w, h / 2) - 1, y = -h / 2;
    d.part(gold3, ellipse(0, y, r, r));
    for (int i = 0; i < 12; ++i)
        d.part(inside(flat(night2)),
               polygon({{0, y},
                        {r * 1.1 * maths::cos(i * 0.5236), y + r * 1.1 * maths::sin(i * 0.5236)},
                        {r * 1.1 * maths::cos(i * 0.5236 + 0.26), y + r * 1.1 * maths::sin(i * 0.5236 + 0.26)}}));
    d.part(Paint(steel3), ellipse(0, y, r * 0.82, r * 0.82));
    d.part(blue2, ellipse(0, y - r * 0.1, r * 0.3, r * 0.3));
    d.part(inside(flat(blue4)), ellipse(-2, y - r * 0.2, r * 0.12, r * 0.1));
}
void open_hatch(Prop& p) {
    Drawing& d = p.d;
    const double r = std::min(p.wide, p.high) / 2.0 - 1, y = -p.high / 2.0;
    d.part(steel4, ellipse(0, y, r, r));
    d.part(flat(night1), ellipse(0, y, r * 0.8, r * 0.8));
    d.part(flat(night3), ellipse(0, y + r * 0.3, r * 0.6, r * 0.45));
    d.part(steel2, ellipse(r + 2, y, 3, r * 0.9));  // the open lid
    d.part(red3, ellipse(r + 4, y, 1.6, r * 0.36));
}
void shut_hatch(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const bool lid = p.says("lid");
    const double r = std::min(w, h / 2) - 1, y = -h / 2;
    d.part(steel2, ellipse(0, y, r, r));
    d.part(Paint(steel3), ellipse(0, y, r * 0.82, r * 0.82));
    for (int i = 0; i < 3; ++i) d.part(steel1, limb({{-r * 0.42, y, 1}, {r * 0.42, y, 1}}).turned(60 * i, {0, y}));
    d.part(red3, ellipse(0, y, r * 0.42, r * 0.42) - ellipse(0, y, r * 0.28, r * 0.28));
    if (lid)
        for (int i = 0; i < 12; ++i)
            d.part(steel4, ellipse(r * 0.9 * maths::cos(i * 0.5236), y + r * 0.9 * maths::sin(i * 0.5236), 2.4, 2.4));
}
void freighter_hatch(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const double r = std::min(w, h / 2) - 1, y = -h / 2;
    d.part(earth4,
           smooth({{-w, 0}, {-w, -h * 0.6}, {-w * 0.5, -h + 1}, {w * 0.5, -h + 1}, {w, -h * 0.6}, {w, 0}, {0, 1}}));
    d.bar(-w + 4, -h * 0.86, int(2 * w) - 8, 2, red3);
    d.part(steel2, ellipse(0, y, r, r));
    d.part(flat(night1), ellipse(0, y, r * 0.82, r * 0.82));
    d.part(flat(gold2), ellipse(0, y + r * 0.2, r * 0.5, r * 0.5));
    d.part(flat(gold3), ellipse(0, y + r * 0.34, r * 0.3, r * 0.3));
    d.part(steel3, polygon({{-r * 0.5, y + r * 0.7}, {r * 0.5, y + r * 0.7}, {r * 0.7, 1}, {-r * 0.7, 1}}));
}
void mine_gate(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x + 2, -h + 3, w - 4, h - 3, night1);
    d.part(skin2, smooth({{x + 0.0, 0},
                          {x + 1.0, -h * 0.7},
                          {x + w * 0.25, -h + 3.0},
                          {0, -h + 0.0},
                          {x + w * 0.75, -h + 3.0},
                          {x + w - 1.0, -h * 0.7},
                          {x + w + 0.0, 0},
                          {0, 1}}));
    d.bar(x + 12, -h + 14, w - 24, h - 14, night1);
    front(d, x + 10, -h + 10, w - 20, 4, earth4);
    front(d, x + 10, -h + 10, 4, h - 10, earth4);
    front(d, x + w - 14, -h + 10, 4, h - 10, earth4);
}
void bars(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int i = 5; i < w - 4; i += 6) {
        d.bar(x + i, -h + 2, 2, h - 2, steel1);
        d.bar(x + i, -h + 2, 1, h - 2, steel3);
    }
    front(d, x, -h, w, 4, steel2);
    front(d, x, -h, 4, h, steel2);
    front(d, x + w - 4, -h, 4, h, steel2);
}
void dark_bars(Prop& p) {  // bars in front of darkness
    p.d.bar(p.left + 2, -p.high + 3, p.wide - 4, p.high - 3, night1);
    bars(p);
}
void prison_gate(Prop& p) {
    dark_bars(p);
    const int y = -p.high / 2;
    p.d.bar(-4, y - 4, 9, 9, night1);
    p.d.bar(-3, y - 3, 7, 7, steel2);
    p.d.bar(-1, y - 1, 3, 3, p.sprite.frame % 2 ? red3 : red4);
}
void lift(Prop& p) {
    dark_bars(p);
    p.d.bar(-1, -p.high, 2, 4, skin4);
    p.d.bar(p.left, -4, p.wide, 4, steel1);
    p.d.bar(p.left, -p.high / 2, p.wide, 2, p.says("cable") ? red3 : gold3);
}
void way_of_light(Prop& p) {  // portals, doors of the ruins, arches
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const bool ruin = p.says("ruin"), gold = p.says("light") || p.says("celestia");
    const Colour light = gold ? gold5 : ruin ? blue4 : violet4;
    const double thick = std::min(10.0, w * 0.26);
    d.part(steel3, smooth({{-w, 0},
                           {-w, -h * 0.62},
                           {-w * 0.6, -h * 0.92},
                           {0, -h},
                           {w * 0.6, -h * 0.92},
                           {w, -h * 0.62},
                           {w, 0},
                           {0, 1}}));
    const Shape hole = smooth({{-w + thick, 1},
                               {-w + thick, -h * 0.56},
                               {-w * 0.4, -h + thick * 1.3},
                               {0, -h + thick},
                               {w * 0.4, -h + thick * 1.3},
                               {w - thick, -h * 0.56},
                               {w - thick, 1},
                               {0, 2}});
    const bool lit = gold && (!p.says("celestia") || p.says("open"));
    d.part(flat(lit ? gold4 : night1), hole);
    if (lit) {
        d.part(inside(flat(gold5)), hole.scaled(0.66, 0.84));
        d.part(inside(flat(steel5)), hole.scaled(0.34, 0.66));
    }
    if (ruin || p.says("celestia")) d.part(inside(flat(light)), hole.scaled(1.12, 1.05) - hole.scaled(1.04, 1.02));
    for (double k = 0.15; k < 0.6; k += 0.16)
        for (int s : {-1, 1}) d.bar(s > 0 ? w - thick : -w + 1, -h * k, int(thick) - 1, 1, lighter(steel3, -1));
}
void light_slab(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = p.says("slab") ? steel5 : p.says("phantom") && !p.says("dim") ? violet4 : violet2;
    p.d.part(c,
             polygon({{-w + 1, -2}, {-w * 0.8, -h * 0.8}, {-w * 0.1, -h}, {w * 0.7, -h * 0.86}, {w - 1, -3}, {0, 0}}));
    for (int i = 0; i < 3; ++i)
        p.d.part(inside(flat(lighter(c))), limb({{-w * 0.5 + i * 5, -6.0 - (p.sprite.frame + i) % 4 * 3, 0.8},
                                                 {-w * 0.1 + i * 5, -h * 0.7 - (p.sprite.frame + i) % 4, 0.8}}));
}
void nothing(Prop&) {}
void pillar_light(Prop& p) {  // a pillar of light in which rings rise
    const double w = p.wide / 2.0, h = p.high;
    for (double y = -h; y < -1; ++y)
        for (double x = -w; x < w; ++x) {
            const double out = std::fabs(x + 0.5) / w, up = -y / h;
            if (y < -1 - 4 * out * out) p.d.bar(x, y, 1, 1, thin(teal5, 0.75 * (1 - out * out) * (1 - up)));
        }
    for (int i = 0; i < 3; ++i) {
        const double up = std::fmod(i / 3.0 + p.sprite.phase() / 3, 1) * (h * 0.8 - 8);
        p.d.part(edgeless(steel5), ellipse(0, -4 - up, w * 0.9, 4) - ellipse(0, -5 - up, w * 0.84, 3.4));
    }
}
void portal_trail(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(night4, ellipse(0, -h / 2, w, h / 2) - polygon({{w * 0.2, -h}, {w, -h}, {w, -h * 0.8}}));
    d.part(flat(violet2), ellipse(0, -h / 2, w * 0.7, h * 0.36));
    for (int i = 0; i < 3; ++i)
        d.part(inside(flat(of(Ramp::violet, 3 + i))), ellipse(2 * maths::cos(i + p.sprite.frame * 1.57), -h / 2,
                                                              w * (0.54 - 0.16 * i), h * (0.28 - 0.08 * i)));
}
void mirror_purple(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(gold3, ellipse(0, -h * 0.56, w, h * 0.43));
    d.part(flat(blue4), ellipse(0, -h * 0.56, w - 2.4, h * 0.43 - 2.4));
    d.part(inside(flat(steel5)), limb({{-4, -h * 0.4, 1}, {2, -h * 0.8, 1}}));
    d.pair(gold2, limb({{2, -h * 0.14, 1.4}, {w * 0.7, -1, 1.4}}));
}
// A frame of stones, and in it two leaves with old writing. From the seal light runs down to the ground.
void shut_gate(Prop& p, Colour stone, Colour seal, Colour lines) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, leaf = w / 2 - 7;
    const double middle = -h * 0.52, size = h * 0.24;
    const Colour dark = lighter(stone, -1), cut = lighter(stone, -2);
    front(d, x, -h, w, h, dark);
    for (int y = 10; y < h - 2; y += 12)
        for (const int side : {x + 1, x + w - 6}) d.bar(side, -h + y, 5, 1, cut);
    for (int i = 9; i < w; i += 16) d.bar(x + i, -h + 1, 1, 6, cut);
    for (const int left : {x + 6, x + 1 + w / 2}) {
        front(d, left, -h + 7, leaf, h - 7, stone);
        for (int y = -h + 11; y + 9 < -3; y += 13) {
            d.bar(left + 3, y, leaf - 6, 9, shady(stone));
            d.bar(left + 3, y, leaf - 6, 1, dark);
            tavi_signs(d, left + 6, y + 3, leaf - 12, p.dice, cut);
        }
    }
    for (const int side : {-1, 1}) {
        const int end = side * (w / 2 - 12), along = int(w / 2 - 12 - size);
        d.bar(side > 0 ? end - along : end, middle, along + 1, 1, lines);
        d.bar(end, middle, 1, int(-middle) - 3, lines);
        d.bar(end - 1, -5, 3, 3, lines);
    }
    d.part(dark, ellipse(0, middle, size, size));
    for (int i = 0; i < 8; ++i)
        d.bar(size * 0.86 * maths::cos(pi * (i + 0.5) / 4) - 0.5, middle + size * 0.86 * maths::sin(pi * (i + 0.5) / 4),
              1, 1, lighter(stone));
    d.part(flat(seal), ellipse(0, middle, h * 0.17, h * 0.17));
    d.part(flat(lines), ellipse(0, middle, h * 0.12, h * 0.12) - ellipse(0, middle, h * 0.1, h * 0.1));
}
void great_gate(Prop& p) {
    if (!p.says("dormant")) return shut_gate(p, steel3, night2, blue4);
    shut_gate(p, night5, teal2, blue4);
    p.d.part(teal3, ellipse(0, -p.high * 0.52, p.high * 0.08, p.high * 0.08));
}
void ruin_gate_open(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, lighter(steel3, -1));
    for (int s : {0, 1}) {
        front(d, s ? -x - 20 : x + 6, -h + 7, 14, h - 7, steel3);
        d.bar(s ? -x - 13 : x + 12, -h + 14, 1, h - 18, blue4);
    }
    d.bar(x + 20, -h + 7, w - 40, h - 7, night1);
    for (int step = 0; step < 6; ++step) {  // old steps that lead down
        d.bar(x + 20 + step, -5 - 6 * step, w - 40 - 2 * step, 5, step < 2 ? steel2 : step < 4 ? steel1 : night4);
        d.bar(x + 20 + step, -5 - 6 * step, w - 40 - 2 * step, 1, step < 2 ? steel3 : steel1);
    }
}
void trail_gate(Prop& p) {
    shut_gate(p, night4, night2, violet3);
    if (!p.says("chained")) return;
    const int x = p.left, w = p.wide, h = p.high;
    for (int i = 0; i < 12; ++i)
        p.d.part(steel2, ellipse(x + 8.0 + i * (w - 16) / 11.0, -h * 0.3 + 3 * maths::sin(i * 0.28), 2.2, 1.6));
}
void ragged_hole(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(flat(night1), polygon({{-w + 3, 0},
                                    {-w + 2, -h * 0.4},
                                    {-w + 6, -h * 0.6},
                                    {-w * 0.4, -h + 4},
                                    {w * 0.2, -h + 2},
                                    {w - 5, -h * 0.7},
                                    {w - 3, -h * 0.3},
                                    {w - 4, 0}}));
}
void gap_brick(Prop& p) {
    ragged_hole(p);
    for (int y = -p.high + 6; y < -4; y += 8) {
        p.d.bar(-p.wide / 2.0 + 1, y, 4, 3, skin2);
        p.d.bar(p.wide / 2.0 - 5, y + 4, 4, 3, skin2);
    }
}
void sea_cave(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(night5, smooth({{-w, 0}, {-w, -h * 0.7}, {-w * 0.2, -h}, {w, -h * 0.8}, {w, 0}, {0, 2}}));
    ragged_hole(p);
    p.d.part(flat(blue3), polygon({{-w * 0.4, -6}, {w * 0.4, -8}, {w * 0.7, 1}, {-w * 0.8, 1}}));
    p.d.bar(-w * 0.3, -4, 9, 1, blue5);
}
void ladder_iron(Prop& p) {
    Drawing& d = p.d;
    for (int s : {p.left + 1, -p.left - 4}) {
        d.bar(s, -p.high, 3, p.high, steel1);
        d.bar(s, -p.high, 1, p.high, steel3);
    }
    for (int y = -p.high + 3; y < -2; y += 6) {
        d.bar(p.left + 3, y, p.wide - 6, 2, steel2);
        d.bar(p.left + 3, y, p.wide - 6, 1, steel4);
    }
}
void rope_shaft(Prop& p) {
    Drawing& d = p.d;
    d.bar(-1, -p.high, 2, p.high - 5, earth5);
    for (int y = -p.high; y < -6; y += 3) d.dot(0, y, earth3);
    d.part(earth5, ellipse(0, -4, 3, 3));
}
void hall_earth(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x, -44, w, 44, earth3);
    boards(d, x, -44, w, 44, 6, earth2);
    d.part(earth4, polygon({{x - 2.0, -42}, {x + 14.0, -h + 0.0}, {x + w - 14.0, -h + 0.0}, {x + w + 2.0, -42}}));
    d.bar(x - 1, -44, w + 2, 4, earth2);
    for (double row = -h + 8.0; row < -46; row += 8) d.bar(x + 8 + (row + h) * -0.1, row, w - 16, 1, earth3);
    for (int s : {x + 8, x + w - 12}) d.part(skin2, limb({{s + 2.0, -3, 2}, {s + 2.0, -h * 0.8, 2}}));
    for (int i : {-56, -38, 24, 42})
        if (i > x + 12 && i + 14 < x + w - 12) window(d, i, -32, 14, 16);
    d.bar(-13, -32, 26, 32, earth1);
    d.bar(-11, -30, 11, 30, earth4);
    d.bar(1, -30, 10, 30, earth4);
    d.bar(-3, -16, 2, 2, gold4);
    d.bar(2, -16, 2, 2, gold4);
}
void hq_tower(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, night5);
    const bool tower = h > 100;
    for (int i = 8; i < w - 12; i += tower ? 24 : 20) front(d, x + i, -h + 4, tower ? 6 : 8, h - 4, steel1);
    if (tower)
        for (int row = -h + 12; row < -60; row += 14)
            for (int i = 16; i < w - 14; i += 24) d.bar(x + i + 3, row, 10, 6, p.dice.pick(3) ? violet2 : violet4);
    if (tower) {  // at its foot slots for the air, and a strip of light
        for (int i = 16; i < w - 14; i += 24)
            for (int row = -44; row < -16; row += 4) d.bar(x + i + 1, row, 13, 2, night3);
        d.bar(x, -12, w, 12, night4);
        d.bar(x, -12, w, 1, steel2);
        d.bar(x, -8, w, 2, alight(violet3));
    }
    d.part(night2, ellipse(0, -h + (tower ? 40 : 3) + 4.0, 7, 5));
    d.part(bright(red4), ellipse(0, -h + (tower ? 40 : 3) + 4.0, 3.4, 3.4));
    d.dot(-1, -h + (tower ? 42 : 5), red5);
}
void hq_gate(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    d.bar(x, -h, w, h, night1);
    for (int leaf : {x + 4, x + w - 16}) front(d, leaf, -h + 5, 12, h - 5, steel2);
    for (int post : {x, x + w - 5}) front(d, post, -h, 5, h, steel1);
    front(d, x, -h, w, 6, steel1);
    d.bar(x + 6, -h + 2, w - 12, 2, violet4);
}
void sanctuary_front(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h * 7 / 10, w, h * 7 / 10, steel4);
    d.part(steel5, polygon({{x + 4.0, -h * 0.68}, {0, -h + 2.0}, {x + w - 4.0, -h * 0.68}}));
    d.part(gold4, ellipse(0, -h * 0.78, 6, 5) - ellipse(0, -h * 0.78, 3.6, 3));
    for (int i = 6; i < w - 8; i += 20) {
        const int at = x + i;
        if (std::abs(std::abs(at + 5) - 40) < 14) continue;
        d.bar(at, -h * 0.62, 9, int(h * 0.62), steel5);
        d.bar(at + 6, -h * 0.62, 3, int(h * 0.62), steel3);
        front(d, at - 1, -4, 11, 4, steel4);
        front(d, at - 1, -h * 0.64, 11, 4, gold4);
    }
}
void tower_energ(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x + w / 8, -h, w * 3 / 4, h, steel4);
    front(d, x, -h / 2, w, h / 2, steel4);
    for (int i = 20; i < w; i += 20) d.bar(x + i, -h / 2 + 5, 1, h / 2 - 5, steel3);
    for (int row = -h + 10; row < -h / 2 - 6; row += 12)
        for (int i = w / 8 + 6; i < w * 7 / 8 - 8; i += 12)
            d.bar(x + i, row, 8, 6, p.dice.pick(4) ? green1 : alight(green4));
    d.bar(x, -h / 2, w, 4, green3);
    d.bar(x, -h / 2, w, 1, green4);
    d.part(green3, ellipse(0, -h * 0.42, 15, 13));
    d.part(flat(steel5), polygon({{3, -h * 0.42 - 9},
                                  {-7, -h * 0.42 + 1},
                                  {0, -h * 0.42 + 1},
                                  {-3, -h * 0.42 + 9},
                                  {7, -h * 0.42 - 1},
                                  {0, -h * 0.42 - 1}}));
    for (const int side : {-1, 1})  // high windows, and a lamp beside the door
        for (const int at : {26, 46, 66}) {
            window(d, side > 0 ? at : -at - 11, -37, 11, 25, steel1, p.dice.pick(3) ? green4 : night3);
            d.bar(side > 0 ? 20 : -22, -36, 2, 5, alight(green5));
        }
    d.bar(x, -7, w, 7, steel2);
    d.bar(x, -7, w, 1, steel5);
    d.bar(-18, -40, 36, 40, night2);
    for (const int leaf : {-17, 1}) {
        front(d, leaf, -39, 16, 39, green2);
        d.bar(leaf + 3, -34, 10, 22, alight(green3));
        for (int i = 0; i < 9; ++i) d.bar(leaf + 3 + i, -15 - i, 2, 1, alight(green4));
    }
    d.bar(-18, -43, 36, 3, green4);
}
void observatory(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, high = h * p.among(1.0, 0.91, 0.95, 0.97);
    const int sibling = p.sprite.sibling;
    const bool off = p.says("off");
    front(d, -w + 6, -h * 0.42, p.wide - 12, int(h * 0.42), steel3);
    if (sibling == 3) {  // a chimney
        front(d, w * 0.44, -h, 8, int(h * 0.3), steel3);
        d.bar(w * 0.44 - 1, -h, 10, 2, steel2);
    }
    d.part(p.says("observatory") ? steel4 : p.tone(3), smooth({{-w, -h * 0.4},
                                                               {-w * 0.9, -high * 0.7},
                                                               {-w * 0.5, -high * 0.94},
                                                               {0, -high},
                                                               {w * 0.5, -high * 0.94},
                                                               {w * 0.9, -high * 0.7},
                                                               {w, -h * 0.4},
                                                               {0, -h * 0.36}}));
    if (p.says("observatory"))  // its dome is made of plates
        for (const double k : {-0.86, -0.56, -0.2, 0.62, 0.88})
            d.part(
                inside(flat(steel3)),
                limb({{w * k, -h * 0.41, 0.6}, {w * k * 0.94, -high * 0.66, 0.6}, {w * k * 0.5, -high * 0.94, 0.6}}));
    else
        dome_tiles(d, p.town);
    if (sibling == 1)  // round windows in the roof
        for (const double k : {-0.4, 0.0, 0.4}) {
            d.part(flat(p.tone(2)), ellipse(w * k, -h * 0.62, 5, 5));
            d.part(flat(k < 0 || off ? night4 : gold4), ellipse(w * k, -h * 0.62, 3.4, 3.4));
        }
    if (sibling == 2) d.part(gold4, ellipse(0, -h + 2.5, 2.2, 2.2));
    if (p.says("observatory")) {
        d.part(flat(night2),
               polygon({{w * 0.1, -h * 0.5}, {w * 0.18, -h * 0.98}, {w * 0.42, -h * 0.95}, {w * 0.4, -h * 0.5}}));
        d.part(gold3, limb({{w * 0.24, -h * 0.6, 6}, {w * 0.5, -h * 0.92, 5}}));
    }
    // Some windows are dark, and some have a curtain.
    constexpr Colour panes[gait::siblings][4] = {{gold4, gold4, gold4, gold4},
                                                 {night3, gold4, gold4, violet4},
                                                 {gold4, violet4, gold4, night3},
                                                 {gold4, gold4, night3, gold4}};
    for (int i = 0; i < 4; ++i)
        window(d, (i < 2 ? i - 2 : i - 1) * w * 0.34 - 6, -h * 0.32, 12, 14, night4, off ? night3 : panes[sibling][i]);
    d.bar(-9, -26, 18, 26, night2);
    d.bar(-7, -24, 7, 24, violet3);
    d.bar(1, -24, 6, 24, violet3);
}
void town_hall(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour pane = p.says("off") ? night3 : gold4;
    front(d, -w, -h * 0.46, p.wide, int(h * 0.46), steel4);
    d.part(violet3, smooth({{-w * 0.76, -h * 0.5},
                            {-w * 0.66, -h * 0.78},
                            {0, -h * 0.97},
                            {w * 0.66, -h * 0.78},
                            {w * 0.76, -h * 0.5},
                            {0, -h * 0.46}}));
    dome_tiles(d, Ramp::violet);
    d.part(gold4, limb({{0, -h * 0.98, 2}, {0, -h + 1, 1}}));
    front(d, -w - 1, -h * 0.54, p.wide + 2, 7, steel5);
    for (double k : {-0.88, -0.56, -0.27, 0.17, 0.46, 0.78}) {
        d.bar(w * k, -h * 0.46, 7, int(h * 0.46), steel5);
        d.bar(w * k + 5, -h * 0.46, 2, int(h * 0.46), steel2);
    }
    d.bar(-11, -30, 22, 30, violet1);
    d.bar(-9, -28, 9, 28, violet3);
    d.bar(1, -28, 8, 28, violet3);
    d.bar(-7, -24, 5, 9, pane);
    d.bar(3, -24, 4, 9, pane);
    for (double k : {-0.72, 0.62}) {
        d.bar(w * k - 5, -h * 0.4, 10, 24, violet3);
        d.bar(w * k - 5, -h * 0.4, 10, 2, gold4);
        d.part(flat(gold4), star(w * k, -h * 0.28, 3.6, 1.4, 4));
    }
}
void house_ghost(Prop& p) {  // only its lines are still there; the rest fades towards the ground
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, eaves = h * 5 / 12, slope = w / 5;
    const auto line = [&](int from_x, int y, int wide, int high, Colour c) {
        for (int i = 0; i < wide; ++i)
            for (int j = 0; j < high; ++j)
                if (p.dice.pick(11)) d.bar(from_x + i, y + j, 1, 1, c);
    };
    for (int up = 1; up <= h; ++up) {
        const int in = up > h - eaves ? slope * (up - h + eaves) / eaves : 3;
        const double left = std::min(1.0, up / 26.0);
        d.bar(x + in, -up, w - 2 * in, 1, thin(up > h - eaves ? violet3 : violet4, 0.42 * left));
        if (up > h - eaves && up % 6 == 0) line(x + in + 2, -up, w - 2 * in - 4, 1, thin(violet5, 0.4));
        line(x + in, -up, 1, 1, thin(violet5, 0.8 * left));
        line(x + w - 1 - in, -up, 1, 1, thin(violet5, 0.5 * left));
    }
    line(x + slope, -h, w - 2 * slope, 1, violet5);
    line(x, -h + eaves, w, 1, violet5);
    line(x + 2, -h + eaves + 1, w - 4, 1, thin(violet2, 0.6));
    for (const int at : {x + w / 5, x + w * 4 / 5 - 12}) {
        const int top = -h + eaves + 8;
        d.bar(at, top, 12, 11, thin(violet5, 0.55));
        d.bar(at + 1, top + 1, 10, 9, thin(gold5, 0.5));
        d.bar(at + 5, top, 1, 11, thin(violet3, 0.8));
        d.bar(at, top + 5, 12, 1, thin(violet3, 0.8));
    }
}
void house_ruin(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const auto piece = [&](Colour c, const Shape& shape) {
        d.part(c, p.sprite.sibling % 2 ? shape.mirrored() : shape);
    };
    piece(steel3, polygon({{x + 0.0, 0},
                           {x + 0.0, -h * 0.7},
                           {x + w * 0.14, -h * 0.9},
                           {x + w * 0.3, -h * 0.6},
                           {x + w * 0.5, -h * 0.74},
                           {x + w * 0.66, -h * 0.46},
                           {x + w * 0.84, -h + 2.0},
                           {x + w + 0.0, -h * 0.8},
                           {x + w + 0.0, 0}}));
    for (int i = 0; i < 14; ++i) {
        const auto across = p.dice.pick(w - 12);
        const auto down = p.dice.pick(h * 2 / 5);
        d.bar(x + 3 + across, -4 - down, 6, 1, steel2);
    }
    const Colour roof = violet3;  // only pieces of the roof are left
    piece(roof,
          polygon({{x - 2.0, -h * 0.58}, {x - 2.0, -h * 0.7}, {x + w * 0.14, -h * 0.96}, {x + w * 0.24, -h * 0.72}}));
    piece(
        roof,
        polygon(
            {{x + w * 0.78, -h * 0.78}, {x + w * 0.84, -h + 0.0}, {x + w + 2.0, -h * 0.84}, {x + w + 2.0, -h * 0.68}}));
    for (int i : {-w / 3, w / 3 - 12}) {
        d.bar(i - 1, -h * 0.42 - 1, 14, 15, steel4);
        d.bar(i, -h * 0.42, 12, 13, night1);
        d.bar(i + 5, -h * 0.42, 1, 7, steel4);
    }
    d.bar(-9, -25, 18, 25, steel4);
    d.bar(-8, -24, 16, 24, night1);
    piece(earth3, limb({{x + w * 0.32, -h * 0.56, 1.4}, {x + w * 0.62, -h * 0.9, 1.4}}));
    for (int i = 0; i < 6; ++i) {  // rubble
        const double at = x + 5 + p.dice.pick(w - 10);
        if (at < -12 || at > 12) d.part(i % 2 ? steel2 : roof, ellipse(at, -2, 4, 2.4));
    }
}
// Zorar's house as she remembers it in the phantom realm: her window, a bench for two, a kite on the roof.
void remembered_home(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, ground = -14;
    d.part(violet2, polygon({{-w, ground}, {w, ground}, {w * 0.5, -6}, {w * 0.1, 0}, {-w * 0.4, -5}}));
    d.bar(-w + 1, ground, p.wide - 2, 2, steel3);
    d.bar(-22, -38, 34, 24, violet4);
    d.bar(-22, -38, 34, 2, violet3);
    d.part(violet3, polygon({{-27, -37}, {-17, -h + 10}, {7, -h + 10}, {17, -37}}));
    for (int i = 0; i < 3; ++i) d.bar(-22 + i * 3, -42 - i * 5, 34 - i * 6, 1, violet2);
    d.bar(-18, -29, 9, 15, night2);
    d.bar(-11, -22, 1, 2, gold4);
    d.bar(-5, -32, 13, 11, steel5);
    d.bar(-4, -31, 11, 9, night2);
    d.bar(-4, -31, 4, 9, green4);
    d.bar(3, -31, 4, 9, green4);
    d.bar(-4, -31, 11, 2, green3);
    d.bar(16, -20, 13, 2, steel4);
    d.bar(17, -18, 1, 4, steel3);
    d.bar(27, -18, 1, 4, steel3);
    for (int x : {18, 24}) {
        d.bar(x, -23, 3, 3, gold4);
        d.bar(x + 3, -22, 1, 1, gold4);
    }
    // The kite's right half is torn off.
    d.part(flat(red4), polygon({{-8, -h + 1}, {0, -h + 7}, {-8, -h + 18}, {-16, -h + 7}}));
    d.part(flat(gold4), polygon({{-8, -h + 1}, {-8, -h + 7}, {-16, -h + 7}}));
    d.line({-8, -h + 1}, {-8, -h + 17}, night1);
    d.line({-15, -h + 7}, {-2, -h + 7}, night1);
    d.bar(-5, -h + 8, 2, 4, night1);
    for (int i = 0; i < 4; ++i) d.bar(-6 + i * 4, -h + 17 + i % 2 * 2, 3, 1, steel5);
}
void barrier_far(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 4; ++i)
        p.d.part(edgeless(i < 2 ? veil(violet4) : veil(violet5)),
                 ellipse(0, 0, w * (1 - 0.07 * i), h * (1 - 0.1 * i)) -
                     ellipse(0, 0, w * (0.92 - 0.07 * i), h * (0.86 - 0.1 * i)) - box(-w, 0, w, h));
}
void sun_low(Prop& p) {  // half of it has set; with each frame it sinks by another pixel, and gets redder
    const double w = p.wide / 2.0, h = p.high, sunk = p.sprite.frame;
    const auto above_ground = [&](Colour c, double r) {
        p.d.part(edgeless(c), ellipse(0, sunk, r, r) - box(-2 * w, 0, 2 * w, 2 * h));
    };
    above_ground(veil(gold5), w);  // haze
    above_ground(glass(gold5), w * 0.72);
    above_ground(sunk < 18 ? gold4 : red5, w * 0.5);
    above_ground(gold5, w * 0.45);
    above_ground(steel5, w * 0.3 + 0.4 * sunk);
    for (double y = -4; y > sunk - w * 0.4; y -= 6) {
        const int half = int(std::sqrt(w * w / 4 - (y - sunk) * (y - sunk)));
        p.d.bar(-half, y, 2 * half, 1, gold4);
    }
}
void sea_glow(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 3; ++i)
        p.d.part(edgeless(veil(blue5)), ellipse(0, -h / 2, w * (1 - 0.28 * i), h / 2 * (1 - 0.28 * i)) -
                                            ellipse(0, -h / 2, w * (0.84 - 0.28 * i), h / 2 * (0.8 - 0.28 * i)));
}
void lights_towns(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < p.wide * p.high / 70; ++i) {
        const double x = p.dice.between(-w, w - 2), y = -p.dice.between(1, h);
        p.d.dot(x, y, i % 3 ? gold4 : i % 2 ? red4 : violet4);
        if (i % 4 == 0) p.d.dot(x + 1, y, gold5);
    }
}
void hanging_rock(Prop& p, Colour below, Colour top) {
    const double w = p.wide / 2.0, h = p.high;
    const Shape rock = polygon({{-w, -h * 0.55},
                                {w, -h * 0.55},
                                {w * 0.6, -h * 0.34},
                                {w * 0.3, -h * 0.1},
                                {0, 0},
                                {-w * 0.3, -h * 0.2},
                                {-w * 0.7, -h * 0.36}});
    p.d.part(below, rock.scaled(p.among(1, -1, 1, -1), p.among(1.0, 0.8, 0.7, 1.0), {0, -h * 0.55}));
    p.d.part(top, ellipse(0, -h * 0.56, w, h * 0.13));
}
void island(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const bool upside = p.says("shard");
    if (upside) d.bend = [=](Point q) { return Point{q.x, -h - q.y}; };
    hanging_rock(p, violet2, steel3);
    for (double x : {-0.5, 0.05, 0.5}) {
        d.part(violet3, box(x * w - 7, -h * 0.8, x * w + 7, -h * 0.56));
        d.part(violet4, polygon({{x * w - 9, -h * 0.79}, {x * w, -h * 0.98}, {x * w + 9, -h * 0.79}}));
        d.bar(x * w - 2, -h * 0.72, 4, 4, violet5);
    }
    d.bend = nullptr;
}
void floating_stone(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const bool dark = p.says("dark");
    hanging_rock(p, dark ? night4 : steel3, dark ? night5 : steel4);
    d.part(flat(dark ? violet4 : gold4),
           ellipse(0, -h * 0.56, w * 0.5, h * 0.05) - ellipse(0, -h * 0.56, w * 0.4, h * 0.035));
}
void mountain(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    std::vector<Point> left{{-w, -12}};
    for (int i = 1; i < 10; ++i) {
        const auto across = p.dice.between(-9, 9);
        const auto down = p.dice.between(-9, 5);
        left.push_back({-w + w * 0.97 * i / 10 + across, -h * maths::pow(i / 10.0, 1.5) + down});
    }
    left.push_back({0, -h});
    std::vector<Point> whole = left;
    for (int i = 9; i > 0; --i) {
        const auto across = p.dice.between(-9, 9);
        const auto down = p.dice.between(-9, 5);
        whole.push_back({w - w * 0.97 * i / 10 + across, -h * maths::pow(i / 10.0, 1.4) + down});
    }
    whole.push_back({w, -12});
    d.part(flat(night2), polygon(whole));
    left.push_back({-w * 0.04, -h * 0.6});
    left.push_back({-w * 0.14, -h * 0.3});
    left.push_back({-w * 0.1, -12});
    d.part(inside(flat(night3)), polygon(left));
    for (int i = 0; i < 26; ++i) {
        const double y = -p.dice.between(h * 0.05, h * 0.85), x = p.dice.between(-1, 0.6) * w * (1 + y / h) * 0.8;
        d.part(inside(flat(x < 0 ? night4 : night3)),
               polygon({{x, y}, {x + 14, y + 26}, {x + 5, y + 30}, {x - 6, y + 14}}));
    }
    for (int i = 0; i < 5; ++i) d.part(edgeless(veil(steel3)), ellipse((i - 2) * 34, -h * 0.9 + i % 2 * 9, 40, 8));
    for (int i = 0; i < 30; ++i) {  // mist round the foot of the mountain
        const double wide = p.dice.between(26, 40), x = std::clamp((i % 15 - 7) * w / 7.4, 42 - w, w - 42);
        d.part(edgeless(i < 15 ? night3 : night2),
               ellipse(x, (i < 15 ? -16 : -10) + p.dice.between(-3, 3), wide, i < 15 ? 9 : 7));
    }
}
void colossus(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(night4, smooth({{-w * 0.6, -h * 0.5},
                           {-w * 0.7, -h * 0.76},
                           {-w * 0.4, -h * 0.97},
                           {0, -h},
                           {w * 0.4, -h * 0.97},
                           {w * 0.7, -h * 0.76},
                           {w * 0.6, -h * 0.5},
                           {0, -h * 0.42}}));
    const auto face = [&](Colour c, const Shape& shape) { d.part(inside(flat(c)), shape); };
    face(night3, polygon({{w * 0.3, -h},
                          {w * 0.46, -h * 0.78},
                          {w * 0.36, -h * 0.62},
                          {w * 0.12, -h * 0.42},
                          {w, -h * 0.4},
                          {w, -h}}));
    for (const double y : {0.93, 0.66, 0.575, 0.48})
        face(night3, box(-w, -h * y, w, -h * y + 1));  // the blocks it is made of
    for (const Point at : {Point{-0.3, 0.93}, {0.24, 0.93}, {-0.5, 0.66}, {0.44, 0.66}, {-0.24, 0.575}, {0.3, 0.575}})
        face(night3, box(w * at.x, -h * at.y, w * at.x + 1, -h * at.y + h * 0.085));
    face(night5, box(-w, -h * 0.87, w, -h * 0.82));  // a band round its forehead, with old writing
    face(night3, box(-w, -h * 0.82, w, -h * 0.82 + 1));
    tavi_signs(d, int(-w * 0.56), int(-h * 0.85), int(w * 1.1), p.dice, night2);
    face(night1,
         limb({{-w * 0.36, -h * 0.97, 0.7}, {-w * 0.22, -h * 0.86, 0.7}, {-w * 0.3, -h * 0.8, 0.7}}));  // cracks
    face(night1, limb({{-w * 0.22, -h * 0.86, 0.7}, {-w * 0.08, -h * 0.8, 0.7}}));
    face(night1, limb({{w * 0.4, -h * 0.62, 0.7}, {w * 0.3, -h * 0.54, 0.7}, {w * 0.34, -h * 0.5, 0.7}}));
    d.pair(night5, polygon({{w * 0.12, -h * 0.76}, {w * 0.52, -h * 0.8}, {w * 0.5, -h * 0.76}, {w * 0.14, -h * 0.73}}));
    d.pair(flat(night1), ellipse(w * 0.3, -h * 0.715, w * 0.13, h * 0.022));
    d.part(night5,
           polygon({{-w * 0.08, -h * 0.76}, {w * 0.08, -h * 0.76}, {w * 0.14, -h * 0.6}, {-w * 0.14, -h * 0.6}}));
    face(night5, ellipse(0, -h * 0.535, w * 0.32, h * 0.028));
    face(night2, box(-w * 0.26, -h * 0.54, w * 0.26, -h * 0.53));
    for (const int x : {-44, -38, -17, 9, 31})  // plants hang down over its forehead
        for (int y = 0; y < 12 + x * x % 17; ++y)
            face(y % 5 < 3 ? teal2 : green2, box(x + y % 3 / 2, -h * 0.985 + y, x + y % 3 / 2 + 2, -h * 0.985 + y + 1));
    d.pair(night4,
           smooth({{w * 0.12, -2}, {w * 0.12, -h * 0.12}, {w * 0.5, -h * 0.14}, {w * 0.8, -h * 0.05}, {w * 0.84, -2}}));
    for (int i = 0; i < 4; ++i) d.pair(night3, box(w * 0.36 + i * 9, -h * 0.03, w * 0.36 + i * 9 + 1, 0));
}
void market_roof(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    awning(d, x + 1, -h + 2, w - 2, 26, green3, green4);
    for (int i = 2; i < w; i += (w - 6) / 4) front(d, x + i, -h + 26, 3, h - 26, earth3);
    for (int i = 20; i < w - 10; i += 36) {
        d.bar(x + i, -h + 28, 1, 4, night3);
        d.part(alight(gold4), ellipse(x + i + 0.5, -h + 36, 3.4, 4));
    }
}
void control_tower(Prop& p) {  // a round tower with a band of windows, a flat roof, and plants on its steps
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, drum = w * 0.86;
    for (int i = 0; i < 2; ++i) d.part(i ? steel3 : steel2, ellipse(0, -6 - i * 3, w - i * 4, 6));
    d.part(steel4, box(-drum, -h + 9, drum, -10) + ellipse(0, -10, drum, 4));
    d.part(flat(blue1), box(-drum, -h + 15, drum, -h + 25));
    for (double x = -drum + 3; x < drum - 5; x += 9) {
        d.bar(x, -h + 17, 6, 6, blue3);
        d.bar(x, -h + 17, 2, 3, blue5);
    }
    d.part(steel3, ellipse(0, -h + 10, w - 1, 7));
    d.part(steel5, ellipse(0, -h + 8, w - 2, 6));
    d.part(flat(steel4), ellipse(0, -h + 8, w * 0.5, 3));
    d.bar(w * 0.4, -h - 1, 1, 9, steel1);
    d.bar(w * 0.4 - 1, -h - 2, 3, 2, red4);
    for (int i = 0; i < 9; ++i) {
        const double across = p.dice.between(-w * 0.9, w * 0.8), down = p.dice.between(1, 8);
        d.bar(across, -down, 3, 1, i % 2 ? green4 : green3);
    }
}
void armoured(Prop& p) {
    Drawing& d = p.d;
    front(d, p.left, -p.high, p.wide, p.high, steel1);
    d.bar(p.left + 3, -p.high + 3, p.wide - 6, p.high - 6, glass(blue3));
    for (int i = 0; i < 12; ++i) d.bar(p.left + 8 + i, -12 - i * 2, 3, 2, glass(blue5));
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family gates({
    prop("door_steel", door_steel, 0),
    prop("cell_door*", cell_door, 0),
    prop("lift_door_*", lift_door, 0),
    prop("glass_door_green", glass_door_green, 0),
    prop("bathroom_door", door_steel, 0),
    prop("gate_energ_closed", gate_energ_closed, 0),
    prop("airlock_door", airlock_door, 0),
    prop("hatch", open_hatch, 0),
    prop("hatch_shut", shut_hatch, 0),
    prop("freighter_hatch", freighter_hatch, 0),
    prop("vault_lid", shut_hatch, 8),
    prop("mine_gate", mine_gate, 0),
    prop("prison_gate", prison_gate, 0),
    prop("gate_bars", bars, 0),
    prop("lift_cage", lift, 0),
    prop("cable_lift", lift, 0),
    prop("ruin_door", way_of_light, 0),
    prop("light_gate", way_of_light, 0),
    prop("light_slab", light_slab, 0),
    prop("portal_phantom*", light_slab, 0),
    prop("pillar_light", nothing, 0, Ramp::teal, pillar_light),
    prop("portal_trail", portal_trail, 0),
    prop("mirror_purple", mirror_purple, 6),
    prop("mirror_stone", light_slab, 6),
    prop("arch_*", way_of_light, 8),
    prop("ruin_gate_open", ruin_gate_open, 0),
    prop("ruin_gate*", great_gate, 0),
    prop("trail_gate*", trail_gate, 0),
    prop("gate_dormant", great_gate, 0),
    prop("gap_brick", gap_brick, 0),
    prop("sea_cave", sea_cave, 0),
    prop("ladder_iron", ladder_iron, 0),
    prop("rope_shaft", rope_shaft, 0),
    prop("hall_earth", hall_earth, 8),
    prop("hq_tower", hq_tower, 0),
    prop("hq_gate", hq_gate, 0),
    prop("sanctuary_front", sanctuary_front, 0),
    prop("tower_energ", tower_energ, 8),
    prop("observatory_dome*", observatory, 8),
    prop("house_purple_hall*", town_hall, 8),
    prop("house_purple*", observatory, 8),
    prop("house_ghost", house_ghost, mark),
    prop("house_remembered", remembered_home, 0),
    prop("house_ruin", house_ruin, 8),
    prop("barrier_far", barrier_far, mark),
    prop("sun_low", sun_low, mark),
    prop("sea_glow", sea_glow, mark),
    prop("lights_towns", lights_towns, mark),
    prop("island_floating", island, 0),
    prop("shard_hanging", island, 0),
    prop("floating_stone*", floating_stone, 0),
    prop("mountain_piton", mountain, 0),
    prop("colossus_face", colossus, 0),
    prop("market_roof", market_roof, 0),
    prop("tower_steps", control_tower, 8),
    prop("glass_armoured", armoured, 0),
});
}
