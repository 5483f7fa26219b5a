// Common effects of battles and scenes: hits, smoke, fire, water, orbs, beams, shields, and
// the panels of a battle's floor.
#include <algorithm>
#include <cmath>

#include "icons.h"
#include "registry.h"
#include "runtime/maths.h"
#include "stages.h"
#include "strikes.h"

namespace {
double wave(double turns) { return maths::sin(turns * 2 * pi); }
// How strong an effect is in this frame: grows from a third to 1 early on, then sinks to about a half.
double strength(const Sprite& s) {
    if (s.frames < 2) return 1;
    const double t = (s.frame + 0.5) / s.frames;
    return t < 0.35 ? 0.35 + 0.65 * t / 0.35 : 1 - 0.55 * (t - 0.35) / 0.65;
}

struct Element {
    const char* word;
    Ramp ramp;
};
constexpr Element elements[] = {
    {"fire", Ramp::red},     {"flame", Ramp::red},       {"lava", Ramp::red},        {"burn", Ramp::red},
    {"berserk", Ramp::red},  {"berserkfire", Ramp::red}, {"meteor", Ramp::red},      {"red", Ramp::red},
    {"hydro", Ramp::blue},   {"aqua", Ramp::blue},       {"water", Ramp::blue},      {"drench", Ramp::blue},
    {"splash", Ramp::blue},  {"geyser", Ramp::blue},     {"bubble", Ramp::blue},     {"bubble2", Ramp::blue},
    {"blue", Ramp::blue},    {"electric", Ramp::gold},   {"sparks", Ramp::gold},     {"yellow", Ramp::gold},
    {"venom", Ramp::green},  {"poison", Ramp::green},    {"green", Ramp::green},     {"hydravine", Ramp::green},
    {"holo", Ramp::teal},    {"chaos", Ramp::violet},    {"saros", Ramp::violet},    {"saros2", Ramp::violet},
    {"necro", Ramp::violet}, {"necromia", Ramp::violet}, {"phantom", Ramp::violet},  {"purple", Ramp::violet},
    {"dark", Ramp::violet},  {"nebula", Ramp::violet},   {"cosmic", Ramp::violet},   {"dereze", Ramp::violet},
    {"phase", Ramp::violet}, {"moleculoid", Ramp::red},  {"moleculoid2", Ramp::red}, {"drain", Ramp::violet},
    {"kerberos", Ramp::red}, {"brown", Ramp::earth},     {"starlight", Ramp::blue},  {"moonlight", Ramp::blue},
    {"soul", Ramp::green},   {"zx", Ramp::violet},       {"ex", Ramp::gold},         {"spawn", Ramp::blue},
};
Ramp ramp_of(const Sprite& s, Ramp otherwise) {
    for (const Element& e : elements)
        // "purple" in a name wins over its other words.
        if (s.says(e.word) && !(s.says("purple") && e.ramp != Ramp::violet)) return e.ramp;
    return otherwise;
}
double reach(const Sprite& s) { return std::min(s.width, s.height) / 2.0 - 1.5; }

// ---- Hits ----
// A shield throws a blow back: it glows where it was struck, and a second wave and sparks run out to the right.
Picture draw_block(const Sprite& s) {
    const double r = reach(s), t = double(s.frame) / s.frames;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = x + 0.5 - s.width / 2.0 + r * 0.45, dy = y + 0.5 - s.height / 2.0,
                         out = std::hypot(dx, dy * 0.9), turn = maths::atan2(dy, dx),
                         edge = std::max(0.0, maths::cos(turn * 1.35));
            if (std::fabs(turn) > 1.15) continue;
            const auto wave = [&](double at, double thick) { return std::fabs(out - at) < thick * edge; };
            if (t < 0.7 && wave(r * 0.85, r * (0.2 - 0.2 * t)))
                p.dot(x, y, wave(r * 0.85, r * (0.12 - 0.14 * t)) ? steel5 : blue4);
            else if (t > 0.2 && wave(r * (0.85 + 0.6 * t), 1.1) && (t < 0.6 || std::fmod(turn * 4 + 9, 1) < 0.55))
                p.dot(x, y, blue5);
        }
    if (t < 0.7) outline(p, blue2);
    for (int i = -3; i <= 3; ++i) {  // sparks
        const double a = i * 0.34 + 0.08 * (i % 2), from = r * (0.95 + 0.25 * (i % 2 ? 1 : 0) + 0.45 * t),
                     tail = r * 0.3 * (1 - t);
        const auto at = [&](double far) {
            return Point{s.width / 2.0 - r * 0.45 + far * maths::cos(a), s.height / 2.0 + far * maths::sin(a)};
        };
        const Point b = at(from), e = at(from + tail);
        if (t > 0) p.line(int(b.x), int(b.y), int(e.x), int(e.y), i % 2 ? steel5 : blue5);
    }
    return p;
}
Picture draw_hit(const Sprite& s) {  // a flash that grows, then light that flies apart
    const Ramp ramp = ramp_of(s, Ramp::gold);
    Drawing d = from_middle(s);
    const double r = reach(s), t = (s.frame + 0.5) / s.frames;
    if (t < 0.5) {
        flash(d, {0, 0}, t < 0.25 ? r * (0.5 + t) : r, ramp, 25 * s.frame);
        return d.picture;
    }
    Drawing streaks = layer(d);
    for (int i = 0; i < 10; ++i) {
        const double a = (36 * i + 12) * pi / 180, far = r * (i % 2 ? 0.95 : 0.75) * (0.55 + 0.45 * t),
                     near = far * (0.25 + 0.6 * t), thick = 2.3 * (1.3 - t);
        streaks.part(flat(i % 3 ? of(ramp, 5) : steel5),
                     limb({{near * maths::cos(a), near * maths::sin(a), thick * 0.3},
                           {far * maths::cos(a), far * maths::sin(a), thick}}));
    }
    outline(streaks.picture, of(ramp, t < 0.75 ? 4 : 3));
    put(d, streaks.picture);
    if (t < 0.75) flash(d, {0, 0}, r * 0.4, ramp, 40);
    return d.picture;
}
Picture draw_smoke(const Sprite& s) {  // dust that swells along the ground, rises and thins out
    Drawing d = from_middle(s);
    Dice dice(s.name);
    const double r = reach(s), t = (s.frame + 0.5) / s.frames;
    const Ramp ramp = s.says("blue") ? Ramp::blue : Ramp::steel;
    const int light = s.name == "spr_effect_smoke" ? 3 : 5;  // dust is white; what burns smokes grey
    constexpr int puffs = 7;
    for (int i = 0; i < puffs; ++i) {
        const double place = 2.0 * (i * 3 % puffs) / (puffs - 1) - 1, low = 1 - 0.5 * std::fabs(place),
                     size = r * dice.between(0.24, 0.36) * low * (t < 0.5 ? 0.8 + 0.8 * t : 1.5 - 0.7 * t);
        Paint dust(of(ramp, light - i % 2));
        dust.edge = false;
        d.part(dust, ellipse(place * r * (0.55 + 0.4 * t), r * 0.48 - size * 0.8 - t * r * dice.between(0.05, 0.45),
                             size, size * 0.85));
    }
    Picture p = d.picture;
    outline(p, of(ramp, light - 2));
    for (Colour& c : p.pixels)
        if (c != clear) c = thin(c, 1.15 - 0.95 * t);
    return p;
}

