// Things that belong to one scene or one puzzle of the story.
#include <algorithm>

#include "core/company.h"
#include "panels.h"
#include "people.h"
#include "props.h"

#include "runtime/maths.h"
#include "strikes.h"

namespace {
constexpr double tau = 2 * pi;  // a whole turn in radians

// Draws the sprite like another one, at its own size.
std::function<Picture(const Sprite&)> like(const std::string& another) {
    return [=](const Sprite& s) {
        Sprite other = s;
        other.name = another;
        return draw(other).picture;
    };
}
Picture empty(const Sprite& s) { return Picture(s.width, s.height); }

// The last slice of cheesecake on its plate: whole, then bitten into.
Picture cake_on_plate(const Sprite& s) {
    Drawing d = s.drawing();
    const bool whole = s.frame == 0;
    const double tip = whole ? -8 : -1;
    d.part(steel4, ellipse(0, -2, 10, 3));
    d.part(flat(steel5), ellipse(0, -2.6, 7.6, 1.6));
    d.part(gold3, polygon({{tip, -6}, {7, -8}, {7, -3}, {tip, -2}}));
    d.part(gold5, whole ? polygon({{-8, -6}, {-2, -11}, {7, -10}, {7, -8}})
                        : polygon({{-1, -6}, {1, -10}, {7, -10}, {7, -8}}));
    d.part(red3, ellipse(4, -11.5, 2.2, 2.1));
    if (!whole)
        for (const int x : {-6, -4, -3}) d.bar(x, x % 2 ? -3 : -2, 1, 1, gold4);
    return d.finish();
}

// ---- Doors of glass and light ----

Picture glass_wall(const Sprite& s) {
    Drawing d = s.drawing();
    const double open = s.frames > 1 ? double(s.frame) / (s.frames - 1) : 0;
    const int w = s.width - 6, h = s.y - 3, leaf = int((w / 2 - 4) * (1 - open));
    for (int side : {0, 1}) {
        const int x = side ? w / 2 - 4 - leaf : -w / 2 + 4;
        for (int i = 0; i < leaf; ++i) d.bar(x + i, -h + 4, 1, h - 5, glass(i == 0 || i == leaf - 1 ? blue5 : blue4));
        if (leaf > 10)
            for (int i = 0; i < 8; ++i) d.bar(x + 4 + i / 2, -8 - i * 2, 1, 3, blue5);
    }
    for (int side : {-w / 2, w / 2 - 4}) front(d, side, -h, 4, h, steel3);
    front(d, -w / 2, -h, w, 5, steel4);
    d.bar(-w / 2, -1, w, 2, steel2);
    d.bar(-3, -h + 1, 6, 3, open > 0 ? green4 : red4);
    return d.finish();
}
Picture forcefield(const Sprite& s) {
    Drawing d = s.drawing();
    const int w = s.width - 6, h = s.y - 3;
    for (int side : {-w / 2, w / 2 - 4}) {
        front(d, side, -h, 4, h, steel2);
        d.bar(side, -h, 4, 3, violet4);
    }
    d.finish();
    for (int y = 3; y < h - 1; ++y)
        for (int x = 4; x < w - 4; ++x)
            d.bar(-w / 2 + x, -y, 1, 1,
                  (y + s.frame * 2) % 8 < 2 ? glass(violet5)
                  : (x + y) % 9 == 0        ? glass(violet4)
                                            : veil(violet4));
    d.bar(w / 2 - 8, -h / 2 - 3, 9, 9, night1);  // a note
    d.bar(w / 2 - 7, -h / 2 - 2, 7, 7, steel5);
    for (int line : {-1, 1, 3}) d.bar(w / 2 - 6, -h / 2 + line, line == 3 ? 3 : 5, 1, steel2);
    return d.picture;
}
Picture laser_door(const Sprite& s) {
    Drawing d = s.drawing();
    const int w = s.width - 6, h = s.height - 7, top = 3 - s.y;
    front(d, -w / 2, top, w, h, steel2);
    d.bar(-w / 2 + 4, top + 5, w - 8, h - 5, night2);
    front(d, -w / 2 + 5, top + 6, w - 10, h - 6, steel1);
    d.part(night3, ellipse(0, 0, 8, 8));  // the red target that the laser must hit
    d.part(red3, ellipse(0, 0, 5, 5));
    d.part(inside(flat(red5)), ellipse(-1.4, -1.4, 1.8, 1.8));
    return d.finish();
}
// Where the laser points in each frame: up, down, left, right.
constexpr Point ways[] = {{0, -0.55}, {0, 0.55}, {-1, 0}, {1, 0}};
// A reflector of the laser puzzle: a round mirror on a turntable, with an arrow that shows where it sends the beam.
Picture laser_reflector(const Sprite& s) {
    Drawing d = s.drawing();
    const bool fixed = s.says("rotate"), broken = s.says("broken"), anchored = s.says("anchored");
    constexpr double middle = -12;
    d.part(steel1, ellipse(0, -1, 10, 4.4));
    d.part(fixed ? night5 : steel3, ellipse(0, -3, 9, 4));
    if (anchored) d.part(steel4, ellipse(0, -21, 3, 2.4) - ellipse(0, -21, 1.4, 1));
    d.part(broken ? night5 : steel4, ellipse(0, middle, 9, 9));
    d.part(flat(broken ? night3 : teal2), ellipse(0, middle, 7.4, 7.4));
    if (broken) {
        d.line({-5, -16}, {1, -12}, steel5);
        d.line({1, -12}, {5, -16}, steel5);
        d.line({1, -12}, {-1, -7}, steel5);
    } else {
        constexpr double turns[] = {0, 180, 270, 90};
        const Shape arrow = polygon({{0, -7}, {6, -1}, {2, -1}, {2, 6}, {-2, 6}, {-2, -1}, {-6, -1}});
        d.part(flat(gold5), arrow.turned(turns[s.frame % 4]).moved(0, middle));
    }
    return grounded(d, 8, 3);
}
Picture laser_main(const Sprite& s) {
    Drawing d = s.drawing();
    const Point way = ways[s.frame % 4];
    d.part(steel1, ellipse(0, -3, 10, 4.4));
    d.part(steel3, ellipse(0, -5, 9, 4));
    d.part(night5, ellipse(0, -11, 7, 7));
    d.part(steel2, limb({{way.x * 4, -11 + way.y * 8, 3.4}, {way.x * 9, -11 + way.y * 14, 2.8}}));
    d.part(flat(red4), ellipse(way.x * 10.4, -11 + way.y * 16, 1.8, 1.8));
    return d.finish();
}
// A curtain of laser beams that rises from a rail. It burns until frame 23; the one with a golden rail burns always. The
// game lays several side by side.
Picture beam_wall(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool steady = s.says("top"), burns = steady || s.frame < 24;
    const int top = s.y - (steady ? 7 : 5);
    p.rect(0, top - 1, s.width, s.y - top + 2, night1);
    p.rect(0, top, s.width, s.y - top, steel2);
    p.rect(0, top, s.width, 1, steel4);
    if (steady) p.rect(0, s.y - 3, s.width, 2, gold3);
    const int high = !burns ? 0 : steady ? top - 1 : std::min(top - 1, 8 * s.frame + 8);
    for (int up = 0; up < high; ++up) {
        const int y = top - 1 - up;
        const double light = 1 - up / 90.0;
        p.rect(0, y, s.width, 1, thin(red4, 0.25 * light));
        for (const int x : {s.width / 4, s.width * 3 / 4}) {
            p.rect(x - 2, y, 4, 1, thin(red4, 0.7 * light));
            p.rect(x - 1, y, 2, 1, thin((up + 50 - s.frame) % 10 < 3 ? steel5 : red5, light));
        }
    }
    for (const int x : {s.width / 4, s.width * 3 / 4}) {
        p.rect(x - 3, top, 6, 3, night1);
        p.rect(x - 2, top, 4, 2, burns ? red5 : red1);
    }
    return p;
}
Picture guide_line(const Sprite& s) {
    // The game stretches this picture upwards, so each pixel row becomes a long piece. A light runs through the pieces.
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        p.rect(0, y, s.width, 1, (s.height - 1 - y) % s.frames == s.frame ? gold4 : thin(red3, 0.75));
    return p;
}

// ---- Switches, cranes, machines ----

Picture lever(const Sprite& s) {
    const bool on = s.frame % 2;
    Drawing d = s.drawing();
    front(d, -8, -8, 16, 8, steel2);
    d.bar(-6, -6, 5, 3, on ? green4 : red4);
    d.bar(2, -6, 4, 3, night2);
    d.part(steel4, limb({{0, -8, 1.4}, {on ? 6.0 : -6.0, -18, 1.4}}));
    d.part(on ? green4 : red4, ellipse(on ? 6 : -6, -18, 3, 3));
    return grounded(d, 8, 3);
}
Picture cable(const Sprite& s) {  // every row is the same, because the game stretches it
    Picture p(s.width, s.height);
    p.rect(s.x - 2, 0, 4, s.height, night1);
    p.rect(s.x - 1, 0, 1, s.height, steel5);
    p.rect(s.x, 0, 1, s.height, steel3);
    return p;
}
Picture container(const Sprite& s) {  // a steel container with a shining star of antimatter
    Drawing d = s.drawing();
    const double h = s.y - 3;
    front(d, -12, -7, 24, 7, steel2);
    front(d, -10, -h, 20, 6, steel2);
    d.part(flat(violet1), box(-9, -h + 6, 9, -7));
    d.part(bright(violet4), ellipse(0, -h * 0.52, 6 + s.frame % 2, 7));
    d.part(inside(flat(steel5)), star(0, -h * 0.52, 5, 1.8, 4, 22 * s.frame));
    d.bar(-8, -h + 7, 2, h - 15, violet3);
    return grounded(d, 8, 4);
}
Picture jukebox(const Sprite& s) {
    Drawing d = s.drawing();
    const double h = s.y - 3;
    d.part(gold3, smooth({{-13, -1}, {-13, -h * 0.7}, {0, -h}, {13, -h * 0.7}, {13, -1}, {0, 0}}));
    d.part(flat(red3), smooth({{-10, -3}, {-10, -h * 0.66}, {0, -h + 4}, {10, -h * 0.66}, {10, -3}}));
    d.part(flat(night2), ellipse(0, -h * 0.66, 7, 7));
    d.part(inside(flat(steel4)), ellipse(0, -h * 0.66, 2, 2));
    d.line({0, -h * 0.66}, {5 - s.frame % 2 * 3.0, -h * 0.78}, steel2);
    constexpr Colour lights[] = {teal4, gold4, green4, violet4};
    for (int i = 0; i < 4; ++i) d.bar(-8 + i * 4, -h * 0.36, 3, 8, lights[(i + s.frame) % 4]);
    return grounded(d, 8, 4);
}
Picture safe(const Sprite& s) {  // reaches below its origin, as far as the invisible wall that stops the heroine
    Drawing d = s.drawing();
    const int foot = s.height - s.y - 5, top = 8 - s.height + foot;
    front(d, -19, top, 38, foot - top, steel3);
    d.bar(-19, top, 38, 5, steel4);
    front(d, -15, top + 9, 30, foot - top - 14, steel2);  // the door
    for (int y : {top + 13, foot - 14}) d.bar(-17, y, 4, 5, steel1);
    d.part(flat(night2), ellipse(0, top + 28, 8, 8));
    d.part(inside(flat(steel5)), ellipse(0, top + 28, 6.5, 6.5) - ellipse(0, top + 28, 4.5, 4.5));
    d.bar(-6, top + 27, 12, 2, steel5);
    d.bar(-1, top + 22, 2, 12, steel5);
    d.bar(9, top + 12, 3, 3, red4);
    return grounded(d, 8, 3);
}
Picture solar_machine(const Sprite& s) {
    Drawing d = s.drawing();
    const double h = s.y - 3, glow = 4 + s.frame * 0.8;
    front(d, -18, -10, 36, 10, steel2);
    d.pair(steel3, limb({{12, -8, 3}, {17, -h * 0.5, 2.4}, {10, -h * 0.8, 1.6}}));
    d.part(bright(gold4), star(0, -h * 0.52, glow + 5, glow, 8, 11 * s.frame));
    d.part(inside(flat(gold5)), ellipse(0, -h * 0.52, glow * 0.8, glow * 0.8));
    for (int i = 0; i < 5; ++i) d.bar(-13 + i * 6, -6, 4, 3, i <= s.frame / 2.4 ? gold4 : gold1);
    return grounded(d, 8, 4);
}
Picture station_screen(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const int w = s.width - 6, h = s.height - 6;
    const bool alarm = !s.says("screen2");
    front(d, -w / 2, -h / 2, w, h, steel2);
    d.bar(-w / 2 + 3, -h / 2 + 3, w - 6, h - 6, alarm ? red1 : blue1);
    d.part(inside(flat(alarm ? red2 : blue2)), ellipse(-w * 0.2, 0, h * 0.3, h * 0.3));
    d.part(inside(flat(alarm ? red3 : blue3)), ellipse(-w * 0.24, -2, h * 0.14, h * 0.12));
    for (int i = 0; i < 5; ++i)
        d.bar(w * 0.08, -h / 2 + 8 + i * ((h - 15) / 5), 8 + (i * 11 + s.frame * 5) % (w / 3 - 3), 2,
              alarm   ? red4
              : i % 2 ? teal4
                      : blue4);
    return d.finish();
}
// The small screen over the heroine when somebody calls. Sprite 1 opens, sprite 2 closes.
Picture face_monitor(const Sprite& s) {
    Drawing d = s.drawing();
    const double open = s.says("1") ? (s.frame + 1.0) / s.frames : s.says("2") ? 1 - double(s.frame) / s.frames : 1;
    const int w = s.width - 6, h = std::max(3, int((s.height - 8) * open)), top = s.height / 2 - s.y - h / 2;
    d.bar(-w / 2, top, w, h, steel3);
    d.bar(-w / 2, top, w, 1, steel5);
    d.bar(-w / 2 + 2, top + 1, w - 4, h - 2, blue1);
    const bool murk = s.says("murkslayer");
    const char* face = murk ? "murkslayer" : s.says("ravodo") ? "ravodo" : s.says("saros") ? "saros" : nullptr;
    if (open > 0.9 && !face) {  // a call from the station without a face: its sign and a line of sound
        d.part(flat(blue4), ellipse(0, top + 9, 5.4, 5.4) - ellipse(0, top + 9, 3.4, 3.4));
        d.part(flat(blue5), limb({{-8, top + 11.6, 0.8}, {8, top + 6.4, 0.8}}));
        for (int x = -w / 2 + 4; x < w / 2 - 4; x += 2) {
            const int loud = 1 + (x * x + s.frame * 7 + 40) % 4;
            d.bar(x, top + h - 7 - loud / 2, 1, loud, teal5);
        }
    } else if (open > 0.9) {
        const Picture whole = figure(person(face), {});
        const auto first = std::ranges::find_if(whole.pixels, [](Colour c) { return c != clear; });
        const int crown = int(first - whole.pixels.begin()) / whole.width;
        const Picture who = cut(whole, 8, crown, 24, h - 5);
        for (int y = 2; y < h - 2; y += 3) d.bar(-w / 2 + 2, top + y, w - 4, 1, murk ? red1 : blue2);
        d.picture.paste(who, s.x - who.width / 2, s.y + top + h - 3 - who.height + 1);
        d.bar(-w / 2 + 2, top + 3 + s.frame * 5 % std::max(1, h - 5), w - 4, 1, glass(blue4));
    }
    return d.finish();
}
Picture hourglass(const Sprite& s) {
    Drawing d = s.drawing();
    const double h = s.y - 3;
    front(d, -9, -3, 18, 3, gold3);
    front(d, -9, -h, 18, 3, gold3);
    d.part(flat(teal2), polygon({{-7, -h + 3}, {7, -h + 3}, {1.4, -h / 2}, {7, -3}, {-7, -3}, {-1.4, -h / 2}}));
    const double run = s.phase();
    d.part(inside(flat(gold4)),
           polygon({{-6 + 4 * run, -h * (0.86 - 0.24 * run)}, {6 - 4 * run, -h * (0.86 - 0.24 * run)}, {0, -h / 2}}));
    d.part(inside(flat(gold4)), polygon({{-6, -3}, {6, -3}, {0, -5 - 6 * run}}));
    d.bar(0, -h / 2, 1, h / 2 - 4, gold5);
    return grounded(d, 6, 3);
}

// ---- Stone, earth, nature ----

Picture gate_of_gems(const Sprite& s) {
    Drawing d = s.drawing();
    const double w = s.width / 2.0 - 4, h = s.y - 3;
    front(d, -w, -h, int(2 * w), int(h), steel2);
    for (int side : {0, 1}) front(d, side ? 1 : -w + 5, -h + 9, w - 6, h - 9, steel3);
    constexpr Colour gems[] = {blue4, red4, steel5, gold4};
    for (int i = 0; i < 4; ++i) {
        d.part(flat(night2), ellipse(-w * 0.6 + i * w * 0.4, -h + 4.6, 3.4, 3));
        d.part(inside(flat(lighter(gems[i], -2))), ellipse(-w * 0.6 + i * w * 0.4, -h + 4.6, 2, 1.8));
    }
    for (int i = 0; i < 9; ++i) {  // old letters, green from the damp
        const double x = -w + 8 + i * 5 + (i > 4 ? 1 : 0), y = -h + 12;
        d.bar(x, y, 3, 1, teal2);
        d.bar(x + i % 3, y + 1, 1, i % 4 ? 2 : 4, i % 4 ? teal2 : green2);
    }
    d.part(flat(steel1), ellipse(0, -h * 0.46, w * 0.42, w * 0.42) - ellipse(0, -h * 0.46, w * 0.32, w * 0.32));
    d.part(flat(blue4), ellipse(0, -h * 0.46, w * 0.1, w * 0.1));
    return d.finish();
}
Picture gem(const Sprite& s) {
    const Ramp r = s.says("blue") ? Ramp::blue : s.says("red") ? Ramp::red : s.says("white") ? Ramp::steel : Ramp::gold;
    const double lift = s.frame % 4 == 1 || s.frame % 4 == 2 ? 1 : 0;
    Drawing d = s.drawing();
    const Shape stone = polygon({{-6, -12 - lift}, {-3, -16 - lift}, {3, -16 - lift}, {6, -12 - lift}, {0, -4 - lift}});
    d.part(flat(of(r, 3)), stone);
    d.part(inside(flat(of(r, 4))), polygon({{-6, -12 - lift}, {-3, -16 - lift}, {0, -12 - lift}, {0, -4 - lift}}));
    d.part(inside(flat(of(r, 5))), polygon({{-3, -16 - lift}, {3, -16 - lift}, {0, -12 - lift}}));
    d.finish();
    if (s.frame == 2) glint(d, 6, -17);
    under(d.picture, s, 0, 10);
    return d.picture;
}
Picture obstacle(const Sprite& s) {
    Drawing d = s.drawing();
    const double w = s.width / 2.0 - 5, h = s.y - 4;
    const Colour c = s.says("viriv") ? violet3 : s.says("dereze") ? night5 : earth3;
    d.part(c,
           polygon({{-w, 0}, {-w * 0.9, -h * 0.6}, {-w * 0.3, -h}, {w * 0.4, -h * 0.9}, {w, -h * 0.5}, {w * 0.94, 0}}));
    d.part(lighter(c), ellipse(-w * 0.4, -h * 0.3, w * 0.42, h * 0.3));
    d.part(c, ellipse(w * 0.44, -h * 0.26, w * 0.42, h * 0.26));
    d.part(earth4, limb({{-w * 0.8, -h * 0.2, 2}, {w * 0.7, -h * 0.76, 2}}));
    if (s.says("viriv")) d.rows(-3, -h * 0.6, "g   g\n g g\n ggg\n ggg\n  g", {{'g', gold4}});
    if (s.says("dereze")) d.part(gold4, star(0, -h * 0.5, 4.4, 2, 4));
    return grounded(d, 8, 4);
}
Picture core_ring(const Sprite& s) {  // the ring round the great core in the sanctuary; frame 0: dark, frame 1: lit
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const double w = s.width / 2.0 - 4, h = s.height / 2.0 - 4;
    d.part(steel1, ellipse(0, 0, w, h) - ellipse(0, 0, w * 0.8, h * 0.78));
    d.part(flat(s.frame ? gold5 : night4), ellipse(0, 0, w * 0.92, h * 0.91) - ellipse(0, 0, w * 0.88, h * 0.87));
    for (int i = 0; i < 8; ++i)
        d.part(s.frame ? bright(gold4) : Paint(gold2),
               ellipse(w * 0.9 * maths::cos(tau * i / 8), h * 0.89 * maths::sin(tau * i / 8), 7, 6));
    return d.finish();
}
Picture trail_object(const Sprite& s) {
    Drawing d = s.drawing();
    const double h = s.y - 4;
    d.part(night4, polygon({{-19, 0}, {-16, -h * 0.4}, {-6, -h * 0.5}, {8, -h * 0.42}, {18, -h * 0.3}, {20, 0}}));
    if (s.name.back() == '1') {
        d.part(steel3, limb({{0, -h * 0.36, 1.6}, {-4, -h + 2, 1.2}}));
        d.part(red3, limb({{-3, -h * 0.8, 1.4}, {8, -h * 0.7, 2}, {14, -h * 0.56, 1}}));
    } else {
        d.part(steel2, polygon({{-6, -h * 0.4}, {-4, -h}, {5, -h * 0.92}, {7, -h * 0.4}}));
        d.bar(-3, -h * 0.76, 7, 1, violet4);
        d.bar(-3, -h * 0.62, 5, 1, violet4);
    }
    return grounded(d, 8, 4);
}
// A clue on Kepler's ranch: a fence that a monster has nibbled at.
Picture nibbled_rail(const Sprite& s) {
    Drawing d = s.drawing();
    for (int x : {-8, 5}) front(d, x, -11, 3, 12, earth3);
    d.bar(-9, -9, 8, 3, earth4);
    d.bar(2, -9, 7, 3, earth4);
    d.bar(-9, -4, 5, 2, earth4);
    d.bar(-1, -4, 10, 2, earth4);
    d.bar(-2, -8, 2, 1, earth5);
    d.bar(1, -8, 1, 1, earth5);
    d.bar(-4, -4, 1, 1, earth5);
    d.bar(-2, -3, 1, 1, earth5);
    d.bar(-3, 0, 1, 1, earth4);
    d.bar(1, 1, 1, 1, earth5);
    return d.finish();
}
Picture dancing_footprints(const Sprite& s) {
    Drawing d = s.drawing();
    for (Point at : {Point{-6, -5}, {-1, 1}, {6, -4}}) {
        d.bar(at.x - 1, at.y - 1, 4, 3, earth2);
        for (int toe : {-2, 1, 4}) d.bar(at.x + toe - 1, at.y - (toe == 1 ? 4 : 3), 1, 2, earth2);
    }
    return d.picture;
}
Picture litter_bin(const Sprite& s) {  // a litter bin; half of a letter that somebody has written lies on top
    Drawing d = s.drawing();
    d.part(steel3, polygon({{-6, -13}, {6, -13}, {5, 0}, {-5, 0}}));
    for (int x : {-3, 0, 3}) d.bar(x, -10, 1, 8, steel1);
    d.part(steel4, box(-7, -15, 7, -12));
    d.part(steel5, polygon({{-4, -19}, {3, -18}, {4, -13}, {-3, -13}}));
    for (int y : {-17, -15}) d.bar(-2, y, 4, 1, steel2);
    return grounded(d, 6, 3);
}
Picture queue_of_dust(const Sprite& s) {  // a row of small heaps of dust, with a gap before the last one
    Drawing d = s.drawing();
    for (int x : {-14, -8, -2, 9}) d.part(steel3, smooth({{0, -1}, {1, -5}, {4, -5}, {5, -1}}).moved(x, 0));
    return d.finish();
}
Picture old_seat(const Sprite& s) {  // a rock with a dent where somebody used to sit
    Drawing d = s.drawing();
    d.part(skin2,
           polygon({{-12, 0}, {-11, -8}, {-8, -14}, {-5, -13}, {-2, -11}, {3, -11}, {6, -13}, {9, -12}, {12, 0}}));
    d.part(inside(flat(skin3)), polygon({{-10, -7}, {-8, -13}, {-5, -12}, {-2, -10}, {1, -10}, {-3, -5}}));
    d.part(inside(flat(skin1)), polygon({{2, -6}, {9, -11}, {12, 0}, {4, 0}}));
    return grounded(d, 8);
}
Picture two_levers(const Sprite& s) {  // a control panel with two levers and a note
    Picture p = like("prop_console_barrier")(s);
    for (int x : {s.x - 12, s.x + 10}) {
        p.rect(x - 1, s.y - 22, 4, 4, night1);
        p.rect(x, s.y - 21, 2, 2, red4);
        p.rect(x, s.y - 18, 2, 5, steel5);
    }
    p.rect(s.x - 2, s.y - 8, 6, 5, steel5);
    for (int y : {7, 5}) p.rect(s.x - 1, s.y - y, 4, 1, steel2);
    return p;
}
Picture mine_door(const Sprite& s) {  // its lock has the shape of a pickaxe
    Picture p = like("prop_gate_bars")(s);
    const int x = s.x - 5, y = s.y - 28;
    p.rect(x - 1, y - 1, 13, 13, night1);
    p.rect(x, y, 11, 11, gold3);
    p.rect(x, y, 11, 1, gold5);
    p.rows(x + 2, y + 2, " aaaaa \na  a  a\n   a   \n   a   \n   a   \n   a   \n   a   ", {{'a', night1}});
    return p;
}
Picture fallen_scarecrow(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(gold3, limb({{-2, -9, 1}, {1, -5, 1.6}, {-1, 0, 1}}));
    d.part(blue3, box(-3, -8, 5, -1));
    d.part(gold3, limb({{5, -7, 1}, {9, -8, 0.8}}));
    d.part(gold3, limb({{5, -2, 1}, {9, -1, 0.8}}));
    d.part(earth5, ellipse(-5, -4, 2.8, 2.8));
    d.part(gold4, polygon({{-7, -8}, {-6, 0}, {-9, -2}, {-9, -6}}));
    d.bar(0, -6, 3, 2, night2);
    d.bar(1, -4, 1, 1, steel5);
    d.bar(-5, -5, 1, 1, night1);
    d.bar(-5, -3, 1, 1, night1);
    return d.finish();
}
Picture heap_of_mint(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(green3, smooth({{-8, 1}, {-6, -3}, {-2, -6}, {2, -6}, {6, -3}, {8, 1}, {0, 2}}));
    d.bar(-3, -3, 2, 1, teal5);
    d.bar(2, -2, 2, 1, green5);
    d.bar(-5, -1, 2, 1, green5);
    d.bar(0, -5, 1, 1, teal5);
    d.finish();
    for (int x : {-4, 1, 5}) {
        d.bar(x, -9, 1, 2, glass(steel5));
        d.bar(x + 1, -11, 1, 2, glass(steel5));
    }
    return d.picture;
}
// Plush toys of the claw machine. Their origin in the catalogue is not at their lower edge, so this sets it there.
Drawing on_the_shelf(Sprite s) {
    s.y = s.height - 4;
    return s.drawing();
}
void face(Drawing& d, double y) {
    d.bar(-5, y, 2, 3, night1);
    d.bar(3, y, 2, 3, night1);
    d.bar(-1, y + 3, 2, 1, night1);
}
Picture plushie_blublu(const Sprite& s) {
    Drawing d = on_the_shelf(s);
    d.part(blue4, smooth({{-11, -1}, {-12, -9}, {-7, -18}, {0, -22}, {7, -18}, {12, -9}, {11, -1}, {0, 0}}));
    face(d, -12);
    return d.finish();
}
Picture plushie_minipeach(const Sprite& s) {
    Drawing d = on_the_shelf(s);
    d.part(red5, ellipse(0, -10, 12, 10));
    d.part(inside(flat(red4)), limb({{1, -20, 0.7}, {3, -13, 0.7}, {1, -6, 0.6}}));
    d.part(green4, smooth({{0, -19}, {4, -25}, {11, -24}, {6, -19}}));
    face(d, -11);
    return d.finish();
}
Picture plushie_miniteddy(const Sprite& s) {
    Drawing d = on_the_shelf(s);
    d.pair(earth4, ellipse(8, -22, 4, 4));
    d.pair(earth4, ellipse(9, -8, 3.4, 3));
    d.part(earth4, ellipse(0, -6, 9, 6.4));
    d.part(earth4, ellipse(0, -16, 10, 8));
    d.part(inside(flat(earth5)), ellipse(0, -13, 4.4, 3.4));
    d.part(inside(flat(earth5)), ellipse(0, -5, 5, 3.6));
    face(d, -19);
    d.bar(-1, -15, 3, 2, night1);
    return d.finish();
}
Picture plushie_star(const Sprite& s) {
    Drawing d = on_the_shelf(s);
    d.part(gold4, star(0, -12, 14, 7.4, 5));
    face(d, -14);
    return d.finish();
}
Picture plushie_yelomelo(const Sprite& s) {
    Drawing d = on_the_shelf(s);
    d.part(gold4, ellipse(0, -11, 12.4, 10.6));
    for (int i = -1; i < 2; ++i)
        d.part(inside(flat(gold5)), limb({{i * 3.0, -21, 0.7}, {i * 8.0, -11, 0.9}, {i * 3.0, -1, 0.7}}));
    d.part(green3, limb({{0, -21, 1.4}, {3, -25, 1.2}}));
    face(d, -12);
    return d.finish();
}
Picture ball(const Sprite& s) {
    Drawing d = s.drawing();
    const bool beach = s.says("beach");
    // The beach ball flies, so its middle is the origin.
    if (beach) d.bend = [](Point p) { return Point{p.x, p.y + 6}; };
    d.part(beach ? steel5 : gold5, ellipse(0, -6, 6, 6));
    for (int i = 0; i < 3; ++i)
        d.part(inside(flat(beach ? (i == 0   ? red4
                                    : i == 1 ? blue4
                                             : gold4)
                                 : steel3)),
               polygon({{0, -6},
                        {9 * maths::cos(tau * (i / 3.0 + s.phase() / 3)),
                         -6 + 9 * maths::sin(tau * (i / 3.0 + s.phase() / 3))},
                        {9 * maths::cos(tau * (i / 3.0 + s.phase() / 3) + (beach ? 0.9 : 0.14)),
                         -6 + 9 * maths::sin(tau * (i / 3.0 + s.phase() / 3) + (beach ? 0.9 : 0.14))}}));
    d.dot(-3, -9, steel5);
    return beach ? d.finish() : grounded(d, 4, 2);
}
Picture net(const Sprite& s) {
    Drawing d = s.drawing();
    const int w = s.width - 8, h = s.y - 3;
    for (int x : {-w / 2, w / 2 - 3}) front(d, x, -h, 3, h, steel4);
    for (int x = -w / 2 + 3; x < w / 2 - 3; ++x)
        for (int y = -h + 2; y < -h / 2 + 2; ++y)
            if (y < -h + 4 || (x + 200) % 4 == 0 || (y + 200) % 4 == 0) d.bar(x, y, 1, 1, y < -h + 4 ? red4 : steel4);
    return grounded(d, 4, 3);
}
Picture castle(const Sprite& s) {  // a sand castle
    Drawing d = s.drawing();
    constexpr struct { double x, top; } towers[] = {{-4, -14}, {4, -12}, {-10, -8}, {10, -8}};
    for (const auto& [x, top] : towers) {
        d.part(earth5, box(x - 3, top, x + 3, 0));
        for (const int notch : {-3, 1}) d.bar(x + notch, top - 2, 2, 2, earth5);
    }
    d.bar(-1, -4, 3, 4, earth3);
    d.bar(-4, -19, 1, 4, earth3);
    d.bar(-3, -19, 4, 2, red4);
    return grounded(d, 6, 3);
}
// The swim ring of the wave ride, with the heroine in it. It moves to the left.
Picture float_ring(const Sprite& s) {
    Drawing d = s.drawing();
    const double bob = s.frame % 4 == 1 || s.frame % 4 == 2 ? -1 : 0;
    d.part(red4, ellipse(0, -8 + bob, 19, 8));
    d.part(flat(blue3), ellipse(0, -9 + bob, 10, 3.6));
    for (double x : {-17.0, -6.0, 6.0, 15.0}) d.band(steel5, box(x - 3, -20, x + 2, 2));
    d.part(red4, limb({{-17, -9 + bob, 3}, {-13, -18 + bob, 2.4}, {-16, -25 + bob, 2.6}}));
    d.bar(-17, -27 + bob, 1, 2, night1);
    d.part(gold4, polygon({{-18, -26 + bob}, {-23, -23 + bob}, {-18, -23 + bob}}));
    d.finish();
    Sprite her = s;
    her.name = "spr_zorar_left_beach";
    her.frame = 0, her.width = 26, her.height = 30, her.x = 13, her.y = 28;
    Picture to_the_waist(26, 26);
    to_the_waist.paste(draw(her).picture, 0, 0);
    d.picture.paste(to_the_waist, s.x - 13, s.y - 34);
    return d.picture;
}
Picture ring_wake(const Sprite& s) {  // the water that the swim ring parts
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x)
        for (const int side : {-1, 1}) {
            const double far = double(x) / s.width;
            const int y = s.y + side * int(6 * std::sqrt(far) + 2), along = (x - s.frame * 4 + 64 + side * 5) % 16;
            if (along < 14 - 9 * far) p.dot(x, y, far < 0.5 ? steel5 : teal5);
            if (along > 1 && along < 15 - 10 * far) p.dot(x, y - side, teal4);
        }
    return p;
}
Picture arrow_mark(const Sprite& s) {
    Drawing d = s.drawing();
    const double turn[] = {0, 90, 180, 270};
    d.part(
        gold4,
        polygon({{0, -16}, {7, -8}, {3, -8}, {3, 0}, {-3, 0}, {-3, -8}, {-7, -8}}).turned(turn[s.frame % 4], {0, -8}));
    return d.finish();
}
Picture light_pool(const Sprite& s) {  // the game adds this light to the room's picture
    Drawing d = from_middle(s);
    glow(d, {0, 0},
         s.says("red")       ? red4
         : s.says("yellow")  ? gold4
         : s.says("phantom") ? violet4
                             : gold5,
         s.width, s.height, 1);
    return d.picture;
}
Picture circuits(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice("circuits");
    for (int i = 0; i < 40; ++i) {
        int x = dice.pick(s.width / 16) * 16, y = dice.pick(s.height / 16) * 16;
        for (int leg = 0; leg < 4; ++leg) {
            const int far = 16 + dice.pick(5) * 16;
            if (leg % 2) {
                p.rect(x, y, far, 1, teal3);
                x += far;
            } else {
                p.rect(x, y, 1, far, teal3);
                y += far;
            }
        }
        p.rect(x - 1, y - 1, 3, 3, teal5);
    }
    return p;
}
// Red light from all sides of the view. In its middle one sees the colours of things.
Picture alarm(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double aside = std::fabs(2 * (x + 0.5) / s.width - 1), up = std::fabs(2 * (y + 0.5) / s.height - 1),
                         out = std::hypot(aside, 0.8 * up);
            p.dot(x, y, thin(red3, 0.08 + 0.4 * out * out * out));
        }
    return p;
}
// Six friends round the fire, each with a marshmallow on a stick. Zivu's is still white and burns in the end.
Picture marshmallows(const Sprite& s) {
    enum Roast { eaten, white, alight, coal };
    constexpr Roast roasts[] = {eaten, alight, eaten, white, coal, alight};  // in the order of round_the_fire
    constexpr Colour skins[] = {steel5, gold5, earth4, night3};
    const bool burns = s.says("burn"), begins = s.says("roast"), people = s.frame < s.frames;
    // How burnt Zivu's marshmallow is, from 0, white, to 3, black: an index of `skins`.
    const int zivu_burnt = begins ? 0 : burns ? std::min(3, s.frame / 2) : 3;
    Picture p(s.width, s.height);
    for (int i = 0; const auto& [who, look, seat_x, seat_y] : round_the_fire) {
        const bool laughs = !burns && !begins && (s.frame + i) % 4 == 0, beside = seat_y > -40;
        const int x = s.x + seat_x, y = s.y + seat_y - laughs;
        const Roast roast = roasts[i++];
        Drawing stick(s.width, s.height, {double(x), y - 9.0});
        const double across = seat_x > 0 ? -1 : 1, reach = beside ? 18 : 8, down = !beside ? 10 : seat_y < 0 ? 1 : -6;
        stick.part(earth3, limb({{6 * across, 0, 0.8}, {reach * across, down, 0.8}}));
        if (beside && who != "viriv")  // the far arm holds the stick, the near one is free
            stick.part(lighter(person(look).skin, -1), limb({{across, -1, 1}, {7 * across, 0, 1}}));
        const int burnt = roast == white ? zivu_burnt : 3;
        if (roast != eaten)
            stick.part(skins[burnt], box(reach * across - 2.5, down - 2.5, reach * across + 2.5, down + 2.5));
        if ((burns && roast == white && burnt == 3) || ((burns || begins) && roast == alight))
            stick.part(flat(red4), polygon({{reach * across - 3, down - 3},
                                            {reach * across, down - 9.0 - s.frame % 2},
                                            {reach * across + 3, down - 3}}));
        p.paste(stick.finish(), 0, 0);
        if (people) seat(p, look, x, y);
    }
    return p;
}
// On the trail the heroine and Viriv leap aside, light gathers in her hand, and she shoots past Dereze at Necromia.
Picture shot_at_necromia(const Sprite& s) {
    constexpr int stands = 6, shoots = 24;
    constexpr Point hand{-44, -1}, necromia{48, -42};
    const bool leaps = s.frame < stands;
    const double left = leaps ? 1 - double(s.frame) / stands : 0;  // how much of the leap is still to come, 1 to 0
    Drawing d = s.drawing();
    const auto one = [&](const char* who, Point from, Point to) {
        const double x = to.x + (from.x - to.x) * left, y = to.y + (from.y - to.y) * left - 40 * left * (1 - left);
        d.picture.paste(
            figure(person(who),
                   {.facing = leaps ? Facing::left : Facing::right, .pose = leaps ? Pose::stand : Pose::reach}, s.width,
                   s.height, s.x + int(x), s.y + int(y)),
            0, 0);
    };
    one("viriv", {32, 48}, {-72, -4});
    one("zorar", {56, 48}, {-56, 12});
    if (leaps) return d.picture;
    if (s.frame >= shoots) {
        d.part(flat(teal4), path({{hand.x, hand.y, 3}, {necromia.x, necromia.y, 2.4}}));
        d.part(inside(flat(steel5)), path({{hand.x, hand.y, 1.6}, {necromia.x, necromia.y, 1.2}}));
        flash(d, necromia, 9 + s.frame % 2, Ramp::teal, 20 * s.frame);
    }
    flash(d, hand, 2 + 5.0 * std::min(s.frame, shoots) / shoots, Ramp::teal, 20 * s.frame);
    return d.picture;
}

