#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "core/labels.h"

// The heroine and Viriv shoot together, and the heroine gets four shields.
static Script<> double_team_cannon(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    sound("snd_quenby_charging_end_blip");
    sound("snd_viriv");
    const InFront front(a);
    me.pose("spr_zorar_viriv_shoot", 0, 1);
    {
        const Gathering light({me.x + 32, me.y - 18}, front.depth() - 1, ink::violet);
        co_await reaches(me, 24);
    }
    sound("snd_lasershot");
    burst("explosion_15", a.target());
    blow.hit();
    co_await reaches(me, 42);
    me.pose("spr_zorar_shoot", 0, 0);
    blow.deal();
}
static double damage(const ComboInput& c, int) {
    return 100 * c.skill[hers::photon_cannon] + 100 * c.skill[hers::holo_shield] + c.level + 100 * c.combo_ring;
}
static const Combos rows{{.number = 24,
                          .name = 10395,
                          .uses = 135,
                          .recipes = {{hers::photon_cannon, hers::photon_cannon, hers::holo_shield}},
                          .words = {10062},
                          .hits = 1,
                          .damage = damage,
                          .look = {.shields = 4},
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_shoot", .still = true, .column = 320 / 2. - 36, .turns = false},
                          .voice = "bva_double_team_cannon",
                          .opening = Combo::silent,
                          .play = double_team_cannon}};
