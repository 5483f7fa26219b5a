#include "battle/combos/combo.h"
#include "battle/skills/moves.h"
#include "runtime/world.h"

// The heroine is invisible while slashes of light cut the enemy four times. The damage comes once, at the end.
static Script<> tavi_overdrive(Ally& a, ComboBlow& blow) {
    BattleActor& me = a.actor();
    sound("snd_photonfield");
    sky_behind(a.target(), "obj_bg_tavi_overdrive", me);
    me.visible = false;
    co_await frames(20);
    constexpr int cuts = 4;
    for (int cut = 0; cut < cuts; ++cut) {
        const Instance& at = a.target();
        const int side = cut % 2 == 0 ? -1 : 1;
        sound("snd_lasersword_1", 1 + 0.1 * cut);
        effect("spr_zorar_tavi_force_slash", at.x + 34 * side, at.y + 6 * (cut % 3 - 1),
               {.depth = at.depth - 700, .rate = 1.25, .alpha = 0.85})
            ->xscale = -side;
        effect("starlight_slash_effect_2", at.x, at.y - 2, {.depth = at.depth - 800, .rate = 1})->angle = 45 * cut;
        co_await frames(20);  // faster flashes could harm a player sensitive to light
    }
    sound("snd_synth_laser_2");
    burst("spr_triple_explosion", a.target());
    create("obj_particle_stars", a.target().x, a.target().y, a.target().depth - 900);
    blow.hit();
    co_await frames(30);
    me.visible = true;
    me.pose("spr_zorar_stance", 0, 0.25);
}
static double damage(const ComboInput& c, int) { return 12 * (c.level + 25 * c.combo_ring); }
static const Combos rows{{.number = combos::tavi_overdrive,
                          .name = 10400,
                          .uses = 140,
                          .words = {10068, 10069},
                          .hits = 1,
                          .damage = damage,
                          .aim = Aim::staged,
                          .stage = {.pose = "spr_zorar_stance", .column = 320 / 2.},
                          .voice = "bva_tavi_overdrive",
                          .play = tavi_overdrive}};
