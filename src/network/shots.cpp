#include "network/shots.h"

#include <algorithm>

#include "core/audio.h"
#include "core/step_order.h"
#include "network/avatar.h"
#include "network/viruses.h"
#include "painting/paint.h"
#include "runtime/world.h"

static const Types types{row<Shot>("network_shot", step_order::shot, false, "network_enemy")};

void Shot::step() {
    constexpr double speed = 3;
    constexpr int aside = 24;
    static constexpr Vec ways[] = {{0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}};
    if (way_ < 0) {
        way_ = static_cast<int>(avatar->frame);
        if (ways[way_].x != 0) left_ = aside;
    }
    const Vec way = ways[way_];
    x += speed * way.x;
    y += speed * way.y;
    if (--left_ == 0) return spend();
    if (!fades) return;
    visible = false;
    xscale = yscale = xscale - 0.1;
    if (xscale < 0.001) spend();
}
void Shot::draw(Painter& paint) const {  // a shot that meets nobody gets smaller before it ends
    constexpr double dwindles = 8;       // frames
    const double size = xscale * std::min(1.0, left_ / dwindles);
    paint.sprite(sprite, frame, x, y, {size, size, angle, alpha, tint});
}
void Shot::contact(Instance& enemy) {
    static_cast<Virus&>(enemy).struck();
    sound("snd_hit");
    spend();
}
void Shot::spend() {
    if (!alive()) return;
    --viriv->shots;
    destroy(*this);
}
