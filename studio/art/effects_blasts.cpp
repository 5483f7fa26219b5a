// Explosions, and steam.
#include <cmath>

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
Picture draw_steam(const Sprite& s) {  // one white cloud that swells, rises and thins out
    constexpr int puffs = 11;
    const double t = s.phase(), r = s.width / 2.0;
    Picture p(s.width, s.height);
    for (int y = 0; y < s.height; ++y)
        for (int x = 0; x < s.width; ++x) {
            double deep = 0,
                   light = 0;  // how far inside the cloud this pixel is, and how much its puff turns to the light
            for (int i = 0; i < puffs; ++i) {
                const double a = 2.4 * i, far = r * (0.1 + 0.045 * i) * (0.8 + 0.5 * t),
                             size = r * (0.42 - 0.016 * i) * (0.75 + 0.4 * t), dx = x + 0.5 - s.x - far * maths::cos(a),
                             dy = y + 0.5 - s.y - 0.6 * far * maths::sin(a) + 8 * t, in = 1 - std::hypot(dx, dy) / size;
                if (in <= deep) continue;
                deep = in;
                light = -(0.5 * dx + 0.85 * dy) / size;
            }
            if (deep > 0)
                p.dot(x, y,
                      thin(light > -0.1    ? steel5
                           : light > -0.45 ? steel4
                                           : blue5,
                           (1 - 0.8 * t) * std::min(1.0, 0.35 + 4 * deep)));
        }
    return p;
}
const Family blasts({
    {"explosion_*", draw_blast},
    {"explosion_great", draw_great_blast},
    {"explosion_radial", draw_crumbs},
    {"lava_explosion", draw_blast},
    {"sge_2", draw_steam},
    {"sge_3", draw_steam},
    {"Crystal_Explosion*", draw_blast},
    {"spr_meteor_impact", draw_blast},
    {"spr_triple_explosion", draw_three_blasts},
});
}
