#pragma once
#include "battle/attacks/common.h"

// Things rise out of panels of the grid, and whoever stands on a dry one is safe. The wave is over when all are gone.
//     for (int waves = rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves)
//         co_await rise(t, {.thing = "obj_drench_bubble", .live = between(13, 23)}, rng.one_of(wave_patterns));
struct Wave {
    Kind thing = {};     // one a panel; it ends with its animation
    Range live = {};     // pictures in which it strikes its panel
    bool falls = false;  // and the one before it
    int wait = 30;       // frames before they come
    double rate = 1;
    SoundName sound = {};  // as they strike
    Sprite below = {};     // an effect on the panel, which must be over, too
    double below_rate = 1;
};
Script<> rise(Attacker& t, Wave how, unsigned panels);

inline constexpr unsigned wave_patterns[] = {panels_of({2, 3, 4, 6, 7, 8}),    panels_of({1, 2, 4, 5, 9}),
                                             panels_of({2, 4, 5, 6, 8}),       panels_of({1, 3, 5, 7, 9}),
                                             panels_of({1, 3, 4, 5, 6, 7, 9}), panels_of({3, 4, 5, 6, 7})};
