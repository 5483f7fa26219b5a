#include "battle/skills/moves.h"
#include "runtime/world.h"

// A geyser rises under each enemy that still stands. The damage is divided among these enemies.
static Script<> geyser(Ally& a) {
    BattleActor& me = a.actor();
    a.gain();
    me.pose("spr_dereze_item_shield", 0, me.rate);
    co_await rest_at(me, 8, 30);
    sound("snd_photonfield");
    co_await rest_at(me, 8, 30);
    sound("snd_heavy_splash");
    for (const Foe& foe : battle.foes)
        if (foe.up()) create("obj_particle_geyser", foe.it->x, foe.it->y, depths::in_the_air);
    co_await rest_at(me, 8, 30);
    shake();
    Blow blow;
    a.show_shared(blow, a.power);
    co_await rest_at(me, 8, 89);
    a.take_shared(blow);
    destroy_all("obj_particle_geyser");
}
static const Skills rows{{.who = him, .number = his::geyser, .aim = Aim::none, .voice = "nva_geyser", .play = geyser}};
