#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// Dereze dashes to the enemy and cuts. The power is halved if the player fails at the prompt ClosingRing. In a boss
// fight, 60 is added to it.
static Script<> antisaber(Ally& a) {
    BattleActor& me = a.actor();
    Clock clock{1};
    co_await clock.at(60);
    bring_to_front(a);
    draw_blade(me, "spr_dereze_sword_pose");
    Trail trail{a, "obj_antisaber_effect"};
    co_await dash_along(a, 24, 4, trail);
    shake();
    sound("snd_clink");
    const bool in_time = co_await ask(ClosingRing{}, [&](const ClosingRing&) { trail.step(); });
    if (!in_time) a.power = whole(a.power / 2);
    constexpr double for_a_boss = 60;
    if (battle.fight.plan.boss != Boss::none && !a.spared()) a.power += for_a_boss;
    me.pose("spr_dereze_antisaber", 0, 0.25);
    effect("spr_antisaber_effect", a.target().x, a.target().y - 12, {.depth = me.depth - blow_over_him});
    sound("snd_clink");
    shake();
    a.hit(a.power);
    co_await rest_at(me, 6, 75);
}
static const Skills rows{{.who = him,
                          .number = his::antisaber,
                          .aim = Aim::staged,
                          .stage = {"spr_dereze_stance"},
                          .voice = "nva_antisaber",
                          .recovery = 0,
                          .weapon = Weapon::blade,
                          .play = antisaber}};
