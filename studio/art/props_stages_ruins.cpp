// Large floor drawings: the ruins of the first people.
#include <algorithm>

#include "stages.h"

namespace {
// Names in old writing, all over the floor. A light runs along the lines, as if somebody were writing them.
Picture names_on_floor(const Sprite& s) {
    constexpr int row = 11, sign = 7;
    return painted(s, [&](int x, int y) {
        const int line = y / row, at = x / sign, number = line * 100 + at, i = x % sign, j = y % row - 2;
        if (i > 4 || j < 0 || j > 4 || lot(number, 5, 6) == 0 || at < lot(line, 7, 4) ||
            at >= s.width / sign - lot(line, 8, 6))
            return clear;
        if (!stroke(number, i, j) || gone(x, y, 1.7)) return clear;
        const int ago = (s.frame * 3 + 3 * s.frames - (at + line * 11) % (3 * s.frames)) % (3 * s.frames);
        return ago < 3 ? teal5 : ago < 6 ? teal4 : ago < 12 ? teal3 : teal2;
    });
}

// Makes a floor of small stones, one for each pixel of `design`, with a border. Some stones are missing.
Picture laid(const Picture& design, const Sprite& s) {
    constexpr int stone = 3;
    Picture p(s.width, s.height);
    const int across = s.width / stone, down = s.height / stone;
    for (int y = 0; y < down * stone; ++y)
        for (int x = 0; x < across * stone; ++x) {
            const int i = x / stone, j = y / stone, edge = std::min({i, j, across - 1 - i, down - 1 - j});
            Colour c = edge == 0                ? steel3
                       : edge == 1 || edge == 3 ? steel1
                       : edge == 2              ? ((i + j) % 6 < 3 ? gold2 : blue2)
                                                : design.at(i, j);
            if (c == clear || gone(i * stone, j * stone, 1.65)) c = teal1;
            p.dot(x, y, x % stone == 2 && y % stone == 2 ? night2 : lot(i, j, 6) == 0 ? lighter(c, -1) : c);
        }
    return p;
}

Picture cat_mosaic(const Sprite& s) {
    Picture p(s.width / 3, s.height / 3);
    p.rows(9, 5,
           "  o   o\n"
           "  oo oo            ooo\n"
           "  ooooo             oo\n"
           " oonono oooooooo     o\n"
           " ooowoooosoosooso    o\n"
           "  ooooooosoosoosoo  oo\n"
           "   ooooosoosoosooooooo\n"
           "   wwoooooooooooooooo\n"
           "   wwwoooooooooooo\n"
           "    oo oo    oo oo",
           {{'o', gold3}, {'s', gold2}, {'w', steel4}, {'n', night2}});
    p.rows(p.width - 12, 13, "bbbbbbb\n bwwwb\n  bbb", {{'b', blue3}, {'w', steel4}});  // the animal's bowl
    return laid(p, s);
}

Picture whale_mosaic(const Sprite& s) {
    Picture p(s.width / 3, s.height / 3);
    const double middle = p.width * 0.42, half = p.width * 0.3;
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) {
            const double u = (x + 0.5 - middle) / half, back = 12 - 7 * std::sqrt(std::max(0.0, 1 - u * u)),
                         belly = 24 - back * 0.75;
            const double tail = (x - middle - half * 0.86) / (p.width * 0.16), fin = 12 - 6 * tail * tail;
            if (std::fabs(u) < 1 && y >= back && y < belly - 6 * u * u)
                p.dot(x, y, y > belly - 5 - 2 * u ? (x % 3 ? steel4 : steel2) : y < back + 1 ? blue4 : blue3);
            else if (tail > 0 && tail < 1 && std::fabs(y - fin) < 1.5 + 3 * tail * tail)
                p.dot(x, y, y < fin ? blue4 : blue3);
            else if (y > p.height - 7 && (y + int(1.5 * maths::sin(x * 0.4))) % 3 == 0)
                p.dot(x, y, blue2);
        }
    const int eye = int(middle - half * 0.72);
    p.rect(eye, 12, 2, 2, steel5);
    p.dot(eye, 13, night1);
    for (int i = 0; i < 3; ++i) {
        p.dot(eye + 6 - i, 4 - i / 2, steel4);
        p.dot(eye + 8 + i, 4 - i / 2, steel4);
    }
    return laid(p, s);
}

