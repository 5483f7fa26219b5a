#pragma once
#include "runtime/gait.h"

// After the pictures that gait.h tells of, there follow those of somebody who speaks (acting.h):
//   stands  two for each frame and gesture: on the way there, and the whole of it
//   walks   two for each gesture
//   floats  16 of hovering with pricked ears, 16 with low ones
// and then, for who walks, five of somebody who has stood for long: on the way there, and one for each gait::Head.
// Who stands for ever does so in all pictures.
namespace gait {
enum Gesture { bows, one_hand, other_hand, both_hands, thinks, hips, fist, gestures };

constexpr int speaking(Gait g, int frames) {
    return g == Gait::stands   ? 2 * gestures * frames
           : g == Gait::walks  ? 2 * gestures
           : g == Gait::floats ? 2 * steps
                               : 0;
}
constexpr int resting(Gait g) { return g == Gait::walks ? 1 + heads : 0; }
// Which of the pictures that gait.h tells of is seen in place of one that a strip lacks.
constexpr int silent(Gait g, int frames, int picture) {
    const int more = picture - pictures(g, frames);
    return g == Gait::floats  ? picture % steps
           : g == Gait::walks ? 2 * steps + (more > 2 * gestures ? more - 2 * gestures - 1 : 0)
                              : more / (2 * gestures) * heads;
}
}
