// Common effects of battles and scenes: hits, smoke, fire, water, orbs, beams, shields, and
// the panels of a battle's floor.
#include <algorithm>
#include <cmath>

#include "icons.h"
#include "registry.h"
#include "runtime/maths.h"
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
    {"soul", Ramp::green},   {"zx", Ramp::violet},       {"ex", Ramp::gold},
};
Ramp ramp_of(const Sprite& s, Ramp otherwise) {
    for (const Element& e : elements)
        // "purple" in a name wins over its other words.
        if (s.says(e.word) && !(s.says("purple") && e.ramp != Ramp::violet)) return e.ramp;
    return otherwise;
}
double reach(const Sprite& s) { return std::min(s.width, s.height) / 2.0 - 1.5; }

// ---- Hits ----
// When a raised shield blocks a blow: an upright arc on the enemy's side, and sparks that fly back at the enemy.
Picture draw_block(const Sprite& s) {
    Drawing d = from_middle(s);
    const double r = reach(s), t = (s.frame + 0.5) / s.frames, thick = r * (t < 0.3 ? 0.2 : t < 0.55 ? 0.3 : 0.12);
    std::vector<Joint> arc, core;
    for (int i = -6; i <= 6; ++i) {
        const double turn = i * 0.19, edge = maths::cos(i * 0.26);
        const Point at{r * (0.85 * maths::cos(turn) - 0.45), r * 0.95 * maths::sin(turn)};
        arc.push_back({at.x, at.y, std::max(0.6, thick * edge)});
        core.push_back({at.x, at.y, std::max(0.4, thick * 0.5 * edge)});
    }
    if (t < 0.8) {
        d.part(flat(blue4), limb(arc));
        d.part(inside(flat(steel5)), limb(core));
    }
    for (int i = -2; i <= 2 && t > 0.25; ++i) {
        const double far = r * (0.35 + 0.6 * t), size = r * 0.16 * (1.3 - t);
        d.part(flat(i % 2 ? steel5 : blue4),
               ellipse(far * maths::cos(i * 0.45), far * 1.1 * maths::sin(i * 0.45), size * 1.6, size * 0.7, i * 26));
    }
    return d.finish();
}
Picture draw_hit(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::gold);
    Drawing d = from_middle(s);
    const double r = reach(s), t = (s.frame + 0.5) / s.frames;
    if (t < 0.25) {
        d.part(flat(steel5), star(0, 0, r * (0.3 + t), r * 0.14, 4));
    } else if (t < 0.5) {
        d.part(flat(of(ramp, 4)), star(0, 0, r, r * 0.55, 9, 8));
        d.part(inside(flat(steel5)), star(0, 0, r * 0.68, r * 0.4, 9, 8));
    } else {
        const double far = r * (0.5 + 0.45 * t), size = r * 0.34 * (1.25 - t);
        for (int i = 0; i < 8; ++i) {
            const Shape shard =
                polygon({{0, -size * 1.3}, {size * 0.5, 0.4 * size}, {0, size}, {-size * 0.5, 0.4 * size}});
            d.part(flat(of(ramp, t < 0.75 ? 4 : 3)), shard.moved(0, -far).turned(45 * i + 12));
        }
        if (t < 0.75) d.part(flat(steel5), star(0, 0, r * 0.3, r * 0.1, 4));
    }
    return d.finish();
}
Picture draw_smoke(const Sprite& s) {
    Drawing d = from_middle(s);
    Dice dice(s.name);
    const double r = reach(s), t = (s.frame + 0.5) / s.frames;
    const Ramp ramp = s.says("blue") ? Ramp::blue : Ramp::steel;
    for (int i = 0; i < 5; ++i) {
        const double x = (-0.75 + 0.375 * i) * r * (0.6 + t * 0.6),
                     size = r * (i % 2 ? 0.34 : 0.27) * (t < 0.5 ? 0.7 + t * 0.7 : 1.35 - t * 0.9);
        d.part(of(ramp, t < 0.6 ? 4 : 3),
               ellipse(x, r * 0.45 - t * r * 0.5 - (i % 2) * r * 0.22 + dice.between(-1, 1), size, size * 0.85));
    }
    return d.finish();
}

