// Machines, ships, pipes, robots, wrecks: everything of metal.
#include "props.h"

#include "runtime/maths.h"

namespace {
void keys(Drawing& d, int x, int y, int w, Dice& dice, int frame, bool painted = false) {  // a strip of small lit keys
    constexpr Colour colours[] = {red4, gold4, green4, teal4, steel5};
    for (int i = 0; i + 2 <= w; i += 3) {
        const bool lit = (i / 3 + frame) % 4;
        d.bar(x + i, y, 2, 2, painted ? lit ? red4 : red3 : lit ? colours[dice.pick(5)] : night5);
    }
}
Colour glow(const Prop& p) {
    return p.says("green") || p.says("humming") ? green4
           : p.says("violet") || p.says("lab")  ? violet4
           : p.says("red")                      ? red4
           : p.says("barrier")                  ? gold4
           : p.says("old")                      ? gold3
                                                : teal4;
}

void console_barrier(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h * 2 / 5, w, h * 2 / 5, lighter(earth4, -1));
    d.part(earth4,
           polygon({{x + 1.0, -h * 0.62}, {x + w - 1.0, -h * 0.62}, {x + w + 0.0, -h * 0.36}, {x + 0.0, -h * 0.36}}));
    keys(d, x + 3, -h / 2 - 1, w - 6, p.dice, 1);
    front(d, x + w / 5, -h, w * 3 / 5, h * 2 / 5, steel2);
    d.bar(x + w / 5 + 2, -h + 2, w * 3 / 5 - 4, h * 2 / 5 - 4, night2);
    d.bar(x + 3, -h / 2 - 1, 2, 2, p.sprite.frame % 2 ? gold5 : gold4);
    d.line({x + w * 0.4, -h + 3.0}, {x + w * 0.6, -h * 0.7}, steel1);
    d.bar(x + 2, -5, 5, 2, earth2);
}
void console(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, f = p.sprite.frame;
    const Colour body = p.says("blue") ? blue3 : p.says("green") ? green3 : steel3, light = glow(p);
    const bool painted = p.says("painted");
    front(d, x, -h * 2 / 5, w, h * 2 / 5, lighter(body, -1));
    d.part(body,
           polygon({{x + 1.0, -h * 0.62}, {x + w - 1.0, -h * 0.62}, {x + w + 0.0, -h * 0.36}, {x + 0.0, -h * 0.36}}));
    keys(d, x + 3, -h / 2 - 1, w - 6, p.dice, f, painted);
    keys(d, x + 4, -h / 2 + 2, w - 8, p.dice, f + 2, painted);
    if (p.says("row")) {  // a screen for each of six towns, and an empty socket for a seventh
        for (int i = 0; i < 7; ++i) {
            const int at = x + 4 + 8 * i;
            if (i == 6) {
                front(d, at, -h * 0.62 - 4, 8, 5, steel2);
                d.bar(at + 2, -h * 0.62 - 2, 4, 1, night1);
                continue;
            }
            front(d, at, -h, 8, h * 2 / 5, steel2);
            d.bar(at + 1, -h + 1, 6, h * 2 / 5 - 2, lighter(light, -3));
            for (int y : {3, 5, 7}) d.bar(at + 2, -h + y, 1 + (i * 5 + f + y) % 4, 1, light);
        }
        return;
    }
    front(d, x + w / 5, -h, w * 3 / 5, h * 2 / 5, steel2);
    d.bar(x + w / 5 + 2, -h + 2, w * 3 / 5 - 4, h * 2 / 5 - 4, lighter(light, -3));
    for (int i = 0; i < 3; ++i) d.bar(x + w / 5 + 4, -h + 4 + 2 * i, 3 + (i * 5 + f * 2) % (w * 2 / 5), 1, light);
    if (p.says("lab"))
        d.part(steel4,
               limb({{x + w - 5.0, -h * 0.6, 1.6}, {x + w - 3.0, -h * 0.84, 1.6}, {x + w - 7.0, -h + 2.0, 1.4}}));
}
void terminal(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, f = p.sprite.frame;
    const bool wired = p.says("wired");
    const Colour body = wired ? earth3 : p.says("blue") ? blue3 : night4;
    front(d, x, -h, w, h, body);
    d.bar(x + 2, -h + 3, w - 4, h / 3, wired ? green1 : blue1);
    for (int i = 0; i < 4; ++i) d.bar(x + 4, -h + 5 + 2 * i, 2 + (i * 4 + f * 3) % (w - 8), 1, wired ? green4 : teal4);
    keys(d, x + 3, -h * 3 / 5 + 2, w - 6, p.dice, f);
    keys(d, x + 3, -h * 3 / 5 + 5, w - 6, p.dice, f + 1);
    if (wired) {
        d.part(red3, limb({{x + 4.0, -8, 1}, {x - 1.0, -3, 1}, {x + 8.0, -1, 1}}));
        d.part(blue3, limb({{x + w - 5.0, -10, 1}, {x + w + 0.0, -4, 1}, {x + w - 9.0, -1, 1}}));
    } else
        d.bar(x + 3, -h / 4, w - 6, 1, lighter(body, -1));
}
void vending_blue(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, blue3);
    d.bar(x + 2, -h + 3, w - 10, h - 14, blue1);
    for (int y = -h + 9; y < -13; y += 7) {
        goods(d, x + 3, y, w - 11, p.dice, 5);
        d.bar(x + 2, y, w - 10, 1, steel4);
    }
    const bool off = p.says("off");
    if (off) d.bar(x + 2, -h + 3, w - 10, h - 14, veil(night1));
    d.bar(x + w - 6, -h + 5, 4, 8, off ? night3 : steel5);
    d.bar(x + w - 5, -h + 16, 2, 5, off ? night4 : gold4);
    d.bar(x + 3, -8, w - 12, 5, night1);
    d.bar(x + 1, -h + 1, w - 2, 2, off ? blue2 : p.sprite.frame % 2 ? steel5 : blue5);
}
void arcade_cabinet(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, violet3);
    d.bar(x + 2, -h + 2, w - 4, 5, gold4);
    d.bar(x + 4, -h + 3, w - 8, 2, red3);
    d.bar(x + 3, -h + 9, w - 6, 12, night1);
    d.bar(x + 4, -h + 10, w - 8, 10, p.says("off") ? night2 : blue2);
    d.bar(x, -h / 2, w, 5, violet4);
    d.bar(x + 5, -h / 2 - 2, 2, 5, red4);
    d.bar(x + w - 9, -h / 2 + 1, 2, 2, teal4);
    d.bar(x + w - 6, -h / 2 + 1, 2, 2, gold4);
    d.bar(x + w / 2 - 2, -9, 4, 5, night2);
}
void locker_blue(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, blue3);
    d.bar(x + w / 2, -h + 1, 1, h - 2, blue2);
    for (int s : {0, 1})
        for (int i = 0; i < 3; ++i) d.bar(x + 3 + s * w / 2, -h + 5 + 2 * i, w / 2 - 6, 1, blue1);
    d.bar(x + w / 2 - 2, -h / 2, 1, 4, gold4);
    d.bar(x + w / 2 + 2, -h / 2, 1, 4, gold4);
    if (p.sprite.sibling == 1) front(d, x + 2, -h * 0.6, 5, 4, gold4);            // a sticker
    if (p.sprite.sibling == 2) d.bar(x + w / 2 - 1, -h / 3, 2, 7, red4);          // a scarf that looks out
    if (p.sprite.sibling == 3) front(d, x + w / 2 + 3, -h * 0.62, 4, 5, steel5);  // a note
}
void server_rack(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high, f = p.sprite.frame + 6 * p.sprite.sibling;
    front(d, x, -h, w, h, night4);
    for (int y = -h + 3; y < -4; y += 5) {
        d.bar(x + 2, y, w - 4, 4, night2);
        d.bar(x + 2, y, w - 4, 1, night5);
        for (int i = 4; i < w - 5; i += 3)
            d.bar(x + i, y + 2, 1, 1, (i * 7 + y + f * 3) % 5 == 0 ? green4 : (i + y + f) % 4 == 0 ? gold4 : teal2);
    }
}
void asleep(Prop& p) {  // a small creature asleep in its tank, with a number on its front
    Drawing& d = p.d;
    const int frame = p.sprite.frame;
    const double y = -p.high * 0.5 + (frame == 1 || frame == 2);
    d.part(green4, ellipse(1, y + 7, 7, 7));
    d.part(green4, ellipse(-1, y - 4, 6, 5.4));
    d.pair(green5, limb({{4, y - 8, 1}, {5.4, y - 11, 0.8}}));
    for (const int eye : {-5, 0}) d.bar(eye, y - 4, 3, 1, night1);
    d.part(green5, limb({{-4, y + 4, 1.4}, {0, y + 7, 1.4}, {4, y + 6, 1.4}}));
    if (p.says("waves")) d.part(green5, limb({{6, y + 2, 1.4}, {8, y - 3, 1.3}, {frame < 2 ? 5.5 : 8.5, y - 9, 1.5}}));
    tank_number(d);
}
void tank(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const bool tube = p.says("tube"), sleeper = p.says("sleeper");
    front(d, -w, -6, p.wide, 6, steel2);
    front(d, -w, -h, p.wide, 6, steel2);
    d.part(flat(green2), box(-w + 2, -h + 6, w - 2, -6));
    d.bar(-w + 3, -h + 7, 2, int(h) - 14, green4);
    d.bar(w - 4, -h + 7, 1, int(h) - 14, green1);
    if (sleeper) asleep(p);
    if (!tube && !sleeper)
        d.part(inside(Paint(green3)), smooth({{-w * 0.3, -h * 0.3},
                                              {-w * 0.44, -h * 0.5},
                                              {-w * 0.1, -h * 0.72},
                                              {w * 0.3, -h * 0.6},
                                              {w * 0.2, -h * 0.36},
                                              {w * 0.4, -h * 0.2},
                                              {0, -h * 0.18}}));
    for (int i = 0; i < h / 9; ++i) {
        const auto across = p.dice.between(-w * 0.6, w * 0.5);
        const auto down = p.dice.between(0, h - 18);
        d.bar(across, -h + 8 + down, 2, 2, green5);
    }
    if (p.says("moon"))  // a paper moon, stuck to the glass
        d.part(inside(flat(steel5)),
               ellipse(w * 0.36, -h * 0.68, 3.6, 3.8) - ellipse(w * 0.36 + 2, -h * 0.68 - 1, 3, 3));
    if (p.says("big")) {
        d.part(night4, limb({{w - 2, -h + 3, 1.6}, {w + 1, -h * 0.5, 1.6}, {w - 1, -3, 1.6}}));
        keys(d, int(-w) + 3, -4, 14, p.dice, p.sprite.frame);
    }
}
void fuel_tank(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel3, ellipse(0, -h * 0.54, w, h * 0.45));
    d.pair(steel1, limb({{w * 0.6, -h * 0.2, 1.6}, {w * 0.7, -1, 1.6}}));
    for (int y = -int(h * 0.9); y < -3; y += 4) d.bar(-3, y, 7, 1, night4);
    d.bar(-4, -h * 0.94, 1, int(h * 0.9), night4);
    d.bar(4, -h * 0.94, 1, int(h * 0.9), night4);
    d.bar(-w * 0.74, -h * 0.56, 8, 5, red3);
    d.bar(-w * 0.74 + 2, -h * 0.56 + 1, 4, 3, gold4);
}
void pipe_big(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const double r = std::min(w, h / 2) - 1;
    d.part(p.says("wall") ? steel1 : earth3, ellipse(0, -r - 1, r, r));
    d.part(flat(night1), ellipse(0, -r - 1, r * 0.76, r * 0.76));
    d.part(flat(blue3), box(-r * 0.4, -r * 0.8, r * 0.4, 0));
    d.bar(-r * 0.2, -r * 0.7, 1, int(r * 0.7), blue5);
    d.bar(r * 0.2, -r * 0.6, 1, int(r * 0.5), blue4);
}
void pipe(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const Colour c = p.says("copper") ? skin2 : p.says("green") ? green3 : steel2;
    d.part(c, limb({{-w * 0.5, -h + 1, 3}, {-w * 0.5, -h * 0.4, 3}, {w * 0.3, -h * 0.36, 3}, {w * 0.4, -1, 3}}));
    d.part(c, limb({{w * 0.5, -h + 1, 2}, {w * 0.5, -h * 0.6, 2}, {-w, -h * 0.56, 2}}));
    for (double y : {-h * 0.84, -h * 0.5}) d.part(lighter(c), box(-w * 0.5 - 4, y, -w * 0.5 + 4, y + 3));
    if (p.says("wall")) return;
    d.part(red3, ellipse(w * 0.1, -h * 0.36, 5, 5) - ellipse(w * 0.1, -h * 0.36, 2.6, 2.6));
    d.bar(w * 0.1 - 4, -h * 0.36, 8, 1, red4);
}
void pipe_ground(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(earth3, limb({{-w + h * 0.42, -h * 0.46, h * 0.42}, {w - h * 0.42, -h * 0.46, h * 0.42}}));
    for (double x = -w * 0.7; x < w * 0.8; x += w * 0.36) d.part(lighter(earth3), box(x, -h, x + 4, 0));
    d.part(flat(night1), ellipse(w - h * 0.3, -h * 0.46, h * 0.2, h * 0.34));
}
void pump_old(Prop& p) {  // water bubbles behind its window and leaves by a thick pipe
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, limb({{0, -h * 0.82, 2.6}, {w * 0.78, -h * 0.82, 2.6}, {w * 0.78, -3, 2.6}}));
    d.part(steel1, box(w * 0.54, -5, w, 0));
    d.part(earth3, box(-w + 1, -h * 0.72, w * 0.36, -4));
    d.part(earth3, ellipse(-w * 0.3, -h * 0.72, w * 0.64, h * 0.14));
    d.part(earth2, box(-w, -5, w * 0.42, 0));
    d.part(steel2, ellipse(-w * 0.3, -h * 0.42, 8.4, 8.4));
    d.part(flat(night2), ellipse(-w * 0.3, -h * 0.42, 6.4, 6.4));
    d.part(inside(flat(teal3)), ellipse(-w * 0.3, -h * 0.42, 6.4, 6.4) - box(-w, -h, w, -h * 0.47));
    for (int i = 0; i < 3; ++i) d.dot(-w * 0.3 - 3 + 3 * i, -h * 0.42 + 3 - i * 2 % 4, teal5);
    d.part(red3, box(-w * 0.56, -h + 1, -w * 0.04, -h + 4));  // the hand wheel on top
    d.bar(-w * 0.3 - 1, -h + 4, 2, 3, steel2);
}
void wheel_machine(Prop& p) {  // turbines: all machines with a wheel
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, turn = 30.0 * p.sprite.frame;
    front(d, -w, -h * 0.34, p.wide, int(h * 0.34), steel1);
    d.part(steel2, ellipse(0, -h * 0.56, w * 0.9, h * 0.42));
    d.part(flat(night2), ellipse(0, -h * 0.56, w * 0.64, h * 0.3));
    const Colour blade = p.says("humming") ? green4 : steel4;
    for (int i = 0; i < 5; ++i)
        d.part(blade, polygon({{0, -h * 0.56}, {-3, -h * 0.56 - h * 0.27}, {3, -h * 0.56 - h * 0.25}})
                          .turned(turn + 72 * i, {0, -h * 0.56}));
    d.part(steel4, ellipse(0, -h * 0.56, 3, 3));
    if (p.says("turbine") || p.says("engine"))
        for (double x = -w * 0.6; x < w * 0.7; x += w * 0.3) d.bar(x, -h * 0.84, 1, int(h * 0.56), night4);
    keys(d, int(-w) + 3, -5, int(w), p.dice, p.sprite.frame);
}
void winch(Prop& p) {  // a winch: a drum full of rope, a crank, and some wire for repairs
    Drawing& d = p.d;
    const int w = p.wide / 2, h = p.high;
    const Colour body = p.says("copper") ? skin2 : earth3;
    const double top = -h * 0.82, bottom = -h * 0.4, middle = (top + bottom) / 2;
    front(d, -w, -6, p.wide, 6, lighter(body, -1));
    d.part(earth5, box(-w + 5, top, w - 5, bottom));
    for (int x = -w + 7; x < w - 6; x += 3) d.bar(x, top + 1, 1, int(bottom - top) - 1, earth3);
    for (const int x : {-w + 2, w - 7}) front(d, x, -h, 5, h - 4, body);
    d.part(steel3, limb({{w - 4.0, middle, 1}, {w + 1.0, middle, 1}, {w + 1.0, middle + 9, 1}}));
    d.part(red3, box(w - 1, middle + 8, w + 3, middle + 12));
    d.bar(-1, bottom, 2, 9, earth5);
    d.part(gold3,
           ellipse(0, bottom + 11, 3, 3) - ellipse(0, bottom + 11, 1.4, 1.4) - box(-4, bottom + 8, -1, bottom + 11));
    d.part(flat(gold4), ellipse(-w + 4, middle + 3, 3.4, 4.4) - ellipse(-w + 4, middle + 3, 2, 3));
}
void valve(Prop& p) {
    Drawing& d = p.d;
    const double r = std::min(p.wide, p.high) * 0.4;
    d.bar(-2, -r, 4, int(r), steel2);
    d.part(teal3, ellipse(0, -p.high * 0.56, r, r) - ellipse(0, -p.high * 0.56, r * 0.66, r * 0.66));
    for (int i = 0; i < 4; ++i)
        d.part(teal3,
               limb({{0, -p.high * 0.56, 1}, {0, -p.high * 0.56 - r + 1, 1}}).turned(45 + 90 * i, {0, -p.high * 0.56}));
    d.part(flat(teal5), ellipse(0, -p.high * 0.56, 2, 2));
}
void gauges(Prop& p) {
    Drawing& d = p.d;
    front(d, -2, -p.high * 0.5, 4, p.high / 2, steel2);
    d.bar(-5, -2, 10, 2, steel1);
    for (Point q : {Point{-0.25, 0.62}, {0.25, 0.62}, {0, 0.84}}) {
        d.part(steel3, ellipse(q.x * p.wide, -q.y * p.high, 4.6, 4.6));
        d.part(flat(steel5), ellipse(q.x * p.wide, -q.y * p.high, 2.8, 2.8));
        d.line({q.x * p.wide, -q.y * p.high}, {q.x * p.wide + 2, -q.y * p.high - 2}, red3);
    }
}
void wheel_stand(Prop& p) {  // a pipe that comes out of the floor, with a red wheel on it
    Drawing& d = p.d;
    const double y = -p.high + 9.0;
    front(d, -2, y, 4, int(-y), steel2);
    d.bar(-5, -3, 10, 3, steel1);
    d.part(red3, ellipse(0, y, 8.4, 8.4) - ellipse(0, y, 5, 5));
    d.bar(-6, y - 1, 12, 2, red4);
    d.bar(-1, y - 6, 2, 12, red4);
    d.part(flat(steel4), ellipse(0, y, 2, 2));
}
void stapler(Prop& p) {  // a stapler on a chain
    p.d.rows(p.left, -p.high, "  rrrrr\nrrrrrrr\nss\nsssssss", {{'r', red4}, {'s', steel4}});
    for (int i = 0; i < 4; ++i) p.d.bar(p.left + 7 + i % 2, -p.high + 3 + i, 1, 1, steel5);
}
void pylon(Prop& p) {  // pylons of the barrier, posts of a seal, towers of a network, masts
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.84, 0.94, 0.74);
    const bool node = p.says("node"), grey = p.says("grey") || p.says("small");
    const Colour body = node ? night5 : p.says("mast") ? steel2 : steel3;
    const Colour light = p.says("seal")   ? red4
                         : p.says("mast") ? blue4
                         : node           ? p.says("steel") ? steel4 : p.tone(4)
                                          : violet4;
    front(d, -w * 0.8, -5, int(w * 1.6), 5, lighter(body, -1));
    d.part(body, polygon({{-w * 0.5, -4}, {-w * 0.22, -h + 7}, {w * 0.22, -h + 7}, {w * 0.5, -4}}));
    if (p.says("mast") || h > 60)
        for (int y = 10; y < h - 12; y += 9) d.line({-w * 0.36, -y * 1.0}, {w * 0.3, -y - 8.0}, night4);
    d.part(grey ? steel1 : bright(p.sprite.frame % 2 ? lighter(light) : light),
           ellipse(0, -h + 5, std::min(5.0, w * 0.7), 4.6));
    if (!grey) d.part(inside(flat(steel5)), ellipse(-1, -h + 4, 1.6, 1.4));
}
void rig(Prop& p) {
    Drawing& d = p.d;
    front(d, -p.wide * 0.4, -5, int(p.wide * 0.8), 5, steel1);
    front(d, -2, -p.high + 4, 4, p.high - 8, steel2);
    for (int i = 0; i < 3; ++i) {
        d.part(steel3, ellipse(0, -p.high + 6 + i * 10, 7 - i, 4));
        d.part(flat(p.sprite.frame % 3 == i ? teal5 : teal3), ellipse(-3, -p.high + 6 + i * 10, 2, 2));
    }
}
Picture hologram_machine(const Sprite& s) {  // a beam of light over a lens
    Drawing d = s.drawing();
    front(d, -13, -1, 26, 6, steel1);
    d.part(steel3, ellipse(0, -2, 14, 4.4));
    d.part(flat(s.frame % 2 ? teal4 : teal5), ellipse(0, -3, 8, 2.2));
    Picture p = grounded(d, 6);
    Drawing over = s.drawing();
    over.picture = p;
    over.part(flat(veil(teal5)), polygon({{-6, -4}, {6, -4}, {11, -25}, {-11, -25}}));
    const double y = -15 - s.frame % 2;
    over.part(flat(glass(teal5)),
              ellipse(0, y - 6, 2.6, 2.8) + polygon({{-4, y + 5}, {4, y + 5}, {3, y - 3}, {-3, y - 3}}));
    return over.picture;
}
void robot_arm(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const double sway = p.sprite.frame % 2 * 2;
    front(d, -w * 0.6, -7, int(w * 1.2), 7, steel2);
    d.part(gold3, limb({{0, -6, 4.4}, {-w * 0.5, -h * 0.6, 3.6}}));
    d.part(gold3, limb({{-w * 0.5, -h * 0.6, 3.6}, {w * 0.5, -h * 0.84 + sway, 2.8}}));
    d.part(steel3, ellipse(-w * 0.5, -h * 0.6, 4, 4));
    d.part(steel4, limb({{w * 0.5, -h * 0.84 + sway, 2.4}, {w * 0.72, -h * 0.6 + sway, 1.4}}));
}
void crane_folded(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(gold3, limb({{-w * 0.5, -1, 5}, {-w * 0.4, -h + 6, 4}}));
    d.part(gold3, limb({{-w * 0.4, -h + 6, 3.4}, {w * 0.7, -h * 0.62, 3}}));
    d.part(gold3, limb({{w * 0.7, -h * 0.62, 2.6}, {0, -h * 0.4, 2}}));
    d.part(steel2, limb({{0, -h * 0.4, 1}, {0, -h * 0.2, 1}}));
    d.part(steel4, polygon({{-5, -h * 0.2}, {5, -h * 0.2}, {3, -h * 0.08}, {-3, -h * 0.08}}));
}
void guard_machine(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.pair(night4, limb({{w * 0.5, -h * 0.3, 5}, {w * 0.66, -2, 5}}));
    d.pair(steel2, limb({{w * 0.8, -h * 0.66, 5}, {w * 0.9, -h * 0.3, 4}}));
    d.part(steel2, smooth({{-w * 0.7, -h * 0.24},
                           {-w * 0.8, -h * 0.8},
                           {0, -h + 1},
                           {w * 0.8, -h * 0.8},
                           {w * 0.7, -h * 0.24},
                           {0, -h * 0.16}}));
    d.part(flat(blue1), box(-w * 0.5, -h * 0.74, w * 0.5, -h * 0.44));
    d.bar(-w * 0.3, -h * 0.58, 5, 1, blue4);
    d.bar(w * 0.3 - 5, -h * 0.58, 5, 1, blue4);
}
void sentry(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    for (double x : {-0.8, 0.8, 0.1})
        d.part(steel2, limb({{x * w * 0.3, -h * 0.46, 2.4}, {x * w, -h * 0.3, 2}, {x * w, -1, 1.6}}));
    d.part(night5, ellipse(0, -h * 0.66, w * 0.7, h * 0.26));
    d.part(flat(night2), ellipse(w * 0.12, -h * 0.66, 3.6, 3.6));
    d.part(flat(violet1), ellipse(w * 0.12, -h * 0.66, 2, 2));
    d.part(gold2, box(-w * 0.4, -h + 1, w * 0.4, -h * 0.88));
    d.part(skin5, box(w * 0.8 - 2, -9, w * 0.8 + 3, -3));  // a tag on one leg
    d.bar(w * 0.8 - 1, -7, 3, 1, night4);
}
void half_robot(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, box(-w * 0.7, -8, w * 0.7, 0));
    d.part(gold3, smooth({{-w * 0.6, -8}, {-w * 0.7, -h * 0.5}, {w * 0.7, -h * 0.5}, {w * 0.6, -8}}));
    d.part(steel4, ellipse(0, -h * 0.74, w * 0.5, h * 0.2));
    d.bar(-4, -h * 0.76, 3, 3, night1);
    d.bar(2, -h * 0.76, 3, 3, teal4);
    d.part(steel2, limb({{w * 0.7, -h * 0.46, 2}, {w * 0.9, -h * 0.3, 1.6}}));
    d.line({-w * 0.7, -h * 0.4}, {-w, -h * 0.34}, red4);
    d.line({-w * 0.7, -h * 0.36}, {-w + 1, -h * 0.24}, blue4);
    d.line({2, -h * 0.94}, {5, -h + 1}, gold4);
}
void stand(Prop& p) {  // a stand with a suit or armour on it
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w * 0.8, -4, int(w * 1.6), 4, p.says("armour") ? steel3 : earth3);
    d.bar(-1, -h * 0.4, 2, int(h * 0.36), steel1);
    const Colour c = p.says("suit") ? steel4 : steel2;
    d.pair(c, limb({{w * 0.7, -h * 0.7, 2.6}, {w * 0.86, -h * 0.42, 2}}));
    d.pair(c, limb({{w * 0.28, -h * 0.4, 2.8}, {w * 0.3, -h * 0.14, 2.4}}));
    d.part(c, smooth({{-w * 0.6, -h * 0.76}, {w * 0.6, -h * 0.76}, {w * 0.42, -h * 0.36}, {-w * 0.42, -h * 0.36}}));
    if (p.says("suit")) {
        d.pair(red4, polygon({{w * 0.5, -h * 0.74}, {w, -h * 0.6}, {w * 0.5, -h * 0.54}}));
        d.bar(-3, -h * 0.62, 6, 2, teal3);
    }
    d.part(c, ellipse(0, -h * 0.88, w * 0.42, h * 0.1));
    d.bar(-3, -h * 0.89, 7, 2, night1);
}
void training_dummy(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w * 0.8, -4, int(w * 1.6), 4, earth3);
    d.bar(-1, -h * 0.4, 2, int(h * 0.36), steel1);
    d.part(gold4, limb({{-w + 2, -h * 0.6, 1.8}, {w - 2, -h * 0.6, 1.8}}));
    d.part(gold4, ellipse(0, -h * 0.46, w * 0.62, h * 0.2));
    d.part(flat(red3), ellipse(0, -h * 0.46, w * 0.4, h * 0.13));
    d.part(flat(steel5), ellipse(0, -h * 0.46, w * 0.2, h * 0.06));
    d.part(gold4, ellipse(0, -h * 0.82, w * 0.5, h * 0.15));
    d.line({-3, -h * 0.84}, {-1, -h * 0.8}, night1);
    d.line({2, -h * 0.84}, {4, -h * 0.8}, night1);
    if (!p.sprite.frame) return;
    d.bar(7, -h * 0.6, 1, 4, earth2);  // a name tag hangs from one hand
    front(d, 4, -h * 0.6 + 4, 7, 5, steel5);
    d.bar(5, -h * 0.6 + 6, 4, 1, night4);
}
void punching_bag(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w * 0.8, -4, int(w * 1.6), 4, earth3);
    d.bar(-1, -h * 0.4, 2, int(h * 0.36), steel1);
    d.bar(0, -h, 1, int(h * 0.26), steel3);
    d.part(red3, limb({{0, -h * 0.66, w * 0.7}, {0, -h * 0.26, w * 0.76}}));
    d.band(steel5, box(-w, -h * 0.5, w, -h * 0.44));
    for (int i = 0; i < 4; ++i) d.dot(-2 + i, -h * 0.34 + i % 2, violet5);  // violet stitches where it was mended
    for (int i = 0; i < 3; ++i) d.dot(1, -h * 0.7 + 2 * i, violet5);
}
void ship(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    const bool crashed = p.says("crashed");
    if (crashed) d.bend = [=](Point q) { return Point{q.x * 0.97 + q.y * 0.12 + 3, q.y * 0.9 + q.x * 0.12 + 1}; };
    const double y = -h * (crashed ? 0.4 : 0.5);
    if (!crashed) d.pair(steel1, limb({{w * 0.4, y, 2}, {w * 0.5, -2, 2}}));
    d.part(red3, polygon({{-w * 0.5, y - 2}, {-w * 0.92, -h + 2}, {-w * 0.2, y - h * 0.2}}));
    d.part(steel2, box(-w + 2, y - h * 0.12, -w * 0.7, y + h * 0.12));
    d.part(steel5, ellipse(0, y, w * 0.82, h * 0.33));
    d.part(red3, polygon({{-w * 0.5, y + 2}, {-w * 0.9, -h * 0.1}, {-w * 0.16, y + h * 0.26}}));
    d.part(blue2, ellipse(w * 0.42, y - h * 0.04, w * 0.22, h * 0.19));
    d.part(inside(flat(blue4)), ellipse(w * 0.36, y - h * 0.1, w * 0.1, h * 0.07));
    d.bar(-w * 0.34, y + h * 0.1, int(w * 0.42), 2, red4);
    if (p.says("landed")) {
        d.part(flat(night2), box(-w * 0.14, y - h * 0.1, w * 0.1, y + h * 0.24));
        d.part(steel3, polygon({{-w * 0.14, y + h * 0.24}, {w * 0.1, y + h * 0.24}, {w * 0.2, 0}, {-w * 0.04, 0}}));
    }
    if (crashed) {
        d.line({-w * 0.1, y - 3}, {w * 0.12, y + 4}, night4);
        d.bend = nullptr;
    }
}
void pod(Prop& p) {  // a pod that stands on its tail; its hatch is open, and shut when it takes off
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.pair(red3, polygon({{w * 0.5, -h * 0.5}, {w * 0.95, -h * 0.16}, {w * 0.9, 0}, {w * 0.4, -h * 0.14}}));
    d.part(steel5, smooth({{0, -h},
                           {w * 0.46, -h * 0.78},
                           {w * 0.62, -h * 0.42},
                           {w * 0.46, -4},
                           {-w * 0.46, -4},
                           {-w * 0.62, -h * 0.42},
                           {-w * 0.46, -h * 0.78}}));
    d.part(blue2, ellipse(0, -h * 0.72, w * 0.32, h * 0.13));
    d.part(inside(flat(blue4)), ellipse(-w * 0.1, -h * 0.75, w * 0.13, h * 0.05));
    d.band(red4, box(-w, -h * 0.52, w, -h * 0.48));
    if (p.says("shut")) {
        d.part(steel4, box(-6, -h * 0.42, 6, -4));
        d.part(flat(night2), ellipse(0, -h * 0.3, 3.4, 3));
        d.part(inside(flat(gold4)), ellipse(0, -h * 0.3, 2.4, 2));
        return;
    }
    d.part(flat(night2), box(-6, -h * 0.42, 6, -4));
    d.bar(-4, -h * 0.42 + 3, 8, int(h * 0.42) - 7, gold4);
    d.bar(-4, -9, 8, 5, gold5);
    d.part(steel3, polygon({{-6, -5}, {6, -5}, {8, 0}, {-8, 0}}));
}
void smoke_up(Prop& p) {
    const int puffs = p.high / 8;
    const double dense = p.says("far") ? 0.9 : 0.6;
    for (const bool lit : {false, true})  // all puffs make one cloud, which is lighter on its left side
        for (int i = 0; i < puffs; ++i) {
            // Near the top the puffs of smoke get smaller and thinner.
            const double t = (i + p.sprite.phase()) / puffs, whole = std::min(1.0, (1 - t) * 4);
            const double wide = (2.5 + t * p.wide * 0.3) * whole, high = (6 + t * 4) * whole;
            p.d.part(edgeless(thin(lit ? steel3 : steel2, dense * (1 - 0.6 * t))),
                     ellipse(4 * maths::sin(t * 7) - (lit ? wide * 0.4 : 0), -p.high * t - (lit ? 6 : 5),
                             lit ? wide * 0.5 : wide, lit ? high * 0.8 : high));
        }
}
void wreck_part(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high * p.among(1.0, 0.94, 0.8, 1.0);
    const double side = p.among(1, -1, 1, -1);
    d.part(steel1, limb({{side * w * 0.5, -h * 0.4, 1.6}, {side * w * 0.84, -h * 0.94, 1}}));
    const Shape hull = polygon({{-w, 0},
                                {-w * 0.86, -h * 0.66},
                                {-w * 0.4, -h + 1},
                                {w * 0.1, -h + 2},
                                {w * 0.24, -h * 0.74},
                                {w * 0.5, -h * 0.8},
                                {w * 0.66, -h * 0.5},
                                {w * 0.86, -h * 0.54},
                                {w, 0}});
    d.part(steel2, hull.scaled(side, 1));
    if (p.sprite.sibling != 1) d.part(inside(flat(red3)), box(-w, -5, w, -2));
    if (p.sprite.sibling) {  // plates and rivets
        d.line({-side * w * 0.2, -h + 2}, {-side * w * 0.1, -6}, steel1);
        for (double at = -0.8; at < 0.8; at += 0.3) d.dot(w * at, -8, steel4);
        if (p.sprite.sibling == 2) return;
        d.part(steel4, ellipse(-side * w * 0.5, -h * 0.6, 4, 4));
        return d.part(flat(night2), ellipse(-side * w * 0.5, -h * 0.6, 2.6, 2.6));
    }
    d.part(steel4, ellipse(-w * 0.44, -h * 0.56, 5, 5));  // a window
    d.part(flat(night2), ellipse(-w * 0.44, -h * 0.56, 3.2, 3.2));
    d.rows(1, -17, "wwwwwwwww\nwwwbbbwww\nwwbbbbbww\nwbbbbbbbw\nwwwwbwwww\nwwwwbwbww\nwwwwbbbww\nwwwwwwwww",
           {{'w', steel5}, {'b', blue3}});  // a label with an umbrella: keep dry
}
void wreck_rib(Prop& p) {
    const double w = p.wide / 2.0, h = p.high;
    p.d.part(night5,
             limb({{-w + 5, 0, 4.4}, {-w * 0.4, -h * 0.6, 3.6}, {w * 0.3, -h * 0.9, 2.6}, {w - 2, -h + 3, 1.4}}));
    p.d.part(steel1, limb({{-w * 0.4, -h * 0.5, 1.4}, {w * 0.4, -h * 0.52, 1}}));
}
void wreck_tank(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(night3, limb({{-w + 7, -7, 6}, {w - 7, -7, 6}}));
    d.part(night5, polygon({{-w + 3, -12}, {-w * 0.7, -h * 0.56}, {w * 0.6, -h * 0.56}, {w - 2, -12}}));
    d.part(night5, ellipse(-w * 0.1, -h * 0.62, w * 0.42, h * 0.2));
    d.part(night5, limb({{w * 0.2, -h * 0.64, 2.4}, {w * 0.7, -h * 0.74, 2}}));
    d.part(teal4, ellipse(w * 0.74 - 2, -h * 0.86, 3.4, 2.6));  // a bird in its nest
    d.part(teal4, ellipse(w * 0.74 + 1, -h * 0.91, 2.4, 2.4));
    d.part(earth4, smooth({{w * 0.5, -h * 0.84}, {w * 0.98, -h * 0.84}, {w * 0.88, -h * 0.7}, {w * 0.6, -h * 0.7}}));
    d.dot(w * 0.74 + 1, -h * 0.92, night1);
    d.bar(w * 0.74 + 4, -h * 0.92, 2, 1, gold4);
    for (double x = -w + 7; x < w - 4; x += 9) d.part(flat(night4), ellipse(x, -6, 3, 3));
}
void wreck_walker(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.pair(night5, limb({{w * 0.4, -h * 0.5, 4}, {w * 0.86, -h * 0.36, 3.4}, {w * 0.8, -2, 3}}));
    d.part(night5, smooth({{-w * 0.6, -h * 0.4},
                           {-w * 0.5, -h * 0.86},
                           {w * 0.2, -h + 1},
                           {w * 0.6, -h * 0.7},
                           {w * 0.5, -h * 0.34}}));
    d.part(flat(night2), ellipse(w * 0.1, -h * 0.68, 6, 5));
    d.dot(w * 0.1, -h * 0.68, red3);
}
void wreck_wing(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, polygon({{-w * 0.7, 0}, {-w * 0.2, -h + 2}, {w * 0.3, -h * 0.8}, {w - 2, 0}}));
    d.line({-w * 0.2, -h + 6}, {w * 0.2, -2}, steel1);
    d.part(flat(red3),
           polygon({{-w * 0.3, -h * 0.74}, {w * 0.34, -h * 0.6}, {w * 0.4, -h * 0.46}, {-w * 0.4, -h * 0.6}}));
}
void ship_nose(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel3, smooth({{-w + 1, 0}, {-w * 0.86, -h * 0.5}, {0, -h}, {w * 0.86, -h * 0.5}, {w - 1, 0}, {0, 3}}));
    d.part(blue2, box(-w * 0.4, -h * 0.6, w * 0.4, -h * 0.48));
    d.part(inside(flat(blue4)), box(-w * 0.36, -h * 0.58, -w * 0.1, -h * 0.53));
    for (double y : {-0.3, -0.42}) d.line({-w * 0.9, h * y}, {w * 0.9, h * y}, steel1);
    d.part(inside(flat(red3)), box(-w, -h * 0.24, w, -h * 0.17));
    d.part(flat(night2),
           polygon({{-w * 0.5, 2}, {-w * 0.2, -h * 0.14}, {w * 0.1, -h * 0.04}, {w * 0.4, -h * 0.12}, {w * 0.7, 2}}));
}
void hull_plate(Prop& p) {  // a plate torn off a ship: one edge is straight and has rivets, the others are ragged
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(steel2, polygon({{-w, -2},
                            {-w * 0.86, -h + 1},
                            {w * 0.5, -h + 1},
                            {w * 0.62, -h * 0.74},
                            {w * 0.9, -h * 0.8},
                            {w * 0.74, -h * 0.5},
                            {w, -h * 0.3},
                            {w * 0.6, -h * 0.24},
                            {w * 0.66, -1},
                            {w * 0.2, -2},
                            {0, 0},
                            {-w * 0.3, -2}}));
    d.part(inside(flat(red3)), polygon({{-w * 0.3, 0}, {-w * 0.14, -h}, {w * 0.02, -h}, {-w * 0.12, 0}}));
    for (double t = -0.8; t < 0.5; t += 0.2) {
        d.dot(w * t, -h + 3, steel5);
        d.dot(w * t, -h + 4, night4);
    }
    d.line({-w * 0.92, -h * 0.5}, {w * 0.56, -h * 0.5}, steel1);
    d.bar(-w * 0.7, -4, 3, 1, earth3);
    d.bar(w * 0.3, -h + 5, 1, 3, earth3);
}
void ship_parts(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(red3, polygon({{-w, 0}, {-w * 0.7, -h + 1}, {-w * 0.1, -h * 0.3}, {-w * 0.1, 0}}));
    d.part(steel3, polygon({{w * 0.2, -h * 0.7}, {w * 0.6, -h * 0.7}, {w, 0}, {-w * 0.1, 0}}));
    d.part(flat(night2), ellipse(w * 0.45, -2, w * 0.4, 2.4));
    d.part(steel2, ellipse(w * 0.4, -h * 0.74, 5, 4));
    for (Point leaf : {Point{-4, -2}, {4, -3}, {0, -6}})
        d.part(green3, ellipse(w * 0.4 + leaf.x, -h * 0.78 + leaf.y, 4, 3));
    for (Point tomato : {Point{-5, 0}, {0, -4}, {4, -1}}) d.bar(w * 0.4 + tomato.x, -h * 0.78 + tomato.y, 3, 3, red4);
}
void cairn(Prop& p) {  // a pile of flat stones, the smallest on top
    const double w = p.wide / 2.0, h = p.high;
    double y = 0;
    for (int i = 0; i < p.among(6, 5, 6, 4); ++i) {
        const double half = w * (1 - p.among(0.145, 0.12, 0.15, 0.17) * i), high = h * (0.21 - 0.018 * i),
                     x = (i % 2 ? 1 : -1) * w * p.among(0.08, -0.1, 0.03, 0.12);
        const int stone = (i + p.sprite.sibling) % 3;
        p.d.part(stone == 1   ? steel2
                 : stone == 2 ? earth4
                              : steel3,
                 smooth({{x - half, y - high * 0.4},
                         {x - half * 0.7, y - high},
                         {x + half * 0.7, y - high * 1.04},
                         {x + half, y - high * 0.5},
                         {x + half * 0.6, y},
                         {x - half * 0.6, y}}));
        y -= high * 0.92;
    }
}
void ore(Prop& p) {  // lumps of rock with copper in them
    const double w = p.wide / 2.0, h = p.high;
    constexpr Point at[] = {{-0.68, 0.16}, {0.7, 0.17}, {-0.2, 0.2}, {0.3, 0.18},
                            {-0.42, 0.48}, {0.42, 0.5}, {0, 0.56},   {0.06, 0.8}};
    for (int i = 0; i < p.among(8, 8, 7, 6); ++i) {
        const double x = at[i].x * w * p.among(1.0, -1.0, 0.94, -1.0), y = -at[i].y * h,
                     r = w * (0.34 - p.among(0.012, 0.02, 0.0, 0.01) * i);
        p.d.part((i + p.sprite.sibling) % 3 == 1 ? earth3 : skin2,
                 star(x, y, r, r * 0.8, 7, 37 * i).scaled(1, 0.78, {x, y}));
        p.d.bar(x - r * 0.4, y - r * 0.3, 2, 1, gold4);
        p.d.dot(x + r * 0.3, y + r * 0.1, skin4);
        p.d.dot(x, y - r * 0.4, gold5);
    }
}
// Thirteen things in a heap of three rows, the widest row below. `piece` draws one of them, about `r` pixels large.
void heap(Prop& p, void (*piece)(Prop&, int i, double x, double y, double r)) {
    const double w = p.wide / 2.0;
    for (int i = 0; i < 13; ++i) {
        const double level = i < 6    ? 0.16
                             : i < 10 ? 0.46
                                      : 0.76,
                     span = w * (1 - level) * 0.9, x = p.dice.between(-span, span);
        piece(p, i, x, -p.high * level - 1, w * p.dice.between(0.18, 0.3));
    }
}
void scrap_heap(Prop& p) {  // a heap of scrap with a pipe and a bent plate; what else lies in it, its frame says
    const double half = p.wide / 2.0 - 2, high = p.high;
    p.d.part(earth3, limb({{half * 0.2, -4, 2}, {half * 0.75, -high * 0.8, 2}}));
    p.d.part(flat(night2), ellipse(half * 0.75, -high * 0.8, 2, 1.4));
    p.d.part(red3,
             polygon({{-half * 0.9, -4}, {-half * 0.8, -high * 0.6}, {-half * 0.3, -high * 0.7}, {-half * 0.2, -4}}));
    const double x = half * 0.05, y = -high * 0.5;
    if (p.sprite.frame == 0) {
        p.d.part(steel4, star(x, y, 9, 7, 9));
        p.d.part(flat(night3), ellipse(x, y, 2.6, 2.6));
    } else if (p.sprite.frame == 1) {  // a door handle
        p.d.part(gold3, box(x - 4, y - 9, x + 3, y + 9));
        p.d.part(gold4, limb({{x, y - 3, 1.6}, {x + 9, y - 3, 1.6}}));
        p.d.bar(x - 1, y + 2, 1, 3, night1);
    } else if (p.sprite.frame == 2) {  // a sketch: "DIZI", and the last letter is crossed out
        p.d.part(flat(gold5), box(x - 9, y - 7, x + 9, y + 7));
        p.d.rows(x - 7, y - 4, "tt  t ttt t\nt t t   t t\nt t t  t  t\nt t t t   t\ntt  t ttt t", {{'t', night4}});
        p.d.line({x + 1, y + 2}, {x + 6, y - 5}, red3);
    } else {  // a radio
        p.d.line({x + 6, y - 5}, {x + 10, y - 13}, steel4);
        p.d.part(teal3, box(x - 10, y - 5, x + 9, y + 8));
        p.d.part(flat(night2), ellipse(x - 5, y + 1, 3.4, 3.4));
        p.d.bar(x, y - 2, 7, 2, gold4);
        p.d.bar(x + 1, y + 2, 2, 2, red4);
        p.d.bar(x + 4, y + 2, 2, 2, steel5);
    }
    p.d.part(steel2,
             smooth({{-half, 0}, {-half * 0.7, -5}, {-half * 0.2, -4}, {half * 0.3, -7}, {half * 0.8, -5}, {half, 0}}));
    for (const double at : {-0.6, -0.1, 0.5}) p.d.bar(half * at, -3, 3, 1, steel4);
}
void loot_heap(Prop& p) {
    heap(p, [](Prop& p, int i, double x, double y, double r) {
        p.d.part(i % 3   ? gold3
                 : i % 2 ? red3
                         : teal3,
                 i % 4 ? ellipse(x, y, r * 0.7, r * 0.5) : star(x, y, r, r * 0.5, 5));
    });
    const double x = p.wide * 0.2, y = -p.high * 0.7;  // a clock
    p.d.part(earth3, ellipse(x, y, 6, 6));
    p.d.part(flat(steel5), ellipse(x, y, 4, 4));
    p.d.bar(x, y - 3, 1, 4, night1);
}
void letter_heap(Prop& p) {
    heap(p, [](Prop& p, int i, double x, double y, double) {
        p.d.part(i % 3 ? steel5 : gold5, box(-5, -3.4, 5, 3.4).turned(p.dice.between(-40, 40)).moved(x, y - 2));
    });
}
void rubble(Prop& p) {
    heap(p, [](Prop& p, int i, double x, double y, double r) {
        p.d.part(i % 2 ? steel2 : steel1, ellipse(x, y, r * 0.8, r * 0.5));
    });
}
void cargo_net(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    d.part(earth4, box(-w + 1, -h * 0.56, 0, 0));
    d.part(steel2, box(0, -h * 0.5, w - 1, 0));
    d.part(gold3, box(-w * 0.6, -h + 1, w * 0.5, -h * 0.52));
    for (double foot = -w - h; foot < w + h; foot += 6 + w / 6)
        for (int way : {-1, 1}) d.part(inside(flat(earth1)), limb({{way * foot, 0, 0.5}, {way * (foot + h), -h, 0.5}}));
}
void container_half(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, blue3);
    for (int i = 4; i < w - 3; i += 6) d.bar(x + i, -h + 3, 2, h - 6, blue2);
    d.part(flat(night1), polygon({{x + w * 0.56, -h + 4.0},
                                  {x + w * 0.68, -h * 0.7},
                                  {x + w * 0.6, -h * 0.4},
                                  {x + w * 0.72, -2},
                                  {x + w - 3.0, -2},
                                  {x + w - 3.0, -h + 4.0}}));
}
void container_lid(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    front(d, x, -h, w, h, gold3);
    for (int i = 4; i < w - 3; i += 6) d.bar(x + i, -h + 3, 2, h - 6, gold2);
    d.part(gold5, star(0, -h / 2.0, w * 0.4, w * 0.28, 10));
    d.part(gold4, ellipse(0, -h / 2.0, w * 0.24, w * 0.24));
    d.bar(-6, -h / 2 - 4, 3, 4, night1);
    d.bar(4, -h / 2 - 4, 3, 4, night1);
    d.bar(-5, -h / 2 + 5, 11, 2, night1);
    d.bar(-7, -h / 2 + 3, 2, 2, night1);
    d.bar(6, -h / 2 + 3, 2, 2, night1);
}
void rack(Prop& p) {  // an empty rack: two posts and two bars
    for (int x : {p.left, p.left + p.wide - 3}) front(p.d, x, -p.high, 3, p.high, earth3);
    for (int y : {-p.high + 2, -p.high / 3}) front(p.d, p.left, y, p.wide, 3, earth3);
}
void weapon_rack(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    rack(p);
    for (int i = 4, n = 0; i + 6 < w; i += 8, ++n) {
        const int at = x + i;
        if (n % 2)
            d.part(teal3, ellipse(at + 3, -h * 0.46, 4, 6));
        else {
            d.bar(at + 2, -h + 3, 2, h - 8, earth5);
            d.part(steel4, polygon({{at + 0.0, -h + 7.0}, {at + 3.0, -h + 1.0}, {at + 6.0, -h + 7.0}}));
        }
    }
}
void rack_helmets(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    rack(p);
    for (int i = 4, n = 0; i + 6 < w; i += 8, ++n) {
        const int at = x + i;
        for (int row : {-h + 12, -h / 3 - 1}) {
            d.part(blue3, ellipse(at + 3, row, 3.6, 4));
            d.bar(at + 1, row, 5, 2, steel5);
        }
    }
}
void uniform_rack(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    rack(p);
    for (int i = 4, n = 0; i + 6 < w; i += 8, ++n) {
        const int at = x + i;
        d.part(n % 2 ? blue3 : blue2,
               polygon(
                   {{at - 0.5, -h + 8.0}, {at + 3.0, -h + 5.0}, {at + 6.5, -h + 8.0}, {at + 6.0, -8}, {at + 0.0, -8}}));
        d.bar(at + 3, -h + 9, 1, 4, gold4);
    }
}
void quilt_rack(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    rack(p);
    for (int i = 4, n = 0; i + 6 < w; i += 8, ++n) {
        const int at = x + i;
        constexpr Colour c[] = {red3, gold4, teal3, violet3};
        d.bar(at, -h + 4, 7, h - 9, c[n % 4]);
        d.bar(at, -h + 8, 7, 2, steel5);
        d.bar(at, -h + 15, 7, 2, steel5);
    }
}
void tool_rack(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const bool outlines = p.says("outlines");  // white outlines round the tools, and one of a duck that is missing
    d.bar(x, -h, w, h, earth4);
    d.bar(x, -h, w, 1, earth5);
    for (int i = 4, n = 0; i + 6 < (outlines ? 28 : w); i += 8, ++n) {
        const int at = x + i, head = n % 2 ? 7 : 4;
        if (n == 3 && !outlines) {  // the biggest spanner
            d.bar(at + 1, -h + 3, 3, 18, earth2);
            d.bar(at - 2, -h + 19, 9, 10, steel3);
            d.bar(at - 2, -h + 19, 9, 1, steel5);
            d.bar(at + 1, -h + 24, 3, 5, earth4);
            continue;
        }
        if (outlines) {
            d.bar(at + 1, -h + 4, 4, 14, steel5);
            d.bar(at - 1, -h + 16, 8, head + 2, steel5);
        }
        d.bar(at + 2, -h + 5, 2, 14, n % 2 ? earth2 : red3);
        d.bar(at, -h + 17, 6, head, steel3);
        if (outlines) continue;
        d.bar(at, -h + 17, 6, 1, steel5);
        if (n % 2) d.bar(at + 2, -h + 20, 2, 4, earth4);  // a spanner
    }
    if (outlines)
        d.rows(x + 27, -h + 10, "  www\n w   w\nw    w\n w  w\nww   wwww\nw       w\n w     w\n  wwwww",
               {{'w', steel5}});
}
void barrier(Prop& p) {
    const int x = p.left, w = p.wide, h = p.high;
    for (int post : {x, x + w - 5}) front(p.d, post, -h, 5, h, steel2);
    for (int row : {-h + 3, -h / 2 + 1})
        for (int i = 5; i < w - 5; ++i) p.d.bar(x + i, row, 1, 5, (i / 6) % 2 ? steel5 : red3);
}
void barrier_wasteland(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    for (int post : {x, x + w - 5}) front(d, post, -h, 5, h, steel2);
    for (int i = 0; i < 3; ++i) {
        d.bar(x + 5, -h + 5 + i * 7, w - 10, 2, p.sprite.frame % 2 ? red4 : red3);
        d.bar(x + 5, -h + 5 + i * 7, w - 10, 1, red5);
    }
}
void rail(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    if (w < h) {
        front(d, x, -h, w, h, gold3);
        d.bar(x + w / 2, -h, 1, h, gold5);
        for (int y = -h + 6; y < 0; y += 12) d.bar(x, y, w, 4, night2);
        return;
    }
    const bool glass_ = p.says("glass");
    if (glass_) d.part(edgeless(glass(blue4)), box(x + 1, -h + 4, x + w - 1, -2));
    for (int i = 0; i < w; i += 16) {
        d.bar(x + i, -h, 2, h, steel2);
        d.bar(x + i, -h, 1, h, steel4);
    }
    d.bar(x + w - 2, -h, 2, h, steel2);
    d.bar(x, -h, w, 3, p.says("belt") ? gold3 : steel3);
    d.bar(x, -h, w, 1, p.says("belt") ? gold5 : steel5);
    if (!glass_ && h > 10) d.bar(x, -h / 2, w, 1, steel2);
}
void core_glass(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    front(d, -w, -h, p.wide, int(h), steel2);
    d.bar(-w + 3, -h + 3, p.wide - 6, int(h) - 6, green1);
    d.part(green3, smooth({{-w * 0.74, -h / 2}, {0, -h * 0.86}, {w * 0.74, -h / 2}, {0, -h * 0.14}}));
    d.part(bright(green4), ellipse(0, -h / 2, h * 0.26, h * 0.26));
    d.part(flat(night1), ellipse(0, -h / 2, 4 + p.sprite.frame % 2, h * 0.2));
    for (double x : {-0.4, 0.4}) d.bar(w * x, -h, 2, int(h), steel3);
}
void core_network(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high;
    for (int i = 0; i < 2; ++i)
        d.part(teal3, ellipse(0, -h / 2, w * (0.95 - 0.1 * i), h * 0.2, i ? 40 : -40 + 10 * p.sprite.frame) -
                          ellipse(0, -h / 2, w * (0.84 - 0.1 * i), h * 0.13, i ? 40 : -40 + 10 * p.sprite.frame));
    d.part(blue3, box(-9, -9, 9, 9).turned(20.0 * p.sprite.frame + 12).moved(0, -h / 2));
    d.part(bright(teal4), box(-5, -5, 5, 5).turned(-20.0 * p.sprite.frame).moved(0, -h / 2));
}
void code(Prop& p) {
    Drawing& d = p.d;
    const int x = p.left, w = p.wide, h = p.high;
    const bool grey = p.says("grey");
    const bool steel = p.says("steel");
    front(d, x, -h, w, h, grey ? night4 : steel ? night5 : p.tone(2));
    d.bar(x + 1, -h + 1, w - 2, 4, grey ? night5 : p.tone(steel ? 2 : 3));
    for (int row = -h + 7; row < -3; row += 4)
        for (int i = 3; i < w - 5;) {
            const int long_ = 2 + p.dice.pick(5);
            if (!(grey && p.dice.pick(2)))
                d.bar(x + i, row, std::min(long_, w - 3 - i), 2,
                      grey             ? night5
                      : p.dice.pick(5) ? p.tone(4)
                                       : p.tone(5));
            i += long_ + 2;
        }
}
void node_pipe(Prop& p) {
    p.d.part(night5, limb({{p.left + 5.0, -p.high + 5.0, 5}, {4, -p.high + 6.0, 5}, {6, -4, 5}}));
    p.d.part(flat(p.sprite.frame % 2 ? teal5 : teal4),
             limb({{p.left + 5.0, -p.high + 5.0, 1.4}, {4, -p.high + 6.0, 1.4}, {6, -4, 1.4}}));
}
void coil(Prop& p) {
    Drawing& d = p.d;
    const double h = p.high;
    d.bar(-2, -h, 4, int(h * 0.3), steel2);
    for (int i = 0; i < 5; ++i) d.part(skin2, ellipse(0, -h * 0.72 + i * 5, 9 - i, 3));
    d.part(steel4, ellipse(0, -h * 0.2, 5, 5));
}
void sparks(Prop& p) {
    for (int i = 0; i < 4; ++i) {
        double x = 0, y = -p.high * 0.2;
        for (int k = 0; k < 4; ++k) {
            const double nx = x + p.dice.between(-7, 7) + (p.sprite.frame + i) % 3 - 1, ny = y + p.dice.between(-4, 5);
            p.d.line({x, y}, {nx, ny}, k % 2 ? violet5 : steel5);
            x = nx;
            y = ny;
        }
    }
}
void cables_hanging(Prop& p) {
    constexpr Colour c[] = {night4, red3, blue3, gold3};
    for (int i = 0; i < 4; ++i)
        p.d.part(c[i], limb({{p.left + 3 + i * 4.0, -double(p.high), 1},
                             {p.left + 2 + i * 5.0, -p.high * 0.5, 1},
                             {p.left + 4 + i * 4.0, -p.high * p.dice.between(0.05, 0.3), 1}}));
    p.d.dot(p.left + 4, -6, gold5);
}
void hose(Prop& p) {
    p.d.part(
        gold3,
        limb({{p.left + 3.0, -4, 2}, {p.left * 0.4, -p.high + 4.0, 2}, {4, -4, 2}, {-p.left - 5.0, -p.high + 5.0, 2}}));
    p.d.part(steel3, ellipse(-p.left - 4.0, -p.high + 5.0, 3, 3));
}
void panel_berth(Prop& p) {
    front(p.d, -1, -p.high / 2, 3, p.high / 2, steel2);
    front(p.d, p.left, -p.high, p.wide, p.high / 2 + 2, blue2);
    p.d.rows(-2, -p.high + 4, "wwww\n   w\n  w\n  w\n  w", {{'w', steel5}});
}
void landing_light(Prop& p) {
    p.d.part(steel1, ellipse(0, -2.4, 5, 2.4));
    p.d.part(flat(p.sprite.frame % 2 ? green5 : green3), ellipse(0, -3, 2.6, 1.4));
}
void speaker(Prop& p) {
    front(p.d, p.left, -p.high, p.wide, p.high, night4);
    p.d.part(steel1, ellipse(0, -p.high * 0.72, 5, 5));
    p.d.part(flat(night1), ellipse(0, -p.high * 0.72, 3, 3));
    p.d.part(steel1, ellipse(0, -p.high * 0.3, 7, 7));
    p.d.part(flat(night1), ellipse(0, -p.high * 0.3, 4.6, 4.6));
    p.d.part(flat(steel2), ellipse(0, -p.high * 0.3, 2, 2));
}
void wind_wheel(Prop& p) {
    Drawing& d = p.d;
    const double w = p.wide / 2.0, h = p.high, y = -h + w;
    if (h > 50) {
        d.line({-w * 0.6, -1}, {-2, y}, steel2);
        d.line({w * 0.6, -1}, {1, y}, steel2);
        for (double k = 0.1; k < 0.8; k += 0.16)
            d.line({-w * 0.6 * (1 - k), y * k}, {w * 0.6 * (0.86 - k), y * (k + 0.14)}, steel2);
    } else
        d.bar(-1, y, 2, int(-y), earth4);
    for (int i = 0; i < 6; ++i)
        d.part(i % 2 ? steel5 : red3,
               polygon({{0, y}, {-3, y - w + 2}, {4, y - w + 3}}).turned(60 * i + 15.0 * p.sprite.frame, {0, y}));
    d.part(gold3, ellipse(0, y, 2.4, 2.4));
}

