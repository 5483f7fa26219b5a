#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// The heroine fires four times, close to the enemy. Each of nine lights that the player catches with A adds 10 power.
static Script<> soul_gun(Ally& a) {
    BattleActor& me = a.actor();
    sound("snd_woop");
    constexpr double clear_of_the_button = -46;
    const int lights = co_await ask(
        PassingLights{}, [](const PassingLights&) { battle.party[her].bearing().room.x = clear_of_the_button; });
    a.power = whole(a.power + battle.party[her].meter() + 10 * lights);
    for (const bool again : {true, false}) {
        me.pose("spr_zorar_soul_gun", 0, 1);
        for (const double loads : {1, 13}) {
            co_await reaches(me, loads);
            sound("snd_network_divebeam_2");
            co_await reaches(me, loads + 5);
            sound("snd_darkshot");
            shake();
        }
        if (again) co_await played(me);
    }
    a.hit(a.power);
    co_await next;
    me.pose("spr_zorar_soul_gun_frame0", 0, 0);
}
static const Skills rows{{.who = her,
                          .number = hers::soul_gun,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_soul_gun_frame0", .column = 168},
                          .voice = "bva_soul_gun",
                          .play = soul_gun}};
