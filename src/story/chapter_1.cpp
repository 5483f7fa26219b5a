#include "story/chapter_1.h"

#include <cmath>

#include "core/audio.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "story/together.h"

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
void both_exclaim() { each(us, exclaim_high); }
bool viriv_comes_beside(Scene& scene) {
    heroine->posing = true;
    look(Facing::up, Facing::up);
    if (scene.wait == 1) return viriv_narrows(1, 0.05);
    if (!viriv_narrows(0, 0.05)) return false;
    viriv_beside(-16);
    scene.wait = 1;
    return false;
}
