// What tells where one is: in the sewer, on the trail, in the headquarters, the prison and what belongs to them.
#include <algorithm>

#include "stages.h"

namespace {
// Cuts what is drawn into the small stones of a mosaic. Some have fallen out, some are another tone.
void in_small_stones(Picture& p, double much) {
    constexpr int wide = 7, high = 5;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const int row = y / high, i = x + row % 2 * 3, stone = i / wide;
            const Colour c = p.at(x, y);
            if (c == clear) continue;
            if (gone(stone * wide, row * high, much) || lot(stone, row, 23) == 0)
                p.dot(x, y, clear);
            else if (i % wide == 0 || y % high == 0)
                p.dot(x, y, lighter(c, -1));
            else if (lot(row, stone, 5) == 0)
                p.dot(x, y, lighter(c, -1));
        }
}

// Rails for the trolleys of those who once kept the sewer, a kerb, and what drips from the pipes above.
Picture towpath(const Sprite& s) {
    constexpr int pipes[] = {268, 316, 376, 496, 596, 676, 826};
    Picture p(s.width, s.height);
    const int kerb = s.height - 8;
    for (int x = 0; x < s.width; ++x) {
        const int slab = (x + 9) / 46, in = (x + 9) % 46;
        p.rect(x, kerb, 1, 7, in == 0 ? night3 : lot(slab, 1, 4) ? steel1 : night5), p.dot(x, kerb, steel2);
        if (x % 24 < 13 && !gone(x, 3, 0.6)) p.rect(x, kerb + 3, 1, 2, gold2);
        if (gone(x, 60, 1.7)) continue;
        if (x % 12 < 5) p.rect(x, 16, 1, 17, lot(x / 12, 2, 5) ? earth2 : earth1);
        for (const int rail : {19, 28}) p.rect(x, rail, 1, 1, steel3), p.rect(x, rail + 1, 1, 2, night2);
    }
    for (const int pipe : pipes) {
        const double since = std::fmod(s.phase() + pipe * 0.37, 1);
        for (int y = 0; y < 15; ++y)
            for (int x = -24; x <= 24; ++x) {
                const double out = std::hypot(x / 23.0, (y - 7) / 7.0) + 0.08 * maths::sin(x * 0.5 + pipe);
                if (out > 1) continue;
                const bool ring = std::fabs(out - since) < 0.09 && since < 0.8;
                p.dot(pipe + x, y + 1, ring ? teal4 : out > 0.86 ? night3 : x + 2 * y < 4 ? teal2 : teal1);
            }
    }
    return p;
}

// Under a round grate the water turns before it goes down.
Picture whirl(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        if (out > 0.97) return p.dot(x, y, night1);
        if (out > 0.84) return p.dot(x, y, out > 0.93 ? steel3 : x % 13 ? steel1 : night5);
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi);
        const double arm = std::fmod(turn * 3 + s.phase() + 5 - out * 2.4, 1);
        const Colour water = out < 0.14 ? night1 : arm < 0.12 ? green4 : arm < 0.4 ? green2 : green1;
        const bool bar = x % 12 < 2 || std::fabs(out - 0.5) < 0.03;
        p.dot(x, y, bar ? (x % 12 == 0 ? steel2 : night5) : water);
    });
    return p;
}

// A gutter in the middle of a way, water runs down in it.
Picture rill(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y) {
        const int stone = y / 19;
        p.rect(0, y, s.width, 1, y % 19 == 0 ? night3 : lot(stone, 1, 3) ? steel1 : night5);
        p.rect(3, y, s.width - 6, 1, green1), p.rect(4, y, s.width - 8, 1, green2);
        const int run = (y - s.frame * 32 / s.frames + 640) % 32;
        if (run < 7) p.dot(4 + lot(y / 32, 3, s.width - 8), y, green4);
    }
    return p;
}

// A line of light in old stone. It runs to where the next portal stands.
Picture leading_light(const Sprite& s) {
    constexpr int apart = 48, period = 192;
    const bool down = s.height > s.width, up = s.says("up");
    const int length = std::max(s.width, s.height), middle = std::min(s.width, s.height) / 2;
    Picture p(s.width, s.height);
    const auto dot = [&](int along, int off, Colour c) {
        down ? p.dot(middle + off, along, c) : p.dot(along, middle + off, c);
    };
    for (int i = 0; i < length; ++i) {
        const int ago = (s.frame * period / s.frames - (up ? length - i : i) % period + 2 * period) % period;
        const Colour light = ago < 10 ? violet5 : ago < 34 ? violet4 : ago < 80 ? violet3 : violet2;
        const int from_stone = std::abs(i % apart - apart / 2), half = down ? 5 - from_stone : (10 - from_stone) / 2;
        const int wide = down ? half * 2 : half;
        if (half > 0)
            for (int off = -wide; off <= wide; ++off)
                dot(i, off, std::abs(off) == wide ? night2 : std::abs(off) < wide / 2 ? light : steel1);
        else if (!gone(i, middle * 9, 1.5))
            dot(i, -1, night2), dot(i, 0, light), dot(i, 1, night2);
    }
    return p;
}

