// Large floor drawings: the headquarters and the prison.
#include <algorithm>

#include "stages.h"

namespace {
// A deep shaft with floors full of cells, seen through a grating. A searchlight wanders over them.
Picture cell_shaft(const Sprite& s) {
    constexpr int storey = 17;
    constexpr Colour wall[] = {steel2, steel1, night5, night4, earth2, gold1},
                     rail[] = {steel4, steel3, steel1, night5, gold1, gold3};
    const double rx = s.width / 2.0, ry = s.height / 2.0, turn = 2 * pi * s.phase();
    const double light_x = 0.55 * maths::sin(turn), light_y = 0.5 + 0.25 * maths::cos(turn);
    return disc(s, [&](int x, int y, double out) {
        if (out > 0.975) return night1;
        if (out > 0.9) return out > 0.955 ? steel3 : lot(x / 9, y / 7, 5) ? steel1 : night5;
        const double u = (x + 0.5 - rx) / rx / 0.9;
        const int deep = int(y - ry + ry * 0.9 * std::sqrt(1 - u * u));  // pixels below the shaft's far rim
        const int k = std::min(deep / storey, 5), in = deep % storey,
                  around = int((maths::atan2(u, std::sqrt(1 - u * u)) / pi + 0.5) * 15 * 8);
        const bool lit = std::hypot((u - light_x) * 2.2, double(deep) / s.height - light_y) < 0.22;
        Colour c = in < 2 ? rail[k] : in == 2 ? night1 : wall[k];
        if (in > 4 && in < 15 && around % 8 > 1 && around % 8 < 7) {
            const bool awake = lot(around / 8, k, 5) == 0;
            c = around % 2 ? lighter(wall[k], -1) : awake ? (k < 3 ? gold3 : gold1) : night1;
        }
        if (lit) c = lighter(c);
        const int across = x % 17, down = y % 13;  // the grating, on which people walk
        if (across < 2 || down < 2) return across == 0 || down == 0 ? steel3 : steel1;
        return down == 2 ? night1 : lighter(c, -1);
    });
}

// Light that falls through the slit of each cell's door.
Picture cell_row(const Sprite& s) {
    Picture p(s.width, s.height);
    const int cells = s.number();
    for (int i = 0; i < cells; ++i) {
        const int x = (2 * i + 1) * s.width / (2 * cells);
        for (int y = 0; y < 24; ++y)
            for (int j = -8 - y / 4; j <= 8 + y / 4; ++j) p.dot(x + j, y, veil(violet2));
    }
    return p;
}

// Lamps in the floor of a long corridor. A light runs along them to its end.
Picture runners(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 4, i = 0; y < s.height - 4; y += 20, ++i)
        for (const int x : {2, s.width - 7}) {
            const int ago = (s.frame + i) % s.frames;
            p.rect(x, y, 5, 9, night1);
            p.rect(x + 1, y + 1, 3, 7, ago == 0 ? violet5 : ago == 1 ? violet4 : violet2);
            if (ago == 0) {
                p.rect(x - 1, y - 1, 7, 1, veil(violet4));
                p.rect(x - 1, y + 9, 7, 1, veil(violet4));
            }
        }
    return p;
}

// A map of the moon with a lamp for each town. The lamp of the headquarters blinks.
Picture war_map(const Sprite& s) {
    struct Town {
        double x, y;
        Colour light;
    };
    static constexpr Town towns[] = {{-0.5, -0.3, red4},   {-0.15, 0.5, violet4}, {0.3, -0.55, gold4},
                                     {0.55, 0.25, green4}, {-0.62, 0.28, earth5}, {0.12, 0.02, steel5}};
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry;
        const double sea = maths::sin(u * 6 + 2) + maths::sin(v * 5 - u * 4) + 0.5 * maths::sin(u * 17 + v * 12);
        const bool grid = std::fmod(u * 5 + 10, 1) < 0.05 || std::fmod(v * 4 + 10, 1) < 0.09;
        return out > 0.97   ? night1
               : out > 0.92 ? steel2
               : out > 0.9  ? night1
               : grid       ? violet2
               : sea > 0.4  ? night3
                            : night5;
    });
    const Town& headquarters = towns[5];
    const int home_x = int(rx + rx * headquarters.x), home_y = int(ry + ry * headquarters.y);
    for (const Town& t : towns) {
        const int x = int(rx + rx * t.x), y = int(ry + ry * t.y);
        for (int i = 0; i < 20; i += 2) p.dot(x + (home_x - x) * i / 20, y + (home_y - y) * i / 20, violet4);
        p.rect(x - 3, y - 2, 7, 5, night1);
        p.rect(x - 2, y - 1, 5, 3, t.light);
    }
    if (s.frame % 2) {
        p.rect(home_x - 5, home_y - 3, 11, 7, violet4);
        p.rect(home_x - 2, home_y - 1, 5, 3, steel5);
    }
    return p;
}

