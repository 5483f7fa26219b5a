#include <algorithm>

#include "places_kit.h"

Surface boulders(Tones t, Colour outline) {
    return [=](Cloth& c) {
        const Colour deep = lighter(t.dark, -1);
        c.fill(deep);
        c.bar(0, 0, c.width(), 1, t.light);
        const int courses = 2;
        for (int course = 0; course < courses; ++course) {
            const int top = 1 + course * 14, foot = course + 1 == courses ? 29 : top + 13;
            const int count = course ? 17 : 15;
            std::vector<int> joints;
            for (int i = 0; i < count; ++i) joints.push_back(i * c.width() / count + c.dice.pick(7));
            for (int i = 0; i < count; ++i) {
                const int left = joints[std::size_t(i)], right = i + 1 < count ? joints[std::size_t(i + 1)] : joints[0] + c.width();
                const int wide = right - left - 1, up = course ? c.dice.pick(4) - 2 : 0, low = foot - (course ? 0 : c.dice.pick(3));
                const int y = top + up, high = low - y;
                c.bar(left, y, wide, high, t.base);
                c.bar(left + wide - 2, y, 2, high, t.dark);
                c.bar(left, y + high - 1, wide, 1, t.dark);
                if (c.dice.pick(10) < 7) {
                    c.bar(left, y, std::max(3, wide * (4 + c.dice.pick(4)) / 10), 1, t.light);
                    c.bar(left, y, 1, high * 7 / 10, t.light);
                }
                c.bar(left - 1, y, 1, high, deep);
                c.bar(left, y - 1, course ? wide : 0, 1, deep);
            }
        }
        c.bar(0, 29, c.width(), 1, t.dark);
        c.bar(0, 30, c.width(), 1, deep);
        c.bar(0, 31, c.width(), 1, outline);
    };
}

Surface plaster(Tones wall, Tones base, Colour beam) {
    return [=](Cloth& c) {
        c.fill(wall.base);
        c.bar(0, 0, c.width(), 1, night1);
        c.bar(0, 1, c.width(), 2, wall.dark);
        c.bar(0, 3, c.width(), 1, wall.light);
        c.bar(0, 23, c.width(), 1, base.light);
        c.bar(0, 24, c.width(), 5, base.base);
        c.bar(0, 29, c.width(), 2, base.dark);
        c.bar(0, 31, c.width(), 1, night1);
        for (int x = 0; x < c.width(); x += 64) {
            c.bar(x, 1, 4, 30, beam);
            c.bar(x, 1, 1, 30, lighter(beam));
            c.bar(x + 3, 1, 1, 30, lighter(beam, -1));
        }
        for (int x = 9; x < c.width(); x += 14)
            if (x % 64 > 5) c.bar(x, 24, 1, 5, base.dark);
        c.strew(40, [&](int x, int y) {
            if (y > 6 && y < 20 && x % 64 > 6 && x % 64 < 56) c.bar(x, y, 4 + c.dice.pick(4), 1, wall.dark);
        }, 7);
    };
}
