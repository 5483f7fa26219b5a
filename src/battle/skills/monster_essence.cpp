#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// Dereze summons one of four murks, which leaps at the enemy and vanishes. The faster the player presses A, the
// stronger the murk.
static Script<> monster_essence(Ally& a) {
    static constexpr Kind murks[] = {"obj_summon_hyperbee", "obj_summon_riptide", "obj_summon_specter",
                                     "obj_summon_hydravine"};
    BattleActor& me = a.actor();
    me.pose("spr_dereze_vortex", 0, 1);
    me.xscale = 1;
    sound("snd_emphasis_effect");
    const int fill = co_await ask(Mash("spr_me_ui", 60));
    const int rank = fill * 4 <= Mash::full ? 1 : fill * 2 <= Mash::full ? 2 : fill * 4 <= 3 * Mash::full ? 3 : 4;
    co_await frames(45);
    sound("snd_appear_another");
    const Prop murk(murks[rank - 1], me.x + 48, me.y - 24, over_everybody);
    effect("spr_cbar_summon_smoke", murk->x, murk->y, {.depth = murk->depth - 1});
    murk->xscale = -1;
    murk->alpha = 0;
    co_await until([&] { return (murk->alpha = step_to(murk->alpha, 1, 0.05)) == 1; });
    co_await frames(20);
    sound("snd_woop");
    const double beside = a.target().x - 36;
    co_await until([&] {
        murk->y = glide(murk->y, a.target().y, 0.2);
        return (murk->x = glide(murk->x, beside, 0.2)) >= beside - 1;
    });
    shake();
    burst("explosion_15", a.target());
    a.hit(a.power + 15 * rank);
    co_await frames(40);
    co_await until([&] { return (murk->alpha = step_to(murk->alpha, 0, 0.05)) == 0; });
}
static const Skills rows{{.who = him,
                          .number = his::monster_essence,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_murkslayer_left", .still = true},
                          .voice = "nva_monster_essence",
                          .play = monster_essence,
                          .bonus = Bonus::each_hit,
                          .flashes = false}};
