#include "battle/skills/moves.h"
#include "painting/paint.h"
#include "runtime/world.h"

// The heroine flies up on her jets, kicks through the enemy, and lands at her own place from above.

namespace {
struct KickImage : Instance {  // draws the heroine in front of all other figures
    void step() override {
        if (battle.state != State::act) destroy(*this);
    }
    void draw(Painter& paint) const override { paint.instance(battle.party[her].body()); }
};

Script<> astro_kick(Ally& a) {
    BattleActor& me = a.actor();
    const Vec at{a.target().x, a.target().y};
    burst("explosion_radial2", me);
    sound("snd_activate_new");
    me.pose("spr_zorar_jet_1_right", 0, 1);
    co_await at_once([&] {
        me.x = glide(me.x, at.x - 128, 0.1);
        me.y = glide(me.y, at.y - 32, 0.1);
        return me.y < at.y - 31;
    });
    me.pose("spr_zorar_astro_kick");
    me.x = at.x - 128;
    me.y = at.y - 32;
    const Handle image = create("obj_zorar_astro_kick", me.x, me.y, over_everybody);
    burst("explosion_radial2", me);
    sound("snd_synth_laser_2");
    int trail = 0;
    co_await until([&] {
        if (++trail % 3 == 0) create("obj_particle_astro_kick", me.x, me.y, image->depth + 99);
        if (me.y >= at.y) return true;
        me.x += 4;
        me.y += 1;
        return false;
    });
    me.pose("spr_zorar_jet_1_right", 0, 0.25);
    shake();
    burst("explosion_15", a.target());
    Blow blow;
    a.show(blow, a.power);
    co_await at_once([&] {
        me.x += 4;
        me.y -= 1;
        return me.x >= at.x + 128;
    });
    const Vec floor{battle.party[her].tile->x, battle.party[her].tile->y};
    me.x = floor.x;
    me.y = floor.y - 196;
    co_await until([&] {
        if (me.y > floor.y) return true;
        me.y += 4;
        return false;
    });
    effect("hits_2", me.x, me.y, {.depth = -500});
    me.pose("spr_zorar_stance", 0, 0.25);
    a.take(blow);
    battle.turn.flash = {};
}

const Types types{row<KickImage>("obj_zorar_astro_kick")};
const Skills rows{{.who = her,
                   .number = hers::astro_kick,
                   .aim = Aim::staged,
                   .stage = {"spr_zorar_stance"},
                   .voice = "bva_astro_kick",
                   .play = astro_kick}};
}
