#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// A beam. Its damage rises by half for each of these states of the enemy: drenched, burning, stunned. The damage is
// halved if the player fails at the prompt ClosingRing.
static Script<> atomic_blaster(Ally& a) {
    battle.fight.echo = 0;
    Clock clock{1};
    co_await clock.at(60);
    const bool in_time = co_await ask(ClosingRing{});
    if (!in_time) a.power = whole(a.power / 2);
    sound("snd_charge2");
    const Handle beam = create("obj_atomic_blaster", a.target().x, a.target().y, -10000);
    co_await reaches(beam, 12);
    sound("snd_bubble");
    co_await reaches(beam, 15);
    sound("snd_heavy_splash");
    shake();
    co_await reaches(beam, 18);
    const Foe& foe = a.foe();
    const int ailments = (foe.drenched > 0) + (foe.burning > 0) + battle.round.foe[a.slot].stunned;
    a.hit(whole(a.power * (1 + 0.5 * ailments)));
    co_await gone(beam);
}
static const Skills rows{{.who = him,
                          .number = his::atomic_blaster,
                          .aim = Aim::staged,
                          .stage = {"spr_dereze_stance"},
                          .voice = "nva_atomic_blaster",
                          .recovery = 75,
                          .play = atomic_blaster,
                          .bonus = Bonus::each_hit,
                          .flashes = false}};
