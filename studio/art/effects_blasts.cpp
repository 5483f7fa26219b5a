// Explosions, and steam.
#include <algorithm>
#include <cmath>
#include <vector>

#include "runtime/maths.h"
#include "strikes.h"

namespace {
// Several balls of fire.
Picture draw_blast(const Sprite& s) {
    constexpr double four[] = {0, 1, 2, 3.6}, six[] = {0, 1, 1.5, 2, 3.4, 5};  // the `age` for blast() in each frame
    constexpr int balls = 7;
    const Ramp fire = s.name.starts_with("Crystal") ? Ramp::blue : ramp(s.fire);
    const double age = s.frames == 4 ? four[s.frame] : six[s.frame], r = std::min(s.width, s.height) / 2.0 - 2;
    const Point at{s.width / 2.0 - s.x, s.height / 2.0 - s.y};
    Drawing d = s.drawing();
    if (age < 1) return blast(d, at, r, fire, age), d.picture;
    for (int i = balls - 1; i >= 0; --i) {
        const double far = 0.56 * r * std::sqrt(double(i) / (balls - 1)), turn = 2.4 * i + 0.6;
        blast(d, {at.x + far * maths::cos(turn), at.y + far * maths::sin(turn)}, r * (0.68 - 0.2 * i / balls), fire,
              age - 0.45 * (i % 3), 2);  // not all at once
    }
    return d.picture;
}
Picture draw_crumbs(const Sprite& s) {  // a flash, then a ring of crumbs that fly out
    Drawing d = s.drawing();
    constexpr Colour colours[] = {gold5, steel5, gold4, red4};
    constexpr int crumbs = 12;
    if (s.frame == 0) flash(d, {0, 0}, 9);
    for (int i = 0; i < crumbs && s.frame > 0; ++i) {
        const double turn = 2 * pi * i / crumbs, far = (i % 2 ? 3.6 : 4.8) * s.frame + 3, size = 3.4 - 0.45 * s.frame;
        d.part(colours[i % 4],
               ellipse(far * maths::cos(turn), 0.8 * far * maths::sin(turn) + 0.25 * s.frame * s.frame, size, size));
    }
    return d.finish();
}
Picture draw_three_blasts(const Sprite& s) {  // each begins one frame after the one before
    constexpr double ages[] = {0, 1, 1.5, 2, 3.4, 4.4, 5.5, 6};
    constexpr Point places[] = {{-17, 7}, {17, 3}, {0, -9}};
    Drawing d = from_middle(s);
    for (int i = 0; i < 3; ++i)
        if (s.frame >= i) blast(d, places[i], 18, ramp(s.fire), ages[s.frame - i]);
    return d.picture;
}
Picture draw_great_blast(const Sprite& s) {  // a flash, then many blasts, the outer ones a little later
    constexpr double ages[] = {0.9, 1, 1.5, 2, 2.5, 3.4, 4.4, 5.5};
    constexpr int blasts = 13;
    Drawing d = from_middle(s);
    const double r = std::min(s.width, s.height) / 2.0;
    if (s.frame == 0) return flash(d, {0, 0}, r - 2), d.picture;
    for (int i = blasts - 1; i >= 0; --i) {
        const int late = 1 + 3 * i / blasts;
        const double far = 0.68 * r * std::sqrt(double(i) / (blasts - 1)), turn = 2.4 * i;
        if (s.frame >= late)
            blast(d, {far * maths::cos(turn), 0.85 * far * maths::sin(turn)}, r * (0.42 - 0.013 * i), Ramp::red,
                  ages[s.frame - late + (i == 0)]);
    }
    return d.picture;
}
// Balls of steam that melt into one cloud, lit from above; `cover` says how much it hides.
void steam(Drawing& d, const std::vector<Joint>& puffs, double cover) {
    Drawing own = layer(d);
    const Point origin = d.place({});
    for (int y = 0; y < own.picture.height; ++y)
        for (int x = 0; x < own.picture.width; ++x) {
            double nearest = -1, light = 0;
            for (const Joint& puff : puffs) {
                const double dx = (x + 0.5 - origin.x - puff.x) / puff.radius,
                             dy = (y + 0.5 - origin.y - puff.y) / puff.radius, bulge = 1 - dx * dx - dy * dy;
                if (bulge <= 0) continue;
                const double near = puff.radius * std::sqrt(bulge) + 0.3 * puff.y + 100;
                if (near <= nearest) continue;
                nearest = near;
                light = -0.4 * dx - 0.8 * dy;
            }
            if (nearest > 0)
                own.picture.dot(x, y, light > 0 ? steel5 : light > -0.36 ? steel4 : light > -0.62 ? steel3 : steel2);
        }
    outline(own.picture, steel2);
    for (Colour& c : own.picture.pixels)
        if (c) c = thin(c, cover);
    put(d, own.picture);
}
// Water meets fire: a white burst that rolls outwards and leaves the middle free, with drops and embers.
Picture draw_steam_burst(const Sprite& s) {
    constexpr int puffs = 17;
    const double t = s.phase(), spread = 1 - (1 - t) * (1 - t);
    Drawing d = s.drawing();
    std::vector<Joint> cloud;
    for (int i = 0; i < puffs; ++i) {
        const double a = 2 * pi * i / puffs, far = (i % 2 ? 41 : 31) * (0.3 + 0.7 * spread),
                     size = (8.5 + 5.0 * (i * 7 % 5) / 4) * (t < 0.4 ? 1 + 0.6 * t : 1.24 - 1.1 * (t - 0.4));
        cloud.push_back(
            {far * maths::cos(a), -16 + 0.64 * far * maths::sin(a) - 16 * t * t * (1 + 0.3 * (i % 3)), size});
    }
    if (t < 0.3) cloud.push_back({0, -18, 24 - 40 * t});
    steam(d, cloud, t < 0.5 ? 0.95 : 1.5 - 1.2 * t);
    if (s.frame > 0 && t < 0.8) {
        embers(d, {0, -16}, 52, Ramp::gold, t, 8);
        embers(d, {1, -17}, 56, Ramp::blue, t, 10);
    }
    return d.picture;
}
Picture draw_steam_jet(const Sprite& s) {  // hisses out of the floor; then its foot is gone and the cloud drifts away
    constexpr int puffs = 12;
    const double t = s.phase();
    Drawing d = s.drawing();
    std::vector<Joint> cloud;
    for (int i = 0; i < puffs; ++i) {
        const double age = 2.2 * t - 0.1 * i;  // they leave the floor one after the other
        if (age < 0 || age > 1.3) continue;
        const double up = 1 - (1 - std::min(1.0, age)) * (1 - std::min(1.0, age)), aside = i % 3 - 1;
        cloud.push_back({aside * (0.6 + 6.5 * up * up), -1 - 27 * up - 4 * age,
                         (2.4 + (i % 2 ? 6.0 : 4.4) * up) * (age > 0.9 ? 1 - 1.6 * (age - 0.9) : 1)});
    }
    steam(d, cloud, t < 0.5 ? 0.92 : 1.42 - t);
    if (t < 0.6) pool(d, {0, 0}, thin(blue5, 0.8 - t), 20, 6);
    return d.picture;
}
const Family blasts({
    {"explosion_*", draw_blast},
    {"explosion_great", draw_great_blast},
    {"explosion_radial", draw_crumbs},
    {"lava_explosion", draw_blast},
    {"sge_2", draw_steam_burst},
    {"sge_3", draw_steam_jet},
    {"Crystal_Explosion*", draw_blast},
    {"spr_meteor_impact", draw_blast},
    {"spr_triple_explosion", draw_three_blasts},
});
}