// The statues of the trail have lost their heads. Here is whom they showed, in small stones, her eyes closed.
Picture stone_face(const Sprite& s) {
    Drawing d = s.drawing();
    const auto part = [&](Colour c, const Shape& shape) {
        Paint paint = flat(c);
        paint.edge = false;
        d.part(paint, shape);
    };
    part(night3, ellipse(0, 0, 138, 74)), part(steel1, ellipse(0, 0, 133, 70)), part(night5, ellipse(0, 0, 122, 63));
    for (int i = 0; i < 18; ++i)  // a crown of rays
        part(i % 2 ? violet2 : steel1,
             polygon({{0, 0}, {130 * maths::cos(i * pi / 9 - 0.09), 67 * maths::sin(i * pi / 9 - 0.09)},
                      {130 * maths::cos(i * pi / 9 + 0.09), 67 * maths::sin(i * pi / 9 + 0.09)}}));
    part(night3, ellipse(0, 2, 86, 53)), part(steel2, ellipse(0, 2, 81, 49));
    part(violet2, ellipse(0, -36, 62, 18) - ellipse(0, -19, 70, 18));  // her hair
    const Colour lids = s.frame % 4 == 0 ? violet3 : s.frame % 4 == 2 ? violet5 : violet4;
    for (const int side : {-1, 1}) {
        part(night4, ellipse(side * 36, -3, 23, 10) - ellipse(side * 36, -9, 27, 10));
        part(lids, ellipse(side * 36, -1, 18, 6) - ellipse(side * 36, -5, 22, 6));
        part(steel1, ellipse(side * 54, 20, 12, 5));
    }
    part(steel1, polygon({{-4, -6}, {5, -6}, {10, 18}, {-10, 18}}));
    part(violet2, ellipse(0, 33, 22, 5)), part(night4, box(-24, 32, 24, 34));
    Picture p = d.finish(clear);
    in_small_stones(p, 1.75);
    return p;
}

// Two hands round a light: the same hands are printed below the bridge.
Picture two_hands(const Sprite& s) {
    Drawing d = s.drawing();
    const auto part = [&](Colour c, const Shape& shape) {
        Paint paint = flat(c);
        paint.edge = false;
        d.part(paint, shape);
    };
    part(night3, ellipse(0, 0, 138, 76)), part(violet2, ellipse(0, 0, 134, 73)), part(night4, ellipse(0, 0, 129, 69));
    for (const int side : {-1, 1}) {
        const auto finger = [&](double x, double y, double tip_x, double tip_y, double thick) {
            part(steel2, limb({{side * x, y, thick}, {side * tip_x, tip_y, thick * 0.75}}));
        };
        part(steel2, ellipse(side * 84, 6, 28, 24));
        finger(74, -12, 40, -46, 7), finger(66, -4, 28, -32, 7.5), finger(64, 6, 24, -17, 7), finger(66, 18, 30, 4, 6);
        finger(92, 22, 58, 44, 8);
        part(steel1, ellipse(side * 86, 8, 17, 13)), part(night5, ellipse(side * 86, 8, 11, 8));
    }
    constexpr Colour glow[] = {violet3, violet4, violet5, violet4};
    part(violet2, ellipse(0, 4, 22, 13)), part(glow[s.frame % 4], ellipse(0, 4, 15, 8));
    Picture p = d.finish(clear);
    in_small_stones(p, 1.75);
    return p;
}

// Cracks in which something smoulders; now and then a glow runs along them.
Picture smouldering_cracks(const Sprite& s) {
    Picture p(s.width, s.height);
    const double w = s.width, h = s.height;
    const Way cracks[] = {Way({{2, h * 0.4}, {w * 0.2, h * 0.7}, {w * 0.4, h * 0.3}, {w * 0.7, h * 0.6}, {w - 3, h * 0.35}}),
                          Way({{w * 0.4, h * 0.4}, {w * 0.5, h * 0.75}, {w * 0.72, h - 3}}),
                          Way({{w * 0.62, h * 0.5}, {w * 0.7, h * 0.2}, {w * 0.86, 2}})};
    for (const Way& crack : cracks)
        crack.on(p, 3, [&](int x, int y, double off, double along) {
            const double wide = 1.9 + 0.5 * maths::sin(along * 0.7) - along / 90, far = std::fabs(off);
            const double glow = std::fmod(along / 60 - s.phase() + 2, 1);
            if (far < wide) p.dot(x, y, far > 0.8 ? night2 : glow < 0.25 ? red3 : red1);
        });
    return p;
}

// The floor of the crater altar: slabs round the moon; its towns are small lights, as one sees them from here.
Picture altar_moon(const Sprite& s) {
    constexpr Colour slabs[] = {night3, night4, night4, night5}, land[] = {steel1, night5, steel1, night4};
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) + 1;
        if (out < 0.5) {
            const double u = (x - rx) / rx, v = (y - ry) / ry;
            const double sea = maths::sin(u * 9 + 1) + maths::sin(v * 11 - u * 5) + 0.5 * maths::sin(u * 23 + v * 17);
            const bool town = lot(x, y, 110) == 0, wakes = lot(x + 3, y, 3) == s.frame % 3;
            return p.dot(x, y,
                         out > 0.485  ? violet4
                         : out > 0.46 ? night2
                         : town       ? (wakes ? gold5 : gold3)
                                      : land[(sea > 0.5) + 2 * (u + v > 0.12)]);
        }
        const int ring = int(out * 8), many = 6 + ring * 5;
        const double in_ring = out * 8 - ring, place = turn * many + ring * 0.5, in_slab = std::fmod(place, 1);
        if (std::fabs(out - 0.75) < 0.008) return p.dot(x, y, violet3);
        const bool joint = in_ring < 0.09 || in_slab < 0.05;
        p.dot(x, y, joint ? night2 : slabs[lot(int(place) % many, ring, 4)]);
    });
    return p;
}

