#include <algorithm>

#include "battle/engine/frame.h"
#include "battle/prompts/prompts.h"
#include "painting/paint.h"
#include "runtime/random.h"
#include "runtime/world.h"

// The command "charge": the party member spends the turn on gaining SP. A marker sweeps across seven values, and the
// player stops it on one of them. The values fall with each sweep.

static void deal(NumberSlider& bar) {
    if (bar.sweeps > 0) bar.lowest = std::max(0, bar.lowest - 25);
    for (int& value : bar.values) value = bar.lowest + 5 * rng.whole(0, 5);
}
Script<> charge_turn(Ally& ally) {
    Fighter& me = battle.party[ally.who];
    BattleActor& body = me.body();
    voice(me.role().charge_voice);
    const int lowest = rng.one_of({25, 25, 25, 25, 50, 50, 50, 50, 75});
    NumberSlider bar(deal, lowest);
    const OpenPrompt open(bar);  // stays open until the pose is over, so that the player can see the chosen value
    co_await until([&] { return bar.step(); });
    sound("snd_heal");
    body.pose(me.role().charge, 0, body.rate);
    effect("charge", body.x, body.y, {.alpha = 0.8});
    me.stats().sp = std::min(me.stats().sp_max, me.stats().sp + bar.result);
    Clock clock;
    const double held = me.role().charge_held;
    co_await until([&] {
        if (body.frame >= held - 1) {
            body.frame = held;
            body.rate = 0;
        }
        return ++clock.now >= 58;
    });
    me.stand();
}
