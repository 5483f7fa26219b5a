#pragma once
#include "runtime/gait.h"

// After the pictures that gait.h tells of, there follow those of somebody who speaks (acting.h):
//   stands  two for each frame and gesture: on the way there, and the whole of it
//   walks   two for each gesture
//   floats  16 of hovering with pricked ears, 16 with low ones
// and then
//   stands  four for each frame, of somebody at work (work.h)
//   walks   five of somebody who has stood for long: on the way there, and one for each gait::Head.
// Who stands for ever does so in all pictures.
namespace gait {
enum Gesture { bows, one_hand, other_hand, both_hands, thinks, hips, fist, gestures };

constexpr int speaking(Gait g, int frames) {
    return g == Gait::stands   ? 2 * gestures * frames
           : g == Gait::walks  ? 2 * gestures
           : g == Gait::floats ? 2 * steps
                               : 0;
}
constexpr int strokes = 4;
constexpr int resting(Gait g) { return g == Gait::walks ? 1 + heads : 0; }
constexpr int working(Gait g, int frames) { return g == Gait::stands ? strokes * frames : 0; }
// Whether a strip may have so many pictures after its frames: it may end there, or before any later kind.
constexpr bool may_end(Gait g, int frames, int more) {
    const int people = pictures(g, frames), speakers = people + speaking(g, frames);
    return more == 0 || more == people || more == speakers || more == speakers + resting(g) + working(g, frames);
}

// What a person's picture after the frames shows.
struct Shown {
    int frame = 0;  // of who stands: the frame that looks the same way
    int step = -1;  // of who walks or floats, from 0 to 15; -1: none
    bool runs = false;
    int head = straight;          // a Head. Who floats can only close the eyes
    int ears = 0;                 // of who floats: 1 pricked, -1 low
    int gesture = bows, far = 0;  // far: how much of the gesture, 1 half, 2 the whole
    int rests = 0;                // how much of the stance after standing for long, 1 half, 2 the whole
    int stroke = 0;               // of somebody at work, from 1 to 4; 0: none
};
constexpr int picture(Gait g, int frames, const Shown& it) {
    const int after = pictures(g, frames), gesture = 2 * it.gesture + it.far - 1;
    if (g == Gait::floats)
        return it.step + steps * (it.runs ? 1 : it.head == eyes_closed ? 2 : it.ears > 0 ? 3 : it.ears < 0 ? 4 : 0);
    if (it.stroke) return after + speaking(g, frames) + strokes * it.frame + it.stroke - 1;
    if (g == Gait::stands) return it.far ? after + 2 * gestures * it.frame + gesture : heads * it.frame + it.head;
    if (it.step >= 0) return it.step + steps * it.runs;
    if (it.far) return after + gesture;
    return it.rests == 0 ? 2 * steps + it.head : after + speaking(g, frames) + (it.rests == 1 ? 0 : 1 + it.head);
}
constexpr Shown shown(Gait g, int frames, int picture) {
    const int row = picture / steps, more = picture - pictures(g, frames), rests = more - speaking(g, frames);
    if (g == Gait::floats)
        return {.step = picture % steps,
                .runs = row == 1,
                .head = row == 2 ? eyes_closed : straight,
                .ears = row == 3   ? 1
                        : row == 4 ? -1
                                   : 0};
    if (g == Gait::walks && row < 2) return {.step = picture % steps, .runs = row == 1};
    if (rests >= 0 && g == Gait::stands) return {.frame = rests / strokes, .stroke = 1 + rests % strokes};
    if (rests >= 0) return {.head = rests ? rests - 1 : straight, .rests = rests ? 2 : 1};
    if (more >= 0) return {.frame = more / (2 * gestures), .gesture = more / 2 % gestures, .far = 1 + more % 2};
    const int standing = g == Gait::walks ? picture - 2 * steps : picture;
    return {.frame = standing / heads, .head = standing % heads};
}
// Which of the pictures that gait.h tells of is seen in place of one that a strip lacks.
constexpr int silent(Gait g, int frames, int lacking) {
    Shown it = shown(g, frames, lacking);
    it.ears = it.far = it.rests = it.stroke = 0;
    return picture(g, frames, it);
}
}