// The moon as the headquarters see it: a map with a light for each town. Their own is the one that blinks.
Picture war_map(const Sprite& s) {
    struct Town {
        double x, y;
        Colour light;
    };
    static constexpr Town towns[] = {{-0.5, -0.3, red4},  {-0.15, 0.5, violet4}, {0.3, -0.55, gold4},
                                     {0.55, 0.25, green4}, {-0.62, 0.28, earth5}, {0.12, 0.02, steel5}};
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry;
        const double sea = maths::sin(u * 6 + 2) + maths::sin(v * 5 - u * 4) + 0.5 * maths::sin(u * 17 + v * 12);
        const bool grid = std::fmod(u * 5 + 10, 1) < 0.05 || std::fmod(v * 4 + 10, 1) < 0.09;
        p.dot(x, y,
              out > 0.98   ? night1
              : out > 0.92 ? steel2
              : out > 0.9  ? night1
              : grid       ? violet2
              : sea > 0.4  ? night3
                           : night5);
    });
    const int home_x = int(rx + rx * towns[5].x), home_y = int(ry + ry * towns[5].y);
    for (const Town& t : towns) {
        const int x = int(rx + rx * t.x), y = int(ry + ry * t.y);
        for (int i = 0; i < 20; i += 2) p.dot(x + (home_x - x) * i / 20, y + (home_y - y) * i / 20, violet4);
        p.rect(x - 3, y - 2, 7, 5, night1), p.rect(x - 2, y - 1, 5, 3, t.light);
    }
    if (s.frame % 2) p.rect(home_x - 5, home_y - 3, 11, 7, violet4), p.rect(home_x - 2, home_y - 1, 5, 3, steel5);
    return p;
}

// Lanes from the belts to the lift.
Picture belt_lanes(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way lanes[] = {Way({{s.width - 74.0, 0}, {s.width - 74.0, 34}, {60, 40}, {0, 40}}),
                         Way({{s.width - 26.0, 0}, {s.width - 26.0, 66}, {60, 70}, {0, 70}})};
    for (const Way& lane : lanes)
        lane.on(p, 11, [&](int x, int y, double off, double along) {
            const double arrow = std::fmod(along + std::fabs(off), 24);
            if (std::fabs(off) > 9)
                p.dot(x, y, steel2);
            else if (arrow < 5 && std::fabs(off) < 6 && !gone(x, y, 1.6))
                p.dot(x, y, violet3);
            else
                p.dot(x, y, night3);
        });
    return p;
}

// What runs from all monitors through the floor to one switch.
Picture switch_wires(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 6; ++i)
        for (const int side : {-1, 1}) {
            const int out = 18 + i * 13, low = 4 + (5 - i) * (s.height - 6) / 5;
            const auto dot = [&](int x, int y, int far) {
                const int ago = (s.frame * 12 + far + i * 31) % 96;
                p.rect(s.x + side * x, y, 1, 2, ago < 8 ? teal4 : i % 2 ? teal1 : steel1);
            };
            for (int y = 0; y < low; ++y) dot(out, y, low - y);
            for (int x = 5 + i; x <= out; ++x) dot(x, low, low + out - x);
            for (int y = 0; y < low; ++y) dot(5 + i, y, low + out + y);
        }
    return p;
}

// The canteen: a chequered floor, worn where all queue, soup spilt twice.
Picture chequers(const Sprite& s) {
    constexpr int wide = 14, high = 9;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int i = x / wide, j = y / high;
            const bool pale = (i + j) % 2, joint = x % wide == 0 || y % high == 0, worn = gone(x, y, 1.9);
            p.dot(x, y, joint ? night3 : pale ? (worn ? night5 : steel1) : worn ? night5 : night4);
        }
    for (const Point spill : {Point{46, 44}, Point{146, 92}})
        for (int y = -6; y <= 6; ++y)
            for (int x = -14; x <= 14; ++x)
                if (std::hypot(x / 13.0, y / 5.0) + 0.2 * maths::sin(x * 0.7 + y) < 0.9)
                    p.dot(int(spill.x) + x, int(spill.y) + y, x + 3 * y < -8 ? gold3 : gold2);
    return p;
}