// ---- Fire, water, lightning ----
void flames(Drawing& d, double x, double foot, double wide, double high, int tongues, double phase, Ramp ramp) {
    const bool red = ramp == Ramp::red;
    for (int layer = 0; layer < 3; ++layer)
        for (int i = 0; i < tongues; ++i) {
            const double at = tongues > 1 ? x + wide * (-0.5 + (i + 0.5) / tongues) : x,
                         middle = 1 - std::abs(2.0 * i - (tongues - 1)) / (tongues + 1);
            const double lick = wave(phase + i * 0.37),
                         h = high * (0.62 + 0.38 * middle) * (0.86 + 0.14 * lick) * (1 - 0.28 * layer);
            const double w = wide / tongues * (0.78 - 0.2 * layer), lean = lick * w * 0.35;
            Paint paint(layer == 0   ? of(ramp, red ? 4 : 3)
                        : layer == 1 ? (red ? gold4 : of(ramp, 4))
                                     : (red ? gold5 : steel5));
            paint.edge = layer == 0;
            paint.inside = layer > 0;
            if (layer) paint.darkest = paint.lightest = 0;
            d.part(paint, smooth({{at, foot},
                                  {at - w * 0.85, foot - h * 0.22},
                                  {at - w * 0.55 + lean * 0.4, foot - h * 0.55},
                                  {at + lean, foot - h},
                                  {at + w * 0.6 + lean * 0.3, foot - h * 0.5},
                                  {at + w * 0.85, foot - h * 0.2}}));
        }
}
Picture draw_fire(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::red);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height - 2.0});
    if (s.says("bonfire") || s.says("beach")) {
        for (int side : {-1, 1}) d.part(earth3, limb({{-11.0 * side, -1, 2.4}, {8.0 * side, -5, 2.2}}));
    }
    const int tongues = std::max(1, std::min(9, int(s.width / 13)));
    flames(d, 0, s.says("bonfire") ? -4 : 0, s.width - 5, s.height - 7, tongues, s.phase(), ramp);
    return d.finish();
}
Picture draw_fireball(const Sprite& s) {  // flies to the left, its bright head in front
    const Ramp ramp = ramp_of(s, Ramp::red);
    const bool red = ramp == Ramp::red;
    Drawing d = from_middle(s);
    const double r = s.height * 0.34, tail = s.width * 0.5 - 2, lick = s.wave();
    d.part(of(ramp, 3),
           smooth({{-tail + r, -r}, {-tail, 0}, {-tail + r, r}, {0, r * 0.85}, {tail, lick * 1.5}, {0, -r * 0.85}}));
    d.part(inside(flat(red ? gold4 : of(ramp, 4))),
           smooth({{-tail + r, -r * 0.66}, {-tail + 1.5, 0}, {-tail + r, r * 0.66}, {tail * 0.35, lick}}));
    d.part(inside(flat(steel5)), ellipse(-tail + r, 0, r * 0.42, r * 0.42));
    return d.finish();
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
Picture draw_splash(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::blue);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height * 0.86});
    const double t = (s.frame + 0.5) / s.frames, wide = s.width / 2.0 - 2, high = s.height * 0.78;
    d.part(of(ramp, 3), ellipse(0, 0, wide * (0.45 + 0.5 * t), s.height * 0.07 + 1));
    if (t < 0.75)
        for (int i = -2; i < 3; ++i) {
            const double h = high * (1 - std::abs(i) * 0.22) * (t < 0.4 ? 0.4 + t * 1.4 : 1.4 - t);
            d.part(of(ramp, 4), smooth({{wide * 0.2 * i - 3, 0}, {wide * 0.28 * i, -h}, {wide * 0.2 * i + 3, 0}}));
        }
    for (int i = 0; i < 6; ++i) {
        const double a = -0.4 - i * 0.47, far = high * (0.4 + 0.6 * t);
        const Point at{far * maths::cos(a) * wide / high, far * maths::sin(a) * 0.9 + t * t * high * 0.5};
        d.part(of(ramp, 4),
               smooth({{at.x, at.y - 3}, {at.x + 1.7, at.y + 1}, {at.x, at.y + 2.6}, {at.x - 1.7, at.y + 1}}));
    }
    return d.finish();
}
// Three bubbles round the fighter who is hit: they rise, burst and drip. `bursts`: the frame in which one does.
Picture draw_water_bubbles(const Sprite& s) {
    struct Bubble {
        double x, y, r;
        int bursts;
    };
    constexpr Bubble all[] = {{-7, 7, 9, 3}, {8, 3, 8, 4}, {-1, -8, 6.5, 3}};
    Drawing d = from_middle(s);
    for (const Bubble& one : all) {
        const double x = one.x + (s.frame % 2 ? 1 : 0), y = one.y - 1.5 * s.frame, r = one.r;
        if (s.frame < one.bursts) {
            d.part(flat(blue4), ellipse(x, y, r, r));
            d.part(inside(flat(blue5)), ellipse(x, y, r, r) - ellipse(x + 1, y + 1, r - 1.6, r - 1.6));
            d.part(inside(flat(steel5)), ellipse(x - r * 0.35, y - r * 0.4, r * 0.3, r * 0.22));
            continue;
        }
        const int age = s.frame - one.bursts;
        for (int i = 0; i < 6; ++i) {
            const double a = i * pi / 3 + one.x, far = r * (0.9 + 0.25 * age);
            d.part(flat(age ? blue4 : blue5), ellipse(x + far * maths::cos(a), y + far * maths::sin(a) + 2.5 * age,
                                                      1.5 - 0.3 * age, 2 - 0.3 * age));
        }
    }
    return d.finish(s.frame < 4 ? night1 : blue2);
}
Picture draw_geyser(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::blue);
    const double foot = s.y;
    Drawing d(s.width, s.height, {s.width / 2.0, foot});
    const double up = s.frames > 4 ? strength(s) : 1, high = (foot - 4) * up, w = s.width * 0.24;
    std::vector<Point> left, right;
    for (int i = 0; i <= 8; ++i) {
        const double t = i / 8.0, sway = 2.4 * wave(t * 1.5 - s.phase() * 2), r = w * (1.15 - 0.35 * t);
        left.push_back({sway - r, -high * t});
        right.insert(right.begin(), {sway + r, -high * t});
    }
    left.insert(left.end(), right.begin(), right.end());
    d.part(of(ramp, 3), polygon(left));
    d.part(inside(flat(of(ramp, 4))), polygon(left).scaled(0.55, 1).moved(-w * 0.2, 0));
    d.part(inside(flat(steel5)), polygon(left).scaled(0.16, 1).moved(-w * 0.35, 0));
    for (int i = -2; i < 3; ++i)
        d.part(of(ramp, 4),
               ellipse(i * w * 0.6, -high + std::abs(i) * 4 + 2 * wave(s.phase() + i * 0.3), w * 0.5, w * 0.42));
    for (int i = -2; i < 3; ++i) d.part(of(ramp, i % 2 ? 5 : 4), ellipse(i * w * 0.75, 0, w * 0.42, 3));
    Picture p = d.finish();
    const int crest = static_cast<int>(foot - high) + 10, foam = static_cast<int>(foot) - 4;
    for (int y = std::max(0, crest); y < foam; ++y)  // one sees whom the water has caught
        for (int x = 0; x < p.width; ++x)
            if (p.at(x, y) != clear && p.at(x, y) != night1 && p.at(x, y) != steel5) p.dot(x, y, thin(p.at(x, y), 0.7));
    return p;
}

