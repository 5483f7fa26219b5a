#include "menus/pause.h"

#include <algorithm>

#include "battle/hud/hud.h"
#include "battle/use_item.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/later.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/watch.h"
#include "menus/codex.h"
#include "menus/options.h"
#include "overworld/banner.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "overworld/suit.h"
#include "painting/paint.h"
#include "quests/records.h"

PauseMenu pause_menu;
static OptionsPage options{false};

static bool a() { return input.pressed(Button::a); }
static bool b() { return input.pressed(Button::b); }

void switch_member() {
    const bool asked =
        touch_screen() ? input.pressed(Button::x) : input.pressed(Button::lt) || input.pressed(Button::rt);
    if (!asked || !game.dereze_here) return;
    sound("snd_move");
    pause_menu.shown = pause_menu.shown == her ? him : her;
}

// ---- functions that run one frame of a page

void open_page(const MenuPage& page, SoundName with) {
    sound(with);
    pause_menu.page = &page;
}
static void step_list() {
    pause_menu.panel.items = -100;
    if (b() && !a()) {
        sound("snd_back");
        game.mode = Mode::free;
        pause_menu.page = nullptr;
    }
    if (input.pressed(Button::y) && !a() && has_more_styles()) {
        sound("snd_cursor_2");
        next_suit_style();
    }
    switch_member();
    pause_menu.row = std::clamp(pause_menu.row + input.down(), 0, 3);
    if (!a()) return;
    constexpr const MenuPage* rows[] = {&pages::skills, &pages::items, &pages::codex, &pages::options};
    open_page(*rows[pause_menu.row]);
    if (pause_menu.page == &pages::options) options.open();
}
static void step_skills() {
    switch_member();
    codex.row = std::clamp(codex.row + input.down(), 0, 1);  // this page and the codex share one cursor
    if (a()) open_page(codex.row == 0 ? pages::active : pages::support);
    if (b()) open_page(pages::list, "snd_back");
}
static void step_active() {
    switch_member();
    move_skill_cursor(pause_menu.shown);
    if (a() && stock(items::gumdrop) > 0) use_item(items::gumdrop, pause_menu.shown);
    if (input.pressed(Button::y) && stock(items::skill_booster) > 0) use_item(items::skill_booster, pause_menu.shown);
    if (b()) open_page(pages::skills, "snd_back");
}

void open_pause() {
    sound("snd_menu_activate");
    recount();
    cap_stocks();
    pause_menu.page = &pages::list;
    if (!game.dereze_here) pause_menu.shown = her;
    game.mode = Mode::frozen;
    controller->sway = 0;
    heroine->stop();
    banner->leave();  // not needed now: the menu shows the name of the place, too
}
void pause_frame() {
    if (!pause_menu.page) return;
    if (hint.shown) return hint.step(0.2);
    hint.rest(0.2);
    controller->advance_sway();
    if (pause_menu.page->clicks && (input.pressed(Button::up) || input.pressed(Button::down))) sound("snd_cursor");
    pause_menu.page->step();
}
static void slide_panels() {
    auto& at = pause_menu.panel;
    const auto slide = [](double& y, bool shown, double here, double away) { y = glide(y, shown ? here : away, 0.2); };
    const MenuPage* page = pause_menu.page;
    slide(at.top, page, 0, -76);
    slide(at.bottom, page, 180, 180 + 135);
    slide(at.skills, page && page->beside_list, 0, -77);
    slide(at.active, page == &pages::active, 0, -116);
    if (page != &pages::support) {
        slide(at.support, false, 0, -151);
        at.fall = 0;
    } else if (at.support != 0) {  // the support panel drops into view and bounces once
        if (at.support > 0) {
            at.support = std::min(0.0, std::floor(at.support - at.fall / 2.0 + 0.5));
            at.fall = 0;
        }
        ++at.fall;
        if (at.support < 0) at.support += at.fall;
    }
}

// ---- drawing

