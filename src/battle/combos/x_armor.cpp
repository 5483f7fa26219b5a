#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "core/hints.h"
#include "core/state.h"

// The heroine gets seven shields at once and one more at the start of each of the next three rounds. Viriv explains
// this every time.
static Script<> x_armor(Ally& a, ComboBlow&) {
    const BattleActor& me = a.actor();
    Member& stats = game.heroine();
    sound("snd_anchor_action");
    effect("spr_xarmor", me.x, me.y, {.depth = me.depth - 1, .alpha = 0.8});
    co_await raise_arm(a);
    battle.fight.regrowth += 3;
    stats.shields = std::min(stats.shields + 7, stats.shields_max);
    co_await frames(45);
    hint.show(Hint::armour_on);
    co_await next;
}
static const Combos rows{{.number = 2,
                          .name = 10373,
                          .uses = 113,
                          .recipes = {{hers::holo_shield, hers::holo_shield, hers::holo_shield}},
                          .words = {10034},
                          .aim = Aim::none,
                          .voice = "bva_xarmor",
                          .opening = Combo::silent,
                          .counts = false,
                          .play = x_armor}};
