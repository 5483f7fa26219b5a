// The one large thing of a stage: it tells where one is before anybody speaks.
#include <algorithm>

#include "stages.h"

namespace {
// Planks on piles, high over the clouds. Through three gaps one sees how high.
Picture pier(const Sprite& s) {
    constexpr int side = 14, plank = 8;
    const int right = s.width - side;
    Picture p(s.width, s.height);
    for (int y = 14; y < s.height - 70; y += 48)
        for (int j = 0; j < 60; ++j) {  // a pile goes down into the haze, a brace back up to the deck
            const Colour wood = j < 26 ? earth2 : j < 44 ? glass(earth2) : veil(earth3);
            const int out = 3 + j / 9, brace = std::max(0, 26 - j) / 3;
            p.rect(side - out - 3, y + j, 4, 1, wood);
            p.rect(right + out - 1, y + j, 4, 1, wood);
            if (j < 26) {
                p.rect(side - brace, y + j, 2, 1, earth1);
                p.rect(right + brace - 2, y + j, 2, 1, earth1);
            }
        }
    for (int y = 0; y < s.height; ++y) {
        const int row = y / plank, part = y % plank;
        const Colour wood = lot(row, 1, 5) == 0 ? earth5 : earth4;
        p.rect(side, y, right - side, 1, part == plank - 1 ? earth2 : part == 0 ? lighter(wood) : wood);
        if (part == 3) {
            const int from = side + 12 + lot(row, 2, 50);
            p.rect(from, y, 8 + lot(row, 3, 16), 1, earth3);
            for (const int x : {side + 7, right - 8}) p.rect(x, y, 1, 2, earth2);
        }
    }
    constexpr int gaps[][3] = {{5, 24, 38}, {13, 44, 30}, {21, 18, 26}};
    for (const auto& [row, from, wide] : gaps) {
        const int y = row * plank, x = side + from;
        p.rect(x, y - 1, wide, plank, earth1);
        p.rect(x + 1, y + 1, wide - 2, plank - 3, blue5);
        p.rect(x + wide / 3, y + 3, wide / 3, 2, steel5);
    }
    for (const int x : {side, right - 5}) {  // the beams along both sides
        p.rect(x, 0, 5, s.height, earth3);
        p.rect(x, 0, 1, s.height, earth5);
        p.rect(x + 4, 0, 1, s.height, earth2);
        for (int y = 12; y < s.height; y += 24) p.rect(x + 1, y, 3, 1, earth1);
    }
    p.rect(side - 1, 0, 1, s.height, night1);
    p.rect(right, 0, 1, s.height, night1);
    p.rect(side, 0, right - side, 1, night1);
    return p;
}

// The floor of the observatory: black glass in a brass rim. Whoever stands on it stands on the sky.
Picture star_mirror(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double u = (x - rx) / rx, v = (y - ry) / ry, turn = maths::atan2(v, u) * 180 / pi + 180;
        if (out > 0.985) return night1;
        if (out > 0.93) return out > 0.975 ? gold4 : out < 0.94 ? gold2 : std::fmod(turn, 5) < 0.7 ? gold1 : gold3;
        if (out > 0.915) return night1;
        // the band of the galaxy, from the lower left to the upper right
        const double way = u * 0.8 - v * 0.45,
                     off = std::fabs(v * 0.8 + u * 0.42 + 0.07 * maths::sin(way * 9) + 0.04 * maths::sin(way * 23));
        const double thick = 0.3 - 0.12 * std::fabs(way);
        return off < thick * 0.22  ? violet4
               : off < thick * 0.5 ? violet3
               : off < thick       ? violet2
               : off < thick * 1.7 ? blue2
                                   : blue1;
    });
    Dice dice(s.name);
    for (int i = 0; i < 170; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), size = dice.pick(12), phase = dice.pick(s.frames);
        if (std::hypot((x - rx) / rx, (y - ry) / ry) > 0.88) continue;
        const bool bright = phase == s.frame;
        p.dot(x, y, size < 5 ? steel5 : blue4);
        if (size == 0 || (size < 3 && bright)) glint(p, x, y, 1, steel5);
        if (size == 0 && bright) glint(p, x, y, 3, steel5);
    }
    return p;
}

