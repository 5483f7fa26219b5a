// The dives into networks: Viriv, viruses, shots, doors, hazards, pickups, backdrops, and the panels round the screen.
#include "panels.h"
#include "people.h"
#include "props.h"
#include "stages.h"

#include "runtime/maths.h"

namespace {
constexpr double tau = 2 * pi;

// The number of the network, 1 to 7, to which a sprite belongs: 4 for "spr_network4_boss_hazard" or "spr_network_bg_4".
// Names without a number belong to the first.
int network(const Sprite& s) {
    const std::string& n = s.name;
    if (n.find("_bg_") != std::string::npos || s.says("packet")) return n.back() - '0';
    for (std::size_t i = 5; i < n.size(); ++i)
        if (n[i] >= '1' && n[i] <= '9' && n[i - 1] != '_' && (n[i - 1] < '0' || n[i - 1] > '9'))
            return std::min(7, n[i] - '0');
    return 1;
}
Ramp ramp_of(const Sprite& s) {
    constexpr Ramp ramps[] = {Ramp::blue, Ramp::violet, Ramp::teal, Ramp::gold, Ramp::red, Ramp::steel, Ramp::night};
    return ramps[network(s) - 1];
}

Picture avatar(const Sprite& s) {
    constexpr Facing facings[] = {Facing::down, Facing::down_left, Facing::left,  Facing::up_left,
                                  Facing::up,   Facing::up_right,  Facing::right, Facing::down_right};
    Stance stance;
    stance.facing = facings[s.frame % 8];
    Picture p = figure(person("spr_viriv_down"), stance, s.width, s.height, s.x, s.y + 11);
    for (Colour& c : p.pixels)
        if (c > teal5) c = clear;  // removes the shadow
    const Ramp r = ramp_of(s);
    outline(p, r == Ramp::night || r == Ramp::teal ? steel4 : teal4);
    return p;
}
Picture shot(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const Ramp r = network(s) == 3 ? Ramp::gold : Ramp::teal;
    d.part(of(r, 3), ellipse(0, 0, 4, 4));  // round, because it flies in all directions
    d.part(inside(flat(of(r, 4 + s.frame % 2))), ellipse(0, 0, 2.6, 2.6));
    d.bar(-1, -1, 2, 2, steel5);
    return d.finish();
}

Picture virus(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const int f = s.frame, kind = network(s);
    const double beat = f % 2;
    const auto eye = [&](double x, double y, double r) {
        d.part(flat(night1), ellipse(x, y, r + 1.2, r + 1.2));
        d.part(flat(gold4), ellipse(x, y, r, r));
        const int high = r > 3 ? 4 : 3;
        d.bar(x - (r > 3), y - high / 2, r > 3 ? 2 : 1, high, night1);
    };
    if (kind == 1) {
        for (double a : {-6.0, -1.0, 4.5})
            d.pair(red2, limb({{5, a * 0.6, 1.8}, {10, a - 2 + beat, 1.5}, {14, a * 1.4 - beat, 0.8}}));
        d.part(red3, smooth({{-8, -4}, {-3, -8}, {3, -8}, {8, -4}, {7, 4}, {0, 8}, {-7, 4}}));
        eye(-3, -1, 2.2);
        eye(3, -1, 2.2);
    } else if (kind == 2) {
        for (int i = 0; i < 8; ++i) {
            const double a = tau * i / 8 + f * 0.1, r = 11 + (i + f) % 2;
            d.part(red2, limb({{0, 0, 1.4}, {r * maths::cos(a), r * maths::sin(a), 1.4}}));
            d.part(gold3, ellipse(r * 1.1 * maths::cos(a), r * 1.1 * maths::sin(a), 2.1, 2.1));
        }
        d.part(red3, ellipse(0, 0, 9, 9));
        eye(0, 0, 3.4);
    } else if (kind == 3) {
        d.part(gold3, limb({{-10, -8, 1.2}, {-14, 0, 1.6}, {-10, 8, 1.2}}).moved(beat, 0) +
                          limb({{10, -8, 1.2}, {14, 0, 1.6}, {10, 8, 1.2}}).moved(-beat, 0));
        d.part(gold3, polygon({{0, -13}, {8, 0}, {0, 13}, {-8, 0}}));
        eye(0, 0, 3);
        // Its four kinds differ by the number of red bars.
        for (int i = 0; i < s.number() % 10 - 1 && s.number() < 5; ++i) d.bar(-4 + i * 3, 7, 2, 2, red4);
    } else if (kind == 4) {
        for (int i = 4; i >= 0; --i)
            d.part(i % 2 ? green2 : green3, ellipse(-11 + i * 4.4, 8 - i * 1.8 + (i + f) % 2, 4.6, 4.4));
        d.part(green4, limb({{5, -8, 1.2}, {3, -13, 1.2}}) + limb({{10, -8, 1.2}, {12, -13, 1.2}}));
        d.part(green4, ellipse(7.4, -2, 6, 7));
        eye(5, -3, 1.8);
        eye(10, -3, 1.8);
    } else if (kind == 5) {
        d.part(blue3, smooth({{-10, 10},
                              {-11, -4},
                              {-6, -11},
                              {6, -11},
                              {11, -4},
                              {10, 10},
                              {6, 6.0 + beat},
                              {3, 11},
                              {-1, 6.0 + beat},
                              {-5, 11}}));
        eye(-4, -3, 2.4);
        eye(5, -3, 2.4);
        d.bar(-2, 3, 5, 1 + f % 2, night1);
    } else {
        for (int i = -2; i <= 2; ++i)
            d.part(violet2, limb({{i * 3.4, 5, 1.8}, {i * 4.4, 10, 1.4}, {i * 5.0 + (i + f) % 2, 14, 1}}));
        d.pair(violet3, polygon({{2, -9}, {10, -15}, {9, -4}}));
        d.part(violet3, ellipse(0, -2, 10, 9.6));
        d.part(flat(night1), ellipse(0, -2, 5, 5));
        d.part(red4, ellipse(0, -2, 3.8, 3.8));
        d.bar(0, -4, 1, 5, night1);
    }
    return d.finish();
}

Picture splash(const Sprite& s) {  // arrival, hit and pickup: small squares fly apart
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const Ramp r = ramp_of(s);
    const double t = (s.frame + 1.0) / s.frames;
    if (s.frame < 2) d.part(edgeless(steel5), star(0, 0, 5 + 3 * t, 2, 4));
    for (int i = 0; i < 8; ++i) {
        const double a = tau * i / 8, reach = (i % 2 ? 11 : 8) * t;
        const int size = s.frame == s.frames - 1 ? 1 : 2;
        d.bar(reach * maths::cos(a) - 1, reach * maths::sin(a) - 1, size, size, of(r, i % 2 ? 4 : 5));
    }
    return d.picture;
}
// Where two lines of the floor meet and Viriv has just been: both shine for a while, and so does the ground round them.
Picture lit_node(const Sprite& s) {
    Picture p(s.width, s.height);
    const double t = double(s.frame) / s.frames, left = std::min(1.0, 0.5 + s.frame * 0.25) * (1 - t) * (1 - t);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int across = std::abs(x - s.x), down = std::abs(y - s.y);
            const double near = std::max(0.0, 1 - std::hypot(across, down) / s.x);
            p.dot(x, y,
                  across + down < 3             ? thin(teal5, left)
                  : std::min(across, down) == 0 ? thin(teal4, left * near)
                                                : thin(teal4, 0.24 * left * near));
        }
    return p;
}
Picture beam(const Sprite& s) {  // a column of light with squares in it, widest in the middle frame
    Picture p(s.width, s.height);
    const Ramp r = ramp_of(s);
    const double t = (s.frame + 0.5) / s.frames;
    const int half = std::max(1, int(12 * maths::sin(t * tau / 2)));
    for (int y = 0; y < s.y + 4; ++y)
        for (int x = -half; x < half; ++x) {
            const int from = std::min(x + half, half - 1 - x);
            const bool foot = y > s.y - 2 && from < y - s.y + 3;
            if (!foot)
                p.dot(s.x + x, y, from < half / 3 ? veil(of(r, 4)) : from < half * 2 / 3 ? glass(of(r, 4)) : of(r, 5));
        }
    Dice dice("bits");
    for (int i = 0; i < 26; ++i) {
        const auto across = dice.pick(2 * half + 4);
        const auto down = dice.pick(s.y);
        p.rect(s.x - half - 2 + across, (down + s.frame * 17) % s.y, 2, 2, i % 3 ? of(r, 5) : steel5);
    }
    return p;
}

