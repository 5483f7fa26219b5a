// Panels of the small games in battles and scenes: timers, sliders, gauges, large buttons, numbers that rise.
#include "icons.h"
#include "panels.h"
#include "runtime/maths.h"

namespace {
void centre(Picture& p, const Picture& what, int dx = 0, int dy = 0) {
    p.paste(what, (p.width - what.width) / 2 + dx, (p.height - what.height) / 2 + dy);
}
Picture thing(Sign sign, Colour c, int size, double scale) {
    Drawing d(size, size, {size / 2.0, size / 2.0});
    draw_thing(d, 0, 0, sign, c, scale);
    return d.finish();
}

// ---- Buttons at double size; frame 1 is the pressed one ----
Picture draw_large_button(const Sprite& s) {
    constexpr struct {
        const char* name;
        int frame;
    } glyphs[] = {{"kz", key_z},         {"kx", key_x},           {"kc", key_c},           {"kv", key_v},
                  {"bxpad4", pad_cross}, {"bcircle", pad_circle}, {"bsquare", pad_square}, {"btriangle", pad_triangle},
                  {"bx", pad_x},         {"by", pad_y},           {"ba", pad_a},           {"bb", pad_b}};
    Picture p(s.width, s.height);
    for (const auto& g : glyphs)
        if (s.name == g.name) {
            Picture large = doubled(button(g.frame));
            if (s.name == "bsquare")  // sharp corners, or the doubled square looks like the circle
                for (int i = 6; i < 8; ++i) large.frame(i, i, 22 - 2 * i, 22 - 2 * i, steel5);
            if (s.frame % 2) {
                Picture low(large.width, large.height - 1);  // the pressed button is flatter
                low.paste(cut(large, 0, 0, large.width, large.height - 3), 0, 0);
                outline(low);
                outline(low);
                large = low;
            }
            centre(p, large, 0, s.frame % 2 ? 1 : 0);
        }
    return p;
}
Picture arrow_button(int size, int turn, Ramp ramp, bool pressed) {  // turn: 0 up, 1 right, 2 down, 3 left
    Drawing d(size, size, {size / 2.0, size / 2.0 + (pressed ? 1 : 0)});
    const double r = size / 2.0 - 2;
    d.part(of(ramp, pressed ? 2 : 3), ellipse(0, 0, r, r));
    Paint light = flat(pressed ? of(ramp, 5) : steel5);
    d.part(light, polygon({{0, -r * 0.66},
                           {r * 0.62, 0},
                           {r * 0.24, 0},
                           {r * 0.24, r * 0.6},
                           {-r * 0.24, r * 0.6},
                           {-r * 0.24, 0},
                           {-r * 0.62, 0}})
                      .turned(90 * turn));
    return d.finish();
}
Picture draw_direction(const Sprite& s) {
    const int turn = s.says("up") ? 0 : s.says("right") ? 1 : s.says("down") ? 2 : 3;
    return arrow_button(s.width, turn, Ramp::gold, s.frame % 2);
}
Picture draw_input_arrow(const Sprite& s) {
    return arrow_button(s.width, s.frame % 4, s.says("green") ? Ramp::green : Ramp::blue, false);
}

// When a meter is full, two lights run round its button. They leave the button itself free.
Picture draw_full_meter(const Sprite& s) {
    Picture p(s.width, s.height);
    const Ramp ramp = s.says("phase") ? Ramp::red : Ramp::gold;
    // `left`: px between the picture's left edge and the ring of lights.
    constexpr int lights = 2, tail = 11, left = 3;
    const int wide = s.width - 4 - left, high = s.height - 3, round = 2 * (wide + high);
    for (int light = 0; light < lights; ++light)
        for (int i = tail; i >= 0; --i) {
            const int at = (round * light / lights + round * s.frame / s.frames / lights + round - i) % round;
            const int x = left + (at < wide              ? at
                                  : at < wide + high     ? wide
                                  : at < 2 * wide + high ? 2 * wide + high - at
                                                         : 0);
            const int y = 1 + (at < wide ? 0 : at < wide + high ? at - wide : at < 2 * wide + high ? high : round - at);
            if (i > 0)
                p.dot(x, y, of(ramp, i > 7 ? 3 : i > 3 ? 4 : 5));
            else {
                p.rect(x - 1, y, 3, 1, of(ramp, 5));
                p.rect(x, y - 1, 1, 3, of(ramp, 5));
                p.dot(x, y, steel5);
            }
        }
    return p;
}

// ---- Timers, gauges, sliders ----
Picture dial(int size, double done, Ramp ramp, double inner = 0.62) {
    Picture p(size, size);
    const double r = size / 2.0 - 1;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const double dx = x + 0.5 - size / 2.0, dy = y + 0.5 - size / 2.0, far = std::sqrt(dx * dx + dy * dy) / r;
            if (far > 1 || far < inner) continue;
            double turn = maths::atan2(dx, -dy) / (2 * pi);
            if (turn < 0) turn += 1;
            const double part = turn * 12 - int(turn * 12);
            const bool gap = part < 0.08 || part > 0.92;
            if (far > 0.94 || far < inner + 0.06 || gap)
                p.dot(x, y, night1);
            else
                p.dot(x, y, turn < done ? night3 : of(ramp, far > 0.86 ? (dx + dy < 0 ? 5 : 3) : 4));
        }
    return p;
}
Picture draw_dial(const Sprite& s) {
    return dial(s.width, double(s.frame) / std::max(1, s.frames - 1),
                s.frame * 3 > s.frames * 2 ? Ramp::red : Ramp::gold);
}
Picture draw_snare(const Sprite& s) {  // a seal that turns round a chained enemy, thin beside the prompt's ring
    Drawing d = s.drawing();
    const double r = s.width / 2.0 - 4;
    constexpr int marks = 12;
    d.part(edgeless(glass(violet2)), ellipse(0, 0, r + 1.5, r + 1.5) - ellipse(0, 0, r - 2.5, r - 2.5));
    d.part(edgeless(violet4), ellipse(0, 0, r, r) - ellipse(0, 0, r - 1.1, r - 1.1));
    for (int i = 0; i < marks; ++i) {
        const double turn = 360.0 * (i + 2 * s.phase()) / marks;
        d.part(edgeless(i % 2 ? violet5 : steel5),
               polygon({{-1.6, -r + 0.5}, {0, -r - (i % 2 ? 2.0 : 3.4)}, {1.6, -r + 0.5}, {0, -r + (i % 2 ? 2.4 : 4)}})
                   .turned(turn));
    }
    return d.picture;
}
Picture draw_time_bar(const Sprite& s) {  // frame 0: the panel, frame 1: the bar that gets shorter in it
    Picture p(s.width, s.height);
    if (s.frame == 0) {
        panel(p, 0, 0, s.width, s.height, Ramp::gold, night1);
        return p;
    }
    bar(p, 4, s.height / 2 - 2, s.width - 8, Ramp::gold, 0);
    p.rect(4, s.height / 2 + 1, s.width - 8, 1, gold3);
    return p;
}
Picture draw_power_bar(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.frame == 0) {
        p.rect(0, 0, s.width, s.height, night1);
        p.rect(1, 1, s.width - 2, s.height - 2, night3);
        return p;
    }
    for (int x = 0; x < s.width; ++x) {
        const Ramp ramp = x < s.width / 4       ? Ramp::blue
                          : x < s.width / 2     ? Ramp::teal
                          : x < s.width * 3 / 4 ? Ramp::gold
                                                : Ramp::red;
        for (int y = 0; y < s.height; ++y) p.dot(x, y, of(ramp, y == 0 ? 5 : y < s.height - 2 ? 4 : 3));
    }
    return p;
}
// The panel round a bar that the game draws. A high panel leaves room above the bar for a word and the timer.
Picture draw_gauge(const Sprite& s) {
    const Ramp ramp = s.says("necromia") ? Ramp::violet
                      : s.says("me")     ? Ramp::green
                      : s.says("clash")  ? Ramp::red
                                         : Ramp::blue;
    Picture p(s.width, s.height);
    const bool high = s.height >= 40;
    const int slim = high ? 22 : 18;  // px; no higher, so that one sees the fighters behind it
    panel(p, 0, high ? s.height - slim : (s.height - slim) / 2, s.width, slim, ramp);
    if (!high) {
        p.rect(16, s.height / 2 - 5, s.width - 32, 10, night1);
        const bool fate = s.says("necromia");  // Necromia's panel: the skull is on the left, and its half is longer
        const int line = fate ? 83 : s.width / 2, safe = fate ? 1 : -1;
        if (fate)
            p.rect(17, s.height / 2 - 4, line - 17, 8, red1);
        else if (!s.says("bg"))
            p.rect(20, s.height / 2 - 4, 100, 8, clear);  // a hole through which one sees the bar
        p.rect(line, s.height / 2 - 7, 1, 14, gold4);
        centre(p, thing(Sign::sword, teal4, 14, 0.38), safe * (s.width / 2 - 9));
        centre(p, thing(Sign::skull, red3, 14, 0.38), -safe * (s.width / 2 - 9));
        return p;
    }
    const bool beast = s.says("me");
    constexpr int top = 43;
    if (s.says("bg")) {
        p.rect(19, top - 1, 102, 10, night1);
        p.rect(20, top, 100, 8, night3);
        return p;
    }
    p.frame(19, top - 1, 102, 10, night1);
    p.rect(20, top, 100, 8, clear);  // a hole through which one sees the bar
    const std::vector<int> marks = beast ? std::vector{25, 50, 75} : std::vector{40, 75};
    for (const int at : marks) {  // a mark on the bar: beyond it the skill is stronger
        for (int i = 0; i < 3; ++i) p.rect(18 + at + i, top - 5 + i, 5 - 2 * i, 1, i ? gold4 : gold5);
    }
    p.paste(thing(beast ? Sign::claws : Sign::bolt, of(ramp, 4), 14, 0.38), 3, top - 3);
    return p;
}
Picture draw_slider(const Sprite& s) {  // the strip of seven values under the knob
    Picture p(s.width, s.height);
    const int top = s.y - 20, high = 40;
    panel(p, 0, top + 6, s.width, high - 12, Ramp::gold);
    for (int i = 0; i < 7; ++i) {
        // The game shows the strip at three quarters of its size and writes the values 16 px apart.
        const int x = s.width / 2 + (i - 3) * 64 / 3;
        p.rect(x - 10, top + 12, 20, high - 24, night1);
        p.rect(x - 9, top + 13, 18, high - 26, i % 2 ? night3 : night2);
        p.rect(x - 9, top + high - 14, 18, 1, night4);
    }
    return p;
}
Picture draw_knob(const Sprite& s) {
    constexpr Ramp ramps[] = {Ramp::red, Ramp::gold, Ramp::green, Ramp::teal};
    const Ramp ramp = ramps[s.frame % 4];
    Picture p(s.width, s.height);
    for (int y = 0; y < 6; ++y) {
        const int half = 3 - y * 2 / 3;
        p.rect(4 - half, 1 + y, 2 * half + 1, 1, of(ramp, y < 2 ? 5 : 4));
        p.rect(4 - half, s.height - 2 - y, 2 * half + 1, 1, of(ramp, y < 3 ? 3 : 4));
    }
    p.rect(4, 6, 1, s.height - 12, steel5);
    outline(p);
    return p;
}
// How often the player may still press the button: on a green arrow while a press hits, else on a dim stop sign.
Picture draw_turn_prompt(const Sprite& s) {
    const bool now = s.says("green");
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    if (now) {
        d.part(green4, polygon({{-18, -10}, {1, -10}, {1, -18}, {19, 0}, {1, 18}, {1, 10}, {-18, 10}}));
        d.part(edgeless(green2), polygon({{-15, -7}, {4, -7}, {4, -11}, {15, 0}, {4, 11}, {4, 7}, {-15, 7}}));
    } else {
        d.part(red2, polygon({{-7, -16}, {7, -16}, {16, -7}, {16, 7}, {7, 16}, {-7, 16}, {-16, 7}, {-16, -7}}));
        d.part(edgeless(night2),
               polygon({{-6, -13}, {6, -13}, {13, -6}, {13, 6}, {6, 13}, {-6, 13}, {-13, 6}, {-13, -6}}));
    }
    Picture p = d.finish(), number(20, 24);
    write(number, 2, 4, std::u32string(1, char32_t(U'0' + s.frame % 10)), Face::battle, now ? steel5 : red4);
    centre(p, number, now ? -1 : 1, 1);
    return p;
}
Picture draw_ring_prompt(const Sprite& s) {
    Picture p = dial(s.width, 0, Ramp::gold);
    for (int i = 0; i < 5; ++i) {
        p.dot(s.width / 2, s.height / 2 - 2 + i, steel5);
        p.dot(s.width / 2 - 2 + i, s.height / 2, steel5);
    }
    return p;
}
Picture draw_meter_frames(const Sprite& s) {  // one frame for each point of the meter
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    p.rect(7, 4, s.width - 14, s.height - 8, night1);
    constexpr int button = 22;  // px; the button covers the middle, so the meter leaves that part out
    const int seen = (s.width - 16 - button) * s.frame / std::max(1, s.frames - 1);
    const int full = seen <= (s.width - 16 - button) / 2 ? seen : seen + button;
    for (int x = 0; x < full; ++x) {
        const Ramp ramp = x < (s.width - 16) / 2 ? Ramp::red : x < (s.width - 16) * 4 / 5 ? Ramp::gold : Ramp::green;
        for (int y = 0; y < s.height - 10; ++y) p.dot(8 + x, 5 + y, of(ramp, y < 2 ? 5 : y < s.height - 13 ? 4 : 3));
    }
    return p;
}
Picture draw_clock(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    const Picture face = dial(22, double(s.frame) / std::max(1, s.frames - 1), Ramp::gold);
    p.paste(face, s.width / 2 - 11, 4);
    for (int i = 0; i < 3; ++i) {
        p.rect(s.width / 2 - 43 + 30 * i, 28, 26, 26, night1);
        p.rect(s.width / 2 - 42 + 30 * i, 29, 24, 24, night3);
    }
    return p;
}
Picture draw_sequence(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::teal);
    p.rect(6, 6, s.width - 12, s.height - 12, night1);
    const int left = (s.width - 14) * (s.frames - 1 - s.frame) / std::max(1, s.frames - 1);
    for (int y = 0; y < s.height - 14; ++y)
        p.rect(7, 7 + y, left, 1, of(s.frame * 3 > s.frames * 2 ? Ramp::red : Ramp::teal, y < 2 ? 5 : 4));
    return p;
}