// The tailor of the soldiers has chalked the parts of a coat on the floor; his tape lies where it fell.
Picture coat_pattern(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto cut = [&](int x0, std::initializer_list<Point> corners) {
        const std::vector<Point> at(corners);
        for (std::size_t i = 0; i < at.size(); ++i) {
            const Point a = at[i], b = at[(i + 1) % at.size()];
            for (int j = 0; j < 48; ++j)
                if (j % 8 < 6)
                    p.rect(x0 + int(a.x + (b.x - a.x) * j / 48), int(a.y + (b.y - a.y) * j / 48), 2, 1, steel4);
        }
    };
    for (const int side : {0, 56}) cut(side, {{10, 4}, {36, 4}, {44, 18}, {40, 54}, {6, 54}, {4, 18}});
    cut(116, {{4, 10}, {48, 4}, {52, 16}, {8, 24}}), cut(116, {{4, 38}, {48, 32}, {52, 44}, {8, 52}});
    Way({{4, 62}, {60, 50}, {90, 72}, {140, 56}, {s.width - 4.0, 66}}).on(p, 2, [&](int x, int y, double, double along) {
        p.dot(x, y, std::fmod(along, 6) < 1 ? earth2 : gold4);
    });
    return p;
}

// Somebody has pulled out a drawer too far. Nobody has put the cards back since.
Picture index_cards(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 90; ++i) {
        const double turn = dice.between(0, 2 * pi), far = dice.between(0, 1);
        const int x = int(s.width / 2.0 + (s.width / 2.0 - 8) * far * maths::cos(turn)),
                  y = int(s.height / 2.0 + (s.height / 2.0 - 6) * far * maths::sin(turn));
        const Colour card = i % 5 ? steel4 : i % 3 ? gold5 : violet5;
        p.rect(x, y + 1, 9, 5, night2), p.rect(x, y, 8, 5, card), p.rect(x + 1, y + 1, 5, 1, steel2);
        p.rect(x + 1, y + 3, 3 + i % 4, 1, steel2);
    }
    return p;
}

// The floor of the hangar opens: two leaves, lamps along the seam.
Picture hangar_leaves(const Sprite& s) {
    Picture p(s.width, s.height);
    const int middle = s.width / 2;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min({x, y, s.width - 1 - x, s.height - 1 - y}), seam = std::abs(x - middle);
            p.dot(x, y,
                  edge == 0 || edge == 8 || seam < 2 ? night1
                  : edge < 8                         ? ((x + y) % 18 < 9 ? gold2 : night3)
                  : seam < 5                         ? steel1
                  : y % 34 == 0                      ? night2
                  : y % 34 == 1                      ? steel1
                  : (seam + 9) % 30 < 2              ? night5
                                                     : night4);
        }
    for (int y = 18, i = 0; y < s.height - 12; y += 17, ++i)
        for (const int side : {-10, 7})
            p.rect(middle + side, y, 4, 5, night1),
                p.rect(middle + side + 1, y + 1, 2, 3, (s.frame + i) % s.frames == 0 ? gold5 : gold2);
    return p;
}

// What they took from the prisoners, in rows, each with a number.
Picture taken_things(const Sprite& s) {
    constexpr int wide = 27, high = 24;
    constexpr std::string_view things[] = {" aa aa \n aa aa \naaa aaa", "  aaa  \n aaaaa \nbbbbbbb", "  a a  \n aaaaa \n  bbb  ",
                                           "aaa    \na aaaaa\naaa  a ", " aaaaa \n abbba \n aaaaa ", "a  aa  \n aabbaa\n  aa  a"};
    constexpr Colour colours[] = {earth4, red3, gold4, teal4, violet4, steel4, green4};
    Picture p(s.width, s.height);
    for (int row = 0, i = 0; row < s.height / high; ++row)
        for (int column = 0; column < s.width / wide; ++column, ++i) {
            const int x = column * wide, y = row * high;
            p.frame(x, y, wide + 1, high + 1, steel1), p.write(x + 3, y + high - 6, std::to_string(i + 1), steel2);
            if (lot(column, row, 5) == 0) continue;  // somebody got it back
            const Colour c = colours[lot(column, row + 9, 7)];
            Picture thing(7, 3);
            thing.rows(0, 0, things[lot(row, column, 6)], {{'a', c}, {'b', lighter(c, -1)}});
            p.paste(enlarged(thing, 2), x + 7, y + 5);
        }
    return p;
}

// Light falls through the bars of a gate.
Picture light_through_bars(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double from = x - y * 0.5, spread = 1 + y * 0.006, bar = from / spread;
            if (bar > 4 && bar < 52 && std::fmod(bar, 8) > 2.5) p.dot(x, y, y < s.height / 2 ? glass(steel4) : veil(steel3));
        }
    return p;
}

// Whoever sits here walks, and counts.
Picture paced_floor(const Sprite& s) {
    Picture p(s.width, s.height);
    oval(s, [&](int x, int y, double out) {
        if (out > 0.84 && !gone(x, y, 1.5)) p.dot(x, y, out > 0.95 || out < 0.87 ? night3 : night2);
    });
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 6 - row % 2; ++i) {
            const int x = s.width / 2 - 46 + i * 17 + row % 2 * 8, y = s.height / 2 - 17 + row * 13;
            for (int j = 0; j < 4; ++j) p.rect(x + j * 3, y, 1, 8, steel1);
            if (row < 2 || i < 4) p.line(x - 2, y + 6, x + 11, y + 2, steel1);
        }
    return p;
}

