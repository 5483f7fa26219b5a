#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// An enemy with few HP left falls at once. The skill does nothing to other enemies.
static Script<> judgement(Ally& a) {
    constexpr double most[] = {200, 250, 300, 400};
    BattleActor& me = a.actor();
    me.pose("spr_dereze_cosmic_rift", 0, 1);
    me.xscale = 1;
    co_await reaches(me, 3);
    sound("snd_comet");
    co_await reaches(me, 20);
    Instance& target = a.target();
    const bool low = a.foe().hp <= most[a.level - 1],
               falls = low && species(a.foe().id).id != foes::necromia;  // Necromia is immune in all tiers
    effect(low ? Sprite("spr_judgement_overlay") : Sprite("spr_judgement_overlay_fail"), target.x, target.y,
           {.depth = target.depth - 1});
    effect(low ? Sprite("spr_judgement_underlay") : Sprite("spr_judgement_underlay_fail"), target.x, target.y,
           {.depth = target.depth + 1});
    // At level 4 an enemy with 351 to 400 HP falls, too, but without fading first.
    const bool fades = falls && a.foe().hp <= 150 + 50 * a.level;
    const Handle it = target;
    Clock clock;
    co_await until([&] {
        if (fades && clock.now >= 90) it->alpha = step_to(it->alpha, 0.1, 0.03);
        return ++clock.now == 120;
    });
    me.pose("spr_dereze_side", 0, 0.25);
    me.xscale = -1;
    it->alpha = 1;
    it->visible = !falls || a.spared();
    if (falls) {
        sound("snd_heavy_splash");
        shake();
        a.fell();
    } else {
        sound("snd_negative");
    }
    co_await frames(30);
}
static const Skills rows{{.who = him,
                          .number = his::judgement,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_murkslayer_left", .still = true},
                          .voice = "nva_judgement",
                          .play = judgement,
                          .traced = [] { return static_cast<double>(battle.turn.target_slot); }}};
