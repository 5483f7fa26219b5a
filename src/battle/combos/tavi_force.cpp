#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "core/effects.h"
#include "core/labels.h"
#include "runtime/world.h"

// The heroine charges her sword and strikes once.
namespace {
const Types types{row<Once>("obj_particle_stars")};

Script<> tavi_force(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    me.pose("spr_zorar_tavi_sword_charge", 0, 1);
    sound("snd_quenby_charging_no_blip");
    {
        const Prop charge("obj_particle_charging", me.x + 24, me.y - 8, me.depth - 1);
        const Gathering light({me.x + 14, me.y - 30}, me.depth - 2, ink::gold);
        co_await silent("snd_quenby_charging_no_blip");
    }
    a.meet();
    me.pose("spr_zorar_tavi_force_slash", 0, 1);
    co_await reaches(me, 2);
    sound("snd_clink");
    create("obj_particle_stars", a.target().x, a.target().y, a.target().depth - over_him);
    blow.hit();
    co_await reaches(me, 7);
    a.go_home();
    battle.party[her].stand();
    co_await frames(60);
}
double damage(const ComboInput& c, int) { return (5 * c.level + 120) * c.times(1.5) + 100 * c.combo_ring; }
const Combos rows{{.number = combos::tavi_force,
                   .name = 10377,
                   .uses = 117,
                   .words = {10039, 10040},
                   .hits = 1,
                   .damage = damage,
                   .look = {.critical = ComboHit::even},
                   .voice = "Zorar_VA_Tavi_Force_1",
                   .play = tavi_force}};
}
