#include "battle/attacks/waves.h"
#include "runtime/random.h"

namespace {
// Three waves; in each row a worm comes up, in the middle or at the far end.
Script<> sandworm(Attacker& t) {
    sound("snd_murk_noise_2");
    for (int wave = 0; wave < 3; ++wave) {
        unsigned panels = nowhere;
        for (int r = 0; r < 3; ++r) panels |= row(r) & column(rng.one_of({1, 2}));
        co_await rise(t,
                      {.thing = "obj_sandworm",
                       .live = {7, 11},
                       .wait = wave > 0 ? 0 : t.by(std::array{60, 40, 20}),
                       .below = "spr_dragon_attack_portal",
                       .below_rate = t.by(std::array{1.0, 1.4, 1.8})},
                      panels);
    }
}
const Types types{row<Once>("obj_sandworm")};
const Attacks rows{{.name = "sandworm",
                    .power = {60, 120, 180},
                    .field = Field::grid,
                    .guard = Guard::useless,
                    .recovery = 20,
                    .side = "spr_dragon_side_idle",
                    .play = sandworm}};
}
