#include "battle/skills/moves.h"

static Script<> aqua_grenade(Ally& a) {
    Clock clock{1};
    co_await clock.at(30);
    co_await toss(a, "obj_aquagrenade", {a.target().x, a.target().y - 16}, a.target().depth - over_him);
    effect("spr_drench_effect", a.target().x, a.target().y, {.depth = a.target().depth - over_him});
    if (chance(30 + 10 * a.level)) {
        a.foe().drenched += 3;
        battle.turn.words.drench = true;
    }
    sound("snd_splash");
    a.hit(a.power);
    co_await frames(120);
}
static const Skills rows{{.who = her, .number = hers::aqua_grenade, .voice = "bva_aqua_grenade", .play = aqua_grenade}};