// Wires in the floor, from all monitors to one switch.
Picture switch_wires(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int i = 0; i < 6; ++i)
        for (const int side : {-1, 1}) {
            const int out = 18 + i * 13, low = 4 + (5 - i) * (s.height - 6) / 5;
            const auto dot = [&](int x, int y, int far) {
                const int ago = (s.frame * 12 + far + i * 31) % 96;
                p.rect(s.x + side * x, y, 1, 2, ago < 8 ? teal4 : i % 2 ? teal1 : steel1);
            };
            for (int y = 0; y < low; ++y) dot(out, y, low - y);
            for (int x = 5 + i; x <= out; ++x) dot(x, low, low + out - x);
            for (int y = 0; y < low; ++y) dot(5 + i, y, low + out + y);
        }
    return p;
}

// The canteen's chequered floor, worn down where people queue, with two spills of soup.
Picture chequers(const Sprite& s) {
    constexpr int wide = 14, high = 9;
    Picture p = painted(s, [](int x, int y) {
        if (x % wide == 0 || y % high == 0) return night3;
        if (gone(x, y, 1.9)) return night5;
        return (x / wide + y / high) % 2 ? steel1 : night4;
    });
    for (const Point spill : {Point{46, 44}, Point{146, 92}})
        for (int y = -6; y <= 6; ++y)
            for (int x = -14; x <= 14; ++x)
                if (std::hypot(x / 13.0, y / 5.0) + 0.2 * maths::sin(x * 0.7 + y) < 0.9)
                    p.dot(int(spill.x) + x, int(spill.y) + y, x + 3 * y < -8 ? gold3 : gold2);
    return p;
}

// The wooden floor of the archive.
Picture parquet(const Sprite& s) {
    constexpr int wide = 84, high = 9;
    static constexpr Colour boards[] = {earth2, earth2, earth3, skin1};
    return painted(s, [](int x, int y) {
        const int row = y / high, along = x + lot(row, 1, wide);
        return along % wide == 0 || y % high == 0 ? earth1 : boards[lot(along / wide, row, 4)];
    });
}

// Index cards that have fallen out of a drawer.
Picture index_cards(const Sprite& s) {
    Picture p(s.width, s.height);
    Dice dice(s.name);
    for (int i = 0; i < 30; ++i) {
        const double turn = dice.between(0, 2 * pi), far = dice.between(0, 1);
        const int x = int(s.width / 2.0 + (s.width / 2.0 - 8) * far * maths::cos(turn)),
                  y = int(s.height / 2.0 + (s.height / 2.0 - 6) * far * maths::sin(turn));
        const Colour card = i % 5 ? steel4 : i % 3 ? gold5 : violet5;
        p.rect(x, y + 1, 9, 5, night2);
        p.rect(x, y, 8, 5, card);
        p.rect(x + 1, y + 1, 5, 1, steel2);
        p.rect(x + 1, y + 3, 3 + i % 4, 1, steel2);
    }
    return p;
}

// The gate in the hangar's floor: two leaves, with lamps along the gap between them.
Picture hangar_leaves(const Sprite& s) {
    const int middle = s.width / 2;
    Picture p = painted(s, [&](int x, int y) {
        const int edge = border(s, x, y), seam = std::abs(x - middle);
        if (edge == 0 || edge == 8 || seam < 2) return night1;
        if (edge < 8) return (x + y) % 18 < 9 ? gold2 : night3;
        if (seam < 5 || y % 34 == 1) return steel1;
        return y % 34 == 0 ? night2 : (seam + 9) % 30 < 2 ? night5 : night4;
    });
    for (int y = 18, i = 0; y < s.height - 12; y += 17, ++i)
        for (const int side : {-10, 7}) {
            p.rect(middle + side, y, 4, 5, night1);
            p.rect(middle + side + 1, y + 1, 2, 3, (s.frame + i) % s.frames == 0 ? gold5 : gold2);
        }
    return p;
}

// The light that falls through the bars of a gate.
Picture light_through_bars(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        // The place at the gate through which this pixel gets its light.
        const double from = (x - y * 0.5) / (1 + y * 0.006);
        if (from < 4 || from > 52 || std::fmod(from, 8) < 2.5) return clear;
        return thin(steel4, 0.6 * (1 - double(y) / s.height));  // weaker with the distance from the gate
    });
}

// Painted arrows that lead round a corner to the exit. They are not animated: the story leads the other way, so they
// must not attract the player.
Picture way_out(const Sprite& s) {
    Picture p(s.width, s.height);
    const double left = 12, right = s.width - 12.0, low = s.height - 18.0;
    const Way way({{right, 0}, {right, low}, {left, low}, {left, low - 26}});
    way.on(p, 7, [&](int x, int y, double off, double along) {
        if (std::fmod(along + std::fabs(off), 20) <= 5) p.dot(x, y, green2);
    });
    return p;
}