// ---- Fire, water, lightning ----
// Tongues of flame that lean together into one fire.
void flames(Drawing& d, double x, double foot, double wide, double high, int tongues, double phase, Ramp ramp) {
    const bool red = ramp == Ramp::red;
    const Colour tones[] = {red ? gold5 : steel5, red ? gold4 : of(ramp, 5), of(ramp, 4), of(ramp, 3)};
    const Point at = d.place({x, foot});
    const auto fire = [&](double aside, double up) {  // from 0, at the foot, to 1, where the air begins
        double share = 2;
        for (int i = 0; i < tongues; ++i) {
            const double place = (i + 0.5) / tongues - 0.5, lick = wave(phase + i * 0.37),
                         tall = high * (1 - 0.85 * std::fabs(place)) * (0.8 + 0.2 * lick),
                         bent = wide * place * (1 - 0.45 * up / high) + 0.05 * wide * wave(up / 17 - phase + i * 0.2),
                         out = std::fabs(aside - bent) / (wide / tongues);
            if (out < 1) share = std::min(share, up / (tall * (1 - out) * (1.25 - out) / 1.25));
        }
        return share;
    };
    const int round = int(wide / 12);  // rows of its foot, which is round
    for (int up = 0; up < high; ++up)
        for (int aside = int(-wide / 2); aside <= wide / 2; ++aside) {
            if (up < round && std::abs(aside) > wide / 2 * std::sqrt((up + 1.0) / (round + 1))) continue;
            const double share = fire(aside, std::max(0, up - round) + 0.5);
            const int tone = share < 0.13 ? 0 : share < 0.4 ? 1 : share < 0.76 ? 2 : 3;
            if (share < 1) d.picture.dot(int(at.x) + aside, int(at.y) - 1 - up, tones[tone]);
        }
}
Picture draw_fire(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::red);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 2.0});
    if (s.says("bonfire") || s.says("beach")) {
        for (int side : {-1, 1}) d.part(earth3, limb({{-11.0 * side, -1, 2.4}, {8.0 * side, -5, 2.2}}));
    }
    const int tongues = std::min(9, s.width / 10);
    flames(d, 0, s.says("bonfire") ? -4 : 0, s.width - 5, s.height - 7, tongues, s.phase(), ramp);
    Picture p = d.finish();
    for (int i = 0; i < 3; ++i) {  // sparks
        const double rises = std::fmod(s.phase() + i * 0.33, 1);
        const int x = int(s.width * (0.5 + 0.3 * wave(i * 0.4 + rises * 0.5))), y = int(s.height * 0.5 * (1 - rises));
        if (p.at(x, y) == clear) p.rect(x, y, 1, rises < 0.5 ? 2 : 1, of(ramp == Ramp::red ? Ramp::gold : ramp, 4));
    }
    return p;
}
Picture draw_fireball(const Sprite& s) {  // flies to the left, its bright head in front
    const Ramp ramp = ramp_of(s, Ramp::red);
    const bool red = ramp == Ramp::red, rocket = s.name == "spr_hyper_buster";
    const Colour fire[] = {red ? gold5 : steel5, red ? gold4 : of(ramp, 5), of(ramp, 4), of(ramp, 3)};
    const double r = s.height * (rocket ? 0.22 : 0.36), head = rocket ? s.width * 0.5 : r + 2;
    Picture p(s.width, s.height);
    const auto hot = [&](int x, int y, double size) {
        return burns(x + 0.5 - head, y + 0.5 - s.height / 2.0, r * size, (s.width - head - 2) * size, s.phase());
    };
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            if (const int tone = hot(x, y, 1); tone >= 0) p.dot(x, y, fire[rocket ? tone : 3]);
            if (rocket) continue;
            // A ball is dark at its rim, so that one sees it on a bright floor.
            for (const int tone : {2, 1, 0})
                if (hot(x, y, 0.42 + 0.2 * tone) >= 0) p.dot(x, y, fire[tone]);
        }
    outline(p);
    if (!rocket) return p;
    Drawing d = from_middle(s);
    for (const double side : {-1.0, 1.0}) d.part(red3, polygon({{-10, 4 * side}, {1, 10 * side}, {2, 4 * side}}));
    d.part(steel5, smooth({{-29, 0}, {-21, -5.5}, {-2, -5}, {1, -3}, {1, 3}, {-2, 5}, {-21, 5.5}}));
    d.band(red4, box(-32, -8, -20, 8));
    d.band(red3, box(-9, -8, -6, 8));
    d.part(flat(blue4), ellipse(-14.5, -1, 2.4, 2.4));
    p.paste(d.finish(), 0, 0);
    return p;
}
Picture draw_sparks(const Sprite& s) {
    const Ramp ramp = s.fire == gait::orange ? ramp_of(s, Ramp::gold) : heart_of(::ramp(s.fire));
    Drawing d = from_middle(s);
    Dice dice(s.name);
    const double r = reach(s), t = (s.frame + 0.5) / s.frames;
    if (s.says("sparks") && s.frame == 0) return flash(d, {0, 0}, r, ramp), d.picture;
    for (int i = 0; i < 11; ++i) {
        const double a = dice.between(0, 2 * pi), speed = dice.between(0.45, 1), far = r * speed * (0.25 + 0.75 * t);
        const Point at{far * maths::cos(a), far * maths::sin(a) + t * t * r * 0.3};
        const double size = 2.6 * (1.2 - t);
        if (i % 3)
            d.part(flat(of(ramp, t < 0.6 ? 4 : 3)), limb({{at.x, at.y, size * 0.5}, {at.x * 0.82, at.y * 0.82, 0.4}}));
        else
            d.part(flat(steel5), star(at.x, at.y, size * 1.2, size * 0.4, 4));
    }
    return d.finish();
}
// What something that flies leaves behind in every frame: fire that turns into smoke, or streaks of light and dust.
Picture draw_trail(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    const double t = s.phase(), x0 = s.width / 2.0, y0 = s.height / 2.0;
    if (s.says("grimrock")) {
        constexpr Colour cools[] = {gold5, gold4, red4, red3, red2, night4};
        const double r = 7.5 - 4 * t, rises = 5 * t * t;
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x) {
                const double out = std::hypot(x + 0.5 - x0, y + 0.5 - y0 + rises) / r;
                if (out < 1)
                    p.dot(x, y, thin(cools[std::min(5, s.frame + (out > 0.7))], (out > 0.7 ? 0.5 : 1) * (1.1 - t)));
            }
        return p;
    }
    const Ramp ramp = s.says("katana") ? Ramp::teal : Ramp::gold;
    for (int i = 0; i < 5; ++i) {
        const int wide = int((5 + dice.pick(8)) * (1 - 0.5 * t)), aside = dice.pick(9) - 4;
        p.rect(int(x0) + aside - wide / 2, int(y0) - 12 + 6 * i, wide, i % 2 ? 1 : 2,
               thin(i % 2 ? steel5 : of(ramp, 5), 0.9 * (1 - t)));
    }
    for (int i = 0; i < 4; ++i) {
        const double falls = dice.between(2, 12) * t * t;
        const int x = dice.pick(21) - 10, y = dice.pick(25) - 12;
        p.rect(int(x0) + x, int(y0 + y + falls), t < 0.5 ? 2 : 1, t < 0.5 ? 2 : 1, thin(of(ramp, 4), 1.2 - t));
    }
    return p;
}
Picture draw_great_sparks(const Sprite& s) {  // a star of light, which flies apart in long streaks
    const Ramp ramp = heart_of(::ramp(s.fire));
    Drawing d = from_middle(s);
    const double r = reach(s);
    if (s.frame == 0) return flash(d, {0, 0}, r, ramp), d.picture;
    Dice dice(s.name);
    constexpr int streaks = 16;
    for (int i = 0; i < streaks; ++i) {
        const double a = 2 * pi * (i + dice.between(0, 0.7)) / streaks, speed = dice.between(0.7, 1),
                     front = r * speed * (1 - 0.4 / s.frame), back = front - r * speed * (0.42 - 0.08 * s.frame);
        const Point way{maths::cos(a), maths::sin(a)};
        const double falls = 0.35 * s.frame * s.frame;
        const auto at = [&](double far, double thick) {
            return Joint{far * way.x, far * way.y + falls, std::max(0.3, thick - 0.3 * s.frame)};
        };
        d.part(flat(i % 3 ? of(ramp, 6 - s.frame) : steel5), limb({at(front, 2.2), at(std::max(0.0, back), 0.6)}));
    }
    const Picture flies = d.finish();
    Drawing all = from_middle(s);
    put(all, flies);
    if (s.frame < 3) flash(all, {0, 0}, r * (0.6 - 0.2 * s.frame), ramp, 22);
    return all.picture;
}
// Falls from the upper right to the lower left with a tail behind it; at the end only the tail is left.
Picture draw_shooting_star(const Sprite& s) {
    Drawing d = from_middle(s);
    const double t = (s.frame + 0.5) / s.frames, right = s.width / 2.0 - 6, high = s.height / 2.0 - 6;
    const auto at = [&](double way) { return Point{right - 2 * right * way, 2 * high * way - high}; };
    const double front = std::min(1.0, t * 1.35),
                 back = std::max(0.0, front - 0.55 + std::max(0.0, t * 1.35 - 1) * 1.5);
    const Point head = at(front), middle = at((front + back) / 2), tail = at(std::min(back, front));
    d.part(flat(gold4), limb({{head.x, head.y, 2.6}, {middle.x, middle.y, 1.5}, {tail.x, tail.y, 0.4}}));
    d.part(inside(flat(steel5)), limb({{head.x, head.y, 1.8}, {middle.x, middle.y, 0.6}}));
    if (t < 0.75) d.part(flat(steel5), star(head.x, head.y, 5.5, 1.8, 4));
    return d.finish();
}
// What the shooting star leaves in the sky: a thread of light, thinner and paler towards its beginning.
Picture draw_star_trail(const Sprite& s) {
    Drawing d = from_middle(s);
    const double right = s.width / 2.0 - 6, high = s.height / 2.0 - 6;
    constexpr int steps = 84;
    for (int i = 0; i < steps; ++i) {
        const double way = double(i) / steps, x = right - 2 * right * way;
        const double y = 2 * high * way - high + 0.9 * maths::sin(i * 0.2);
        const int wide = 1 + int(2.4 * way);
        d.bar(x, y + wide, 1, 1, thin(gold4, 0.2 + way));
        d.bar(x, y, 1, wide, thin(steel5, 0.3 + way));
    }
    d.part(edgeless(steel5), star(-right, high, 5, 1.6, 4));
    return d.picture;
}
Picture draw_splash(const Sprite& s) {  // the swim ring leaves the water or comes back: a crown of jets, then drops
    Drawing d = s.drawing();
    const double t = (s.frame + 0.5) / s.frames, high = 17 * maths::sin(pi * std::min(1.0, 1.2 * t));
    const auto ring = [](double wide) { return ellipse(0, 1, wide, wide * 0.26); };
    d.part(edgeless(teal4), ring(12 + 11 * t) - ring(10 + 11 * t));
    d.part(edgeless(teal5), ring(10 + 8 * t) - ring(8.6 + 8.6 * t));
    for (int i = -3; i <= 3; ++i) {
        const double foot = 4.2 * i * (0.8 + 0.5 * t), tip = foot * (1.1 + 0.4 * t), up = high * (1 - 0.09 * i * i);
        if (t < 0.8) {
            d.part(edgeless(teal4), limb({{foot, 1, 2.4 - 2 * t}, {tip, -up, 0.7}}));
            d.part(edgeless(steel5), limb({{foot, 0, 1.5 - 1.4 * t}, {tip, -up, 0.5}}));
        }
        const double fall = 26 * t * t - 9;
        if (t > 0.2 && fall < up + 3)
            d.bar(tip * 1.2, -up - 4 + std::max(0.0, fall), 1 + i % 2, 2, i % 2 ? steel5 : teal5);
    }
    return d.picture;
}
// Water bursts out of the floor, with bubbles in it, and falls back.
Picture draw_water_bubbles(const Sprite& s) {
    constexpr double high[] = {9, 23, 27, 25, 15, 5}, foot = 16;
    constexpr struct {
        double out, up, r;  // px in the first frame, and its size
    } bubbles[] = {{-3.4, 7.5, 3}, {2.3, 10.5, 2.4}, {-1.6, 12.5, 1.8}, {4.2, 6, 2}, {-4.8, 4.5, 1.6}};
    Drawing d = from_middle(s);
    spout(d, {0, foot}, high[s.frame], 13 - s.frame, s.frame);
    for (const auto& [out, up, r] : bubbles) {
        const double age = s.frame, x = out * (1 + age), y = foot - 5 - up * age + 1.7 * age * age;
        if (s.frame == 0 || y > foot - 1) continue;
        Drawing own = layer(d);
        own.part(flat(blue5), ellipse(x, y, r, r));
        own.part(inside(flat(steel5)), ellipse(x - 0.8, y - 0.8, r * 0.45, r * 0.4));
        put(d, own.finish(blue3));
    }
    return d.picture;
}
Picture draw_geyser(const Sprite& s) {
    Drawing d = s.drawing();
    spout(d, {0, -1}, (s.y - 8) * strength(s), s.width * 0.44, s.frame, 0.7);
    return d.picture;
}

