#include <algorithm>

#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"

// Before the throw the player takes one of four presents. It contains HP, SP, combo meter or power for the grenade.
static void open(Ally& a, int present) {
    Member& me = game.heroine();
    constexpr double hp[] = {10, 20}, sp[] = {10, 20}, meter[] = {5, 10}, power[] = {5, 10, 20, 50};
    if (present < 2)
        me.hp = std::min(me.hp + hp[present], me.hp_max);
    else if (present < 4)
        me.sp = std::min(me.sp + sp[present - 2], me.sp_max);
    else if (present < 6)
        battle.party[her].charge(meter[present - 4]);
    else
        a.power += power[present - 6];
}
static Script<> flame_grenade(Ally& a) {
    co_await frames(19);
    {
        Presents presents;
        const OpenPrompt shown(presents);  // keeps the presents on the screen until the grenade has landed
        co_await answered(presents, [&](const Presents& now) {
            if (now.hit) open(a, now.result);
        });
        voice(spoken::take_this);
        co_await toss(a, "obj_flamegrenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    }
    for (const Sprite fire : {Sprite("fire2"), Sprite("fire1")})
        effect(fire, a.target().x, a.target().y, {.depth = a.target().depth - over_him, .scale = 0.75});
    const double roll = rng.real(1, 100);
    if (roll <= 35 + 5 * a.level) {
        a.foe().burning += 3;
        battle.turn.words.burn = true;
    }
    log_for_owner(decimal(roll));
    log_for_owner(decimal(battle.foes[0].burning));
    sound("snd_fire");
    a.hit(a.power);
    co_await frames(120);
}
static const Skills rows{
    {.who = her, .number = hers::flame_grenade, .voice = "bva_flame_grenade", .play = flame_grenade}};