// Necromia shoots back: light gathers at her breast, and from frame 15 on a huge beam burns
// away the one who shot at her.
Picture necromia_answers(const Sprite& s) {
    constexpr int burns = 15;
    constexpr Point breast{80, -38}, beyond{-180, 44};
    Drawing d = s.drawing();
    if (s.frame >= burns) {
        const double wide = 58 * std::min(1.0, (s.frame - burns + 1) / 3.0);
        const auto ray = [&](double part) {
            return limb({{breast.x, breast.y, 8 * part}, {beyond.x, beyond.y, wide * part}});
        };
        d.part(edgeless(violet3), ray(1));
        d.part(edgeless(violet4), ray(0.86));
        d.part(edgeless(violet5), ray(0.7));
        d.part(edgeless(steel5), ray(0.46 + s.frame % 2 * 0.04));
    } else {
        Dice dice("gathers");
        for (int i = 0; i < 16; ++i) {
            const double angle = dice.between(0, tau), late = dice.between(0, 1),
                         far = 44 * (1 - std::fmod(s.frame / 5.0 + late, 1.0));
            d.bar(breast.x + far * maths::cos(angle), breast.y + far * maths::sin(angle), 2, 2,
                  i % 2 ? violet5 : steel5);
        }
    }
    flash(d, breast, 4 + 12.0 * std::min(s.frame, burns) / burns, Ramp::violet, 20 * s.frame);
    return d.picture;
}