// ---- Rock, paper, scissors ----
void hand(Drawing& d, int kind, Colour c, double size) {  // kind: 0 rock, 1 paper, 2 scissors
    const auto at = [&](const Shape& shape) { return shape.scaled(size, size); };
    if (kind == 0) {
        draw_thing(d, 0, 0, Sign::fist, c, size);
        return;
    }
    d.part(c, at(smooth({{-10, 2}, {10, 2}, {9, 14}, {0, 17}, {-9, 14}})));
    for (int i = 0; i < 4; ++i) {
        const bool up = kind == 1 || (i > 0 && i < 3);
        const double x = -8 + 5.4 * i, lean = kind == 1 ? (i - 1.5) * 2 : (i == 1 ? -4 : 4);
        if (up)
            d.part(lighter(c), at(limb({{x, 4, 2.8}, {x + lean, -13 + std::abs(i - 1.5), 2.3}})));
        else
            d.part(lighter(c), at(limb({{x, 6, 2.8}, {x, 3, 2.8}})));
    }
    d.part(lighter(c), at(kind == 1 ? limb({{-9, 10, 2.8}, {-16, 2, 2.2}}) : limb({{-10, 10, 2.8}, {2, 9, 2.4}})));
}
Picture draw_hand(const Sprite& s) {
    Picture p(s.width, s.height);
    const bool enemy = s.says("enemy");
    panel(p, 0, 0, s.width, s.height, enemy ? Ramp::red : Ramp::teal);
    rays(p, 2, 2, s.width - 4, s.height - 4, enemy ? Ramp::red : Ramp::teal, 10);
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    hand(d, s.frame % 3, enemy ? violet3 : skin4, 0.95);
    p.paste(d.finish(), 0, 0);
    return p;
}
Picture draw_hand_choice(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    for (int i = 0; i < 3; ++i) {
        const int x = 7 + 43 * i;
        if (i == s.frame % 3)
            chosen(p, x, 8, 40, 40);
        else
            panel(p, x, 8, 40, 40, Ramp::night, night1);
        Drawing d(40, 40, {20, 20});
        hand(d, i, skin4, 0.8);
        p.paste(d.finish(), x, 8);
    }
    return p;
}
Picture draw_versus(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    stripes(p, 2, 2, s.width / 2 - 2, s.height - 4, Ramp::teal);
    stripes(p, s.width / 2, 2, s.width / 2 - 2, s.height - 4, Ramp::red);
    p.rect(s.width / 2 - 1, 2, 2, s.height - 4, gold5);  // the line between the two sides
    return p;
}