// ---- Doors and walls of light ----

Picture firewall(const Sprite& s) {
    const bool rises = s.says("up");
    const Ramp r = s.says("firewall1") ? Ramp::gold : s.says("firewall2") ? Ramp::violet : Ramp::red;
    const double open = rises ? 1 - s.frame / 4.0 : s.frame / double(std::max(1, s.frames));
    Drawing d = s.drawing();
    const int w = s.width - 6, high = std::max(2, int((s.y - 4) * (1 - std::clamp(open, 0.0, 1.0))));
    for (int side : {0, 1}) front(d, -w / 2 + side * (w - 4), -std::max(high, 8) - 2, 4, std::max(high, 8) + 5, steel1);
    d.bar(-w / 2 + 4, 0, w - 8, 3, night4);
    for (int row = 0; row < high; ++row)
        for (int x = 4; x < w - 4; ++x) {
            const bool joint = row % 7 == 0 || (x + row / 7 % 2 * 5) % 10 == 0;
            d.bar(-w / 2 + x, -row, 1, 1, joint ? of(r, 2) : row % 7 == 6 ? of(r, 5) : of(r, row % 7 < 3 ? 3 : 4));
        }
    if (!rises && s.number() < 5 && high > 18) {  // as many gold bars as the wall costs in ammunition
        const int cost = s.number();
        d.bar(-5, -high / 2 - 5, 10, 11, night1);
        for (int i = 0; i < cost; ++i) d.bar(-3, -high / 2 + 3 - i * 3, 6, 2, gold5);
    }
    return d.finish();
}
void digit(Drawing& d, double x, double y, int number) {
    static constexpr const char* digits[] = {" w\nww\n w\n w\nwww", "ww\n  w\n w\nw\nwww", "ww\n  w\n w\n  w\nww",
                                             "w w\nw w\nwww\n  w\n  w"};
    d.rows(x, y, digits[std::clamp(number, 1, 4) - 1], {{'w', gold5}});
}
// Arrows for the four relays, which are called north, west, east and south.
constexpr const char* quarters[] = {"  w\n www\nw w w\n  w\n  w", "  w\n w\nwwwww\n w\n  w",
                                    "  w\n   w\nwwwww\n   w\n  w", "  w\n  w\nw w w\n www\n  w"};
