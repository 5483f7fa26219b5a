// Pictures for the great scenes of the story. None of them may show a person who appears only later in the story.
#include <algorithm>

#include "enemies.h"
#include "panels.h"
#include "people.h"
#include "portrait.h"
#include "runtime/maths.h"
#include "stages.h"
#include "strikes.h"

namespace {
Picture stands(const Sprite& s, const char* who, const Stance& stance) {
    return figure(person(who), stance, s.width, s.height, s.x, s.y);
}

// ---- The fall of the station ----
Picture moon_below(const Sprite& s) {  // the curved ground of the moon, with the violet domes of Copernicus
    constexpr int top = 9;
    const double middle = s.width / 2.0;
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        const double u = (x - middle) / middle;
        const int edge = top + int(70 * u * u);
        for (int y = edge; y < p.height; ++y)
            p.dot(x, y,
                  y == edge                                                              ? steel2
                  : (maths::sin(x * 0.043 + 1) + maths::sin(y * 0.13 + x * 0.017)) > 1.3 ? night3
                                                                                         : night4);
    }
    Drawing d(p.width, p.height, {middle, top + 5.0});
    for (const auto& [x, r] : {std::pair{-27.0, 4.0}, {27.0, 4.0}, {-15.0, 6.0}, {15.0, 6.0}, {0.0, 10.0}}) {
        d.part(violet2, ellipse(x, 0, r, r * 0.9) - box(-40, 0, 40, 20));
        d.part(flat(violet4), (ellipse(x, 0, r, r * 0.9) - ellipse(x, 0, r - 1, r * 0.9 - 1)) - box(-40, 0, 40, 20));
        d.bar(x - 2, -2, 1, 1, gold4);
        d.bar(x + 1, -3, 1, 1, gold5);
    }
    p.paste(d.picture, 0, 0);
    return p;
}
Picture belly(const Sprite& s) {  // the falling station from below; its fire goes out, then its windows light up
    Picture p(s.width, s.height);
    constexpr double r = 420;
    const double cx = s.x, cy = s.y - 30 - r;
    Dice dice("belly");
    for (int y = 0; y < s.y - 28; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = x + 0.5 - cx, dy = y + 0.5 - cy, out = r - std::sqrt(dx * dx + dy * dy);
            if (out < 0) continue;
            const double turn = maths::atan2(dx, dy) * 180 / pi + 90;
            const int plate = out < 22 ? 6 : 5;
            const bool seam = std::fabs(turn - plate * int(turn / plate + 0.5)) < 9 / r * 3 && out > 3;
            const Colour ground = out < 2    ? night2
                                  : out < 22 ? night4
                                  : out < 24 ? steel4
                                  : out < 44 ? night5
                                  : out < 46 ? night3
                                  : out < 70 ? steel1
                                  : out < 72 ? night5
                                             : steel2;
            p.dot(x, y, seam && (out < 22 || out > 24) ? lighter(ground, -1) : ground);
        }
    for (int i = -34; i <= 34; ++i) {  // windows, half of them dark at first; in each lit one stands somebody
        const double a = i * 2.5 * pi / 180, far = r - 33;
        const int x = int(cx + far * maths::sin(a)), y = int(cy + far * maths::cos(a));
        p.rect(x - 2, y - 1, 5, 4, night1);
        const bool lit = dice.pick(2) || std::abs(i) < 35 * s.phase();
        p.rect(x - 1, y, 3, 2, lit ? blue5 : night3);
        if (lit) p.rect(x - i % 2, y, 1, 2, night2);
    }
    for (int i = -5; i <= 5; ++i) {  // engines that are switched off
        Drawing d(s.width, s.height,
                  {cx + (r - 12) * maths::sin(i * 13 * pi / 180), cy + (r - 12) * maths::cos(i * 13 * pi / 180)});
        d.part(steel2, ellipse(0, 0, 10, 5));
        d.part(flat(night1), ellipse(0, 0, 8, 3.6));
        p.paste(d.finish(), 0, 0);
    }
    for (int i = -240; i <= 240; ++i) {  // the burning edge; the fire goes out from the middle to both sides
        if (std::abs(i) < 245 * s.phase()) continue;
        const double a = i * 0.2 * pi / 180;
        const int x = int(cx + r * maths::sin(a)), y = int(cy + r * maths::cos(a)),
                  high = dice.pick(6) ? 1 : 3 + dice.pick(6);
        p.rect(x, y - 2, 2, 4, dice.pick(4) ? red4 : red3);
        p.rect(x, y - 3, 2, 1, red2);
        p.rect(x, y - 2 - high, 1, high, high > 1 && dice.pick(2) ? gold4 : red4);
    }
    return p;
}