// What keeps the barrier up: a well of cores under the yard. A wave of light runs outwards; one part is dead.
Picture barrier_well(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) * 180 / pi + 180;
        const double torn = turn + 3 * maths::sin(out * 40);
        const bool dead = torn > 284 && torn < 322;
        if (out > 0.98) return night1;
        if (out > 0.84) {
            const double plate = std::fmod(turn, 20);
            const bool bolt =
                std::fabs(out - 0.91) < 0.012 && (std::fabs(plate - 4) < 0.9 || std::fabs(plate - 16) < 0.9);
            return plate < 0.8 || bolt ? night4 : out > 0.965 ? steel3 : out < 0.855 ? night4 : dead ? steel1 : steel2;
        }
        if (out > 0.82) return night1;
        // cores in rows, each a lens of light
        const int row = y / 10, at = x + row % 2 * 9, cell = at / 18;
        const double core = std::hypot((at % 18 - 8.5) / 7.5, (y % 10 - 4.5) / 4.2);
        if (core > 1) return night2;
        const int ring = int(out * 8), wave = (ring + s.frames - s.frame) % s.frames;
        const Colour light = dead        ? (lot(row, cell, 5) ? night3 : earth1)
                             : wave == 0 ? gold3
                             : wave == 1 ? gold2
                                         : gold1;
        return core > 0.75 ? lighter(light, -1) : core < 0.4 && !dead ? lighter(light) : light;
    });
}

// The floor of the lab ticks: a light goes round, a step a second.
Picture ticking_disc(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double turn =
            std::fmod(maths::atan2((x + 0.5 - rx) / rx, (ry - y - 0.5) / ry) / (2 * pi) + 1, 1) * s.frames;
        const int hour = int(turn), ago = (s.frame - hour + s.frames) % s.frames;
        const double in = turn - hour;
        if (out > 0.98 || (out > 0.86 && out < 0.88) || (out > 0.4 && out < 0.42)) return night1;
        if (out > 0.88) return in < 0.04 || in > 0.96 ? night4 : out > 0.96 ? steel4 : steel2;
        if (out < 0.4) return out < 0.1 ? green4 : out < 0.13 ? green2 : out > 0.36 ? night5 : night3;
        if (in < 0.05 || in > 0.95) return night2;
        return ago == 0     ? (out > 0.82 ? green5 : green4)
               : ago == 1   ? green3
               : ago == 2   ? green2
               : out > 0.82 ? green2
                            : green1;
    });
}

// Open sky on three sides of a rock: peaks far below, and a lip that one can fall off.
Picture summit(const Sprite& s) {
    constexpr int left = 560, right = 976, top = 108, sea = 84;  // the free ground in the room
    constexpr Colour bands[] = {night2, blue1, violet1, violet2, red2, red3, red4, gold4};
    constexpr int ends[] = {12, 26, 40, 52, 62, 70, 77, 400};
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        for (int y = 0; y < s.height; ++y) {
            int band = 0;
            while (y > ends[band] + int(1.6 * maths::sin(x * 0.05 + band * 1.9))) ++band;
            p.dot(x, y, bands[band]);
        }
        const int far = int(9 + 7 * maths::sin(x * 0.021) + 4 * maths::sin(x * 0.083 + 1) + 2 * maths::sin(x * 0.31));
        if (far > 0) p.rect(x, sea - far, 1, far, violet1);
        const int near = int(3 + 11 * maths::sin(x * 0.034 + 2) + 4 * maths::sin(x * 0.12));
        if (near > 0) p.rect(x, sea - near, 1, near, earth1);
        for (int y = sea; y < s.height; ++y) {  // a sea of clouds, its crests catch the last light
            const double swell = maths::sin(x * 0.06 + y * 0.5) + maths::sin(x * 0.023 - y * 0.21);
            const int deep = (y - sea) / 34;
            p.dot(x, y,
                  swell > 1.25  ? (deep < 1   ? red4
                                   : deep < 2 ? red3
                                   : deep < 4 ? violet3
                                              : violet1)
                  : swell > 0.2 ? (deep < 2   ? violet2
                                   : deep < 4 ? violet1
                                              : night2)
                  : deep < 3    ? violet1
                  : deep < 4    ? night2
                                : night1);
        }
    }
    Dice dice(s.name);
    for (int i = 0; i < 170; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(34);
        p.dot(x, y, dice.pick(3) ? steel2 : steel5);
    }
    for (int x = 0; x < s.width; ++x)  // the rock: its lip is ragged and lit from behind
        for (int y = 0; y < s.height; ++y) {
            const int ragged = int(2 * maths::sin(x * 0.37) + 2 * maths::sin(x * 0.13 + 2)),
                      across = int(2 * maths::sin(y * 0.31) + 2 * maths::sin(y * 0.11));
            const int in = std::min({x - left - across, right - x - across, y - top + 6 - ragged});
            if (in >= 6)
                p.dot(x, y, clear);
            else if (in >= 0)
                p.dot(x, y, in == 0 ? night1 : in < 2 ? earth5 : in < 4 ? earth4 : earth3);
        }
    return p;
}

