#include <algorithm>

#include "battle/skills/moves.h"

// Two skills that Dereze casts from afar. A vortex or a rift opens at the enemy and strikes 30 frames later.

namespace {
struct Cast {
    Sprite pose, opens;
    double nearer;  // depth of the enemy minus that of the effect; above 0: the effect is in front
    SoundName blow;
};
Script<> cast(Ally& a, const Cast& how, double power) {
    BattleActor& me = a.actor();
    me.pose(how.pose, 0, 1);
    me.xscale = 1;
    co_await reaches(me, 3);
    sound("snd_emphasis_effect");
    co_await reaches(me, 20);
    effect(how.opens, a.target().x, a.target().y, {.depth = a.target().depth - how.nearer});
    Clock clock;
    co_await clock.at(30);
    sound(how.blow);
    shake();
    a.hit(power);
    co_await clock.at(90);
}

// The vortex costs less SP each time it is used in a row, see cost_of().
Script<> vortex(Ally& a) {
    constexpr int most = 3;
    battle.fight.vortex = std::min(battle.fight.vortex + 1, most);
    static constexpr Cast how{"spr_dereze_vortex", "spr_vortex", far_over_him, "snd_cut"};
    co_await cast(a, how, a.power);
}
// The cosmic rift is three times as strong if a party member chose no support skill in this round.
Script<> cosmic_rift(Ally& a) {
    static constexpr Cast how{"spr_dereze_cosmic_rift", "spr_cosmic_rift_effect", -1, "snd_comet"};
    co_await cast(a, how, a.power * (battle.round.no_support ? 3 : 1));
}

const Skills rows{
    {.who = him,
     .number = his::vortex,
     .aim = Aim::staged,
     .stage = {.pose = "spr_murkslayer_left", .still = true},
     .voice = "nva_vortex",
     .play = vortex},
    {.who = him,
     .number = his::cosmic_rift,
     .aim = Aim::staged,
     .stage = {.pose = "spr_murkslayer_left", .still = true},
     .voice = "nva_cosmic_rift",
     .play = cosmic_rift,
     .bonus = Bonus::each_hit},
};
}