// The great core in the sanctuary, in a ring of stones. "anim": asleep and golden; the other
// sprite: awake, with an eye.
Picture great_core(const Sprite& s) {
    Drawing d = Drawing(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const bool awake = !s.says("anim");
    const double beat = s.wave(), w = s.width / 2.0 - 8, h = s.height / 2.0 - 8;
    for (int i = 0; i < 12; ++i) {
        const double a = tau * (i + 0.5) / 12, x = w * maths::cos(a),
                     y = h * maths::sin(a) + 1.6 * maths::sin(a * 3 + tau * s.phase());
        d.part(night5, polygon({{x - 9, y - 5}, {x + 3, y - 8}, {x + 9, y - 2}, {x + 5, y + 7}, {x - 7, y + 6}}));
        d.part(flat(awake ? violet4 : gold4), box(x - 3, y - 1, x + 3, y + 1));
    }
    const Ramp r = awake ? Ramp::violet : Ramp::gold;
    d.part(of(r, 2), ellipse(0, 0, 46 + beat, 34 + beat));
    d.part(inside(flat(of(r, 3))), ellipse(0, 0, 37, 27));
    d.part(inside(flat(of(r, 4))), ellipse(0, 0, 26 + beat, 19 + beat));
    if (awake) {
        d.part(flat(night1), smooth({{-30, 0}, {0, -19}, {30, 0}, {0, 19}}));
        d.part(red4, ellipse(0, 0, 12, 13));
        d.part(flat(night1), ellipse(0, 0, 3, 10 + beat));
        d.bar(-6, -7, 4, 3, red5);
    } else {
        d.part(flat(of(r, 5)), ellipse(0, 0, 14, 10));
        d.line({-30, 6}, {30, 6}, of(r, 2));
    }
    return d.finish();
}
Picture wipe(const Sprite& s) {  // a wave that slides over the screen between two pictures of the beach
    Picture p(s.width, s.height, teal3);
    const bool top = s.says("top");
    for (int x = 0; x < s.width; ++x) {
        const int edge = 8 + int(3 * maths::sin(x * 0.12) + 2 * maths::sin(x * 0.05));
        for (int i = 0; i < edge + 6; ++i)
            p.dot(x, top ? s.height - 1 - i : i, i < edge - 4 ? clear : i < edge ? steel5 : teal4);
    }
    return p;
}
Picture water_heart(const Sprite& s) {
    Drawing d = s.drawing();
    const double lift = s.frame % 4 == 1 || s.frame % 4 == 2 ? -1 : 0;
    d.part(blue4,
           smooth({{0, -10}, {3, -14}, {7, -12}, {6, -7}, {0, -1}, {-6, -7}, {-7, -12}, {-3, -14}}).moved(0, lift));
    d.part(inside(flat(blue5)), ellipse(-3, -11 + lift, 1.8, 1.6));
    return d.finish();
}

const Family scenes({
    {"spr_fb", great_core},
    {"spr_fb_anim", great_core},
    {"spr_beach_bar_*", wipe},
    {"spr_water_heart", water_heart},

    {"spr_glass_wall*", glass_wall},
    {"spr_glass_barrier", glass_wall},
    {"spr_item_forcefield_1", forcefield},
    {"spr_laser_door", laser_door},
    {"spr_laser_reflector*", laser_reflector},
    {"spr_laser_main", laser_main},
    {"spr_laser_block_*", beam_wall},
    {"spr_laser_guideline", guide_line},
    {"spr_veltrixhq_*_switch", lever},
    {"spr_crane_interact*", lever},
    {"spr_anchor_*", cable},
    {"prop_over_crane_cable", cable},
    {"spr_antimatter_container", container},
    {"prop_music_player", jukebox},
    {"spr_solar_flare_machine", solar_machine},
    {"spr_vss_screen*", station_screen},
    {"spr_facemonitor_*", face_monitor},
    {"spr_nexus_hourglass", hourglass},
    {"spr_nexus_indicator", hourglass},
    {"spr_ruins_gate2", gate_of_gems},
    {"spr_tavi_ruins_*_gem_*", gem},
    {"spr_obstacle_*", obstacle},
    {"spr_sanctuary_3_1", core_ring},
    {"spr_forsaken_trail_2_object_*", trail_object},
    {"spr_kepler_clue_1", nibbled_rail},
    {"spr_kepler_clue_2", dancing_footprints},
    {"spr_kepler_clue_3", fallen_scarecrow},
    {"spr_kepler_clue_4", heap_of_mint},
    {"spr_plushie_blublu", plushie_blublu},
    {"spr_plushie_minipeach", plushie_minipeach},
    {"spr_plushie_miniteddy", plushie_miniteddy},
    {"spr_plushie_star", plushie_star},
    {"spr_plushie_yelomelo", plushie_yelomelo},
    {"spr_beach_ball", ball},
    {"spr_volleyball", ball},
    {"spr_volleyball_net", net},
    {"spr_sand_castle_1", castle},
    {"spr_floatie", float_ring},
    {"spr_floatie_wake", ring_wake},
    {"spr_map_arrow", arrow_mark},
    {"spr_lighting*", light_pool},
    {"spr_circuit_lines", circuits},
    {"spr_invasion_filter", alarm},
    {"spr_marshmallow_*", marshmallows},
    {"spr_magnesia_4", shot_at_necromia},
    {"spr_necromia_laser", necromia_answers},
    {"spr_cake_on_plate", cake_on_plate},
    {"spr_items_astrotech_strip4", like("spr_201_astrotech_5")},
    {"spr_items_cheesecake_bar", like("spr_918_cheesecake_bar")},
    {"spr_items_hertz_cube1", like("spr_209_hertz_cube_1")},
    {"spr_base_bookshelf", like("prop_bookcase")},
    {"spr_base_prop", like("prop_plant_red")},
    {"spr_cargo_safe", safe},
    {"spr_crate_1", like("prop_crate_stack")},
    {"spr_crate_2", like("prop_crate")},
    {"spr_c_fence1", like("prop_fence_wire")},
    {"spr_forsaken_trail_2_fence_*", like("prop_deck_rail")},
    {"spr_gravestone_*", like("prop_grave_forgotten")},
    {"spr_lcd", like("prop_console_steel")},
    {"spr_lightpost", like("prop_lamp_red")},
    {"spr_mine_door", mine_door},
    {"prop_posts_missions", like("prop_notice_purple")},
    {"spr_interact_Phantom_dustpiles", queue_of_dust},
    {"spr_interact_Phantom_monolith", like("prop_standing_stone")},
    {"spr_interact_Phantom_tombstone", like("prop_grave_old_nameless")},
    {"spr_interact_cargohold_control_panel", two_levers},
    {"spr_interact_rock_dialogue", old_seat},
    {"spr_interact_trash_can", litter_bin},
    {"spr_vss_tree", like("prop_tree_round")},
    {"spr_npc_collision", empty},
    {"spr_npc_diamond_collision", empty},
    {"spr_npc_prison_collision", empty},
    {"spr_npc_interact_boundary", empty},
    {"spr_wall_base", empty},
    {"spr_wall_diagonal_smol", empty},
    {"spr_invasion_wall", empty},
    {"spr_forsaken_trail_*_overlay_*", empty},
});
}