// The last floor: stones in rings round the gate. What waits behind it shines through the joints.
Picture last_floor(const Sprite& s) {
    constexpr int inlay = 384;  // as far as it goes, it stays
    const double middle = s.width / 2.0;
    struct Stone {
        int ring, sector;
        bool operator==(const Stone&) const = default;
    };
    const auto out = [&](int x, int y) { return std::hypot(x + 0.5 - middle, (y + 0.5) * 1.5); };
    const auto stone = [&](int x, int y) {
        const int ring = int(out(x, y) / 36), sectors = 4 + 3 * ring;
        return Stone{
            ring,
            int((maths::atan2((y + 0.5) * 1.5, x + 0.5 - middle) / pi + (ring % 2) * 0.5 / sectors) * sectors + 1)};
    };
    return painted(s, [&](int x, int y) {
        if (std::abs(x + 0.5 - middle) < 16 && y < inlay) return clear;
        const Stone here = stone(x, y);
        const double away = out(x, y);
        const int dim = away < 150 ? 0 : away < 330 ? 1 : 2;
        constexpr Colour floor[] = {night5, night4, night3}, seam[] = {violet4, violet3, violet1};
        Colour c = lot(here.ring, here.sector, 6) == 0 ? lighter(floor[dim], -1) : floor[dim];
        if (!(here == stone(x + 1, y)) || !(here == stone(x, y + 1)))
            c = seam[dim];
        else if (!(here == stone(x - 1, y - 1)))
            c = lighter(floor[dim]);
        return c;
    });
}

// As high as four people, broken off, and something in it still burns.
Picture storm_pillar(const Sprite& s) {
    Drawing d = s.drawing();
    const double h = s.y - 3;
    d.part(night4, polygon({{-8, 0}, {-6, -h + 9}, {-2, -h}, {2, -h + 6}, {6, -h + 3}, {8, 0}}));
    d.part(night5, polygon({{-10, 0}, {-10, -7}, {10, -7}, {10, 0}}));
    for (double y = 18; y < h - 14; y += 13) d.bar(-1, -y, 2, 8, s.frame == int(y / 13) % s.frames ? violet5 : violet4);
    return d.finish();
}

// Under a bridge: a pier of masonry that goes down until one no longer sees it.
Picture bridge_pier(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y) {
        const int in = y * 10 / s.height, row = y / 9, deep = y * 4 / s.height;
        constexpr Colour stone[] = {night4, night3, night2, night2}, joint[] = {night2, night2, night1, night1};
        for (int x = in; x < s.width - in; ++x) {
            const bool arch = std::hypot((x + 0.5 - s.width / 2.0) / 13, (y - 46) / 26.0) < 1 ||
                              (y > 46 && std::abs(x + 0.5 - s.width / 2.0) < 13);
            if (arch) continue;
            const bool cut = y % 9 == 8 || (x + row % 2 * 7) % 15 == 0;
            p.dot(x, y, x == in || x == s.width - in - 1 ? night1 : cut ? joint[deep] : stone[deep]);
        }
    }
    return p;
}

