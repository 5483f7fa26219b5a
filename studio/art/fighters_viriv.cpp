// Viriv helps in battle: she floats beside the heroine and fires a ball of light.
#include "people.h"
#include "registry.h"
#include "runtime/maths.h"

namespace {
Picture draw_viriv(const Sprite& s) {
    Stance stance{Facing::right};
    stance.step = s.frame % 4;
    Picture p = figure(person("spr_viriv_right"), stance, s.width, s.height, s.x - 4, s.y);
    Drawing d = s.drawing();
    d.picture = p;
    const double grow = s.phase();
    d.part(bright(teal4), ellipse(11, -11, 2 + 4 * grow, 2 + 4 * grow));
    d.part(inside(flat(steel5)), ellipse(10.4, -11.6, 0.8 + 1.6 * grow, 0.8 + 1.6 * grow));
    if (s.frame + 1 == s.frames) d.part(bright(teal4), star(14, -11, 7, 3, 8, 11));
    return d.finish();
}
const Family viriv({{"spr_viriv_buster_side", draw_viriv}, {"spr_sss_viriv_burst", draw_viriv}});
}
