// Large floor drawings: the barrier.
#include "stages.h"

namespace {
// The stones over the machine that makes the barrier. A wave of light runs through them, from the middle outwards.
Picture barrier_well(const Sprite& s) {
    return disc(s, [&](int x, int y, double out) {
        const double turn = turn_at(s, x, y);
        if (out > 0.98 || (out > 0.82 && out < 0.84)) return skin2;
        if (out > 0.84) return std::fmod(turn * 18, 1) < 0.04 ? skin2 : skin5;
        constexpr int rings = 8;
        const int ring = int(out * rings), stones = 4 + ring * 5;
        const double in = out * rings - ring, along = std::fmod(turn * stones + ring % 2 * 0.5, 1);
        if (in < 0.08 || along < 0.004 * stones) return skin3;
        const int wave = (ring + s.frames - s.frame % s.frames) % s.frames;
        return wave == 0 ? skin5 : skin4;
    });
}

const Family barrier("stages of the barrier", {{"prop_floor_barrier_well", barrier_well}});
}
