#include <algorithm>

#include "battle/combos/combo.h"
#include "battle/skills/moves.h"

// Stars gather around the enemy, and one cut takes a quarter of the HP that the enemy has left.
static Script<> starlight_slash(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    sound("snd_woop");
    const Handle sky = sky_behind(a.target(), "obj_bg_starlight", a.target());
    {
        const Instance& at = a.target();
        constexpr Kind star = "obj_starlight_slash_effect_1";
        const Prop stars[] = {{star, at.x - 16, at.y - 24, at.depth + 1},
                              {star, at.x + 16, at.y - 24, at.depth + 1},
                              {star, at.x - 24, at.y, at.depth + 1},
                              {star, at.x + 24, at.y, at.depth + 1}};
        double size = 0;
        co_await at_once([&] {
            size = step_to(size, 0.5, 0.02);
            for (const Prop& one : stars) one->xscale = one->yscale = size;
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
                          .voice = "bva_starlight_slash",
                          .pose = "zorar_starlight_pose",
                          .weapon = Weapon::blade,
                          .play = starlight_slash}};
