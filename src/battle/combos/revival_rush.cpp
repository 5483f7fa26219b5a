#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// What she takes from the enemy brings a fifth back to both, even to him who is down; then he rests for this round.
static Script<> revival_rush(Ally& a, ComboBlow& blow) {
    co_await toss(a, "obj_draingrenade", {a.target().x, a.target().y - 16}, a.target().depth - 666);
    effect("spr_revival_rush_effect", a.target().x, a.target().y, {.depth = a.target().depth - 666});
    sound("snd_photonfield");
    co_await dash(a);
    blow.hit();
    blow.deal();
    co_await leap_back(a);
    battle.party[her].stand();
    sound("snd_heal");
    Handle light;
    for (const Fighter& one : battle.party) {
        if (!one.here()) continue;
        Member& stats = one.stats();
        light = effect("revive", one.body().x, one.body().y, {.depth = one.body().depth - 666});
        if (stats.hp <= 0) {
            battle.round.of[one.who].revived = true;
            one.stand();
        }
        stats.hp = std::min(std::max(0.0, stats.hp) + whole(stats.hp_max * 0.2), stats.hp_max);
    }
    co_await gone(light);
}
static const Combos rows{{.number = combos::revival_rush, .voice = 77, .opening = Combo::clink, .play = revival_rush}};
