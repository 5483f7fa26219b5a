#include <algorithm>

#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/chapters.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

// The species of the bosses and of the enemies who fight beside them.

// Draws Saros. In his base tier he does not blink when he is hurt; in the higher tiers, as Chaos Saros, he does.
static void saros(const Enemy& he, Painter& paint) {
    if (he.tier() > tiers::base) return he.draw_as(paint, he.shown());
    const bool side = battle.turn.shows_pose, struck = battle.state == State::act;
    const Sprite look = !side || battle.state == State::act_2 ? Sprite("spr_saros_idle")
                        : struck                              ? Sprite("spr_saros_side_idle_player_phase")
                                                              : Sprite("spr_saros_side_idle");
    Enemy calm = he;
    calm.tint = 0xffffff;
    calm.draw_as(paint, look);
}

// Draws the Murk Slayer. Until the end of the story he looks the same in all tiers. In the pose `held` his sprite
// stands still, in `drawn` it shows its next frame every 30 frames of the game.
static void murk_slayer(const Enemy& he, Painter& paint) {
    constexpr Tiers<Sprite> idle = "spr_murkslayer_idle",
                            struck{"spr_murkslayer_side_playerphase", "spr_murkslayer_side_ex",
                                   "spr_murkslayer_side_zx"},
                            acting[] = {
                                "spr_murkslayer_side",
                                {"spr_dereze_stance_idle", "spr_phase_mode_attack_1", "spr_phase_mode_attack_1_zx"},
                                "spr_dereze_sword_pose",
                                "spr_dereze_sword"};
    constexpr int held = 3, drawn = 4;
    const std::size_t tier = game.story < story::the_end ? 0 : he.tier();
    const int pose = battle.turn.acting_pose;
    if (he.acts() && pose >= held) {
        const double picture = pose == drawn ? std::min(6, he.acted / 30) : 0;
        return paint.sprite(acting[pose - 1][tier], picture, he.x, he.y,
                            {.yscale = he.yscale, .alpha = he.alpha, .tint = he.tint});
    }
    const bool hit = battle.state == State::act && battle.turn.shows_pose && he.targeted;
    he.draw_as(paint, he.acts() ? acting[pose - 1][tier] : hit ? struck[tier] : idle[tier]);
}

// Draws Rozir with a star above each shoulder.
static void rozir(const Enemy& she, Painter& paint) {
    constexpr Tiers<Sprite> star = "spr_holostar";
    for (const double side : {-20, 20})
        paint.sprite(star[she.tier()], she.frame, she.x + side, she.y - 28,
                     {.xscale = she.xscale, .yscale = she.yscale, .alpha = she.alpha, .tint = she.tint});
    she.draw_as(paint, she.sprite);
}
namespace {
struct Rozir : Enemy {
    void animation_end() override {
        if (sprite == "spr_rozir_attack") pose("spr_rozir_idle");
        if (sprite == "spr_rozir_attack_zx") pose("spr_rozir_idle_zx");
    }
};
const Types types{row<Rozir>("obj_bm_rozir"), row<Rozir>("obj_bm_rozir_ex"), row<Rozir>("obj_bm_rozir_zx")};
}

