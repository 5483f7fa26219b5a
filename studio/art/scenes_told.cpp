// What people speak of in long talks, and what one sees of it meanwhile. What `tells` (src/scenes/overlays.h) shows is
// light: the darker a colour, the less is seen of it.
#include <algorithm>
#include <tuple>

#include "panels.h"
#include "people.h"
#include "runtime/maths.h"
#include "stages.h"
#include "strikes.h"

namespace {
// ---- The observatory ----
Picture little_core(const Sprite& s) {
    Drawing d = s.drawing();
    const double y = -11 + s.wave();
    d.part(teal4, ellipse(0, y, 5, 5));
    d.part(gold3, limb({{-8, y + 3, 1}, {-1, y + 2, 1.2}, {8, y - 3, 1}}));
    d.bar(-2, y - 3, 2, 2, steel5);
    return d.finish();
}

// ---- The commander's office ----
Picture ticking_bag(const Sprite& s) {  // a core glows in it, with every tick
    Drawing d = s.drawing();
    if (s.frame) glow(d, {0, -7}, red5, 36, 30, 0.6);
    seat(d.picture, "prop_backpack", s.x, s.y);
    const Colour shine = s.frame ? gold5 : red4;
    d.part(inside(flat(s.frame ? red5 : red3)), ellipse(-1, -12, 6, 3.4));
    d.part(inside(flat(shine)), ellipse(-1, -12, 4, 2));
    return d.picture;
}

// The six towns, in a ring on the rug. With each frame it gets dark in one more.
Picture six_towns(const Sprite& s) {
    constexpr Point towns[] = {{-43, 12}, {-19, -15}, {19, -15}, {45, 10}, {25, 14}, {-23, 19}};
    Drawing d = s.drawing();
    int dark = s.frame;
    for (const auto [x, y] : towns) {
        const bool lit = --dark < 0;
        if (lit) d.part(edgeless(thin(teal4, 0.3)), ellipse(x, y, 11, 4));
        d.rows(x - 8, y - 11,
               "     r\n    rrr\n   rrrrr   r\n  rrrrrrr rrr\n rrrrrrrrrrrrr\n  hhhhhhhrrrrrr\n  hwwhwwh hhhhh\n  "
               "hwwhwwh hwwhh\n"
               "  hhhhhhh hwwhh\n  hhhhhhh hhhhh",
               {{'r', lit ? teal3 : blue1}, {'h', lit ? teal1 : night3}, {'w', lit ? gold4 : night1}});
    }
    return d.picture;
}
// Dizo's plans, and with each frame there is another sheet.
Picture another_sheet(const Sprite& s) {
    constexpr Point sheets[] = {{-18, 8}, {-17, -13}, {-42, 13}, {-1, -5}, {18, -13}, {17, 8}, {-25, 22}, {42, 11}};
    constexpr const char* plans[] = {"  s\n s s\n s s\nss ss\n s s\n  s", "s s s\n sss\nss ss\n sss\ns s s",
                                     "  s\nsssss\ns s s\nsssss\n s s\nss ss", " sss\ns   s\ns   s\n sss\n  s\n sss"};
    Drawing d = s.drawing();
    for (int i = 0; i <= s.frame; ++i) {
        const auto [x, y] = sheets[i];
        const int tilt = i % 2 ? 1 : -1;
        const auto sheet = [&, x = x, y = y](int wide, int high) {
            return polygon({{x - wide - tilt, y - high + tilt},
                            {x + wide - tilt, y - high - tilt},
                            {x + wide + tilt, y + high - tilt},
                            {x - wide + tilt, y + high + tilt}});
        };
        d.part(edgeless(teal3), sheet(7, 6));
        d.part(edgeless(teal1), sheet(6, 5));
        d.rows(x - 2, y - 3, plans[i % 4], {{'s', steel5}});
    }
    return d.picture;
}

// ---- The first evening in her new room ----
// What she sees from the window: the cafe at home. With each frame the chairs of one more table are put up.
Picture cafe_at_home(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(edgeless(thin(teal4, 0.3)), ellipse(0, 2, 28, 7));
    d.part(edgeless(teal1), box(-18, -26, 18, 0));
    d.part(edgeless(teal3), polygon({{-21, -26}, {-15, -36}, {15, -36}, {21, -26}}));
    for (int x = -20; x < 20; x += 8) d.bar(x, -20, 4, 4, teal5), d.bar(x + 4, -20, 4, 3, teal3);
    d.bar(-14, -14, 11, 8, gold4);
    d.bar(4, -14, 8, 14, teal3);
    d.part(edgeless(gold4), ellipse(0, -29, 2.4, 2.4));
    for (const int i : {0, 1}) {
        const int x = i ? 15 : -17;
        d.bar(x - 5, 2, 11, 1, steel5);
        d.bar(x, 3, 1, 5, steel4);
        const bool up = s.frame > i;
        for (const int side : {-1, 1})
            if (up)
                d.rows(x + (side < 0 ? -4 : 2), -4, side < 0 ? "s s\ns s\nsss\ns" : "s s\ns s\nsss\n  s",
                       {{'s', teal5}});
            else
                d.rows(x + (side < 0 ? -9 : 7), 2, side < 0 ? "s\ns\nsss\ns s\ns s" : "  s\n  s\nsss\ns s\ns s",
                       {{'s', teal5}});
    }
    return d.picture;
}

// ---- The questioning ----
// A light for each name that the prisoner says. In the last frame he goes on all night.
Picture said_names(const Sprite& s) {
    constexpr Point names[] = {{-62, -6}, {62, -6}, {-80, 28}, {80, 28}};
    Drawing d = s.drawing();
    const auto light = [&](Point at) {
        d.part(edgeless(thin(gold3, 0.3)), ellipse(at.x, at.y, 8, 3));
        d.part(edgeless(thin(gold4, 0.4)), ellipse(at.x, at.y, 4, 1.6));
        d.part(edgeless(gold4), ellipse(at.x, at.y - 5, 1.6, 2.6));
        d.bar(at.x, at.y - 5, 1, 3, steel5);
    };
    const int said = s.frame < 2 ? s.frame + 1 : 4;
    if (s.frame == s.frames - 1)
        for (int row = 0; row < 6; ++row)
            for (int i = 0; i < 3; ++i)
                for (const int side : {-1, 1}) {
                    const Point at{side * (50.0 + 19 * i + row * 7 % 11),
                                   -34.0 + 15 * row + (i * 5 + row * 3 + side) % 6};
                    if (std::ranges::none_of(names,
                                             [&](Point name) { return std::hypot(name.x - at.x, name.y - at.y) < 11; }))
                        light(at);
                }
    for (int i = 0; i < said; ++i) light(names[i]);
    return d.picture;
}

// ---- The night in the cave ----
// What the fire throws on the rock: the shadows of the three who are there, at first without Dereze, who lies; then
// what he tells of: a town, a boy alone, a girl who comes running, who carries two children away and teaches the boy.
Picture fire_on_the_rock(const Sprite& s) {
    enum { friends, two_friends, town, left_alone, somebody_comes, carried, taught };
    constexpr int rock = 31;  // how high it is
    constexpr Colour dark = thin(night1, 0.85);
    Picture p(s.width, s.height);
    for (int y = s.y - rock; y < s.y; ++y)
        for (int x = 0; x < s.width; ++x)
            p.dot(x, y, thin(gold4, 0.1 * int(5 * (1 - std::hypot((x - s.x) / 68.0, (y - s.y) / 50.0)))));
    const auto throws = [&](const char* who, int x) {
        const Picture body = figure(person(who), {.facing = Facing::up});
        for (int i = 0; i < body.width; ++i)
            for (int j = 0; j < body.height; ++j)
                if (body.at(i, j)) p.dot(s.x + x + i - 20, s.y + j - 35, dark);
    };
    Drawing d = s.drawing();
    const auto shadow = [&](const Shape& shape) { d.part(edgeless(dark), shape); };
    const auto child = [&](double x, double tilt, double size = 1) {
        shadow((ellipse(0, -16, 3.6, 3.6) + star(0, -17.5, 6, 3.4, 7, 12) + limb({{0, -12, 1.6}, {0, -6, 2.6}}) +
                limb({{-1, -6, 1}, {-1.5, 0, 1}}) + limb({{1, -6, 1}, {1.5, 0, 1}}) +
                limb({{0, -11, 1}, {4, -8, 0.8}}) + limb({{0, -11, 1}, {-4, -8, 0.8}}))
                   .scaled(size, size)
                   .turned(tilt, {0, -9})
                   .moved(x, tilt ? -5 : 0));
    };
    const auto girl = [&](double x, bool runs) {
        shadow((ellipse(0, -24, 3.4, 3.8) + limb({{-1, -26, 2.4}, {-7, -25, 1.6}, {-13, -22, 0.6}}) +
                limb({{-1, -23, 1.6}, {-6, -21, 1.2}, {-10, -18, 0.5}}) +
                polygon({{-2, -21}, {2, -21}, {5, -9}, {-6, -9}}) +
                (runs ? limb({{1, -9, 1.4}, {6, -5, 1.2}, {5, 0, 1.1}}) +
                            limb({{-2, -9, 1.4}, {-6, -4, 1.2}, {-12, -4, 1}})
                      : limb({{1, -9, 1.4}, {3, 0, 1.1}}) + limb({{-2, -9, 1.4}, {-4, 0, 1.1}})))
                   .moved(x, 0));
    };
    switch (s.frame) {
        case friends: throws("dereze", 27); [[fallthrough]];
        case two_friends:
            throws("viriv", -48);
            throws("zorar", -25);
            break;
        case town:
            for (const auto& [x, wide, high] :
                 {std::tuple(-62, 14, 11), {-47, 16, 17}, {-30, 13, 9}, {18, 13, 12}, {32, 17, 18}, {50, 14, 10}}) {
                shadow(box(x, -high, x + wide, 0) +
                       polygon({{x - 1.0, -1.0 * high}, {x + wide / 2.0, -high - 7.0}, {x + wide + 1.0, -1.0 * high}}));
                for (const int at : {x + 3, x + wide - 6}) d.bar(at, 4 - high, 3, 3, gold4);
            }
            break;
        case left_alone: child(40, 0); break;
        case somebody_comes:
            girl(-34, true);
            shadow(limb({{-33, -19, 1.2}, {-26, -21, 1.1}, {-22, -26, 1}}) + limb({{-35, -19, 1.2}, {-41, -16, 1}}));
            child(34, 0);
            child(45, 0, 0.7);
            break;
        case carried:
            girl(38, true);
            child(47, 75);
            child(30, -70, 0.8);
            break;
        case taught:
            girl(-36, false);
            child(34, 0);
            shadow(limb({{-35, -19, 1.2}, {-28, -17, 1}, {-17, -25, 0.7}}) +
                   limb({{32, -11, 1}, {28, -12, 0.8}, {20, -20, 0.7}}));
    }
    p.paste(d.picture, 0, 0);
    return p;
}

// Viriv's last slice of cake, on which she has fallen, but only on the one half; then it is cut in three.
Picture last_slice(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(edgeless(steel4), ellipse(0, -2, 9, 3));
    if (s.frame == 0) {
        d.part(gold4, polygon({{-7, -2}, {-6, -4}, {0, -4}, {1, -9}, {7, -8}, {7, -2}}));
        d.part(steel5, polygon({{-7, -4}, {0, -5}, {1, -10}, {7, -9}, {7, -7}, {1, -7}, {0, -3}, {-7, -3}}));
        d.bar(3, -12, 3, 3, red4);
    } else {
        for (const int x : {-8, -3, 2}) {
            const int high = x == 2 ? 7 : 3, wide = x == 2 ? 6 : 4;
            d.bar(x, -1 - high, wide, high, gold4);
            d.bar(x, -2 - high, wide, 2, steel5);
        }
        d.bar(4, -11, 3, 3, red4);
    }
    return d.finish();
}

// ---- The truth about cores ----
// What has become of a child that nobody called: its face fades; it comes back with wings and claws; somebody shoots.
Picture told_by_core(const Sprite& s) {
    enum { a_child, forgotten, with_claws, shot };
    Person lost;
    lost.taller = -1;
    lost.hair = Hair::spikes;
    lost.hair_colour = lost.legs = lost.shoes = steel5;
    Picture child = figure(lost, {.eyes_closed = s.frame == forgotten}, s.width, s.height, s.x, s.y - 3);
    for (Colour& c : child.pixels) {
        const bool face = ramp(c) == Ramp::skin;
        if (c)
            c = s.frame == a_child     ? (c == night1 ? gold3
                                          : face      ? gold5
                                                      : of(Ramp::steel, tone(c) + 2))
                : s.frame == forgotten ? (face ? violet2 : of(Ramp::violet, tone(c) + 1))
                                       : of(Ramp::violet, face ? 1 : tone(c));
    }
    Drawing d = s.drawing();
    if (s.frame >= with_claws) {
        d.pair(violet2,
               polygon({{8, -22}, {20, -46}, {34, -40}, {30, -30}, {33, -20}, {24, -22}, {22, -12}, {14, -16}}));
        d.pair(violet4, limb({{9, -22, 1.4}, {21, -44, 1}, {33, -39, 0.6}}));
        d.pair(violet5, limb({{5, -28, 1.8}, {9, -35, 1.2}, {7, -41, 0.5}}));  // horns
        for (const int x : {11, 14, 17}) d.pair(steel5, limb({{x * 0.9, -12, 1.1}, {x * 1.0, -5, 0.4}}));
    }
    put(d, child);
    if (s.frame >= with_claws) d.pair(flat(red4), box(2, -20, 5, -18));
    outline(d.picture, s.frame == a_child ? gold4 : violet4);
    outline(d.picture, veil(s.frame == a_child ? gold5 : violet5));
    // It has no feet: it rises from the light of the core.
    for (int up = 0; up < 9; ++up)
        for (int x = 0; x < s.width; ++x)
            if (const Colour c = d.picture.at(x, s.y - up)) d.picture.dot(x, s.y - up, thin(c, up / 9.0));
    if (s.frame == shot) {
        flash(d, {3, -18}, 20, Ramp::gold, 15);
        embers(d, {3, -18}, 30, Ramp::gold, 0.5, 14);
    }
    return d.picture;
}

// ---- The General's account ----
Picture watch(const Sprite& s) {  // on its chain; ten minutes are once round, and each frame is one
    constexpr int shut = 5;
    Drawing d = s.drawing();
    d.part(gold3, limb({{0, -13, 0.8}, {0, -8, 0.8}}));
    d.part(gold4, ellipse(0, 0, 7, 7));
    if (s.frame == shut) {  // its lid has two leaves, like a gate
        d.bar(0, -6, 1, 13, night1);
        d.bar(-2, 0, 5, 2, gold2);
        return d.finish();
    }
    d.part(flat(s.frame > shut ? red5 : steel5), ellipse(0, 0, 5, 5));
    for (const Point quarter : {Point{0, -5}, {4, 0}, {0, 4}, {-5, 0}}) d.dot(quarter.x, quarter.y, night4);
    const double now = s.frame * pi / 5;
    d.line({0, 0}, {4 * maths::sin(now), -4 * maths::cos(now)}, night1);
    return d.finish();
}

// ---- The General's list ----
// One of the lost soldiers, who want to hear the list again, with a cap in the hands.
Picture lost_soldier(const Sprite& s) {
    constexpr Hair hair[] = {Hair::cropped, Hair::bun, Hair::swept, Hair::bald, Hair::bob, Hair::parted};
    Person who = person("soldier");
    who.worn = 0;
    who.hair = hair[s.frame];
    who.taller = s.frame % 3 - 1;
    who.hair_colour = night3;
    Drawing cap = s.drawing();
    cap.part(violet3, smooth({{2, -7}, {3, -10}, {6, -10}, {7, -7}}));
    cap.bar(3, -7, 6, 1, violet5);
    Picture p = figure(who, {.facing = Facing::right, .pose = Pose::hold}, s.width, s.height, s.x, s.y);
    for (Colour& c : p.pixels)
        if (c) c = alight(of(Ramp::violet, c == night1 ? 1 : ramp(c) == Ramp::skin ? 5 : tone(c)));
    p.paste(cap.finish(violet1), 0, 0);
    return p;
}

// ---- After the first vision ----
// The lamp robot of Viriv's street, who heard music. Now there is a normal lamp.
Picture lamp_robot(const Sprite& s) {
    Drawing d = s.drawing();
    const bool sings = s.frame == 0;
    d.part(gold2, limb({{0, -2, 1.6}, {sings ? -2.0 : 0.0, -15, 1.4}, {0, -29, 1.4}}));
    d.part(gold1, polygon({{-6, 0}, {-4, -4}, {4, -4}, {6, 0}}));
    if (sings) d.pair(gold2, limb({{1, -22, 1.2}, {8, -24, 1.1}, {12, -31, 1.2}}));
    d.part(bright(gold3), ellipse(0, -36, 8, 8));
    d.part(gold2, polygon({{-6, -43}, {0, -47}, {6, -43}}));
    if (!sings) return d.finish();
    d.rows(-5, -39, " n     n\nn n   n n\n\n\n   nnn\n   nrn\n    n", {{'n', night1}, {'r', red4}});
    d.rows(11, -47, "  nn\n  n n\n  n\nnnn\nnnn", {{'n', violet3}});
    d.rows(-18, -43, " nnnn\n n  n\n n  n\nnn nn", {{'n', violet3}});
    return d.finish();
}

// ---- The first red core ----
// Chronos as red light beside its core. With each frame it gets smaller, until it fits into two hands.
Picture big_one(const Sprite& s) {
    constexpr int beside = 46, core = 8, middle = 42;  // the core hovers `core` px above the origin
    const Picture body = sprite_art("spr_murk_chronos_idle", 2 * middle, s.height, middle, s.y);
    const double size = 1 - double(s.frame) / (s.frames - 1);
    return painted(s, [&](int x, int y) {
        if (size == 0) return clear;
        const Colour c =
            body.at(int((x + 0.5 - s.x) / size - beside + middle), int(s.y - core + (y + 0.5 - s.y + core) / size));
        return c == clear ? clear : c == night1 ? thin(red5, 0.7) : thin(of(Ramp::red, tone(c) + 1), 0.5);
    });
}

// ---- The General's visit ----
// Light from the lift falls through the crack of its doors, farther with each frame, as it comes nearer.
Picture lift_comes(const Sprite& s) {
    const double far = double(s.frame) / (s.frames - 1) * s.height;
    return painted(s, [&](int x, int y) {
        const double out = std::fabs(x + 0.5 - s.x) / (2 + 0.07 * y);
        return y > far || out > 1 ? clear : thin(steel5, (0.5 - 0.3 * out) * (1 - 0.5 * y / s.height));
    });
}
// The barrier as he wishes it: it closes round everybody, behind their backs. Last one sees what it is fed with.
Picture barrier_closes(const Sprite& s) {
    constexpr int closed = 8, high = 15;
    constexpr double rx = 117, ry = 70;
    const auto back = [](int x) { return std::sqrt(1 - x * x / (rx * rx)); };
    Picture p(s.width, s.height);
    for (int x = -int(rx); x <= int(rx); ++x) {
        if (maths::atan2(back(x), std::fabs(x) / rx) * closed > s.frame * pi / 2) continue;
        for (int up = 0; up < high; ++up)
            p.dot(s.x + x, s.y - int(ry * back(x)) - up, thin(violet3, 0.6 * (1 - double(up) / high)));
    }
    if (s.frame <= closed) return p;
    for (const int x : {-109, -95, -79, -62, -15, 26, 75, 90, 104})  // cores, beside those who stand there
        p.rows(s.x + x - 4, s.y - int(ry * back(x)) - 10, "  rrr\n rwrrr\n rrrrrg\n rrggg\nggrrr\n  rrr",
               {{'r', red3}, {'w', red5}, {'g', gold4}});
    return p;
}
Picture core_under_coat(const Sprite& s) {  // it beats, slowly
    Drawing d = s.drawing();
    const double beat = 0.5 + 0.5 * s.wave();
    glow(d, {0, -11}, red4, 18 + 10 * beat, 16 + 9 * beat, 0.5 + 0.4 * beat);
    d.bar(-1, -12, 2, 3, alight(beat > 0.5 ? gold5 : red5));
    return d.picture;
}

// ---- The forsaken trail ----
Picture pen_of_the_lost(const Sprite& s) {
    Drawing d = s.drawing();
    glow(d, {0, -9}, teal5, 26, 26, 0.5);
    d.part(edgeless(alight(steel5)), smooth({{-2, -5}, {-1, -13}, {5, -19}, {4, -11}, {1, -5}}));
    d.line({-2, -1}, {4, -17}, alight(teal4));
    d.bar(-3, -2, 2, 2, alight(gold5));
    return d.picture;
}
// The street where Dereze lived, as he sees it on the rock: the washing between two lamps, without the left socks. Then
// the doors are shut, there is a light in the sky, and only he is left.
Picture lost_street(const Sprite& s) {
    enum { in_the_evening, called, shut, he_stays_out, a_light, only_he };
    constexpr int wide = 13, third = 2, left_lamp = -24, right_lamp = 21;  // the left one hangs on the rock itself
    const bool stands = s.frame != only_he;
    Drawing d = s.drawing();
    const auto house = [&](int x, int high, Colour roof) {
        d.part(edgeless(night3), box(x, -high, x + wide, 0));
        d.part(edgeless(roof),
               polygon({{x - 1.5, 1.0 - high}, {x + wide / 2.0, -high - 6.0}, {x + wide + 1.5, 1.0 - high}}));
    };
    for (int i = 0; const int x : {-75, -60, -45, 25, 40, 55, 70}) {
        const int high = 10 + lot(i, 5, 2);
        const bool open = s.frame == in_the_evening || (s.frame == called && i >= third);
        if (!stands) break;
        house(x, high, violet2);
        d.bar(x + 2, 2 - high, 3, 3, alight(s.frame < a_light ? gold4 : gold2));
        d.bar(x + 8, -6, 3, 6, open ? alight(gold4) : earth2);
        if (open) d.bar(x + 7, 0, 5, 2, thin(gold4, 0.5));
        ++i;
    }
    if (stands) {
        d.bar(right_lamp, -17, 1, 17, night1);
        d.bar(right_lamp - 1, -19, 3, 3, alight(gold4));
        for (int x = left_lamp + 4; x < right_lamp; ++x) d.dot(x, -15 - (x + 1) * (x + 1) / 150.0, steel5);
        if (s.frame < shut)
            d.rows(left_lamp + 6, -14,
                   "rrrrr  w bbbb  w  ggg w yyyyy\n rrr   w b bb  w  ggg w  yyy\n rrr  ww b  b ww ggggg w  yyy\n rrr   "
                   "  b  b    ggggg ww yyy",
                   {{'r', red4}, {'b', blue4}, {'w', steel5}, {'g', green4}, {'y', gold3}});
    }
    if (s.frame >= he_stays_out)  // a boy, nine years old
        d.rows(5, -15,
               " w w w w\nwwwwwwwww\nwwwwwwwww\n wwsssww\n  sssss\n   sss\n  ppppp\n ppppppp\n pgpppgp\n s ppp s\n"
               "   ppp\n   n n\n   n n\n   n n",
               {{'w', alight(steel5)}, {'s', earth2}, {'p', violet3}, {'g', gold4}, {'n', steel3}});
    if (s.frame == a_light) {
        glow(d, {48, -27}, teal5, 50, 28, 0.7);
        d.part(edgeless(alight(steel5)), star(48, -27, 8, 1.6, 4));
    }
    return d.picture;
}
// The table that Necromia has laid for forty houses. Once somebody has said her name, the soup is warm.
Picture forty_plates(const Sprite& s) {
    Drawing d = s.drawing();
    const Colour soup = s.frame ? gold4 : green3;
    for (int i = 0; i < 40; ++i) {  // two rows on each side of her
        const double a = (i / 4 + 0.5) * 0.12, away = i % 2 ? 1.12 : 0.92;
        const double x = (i % 4 < 2 ? -88 : 88) * away * maths::cos(a), y = -70 * away * maths::sin(a);
        d.part(edgeless(steel2), ellipse(x, y, 4.5, 3));
        d.part(edgeless(soup), ellipse(x, y, 2.6, 1.5));
        if (s.frame)
            d.part(edgeless(thin(steel5, 0.5)), limb({{x - 1, y - 3, 0.5}, {x + 1, y - 5, 0.5}, {x, y - 8, 0.4}}));
    }
    return d.picture;
}
// The door that Viriv has painted, without any hands. With each frame it opens further: there is soup.
Picture third_door(const Sprite& s) {
    constexpr int left = -15, high = 40, wide = 30;
    constexpr std::tuple<int, int, const char*> letters[] = {{-13, -34, "yy\ny y\ny y\nyy"},
                                                             {-9, -35, "yyy\ny\nyy\ny\nyyy"},
                                                             {-5, -34, "yy\ny y\nyy\ny y"},
                                                             {-1, -36, "yyy\ny\nyy\ny\nyyy"},
                                                             {3, -37, "yyyyy\n   yy\n  yy\n yy\nyy\nyyyyyy"},
                                                             {10, -34, "yyy\nyy\ny\nyyy"}};
    Drawing d = s.drawing();
    Drawing floor = layer(d);
    if (s.frame) floor.part(edgeless(thin(gold5, 0.4)), polygon({{-15, 0}, {15, 0}, {23, 9}, {-23, 9}}));
    d.part(earth2, box(left - 3, -high - 3, 18, 0));
    d.bar(left, -high, wide, high, alight(gold4));
    d.bar(left, -9, wide, 9, alight(earth4));
    d.rows(-6, -36, "      n\n      n\n     rrr\n    rrrrr\n     www",
           {{'n', earth2}, {'r', alight(red4)}, {'w', alight(gold5)}});
    d.rows(-6, -21,
           "     w\n    w\n     w\n    w\n\n  sssssss\n   sssss\neeeeeeeeeeeee\neeeeeeeeeeeee\n e         e\n e        "
           " e\n e         e\n e         e\n e         e",
           {{'w', alight(steel5)}, {'s', alight(blue3)}, {'e', alight(earth2)}});
    const int leaf = wide - 8 * s.frame;
    d.bar(left, -high, leaf, high, blue3);
    d.bar(left, -high, 1, high, blue5);
    d.bar(left + leaf - 1, -high, 1, high, blue1);
    if (s.frame == 0) {
        for (const auto& [x, y, rows] : letters) d.rows(x, y, rows, {{'y', gold5}});
        d.bar(left, -19, wide, 3, red4);
        d.bar(-1, -19, 3, 19, red4);
        d.rows(-7, -24,
               " rrr     rrr\nr  rr   rr  r\nr    r r    r\n rrrr w rrrr\n   rr   rr\n  rr     rr\n rr       rr",
               {{'r', red5}, {'w', red3}});
    }
    floor.picture.paste(d.finish(), 0, 0);
    return floor.picture;
}

// ---- The General in the dark station ----
// What is always hungry. With each frame it has come nearer over the floor, round the ring in which candles burn, and
// more of its eyes are open.
Picture hunger(const Sprite& s) {
    constexpr double ring_x = -1, ring_y = 68, rx = 92, ry = 51, lit = 1.16;
    constexpr Joint eyes[] = {{-32, 1, 2},  {35, -1, 2},  {-62, 4, 1},   {69, 9, 2},   {-89, 15, 2}, {97, 4, 1},
                              {112, 33, 2}, {-118, 6, 1}, {-113, 42, 2}, {130, 20, 1}, {132, 52, 2}};
    const auto away = [](double x, double y) { return std::hypot(x / 1.75, y < 0 ? 3.2 * y : y); };
    const double far = 4 * s.frame;
    Picture p = painted(s, [&](int i, int j) {
        const double x = i + 0.5 - s.x, y = j + 0.5 - s.y, a = maths::atan2(y, x / 1.75);
        const double reach =
            far * (1 + 0.1 * maths::sin(7 * a + 0.2 * s.frame) + 0.06 * maths::sin(13 * a - 0.3 * s.frame));
        const double to_light =
            60 * (std::hypot((x - ring_x) / rx, (y - ring_y) / ry) - lit - 0.03 * maths::sin(0.16 * x + s.frame));
        const double in = std::min(reach - away(x, y), to_light);
        return in < 0 ? clear : in < 1.2 ? thin(violet4, 0.8) : in < 3 ? thin(violet2, 0.8) : thin(night1, 0.8);
    });
    for (const Joint& eye : eyes) {
        const int half = std::min(int((far - away(eye.x, eye.y)) / 8), int(eye.radius));
        for (int row = -half; row <= half && half > 0; ++row) {
            const int wide = 2 * half + 2 - 2 * std::abs(row);
            p.rect(s.x + int(eye.x) - wide, s.y + int(eye.y) + row, 2 * wide + 1, 1, alight(violet5));
        }
        if (half > 0) p.rect(s.x + int(eye.x), s.y + int(eye.y) - half / 2, 1, 1 + 2 * (half / 2), night1);
    }
    return p;
}

// ---- The goodbye on the falling station ----
// Dereze's napkin: who gets his torch, his pillow, the big spoon... With each frame there is one thing more. The last
// place has a gap, and then one sees what he has crossed out there.
Picture napkin(const Sprite& s) {
    constexpr const char* things[] = {
        "      r\n      rr\n     rrr\n    rryrr\n    ryyyr\n    ryyyr\n     yyy\n     eee\n     eee\n      e\n      e\n"
        "      e\n      e",
        "pp         pp\nppppppppppppp\n ppppppppppp\n pppwwwwwppp\n pppwpwpwppp\n pppwwwwwppp\n pppwpwpwppp\n "
        "pppwwwwwppp\n ppppppppppp\nppppppppppppp\npp         pp",
        "     sss\n    sssss\n    sssss\n    sssss\n    sssss\n     sss\n      s\n      s\n      s\n      s\n      s\n"
        "     sss\n     sss",
        "     sss\n  s  sss  s\n sssssssssss\n  sssssssss\n  sss   sss\nssss     ssss\nssss     ssss\nssss     ssss\n"
        "  sss   sss\n  sssssssss\n sssssssssss\n  s  sss  s\n     sss",
        "sss s ss s ss\n s ss s sss s\n\n          gg\n         ggg\n        ggg\n       ggg\n gg   ggg\n ggg ggg\n  "
        "ggggg\n   ggg\n    g",
        "         rr\n         rrr\n     wwwwwwww\n  "
        "wwwwwwwwwww\nwwwwwwwwwwwww\nyyyyyyyyyyyyy\nyyyyyyyyyyyyy\nwwwwwwwwwwwww"
        "\nyyyyyyyyyyyyy\nyyyyyyyyyyyyy",
        "    www\n   wwww\n  eeeeee\n  eeeeee\n  eeeeee\n  eeeeee\n  eeeeee\n  eeeeeeee\n  eeeeeeeeeee\n  "
        "eeeeeeeeeeee\n"
        "  eeeeeeeeeeee\n  eeee  eeeeee",
        "    bbbbbb\n    yyyyyy\n    bbbbbb\n    yyyyyy\n    bbbbbb\n    bbbbbb\n    bbbbbbb\n    bbbbbbbbb\n    "
        "bbbbbbbyyy\n     bbbbbbyyy\n      bbbbbyy",
        "ss ss ss ss s\ns\n            s\ns           s\ns\n            s\ns           s\ns\n            s\ns          "
        " s\n"
        "s\n            s\ns ss ss ss ss",
        "n           n\n nrrr   rrrn\n rnrrr rrrnr\nrrrnrrrrrnrrr\nrrrrnrrrnrrrr\n rrrrnrnrrrr\n  rrrrnrrrr\n   "
        "rrnrnrr\n   rnrrrnr\n   nrrrrrn\n  n  rrr  n\n n    r    n\nn           n"};
    constexpr int left = -27, top = -55, apart = 17;
    Drawing d = s.drawing();
    d.part(flat(steel5), polygon({{left - 1, top}, {27, top - 1}, {28, -1}, {left, 0}}));
    for (int i = 0; i < 52; i += 4) {
        d.bar(left + 1 + i, top + 1, 2, 1, red4);
        d.bar(left + 1 + i, -2, 2, 1, red4);
    }
    for (int i = 0; i < s.frame; ++i) {
        const int cell = std::min(i, 8);
        if (i == 8 && s.frame > 9) continue;
        d.rows(left + 4 + cell % 3 * apart, top + 4 + cell / 3 * apart, things[i],
               {{'r', red4},
                {'y', gold4},
                {'e', earth3},
                {'p', violet4},
                {'w', gold5},
                {'s', steel2},
                {'g', green3},
                {'n', night1},
                {'b', blue4}});
    }
    return d.finish();
}

// ---- The remembered house ----
Picture lit_window(const Sprite& s) {  // and somebody behind the curtain
    Drawing d = s.drawing();
    glow(d, {2, -26}, gold5, 46, 40, 0.5);
    d.bar(-4, -31, 11, 9, alight(gold5));
    for (const int curtain : {-4, 4}) d.bar(curtain, -31, 3, 9, alight(green4));
    d.rows(0, -28, " nn\nnnn\n nn\nnnn\nnnn\nnnn", {{'n', violet2}});
    return d.picture;
}

// ---- The shut vault ----
Picture note_under_door(const Sprite& s) {  // it comes out further with each frame
    Drawing d = s.drawing();
    const int out = 1 + 2 * s.frame;
    d.bar(-6, 0, 12, out, steel5);
    for (int y = 2; y < out - 1; y += 2) d.bar(-4, y, y % 4 ? 8 : 6, 1, steel2);
    return d.finish();
}

const Family told({
    {"spr_little_core", little_core},
    {"spr_ticking_bag", ticking_bag},
    {"spr_six_towns", six_towns},
    {"spr_another_sheet", another_sheet},
    {"spr_cafe_at_home", cafe_at_home},
    {"spr_said_names", said_names},
    {"prop_floor_shadows_three", fire_on_the_rock},
    {"spr_last_slice", last_slice},
    {"spr_told_by_core", told_by_core},
    {"spr_watch", watch},
    {"spr_lost_soldier", lost_soldier},
    {"spr_lamp_robot", lamp_robot},
    {"spr_big_one", big_one},
    {"spr_lift_comes", lift_comes},
    {"spr_barrier_closes", barrier_closes},
    {"spr_core_under_coat", core_under_coat},
    {"spr_pen_of_the_lost", pen_of_the_lost},
    {"spr_lost_street", lost_street},
    {"spr_forty_plates", forty_plates},
    {"spr_third_door", third_door},
    {"spr_hunger", hunger},
    {"spr_napkin", napkin},
    {"spr_lit_window", lit_window},
    {"spr_note_under_door", note_under_door},
});
}
