#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// The heroine holds up a moon and throws it at the enemy.
namespace {
struct Moon : Instance {
    bool whole = false, heard = false;
    void start() override { sound("snd_drone"); }
    void step() override {
        if (whole || heard || frame < 6) return;
        heard = true;
        sound("snd_laserbeam2");
    }
    void animation_end() override {
        if (whole) return;
        whole = true;
        pose("cosmic_impact_2", 0, 1);
        y -= 48;
    }
};
const Types types{row<Moon>("obj_cosmic_impact_moon")};

Script<> cosmic_impact(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    me.pose("spr_zorar_arm_up", 0, 0);
    {
        const Prop moon("obj_cosmic_impact_moon", me.x, me.y, a.target().depth - over_him);
        co_await until([&] { return Handle(moon).as<Moon>()->whole; });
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
    sound("snd_explosion_3");
    blow.hit();
    co_await frames(90);
}
double damage(const ComboInput& c, int) { return 200 + c.level + c.hp * 0.5 + 100 * c.combo_ring; }
const Combos rows{{.number = 21,
                   .name = 10392,
                   .uses = 132,
                   .recipes = {{hers::levistone_piercer, hers::levistone_piercer, hers::laser_barrage}},
                   .words = {10058},
                   .hits = 1,
                   .damage = damage,
                   .voice = "bva_cosmic_impact",
                   .opening = Combo::clink,
                   .play = cosmic_impact}};
}
