#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// The heroine shoots a large ball of water. The enemy is drenched for three rounds.
static Script<> hydro_blaster(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    static constexpr Sprite charging = "spr_hydroblaster_effect";
    const auto lower = [&me] {
        if (me.sprite == charging && me.frame >= 32) me.pose("spr_zorar_hydroblaster", 0, 1);
    };
    me.pose(charging, 0, 1);
    sound("snd_charge2");
    co_await until([&, age = 0]() mutable {
        lower();
        return ++age == 62;
    });
    sound("snd_heavy_splash");
    sound("snd_bubble");
    {
        const Prop ball("obj_hydroball", me.x + 40, me.y, me.depth + 2);
        co_await until(ball, [&](Instance& it) {
            lower();
            return (it.x += 6) >= a.target().x;
        });
    }
    effect("spr_drench_effect", a.target().x, a.target().y, {.depth = a.target().depth - over_him});
    sound("snd_heavy_splash");
    a.foe().drenched += 3;
    blow.hit();
}
static double damage(const ComboInput& c, int) {
    return 250 * c.skill[hers::aqua_grenade] + c.level + 100 * c.combo_ring;
}
static const Combos rows{{.number = 14,
                          .name = 10385,
                          .uses = 125,
                          .recipes = {{hers::aqua_grenade, hers::aqua_grenade, hers::aqua_grenade}},
                          .words = {10050},
                          .hits = 1,
                          .damage = damage,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_hydroblaster"},
                          .voice = "bva_hydro_blaster",
                          .play = hydro_blaster}};
