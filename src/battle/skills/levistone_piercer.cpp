#include <algorithm>

#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

// The heroine hurls a rock at the enemy. The player chooses how many shields to spend on its power.
static Script<> levistone_piercer(Ally& a) {
    BattleActor& me = a.actor();
    int& shields = game.heroine().shields;
    const double each = 5 + 5 * a.level;
    sound("snd_notice");
    const int spent = co_await ask(ShieldCounter(std::min(shields, 10), a.power, each));
    shields -= spent;
    a.power = whole(a.power + each * spent);
    log_for_owner(decimal(a.power));
    const Handle rock = create("obj_zrock_battle", me.x + 48, a.target().y + 8, depths::over_fighters);
    rock->alpha = 0;
    sound("snd_photonfield");
    co_await until(rock, [&](Instance& it) {  // the rock rises and fades in
        it.alpha = step_to(it.alpha, 1, 0.05);
        it.y = step_to(it.y, a.target().y - 16, 0.8);
        return same(it.y, a.target().y - 16);
    });
    sound("snd_woop");
    double speed = -2;  // px a frame; the rock first moves back, then faster and faster towards the enemy
    co_await until(rock, [&](Instance& it) {
        it.angle -= 12;
        it.x += speed = std::min(speed + 0.4, 10.0);
        return it.x >= a.target().x - 8;
    });
    destroy(rock);
    sound("snd_explosion_3");
    burst("spr_triple_explosion", a.target());
    shake();
    a.hit(a.power);
}
static const Skills rows{{.who = her,
                          .number = hers::levistone_piercer,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_arm_out"},
                          .voice = "bva_levistone_piercer",
                          .play = levistone_piercer}};
