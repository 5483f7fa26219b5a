// Large drawings: wasteland, sewer, the bandits' ships, laboratory, and the corporation's offices.
#include <algorithm>

#include "places_kit.h"
#include "stages.h"

namespace {
// Glass panes in a frame, over a tank in the floor. `inner`: the size of the glass; with 1 it fills the picture.
void pane_over(Picture& p, double inner) {
    constexpr int pane = 40;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const double out = std::hypot((x + 0.5) * 2 / p.width - 1, (y + 0.5) * 2 / p.height - 1);
            if (out > inner) continue;
            const int i = std::abs(x - p.width / 2), slant = (x + y + 400) % 96;
            if (i % pane < 2 || std::abs(y - p.height / 2) < 1)
                p.dot(x, y, steel2);
            else if (slant < 12 || (slant > 15 && slant < 19))
                p.dot(x, y, lighter(p.at(x, y)));
        }
}

// A creature that sleeps in a tank below the headquarters. In the last frame its eye is open.
Picture sleeper(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const double rx = s.width / 2.0 - 1, ry = s.height / 2.0 - 1, swell = 1 + 0.02 * s.wave();
    const auto disc = [&](double size, Colour c) { d.part(edgeless(c), ellipse(0, 0, rx * size, ry * size)); };
    disc(1, night1);
    disc(0.985, steel4);
    disc(0.94, steel1);
    disc(0.89, night1);
    disc(0.875, night2);
    disc(0.74, green1);
    for (int i = 0; i < 24; ++i) {  // bolts
        const double turn = 2 * pi * i / 24;
        d.bar(rx * 0.955 * maths::cos(turn) - 1, ry * 0.955 * maths::sin(turn) - 1, 2, 2, night5);
    }
    std::vector<Joint> body;
    for (int i = 0; i < 26; ++i) {  // a curled body with a long tail
        const double turn = 3.5 + i * 0.27, out = (0.5 - i * 0.004) * swell;
        body.push_back({rx * out * maths::cos(turn), ry * out * 1.05 * maths::sin(turn), 21 - i * 0.75});
    }
    const Joint head = body.front();
    d.part(edgeless(violet1), limb(body));
    for (int i = 4; i < 24; i += 2)
        d.part(edgeless(violet2), ellipse(body[i].x, body[i].y, 3.4 - i * 0.1, 2.4 - i * 0.07));
    d.part(edgeless(violet1), ellipse(head.x + 3, head.y + 3, 26, 19));
    for (const int side : {-1, 1})
        d.part(edgeless(violet1),
               limb({{head.x + 3 + side * 15, head.y - 10, 4}, {head.x + 3 + side * 25, head.y - 20, 1}}));
    const bool awake = s.frame == s.frames - 1;
    if (awake) {
        d.part(edgeless(gold3), ellipse(head.x + 6, head.y + 5, 10, 5));
        d.bar(head.x + 4, head.y + 1, 4, 9, night1);
    } else {
        d.bar(head.x - 4, head.y + 5, 20, 2, night1);
        d.bar(head.x - 2, head.y + 7, 16, 1, violet2);
    }
    Dice dice(s.name);
    for (int i = 0; i < 22; ++i) {  // bubbles that rise
        const double x = dice.between(-0.72, 0.72) * rx, y = dice.between(-0.5, 0.5) * ry;
        const int up = (s.frame * 3 + i * 5) % (3 * s.frames);
        d.bar(x, y - up, 2, 1, green3);
    }
    Picture p = d.finish(clear);
    pane_over(p, 0.87);
    return p;
}

