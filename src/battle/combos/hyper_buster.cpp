#include "battle/combos/combo.h"
#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"

// Sets the seven numbers of the slider. The player picks one, and the damage is multiplied by it. Only the first sweep
// of the slider offers 25.
static void fill(NumberSlider& slider) {
    slider.values = {10, 5, 5, 25, 5, 5, 10};
    if (slider.sweeps == 0) return;
    for (int& value : slider.values) value = rng.one_of({5, 10, 15});
}
static Script<> hyper_buster(Ally& a, ComboBlow& blow) {
    const int factor = co_await ask(NumberSlider(fill));
    blow.input.factor = battle.turn.words.factor = factor;
    sound("snd_synth3");
    co_await shoot(a, "spr_charging_2", 0x0000ff);
    blow.hit();
    blow.deal();
}
static double damage(const ComboInput& c, int) {
    return c.power[hers::photon_cannon] * c.factor + c.level + 100 * c.combo_ring;
}
static const Combos rows{{.number = 3,
                          .name = 10374,
                          .uses = 114,
                          .recipes = {{hers::photon_cannon, hers::photon_cannon, hers::photon_cannon}},
                          .words = {10035},
                          .hits = 1,
                          .damage = damage,
                          .best_factor = 25,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_shoot", .still = true, .turns = false},
                          .voice = "Zorar_VA_Hyper_Buster",
                          .opening = Combo::silent,
                          .play = hyper_buster}};
