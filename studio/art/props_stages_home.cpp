// Large drawings: Vivizavaru, the ranch, rooms of houses, and small animals.
#include <algorithm>

#include "stages.h"

namespace {
// ---- Vivizavaru, the first town ----

// A compass rose in the square. It points to the pier, the cafe, the cave and the place to practise.
Picture town_rose(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, a = std::fabs(u), b = std::fabs(v);
        const double turn = turn_at(s, x, y);
        if (out > 0.975) return skin2;
        if (out > 0.9) return std::fmod(turn * 48, 1) < 0.08 ? skin2 : int(turn * 48) % 2 ? skin5 : earth5;
        if (out > 0.88) return skin2;
        // Four long points and four short ones, each half light, half dark.
        const double long_point = std::min(a, b) * 4.4 + std::max(a, b), cross = std::fabs(a - b),
                     along = (a + b) / 1.42;
        const double short_point = cross * 1.6 + along;
        if (long_point < 0.86)
            return long_point > 0.82 ? skin2 : (u > 0) == (v > 0) ? (a > b ? skin3 : skin5) : (a > b ? skin5 : skin3);
        if (short_point < 0.68) return short_point > 0.64 ? skin3 : (a > b) == ((u > 0) == (v > 0)) ? earth5 : skin5;
        if (out > 0.59 && out < 0.66) return out < 0.605 || out > 0.645 ? skin2 : earth4;  // a ring behind the star
        const int row = y / 8;
        return y % 8 == 7 || (x + row % 2 * 9) % 18 == 0 ? skin3 : skin4;
    });
}

// On the hill above the town: eight phases of the moon in a ring, and a ninth in the middle.
Picture moon_phases(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        return out > 0.97 || std::fmod(turn * 8 + 0.5, 1) < 0.03 ? earth4 : out < 0.45 ? earth5 : skin4;
    });
    const auto moon = [&](double x0, double y0, double size, double lit) {  // lit: from -1, new moon, to 1, full moon
        for (int y = int(y0 - size); y <= y0 + size; ++y)
            for (int x = int(x0 - size * 1.4); x <= x0 + size * 1.4; ++x) {
                const double u = (x + 0.5 - x0) / 1.4 / size, v = (y + 0.5 - y0) / size, out = std::hypot(u, v);
                if (out > 1) continue;
                const bool bright = u < lit * std::sqrt(1 - v * v);
                p.dot(x, y, out > 0.86 ? earth3 : bright ? steel5 : night5);
            }
    };
    for (int i = 0; i < 8; ++i) {
        const double turn = 2 * pi * i / 8 - pi / 2;
        moon(rx + rx * 0.69 * maths::cos(turn), ry + ry * 0.69 * maths::sin(turn), 8, 1 - i * 0.28);
    }
    moon(rx, ry, 14, 0.2);
    return p;
}

// Where most people walk, the stones of the square are larger and paler.
Picture town_paths(const Sprite& s) {
    Picture p(s.width, s.height);
    const std::vector<Way> west{Way({{364, 20}, {268, 34}, {205, 96}, {134, 118}, {0, 120}})},
        square{Way({{640, 92}, {660, 50}, {686, 30}, {686, 23}}), Way({{486, 152}, {330, 152}, {230, 190}, {150, 224}}),
               Way({{586, 206}, {570, 300}, {520, 350}, {480, 414}}),
               Way({{690, 152}, {800, 152}, {806, 220}, {806, 310}, {840, 350}, {950, 360}}),
               Way({{70, 180}, {40, 120}, {15, 60}, {15, 4}})};
    for (const Way& way : s.says("west") ? west : square)
        way.on(p, 13, [&](int x, int y, double off, double along) {
            const double ragged = 11 + 0.7 * maths::sin(along * 0.21);
            if (std::fabs(off) > ragged || along == 0) return;
            const int slab = int(along / 15);
            const bool joint = std::fmod(along, 15) < 1 || std::fabs(off - 3 + 6 * (slab % 2)) < 0.5;
            p.dot(x, y,
                  std::fabs(off) > ragged - 1 || joint     ? skin2
                  : lot(slab, off > 3 - 6 * (slab % 2), 4) ? earth5
                                                           : skin4);
        });
    return p;
}