// The gutter through which the creature in the tank gets its food.
Picture feed(const Sprite& s) {
    Picture p(s.width, s.height);
    const int middle = s.height / 2;
    for (int x = 0; x < s.width; ++x) {
        p.rect(x, middle - 6, 1, 12, night1);
        p.rect(x, middle - 5, 1, 10, x % 32 < 2 ? night5 : steel4);
        p.rect(x, middle - 3, 1, 6, green2);
        p.rect(x, middle - 3, 1, 1, green1);
        const int flow = (x + s.frame * 4) % (4 * s.frames);
        if (flow < 9) p.rect(x, middle - 1 + lot(x / 40, 1, 3), 1, 1, green4);
        if (x % 64 > 58) p.rect(x, middle - 5, 1, 10, steel1);  // a clamp
    }
    return p;
}

// Rings that a falling drop makes in a puddle. `since`: the time since the drop fell, from 0 to 1.
void puddle(Picture& p, int x0, int y0, double since) {
    for (int y = -7; y <= 7; ++y)
        for (int x = -24; x <= 24; ++x) {
            const double out = std::hypot(x / 23.0, y / 7.0) + 0.08 * maths::sin(x * 0.5 + x0);
            const bool ring = std::fabs(out - since) < 0.09 && since < 0.8;
            if (out <= 1) p.dot(x0 + x, y0 + y, ring ? teal4 : out > 0.86 ? night3 : x + 2 * y < -10 ? teal2 : teal1);
        }
}
Picture drip(const Sprite& s) {
    Picture p(s.width, s.height);
    puddle(p, s.width / 2, s.height / 2, s.phase());
    return p;
}

// Light that falls into the sewer through a grating in the street. Now and then somebody in boots walks over it.
Picture light_below_street(const Sprite& s) {
    const double x0 = s.width / 2.0, y0 = s.height / 2.0;
    constexpr int step = 24, stands = 8;  // px, frames
    return painted(s, [&](int x, int y) {
        const double aside = (x + 0.5 - x0) / x0, down = (y + 0.5 - y0) / y0;
        const double in = std::min(1.0, 4 * (1 - std::fabs(aside))) * std::min(1.0, 3 * (1 - std::fabs(down)));
        for (int i = 0; i <= s.width / step; ++i) {
            const int since = s.frame - i * stands / 2;
            const double u = x - i * step, v = y - y0 + (i % 2 ? 12 : -12);
            if (since >= 0 && since < stands && (std::hypot(u / 12, v / 5) < 1 || std::hypot((u + 15) / 6, v / 4) < 1))
                return thin(night1, 0.4 * in);
        }
        return x % 14 < 4 || y % 28 < 3 ? thin(steel5, 0.06 * in)
                                        : thin(steel5, (0.4 - 0.1 * std::hypot(aside, down)) * in);
    });
}

// Blankets round a fire in the wasteland, where people wait for a pod.
Picture camp(const Sprite& s) {
    constexpr Colour cloth[] = {teal2, earth4, violet2, green2, blue2, earth3};
    const int x0 = s.width / 2, y0 = s.height / 2;
    Picture p = disc(s, [&](int x, int y, double out) {
        if (!gone(x, y, 3 - out * 2)) return night4;
        return clear;
    });
    for (int i = 0; i < 6; ++i) {
        const double turn = 2 * pi * (i + 0.5) / 6;
        const int x = x0 + int((x0 - 24) * maths::cos(turn)) - 21, y = y0 + int((y0 - 9) * maths::sin(turn)) - 7;
        p.rect(x, y, 42, 14, night1);
        p.rect(x + 1, y + 1, 40, 12, cloth[i]);
        for (int j = 13; j < 40; j += 7) p.rect(x + j, y + 1, 2, 12, lighter(cloth[i]));
        p.rect(x + 2, y + 3, 8, 8, steel4);
        p.rect(x + 2, y + 9, 8, 2, steel2);
    }
    for (int i = 0; i < 12; ++i) {
        const double turn = 2 * pi * i / 12;
        const int x = x0 + int(17 * maths::cos(turn)), y = y0 + int(9 * maths::sin(turn));
        p.rect(x - 3, y - 2, 6, 5, night1);
        p.rect(x - 2, y - 1, 5, 3, i < 6 ? steel1 : steel2);
    }
    for (int i = -7; i <= 7; ++i) {
        const double high = (1 - i * i / 50.0) * (9 + 3 * maths::sin(i * 1.3 + s.frame * pi / 2));
        for (int j = 0; j < high; ++j)
            p.dot(x0 + i, y0 + 3 - j, j > high * 0.75 ? red4 : j > high * 0.4 || std::abs(i) > 4 ? gold3 : gold5);
    }
    return p;
}

