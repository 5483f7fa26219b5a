#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Three waves fly from the heroine's blade. The more SP she has left, the more damage they do.
namespace {
struct Wave : Instance {
    Handle target;
    void step() override {
        if (target) {
            x = glide(x, target->x, 0.1);
            y = glide(y, target->y - 12, 0.1);
        }
        if (battle.state != State::act) destroy(*this);
    }
};
const Types types{row<Wave>("obj_flux_wave_slash")};

Script<> fluxwave(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    battle.fight.echo = battle.echo_limit;
    sound("snd_lasersword_1");
    const auto strike = [&] {
        sound("snd_lasersword_1");
        Wave& wave = create_as<Wave>("obj_flux_wave_slash", me.x + 24, me.y - 24, a.target().depth - over_him);
        wave.target = a.target();
        wave.angle = a.slot == 1 ? 90 : 45;
        blow.hit();
    };
    me.pose("Zorar_EchoSlash_Green", 0, 0.25);
    co_await reaches(me, 2);
    strike();
    me.pose("spr_echo_barrage_green", 0, 0.25);
    co_await reaches(me, 3);
    burst("spr_triple_explosion", a.target(), over_him, 12);
    strike();
    co_await reaches(me, 7);
    strike();
    co_await rest_at(me, 9, 30);
    destroy_all("obj_flux_wave_slash");
    blow.deal();
    battle.party[her].stand();
    co_await frames(90);
}
double damage(const ComboInput& c, int) { return c.sp + c.level + 40 * c.combo_ring; }
const Combos rows{{.number = 11,
                   .name = 10382,
                   .uses = 122,
                   .recipes = {{hers::echo_slash, hers::mirror_blade, hers::mirror_blade}},
                   .words = {10046},
                   .hits = 3,
                   .damage = damage,
                   .voice = "bva_flux_wave",
                   .opening = Combo::clink,
                   .play = fluxwave}};
}
