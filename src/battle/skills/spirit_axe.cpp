#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// Dereze strikes with an axe. The damage is halved unless the player repeats three arrows from memory.
static Script<> spirit_axe(Ally& a) {
    BattleActor& me = a.actor();
    const double place = me.x;
    sound("snd_notice");
    const int repeated = co_await ask(ArrowMemory{});
    if (repeated < 3) a.power /= 2;
    me.pose("spr_spirit_axe_first_frame", 0, 0);
    sound("snd_heavy_splash");
    co_await until([&] { return (me.x = glide(me.x, a.foe().tile->x - 48, 0.2)) > a.foe().tile->x - 49; });
    Blow blow;
    {
        const InFront front(a);
        me.pose("spr_spirit_axe", 0, 0.17);
        sound("snd_notice");
        co_await rest_at(me, 19, 60);
        sound("snd_synth_laser_2");
        shake();
        a.show(blow, a.power);
        co_await rest_at(me, 19, 60);
    }
    me.pose("spr_dereze_stance", 0, 0.25);
    sound("snd_heavy_splash");
    co_await until([&] { return (me.x = glide(me.x, place, 0.2)) < place + 1; });
    a.take(blow);
}
static const Skills rows{{.who = him,
                          .number = his::spirit_axe,
                          .aim = Aim::staged,
                          .stage = {"spr_dereze_stance"},
                          .voice = "nva_spirit_axe",
                          .play = spirit_axe}};
