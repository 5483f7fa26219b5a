// The world map: its sites, such as towns, the ground, the minimap and the stones that drift past. The frames of a
// site's sprite are flat slices. The game draws each 1 px above the one before, so that the site looks solid.
#include <algorithm>
#include <array>
#include <cmath>

#include "panels.h"
#include "props.h"
#include "stages.h"

#include "runtime/maths.h"

namespace {
constexpr double tau = 2 * pi;
double distance(double x, double y) { return std::sqrt(x * x + y * y); }

// Each site is a function that gives the colour of every spot in its stack of slices, `clear` where there is nothing.
struct Spot {
    double x, y;  // from the middle of the site; y to the south
    int z;        // which slice of the stack: 0 lies on the ground
    double r() const { return distance(x, y); }
    bool in(double x0, double y0, double x1, double y1) const { return x >= x0 && x < x1 && y >= y0 && y < y1; }
};
using Site = Colour (*)(const Spot&);

// A house with lit windows. Each slice of its roof is smaller than the one below.
Colour house(const Spot& p, double x, double y, double w, double h, int high, Ramp r, int foot = 0) {
    const int z = p.z - foot;
    const double step = z > high ? z - high : 0;
    if (z < 0 || step * 2 > h * 0.7 || !p.in(x + step, y + step, x + w - step, y + h - step)) return clear;
    if (z >= high)
        return z == high && !p.in(x + 1, y + 1, x + w - 1, y + h - 1) ? of(r, 3) : of(r, p.y < y + h / 2 ? 5 : 4);
    const bool edge = !p.in(x + 1, y + 1, x + w - 1, y + h - 1);
    if (edge && z % 3 == 1 && int(p.x + p.y + 90) % 3 == 0) return gold4;
    return p.x < x + w / 2 ? of(r, 3) : of(r, 2);
}
Colour first(std::initializer_list<Colour> colours) {
    for (Colour c : colours)
        if (c != clear) return c;
    return clear;
}
Colour wall(const Spot& p, double inner, double outer, int high, Colour c) {  // a round wall
    const double r = p.r();
    if (p.z > high || r < inner || r >= outer) return clear;
    if (p.z >= high - 1) return lighter(c, r < (inner + outer) / 2 ? 0 : 1);
    return p.x + p.y < -outer * 0.5 ? c : lighter(c, p.x + p.y > outer * 0.6 ? -2 : -1);
}
Colour ribs(const Spot& p, double radius, double top) {  // a dome of which one sees only the ribs
    const double level = p.z / top;
    if (level >= 1) return clear;
    const double r = radius * std::sqrt(1 - level * level), here = p.r();
    if (here > r + 0.7 || here < r - 1.3) return clear;
    for (int i = 0; i < 4; ++i) {
        const double a = tau * i / 8 + 0.2, away = std::fabs(p.x * maths::sin(a) - p.y * maths::cos(a));
        if (away < 0.9) return blue5;
    }
    return p.z % 10 == 9 ? blue4 : p.z > top - 3 ? blue5 : clear;
}

Colour copernicus(const Spot& p) {
    if (const Colour c = wall(p, 26, 33, 8, steel4); c != clear) return c;
    if (p.r() > 27) return ribs(p, 31, 24);
    const double tree = 6.5 - p.z * 0.27;
    if (p.r() < tree) return p.x < 0 ? violet5 : p.z % 5 == 0 ? violet5 : violet4;
    if (const Colour c = first({house(p, -20, -16, 10, 9, 7, Ramp::violet), house(p, -6, -22, 11, 8, 6, Ramp::violet),
                                house(p, 9, -17, 11, 9, 8, Ramp::violet), house(p, -22, 0, 10, 10, 6, Ramp::violet),
                                house(p, 12, 2, 10, 9, 7, Ramp::violet), house(p, -10, 11, 9, 9, 6, Ramp::violet),
                                house(p, 3, 13, 10, 8, 5, Ramp::violet)});
        c != clear)
        return c;
    if (p.z == 0) return p.r() < 9 ? violet2 : std::fabs(p.x) < 1.5 || std::fabs(p.y) < 1.5 ? violet1 : night3;
    return p.z > 8 ? ribs(p, 31, 24) : clear;
}
Colour tycho(const Spot& p) {  // terraces round a lake, houses with round roofs above them, and a white tower
    const double r = p.r();
    if (distance(p.x + 27, p.y + 6) < 4) return p.z % 5 == 4 ? green5 : p.x < -27 ? steel5 : steel3;
    for (int i = 0; i < 9; ++i) {
        const double a = tau * i / 9 + 0.3, x = p.x - 27 * maths::cos(a), y = p.y - 27 * maths::sin(a), z = p.z - 7,
                     size = z < 3 ? 5.4 : 5.4 * std::sqrt(std::max(0.0, 1 - (z - 3) * (z - 3) / 40.0));
        if (p.z >= 7 && p.z < 16 && distance(x, y) < size)
            return z < 3 ? (int(p.x + p.y + 90) % 3 ? skin4 : gold4) : x + y < -1 ? green5 : x > 2 ? green3 : green4;
    }
    if (r > 33) return clear;
    const int level = r > 22 ? 7 : r > 16 ? 4 : r > 10 ? 2 : 0;
    if (p.z > level) return clear;
    if (r <= 10) return p.x + p.y < -4 ? teal3 : teal2;
    return p.z < level ? (p.z % 3 ? earth3 : earth2) : level == 7 ? green3 : level == 4 ? green2 : green1;
}
Colour vivizavaru(const Spot& p) {
    if (const Colour c = first({house(p, -22, -6, 14, 10, 6, Ramp::red, 4), house(p, -4, -14, 13, 9, 7, Ramp::red, 4),
                                house(p, 12, -8, 11, 10, 6, Ramp::red, 4), house(p, -14, 10, 12, 9, 5, Ramp::red, 4),
                                house(p, 6, 11, 13, 9, 6, Ramp::red, 4)});
        c != clear)
        return c;
    if (p.in(-2, -34, 3, -14) && p.z >= 3 && p.z <= 5) return p.z == 5 ? earth5 : earth3;  // the pier
    if (p.in(-1, -34, 2, -31) && p.z > 5 && p.z < 11) return p.z > 8 ? gold5 : night4;
    if (distance(p.x - 1, p.y - 4) < 4 && p.z < 7) return p.z == 6 ? blue5 : steel4;
    const double edge = 30 + 2.5 * maths::sin(p.z * 0.8) - (p.z < 4 ? 0 : 1.5);
    if (p.r() > edge || p.z > 4) return clear;
    if (p.z < 4) return p.x < 0 ? skin2 : skin1;
    return p.y < -16 || p.r() > 27 ? green4 : int(p.x + 40) % 6 == 0 || int(p.y + 40) % 5 == 0 ? earth4 : skin3;
}
Colour station(const Spot& p) {  // three decks, each smaller than the one below
    const double r = p.r(), radius = p.z < 8 ? 31 : p.z < 14 ? 20 : p.z < 22 ? 6 : 0;
    if (r >= radius) return clear;
    const bool top = p.z == 7 || p.z == 13 || p.z == 21;
    if (top)
        return r > radius - 2                                 ? steel5
               : std::fabs(p.x) < 1.2 || std::fabs(p.y) < 1.2 ? steel3
               : p.z == 21                                    ? blue4
               : r > 25 && r < 27                             ? blue4
                                                              : steel4;
    return p.z % 4 == 2 ? (int(std::fabs(p.x) + 40) % 4 ? blue3 : gold4) : p.x < 0 ? steel4 : steel2;
}
Colour station_ring(const Spot& p) {
    const double r = p.r();
    if (p.z > 5 || r > 34 || r < 30) return clear;
    return p.z == 5 ? (int(std::fabs(p.x) + 40) % 8 < 2 ? blue4 : steel5) : p.x < 0 ? steel4 : steel2;
}
Colour ranch(const Spot& p) {
    if (const Colour c = first({house(p, -16, -18, 16, 11, 7, Ramp::gold), house(p, 6, -16, 15, 12, 8, Ramp::red)});
        c != clear)
        return c;
    if (distance(p.x - 25, p.y + 2) < 2 && p.z < 18) return steel4;
    if (p.z > 13 && p.z < 22 && std::fabs(p.x - 25) < 1.2 && std::fabs(p.y + 2) < 8) return steel5;
    const double r = p.r();
    if (r > 33) return clear;
    if (r > 31 && p.z < 4) return p.z == 3 || int(p.x + p.y + 90) % 6 == 0 ? earth5 : clear;
    if (p.z > 0) {
        if (p.in(-24, 4, 2, 22) && p.z < 4 && int(p.x + 60) % 4 < 2) return p.z == 3 ? gold5 : gold3;
        if (distance(p.x - 17, p.y - 12) < 5 - p.z * 0.5 && p.z < 9) return p.x < 16 ? green5 : green3;
        return clear;
    }
    return p.in(-24, 4, 2, 22)                      ? earth4
           : std::fabs(p.x - 4) < 2                 ? earth5
           : int(p.x * 3 + p.y * 5 + 400) % 11 == 0 ? green5
                                                    : green4;
}
Colour mining_town(const Spot& p) {
    if (distance(p.x - 2, p.y + 2) < 5.5 - std::fabs(p.z - 14) * 0.45 && p.z > 5)
        return p.x < 2 ? gold5 : gold4;  // the crystal that lights the town
    if (const Colour c =
            first({house(p, -24, -12, 12, 9, 6, Ramp::earth, 2), house(p, -8, -22, 12, 9, 7, Ramp::earth, 2),
                   house(p, 10, -18, 12, 9, 6, Ramp::earth, 2), house(p, 14, 0, 11, 9, 6, Ramp::earth, 2),
                   house(p, -20, 6, 12, 9, 5, Ramp::earth, 2), house(p, 0, 13, 13, 9, 7, Ramp::earth, 2)});
        c != clear)
        return c;
    if (p.r() > 32 || p.z > 2) return clear;
    return p.z < 2                                              ? earth2
           : std::fabs(p.x - p.y) < 1.4                         ? steel2
           : std::fabs(p.x - p.y) < 3 && int(p.x + 60) % 3 == 0 ? earth4
                                                                : earth3;
}
Colour rifts(const Spot& p) {
    constexpr double spires[][4] = {{-18, -8, 7, 22}, {12, -16, 6, 18}, {20, 6, 7, 20},
                                    {-8, 16, 6, 15},  {-2, -22, 5, 13}, {6, 20, 4, 10}};
    for (const auto& s : spires)
        if (p.z < s[3] && distance(p.x - s[0], p.y - s[1]) < s[2] * (1 - p.z / s[3]))
            return p.z % 4 == 3 ? skin1 : p.x < s[0] ? skin3 : skin2;
    if (p.r() > 32 || p.z > 2) return clear;
    const double crack = std::fabs(p.y - 5 * maths::sin(p.x * 0.16) + p.x * 0.3);
    if (crack < 3) return p.z ? clear : crack < 1.3 ? red4 : red2;
    return p.z < 2 ? skin1 : crack < 5 ? earth2 : int(p.x * 5 + p.y * 3 + 600) % 13 == 0 ? earth4 : earth3;
}
Colour headquarters(const Spot& p) {
    const double w = 9 - p.z * 0.1;
    if (std::fabs(p.x) < w && std::fabs(p.y) < w) {
        const bool edge = std::fabs(p.x) > w - 1.4 || std::fabs(p.y) > w - 1.4;
        return p.z > 21               ? (distance(p.x, p.y) < 3 ? red4 : steel2)
               : edge && p.z % 4 == 2 ? violet4
               : p.x < 0              ? steel2
                                      : steel1;
    }
    if (const Colour c = first({house(p, -26, -20, 13, 12, 10, Ramp::night), house(p, 14, -22, 12, 13, 12, Ramp::night),
                                house(p, -25, 10, 12, 11, 8, Ramp::night), house(p, 14, 9, 12, 12, 11, Ramp::night)});
        c != clear)
        return c == night5 ? steel1 : c;
    if (p.r() > 33) return clear;
    if (p.r() > 30 && p.z < 5) return p.z == 4 ? steel2 : night4;
    return p.z ? clear : std::fabs(p.x) < 2 || std::fabs(p.y) < 2 ? violet2 : night3;
}
// Makes round shapes uneven: a number from -1 to 1 that depends on the direction from the middle.
double lobes(const Spot& p) {
    const double r = std::max(0.1, p.r()), c = p.x / r, s = p.y / r;
    return 0.6 * (4 * c * c * c - 3 * c) + 0.4 * (16 * s * s * s * s * s - 20 * s * s * s + 5 * s);
}
// Rock with ridges that run down from its top; the light comes from the upper left. `snow` lies above that slice.
Colour ridges(const Spot& p, int snow) {
    const double turn = maths::atan2(p.y, p.x),
                 rib = maths::sin(7 * turn + 0.22 * p.z) + 0.5 * maths::sin(12 * turn + 2);
    const double light = maths::sin(turn - 2.4 + pi / 2) + 0.6 * rib;
    const int tone = light > 0.9 ? 3 : light > 0.1 ? 2 : light > -0.7 ? 1 : 0;
    constexpr Colour white[] = {steel2, steel3, steel4, steel5}, rock[] = {night2, night4, night5, steel1};
    return p.z > snow - 2.5 * rib ? white[tone] : rock[tone];
}
Colour peak(const Spot& p) {
    const double r = 33 * maths::pow(1 - p.z / 25.0, 1.3) * (0.9 + 0.1 * lobes(p));
    return p.r() > r ? clear : ridges(p, 9);
}
Colour mountain(const Spot& p) {
    const double r = 28 * (1 - p.z / 17.0) * (0.88 + 0.12 * lobes(p));
    return p.r() > r ? clear : ridges(p, 11);
}
Colour trail_portal(const Spot& p) {
    const double across = std::fabs(p.y), up = p.z - 12.0, ring = distance(p.x, up * 1.1);
    if (across < 3 && ring < 13 && p.z > 1)
        return ring < 9 ? (across < 1.4 ? (ring < 5 ? violet5 : violet4) : clear) : p.x < 0 ? night5 : night4;
    for (int side : {-1, 1})
        for (int i = 0; i < 3; ++i)
            if (distance(p.x - side * 19.0, p.y + 14.0 - i * 14) < 3.4 && p.z < 10 + i % 2 * 3)
                return p.z > 8 ? steel1 : night5;
    if (p.r() > 31 || p.z > 2) return clear;
    return p.z < 2                                            ? night2
           : std::fabs(p.x) < 4                               ? steel1
           : int(p.x + 60) % 9 == 0 || int(p.y + 60) % 8 == 0 ? night2
                                                              : night4;
}
Colour cove(const Spot& p) {
    const double r = p.r();
    if (const Colour c = wall(p, 30, 33, 6, skin3); c != clear) return c;
    for (double x : {-16.0, -6.0, 14.0}) {
        const double y = x > 0 ? -14 : -18 + x * 0.2, here = distance(p.x - x, p.y - y);
        if (here < 1.5 && p.z < 11) return earth4;
        if (p.z >= 11 && p.z < 14 && here < 6 - (p.z - 11) && int(8 + std::fabs(p.x - x) * 2 + std::fabs(p.y - y)) % 3)
            return p.x < x ? green4 : green3;
    }
    if (distance(p.x - 5, p.y + 4) < 6 && p.z == 7) return int(p.x + 60) % 4 < 2 ? red4 : steel5;
    if (std::fabs(p.x - 5) < 0.8 && std::fabs(p.y + 4) < 0.8 && p.z < 7) return steel3;
    if (r > 30) return clear;
    const double shore = p.y - 4 - 3 * maths::sin(p.x * 0.2);
    return p.z ? clear : shore > 6 ? teal3 : shore > 1.6 ? teal4 : shore > 0 ? steel5 : gold5;
}
Colour phantom(const Spot& p) {  // crystals round a dark core
    for (int i = 0; i < 6; ++i) {
        const double a = tau * i / 6 + 0.4, x = p.x - 20 * maths::cos(a), y = p.y - 20 * maths::sin(a),
                     size = 6 - std::fabs(p.z - 11 + i % 3 * 2) * 0.7;
        if (std::fabs(x) + std::fabs(y) < size) return x + y < 0 ? violet5 : violet3;
    }
    const double core = 9 - std::fabs(p.z - 12) * 0.8;
    return std::fabs(p.x) + std::fabs(p.y) < core ? (p.x + p.y < 0 ? violet4 : violet2) : clear;
}
Colour landing_buoy(const Spot& p) {  // a platform in the sea, with lights round its rim
    constexpr int deck = 5;
    const double r = p.r(), turn = maths::atan2(p.y, p.x) / tau + 1;
    if (distance(p.x, p.y + 22) < 1.6 && p.z < 21) return p.z > 17 ? green5 : p.z % 4 == 3 ? red4 : steel5;
    if (r > 33 || p.z > deck) return clear;
    if (p.z == 0) return r > 30 ? teal4 : steel1;  // foam
    if (r > 30) return clear;
    if (p.z < deck) return p.z == 3 ? green4 : steel2;
    if (r > 25) return r < 28.6 && int(turn * 32) % 2 ? green5 : steel4;
    if (r > 17 && r < 19) return green4;
    const double across = std::fabs(p.x), down = std::fabs(p.y);  // an H
    return (across > 4 && across < 8 && down < 10) || (across < 5 && down < 2) ? steel5 : night4;
}
Colour loot(const Spot& p) {  // a crate with iron bands, in a ring of arrows that point at it
    const double r = p.r(), across = std::fabs(p.x), down = std::fabs(p.y), near = std::min(across, down);
    if (p.z < 2 && r > 13 && near < (r - 13) * 0.7 && r < 22) return p.z ? gold5 : gold3;
    if (p.z < 2 && r > 19.5 && r < 22) return p.z ? gold4 : gold2;
    if (across > 10 || down > 8 || p.z > 11) return clear;
    const bool rim = across > 8.6 || down > 6.6, band = across > 4 && across < 7;
    if (p.z == 11) return band ? gold5 : rim ? earth5 : int(p.y + 20) % 4 ? earth4 : earth3;
    return band ? gold3 : p.z % 4 == 3 ? earth1 : p.x < 0 ? earth3 : earth2;
}
Colour drifter(const Spot& p) {  // a rock that floats beyond the moon's rim
    const double up = (p.z - 7) / 9.0, r = 27 * std::sqrt(std::max(0.0, 1 - up * up)) * (0.85 + 0.15 * lobes(p));
    if (p.r() > r) return clear;
    const bool hollow = distance(p.x + 7, p.y - 3) < 7 || distance(p.x - 9, p.y + 8) < 4;
    const int tone = (p.x + p.y < -6 ? 1 : 0) + (p.z > 10 ? 1 : 0) - (hollow && p.z > 8 ? 1 : 0);
    return tone > 1 ? steel3 : tone > 0 ? steel1 : p.z % 5 == 4 ? night4 : night5;
}
Colour red_mark(const Spot& p) {  // the mark of a place where the pod cannot land yet
    const double r = p.r();
    if (r > 26) return clear;
    if (p.z < 3) return r > 23 ? (p.z == 2 ? red4 : red2) : night2;
    if (r > 20 && r < 23) return red4;
    return std::fabs(std::fabs(p.x) - std::fabs(p.y)) < 2.6 && r < 15 ? red4 : clear;
}

Picture slice(const Sprite& s) {
    static const std::vector<std::pair<const char*, Site>> sites{
        {"spr_copernicus_3d", copernicus},
        {"spr_tycho_3d", tycho},
        {"spr_3d_vivizavaru", vivizavaru},
        {"spr_3d_vss", station},
        {"spr_3d_vss_ring", station_ring},
        {"spr_kepler_ranch_3d", ranch},
        {"spr_silica_3d", mining_town},
        {"spr_silica_rifts_3d", rifts},
        {"spr_veltrix_hq_3d", headquarters},
        {"spr_piton_3d", peak},
        {"spr_magnesia_3d", trail_portal},
        {"spr_summers_cove_3d", cove},
        {"spr_3d_phantom_matter_1", phantom},
        {"spr_3d_lz_green", landing_buoy},
        {"spr_3d_lz_loot_area", loot},
        {"spr_mountain_1", mountain},
        {"spr_block", drifter},
        {"spr_landing_zone_red", red_mark},
    };
    for (const auto& [name, site] : sites) {
        if (s.name != name) continue;
        Picture p(s.width, s.height);
        for (int y = 0; y < s.height; ++y)
            for (int x = 0; x < s.width; ++x)
                p.dot(x, y, site({x + 0.5 - s.width / 2.0, y + 0.5 - s.height / 2.0, s.frame}));
        if (s.frame == 0) outline(p);  // an outline sets the lowest slice off from the ground
        return p;
    }
    return {};
}

// ---- Ground and maps ----

struct Place {
    int x, y;
    Colour colour;
};
// Numbers of places on the moon: indices of `places`, and frames of spr_map_cursor.
namespace at {
enum {
    vivizavaru,
    station,
    copernicus = 3,
    tycho,
    wasteland,
    rifts,
    silica,
    piton,
    ranch,
    trail,
    cove,
    bandits,
    other_bandits,
    oceanus = 21
};
}
// Where these places are in the room of the world map.
constexpr Place places[] = {
    {400, 560, red4},    {282, 1098, blue4},  {282, 1098, blue4}, {512, 675, violet4}, {622, 750, green4},
    {268, 696, steel4},  {740, 480, skin3},   {640, 440, earth5}, {1120, 760, steel5}, {764, 640, gold4},
    {584, 210, violet5}, {920, 312, teal4},   {978, 1104, red5},  {300, 200, red5},    {887, 922, gold3},
    {225, 435, gold3},   {320, 850, gold3},   {814, 280, gold3},  {490, 320, gold3},   {820, 780, gold3},
    {510, 880, gold3},   {1032, 510, green5}, {400, 560, red4},   {512, 675, violet4}, {622, 750, green4},
    {764, 640, gold4},   {268, 696, steel4},
};
// The moon by night: each land has the colour of its ground, in little light.
constexpr struct {
    int place;
    double wide;
    Colour soil;
} lands[] = {{at::vivizavaru, 170, skin3}, {at::copernicus, 130, violet5}, {at::tycho, 150, green4},
             {at::ranch, 130, green5},     {at::silica, 130, earth4},      {at::rifts, 130, skin2},
             {at::wasteland, 150, steel1}, {at::trail, 150, violet4},      {at::piton, 150, blue5}};
constexpr Colour plain = steel2, sea = teal3;
// Rounded, because a picture may have 256 colours.
Colour lit(Colour soil, double light) { return dim(soil, int(light * 16 + 0.5) / 16.0); }

// Smooth hills of about `wide` px, from -1 to 1.
double hills(double x, double y, double wide, int seed) {
    const double u = x / wide + 64, v = y / wide + 64;
    const int i = int(u), j = int(v);
    const auto eased = [](double t) { return t * t * (3 - 2 * t); };
    const auto corner = [&](int a, int b) { return lot(i + a + seed * 131, j + b, 1001) / 500.0 - 1; };
    const double a = eased(u - i), b = eased(v - j);
    return (corner(0, 0) * (1 - a) + corner(1, 0) * a) * (1 - b) + (corner(0, 1) * (1 - a) + corner(1, 1) * a) * b;
}
double depth_at(double x, double y) {  // px to the coast of the eastern sea; on land below 0
    const double coast = 26 * hills(x, y, 70, 1) + 12 * hills(x, y, 26, 2) + 4 * hills(x, y, 9, 3);
    return std::min(190 - distance((x - 1010) * 0.8, y - 420) + coast,
                    distance(x - 1080, y - 400) - 44 + coast * 0.4);  // an island
}
Colour soil_at(double x, double y) {
    if (depth_at(x, y) > 0) return sea;
    Colour soil = plain;
    double nearest = 1;
    for (int seed = 11; const auto& [place, wide, here] : lands) {
        const double border = 0.4 * hills(x, y, 60, seed) + 0.16 * hills(x, y, 21, seed) + 0.06 * hills(x, y, 7, seed);
        const double away = distance(x - places[place].x, y - places[place].y) / wide + border;
        if (away < nearest) {
            nearest = away;
            soil = here;
        }
        ++seed;
    }
    return soil;
}
int level_at(double x, double y) {  // the ground rises in steps
    return int(10 + 3.4 * hills(x, y, 150, 7) + 1.5 * hills(x, y, 58, 8) + 0.5 * hills(x, y, 19, 9) +
               0.2 * hills(x, y, 8, 10));
}
// How bright the ground is: more on heights and near towns. The sun stands in the upper left.
double light_at(int x, int y) {
    const int here = level_at(x, y), rise = 2 * here - level_at(x - 1, y) - level_at(x, y - 1);
    double light = 0.38 + 0.035 * (here - 10);
    for (int town : {at::vivizavaru, at::copernicus, at::tycho, at::ranch, at::silica, at::wasteland}) {
        const double away = distance(places[town].x - x, places[town].y - y) + 9 * hills(x, y, 16, 20);
        light += away < 50 ? 0.1 : away < 72 ? 0.05 : 0;
    }
    if (rise > 0) return light + 0.14;
    return rise < 0 || level_at(x - 3, y) + level_at(x, y - 3) > 2 * here ? light - 0.14 : light;
}
void crater(Picture& p, int cx, int cy, int r) {  // its near wall lies in shadow, its far wall is lit
    const Colour soil = soil_at(cx, cy);
    for (int y = -r - 3; y <= r + 3; ++y)
        for (int x = -r - 3; x <= r + 3; ++x) {
            const double out = distance(x + 0.5, y + 0.5), far = (x + y + 1) / (1.42 * std::max(out, 1.0));
            double light = 0.27;
            if (out > r) {  // the rim's outer slope
                if (out > r + (far < 0 ? 1.2 : 3) || std::fabs(far) < 0.3) continue;
                light = far < 0 ? 0.7 : 0.2;
            } else if (out > r * 0.74) {
                light = far < -0.25 ? 0.1 : far > 0.25 ? 0.62 : 0.34;
            } else if (r > 14 && out < r * 0.2) {  // a peak in the middle
                light = far < 0 ? 0.6 : 0.12;
            } else if (far < -0.1 && out > r * 0.5) {
                light = 0.17;
            }
            p.dot(cx + x, cy + y, lit(soil, light));
        }
}
void lamps(Picture& p) {  // they stand along the roads between towns
    constexpr int roads[][2] = {{at::vivizavaru, at::copernicus}, {at::copernicus, at::tycho},
                                {at::tycho, at::ranch},           {at::copernicus, at::silica},
                                {at::silica, at::rifts},          {at::vivizavaru, at::wasteland}};
    for (const auto& [from, to] : roads) {
        const Place a = places[from], b = places[to];
        const double far = distance(b.x - a.x, b.y - a.y);
        for (int at = 36; at < far - 36; at += 4) {
            const double t = at / far, bend = 14 * maths::sin(t * tau / 2);
            const int x = int(a.x + (b.x - a.x) * t + bend * (b.y - a.y) / far),
                      y = int(a.y + (b.y - a.y) * t - bend * (b.x - a.x) / far);
            if (at % 8) {
                p.rect(x, y, 2, 1, gold2);
                continue;
            }
            p.rect(x - 1, y - 1, 4, 3, gold2);
            p.rect(x, y, 2, 1, gold5);
        }
    }
}
Picture ground(int size) {
    Picture p(size, size);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const double r = size / 2.0 - distance(x + 0.5 - size / 2.0, y + 0.5 - size / 2.0);
            if (r < 0) continue;
            const double deep = depth_at(x, y);
            p.dot(x, y,
                  r < 3        ? (r < 1.2 ? steel4 : steel2)  // the moon's bright rim
                  : deep > 50  ? lit(sea, 0.34)
                  : deep > 14  ? lit(sea, 0.42)
                  : deep > 5   ? lit(sea, 0.5)
                  : deep > 1.6 ? lit(sea, 0.62)
                  : deep > 0   ? sea
                               : lit(soil_at(x, y), light_at(x, y)));
        }
    const auto inside = [&](int x, int y, int r) { return distance(x - size / 2.0, y - size / 2.0) < size / 2.0 - r; };
    Dice dice("ground");
    for (int i = 0; i < 5200; ++i) {  // waves, bushes, stones
        const int x = dice.pick(size), y = dice.pick(size), wide = 1 + dice.pick(3);
        const Colour soil = soil_at(x, y);
        const bool green = ramp(soil) == Ramp::green;
        if (!inside(x, y, 10)) continue;
        if (soil == sea) {
            if (depth_at(x, y) > 8) p.rect(x, y, 1 + 2 * wide, 1, lit(sea, wide > 1 ? 0.56 : 0.72));
        } else if (green || i % 2) {
            p.rect(x + 1, y + 1, wide + green, 1 + green, lit(soil, 0.2));
            p.rect(x, y, wide + green, 1 + green, lit(soil, 0.62));
        }
    }
    std::vector<std::array<int, 3>> craters;
    for (int i = 0; i < 420; ++i) {
        const int x = dice.pick(size), y = dice.pick(size);
        const int r = i < 9 ? 24 + dice.pick(12) : i < 60 ? 10 + dice.pick(9) : 3 + dice.pick(5);
        bool free = depth_at(x, y) < -r && inside(x, y, r + 6);
        for (const Place& place : places) free &= distance(place.x - x, place.y - y) > r + 40;
        for (const auto& [cx, cy, wide] : craters) free &= distance(cx - x, cy - y) > r + wide + 4;
        if (!free) continue;
        craters.push_back({x, y, r});
        crater(p, x, y, r);
    }
    lamps(p);
    return p;
}
Picture moon_in_space(const Sprite& s) {  // behind it rises the planet that it goes round
    Picture p(s.width, s.height, night1);
    Dice dice("space");
    for (int i = 0; i < 900; ++i) {
        constexpr Colour colours[] = {steel1, steel2, blue3, gold3, steel5};
        const int x = dice.pick(s.width), y = dice.pick(s.height), which = dice.pick(5);
        if (i % 6 == 0) glint(p, x, y, 1, lit(colours[which], 0.6));
        p.dot(x, y, colours[which]);
    }
    Picture planet(200, 130);
    ringed_planet(planet, 100, 65, 42);
    for (Colour& c : planet.pixels)
        if (c) c = lit(c, 0.55);
    p.paste(planet, s.x + 40, s.y + 1010);
    p.paste(ground(s.width - 2 * s.x), s.x, s.y);
    return p;
}
Picture moon(int size) {  // the whole moon as a ball, on which light falls from the upper left
    Picture p(size, size);
    const double step = 1280.0 / size;
    for (int j = 0; j < size; ++j)
        for (int i = 0; i < size; ++i) {
            const double x = (i + 0.5) * step, y = (j + 0.5) * step, u = x / 640 - 1, v = y / 640 - 1,
                         out = u * u + v * v;
            if (out >= 1) continue;
            const double ball = 0.3 + 0.34 * std::sqrt(1 - out) - 0.16 * (u + v), deep = depth_at(x, y);
            const int rise = level_at(x, y) - level_at(x - step, y - step);
            p.dot(i, j,
                  out > 0.965 ? lit(steel5, 0.9 - 0.4 * (u + v))
                  : deep > 0  ? lit(deep < 1.5 * step ? teal4 : sea, ball)
                              : lit(soil_at(x, y), ball + (rise > 0   ? 0.07
                                                           : rise < 0 ? -0.07
                                                                      : 0)));
        }
    return p;
}
void dot(Picture& p, int x, int y, Colour c) {
    p.rect(x - 1, y - 1, 3, 3, night1);
    p.rect(x - 1, y - 1, 2, 2, c);
}
// Terminals show this sprite and the next two at half their size. So they are drawn that small, and paint.cpp enlarges
// them to their full size.
Picture minimap(const Sprite& s) { return moon(s.width / 2); }
Point on_minimap(const Place& place, int size) { return {place.x * size / 1280 + 0.5, place.y * size / 1280 + 0.5}; }
Picture locations(const Sprite& s) {
    Drawing d(s.width / 2, s.height / 2, {});
    for (int i : {at::vivizavaru, at::station, at::copernicus, at::tycho, at::wasteland, at::rifts, at::silica,
                  at::piton, at::ranch, at::trail, at::cove, at::oceanus}) {
        const Point at = on_minimap(places[i], s.width / 2);
        d.part(flat(steel4), ellipse(at.x, at.y, 2.4, 2.4));
    }
    return d.finish();
}
Picture cursor(const Sprite& s) {
    Drawing d(s.width / 2, s.height / 2, {});
    const Point at = on_minimap(places[std::min(s.frame, int(std::size(places)) - 1)], s.width / 2);
    d.part(flat(gold4), star(at.x, at.y, 11, 4, 4));
    d.part(inside(flat(gold5)), ellipse(at.x, at.y, 3, 3));
    return d.finish();
}
Picture from_above(Site site, int size) {
    Picture p(size, size);
    const double step = 70.0 / size;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x)
            for (int z = 30; z >= 0 && p.at(x, y) == clear; --z)
                p.dot(x, y, site({(x + 0.5) * step - 35, (y + 0.5) * step - 35, z}));
    return p;
}
Picture halved(const Picture& whole) {
    Picture p(whole.width / 2, whole.height / 2);
    for (int y = 0; y < p.height; ++y)
        for (int x = 0; x < p.width; ++x) p.dot(x, y, whole.at(2 * x, 2 * y));
    return p;
}
// The map of the missions, shown at half its size: the moon, and beside it pictures of the places where missions lead.
Picture mission_map(const Sprite& s) {
    struct Stop {
        int place;
        Site look = nullptr;  // draws what stands at the place; null: a ship is drawn
    };
    static const std::vector<Stop> stages[] = {
        {{at::wasteland, headquarters}, {at::ranch, ranch}, {at::bandits}},
        {{at::other_bandits}, {at::silica, mining_town}, {at::wasteland, headquarters}},
        {{at::other_bandits},
         {at::silica, mining_town},
         {at::wasteland, headquarters},
         {at::rifts, rifts},
         {at::tycho, tycho}}};
    Picture p(s.width / 2, s.height / 2, night1);
    panel(p, 0, 0, p.width, p.height, Ramp::gold, night1);
    p.paste(moon(130), 5, 5);
    int row = 6;
    const auto& stops = stages[s.name.back() == '2' ? 1 : s.name.back() == '3' ? 2 : 0];
    const int size = stops.size() > 3 ? 24 : 42;
    for (const Stop& stop : stops) {
        constexpr int left = 178;
        const Place& place = places[stop.place];
        const int x = 5 + place.x * 130 / 1280, y = 5 + place.y * 130 / 1280;
        p.line(x, y, left, row + size / 2, place.colour);
        dot(p, x, y, place.colour);
        p.paste(stop.look ? from_above(stop.look, size) : halved(sprite_art("spr_bs_1")), left,
                stop.look ? row : row + size / 2 - 14);
        row += size + 1;
    }
    return p;
}
Picture asteroid(const Sprite& s) {
    Drawing d(s.width, s.height, {s.width / 2.0, s.height / 2.0});
    Dice dice("asteroid" + std::to_string(s.frame));
    std::vector<Point> edge;
    const double size = s.width * (0.26 + 0.03 * (s.frame % 5));
    for (int i = 0; i < 11; ++i) {
        const double a = tau * i / 11, r = size * dice.between(0.76, 1.1);
        edge.push_back({r * maths::cos(a), r * maths::sin(a) * 0.86});
    }
    d.part(s.frame % 3 ? steel1 : earth3, polygon(edge));
    for (int i = 0; i < 4; ++i) {
        const double x = dice.between(-size * 0.5, size * 0.5), y = dice.between(-size * 0.4, size * 0.4),
                     r = dice.between(2, 5);
        d.part(inside(flat(s.frame % 3 ? night4 : earth2)), ellipse(x, y, r, r * 0.8));
        d.part(inside(flat(s.frame % 3 ? steel2 : earth4)), ellipse(x + 1, y + 1, r - 1, r * 0.8 - 1));
    }
    return d.finish();
}

std::vector<Family::Row> rows() {
    std::vector<Family::Row> all{
        {"prop_moon_surface", moon_in_space},    {"spr_mini_map", minimap},
        {"spr_mini_map_locations", locations},   {"spr_map_cursor", cursor},
        {"spr_mini_map_missions*", mission_map}, {"spr_asteroid*", asteroid},
    };
    for (const char* name : {"spr_copernicus_3d", "spr_tycho_3d", "spr_3d_*", "spr_kepler_ranch_3d", "spr_silica_3d",
                             "spr_silica_rifts_3d", "spr_veltrix_hq_3d", "spr_piton_3d", "spr_magnesia_3d",
                             "spr_summers_cove_3d", "spr_mountain_1", "spr_block", "spr_landing_zone_red"})
        all.push_back({name, slice});
    return all;
}
const Family world_map(rows());
}
