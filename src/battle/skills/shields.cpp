#include <algorithm>

#include "battle/skills/moves.h"

// The shield skill, which both party members have: Holo Shield for the heroine, Energy Shield for Dereze.
static Script<> raise_shields(Ally& a) {
    static constexpr Sprite poses[] = {"spr_zorar_item_shield", "spr_dereze_item_shield"},
                            glows[] = {"spr_zorar_shield2", "spr_dereze_shield2"};
    const Fighter& member = battle.party[a.who];
    BattleActor& me = a.actor();
    a.gain();
    if (a.who == her) battle.fight.of[her].bonus = 0;  // Dereze keeps a support card's bonus for his next hit
    me.pose(poses[a.who], 0, me.rate);
    effect(glows[a.who], me.x - 16 * member.role().side, me.y - 24, {.depth = me.depth + 1, .alpha = 0.8});
    co_await rest_at(me, 8, 30);
    sound("snd_shield");
    Member& stats = member.stats();
    stats.shields = std::min(stats.shields + 1 + a.level, stats.shields_max);
    co_await rest_at(me, 8, 59);
}
static const Skills rows{
    {.who = her, .number = hers::holo_shield, .aim = Aim::none, .voice = "bva_holo_shield", .play = raise_shields},
    {.who = him, .number = his::energy_shield, .aim = Aim::none, .voice = "nva_energy_shield", .play = raise_shields}};