Picture door(const Sprite& s) {
    const bool of_a_relay = s.name.starts_with("spr_network2_");
    const Ramp r = of_a_relay ? Ramp::violet : Ramp::blue;
    Drawing d = s.drawing();
    front(d, -21, -29, 42, 32, of(r, 2));
    d.bar(-18, -26, 36, 29, night2);
    for (int side : {0, 1}) front(d, side ? 1 : -17, -25, 16, 27, of(r, 3));
    for (int y = -22; y < 0; y += 5) {
        d.bar(-14, y, 9, 1, of(r, 2));
        d.bar(6, y, 9, 1, of(r, 2));
    }
    d.part(steel1, ellipse(0, -12, 9, 9));
    d.part(flat(night2), ellipse(0, -12, 7, 7));
    if (of_a_relay)
        d.rows(-2, -14, quarters[s.number() - 1], {{'w', gold5}});
    else
        digit(d, -2, -14, s.frame + 1);
    return d.finish();
}
Picture net_switch(const Sprite& s) {  // a lever over an arrow; the door that it opens has the same arrow
    const bool on = s.frame;
    Drawing d = s.drawing();
    const double tip = on ? 7 : -7;
    d.part(steel4, limb({{0, -8, 1.6}, {tip, -15, 1.4}}));
    d.part(on ? violet4 : gold3, ellipse(tip, -16, 4, 4));
    front(d, -10, -9, 20, 11, steel2);
    d.bar(-9, -8, 18, 1, steel4);
    d.bar(-4, -7, 7, 7, night1);
    d.rows(-2, -6, quarters[s.number() - 1], {{'w', gold5}});
    Picture p = d.finish();
    if (on)
        for (Point q : {Point{-1, -18}, {1, -14}, {10, -9}}) p.dot(s.x + int(q.x), s.y + int(q.y), violet5);
    return p;
}
Picture warp(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const Ramp r = s.says("warp4") ? Ramp::gold : Ramp::violet;
    const double rx = s.width / 2.0 - 6, ry = s.height / 2.0 - 3;  // as large as the area that reacts to a touch
    d.part(flat(of(r, 1)), ellipse(0, 0, rx, ry));
    for (int i = 0; i < 4; ++i) {
        const double k = 0.94 - 0.24 * i;
        d.part(inside(flat(of(r, 2 + (i + 4 - s.frame % 4) % 4))),
               ellipse(0, 0, rx * k, ry * k) - ellipse(0, 0, rx * (k - 0.12), ry * (k - 0.12)));
    }
    return d.finish();
}

