#include "battle/skills/moves.h"

// Dereze glides up to the enemy and strikes with the great sword. The skill costs more SP the next time, see cost_of().
static Script<> excalibur(Ally& a) {
    BattleActor& me = a.actor();
    ++battle.fight.excalibur;
    Clock clock{1};
    co_await clock.at(60);
    bring_to_front(a);
    draw_blade(me, "spr_excalibur_pose");
    co_await until([&] {
        if (me.x >= a.foe().tile->x - 64) return true;
        me.x += 6;
        return false;
    });
    me.pose("spr_excalibur", 0, 0.25);
    sound("snd_notice");
    co_await reaches(me, 10);
    effect("explosion_15", a.target().x, a.target().y - 12, {.depth = me.depth - blow_over_him});
    sound("snd_synth_laser_2");
    shake();
    Blow blow;
    a.show(blow, a.power);
    co_await rest_at(me, 21, 75);
    a.take(blow);
}
static const Skills rows{{.who = him,
                          .number = his::excalibur,
                          .aim = Aim::staged,
                          .stage = {"spr_dereze_stance"},
                          .voice = "nva_excalibur",
                          .recovery = 0,
                          .weapon = Weapon::great_sword,
                          .play = excalibur,
                          .bonus = Bonus::each_hit,
                          .flashes = false}};