static void draw_rows(Painter& paint, std::initializer_list<int> words, int chosen, double y) {
    int row = 0;
    for (const int word : words) menu_row(paint, word, row++, chosen, y);
    paint.sprite("spr_hud_selection_arrow", 0, 8 + sway(), y + 12 + 16 * chosen);
}
static void draw_list(Painter& paint) {
    const double y = pause_menu.panel.top;
    paint.sprite("spr_menu_hud_top", pause_menu.shown, 0, y);
    constexpr int skills_word = 7794, items_word = 7796, codex_word = 7797, options_word = 12390;
    draw_rows(paint, {skills_word, items_word, codex_word, options_word}, pause_menu.row, y);
    if (pause_menu.page) draw_place(paint, y);
}
static void draw_party(Painter& paint) {
    constexpr int change = 9675, suit = 9713;
    const double y = pause_menu.panel.bottom;
    // The portrait goes as the page with the active skills comes down, which would cut it in two.
    const Look portrait{.alpha = std::clamp(-pause_menu.panel.active / 116, 0.0, 1.0)};
    paint.sprite("spr_menu_hud_bottom", pause_menu.shown, 0, y);
    paint.sprite("spr_menu_hud_char_icons", 0, 5, y - 88, portrait);
    if (game.dereze_here) {
        paint.sprite("player_menu_hud_prompts", touch_screen() ? 3 : settings.controls_guide, 2, y - 24);
        label(paint, change, 39, y - 32, ink::gold);
        const int icon = pause_menu.shown == her ? 1 : game.story < story::rivals_at_the_ruins ? 2 : 3;
        paint.sprite("spr_menu_hud_char_icons", icon, 5, y - 88, portrait);
    }
    if (!has_more_styles()) return;
    paint.sprite("spr_jet_suit_equip_menu", button_family(), 320, y - 34);
    label(paint, suit, 278, y - 53, ink::gold);
    const double worn = flag(flags::suit_style);
    if (worn < 0 || worn >= static_cast<double>(suit_styles().size())) return;
    const SuitStyle& style = suit_styles()[static_cast<std::size_t>(worn)];
    label(paint, style.name, 315, y - 42, style.colour, Side::right);
}
static void draw_status(Painter& paint) {
    const Member& one = game.party[pause_menu.shown];
    const double y = pause_menu.panel.bottom;
    // The words "Max" and "Shields". In some languages the first text says "Shields" and the second one "Max".
    constexpr int shields_max[] = {10209, 10210};
    // The labels for HP, SP, level, EXP, shields (two words), bytes, skill points and astrotech.
    const struct {
        int words;
        double x, up;
        std::uint32_t colour;
    } words[] = {{10197, 42, 17, pause_menu.shown == her ? ink::green : ink::white},
                 {10198, 106, 17, ink::violet},
                 {10199, 7, 7, ink::teal},
                 {10200, 36, 7, ink::teal},
                 {shields_max[0], 106, 7, ink::teal},
                 {shields_max[1], std::max(126.0, 109 + label_width(shields_max[0])), 7, ink::teal},
                 {9698, 229, 30, ink::gold},
                 {10196, 229, 19, ink::red},
                 {9699, 229, 8, ink::blue}};
    for (const auto& one_word : words) label(paint, one_word.words, one_word.x, y - one_word.up, one_word.colour);
    constexpr int zorar = 9885, dereze = 9887;
    label(paint, pause_menu.shown == her ? zorar : dereze, 7, y - 17);
    label(paint, digits(one.level), 19, y - 7);
    label(paint, hp_digits(one.hp), 54, y - 17);
    label(paint, digits(one.hp_max), 82, y - 17);
    label(paint, digits(one.sp), 118, y - 17);
    label(paint, digits(one.shields_max), 166, y - 7);
    if (one.exp > 0 && one.exp_max > 0)
        paint.sprite("spr_battle_hud_exp_bar", 0, 54, y - 8, {.xscale = std::min(1.0, double(one.exp) / one.exp_max)});
    label(paint, digits(game.bytes), 315, y - 30, ink::white, Side::right);
    label(paint, digits(game.skill_points), 315, y - 19, ink::white, Side::right);
    label(paint, digits(game.astrotech), 315, y - 8, ink::white, Side::right);
}
void draw_skills(Painter& paint) {
    const double y = pause_menu.panel.skills;
    constexpr Sprite panel = "spr_menu_hud_skills";
    paint.sprite(panel, pause_menu.shown, 0, y);
    if (!info(panel).own) paint.sprite("spr_kind_of_skill", 2 * pause_menu.shown + std::min(codex.row, 1), 1, y + 42);
    constexpr int active = 7804, support = 7805;
    draw_rows(paint, {active, support}, codex.row, y);
    draw_skill_grid(paint, pause_menu.shown, pause_menu.panel.active, pause_menu.page == &pages::active);
    draw_support_panel(paint);
}
static void draw_codex(Painter& paint) {
    const double y = pause_menu.panel.skills;
    paint.sprite("spr_menu_hud_codex", pause_menu.shown, 0, y);
    constexpr int combos_word = 7800, enemies_word = 7801, records_word = 7802, quests_word = 7803;
    draw_rows(paint, {combos_word, enemies_word, records_word, quests_word}, codex.row, y);
    codex.draw(paint);
}
static void draw(Painter& paint) {
    const auto& at = pause_menu.panel;
    if (!pause_menu.page && at.top < -75 && at.bottom > 180 + 90) return draw_offer(paint);
    draw_list(paint);
    draw_party(paint);
    draw_status(paint);
    if (pause_menu.page) pause_menu.page->draw(paint);
}

// ---- the pages of this file

static void step_codex() {
    if (!codex.step(false)) pause_menu.page = &pages::list;
}
static void step_options() {
    if (!options.step()) pause_menu.page = &pages::list;
}
static void draw_options(Painter& paint) { options.draw(paint); }
constexpr MenuPage pages::list{"list", step_list, draw_skills}, pages::skills{"skills", step_skills, draw_skills, true},
    pages::active{"active", step_active, draw_skills, true}, pages::codex{"codex", step_codex, draw_codex, true, false},
    pages::options{"options", step_options, draw_options, false, false};

void menu_panels() {
    slide_panels();
    ask_viriv();
}
void fresh_menus() {
    pause_menu = {};
    codex = {};
    options = OptionsPage{false};
    battle = {};  // holds the cursors that these pages share with the menus in battle
    fresh_talks();
}
static const bool ready = [] {
    later.draw_menus = draw;
    return true;
}();
static const Watches watches{{{"page", [](const std::string&) {  // the open page of the pause menu
                                   return std::string(pause_menu.page ? pause_menu.page->name : "closed");
                               }}}};