// The floor of a cell: a round path, worn by somebody's walking, and lines that count the days.
Picture paced_floor(const Sprite& s) {
    Picture p = disc(s, [&](int x, int y, double out) {
        if (out > 0.84 && !gone(x, y, 1.5)) return out > 0.95 || out < 0.87 ? night3 : night2;
        return clear;
    });
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 6 - row % 2; ++i) {
            const int x = s.width / 2 - 46 + i * 17 + row % 2 * 8, y = s.height / 2 - 17 + row * 13;
            for (int j = 0; j < 4; ++j) p.rect(x + j * 3, y, 1, 8, steel1);
            if (row < 2 || i < 4) p.line(x - 2, y + 6, x + 11, y + 2, steel1);
        }
    return p;
}

// The general's carpet: the moon, and a hand below it.
Picture moon_in_hand(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    const auto thread = [](int x, int y, Colour c) { return (x + y * 2) % 7 == 0 ? lighter(c, -1) : c; };
    Picture p = painted(s, [&](int x, int y) {
        const double u = x + 0.5 - rx, v = y + 0.5 - ry, up = v + 8;
        const double far = std::hypot(u, up * 1.5), turn = maths::atan2(up * 1.5, u) / (2 * pi) + 1;
        const int edge = border(s, x, y);
        const bool ray = std::fabs(std::fmod(turn * 24, 1) - 0.5) < 0.12;
        if (edge == 2 || edge == 5 || (edge > 2 && edge < 5 && (x + y) % 8 < 3)) return violet3;
        if (far < 34) return thread(x, y, std::hypot(u + 9, up * 1.5 + 8) < 21 ? steel3 : far > 31 ? night5 : steel2);
        if (ray && far > 42 && far < 62 + 10 * (int(turn * 24) % 2) && v < 14) return thread(x, y, violet3);
        return clear;
    });
    Drawing hand = s.drawing();
    const Paint gold = flat(gold3);
    for (const double side : {-1.0, 1.0}) {
        hand.part(gold, limb({{side * 20, 31, 4}, {side * 36, 20, 3.4}, {side * 41, 4, 2.6}}));
        hand.part(gold, limb({{side * 10, 31, 4}, {side * 20, 16, 3.2}, {side * 22, 5, 2.6}}));
    }
    hand.part(gold, limb({{0, 31, 4}, {0, 14, 3.2}, {0, 3, 2.6}}));
    hand.part(gold, ellipse(0, 32, 26, 5));
    p.paste(hand.finish(violet1), 0, 0);
    return p;
}

// A moth that circles round the general's lamp.
Picture moth(const Sprite& s) {
    Picture p(s.width, s.height);
    const double turn = 2 * pi * s.phase();
    const int x = int(s.width / 2.0 + (s.width / 2.0 - 3) * maths::cos(turn)),
              y = int(s.height / 2.0 + (s.height / 2.0 - 3) * maths::sin(turn + 0.5 * maths::sin(2 * turn)));
    const int open = s.frame % 2 ? 2 : 1;
    p.rect(x - open, y - 1, 2 * open + 1, 2, skin5);
    p.dot(x, y, earth3);
    return p;
}

// A mouse that runs through the archive with a piece of paper.
Picture archive_mouse(const Sprite& s) {
    Picture p(s.width, s.height);
    const int away = s.frames / 2, x = s.width - 6 - s.frame * s.width / away, y = s.height - 5;
    if (s.frame >= away) return p;
    p.rect(x, y, 6, 3, night1);
    p.rect(x + 1, y, 4, 2, steel3);
    p.dot(x + 1, y - 1, skin3);
    p.rect(x + 6, y + 1, 4, 1, skin2);  // the mouse's tail
    p.rect(x - 3, y - 1 + s.frame % 2, 4, 3, steel5);
    return p;
}

const Family fortress({{"prop_floor_war_map", raised(war_map)},
                       {"prop_floor_cell_shaft", raised(cell_shaft)},
                       {"prop_floor_cell_row_*", cell_row},
                       {"prop_floor_runners", runners},
                       {"prop_floor_switch_wires*", switch_wires},
                       {"prop_floor_chequers", chequers},
                       {"prop_floor_parquet", parquet},
                       {"prop_floor_index_cards", index_cards},
                       {"prop_floor_hangar_leaves", hangar_leaves},
                       {"prop_floor_light_through_bars", light_through_bars},
                       {"prop_floor_way_out", way_out},
                       {"prop_floor_paced", faded(paced_floor)},
                       {"prop_floor_woven_moon", moon_in_hand},
                       {"prop_over_moth", moth},
                       {"prop_floor_mouse", archive_mouse}});
}
