#include "battle/engine/form.h"

#include "battle/engine/ally.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

const The<PhaseForm> phase_form = "obj_phase_dummy";
static const Types types{row<PhaseForm>("obj_phase_dummy")};

bool stronger_form() { return flag(form_variant) == 1; }
bool form_known() { return game.story >= story::rozir_beaten; }

void PhaseForm::start() {
    pose(stronger_form() ? Sprite("spr_phase_mode_transform_zx") : Sprite("spr_phase_mode_transform"), 0, 0);
}
void PhaseForm::step() {
    BattleActor& body = battle.party[him].body();
    switch (phase_) {
        case veiling:
            if (!same(veil, 0.75)) return void(veil += 0.05);
            phase_ = rising;
            rate = 1;
            shake();
            sound("snd_phase_mode");
            create("obj_radial_phase", body.x, body.y - 16, depth - 1000);
            return;
        case rising: return;
        case unveiling:
            if (veil > 1e-6) return void(veil -= 0.05);
            veil = 0;
            phase_ = standing;
            flag(form_menu) = form_menu_closed;
            return;
        case standing: break;
    }
    const bool up = battle.party[him].up();
    visible = up && body.visible;
    body.alpha = !up;  // a defeated Dereze is shown without the phase form
    const Role& role = battle.party[him].role();
    const bool calm = body.sprite == role.stance || body.sprite == role.guard || body.sprite == role.hurt ||
                      body.sprite == role.shield || body.sprite == "spr_murkslayer_left";
    const bool stronger = stronger_form();
    const Sprite look = calm ? (stronger ? Sprite("spr_phase_mode_stance_zx") : Sprite("spr_phase_mode_stance"))
                        : body.sprite == role.step ? Sprite("spr_phase_mode_side_idle")
                        : stronger                 ? Sprite("spr_phase_mode_attack_1_zx")
                                                   : Sprite("spr_phase_mode_attack_1");
    if (sprite != look) pose(look, 0, 1);
    x = body.x;
    y = body.y;
    depth = body.depth - 1;
    // With Guard::down the party member turns towards each attack, and the phase form turns with him.
    const bool turns = battle.turn.guard == Guard::down;
    xscale = battle.turn.shows_pose && !turns ? 1 : body.xscale;  // 1: towards the enemy on the right
}
void PhaseForm::animation_end() {
    if (phase_ != rising) return;
    phase_ = unveiling;
    pose(stronger_form() ? Sprite("spr_phase_mode_stance_zx") : Sprite("spr_phase_mode_stance"), 0, 1);
}
void PhaseForm::draw(Painter& paint) const {
    if (veil > 0) paint.rectangle(view.x, view.y, view.width, view.height, 0x20000a, veil);
    battle.party[him].bearing().draw(paint, *this);
}

void choose_form() {
    double &step = flag(form_menu), &variant = flag(form_variant);
    if (step == form_chosen) {
        if (!phase_form) step = form_menu_closed;
        return;
    }
    const auto pressed = [](Button one) { return input.pressed(one); };
    if (pressed(Button::right) || (pressed(Button::left) && !pressed(Button::up) && !pressed(Button::down))) {
        if (game.story >= story::station_saved) {
            variant = variant == 0 ? 1 : 0;
            sound("snd_cursor");
        } else
            variant = 0;
    }
    const bool a = pressed(Button::a), b = pressed(Button::b);
    if (a == b) return;
    if (b) {
        sound("snd_back");
        step = form_menu_closed;
        return;
    }
    sound("snd_skill_select_complete");
    step = form_chosen;
    flag(form_turns) = variant == 0 ? 3 : 2;
    BattleActor& body = battle.party[him].body();
    create("obj_phase_dummy", body.x, body.y, over_everybody)->xscale = body.xscale;
    body.alpha = 0;
}
