#include "battle/hud/screens.h"
#include "core/input.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/state.h"
#include "painting/paint.h"

// The codex menu, which covers the command menu, and the panel with the rewards of a victory.

void draw_codex_list(Painter& paint) {
    if (!among(battle.state, {State::command, State::codex, State::command_2, State::codex_2})) return;
    constexpr int names = 7800;
    const double y = battle.place(HudPanel::codex);
    const int row = battle.fight.menu.codex;
    paint.sprite("spr_menu_hud_codex_battle", (battle.hers() ? 0 : 1) + (boss_look() ? 2 : 0), 0, y);
    for (int i = 0; i < 4; ++i) menu_row(paint, names + i, i, row, y);
    paint.sprite("spr_hud_selection_arrow", 0, 8 + sway(), 12 + 16 * row + y);
    later.draw_codex(paint);
}

static void draw_exp(Painter& paint) {
    const double y = battle.place(HudPanel::stats);
    paint.sprite("spr_exp_battle", game.dereze_here, 0, y - 34);
    for (const Who who : {her, him}) {
        const Member& me = game.party[who];
        if (!battle.party[who].here() || me.exp <= 0 || me.exp_max <= 0) continue;
        paint.sprite("spr_battle_hud_exp_bar", 0, who == her ? 21 : 259, y - 43,
                     {.xscale = std::min(1.0, double(me.exp) / me.exp_max)});
    }
}

void draw_victory(Painter& paint) {
    const Fight& fight = battle.fight;
    const double y = battle.place(HudPanel::victory), top = y - 119;
    if (y > 0) {
        paint.sprite("spr_battle_hud_victory", 0, 0, y);
        paint.sprite("spr_battle_hud_victory_text", settings.language, 0, y);
    }
    if (battle.state == State::over && battle.way_back == Battle::WayBack::none) draw_exp(paint);
    if (y <= 0) return;

    constexpr int cards[] = {0, 2, 1};
    for (int i = 0; i < 3; ++i) {
        const double x = 131 + 67 * i;
        paint.sprite("spr_battle_victory_rewards", cards[i] + (fight.plan.boss != Boss::none ? 3 : 0), x, top + 31);
        if (const Instance* cover = fight.covers[i].get())
            paint.sprite(cover->sprite, cover->frame, x, top + 31, {.alpha = cover->alpha});
    }
    const struct {
        double won;
        int name;
    } rewards[] = {{fight.won_bytes, 9698}, {fight.won_skill_points, 10196}, {fight.won_astrotech, 9699}};
    double line = top + 82;
    for (const auto& one : rewards) {
        label(paint, "+" + digits(one.won), 184, line);
        label(paint, one.name, 312, line, ink::white, Side::right);
        line += 12;
    }
    paint.sprite("spr_battle_victory_rank", std::clamp(fight.rank, 0, 3), 68, top + 59);
    const bool all_paid = fight.frames_won > 150 && fight.exp <= 0 && !fight.covers[2];
    if (all_paid && !touch_screen()) glyph(paint, Button::a, 302 + sway(), top + 122);
}
