#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// The heroine strikes the enemy. Then both party members regain a fifth of their maximum HP. If Dereze has fallen, he
// stands up again, but does not act in this round.
static Script<> revival_rush(Ally& a, ComboBlow& blow) {
    co_await toss(a, "obj_draingrenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    effect("spr_revival_rush_effect", a.target().x, a.target().y, {.depth = a.target().depth - over_him});
    sound("snd_photonfield");
    co_await dash(a);
    blow.hit();
    blow.deal();
    co_await leap_back(a);
    a.go_home();
    battle.party[her].stand();
    sound("snd_heal");
    Handle light;
    for (const Fighter& one : battle.party) {
        if (!one.here()) continue;
        Member& stats = one.stats();
        light = effect("revive", one.body().x, one.body().y, {.depth = one.body().depth - over_him});
        if (stats.hp <= 0) {
            battle.round.of[one.who].revived = true;
            one.stand();
        }
        stats.hp = std::min(std::max(0.0, stats.hp) + whole(stats.hp_max * 0.2), stats.hp_max);
    }
    co_await gone(light);
}
static double damage(const ComboInput& c, int) {
    return 100 * c.skill[hers::gunsaber] + 100 * c.skill[hers::plasma_cage] + c.level + 100 * c.combo_ring;
}
static const Combos rows{{.number = 26,
                          .name = 10397,
                          .uses = 137,
                          .recipes = {{hers::drain_claw, hers::drain_claw, hers::gunsaber}},
                          .words = {10064, 10065},
                          .hits = 1,
                          .damage = damage,
                          .voice = "bva_revival_rush",
                          .opening = Combo::clink,
                          .play = revival_rush}};