// ---- Balls, rings, beams ----
Picture draw_orb(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::teal);
    const double turn = std::fmod(s.phase() * std::max(1, s.frames / 20), 1);  // once round every 20 frames
    Drawing d = from_middle(s);
    const double r = reach(s) * 0.86;
    d.part(of(ramp, 3), ellipse(0, 0, r, r));
    d.part(inside(flat(of(ramp, 4))), ellipse(0, 0, r * 0.72, r * 0.72));
    d.part(inside(flat(steel5)), ellipse(-r * 0.12, -r * 0.12, r * 0.4, r * 0.4));
    if (r > 7)
        for (int i = 0; i < 2; ++i) {
            const double a = 180 * turn + 90 * i;
            d.part(inside(flat(of(ramp, 5))),
                   (ellipse(0, 0, r * 0.95, r * 0.4) - ellipse(0, 0, r * 0.82, r * 0.3)).turned(a));
        }
    return d.finish();
}
// A ball of light that is being charged: it seethes, flickers along its rim, and draws sparks in.
Picture draw_charge(const Sprite& s) {
    const bool tinted = s.name == "spr_charging";  // the game makes it yellow: darker tones would turn to brown
    const Ramp ramp = s.says("right") || tinted || s.name == "spr_charging_2" ? Ramp::violet : ramp_of(s, Ramp::teal);
    const double beats = s.phase() * std::max(1, s.frames / 20), turn = 2 * pi * beats,  // once round every 20 frames
        r = reach(s) * (0.72 + 0.05 * wave(beats));
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = x + 0.5 - s.width / 2.0, dy = y + 0.5 - s.height / 2.0, far = std::hypot(dx, dy) / r,
                         a = maths::atan2(dy, dx);
            const double rim = 1 + 0.06 * maths::sin(3 * a + turn) + 0.05 * maths::sin(7 * a - 2 * turn);
            const double out = far / rim, in = out + 0.11 * maths::sin(3 * a + 7 * far - turn) * std::min(1.0, 2 * far);
            if (out > 1)
                p.dot(x, y, thin(of(ramp, tinted ? 5 : 4), 0.7 - 2 * (out - 1)));
            else
                p.dot(x, y,
                      in < 0.42                   ? steel5
                      : in < (tinted ? 0.9 : 0.7) ? of(ramp, 5)
                      : in < 0.95 || tinted       ? of(ramp, 4)
                                                  : of(ramp, 3));
        }
    const int step = int(6 * std::fmod(beats, 1));
    for (int i = 0; i < 6; ++i) {
        const double a = i * pi / 3 + step * 0.35, far = reach(s) * (1 - 0.28 * ((step + i) % 3));
        for (int tail = 0; tail < 3; ++tail)
            p.dot(int(s.width / 2.0 + (far + tail) * maths::cos(a)), int(s.height / 2.0 + (far + tail) * maths::sin(a)),
                  tail ? of(ramp, 4) : steel5);
    }
    return p;
}
Picture draw_bullet(const Sprite& s) {
    constexpr Ramp ramps[] = {Ramp::teal,   Ramp::teal, Ramp::gold, Ramp::green,
                              Ramp::violet, Ramp::blue, Ramp::red,  Ramp::gold};
    const Ramp ramp = ramp_of(s, ramps[s.number() % 8]);
    Drawing d = from_middle(s);
    const double w = s.width / 2.0 - 1.5, h = s.height / 2.0 - 1.5;
    if (s.width > s.height * 1.4 || s.height > s.width * 1.4) {
        const bool lies = s.width > s.height;
        d.part(of(ramp, 3), ellipse(0, 0, w, h));
        d.part(inside(flat(steel5)),
               ellipse(lies ? w * 0.3 : 0, lies ? 0 : -h * 0.3, w * (lies ? 0.45 : 0.4), h * (lies ? 0.4 : 0.45)));
    } else {
        d.part(of(ramp, 3), star(0, 0, w, w * 0.72, 6, 15 * s.frame));
        d.part(inside(flat(of(ramp, 5))), ellipse(0, 0, w * 0.5, w * 0.5));
    }
    return d.finish();
}
Picture draw_wall_of_bullets(const Sprite& s) {
    const Ramp ramp = s.says("saros") ? Ramp::violet : Ramp::red;
    Drawing d = from_middle(s);
    const bool lies = s.width > s.height;
    const double far = (lies ? s.width : s.height) / 2.0 - 5;
    const bool fading = s.says("fade");
    for (double k = -far; k <= far + 0.1; k += far / 3) {
        const double size = (fading ? 4.4 * (1 - 0.2 * s.frame) : 4.4) + 0.5 * wave(s.phase() + k * 0.1);
        d.part(of(ramp, 3), ellipse(lies ? k : 0, lies ? 0 : k, size, size));
        d.part(inside(flat(of(ramp, 5))), ellipse(lies ? k : 0, lies ? 0 : k, size * 0.5, size * 0.5));
    }
    return d.finish();
}
Picture draw_ring(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::teal);
    Drawing d = from_middle(s);
    const double r = reach(s) * (s.frames > 1 ? 0.35 + 0.62 * (s.frame + 1) / s.frames : 0.95),
                 thick = std::max(1.6, r * 0.16);
    d.part(of(ramp, 4), ellipse(0, 0, r, r) - ellipse(0, 0, r - thick, r - thick));
    for (int i = 0; i < 8; ++i)
        d.part(flat(steel5), ellipse(0, -(r - thick / 2), thick * 0.7, thick * 0.45).turned(45 * i + 90 * s.phase()));
    return d.finish();
}
// A ring of stone over the pit of Magnesia, with forty house numbers as lights.
Picture ring_of_houses(const Sprite& s) {
    Drawing d = from_middle(s);
    const double r = reach(s) - 1;
    constexpr int houses = 40;
    d.part(steel3, ellipse(0, 0, r, r) - ellipse(0, 0, r - 11, r - 11));
    for (int i = 0; i < houses; ++i) {
        const auto at = [&](double turn, double in) {
            // Keeps the picture as it is: with all digits of `pi`, some lines between the houses would move by 1 px.
            constexpr double half_turn = 3.14159265358979;
            const double a = 2 * half_turn * (i + turn) / houses, far = r - 11 * in;
            return Point{far * maths::cos(a), far * maths::sin(a)};
        };
        const Point out = at(0, 0.1), in = at(0, 0.9), number = at(0.5, 0.5);
        d.part(inside(flat(steel1)), limb({{out.x, out.y, 0.5}, {in.x, in.y, 0.5}}));
        d.bar(number.x - 1, number.y - 1, 2, 2, teal5);
    }
    return d.finish();
}
Picture draw_fire_ring(const Sprite& s) {  // shrinks to a spark; the attack's flames start from there
    Drawing d = from_middle(s);
    const double r = 18 * (1 - double(s.frame) / s.frames);
    d.part(flat(glass(red4)), ellipse(0, 0, r, r) - ellipse(0, 0, r - 1.5, r - 1.5));
    for (int i = 0; i < 8; ++i) d.part(flat(gold5), ellipse(0, -r, 1.3, 1.3).turned(45 * i));
    if (s.frame + 2 >= s.frames) flash(d, {0, 0}, 8, Ramp::red);
    return d.picture;
}
Picture draw_beam(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::teal);
    const bool lies = s.width > s.height;
    Picture p(s.width, s.height);
    // `t`: how far the beam is, from 0 to 1: a thin line first, then at full width, at last thin again. The atomic
    // blaster gathers light before that, and its beam hits in frame 18.
    const double t = s.says("blaster") ? std::max(0.0, (s.frame - 13) / 7.0)
                     : s.frames > 4    ? (s.frame + 0.5) / s.frames
                                       : 0.5;
    const double open = t < 0.15  ? 0.12
                        : t < 0.3 ? 0.12 + (t - 0.15) * 5.9
                        : t < 0.8 ? 1
                                  : std::max(0.05, 1 - (t - 0.8) * 5);
    const int across = lies ? s.height : s.width, along = lies ? s.width : s.height;
    const double widest = std::max(1.0, (across / 2.0 - 2) * open);  // at least 1 pixel
    for (int a = 0; a < along; ++a) {
        // The blaster's beam is round where it begins, a drone's grows thin besides, others are round where they meet
        // the floor.
        const double end = s.says("blaster") ? (a + 1) / 16.0
                           : s.says("drone") ? std::min((a + 1) / 12.0, (along - a) / 60.0) * 0.6
                           : lies            ? 1
                                             : (along - a) / 7.0,
                     half = widest * std::min(1.0, std::sqrt(end));
        for (int k = 0; k < across; ++k) {
            const double side = k + 0.5 - across / 2.0, out = std::fabs(side) / half;
            // The light streams along the beam in strands; the thinner the beam, the calmer.
            const double strands = 0.13 * maths::sin(a * 0.21 - s.frame * 2.1 + side * 0.45) +
                                   0.1 * maths::sin(a * 0.09 - s.frame * 1.3 - side * 0.3),
                         in = out + strands * open;
            const int dash = (a - s.frame * 23 + k * k * 31 % 97 + 9700) % 97;  // sparks that are quicker than it
            const Colour c = out > 1 ? thin(of(ramp, 4), open < 0.3 ? 0 : 0.6 - 0.25 * (std::fabs(side) - half))
                             : dash < 9 && k % 3 == 0 && out > 0.5 ? steel5
                             : in < 0.42                           ? steel5
                             : in < 0.62                           ? of(ramp, 5)
                             : in < 0.86 && out < 0.93             ? of(ramp, 4)
                                                                   : of(ramp, 3);
            if (lies)
                p.dot(a, k, c);
            else
                p.dot(k, a, c);
        }
    }
    return p;
}
Picture draw_vortex(const Sprite& s) {  // a torn hole that turns, with stars in its depth
    const Ramp ramp = ramp_of(s, Ramp::violet);
    const double t = s.frames > 8 ? (s.frame + 0.5) / s.frames : 0.5, open = t < 0.2   ? 0.2 + 4 * t
                                                                             : t > 0.8 ? std::max(0.12, (1 - t) * 5)
                                                                                       : 1;
    const bool attack = s.says("rift_attack");  // covers two panels across and three down, which shine through
    const double rx = (s.width / 2.0 - 2) * open, ry = (attack ? 37 : s.height / 2.0 - 2) * open, turn = s.frame * 0.7;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = (x + 0.5 - s.width / 2.0) / rx, dy = (y + 0.5 - s.height / 2.0) / ry;
            const double a = maths::atan2(dy, dx),
                         far = attack ? std::sqrt(std::hypot(dx * dx, dy * dy)) : std::hypot(dx, dy);
            const double edge =
                1 - 0.13 * std::fabs(maths::sin(3.5 * a - turn)) - 0.05 * std::fabs(maths::sin(8 * a + turn));
            if (far > edge) continue;
            const double arms = (4 * (a - turn) + 9 * std::sqrt(far)) / (2 * pi) + 40,
                         arm = std::fabs(2 * std::fmod(arms, 1) - 1);
            const int deep = (far > 0.3) + (far > 0.52) + (far > 0.76), bright = (arm > 0.66) + (arm > 0.88);
            const int light = far > edge - 0.07 ? 5 : deep + (deep > 0 ? bright : 0);
            p.dot(x, y, light == 0 ? night1 : of(ramp, light));
        }
    Dice dice("depth");
    for (int i = 0; i < s.width * s.height / 40; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height);
        if (p.at(x, y) == night1 || p.at(x, y) == of(ramp, 1)) p.dot(x, y, i % 3 ? of(ramp, 4) : steel5);
    }
    outline(p);
    for (Colour& c : p.pixels)
        if (c && attack) c = thin(c, 0.85);
    return p;
}

