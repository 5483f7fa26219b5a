#pragma once
#include "battle/attacks/common.h"

// Things rise out of some panels of the grid; on the other panels the party member is safe. The wave is over when all
// things are gone.
//     for (int waves = rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves)
//         co_await rise(t, {.thing = "obj_drench_bubble", .live = between(13, 23)}, rng.one_of(wave_patterns));
struct Wave {
    Kind thing = {};     // what rises; it vanishes when its animation ends
    Range live = {};     // the frames of the thing's animation in which it hits
    bool falls = false;  // the thing falls to the left and also hits the panel there
    int wait = 30;       // frames before the things rise
    double rate = 1;
    SoundName sound = {};  // played when the things strike
    Sprite below = {};     // an effect under each thing; the wave lasts until this effect has ended
    double below_rate = 1;
};
Script<> rise(Attacker& t, Wave how, unsigned panels);

inline constexpr unsigned wave_patterns[] = {panels_of({2, 3, 4, 6, 7, 8}),    panels_of({1, 2, 4, 5, 9}),
                                             panels_of({2, 4, 5, 6, 8}),       panels_of({1, 3, 5, 7, 9}),
                                             panels_of({1, 3, 4, 5, 6, 7, 9}), panels_of({3, 4, 5, 6, 7})};