// Whoever waits for a pod in the wasteland waits here: blankets round a fire.
Picture camp(const Sprite& s) {
    constexpr Colour cloth[] = {teal2, earth4, violet2, green2, blue2, earth3};
    Picture p(s.width, s.height);
    const int x0 = s.width / 2, y0 = s.height / 2;
    oval(s, [&](int x, int y, double out) {  // trodden ground
        if (!gone(x, y, 3 - out * 2)) p.dot(x, y, night4);
    });
    for (int i = 0; i < 6; ++i) {
        const double turn = 2 * pi * (i + 0.5) / 6;
        const int x = x0 + int((x0 - 24) * maths::cos(turn)) - 21, y = y0 + int((y0 - 9) * maths::sin(turn)) - 7;
        p.rect(x, y, 42, 14, night1), p.rect(x + 1, y + 1, 40, 12, cloth[i]);
        for (int j = 13; j < 40; j += 7) p.rect(x + j, y + 1, 2, 12, lighter(cloth[i]));
        p.rect(x + 2, y + 3, 8, 8, steel4), p.rect(x + 2, y + 9, 8, 2, steel2);
    }
    for (int i = 0; i < 12; ++i) {
        const double turn = 2 * pi * i / 12;
        const int x = x0 + int(17 * maths::cos(turn)), y = y0 + int(9 * maths::sin(turn));
        p.rect(x - 3, y - 2, 6, 5, night1), p.rect(x - 2, y - 1, 5, 3, i < 6 ? steel1 : steel2);
    }
    for (int i = -7; i <= 7; ++i) {
        const double high = (1 - i * i / 50.0) * (9 + 3 * maths::sin(i * 1.3 + s.frame * pi / 2));
        for (int j = 0; j < high; ++j)
            p.dot(x0 + i, y0 + 3 - j, j > high * 0.75 ? red4 : j > high * 0.4 || std::abs(i) > 4 ? gold3 : gold5);
    }
    return p;
}

// Where pods come down: a ring of lamps in burnt ground.
Picture landing_place(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y + 0.5 - ry) / ry, (x + 0.5 - rx) / rx) / (2 * pi) + 1;
        const double ray = 0.55 + 0.1 * maths::sin(turn * 2 * pi * 9) + 0.08 * maths::sin(turn * 2 * pi * 23);
        if (std::fabs(out - 0.86) < 0.035 && std::fmod(turn * 24, 1) < 0.7 && !gone(x, y, 1.8)) p.dot(x, y, steel4);
        if (out < ray) p.dot(x, y, out < ray * 0.6 ? night2 : night3);
    });
    for (int i = 0; i < 12; ++i) {
        const double turn = 2 * pi * i / 12;
        const int x = int(rx + (rx - 5) * maths::cos(turn)), y = int(ry + (ry - 4) * maths::sin(turn));
        const bool lit = i % s.frames == s.frame;
        p.rect(x - 3, y - 2, 7, 5, night1), p.rect(x - 2, y - 1, 5, 3, lit ? teal5 : teal2);
    }
    return p;
}

// A machine as large as a house lies in the dust up to its face. Its eye has not quite gone out.
Picture buried_giant(const Sprite& s) {
    Drawing d = s.drawing();
    const auto part = [&](const Paint& paint, const Shape& shape) { d.part(paint, shape); };
    for (int i = 0; i < 4; ++i) part(steel1, limb({{44 + i * 9.0, -8 + i * 7.0, 5}, {66 + i * 3.0, -14 + i * 9.0, 4}}));
    part(steel1, ellipse(38, 4, 15, 13)), part(steel2, ellipse(-26, 0, 44, 26)), part(steel1, ellipse(-26, 7, 34, 15));
    part(flat(night2), ellipse(-26, 1, 29, 7));
    part(flat(s.frame % 4 == 3 ? gold2 : gold4), ellipse(-14 - s.frame % 4 * 6, 1, 5, 4));
    for (int i = -2; i <= 2; ++i) d.bar(-27 + i * 9, 13, 4, 6, night3);
    Picture p = d.finish();
    for (int y = 0; y < p.height; ++y)  // what the dust has covered
        for (int x = 0; x < p.width; ++x)
            if (y > p.height * 0.8 + 4 * maths::sin(x * 0.13) + 2 * maths::sin(x * 0.4)) p.dot(x, y, clear);
    return p;
}

// Black glass, cast by a dragon's breath: the sky lies in it in slanting gleams.
Picture gleams(const Sprite& s) {
    constexpr int apart = 58;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int slant = x + y * 3 / 2, k = slant / apart, in = slant % apart;
            const int above = lot(k, 1, s.height / 3), below = s.height - lot(k, 2, s.height / 2);
            const int wide = 8 + lot(k, 3, 24);
            if (y > above && y < below && (in < wide || (in > wide + 3 && in < wide + 6)))
                p.dot(x, y, in < 2 ? night4 : night3);
            if (lot(lot(x, y, 9973), y, 700) == 0) p.dot(x, y, lot(x, y, s.frames) == s.frame ? steel5 : steel1);
        }
    return p;
}