// ---- Healing, level up, shields ----
Picture draw_healing(const Sprite& s) {
    const Ramp ramp = s.says("levelup") ? Ramp::gold : ramp_of(s, Ramp::green);
    Drawing d(s.width, s.height, {s.width / 2.0, double(s.height)});
    const double t = s.phase(), high = s.height - 10;
    for (int i = 0; i < 7; ++i) {
        double up = t + i * 0.143;
        up -= int(up);
        const double x = (i * 5 % 7 - 3) * (s.width / 8.5), y = -6 - up * high,
                     size = 4.2 * (up < 0.75 ? 1 : (1 - up) * 4);
        if (s.says("levelup"))
            d.part(flat(i % 2 ? gold5 : gold4), polygon({{x, y - size},
                                                         {x + size, y},
                                                         {x + size * 0.4, y},
                                                         {x + size * 0.4, y + size},
                                                         {x - size * 0.4, y + size},
                                                         {x - size * 0.4, y},
                                                         {x - size, y}}));
        else
            d.part(flat(of(ramp, i % 2 ? 5 : 4)), box(x - size, y - size * 0.34, x + size, y + size * 0.34) +
                                                      box(x - size * 0.34, y - size, x + size * 0.34, y + size));
    }
    return d.finish();
}
Picture draw_dome(const Sprite& s) {  // a see-through shield round a fighter, with a pattern of cells
    const Ramp ramp = ramp_of(s, s.says("Dereze") || s.says("recoil2")  ? Ramp::violet
                                 : s.says("upgrade4")                   ? Ramp::steel  // the game tints this one
                                 : s.says("shield") || s.says("recoil") ? Ramp::blue
                                                                        : Ramp::teal);
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0 - 1, ry = s.height / 2.0 - 1;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = (x + 0.5 - s.width / 2.0) / rx, dy = (y + 0.5 - s.height / 2.0) / ry,
                         far = dx * dx + dy * dy;
            if (far > 1) continue;
            const int row = y / 6, hex = (x + (row % 2) * 5 + s.frame * 2) % 10;
            if (far > 0.84)
                p.dot(x, y, of(ramp, dx + dy < 0 ? 5 : 4));
            else if (far > 0.76)
                p.dot(x, y, of(ramp, 3));
            else if ((hex == 0 || y % 6 == 0) && far > 0.4)
                p.dot(x, y, glass(of(ramp, 4)));
            else
                p.dot(x, y, veil(of(ramp, 4)));
        }
    outline(p);
    return p;
}