// The pier: planks on piles, high above the clouds. Three planks are missing. It is dark below them at any hour.
Picture pier(const Sprite& s) {
    constexpr int side = 14, plank = 8;
    const int right = s.width - side, land = s.height - 96;  // below `land` the pier lies on the ground
    Picture p(s.width, s.height);
    for (int y = 14; y < land; y += 48)
        // A pile that fades in the haze below, and a slanted beam from it to the planks.
        for (int j = 0; j < std::min(46, land - y); ++j) {
            const Colour wood = thin(earth2, std::min(1.0, 1.5 - j / 30.0));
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
        p.rect(x + 1, y + 1, wide - 2, plank - 3, night2);
        p.rect(x + wide / 3, y + 1, 4, plank - 3, earth1);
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

// Children's chalk drawings: hopscotch, the sun, a ship, and a friend with two ears.
Picture chalk_games(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 6; ++i) {
        const int x = 4 + i * 15;
        const auto field = [&](int y, int number) {
            chalk(p, box_line(x, y, 14, 13), steel5);
            p.write(x + 6, y + 5, std::to_string(number), steel5);
        };
        if (i % 3 == 2) {
            field(50, i + i / 3 + 1);
            field(64, i + i / 3 + 2);
        } else {
            field(57, i + i / 3 + 1);
        }
    }
    chalk(p, round_line(22, 22, 10, 8), gold5);
    for (int i = 0; i < 8; ++i) {
        const double u = maths::cos(pi * i / 4), v = maths::sin(pi * i / 4);
        chalk(p, {{22 + 14 * u, 22 + 11 * v}, {22 + 20 * u, 22 + 16 * v}}, gold5);
    }
    chalk(p, {{62, 36}, {62, 20}, {70, 8}, {78, 20}, {78, 36}, {62, 36}}, steel5);
    chalk(p, round_line(70, 22, 4, 3), blue5);
    chalk(p, {{62, 28}, {55, 36}, {62, 36}}, red5);
    chalk(p, {{78, 28}, {85, 36}, {78, 36}}, red5);
    chalk(p, {{66, 39}, {68, 45}, {70, 39}, {72, 45}, {74, 39}}, gold5);
    chalk(p, round_line(126, 34, 14, 11), gold5);
    for (const double side : {-1.0, 1.0}) {
        chalk(p, {{126 + side * 5, 24}, {126 + side * 12, 5}, {126 + side * 15, 16}, {126 + side * 10, 26}}, violet5);
        p.rect(int(126 + side * 5), 31, 2, 4, steel5);
    }
    chalk(p, {{121, 39}, {126, 42}, {131, 39}}, steel5);
    chalk(p, {{106, 66}, {112, 60}, {117, 66}, {123, 60}, {128, 66}, {134, 60}, {140, 66}}, blue5);
    return p;
}

// The plan of a ship, in chalk.
Picture chalk_plan(const Sprite& s) {
    Picture p(s.width, s.height);
    chalk(p, {{16, 38}, {30, 24}, {52, 17}, {92, 17}, {104, 24}, {104, 52}, {92, 59}, {52, 59}, {30, 52}, {16, 38}},
          steel5);
    chalk(p, {{52, 17}, {52, 59}}, steel5);
    chalk(p, {{92, 17}, {92, 59}}, steel5);
    chalk(p, round_line(72, 38, 11, 9), blue5);
    chalk(p, {{80, 17}, {96, 4}, {112, 4}, {104, 24}}, steel5);
    chalk(p, {{80, 59}, {96, 72}, {112, 72}, {104, 52}}, steel5);
    for (const double y : {30, 38, 46}) chalk(p, {{107, y}, {122, y}}, gold5);
    chalk(p, {{16, 68}, {60, 68}}, gold5);
    chalk(p, {{16, 65}, {16, 71}}, gold5);
    chalk(p, {{60, 65}, {60, 71}}, gold5);
    p.write(30, 60, "12", gold5);
    p.write(126, 36, "?", gold5);
    return p;
}

// The ring where people practise: raked sand with a stone border, trodden down at two marks.
Picture practice_ring(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1, stone = std::fmod(turn * 44, 1);
        if (out > 0.985) return earth2;
        if (out > 0.92) return stone < 0.06 ? earth2 : out > 0.965 ? skin5 : lot(int(turn * 44), 1, 4) ? skin4 : earth5;
        if (out > 0.905) return earth3;
        const bool raked = int(out * 40) % 5 == 0 && !gone(x, y, 0.4);
        return raked ? earth5 : skin4;
    });
    Dice dice(s.name);
    for (int i = 0; i < 90; ++i) {  // footprints
        const double turn = dice.between(0, 2 * pi), far = dice.between(0.15, 0.5);
        const int x = int(rx + rx * far * maths::cos(turn)), y = int(ry + ry * far * maths::sin(turn));
        p.rect(x, y, 3, 2, earth5);
        p.rect(x, y, 3, 1, skin3);
    }
    for (const int side : {-1, 1}) {
        const int x = int(rx + side * rx * 0.45);
        p.rect(x - 2, int(ry) - 12, 4, 24, steel5);
        p.rect(x - 2, int(ry) + 12, 4, 1, earth4);
    }
    return p;
}

