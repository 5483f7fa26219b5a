// What bursts.
#include "runtime/maths.h"
#include "strikes.h"

namespace {
Picture draw_blast(const Sprite& s) {
    constexpr double four[] = {0, 1, 2, 3.6}, six[] = {0, 1, 1.5, 2, 3.4, 5};
    const Ramp ramp = s.name.starts_with("Crystal") ? Ramp::blue : Ramp::red;
    Drawing d = s.drawing();
    blast(d, {s.width / 2.0 - s.x, s.height / 2.0 - s.y}, std::min(s.width, s.height) / 2.0 - 2, ramp,
          s.frames == 4 ? four[s.frame] : six[s.frame]);
    return d.picture;
}
Picture draw_three_blasts(const Sprite& s) {  // one after the other
    constexpr double ages[] = {0, 1, 1.5, 2, 3.4, 4.4, 5.5, 6};
    constexpr Point places[] = {{-17, 7}, {17, 3}, {0, -9}};
    Drawing d = s.drawing();
    for (int i = 0; i < 3; ++i)
        if (s.frame >= i) blast(d, places[i], 18, Ramp::red, ages[s.frame - i]);
    return d.picture;
}
Picture draw_steam(const Sprite& s) {  // one white cloud that swells and thins out
    Drawing d = s.drawing();
    const double t = s.phase(), r = s.width / 2.0;
    for (int i = 0; i < 11; ++i) {
        const double a = 2.4 * i, far = r * (0.1 + 0.045 * i) * (0.8 + 0.5 * t),
                     size = r * (0.42 - 0.016 * i) * (0.75 + 0.4 * t);
        d.part(i % 3 ? steel4 : steel5,
               ellipse(far * maths::cos(a), 0.6 * far * maths::sin(a) - 8 * t, size, 0.85 * size));
    }
    Picture p = d.finish();
    if (s.frame >= s.frames / 2)
        for (Colour& c : p.pixels) c = !c ? c : s.frame + 1 == s.frames ? veil(c) : glass(c);
    return p;
}
const Family blasts("blasts", {
                                  {"explosion_*", draw_blast},
                                  {"lava_explosion", draw_blast},
                                  {"sge_2", draw_steam},
                                  {"sge_3", draw_steam},
                                  {"Crystal_Explosion*", draw_blast},
                                  {"spr_meteor_impact", draw_blast},
                                  {"spr_triple_explosion", draw_three_blasts},
                              });
}
