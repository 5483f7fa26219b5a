#include "battle/attacks/turning.h"

namespace {
// Rocks in three rows; the upper ones sink and the lower ones rise on their way.
void rock(Attacker& t, int number, int side) {
    static constexpr Tiers<Sprite> looks{"spr_levistone_piercer_rock_boss", "spr_levistone_piercer_rock_boss",
                                         "spr_levistone_piercer_rock_boss_zx"};
    constexpr double heights[] = {-16, -61, 29}, sinks[] = {0, 1, -1}, tilts[] = {0, 15, -15};
    const int row = number == 19 ? 0 : number % 3;
    const double speed = t.by(std::array{4, 5, 6}), drift = t.by(std::array{1.1, 1.2, 1.3});
    Comer& it = come(t, "obj_levistone", {180, heights[row]}, side, {speed, sinks[row] * drift});
    it.sprite = t.by(looks);
    it.angle = tilts[row] * side;
}
const Attacks rows{{.name = "levistone piercer",
                    .power = {50, 100, 200},
                    .guard = Guard::down,
                    .staged = false,
                    .play = turn_to<rock>}};
}
