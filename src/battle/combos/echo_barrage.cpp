#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// The heroine cuts the enemy from all sides. After that her Echo Slash has its greatest power, as if she had used that
// skill often in a row.
namespace {
struct Slash : Instance {
    Handle target;
    void start() override {
        xscale = yscale = 0.5;
        alpha = 0.9;
    }
    void step() override {
        angle += 30;
        if (battle.state != State::act) destroy(*this);
        if (!target) return;
        x = glide(x, target->x, 0.1);
        y = glide(y, target->y - 12, 0.1);
    }
};
const Types types{row<Slash>("obj_echo_barrage_slash")};

Script<> echo_barrage(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    battle.fight.echo = battle.echo_limit = 2 + a.level_of(hers::echo_slash);
    me.visible = false;
    sound("snd_synth_laser_2");
    const Handle slash = create("obj_echo_barrage_slash", me.x + 24, me.y - 24, a.target().depth - over_him);
    slash.as<Slash>()->target = a.target();
    constexpr int between = 30, apart = 6;
    for (int cut = 0; cut <= 2 * between / apart; ++cut) {
        const Instance& it = a.target();
        const int side = cut % 2 == 0 ? -1 : 1;
        const Handle image = effect("spr_zorar_gunsaber_slash_2", it.x + 26 * side, it.y + 8 * (cut % 3 - 1),
                                    {.depth = it.depth - over_him, .rate = 2, .alpha = 0.8});
        image->xscale = -side;
        if (cut * apart % between == 0) {
            sound("snd_lasersword_1");
            blow.hit();
        }
        co_await frames(apart);
    }
    me.visible = true;
    battle.party[her].stand();
    co_await frames(30);
    destroy(slash);
    blow.deal();
    co_await frames(60);
}
double damage(const ComboInput& c, int hit) {
    return 30 * std::min(hit, 3) * c.skill[hers::echo_slash] + (hit >= 3 ? c.level + 100 * c.combo_ring : 0);
}
const Combos rows{{.number = 1,
                   .name = 10372,
                   .uses = 112,
                   .recipes = {{hers::echo_slash, hers::echo_slash, hers::echo_slash}},
                   .words = {10032, 10033},
                   .hits = 3,
                   .damage = damage,
                   .voice = "bva_echo_barrage",
                   .opening = Combo::clink,
                   .play = echo_barrage}};
}
