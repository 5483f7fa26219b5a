#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"

// A grenade strikes with fire and water. With a chance of 3 in 4 it also burns and drenches the enemy for three rounds.
static Script<> steam_grenade(Ally& a, ComboBlow& blow) {
    co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    battle.party[her].stand();
    const Instance& at = a.target();
    effect("sge_1", at.x, at.y, {.depth = at.depth - 668});
    effect("sge_2", at.x, at.y, {.depth = at.depth - 667});
    blow.hit();
    if (rng.one_of({1, 1, 1, 0})) {
        a.foe().drenched += 3;
        a.foe().burning += 3;
    }
    co_await frames(30);
    sound("snd_fire");
    for (const Vec& aside : {Vec{-32, 8}, Vec{0, 24}, Vec{32, 8}})
        effect("sge_3", at.x + aside.x, at.y + aside.y, {.depth = at.depth - 6666});
    co_await frames(120);
}
static double damage(const ComboInput& c, int) {
    return 300 * std::max(c.skill[hers::flame_grenade], c.skill[hers::aqua_grenade]) + c.level + 100 * c.combo_ring;
}
static const Combos rows{{.number = 20,
                          .name = 10391,
                          .uses = 131,
                          .recipes = {{hers::aqua_grenade, hers::flame_grenade, hers::flame_grenade},
                                      {hers::aqua_grenade, hers::aqua_grenade, hers::flame_grenade}},
                          .words = {10057},
                          .hits = 1,
                          .damage = damage,
                          .look = {.sound = "snd_fire"},
                          .voice = "bva_steam_grenade",
                          .opening = Combo::clink,
                          .play = steam_grenade}};