// ---- Hazards: whatever is red hurts ----

Picture mine(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0 + 4});
    const bool strikes = s.says("hazard2");
    const int f = s.frame;
    const bool hot = !strikes || (f >= 6 && f <= 14);
    d.part(flat(red1), polygon({{0, -8}, {14, 0}, {0, 8}, {-14, 0}}));
    d.part(inside(flat(hot ? red3 : red2)),
           polygon({{0, -8}, {14, 0}, {0, 8}, {-14, 0}}) - polygon({{0, -6}, {11, 0}, {0, 6}, {-11, 0}}));
    if (strikes && hot) {
        const int high = f < 8 ? (f - 5) * 7 : f > 12 ? (15 - f) * 7 : 20;
        for (int i = -1; i <= 1; ++i)
            d.part(i ? red4 : gold4,
                   polygon({{i * 6 - 3.0, 0}, {i * 6 + 0.0, -high + (i ? 4.0 : 0.0)}, {i * 6 + 3.0, 0}}));
    } else {
        const double r = strikes ? 2.4 + f % 6 * 0.4 : 5.6 + f % 2 * 0.6;
        d.part(red4, ellipse(0, -6, r, r));
        d.part(inside(flat(red5)), ellipse(-r * 0.3, -6 - r * 0.4, r * 0.36, r * 0.36));
    }
    Picture p = d.finish();
    if (!strikes)
        for (int i = 0; i < 4; ++i) {
            const double a = tau * (i + f * 0.25) / 4;
            p.rect(int(s.width / 2.0 + 10 * maths::cos(a)), int(s.height / 2.0 - 2 + 8 * maths::sin(a)), 2, 2, red4);
        }
    return p;
}
Picture spinner(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const double r = s.width / 2.0 - 2;
    d.part(red3, star(0, 0, r, r * 0.42, s.says("hazard") && s.name.find("network5") != std::string::npos ? 4 : 8,
                      11.25 * s.frame));
    d.part(steel2, ellipse(0, 0, r * 0.44, r * 0.44));
    d.part(flat(s.frame % 2 ? red5 : red4), ellipse(0, 0, r * 0.22, r * 0.22));
    return d.finish();
}
Picture hazard_portal(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const double t = s.wave(), rx = s.width / 2.0 - 3, ry = s.height / 2.0 - 3;
    d.part(flat(red1), ellipse(0, 0, rx, ry));
    for (int i = 0; i < 4; ++i) {
        const double k = 0.9 - 0.22 * i - 0.08 * t;
        d.part(inside(flat(of(Ramp::red, 2 + (i + s.frame / 3) % 3))),
               ellipse(0, 0, rx * k, ry * k) - ellipse(0, 0, rx * (k - 0.1), ry * (k - 0.12)));
    }
    d.part(inside(flat(night1)), ellipse(0, 0, rx * 0.2, ry * 0.24));
    return d.finish();
}
Picture acid(const Sprite& s) {  // the acid that the boss throws: a mark on the floor, a drop, a splash
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0 + 8});
    const int f = s.frame;
    if (f < 6) {
        d.part(edgeless(red4), ellipse(0, 0, 14, 7) - ellipse(0, 0, 12, 5.6));
        d.part(green4, ellipse(0, -30 + f * 5, 3.4, 5));
    } else {
        const double k = f < 10 ? 1 : 1 - (f - 9) * 0.3;
        d.part(green3, ellipse(0, 0, 16 * k, 7 * k));
        if (f < 10)
            for (int i = -2; i <= 2; ++i)
                d.part(green4, limb({{i * 5.0, 0, 2.6}, {i * 7.0, -14 + i * i * 2.0 - (f % 2) * 2, 1}}));
        d.part(inside(flat(green5)), ellipse(-3, -1, 6 * k, 2 * k));
    }
    return d.finish();
}
Picture enemy_shot(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    d.part(red3, ellipse(0, 0, 5, 5));
    d.part(inside(flat(s.frame % 2 ? gold5 : gold4)), ellipse(-0.6, -0.6, 2.6, 2.6));
    return d.finish();
}
// A conveyor belt. In networks it has one frame for each direction (down, up, left, right), and so it has in the
// corporation's tower (down, right, up, left). The frames of all other belts are an animation that runs down.
Picture conveyor(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool net = s.says("network"), corp = s.says("corp");
    const Ramp r = net ? Ramp::blue : corp ? Ramp::green : s.says("veltrixhq") ? Ramp::violet : Ramp::steel;
    p.rect(0, 0, s.width, s.height, net ? blue1 : night3);
    constexpr int turning[] = {0, 3, 1, 2};
    const int way = net ? s.frame : corp ? turning[s.frame % 4] : 0;
    const bool across = way >= 2;
    if (across) {
        p.rect(0, 0, s.width, 2, of(r, 4));
        p.rect(0, s.height - 2, s.width, 2, of(r, 4));
    } else {
        p.rect(0, 0, 2, s.height, of(r, 4));
        p.rect(s.width - 2, 0, 2, s.height, of(r, 4));
    }
    const int shift = net || corp ? 0 : s.frame * 4;
    for (int n = 0; n < 2; ++n)
        for (int i = 0; i < 11; ++i)
            for (int thick = 0; thick < 3; ++thick) {
                const int bend = i < 6 ? i : 10 - i;
                int along = n * 16 + 4 + thick + (way == 1 || way == 2 ? -bend : bend) +
                            (way == 1 || way == 2 ? 6 - shift : shift),
                    side = s.height / 2 - 5 + i;
                along = (along % 32 + 32) % 32;
                const Colour c = of(r, n ? 3 : 5);
                across ? p.dot(along, side, c) : p.dot(side, along, c);
            }
    return p;
}

