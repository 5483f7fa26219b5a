#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// One cut with the relic sword. Other combos empty the combo meter; this one leaves 30 points in it.
static Script<> guardian_slash(Ally& a, ComboBlow& blow) {
    sound("snd_emphasis_effect");
    sound("snd_notice");
    const Handle cut = effect("spr_guardian_slash", a.target().x, a.target().y, {.depth = a.target().depth - 99999});
    co_await reaches(cut, 17);
    burst("explosion_15", a.target());
    sound("snd_synth_laser_2");
    sound("snd_clink");
    blow.hit();
    blow.deal();
    co_await gone(cut);
}
static double damage(const ComboInput& c, int) {
    return (160 + c.level) * c.skill[hers::relic_sword] + 100 * c.combo_ring;
}
static const Combos rows{{.number = combos::guardian_slash,
                          .name = 10399,
                          .uses = 139,
                          .recipes = {{hers::relic_sword, hers::relic_sword, hers::relic_sword}},
                          .words = {10067},
                          .hits = 1,
                          .damage = damage,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_stance", .column = 320 / 2. - 36, .turns = false},
                          .voice = "bva_guardian_slash",
                          .opening = Combo::silent,
                          .meter = 30,
                          .weapon = Weapon::great_sword,
                          .play = guardian_slash}};