// Parts of ships on a cloth. One of them leaks.
Picture ship_parts(const Sprite& s) {
    Picture p(s.width, s.height);
    const int low = s.height - 5;
    p.rect(0, 1, s.width, low, night1);
    p.rect(1, 2, s.width - 2, low - 2, blue2);
    for (int x = 8; x < s.width - 4; x += 18) p.rect(x, 2, 1, low - 2, blue1);
    const auto wheel = [&](int x0, int y0, int size, Colour c) {
        for (int y = -size; y <= size; ++y)
            for (int x = -size; x <= size; ++x) {
                const double out = std::hypot(x, y) / size;
                if (out < 1.05) p.dot(x0 + x, y0 + y, out > 0.8 ? night1 : out > 0.35 ? c : night2);
            }
    };
    wheel(14, 15, 8, steel3);
    wheel(33, 24, 6, gold3);
    wheel(90, 12, 6, steel2);
    for (int i = 0; i < 12; ++i) p.rect(46 + i, 24 - i, 12 - i / 2, 2, i < 2 ? night1 : red2);  // a fin
    p.rect(66, 20, 30, 9, night1);
    p.rect(67, 21, 28, 7, steel4);
    p.rect(67, 25, 28, 3, steel2);
    for (int x = 72; x < 95; x += 8) p.rect(x, 20, 2, 9, night4);
    const int drop = s.frame % 4;
    p.rect(97, 26 + drop * 2, 2, 2, green4);
    for (int y = -3; y <= 3; ++y)
        p.rect(90 + std::abs(y) * 2, low - 2 + y, 18 - std::abs(y) * 4, 1, y < 0 ? green4 : green3);
    return p;
}

// A place for pods to land: a ring of lamps on burnt ground.
Picture landing_place(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y);
        const double ray = 0.55 + 0.1 * maths::sin(turn * 2 * pi * 9) + 0.08 * maths::sin(turn * 2 * pi * 23);
        if (std::fabs(out - 0.86) < 0.02 && !gone(x, y, 1.8)) p.dot(x, y, veil(steel4));
        if (out < ray) p.dot(x, y, veil(out < ray * 0.6 ? night2 : night3));
    });
    for (int i = 0; i < 12; ++i) {
        const double turn = 2 * pi * i / 12;
        const int x = int(rx + (rx - 5) * maths::cos(turn)), y = int(ry + (ry - 4) * maths::sin(turn));
        const bool lit = i % s.frames == s.frame;
        p.rect(x - 1, y, 3, 1, lit ? teal5 : teal3);
    }
    return p;
}

