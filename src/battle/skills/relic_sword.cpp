#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"

// One blow with the relic sword. The damage is a quarter higher if the player presses the shown button in time.
static Script<> relic_sword(Ally& a) {
    BattleActor& me = a.actor();
    sound("snd_emphasis_effect");
    const bool in_time = co_await ask(QuickButton{});
    if (in_time) a.power *= 1.25;
    const InFront front(a);
    draw_blade(me, "spr_zorar_sword_pose");
    co_await until([&] { return (me.x = glide(me.x, a.foe().tile->x - 36, 0.2)) >= a.foe().tile->x - 37; });
    me.pose("spr_zorar_sword", 0, 0.25);
    co_await reaches(me, 2);
    sound("snd_synth_laser_2");
    const Handle arc =
        effect("spr_relic_swing_yellow_guardia", me.x, me.y - 16, {.depth = a.target().depth - far_over_him});
    arc->xscale = -1;
    burst("explosion_15", a.target());
    shake();
    a.hit(a.power);
    co_await rest_at(me, 6, 30);
}
static const Skills rows{{.who = her,
                          .number = hers::relic_sword,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_stance"},
                          .voice = "bva_relic_sword",
                          .weapon = Weapon::blade,
                          .play = relic_sword}};