// Rails from the cave to the store, for ore. Rocks block them now.
Picture ore_rails(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way way({{s.width - 14.0, 58}, {s.width - 16.0, 88}, {s.width - 60.0, 94}, {70, 92}, {16, 68}, {14, 4}});
    way.on(p, 12, [&](int x, int y, double off, double along) {
        const double rail = std::fabs(std::fabs(off) - 6);
        if (rail < 1.3)
            p.dot(x, y, rail < 0.7 ? steel4 : steel1);
        else if (std::fmod(along, 9) < 4 && std::fabs(off) < 10.5)
            p.dot(x, y, std::fmod(along, 9) < 1 ? earth4 : earth3);
    });
    return p;
}

// Tiles in front of the cafe, like those of a kitchen.
Picture cafe_tiles(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const int edge = std::min({x, s.width - 1 - x, s.height - 1 - y});
        const int row = y / 9, tile = (x + 7) / 14;
        const bool joint = y % 9 == 8 || (x + 7) % 14 == 13;
        if (edge < 2 && gone(x * 3, y * 3, 0.6)) return clear;
        return edge < 1 ? earth3 : joint ? skin3 : (row + tile) % 2 ? (lot(row, tile, 6) ? skin4 : skin5) : earth5;
    });
}

// Rings of stones round the fountain, worn down where people sit.
Picture fountain_court(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        if (out < 0.35 || gone(x, y, 2)) return clear;
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        const int ring = int(out * 8.5), stones = 10 + ring * 6;
        const double in = out * 8.5 - ring, along = std::fmod(turn * stones + ring % 2 * 0.5, 1);
        const int stone = int(turn * stones + ring % 2 * 0.5) % stones;
        if (in < 0.1 || along < 0.025 * stones / 10) return skin3;
        return ring == 7 ? (stone % 2 ? skin4 : earth5) : lot(ring, stone, 4) == 0 ? earth5 : ring % 2 ? skin4 : earth5;
    });
}

