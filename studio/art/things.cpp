// Things that the heroine touches and uses: save stations, pads, boards, lifts; and markers, encounters and anticores.
#include "props.h"

#include "runtime/maths.h"

namespace {
Shape gem(double x, double bottom, double half, double high) {
    return polygon(
        {{x, bottom}, {x - half, bottom - high * 0.66}, {x, bottom - high}, {x + half, bottom - high * 0.66}});
}
// A cut gem: four facets inside one outline. `half`: half its width; the highest point is `high` pixels above `bottom`.
void facets(Drawing& d, double x, double bottom, double half, double high, Ramp r) {
    const double waist = bottom - high * 0.66;
    d.part(flat(of(r, 3)), gem(x, bottom, half, high));
    d.part(inside(flat(of(r, 4))), polygon({{x, bottom}, {x - half, waist}, {x, bottom - high}}));
    d.part(inside(flat(of(r, 5))), polygon({{x - half, waist}, {x, bottom - high}, {x - half * 0.2, waist}}));
    d.part(inside(flat(of(r, 2))), polygon({{x, bottom}, {x + half, waist}, {x + half * 0.35, waist}}));
}

Picture save_station(const Sprite& s) {
    constexpr Ramp r = Ramp::teal;
    Drawing d = s.drawing();
    d.part(steel2, ellipse(0, -2.5, 11, 4.5));
    d.part(steel4, ellipse(0, -3.5, 10, 3.6));
    d.part(flat(of(r, 2)), ellipse(0, -3.5, 6.8, 2.3));
    d.part(inside(flat(of(r, s.frame % 2 ? 5 : 4))), ellipse(0, -3.5, 4.6 + s.frame % 2, 1.4));
    const double lift = s.frames > 1 ? 1 - maths::cos(2 * pi * s.phase()) : 0;
    facets(d, 0, -13 - lift, 6.4, 15, r);
    Picture p = grounded(d, 6, 3);
    Dice dice("sparks");
    for (int i = 0; i < 5; ++i) {
        const int x = dice.pick(15) - 7, high = (dice.pick(8) + 2 * s.frame) % 8;
        if (p.at(s.x + x, s.y - 8 - high) == clear) p.dot(s.x + x, s.y - 8 - high, of(r, high > 4 ? 4 : 5));
    }
    return p;
}

// Frame 0: the pad works, frame 1: it is closed.
Picture jet_pad(const Sprite& s) {
    const bool open = s.frame == 0;
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    d.part(steel1, ellipse(0, 1, 17.5, 9));
    d.part(steel3, ellipse(0, -0.5, 17.5, 8.2));
    d.part(flat(night3), ellipse(0, -0.5, 14.6, 6.4));
    const auto chevron = [&](double y, Colour c) {
        for (int side : {-1, 1})
            d.part(inside(flat(c)), polygon({{0, y - 3}, {side * 7.0, y + 1}, {side * 7.0, y + 3}, {0, y - 0.6}}));
    };
    if (open) {
        chevron(-2.5, gold4);
        chevron(2.5, gold2);
    } else {
        d.part(inside(flat(red2)), limb({{-5, -4, 1.1}, {5, 3, 1.1}}) + limb({{5, -4, 1.1}, {-5, 3, 1.1}}));
    }
    for (Point p : {Point{-16, -2}, {15, -2}, {-9, -8}, {8, -8}, {-9, 6}, {8, 6}}) d.dot(p.x, p.y, open ? gold4 : red3);
    return grounded(d, 8, 3);
}

void rings(Drawing& d, int frame, Ramp r, double rx, double ry) {
    d.part(flat(of(r, 2)), ellipse(0, 0, rx, ry));
    for (int i = 0; i < 4; ++i) {
        const double size = 0.94 - 0.24 * i;
        const int tone = 2 + (i + frame) % 4;
        d.part(inside(flat(of(r, tone))),
               ellipse(0, 0, rx * size, ry * size) - ellipse(0, 0, rx * (size - 0.12), ry * (size - 0.12)));
    }
}
// Entrances to the networks, and express pads: flat rings with squares of light that rise from them.
Picture dive_ring(const Sprite& s) {
    const Ramp r = s.says("2") ? Ramp::violet : Ramp::blue;
    Drawing d = s.drawing();
    rings(d, s.frame, r, 13, 6.4);
    Picture p = grounded(d, 7, 2);
    Dice dice("squares");
    for (int i = 0; i < 7; ++i) {
        const int x = dice.pick(22) - 11, high = 3 + (dice.pick(16) + 4 * s.frame) % 16;
        const int size = high > 11 ? 1 : 2;
        if (p.at(s.x + x, s.y - 4 - high) == clear)
            p.rect(s.x + x, s.y - 4 - high, size, size, of(r, high > 9 ? 4 : 5));
    }
    return p;
}

Picture landing_zone(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    d.part(flat(steel1), ellipse(0, 0, s.width / 2.0 - 3, s.height / 2.0 - 3));
    d.part(inside(flat(night4)), ellipse(0, 0, s.width / 2.0 - 5, s.height / 2.0 - 4.4));
    d.part(inside(flat(s.frame % 2 ? gold4 : gold2)), ellipse(0, 0, s.width / 2.0 - 9, s.height / 2.0 - 7.4) -
                                                          ellipse(0, 0, s.width / 2.0 - 11, s.height / 2.0 - 9));
    d.part(inside(flat(gold4)), box(-7, -6, -4, 6) + box(4, -6, 7, 6) + box(-5, -1.5, 5, 1.5));
    Picture p = d.finish();
    for (int i = 0; i < 8; ++i) {
        const double a = i * pi / 4 + 0.39;
        p.rect(int(s.width / 2.0 + maths::cos(a) * (s.width / 2.0 - 4)) - 1,
               int(s.height / 2.0 + maths::sin(a) * (s.height / 2.0 - 4)) - 1, 2, 2,
               (i + s.frame) % 4 ? gold2 : lighter(gold4));
    }
    return p;
}

// A bulletin board: a screen on two posts, with notes on it.
Picture bulletin_board(const Sprite& s) {
    const Ramp r = town(s);
    Drawing d = s.drawing();
    for (int x : {-12, 10}) front(d, x, -10, 3, 10, steel2);
    d.bar(-17, -33, 34, 24, steel2);
    d.bar(-17, -33, 34, 1, steel5);
    d.bar(-17, -32, 34, 2, of(r, 3));
    d.bar(-17, -30, 34, 1, of(r, 2));
    d.bar(-14, -29, 28, 18, blue1);
    d.bar(-14, -29, 28, 1, night2);
    const auto note = [&](int x, int y, int w, int h, Colour paper, Colour ink) {
        d.bar(x, y, w, h, paper);
        for (int row = 2; row < h - 1; row += 2) d.bar(x + 1, y + row, w - 2 - row / 2 % 2 * 2, 1, ink);
    };
    note(-12, -27, 7, 10, gold5, gold3);
    note(-3, -26, 6, 10, steel5, steel3);
    note(5, -27, 7, 10, teal5, teal3);
    if (s.frame % 2) d.bar(8, -18, 4, 3, red4);
    return grounded(d, 8, 4);
}

// The arrow over a person or a place where the story goes on.
Picture marker(const Sprite& s) {
    const bool high = s.says("notif5");  // the arrow over a person's head; the other one is for places
    const Colour c = high ? teal4 : gold4;
    Drawing d = s.drawing();
    const double lift = (s.frame % 4 == 1 || s.frame % 4 == 2 ? -1 : 0) - (high ? 20 : 0);
    d.bend = [=](Point p) { return Point{p.x, p.y + lift}; };
    d.part(c, polygon({{-3, -17}, {3, -17}, {3, -10}, {7, -10}, {0, -3}, {-7, -10}, {-3, -10}}));
    d.bar(-2, -16, 1, 7, lighter(c));
    return d.finish();
}
Picture exclamation_mark(const Sprite& s) {
    Drawing d = s.drawing();
    const double lift = s.frame % 4 == 1 || s.frame % 4 == 2 ? -1 : 0;
    d.bend = [=](Point p) { return Point{p.x, p.y + lift}; };
    d.part(red4, polygon({{-2.6, -17}, {2.6, -17}, {1.4, -8}, {-1.4, -8}}));
    d.part(red4, ellipse(0, -4.6, 2, 2));
    return d.finish();
}
Picture exclamation_bubble(const Sprite& s) {
    Drawing d = s.drawing();
    const double size = s.frame == 0 && s.frames > 1 ? 0.8 : 1;
    d.part(
        steel5,
        smooth({{-7, -25}, {-7, -34}, {0, -37}, {7, -34}, {7, -25}, {3, -22}, {-3, -22}}).scaled(size, size, {0, -17}) +
            polygon({{-3, -23}, {3, -23}, {0, -16}}));
    d.bar(-1, -34, 2, 6, red3);
    d.bar(-1, -26, 2, 2, red3);
    return d.finish();
}

// An encounter on the map: a flame with a dark face. Touching it begins a fight.
Picture encounter(const Sprite& s) {
    constexpr Ramp r = Ramp::violet;
    const double t = 2 * pi * s.phase(), lift = 1.2 * maths::sin(t), sway = maths::cos(t);
    Drawing d = s.drawing();
    d.bend = [=](Point p) { return Point{p.x + (p.y < -17 ? sway * (-17 - p.y) / 6 : 0), p.y + lift}; };
    d.part(of(r, 2), smooth({{0, -5},
                             {-7, -8},
                             {-8.6, -14},
                             {-7.5, -19},
                             {-5.6, -17},
                             {-3.4, -22},
                             {-1.6, -21},
                             {0, -27},
                             {2, -22},
                             {4, -21},
                             {6.2, -23},
                             {8.4, -16},
                             {7, -9}}));
    d.part(inside(flat(of(r, 3))),
           smooth({{-6, -10}, {-7, -14}, {-5, -17}, {-2, -20}, {0, -23}, {1, -19}, {-3, -16}, {-5, -12}}));
    d.part(flat(night1), ellipse(0, -12.6, 5, 4.4));
    const int blink = s.frames > 4 && s.frame == 5 ? 1 : 2;
    d.bar(-4, -14, 3, blink, gold4);
    d.bar(1, -14, 3, blink, gold4);
    d.dot(-2, -13, gold5);
    d.dot(1, -13, gold5);
    d.finish();
    under(d.picture, s, 0, 11);
    return d.picture;
}

// The anticore: a shining ball with a star in it, held by a ring of dark metal.
Picture anticore(const Sprite& s) {
    const Ramp r = s.says("red") ? Ramp::red : s.says("white") ? Ramp::steel : Ramp::teal;
    const double t = 2 * pi * s.phase(), lift = s.frames > 1 ? 1 - maths::cos(t) : 0;
    Drawing d = s.drawing();
    d.bend = [=](Point p) { return Point{p.x, p.y - lift}; };
    d.part(bright(of(r, 4)), ellipse(0, -14, 7.6, 7.6));
    d.part(inside(flat(steel5)), star(0, -14, 6, 2.2, 4, 22 * s.frame));
    d.part(night4, ellipse(0, -14, 10.4, 4, -20) - ellipse(0, -14.4, 8, 2.2, -20));
    d.part(bright(of(r, 4)), ellipse(0, -14, 7.6, 7.6) - box(-12, -15, 12, 0));
    d.part(inside(flat(steel5)), star(-1, -17.4, 2.6, 1, 4, 22 * s.frame));
    for (int side : {-1, 1}) d.part(gold3, ellipse(side * 9.4, -14 - side * 3.2, 2, 2));
    d.finish();
    if (!s.says("noshadow")) under(d.picture, s, 0, 12);
    return d.picture;
}

Picture lift_cabin(const Sprite& s) {
    Drawing d = s.drawing();
    boxed(d, -20, -46, 40, 46, steel3);
    d.bar(-16, -38, 32, 37, night2);
    front(d, -15, -37, 15, 36, steel4);
    front(d, 0, -37, 15, 36, steel4);
    for (int side : {0, 1}) {
        d.bar(side ? 4 : -11, -32, 7, 12, blue2);
        d.bar(side ? 4 : -11, -32, 7, 3, blue4);
        d.bar(side ? 4 : -11, -32, 1, 12, blue5);
    }
    d.bar(-8, -43, 16, 4, night1);
    for (int i = 0; i < 3; ++i) d.bar(-6 + 5 * i, -42, 3, 2, s.frame % 3 == i ? gold4 : gold1);
    d.bar(-18, -22, 1, 4, green4);
    return grounded(d, 30, 4);
}
// What one sees between the doors of that lift as they open: its lit cabin, and its light on the floor.
Picture lift_inside(const Sprite& s) {
    Drawing d = s.drawing();
    const int gap = 14 * s.frame / (s.frames - 1);
    if (gap == 0) return d.picture;
    const auto part = [&](int x, int y, int w, int h, Colour c) {  // as far as one sees it between the doors
        if (const int from = std::max(x, -gap), to = std::min(x + w, gap); from < to) d.bar(from, y, to - from, h, c);
    };
    part(-14, -37, 28, 27, steel3);
    part(-9, -37, 18, 27, steel4);
    part(-7, -31, 14, 11, steel5);                                   // a mirror
    for (const int side : {-10, 9}) part(side, -37, 1, 27, steel2);  // where its walls meet
    part(-14, -37, 28, 2, gold5);                                    // the lamp below its ceiling
    part(-11, -35, 22, 1, gold4);
    part(-14, -19, 28, 2, blue4);  // a rail along the walls
    part(-14, -17, 28, 1, steel2);
    for (const int row : {-28, -25, -22}) part(11, row, 2, 2, row == -25 ? gold4 : night3);  // the buttons
    part(-14, -10, 28, 9, blue2);
    part(-9, -10, 18, 1, night3);
    part(-11, -6, 22, 1, blue3);
    for (const int side : {-1, 1}) {  // the edges of the doors, which slide into the walls
        d.bar(side < 0 ? -gap - 1 : gap, -37, 1, 36, night1);
        for (int x = gap + 1; x < 15; ++x) d.bar(side < 0 ? -x - 1 : x, -37, 1, 36, x == gap + 1 ? steel5 : steel4);
        if (const int window = std::min(7, 11 - gap); window > 0) {
            d.bar(side < 0 ? -11 - gap + 7 - window : 4 + gap, -32, window, 12, blue2);
            d.bar(side < 0 ? -11 - gap + 7 - window : 4 + gap, -32, window, 3, blue4);
        }
    }
    for (int row = 0; row < 9; ++row) d.bar(-gap - row, row, 2 * gap + 2 * row, 1, thin(gold5, 0.42 - 0.045 * row));
    return d.picture;
}
// Over an express pad that somebody uses: rings of light that rise and thin out. The first half of the frames has what is
// behind whoever stands there, the second half what is before.
Picture rising_light(const Sprite& s) {
    Picture p(s.width, s.height);
    const int turn = s.frames / 2, foot = s.y;
    const bool before = s.frame >= turn;
    const double middle = s.width / 2.0, rx = middle - 1, ry = 5;
    const auto bend = [&](int x) {
        const double aside = (x + 0.5 - middle) / rx;
        return std::fabs(aside) < 1 ? ry * std::sqrt(1 - aside * aside) : -1;
    };
    if (!before)
        for (int x = 0; x < s.width; ++x)
            for (int y = 0; bend(x) >= 0 && y < foot + bend(x); ++y)
                p.dot(x, y, thin(blue4, (0.62 - 0.06 * bend(x)) * y / foot));
    for (int ring = 0; ring < 4; ++ring) {
        const double up = (ring + double(s.frame % turn) / turn) / 4, high = foot - up * (foot - 4);
        for (int x = 0; x < s.width; ++x)
            if (bend(x) >= 0) {
                const int y = int(high + (before ? bend(x) : -bend(x)));
                p.dot(x, y, thin(before ? steel5 : blue5, 1.2 * (1 - up)));
                p.dot(x, y + 1, thin(blue4, 0.9 * (1 - up)));
            }
    }
    return p;
}

const Family things({
    {"spr_kyrogate_*", save_station},
    {"spr_Jetpad*", jet_pad},
    {"spr_exwarp_*", dive_ring},
    {"spr_exwarp_light", rising_light},
    {"spr_landing_zone*", landing_zone},
    {"prop_posts_*", bulletin_board},
    {"spr_notif2_strip4", exclamation_mark},
    {"spr_notif*", marker},
    {"spr_exclamation", exclamation_bubble},
    {"wisp_loop*", encounter},
    {"spr_anticore*", anticore},
    {"spr_vss_elevator", lift_cabin},
    {"spr_vss_elevator_inside", lift_inside},
});
}
