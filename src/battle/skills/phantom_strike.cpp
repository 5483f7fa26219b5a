#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/depths.h"
#include "core/effects.h"
#include "runtime/world.h"

// A phantom strikes the enemy, and one more phantom for each of three buttons that the player presses in time. Their
// hits do not fill the combo meter.

namespace {
const Types types{row<Once>("obj_clone_punch")};

Script<> phantom_strike(Ally& a) {
    BattleActor& me = a.actor();
    me.pose("spr_dereze_vortex", 0, 1);
    me.xscale = 1;
    sound("snd_emphasis_effect");
    int phantoms = 1;
    for (int round = 0; round < 3; ++round) {
        if (round > 0) co_await frames(15);
        phantoms += co_await ask(QuickButton{});
    }
    voice("nva_phantom_strike");
    double sum = 0;
    for (int i = 0; i < phantoms; ++i) {
        const int side = i % 2 == 0 ? 1 : -1;
        sound("snd_appear_another");
        const Handle one = create("obj_clone_punch", a.target().x + 32 * side, a.target().y, depths::effects);
        one->xscale = side;
        co_await reaches(one, 9);
        shake();
        sound("snd_synth_laser_2");
        const double amount = a.spared() ? 0 : whole(a.power + (i == 0 ? battle.fight.of[him].bonus : 0));
        sum = a.spared() ? 0 : sum + amount;
        show_total(sum, 1u << a.slot);
        a.foe().hp -= amount;
        if (i == 0) a.share(amount);
        co_await frames(14);
    }
}
const Skills rows{{.who = him,
                   .number = his::phantom_strike,
                   .aim = Aim::staged,
                   .stage = {.pose = "spr_murkslayer_left", .still = true},
                   .play = phantom_strike}};
}