// ---- Balls, rings, beams ----
Picture draw_orb(const Sprite& s) {
    const bool pale = s.name == "spr_charging" || s.name == "spr_charging_2";  // grey, because the game tints these two
    const Ramp ramp = s.says("right") ? Ramp::violet : pale ? Ramp::steel : ramp_of(s, Ramp::teal);
    const double turn = std::fmod(s.phase() * std::max(1, s.frames / 20), 1);  // once round every 20 frames
    const int step = int(6 * turn);
    Drawing d = from_middle(s);
    const double r = reach(s) * (s.says("charging") || s.says("chargeball") ? 0.62 + 0.1 * wave(turn) : 0.86);
    if (s.says("charging") || s.says("chargeball") || s.says("absorb"))
        for (int i = 0; i < 6; ++i) {  // sparks that fly in while it charges
            const double a = i * pi / 3 + step * 0.35, far = reach(s) * (1 - 0.28 * ((step + i) % 3));
            d.part(flat(of(ramp, 5)), limb({{far * maths::cos(a), far * maths::sin(a), 1.1},
                                            {far * 0.8 * maths::cos(a), far * 0.8 * maths::sin(a), 0.5}}));
        }
    d.part(of(ramp, 3 + pale), ellipse(0, 0, r, r));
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
    const double widest = std::max(1.0, (across / 2.0 - 1) * open);  // at least 1 pixel
    for (int a = 0; a < along; ++a) {
        // The blaster's beam is round where it begins.
        const double half = s.says("blaster") ? widest * std::min(1.0, std::sqrt((a + 1) / 16.0)) : widest;
        // The white core swells in waves that run along the beam.
        const double core = 0.4 + 0.1 * wave(a / 17.0 - s.frame * 0.4);
        for (int k = 0; k < across; ++k) {
            const double far = std::abs(k + 0.5 - across / 2.0);
            if (far > half + 1) continue;
            const Colour c = far > half          ? open < 0.3 ? clear : glass(of(ramp, 2))
                                      : far > half * 0.86 ? of(ramp, 3)
                             : far > half * 0.7  ? of(ramp, 4)
                             : far > half * core ? of(ramp, 5)
                                                 : steel5;
            if (lies)
                p.dot(a, k, c);
            else
                p.dot(k, a, c);
        }
    }
    return p;
}
Picture draw_vortex(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::violet);
    Drawing d = from_middle(s);
    const double rx = s.width / 2.0 - 2, ry = s.height / 2.0 - 2;
    const double t = s.frames > 8 ? (s.frame + 0.5) / s.frames : 0.5, open = t < 0.2   ? 0.2 + 4 * t
                                                                             : t > 0.8 ? std::max(0.12, (1 - t) * 5)
                                                                                       : 1;
    d.part(of(ramp, 3), ellipse(0, 0, rx * open, ry * open));
    d.part(flat(of(ramp, 1)), ellipse(0, 0, rx * open * 0.82, ry * open * 0.8));
    for (int arm = 0; arm < 3; ++arm) {
        std::vector<Joint> line;
        for (int i = 0; i < 9; ++i) {
            const double a = arm * 2 * pi / 3 + i * 0.36 + s.frame * 0.7, far = open * (0.12 + 0.085 * i);
            line.push_back({rx * far * maths::cos(a), ry * far * maths::sin(a), 0.6 + 0.16 * i * open});
        }
        Shape swirl;
        for (std::size_t i = 0; i + 1 < line.size(); ++i) swirl = swirl + limb({line[i], line[i + 1]});
        d.part(inside(flat(of(ramp, arm ? 4 : 5))), swirl);
    }
    d.part(inside(flat(night1)), ellipse(0, 0, rx * open * 0.16, ry * open * 0.16));
    return d.finish();
}

