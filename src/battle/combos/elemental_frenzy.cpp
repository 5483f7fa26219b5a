#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"

static void rain(const Instance& at, Sprite look, double scale) {
    for (const Vec& aside : {Vec{-32, 8}, Vec{0, 24}, Vec{32, 8}})
        effect(look, at.x + aside.x, at.y + aside.y, {.depth = at.depth - 6666, .scale = scale});
}
// A grenade of fire, water and lightning. With a chance of 1 in 2 it also burns, drenches and stuns the enemy.
static Script<> elemental_frenzy(Ally& a, ComboBlow& blow) {
    co_await toss(a, "obj_elemental_grenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    battle.party[her].stand();
    sound("snd_fire");
    rain(a.target(), "fire2", 0.6);
    blow.hit();
    Clock clock;
    co_await clock.at(60);
    sound("snd_heavy_splash");
    rain(a.target(), "bubbles", 1);
    blow.hit();
    co_await clock.at(120);
    sound("snd_sparks");
    effect("sparks", a.target().x, a.target().y, {.depth = a.target().depth - 668});
    blow.hit();
    co_await clock.at(240);
    if (!rng.one_of({0, 1})) co_return;
    battle.round.foe[a.slot].stunned = true;
    a.foe().drenched += 2;
    a.foe().burning += 2;
}
static double damage(const ComboInput& c, int hit) {
    return 90 * c.skill[hit == 1 ? hers::flame_grenade : hers::aqua_grenade] + c.level + 40 * c.combo_ring;
}
static const Combos rows{{.number = 18,
                          .name = 10389,
                          .uses = 129,
                          .recipes = {{hers::stun_grenade, hers::flame_grenade, hers::aqua_grenade}},
                          .words = {10055},
                          .hits = 3,
                          .damage = damage,
                          .voice = "bva_elemental_frenzy",
                          .opening = Combo::clink,
                          .play = elemental_frenzy}};
