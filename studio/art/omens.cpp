// Signs that warn of an enemy's attack before it hits.
#include <algorithm>
#include <cmath>

#include "enemies.h"
#include "runtime/maths.h"
#include "strikes.h"

namespace {
// A flash of the enemy's eyes: he is about to attack with his body.
Picture draw_glint(const Sprite& s) {
    constexpr double rays[] = {3, 7, 12, 14, 11, 8, 5, 2};
    Drawing d = s.drawing();
    const double far = rays[std::min<std::size_t>(std::size_t(s.frame), std::size(rays) - 1)];
    light(d, star(0, 0, far, std::max(1.0, far * 0.16), 4, 6.0 * s.frame), Ramp::gold);
    return d.picture;
}

// Riptide swims under the floor: one sees his fin, a wave in front of it, and a wake that breaks into foam.
Picture draw_fin(const Sprite& s) {
    const Colour skin[] = {blue3, teal3, night4};
    const double lift = s.frame % 2;
    Drawing d = s.drawing();
    for (int x = -18; x < 47; ++x) {
        const double behind = x + 18, opens = 2.2 * std::sqrt(behind), fades = 1 - behind / 66;
        for (int y = -14; y < 15; ++y) {
            const double aside = std::fabs(y * 1.25),
                         ripple = maths::sin(behind * 0.55 - s.frame * pi / 2 - aside * 0.5);
            const double from_rim = opens - aside;
            if (from_rim < 0) continue;
            const bool foam = from_rim < 2.6 - behind * 0.018 && ripple > -1.3 + behind * 0.024;
            d.dot(x, y,
                  foam ? thin(from_rim < 1.3 ? blue5 : steel5, std::min(1.0, 1.6 * fades))
                  : ripple > 0.7 && from_rim < opens * 0.55 ? thin(blue5, 0.7 * fades)
                                                            : thin(blue3, 0.75 * fades));
        }
    }
    Drawing fin = layer(d);
    fin.part(skin[s.tier()],
             smooth({{-10, 1}, {-7, -8}, {-1, -17 - lift}, {9, -23 - lift}, {7.5, -15}, {8, -9}, {11, 1}}));
    fin.part(inside(flat(lighter(skin[s.tier()], -1))),
             polygon({{11, -12 - lift}, {4, -10.5 - lift}, {11, -8.6 - lift}}));
    put(d, fin.finish());
    for (int i = -2; i < 4; ++i)  // foam where it cuts the water
        d.part(edgeless((i + s.frame) % 2 ? steel5 : blue5), ellipse(i * 3.6 - 2, 1.6 + i % 2 * 0.6, 2.8, 1.3));
    for (int i = 0; i < 6; ++i) {  // spray
        const double out = (i * 2 + s.frame) % 5;
        d.bar(-12 - 1.8 * out - i % 2, -2 - 3 * out + 0.6 * out * out, 2, 2, i % 2 ? steel5 : blue5);
    }
    return d.picture;
}

// Grimrock digs under the floor: one sees the ground rise, stones jump, and dust behind him.
Picture draw_burrow(const Sprite& s) {
    const Colour stones[] = {earth3, red3, night4}, stone = stones[s.tier()];
    Drawing d = s.drawing();
    Drawing dust = layer(d);
    for (int i = 0; i < 4; ++i) {
        const double r = 7.4 - 1.4 * i;
        dust.part(i < 2 ? steel4 : steel3, ellipse(16 + 10 * i, -r * 0.7 - (i + s.frame) % 2, r, r * 0.8));
    }
    put(d, dust.finish());
    Drawing heap = layer(d);
    for (const auto& [x, r] : {std::pair{9.0, 6.5}, {-8.0, 6.0}, {0.0, 8.5}}) {
        const double hop = 1.6 * ((s.frame + int(r)) % 2);
        heap.part(stone, boulder(x, -r * 0.7 - hop, r, r * 0.9, s.frame + int(r)));
    }
    heap.part(s.tier() == ex ? earth4 : red4, star(-1, -8, 2.6, 1.6, 4));
    for (int i = 0; i < 4; ++i) {
        const double way = ((s.frame + i) % 4 + 0.5) / 4, x = -6 + 5 * i + (i % 2 ? 9 : -9) * way;
        heap.part(lighter(stone), boulder(x, -12 - 44 * way * (1 - way) + 8 * way, 2.6, 2.4, i));
    }
    put(d, heap.finish());
    return d.picture;
}

// The fire in a dragon's body: it climbs from belly to throat, and then he spits it.
Picture draw_heat(const Sprite& s) {
    constexpr double full = 11, sizes[] = {1, 1.1, 1.2};
    const Ramp ramp = rank(s, Ramp::gold);
    const Colour rim = ramp == Ramp::gold ? red4 : of(ramp, 3);
    const double risen = std::min(1.0, (s.frame + 1) / full), size = sizes[s.tier()], r = (2 + 4 * risen) * size;
    const Point at{-2.0 * risen * size, (-5 - 21 * risen) * size};
    Drawing d = s.drawing();
    if (risen == 1) flash(d, at, 11 + 2.0 * (s.frame % 2), ramp, 20 * s.frame);
    d.part(flat(rim), ellipse(at.x, at.y, r + 1 + s.frame % 2, r + 1));
    d.part(inside(flat(of(ramp, 4))), ellipse(at.x, at.y, r, r));
    d.part(inside(flat(of(ramp, 5))), ellipse(at.x, at.y, r * 0.8, r * 0.8));
    d.part(inside(flat(steel5)), ellipse(at.x, at.y, r * 0.5, r * 0.5));
    return d.picture;
}

const Family omens({
    {"spr_glint", draw_glint},
    {"spr_riptide_fin*", draw_fin},
    {"spr_murk_grimrock_burrow*", draw_burrow},
    {"spr_dragon_heat*", draw_heat},
});
}
