// The one large thing of a stage, in the headquarters, the prison, the laboratory and the station.
#include <algorithm>

#include "stages.h"

namespace {
// A shaft of cells below a grating, storey under storey until it is dark. A searchlight goes over them.
Picture cell_shaft(const Sprite& s) {
    constexpr int storey = 17;
    constexpr Colour wall[] = {steel2, steel1, night5, night4, night3, night2},
                     rail[] = {steel4, steel3, steel1, night5, night4, night3};
    const double rx = s.width / 2.0, ry = s.height / 2.0, turn = 2 * pi * s.phase();
    const double light_x = 0.55 * maths::sin(turn), light_y = 0.5 + 0.25 * maths::cos(turn);
    return disc(s, [&](int x, int y, double out) {
        if (out > 0.975) return night1;
        if (out > 0.9) return out > 0.955 ? steel3 : lot(x / 9, y / 7, 5) ? steel1 : night5;
        const double u = (x + 0.5 - rx) / rx / 0.9;
        const int deep = int(y - ry + ry * 0.9 * std::sqrt(1 - u * u));  // below the far rim
        const int k = std::min(deep / storey, 5), in = deep % storey,
                  around = int((maths::atan2(u, std::sqrt(1 - u * u)) / pi + 0.5) * 15 * 8);
        const bool lit = std::hypot((u - light_x) * 2.2, double(deep) / s.height - light_y) < 0.22;
        Colour c = in < 2 ? rail[k] : in == 2 ? night1 : wall[k];
        if (in > 4 && in < 15 && around % 8 > 1 && around % 8 < 7) {
            const bool awake = lot(around / 8, k, 5) == 0;
            c = around % 2 ? lighter(wall[k], -1) : awake ? (k < 3 ? gold3 : gold1) : night1;
        }
        if (lit) c = lighter(c);
        return x % 21 == 0 || y % 16 == 0 ? steel2 : c;
    });
}

// Before each cell: light through the slit of its door, its number, and where one has to stand.
Picture cell_row(const Sprite& s) {
    Picture p(s.width, s.height);
    const int cells = s.number();
    for (int i = 0; i < cells; ++i) {
        const int x = (2 * i + 1) * s.width / (2 * cells);
        for (int y = 0; y < 24; ++y)
            for (int j = -8 - y / 4; j <= 8 + y / 4; ++j)
                if ((j + 40) % 6 > 1) p.dot(x + j, y, y < 15 ? glass(violet3) : veil(violet3));
        for (const int foot : {-5, 2}) {
            if (lot(i, foot, 7) == 0) continue;  // worn away
            p.rect(x + foot, s.height - 10, 3, 5, gold3);
            p.rect(x + foot, s.height - 4, 3, 2, gold2);
        }
        p.write(x + 9, s.height - 8, std::to_string(i + 1), gold2);
    }
    return p;
}

// Lamps in the floor of a long corridor: a light runs along them to its end.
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

// So many have been led along here in chains that the floor has a groove.
Picture chain_groove(const Sprite& s) {
    Picture p(s.width, s.height);
    const Way way({{16, 4}, {20, 64}, {110, 92}, {300, 84}, {430, 96}, {s.width - 2.0, 90}});
    way.on(p, 15, [&](int x, int y, double off, double along) {
        const double lane = std::fabs(std::fabs(off) - 8 + maths::sin(along * 0.05));
        if (lane < 2.2 && !gone(x, y, 1.7)) p.dot(x, y, lane < 1.2 ? night2 : night3);
        if (std::fabs(off) < 1.4 && std::fmod(along, 11) < 6 && !gone(x + 9, y, 1.2)) p.dot(x, y, night5);
    });
    return p;
}

// Lightning has drawn itself into the floor round the chair, many times.
Picture burnt_floor(const Sprite& s) {
    Picture p(s.width, s.height);
    const double x0 = s.x, y0 = s.y;
    Dice dice(s.name);
    for (int i = 0; i < 15; ++i) {
        const double turn = 2 * pi * i / 15 + dice.between(-0.15, 0.15), reach = dice.between(0.6, 1);
        std::vector<Point> bolt, fork;
        for (int j = 0; j < 7; ++j) {
            const double out = (0.16 + 0.14 * j) * reach, bend = turn + dice.between(-0.14, 0.14);
            bolt.push_back({x0 + x0 * out * maths::cos(bend), y0 + (s.height - y0) * out * maths::sin(bend)});
            if (j > 2)
                fork.push_back({bolt.back().x + (j - 3) * 5 * maths::cos(turn + 1),
                                bolt.back().y + (j - 3) * 4 * maths::sin(turn + 1)});
        }
        for (const auto& line : {bolt, fork})
            for (std::size_t j = 1; j < line.size(); ++j) {
                const int xa = int(line[j - 1].x), ya = int(line[j - 1].y), xb = int(line[j].x), yb = int(line[j].y);
                p.line(xa, ya + 1, xb, yb + 1, night1);
                p.line(xa, ya, xb, yb, j < 3 ? violet3 : night2);
            }
    }
    return p;
}

// Under the hall of the headquarters turns what drives it. One sees it through panes on both sides of the carpet.
Picture engine_below(const Sprite& s) {
    constexpr int teeth = 24, arms = 8, pane_wide = 36, pane_high = 44;
    const double rx = s.width / 2.0, ry = s.height / 2.0, step = double(s.frame) / s.frames;
    Picture p = painted(s, [&](int x, int y) {
        const int edge = std::min(x, s.width - 1 - x);
        if (edge >= 2 * pane_wide) return clear;  // the carpet
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, out = std::hypot(u, v);
        const double turn = turn_at(s, x, y);
        const double arm = std::fmod(turn * arms + step, 1), tooth = std::fmod(turn * teeth + step * 3, 1);
        const double back = std::fmod(turn * 40 - step + 1, 1);
        Colour c = out > 1.12                    ? (back < 0.5 && out < 1.2 ? night3 : night2)
                   : out > 0.95                  ? (tooth < 0.5 ? violet2 : night2)
                   : out > 0.91                  ? violet4
                   : out > 0.8                   ? (tooth < 0.12 ? violet3 : violet2)
                   : out > 0.78                  ? violet1
                   : arm < 0.3                   ? (arm < 0.05 ? violet4 : violet2)
                   : std::fabs(out - 0.6) < 0.02 ? violet3
                                                 : night2;
        const int i = edge % pane_wide, j = y % pane_high;
        if (i < 3 || j < 3)
            c = i == 0 || j == 0 ? steel2 : i == 2 || j == 2 ? night1 : steel1;
        else if ((i + j) % 31 < 2 && j > 6 && j < 24)
            c = lighter(c);  // the glass
        return c;
    });
    p.frame(0, 0, 2 * pane_wide, s.height, night1);
    p.frame(s.width - 2 * pane_wide, 0, 2 * pane_wide, s.height, night1);
    return p;
}

// The drill ground: a track round the places of the recruits, and of the one who shouts.
Picture drill_ground(const Sprite& s) {
    Picture p(s.width, s.height);
    const auto track = [&](int in, Colour c, int dash) {
        const int corner = 14 - in / 2;
        for (int x = in + corner; x < s.width - in - corner; ++x)
            if (x % 24 < dash) {
                p.rect(x, in, 1, 2, c);
                p.rect(x, s.height - in - 2, 1, 2, c);
            }
        for (int y = in + corner; y < s.height - in - corner; ++y)
            if (y % 24 < dash) {
                p.rect(in, y, 2, 1, c);
                p.rect(s.width - in - 2, y, 2, 1, c);
            }
        for (int i = 0; i < corner; ++i)
            for (const int x : {in + i, s.width - in - 2 - i}) {
                p.rect(x, in + corner - i, 2, 1, c);
                p.rect(x, s.height - in - corner + i, 2, 1, c);
            }
    };
    track(0, steel1, 24);
    track(10, steel1, 13);
    track(20, steel1, 24);
    for (int row = 0; row < 3; ++row)
        for (int i = 0; i < 7; ++i) {
            const int x = 64 + i * (s.width - 128) / 6, y = 48 + row * 18;
            for (const int foot : {-5, 2})
                if (lot(i * 3 + row, foot, 9)) {
                    p.rect(x + foot, y, 3, 5, gold2);
                    p.rect(x + foot, y + 6, 3, 2, gold1);
                }
        }
    for (int y = -10; y <= 10; ++y)  // the star of the headquarters
        for (int x = -16; x <= 16; ++x)
            if (const double out = std::sqrt(std::abs(x) / 16.0) + std::sqrt(std::abs(y) / 10.0); out < 1)
                p.dot(s.width / 2 + x, 33 + y, out < 0.8 ? gold3 : gold2);
    return p;
}

// What they breed below the headquarters. It sleeps; now and then it doesn't.
Picture sleeper(const Sprite& s) {
    Drawing d = s.drawing();
    const double rx = s.width / 2.0 - 1, ry = s.height / 2.0 - 1, swell = 1 + 0.02 * maths::sin(2 * pi * s.phase());
    const auto disc = [&](double size, Colour c) { d.part(edgeless(c), ellipse(0, 0, rx * size, ry * size)); };
    disc(1, night1);
    disc(0.985, steel4);
    disc(0.94, steel1);
    disc(0.89, night1);
    disc(0.875, green1);
    disc(0.74, green2);
    for (int i = 0; i < 24; ++i) {  // bolts
        const double turn = 2 * pi * i / 24;
        d.bar(rx * 0.955 * maths::cos(turn) - 1, ry * 0.955 * maths::sin(turn) - 1, 2, 2, night5);
    }
    std::vector<Joint> body;
    for (int i = 0; i < 26; ++i) {  // curled up, its tail round itself
        const double turn = 3.5 + i * 0.27, out = (0.5 - i * 0.004) * swell;
        body.push_back({rx * out * maths::cos(turn), ry * out * 1.05 * maths::sin(turn), 21 - i * 0.75});
    }
    const Joint head = body.front();
    d.part(violet1, limb({{body[7].x, body[7].y, 7}, {body[7].x * 0.6, body[7].y * 0.3, 5}, {4, 8, 3}}));
    d.part(violet1, limb({{body[11].x, body[11].y, 6}, {body[11].x * 0.5, body[11].y * 0.4, 4}, {16, 4, 2}}));
    d.part(violet2, limb(body));
    for (int i = 4; i < 24; i += 2) d.part(flat(violet3), ellipse(body[i].x, body[i].y, 3.4 - i * 0.1, 2.4 - i * 0.07));
    d.part(violet2, ellipse(head.x + 3, head.y + 3, 26, 19));
    for (const int side : {-1, 1})
        d.part(violet3, limb({{head.x + 3 + side * 15, head.y - 10, 4}, {head.x + 3 + side * 25, head.y - 20, 1}}));
    const bool awake = s.frame == s.frames - 1;
    if (awake) {
        d.part(flat(gold5), ellipse(head.x + 6, head.y + 5, 10, 5));
        d.bar(head.x + 4, head.y + 1, 4, 9, night1);
    } else {
        d.bar(head.x - 4, head.y + 5, 20, 2, night1);
        d.bar(head.x - 2, head.y + 7, 16, 1, violet1);
    }
    Dice dice(s.name);
    for (int i = 0; i < 22; ++i) {  // bubbles rise
        const double x = dice.between(-0.72, 0.72) * rx, y = dice.between(-0.5, 0.5) * ry;
        const int up = (s.frame * 3 + i * 5) % (3 * s.frames);
        d.bar(x, y - up, 2, 2, green5);
    }
    for (int i = 0; i < 3; ++i)  // the glass
        for (int j = 0; j < 26 - 6 * i; ++j)
            d.bar(rx * 0.3 + i * 9 + j, -ry * 0.34 - j * 0.7 + i * 5, 3, 1, glass(steel5));
    return d.finish(clear);
}

// What feeds it comes from all tanks, in a gutter.
Picture feed(const Sprite& s) {
    Picture p(s.width, s.height);
    const int middle = s.height / 2;
    for (int x = 0; x < s.width; ++x) {
        p.rect(x, middle - 6, 1, 12, night1);
        p.rect(x, middle - 5, 1, 10, x % 32 < 2 ? night5 : steel4);
        p.rect(x, middle - 3, 1, 6, green2);
        p.rect(x, middle - 3, 1, 1, green1);
        const int flow = (x + s.frame * 4) % (4 * s.frames);
        if (flow < 9) p.rect(x, middle - 1 + lot(x / 40, 1, 3), 1, 1, green4);
        if (x % 64 > 58) p.rect(x, middle - 5, 1, 10, steel1);  // a clamp
    }
    return p;
}

// The hall of the station: the moons' ways round the emblem, a light runs on each.
Picture orbits(const Sprite& s) {
    Picture p(s.width, s.height);
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    struct Orbit {
        double size, from;
        int moon;
        Colour line, light;
    };
    constexpr Orbit all[] = {
        {0.6, 0.1, 4, steel3, blue5}, {0.78, 0.45, 6, steel3, gold4}, {0.97, 0.8, 5, blue3, blue5}};
    oval(s, [&](int x, int y, double out) {
        const double turn = maths::atan2((y - ry) / ry, (x - rx) / rx) / (2 * pi) + 1;
        for (const Orbit& o : all) {
            const double off = std::fabs(out - o.size) * rx;
            if (off > 2.2) continue;
            const double ago = std::fmod(turn - o.from - double(s.frame) / s.frames + 3, 1);
            p.dot(x, y, off > 1.2 ? night5 : ago > 0.9 ? o.light : o.line);
        }
        if (out < 0.93 && out > 0.82 && std::fmod(turn * 60, 1) < 0.08) p.dot(x, y, blue3);
    });
    for (const Orbit& o : all) {
        const double turn = 2 * pi * (o.from + double(s.frame) / s.frames);
        const int x = int(rx + rx * o.size * maths::cos(turn)), y = int(ry + ry * o.size * maths::sin(turn));
        for (int j = -o.moon; j <= o.moon; ++j)
            for (int i = -o.moon; i <= o.moon; ++i)
                if (const double far = std::hypot(i, j); far < o.moon + 0.4)
                    p.dot(x + i, y + j,
                          far > o.moon - 0.6    ? night1
                          : i + j < -o.moon / 2 ? steel5
                          : i + j > o.moon / 2  ? o.line
                                                : o.light);
    }
    return p;
}

// Lines in the floor of the station, each in the colour of the door to which it leads.
Picture guide_lines(const Sprite& s) {
    struct Run {
        int x, y, wide, high;
        Colour colour;
    };
    static constexpr Run hall[] = {{100, 108, 76, 4, red3},   {248, 210, 4, 272, red3},  {0, 482, 252, 4, red3},
                                   {540, 108, 76, 4, teal3},  {464, 210, 4, 272, teal3}, {464, 482, 252, 4, teal3},
                                   {294, 214, 4, 294, blue4}, {294, 508, 66, 4, blue4},  {356, 490, 4, 18, blue4}};
    static constexpr Run west[] = {{20, 50, 566, 3, red3},      {20, 10, 3, 43, red3},       {270, 56, 316, 3, gold3},
                                   {270, 10, 3, 49, gold3},     {340, 250, 246, 3, violet3}, {340, 206, 3, 47, violet3},
                                   {484, 256, 102, 3, violet4}, {484, 206, 3, 53, violet4}};
    static constexpr Run east[] = {{0, 50, 150, 3, green3},  {147, 10, 3, 43, green3}, {0, 56, 438, 3, steel5},
                                   {435, 10, 3, 49, steel5}, {0, 250, 550, 3, teal3},  {547, 206, 3, 47, teal3}};
    Picture p(s.width, s.height);
    const auto draw = [&](const auto& runs) {
        for (const Run& r : runs) {
            p.rect(r.x, r.y, r.wide, r.high, r.colour);
            if (r.wide > r.high) p.rect(r.x, r.y + r.high, r.wide, 1, night5);
            for (int i = 30; i < std::max(r.wide, r.high) - 10; i += 60)  // lamps in it
                r.wide > r.high ? p.rect(r.x + i, r.y, 6, r.high - 1, lighter(r.colour))
                                : p.rect(r.x, r.y + i, r.wide, 6, lighter(r.colour));
        }
    };
    s.says("hall") ? draw(hall) : s.says("west") ? draw(west) : draw(east);
    return p;
}

// The moon over which the station flies: it rises behind the dock, and its towns can be told by their lights.
Picture moon_near(const Sprite& s) {
    const double r = (s.width * s.width / 4.0 + s.height * s.height) / (2.0 * s.height);
    const double x0 = s.width / 2.0, y0 = r + 1;
    const auto out = [&](double x, double y) { return std::hypot(x + 0.5 - x0, y + 0.5 - y0); };
    Picture p = painted(s, [&](int x, int y) {
        const double deep = r - out(x, y);
        if (deep < 0) return clear;
        const double u = (x - x0) / 120, v = deep / 60;
        const bool sea = maths::sin(u * 5 + 1) + maths::sin(v * 4 - u * 3) + 0.6 * maths::sin(u * 13 + v * 9) > 0.7;
        const double day = deep + 10 * u + 3 * maths::sin(x * 0.07);  // the sun stands behind it, on the left
        return deep < 2   ? steel5
               : day < 7  ? steel4
               : day < 17 ? (sea ? steel2 : steel3)
               : day < 32 ? (sea ? night5 : steel1)
               : day < 60 ? (sea ? night3 : night4)
                          : (sea ? night2 : night3);
    });
    Dice dice(s.name);
    for (int i = 0; i < 120; ++i) {
        const int wide = 6 + dice.pick(i < 14 ? 26 : 9), x = dice.pick(s.width), y = 6 + dice.pick(s.height);
        for (int j = 0; j < wide; ++j)
            for (int k = 0; k < wide / 2; ++k) {
                const double in = std::hypot((j - wide / 2.0) * 2 / wide, (k - wide / 4.0) * 4 / wide);
                if (in > 1 || out(x + j, y + k) > r - 3) continue;
                const int lit = in < 0.7 ? (k < wide / 4 ? -1 : 0) : k < wide / 4 ? 0 : 1;
                p.dot(x + j, y + k, lighter(p.at(x + j, y + k), lit));
            }
    }
    constexpr Colour towns[] = {red4, violet5, gold4, green5, earth5, teal5};
    for (int i = 0; i < 6; ++i) {  // on the night side
        const int x = int(x0 + (i - 2.4) * s.width / 8), y = s.height / 4 + s.height / 8 * lot(i, 2, 5);
        for (int j = 0; j < 16; ++j) p.dot(x + lot(i, j, 17) - 8, y + lot(j, i, 7) - 3, towns[i]);
        p.rect(x - 2, y, 5, 1, towns[i]);
        p.rect(x - 1, y - 1, 3, 3, towns[i]);
    }
    return p;
}

// The floor of the hold is a gate. Below it is nothing: one sees it through two portholes.
Picture cargo_gate(const Sprite& s) {
    Picture p(s.width, s.height, steel1);
    const int middle = s.width / 2;
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            const int edge = border(s, x, y), seam = std::abs(2 * x + 1 - s.width) / 2;
            const int rib = std::abs(seam - 30) % 34;
            p.dot(x, y,
                  edge == 0   ? night1
                  : edge < 7  ? ((x + y) % 16 < 8 ? gold3 : night3)
                  : edge == 7 ? night1
                  : seam < 1  ? night1
                  : seam < 3  ? steel4
                  : rib == 0  ? steel3
                  : rib == 1  ? night5
                  : rib < 4   ? steel2
                              : steel1);
        }
    for (const int x : {middle / 2 + 4, s.width - middle / 2 - 4})
        for (int j = -19; j <= 19; ++j)
            for (int i = -27; i <= 27; ++i) {
                const double out = std::hypot(i / 27.0, j / 19.0);
                if (out > 1) continue;
                const bool star = lot(x + i, j, 60) == 0;
                p.dot(x + i, s.height / 2 + j,
                      out > 0.93       ? night1
                      : out > 0.78     ? (i + j < 0 ? steel4 : steel2)
                      : out > 0.72     ? night1
                      : star           ? steel5
                      : i + 2 * j > 14 ? night3
                                       : night1);
            }
    return p;
}

const Family steel("stages of steel", {{"prop_floor_cell_shaft", cell_shaft},
                                       {"prop_floor_cell_row_*", cell_row},
                                       {"prop_floor_engine_below", engine_below},
                                       {"prop_floor_runners", runners},
                                       {"prop_floor_chain_groove", chain_groove},
                                       {"prop_floor_burnt", burnt_floor},
                                       {"prop_floor_drill_ground", drill_ground},
                                       {"prop_floor_sleeper", sleeper},
                                       {"prop_floor_feed", feed},
                                       {"prop_floor_orbits", orbits},
                                       {"prop_floor_guide_lines_*", guide_lines},
                                       {"prop_moon_near", moon_near},
                                       {"prop_moon_low", moon_near},
                                       {"prop_floor_cargo_gate", cargo_gate}});
}