// Where ships land beside a town: a painted ring, worn by feet and burnt in its middle, with lamps and four arrows.
Picture landing_marks(const Sprite& s) {
    constexpr int lamps = 8;
    const double rx = s.width / 2.0, ry = s.height / 2.0, burnt = s.says("launch") ? 0.6 : 0.42;
    Picture p(s.width, s.height);
    const auto paint = [&](int x, int y, Colour c) { p.dot(x, y, gone(x, y, 1.9) ? veil(c) : glass(c)); };
    oval(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y),
                     ray = burnt * (1 + 0.14 * maths::sin(turn * 2 * pi * 9) + 0.1 * maths::sin(turn * 2 * pi * 23));
        if (out < ray) p.dot(x, y, veil(out < ray * 0.7 ? night1 : night3));
        if (out > 0.74 && out < 0.82 && std::fmod(turn * lamps * 2 + 0.25, 1) < 0.75) paint(x, y, gold4);
        if (std::fabs(out - 0.66) < 0.8 / ry) paint(x, y, gold3);
    });
    for (const int side : {-1, 1})
        for (int i = 0; i < 7; ++i) {
            const int high = 6 - i;
            for (int j = -high; j <= high; ++j) paint(int(rx + side * (rx - 2 - i)), int(ry) + j, gold4);
            if (i < 5)
                for (int j = i - 4; j <= 4 - i; ++j) paint(int(rx) + j, int(ry + side * (ry - 1 - i)), gold4);
        }
    for (int i = 0; i < lamps; ++i) {
        const double turn = 2 * pi * (i + 0.5) / lamps;
        const int x = int(rx + 0.78 * rx * maths::cos(turn)), y = int(ry + 0.78 * ry * maths::sin(turn));
        p.rect(x - 1, y - 1, 3, 3, night2);
        p.rect(x - 1, y - 1, 3, 2, alight(i % 2 ? gold4 : gold5));
    }
    return p;
}

// A huge robot, buried up to its face. Its eye still moves.
Picture buried_giant(const Sprite& s) {
    Drawing d = s.drawing();
    for (int i = 0; i < 4; ++i)  // its fingers
        d.part(steel1, limb({{42 + i * 6.0, -8 + i * 7.0, 5}, {61 + i * 2.0, -14 + i * 9.0, 4}}));
    d.part(steel1, ellipse(36, 4, 14, 13));
    d.part(steel2, ellipse(-26, 0, 44, 26));
    d.part(steel1, ellipse(-26, 7, 34, 15));
    d.part(flat(night2), ellipse(-26, 1, 29, 7));
    d.part(flat(s.frame % 4 == 3 ? gold2 : gold4), ellipse(-14 - s.frame % 4 * 6, 1, 5, 4));
    for (int i = -2; i <= 2; ++i) d.bar(-27 + i * 9, 13, 4, 6, night3);
    Picture p = d.finish();
    for (int x = 0; x < p.width; ++x) {
        const int dust = int(p.height * 0.8 + 4 * maths::sin(x * 0.13) + 2 * maths::sin(x * 0.4));
        p.rect(x, dust, 1, p.height - dust, clear);
    }
    return p;
}

// Carpets from every town, stolen by the bandits.
Picture stolen_rugs(const Sprite& s) {
    struct Rug {
        int x, y, wide, high;
        Colour ground, border;
    };
    static constexpr Rug rugs[] = {{0, 16, 78, 46, blue2, steel4},      {66, 0, 86, 40, green2, gold4},
                                   {140, 12, 72, 50, violet2, violet5}, {10, 66, 88, 48, earth3, gold4},
                                   {120, 68, 90, 44, teal2, steel5},    {64, 36, 84, 52, red2, gold4}};
    Picture p(s.width, s.height);
    for (const Rug& r : rugs) {
        const Colour pattern = lighter(r.ground);
        for (int y = 1; y < r.high; y += 3) p.rect(r.x, r.y + y, r.wide, 1, r.border);  // fringe
        p.rect(r.x + 3, r.y, r.wide - 6, r.high, night2);
        p.rect(r.x + 4, r.y + 1, r.wide - 8, r.high - 2, r.ground);
        p.frame(r.x + 7, r.y + 4, r.wide - 14, r.high - 8, r.border);
        for (int j = 8; j < r.high - 7; ++j)
            for (int i = 11; i < r.wide - 11; ++i) {
                const int u = std::abs((i - r.wide / 2) % 22), v = std::abs(j - r.high / 2);
                if ((u + 2 * v) % 16 < 3) p.dot(r.x + i, r.y + j, pattern);
            }
    }
    return p;
}