// ---- The sealed moleculoid ----
// A magic seal, flat on the ground, that turns: two rings with marks, and four gold stones.
Picture seal(const Sprite& s) {
    Drawing d = s.drawing();
    for (const double r : {25.5, 19.0}) d.part(flat(violet3), ellipse(0, 0, r, r) - ellipse(0, 0, r - 1.3, r - 1.3));
    for (int i = 0; i < 24; ++i) {
        const double a = pi * i / 12;
        d.line({20 * maths::cos(a), 20 * maths::sin(a)},
               {(i % 3 ? 22.4 : 25) * maths::cos(a), (i % 3 ? 22.4 : 25) * maths::sin(a)}, violet5);
    }
    Drawing stones = layer(d);
    for (int i = 0; i < 4; ++i) {
        const double x = 23 * maths::cos(pi * i / 2), y = 23 * maths::sin(pi * i / 2);
        stones.part(gold4, polygon({{x, y - 4.4}, {x + 2.6, y}, {x, y + 4.4}, {x - 2.6, y}}));
    }
    put(d, stones.finish());
    return d.picture;
}
Picture dead_moleculoid(const Sprite& s) {  // grey, its eye is shut; what its body held lies about
    Drawing d = s.drawing();
    const auto ball = [&](double x, double y) {
        d.part(steel2, ellipse(x, y, 4.5, 4.3));
        d.bar(x - 2.5, y - 2.5, 2, 1, steel3);
    };
    d.part(steel1, limb({{-7, -4, 2.8}, {-14, -2.5, 1.5}, {-19, -3, 2}}));  // it reaches out for its friend
    ball(-22, -4);
    d.part(steel1, limb({{6, -5, 2.8}, {12, -7, 1.2}}));
    d.part(steel2, smooth({{-11, -2}, {-10, -9}, {-4, -14}, {4, -14.4}, {10, -9}, {11, -2}, {5, 1}, {-5, 1}}));
    for (const auto& [x, y] :
         {std::pair{-7, -8}, {-6, -7}, {-5, -6}, {-4, -6}, {-3, -6}, {-2, -6}, {-1, -6}, {0, -7}, {1, -8}})
        d.bar(x, y, 1, 1, night1);
    for (const int lash : {-6, -3, 0}) d.bar(lash, lash == -3 ? -5 : -6, 1, 1, night1);
    d.line({4, -13}, {6, -9}, night3);
    d.line({6, -9}, {4, -6}, night3);
    ball(17, 1);
    ball(21, -8);
    return d.finish();
}
Picture wisp(const Sprite& s) {  // a thread of light that rises and gets thinner
    Drawing d = s.drawing();
    const double foot = s.height - s.y - 3.0;
    for (int i = 0; i < 20; ++i) {
        const double way = i / 19.0, x = 1.6 * maths::sin(i * 0.9 + 2 * pi * s.phase()) * way;
        if ((i + s.frame) % 4 == 3 && way > 0.3) continue;
        d.bar(x, foot - 36 * way, way < 0.45 ? 2 : 1, 2, (i + s.frame) % 3 ? teal5 : steel5);
    }
    for (int i = 0; i < 4; ++i) {
        const int up = (i * 9 + s.frame * 4) % 36;
        d.bar(i % 2 ? 4 + i : -5 - i, foot - up, 1, 1, up > 20 ? teal4 : teal5);
    }
    return d.picture;
}

