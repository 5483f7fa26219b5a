#include "battle/combos/combo.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// A chain of light tightens around the enemy. It hurts more if the enemy is drenched or burns, and twice as much if the
// player presses the button in time.
static Script<> radiant_chain(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    me.pose("spr_zorar_item_shield", 0, me.rate);
    sound("snd_clink");
    const Instance& at = a.target();
    {
        const Prop before("obj_radiant_chain", at.x, at.y - 12, at.depth - over_him),
            behind("obj_radiant_chain_2", at.x, at.y - 12, at.depth + 1),
            ring("obj_rc_ui", at.x, at.y - 12, at.depth - 555);
        ring->alpha = 0.95;
        const bool own = info(before->sprite).own;  // an owner's chain plays by itself, and alone
        behind->visible = !own;
        for (const Handle chain : {Handle(before), Handle(behind)}) {
            chain->xscale = chain->yscale = 0.5;
            chain->alpha = 0.85;
            if (!own) chain->rate = 0;
        }
        const auto show = [&](int picture) {
            if (!own) before->frame = behind->frame = picture;
        };
        constexpr int runs = 3, pulled = 7;  // pictures: its links run round him, and it is pulled tight
        int age = 0;
        const int in_time = co_await ask(QuickButton{}, [&](const QuickButton&) {
            ++age;
            show(age < 4 * runs ? age / 4 : runs + age / 4 % (pulled - runs));
            if (me.frame < 8) return;
            me.frame = 8;
            me.rate = 0;
        });
        const Foe& foe = a.foe();
        blow.input.factor = (1 + (foe.drenched > 0) + (foe.burning > 0)) * (1 + in_time);
        sound("snd_photonfield");
        age = 0;
        co_await until([&] {
            show(pulled + age / 5);
            return ++age == 25;
        });
    }
    burst("spr_triple_explosion", a.target());
    blow.hit();
    co_await frames(58);
}
static double damage(const ComboInput& c, int) { return (80 + c.level) * c.factor + 40 * c.combo_ring; }
static const Combos rows{{.number = 16,
                          .name = 10387,
                          .uses = 127,
                          .recipes = {{hers::plasma_cage, hers::plasma_cage, hers::plasma_cage}},
                          .words = {10053},
                          .hits = 1,
                          .damage = damage,
                          .best_factor = 6,
                          .look = {.sound = "snd_explosion_3"},
                          .voice = "bva_radiant_chain",
                          .play = radiant_chain}};