// ---- The floor of a battle ----
void plate(Picture& p, Ramp rim, Colour fill, int light, int dark) {
    const int w = p.width, h = p.height;
    p.rect(2, 0, w - 4, h, night1);
    p.rect(1, 1, w - 2, h - 2, night1);
    p.rect(0, 2, w, h - 4, night1);
    p.rect(2, 1, w - 4, h - 2, of(rim, dark));
    p.rect(1, 2, w - 2, h - 4, of(rim, dark));
    p.rect(2, 1, w - 5, 1, of(rim, light));
    p.rect(1, 2, 1, h - 5, of(rim, light));
    p.rect(3, 2, w - 6, h - 4, fill);
    p.rect(2, 3, w - 4, h - 6, fill);
}
Picture danger_sign() {
    Picture p(15, 13);
    for (int y = 0; y < 12; ++y) {
        const int half = 1 + y / 2;
        p.rect(7 - half, y, 2 * half + 1, 1, y < 5 ? gold5 : gold4);
        if (y < 11) p.dot(7 + half, y, gold3);
    }
    p.rect(1, 11, 13, 1, gold3);
    p.rect(6, 3, 3, 4, night1);
    p.rect(7, 7, 1, 1, night1);
    p.rect(6, 9, 3, 2, night1);
    Picture framed(17, 15);
    framed.paste(p, 1, 1);
    outline(framed);
    return framed;
}
// Light that comes up through the glass of a panel, in four rings, and a reflection across its corner.
void shine_through(Picture& p, Colour light, double strongest) {
    for (int y = 2; y < p.height - 2; ++y)
        for (int x = 2; x < p.width - 2; ++x) {
            if (p.at(x, y) != night2) continue;
            const double out = std::hypot((x + 0.5) * 2 / p.width - 1, (y + 0.5) * 2 / p.height - 1);
            const int ring = out < 0.4 ? 4 : out < 0.66 ? 3 : out < 0.88 ? 2 : out < 1.05 ? 1 : 0, across = x + 2 * y;
            p.dot(x, y, dim(light, strongest * ring / 4 + (across > 12 && across < 18 ? 0.14 : 0)));
        }
}
Picture draw_enemy_tile(const Sprite& s) {
    Picture p(s.width, s.height);
    plate(p, Ramp::red, night2, 3, 2);
    shine_through(p, red3, 0.3);
    return p;
}
// Warns of a blow on this panel: stripes that blink, on red ones also a warning sign.
Picture draw_danger(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool green = s.says("green");
    const bool bright_half = s.frame * 2 < s.frames || s.frames == 1;
    const Ramp ramp = green ? Ramp::green : Ramp::red;
    plate(p, ramp, of(ramp, 2), 4, 3);
    for (int y = 2; y < s.height - 2; ++y)
        for (int x = 2; x < s.width - 2; ++x)
            if ((x + y) / 4 % 2 && p.at(x, y) == of(ramp, 2)) p.dot(x, y, of(ramp, bright_half ? 3 : 1));
    const Picture sign = danger_sign();
    if (!green) p.paste(sign, (s.width - sign.width) / 2, (s.height - sign.height) / 2);
    return p;
}
Picture draw_player_tile(const Sprite& s) {  // frame 0: plain, frame 1: about to be hit
    if (s.frame == 1) {
        Sprite marked = s;
        marked.frame = 0;
        return draw_danger(marked);
    }
    Picture p(s.width, s.height);
    plate(p, Ramp::teal, night2, 4, 3);
    shine_through(p, blue3, 0.28);
    return p;
}
// The white frame round the panel on which a party member stands. Nothing else on the floor is white.
Picture draw_footing(const Sprite& s) {
    Picture p(s.width, s.height);
    p.rect(2, 0, s.width - 4, s.height, steel5);
    p.rect(1, 1, s.width - 2, s.height - 2, steel5);
    p.rect(0, 2, s.width, s.height - 4, steel5);
    p.rect(2, 2, s.width - 4, s.height - 4, clear);
    return p;
}
Picture draw_lava_tile(const Sprite& s) {  // black crust with glowing cracks and small flames
    Picture p(s.width, s.height);
    plate(p, Ramp::red, night1, 3, 2);
    constexpr Point floes[] = {{5, 4},   {18, 2},  {31, 5}, {42, 3},  {10, 13},
                               {24, 12}, {37, 14}, {1, 19}, {17, 22}, {30, 21}};
    for (int y = 2; y < s.height - 2; ++y)
        for (int x = 2; x < s.width - 2; ++x) {
            double nearest = 1e9, next = 1e9;
            for (const Point& floe : floes) {
                const double far = std::hypot(x - floe.x, 1.2 * (y - floe.y));
                next = std::min(next, std::max(nearest, far));
                nearest = std::min(nearest, far);
            }
            const double crack = next - nearest;
            p.dot(x, y, crack < 0.9 ? gold5 : crack < 1.8 ? red4 : crack < 3.4 ? red2 : crack < 5 ? red1 : night1);
        }
    Drawing d = s.drawing();
    for (const Point& at : {Point{-12, 1}, {13, 0}, {1, 8}})
        flames(d, at.x, at.y, 7, 9, 2, s.phase() + at.x / 30, Ramp::red);
    p.paste(d.finish(red1), 0, 0);
    return p;
}
Picture draw_element_tile(const Sprite& s) {
    const Ramp ramp = s.says("poison") ? Ramp::green : Ramp::blue;
    Picture p(s.width, s.height);
    plate(p, ramp, of(ramp, 2), 4, 2);
    for (int i = 0; i < 7; ++i) {
        const int x = 4 + i * 5, y = 5 + (i * 7 + s.frame * 3) % (s.height - 10);
        p.rect(x, y, 5, 1, of(ramp, 4));
        p.rect(x + 1, y + 1, 3, 1, of(ramp, 3));
        p.rect(x + 1, y - 1, 2, 1, of(ramp, 5));
    }
    return p;
}
Picture draw_target(const Sprite& s) {  // four corners that close in on the chosen enemy
    const Ramp ramp = s.says("green") ? Ramp::green : s.says("target") || s.says("scanner") ? Ramp::gold : Ramp::teal;
    Picture p(s.width, s.height);
    const int in = s.frames > 2 ? (s.frame % 4 < 2 ? s.frame % 4 : 4 - s.frame % 4) : s.frame;
    const int l = 2 + in, r = s.width - 3 - in, t = 2 + in, b = s.height - 3 - in,
              arm = std::min(s.width, s.height) / 4;
    for (int i = 0; i < arm; ++i)
        for (int k = 0; k < 2; ++k) {
            const Colour c = k ? of(ramp, 4) : of(ramp, 5);
            p.dot(l + i, t + k, c);
            p.dot(r - i, t + k, c);
            p.dot(l + i, b - k, c);
            p.dot(r - i, b - k, c);
            p.dot(l + k, t + i, c);
            p.dot(r - k, t + i, c);
            p.dot(l + k, b - i, c);
            p.dot(r - k, b - i, c);
        }
    outline(p);
    return p;
}