// Carpets from every town on the moon. None of them was paid for.
Picture stolen_rugs(const Sprite& s) {
    struct Rug {
        int x, y, wide, high;
        Colour ground, border;
    };
    static constexpr Rug rugs[] = {
        {0, 16, 78, 46, blue2, steel4},  {66, 0, 86, 40, green2, gold4},    {140, 12, 72, 50, violet2, violet5},
        {10, 66, 88, 48, earth3, gold4}, {120, 68, 90, 44, teal2, steel5}, {64, 36, 84, 52, red2, gold4}};
    Picture p(s.width, s.height);
    for (const Rug& r : rugs) {
        const Colour pattern = lighter(r.ground);
        for (int y = 1; y < r.high; y += 3) p.rect(r.x, r.y + y, r.wide, 1, r.border);  // fringe
        p.rect(r.x + 3, r.y, r.wide - 6, r.high, night2), p.rect(r.x + 4, r.y + 1, r.wide - 8, r.high - 2, r.ground);
        p.frame(r.x + 7, r.y + 4, r.wide - 14, r.high - 8, r.border);
        for (int j = 8; j < r.high - 7; ++j)
            for (int i = 11; i < r.wide - 11; ++i) {
                const int u = std::abs((i - r.wide / 2) % 22), v = std::abs(j - r.high / 2);
                if ((u + 2 * v) % 16 < 3) p.dot(r.x + i, r.y + j, pattern);
            }
    }
    return p;
}

// The next raid, in chalk: where the freighter comes along, who waits where, how the loot is shared.
Picture raid_plan(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto chalk = [&](std::initializer_list<Point> line, Colour c) {
        const std::vector<Point> at(line);
        for (std::size_t i = 1; i < at.size(); ++i)
            for (double part = 0; part < 1; part += 0.01) {
                const int x = int(at[i - 1].x + (at[i].x - at[i - 1].x) * part),
                          y = int(at[i - 1].y + (at[i].y - at[i - 1].y) * part);
                if (lot(x, y, 8)) p.rect(x, y, 2, 2, c);
            }
    };
    chalk({{66, 40}, {96, 22}, {150, 22}, {164, 34}, {164, 54}, {150, 64}, {96, 64}, {66, 40}}, steel5);
    chalk({{104, 22}, {104, 64}}, steel5), chalk({{128, 22}, {128, 64}}, steel5);
    chalk({{164, 36}, {184, 28}, {184, 60}, {164, 52}}, steel5);
    for (const auto& [x, y] : {Point{20, 14}, Point{24, 84}, Point{196, 92}}) {  // where they wait
        chalk({{x - 7, y - 5}, {x + 7, y + 5}}, gold5), chalk({{x - 7, y + 5}, {x + 7, y - 5}}, gold5);
    }
    chalk({{32, 18}, {62, 28}, {54, 20}}, gold5), chalk({{36, 80}, {88, 70}, {78, 66}}, gold5);
    chalk({{186, 86}, {152, 70}, {156, 80}}, gold5);
    for (int i = 0; i < 10; ++i) {  // nine coins for the captain
        const int x = 84 + i * 9 + (i == 9 ? 12 : 0);
        chalk({{x + 0.0, 90}, {x + 3.0, 87}, {x + 6.0, 90}, {x + 3.0, 93}, {x + 0.0, 90}}, gold4);
    }
    return p;
}

// Numbered places for crates, arrows between them.
Picture loading_bay(const Sprite& s) {
    constexpr int wide = 64, high = 44, lane = 26;
    Picture p(s.width, s.height);
    for (int y = 0, i = 1; y + high <= s.height; y += high + lane)
        for (int x = 0; x + wide <= s.width; x += wide + 12, ++i) {
            p.rect(x, y, wide, high, green1), p.rect(x + 2, y + 2, wide - 4, high - 4, lot(i, 1, 2) ? steel1 : night5);
            for (const int corner : {0, wide - 14})
                p.rect(x + corner, y, 14, 3, gold4), p.rect(x + corner, y + high - 3, 14, 3, gold4);
            Picture number(8, 5);
            number.write(0, 0, std::to_string(i), steel4);
            p.paste(enlarged(number, 4), x + wide / 2 - 7, y + 12);
            for (int j = 0; j < 12; ++j)
                for (const int at : {14, 38})
                    p.rect(x + at + (j < 6 ? j : 11 - j), y + high + 7 + j, 4, 1, gold4);
        }
    return p;
}

// Something got out of its tank and went for a walk.
Picture wet_tracks(const Sprite& s) {
    Picture p(s.width, s.height);
    const double middle = s.height / 2.0;
    for (int i = 0; 26 + i * 19 < s.width; ++i) {
        const int x = 16 + i * 19, y = int(middle + (middle - 12) * maths::sin(i * 0.5)) + (i % 2 ? 5 : -5);
        const Colour wet = i < 5 ? green4 : i < 11 ? green3 : green2;
        for (int j = -3; j <= 3; ++j) p.rect(x - 5 + std::abs(j), y + j, 10 - 2 * std::abs(j), 1, wet);
        for (const int toe : {-4, 0, 4}) p.rect(x + 5, y + toe - 1, 5 - std::abs(toe) / 2, 2, wet);
    }
    return p;
}

