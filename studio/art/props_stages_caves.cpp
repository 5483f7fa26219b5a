// Large drawings that tell where one is: caves, with what water and time have made there.
#include "stages.h"

namespace {
// Older than the cave: its house lies in the rock, as large as a room.
Picture ammonite(const Sprite& s) {
    const double x0 = s.width * 0.46, y0 = s.height * 0.52, grow = 0.155;
    return painted(s, [&](int x, int y) {
        const double u = x + 0.5 - x0, v = (y + 0.5 - y0) * 1.55, far = std::hypot(u, v),
                     turn = maths::atan2(v, u) + pi;
        if (far < 1.5) return clear;
        // which turn of the spiral this is, and how far out in it
        const double turns = maths::log(far / 3) / (2 * pi * grow) - turn / (2 * pi);
        const double whorl = std::floor(turns), in = turns - whorl, wound = whorl + turn / (2 * pi);
        if (wound > 2.8 || wound < -0.6 || gone(x, y, 2.3)) return clear;
        const double rib = std::fmod((wound + 4) * 26 + in * 0.9, 1);
        return in < 0.07   ? earth1
               : in > 0.93 ? earth2
               : rib < 0.2 ? earth3
               : in < 0.3  ? (rib < 0.4 ? earth4 : skin2)
               : in < 0.72 ? (rib < 0.55 ? earth5 : earth4)
                           : (rib < 0.4 ? earth4 : earth3);
    });
}

// A drop falls, and its rings run to the edge.
Picture drip(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double edge = out + 0.06 * maths::sin(x * 0.4) + 0.05 * maths::sin(y * 0.9 + x * 0.1);
        if (edge > 0.95) return clear;
        const double ring = s.frame * 0.16, second = ring - 0.35;
        const bool wave = std::fabs(out - ring) < 0.07 || (second > 0 && std::fabs(out - second) < 0.05);
        return edge > 0.84 ? veil(night1) : wave ? teal4 : veil(teal3);
    });
    if (s.frame == 0) p.rect(int(rx), int(ry) - 1, 1, 2, teal5);
    return p;
}

const Family caves("stages of the caves",
                   {{"prop_floor_ammonite", ammonite}, {"prop_floor_drip", drip}});
}
