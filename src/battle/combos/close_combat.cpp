#include <cmath>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// The heroine strikes six times: with fist, blade and foot, and then the same again.
static Script<> close_combat(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    static constexpr SoundName cuts[] = {"snd_cut", "snd_lasersword_1", "snd_synth_laser_2"};
    constexpr double hits[] = {3, 11, 18, 23, 31, 37}, steps[] = {8, 14, 21, 28, 34};
    me.pose("spr_zorar_despawn", 0, 1);
    sound("snd_splash");
    co_await reaches(me, 4);
    me.visible = false;
    const Handle flurry =
        effect("spr_zorar_close_combat", a.target().x, a.target().y, {.depth = a.target().depth - far_over_him});
    for (int i = 0; i < 6; ++i) {
        co_await reaches(flurry, hits[i]);
        sound(cuts[i % 3]);
        blow.hit();
        if (i == 5) break;
        co_await reaches(flurry, steps[i]);
        sound("snd_splash");
    }
    co_await gone(flurry);
    sound("snd_splash");
    battle.turn.words.critical = false;
    me.visible = true;
    me.pose("spr_zorar_respawn", 0, 1);
    co_await reaches(me, 5);
    me.pose("spr_zorar_stance", 0, 0.25);
    blow.deal();
}
static double damage(const ComboInput& c, int hit) {
    if (hit % 3 == 2) return c.power[hers::gunsaber] * (c.critical ? 3 : 2);
    const double power = c.power[hit % 3 == 1 ? hers::gravity_knuckle : hers::astro_kick] +
                         (hit >= 6 ? c.level + 100 * c.combo_ring : 0);
    return std::floor(power * c.times(1.5) + 0.5);
}
static const Combos rows{{.number = 25,
                          .name = 10396,
                          .uses = 136,
                          .recipes = {{hers::astro_kick, hers::gunsaber, hers::gravity_knuckle}},
                          .words = {10063},
                          .hits = 6,
                          .damage = damage,
                          .look = {.critical = ComboHit::three_in_five},
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_stance", .column = 320 / 2. - 36, .turns = false},
                          .voice = "bva_close_combat",
                          .opening = Combo::silent,
                          .play = close_combat}};
