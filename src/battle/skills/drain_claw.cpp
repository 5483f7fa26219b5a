#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/paint.h"
#include "runtime/world.h"

// A claw on a line swings over the enemy; caught, he feeds her.

namespace {
struct DrainClaw : Instance {
    Handle target;
    bool above = false;
    double healed = 0;
    void draw(Painter& paint) const override {
        paint.instance(*this);
        if (above) paint.sprite("spr_target_green", 0, target->x, target->y - 24);
        const BattleActor& me = battle.party[her].body();
        if (healed > 0)
            paint.text(std::to_string(static_cast<int>(healed)), me.x + sway(), me.y + 16,
                       loud(Letters::battle_yellow, Side::centre, Side::right));
    }
};
const Types types{row<DrainClaw>("obj_drain_claw")};

Script<> drain_claw(Ally& a) {
    BattleActor& me = a.actor();
    const Vec hand{me.x + 20, me.y - 16};
    const Handle line = create("obj_drain_claw_anchor", hand.x, hand.y, me.depth - 2);
    DrainClaw& claw = create_as<DrainClaw>("obj_drain_claw", hand.x, hand.y, me.depth - 5);
    const Handle it = claw;
    claw.target = a.target();
    line->xscale = 0;
    co_await frames(70);
    effect("smoke_01", hand.x, hand.y, {.depth = me.depth - 5, .alpha = 0.8});
    sound("snd_heavy_splash");
    co_await ask(Claw(hand.x, a.target()), [&](const Claw& now) {
        claw.above = now.above();
        claw.x = hand.x + now.reach;
        line->xscale = now.reach / static_cast<double>(info(line->sprite).width);
    });
    a.shake();
    sound("snd_switch");
    sound("snd_heal2");
    claw.frame = 1, claw.rate = 0;
    effect("drain_effect", claw.x, claw.y, {.depth = claw.depth - 2});
    Blow blow;
    for (int drop = 0; drop < 4; ++drop) {
        if (drop == 1) a.show(blow, a.power);
        if (drop > 0) sound("snd_heal");
        co_await gone(effect("spr_drain", claw.x - 32 * drop, claw.y, {.depth = claw.depth - 1}));
    }
    sound("snd_heal");
    effect("charge", me.x, me.y, {.depth = me.depth - 1, .tint = 0x00ffff});
    Member& stats = game.heroine();
    claw.healed = a.power / 2;
    stats.hp = std::min(stats.hp + claw.healed, stats.hp_max);
    co_await frames(84);
    a.take(blow);
    destroy(line), destroy(it);
}
const Skills rows{
    {.who = her, .number = 8, .aim = Aim::staged, .stage = {"spr_zorar_drain_claw"}, .voice = 47, .play = drain_claw}};
}
