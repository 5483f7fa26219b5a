#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// Three fists come flying from three sides, and she is the fourth.
static Script<> propulsion_punch(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    struct Fist {
        Kind kind;
        double x, y;
    };
    static constexpr Fist fists[] = {
        {"obj_propulsion_punch", 0, -180}, {"obj_propulsion_punch_2", 0, 165}, {"obj_propulsion_punch_3", -320, -180}};
    co_await frames(20);
    for (const Fist& fist : fists) {
        sound("snd_drone");
        const Vec aim{a.target().x, a.target().y - 16};
        const Prop it(fist.kind, aim.x + fist.x, aim.y + fist.y, a.target().depth - over_him);
        co_await until(it, [&](Instance& one) {
            one.x = step_to(one.x, aim.x, std::fabs(fist.x) / 24);
            one.y = step_to(one.y, aim.y, std::fabs(fist.y) / 24);
            return same(one.x, aim.x) && same(one.y, aim.y);
        });
        sound("snd_synth_laser_2");
        burst("explosion_15", a.target(), 9999, 12);
        blow.hit();
        co_await frames(14);
    }
    const double beside = a.target().x - 48;
    co_await until([&] { return (me.x = glide(me.x, beside, 0.2)) >= beside - 1; });
    me.visible = false;
    const Handle flurry = effect("spr_zorar_blade_gauntlets", beside, a.target().y, {.depth = -8870});
    sound("snd_splash");
    co_await reaches(flurry, 7);
    sound("snd_synth_laser_2");
    burst("spr_triple_explosion", a.target(), 9999, 12);
    blow.hit();
    co_await reaches(flurry, 19);
    battle.turn.words.critical = false;
    me.visible = true;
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
                          .voice = 60,
                          .play = propulsion_punch}};
