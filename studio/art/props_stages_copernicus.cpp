// Large floor drawings: Copernicus.
#include <algorithm>

#include "stages.h"

namespace {
// The floor of the observatory: the stars in black glass, with a brass rim.
Picture star_mirror(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double u = (x - rx) / rx, v = (y - ry) / ry, turn = maths::atan2(v, u) * 180 / pi + 180;
        if (out > 0.985) return night1;
        if (out > 0.93) return out > 0.975 ? gold4 : out < 0.94 ? gold2 : std::fmod(turn, 5) < 0.7 ? gold1 : gold3;
        if (out > 0.915) return night1;
        // The Milky Way, from the lower left to the upper right.
        const double way = u * 0.8 - v * 0.45,
                     off = std::fabs(v * 0.8 + u * 0.42 + 0.07 * maths::sin(way * 9) + 0.04 * maths::sin(way * 23));
        const double thick = 0.3 - 0.12 * std::fabs(way);
        return off < thick * 0.22 ? violet3 : off < thick * 0.6 ? violet2 : off < thick * 1.7 ? blue2 : blue1;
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

// A sun with a face, made of small stones.
Picture sun_mosaic(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    Picture p = disc(s, [&](int x, int y, double out) {
        const double u = (x + 0.5 - rx) / rx, v = (y + 0.5 - ry) / ry, turn = turn_at(s, x, y);
        const bool joint = lot(x / 5, y / 4, 9) == 0;
        if (out > 0.93) return out > 0.98 || out < 0.945 ? night2 : int(turn * 64) % 2 ? violet3 : violet2;
        // Long rays, bent like flames, and short straight ones between them.
        const double flame = std::fabs(std::fmod(turn * 12 + 0.12 * maths::sin(out * 16) + 1, 1) - 0.5),
                     spike = std::fabs(std::fmod(turn * 12 + 0.5, 1) - 0.5);
        if (out < 0.4) return out > 0.375 ? earth2 : out > 0.33 ? gold2 : u + v < -0.1 ? gold5 : gold4;
        if (flame < (0.9 - out) * 0.62) return flame > (0.87 - out) * 0.52 ? earth2 : joint ? gold2 : gold3;
        if (spike < (0.68 - out) * 0.7) return joint ? earth3 : earth4;
        return joint ? violet1 : (x / 5 + y / 4) % 5 ? night3 : night4;
    });
    const int x = int(rx), y = int(ry);  // the sun's face
    for (const int side : {-1, 1}) {
        const int eye = x + side * 13 - 4;
        p.rect(eye, y - 7, 8, 1, earth2);
        p.rect(eye + 1, y - 4, 6, 3, steel5);
        p.rect(eye + 3, y - 4, 3, 3, earth1);
        p.rect(x + side * 23 - 3, y + 2, 6, 2, red5);
    }
    p.rect(x - 1, y - 3, 2, 7, gold3);
    p.rect(x - 3, y + 3, 6, 1, gold2);
    p.rect(x - 9, y + 7, 18, 1, earth2);
    p.rect(x - 11, y + 6, 2, 1, earth2);
    p.rect(x + 9, y + 6, 2, 1, earth2);
    return p;
}

// The print of a boot behind glass, in front of the museum.
Picture first_step(const Sprite& s) {
    const double rx = s.width / 2.0, ry = s.height / 2.0;
    return disc(s, [&](int x, int y, double out) {
        const double u = x + 0.5 - rx, v = y + 0.5 - ry, turn = maths::atan2(v / ry, u / rx) / (2 * pi) + 1;
        if (out > 0.84)
            return out > 0.955 || out < 0.87       ? night2
                   : std::fmod(turn * 16, 1) < 0.1 ? gold1
                   : u + 2 * v < 0                 ? gold3
                                                   : gold2;
        // Whether a place lies in the print of the boot, in its sole or its heel. The toes point to the right.
        const auto boot_at = [](double i, double j) {
            const double half = i > 12 ? 11 * std::sqrt(std::max(0.0, 1 - (i - 12) * (i - 12) / 330))
                                       : 9 + 2 * maths::sin((i - 2) * 0.13);
            return (i > -15 && std::fabs(j) < half) || (i < -19 && std::hypot((i + 24) / 12, j / 8.5) < 1);
        };
        const bool boot = boot_at(u, v),
                   rim = boot && !(boot_at(u, v - 2) && boot_at(u, v + 2) && boot_at(u - 2, v) && boot_at(u + 2, v));
        const bool glass = std::fabs(u * 0.8 + v - 34) < 3 || std::fabs(u * 0.8 + v - 42) < 1;
        const Colour dust = gone(x * 2, y * 4, 1.2) ? steel2 : steel3;
        const Colour c = rim ? (v < 0 ? night4 : steel5) : boot ? (int(u + 80) % 6 < 3 ? night5 : steel1) : dust;
        return glass ? lighter(c) : c;
    });
}

// The ways of the planets round the crystal tree, in brass. A wall that is younger cuts them off in the south.
Picture orbits(const Sprite& s) {
    constexpr double rings[] = {0.43, 0.61, 0.8, 1};
    const double rx = s.x - 3, ry = s.y - 2;
    return painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - s.x) / rx, v = (y + 0.5 - s.y) / ry, out = std::hypot(u, v);
        const double turn = maths::atan2(v, u) / (2 * pi) + 1;
        for (const double ring : rings) {
            const double off = (out - ring) * std::hypot(u * rx, v * ry) / std::max(out, 0.01);  // px from the line
            const double bead = std::fmod(turn * 24 + 0.5, 1) - 0.5, along = std::fabs(bead) / 24 * 2 * pi * ring * rx;
            const bool large = int(turn * 24 + 0.5) % 6 == 0;
            if (std::hypot(along, off * 1.5) < (large ? 5 : 3))
                return std::hypot(along, off * 1.5) < (large ? 3.6 : 1.8) ? (off < 0 ? gold4 : gold3) : night2;
            if (gone(x, y, 2.6)) continue;
            if (std::fabs(off) < 2.4) return off < -1.2 ? night2 : off < 0.2 ? gold3 : off < 1.2 ? gold2 : night2;
        }
        return out < 1 && std::fmod(turn * 12, 1) < 0.012 / std::max(out, 0.1) ? thin(night1, 0.35) : clear;
    });
}

