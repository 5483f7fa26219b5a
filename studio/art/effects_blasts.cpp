// What bursts.
#include "strikes.h"

namespace {
Picture draw_blast(const Sprite& s) {
    constexpr double four[] = {0, 1, 2, 3.6}, six[] = {0, 1, 1.5, 2, 3.4, 5};
    const Ramp ramp = s.name.starts_with("Crystal") ? Ramp::blue : Ramp::red;
    Drawing d = s.drawing();
    blast(d, {s.width / 2.0 - s.x, s.height / 2.0 - s.y}, std::min(s.width, s.height) / 2.0 - 2, ramp, s.frames == 4 ? four[s.frame] : six[s.frame]);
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
const Family blasts("blasts", {
                                  {"explosion_*", draw_blast},
                                  {"lava_explosion", draw_blast},
                                  {"Crystal_Explosion*", draw_blast},
                                  {"spr_meteor_impact", draw_blast},
                                  {"spr_cbomb_timer_effect", draw_blast},
                                  {"spr_triple_explosion", draw_three_blasts},
                              });
}
