// The lights of scenes that play in the dark. Frame 0 is the darkness round the light, in front of everybody; the game
// continues it beyond the picture. Frame 1 is the light on the floor.
#include <algorithm>
#include <cmath>

#include "stages.h"
#include "strikes.h"

namespace {
double rising(double from, double to, double at) {  // goes smoothly from 0 to 1 while `at` goes from `from` to `to`
    const double share = std::clamp((at - from) / (to - from), 0.0, 1.0);
    return share * share * (3 - 2 * share);
}
// A lit area. far(x, y) tells how far the place (x, y) is from the middle of the light. Places below 1 are lit.
template <class Far>
Picture lamp(const Sprite& s, Colour shine, Far far) {
    constexpr double brightest = 0.5;
    return painted(s, [&](int x, int y) {
        const double out = far(x + 0.5 - s.x, y + 0.5 - s.y);
        return s.frame == 0 ? thin(night1, rising(0.7, 1.3, out))
               : shine      ? thin(shine, brightest * (1 - rising(0, 1.3, out)))
                            : clear;
    });
}

// ---- The clock of the lost, 224 x 160 pixels, flat on the ground ----
constexpr double across = 112, down = 80;
// Both hands point up, then swing down to the heroine (frame 6). After that one ticks backwards.
Picture hands(const Sprite& s) {
    constexpr int at_her = 6;
    Drawing d = s.drawing();
    const auto hand = [&](Colour c, double turn, double length, double half) {
        const double x = maths::sin(turn * pi / 180), y = -maths::cos(turn * pi / 180);
        d.part(flat(c),
               polygon({{-half * y, half * x}, {length * across * x, length * down * y}, {half * y, -half * x}}));
    };
    const bool runs = s.frame > 0;
    hand(runs ? gold4 : gold3, s.frame <= at_her ? 30 * s.frame : 180 - 30 * (s.frame - at_her), 0.72, 4);
    hand(runs ? gold5 : gold4, std::min(s.frame, at_her) * 30 - (runs ? 0 : 9), 0.44, 4);
    d.part(flat(gold5), ellipse(0, 0, 5, 4));
    return d.picture;
}
Picture rim(const Sprite& s) {  // a gold light that runs once round the clock
    return painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - s.x) / across, v = (y + 0.5 - s.y) / down, out = std::hypot(u, v);
        const double way = 0.5 - maths::atan2(u, v) / (2 * pi), head = (s.frame + 1) / 10.0;
        if (out <= 0.92 || out >= 1.02 || way >= head) return clear;
        return way > head - 0.1 ? steel5 : out < 0.94 || out > 1 ? gold4 : gold5;
    });
}

// ---- The pier: a hovercraft crashes in the distance ----
Picture far_flash(const Sprite& s) {  // the flash behind the roofs, which fades at once
    const double size = s.width * (0.5 - 0.07 * s.frame);
    return painted(s, [&](int x, int y) {
        const double out = std::hypot(x + 0.5 - s.x, 1.4 * (y + 0.5 - s.y)) / size;
        return thin(s.frame < 2 ? steel5 : gold5, 1.2 * (1 - out));
    });
}

// ---- The General arrives ----
Picture doorway(const Sprite& s) {  // the light of an open lift, which falls out of its door and down the room
    constexpr double half_door = 17, door_high = 38, to_the_wall = 336;
    return lamp(s, steel5, [](double x, double y) {
        const double aside = std::fabs(x);
        if (y < 0) return aside < half_door && y > -door_high ? 0.9 : 9.0;
        return y < to_the_wall ? aside / (half_door - 3 + 0.13 * y) : 9.0;
    });
}
Picture general_shadow(const Sprite& s) {
    Drawing d = s.drawing();
    d.part(flat(glass(night1)),
           polygon({{-5, 0}, {5, 0}, {9, 84}, {15, 108}, {6, 99}, {-6, 99}, {-15, 108}, {-9, 84}}) +
               ellipse(0, 110, 7, 14));
    return d.picture;
}

// ---- The prisoner's cell ----
Picture on_the_chair(const Sprite& s) {  // a cone of light from far above
    return lamp(s, steel5,
                [](double x, double y) { return y > 0 ? std::hypot(x / 37, y / 20) : std::fabs(x) / (37 + 0.26 * y); });
}

// ---- The rifts: Dereze falls ----
Picture out_of_the_fissure(const Sprite& s) {
    return lamp(s, red3, [](double x, double y) { return std::hypot(x / 84, y / 44); });
}
Picture dereze_shoulder(const Sprite& s) {  // a little light on his shoulder, while everything else is dark
    return lamp(s, clear, [](double x, double y) { return std::hypot(x, y) / 3.5; });
}

// ---- Candles and torches, carried by people while the lamps are off ----
Picture candle(const Sprite& s) {  // in somebody's hand
    Picture p(s.width, s.height);
    p.rect(s.x - 1, s.y, 2, 5, steel5);
    p.rect(s.x - 1, s.y - 3, 2, 3, gold5);
    p.dot(s.x - s.frame, s.y - 4, gold5);
    return p;
}

Picture torch(const Sprite& s) {  // larger than the candle
    Picture p(s.width, s.height);
    p.rect(s.x - 1, s.y, 2, 8, earth3);
    p.rect(s.x - 2, s.y - 1, 4, 2, earth2);
    p.rect(s.x - 2, s.y - 5, 4, 4, gold4);
    p.rect(s.x - 1, s.y - 4, 2, 3, gold5);
    p.rect(s.x - 1 + s.frame, s.y - 7, 1, 2, gold4);
    return p;
}

// ---- What a core is: a soul in a stone ----
Picture round_the_core(const Sprite& s) {
    return lamp(s, teal4, [](double x, double y) { return std::hypot(x, y + 8) / 62; });
}
Picture dereze_and_core(const Sprite& s) {
    return lamp(s, red5, [](double x, double y) {
        return std::min(std::hypot(x, y + 4) / 28, std::hypot(x - 72, y + 46) / 22);
    });
}
Picture from_the_soul(const Sprite& s) {
    return lamp(s, teal5,
                [](double x, double y) { return y > 0 ? std::hypot(x / 66, y / 46) : std::fabs(x) / (66 + 0.28 * y); });
}

// ---- The falling station: Dereze and the heroine say goodbye ----
Picture round_both(const Sprite& s) {
    return lamp(s, red5, [](double x, double y) { return std::hypot(x / 58, (y + 12) / 42); });
}

// ---- The sanctuary: the golden disc ----
Picture above_gold(const Sprite& s) {
    return lamp(s, gold4, [](double x, double y) { return std::hypot(x / 70, y / 40); });
}

const Family lights({{"spr_clock_hands", hands},
                     {"spr_clock_rim", rim},
                     {"spr_far_flash", far_flash},
                     {"spr_light_candle", candle},
                     {"spr_light_torch", torch},
                     {"spr_light_cell", on_the_chair},
                     {"spr_light_core", round_the_core},
                     {"spr_light_disc", above_gold},
                     {"spr_light_home", from_the_soul},
                     {"spr_light_two", round_both},
                     {"spr_light_dereze", dereze_and_core},
                     {"spr_light_doorway", doorway},
                     {"spr_light_fissure", out_of_the_fissure},
                     {"spr_light_shoulder", dereze_shoulder},
                     {"spr_saros_long_shadow", general_shadow}});
}