// ---- Switches, numbers, choices ----
Picture draw_gravity(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr int top = 28;  // px; the game writes words above the switch
    panel(p, s.width / 2 - 35, top, 70, s.height - top, s.frame ? Ramp::gold : Ramp::violet);
    tray(p, s.width / 2 - 8, top + 8, 16, s.height - top - 16);
    Drawing d(s.width, s.height, {s.width / 2.0, s.frame ? s.height - 22.0 : top + 20.0});
    d.part(s.frame ? gold4 : steel4, ellipse(0, 0, 12, 9));
    d.part(s.frame ? red3 : violet3, ellipse(0, -2, 7, 5));
    p.paste(d.finish(), 0, 0);
    for (int k = 0; k < 3; ++k)
        for (int side : {-1, 1}) {
            Drawing a(16, 12, {8, 6});
            a.part(flat(s.frame ? gold4 : of(Ramp::violet, 3 + (k == 2))), polygon({{-6, -3}, {6, -3}, {0, 4}}));
            p.paste(a.finish(), s.width / 2 + side * 21 - 8, top + 24 + 13 * k);
        }
    return p;
}
Picture draw_multiplier(const Sprite& s) {
    const bool fives = s.says("prompt2"), plain = s.name.ends_with("_1");
    const int value = fives ? 5 * (s.frame + 1) : s.frame + 1;
    std::u32string text = U"X";
    for (char c : std::to_string(value)) text += char32_t(c);
    if (!plain) text = U"DAMAGE " + text;
    Picture p(s.width, s.height);
    centred(p, s.width / 2, 6, text, Face::battle, value > 3 ? gold5 : steel5);
    return p;
}
// A levistone floats over its light, and two boxes wait for numbers: the shields that the player spends, and the power
// they give.
Picture draw_levitation(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 8, s.width, s.height - 16, Ramp::earth);
    tray(p, 7, 15, 46, 54);
    rays(p, 8, 16, 44, 52, Ramp::earth);
    constexpr int lift[] = {0, 1, 2, 2, 1};
    const int up = lift[s.frame % 5];
    Drawing d(s.width, s.height, {30, 40.0 - up});
    d.part(flat(teal2), ellipse(0, 21 + up, 17, 4));
    d.part(inside(flat(teal4)), ellipse(0, 20 + up, 12 - up, 2));
    d.part(earth3, smooth({{-16, 4}, {-14, -8}, {-3, -14}, {10, -11}, {17, -1}, {12, 7}, {-6, 9}}));
    d.part(inside(flat(earth2)), polygon({{-8, -2}, {-2, -4}, {1, 3}, {-1, 3}, {-3, -2}, {-8, 0}}));
    for (int i = 0; i < 5; ++i) d.part(earth4, ellipse(-16 + 8 * i, 15 - (i * 2 + s.frame) % 5 * 2, 1.6, 1.3));
    p.paste(cut(d.finish(), 8, 16, 44, 52), 8, 16);
    constexpr int number = 100;  // x of the middle of both numbers
    tray(p, number - 20, 28, 40, 19);
    tray(p, number - 20, 50, 40, 19);
    arrow(p, number - 29, 33, 5, false);
    arrow(p, number + 24, 33, 5, true);
    centre(p, thing(Sign::shield, blue4, 16, 0.5), -14, -5);
    centre(p, thing(Sign::fist, red4, 16, 0.5), -14, 18);
    return p;
}
Picture draw_roulette(const Sprite& s) {
    Picture p(s.width, s.height);
    chosen(p, 0, 0, s.width, s.height);
    p.rect(6, 6, s.width - 12, s.height - 12, night2);
    return p;
}
Picture draw_bonus(const Sprite& s) {
    const std::u32string_view power = s.says("jp") ? U"\u30d1\u30ef" : s.says("es") || s.says("bp") ? U"POT" : U"POW";
    struct Bonus {
        std::u32string_view word, more;
        Sign sign;
        Ramp ramp;
    };
    const Bonus all[] = {{U"HP", U"+10", Sign::heart, Ramp::green}, {U"HP", U"+20", Sign::heart, Ramp::green},
                         {U"SP", U"+10", Sign::drop, Ramp::violet}, {U"SP", U"+20", Sign::drop, Ramp::violet},
                         {U"CMB", U"+5", Sign::star, Ramp::gold},   {U"CMB", U"+10", Sign::star, Ramp::gold},
                         {power, U"+5", Sign::fist, Ramp::red},     {power, U"+10", Sign::fist, Ramp::red},
                         {power, U"+20", Sign::fist, Ramp::red},    {power, U"+50", Sign::fist, Ramp::red}};
    const Bonus& one = all[s.frame % int(std::size(all))];
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, one.ramp);
    put_sign(p, 5, 7, one.sign, of(one.ramp, 4), of(one.ramp, 5));
    write(p, 18, 9, one.word, Face::small, steel5);
    write(p, s.width - 6 - width(one.more, Face::small), 9, one.more, Face::small, of(one.ramp, 5));
    return p;
}
Picture draw_phase_choice(const Sprite& s) {
    Picture p(s.width, s.height, night2);
    const bool second = s.frame == 2;
    const Ramp ramp = second ? Ramp::green : Ramp::violet;
    constexpr int middle = 151, horizon = 54;  // between the words in all languages
    rays(p, 0, 0, s.width, horizon, ramp, 30);
    Drawing moon(s.width, horizon, {middle, 27});
    moon.part(flat(of(ramp, 3)), ellipse(0, 0, 46, 46));
    moon.part(flat(of(ramp, 4)), ellipse(0, 0, 41, 41));
    moon.part(flat(of(ramp, 5)), ellipse(0, 0, 35, 35));
    p.paste(moon.finish(clear), 0, 0);
    for (int i = 0; i < (s.frame ? 2 : 1); ++i) {
        const int x = i ? 168 : 10;
        if (i == int(second))
            chosen(p, x, 34, 142, 22);
        else
            panel(p, x, 34, 142, 22, Ramp::night);
    }
    const Picture changed = sprite_art("dereze_phase");
    p.paste(cut(changed, 0, 0, changed.width, horizon - 1), middle - changed.width / 2, 1);
    p.rect(0, horizon, s.width, 1, of(ramp, 4));
    p.rect(0, horizon + 1, s.width, s.height - horizon - 1, night2);
    p.paste(thing(Sign::moon, violet4, 24, 0.6), 68, 3);
    if (s.frame) p.paste(thing(Sign::star, green4, 24, 0.6), 226, 3);
    rule(p, 4, 74, 312);
    p.rect(0, s.height - 2, s.width, 1, violet3);
    p.rect(0, s.height - 1, s.width, 1, night1);
    p.rect(204, 92, s.width - 204, 12, clear);  // a hole through which one sees the prompts behind this panel
    return p;
}
Picture draw_combo_strip(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    for (int i = 0; i < 3; ++i) {
        p.rect(12 + 18 * i, 6, 18, 18, night1);
        p.rect(13 + 18 * i, 7, 16, 16, night3);
    }
    rule(p, 6, 27, s.width - 12, gold2);
    return p;
}
Picture draw_combo_name(const Sprite& s) {
    Picture p(s.width, s.height);
    plate(p, 0, 0, s.width, s.height);
    p.rect(16, 2, s.width - 32, 1, gold4);
    p.rect(16, s.height - 3, s.width - 32, 1, gold2);
    return p;
}

