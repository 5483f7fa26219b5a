// Attacks on panels of the battle's floor. First a warning covers exactly the panels that will be hit; then exactly
// these are hit. One side's floor has 3 x 3 panels (see cell() in strikes.h).
#include <algorithm>

#include "icons.h"
#include "panels.h"
#include "runtime/maths.h"
#include "stages.h"
#include "strikes.h"

namespace {
bool between(int frame, int first, int last) { return frame >= first && frame <= last; }
// The middles of 2 x 2 panels; the origin lies between the lower two.
const std::vector<Point> block{{-21.5, -24}, {-21.5, 0}, {21.5, -24}, {21.5, 0}};

void smoke(Drawing& d, Point at, double wide, int age) {
    Drawing own = layer(d);
    for (int i = -1; i < 2; ++i)
        own.part(flat(age > 1 ? veil(night3) : glass(night3)),
                 ellipse(at.x + i * wide * 0.3, at.y - 4 * age - (i ? 0 : 4), wide * 0.2, wide * 0.14));
    put(d, own.picture);
}
void cracks(Drawing& d, Point at, Colour light, Colour edge) {  // zigzag lines across one panel
    constexpr Point way[] = {{-17, -5}, {-9, 2}, {-3, -3}, {4, 4}, {9, -2}, {17, 5}};
    for (int i = 0; i < 5; ++i)
        for (const auto& [down, c] : {std::pair{1, edge}, std::pair{0, light}})
            d.line({at.x + way[i].x, at.y + way[i].y + down}, {at.x + way[i + 1].x, at.y + way[i + 1].y + down}, c);
    d.line({at.x - 3, at.y - 3}, {at.x + 2, at.y - 8}, light);
    d.line({at.x + 4, at.y + 4}, {at.x - 2, at.y + 8}, light);
}

// ---- Attacks on several of the nine panels ----
void skull_fire(Drawing& d, int number, bool first, int frame) {
    const Point at = cell(number);
    panel_fire(d, at, Ramp::green, first ? 34 : 19 + frame % 2, frame);
    Drawing own = layer(d);
    const Point head = d.place({at.x + (number % 2 ? -16 : 8), at.y - 11.0 - frame % 2});
    put_sign(own.picture, int(head.x), int(head.y), Sign::skull, steel4);
    put(d, own.finish());
}
Picture draw_necro_shape(const Sprite& s) {
    Drawing d = s.drawing();
    const std::vector<int> cells = s.says("z")   ? std::vector{1, 4, 5, 6, 9}
                                   : s.says("h") ? std::vector{1, 2, 3, 5, 7, 8, 9}
                                                 : std::vector{1, 3, 5, 7, 9};
    for (const int number : cells)
        if (s.frame < 8)
            danger(d, cell(number));
        else if (s.frame < 12)
            skull_fire(d, number, s.frame == 8, s.frame);
        else
            embers(d, cell(number), 16, Ramp::green, (s.frame - 11) / 3.0);
    return d.picture;
}
Picture draw_necro_wave(const Sprite& s) {  // all nine panels burn, the right column first
    // The frames in which the left, middle and right column burns.
    constexpr int first[] = {19, 18, 16}, last[] = {21, 20, 17};
    Drawing d = s.drawing();
    for (int number = 1; number < 10; ++number) {
        const int column = (number - 1) / 3;
        if (s.frame < first[column])
            danger(d, cell(number));
        else if (s.frame <= last[column])
            skull_fire(d, number, s.frame == first[column], s.frame);
        else
            smoke(d, cell(number), 30, std::min(3, s.frame - last[column]));
    }
    return d.picture;
}

Picture draw_chaos_wave(const Sprite& s) {  // on all nine panels; the narrow sprite has one column
    Drawing d = s.drawing();
    for (int number = 1; number < 10; ++number) {
        const Point at = cell(number);
        if (s.width < 60 && at.x != 0) continue;
        if (s.frame < 7)
            danger(d, at);
        else if (s.frame < 10)
            panel_fire(d, at, Ramp::violet, s.frame == 7 ? 34 : 20, s.frame);
        else
            embers(d, at, 16, Ramp::violet, (s.frame - 9) / 3.0);
    }
    if (s.frame > 7)  // see-through from here on, so that one sees the fighter
        for (Colour& c : d.picture.pixels) c = c ? glass(c) : c;
    return d.picture;
}

// ---- Attacks on 2 x 2 panels ----
Picture draw_plasma(const Sprite& s) {
    const Ramp ramp = s.says("kaprosaur") ? Ramp::green : Ramp::violet;
    Drawing d = s.drawing();
    for (const Point at : block)
        if (s.frame < 5)
            danger(d, at);
        else if (s.frame < 11)
            panel_fire(d, at, ramp, s.frame == 5 ? 34 : 18 + s.frame % 3, s.frame);
        else
            embers(d, at, 16, ramp, (s.frame - 10) / 4.0);
    return d.picture;
}
Picture draw_warning_cracks(const Sprite& s) {  // comes before the lava: warning, cracks, smoke
    Drawing d = s.drawing();
    for (const Point at : block) {
        danger(d, at);
        if (s.frame > 7) cracks(d, at, s.frame % 2 ? gold5 : gold4, red1);
        if (s.frame > 9) smoke(d, {at.x, at.y - 4}, 22, (s.frame - 10) / 2);
    }
    return d.picture;
}
Picture draw_lava(const Sprite& s) {
    Drawing d = s.drawing();
    for (const Point at : block)
        if (s.frame == 0)
            cracks(d, at, gold5, red3);
        else if (s.frame < 5) {
            panel_fire(d, at, Ramp::red, 40, s.frame + s.number());
            embers(d, {at.x, at.y - 16}, 22, Ramp::gold, s.frame / 6.0, 7);
        } else if (s.frame < 11)
            panel_fire(d, at, Ramp::red, 14 + s.frame % 2, s.frame + s.number());
        else {
            pool(d, at, s.frame < 13 ? glass(night2) : veil(night2), 39, 18);
            if (s.frame == 11) cracks(d, at, red4, red2);
        }
    return d.picture;
}

// ---- Cuts through a row, or from corner to corner ----
Picture draw_sentry(const Sprite& s) {
    const int slope = s.says("top") ? 1 : s.says("bottom") ? -1 : 0;
    const Point middle{s.width / 2.0 - s.x, s.height / 2.0 - s.y};
    Drawing d = s.drawing();
    if (s.frame < 4)
        for (int column = -1; column < 2; ++column) danger(d, {middle.x + 43 * column, middle.y + 24 * column * slope});
    if (s.frame >= 3) {
        constexpr int ages[] = {0, 1, 1, 2, 3, 4, 4};
        streak(d, {middle.x + 66, middle.y + 38.0 * slope}, {middle.x - 66, middle.y - 38.0 * slope}, 17,
               rank(s, Ramp::violet, Ramp::gold, Ramp::red), ages[s.frame - 3]);
    }
    return d.picture;
}

// ---- Attacks on one or two panels ----
Picture draw_bite(Sprite s) {  // jaws above and below two panels snap shut; green drops fly back to the enemy
    s.x += 21;                 // the sprite's origin is the first panel; draw from the middle of both
    Drawing d = s.drawing();
    const bool shut = s.frame > 10;
    if (s.frame > 10 && s.frame < 14) pool(d, {0, 0}, glass(green5), 84, 22);
    const double gum = shut ? 10 : 10.5 + (s.frame % 4 < 2), tooth = shut ? 11 : 7.5;
    for (int side : {-1, 1}) {
        std::vector<Point> row{{-41, side * gum}};
        for (int i = 0; i < 7; ++i) {
            row.push_back({-35.0 + 11.6 * i + side * 2.5, side * (gum - tooth + (i % 3 ? 2 : 0))});
            row.push_back({-29.5 + 11.6 * i + side * 2.5, side * gum});
        }
        row.back().x = 41;
        d.part(s.frame > 13 ? flat(glass(steel4)) : Paint(steel4), polygon(row));
        d.part(green2, limb({{-40, side * gum, 1.2}, {40, side * gum, 1.2}}));
    }
    Drawing over = s.drawing();
    over.picture = d.finish();
    if (s.frame == 11) flash(over, {0, 0}, 18, Ramp::green);
    if (s.frame > 11)
        for (int i = 0; i < 5; ++i)
            over.part(green4, ellipse(6.0 * (s.frame - 11) + 7 * i - 26, -2.0 + 4 * maths::sin(i * 2.1 + s.frame * 0.6),
                                      2.2, 2));
    return over.picture;
}
void ripples(Drawing& d, double wide, int frame) {
    Drawing own = layer(d);
    own.part(flat(blue3), ellipse(0, 4, wide, wide * 0.3));
    own.part(flat(blue5),
             ellipse(0, 4, wide - 1 - frame % 3, wide * 0.3 - 1) - ellipse(0, 4, wide - 3 - frame % 3, wide * 0.3 - 2));
    put(d, own.finish(blue2));
}
// Frames 0-4: a fin circles, 5-8: the head rises, 9-15: the shark bites, then it sinks.
Picture draw_shark(const Sprite& s) {
    Drawing d = s.drawing();
    ripples(d, s.frame < 5 ? 15 : 19, s.frame);
    Drawing own = layer(d);
    const int up = s.frame < 5 ? -1 : s.frame < 9 ? 0 : s.frame < 16 ? 1 : 2;
    if (up < 0) {
        const double a = s.frame * 1.25, x = 9 * maths::cos(a), y = 3 + 2.6 * maths::sin(a);
        own.part(blue3, maths::sin(a) < 0 ? polygon({{x - 4, y}, {x + 4, y - 9}, {x + 5, y}})
                                          : polygon({{x + 4, y}, {x - 4, y - 9}, {x - 5, y}}));
    } else if (up == 0) {
        const double nose = 4.0 * (s.frame - 5);
        own.part(blue4, smooth({{-13, 5}, {-8, -1}, {0, -3 - nose * 0.4}, {8, -1}, {13, 5}}));
        if (s.frame > 6) own.part(blue3, smooth({{-6, 2}, {-3, -nose}, {0, -3 - nose}, {3, -nose}, {6, 2}}));
    } else {
        const double sink = up == 2 ? 9.0 * (s.frame - 15) : 0;
        const double open = s.frame > 12 ? 0.8 : 6.5;
        own.pair(blue3, polygon({{9, -6 + sink}, {18, -1 + sink}, {10, 0 + sink}}));
        own.part(blue3, smooth({{-11, 6},
                                {-11, -12 + sink},
                                {-8, -24 + sink},
                                {0, -35 + sink},
                                {8, -24 + sink},
                                {11, -12 + sink},
                                {11, 6}}));
        own.part(inside(flat(steel4)), smooth({{-7, 6}, {-8, -9 + sink}, {8, -9 + sink}, {7, 6}}));
        own.part(inside(flat(red1)), ellipse(0, -15 + sink, 8, open));
        for (int i = -2; i < 3; ++i)
            for (int side : {-1, 1})
                own.part(inside(flat(steel5)), polygon({{i * 3.0 - 1.5, -15 + sink + side * open},
                                                        {i * 3.0 + 1.5, -15 + sink + side * open},
                                                        {i * 3.0, -15 + sink + side * (open - 4)}}));
        own.bar(-7, -26 + sink, 2, 2, night1);
        own.bar(5, -26 + sink, 2, 2, night1);
    }
    Picture p = own.finish();
    p.rect(0, int(s.y) + 7, s.width, s.height, clear);
    put(d, p);
    if (s.frame > 4)
        for (int i = -3; i < 4; ++i)
            d.part(flat(i % 2 ? steel5 : blue5), ellipse(i * 5.0, 5 + (s.frame + i) % 2, 3, 2.2));
    return d.picture;
}
Picture draw_drench(const Sprite& s) {  // frames 0-13: a bubble grows, 14-22: a column of water, then drops
    Drawing d = s.drawing();
    if (s.frame < 14) {
        const double r = 5 + 0.75 * s.frame, wobble = 1.2 * maths::sin(s.frame * 1.3);
        Drawing own = layer(d);
        own.part(flat(veil(blue4)), ellipse(0, 7 - r, r + wobble, r - wobble));
        own.part(flat(blue4),
                 ellipse(0, 7 - r, r + wobble, r - wobble) - ellipse(0, 7 - r, r + wobble - 1.8, r - wobble - 1.8));
        own.part(flat(steel5), ellipse(-r * 0.4, 7 - r * 1.45, 1.7, 1.3));
        outline(own.picture, blue2);
        put(d, own.picture);
    } else if (s.frame < 23) {
        spout(d, {0, 7}, s.frame < 20 ? 44 : 44 - 7 * (s.frame - 19), 22, s.frame);
    }
    if (s.frame == 14 || s.frame > 22)
        embers(d, {0, -12}, 22, Ramp::blue, s.frame == 14 ? 0.1 : (s.frame - 21) / 5.0, 14);
    return d.picture;
}
// A burst of water. In the attack of the shark ("jet" in the sprite's name), bubbles rise for 15 frames before it.
Picture draw_fountain(const Sprite& s) {
    const int strikes = s.says("jet") ? 15 : 0, age = s.frame - strikes;
    Drawing d = s.drawing();
    if (age < 0) {
        ripples(d, 15 + 0.4 * s.frame, s.frame);
        for (int i = 0; i < 2 + s.frame / 2; ++i)
            d.part(flat(i % 2 ? steel5 : blue5), ellipse(-13 + i * 11 % 27, 2 + i * 5 % 7, 1.6, 1.4));
    } else if (age < 3) {
        spout(d, {0, 7}, (s.y + 2) * (age < 2 ? 1 : 0.5), 29, s.frame);
    } else {
        embers(d, {0, -8}, 24, Ramp::blue, (age - 2) / 3.0, 14);
    }
    return d.picture;
}
Picture draw_spear_rain(const Sprite& s) {  // eight thrusts into one panel, each of 10 frames
    Drawing d = s.drawing();
    const int beat = s.frame % 10, last = s.frame >= 70;
    const bool down = beat > 5 || (last && s.frame > 75);
    const double lift = down ? 0 : 26 - (beat < 2 ? 8 : 0);
    if (down) pool(d, {0, 1}, glass(violet5), 36, 14);
    Drawing own = layer(d);
    own.part(violet2, limb({{0, -26 - lift, 1.5}, {0, -66 - lift, 1.5}}));
    own.part(steel4, polygon({{0, (down ? 3 : 0) - lift},
                              {5.5, -19 - lift},
                              {2.4, -28 - lift},
                              {-2.4, -28 - lift},
                              {-5.5, -19 - lift}}));
    own.part(inside(flat(violet4)), polygon({{0, -6 - lift}, {1.4, -19 - lift}, {0, -25 - lift}, {-1.4, -19 - lift}}));
    own.part(gold4, limb({{-5, -29 - lift, 1.3}, {5, -29 - lift, 1.3}}));
    put(d, own.finish());
    if (down)
        flash(d, {0, 1}, beat == 6 ? 15 : 10, Ramp::violet, 12 * beat);
    else if (beat > 3)
        flash(d, {0, -2 - lift}, 6, Ramp::violet);
    return d.picture;
}
Picture draw_dark_bolt(const Sprite& s) {  // lightning that runs horizontally through the lane
    Drawing d = s.drawing();
    if (s.frame == 0)
        flash(d, {0, 0}, 6, Ramp::violet);
    else if (s.frame < 5) {
        flash(d, {0, 0}, 7 + s.frame % 2, Ramp::violet, 20 * s.frame);
        for (int side : {-1, 1})
            bolt(d, {0, 0}, {side * (6.0 + 3 * s.frame), side * (s.frame % 2 ? 5.0 : -5.0)}, 0.5, Ramp::violet,
                 s.frame + side);
    } else if (s.frame < 11) {
        pool(d, {0, 4}, glass(violet4), 44, 14);
        bolt(d, {34, 0}, {-34, 0}, 4, Ramp::violet, s.frame / 2, 7);
        flash(d, {0, 0}, 12, Ramp::violet, 20 * s.frame);
    } else if (s.frame == 11)
        threads(d, {32, 0}, {-32, 0}, 8, Ramp::violet, 1);
    return d.picture;
}
Picture draw_thunder(const Sprite& s) {
    Drawing d = s.drawing();
    const double sky = 2.0 - s.y;
    if (s.frame < 7) {
        pool(d, {0, 0}, veil(gold5), 12 + 5 * s.frame, 4 + s.frame);
        bolt(d, {14, sky}, {0, 0}, 0.5, Ramp::gold, 0);
    } else if (s.frame < 28) {
        const int way = (s.frame - 7) / 3;
        pool(d, {0, 0}, glass(gold5), 54, 14);
        bolt(d, {14.0 - 7 * (way % 5), sky}, {0, 0}, way % 2 ? 4 : 6, Ramp::gold, way);
        flash(d, {0, 0}, 21, Ramp::gold, 25 * way);
    } else {
        pool(d, {0, 0}, veil(gold4), 40, 10);
        embers(d, {0, -6}, 30, Ramp::gold, s.frame == 28 ? 0.4 : 0.8, 14);
    }
    return d.picture;
}
Picture draw_strike(const Sprite& s) {  // thunder without the 7 frames of warning
    Sprite bolt = s;
    bolt.frame += 7;
    return draw_thunder(bolt);
}
Picture draw_bolt_blast(const Sprite& s) {
    Drawing d(s.width, s.height, {s.x + 160.0, double(s.y)});  // (0, 0) is the enemy, 160 px right of the attacker
    const double sky = 2.0 - s.y;
    if (s.frame < 3) bolt(d, {-154, -34}, {-6, sky + 6}, s.frame == 0 ? 0.5 : 1.6, Ramp::gold, s.frame);
    if (s.frame == 0)
        bolt(d, {6, sky}, {0, 0}, 0.5, Ramp::gold, 0);
    else if (s.frame < 6) {
        const int way = (s.frame - 1) / 2;
        pool(d, {0, 0}, glass(gold5), 44, 9);
        bolt(d, {6.0 - 9 * way, sky}, {0, 0}, way == 2 ? 2.6 : 4, Ramp::gold, way);
        flash(d, {0, 0}, way == 2 ? 11 : 15, Ramp::gold, 25 * way);
    } else {
        pool(d, {0, 0}, veil(gold4), 28, 6);
        embers(d, {0, -6}, 24, Ramp::gold, s.frame == 6 ? 0.4 : 0.8);
    }
    return d.picture;
}

// ---- Breath and beams ----
// Frames 0 to 6: the dragon breathes in, 7: a flash, 8 to 12: one long flame through the lane, 13 to 17: shreds of it.
Picture draw_dragon_breath(const Sprite& s) {
    const std::string rank = s.says("zx") ? "_zx" : s.says("ex") ? "_ex" : "";
    const Ramp ramp = rank.empty() ? Ramp::red : rank == "_ex" ? Ramp::gold : Ramp::violet;
    const double size = s.y / 60.0;
    const Point mouth{-12 * size, -25 * size};
    Drawing d = s.drawing();
    d.picture = sprite_art("dragon_breathing" + rank, s.width, s.height, s.x, s.y, s.frame, s.frames);
    if (s.frame < 7) return d.picture;
    if (s.frame == 7) {
        flash(d, mouth, 14, Ramp::gold);
    } else if (s.frame < 13) {
        const double end = 6.0 - s.x, far = mouth.x - end;
        const auto tongue = [&](double wide, double length, Colour c) {
            std::vector<Point> upper, lower;
            for (int i = 0; i <= 9; ++i) {
                const double t = i / 9.0, half = (3 + 15 * t) * wide, x = mouth.x - far * length * t,
                             lick = (i + s.frame) % 2 ? 1.18 : 0.9;
                upper.push_back({x, mouth.y + 6 * t - half * lick});
                upper.push_back({x - far * 0.012, mouth.y + 6 * t - half * 0.7});
                lower.insert(lower.begin(), {x, mouth.y + 6 * t + half * (2.08 - lick)});
                lower.insert(lower.begin(), {x - far * 0.012, mouth.y + 6 * t + half * 0.7});
            }
            upper.push_back({mouth.x - far * length - 5 * wide, mouth.y + 4});
            upper.push_back({mouth.x - far * length + 4, mouth.y + 9});
            upper.insert(upper.end(), lower.begin(), lower.end());
            return std::pair{c, polygon(upper)};
        };
        Drawing own = layer(d);
        const bool red = ramp == Ramp::red;
        bool first = true;  // the first tongue is the outline, the others are painted inside it
        for (const auto& [c, shape] :
             {tongue(1, 0.96, of(ramp, red ? 4 : 3)), tongue(0.72, 0.9, red ? gold4 : of(ramp, 4)),
              tongue(0.46, 0.8, red ? gold5 : of(ramp, 5)), tongue(0.24, 0.62, steel5)}) {
            own.part(first ? flat(c) : inside(flat(c)), shape);
            first = false;
        }
        put(d, own.finish());
        embers(d, {end + 40, mouth.y + 20}, 30, Ramp::gold, (s.frame - 7) / 7.0, 7);
    } else if (s.frame < 18) {  // the flame breaks into shreds
        Drawing own = layer(d);
        for (int i = 0; i < 6; ++i) {
            const double x = mouth.x - 18 - 26.0 * i - 3 * (s.frame - 13), y = mouth.y + 1.2 * i + (i % 2 ? 4 : -4),
                         r = (3 + 0.8 * i) * (18 - s.frame) / 5;
            own.part(flat(i % 2 ? of(ramp, 4) : gold4),
                     smooth({{x + r * 2, y}, {x, y - r}, {x - r * 2.4, y - r * 0.4}, {x, y + r * 0.8}}));
        }
        put(d, own.finish());
    } else {
        smoke(d, {mouth.x - 4, mouth.y - 4}, 16, 1);
    }
    return d.picture;
}
Picture draw_lane_beam(const Sprite& s) {
    const Ramp ramp = s.says("vessel") ? Ramp::teal : Ramp::gold;
    const int first = 6, last = s.says("vessel") ? 20 : 16;
    const double right = s.says("vessel") ? 142 : s.width - s.x - 14.0,
                 left = 6.0 - s.x;  // `right`: x of the muzzle, `left`: x of the lane's far end
    Drawing d = s.drawing();
    if (between(s.frame, first, last))
        beam(d, {right, 0}, left, 18, ramp, s.frame);
    else if (s.frame < first)
        for (double x = right; x > left; x -= 22) d.line({x, 0}, {x - 6 - s.frame, 0}, of(ramp, 5));
    else if (s.frame < last + 4)
        threads(d, {right, 0}, {left, 0}, 7, ramp, s.frame - last - 1);
    return d.picture;
}

// ---- Thrown at a panel ----
Picture draw_micro_bomb(const Sprite& s) {  // hits its own panel and the four next to it
    Drawing d = s.drawing();
    if (s.frame < 8) {
        Drawing own = layer(d);
        const double fuse = 9 - s.frame;
        own.part(earth4, path({{2, -6, 1}, {4, -7 - fuse * 0.5, 1}, {4 + fuse * 0.6, -8 - fuse * 0.5, 0.9}}));
        own.part(steel1, ellipse(0, 0, 7.5, 7.5));
        own.part(s.frame % 2 ? red4 : red3, ellipse(0, 0, 3, 3));
        put(d, own.finish());
        flash(d, {4 + fuse * 0.6, -8 - fuse * 0.5}, 5, Ramp::gold, 30 * s.frame);
        return d.picture;
    }
    constexpr Point cross[] = {{0, -24}, {-43, 0}, {43, 0}, {0, 0}, {0, 24}};
    constexpr double ages[] = {0, 1, 1.2, 1.5, 2, 2.5, 3.6, 5};
    for (const Point at : cross) {
        if (s.frame < 14) glow(d, at, gold5, 44, 24, 0.5);
        blast(d, at, 12, Ramp::red, ages[s.frame - 8]);
    }
    return d.picture;
}
Picture draw_bomb_mark(const Sprite& s) {  // warns of the micro bomb on the panels that it will hit
    Drawing d = s.drawing();
    for (const int number : {2, 4, 5, 6, 8}) danger(d, cell(number));
    return d.picture;
}
// Frames 0-11: the fist falls and its shadow grows, 12-20: the fist has landed, then it sinks into the floor.
Picture draw_falling_fist(const Sprite& s) {
    Drawing d = s.drawing();
    const double near = std::min(1.0, s.frame / 12.0);
    if (s.frame < 12)
        pool(d, {-2, 9}, glass(night1), 10 + 30 * near, 4 + 8 * near);
    else if (s.frame < 21) {
        pool(d, {-2, 8}, glass(violet5), 50, 14);
        cracks(d, {-4, 8}, violet5, violet2);
    }
    Drawing own = layer(d);
    const double away = s.frame < 12 ? 1 - near : 0, sink = s.frame > 20 ? 2.4 * (s.frame - 20) : 0;
    fist(own, {-2 + 14 * away, -1 - 6 * away + sink}, 6 + 6 * near, violet3, 180);
    Picture p = own.finish();
    if (s.frame > 20) p.rect(0, s.y + 10, s.width, s.height, clear);
    if (s.frame < 2 || s.frame > 26)
        for (Colour& c : p.pixels) c = c ? glass(c) : c;
    if (s.frame >= 12 && s.frame < 21) flash(d, {-13, 0}, s.frame < 15 ? 18 : 14, Ramp::violet, 9 * s.frame);
    put(d, p);
    return d.picture;
}

// ---- Light round a panel ----
// A panel's floor turns to glowing honeycomb, from which light rises. Frames 0 to 9 announce it: the rim is drawn.
Picture draw_photon_field(Sprite s) {
    const bool hers = s.says("skill");
    const Ramp ramp = hers ? Ramp::teal : Ramp::violet;
    if (hers) s.y += 12;
    Drawing d = s.drawing();
    Picture& p = d.picture;
    const int foot = s.y + 10, left = s.x - 20;  // the panel's lower left corner
    const int end = s.frames - 10;               // the frame in which the light begins to sink
    const double drawn = std::min(1.0, (s.frame + 1) / 10.0),
                 strong = s.frame < 10    ? 0
                          : s.frame < end ? std::min(1.0, (s.frame - 8) / 3.0)
                                          : std::max(0.0, 1 - (s.frame - end + 1) / 9.0);
    // An enemy's field is low, so as not to cover the row behind.
    const double high = strong * (hers ? s.y - 14 : 20);
    if (s.frame < 10 && !hers) danger(d, {0, 0});
    for (int y = foot - 20; y < foot; ++y)
        for (int x = 1; x < 40; ++x) {
            const Comb comb = honeycomb(x - 20, (y - foot) * 1.5, 10);
            const double lit = 0.5 + 0.5 * maths::sin(0.45 * s.frame + comb.cell * 2.3);
            if (strong > 0)
                p.dot(left + x, y,
                      comb.edge < 0.7 ? thin(of(ramp, 5), 0.3 + 0.7 * strong)
                                      : thin(of(ramp, lit > 0.75  ? 5
                                                      : lit > 0.3 ? 4
                                                                  : 3),
                                             0.35 + 0.6 * strong));
            else if (hers)  // announces the heroine's field
                p.dot(left + x, y, comb.edge < 0.8 ? thin(of(ramp, 5), 0.8 * drawn) : thin(of(ramp, 3), 0.5 * drawn));
        }
    for (int up = 0; up < high; ++up)  // a curtain of light, which thins out upwards
        for (int x = 1; x < 40; ++x) {
            const int ray = lot(x, 3, 7);
            const double thins = 1 - up / high, rising = std::fmod(up + 400 - 2.0 * s.frame + lot(x, 5, 40), 40);
            const bool mote = ray < 2 && rising < 3;
            const double cover = mote ? 1
                                      : (ray == 2   ? 0.5
                                         : ray == 3 ? 0.32
                                                    : 0.2) *
                                            thins * (x < 3 || x > 37 ? 1.8 : 1);
            const int y = foot - 21 - up;
            if (cover > 0.03) p.dot(left + x, y, thin(mote ? steel5 : of(ramp, 5), cover));
        }
    const int length = int(2 * (41 + 22) * drawn);  // how many pixels of the panel's rim are drawn so far
    for (int i = 0; i < length; ++i) {
        const int x = i < 41    ? i
                      : i < 63  ? 40
                      : i < 104 ? 103 - i
                                : 0,
                  y = i < 41    ? 0
                      : i < 63  ? i - 41
                      : i < 104 ? 21
                                : 125 - i;
        p.rect(left + x, foot - 21 + y, 1, 1, i > length - 6 && drawn < 1 ? steel5 : of(ramp, 5));
    }
    return p;
}
// How wide the judgement's shaft of light is, from 0 to 1: it opens in frames 0 to 3 and closes from frame 11 on.
double shaft_width(const Sprite& s) {
    if (s.frame == 0) return 0.03;
    if (s.frame < 4) return 0.3 * s.frame;
    return s.frame < 11 ? 1 : std::max(0.03, 0.66 - 0.33 * (s.frame - 11));
}
// An eye in the shaft of light looks down. If the judgement fails, it hardly opens, and cracks.
Picture draw_judgement(const Sprite& s) {
    const bool fails = s.says("fail");
    const Ramp ramp = fails ? Ramp::violet : Ramp::gold;
    Drawing d = s.drawing();
    const double open = shaft_width(s), half = (s.width / 2.0 - 3) * open, top = 1.0 - s.y;
    if (open > 0.8)
        for (int i = 0; i < 7; ++i) {  // short rays that fall through the shaft
            const double x = (i - 3) * half * 0.24, y = top + (i * 37 + s.frame * 11) % 96;
            d.line({x, y}, {x * 1.1, y + 12}, i % 2 ? steel5 : of(ramp, 5));
        }
    if (s.frame < 3 || s.frame > 11) return d.picture;
    constexpr double y = -58, w = 25, h = 13;
    const double shut = s.frame == 3 ? 0.8 : s.frame == 11 ? 0.7 : fails ? 0.5 : s.frame == 4 ? 0.4 : 0.12;
    if (!fails && shut < 0.5)
        for (int i = 0; i < 12; ++i) {  // a crown of rays
            const Shape ray = polygon({{-2.6, -20}, {0, i % 2 ? -27.0 : -33.0}, {2.6, -20}});
            d.part(flat(of(ramp, i % 2 ? 4 : 5)), ray.turned(30 * i).scaled(1.12, 0.76).moved(0, y));
        }
    const auto lids = [&](double upper) {  // the eye down from there: -1 its upper edge, 1 its lower one
        return smooth({{-w, y},
                       {-w * 0.5, y + upper * h * 0.75},
                       {0, y + upper * h},
                       {w * 0.5, y + upper * h * 0.75},
                       {w, y},
                       {w * 0.5, y + h * 0.75},
                       {0, y + h},
                       {-w * 0.5, y + h * 0.75}});
    };
    Drawing own = layer(d);
    own.part(flat(steel5), lids(-1));
    own.part(inside(flat(of(ramp, 2))), ellipse(0, y + 1, 10.6, 10.6));
    own.part(inside(flat(of(ramp, 3))), ellipse(0, y + 1, 9.4, 9.4));
    own.part(inside(flat(of(ramp, 4))), ellipse(0, y + 1, 7, 7.6));
    own.part(inside(flat(night1)), ellipse(0, y + 1, 2.2, 7.6));
    own.part(inside(flat(of(ramp, 3))), lids(-1) - lids(2 * shut - 1));  // the upper lid
    own.part(inside(flat(of(ramp, 4))), lids(-1) - lids(-0.72));
    outline(own.picture, night1);
    outline(own.picture, of(ramp, 4));
    put(d, own.picture);
    if (shut < 0.6) d.bar(3, y - 3 + (fails ? 4 : 0), 2, 2, steel5);
    if (s.frame == 8 && !fails) {
        d.part(flat(glass(steel5)), polygon({{-3, y + 15}, {3, y + 15}, {17, 2}, {-17, 2}}));
        flash(d, {0, y + 4}, 13, ramp);
    }
    if (fails && s.frame > 6) {
        d.line({-9, y - 12}, {-3, y - 4}, night1);
        d.line({-3, y - 4}, {-7, y + 2}, night1);
        d.line({-7, y + 2}, {0, y + 12}, night1);
    }
    return d.picture;
}
Picture draw_judgement_shaft(const Sprite& s) {
    const Ramp ramp = s.says("fail") ? Ramp::violet : Ramp::gold;
    Drawing d = s.drawing();
    const double open = shaft_width(s), half = (s.width / 2.0 - 3) * open, top = 1.0 - s.y;
    const auto shaft = [&](double wide) {
        return polygon({{-wide * 0.62, top}, {wide * 0.62, top}, {wide, 0}, {0, 5}, {-wide, 0}});
    };
    if (open < 0.1) return light(d, box(-1, top, 1, 2), ramp), d.picture;
    for (const auto& [c, wide] : {std::pair{veil(of(ramp, 5)), half}, {glass(of(ramp, 5)), half * 0.7}}) {
        d.part(edgeless(c), shaft(wide));
    }
    return d.picture;
}

const Family panels({
    {"spr_necro_blast_*", draw_necro_shape},
    {"spr_necro_blast", draw_necro_wave},
    {"spr_ultimate_chaos*", draw_chaos_wave},
    {"spr_particle_4_panel*", draw_plasma},
    {"spr_particle_4_panel_kerberos", draw_warning_cracks},
    {"spr_lava_field_*", draw_lava},
    {"spr_sentry_slash_*", draw_sentry},
    {"spr_draining_bite", draw_bite},
    {"spr_shark_attack", draw_shark},
    {"spr_drench_bubble", draw_drench},
    {"spr_aqua_jet_blast", draw_fountain},
    {"spr_drench_effect", draw_fountain},
    {"spr_phantom_spear", draw_spear_rain},
    {"spr_darkbolt", draw_dark_bolt},
    {"spr_thunder_200x200", draw_thunder},
    {"sparks_elecboomerang", draw_strike},
    {"spr_boltblast", draw_bolt_blast},
    {"spr_dragon_flamethrower*", draw_dragon_breath},
    {"spr_vessel_laser", draw_lane_beam},
    {"spr_laserbeam", draw_lane_beam},
    {"spr_micro_bomb", draw_micro_bomb},
    {"spr_tile_hazard_2", draw_bomb_mark},
    {"spr_phase_punch_boss", draw_falling_fist},
    {"spr_photonfield", draw_photon_field},
    {"spr_photonfield_skill", draw_photon_field},
    {"spr_judgement_overlay", draw_judgement},
    {"spr_judgement_overlay_fail", draw_judgement},
    {"spr_judgement_*", draw_judgement_shaft},
});
}