// ---- Mett sees the station fall, and waves with both arms ----
Picture waving(const Sprite& s, const Person& who, bool high) {
    Picture p = figure(who, {.pose = Pose::hang}, s.width, s.height, s.x, s.y);
    Drawing d = s.drawing();
    d.part(earth4, box(-12, -7, -6, -1));
    d.part(earth5, box(6, -6, 11, -1));
    for (const int side : {-1, 1}) {
        const Point hand = high ? Point{side * 9.0, -23} : Point{side * 10.0, -18};
        d.part(who.main, limb({{side * 5.5, -12, 1.4}, {side * 9.0, -14, 1.4}, {hand.x, hand.y + 2, 1.3}}));
        d.part(who.skin, ellipse(hand.x, hand.y, 1.6, 1.6));
    }
    p.paste(d.finish(), 0, 0);
    return p;
}
// In frames 0 to 3 Mett looks around, in 4 he sees the falling station, in 5 he drops his boxes, in 6 and 7 he waves.
Picture mett(const Sprite& s) {
    constexpr Facing looks[] = {Facing::down, Facing::left, Facing::up, Facing::right};
    if (s.frame < 4) return stands(s, "mett", {.facing = looks[s.frame]});
    Person who = person("mett");
    who.worn &= ~unsigned(worn::boxes);
    if (s.frame > 5) return waving(s, who, s.frame == 7);
    Picture p = figure(
        who, {.facing = s.frame == 4 ? Facing::up : Facing::down, .pose = s.frame == 4 ? Pose::stand : Pose::arm_up},
        s.width, s.height, s.x, s.y);
    Drawing d = s.drawing();
    const double slip = s.frame == 4 ? 0 : 5;
    d.part(earth4, box(-10 - slip * 0.4, -9 + slip, -3 - slip * 0.4, -3 + slip));
    d.part(earth5, polygon({{3 + slip * 0.6, -10 + slip},
                            {10 + slip * 0.4, -8 + slip},
                            {9 + slip * 0.4, -2 + slip},
                            {2 + slip * 0.6, -4 + slip}}));
    p.paste(d.finish(), 0, 0);
    return p;
}

// ---- Six heroes send their beams into one ball ----
Picture plasma(const Sprite& s) {
    constexpr std::pair<const char*, Ramp> all[] = {{"vavor", Ramp::red},  {"melody", Ramp::blue},
                                                    {"zivu", Ramp::green}, {"dereze", Ramp::violet},
                                                    {"viriv", Ramp::gold}, {"zorar", Ramp::teal}};
    const auto& [who, ramp] = *std::ranges::find_if(all, [&](const auto& one) { return s.says(one.first); });
    Drawing d = s.drawing();
    d.picture = leaning(stands(s, who, {.facing = Facing::right, .step = s.frame % 2 ? 1.0 : 0.0, .pose = Pose::reach}),
                        s.y, 4);
    const Point from{12, -13};
    d.part(flat(of(ramp, 4)),
           path({{from.x, from.y, 2.2}, {s.width - s.x - 4.0, from.y - 1, 1.4 + s.frame % 2 * 0.6}}));
    d.part(inside(flat(steel5)), path({{from.x, from.y, 1.1}, {s.width - s.x - 4.0, from.y - 1, 0.7}}));
    flash(d, from, 5 + s.frame % 2, ramp, 20 * s.frame);
    return d.picture;
}
// One of the three rivals from behind, with raised arms, under a small shield.
Picture shield_up(const Sprite& s) {
    const Ramp ramp = s.says("vavor") ? Ramp::blue : s.says("melody") ? Ramp::gold : Ramp::violet;
    const char* who = s.says("vavor") ? "vavor" : s.says("melody") ? "melody" : "zivu";
    Drawing d = s.drawing();
    const double y = -31 - s.frame % 2;
    std::vector<Point> corners;
    for (int i = 0; i < 6; ++i) corners.push_back({13 * maths::cos(i * pi / 3), y + 6.5 * maths::sin(i * pi / 3)});
    d.part(flat(glass(of(ramp, 4))), polygon(corners));
    for (std::size_t i = 0; i < 6; ++i) d.line(corners[i], corners[(i + 1) % 6], of(ramp, 5));
    Drawing arms = layer(d);
    arms.pair(lighter(person(who).main, -1), limb({{5, -11, 1.8}, {8, -18, 1.6}, {8, -26, 1.4}}));
    arms.pair(person(who).skin, ellipse(8, -28, 1.7, 1.6));
    put(d, arms.finish());
    d.picture.paste(stands(s, who, {.facing = Facing::up}), 0, 0);
    return d.picture;
}

