#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// Under a moonlit sky three long beams strike. The last one is golden.
static Script<> gun_del_mondra(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    sound("snd_charge2");
    const Handle sky = sky_behind(a.target(), "obj_bg_moonlight", me);
    me.pose("spr_gun_del_mondra_effect", 0, 0.5);
    co_await until([&, age = 0]() mutable {
        constexpr int fires = 62;
        if (++age == fires) {
            sound("snd_heavy_splash");
            sound("snd_laserbeam");
        }
        if (blow.hits < 3 && me.frame >= 17 + 10 * blow.hits) {
            if (blow.hits == 2) battle.turn.fire = gait::gold;  // as the last beam
            burst("explosion_15", a.target(), over_him, 12);
            blow.hit();
        }
        return me.frame >= 50;
    });
    fade(sky);
    me.pose("spr_zorar_gun_del_mondra", 0, 1);
}
static double damage(const ComboInput& c, int hit) {
    const int skill = hit == 1 ? hers::soul_gun : hit == 2 ? hers::photon_cannon : hers::moonlight_dive;
    return 80 * c.skill[skill] + (hit >= 3 ? c.level : 0) + 40 * c.combo_ring;
}
static const Combos rows{{.number = 23,
                          .name = 10394,
                          .uses = 134,
                          .recipes = {{hers::photon_cannon, hers::soul_gun, hers::moonlight_dive}},
                          .words = {10061},
                          .hits = 3,
                          .damage = damage,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_gun_del_mondra"},
                          .voice = "bva_gun_del_mondra",
                          .play = gun_del_mondra}};
