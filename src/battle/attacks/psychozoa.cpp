#include "battle/attacks/turning.h"
#include "battle/attacks/waves.h"
#include "runtime/random.h"
#include "runtime/world.h"

namespace {
Script<> drench_field(Attacker& t) {
    const Wave bubbles{.thing = "obj_drench_bubble",
                       .live = between(13, 23),
                       .wait = t.by(std::array{40, 30, 20}),
                       .rate = t.by(std::array{1.2, 1.6, 2.0}),
                       .sound = "snd_splash"};
    for (int waves = rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves)
        co_await rise(t, bubbles, rng.one_of(wave_patterns));
}

void bubble(Attacker& t, int number, int side) {
    Comer& it = come(t, number % 4 == 3 ? Kind("obj_bubble2") : Kind("obj_bubble"), {180, -16}, side,
                     {t.by(std::array{4.0, 5.0, 6.0}), 0});
    it.turned = "snd_bubble";
    it.pitch = 1 + 0.2 * rng.whole(0, 5);
}
const Attacks rows{{.name = "drench field",
                    .power = {75, 100, 125},
                    .field = Field::grid,
                    .acting_pose = 0,
                    .floor = {.tile = "obj_drench_tile", .chances = 1},
                    .play = drench_field},
                   {.name = "psycho bubble",
                    .power = {100, 150, 200},
                    .guard = Guard::down,
                    .staged = false,
                    .play = turn_to<bubble>}};
}