// ---- Numbers that rise from a fighter ----
Picture small_word(Sprite s, std::u32string_view text, Sign sign, Colour c) {
    if (s.height > 30) {  // drawn at half size, because the game shows it doubled
        s.width /= 2;
        s.height /= 2;
    }
    Picture p(s.width, s.height);
    const int wide = width(text, Face::heading) + 11, x = (s.width - wide) / 2, y = (s.height - 9) / 2;
    put_sign(p, x, y, sign, c, lighter(c));
    write(p, x + 11, y + 1, text, Face::heading, steel5);
    outline(p);
    return p;
}
Picture draw_ten_more(const Sprite& s) { return small_word(s, U"+10", Sign::star, gold4); }
Picture draw_heart_less(const Sprite& s) { return small_word(s, U"-1", Sign::heart, red4); }
Picture draw_skill_less(const Sprite& s) { return small_word(s, U"-10", Sign::drop, violet4); }
Picture draw_shield_less(const Sprite& s) { return small_word(s, U"-3", Sign::shield, blue4); }
Picture draw_damage(const Sprite& s) {
    std::u32string number;
    for (char c : s.name.substr(4))
        if (c >= '0' && c <= '9')
            number += char32_t(c);
        else
            break;
    Picture p(s.width / 2, s.height / 2);  // half size; the minus is short, so that three digits fit
    const int wide = width(number, Face::heading) + 15, x = (p.width - wide) / 2, y = (p.height - 9) / 2;
    put_sign(p, x, y, Sign::heart, red4, lighter(red4));
    p.rect(x + 10, y + 4, 4, 1, steel5);
    write(p, x + 15, y + 1, number, Face::heading, steel5);
    outline(p);
    return p;
}
// "-1" and the like; rises 4 px in its first frames.
Picture loss(const Sprite& s, const std::u32string& count, Sign sign, Colour c) {
    Sprite still = s;
    still.height = s.height - 4;
    Picture p(s.width, s.height);
    p.paste(small_word(still, count, sign, c), 0, std::max(0, 4 - s.frame));
    return p;
}
std::u32string number_less(const Sprite& s) { return U"-" + std::u32string(1, char32_t(U'0' + s.number())); }
// Which of the three Ener-G drinks an enemy took; sprite 4: the heroine had none.
Picture draw_item_loss(const Sprite& s) {
    const bool none = s.says("loss_4");
    const std::u32string count = none ? U"0" : U"-1";
    Picture number(s.width, s.height), p(s.width, s.height);
    const int wide = width(count, Face::heading) + 16, x = (s.width - wide) / 2, y = std::max(0, 2 - s.frame);
    write(number, x + 16, y + 4, count, Face::heading, steel5);
    outline(number);
    p.paste(number, 0, 0);
    p.paste(item_icon(none ? 0 : s.number() - 1), x, y);
    return p;
}
Picture draw_shield_loss(const Sprite& s) { return loss(s, number_less(s), Sign::shield, blue4); }
Picture draw_anti_loss(const Sprite& s) { return loss(s, U"-10", Sign::moon, violet4); }
Picture draw_tavi_loss(const Sprite& s) { return loss(s, U"-10", Sign::star, gold4); }
Picture draw_affection(const Sprite& s) {
    Picture p(s.width, s.height);
    const Colour c = s.says("red")      ? red3
                     : s.says("blue")   ? blue3
                     : s.says("purple") ? violet3
                     : s.says("yellow") ? gold3
                     : s.says("green")  ? green3
                                        : earth3;
    std::u32string text = U"+";
    for (char digit : std::to_string(s.number())) text += char32_t(digit);
    const int up = std::min(5, s.frame);
    Drawing d(14, 14, {7, 7});
    draw_thing(d, 0, 0, Sign::heart, c, 0.36);
    p.paste(d.finish(), 0, 5 - up);
    Picture word(s.width, s.height);
    write(word, 14, 10 - up, text, Face::small, steel5);
    outline(word);
    p.paste(word, 0, 0);
    return p;
}
Picture draw_lucky(const Sprite& s) {  // a golden ribbon that unrolls; then a glint runs over it
    Picture p(s.width, s.height);
    const int half = std::min(s.width / 2 - 1, 6 + s.frame * 10), middle = s.width / 2, high = s.height - 5;
    for (int x = -half; x < half; ++x) {
        const int end = half - std::max(x + 1, -x);  // px from the ribbon's end
        if (end < 6) {                               // the ends hang behind it and are cut in
            for (int y = 0; y < high; ++y)
                if (std::abs(2 * y - high + 1) / 2 >= 3 - end)
                    p.dot(middle + x, 4 + y, y % (high - 1) ? gold2 : night1);
            continue;
        }
        const int glint = (x + half + high) / 2 - 5 * (s.frame - 2);
        for (int y = 0; y < high; ++y)
            p.dot(middle + x, 1 + y,
                  y == 0 || y == high - 1 || end == 6 ? night1
                  : y == 1                            ? gold5
                  : std::abs(glint - y / 2) < 3       ? gold5
                  : y < high - 3                      ? gold4
                                                      : gold3);
    }
    if (s.frame < 3) return p;
    if (s.says("2"))
        for (int i = -1; i < 2; ++i) put_sign(p, middle - 4 + 15 * i, (high - 7) / 2, Sign::star, red2, red3);
    else
        centred(p, middle, (high - 5) / 2, U"LUCKY!", Face::heading, red2);
    return p;
}
Picture draw_secret(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});  // stars; the same in all frames
    for (const int side : {-1, 1}) {
        d.part(gold3, star(29 * side, 4, 4.5, 2, 5));
        d.part(gold4, star(17 * side, 2, 7, 3, 5));
    }
    d.part(gold4, star(0, 0.5, 10.5, 4.6, 5));
    d.part(inside(flat(gold5)), star(-1, -0.5, 6, 2.6, 5));
    return d.finish();
}
Picture draw_countdown(const Sprite& s) {
    constexpr std::u32string_view signs[] = {U"3", U"2", U"1", U">>"};
    const std::u32string_view sign = signs[s.frame % 4];
    Picture small(60, 24);
    const int wide = width(sign, Face::battle);
    write(small, 0, 5, sign, Face::battle, s.frame == 3 ? green5 : gold5);
    Picture p(s.width, s.height);
    p.paste(doubled(cut(small, 0, 0, wide, 24)), s.width / 2 - wide, 6);
    return p;
}

