#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/random.h"
#include "runtime/world.h"

// Three fists hang over the enemy until the player pulls a switch (the prompt Switch). Then they fall.
static Script<> gravity_knuckle(Ally& a) {
    const Vec at{a.target().x, a.target().y};
    sound("snd_notice");
    const std::array<Handle, 3> fists{create("obj_knuckle", at.x - 24, at.y - 56, depths::over_fighters),
                                      create("obj_knuckle", at.x, at.y - 72, depths::over_fighters),
                                      create("obj_knuckle", at.x + 24, at.y - 56, depths::over_fighters)};
    for (const Handle fist : fists) {
        fist->xscale = 0;
        fist->rate = 0;
    }
    for (std::size_t i = 0; i < 3; ++i) {
        const Handle fist = fists[i];
        co_await at_once([fist] {
            if (fist->xscale == 1) return true;
            fist->xscale = step_to(fist->xscale, 1, 0.05);
            return !fist;
        });
        sound(i == 2 ? SoundName("snd_synth1") : SoundName("snd_notice"));
    }
    co_await ask(Switch{});
    sound("snd_drop");
    co_await until([&] {
        if (!fists[0] || fists[0]->y >= at.y) return true;
        for (const Handle fist : fists) fist->y += 4;
        return false;
    });
    for (const Handle fist : fists) destroy(fist);
    shake();
    burst("spr_triple_explosion", a.target());
    const bool critical = a.level == 1   ? rng.one_of({1, 0})
                          : a.level == 2 ? rng.one_of({1, 1, 1, 0, 0})
                                         : rng.one_of({1, 1, 1, 1, 1, 1, 1, 0, 0, 0});
    if (critical) {
        a.power = whole(a.power * 1.5);
        battle.turn.words.critical = true;
    }
    a.hit(a.power);
}
static const Skills rows{{.who = her,
                          .number = hers::gravity_knuckle,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_arm_out"},
                          .voice = "bva_gravity_knuckle",
                          .play = gravity_knuckle}};