// ---- Pickups ----

Picture chip(const Sprite& s) {  // an arrow for a better shot, a small head for a life, cells to open firewalls
    Drawing d = s.drawing();
    const double lift = s.frame % 4 == 1 || s.frame % 4 == 2 ? -1 : 0;
    const Ramp r = ramp_of(s) == Ramp::blue ? Ramp::teal : ramp_of(s) == Ramp::night ? Ramp::steel : ramp_of(s);
    if (s.name.find("ammo2") != std::string::npos) {
        front(d, -7, -10, 14, 10, steel2);
        d.bar(-7, -10 - s.frame * 2, 14, 3, gold3);
        d.bar(-7, -10 - s.frame * 2, 14, 1, gold5);
        d.bar(-2, -7, 4, 4, gold4);
        return d.finish();
    }
    if (s.says("ammo")) {
        for (int i = 0; i < 3 + s.frame; ++i) {
            const int x = i % 3 * 5 - 7, y = i < 3 ? -6 : -12;
            d.bar(x, y, 4, 5, gold3);
            d.bar(x, y, 4, 2, gold5);
            d.bar(x + 3, y + 2, 1, 3, gold2);
        }
        return d.finish();
    }
    if (s.name.find("extralife") != std::string::npos) {
        d.pair(violet4, limb({{2, -9 + lift, 1.6}, {6, -14 + lift, 1.4}}));
        d.part(gold4, ellipse(0, -6 + lift, 5.6, 5.4));
        d.bar(-3, -7 + lift, 2, 3, night1);
        d.bar(2, -7 + lift, 2, 3, night1);
        return d.finish();
    }
    for (int x : {-4, -1, 2}) d.bar(x, -14 + lift, 1, 14, gold4);
    d.part(of(r, 3), box(-6, -12 + lift, 6, -2 + lift));
    d.rows(-3, -10 + lift, "  w\n www\nwwwww\n  w\n  w\n  w", {{'w', steel5}});
    return d.finish();
}
Picture item_box(const Sprite& s) {
    Drawing d = s.drawing();
    front(d, -11, -20, 22, 20, s.frame % 2 ? steel3 : steel2);
    d.bar(-11, -20, 22, 4, steel4);
    d.bar(-9, -14, 18, 11, night2);
    d.rows(-3, -13, " www\nw   w\n   w\n  w\n\n  w", {{'w', gold5}});
    if (s.frame)
        for (int i = 0; i < s.frame; ++i) d.line({-8.0 + 5 * i, -19}, {-5.0 + 4 * i, -4}, night1);
    return d.finish();
}

// ---- Backdrops and panels ----