// ---- The WARNING before a boss ----
Picture draw_warning(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    for (int y = 2; y < s.height - 2; ++y)
        for (int x = 0; x < s.width; ++x) {
            const bool rim = y < 8 || y >= s.height - 8;
            p.dot(x, y, rim ? ((x + y) / 8 % 2 ? gold4 : night1) : red1);
        }
    p.rect(0, 8, s.width, 1, red3);
    p.rect(0, s.height - 9, s.width, 1, red3);
    return p;
}
Picture draw_warning_letter(const Sprite& s) {
    const char32_t letter = char32_t(s.name[12] - 'a' + 'A');  // "spr_warning_n2" is an N
    Picture small(18, 20);
    const int wide = width(std::u32string(1, letter), Face::heading);
    write(small, 1, 2, std::u32string(1, letter), Face::heading, steel5);
    Picture large = doubled(doubled(cut(small, 0, 1, wide + 2, 9)));
    Picture p(s.width, s.height);
    for (int y = 0; y < large.height; ++y)
        for (int x = 0; x < large.width; ++x)
            if (large.at(x, y)) large.dot(x, y, y < 13 ? gold5 : y < 22 ? gold4 : red4);
    const int squeeze = std::max(0, large.width - s.width);
    p.paste(cut(large, squeeze / 2, 3, std::min(large.width, s.width), 30), std::max(0, (s.width - large.width) / 2),
            1);
    outline(p);
    return p;
}
// The red halves beside the word "WARNING" before a boss fight. The skull on the second half is drawn upside down,
// because the game turns that half by 180 degrees.
Picture draw_warning_side(const Sprite& s) {
    constexpr int stripe = 5;  // px; the game moves the halves by two stripes a frame, so the pattern does not flicker
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y) {
        const int edge = s.width - (s.height - y) / 10;  // a slanting edge without a line, because the halves overlap
        for (int x = 0; x < edge; ++x) p.dot(x, y, of(Ramp::red, 1 + ((x + y + 60) / stripe % 2)));
    }
    Drawing d(40, s.height, {20, s.height / 2.0});
    draw_thing(d, 0, 0, Sign::skull, red3, 0.95);
    const Picture skull = d.finish();
    const bool turned = s.number() == 2;
    for (int y = 0; y < skull.height; ++y)
        for (int x = 0; x < skull.width; ++x) {
            const auto dot = turned ? skull.at(skull.width - 1 - x, skull.height - 1 - y) : skull.at(x, y);
            if (dot != clear) p.dot(38 + x, y, dot);
        }
    return p;
}