// A stolen portrait, half out of its wrapping. The bandits have improved it.
Picture stolen_portrait(const Sprite& s) {
    Drawing d = s.drawing();
    Dice dice(s.name);
    for (int i = 0; i < 90; ++i) {  // straw
        const double turn = dice.between(0, 2 * pi), out = dice.between(0.8, 1),
                     x = s.x * out * maths::cos(turn) * 0.95;
        const double y = s.y * out * maths::sin(turn) * 0.94, lean = dice.between(-3, 3);
        d.line({x - 4, y - lean}, {x + 4, y + lean}, i % 3 ? gold2 : gold3);
    }
    d.part(flat(earth2), polygon({{-88, -34}, {-60, -58}, {80, -55}, {88, 30}, {74, 59}, {-80, 56}}));
    d.part(flat(earth3), polygon({{-84, -30}, {-58, -54}, {30, -56}, {84, 26}, {70, 55}, {-76, 52}}));
    d.part(gold3, box(-72, -50, 72, 50));
    d.part(flat(gold2), box(-67, -45, 67, 45));
    d.part(flat(gold4), box(-65, -43, 65, 43));
    d.part(flat(teal1), box(-63, -41, 63, 41));
    d.part(inside(edgeless(teal2)), ellipse(-8, -8, 46, 34));
    for (const double x : {-70.0, 70.0})
        for (const double y : {-48.0, 48.0}) d.part(gold4, ellipse(x, y, 6, 6));
    const Shape below = box(-90, 41, 90, 90);
    d.part(red2, smooth({{-46, 41}, {-40, 22}, {-14, 12}, {14, 12}, {40, 22}, {46, 41}, {0, 42}}) - below);
    d.pair(gold3, ellipse(36, 23, 11, 5, 20));
    d.part(blue3, polygon({{-20, 14}, {-12, 12}, {24, 40}, {12, 40}}));
    d.part(steel5, smooth({{-12, 10}, {12, 10}, {9, 24}, {0, 30}, {-9, 24}}));
    d.part(steel4, smooth({{0, -38}, {18, -34}, {24, -18}, {22, 0}, {0, 4}, {-22, 0}, {-24, -18}, {-18, -34}}));  // wig
    for (int i = 0; i < 4; ++i) d.pair(steel5, ellipse(21 - i % 2, -16 + i * 8, 6.5, 4.6));
    d.part(skin4, smooth({{0, -27}, {12, -23}, {14, -8}, {10, 6}, {0, 13}, {-10, 6}, {-14, -8}, {-12, -23}}));
    d.pair(edgeless(red5), ellipse(9, 0, 3.4, 2.2));
    d.part(skin3, ellipse(0, -3, 3, 5));
    for (const int side : {-1, 1}) {
        d.bar(side * 7 - 2, -11, 5, 3, steel5);
        d.bar(side * 7, -11, 2, 3, night1);
        d.bar(side * 7 - 4, -17, 8, 2, steel3);
    }
    d.bar(-5, 7, 10, 2, red2);
    // What the bandits have added, in black and red.
    const Paint ink = edgeless(night1);
    d.pair(ink, limb({{0, 3, 1.8}, {7, 2, 2.4}, {14, 5, 1.8}, {20, 3, 1.1}, {22, -2, 0.9}}));
    d.pair(ink, ellipse(7.5, -9.5, 7, 6) - ellipse(7.5, -9.5, 5.4, 4.4));
    d.part(ink, box(-2, -11, 2, -9.4));
    d.pair(edgeless(red4), polygon({{8, -33}, {17, -31}, {20, -40}}));
    d.part(ink, polygon({{-1, 7}, {2, 7}, {2, 10}, {-1, 10}}));
    d.part(ink, star(-46, -24, 9, 4, 5) - star(-46, -24, 6.5, 2.6, 5));
    d.part(ink, limb({{38, -30, 1}, {46, -34, 1}, {52, -28, 1}, {46, -22, 1}, {46, -17, 1}}));
    d.part(ink, ellipse(46, -12, 1.6, 1.6));
    for (int i = 0; i < 3; ++i) {  // somebody walks over it
        const double x = -52 + 17 * i, y = 34 - 5 * i + i % 2 * 9;
        d.part(edgeless(veil(earth1)), ellipse(x, y, 5, 2.8, -14) + ellipse(x - 8, y + 2, 2.6, 2.4));
    }
    return d.finish(clear);
}