// ---- Speech bubbles, rectangles that cover the screen, backgrounds ----
Picture draw_bubble(const Sprite& s) {
    constexpr double free_below = 17;  // px, so that the bubble hides nobody's head
    Drawing d(s.width, s.height, {s.width / 2.0, double(s.height) - 2 - free_below});
    const double up = s.frames > 6 ? std::min(1.0, 0.4 + s.frame * 0.2) : 1, w = s.width * 0.42 * up,
                 h = (s.height - free_below) * 0.32 * up;
    d.part(steel4, ellipse(0, -h - 4, w, h) + polygon({{-3, -5}, {3, -5}, {0, 0}}));
    if (s.says("dotdotdot")) {
        for (int i = 0; i < 3; ++i)
            if (s.frame > 2 + 3 * i) d.bar(-6 + 5 * i, -h - 5, 2, 2, night1);
    } else {
        d.dot(-4, -h - 6, night1);
        d.dot(-4, -h - 5, night1);
        d.dot(3, -h - 6, night1);
        d.dot(3, -h - 5, night1);
        for (int i = -3; i < 3; ++i) d.dot(i, -h - 1 + (i == -3 || i == 2 ? -1 : 0), red3);
    }
    return d.finish();
}
Picture draw_alarm(const Sprite& s) { return Picture(s.width, s.height, glass(red3)); }
Picture draw_cover(const Sprite& s) {
    const bool white = s.name == "spr_dot" || s.name == "spr_dot5" || s.says("fade");
    return Picture(s.width, s.height,
                   s.says("blank")                   ? clear
                   : s.says("red") || s.says("wall") ? red3
                   : white                           ? steel5
                                                     : night1);
}
// How high the mountains of a sky are at x, in pixels. `chain`: the farthest has 0.
double peaks(int chain, int x) {
    double all = 0;
    for (const auto& [apart, high] : {std::pair{47, 30}, {17, 9}, {5, 2}}) {
        const int left = x / apart;
        const double way = double(x % apart) / apart;
        all += high * std::lerp(lot(left, chain, 9), lot(left + 1, chain, 9), way) / 8;
    }
    return all;
}
// Above the mountains of the moon, while a great attack plays: the Milky Way, and what the attack is named after.
Picture draw_skill_sky(const Sprite& s) {
    const bool moon = s.says("moonlight"), vision = s.says("vision"), sun = s.says("overdrive");
    const Ramp ramp = moon                       ? Ramp::blue
                      : s.says("starlight")      ? Ramp::teal
                      : vision || s.says("mind") ? Ramp::violet
                                                 : Ramp::gold;
    Picture p(s.width, s.height, night1);
    Dice dice(s.name);
    const double foot = s.height * (s.width > 320 ? 0.6 : 0.74);  // of the farthest mountains
    const Point light{s.width * (sun ? 0.36 : moon ? 0.5 : 0.76), sun ? foot - 16 : s.height * (moon ? 0.4 : 0.2)};
    const double r = sun ? 40 : moon ? 46 : vision ? 26 : 0;
    const auto off_the_milky_way = [&](double x, double y) {
        return std::fabs((x - s.width / 2.0) * 0.3 + y - s.height * 0.36 + 9 * wave(x / 150) +
                         5 * wave(x / 47 + y / 60));
    };
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double far = std::hypot(x + 0.5 - light.x, y + 0.5 - light.y), off = off_the_milky_way(x, y);
            const double low = std::max(0.0, (y + 5 * wave(x / 170.0)) / foot - 0.4), near = r > 0 ? r / far : 0;
            const double shine =
                0.9 * low * low + 0.36 * std::max(0.0, 1 - off / 36) + 0.5 * std::max(0.0, near - 0.25);
            p.dot(x, y, shine < 0.04 ? night1 : dim(of(ramp, 2), std::min(0.95, std::floor(shine * 16) / 16)));
        }
    for (int i = 0; i < s.width * s.height / 190; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(24);
        if (off_the_milky_way(x, y) > 26 && i % 3) continue;
        if (size == 0) {
            p.rect(x - 2, y, 5, 1, of(ramp, 4));
            p.rect(x, y - 2, 1, 5, of(ramp, 4));
        }
        p.dot(x, y, size < 4 ? steel5 : size < 12 ? of(ramp, 4) : of(ramp, 3));
    }
    if (r > 0) {
        Drawing d(s.width, s.height, light);
        d.part(edgeless(sun ? gold4 : moon ? steel4 : violet4), ellipse(0, 0, r, r));
        d.part(inside(flat(sun ? gold5 : moon ? steel5 : violet5)), ellipse(-r * 0.1, -r * 0.1, r * 0.88, r * 0.88));
        if (!sun)
            for (const auto& [x, y, wide] : {Joint{-0.36, -0.28, 0.18},
                                             {0.28, 0.2, 0.22},
                                             {-0.14, 0.46, 0.13},
                                             {0.44, -0.42, 0.15},
                                             {-0.6, 0.16, 0.1},
                                             {0.04, -0.62, 0.09}}) {
                d.part(inside(flat(moon ? steel3 : violet4)), ellipse(r * x, r * y, r * wide, r * wide * 0.8));
                d.part(inside(flat(moon ? steel4 : violet3)),
                       ellipse(r * x + 1, r * y + 1, r * wide - 1, r * wide * 0.8 - 1));
            }
        p.paste(d.picture, 0, 0);
    }
    for (int chain = 0; chain < 3; ++chain)
        for (int x = 0; x < s.width; ++x) {
            const int top = int(foot + 17 * chain - peaks(chain, x));
            const bool lit = (x < light.x) == (peaks(chain, x + 9) < peaks(chain, x + 1));  // it looks at the light
            for (int y = top; y < s.height; ++y) {
                const int deep = y - top, folds = 6 + lot(x / 2, chain, 4) + lot(x / 9, chain, 7);
                const double tone = (0.85 - 0.3 * chain) * (lit && deep < folds ? 1 : 0.55);
                p.dot(x, y, deep == 0 && lit ? of(ramp, 4 - chain) : dim(of(ramp, 2), tone));
            }
        }
    return p;
}