// A planet of polished stone that lies in the square.
Picture planet(const Sprite& s) {
    const bool ringed = s.says("gold");
    const double r = s.height / 2.0 - 0.5;
    const Colour c = ringed ? gold3 : s.says("red") ? red3 : s.says("blue") ? blue4 : teal3;
    return painted(s, [&](int x, int y) {
        const double u = (x + 0.5 - s.width / 2.0) / (r * 1.45), v = (y + 0.5 - s.height / 2.0) / r,
                     out = std::hypot(u, v);
        const double ring = std::hypot(u / 1.7, (v + u * 0.25) / 0.42);
        if (ringed && ring > 0.78 && ring < 1.05 && (out > 1 || v + u * 0.25 > 0)) return ring < 0.97 ? gold5 : night2;
        if (out > 1) return clear;
        if (out > 0.8) return night2;
        const bool sea = maths::sin(u * 5 + 1) + maths::sin(v * 6 - u * 2) > 0.5;
        return u + 2 * v < -0.8 ? lighter(c, 2) : sea ? lighter(c) : c;
    });
}

// Steam over a hot cup.
Picture cup_steam(const Sprite& s) {
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y) {
        const double up = 1 - double(y) / s.height, sway = maths::sin(2 * pi * (up * 1.3 - s.phase()));
        const int x = int(s.width / 2.0 + sway * (1 + 3 * up));
        if (std::fmod(up * 2 - s.phase() + 2, 1) > 0.62) continue;
        p.rect(x, y, up < 0.7 ? 2 : 1, 1, up < 0.45 ? glass(steel5) : veil(steel5));
    }
    return p;
}

// A toy train on its track.
Picture toy_railway(const Sprite& s) {
    const double rx = s.width / 2.0 - 7, ry = s.height / 2.0 - 6;
    Picture p = disc(s, [&](int x, int y, double) {
        const double u = (x + 0.5 - s.width / 2.0) / rx, v = (y + 0.5 - s.height / 2.0) / ry;
        const double off = (std::hypot(u, v) - 1) * 30, turn = maths::atan2(v, u) / (2 * pi) + 1;
        if (std::fabs(off) > 4) return clear;
        if (std::fabs(std::fabs(off) - 2.3) < 0.7) return steel4;
        if (std::fmod(turn * 40, 1) < 0.4) return earth2;
        return clear;
    });
    drive(p, {.rx = rx,
              .ry = ry,
              .wagons = {red4, gold4, teal4, blue4},
              .place = s.phase(),
              .apart = 0.045,
              .wide = 10,
              .high = 8,
              .detailed = false});
    return p;
}

// The shadows of leaves that move in the wind outside the window.
Picture leaf_shadows(const Sprite& s) {
    Drawing d = s.drawing();
    const double sway = s.wave();
    const Paint shade = edgeless(veil(earth1));
    for (int i = 0; i < 7; ++i) {
        const double x = -36 + 12 * i + sway * (1 + i * 0.3), y = 6 * maths::sin(i * 1.9) + (i % 2 ? 7 : -7);
        d.part(shade, ellipse(x, y, 8, 3.4, (i % 2 ? 28 : -28) + 5 * sway));
    }
    d.part(shade, limb({{-44, 3, 1}, {0, 0, 1}, {44 + sway, -3, 1}}));
    return d.finish(clear);
}

const Family copernicus({{"prop_floor_star_mirror", raised(faded(star_mirror), steel1)},
                         {"prop_floor_sun", raised(faded(sun_mosaic), steel1)},
                         {"prop_floor_first_step", raised(first_step)},
                         {"prop_floor_orbits", orbits},
                         {"prop_planet_*", planet},
                         {"prop_over_cup_steam", cup_steam},
                         {"prop_floor_toy_railway", toy_railway},
                         {"prop_floor_leaf_shadows", leaf_shadows}});
}