// Stars and the moon, behind the windows of the bandits' two ships. They fly on different sides of the moon.
Picture stars_behind(const Sprite& s) {
    constexpr double size = 140;
    const double x0 = s.says("east") ? 70 : s.width - 76.0, y0 = 62;
    return painted(s, [&](int x, int y) {
        const double u = (x - x0) / size, v = (y - y0) / size, out = std::hypot(u, v);
        if (out < 1) {
            const bool sea = maths::sin(u * 5 + 1) + maths::sin(v * 6 - u * 3) + 0.6 * maths::sin(u * 13 + v * 9) > 0.7;
            const double night = u * 0.75 + v * 0.55 + 0.04 * maths::sin(u * 40 + v * 31);
            if (out > 0.985) return night < 0.3 ? steel5 : night4;
            if (night > 0.45) return lot(lot(x, y, 9973), y, 90) == 0 ? gold4 : night3;  // lamps of a town
            return night > 0.25 ? (sea ? night4 : night5) : night > 0 ? (sea ? steel1 : steel2) : sea ? steel2 : steel3;
        }
        const bool star = lot(lot(x, y, 9973), y + x, 500) == 0;
        return !star ? dust(x, y) : lot(x, y, 3) == s.frame ? steel5 : night5;
    });
}

// Eggs in a tank below glass. One of them opens its eye now and then.
Picture nursery(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int, int, double out) {
        const bool rim = out > 0.86 && out <= 0.97;
        return rim ? (out > 0.9 ? steel4 : night1) : out > 0.97 ? night1 : out > 0.6 ? night2 : green1;
    });
    const auto egg = [&](int x0, int y0, bool awake) {
        for (int y = -9; y <= 9; ++y)
            for (int x = -8; x <= 8; ++x) {
                const double out = std::hypot(x / (8.0 + y * 0.12), y / 9.0);
                if (out > 1) continue;
                p.dot(x0 + x, y0 + y, x + y < -6 ? green3 : green2);
            }
        if (awake) {
            p.rect(x0 - 4, y0 - 1, 8, 5, gold3);
            p.rect(x0 - 1, y0 - 1, 2, 5, night1);
        }
    };
    egg(int(rx), int(ry), false);
    for (int i = 0; i < 6; ++i)
        egg(int(rx + rx * 0.56 * maths::cos(i * pi / 3)), int(ry + ry * 0.5 * maths::sin(i * pi / 3)),
            i == 2 && s.frame % 8 > 4);
    pane_over(p, 0.86);
    return p;
}

// A plant that has burst its tank and grows over the floor.
Picture creepers(const Sprite& s) {
    Picture p(s.width, s.height);
    const double x0 = s.x, wide = s.width;
    const Way vines[] = {Way({{x0, 0}, {x0 - 20, 40}, {x0 - 70, 34}, {x0 - 100, 70}, {20, 60}}),
                         Way({{x0, 0}, {x0 + 4, 50}, {x0 - 40, 80}, {x0 - 30, 112}, {x0 - 90, 120}}),
                         Way({{x0, 0}, {x0 + 26, 36}, {x0 + 16, 86}, {x0 + 60, 104}, {x0 + 50, 122}}),
                         Way({{x0, 0}, {x0 + 40, 20}, {x0 + 76, 58}, {wide - 40, 44}, {wide - 12, 72}})};
    for (const Way& vine : vines)
        vine.on(p, 11, [&](int x, int y, double off, double along) {
            const double thick = std::max(0.8, 4.2 - along / 45), leaf = std::fmod(along + s.frame % 2, 26);
            const double far = std::fabs(off);
            const bool this_side = (int(along / 26) % 2 == 0) == (off > 0);
            if (far < thick)
                p.dot(x, y, off < -thick / 3 ? green4 : green3);
            else if (far < thick + 1)
                p.dot(x, y, green1);
            else if (this_side && std::hypot((leaf - 10) / 6, (far - thick - 3.5) / 3.2) < 1)
                p.dot(x, y, leaf < 9 ? green4 : green2);
        });
    return p;
}

