#include "battle/skills/claw.h"

#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/prompts/prompts.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

namespace {
struct SwingingClaw : Instance {
    Handle target;
    bool above = false;
    double fed = -1;
    void draw(Painter& paint) const override {
        paint.instance(*this);
        if (above) paint.sprite("spr_target_green", 0, target->x, target->y - 24);
        const BattleActor& me = battle.party[her].body();
        if (fed >= 0)
            paint.text(digits(fed), me.x + sway(), me.y + 16, loud(Letters::battle_yellow, Side::centre, Side::right));
    }
};
const Types types{row<SwingingClaw>("obj_drain_claw"), row<SwingingClaw>("obj_holo_drain")};
}

ClawLine::ClawLine(Ally& ally, Kind claw, Kind line)
    : ally_(ally),
      hand_{ally.actor().x + 20, ally.actor().y - 16},
      line_(line, hand_.x, hand_.y, ally.actor().depth - 2),
      claw_(claw, hand_.x, hand_.y, ally.actor().depth - 5) {
    line_->xscale = 0;
}
Script<> ClawLine::swing() {
    SwingingClaw& claw = *Handle(claw_).as<SwingingClaw>();
    claw.target = ally_.target();
    Claw prompt(hand_.x, ally_.target());
    const OpenPrompt open(prompt);
    co_await frames(72);
    effect("smoke_01", hand_.x, hand_.y, {.depth = ally_.actor().depth - 5, .alpha = 0.8});
    sound("snd_heavy_splash");
    co_await answered(prompt, [&](const Claw& now) {
        claw.above = now.above();
        claw.x = hand_.x + now.reach;
        line_->xscale = now.reach / static_cast<double>(info(line_->sprite).width);
    });
    shake();
    sound("snd_switch");
    sound("snd_heal2");
    claw.frame = 1;
    claw.rate = 0;
    effect("drain_effect", claw.x, claw.y, {.depth = claw.depth - 2});
}
Handle ClawLine::show_drain(int number) const {
    return effect("spr_drain", claw_->x - 32 * number, claw_->y, {.depth = claw_->depth - 1});
}
void ClawLine::feed(double hp) const {
    const BattleActor& me = ally_.actor();
    Member& stats = game.heroine();
    sound("snd_heal");
    effect("charge", me.x, me.y, {.depth = me.depth - 1, .tint = 0x00ffff});
    stats.hp = std::min(stats.hp + hp, stats.hp_max);
    Handle(claw_).as<SwingingClaw>()->fed = hp;
}
