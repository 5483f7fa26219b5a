#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/tiers.h"

// Dereze strikes once, with half of the skill's power, or with all of it if the player catches all three flying buttons
// with A. Against enemies of the tiers EX and ZX the skill's whole power is added once more.
static Script<> nightingale(Ally& a) {
    BattleActor& me = a.actor();
    sound("snd_notice");
    const bool all = co_await ask(FlyingButtons{}) == 3, higher = a.foe().tier() > tiers::base;
    const InFront front(a);
    me.pose("spr_nightingale", 0, 0.16);
    sound("snd_emphasis_effect");
    co_await rest_at(me, 23, 115);
    sound("snd_synth_laser_2");
    shake();
    Blow blow;
    a.show(blow, a.power * ((all ? 1 : 0.5) + higher));
    co_await rest_at(me, 23, 35);
    me.pose("spr_dereze_stance", 0, 0.25);
    a.take(blow);
}
static const Skills rows{{.who = him,
                          .number = his::nightingale,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_dereze_stance", .column = 136},
                          .voice = "nva_nightingale",
                          .play = nightingale}};
