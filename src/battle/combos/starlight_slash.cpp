#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// The stars gather round him, and one cut takes a quarter of what he has.
static Script<> starlight_slash(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    sound("snd_woop");
    const Handle sky = sky_behind(a.target(), "obj_bg_starlight", a.target());
    constexpr Vec places[] = {{-16, -24}, {16, -24}, {-24, 0}, {24, 0}};
    {
        const Instance& at = a.target();
        const Prop one("obj_starlight_slash_effect_1", at.x + places[0].x, at.y + places[0].y, at.depth + 1),
            two("obj_starlight_slash_effect_1", at.x + places[1].x, at.y + places[1].y, at.depth + 1),
            three("obj_starlight_slash_effect_1", at.x + places[2].x, at.y + places[2].y, at.depth + 1),
            four("obj_starlight_slash_effect_1", at.x + places[3].x, at.y + places[3].y, at.depth + 1);
        double size = 0;
        co_await until([&] {
            size = step_to(size, 0.5, 0.02);
            for (const Prop* star : {&one, &two, &three, &four}) (*star)->xscale = (*star)->yscale = size;
            return size == 0.5;
        });
        co_await frames(45);
        a.meet();
        me.pose("spr_zorar_starlight_slash", 0, 1);
        sound("snd_lasersword_1");
        co_await reaches(me, 2);
    }
    effect("starlight_slash_effect_2", a.target().x, a.target().y, {.depth = a.target().depth - 6667});
    blow.input.target_hp = a.foe().hp;
    blow.hit();
    co_await reaches(me, 7);
    a.go_home();
    battle.party[her].stand();
    co_await frames(60);
    fade(sky);
    co_await frames(60);
}
static double damage(const ComboInput& c, int) { return std::min(c.target_hp * 0.25, 1000.0) + 100 * c.combo_ring; }
static const Combos rows{{.number = 19,
                          .name = 10390,
                          .uses = 130,
                          .recipes = {{hers::gunsaber, hers::mirror_blade, hers::echo_slash}},
                          .words = {10056},
                          .hits = 1,
                          .damage = damage,
                          .look = {.sound = "snd_synth_laser_2"},
                          .voice = 64,
                          .pose = "zorar_starlight_pose",
                          .weapon = Weapon::blade,
                          .play = starlight_slash}};