// The rest of the network, seen from high above: towers of data that rise out of the dark.
Picture backdrop(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    const bool grey = ramp_of(s) == Ramp::night || ramp_of(s) == Ramp::steel;
    const Ramp r = grey ? Ramp::steel : ramp_of(s);
    const double strength = ramp_of(s) == Ramp::night ? 0.3 : grey ? 0.5 : r == Ramp::gold ? 0.7 : 1;
    struct Tower {
        double x, y, wide, high;  // from the picture's middle
        int floors;
    };
    std::vector<Tower> towers;
    Dice dice(s.name);
    for (int x = -4; x <= 4; ++x)
        for (int y = -4; y <= 4; ++y) {
            const double across = dice.between(-4, 4), down = dice.between(-3, 3), wide = dice.between(6, 11),
                         high = dice.between(5, 8);
            towers.push_back({x * 30 + across, y * 22 + down, wide, high, 10 + dice.pick(30)});
        }
    for (int floor = 0; floor < 40; ++floor)
        for (const Tower& t : towers) {
            if (floor > t.floors) continue;
            const double near = 1 + floor / 40.0, light = strength * 0.3 * floor / t.floors;
            const int left = int(s.width / 2 + (t.x - t.wide) * near), top = int(s.height / 2 + (t.y - t.high) * near),
                      wide = int(2 * t.wide * near), high = int(2 * t.high * near);
            const bool roof = floor == t.floors, dark = floor * 3 < t.floors;
            p.rect(left, top, wide, high, dark ? night1 : dim(of(r, roof ? 2 : 1), roof ? strength * 0.14 : light));
            if (roof) {
                p.frame(left, top, wide, high, dim(of(r, 3), strength * 0.32));
                if (t.floors % 3 == 0) p.frame(left + 3, top + 3, wide - 6, high - 6, dim(of(r, 3), strength * 0.18));
            } else if (!dark && floor % 4 == 2) {  // windows
                for (int k = 2; k < wide - 1; k += 4)
                    for (const int row : {top, top + high - 1}) p.dot(left + k, row, dim(of(r, 4), light * 1.4));
                for (int k = 2; k < high - 1; k += 4)
                    for (const int column : {left, left + wide - 1}) p.dot(column, top + k, dim(of(r, 4), light * 1.4));
            }
        }
    return p;
}
Picture packet(const Sprite& s) {  // a light that runs along a line of the floor
    Picture p(s.width, s.height);
    const Ramp r = ramp_of(s);
    const int head = s.frame * 8;
    p.rect(head - 16, 1, 8, 1, of(r, 3));
    p.rect(head - 8, 1, 6, 2, of(r, 4));
    p.rect(head - 2, 1, 4, 2, of(r, 5));
    return p;
}
// The tunnel through which Viriv dives. Its four walls are columns of code.
struct Tunnel {
    double deep, column;  // deep: 1 at the picture's edge, more towards the middle
    bool side;
    Tunnel(const Sprite& s, int x, int y) {
        const double u = (x + 0.5) * 2 / s.width - 1, v = (y + 0.5) * 2 / s.height - 1;
        side = std::fabs(u) > std::fabs(v);
        deep = 1 / std::max(std::fabs(u), std::fabs(v));
        column = ((side ? v : u) * deep + 1) * (side ? 3.5 : 6) + (side ? 40 : 0) + ((side ? u : v) > 0 ? 20 : 0);
    }
};
Picture dive_backdrop(const Sprite& s) {
    const bool black = ramp_of(s) == Ramp::night;
    const Ramp r = black ? Ramp::steel : ramp_of(s);
    return painted(s, [&](int x, int y) {
        const Tunnel here(s, x, y), right(s, x + 1, y), below(s, x, y + 1);
        if (here.deep > 10) return here.deep > 14 ? steel5 : of(r, 5);
        const bool joint = int(here.column) != int(right.column) || int(here.column) != int(below.column);
        const double far = 1 - 1 / here.deep,
                     light = far * far * 0.9 + (here.side ? 0.06 : 0.12) + 0.05 * lot(int(here.column), 3, 3);
        return dim(of(r, black ? 2 : 4), joint ? light * 0.4 : light);
    });
}
Picture dive_tunnel(const Sprite& s) {  // what flies past: joints of the walls, code, squares of light
    Picture p = painted(s, [&](int x, int y) {
        const Tunnel here(s, x, y);
        if (here.deep > 9) return clear;
        const double way = std::fmod(here.deep + s.phase(), 1), joint = 0.03 + 0.012 * here.deep * here.deep;
        if (way < joint * 1.7) return way < joint ? thin(night1, 0.6) : thin(steel5, 0.28);
        const int column = int(here.column);
        const double line = way * 7 + lot(column, 1, 7) / 7.0, across = here.column - column;
        const bool code = lot(column, int(line), 5) < 2 && line - int(line) > 0.35 && across > 0.2 && across < 0.8;
        return code ? thin(steel5, 0.2) : clear;
    });
    Dice dice("tunnel");
    for (int i = 0; i < 46; ++i) {
        const double a = dice.between(0, tau),
                     t = std::min(0.999, (dice.pick(8) + s.frame) % 8 / 8.0 + dice.between(0, 0.12)),
                     r = 8 + 190 * t * t;
        const int size = 1 + int(5 * t * t), x = s.width / 2 + int(r * maths::cos(a)),
                  y = s.height / 2 + int(r * 0.6 * maths::sin(a));
        p.rect(x, y, size, size, i % 4 ? (i % 3 ? blue4 : teal4) : steel5);
        if (t > 0.4)
            p.line(x, y, s.width / 2 + int(r * 0.86 * maths::cos(a)), s.height / 2 + int(r * 0.52 * maths::sin(a)),
                   i % 2 ? blue3 : teal3);
    }
    const Picture viriv = figure(person("spr_viriv_down"), {Facing::up}, 40, 40, 20, 34);
    p.paste(viriv, s.width / 2 - 20, s.height / 2 - 22 + s.frame % 4 / 2);
    return p;
}

