#include "story/chapter_1.h"

#include <cmath>

#include "core/audio.h"
#include "core/state.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"

bool drifts(Scene& scene, double push, double fastest) {
    scene.owner->vspeed += push;
    if (std::fabs(scene.owner->vspeed) < fastest - 1e-9) return false;
    scene.owner->vspeed = 0;
    return true;
}
void look(Facing hers, Facing virivs) {
    stand(*heroine, hers);
    if (viriv_follower) turn(*viriv_follower, virivs);
}
void both_start() { each(us, exclaim); }
