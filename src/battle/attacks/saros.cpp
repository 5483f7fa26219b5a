#include "battle/attacks/common.h"
#include "runtime/random.h"

namespace {
struct Bolt : Instance {
    void step() override {
        if (passed(5)) sound_unless_playing("snd_sparks");
    }
    void animation_end() override { frame = 12, rate = 0; }
};

// Dark bolts over two lanes; then he is beside the member, on the lane where he stands.
Script<> spear_of_justice(Attacker& t) {
    co_await frames(29);
    const int safe = rng.one_of({0, 1, 2});
    co_await burn_lanes(t, "obj_darkbolt", safe, {5, 10}, 12);
    t.release();
    const unsigned lane = row(t.aimed());
    const Hidden away(t.self());
    const Handle strike = create("obj_saros_attack", t.target().x + 24, t.target().y, t.target().depth - 3);
    t.danger(*strike, {.strikes = lane, .live = {7, 9}});
    t.warn(lane);
    sound("snd_appear");
    sound("snd_footstep");
    co_await gone(strike);
}
const Types types{row<Bolt>("obj_darkbolt"), row<Once>("obj_saros_attack")};
const Attacks rows{
    {.name = "spear of justice", .power = {75, 75, 75}, .field = Field::lanes, .rest = 0, .play = spear_of_justice}};
}