// ---- The farewell: Dizi fades ----
// Dizi in her own light. First her feet, then her dress become sparks and come back; her face stays. She breathes and
// blinks here, because the game does nothing with this body.
Picture fading(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(edgeless(veil(gold4)), ellipse(0, -12, 36, 36));
    d.part(edgeless(veil(gold5)), ellipse(0, -12, 26, 26));
    d.part(edgeless(glass(earth5)), ellipse(0, 0, 26, 8));
    Picture& p = d.picture;

    const Facing looks = s.says("right") ? Facing::right : Facing::down;
    const Picture whole = stands(s, "dizi", {.facing = looks, .eyes_closed = s.frame == 17 || s.says("eyesclosed")});
    const int hips = s.y - 8, breath = s.frame % 12 < 4;
    Dice dice("farewell");
    const double line = s.y + 2 - (8 - 6 * maths::cos(2 * pi * s.phase()));
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double gone = (y - line) / 7, luck = dice.between(0, 1);
            const Colour c = whole.at(x, y < hips ? y - breath : y);
            if (!c) continue;
            if (gone < luck)
                p.dot(x, y, c);
            else if (luck > 0.72 && gone < 2.4)
                p.dot(x, y - int(gone * 2), luck > 0.9 ? steel5 : luck > 0.8 ? gold5 : gold4);
        }
    if (s.says("sparks")) p = Picture(s.width, s.height);
    for (int i = 0; i < 44; ++i) {  // sparks that rise from the hem of her dress
        const double start = dice.between(0, 1), from = dice.between(-9, 9), drift = dice.between(-1, 1),
                     foot = dice.between(-8, 0);
        const double up = start + s.phase() - int(start + s.phase());
        const int x = int(s.x + from + drift * 9 * up + 2 * maths::sin(2 * pi * (up + start))),
                  y = int(s.y + foot - up * (s.y - 24.0));
        const int size = up < 0.7 && i % 3 == 0 ? 2 : 1;
        p.rect(x, y, size, size, i % 4 == 0 ? steel5 : i % 4 == 1 ? gold4 : gold5);
    }
    return p;
}
// The shadow of somebody in front of a low sun. It points to the far left in the first frame, straight down in the
// middle one, and to the far right in the last.
Picture long_shadow(const Sprite& s) {
    constexpr double length = 34;
    const double across = 28.0 * (2 * s.frame - s.frames + 1) / (s.frames - 1),
                 down = std::sqrt(length * length - across * across);
    Picture p(s.width, s.height);
    for (int y = 0; y < int(down); ++y) {
        const int half = std::min(7 - y / 12, int(down) - y);
        p.rect(s.x + int(across * y / down) - half, y, 2 * half, 1, veil(earth1));
    }
    return p;
}
Picture shell_bursts(const Sprite& s) {  // white fire tears the hunger apart: a burst, then violet splinters
    Drawing d = s.drawing();
    const int f = s.frame;
    Dice dice("splinters");
    if (f < 4) {
        constexpr double radii[] = {10, 19, 24, 25};
        const double r = radii[f], hot = f < 3 ? 1 : 0.66;
        const struct {
            Colour colour;
            double size;
        } fire[] = {{violet3, 1.2}, {violet4, 1.06}, {violet5, 0.9 * hot}, {steel5, 0.68 * hot}};
        for (const auto& [colour, size] : fire)
            d.part(edgeless(colour), star(0, 0, r * size, r * size * 0.66, 11, 13 * f) +
                                         star(0, 0, r * size * 1.06, r * size * 0.2, 5, 40 + 9 * f));
        return d.picture;
    }
    const double age = (f - 4) / 5.0;
    for (int i = 0; i < 15; ++i) {
        const double a = (i + dice.between(0, 0.7)) * 2 * pi / 15, far = dice.between(14, 20) + 9 * age,
                     size = dice.between(4, 7) * (1 - 0.7 * age);
        const Shape splinter =
            polygon({{-size, 0}, {-size * 0.2, -size * 0.45}, {size * 1.5, 0}, {-size * 0.2, size * 0.45}});
        const Shape here = splinter.turned(a * 180 / pi).moved(far * maths::cos(a), far * maths::sin(a));
        d.part(edgeless(i % 3 ? violet4 : violet3), here);
        if (age < 0.5)
            d.part(edgeless(i % 3 ? steel5 : violet5),
                   here.scaled(0.5, 0.5, {far * maths::cos(a), far * maths::sin(a)}));
    }
    embers(d, {0, 0}, 28, Ramp::violet, age, 16);
    return d.picture;
}
// White, because the game gives it a colour. The game enlarges it, too: soft sides hide the steps of its round line.
Picture thin_ring(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const double off = std::hypot(x + 0.5 - s.width / 2.0, y + 0.5 - s.height / 2.0) - (s.width / 2.0 - 3);
        return thin(steel5, off > 0 ? 1.1 - 0.8 * off : 1.15 + 0.35 * off);
    });
}