// The carpet of the offices.
Picture office_carpet(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const int edge = border(s, x, y);
        const int weave = std::abs(x - s.width / 2) + 2 * std::abs(y - s.height / 2);
        if (edge == 5 || edge == 6) return green4;
        return edge == 0 ? night2 : edge < 10 ? green1 : weave % 36 < 3 ? green3 : green2;
    });
}

// The place where dragons sleep: burnt ground that still glows in its cracks.
Picture warm_nest(const Sprite& s) {
    return disc(s, [&](int x, int y, double out) {
        const double ragged = out + 0.07 * maths::sin(x * 0.21 + y * 0.3) + 0.05 * maths::sin(x * 0.47 - y * 0.2);
        const Piece crust = piece(x, y, 19, 9);
        if (ragged > 0.9) return clear;
        if (crust.edge > 0.1 || ragged > 0.75)
            return ragged > 0.8 ? night1 : lot(crust.column, crust.row, 3) ? earth1 : night2;
        const double glow = s.wave(crust.column * 1.7 + crust.row * 2.3);
        return glow > 0.5 ? gold3 : glow > -0.3 ? gold2 : gold1;
    });
}

// Eyes in the dark round the room. They open and close.
Picture eyes_around(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr struct {
        int x, y, size;
    } eyes[] = {{22, 60, 12},  {26, 128, 7}, {40, 22, 8},    {300, 44, 9}, {296, 120, 13}, {292, 176, 7},
                {24, 196, 14}, {92, 226, 8}, {234, 222, 12}, {274, 14, 6}, {70, 12, 5},    {184, 232, 6}};
    for (int i = 0; i < int(std::size(eyes)); ++i) {
        const auto& eye = eyes[i];
        const double open = std::clamp(1.6 * maths::sin(2 * pi * (s.phase() + i * 0.381)) + 0.5, 0.0, 1.0);
        const double high = eye.size * 0.45 * open;
        for (int y = -eye.size; y <= eye.size; ++y)
            for (int x = -eye.size; x <= eye.size; ++x) {
                const double lid = high * (1 - double(x * x) / (eye.size * eye.size));
                if (open == 0 || std::fabs(y) > lid) continue;
                const bool rim = std::fabs(y) > lid - 1, pupil = std::abs(x) < 1 + eye.size / 8;
                const bool iris = std::hypot(x, y) < eye.size * 0.42;
                p.dot(eye.x + x, eye.y + y, rim ? violet2 : pupil ? night1 : iris ? violet3 : night4);
            }
    }
    return p;
}