// What the one behind this door has burnt into the floor, and how far off all others have to stay.
Picture keep_away(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height - 2.0;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = (x + 0.5 - rx) / rx, v = y / ry, out = std::hypot(u, v);
            const double turn = maths::atan2(v, u) / pi;
            const double bolt = std::fabs(std::fmod(turn * 9 + 0.25 * maths::sin(out * 14), 1) - 0.5);
            if (std::fabs(out - 0.94) < 0.05)
                p.dot(x, y, std::fmod(turn * 18, 1) < 0.5 ? gold3 : night2);
            else if (out < 0.8 && bolt < 0.13 * (0.85 - out))
                p.dot(x, y, bolt < 0.05 * (0.85 - out) ? violet3 : night2);
        }
    return p;
}

// Arrows of light along a wall-less corner: this way one gets out.
Picture way_out(const Sprite& s) {
    Picture p(s.width, s.height);
    const double left = 12, right = s.width - 12.0, low = s.height - 18.0;
    const Way way({{right, 0}, {right, low}, {right, low}, {left, low}, {left, low}, {left, low - 26}});
    way.on(p, 7, [&](int x, int y, double off, double along) {
        const double arrow = std::fmod(along + std::fabs(off), 20);
        if (arrow > 5) return;
        const int ago = (s.frame - int((along + std::fabs(off)) / 20) % s.frames + s.frames) % s.frames;
        p.dot(x, y, ago == 0 ? green5 : ago == 1 ? green4 : green2);
    });
    return p;
}

// Both turbines feed the sign in the middle; what they feed it with comes in pushes, like breath.
Picture turbine_pipes(const Sprite& s) {
    Picture p(s.width, s.height);
    const double middle = s.width / 2.0;
    for (const int side : {-1, 1})
        for (int i = 0; i < 3; ++i) {
            const double out = middle - 16 - i * 15, low = s.height - 12.0 - i * 17;
            const Way pipe({{middle + side * out, 0}, {middle + side * out, low}, {middle + side * 40, low}});
            pipe.on(p, 5, [&](int x, int y, double off, double along) {
                const double push = std::fmod(along - s.phase() * 64 + i * 20 + 64, 64);
                const double far = std::fabs(off);
                p.dot(x, y,
                      far > 4                     ? night4
                      : std::fmod(along, 32) < 3  ? steel2
                      : push < 18 && far < 2.5    ? green5
                      : off * side > 1            ? green1
                                                  : green3);
            });
        }
    return p;
}

// Eggs below a pane. One of them is awake.
Picture nursery(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        p.dot(x, y,
              out > 0.97  ? night1
              : out > 0.9 ? steel4
              : out > 0.86 ? night1
              : out > 0.6 ? green1
                          : green2);
    });
    for (int i = 0; i < 7; ++i) {
        const double turn = 2 * pi * i / 6;
        const int x = int(rx + (i < 6 ? rx * 0.56 * maths::cos(turn) : 0)),
                  y = int(ry + (i < 6 ? ry * 0.54 * maths::sin(turn) : 0));
        const bool wakes = i == 2 && s.frame % 8 > 4;
        for (int v = -8; v <= 8; ++v)
            for (int u = -10; u <= 10; ++u) {
                const double out = std::hypot(u / 10.0, v / 8.0);
                if (out <= 1) p.dot(x + u, y + v, out > 0.85 ? green1 : u + 2 * v < -7 ? green5 : u + v > 6 ? green3 : green4);
            }
        p.rect(x - 5, y, 10, wakes ? 4 : 1, wakes ? gold5 : green1);
        if (wakes) p.rect(x - 1, y, 2, 4, night1);
    }
    for (int i = 0; i < 14; ++i) p.rect(int(rx * 1.3) + i, int(ry * 0.4) + i / 2, 3, 1, glass(steel5));
    return p;
}

// It has burst its basin, and now it wants the floor.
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

// The carpet of the offices. Whoever sits here walks round it to fetch coffee.
Picture office_carpet(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = std::min({x, y, s.width - 1 - x, s.height - 1 - y});
            const int u = std::abs(x - s.width / 2), v = std::abs(y - s.height / 2);
            const bool weave = (u + 2 * v) % 36 < 3;
            p.dot(x, y,
                  edge == 0                ? night2
                  : edge == 5 || edge == 6 ? green4
                  : edge < 10              ? green1
                  : weave                  ? green3
                                           : green2);
        }
    return p;
}

// The sea of light round the sanctuary: ring after ring, the further off, the later the evening.
Picture sea_of_light(const Sprite& s) {
    constexpr Colour evening[] = {steel5, gold5, skin5, skin4, red5, violet4, violet3, violet2};
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double u = x - s.x, v = (y - s.y) * 1.4;
            const double out = std::hypot(u, v) + 7 * maths::sin(u * 0.021 + 1) * maths::sin(v * 0.017) +
                               3 * maths::sin(u * 0.07 + v * 0.03);
            const double rings = 1 + out / 118, in = std::fmod(rings, 1);
            const int ring = std::clamp(int(rings), 0, 7);
            const bool crest = (in > 0.08 && in < 0.12) || (in > 0.55 && in < 0.57);
            const bool glint = lot(x / 22, y, 40) == s.frame && x % 22 < 15;
            p.dot(x, y, evening[crest || glint ? std::max(0, ring - 1) : ring]);
        }
    return p;
}