// A see-through rift that covers two panels across and three down.
Picture draw_rift(const Sprite& s) {
    const Ramp ramp = ramp_of(s, Ramp::violet);
    Picture p(s.width, s.height);
    const double t = (s.frame + 0.5) / s.frames, open = t < 0.2 ? 0.2 + 4 * t : t > 0.8 ? (1 - t) * 5 : 1;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double dx = (x + 0.5 - s.x) / (43 * open), dy = (y + 0.5 - s.y) / (36 * open),
                         far = std::sqrt(std::sqrt(dx * dx * dx * dx + dy * dy * dy * dy));
            if (far > 1) continue;
            const double turns = maths::atan2(dy, dx) / (2 * pi) * 4 + 2.2 * std::sqrt(far) + s.frame * 0.35 + 8;
            const double arm = turns - int(turns), ends = 0.82 + 0.18 * (1 - std::abs(2 * arm - 1));
            const double hole = std::hypot(x + 0.5 - s.x, y + 0.5 - s.y) / open;
            if (hole < 6.5)
                p.dot(x, y, night1);
            else if (hole < 8.2)
                p.dot(x, y, of(ramp, 5));
            else if (arm > 0.4 && arm < 0.6 && far < ends)
                p.dot(x, y, far < 0.7 ? of(ramp, arm < 0.47 ? 5 : 4) : glass(of(ramp, 4)));
            else if (far < ends)
                p.dot(x, y, thin(of(ramp, far < 0.45 ? 1 : 2), 1 - 0.85 * far));
        }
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
Picture draw_enemy_tile(const Sprite& s) {
    Picture p(s.width, s.height);
    plate(p, Ramp::red, night2, 3, 2);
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
    plate(p, Ramp::teal, night3, 4, 3);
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
Picture draw_skill_sky(const Sprite& s) {  // the background while a great attack plays
    const Ramp ramp = s.says("moonlight")                  ? Ramp::blue
                      : s.says("starlight")                ? Ramp::teal
                      : s.says("mind") || s.says("vision") ? Ramp::violet
                                                           : Ramp::gold;
    Picture p(s.width, s.height, night1);
    Dice dice(s.name);
    if (s.says("vision")) {  // a large pale moon, behind the bands
        Drawing d(s.width, s.height, {s.width * 0.76, s.height * 0.2});
        d.part(edgeless(night2), ellipse(0, 0, 42, 42));
        d.part(edgeless(violet1), ellipse(0, 0, 34, 34));
        d.part(edgeless(violet5), ellipse(0, 0, 26, 26));
        for (const Point at : {Point{-9, -7}, {8, 5}, {-4, 12}, {11, -11}})
            d.part(edgeless(violet4), ellipse(at.x, at.y, 4, 3.4));
        p.paste(d.finish(), 0, 0);
    }
    const Colour bands[] = {night1, night2, of(ramp, 1), of(ramp, 2)};
    for (int x = 0; x < s.width; ++x) {
        int before = 0;
        for (int y = 0; y < s.height; ++y) {
            const double at = (y + 9 * wave(x / 190.0) + 4 * wave(x / 67.0)) / s.height;
            const int band = at < 0.3 ? 0 : at < 0.55 ? 1 : at < 0.78 ? 2 : 3;
            // A band's upper edge is lighter.
            if (band > 0) p.dot(x, y, band == before ? bands[band] : lighter(bands[band]));
            before = band;
        }
    }
    for (int i = 0; i < s.width * s.height / 700; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), far = dice.pick(8) == 0 ? 2 : 0;
        for (int k = -far; k <= far; ++k) {
            p.dot(x + k, y, of(ramp, 4));
            p.dot(x, y + k, of(ramp, 4));
        }
        p.dot(x, y, steel5);
    }
    if (s.says("moonlight")) {
        Drawing d(s.width, s.height, {s.width * 0.5, s.height * 0.4});
        d.part(steel4, ellipse(0, 0, 46, 46));
        for (const Point at : {Point{-16, -12}, {12, 8}, {-6, 20}, {20, -20}})
            d.part(steel3, ellipse(at.x, at.y, 8, 6));
        p.paste(d.finish(), 0, 0);
    }
    return p;
}