// Where the corporation fills its bottles, below glass: a channel brings them from the right, a wheel carries them round
// the tank, and another channel takes them down to the crates.
Picture bottling(const Sprite& s) {
    constexpr double slots = 40, first = 0.04, last = 0.2;  // on the wheel, in whole turns: where they come on and off
    const double rx = s.x - 1, ry = s.y - 1, on_y = s.y + 0.87 * ry * maths::sin(2 * pi * first),
                 off_x = s.x + 0.87 * rx * maths::cos(2 * pi * last);
    const auto channel = [](double aside) {
        return aside > 11 ? clear : aside > 10 ? night2 : aside > 8 ? steel4 : aside > 7 ? steel1 : night2;
    };
    Picture p = painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - s.x) / rx, v = (y + 0.5 - s.y) / ry, out = std::hypot(u, v);
        if (out > 1)
            return x > s.x && v < 0.9 ? channel(std::fabs(y - on_y)) : v > 0 ? channel(std::fabs(x - off_x)) : clear;
        const double turn = maths::atan2(v, u) / (2 * pi) + 1, slot = std::fmod(turn * slots + s.phase(), 1);
        if (out > 0.75)
            return out > 0.985                ? night2
                   : out > 0.95 || out < 0.77 ? steel4
                   : out > 0.94 || out < 0.78 ? steel1
                   : slot < 0.16              ? night4
                                              : night2;
        const double spoke = std::fabs(std::fmod(turn * 8 + s.phase() * 8 / slots, 1) - 0.5);
        if (out > 0.62) return spoke < 0.07 ? steel3 : spoke < 0.1 ? night3 : green1;
        const double swirl = maths::sin(turn * 6 * pi + out * 12 + s.phase() * 2 * pi);
        return out > 0.6 ? steel4 : out > 0.585 ? night2 : swirl > 0.75 ? green3 : green2;
    });
    struct Bottle {
        double x, y, full;
    };
    std::vector<Bottle> bottles;
    for (double x = s.width - s.phase() * 14 + 7; x > s.x + rx; x -= 14) bottles.push_back({x, on_y, 0});
    for (double i = s.phase(); i < (1 + first - last) * slots; ++i) {
        const double turn = 2 * pi * (first - i / slots);
        bottles.push_back(
            {s.x + 0.865 * rx * maths::cos(turn), s.y + 0.865 * ry * maths::sin(turn), i / slots * 1.6 - 0.2});
    }
    for (double y = s.y + ry + s.phase() * 14 - 14; y < s.height; y += 14) bottles.push_back({off_x, y, 1});
    std::ranges::stable_sort(bottles, {}, &Bottle::y);
    for (const Bottle& b : bottles) {
        const int x = int(std::round(b.x)) - 3, y = int(std::round(b.y)) - 4,
                  high = int(6 * std::clamp(b.full, 0.0, 1.0));
        p.rect(x + 1, y - 3, 4, 4, night1);
        p.rect(x, y, 6, 8, night1);
        p.rect(x + 2, y - 2, 2, 3, high == 6 ? gold4 : steel4);
        p.rect(x + 1, y + 1, 4, 6, steel3);
        p.rect(x + 1, y + 7 - high, 4, high, green4);
        p.rect(x + 1, y + 1, 1, 5, high == 6 ? green5 : steel5);
    }
    for (int y = 0; y < s.height; ++y)  // the glass
        for (int x = 0; x < s.width; ++x)
            if (const int slant = (x + y) % 96; p.at(x, y) != clear && (slant < 12 || (slant > 15 && slant < 19)))
                p.dot(x, y, lighter(p.at(x, y)));
    return p;
}

const Family outskirts({{"prop_floor_sewer_puddle", drip},
                        {"prop_floor_street_light", light_below_street},
                        {"prop_floor_sleeper", raised(faded(sleeper), steel2)},
                        {"prop_floor_feed", feed},
                        {"prop_floor_camp", camp},
                        {"prop_floor_ship_parts", rubbed(ship_parts)},
                        {"prop_floor_landing_place", landing_place},
                        {"prop_floor_landing_marks", landing_marks},
                        {"prop_floor_launch_marks", landing_marks},
                        {"prop_floor_buried_giant", buried_giant},
                        {"prop_floor_stolen_rugs", stolen_rugs},
                        {"prop_floor_behind_stars_*", stars_behind},
                        {"prop_floor_nursery", raised(faded(nursery), steel2)},
                        {"prop_floor_creepers", rubbed(creepers)},
                        {"prop_floor_office_carpet", office_carpet},
                        {"prop_floor_stolen_portrait", stolen_portrait},
                        {"prop_floor_warm_nest", warm_nest},
                        {"prop_floor_bottling", bottling},
                        {"prop_floor_eyes_around", eyes_around}});
}