// ---- The prisoner's cell ----
// Dereze in a chair, his wrists in clamps, with his head down; "hurt": his back bent in pain.
Picture captive(const Sprite& s) {
    const bool pain = s.says("hurt");
    const int breath = s.frame % 4 > 1;
    Drawing chair = s.drawing();
    chair.part(steel1, box(-9, -27, 9, -6));
    chair.part(steel2, box(-11, -9, 11, -2));
    chair.part(steel1, box(-9, -3, -5, 1) + box(5, -3, 9, 1));
    Picture p = chair.finish();
    Picture man = stands(s, "dereze", {.facing = Facing::down, .eyes_closed = true, .pose = Pose::kneel});
    if (pain) outline(man, s.frame % 2 ? violet5 : violet4);
    p.paste(man, pain ? s.frame % 2 : 0, -3 + (pain ? -2 : breath));
    Drawing clamps = s.drawing();
    clamps.pair(steel4, box(6, -11, 11, -8));
    p.paste(clamps.finish(), 0, 0);
    return p;
}

// ---- The core opens ----
// A child of light rises from the white core, looks to the right and sinks back.
Picture child_of_light(const Sprite& s) {
    constexpr int up[] = {0, 0, 3, 7, 11, 14, 14, 14, 14, 10, 5, 0};
    const int high = up[s.frame % 12];
    Picture p(s.width, s.height);
    if (high) {
        Picture child(11, 14);
        constexpr std::string_view front =
            "  w w w w  \n  wwwwwww  \n wwwwwwwww \n  wggggggw \n  gkggkgg  \n  ggggggg  \n   ggggg   \n  wwwwwww  \n "
            "w wwwww w \n w wwwww w \n   wwwww   \n   ww ww   \n   ww ww   \n   gg gg   ";
        child.rows(0, 0, front, {{'w', steel5}, {'g', gold5}, {'k', gold3}});
        if (s.frame > 5 && s.frame < 9) {  // the child's eyes look to the right
            child.rect(3, 4, 1, 1, gold5);
            child.rect(6, 4, 1, 1, gold5);
            child.rect(5, 4, 1, 1, gold3);
            child.rect(8, 4, 1, 1, gold3);
        }
        p.paste(cut(child, 0, 0, 11, high), s.x - 5, s.y - 20 - high);
        outline(p, gold4);
        for (const Colour glow : {veil(gold5), veil(gold4)}) outline(p, glow);
    }
    const char* core = s.frame < 11 ? "spr_anticore_white_noshadow" : "spr_anticore_noshadow";
    p.paste(draw({core, 4, s.width, s.height, s.x, s.y, s.frame % 4}).picture, 0, 0);
    return p;
}
Picture senses(const Sprite& s) {  // Zorar with closed eyes; a thread of light joins her hands and the core
    Drawing d = s.drawing();
    d.picture =
        leaning(stands(s, "zorar", {.facing = Facing::left, .eyes_closed = true, .pose = Pose::reach}), s.y, -2);
    for (int i = 0; i < 17; ++i)
        d.bar(-9 - i, -13 + 1.6 * maths::sin(i * 0.6 + s.frame), 1, 1, (i + s.frame) % 4 ? teal5 : steel5);
    flash(d, {-9, -13}, 4 + s.frame % 2, Ramp::teal);
    return d.picture;
}
Picture controlled(const Sprite& s) {  // Dereze with a mask, his hands at his temples; threads from above control him
    Drawing d = s.drawing();
    strings(d, s, -20);
    d.picture.paste(stands(s, "murkslayer", {.facing = Facing::down, .pose = Pose::hold}), 0, 0);
    d.part(night3, limb({{-6, -11, 1.7}, {-8, -15, 1.5}, {-6, -19, 1.5}}) +
                       limb({{6, -11, 1.7}, {8, -15, 1.5}, {6, -19, 1.5}}));
    return d.picture;
}

