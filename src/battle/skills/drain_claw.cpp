#include "battle/skills/claw.h"

// A claw takes HP from the enemy, and the heroine gets half of the skill's power as HP.
static Script<> drain_claw(Ally& a) {
    ClawLine claw(a, "obj_drain_claw", "obj_drain_claw_anchor");
    co_await claw.swing();
    Blow blow;
    for (int drop = 0; drop < 4; ++drop) {
        if (drop == 1) a.show(blow, a.power);
        if (drop > 0) sound("snd_heal");
        co_await gone(claw.show_drain(drop));
    }
    claw.feed(a.power / 2);
    co_await frames(84);
    a.take(blow);
}
static const Skills rows{{.who = her,
                          .number = hers::drain_claw,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_drain_claw"},
                          .voice = "bva_drain_claw",
                          .play = drain_claw}};
