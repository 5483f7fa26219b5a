#include "battle/engine/form.h"
#include "battle/hud/screens.h"
#include "core/flags.h"
#include "core/later.h"
#include "core/state.h"
#include "painting/paint.h"
#include "runtime/world.h"

// Draws the battle HUD. Most of its parts are in the other files of this folder.

// Draws two arrows beside the party member who chooses a command, or beside the member who would get the chosen item.
static void draw_selector(Painter& paint) {
    const bool whom = battle.fight.menu.step == ItemStep::target && among(battle.state, {State::use, State::use_2});
    if (!whom && !among(battle.state, {State::command, State::skills, State::command_2, State::skills_2})) return;
    const Fighter& one = battle.party[whom ? battle.fight.menu.receiver : battle.hers() ? her : him];
    const Vec aside = one.bearing().aside();
    const double x = one.body().x + aside.x - view.x, y = one.body().y + aside.y - view.y;
    const Sprite arrow = whom ? Sprite("spr_player_selector_red_") : Sprite("spr_player_selector");
    paint.sprite(arrow, 0, x - 26 + sway(), y - 10);
    paint.sprite(arrow, 1, x + 18 - sway(), y - 10);
}

static void draw_command_arrow(Painter& paint) {
    if (battle.state != State::command && battle.state != State::command_2) return;
    const int row = battle.round.of[battle.hers() ? her : him].row;
    paint.sprite("spr_hud_selection_arrow", 0, 8 + sway(), 12 + 16 * row + battle.place(HudPanel::phase));
}

static void draw_combo_meter(Painter& paint, double y) {
    constexpr int combo = 10211;
    if (draw_lettered(paint, {"spr_tavi_meter", "spr_tavi_meter_blank"}, 0, 0, y))
        label(paint, combo, 5, y - 3, ink::pale_gold);
    paint.sprite("spr_tavi_meter_bar", 0, 25, y);
    paint.sprite("spr_tavi_meter_black", 0, 75, y, {.xscale = std::clamp(1 - game.combo_meter / 100.0, 0.0, 1.0)});
}
static void draw_phase_meter(Painter& paint, double y) {
    constexpr int phase = 10212, turns = 9769;
    constexpr Lettered panel{"spr_anti_meter", "spr_anti_meter_blank"};
    if (flag(form_turns) > 0 || phase_form) {
        if (draw_lettered(paint, panel, 1, 320, y)) label(paint, turns, 251, y - 3, ink::red);
        return label(paint, digits(flag(form_turns)), 311, y - 3);
    }
    if (draw_lettered(paint, panel, 0, 320, y)) label(paint, phase, 298, y - 3, ink::pale_red);
    paint.sprite("spr_anti_meter_bar", 0, 295, y);
    paint.sprite("spr_tavi_meter_black", 0, 245, y,
                 {.xscale = -std::clamp(1 - battle.party[him].meter() / 100, 0.0, 1.0)});
}

static void draw_battle(Painter& paint) {
    draw_total(paint);
    if (battle.way_back == Battle::WayBack::none) {
        draw_selector(paint);
        draw_phase(paint);
        draw_action_box(paint);
        draw_command_arrow(paint);
        const bool his = !battle.hers();
        if (among(battle.state, {State::skills, State::support, State::skills_2, State::support_2}))
            draw_skill_grid(paint, his ? him : her, battle.place(HudPanel::skills), true);
        const double meters = battle.place(HudPanel::stats) - 28;
        draw_combo_meter(paint, meters);
        if (game.dereze_here) draw_phase_meter(paint, meters);
        draw_item_panel(paint);
        draw_support(paint);
        draw_action(paint);
        draw_stats(paint);
        draw_combo(paint);
        draw_codex_list(paint);
    }
    draw_victory(paint);
}
static const bool ready = [] {
    later.draw_battle = draw_battle;
    later.fire = [] { return battle.turn.bursts(); };
    return true;
}();
