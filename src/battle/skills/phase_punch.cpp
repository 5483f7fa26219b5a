#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// Dereze strikes without leaving his place. The damage is doubled if the player holds the two shown buttons together.
static Script<> phase_punch(Ally& a) {
    BattleActor& me = a.actor();
    const int right = co_await ask_at_once(HoldPair{});
    sound(right ? SoundName("snd_rps_win") : SoundName("snd_emphasis_effect"));
    me.pose("spr_dereze_phase_punch", 0, 1);
    co_await reaches(me, 10);
    const Instance& target = a.target();
    const EffectLook look{.depth = target.depth - over_him};
    const Handle fist = effect("spr_phase_punch", target.x, target.y, look),
                 other = effect("spr_phase_punch", target.x, target.y, look);
    other->xscale = -1;
    sound("snd_quenby_wormhole_open");
    co_await until(fist, [&](Instance& it) {
        if (me.frame >= 14) {
            me.frame = 14;
            me.rate = 0;
        }
        return it.frame >= 11;
    });
    shake();
    a.hit(a.power * (right ? 2 : 1));
    co_await rest_at(me, 14, 120);
}
static const Skills rows{{.who = him, .number = his::phase_punch, .voice = "nva_phasepunch", .play = phase_punch}};