// ---- Panels over the whole screen ----
Picture draw_viewfinder(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int side : {0, 1})
        for (int i = 0; i < 18; ++i)
            for (int k = 0; k < 2; ++k) {
                const int x = side ? s.width - 9 - i : 8 + i, edge = side ? s.width - 9 - k : 8 + k;
                for (int row : {8 + k, s.height - 9 - k}) p.dot(x, row, steel5);
                p.dot(edge, 8 + i, steel5);
                p.dot(edge, s.height - 9 - i, steel5);
            }
    if (s.frame % 4 < 2) {
        p.rect(14, 14, 5, 5, red3);
        p.rect(14, 14, 4, 1, red4);
    }
    p.write(22, 14, "REC", steel5);
    outline(p);
    return p;
}
Picture draw_team_prompt(const Sprite& s) {
    constexpr int top = 3, swap = 28, look = 82;  // x of the two strips
    Picture p(s.width, s.height);
    p.paste(shoulder(s.frame, false), 1, top);
    p.paste(shoulder(s.frame, true), 15, top);
    prompt_plate(p, swap, top + 1, 40, teal2);
    p.paste(button(button_x[s.frame % 3]), look - 11, top);
    prompt_plate(p, look, top + 1, s.width - look, teal2);
    return p;
}
// For the world map: the two buttons that turn the view, and the one that lands.
Picture draw_map_buttons(const Sprite& s) {
    constexpr int top = 5, turn = 45, land = 96;  // x of the two strips
    Picture p(s.width, s.height);
    const Picture left = shoulder(s.frame, false), right = shoulder(s.frame, true);
    p.paste(left, turn - 2 - right.width - left.width, top);
    p.paste(right, turn - 1 - right.width, top);
    prompt_plate(p, turn, top + 1, 33, teal2);
    p.paste(button(button_a[s.frame % 3]), land - 12, top);
    prompt_plate(p, land, top + 1, s.width - land, teal2);
    p.rows(land + 8, top + 1, "   w\n   w\n w w w\n  www\n   w\n\nggggggg", {{'w', steel5}, {'g', gold4}});
    return p;
}
Picture draw_compass(const Sprite& s) {  // the game turns it with the view and shows it at half size
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    d.part(steel3, ellipse(0, 0, 18, 18));
    d.part(flat(night2), ellipse(0, 0, 14, 14));
    d.part(flat(red4), polygon({{0, -15}, {4, 0}, {-4, 0}}));
    d.part(flat(steel5), polygon({{0, 15}, {4, 0}, {-4, 0}}));
    return d.finish();
}
Picture draw_course(const Sprite& s) {  // the way of a flight; the heroine's head moves along it to the star
    constexpr int start = 58, finish = 258, step = 20;
    Picture p(s.width, s.height);
    p.rect(start - 4, 6, finish - start + 18, 8, night1);
    p.rect(start - 3, 7, finish - start + 16, 6, night3);
    for (int x = start + step; x <= finish; x += step) p.rect(x, 7, 1, 6, night1);
    p.rect(start - 3, 7, finish - start + 16, 1, teal3);
    p.paste(thing(Sign::star, gold4, 14, 0.36), finish + 10, 0);  // the head stops in front of the star
    return p;
}
Picture draw_head(const Sprite& s) {
    Picture p(s.width, s.height);
    p.paste(head(false), 0, 0);
    return p;
}
Picture draw_surf_bar(const Sprite& s) {
    Picture p(s.width, s.height);
    p.rect(0, 0, s.width, 18, night1);
    sheet(p, 0, 0, s.width, 17, Ramp::blue);
    p.rect(0, 16, s.width, 1, blue4);
    return p;
}
Picture draw_surf_speed(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 5; ++i) {  // five bars in the strip at the top, where they hide nothing on the water
        const int high = 4 + 2 * i;
        p.rect(228 + 6 * i, 14 - high, 5, high,
               i <= s.frame ? of(i > 3   ? Ramp::red
                                 : i > 2 ? Ramp::gold
                                         : Ramp::teal,
                                 4)
                            : night3);
    }
    return p;
}
Picture draw_number_panel(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    return p;
}
Picture draw_numbers_for_sale(const Sprite& s) {  // the number trader opens his coat
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const double side = s.width / 2.0 - std::abs(x - s.width / 2.0), hem = 22 + 9 * maths::sin(y * 0.019 + 0.6),
                         fold = maths::sin(side * 0.13 + y * 0.012) + 0.6 * maths::sin(side * 0.31 - y * 0.02);
            p.dot(x, y,
                  side < hem - 2   ? (side < hem - 12 && int(side) % 9 < 2 ? steel3 : steel4)
                  : side < hem     ? steel5
                  : side < hem + 2 ? night1
                                   : dim(green3, fold > 0.7    ? 0.42
                                                 : fold > -0.5 ? 0.35
                                                               : 0.28));
        }
    constexpr struct {
        int x, y;
        std::string_view number;
    } tags[] = {{48, 20, "31"},  {92, 14, "7"},    {134, 18, "1001"}, {186, 13, "12"},
                {226, 20, "88"}, {262, 15, "404"}, {52, 124, "365"},  {84, 128, "99"},
                {122, 120, "3"}, {158, 130, "64"}, {196, 121, "21"},  {230, 127, "2000"},
                {46, 152, "5"},  {90, 156, "13"},  {226, 155, "17"},  {264, 149, "42"}};
    for (const auto& [x, y, number] : tags) {
        const int wide = 9 + 4 * int(number.size());
        p.rect(x + wide / 2, y - 6, 1, 6, gold3);
        p.rect(x - 1, y - 1, wide + 2, 13, night1);
        p.rect(x, y, wide, 11, skin5);
        p.rect(x, y + 10, wide, 1, skin4);
        p.write(x + 5, y + 3, number, number.size() % 2 ? red3 : blue2);
    }
    Drawing hands(s.width, s.height, {s.width / 2.0, 104});
    for (const int side : {-1, 1})
        for (int finger = 0; finger < 4; ++finger)
            hands.part(skin4,
                       limb({{side * 141.0, 7.0 * finger, 3.6}, {side * (127.0 + finger), 7.0 * finger + 1, 3}}));
    p.paste(hands.finish(), 0, 0);
    panel(p, 60, 40, 200, 60, Ramp::gold);
    for (int i = 0; i < 6; ++i) p.rect(131 + 10 * i, 64, 7, 1, gold3);  // lines under the chosen digits
    for (int i = 0; i < 10; ++i) {                                      // boxes for the ten digits, 10 px apart
        p.rect(105 + 10 * i, 76, 10, 13, night1);
        p.rect(106 + 10 * i, 77, 8, 11, night3);
        p.write(109 + 10 * i, 80, std::string(1, char('0' + i)), gold5);
    }
    return p;
}
Picture draw_number_choice(const Sprite& s) {  // arrows up and down change the number by 1, to the sides by 10
    Picture p = draw_number_panel(s);
    arrow(p, 16, 17, 5, false);
    arrow(p, 69, 17, 5);
    for (int i = 0; i < 5; ++i) {
        p.rect(44 - i, 6 + i, 2 * i + 1, 1, of(Ramp::gold, i < 2 ? 5 : 4));
        p.rect(44 - i, 37 - i, 2 * i + 1, 1, of(Ramp::gold, i < 2 ? 3 : 4));
    }
    return p;
}
Picture draw_digit_frame(const Sprite& s) {
    Picture p(s.width, s.height);
    p.frame(0, 0, s.width, s.height, gold4);
    p.dot(0, 0, clear);
    p.dot(s.width - 1, 0, clear);
    p.dot(0, s.height - 1, clear);
    p.dot(s.width - 1, s.height - 1, clear);
    return p;
}
Picture draw_claw_prompt(const Sprite& s) {  // its left end is covered by a button
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::green);
    chevrons(p, 16, 15, 14, false, Ramp::green);
    return p;
}
Picture draw_plain_panel(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::gold);
    return p;
}
Picture draw_soulgun_panel(const Sprite& s) {  // two layers; the game draws moving lights between "bottom" and "top"
    Picture p(s.width, s.height);
    const int middle = s.width / 2, row = s.height / 2;
    const int left = middle - 21, wide = 42;  // where a light must be when the player presses
    panel(p, 0, 0, s.width, s.height, Ramp::green);
    if (s.says("bottom")) {
        for (int x = 4; x < s.width - 4; ++x) {  // a rail that leads the lights into the sight
            const double near = 1 - std::abs(x - middle) / double(middle);
            p.rect(x, row - 5, 1, 11, dim(teal1, 0.4 + 0.6 * near));
            p.rect(x, row, 1, 1, dim(teal4, 0.2 + 0.7 * near));
            if ((x - middle) % 7 == 0)
                for (const int side : {-1, 1})
                    p.rect(x, row + side * 9, 1, 1 + (x - middle) % 21 / 20, dim(teal3, near));
        }
        return p;
    }
    p.rect(3, 3, s.width - 6, s.height - 6, clear);
    const bool lit = s.says("top2");
    const Colour glow = lit ? gold5 : green5, rim = lit ? gold4 : night1;
    p.rect(left, 5, wide, s.height - 10, thin(lit ? gold5 : green4, lit ? 0.45 : 0.35));
    p.frame(left, 5, wide, s.height - 10, glow);
    for (const int side : {0, 1}) {  // the corners of the sight
        const int x = side ? left + wide - 1 : left;
        p.rect(x - 1, 4, 3, s.height - 8, rim);
        p.rect(x, 5, 1, s.height - 10, glow);
        for (const int y : {5, s.height - 6}) {
            p.rect(side ? x - 9 : x, y - 1, 10, 3, rim);
            p.rect(side ? x - 9 : x, y, 10, 1, glow);
        }
    }
    return p;
}
// A soul, on its way to the right.
Picture draw_soul(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(bright(teal4),
           smooth({{-6.5, 1.6}, {-3, -2.6}, {1, -4.8}, {5, -3}, {5.6, 1}, {3, 4}, {0, 3}, {-2.4, 3.8}, {-3.4, 1.8}}));
    d.part(inside(flat(steel5)), ellipse(2.2, -0.8, 2.9, 2.6));
    d.bar(0, -2, 1, 2, night1);
    d.bar(3, -2, 1, 2, night1);
    return d.finish(teal1);
}
Picture draw_ring_target(const Sprite& s) {  // the player presses when a shrinking ring lies on the bright one
    Drawing d = s.drawing();
    const auto ring = [](double outer, double inner) {
        return ellipse(0, 0, outer, outer) - ellipse(0, 0, inner, inner);
    };
    const double r = s.width / 2.0 - 2;
    // Only the middle is darkened: a larger dark disc would hide the fighters.
    d.part(edgeless(thin(night1, 0.4)), ellipse(0, 0, 26, 26));
    d.part(edgeless(thin(violet3, 0.5)), ring(r, r - 1.5));
    d.part(edgeless(green3), ring(22.5, 14.5));
    d.part(edgeless(green5), ring(21.5, 20.5));
    d.part(edgeless(green5), ring(16, 15));
    return d.picture;
}
Picture draw_arrow_slots(const Sprite& s) {
    Picture p(s.width, s.height);
    panel(p, 0, 0, s.width, s.height, Ramp::red);
    for (int i = 0; i < 5; ++i) {  // one box for each arrow
        tray(p, 13 + 32 * i, 9, 26, 26);
        p.frame(13 + 32 * i, 9, 26, 26, steel3);
    }
    return p;
}
Picture draw_banner_bar(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    p.rect(0, 1, s.width, 1, teal3);
    return p;
}
// The nine panels of the battlefield open into a shaft, which one sees from above. Frame 0 is the night at its end. Then
// come its storeys, the deepest first. The dodge box is its rim. All is dim, so that one sees what flies in the box.
Picture draw_dodge_shaft(const Sprite& s) {
    Picture p(s.width, s.height);
    const int half = s.width / 2, above = s.frames - s.frame;
    const auto each_pixel = [&](auto colour) {
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x) p.dot(x, y, colour(x + 0.5 - half, y + 0.5 - half));
    };
    if (s.frame == 0) {
        const auto from_the_milky_way = [](double x, double y) {
            return std::fabs(x * 0.5 + y + 4 * maths::sin(x * 0.17) + 2 * maths::sin(x * 0.41 + y * 0.3));
        };
        each_pixel([&](double x, double y) {
            const double off = from_the_milky_way(x, y);
            return off < 4 ? dim(violet2, 0.25) : off < 9 ? dim(violet1, 0.2) : off < 15 ? dim(blue1, 0.1) : night1;
        });
        Dice dice(s.name);
        for (int i = 0; i < 260; ++i) {
            const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(9);
            if (from_the_milky_way(x - half, y - half) > 11 && i % 3) continue;
            p.dot(x, y, size == 0 ? violet2 : night4);
        }
        return p;
    }
    const double hole = (half - 3) / (1 + 0.24 * above), light = 1 - 0.17 * above;
    each_pixel([&](double x, double y) {
        const double across = std::fabs(x), down = std::fabs(y), out = std::max(across, down),
                     along = std::min(across, down);
        if (out < hole) return clear;
        if (out < hole + 1) return dim(teal3, 0.25 * light);
        if (out - along < 1 || std::fabs(along - out / 3) < 0.5) return night1;
        const bool lit = down > across ? y > 0 : x > 0;  // light falls in from the upper left
        return dim(blue2, (out < hole + 2 ? 0.08 : 0) + (lit ? 0.3 : 0.14) * light);
    });
    const int lamp = int(hole) + 2;
    for (const int x : {half - lamp - 1, half + lamp - 1})
        for (const int y : {half - lamp - 1, half + lamp - 1}) p.rect(x, y, 2, 2, dim(teal4, 0.25 * light));
    return p;
}
Picture draw_dodge_box(const Sprite& s) {
    Picture p(s.width, s.height);
    p.frame(0, 0, s.width, s.height, night1);
    p.frame(1, 1, s.width - 2, s.height - 2, teal4);
    p.frame(2, 2, s.width - 4, s.height - 4, teal2);
    for (const int x : {0, s.width - 1})
        for (const int y : {0, s.height - 1}) {
            const int in = x ? -1 : 1, down = y ? -1 : 1;
            p.dot(x, y, clear);
            p.dot(x + in, y + down, night1);
            p.dot(x + 2 * in, y + 2 * down, teal4);
        }
    return p;
}
Picture draw_pips(const Sprite& s) {  // a row of five or six points of HP
    Picture p(s.width, s.height);
    p.rect(0, 0, s.width, s.height, night1);
    const int shown = s.frames > 2 ? s.frame : s.number(), count = s.width > 30 ? 5 : 6, step = (s.width - 2) / count;
    for (int i = 0; i < count; ++i) {
        const bool full = i < shown;
        p.rect(2 + step * i, 2, step - 1, s.height - 4, full ? (shown < 3 ? red4 : green4) : night3);
        if (full) p.rect(2 + step * i, 2, step - 1, 1, shown < 3 ? red5 : green5);
    }
    return p;
}
Picture draw_hp_bar(const Sprite& s) {  // an enemy's HP bar: its red part has "small" in the name
    Picture p(s.width, s.height);
    p.rect(0, 0, s.width, s.height, s.says("small") ? red4 : night1);
    if (s.says("small"))
        p.rect(0, 0, s.width, 1, red5);
    else
        p.rect(2, 2, s.width - 4, s.height - 4, night3);
    return p;
}
Picture draw_lock_mark(const Sprite& s) {
    Picture p(s.width, s.height);
    // The mark stands on the right of the heroine, but on the left of Dereze, so his points the other way. Beside the
    // eye the game writes for how many more rounds all enemies attack this member.
    const bool dereze = s.frame;
    panel(p, dereze ? 32 : 0, 0, dereze ? 40 : 67, s.height, dereze ? Ramp::violet : Ramp::teal);
    chevrons(p, dereze ? 58 : 5, 2, dereze ? 2 : 6, dereze, Ramp::red);
    put_sign(p, dereze ? 37 : 43, 2, Sign::eye, red4, red5);
    return p;
}

