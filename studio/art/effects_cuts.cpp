// Cuts: swings of swords and other blades, drawn as arcs of light.
#include <algorithm>

#include "enemies.h"
#include "runtime/maths.h"
#include "strikes.h"

namespace {
// An arc as large as the picture. `blow` 0 cuts downwards, 1 back upwards, 2 round the front.
Arc across(const Sprite& s, int blow = 0, double thick = 0.3) {
    constexpr double from[] = {170, 190, 250}, turn[] = {230, -230, 230};
    const double wide = s.width / 2.0 - 3, high = s.height / 2.0 - 3;
    return {{s.width / 2.0 - s.x, s.height / 2.0 - s.y},
            wide,
            high,
            from[blow],
            turn[blow],
            std::min(wide, high) * 2 * thick};
}

Picture draw_cut(const Sprite& s) {
    const Ramp ramp = s.says("electric") ? Ramp::gold : s.says("starlight") ? Ramp::blue : Ramp::teal;
    constexpr int ages_of_4[] = {1, 2, 3, 5};  // the `age` for slash() in each frame of a sprite that has only four
    Drawing d = s.drawing();
    const Arc arc = across(s);
    const bool at_once = s.says("echo") || s.says("2");  // these hit in their first frame, without a glint before
    slash(d, arc, ramp, s.frames == 4 ? ages_of_4[s.frame] : s.frame + at_once);
    if (s.says("starlight") && s.frame > 1)
        for (int i = 0; i < 5; ++i) {
            const double a = (arc.from + arc.turn * (0.2 + 0.17 * i)) * pi / 180, r = (s.frame + i) % 2 ? 3 : 5;
            flash(d, {arc.middle.x + (arc.wide - 4) * maths::cos(a), arc.middle.y + (arc.high - 4) * maths::sin(a)}, r,
                  ramp);
        }
    return d.picture;
}

Picture draw_guardian(const Sprite& s) {  // three cuts of 7 frames each; the last one is the strongest
    Drawing d = s.drawing();
    const int blow = std::min(2, s.frame / 7), age = s.frame - 7 * blow;
    slash(d, across(s, blow, blow == 2 ? 0.36 : 0.28), Ramp::teal, age);
    if (blow == 2 && age > 0)
        embers(d, {s.width / 2.0 - s.x, s.height / 2.0 - s.y}, s.width * 0.5, Ramp::teal, age / 6.0, 14);
    return d.picture;
}

// Frames 0 to 6: a spark draws a burning line. 7 to 9: the blade cuts along it. Then thin lines and embers.
Picture draw_fire_slash(const Sprite& s) {
    const Ramp ramp = rank(s, Ramp::red);
    Drawing d = s.drawing();
    const Arc arc{{0, 2}, 55, 24, 172, 215, 21};
    if (s.frame < 7) {
        std::vector<Joint> line;
        const double reach = 0.12 + 0.08 * s.frame;
        for (double way = 0; way <= reach; way += 0.02) {
            const double a = (arc.from + arc.turn * way) * pi / 180;
            line.push_back({arc.middle.x + arc.wide * maths::cos(a), arc.middle.y + arc.high * maths::sin(a),
                            0.4 + 0.9 * way / reach});
        }
        Drawing thin = s.drawing();
        thin.part(flat(ramp == Ramp::red ? gold5 : of(ramp, 5)), path(line));
        d.picture.paste(thin.finish(), 0, 0);
        flash(d, {line.back().x, line.back().y}, 5, ramp);
    } else if (s.frame < 10) {
        slash(d, arc, ramp, s.frame < 9 ? 1 : 2);
    } else {
        slash(d, arc, ramp, s.frame < 12 ? 3 : 4);
        embers(d, {20, 0}, 34, ramp == Ramp::red ? Ramp::gold : ramp, (s.frame - 9) / 5.0);
    }
    return mirrored(d.picture);
}

Picture draw_flying_cut(const Sprite& s) {  // a flying arc that keeps its shape; only a glint runs along it
    const bool flux = s.says("flux");
    const Ramp ramp = flux ? Ramp::blue : Ramp::teal;
    Drawing d = s.drawing();
    const double size = s.width / 56.0;
    const Arc arc{{-6 * size, 0}, 30 * size, 21 * size, -118, 230, 15 * size};
    for (int echo = 2; flux && echo > 0; --echo) {
        Drawing behind = layer(d);
        Arc small = arc;
        small.middle.x -= 7 * echo;
        small.high -= 2 * echo;
        small.thick -= 5;
        slash(behind, small, ramp, 1);
        for (Colour& c : behind.picture.pixels) c = c == clear || c == night1 ? clear : echo == 1 ? glass(c) : veil(c);
        put(d, behind.picture);
    }
    slash(d, arc, ramp, 1);
    const double a = (arc.from + arc.turn * (0.2 + 0.75 * s.phase())) * pi / 180;
    flash(d, {arc.middle.x + (arc.wide - 3) * maths::cos(a), (arc.high - 3) * maths::sin(a)}, 6 * size, ramp);
    return d.picture;
}
Picture draw_cross(const Sprite& s) {  // two crossed blades of light that fly to the left
    Drawing d = s.drawing();
    const auto blade = [](double side, double thin) {
        std::vector<Joint> line;
        for (int i = 0; i <= 14; ++i) {
            const double t = i / 14.0, back = 20 - 36 * t - 7 * maths::sin(pi * t);
            line.push_back(
                {back, side * (-23 + 46 * t), std::max(0.3, (0.6 + 3.4 * maths::sin(pi * maths::pow(t, 1.4))) * thin)});
        }
        return path(line);
    };
    Drawing own = layer(d);
    for (double side : {-1, 1}) own.part(flat(teal3), blade(side, 1));
    for (double side : {-1, 1}) {
        own.part(inside(flat(teal5)), blade(side, 0.72));
        own.part(inside(flat(steel5)), blade(side, 0.5));
    }
    put(d, own.finish());
    flash(d, {-5, 0}, s.frame % 2 ? 9 : 7, Ramp::teal, 22 * s.frame);
    return d.picture;
}
Picture draw_relic_swing(Sprite s) {  // a sword of light that swings back and forth; its tip hits
    s.x += 50;
    const Ramp ramp = s.says("red") ? Ramp::red : s.says("green") ? Ramp::green : Ramp::gold;
    Drawing d = s.drawing();
    const double lean = 16 * s.wave();
    slash(d, {{-28, 0}, 44, 37, -60 - 8 * s.wave(), -230, 13}, ramp, 1);
    Drawing own = layer(d);
    const auto at = [&](const Shape& shape) { return shape.turned(lean, {-24, 0}); };
    own.part(of(ramp, 4), at(polygon({{-70, 0}, {-56, -5}, {-2, -4}, {-2, 4}, {-56, 5}})));
    own.part(inside(flat(steel5)), at(polygon({{-68, 0}, {-56, -3}, {-2, -2}, {-2, 1}, {-56, 1}})));
    own.part(steel3, at(limb({{-1, -10, 2}, {0, 0, 2.6}, {-1, 10, 2}})));
    own.part(steel2, at(limb({{2, 0, 2}, {12, 0, 1.8}})));
    own.part(of(ramp, 4), at(ellipse(15, 0, 2.8, 2.8)));
    put(d, own.finish());
    return d.picture;
}
Picture draw_stab(const Sprite& s) {  // two knives that stab through the fighter
    constexpr int ages[] = {0, 0, 0, 1, 1, 1, 2, 2, 2, 3};
    Drawing d = s.drawing();
    if (s.frame < 3) {  // the knives are drawn and point at the fighter
        pool(d, {0, 8}, glass(red4), 40, 6);
        Drawing own = layer(d);
        for (const double y : {-9.0, 1.0}) {
            const double x = 16 + 3 * s.frame;
            own.part(steel5,
                     polygon({{x, y}, {x + 7, y - 2.2}, {x + 14, y - 1.6}, {x + 14, y + 1.6}, {x + 7, y + 1.6}}));
            own.part(red3, limb({{x + 15, y, 1.6}, {x + 21, y, 1.4}}));
        }
        put(d, own.finish());
    }
    thrust(d, {34, -4}, {-30, -4}, Ramp::red, ages[s.frame]);
    return d.picture;
}
// A vine that waits at the right end of the lane, rears up, whips through the whole lane and falls back.
Picture draw_vine(const Sprite& s) {
    const int age = s.frame, rears = age > 0 && age < 9 ? age : 0;
    const int pose = age == 0 ? 0 : rears ? 1 : age < 11 ? age - 6 : 5 + (age - 11) / 2;
    // How far the vine reaches in each pose. In 3 and 4 it strikes, in 5 and 6 it trembles.
    constexpr double reach[] = {0, -0.12, 0.5, 1, 1, 0.96, 0.98, 0.7, 0.4, 0.12};
    const double out = reach[pose], whip = std::max(0.0, out);
    const bool strikes = pose == 3 || pose == 4;
    // The stalk is a mix of two shapes: `coiled`, an S that stands on its root, and an arc at
    // chest height to the lane's far end.
    constexpr Point coiled[] = {{66, 10}, {56, 7}, {62, 2}, {68, -2}, {60, -7}, {53, -9}};
    std::vector<Joint> stalk;
    for (int i = 0; i <= 20; ++i) {
        const double t = i / 20.0, at = t * 4.999;
        const Point a = coiled[int(at)], b = coiled[int(at) + 1];
        const Point rest = mix(a, b, at - int(at)), far{66 - 138 * t, 10 - 36 * t * (1 - t) - 9 * t +
                                                                          (pose == 5   ? 1.5
                                                                           : pose == 6 ? -1.5
                                                                                       : 0) *
                                                                              maths::sin(9 * t)};
        const Point p = mix({rest.x - std::min(0.0, out) * 60 * t, rest.y}, far, whip);
        stalk.push_back({p.x, p.y, 4.4 - 2.8 * t});
    }
    const Joint bud = stalk.back();
    Drawing d = s.drawing();
    if (strikes) {
        std::vector<Point> smear;
        for (const Joint& j : stalk) smear.push_back({j.x, j.y - 1});
        for (int i = 20; i >= 0; --i)
            smear.push_back({stalk[std::size_t(i)].x, stalk[std::size_t(i)].y - 12 * maths::sin(pi * i / 20)});
        Drawing own = layer(d);
        own.part(flat(green4), polygon(smear));
        own.part(inside(flat(steel5)), polygon(smear).scaled(0.92, 0.8, {0, -6}));
        put(d, own.finish());
    }
    Drawing own = layer(d);
    own.part(earth2, ellipse(66, 12, 9, 3));
    for (std::size_t i = 0; i < 20; ++i) {
        Paint skin(green3);
        skin.edge = i == 0;
        own.part(skin, limb({stalk[i], stalk[i + 1]}));
    }
    for (std::size_t i = 3; i < 19; i += 3) {
        const Joint j = stalk[i];
        const double side = i % 2 ? 1 : -1;
        own.part(green4, polygon({{j.x - 1.5, j.y + side * j.radius * 0.6},
                                  {j.x + 1.5, j.y + side * j.radius * 0.6},
                                  {j.x, j.y + side * (j.radius + 3)}}));
    }
    own.part(red3, ellipse(bud.x, bud.y, 4.6, 4.4));
    own.part(inside(flat(red5)), ellipse(bud.x - 1.4, bud.y - 1.6, 1.2, 1));
    put(d, own.finish());
    if (strikes || rears) flash(d, {bud.x, bud.y}, strikes ? 9 : 6 + rears, Ramp::green, 20 * age);
    return d.picture;
}

const Family cuts({
    {"spr_echo_slash_effect", draw_cut},
    {"spr_starlight_slash_effect_1", draw_cut},
    {"starlight_slash_effect_*", draw_cut},
    {"electric_slash", draw_cut},
    {"spr_guardian_slash", draw_guardian},
    {"spr_echo_barrage_slash", draw_flying_cut},
    {"spr_flux_wave_slash", draw_flying_cut},
    {"spr_cross_katana", draw_cross},
    {"spr_relic_swing_*", draw_relic_swing},
    {"spr_stab", draw_stab},
    {"spr_vine_slash", draw_vine},
    {"FireSlash*", draw_fire_slash},
});
}