// ---- The sanctuary ----
// A hole opens behind Saros and takes his horns, his spear and his robe. Then it opens its eyes. What is left of him is
// an old man in the dark, who stretches out a hand.
Picture implode(const Sprite& s) {
    constexpr double radii[] = {0, 9, 16, 22, 26, 29, 27, 29, 28, 29};
    const double r = radii[s.frame], middle = s.y - 33.0;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = x + 0.5 - s.x, dy = y + 0.5 - middle, a = maths::atan2(dy, dx), far = std::hypot(dx, dy);
            const double edge = r * (1 - 0.09 * std::fabs(maths::sin(3.5 * a - s.frame)) -
                                     0.05 * std::fabs(maths::sin(8 * a + 2 * s.frame)));
            if (r == 0 || far > edge + 2) continue;
            const bool drawn_in = maths::sin(5 * a + 0.5 * far - s.frame) > 0.75;  // arms of a whirl
            p.dot(x, y,
                  far > edge         ? glass(violet3)
                  : far > edge - 1.5 ? violet5
                  : far > edge - 3   ? violet4
                  : far > edge - 5   ? violet2
                  : drawn_in         ? violet1
                                     : night1);
        }
    if (s.frame < 4) {
        const Picture body = sprite_art("spr_chaos_saros_idle", s.width, s.height, s.x, s.y, 0, 4);
        const double size = 1 - 0.19 * s.frame;
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x)
                if (const Colour c =
                        body.at(int(s.x + (x + 0.5 - s.x) / size), int(middle + (y + 0.5 - middle) / size)))
                    p.dot(x, y, c);
        return p;
    }
    constexpr Joint eyes[] = {{0, -19, 3}, {-18, -7, 2}, {17, -9, 2},  {-18, 9, 2},
                              {20, 5, 1},  {-8, 19, 1},  {12, -17, 1}, {-12, -17, 1}};
    for (int i = 0; i < std::min(2 * (s.frame - 4), 8); ++i) {
        const int x = int(s.x + eyes[i].x), y = int(middle + eyes[i].y), half = int(eyes[i].radius);
        for (int row = -half; row <= half; ++row) {
            const int wide = 2 * half - std::abs(row) * (half > 1 ? 1 : 2) + 1 - half / 2;
            p.rect(x - wide, y + row, 2 * wide + 1, 1, row == -half ? violet4 : violet5);
        }
        p.rect(x, y - half / 2, 1, 1 + 2 * (half / 2), night1);
    }
    const int feet = int(middle) + 15, dark = feet - 2 * (s.frame - 4);  // he sinks into the dark up to his chest
    const Picture man =
        figure(person("saros"), {.facing = Facing::down, .eyes_closed = s.frame > 7}, s.width, s.height, s.x, feet);
    p.paste(cut(man, 0, 0, s.width, dark), 0, 0);
    Drawing arm = s.drawing();
    const double shoulder = feet - s.y - 12.0, out = std::min(s.frame - 4, 4) / 4.0;
    const Point hand{6 + 4 * out, shoulder + 6 + 15 * out};
    arm.part(night4, limb({{4, shoulder, 2}, {7, (shoulder + hand.y) / 2, 2}, {hand.x, hand.y, 1.8}}));
    arm.part(skin5, ellipse(hand.x + 0.5, hand.y + 3, 2, 2));
    for (const int finger : {-2, 0, 2}) arm.bar(hand.x + finger, hand.y + 4, 1, 3, skin5);
    p.paste(arm.finish(), 0, 0);
    return p;
}
Picture spear_wave(const Sprite& s) {  // Saros rises and hits the ground with his spear: a wave runs out to all sides
    Drawing d = s.drawing();
    if (s.frame > 3 && s.frame < 9) {
        const double r = 12.0 + 8 * (s.frame - 4);
        light(d, ellipse(0, 0, r, r * 0.3) - ellipse(0, 0, r - 4, r * 0.3 - 2), Ramp::violet);
    }
    const int lift = s.frame < 4 ? 2 * s.frame : 0;
    d.picture.paste(sprite_art(s.says("zx") ? "spr_chaos_saros_idle_zx" : "spr_chaos_saros_idle", s.width, s.height,
                               s.x, s.y - lift, s.frame % 4, 4),
                    0, 0);
    if (s.frame == 4 || s.frame == 5) flash(d, {-13, 0}, 10, Ramp::violet, 15 * s.frame);
    return d.picture;
}
Picture viruzo_turns(const Sprite& s) {
    constexpr Facing looks[] = {Facing::up, Facing::left, Facing::right};
    Stance stance{.rests = 1};
    int frame = s.frame;
    if (s.frame >= s.frames) {
        const gait::Shown shown = gait::shown(s.gait, s.frames, s.frame - s.frames);
        frame = shown.frame;
        lives(stance, shown);
        stance.glance = 0;  // the game does not know that he looks up
    }
    stance.facing = looks[frame];
    return stands(s, "viruzo", stance);
}

