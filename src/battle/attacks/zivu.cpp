#include "battle/attacks/drain.h"
#include "battle/attacks/turning.h"
#include "core/settings.h"
#include "runtime/random.h"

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
Script<> shield_eater(Attacker& t) {
    return drain(t, "spr_shield_eater", [](Attacker& by) {
        constexpr Sprite words[] = {"spr_shield_loss_1", "spr_shield_loss_2", "spr_shield_loss_3"},
                         others[] = {"spr_shield_loss_1_es", "spr_shield_loss_2_es", "spr_shield_loss_3_es"};
        const int shields = rng.one_of({1, 1, 2, 2, 2, 3});
        const BattleActor& body = by.target();
        const bool latin = settings.language == 1 || settings.language == 2;
        create("obj_shield_loss_prompt", body.x, body.y - 32, body.depth - 2222)->sprite =
            (latin ? others : words)[shields - 1];
        int& left = by.victim().stats().shields;
        left = std::max(0, left - shields);
    });
}
const Attacks rows{{.name = "levistone piercer",
                    .power = {50, 100, 200},
                    .guard = Guard::down,
                    .staged = false,
                    .play = turn_to<rock>},
                   {.name = "shield eater", .guard = Guard::hidden, .staged = false, .rest = 0, .play = shield_eater}};
}