// Half a sun in the floor, where the yellow gem lies.
Picture gem_sun(const Sprite& s) {
    const double rx = s.width / 2.0;
    return painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5) / s.height, out = std::hypot(u, v);
        const double turn = maths::atan2(v, u) / pi * 11, ray = std::fabs(std::fmod(turn, 1) - 0.5);
        const bool shines = int(turn) % s.frames == s.frame;
        if (gone(x, y, 2)) return clear;
        if (out < 0.4) return out > 0.37 ? night2 : out > 0.3 ? gold2 : out > 0.27 ? night2 : gold1;
        if (out > 0.46 && ray < 0.42 * (1 - out) / 0.54)
            return ray > 0.42 * (1 - out) / 0.54 - 0.07 ? night2 : shines ? gold3 : gold2;
        return clear;
    });
}

// Little bowls of oil. In each frame another one burns.
Picture bowls(const Sprite& s) {
    Picture p(s.width, s.height);
    const int lit = lot(s.frame, 1, 17);
    int number = 0;
    for (int y = 0; y + 8 <= s.height; y += 12)
        for (int x = y % 24 / 2; x + 10 <= s.width; x += 17, ++number) {
            if (lot(number, 2, 7) == 0) continue;
            const bool burns = number == lit;
            p.rows(x, y, "  nnnnnn\n nrrrrrrn\nnroooooorn\nnroowwoorn\n nroooorn\n  nrrrrn\n   nnnn",
                   {{'n', night2},
                    {'r', burns ? steel4 : steel1},
                    {'o', burns ? gold3 : night3},
                    {'w', burns ? gold5 : night4}});
        }
    return p;
}

// Black stone, polished so long that the stars on the wall behind it are seen in it, with the lines between them.
Picture black_mirror(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = painted(s, [&](int x, int y) {
        const double u = std::fabs(x + 0.5 - rx) / rx, v = std::fabs(y + 0.5 - ry) / ry;
        const double out = std::max({u, v, 0.7 * (u + v)});  // eight sides
        const int slanted = (x + y) % 150;
        if (out > 1) return clear;
        if (out > 0.93) return out > 0.985 || out < 0.945 ? dim(teal1, 0.4) : gone(x, y, 1.2) ? teal1 : shady(teal2);
        if (out > 0.87 && out < 0.885) return teal2;
        const bool gleam = (slanted > 40 && slanted < 62) || (slanted > 68 && slanted < 72);
        return dim(teal1, gleam ? 0.7 : out > 0.885 ? 0.3 : 0.5);
    });
    constexpr Point signs[][5] = {{{-0.62, -0.5}, {-0.44, -0.66}, {-0.24, -0.5}, {-0.3, -0.22}, {-0.52, -0.16}},
                                  {{0.06, -0.72}, {0.2, -0.44}, {0.44, -0.52}, {0.62, -0.3}, {0.4, -0.12}},
                                  {{-0.6, 0.3}, {-0.36, 0.16}, {-0.12, 0.34}, {-0.2, 0.62}, {-0.42, 0.66}},
                                  {{0.16, 0.24}, {0.4, 0.2}, {0.62, 0.4}, {0.36, 0.56}, {0.12, 0.7}}};
    for (const auto& sign : signs) {
        const auto place = [&](int i) { return std::pair{int(rx + rx * sign[i % 5].x), int(ry + ry * sign[i % 5].y)}; };
        for (int i = 0; i < 5; ++i) {
            const auto [x, y] = place(i);
            const auto [to_x, to_y] = place(i + 1);
            if (i < 4) p.line(x, y, to_x, to_y, teal2);
        }
        for (int i = 0; i < 5; ++i) {
            const auto [x, y] = place(i);
            glint(p, x, y, i == 2 ? 2 : 1, teal4);
            p.dot(x, y, teal5);
        }
    }
    return p;
}

const Family ruins({{"prop_floor_gem_sun_yellow", rubbed(gem_sun)},
                    {"prop_floor_names_written*", faded(names_on_floor)},
                    {"prop_floor_bowls", bowls},
                    {"prop_floor_black_mirror", black_mirror},
                    {"prop_floor_cat_mosaic", rubbed(cat_mosaic)},
                    {"prop_floor_whale_mosaic", rubbed(whale_mosaic)}});
}