// Clouds beside the pier. Each puff is shaded at its lower right.
Picture cloud_bank(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr struct {
        double x, y, size;
    } puffs[] = {{0.47, 0.36, 0.3},  {0.3, 0.46, 0.2},   {0.63, 0.44, 0.22}, {0.78, 0.6, 0.16},
                 {0.17, 0.62, 0.14}, {0.4, 0.58, 0.2},   {0.56, 0.62, 0.2},  {0.27, 0.68, 0.15},
                 {0.7, 0.7, 0.14},   {0.88, 0.74, 0.09}, {0.08, 0.75, 0.08}, {0.47, 0.75, 0.12}};
    const int bottom = s.height * 4 / 5;
    for (int i = 0; const auto& one : puffs) {
        // Siblings are mirrored, and their puffs are larger or smaller.
        const double middle = s.sibling % 2 ? 1 - one.x : one.x,
                     size = one.size * (s.sibling ? 0.7 + 0.1 * lot(i++, s.sibling, 5) : 1);
        for (int y = 0; y < bottom; ++y)
            for (int x = 0; x < s.width; ++x) {
                const double u = (x - middle * s.width) / size / s.height / 1.3,
                             v = (y - one.y * s.height) / size / s.height, out = std::hypot(u, v);
                if (out > 1) continue;
                const bool shade = std::hypot(u + 0.16, v + 0.2) > 0.98;
                p.dot(x, y, shade ? steel4 : steel5);
            }
    }
    for (int i = 0; i < 9; ++i)
        p.rect(s.width / 8 + lot(i, 1, s.width / 2), bottom + lot(i, 2, 6), 20 + lot(i, 3, 60), 1,
               i % 3 ? steel5 : blue4);
    return p;
}

// ---- The ranch ----

// The track for races.
Picture race_ring(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    oval(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = turn_at(s, x, y);
        const double ragged = 0.012 * maths::sin(turn * 190) + 0.008 * maths::sin(turn * 440 + 1);
        const double outer = 0.985 + ragged, inner = 0.76 + ragged;
        if (out > outer) return;
        if (out < inner) {  // grass inside the track, mown in stripes
            if (out < inner - 0.03 && (x + y) / 22 % 2 && !gone(x, y, 1.9))
                p.dot(x, y, (x + 3 * y) % 23 || y % 2 ? clear : green5);
            if (out > inner - 0.02) p.dot(x, y, green3);
            return;
        }
        if (out > outer - 0.015 || out < inner + 0.02) return p.dot(x, y, earth4);
        if (std::fabs(u) * rx < 8 && v > 0)
            return p.dot(x, y, (x / 4 + y / 4) % 2 ? steel5 : night4);  // start and finish
        const bool hoof = lot(x / 6, y / 5, 9) == 0 && x % 6 < 3 && y % 5 < 2;
        p.dot(x, y, hoof ? earth3 : std::fabs(out - 0.87) < 0.004 && std::fmod(turn * 40, 1) < 0.6 ? skin5 : earth5);
    });
    return p;
}

// The bare ground in front of the barns, with prints of hooves and wheels, and straw.
Picture barn_yard(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    const auto inside = [&](int x, int y) {
        const double u = (x - rx) / rx, v = (y - ry) / ry;
        const double ragged =
            0.06 * maths::sin(x * 0.13) + 0.05 * maths::sin(y * 0.3 + x * 0.05) + 0.03 * maths::sin(x * 0.5);
        return u * u * u * u * u * u + v * v * v * v < 0.85 + 2 * ragged;
    };
    Picture p = painted(s, [&](int x, int y) {
        if (!inside(x, y)) return clear;
        const bool rim = !inside(x, y + 1) || !inside(x + 1, y) || !inside(x - 1, y) || !inside(x, y - 1);
        return rim ? earth4 : earth5;
    });
    const Way tracks[] = {Way({{rx * 0.42, 0}, {rx * 0.44, ry}, {rx * 0.7, ry * 2}}),
                          Way({{rx * 1.58, 0}, {rx * 1.5, ry}, {rx * 1.1, ry * 2}})};
    for (const Way& way : tracks)
        way.on(p, 9, [&](int x, int y, double off, double along) {
            if (std::fabs(std::fabs(off) - 7) < 1.2 && inside(x, y + 2) && std::fmod(along, 7) < 5) p.dot(x, y, earth4);
        });
    Dice dice(s.name);
    for (int i = 0; i < 130; ++i) {
        const int x = dice.pick(s.width), y = dice.pick(s.height), kind = dice.pick(4);
        if (!inside(x - 4, y) || !inside(x + 6, y) || !inside(x, y + 4)) continue;
        if (kind == 0) {
            p.rect(x, y, 2, 2, earth4);
            p.rect(x + 3, y + 1, 2, 2, earth4);
        } else {
            p.rect(x, y, 3 + kind, 1, kind == 1 ? gold3 : gold4);
        }
    }
    return p;
}