const Family effects({
    {"hits_*", draw_hit},
    {"spr_shield_block", draw_block},
    {"spr_effect_hit*", draw_hit},
    {"spr_impact", draw_hit},
    {"spr_clash*", draw_hit},
    {"spr_clash_damage_*", draw_hit},
    {"flash1", draw_hit},
    {"sge_1", draw_hit},
    {"*smoke*", draw_smoke},
    {"dust_effect*", draw_smoke},
    {"fire*", draw_fire},
    {"spr_fire*", draw_fire},
    {"berserkfire", draw_fire},
    {"spr_bonfire", draw_fire},
    {"character_spawn_*", draw_fire},
    {"spr_burn_murk*", draw_fire},
    {"spr_fireball*", draw_fireball},
    {"spr_hyper_buster", draw_fireball},
    {"spark*", draw_sparks},
    {"sparks_great*", draw_great_sparks},
    {"spr_particle*", draw_sparks},
    {"spr_particle_grimrock", draw_trail},
    {"spr_particle_hyperbee", draw_trail},
    {"spr_particle_cross_katana", draw_trail},
    {"spr_particle_astro_kick", draw_trail},
    {"*sparkle", draw_sparks},
    {"spr_shooting_star", draw_shooting_star},
    {"spr_shooting_star_end", draw_shooting_star},
    {"spr_star_trail", draw_star_trail},
    {"spr_particle_splash", draw_splash},
    {"bubbles", draw_water_bubbles},
    {"spr_geyser", draw_geyser},
    {"charge", draw_charge},
    {"spr_charging*", draw_charge},
    {"spr_chargeball*", draw_charge},
    {"spr_chaos_orb", draw_charge},
    {"spr_*orb*", draw_orb},
    {"spr_drainballs", draw_orb},
    {"drain_effect", draw_charge},
    {"holo_drain", draw_charge},
    {"spr_laser_bullet", draw_orb},
    {"spr_bullet*", draw_bullet},
    {"spr_bullet_wall*", draw_wall_of_bullets},
    {"spr_bullet_saros_wall", draw_wall_of_bullets},
    {"spr_bullet_ring", draw_fire_ring},
    {"spr_magnesia_ring", ring_of_houses},
    {"spr_holo_tech", draw_ring},
    {"spr_cbomb_timer_effect", draw_ring},
    {"spr_laserbeam*", draw_beam},
    {"spr_rozir_starbeam*", draw_beam},
    {"spr_atomic_blaster", draw_beam},
    {"spr_*vortex*", draw_vortex},
    {"spr_*portal*", draw_vortex},
    {"spr_wormhole", draw_vortex},
    {"spr_cosmic_rift_effect", draw_vortex},
    {"spr_cosmic_rift_attack*", draw_vortex},
    {"summon", draw_vortex},
    {"spr_levelup", draw_healing},
    {"spr_revival_rush_effect", draw_healing},
    {"spr_Barrier*", draw_dome},
    {"spr_barrier_upgrade*", draw_dome},
    {"spr_shield_recoil*", draw_dome},
    {"spr_battle_tile_player", draw_player_tile},
    {"spr_battle_footing", draw_footing},
    {"spr_battle_tile_enemy", draw_enemy_tile},
    {"spr_*panel_blink", draw_danger},
    {"spr_tile_hazard_*", draw_danger},
    {"spr_meteor_marker", draw_danger},
    {"spr_photonfield_target*", draw_danger},
    {"spr_lava_tile", draw_lava_tile},
    {"spr_poison_tile", draw_element_tile},
    {"spr_drench_tile", draw_element_tile},
    {"spr_target*", draw_target},
    {"spr_murk_scanner", draw_target},
    {"spr_murkscan*", draw_target},
    {"spr_vessel_target", draw_target},
    {"spr_dotdotdot", draw_bubble},
    {"spr_smile", draw_bubble},
    {"spr_dot", draw_cover},
    {"spr_dot2", draw_cover},
    {"spr_dot3", draw_cover},
    {"spr_dot5", draw_cover},
    {"spr_fade_in", draw_cover},
    {"spr_wall", draw_cover},
    {"spr_blank", draw_cover},
    {"spr_red_flash", draw_cover},
    {"spr_red_screen", draw_alarm},
    {"spr_bg_*", draw_skill_sky},
    {"spr_mind_control_bg", draw_skill_sky},
});
}
