#include "battle/hud/screens.h"
#include "battle/skills/table.h"
#include "core/controller.h"
#include "core/flags.h"
#include "painting/paint.h"

// The menu in which the player takes one of three support skills for this round, shown as cards, or none.

Sprite card_pictures(int level) {
    static constexpr Sprite strips[] = {"spr_battle_hud_skills_support_lv1", "spr_battle_hud_skills_support_lv2",
                                        "spr_battle_hud_skills_support_lv3", "spr_battle_hud_skills_support_lv4",
                                        "spr_battle_hud_skills_support_lv5"};
    return strips[std::clamp(level, 1, 5) - 1];
}
Sprite card_icons(int level) {
    static constexpr Sprite strips[] = {
        "spr_battle_hud_skills_icons_support_lv1", "spr_battle_hud_skills_icons_support_lv2",
        "spr_battle_hud_skills_icons_support_lv3", "spr_battle_hud_skills_icons_support_lv4",
        "spr_battle_hud_skills_icons_support_lv5"};
    return strips[std::clamp(level, 1, 5) - 1];
}
Sprite card_picture(int card) {
    const bool upgraded = card == cards::viriv_burst && flag(flags::viriv_quest) == flags::quest_done;
    return card_pictures(upgraded ? 5 : card >= first_red ? 1 : support_level(card));
}
void draw_card(Painter& paint, int card, double x, double y) {
    if (card >= 0 && card < support_skills) paint.sprite(card_picture(card), card, x, y);
}

static void draw_cards(Painter& paint, const std::array<int, 3>& cards, double x) {
    const Menus& menu = battle.fight.menu;
    for (int place = 0; place < 3; ++place) {
        const int card = cards[place];
        if (card < 0) continue;
        const double at = x - 130 + 18 * place;
        paint.sprite("spr_battle_hud_skills_icons_borders", card < first_red ? 1 : 2, at, 112);
        const bool face_up = menu.revealed >= 12 * (place + 1) || menu.held == place;
        if (face_up) paint.sprite(card_icons(support_level(card)), card, at, 112);
    }
    if (flag(flags::tactics_worn) > 0 && menu.held >= 0) paint.sprite("spr_tactics_ui", menu.held, x, 94);
}

static void draw_lock_on(Painter& paint) {
    constexpr int whom = 9719;
    if (draw_lettered(paint, {"spr_lockon_select", "spr_lockon_select_blank"}, battle.fight.menu.locked, 160, 90))
        paint.text(text(whom), 160, 112, sized(0.75, 1));
}

void draw_support(Painter& paint) {
    constexpr int title = 9686, none = 9687;
    const double x = battle.place(HudPanel::support);
    const Menus& menu = battle.fight.menu;
    const auto& cards = battle.fight.cards[battle.fight.of[her].skill];
    const int card = menu.card < 3 ? cards[menu.card] : -1;
    TextLook look = small(ink::pale_red, Side::centre);
    look.separation = line_height() / look.yscale;
    if (draw_lettered(paint, {"spr_battle_hud_support_skills", "spr_battle_hud_support_skills_blank"}, 0, x, 94)) {
        label(paint, title, x - 98, 101, ink::lime, Side::centre);
        paint.text(text(none), x - 28.5, 103 + layout().drop, look);
    }
    if (card >= 0) {
        label(paint, support_name(card), x - 180, 136, ink::gold);
        look.colour = ink::white;
        look.across = Side::left;
        paint.text(support_text(card, support_level(card)), x - 180, 144 + layout().drop, look);
    }
    if (battle.state != State::support && battle.state != State::support_2) return;
    draw_cards(paint, cards, x);
    draw_card(paint, card, x - 55, 97);
    paint.sprite("spr_hud_selection_arrow", 1, 367 + 130 + 18 * menu.card - x + sway(), 113);
    if (menu.locking) draw_lock_on(paint);
}