// A path that ducks have made, from the pond to the people who feed them.
Picture duck_way(const Sprite& s) {
    Picture p(s.width, s.height);
    const double w = s.width, h = s.height;
    const Way way({{w - 8, 6}, {w * 0.74, h * 0.5}, {w * 0.5, h * 0.55}, {w * 0.3, h * 0.9}, {10, h * 0.72}});
    way.on(p, 13, [&](int x, int y, double off, double along) {
        const double edge =
            8.5 + 1.5 * maths::sin(along * 0.17) + maths::sin(along * 0.41 + off * 0.3) - std::fabs(off);
        if (edge > 0) p.dot(x, y, edge < 1 ? earth4 : gone(x, y, 1.4) ? skin4 : earth5);
    });
    way.on(p, 6, [&](int x, int y, double off, double along) {  // prints of webbed feet in three sizes
        const int step = int(along / 9), side = step % 2 ? 3 : -3;
        const double in = std::fmod(along, 9), toes = std::fabs(off - side);
        if (in < 4 && toes < 0.6 + in * 0.4 && std::fmod(toes + 0.4, 1.4) < 0.9) p.dot(x, y, earth3);
    });
    return p;
}

// Cut grass that dries in rows.
Picture hay_rows(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int row = 0; row * 13 + 9 < s.height; ++row) {
        const int from = lot(row, 1, 14), to = s.width - lot(row, 2, 14);
        for (int x = from; x < to; ++x) {
            const int top = row * 13 + 2 + int(1.5 * maths::sin(x * 0.11 + row)) + lot(x, row, 2),
                      high = 5 + lot(x / 2, row, 2);
            const int in = std::min(x - from, to - 1 - x);
            if (in < 3 && lot(x, 5, 2)) continue;
            p.rect(x, top, 1, high, lot(x, row + 3, 3) ? gold4 : gold5);
            p.rect(x, top + high - 2, 1, 2, gold3);
            p.rect(x, top + high, 1, 1, green3);
            if (lot(x, row, 9) == 0) p.rect(x, top + 1, 3, 1, gold3);
        }
    }
    return p;
}

// ---- Rooms of houses ----

// Sunlight on the floor, from a window with a cross.
Picture window_light(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const int in = x - y / 2, wide = s.width - s.height / 2;
        if (in < 0 || in >= wide || std::abs(2 * in - wide + 1) < 3 || std::abs(2 * y - s.height + 1) < 3) return clear;
        return veil(gold5);
    });
}

// A clockwork train on its track.
Picture toy_train(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double) {
        const double out = std::hypot((x + 0.5 - rx) / (rx - 5), (y + 0.5 - ry) / (ry - 5));
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        if (std::fabs(out - 1) < 0.035 || std::fabs(out - 0.82) < 0.04) return steel4;
        if (out > 0.76 && out < 1.07 && std::fmod(turn * 30, 1) < 0.34) return earth2;
        return clear;
    });
    drive(p, {.rx = (rx - 5) * 0.91,
              .ry = (ry - 5) * 0.91,
              .wagons = {red4, blue4, gold4},
              .place = s.phase() + 0.124,
              .apart = 0.062,
              .wide = 8,
              .high = 7,
              .detailed = true});
    return p;
}

// A sleeping cat.
Picture cat(const Sprite& s) {
    const bool full = s.frame > 1, ear = s.frame == 3;
    Drawing d = s.drawing();
    const Colour fur = s.says("grey") ? steel3 : gold3;
    d.part(fur, ellipse(0, -5 - full * 0.5, 9, 5 + full * 0.5));
    d.part(fur, ellipse(-6, -4, 4.4, 3.8));
    d.part(lighter(fur, -1), limb({{8, -3, 1.8}, {4, -1, 1.8}, {-3, -1, 1.4}}));
    d.bar(-10, -9 - ear, 2, 2, fur);
    d.bar(-5, -9, 2, 2, fur);
    d.bar(-9, -4, 2, 1, night2);
    d.bar(-5, -4, 2, 1, night2);
    for (const int x : {-1, 2, 5}) d.bar(x, -9 - full, 1, 3, lighter(fur, -1));
    return d.finish();
}

