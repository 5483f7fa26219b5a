#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/world.h"

// Three flying fists strike the enemy from three sides, one after the other. Then the heroine punches, too.
static Script<> propulsion_punch(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    co_await frames(45);
    sound("snd_drone");
    const Vec at{a.target().x, a.target().y}, aim{at.x, at.y - 16};
    const double before_him = a.target().depth - 1;
    const Prop from_above("obj_propulsion_punch", at.x, at.y - 180, before_him),
        from_below("obj_propulsion_punch_2", at.x, at.y + 165, before_him),
        from_behind("obj_propulsion_punch_3", at.x - 320, at.y - 180, before_him);
    for (const Handle fist : {Handle(from_above), Handle(from_below), Handle(from_behind)}) {
        const Vec step{std::fabs(aim.x - fist->x) / 24, std::fabs(aim.y - fist->y) / 24};
        co_await until(fist, [&](Instance& one) {
            one.x = step_to(one.x, aim.x, step.x);
            one.y = step_to(one.y, aim.y, step.y);
            return same(one.x, aim.x) && same(one.y, aim.y);
        });
        destroy(fist);
        sound("snd_synth_laser_2");
        burst("explosion_15", a.target(), far_over_him, 12);
        blow.hit();
        co_await frames(14);
    }
    const double beside = a.target().x - 48;
    co_await until([&] { return (me.x = glide(me.x, beside, 0.2)) >= beside - 1; });
    me.visible = false;
    const Handle flurry = effect("spr_zorar_blade_gauntlets", beside, a.target().y, {.depth = depths::under_effects});
    sound("snd_splash");
    co_await reaches(flurry, 4);
    sound("snd_synth_laser_2");
    co_await reaches(flurry, 7);
    burst("explosion_15", a.target(), far_over_him, 12);
    blow.hit();
    co_await reaches(flurry, 19);
    battle.turn.words.critical = false;
    me.visible = true;
    log_for_owner(decimal(blow.sum));
}
static double damage(const ComboInput& c, int hit) {
    return (hit < 4 ? 70 : 60 + c.level + 100 * c.combo_ring) * c.times(1.5);
}
static const Combos rows{{.number = 15,
                          .name = 10386,
                          .uses = 126,
                          .recipes = {{hers::gravity_knuckle, hers::gravity_knuckle, hers::blade_gauntlets}},
                          .words = {10051, 10052},
                          .hits = 4,
                          .damage = damage,
                          .look = {.critical = ComboHit::even},
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_blade_gauntlets", .still = true},
                          .voice = "bva_propulsion_punch",
                          .play = propulsion_punch}};
