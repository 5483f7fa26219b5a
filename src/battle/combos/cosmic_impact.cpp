#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// She holds up a moon and throws it.
static Script<> cosmic_impact(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    me.pose("spr_zorar_arm_up", 0, 0);
    sound("snd_drone");
    {
        const Prop moon("obj_cosmic_impact_moon", me.x, me.y - 48, a.target().depth - over_him);
        co_await reaches(moon, 6);
        sound("snd_laserbeam2");
        co_await reaches(moon, 7.5);
        moon->pose("cosmic_impact_2", 0, 1);
        co_await frames(20);
        me.pose("spr_zorar_throw", 0, 0.25);
        co_await reaches(me, 4);
        sound("snd_heavy_splash");
        const Vec aim{a.target().x, a.target().y - 16};
        co_await until([&] {
            moon->x = glide(moon->x, aim.x, 0.15);
            moon->y = glide(moon->y, aim.y, 0.15);
            return me.frame >= 10;
        });
    }
    battle.party[her].stand();
    burst("spr_triple_explosion", a.target(), 6666, 12);
    effect("explosion_radial_long", a.target().x, a.target().y - 16, {.depth = -9000, .scale = 2});
    sound("snd_explosion_3");
    blow.hit();
    co_await frames(90);
}
static double damage(const ComboInput& c, int) { return 200 + c.level + c.hp * 0.5 + 100 * c.combo_ring; }
static const Combos rows{{.number = 21,
                          .name = 10392,
                          .uses = 132,
                          .recipes = {{hers::levistone_piercer, hers::levistone_piercer, hers::laser_barrage}},
                          .words = {10058},
                          .hits = 1,
                          .damage = damage,
                          .voice = 66,
                          .opening = Combo::clink,
                          .play = cosmic_impact}};