// ---- Small animals ----

// Hens and other birds. Each pecks at its own time.
Picture flock(const Sprite& s) {
    constexpr std::string_view hen =
                                   ".......r...\n"
                                   ".......bb..\n"
                                   "t......bno.\n"
                                   "tt.....bb..\n"
                                   ".ttbbbbbb..\n"
                                   ".bbbbbbbb..\n"
                                   ".bbdddbbb..\n"
                                   "..bbbbbd...\n"
                                   "...o..o....\n",
                               hen_pecks =
                                   "\n\nt..........\n"
                                   "tt.........\n"
                                   ".ttbbbbbb..\n"
                                   ".bbbbbbbbb.\n"
                                   ".bbdddbbbbr\n"
                                   "..bbbbbdbnb\n"
                                   "...o..o..o.\n",
                               pigeon =
                                   "\n\n.....dd....\n"
                                   ".....dnt...\n"
                                   ".....vg....\n"
                                   "..bbbbb....\n"
                                   "tbbddbb....\n"
                                   ".ttbbbd....\n"
                                   "...r.r.....\n",
                               pigeon_pecks =
                                   "\n\n\n\n\n"
                                   "..bbbbb....\n"
                                   "tbbddbvgd..\n"
                                   ".ttbbbd.dn.\n"
                                   "...r.r...t.\n";
    const bool hens = s.says("hens");
    constexpr struct {
        int x, y;
        bool left;
    } birds[] = {{0, 1, false}, {15, 9, true}, {27, 0, true}, {41, 8, false}};
    Picture p(s.width, s.height);
    for (int i = 0; i < 4; ++i) {
        const int beat = (s.frame + i * 3) % s.frames;
        const bool pecks = beat == 1 || beat == 3;
        const Colour body = hens ? (i % 2 ? steel5 : gold3) : i == 2 ? steel5 : steel3;
        Picture bird(13, 11);
        bird.rows(1, 1,
                  hens    ? (pecks ? hen_pecks : hen)
                  : pecks ? pigeon_pecks
                          : pigeon,
                  {{'b', body},
                   {'d', lighter(body, -1)},
                   {'t', hens ? lighter(body, -1) : steel1},
                   {'r', red4},
                   {'o', gold4},
                   {'n', night1},
                   {'g', green3},
                   {'v', violet4}});
        outline(bird);
        p.rect(birds[i].x + 3, birds[i].y + 10, 10, 1, veil(night1));
        p.paste(birds[i].left ? mirrored(bird) : bird, birds[i].x, birds[i].y);
    }
    return p;
}

// Three butterflies over flowers.
Picture butterflies(const Sprite& s) {
    Picture p(s.width, s.height);
    constexpr Colour wings[] = {steel5, gold4, violet4};
    for (int i = 0; i < 3; ++i) {
        const double turn = 2 * pi * (s.phase() + i / 3.0), lift = 2 * pi * (2 * s.phase() + i / 5.0);
        const int x = int(s.width * (0.2 + 0.3 * i) + 7 * maths::sin(turn)),
                  y = int(s.height * 0.4 + 6 * maths::sin(lift) + 3 * (i % 2));
        const int wide = (s.frame + i) % 2 ? 2 : 1;
        p.rect(x - wide, y - 1, wide, 2, wings[i]);
        p.rect(x + 1, y - 1, wide, 2, wings[i]);
        p.rect(x, y - 1, 1, 3, night2);
        p.rect(x - 1, s.height - 3 + i % 2, 3, 1, veil(night1));
    }
    return p;
}

// ---- the storage hall below the town ----

