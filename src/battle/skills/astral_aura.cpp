#include "battle/skills/moves.h"
#include "painting/paint.h"
#include "runtime/world.h"

// He floats before its flames. An owner's picture shows him, too.
struct AstralAura : Instance {
    void draw(Painter& paint) const override {
        constexpr double floats = 4;
        paint.instance(*this);
        if (!info(sprite).own) paint.instance(battle.party[him].figure(), -floats * xscale);
    }
};
// For some rounds both party members regain HP and get a shield when the round begins, see round_opens().
static Script<> astral_aura(Ally& a) {
    BattleActor& me = a.actor();
    a.gain();
    sound("snd_comet");
    const Handle aura = create("obj_particle_astral_aura", me.x, me.y, me.depth + 1);
    aura->xscale = aura->yscale = 0;
    me.visible = false;
    Clock clock;
    co_await until([&] {
        aura->xscale = aura->yscale = step_to(aura->xscale, 1.5, 0.05);
        return ++clock.now == 60;
    });
    sound("snd_link");
    battle.fight.vital += 2 + a.level;
    battle.fight.regrowth += 2 + a.level;
    co_await until([&] { return (aura->alpha = step_to(aura->alpha, 0, 0.05)) == 0; });
    destroy(aura);
    me.visible = true;
    co_await frames(60);
}
static const Types types{row<AstralAura>("obj_particle_astral_aura")};
static const Skills rows{
    {.who = him, .number = his::astral_aura, .aim = Aim::none, .voice = "nva_astral_aura", .play = astral_aura}};
