#include "battle/combos/list.h"
#include "battle/engine/form.h"
#include "battle/hud/screens.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/settings.h"
#include "core/state.h"
#include "painting/paint.h"

// HUD parts for combos and for Dereze's phase form: the sparkle of a full combo meter, the three skills picked for a
// combo, the choice between the two phase forms, and the panels at the beginning of a combo.

static void draw_picks(Painter& paint) {
    constexpr int pick_three = 9795;
    const double y = battle.place(HudPanel::stats);
    if (draw_lettered(paint, {"spr_tavi_hud", "spr_tavi_hud_blank"}, 0, 160, y - 36))
        label(paint, pick_three, 160, y - 45, ink::white, Side::centre);
    double x = 137;
    for (const int number : battle.fight.menu.picks) {
        if (number >= 0) {
            paint.sprite("spr_battle_hud_skills_icons_borders", 0, x, 111);
            paint.sprite("spr_battle_hud_skills_icons_active", skill_picture(her, number), x, 111);
        }
        x += 18;
    }
}

static void draw_forms(Painter& paint) {
    constexpr int first = 10299, second = 10406, power = 9752, lasts = 9753, turns = 10302, hits_count_double = 9751,
                  skills_are_free = 9754, costs_hp = 9755;
    const bool two = game.story >= story::station_saved, other = two && stronger_form();
    if (!draw_lettered(paint, {"spr_phase_hud", "spr_phase_hud_blank"}, other ? 2 : two ? 1 : 0, 0, 0)) return;
    const double title = 40 + (settings.language == japanese);
    paint.text(settings.language == japanese ? "Phase Mode" : text(first), 80, title,
               sized(1, 1, other ? ink::grey : ink::gold));
    if (two) paint.text(text(second), 238, title, sized(1, 1, other ? ink::lime : ink::grey));
    const int does = other ? skills_are_free : hits_count_double;
    label(paint, does, 7, 65);
    if (other) label(paint, costs_hp, 145, 65, ink::red);
    label(paint, power, 7, 78, ink::lime);
    label(paint, other ? "x4" : "x2", 10 + label_width(power), 78, ink::lime);
    label(paint, lasts, 165, 78, ink::red);
    label(paint, other ? "2" : "3", 212, 78);
    label(paint, turns, 217, 78);
}

static void draw_opening(Painter& paint) {
    const ComboArt& art = battle.turn.art;
    const int combo = battle.round.combo;
    if (combo == no_combo || art.in <= 0) return;
    paint.sprite("spr_tc_diagonal_art", combo, art.in - 160, 0);
    paint.sprite("spr_tc_diagonal_art", combo, 480 - art.in, 180, {.xscale = -1, .yscale = -1});
    if (art.named && draw_lettered(paint, {"spr_tc_text", "spr_tc_text_blank"}, combo, 160, 90))
        paint.text(combo_name(combo), 160, 90, sized(1, 1.4, ink::white, Side::centre));
}

void draw_combo(Painter& paint) {
    const double y = battle.place(HudPanel::skills) + 97.5, picture = battle.fight.menu.sparkle;
    const Look look{.xscale = 0.75, .yscale = 0.75, .alpha = 0.9};
    if (battle.state == State::skills) {
        if (battle.fight.menu.picking_combo)
            draw_picks(paint);
        else if (game.combo_meter >= 100)
            paint.sprite("tavi_combo_sparkle", picture, 209.5, y, look);
    } else if (battle.state == State::skills_2) {
        const bool ready = form_known() && battle.party[him].meter() >= 100 && !phase_form;
        if (flag(form_menu) == form_menu_open)
            draw_forms(paint);
        else if (ready && flag(form_menu) == form_menu_closed)
            paint.sprite("phase_mode_sparkle", picture, 205.5, y, look);
    } else if (battle.state == State::act) {
        draw_opening(paint);
    }
}