// Where a crane carries its mirror to and fro: worn yellow edges, and a scale. What guides the beam stays free.
Picture crane_lane(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const int aside = std::min(x, s.width - 1 - x), end = std::min(y, s.height - 1 - y);
        if (std::abs(x - s.width / 2) < 6 || std::abs(y - 233) < 7 || gone(x * 3 + s.x, y, 2.1)) return clear;
        if (aside < 4 || end < 4) return (x + y) % 16 < 8 ? thin(gold4, 0.8) : thin(night3, 0.7);
        const int tick = y % 100 == 20 ? 8 : y % 20 == 0 ? 5 : 0;
        return aside > 5 && aside < 6 + tick ? thin(steel5, 0.7) : thin(night4, 0.25);
    });
}

// Round the laser: a scale for its angle, cut into the floor. The beam's own line stays free.
Picture laser_dial(const Sprite& s) {
    const double rx = s.width - s.x, ry = s.height / 2.0;
    return painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - s.x) / rx, v = (y + 0.5 - ry) / ry, out = std::hypot(u, v);
        if (out > 1 || (u > 0 && std::fabs(v * ry) < 6)) return clear;
        const double turn = (maths::atan2(v, u) / (2 * pi) + 1) * 72, off = std::fabs(turn - std::round(turn));
        const int mark = int(std::round(turn)) % 18;  // 0: straight up, down, left or right
        const bool tick =
            off * 2 * pi * out * rx / 72 < (mark ? 0.6 : 1.6) && out > (mark ? mark % 3 ? 0.81 : 0.75 : 0.64);
        if (out > 0.9) return out > 0.985 || out < 0.915 ? night5 : tick ? night4 : gone(x, y, 2.2) ? steel2 : teal3;
        return tick || out > 0.885 ? thin(steel5, 0.7) : out > 0.5 ? thin(night4, 0.2) : clear;
    });
}

// A girder along a wall, from which cranes hang. Its lamps light up one after another.
Picture crane_girder(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const int end = std::min(x, s.width - 1 - x), lamp = x % 56 - 28;
        if (end < 1 || y == 0 || y == s.height - 1) return night1;
        if (std::abs(lamp) < 3 && y > 3 && y < s.height - 3)
            return std::abs(lamp) == 2 ? night2 : x / 56 % s.frames == s.frame ? alight(gold5) : gold1;
        if (end < 28) return (x + y) % 12 < 6 ? gold3 : night2;
        if (y < 3) return y == 1 ? gold4 : gold3;
        if (y > s.height - 4) return y == s.height - 2 ? gold1 : gold2;
        return (x + 2 * y) % 28 < 3 || (x + 28 - 2 * y % 28) % 28 < 3 ? gold2 : night3;
    });
}

const Family home({{"prop_floor_duck_way", duck_way},
                   {"prop_floor_town_rose", raised(town_rose)},
                   {"prop_floor_moon_phases", raised(moon_phases)},
                   {"prop_floor_town_paths*", town_paths},
                   {"prop_floor_race_ring", race_ring},
                   {"prop_floor_pier", pier},
                   {"prop_floor_fountain_court", fountain_court},
                   {"prop_floor_window_light", window_light},
                   {"prop_floor_toy_train", toy_train},
                   {"prop_cat_*", cat},

                   {"prop_floor_barn_yard", barn_yard},
                   {"prop_floor_hay_rows", hay_rows},
                   {"prop_floor_chalk_games", chalk_games},
                   {"prop_floor_chalk_plan", chalk_plan},
                   {"prop_floor_practice_ring", raised(practice_ring)},
                   {"prop_floor_ore_rails", ore_rails},
                   {"prop_floor_crane_lane", crane_lane},
                   {"prop_floor_laser_dial", laser_dial},
                   {"prop_crane_girder", crane_girder},
                   {"prop_floor_cafe_tiles", cafe_tiles},
                   {"prop_cloud_bank", cloud_bank},
                   {"prop_pigeons", flock},
                   {"prop_hens", flock},
                   {"prop_butterflies", butterflies}});
}