// Five panes, and the moon in all of them. It should not be that near.
Picture falling_window(const Sprite& s) {
    Picture p(s.width, s.height, night1);
    Dice dice(s.name);
    for (int i = 0; i < 60; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height);
        p.dot(x, y, dice.pick(3) ? night5 : steel4);
    }
    const auto ground = [&](int x) { return 13 + (x - 110) * (x - 110) / 2400; };
    for (int x = 0; x < s.width; ++x)
        for (int y = std::max(0, ground(x)); y < s.height; ++y) {
            const int in = y - ground(x);
            p.dot(x, y, in < 1 ? red5 : in < 2 ? steel5 : in < 5 ? steel4 : in < 14 ? steel3 : steel2);
        }
    for (int i = 0; i < 26; ++i) {  // craters, lit at the lower right
        const int x = dice.pick(s.width), y = ground(x) + 7 + dice.pick(30), wide = 4 + dice.pick(13),
                  high = 2 + wide / 5;
        for (int j = 0; j < high; ++j)
            p.rect(x + (j == 0 || j == high - 1), y + j, wide - 2 * (j == 0 || j == high - 1), 1,
                   j < high / 2 ? night5 : steel1);
        p.rect(x + 2, y + high, wide - 2, 1, steel4);
    }
    for (int i = 0; i <= 5; ++i) {  // the frame; an alarm lamp over each post
        const int x = i * (s.width - 6) / 5;
        p.rect(x, 0, 6, s.height, steel1);
        p.rect(x, 0, 1, s.height, steel3);
        p.rect(x + 5, 0, 1, s.height, night4);
        const bool on = (i + s.frame) % 2;
        p.rect(x, 0, 6, 5, on ? red4 : red2);
        p.rect(x + 1, 1, 3, 2, on ? red5 : red3);
    }
    p.rect(0, s.height - 4, s.width, 4, steel1);
    p.rect(0, s.height - 4, s.width, 1, steel3);
    p.frame(0, 0, s.width, s.height, night1);
    return p;
}
// The alarm: two beams turn over the floor.
Picture alarm_light(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        int beams = 0;
        for (const int side : {0, 1}) {
            const double from = side ? s.width - 40 : 40,
                         turn = pi * ((side ? s.frames - s.frame : s.frame) + 0.5) / s.frames;
            const double dx = x + 0.5 - from, dy = (y + 10) * 1.3, away = std::hypot(dx, dy),
                         aim = maths::atan2(dy, dx);
            beams += std::fabs(aim - turn) < 0.2 && away < 330;
        }
        if (beams) return beams > 1 ? glass(red3) : glass(red2);
        return clear;
    });
}

// A town of which only the ground is left: floors of rooms, stumps of walls, doorsteps. Nobody need walk round them.
Picture foundations(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto put = [&](int x, int y, int wide, int high, Colour c) {
        for (int j = y; j < y + high; ++j)
            for (int i = x; i < x + wide; ++i)
                if (!gone(i, j)) p.dot(i, j, c);
    };
    enum Floor { boards, tiles, stone };
    struct House {
        int x, y, wide, high, door;
        Floor floor;
    };
    constexpr House houses[] = {{4, 6, 88, 62, 34, boards},    {124, 2, 76, 52, 20, tiles},
                                {226, 10, 90, 60, 50, stone},  {0, 118, 70, 74, 26, tiles},
                                {104, 104, 92, 60, 60, stone}, {232, 116, 84, 66, 18, boards}};
    for (const House& h : houses) {
        for (int y = h.y; y < h.y + h.high; ++y)
            for (int x = h.x; x < h.x + h.wide; ++x) {
                if (gone(x, y) || gone(x + 7, y + 5)) continue;
                const int i = x - h.x, j = y - h.y;
                p.dot(x, y,
                      h.floor == boards  ? (j % 7 == 6 || (i + j / 7 * 23) % 41 == 0 ? earth2 : earth3)
                      : h.floor == tiles ? ((i / 10 + j / 7) % 2 ? violet1 : steel1)
                                         : (j % 13 == 12 || (i + j / 13 * 11) % 24 == 0 ? night3 : night4));
            }
        const auto wall = [&](int x, int y, int wide, int high) {  // its top, and the side one sees
            put(x, y, wide, high, steel3);
            put(x, y, wide, 1, steel4);
            put(x, y + high, wide, 4, steel1);
            put(x, y + high + 4, wide, 1, night3);
            for (int i = x + 5; i < x + wide - 2; i += 13) put(i, y, 1, high + 4, night5);
        };
        wall(h.x, h.y, h.wide, 4);
        wall(h.x, h.y, 5, h.high);
        wall(h.x + h.wide - 5, h.y, 5, h.high);
        wall(h.x, h.y + h.high - 4, h.door, 4);
        wall(h.x + h.door + 18, h.y + h.high - 4, h.wide - h.door - 18, 4);
        wall(h.x + h.wide * 3 / 5, h.y + 4, 4, h.high / 2);
        p.rect(h.x + h.door, h.y + h.high + 1, 18, 5, steel2);
        p.rect(h.x + h.door, h.y + h.high + 1, 18, 1, steel4);
        p.rect(h.x + h.door, h.y + h.high + 6, 18, 1, night3);
    }
    return p;
}