Picture draw_small_knob(const Sprite& s) {  // the touch stick's knob, a slider's knob, or ("xo") a cross and a ring
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    const double r = std::min(s.width, s.height) / 2.0 - 1.5;
    if (s.says("xo") && !s.frame)
        draw_thing(d, 0, 0, Sign::cross, red4, r / 17);
    else if (s.height > 2 * s.width)
        d.part(gold4, polygon({{0, -r * 2}, {r, 0}, {0, r * 2}, {-r, 0}}));
    else
        d.part(s.says("xo") ? green4
               : s.frame    ? gold4
                            : steel4,
               s.says("xo") ? ellipse(0, 0, r, r) - ellipse(0, 0, r * 0.5, r * 0.5) : ellipse(0, 0, r, r));
    return d.finish();
}

const Family small_games({
    {"kz", draw_large_button},
    {"kx", draw_large_button},
    {"kc", draw_large_button},
    {"kv", draw_large_button},
    {"ba", draw_large_button},
    {"bb", draw_large_button},
    {"bx", draw_large_button},
    {"by", draw_large_button},
    {"bxpad4", draw_large_button},
    {"bcircle", draw_large_button},
    {"btriangle", draw_large_button},
    {"bsquare", draw_large_button},
    {"tavi_combo_sparkle", draw_full_meter},
    {"phase_mode_sparkle", draw_full_meter},
    {"spr_bp_*", draw_direction},
    {"spr_right", draw_direction},
    {"spr_input_arrows*", draw_input_arrow},
    {"spr_battle_hud_gunsaber_timer", draw_dial},
    {"spr_moonlight_dive_timer", draw_dial},
    {"spr_infinity_slash_hud", draw_time_bar},
    {"spr_bolt_bar", draw_power_bar},
    {"spr_bolt_ui*", draw_gauge},
    {"spr_me_ui", draw_gauge},
    {"spr_clash_ui*", draw_gauge},
    {"spr_battle_hud_slider_bar", draw_slider},
    {"spr_battle_hud_slider", draw_knob},
    {"spr_button_timing_*", draw_turn_prompt},
    {"spr_nightingale_qte", draw_ring_prompt},
    {"spr_rc_ui", draw_snare},
    {"vss_qte", draw_meter_frames},
    {"spr_3button_timer", draw_clock},
    {"spr_button_sequence", draw_sequence},
    {"spr_rps*", draw_hand},
    {"spr_rps_hud_select", draw_hand_choice},
    {"spr_action_hud", draw_versus},
    {"spr_gswitch_blank", draw_gravity},
    {"spr_multiplier_prompt*", draw_multiplier},
    {"spr_levistone_ui*", draw_levitation},
    {"spr_bonus_select_blank", draw_roulette},
    {"spr_bonus_options*", draw_bonus},
    {"spr_phase_hud_blank", draw_phase_choice},
    {"spr_tavi_hud_blank", draw_combo_strip},
    {"spr_tc_text_blank", draw_combo_name},
    {"spr_*dmg*", draw_damage},
    {"spr_10tavi", draw_ten_more},
    {"spr_bot_damage", draw_heart_less},
    {"spr_sp_deduct", draw_skill_less},
    {"spr_shield_deduct*", draw_shield_less},
    {"spr_item_loss_*", draw_item_loss},
    {"spr_shield_loss_*", draw_shield_loss},
    {"spr_anti_loss_prompt", draw_anti_loss},
    {"spr_tavi_loss_prompt", draw_tavi_loss},
    {"spr_red_2", draw_affection},
    {"spr_red_10*", draw_affection},
    {"spr_blue_2", draw_affection},
    {"spr_blue_10*", draw_affection},
    {"spr_purple_2", draw_affection},
    {"spr_purple_10*", draw_affection},
    {"spr_yellow_10*", draw_affection},
    {"spr_green_10*", draw_affection},
    {"spr_brown_2", draw_affection},
    {"spr_brown_10*", draw_affection},
    {"spr_lucky_event_prompt*", draw_lucky},
    {"spr_secret", draw_secret},
    {"spr_321", draw_countdown},
    {"spr_warning", draw_warning},
    {"spr_warning_*", draw_warning_letter},
    {"spr_mondral_1", draw_warning_side},
    {"spr_mondral_2", draw_warning_side},
    {"spr_team_camera_ui", draw_viewfinder},
    {"spr_team_prompt", draw_team_prompt},
    {"spr_wm_buttons", draw_map_buttons},
    {"spr_compass*", draw_compass},
    {"spr_skybattle_timeline*", draw_course},
    {"spr_zorar_head_icon", draw_head},
    {"spr_wavy_ui", draw_surf_bar},
    {"spr_wave_spd", draw_surf_speed},
    {"spr_number_select", draw_number_choice},
    {"spr_enemy_select", draw_number_panel},
    {"spr_numbertrader_bg", draw_numbers_for_sale},
    {"spr_number_trader_cursor", draw_digit_frame},
    {"spr_drain_claw_prompt_blank", draw_claw_prompt},
    {"spr_lockinput", draw_arrow_slots},
    {"spr_soulgun_ui_*", draw_soulgun_panel},
    {"spr_soulsun", draw_soul},
    {"spr_antisaber_bg", draw_ring_target},
    {"spr_mb_bg", draw_plain_panel},
    {"spr_banner_bar", draw_banner_bar},
    {"spr_dodge_box", draw_dodge_box},
    {"spr_dodge_shaft", draw_dodge_shaft},
    {"spr_minipod_hp*", draw_pips},
    {"spr_hp_bar*", draw_hp_bar},
    {"spr_lockon2", draw_lock_mark},
    {"spr_thumb", draw_small_knob},
    {"spr_mb_slider", draw_small_knob},
    {"spr_mb_xo", draw_small_knob},
    {"spr_necromia_cursor", draw_small_knob},
});
}
