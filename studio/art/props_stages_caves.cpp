// Large floor drawings: the caves.
#include "stages.h"

namespace {
// A fossil shell in the rock, as large as a room.
Picture ammonite(const Sprite& s) {
    const double x0 = s.width * 0.46, y0 = s.height * 0.52, grow = 0.155;
    return painted(s, [&](int x, int y) {
        const double u = x + 0.5 - x0, v = (y + 0.5 - y0) * 1.55, far = std::hypot(u, v),
                     turn = maths::atan2(v, u) + pi;
        if (far < 1.5) return clear;
        // Which turn of the spiral this pixel belongs to (whorl), and how far out in it (in: 0 to 1).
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

const Family caves({{"prop_floor_ammonite", ammonite}});
}
