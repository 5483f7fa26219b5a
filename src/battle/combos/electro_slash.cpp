#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

static void crackle(const Instance& at, double lower) {
    for (const double side : {1, -1})
        effect("electric_slash", at.x, at.y + lower, {.depth = at.depth - over_him})->xscale = side;
}
// A grenade wraps the enemy in lightning. Then the heroine strikes with her saber, which also stuns the enemy.
static Script<> electro_slash(Ally& a, ComboBlow& blow) {
    co_await toss(a, "obj_grenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    const Instance& at = a.target();
    burst("sparks_purple", at, over_him);
    crackle(at, 12);
    sound("snd_sparks");
    constexpr double ways[][2] = {{-3, -3}, {-3, 0}, {-3, 3}, {3, 3}, {3, 0}, {3, -3}};
    int turn = 0;  // so that no two look alike
    for (const auto& way : ways) {
        const Handle spark = create("obj_electric_purple", at.x, at.y, at.depth - over_him);
        spark->hspeed = way[0];
        spark->vspeed = way[1];
        spark->frame = turn++ % 4;
    }
    co_await dash(a);
    destroy_all("obj_electric_purple");
    crackle(a.target(), 0);
    battle.round.foe[a.slot].stunned = battle.turn.words.stun = true;
    blow.hit();
    blow.deal();
    co_await leap_back(a);
}
static double damage(const ComboInput& c, int) {
    return (c.skill[hers::stun_grenade] - 1) * 80 + 160 + 2 * c.level + 100 * c.combo_ring;
}
static const Combos rows{{.number = 4,
                          .name = 10375,
                          .uses = 115,
                          .recipes = {{hers::stun_grenade, hers::stun_grenade, hers::stun_grenade}},
                          .words = {10036},
                          .hits = 1,
                          .damage = damage,
                          .voice = "bva_electro_slash",
                          .opening = Combo::clink,
                          .weapon = Weapon::saber,
                          .play = electro_slash}};
