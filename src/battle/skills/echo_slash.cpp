#include <algorithm>

#include "battle/skills/moves.h"

// A slash that gets stronger each time it is used in a row, up to a limit.
static Script<> echo_slash(Ally& a) {
    int& echo = battle.fight.echo;
    battle.echo_limit = 2 + a.level;
    echo = std::min(echo, battle.echo_limit);
    BattleActor& me = a.actor();
    sound("snd_lasersword_1");
    me.pose("Zorar_EchoSlash_Blue", 0, me.rate);
    co_await reaches(me, 5);
    effect("spr_echo_slash_effect", a.target().x, a.target().y - 12,
           {.depth = a.target().depth - over_him, .scale = 0.75});
    a.hit(a.power);
    co_await reaches(me, 8);
    me.frame = 8;
    me.rate = 0;
    co_await frames(60);
    ++echo;
}
static const Skills rows{
    {.who = her, .number = hers::echo_slash, .voice = "bva_echo_slash", .weapon = Weapon::saber, .play = echo_slash}};