Picture mother_and_son(const Sprite& s) {
    constexpr Facing looks[] = {Facing::down, Facing::left, Facing::up, Facing::right};
    const Person mother = person(s.name);
    Person son = person("mother_s_son");
    son.age = Age::child;
    son.hair_colour = mother.hair_colour;
    son.taller = 0;
    son.worn = 0;
    son.garment = Garment::tunic;
    son.main = red4;
    Picture p = figure(mother, {.facing = looks[s.frame % 4]}, s.width, s.height, s.x + 4, s.y);
    p.paste(figure(son, {.facing = looks[s.frame % 4]}, s.width, s.height, s.x - 6, s.y + 1), 0, 0);
    return p;
}

Picture coachs_bag(const Sprite& s) {  // a bag with a red cross on it
    Drawing d = s.drawing();
    d.part(steel2, limb({{-6, -11, 1.2}, {0, -17, 1.2}, {6, -11, 1.2}}));
    d.part(blue3, smooth({{-9, -1}, {-10, -8}, {-7, -12}, {7, -12}, {10, -8}, {9, -1}}));
    d.bar(-4, -9, 8, 7, steel5);
    d.bar(-1, -8, 2, 5, red3);
    d.bar(-3, -7, 6, 2, red3);
    return d.finish();
}

// ---- Necromia's soul ----
Picture pale_woman(const Sprite& s) {  // a woman of light under a crown that is too large for her
    const bool beaten = s.says("defeated");
    Drawing d = s.drawing();
    const double sway = s.wave(), low = beaten ? 9 : 0, x = beaten ? -2 : 0;
    d.part(steel4, smooth({{-7, -30 + low},
                           {6, -30 + low},
                           {9 + sway, -14 + low},
                           {6 + sway, -6},
                           {-9 + sway, -8},
                           {-9, -16 + low}}));  // her hair
    d.part(green5, smooth({{-4, -27 + low},
                           {4, -27 + low},
                           {5, -18 + low},
                           {10 + sway, -1},
                           {0, 1},
                           {-10 + sway, -1},
                           {-5, -18 + low}}));
    d.part(inside(flat(steel5)), smooth({{-2, -26 + low}, {1, -26 + low}, {2, -2}, {-4, -2}}));
    const Shape free = limb({{-4, -24 + low, 1.9}, {-9, -19 + low, 1.6}, {-12, -21 + low, 1.4}}),
                holds_his = limb({{-4, -24, 1.9}, {-8, -16, 1.6}, {-11, -8, 1.5}});
    d.part(steel5,
           (beaten ? free : holds_his) + limb({{4, -24 + low, 1.9}, {5, -17 + low, 1.6}, {-2, -15 + low, 1.4}}));
    d.part(steel5, ellipse(x - 1, -33 + low, 6, 6.4));
    d.part(steel4, smooth({{x - 6, -34 + low},
                           {x - 4, -40 + low},
                           {x + 5, -40 + low},
                           {x + 7, -28 + low},
                           {x + 4, -34 + low},
                           {x - 2, -36 + low}}));
    d.part(gold3, polygon({{x - 9, -37 + low},
                           {x - 11, -47 + low},
                           {x - 5, -42 + low},
                           {x, -50 + low},
                           {x + 5, -42 + low},
                           {x + 10, -47 + low},
                           {x + 9, -37 + low}}));
    d.bar(x - 5, -33 + low, 2, beaten ? 1 : 2, green2);
    d.bar(x, -33 + low, 2, beaten ? 1 : 2, green2);
    outline(d.picture, green4);
    outline(d.picture, glass(green3));
    return d.picture;
}

// ---- Faces ----
Drawing face_layer() { return Drawing(64, 64, {32, 66}, 0.8); }
Picture chaos_face(const Sprite& s) {  // Saros with horns and a violet light from below
    Drawing d = face_layer();
    d.pair(violet3, smooth({{9, -58}, {19, -62}, {27, -72}, {28, -82}, {34, -70}, {31, -56}, {20, -50}}));
    Picture p = d.finish();
    p.paste(portrait(person("saros"), mood(s.name)), 0, 0);
    const Picture before = p;
    for (int y = 34; y < 64; ++y)
        for (int x = 0; x < 64; ++x) {
            const Colour c = before.at(x, y);
            const bool face = std::abs(x - 32) < 14 && y < 51;
            if (!c || c == night1 || face) continue;
            const bool rim = before.at(x, y + 1) == night1 || before.at(x, y + 2) == night1;
            if (ramp(c) == Ramp::skin && rim)
                p.dot(x, y, of(Ramp::violet, tone(c)));
            else if (rim)
                p.dot(x, y, violet4);
        }
    return p;
}
// Dereze in his phase form, into which he can change in battles: a dark coat, red armour, the tips of his wings.
Picture phase_face(const Sprite& s) {
    Drawing d(84, 64, {42, 66}, 0.8);
    for (int i = 0; i < 3; ++i)
        d.pair(bright(red4), limb({{14, -12.0 - 4 * i, 3}, {30, -26.0 - 12 * i, 4.6}, {40, -34.0 - 17 * i, 0.8}}));
    Picture p = d.finish();
    Person who = person("dereze");
    who.main = night4;
    who.second = red4;
    who.worn_colour = red4;
    who.iris = red3;
    Picture his = portrait(who, mood(s.name));
    recolour(his, Ramp::gold, Ramp::red);  // the armour on his shoulder
    p.paste(his, 10, 0);
    return p;
}

