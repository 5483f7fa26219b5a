#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"

// Sets the seven numbers of the slider. The power of the photon cannon is multiplied by the one that the player picks.
static void deal(NumberSlider& slider) {
    if (slider.sweeps == 0) {
        for (const std::size_t i : {0, 1, 5, 6}) slider.values[i] = rng.one_of({1, 2});
        slider.values[2] = slider.values[4] = 1;
        slider.values[3] = 3;
    } else {
        for (int& value : slider.values) value = rng.one_of({1, 1, 1, 2, 2, 3});
    }
}
static Script<> photon_cannon(Ally& a) {
    const int factor = co_await ask(NumberSlider(deal));
    battle.turn.words.factor = factor;
    sound("snd_synth3");
    co_await shoot(a, "spr_charging", factor == 3 ? 0x00ffff : 0xffffff);
    shake();
    a.hit(a.power * factor);
}
static const Skills rows{{.who = her,
                          .number = hers::photon_cannon,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_shoot", .still = true},
                          .voice = "bva_photon_cannon",
                          .play = photon_cannon}};
