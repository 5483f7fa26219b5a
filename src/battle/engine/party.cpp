#include <algorithm>

#include "battle/engine/enemy.h"
#include "battle/engine/form.h"
#include "battle/hud/hud.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/state.h"
#include "core/texts.h"
#include "painting/paint.h"
#include "runtime/world.h"

// clang-format off
static constexpr Role roles[] = {
    {.side = -1, .pounce = "spr_zorar_pounce", .ready = "spr_zorar_draw_saber", .stance = "spr_zorar_battle_stance",
     .guard = "spr_zorar_stance", .step = "spr_zorar_move", .shield = "spr_zorar_shielding",
     .bubble = "spr_zorar_shield", .recoil = "spr_shield_recoil", .hurt = "spr_zorar_hurt",
     .dying = "spr_zorar_dying", .cheer = "spr_zorar_victory", .charge = "spr_zorar_charge",
     .shield_from = 10, .shield_held = 10, .charge_held = 10, .charge_voice = "bva_charge",
     .hurt_voices = {21, 22, 23, 24, 25, 26, 27}},
    {.side = 1, .pounce = "spr_dereze_pounce", .ready = "spr_dereze_battlestart", .stance = "spr_dereze_battle_stance",
     .guard = "spr_dereze_stance", .step = "spr_dereze_move", .shield = "spr_dereze_shielding",
     .bubble = "spr_dereze_shield", .recoil = "spr_shield_recoil2", .hurt = "spr_dereze_hurt",
     .dying = "spr_dereze_dying", .cheer = "spr_dereze_victory", .charge = "spr_dereze_charge",
     .shield_from = 20, .shield_held = 21, .charge_held = 12, .charge_voice = "nva_charge",
     .hurt_voices = {112, 113, 114, 115, 116}}};
// clang-format on

const Role& Fighter::role() const { return roles[who]; }
Member& Fighter::stats() const { return game.party[who]; }
bool Fighter::here() const { return who == her || game.dereze_here; }
BattleActor& Fighter::body() const {
    BattleActor* it = actor.as<BattleActor>();
    return it ? *it : nobody<BattleActor>();
}
const Instance& Fighter::figure() const {
    if (who == him && phase_form) return *phase_form;
    return body();
}
Bearing& Fighter::bearing() const { return battle.fight.of[who].bearing; }
double Fighter::meter() const { return who == her ? game.combo_meter : flag(flags::his_meter); }
void Fighter::charge(double much) const {
    if (who == her)
        game.combo_meter = std::clamp(game.combo_meter + static_cast<int>(much), 0, game.combo_meter_max);
    else
        flag(flags::his_meter) = std::clamp(flag(flags::his_meter) + much, 0.0, 100.0);
}

void BattleActor::step() {
    if (who < 0 || game.mode != Mode::battle) return;
    const Role& role = roles[who];
    if (game.party[who].hp > 0) return;
    if (sprite != role.dying) pose(role.dying, 0, 0.125);
    if (frame >= 7) {  // the animation of a fallen party member stops at its last frame
        frame = 8;
        rate = 0;
    }
}
void BattleActor::draw(Painter& paint) const {
    if (who < 0) return Instance::draw(paint);
    if (battle.turn.field != Field::none && battle.target == who) paint.sprite("spr_battle_footing", 0, x, y);
    Instance seen = *this;
    if (rate == 0 && game.party[who].hp > 0) {  // who holds a pose breathes, and faster after a hit
        constexpr double deep = 0.015, calm = 14, quick = 7;
        seen.yscale *= 1 + deep * maths::sin(static_cast<double>(frames_run()) / (hurt ? quick : calm) + who);
    }
    battle.fight.of[who].bearing.draw(paint, seen);
}
void BattleActor::draw_end(Painter& paint) const {
    if (who < 0) return;
    battle.fight.of[who].bearing.draw_over(paint, {x, y - info(sprite).y});
    constexpr int miss = 10423;
    const auto over = [&](const std::string& words, double size) {
        paint.text(words, x + sway(), y - 32, loud(Letters::battle, Side::centre, Side::right, size));
    };
    if (battle.round.missed && battle.target == who) over(text(miss), 1);
    if (hurt) over(digits(damage), 0.75);
}
Vec BattleActor::drawn_aside() const { return who < 0 ? Vec{} : battle.fight.of[who].bearing.aside(); }
void BattleActor::shine(GlowMap& glow) const {
    Instance::shine(glow);
    if (who >= 0) battle.fight.of[who].bearing.shine(glow, {x, y - info(sprite).y});
}

namespace {
// A picture of a moving fighter that stays behind him and fades.
struct Afterimage : Instance {
    void step() override {
        alpha = step_to(alpha, 0, 0.05);
        if (alpha == 0) destroy(*this);
    }
};
const Types types{row<Afterimage>("obj_mirror_effect"),
                  row<Afterimage>("obj_particle_replia"),
                  row<Afterimage>("obj_particle_astro_kick"),
                  row<Afterimage>("obj_particle_ravager"),
                  row<BattleActor>("obj_actor"),
                  row<Once>("obj_particle_on_murk"),
                  row<Once>("obj_antisaber_effect"),
                  row<Once>("obj_atomic_blaster"),
                  row<Once>("obj_photonfield_skill"),
                  row<Once>("obj_radial_phase")};
}