// The number of each prop is the height in px of the part that throws a shadow; 0: no shadow.
const Family machines({
    {"spr_hologram_machine", hologram_machine},
    prop("console_barrier", console_barrier, 8),
    prop("console_*", console, 8),
    prop("terminal_*", terminal, 8),
    prop("vending_blue*", vending_blue, 8),
    prop("arcade_cabinet*", arcade_cabinet, 8),
    prop("locker_blue", locker_blue, 8),
    prop("server_rack", server_rack, 8),
    prop("tank_green*", tank, 8),
    prop("fuel_tank", fuel_tank, 10),
    prop("tube_glass", tank, 0),
    prop("pipe_big", pipe_big, 0),
    prop("pipe_*", pipe, 0),
    prop("pipe_ground", pipe_ground, 8),
    prop("wall_pipe_big", pipe_big, 0),
    prop("pump_old", pump_old, 8),
    prop("turbine", wheel_machine, 8),
    prop("machine_humming", wheel_machine, 8),
    prop("winch*", winch, 8),
    prop("engine_turning", wheel_machine, 8),
    prop("valve_network", valve, 6),
    prop("gauge_stand", gauges, 6),
    prop("wheel_stand", wheel_stand, 6),
    prop("stapler", stapler, 0),
    prop("barrier_pylon", pylon, 8),
    prop("pylon_small", pylon, 6),
    prop("seal_post", pylon, 6),
    prop("node_tower*", pylon, 6, Ramp::blue),
    prop("mast_robot", pylon, 8),
    prop("hologram_rig", rig, 6),
    prop("robot_arm", robot_arm, 8),
    prop("crane_folded", crane_folded, 8),
    prop("guard_machine", guard_machine, 10),
    prop("sentry_off", sentry, 8),
    prop("half_robot", half_robot, 6),
    prop("suit_stand", stand, 6),
    prop("armour_stand", stand, 6),
    prop("training_dummy", training_dummy, 6),
    prop("punching_bag", punching_bag, 6),
    prop("ship_landed", ship, 10),
    prop("pod", pod, 8),
    prop("pod_shut", pod, 0),
    prop("crashed_pod", ship, 8),
    prop("smoke*", smoke_up, mark),
    prop("wreck_part", wreck_part, 8),
    prop("wreck_rib", wreck_rib, 8),
    prop("wreck_tank", wreck_tank, 8),
    prop("wreck_walker", wreck_walker, 8),
    prop("wreck_wing", wreck_wing, 8),
    prop("ship_nose", ship_nose, 10),
    prop("hull_plate", hull_plate, 4),
    prop("ship_parts", ship_parts, 6),
    prop("scrap_heap", scrap_heap, 6),
    prop("ore_heap", ore, 6),
    prop("loot_heap", loot_heap, 6),
    prop("letter_heap", letter_heap, 6),
    prop("rubble", rubble, 6),
    prop("cairn", cairn, 6),
    prop("cargo_net*", cargo_net, 8),
    prop("container_half", container_half, 8),
    prop("container_lid", container_lid, 8),
    prop("weapon_rack", weapon_rack, 6),
    prop("rack_helmets", rack_helmets, 6),
    prop("uniform_rack", uniform_rack, 6),
    prop("quilt_rack", quilt_rack, 6),
    prop("tool_rack*", tool_rack, 0),
    prop("barrier_steel", barrier, 6),
    prop("barricade", barrier, 6),
    prop("barrier_wasteland", barrier_wasteland, 6),
    prop("glass_rail", rail, 4),
    prop("rail_terrace", rail, 4),
    prop("deck_rail", rail, 4),
    prop("belt_*", rail, 3),
    prop("core_glass", core_glass, 8),
    prop("core_network", core_network, 8),
    prop("code_block*", code, 8, Ramp::blue),
    prop("node_pipe", node_pipe, 6),
    prop("coil_electric", coil, 0, Ramp::red, sparks),
    prop("cables_hanging", cables_hanging, 0),
    prop("fuel_hose", hose, 3),
    prop("panel_berth", panel_berth, 6),
    prop("landing_light", landing_light, 0),
    prop("speaker_stage", speaker, 8),
    prop("wind_*", wind_wheel, 6),
});
}
