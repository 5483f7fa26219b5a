// Large drawings that tell where one is: the barrier.
#include "stages.h"

namespace {
// What keeps the barrier up lies under the yard. A wave of light runs outwards through the stones above it.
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

// Long watches: stars that somebody has joined to figures, or a game that nobody has finished.
Picture chalk_watch(const Sprite& s) {
    Picture p(s.width, s.height);
    if (s.says("stars")) {
        const std::vector<Point> bird{{8, 40}, {30, 30}, {52, 34}, {70, 18}, {92, 10}},
            wing{{52, 34}, {60, 54}, {84, 62}}, ship{{104, 56}, {118, 38}, {132, 54}, {118, 62}, {104, 56}};
        for (const auto& figure : {bird, wing, ship}) {
            chalk(p, figure, steel4);
            for (const Point& star : figure) glint(p, int(star.x), int(star.y), 2, gold5);
        }
        return p;
    }
    for (int i = 0; i <= 6; ++i) {
        chalk(p, {{4.0 + i * 11, 4}, {4.0 + i * 11, 52}}, steel4);
        chalk(p, {{4, 4.0 + i * 8}, {70, 4.0 + i * 8}}, steel4);
    }
    constexpr int stones[][3] = {{0, 1, 0}, {2, 0, 0}, {3, 2, 1}, {1, 3, 0},
                                 {4, 4, 1}, {5, 2, 1}, {2, 5, 0}, {4, 1, 1}};
    for (const auto& [column, row, dark] : stones) {
        const int x = 7 + column * 11, y = 6 + row * 8;
        p.rect(x, y + 1, 6, 3, dark ? earth1 : steel5);
        p.rect(x + 1, y, 4, 5, dark ? earth1 : steel5);
        p.rect(x + 1, y + 5, 5, 1, earth2);
    }
    for (int i = 0; i < 14; ++i) {  // who has won how often
        const double x = 84 + i % 5 * 4 + i / 5 * 26 % 52, y = 10 + i / 10 * 20;
        chalk(p, i % 5 == 4 ? std::vector<Point>{{x - 18, y + 9}, {x, y + 1}} : std::vector<Point>{{x, y}, {x, y + 10}},
              steel5);
    }
    return p;
}

const Family barrier("stages of the barrier", {{"prop_floor_barrier_well", barrier_well},
                                               {"prop_floor_chalk_stars", chalk_watch},});
}
