#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// Up, and down on the enemy in a spin; each press while she points at him is one more hit.
static Script<> moonlight_dive(Ally& a) {
    BattleActor& me = a.actor();
    const Vec floor{me.x, me.y}, at{a.target().x, a.target().y};
    constexpr double high = 196, spins_at = 64;
    effect("hits_2", me.x, me.y, {.depth = -500});
    me.pose("spr_zorar_jet_1_right", 0, 1);
    co_await at_once([&] {
        me.x += 2, me.y -= 3;
        return me.y <= at.y - high;
    });
    me.pose("spr_moonlight_dive_zorar", 0, 1);
    me.x = at.x, me.y = at.y - spins_at;
    Blow blow;
    co_await ask(Spin(a.target()), [&](const Spin& now) {
        me.angle = now.figure();
        if (!now.hit) return;
        a.shake();
        a.add(blow, a.power);
        effect("flash1", at.x, at.y - 16, {.depth = -9999});
    });
    me.pose("spr_zorar_jet_1_right", 0, 1);
    me.x = floor.x, me.y = floor.y - high, me.angle = 0;
    co_await until([&] { return (me.y += 4) > floor.y; });
    effect("hits_2", me.x, me.y, {.depth = -500});
    me.pose("spr_zorar_stance", 0, 0.25);
    a.take(blow);
    battle.turn.flash = {};
}
static const Skills rows{
    {.who = her, .number = 6, .aim = Aim::staged, .stage = {"spr_zorar_stance"}, .voice = 43, .play = moonlight_dive}};