void hanging_panel(Picture& p, int x, int w, Ramp r) {  // on two cables, so that one sees the network above it
    for (const int cable : {x + 6, x + w - 8}) {
        p.rect(cable - 1, 0, 4, 12, night1);
        p.rect(cable, 0, 2, 12, of(r, 2));
        p.rect(cable, 0, 1, 12, of(r, 3));
    }
    panel(p, x, 10, w, 14, r);
}
Ramp rim(const Sprite& s) { return ramp_of(s) == Ramp::night ? Ramp::steel : ramp_of(s); }
Picture hud(const Sprite& s) {
    Picture p(s.width, s.height);
    const int n = network(s);
    const Ramp r = rim(s);
    hanging_panel(p, 18, 86, Ramp::teal);
    hanging_panel(p, 110, 64, Ramp::gold);
    panel(p, 259, -3, 64, 30, Ramp::steel);
    rule(p, 262, 10, 56);
    p.paste(sprite_art("spr_extralife"), 59, 6);
    p.write(80, 14, "X", steel5);
    panel(p, -3, 165, 137, 18, r);
    const bool relays = n == 2, ammo = n == 3;  // what only these networks have
    if (relays) panel(p, 197, 155, 126, 28, r);
    if (ammo) {
        panel(p, 212, 165, 111, 18, r);
        p.rect(278, 170, 3, 5, gold4);
        p.rect(283, 170, 3, 5, gold4);
        p.rect(288, 170, 3, 5, gold4);
    }
    if (relays)
        for (int i = 0; i < 4; ++i) {
            const int x = i < 2 ? 246 : 299, y = i % 2 ? 168 : 158;
            p.rect(x, y, 11, 9, night1);
            p.rows(x + 3, y + 2, quarters[i], {{'w', gold3}});
        }
    return p;
}
// Frames 0 to 2 show one button as it looks on the keyboard and on two kinds of gamepad. Frames 3 to 5 show another
// button in the same way.
Picture hud_buttons(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.says("lock"))
        p.paste(shoulder(s.frame, true), 0, 0);
    else
        p.paste(button(s.frame < 3 ? button_a[s.frame] : button_y[s.frame % 3]), 0, 0);
    return p;
}
Picture dialogue(const Sprite& s) {
    constexpr int three_lines = 46;  // the box is high enough for three lines; the room shows below it
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, three_lines, rim(s));
    chevrons(p, s.width - 26, three_lines - 11, 3, true, rim(s));
    return p;
}
// In a dive the network itself speaks. These three pictures belong to that box; the game gives them the network's colour.
// Its eye: 0 to 3 speaks, 4 to 6 listens, 7 blinks, 8 is glad, 9 is sorry.
Picture network_eye(const Sprite& s) {
    Drawing d = s.drawing();
    const int f = s.frame;
    d.part(steel3, limb({{0, -1, 2.4}, {0, -5, 2}}));
    d.part(steel4, ellipse(0, -12, 9, 9));
    d.part(flat(night1), ellipse(0, -12, 6.4, 6.4));
    if (f == 7) {
        d.bar(-5, -12, 11, 1, steel4);
        return d.finish();
    }
    const double wide = f < 4 ? 3.2 + f % 2 * 0.7 : 3.2;
    d.part(inside(flat(steel4)), ellipse(1, -12.4, wide + 1, wide + 1));  // it looks at Viriv
    d.part(inside(flat(steel5)), ellipse(1, -12.4, wide, wide));
    d.part(inside(flat(night2)), ellipse(1.8, -12.8, 1.5, 1.7));
    if (f == 8) d.part(inside(flat(steel3)), ellipse(0, -6, 7.5, 4.4));
    if (f == 9) d.part(inside(flat(steel3)), box(-8, -20, 8, -13));
    return d.finish();
}
Picture network_wave(const Sprite& s) {  // how its voice sounds; the last frame is silence
    Picture p(s.width, s.height);
    const bool silent = s.frame == s.frames - 1;
    const double turn = 2 * pi * s.frame / (s.frames - 1);
    int before = s.height / 2;
    for (int x = 0; x < s.width; ++x) {
        const double syllable = std::fabs(maths::sin(x * 0.075 + turn / 2)), end = std::min(1.0, (s.width - x) / 50.0);
        const double swing = silent ? 0 : end * syllable * syllable * maths::sin(x * 0.9 - 2 * turn) * s.height / 2;
        const int y = std::clamp(int(s.height / 2.0 + swing), 0, s.height - 1);
        for (int k = std::min(y, before); k <= std::max(y, before); ++k)
            p.dot(x, k, thin(steel5, end * (silent ? 0.3 : 0.35 + 0.4 * syllable)));
        before = y;
    }
    return p;
}
// What it tells of appears in a beam from its eye: a field of light for one thing, two, three or four.
Picture network_beam(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int each = 30, left = 14, high = 34;
    const int wide = 8 + each * (s.frame + 1);
    for (int y = 0; y < high; ++y)
        for (int x = 0; x < wide; ++x) {
            const bool rim = (x < 6 || x >= wide - 6) && (y == 0 || y == high - 1),
                       side = (y < 6 || y >= high - 6) && (x == 0 || x == wide - 1);
            p.dot(left + x, y, rim || side ? steel5 : thin(y % 3 == 0 ? steel2 : night2, 0.72));
        }
    for (int y = high; y < s.height; ++y) {  // from the field's lower edge down to the eye
        const double near = double(y - high) / (s.height - high);
        for (int x = int(left * (1 - near)) + 1; x < int((left + wide) * (1 - near)) + 2 * near; ++x)
            p.dot(x, y, thin(steel5, 0.12 + 0.3 * near));
    }
    return p;
}
// A green tick. It covers the arrow of a relay in the panel when the relay is switched on.
Picture check_mark(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    p.rows(0, 0, "       gG\n      gG\n     gG\nG   gG\nGG gG\n GGG\n  G", {{'g', green5}, {'G', green4}});
    return p;
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all{
        {"spr_network_viriv*", avatar},
        {"spr_virus*", virus},
        {"spr_network_barrier_up", firewall},
        {"spr_network4_barrier_up", firewall},
        {"spr_network_door*", door},
        {"spr_network2_door*", door},
        {"spr_n2_switch*", net_switch},
        {"spr_network_warp*", warp},
        {"spr_hazard", mine},
        {"spr_hazard2", mine},
        {"spr_hazard_portal", hazard_portal},
        {"spr_network4_hazard_1", spinner},
        {"spr_network5_hazard_1", spinner},
        {"spr_network4_boss_hazard", acid},
        {"spr_network*enemy_projectile", enemy_shot},
        {"spr_movetile*", conveyor},
        {"spr_extralife*", chip},
        {"spr_ammo", chip},
        {"spr_ammo2", chip},
        {"spr_network_buster*", chip},
        {"spr_item_box", item_box},
        {"spr_network_bg_*", backdrop},
        {"prop_floor_packet_*", packet},
        {"spr_network_dive_intro_bg*", dive_backdrop},
        {"spr_network_dive_intro", dive_tunnel},
        {"spr_network_UI_overlay*", hud},
        {"spr_network_buttons*", hud_buttons},
        {"spr_network_textbox*", dialogue},
        {"spr_network_2_switch_check", check_mark},
        {"spr_network_node", lit_node},
        {"spr_network_eye", network_eye},
        {"spr_network_wave", network_wave},
        {"spr_network_shown", network_beam},
    };
    // Full names, because patterns for the beams and splashes of battles would fit these sprites, too.
    for (const char* n : {"", "2", "3", "4", "5", "6", "7"}) {
        all.push_back({std::string("spr_bullet") + n, shot});
        all.push_back({std::string("spr_network_divebeam") + n, beam});
        all.push_back({std::string("spr_network_effect") + n + "_1", splash});
    }
    all.push_back({"spr_network_effect6_3", splash});
    for (const char* n : {"1", "2", "3", "_5"}) all.push_back({std::string("spr_firewall") + n, firewall});
    return all;
}
const Family network_dive(rows());
}