// clang-format off
static const Bestiary bosses{
    {.id = foes::lumiknight, .name = 9875, .type = "obj_bm_lumiknight", .hp = {280, 340, 380}, .exp = {26, 39, 52},
     .seen = 165, .dies = "snd_death_lumiknight", .attacks = "soul eater, 3 cutting edge",
     .idle = "spr_lumiknight_idle", .targeted = "spr_lumiknight_side_idle", .acting = {as_set}},
    {.id = foes::ravager, .name = 12080, .type = "obj_bm_ravager", .hp = {220, 240, 260}, .exp = {30, 45, 60},
     .seen = 179, .dies = "snd_death_man", .attacks = "photon blade, micro bomb",
     .idle = "spr_ravager_idle", .targeted = "spr_ravager_side_idle",
     .acting = {"spr_ravager_side_idle", "spr_ravager_side_idle"}, .ability = Ability::sabotage},
    {.id = foes::ravager_leader, .name = 130004, .type = "obj_bm_ravager_boss", .hp = {400, 440, 480},
     .exp = {100, 150, 200}, .seen = 179, .dies = "snd_death_man", .attacks = "2 photon blade, micro bomb, 2 raid wing",
     .idle = "spr_ravager_boss_idle", .targeted = "spr_ravager_boss_side_idle",
     .acting = {"spr_ravager_boss_side_idle", "spr_ravager_boss_side_idle"}, .ability = Ability::sabotage},
    {.id = foes::corruptoid, .name = 11061, .type = "obj_bm_corruptoid", .hp = {240, 270, 300},
     .exp = {50, 75, 100}, .seen = 180, .dies = "snd_death_corruptoid", .attacks = "sentry slash",
     .idle = {"spr_corruptoid_idle", "spr_corruptoid_ex_idle", "spr_corruptoid_zx_idle"},
     .targeted = {"spr_corruptoid_side_idle", "spr_corruptoid_ex_side_idle", "spr_corruptoid_zx_side_idle"},
     .acting = {as_set}, .ability = Ability::regrowth},
    {.id = foes::chronos, .name = 9877, .type = "obj_bm_chronos", .hp = {220, 230, 240}, .exp = {90, 110, 140},
     .seen = 171,
     .dies = "snd_death_chronos", .size = 6, .weight = 1.8,
     .attacks = "feint dash, crystal anguish, lightning, laser beam",
     .idle = "spr_murk_chronos_idle", .targeted = "spr_murk_chronos_side",
     .acting = {as_set, "spr_murk_chronos_side", as_set}},
    {.id = foes::saros, .name = 9876, .type = "obj_bm_saros", .hp = {999, 1000, 1200},
     .exp = {80, 120, 160}, .seen = 170, .attacks = "spear of justice, armor up",
     .higher_attacks = "chemical flurry, 2 phantom spear, seal of Saros",
     .idle = {"spr_saros_idle", "spr_chaos_saros_idle", "spr_chaos_saros_idle_zx"},
     .targeted = {"spr_saros_side_idle", "spr_chaos_saros_side_idle", "spr_chaos_saros_side_idle_zx"},
     .acting = {as_set, {"spr_saros_side_idle", "spr_chaos_saros_side_idle", "spr_chaos_saros_side_idle_zx"}, as_set},
     .paint = saros},
    {.id = foes::murk_slayer, .name = 9878, .type = "obj_bm_murkslayer", .hp = {180, 270, 290},
     .exp = {140, 170, 200}, .seen = 172, .attacks = "phase punch, samurai ki, photon field, murk buster",
     .idle = "spr_murkslayer_idle", .targeted = "spr_murkslayer_side", .ability = Ability::iron_will,
     .able_from = 1, .able_since = story::the_end, .paint = murk_slayer},
    {.id = foes::rozir, .name = 9879, .type = "obj_bm_rozir", .hp = {1150, 1500, 1900}, .exp = {100, 140, 180},
     .seen = 173, .attacks = "star beam, buzzsaw boomerang, holo flurry",
     .idle = {"spr_rozir_idle", "spr_rozir_idle", "spr_rozir_idle_zx"},
     .ghost = {"spr_rozir_idle", "spr_rozir_idle", "spr_rozir_idle"}, .paint = rozir},
    {.id = foes::vavor, .name = 9880, .type = {"obj_bm_vavor_ex", "obj_bm_vavor_ex", "obj_bm_vavor_zx"},
     .hp = {250, 255, 300}, .exp = {35, 40, 70}, .seen = 174, .attacks = "bullet punch, drone flurry",
     .idle = {"spr_vavor_idle", "spr_vavor_idle", "spr_vavor_idle_zx"},
     .targeted = {"spr_vavor_side_idle", "spr_vavor_side_idle", "spr_vavor_side_idle_zx"}, .acting = {as_set},
     .ghost = "spr_vavor_idle"},
    {.id = foes::revaze, .name = 9881, .type = {"obj_bm_melody_ex", "obj_bm_melody_ex", "obj_bm_melody_zx"},
     .hp = {250, 255, 300}, .exp = {35, 40, 70}, .seen = 175, .attacks = "spinring, plasma cage",
     .idle = {"spr_melody_idle", "spr_melody_idle", "spr_melody_idle_zx"},
     .targeted = {"spr_melody_side_idle", "spr_melody_side_idle", "spr_melody_side_idle_zx"}, .acting = {as_set},
     .ghost = "spr_melody_idle"},
    {.id = foes::zivu, .name = 9882, .type = {"obj_bm_zivu_ex", "obj_bm_zivu_ex", "obj_bm_zivu_zx"},
     .hp = {250, 255, 300},
     .exp = {35, 40, 70}, .seen = 176, .attacks = "3 rumble blast, 2 levistone piercer, shield eater",
     .idle = {"spr_zivu_idle", "spr_zivu_idle", "spr_zivu_idle_zx"},
     .targeted = {"spr_zivu_side_idle", "spr_zivu_side_idle", "spr_zivu_side_idle_zx"}, .acting = {as_set},
     .ghost = "spr_zivu_idle"},
    {.id = foes::guardia, .name = 9883, .type = "obj_bm_guardia", .hp = {800, 1150, 1300}, .exp = {160, 200, 240},
     .seen = 177, .size = 6, .weight = 2.4, .attacks = "relic sword, telekinesis, cosmic rift",
     .idle = "spr_guardia_idle", .targeted = "spr_guardia_side_idle", .acting = {as_set}},
    {.id = foes::chaos, .name = 9884, .type = "obj_bm_chaos", .hp = {1100, 1200, 1210}, .exp = {120, 150, 180},
     .seen = 178, .size = 6, .weight = 2.4,
     .attacks = "quantum flurry, 2 resonance wave, 2 ultimate chaos, seal of Chaos",
     .idle = "spr_chaos_idle", .targeted = "spr_chaos_side_idle", .acting = {as_set, "spr_chaos_side_idle", as_set}},
    {.id = foes::necromia, .name = 11060, .type = "obj_bm_necromia", .hp = {1200, 1500, 1800}, .exp = {150, 225, 300},
     .seen = 181, .size = 6, .weight = 1.5, .attacks = "mind crush, 2 necro blast",
     .idle = {"spr_necromia_idle", "spr_necromia_ex_idle", "spr_necromia_zx_idle"},
     .targeted = {"spr_necromia_side_idle", "spr_necromia_ex_side_idle", "spr_necromia_zx_side_idle"},
     .acting = {as_set}, .ability = Ability::undying},
};
