// Large floor drawings: the caves.
#include <algorithm>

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

// What grows in a cave where light falls down a shaft: moss, and in its middle grass, ferns and flowers. They sway.
// Nothing grows where the heroine has fallen: there lies a ring of dust.
Picture shaft_garden(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    constexpr Point fell{104, 26};
    const auto green = [&](double x, double y) {  // above 0 on moss
        const double u = (x - rx) / rx, v = (y - ry) / ry;
        const double bare = std::max(0.0, 1.4 - std::hypot((x - fell.x) / 30, (y - fell.y) / 18));
        return 0.72 - std::hypot(u, v) + 0.13 * maths::sin(x * 0.11 + y * 0.05) +
               0.1 * maths::sin(y * 0.19 - x * 0.07) + 0.07 * maths::sin(x * 0.31 + y * 0.27) - 2.5 * bare;
    };
    Picture p = painted(s, [&](int x, int y) {
        const double lush = green(x, y);
        if (lush > 0.02) {
            const int tuft = lot((x + y * 5) / 3, y, 12);  // short dashes, more of them where it is lush
            return tuft < 12 * lush ? green3 : tuft == 11 ? green1 : shady(green2);
        }
        if (lush > -0.05) return lush > 0 ? green1 : lot(x / 2, y, 3) ? thin(green1, 0.7) : clear;
        const double out = std::hypot((x - rx) / rx, (y - ry) / ry);
        return out < 1 ? thin(gold5, 0.16 * (1 - out) + 0.04) : clear;
    });
    struct Plant {
        int x, y, kind;
    };
    std::vector<Plant> plants;
    Dice dice(s.name);
    while (plants.size() < 110) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), kind = dice.pick(8);
        if (green(x, y) > (kind == 0 ? 0.3 : kind == 1 ? 0.15 : 0.06)) plants.push_back({x, y, kind});
    }
    std::ranges::stable_sort(plants, {}, &Plant::y);
    for (int i = 0; i < int(plants.size()); ++i) {
        const auto [x, y, kind] = plants[std::size_t(i)];
        const double sway = s.wave(x * 0.05);
        if (kind == 0) {  // a fern
            constexpr std::string_view fronds =
                "      b   b\n"
                "  bb  ab ba  bb\n"
                " baab  aba  baab\n"
                "b caab aaa baac b\n"
                "  b caaacaaac b\n"
                " baabacacacabaab\n"
                "b c caaccccaac  b\n"
                "  baac cac caab\n"
                "  b c  bab  c b\n"
                "        b";
            p.rows(x - 8 + int(std::round(sway * 0.6)), y - 8, fronds, {{'a', green3}, {'b', green5}, {'c', green1}});
        } else if (kind == 1) {  // a flower
            const int u = x + int(std::round(sway));
            p.rect(x, y - 3, 1, 4, green1);
            p.rect(u - 1, y - 5, 3, 1, steel5);
            p.rect(u, y - 6, 1, 3, steel5);
            p.dot(u, y - 5, gold4);
        } else {  // grass
            for (int j = -1; j <= 1; ++j)
                for (int up = 0; up < 4 + lot(i, j + 1, 3); ++up)
                    p.dot(x + j * (1 + up / 2) + (up > 2 ? int(std::round(sway * 0.7)) : 0), y - up,
                          up == 0  ? green1
                          : up < 3 ? green3
                                   : green5);
        }
    }
    return p;
}

const Family caves({{"prop_floor_ammonite", ammonite}, {"prop_floor_shaft_garden", shaft_garden}});
}