const Family effects("effects", {
                                    {"hits_*", draw_hit},
                                    {"spr_shield_block", draw_block},
                                    {"spr_effect_hit*", draw_hit},
                                    {"spr_impact", draw_hit},
                                    {"spr_clash*", draw_hit},
                                    {"spr_clash_damage_*", draw_hit},
                                    {"flash1", draw_hit},
                                    {"vfx5", draw_hit},
                                    {"sge_1", draw_hit},
                                    {"*smoke*", draw_smoke},
                                    {"dust_effect*", draw_smoke},
                                    {"fire*", draw_fire},
                                    {"spr_fire*", draw_fire},
                                    {"berserkfire", draw_fire},
                                    {"spr_bonfire", draw_fire},
                                    {"spr_burn_murk*", draw_fire},
                                    {"spr_fireball*", draw_fireball},
                                    {"spr_hyper_buster", draw_fireball},
                                    {"spark*", draw_sparks},
                                    {"sparks_great*", draw_great_sparks},
                                    {"spr_particle*", draw_sparks},
                                    {"*sparkle", draw_sparks},
                                    {"spr_shooting_star", draw_shooting_star},
                                    {"spr_shooting_star_end", draw_shooting_star},
                                    {"spr_particle_splash", draw_splash},
                                    {"bubbles", draw_water_bubbles},
                                    {"spr_geyser", draw_geyser},
                                    {"charge", draw_orb},
                                    {"spr_charging*", draw_orb},
                                    {"spr_chargeball*", draw_orb},
                                    {"spr_*orb*", draw_orb},
                                    {"spr_drainballs", draw_orb},
                                    {"drain_effect", draw_orb},
                                    {"holo_drain", draw_orb},
                                    {"spr_soulsun", draw_orb},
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
                                    {"spr_cosmic_rift_attack*", draw_rift},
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
                                    {"spr_vision_bg*", draw_skill_sky},
                                    {"spr_mind_control_bg", draw_skill_sky},
                                });
}
