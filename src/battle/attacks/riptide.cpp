#include "battle/attacks/waves.h"
#include "runtime/random.h"

namespace {
Script<> shark_field(Attacker& t) {
    const Wave sharks{.thing = "obj_shark_attack", .live = between(8, 16), .wait = t.by(std::array{30, 20, 10})};
    const int more = t.tier > 0 ? 2 : 0;
    for (int waves = more + rng.one_of({2, 3, 3, 3, 4}); waves > 0; --waves)
        co_await rise(t, sharks, rng.one_of(wave_patterns));
}
const Attacks rows{{.name = "shark field", .power = {35, 70, 115}, .field = Field::grid, .play = shark_field}};
}