// The last ridge at sunset: the light lies on every ripple of the ground, less with each step away from it.
Picture evening_ground(const Sprite& s) {
    constexpr Colour far_to_near[] = {gold4, skin4, skin3, earth4, skin2, earth3, skin1, earth2, violet1};
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double near = double(y) / s.height, away = std::fabs(x - s.x) / 320;
            const double ripple = maths::sin(x * 0.035 / (0.2 + near) + y * 0.9) + maths::sin(x * 0.011 + y * 0.35);
            const double dark = 7.2 * std::sqrt(near) + 2.2 * away * away + 0.45 * ripple;
            p.dot(x, y, far_to_near[std::clamp(int(dark), 0, 8)]);
        }
    return p;
}

// Both ships hang in space. One sees it past their hulls.
Picture stars_behind(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x)
            if (lot(lot(x, y, 9973), y + x, 500) == 0) p.dot(x, y, lot(x, y, 5) == s.frame ? steel5 : night5);
    for (int i = 0; i < 14; ++i) {
        const int x = lot(i, 3, s.width - 8) + 4, y = lot(i, 7, s.height - 8) + 4;
        p.rect(x - 2, y, 5, 1, steel2), p.rect(x, y - 2, 1, 5, steel2), p.dot(x, y, steel5);
    }
    return p;
}

// The sign of the corporation sends out rings of light.
Picture pulse(const Sprite& s) {
    Picture p(s.width, s.height);
    oval(s, [&](int x, int y, double out) {
        const double ring = std::fmod(out * 3 - s.phase() + 1, 1);
        if (out > 0.5 && ring < 0.16) p.dot(x, y, out > 0.85 ? veil(green3) : out > 0.7 ? glass(green3) : green3);
    });
    return p;
}

// What lies behind the walls: round the headquarters the storeys of its tower, round the prison more cells.
Picture tower_behind(const Sprite& s) {
    const bool cells = s.says("cells");
    const int storey = cells ? 44 : 58, bay = cells ? 30 : 20;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int k = y / storey, j = y % storey, i = x % bay, light = lot(lot(x / bay, k, 997), k, 23);
            if (lot(x / 120, k, 4) == 0) continue;  // here is nothing but rock
            if (j < 4) p.dot(x, y, j == 0 ? night3 : night2);
            if (x % 120 < 3) p.dot(x, y, night2);
            if (cells ? j < 15 || j > 31 || i < 7 || i > 22 || i % 4 == 0 : j < 14 || j > 43 || i < 5 || i > 15) continue;
            p.dot(x, y, light == 0 ? (cells ? gold1 : violet2) : light < 3 && !cells ? violet1 : night2);
        }
    return p;
}

// Round the sewer lie more of its vaults.
Picture vaults_behind(const Sprite& s) {
    constexpr int wide = 134, high = 94;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int row = y / high, i = (x + row % 2 * wide / 2) % wide - wide / 2, j = y % high;
            const double out = j < 56 ? std::hypot(i / 56.0, (j - 56) / 44.0) : std::abs(i) / 56.0;
            if (out > 1)
                p.dot(x, y, j % 9 == 0 ? night1 : earth1);
            else if (out > 0.93)
                p.dot(x, y, night2);
            else if (j > 80 && lot(x / 11, y, 4) == 0)
                p.dot(x, y, green1);
        }
    return p;
}

const Family fortress("stages of the fortress", {{"prop_floor_towpath", towpath},
                                                 {"prop_floor_whirl", whirl},
                                                 {"prop_floor_rill_*", rill},
                                                 {"prop_floor_leading_light_*", leading_light},
                                                 {"prop_floor_stone_face", stone_face},
                                                 {"prop_floor_two_hands", two_hands},
                                                 {"prop_floor_altar_moon", altar_moon},
{"prop_floor_war_map", war_map}, {"prop_floor_belt_lanes", belt_lanes}, {"prop_floor_switch_wires*", switch_wires}, {"prop_floor_chequers", chequers}, {"prop_floor_coat_pattern", coat_pattern}, {"prop_floor_index_cards", index_cards}, {"prop_floor_hangar_leaves", hangar_leaves}, {"prop_floor_taken_things", taken_things}, {"prop_floor_light_through_bars", light_through_bars}, {"prop_floor_paced", paced_floor},
                                                 {"prop_floor_camp", camp}, {"prop_floor_landing_place", landing_place}, {"prop_floor_buried_giant", buried_giant}, {"prop_floor_gleams", gleams}, {"prop_floor_stolen_rugs", stolen_rugs}, {"prop_floor_raid_plan", raid_plan}, {"prop_floor_loading_bay_*", loading_bay}, {"prop_floor_wet_tracks", wet_tracks},{"prop_floor_keep_away", keep_away}, {"prop_floor_way_out", way_out}, {"prop_floor_turbine_pipes", turbine_pipes}, {"prop_floor_nursery", nursery}, {"prop_floor_creepers", creepers}, {"prop_floor_office_carpet", office_carpet},{"prop_floor_smouldering_cracks", smouldering_cracks},{"prop_floor_sea_of_light", sea_of_light},{"prop_floor_evening_ground", evening_ground}, {"prop_floor_behind_stars", stars_behind}, {"prop_floor_pulse", pulse},{"prop_floor_behind_*", tower_behind},
                                                 {"prop_floor_behind_vaults", vaults_behind}});
}