// A bridge of the sanctuary: it rises towards its middle, each course one slab.
Picture causeway(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        const double across = 2.0 * (x + 0.5) / s.width - 1;
        const int sag = int(7 * across * across), edge = std::min(x, s.width - 1 - x);
        if (std::abs(x + 0.5 - s.width / 2.0) < s.x) continue;  // the inlay stays
        for (int y = 0; y < s.height; ++y) {
            const int in = (y - sag + 18) % 18, row = (y - sag + 18) / 18;
            const Colour slab = lot(row, 5, 4) == 0 ? night4 : night5;
            p.dot(x, y,
                  edge == 0  ? night1
                  : edge < 5 ? (edge == 1     ? steel3
                                : y % 36 == 0 ? night3
                                              : steel1)
                  : edge < 7 ? night3
                  : in == 17 ? night3
                  : in == 0  ? lighter(slab)
                             : slab);
        }
    }
    return p;
}

// A cave's floor that water has built: one basin below the other, each behind a rim of stone. They are ankle-deep, the
// ground shines through; a path of dry slabs leads across.
Picture terraces(const Sprite& s) {
    const auto height = [&](int x, int y) {  // in basins, counted from where the water comes in
        const double u = x - s.width * 0.47, v = (y + 46) * 1.5;
        return (std::hypot(u, v) + 12 * maths::sin(x * 0.045 + 1) + 7 * maths::sin(y * 0.05 + x * 0.021)) / 72;
    };
    Picture p = painted(s, [&](int x, int y) {
        const double here = height(x, y), in = here - std::floor(here);
        const int edge = border(s, x, y);
        const bool wet = edge > 5 + int(3 * maths::sin((x + y) * 0.2));
        if (in > 0.94) return skin3;
        if (in > 0.88) return skin1;
        if (in < 0.05) return earth1;
        if (wet) return in > 0.72 ? glass(skin2) : in < 0.15 ? glass(earth1) : in < 0.2 ? glass(teal3) : veil(skin4);
        return clear;
    });
    Dice dice(s.name);
    for (int i = 0; i < 130; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), wide = 4 + dice.pick(9), phase = dice.pick(s.frames);
        if (phase == s.frame && p.at(x, y) == veil(skin4) && p.at(x + wide, y) == veil(skin4))
            p.rect(x, y, wide, 1, teal5);
    }
    const Way path({{174, 0}, {170, 60}, {236, 104}, {180, 146}, {80, 164}, {62, double(s.height)}});
    path.on(p, 17, [&](int x, int y, double off, double along) {
        const int slab = int(along / 19);
        const double wide = 12 + lot(slab, 1, 4), in = std::fmod(along, 19);
        if (std::fabs(off + lot(slab, 2, 5) - 2) > wide || in < 3) return;
        const bool rim = in < 4 || in > 18 || std::fabs(off + lot(slab, 2, 5) - 2) > wide - 1;
        p.dot(x, y, rim ? earth1 : in < 5 ? skin2 : lot(slab, 3, 3) ? skin1 : earth3);
    });
    return p;
}

const Family stages("stages", {{"prop_floor_pier", pier},
                               {"prop_floor_star_mirror", star_mirror},
                               {"prop_floor_barrier_well", barrier_well},
                               {"prop_floor_ticking", ticking_disc},
                               {"prop_floor_summit_sky", summit},
                               {"prop_floor_last_gate", last_floor},
                               {"prop_pillar_storm", storm_pillar},
                               {"prop_floor_bridge_pier", bridge_pier},
                               {"prop_window_falling", falling_window},
                               {"prop_floor_alarm", alarm_light},
                               {"prop_floor_foundations", foundations},
                               {"prop_floor_causeway_*", causeway},
                               {"prop_floor_terraces", terraces}});
}
