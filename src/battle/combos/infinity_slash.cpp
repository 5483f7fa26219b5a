#include "battle/combos/combo.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// The heroine slashes once. Then she slashes again for each press of the button until the time is over.
static Script<> infinity_slash(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    co_await dash(a);
    blow.hit();
    co_await leap_back(a);
    co_await ready_again(a);
    a.meet();
    bool struck = false;
    constexpr int grace = 30;
    co_await ask(Flurry(Button::up, grace), [&](const Flurry& now) {
        if (now.hit && me.rate == 0) {
            me.rate = 2;
            struck = false;
        }
        if (me.frame >= 2 && !struck) {
            struck = true;
            blow.hit();
            battle.turn.words.hits = blow.hits - 1;
        }
        if (me.frame >= 7) {
            me.frame = 0;
            me.rate = 0;
            battle.turn.flash = {};
        }
    });
}
static double damage(const ComboInput& c, int hit) {
    return hit == 1 ? 50 * c.skill[hers::gunsaber] + 50 + 2 * c.level + 50 * c.combo_ring
                    : c.power[hers::gunsaber] + 5 * c.combo_ring;
}
static const Combos rows{{.number = 0,
                          .name = 10371,
                          .uses = 111,
                          .recipes = {{hers::gunsaber, hers::gunsaber, hers::gunsaber}},
                          .words = {10031},
                          .hits = 11,
                          .damage = damage,
                          .voice = "bva_infinity_slash",
                          .opening = Combo::clink,
                          .weapon = Weapon::saber,
                          .play = infinity_slash}};
