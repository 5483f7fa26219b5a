#include "battle/combos/combo.h"
#include "battle/skills/claw.h"
#include "core/state.h"

// A claw of light drains the enemy three times. Then the heroine gets 20 HP for each of her shields.
static Script<> holo_drain(Ally& a, ComboBlow& blow) {
    ClawLine claw(a, "obj_holo_drain", "obj_holo_drain_anchor");
    co_await claw.swing();
    const Instance& at = claw.claw();
    const Prop string("obj_particle_drainstring", at.x, at.y - 2, at.depth - 1);
    string->xscale = string->yscale = 0.75;
    constexpr Kind ball = "obj_particle_holo_drain";
    const Prop balls[] = {{ball, at.x - 6, at.y - 6, at.depth},
                          {ball, at.x - 6, at.y + 6, at.depth},
                          {ball, at.x + 6, at.y - 6, at.depth},
                          {ball, at.x + 6, at.y + 6, at.depth}};
    for (int i = 0; i < 4; ++i) {
        constexpr double angles[] = {-45, 45, -135, 135};
        balls[i]->xscale = balls[i]->yscale = 0.5;
        balls[i]->tint = 0xffff00;
        balls[i]->angle = angles[i];
    }
    co_await gone(claw.show_drain(0));
    for (int drain = 1; drain <= 3; ++drain) {
        blow.hit();
        co_await gone(claw.show_drain(drain));
    }
    claw.feed(20 * game.heroine().shields);
    shake();
    co_await frames(114);
    blow.deal();
}
static double damage(const ComboInput& c, int) { return c.level + 15 * c.shields + 40 * c.combo_ring; }
static const Combos rows{{.number = combos::holo_drain,
                          .name = 10381,
                          .uses = 121,
                          .recipes = {{hers::holo_shield, hers::holo_shield, hers::drain_claw}},
                          .words = {10045},
                          .hits = 3,
                          .damage = damage,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_drain_claw"},
                          .voice = "bva_holo_drain",
                          .play = holo_drain}};
