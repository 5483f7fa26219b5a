#include "battle/prompts/prompts.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// The heroine slashes once, and once more for each of two buttons that the player presses in time.
static Script<> mirror_blade(Ally& a) {
    static constexpr Sprite looks[] = {"spr_zorar_sword", "spr_zorar_sword_2", "spr_zorar_sword_3"};
    BattleActor& me = a.actor();
    double& slashes = battle.turn.count = 1;
    sound("snd_notice");
    slashes += co_await ask(QuickButton{});
    co_await frames(15);
    slashes += co_await ask(QuickButton{});
    voice("bva_mirror_blade");
    co_await frames(60);
    bring_to_front(a);
    draw_blade(me, "spr_zorar_sword_pose");
    Trail trail{a, "obj_mirror_effect"};
    co_await dash_along(a, 24, 6, trail);
    me.pose(looks[static_cast<int>(slashes) - 1], 0, 0.25);
    Blow blow;
    for (int slash = 0; slash < slashes; ++slash) {
        co_await reaches(me, 1 + 4 * slash);
        sound("snd_synth_laser_2");
        shake();
        a.add(blow, a.power);
    }
    co_await rest_at(me, 3 + 3 * slashes, 60);
    a.take(blow);
}
static const Skills rows{{.who = her,
                          .number = hers::mirror_blade,
                          .aim = Aim::staged,
                          .stage = {"spr_zorar_stance"},
                          .recovery = 30,
                          .weapon = Weapon::blade,
                          .play = mirror_blade,
                          .traced = [] { return battle.turn.count; }}};
