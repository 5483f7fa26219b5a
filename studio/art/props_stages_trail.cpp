// Large drawings: the trail, the sanctuary, the last ridge.
#include <algorithm>

#include "stages.h"

namespace {
// The floor in front of the last gate: rings of stones. Violet light shines through the joints.
Picture last_floor(const Sprite& s) {
    constexpr int inlay = 384;  // rows of pixels that stay free, because the room's own inlay lies there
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

// A broken pillar, four times as high as a person, with a glowing crack.
Picture storm_pillar(const Sprite& s) {
    Drawing d = s.drawing();
    const double h = s.y - 3;
    d.part(night4, polygon({{-8, 0}, {-6, -h + 9}, {-2, -h}, {2, -h + 6}, {6, -h + 3}, {8, 0}}));
    d.part(night5, polygon({{-10, 0}, {-10, -7}, {10, -7}, {10, 0}}));
    // A light runs up in this crack.
    constexpr Point crack[] = {{1, 0.14}, {-2, 0.32}, {1, 0.46}, {-1, 0.64}, {2, 0.82}};
    for (int i = 0; i + 1 < int(std::size(crack)); ++i)
        d.line({crack[i].x, -crack[i].y * h}, {crack[i + 1].x, -crack[i + 1].y * h},
               s.frame % 4 == i ? violet5 : violet3);
    return d.finish();
}

// A pier of stones under a bridge. It goes down into the dark.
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

// A bridge of the sanctuary, one slab in each row.
Picture causeway(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int x = 0; x < s.width; ++x) {
        const int edge = std::min(x, s.width - 1 - x);
        if (std::abs(x + 0.5 - s.width / 2.0) < s.x) continue;  // free, because the room's own inlay lies there
        for (int y = 0; y < s.height; ++y) {
            const int in = y % 18, row = y / 18;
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

// What the sanctuary remembers of whoever should walk this bridge: pictures of small stones, in the colour of that
// bridge's candles. Only what is red, like her scarf, stays red.
Picture memory(const Sprite& s) {
    const Ramp r = s.says("viriv") ? Ramp::gold : s.says("zorar") ? Ramp::teal : Ramp::violet;
    const int w = s.width, h = s.height, x0 = w / 2, low = h - 6, which = s.number();
    const Colour light = of(r, 3), lit = of(r, 4);
    Picture p(w, h, of(r, 1));
    p.rect(0, low - 8, w, h, of(r, 2));
    const auto rays = [&](int x, int y, double from, double to) {
        for (int i = 0; i < 16; ++i) {
            const double u = maths::cos(pi * i / 8), v = maths::sin(pi * i / 8), end = i % 2 ? to : to * 0.75;
            p.line(int(x + from * u), int(y + from * v), int(x + end * u), int(y + end * v), light);
        }
    };
    if (r == Ramp::gold && which == 1) {  // Dizi makes her
        rays(x0 + 14, low - 20, 15, 24);
        seat(p, "spr_dizi_right", x0 - 15, low);
        seat(p, "spr_viriv_left", x0 + 14, low - 8);
    } else if (r == Ramp::gold && which == 2) {  // she watches over a child
        for (int y = -9; y <= 9; ++y)
            for (int x = -9; x <= 9; ++x)
                if (std::hypot(x, y) < 9 && std::hypot(x - 4, y + 3) > 8) p.dot(x0 - 18 + x, 15 + y, lit);
        seat(p, "spr_zorar_down", x0 - 6, low);
        seat(p, "spr_viriv_left", x0 + 17, low - 8);
    } else if (r == Ramp::gold) {  // she dives
        for (int i = -3; i <= 3; ++i) {
            const int x = x0 + i * 10, end = 30 + 5 * std::abs(i);
            p.rect(x, 0, 1, i ? end : 8, light);
            if (i) p.rect(x - 1, end, 3, 3, lit);
        }
        seat(p, "spr_viriv_down", x0, low - 4);
    } else if (r == Ramp::teal && which == 1) {  // her town sinks
        for (int i = 0; i < 4; ++i) {
            const int x = 4 + 17 * i, y = 20 + 6 * (i % 2);
            for (int j = 0; j < 7; ++j) p.rect(x + 7 - j, y - 7 + j, 2 * j + 1, 1, lit);
            p.rect(x + 2, y, 11, 24, light);
            p.rect(x + 5, y + 4, 4, 5, of(r, 5));
        }
        for (int x = 0; x < w; ++x) {
            const int y = 35 + int(2 * maths::sin(x * 0.35));
            p.rect(x, y, 1, h - y, of(r, 2));
            for (int i = 0; i < 4; ++i) p.dot(x, y + i * 6, i ? light : lit);
        }
        seat(p, "spr_zorar_up", x0, low + 1);
    } else if (r == Ramp::teal && which == 2) {  // she hears a core
        rays(x0 + 13, low - 16, 12, 30);
        seat(p, "spr_zorar_right", x0 - 16, low);
        seat(p, "spr_anticore_noshadow", x0 + 13, low - 4);
    } else if (r == Ramp::teal) {  // the three of them under one star
        rays(x0, 13, 7, 14);
        glint(p, x0, 13, 3, of(r, 5));
        p.rect(x0 - 1, 12, 3, 3, of(r, 5));
        seat(p, "spr_viriv_down", x0 - 20, low);
        seat(p, "spr_dereze_down", x0 + 20, low);
        seat(p, "spr_zorar_down", x0, low + 1);
    } else if (which == 1) {                                                                 // he and his brother
        for (int i = 0; i < 5; ++i) p.rect(6 + 13 * i, 10, 9, 14, i == 2 ? lit : of(r, 2));  // lit windows
        seat(p, "spr_dereze_down", x0 - 9, low);
        seat(p, "spr_npc_vermil", x0 + 11, low + 1);
    } else if (which == 2) {  // he lets the cores go
        for (int i = 0; i < 3; ++i) seat(p, "spr_anticore_noshadow", x0 + (i - 1) * 23, i % 2 ? 22 : 33);
        seat(p, "spr_murkslayer_down", x0, low + 1);
    } else {  // a chair stays empty
        seat(p, "prop_chair_purple", x0 + 18, low - 4);
        for (int y = -8; y <= 8; ++y)
            for (int x = -20; x <= 20; ++x)
                if (const double out = std::hypot(x / 20.0, y / 8.0); out < 1)
                    p.dot(x0 + x, low - 10 + y, out > 0.9 ? of(r, 2) : light);
        for (const int x : {-12, 6}) p.rect(x0 + x, low - 12, 7, 3, of(r, 5));
        seat(p, "spr_dereze_right", x0 - 22, low);
    }
    for (int y = 0; y < h; ++y)
        for (int x = 0; x < w; ++x) {
            const int edge = border(s, x, y), differs = lot(x / 3, y / 2, 12);  // from stone to stone
            const Colour c = p.at(x, y), stone = ramp(c) == Ramp::red ? red3
                                                 : tone(c) == 4       ? sunny(light)
                                                                      : of(r, std::min(tone(c), 4));
            p.dot(x, y,
                  edge == 0 || edge == 4 ? night2
                  : edge < 4             ? ((x + y) / 4 % 2 ? of(r, 2) : night4)
                  : differs == 0         ? sunny(stone)
                  : differs < 3          ? shady(stone)
                                         : stone);
        }
    return p;
}

// A line of light in old stone. The light runs towards the next portal.
Picture leading_light(const Sprite& s) {
    constexpr int apart = 48, period = 192;
    const bool away = s.height > s.width, back = s.says("back");
    const int length = std::max(s.width, s.height), middle = std::min(s.width, s.height) / 2;
    Picture p(s.width, s.height);
    const auto dot = [&](int along, int off, Colour c) {
        away ? p.dot(middle + off, along, c) : p.dot(along, middle + off, c);
    };
    for (int i = 0; i < length; ++i) {
        const int passed = s.frame * period / s.frames - (back ? length - i : i), ago = (passed + 8 * period) % period;
        const Colour light = ago < 10 ? violet5 : ago < 34 ? violet4 : ago < 80 ? violet3 : violet2;
        const int from_stone = std::abs(i % apart - apart / 2);
        // Half the width of the stone at this place. It lies flat on the ground, so it looks twice as wide as high.
        const int half = away ? 2 * (5 - from_stone) : (10 - from_stone) / 2;
        for (int off = -half; off <= half; ++off)
            dot(i, off, std::abs(off) == half ? night2 : std::abs(off) < half / 2 ? light : steel1);
        if (half <= 0 && !gone(i, middle * 9, 1.5)) {
            dot(i, -1, night2);
            dot(i, 0, light);
            dot(i, 1, night2);
        }
    }
    return p;
}

// Glowing cracks. Now and then a brighter light runs along them.
Picture smouldering_cracks(const Sprite& s) {
    Picture p(s.width, s.height);
    const double w = s.width, h = s.height;
    const Way cracks[] = {
        Way({{2, h * 0.4}, {w * 0.2, h * 0.7}, {w * 0.4, h * 0.3}, {w * 0.7, h * 0.6}, {w - 3, h * 0.35}}),
        Way({{w * 0.4, h * 0.4}, {w * 0.5, h * 0.75}, {w * 0.72, h - 3}}),
        Way({{w * 0.62, h * 0.5}, {w * 0.7, h * 0.2}, {w * 0.86, 2}})};
    for (const Way& crack : cracks)
        crack.on(p, 3, [&](int x, int y, double off, double along) {
            const double wide = 1.9 + 0.5 * maths::sin(along * 0.7) - along / 90, far = std::fabs(off);
            const double glow = std::fmod(along / 60 - s.phase() + 2, 1);
            if (far < wide) p.dot(x, y, far > 0.8 ? night2 : glow < 0.25 ? red3 : red1);
        });
    return p;
}

// The floor of the crater altar: the moon with the small lights of its towns, and slabs round it.
Picture altar_moon(const Sprite& s) {
    constexpr Colour slabs[] = {night3, night4, night4, night5};
    const auto moon = [&](int x, int y) {
        const double u = x * 2.0 / s.width - 1, v = y * 2.0 / s.height - 1;
        const double sea = maths::sin(u * 9 + 1) + maths::sin(v * 11 - u * 5) + 0.5 * maths::sin(u * 23 + v * 17);
        if (lot(x, y, 110) == 0) return lot(x + 3, y, 3) == s.frame ? gold5 : gold3;  // a town
        return sea < 0.5 ? steel1 : u + v > 0.12 ? night4 : night5;
    };
    const auto slab = [&](int x, int y, double out) {
        const int ring = int(out * 8), many = 6 + ring * 5;
        const double place = turn_at(s, x, y) * many + ring * 0.5;
        const bool joint = out * 8 - ring < 0.09 || std::fmod(place, 1) < 0.05;
        return joint ? night2 : slabs[lot(int(place) % many, ring, 4)];
    };
    return disc(s, [&](int x, int y, double out) {
        return out > 0.99                      ? night1
               : out < 0.46                    ? moon(x, y)
               : out < 0.485                   ? night2
               : out < 0.5                     ? violet4
               : std::fabs(out - 0.75) < 0.008 ? violet3
                                               : slab(x, y, out);
    });
}

// The last ridge at sunset. The sun stands behind its dunes, so their crests shine, and the slopes below lie in their
// shadow. Tells how far a place is below the next crest: 0 at it, 1 at the one after it. `x` is counted from the sun.
double below_crest(int x, int y) {
    const double near = std::sqrt((y + 3) / 192.0);
    const double dune = 8.5 * near + 0.26 * maths::sin(x * 0.019 + 5 * near + 5.7) +
                        0.14 * maths::sin(x * 0.047 - 9 * near + 1.5) + 0.03 * maths::sin(x * 0.31 + y * 0.4);
    return dune - std::floor(dune);
}

// Its ground: bright far away, below the sun, and darker towards the front and the sides.
Picture evening_ground(const Sprite& s) {
    constexpr Colour far_to_near[] = {skin5,  skin4, skin4,  skin3,  earth4, skin2,
                                      earth3, skin1, earth2, earth1, violet1};
    return painted(s, [&](int x, int y) {
        const double away = std::fabs(x - s.x) / 320, below = below_crest(x - s.x, y);
        const int light = std::clamp(1 + int(7 * std::sqrt(double(y) / s.height) + 1.8 * away * away), 1, 9);
        return far_to_near[below < 0.06   ? std::max(light - 2, 0)
                           : below < 0.34 ? std::min(light + 1, 10)
                           : below > 0.75 ? light - 1
                                          : light];
    });
}

// The sunlight on it, a lane that gets wider and weaker towards the front. It lies on the dunes, not in their shadow.
Picture lane_of_light(const Sprite& s) {
    return painted(s, [&](int x, int y) {
        const double near = double(y) / s.height, below = below_crest(x - s.x, y);
        const double ripple =
            0.13 * maths::sin(y * 1.9 / (0.3 + near) + x * 0.05) + 0.1 * maths::sin(y * 0.8 - x * 0.11);
        const double out = std::fabs(x - s.x) / (22 + 74 * near) + ripple;
        const double light = out < 0.4 ? 0.56 : out < 0.72 ? 0.4 : out < 1 ? 0.22 : 0;
        return below < 0.06 ? thin(gold5, 1.6 * light)
                            : thin(near < 0.06 ? gold5 : gold4, light * (1 - 0.7 * near) * (below < 0.34 ? 0.5 : 1));
    });
}

const Family trail({{"prop_floor_leading_light_*", rubbed(leading_light)},
                    {"prop_floor_last_gate", last_floor},
                    {"prop_pillar_storm", storm_pillar},
                    {"prop_floor_bridge_pier", bridge_pier},
                    {"prop_floor_causeway_*", causeway},
                    {"prop_floor_memory_*", memory},
                    {"prop_floor_smouldering_cracks", smouldering_cracks},
                    {"prop_floor_altar_moon", raised(altar_moon)},
                    {"prop_floor_evening_ground", evening_ground},
                    {"spr_sunset_lane", lane_of_light}});
}