// ---- Zorar wakes up in the phantom realm ----
Picture hanging_market(const Sprite& s) {  // the market of Vivizavaru, violet and upside down
    Picture upright(s.width, s.height);
    const int ground = s.height - 6;
    upright.paste(sprite_art("prop_stall_red"), 4, ground - 52);
    upright.paste(sprite_art("prop_fountain_phantom"), 62, ground - 56);
    upright.paste(cut(sprite_art("prop_cafe_red"), 50, 62, 84, 56), 136, ground - 50);
    upright.rect(0, ground, s.width, 3, violet3);
    upright.rect(0, ground + 3, s.width, 3, violet1);
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x)
            if (const Colour c = upright.at(x, y))
                p.dot(x, s.height - 1 - y, c == night1 ? night1 : of(Ramp::violet, tone(c) - 2));
    return p;
}
Picture lantern_wakes(const Sprite& s) {
    Drawing d = s.drawing();
    const double breath = 0.6 * s.wave();
    d.part(flat(gold5), ellipse(0, -35, 3.4, 3.4));
    glow(d, {0, -35}, gold4, 32 + 2 * breath, 32 + 2 * breath);
    glow(d, {0, 0}, gold5, 68, 26);
    return d.picture;
}

Picture scar(const Sprite& s) {  // cracks in the ground, where the General stood; they still glow in the middle
    constexpr Point ways[][3] = {{{-7, 1}, {-13, -1}, {-20, 1}},  {{6, -1}, {13, 1}, {20, -1}},
                                 {{-4, -3}, {-9, -4}, {-12, -6}}, {{3, -3}, {9, -4}, {12, -6}},
                                 {{-3, 3}, {-9, 3}, {-13, 6}},    {{4, 2}, {8, 4}, {14, 5}}};
    Drawing d = s.drawing();
    d.part(flat(night1), ellipse(0, 0, 6, 2.4));
    for (const auto& [near, further, end] : ways) {
        d.line({0, 0}, near, violet5);
        d.line(near, further, violet3);
        d.line(further, end, night1);
    }
    return d.picture;
}

const Family story({
    {"spr_violet_scar", scar},
    {"prop_market_inverted", hanging_market},
    {"spr_lantern_wakes", lantern_wakes},
    {"spr_vss_outside", belly},
    {"spr_vss_outside_moon", moon_below},
    {"spr_bm_moleculoid_orbs", seal},
    {"spr_bm_moleculoid_dead", dead_moleculoid},
    {"wisp", wisp},
    {"spr_mett", mett},
    {"spr_*_plasma", plasma},
    {"spr_*_shield_up", shield_up},
    {"spr_dizi_fade_*", fading},
    {"spr_sunset_shadow", long_shadow},
    {"spr_particle_sunset_explosion", shell_bursts},
    {"spr_radial", thin_ring},
    {"spr_prison_dereze*", captive},
    {"spr_anticore_soul", child_of_light},
    {"spr_zorar_soul_sense", senses},
    {"spr_dereze_mind_control", controlled},
    {"chaos_saros_implode", implode},
    {"spr_chaos_saros_attack*", spear_wave},
    {"spr_sanctuary_viruzo", viruzo_turns},
    {"spr_cs_motherson", mother_and_son},
    {"spr_npc_mom_son", mother_and_son},
    {"spr_sidequest_189", coachs_bag},
    {"spr_necromia_soul_side", pale_woman},
    {"spr_necromia_defeated_soul", pale_woman},
    {"saros_chaos", chaos_face},
    {"dereze_phase*", phase_face},
});
}
