#include <algorithm>

#include "battle/engine/bomb.h"
#include "battle/engine/form.h"
#include "battle/engine/frame.h"
#include "battle/hud/hud.h"
#include "battle/skills/support.h"
#include "battle/skills/table.h"
#include "battle/use_item.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/later.h"
#include "core/state.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"

// The menus in which the player chooses what the party does in a round, before anybody acts.

static int pressed(Button button) { return input.pressed(button) ? 1 : 0; }
static bool only(Button button) {  // true if the player presses this arrow button and none of the other three
    int all = 0;
    for (const Button one : {Button::right, Button::left, Button::down, Button::up}) all += pressed(one);
    return all == 1 && input.pressed(button);
}
static bool she_acts_first() { return battle.party[her].up() && !battle.round.of[her].revived; }
static State after_his_choice() { return she_acts_first() ? State::act : State::act_2; }
static State his_menu_or_act() { return battle.party[him].up() ? State::command_2 : State::act; }
static State after_her_choice() {
    if (battle.party[him].up()) deal_cards(him);  // new support cards, because some of hers do nothing for Dereze
    return his_menu_or_act();
}

// ---- the opening of a round: effects that last for several rounds play before the first menu opens

namespace {
struct Aura {
    Sprite look;
    bool sp, hp;
};
}
bool round_opens() {
    Fight& fight = battle.fight;
    Round& round = battle.round;
    if (!round.begun) {
        round.begun = true;
        sound("snd_menu_battle");
        if (fight.of[her].lock_on > 0)
            --fight.of[her].lock_on;
        else if (fight.of[him].lock_on > 0)
            --fight.of[him].lock_on;
    }
    if (fight.regrowth > 0 && !round.shield_grown) {
        for (const Fighter& one : battle.party)
            if (one.up()) one.stats().shields = std::min(one.stats().shields + 1, one.stats().shields_max);
        --fight.regrowth;
        round.shield_grown = true;
    }
    if (round.aura_played || (fight.crimson == 0 && fight.vital == 0)) return round.aura_played = true;
    constexpr int aura_frames = 45;
    if (battle.turn.wait == 0) {
        const Aura aura = fight.vital == 0     ? Aura{"crimson_aura", true, false}
                          : fight.crimson == 0 ? Aura{"vital_aura", false, true}
                                               : Aura{"vs_aura", true, true};
        sound("snd_heal");
        for (const Who who : {him, her}) {
            const Fighter& one = battle.party[who];
            if (!one.up()) continue;
            effect(aura.look, one.body().x, one.body().y, {.depth = one.body().depth - 1, .scale = 0.5, .alpha = 0.8});
            if (aura.sp) one.stats().sp = std::min(one.stats().sp + 20, one.stats().sp_max);
            if (aura.hp) one.stats().hp = std::min(one.stats().hp + one.stats().hp_max / 5, one.stats().hp_max);
        }
    }
    if (++battle.turn.wait < aura_frames) return false;
    battle.turn.wait = 0;
    fight.crimson = std::max(0, fight.crimson - 1);
    fight.vital = std::max(0, fight.vital - 1);
    return round.aura_played = true;
}

// ---- the command menu with its four rows

static bool special_enemy() {
    return std::ranges::any_of(battle.foes, [](const Foe& foe) { return ability_of(foe.id) != Ability::none; });
}
void command_menu() {
    Fighter& me = battle.actor();
    if (!me.here()) return battle.go(State::act);
    for (const Fighter& one : battle.party)
        if (one.up() && one.body().sprite != one.role().stance) one.stand();
    if (!round_opens()) return;
    Menus& menu = battle.fight.menu;
    if (menu.abilities) {
        if (input.pressed(Button::x)) {
            menu.abilities = false;
            sound("snd_cursor_2");
        }
        return;
    }
    int& row = battle.round.of[me.who].row;
    const int before = row;
    row = std::clamp(row + input.down(), 0, +Commands::codex);
    if (row != before) sound("snd_cursor");
    const bool a = input.pressed(Button::a), x = input.pressed(Button::x);
    if (x && !a && special_enemy()) {
        menu.abilities = true;
        sound("snd_cursor_2");
    }
    if (!a || (x && me.who == her)) return;
    sound("snd_select");
    const bool hers = me.who == her;
    if (row == Commands::skills) return battle.go(hers ? State::skills : State::skills_2);
    if (row == Commands::items) return battle.go(hers ? State::items : State::items_2);
    if (row == Commands::codex) return battle.go(hers ? State::codex : State::codex_2);
    if (me.stats().sp >= me.stats().sp_max) return hint.show(Hint::sp_is_full);
    battle.go(hers ? his_menu_or_act() : after_his_choice());  // unlike after a skill, Dereze gets no new support cards
}
void codex() {
    if (later.codex_frame()) battle.go(battle.hers() ? State::command : State::command_2);
}

// ---- skills

static bool sealed(Who who) { return std::ranges::count(battle.fight.of[who].sealed, battle.fight.of[who].skill) > 0; }

// Subtracts what a skill costs: SP, or half of Dereze's HP if he is in his stronger phase form. If the party member has
// too little, it returns the hint that says so, else Hint::none.
static Hint::Page pay(Who who, int number) {
    Member& me = game.party[who];
    const bool formed = who == him && phase_form, on_blood = formed && stronger_form();
    const int cost = cost_of(who, number);
    constexpr int blood = 100;
    if (!on_blood && me.sp < cost) return Hint::sp_is_short;
    if (who == him && number == his::spirit_axe && me.hp <= blood) return Hint::hp_is_short;
    const bool remembers =
        number == his::excalibur || number == his::vortex || (number == his::spirit_axe && !on_blood);
    if (who == him && !remembers) battle.fight.excalibur = 0;
    if (who == him && number == his::spirit_axe) me.hp -= blood;
    if (on_blood)
        me.hp = std::floor(me.hp * 0.5 + 0.5);
    else
        me.sp = std::clamp(me.sp - cost, 0.0, me.sp_max);
    battle.round.of[who].power = power_of(who, number) * (on_blood ? 4 : formed ? 2 : 1);
    return Hint::none;
}
static void choose_skill(Who who) {
    const int number = battle.fight.of[who].skill;
    if (sealed(who)) return hint.show(Hint::skill_is_sealed);
    if (who == him && flag(form_turns) > 0) --flag(form_turns);
    sound("snd_confirm");
    if (who == her && number == hers::cheesecake_bomb && bomb) return hint.show(Hint::one_bomb_at_a_time);
    if (const Hint::Page refusal = pay(who, number); refusal != Hint::none) return hint.show(refusal);
    battle.fight.menu.revealed = battle.fight.menu.card = 0;
    battle.go(who == her ? State::support : State::support_2);
}
void skill_list() {
    const Who who = battle.actor().who;
    if (!battle.actor().here()) return battle.go(State::act);
    battle.fight.menu.sparkle += 0.25;
    const bool shown = battle.arrived(HudPanel::skills);
    if (who == her && flag(flags::first_fight) <= first_lessons::skills) {
        flag(flags::first_fight) = first_lessons::skills;
        if (shown) hint.show(Hint::choose_skill);
        return;
    }
    if (who == him && flag(form_menu) != form_menu_closed) {
        if (shown) choose_form();
        return;
    }
    move_skill_cursor(who);
    if (!shown) return;
    bool& picking = battle.fight.menu.picking_combo;
    if (picking) {
        picking = !pick_combo();
        if (picking || battle.round.combo == no_combo) return;
        return battle.go(after_her_choice());
    }
    const bool a = input.pressed(Button::a), b = input.pressed(Button::b), x = input.pressed(Button::x);
    if (b) {
        sound("snd_back");
        return battle.go(who == her ? State::command : State::command_2);
    }
    if (a) return choose_skill(who);
    if (!x) return;
    if (who == her) {
        if (game.combo_meter < game.combo_meter_max) return hint.show(Hint::meter_is_short);
        sound("snd_confirm");
        picking = true;
    } else if (phase_form) {
        return;
    } else if (!form_known()) {
        hint.show(Hint::not_now);
    } else if (battle.party[him].meter() < 100) {
        hint.show(Hint::his_meter_is_short);
    } else if (flag(form_turns) == 0) {
        flag(form_menu) = form_menu_open;
        sound("snd_confirm");
    }
}

// ---- items: the whole party can use one item in a round

void item_grid() {
    Menus& menu = battle.fight.menu;
    const int arrows = pressed(Button::right) + pressed(Button::left) + pressed(Button::down) + pressed(Button::up);
    if (arrows == 1) sound("snd_cursor");
    menu.item = std::clamp(menu.item + input.across() + 10 * input.down(), 0, first_equipment - 1);
    if (input.pressed(Button::b)) {
        sound("snd_back");
        return battle.go(battle.hers() ? State::command : State::command_2);
    }
    if (!input.pressed(Button::a) || stock(menu.item) <= 0) return;
    sound("snd_select");
    if (battle.round.item_used) return hint.show(Hint::one_item_a_round);
    if (!battle.party[him].here()) menu.receiver = her;
    menu.answer = menu.wait = 0;
    menu.step = battle.party[him].here() && for_one_member(menu.item, true) ? ItemStep::target : ItemStep::confirm;
    battle.go(battle.hers() ? State::use : State::use_2);
}
static void choose_use() {
    Menus& menu = battle.fight.menu;
    const State grid = battle.hers() ? State::items : State::items_2;
    const int along = input.down();
    const bool a = input.pressed(Button::a), b = input.pressed(Button::b) && !a;
    if (menu.step == ItemStep::target) {
        menu.receiver = static_cast<Who>(std::clamp(static_cast<int>(menu.receiver) + along, 0, 1));
        if (a) {
            sound("snd_select");
            const bool down = !battle.party[menu.receiver].up(),
                       revives = menu.item == items::revival_fluid || menu.item == items::second_wind;
            const int the_others = menu.receiver == her ? items::sour_candy : items::battle_mint;
            if (menu.item == the_others || (down && !revives)) return hint.show(Hint::wrong_one);
            menu.step = ItemStep::confirm;
            menu.answer = Menus::no;
        } else if (b) {
            sound("snd_back");
            menu.step = ItemStep::grid;
            return battle.go(grid);
        }
    }
    if (menu.step != ItemStep::confirm) return;
    if ((menu.wait = std::min(menu.wait + 1, 4)) < 4) return;
    menu.answer = std::clamp(menu.answer + along, 0, 1);
    if (!a && !b) return;
    menu.wait = 0;
    sound(a ? SoundName("snd_select") : SoundName("snd_back"));
    if (a && menu.answer == Menus::yes) {
        menu.answer = Menus::no;
        menu.step = ItemStep::grid;
        battle.go(grid);
        battle.round.item_used = use_item(menu.item, menu.receiver);
    } else if (for_one_member(menu.item, true) && battle.party[him].here()) {
        menu.step = ItemStep::target;
    } else {
        menu.answer = Menus::no;
        menu.step = ItemStep::grid;
        battle.go(grid);
    }
}

void item_use() {
    const ItemStep step = battle.fight.menu.step;
    const State state = battle.state;
    choose_use();
    if (battle.fight.menu.step == step && battle.state == state) return;
    log_for_owner(decimal(static_cast<int>(battle.fight.menu.step)));
    log_for_owner(decimal(static_cast<int>(battle.state) / 10.0));
}

// ---- support skills: the player takes one of three cards, or none

void deal_cards(Who who, int held) {
    constexpr int hers_only[] = {cards::veltrix_force, cards::saber_plus, cards::buster_plus};
    std::vector<int> pool;
    for (int card = 0; card < support_skills; ++card)
        if (who == her || !std::ranges::count(hers_only, card)) pool.push_back(card);
    const auto equipped = [](int card) { return game.support[card].equipped; };
    const bool any = std::ranges::any_of(pool, equipped);
    for (auto& row : battle.fight.cards)
        for (int column = 0; column < 3; ++column) {
            if (column == held) continue;
            int card = any ? rng.one_of(pool) : -1;
            while (any && !equipped(card)) {
                card = rng.one_of(pool);
                if (card >= first_red) card = rng.one_of(pool);  // draws again, so that red cards are rarer
            }
            row[column] = card;
        }
    battle.fight.menu.revealed = 0;
}

static constexpr int no_card = 3;  // place of the cursor to the right of the three cards, to take none of them
static void leave_support(Who who) {
    Menus& menu = battle.fight.menu;
    menu.card = 0;
    menu.held = -1;
    if (who == him) return battle.go(after_his_choice());
    battle.go(after_her_choice());
}
static void card_taken(Who who, int card) {
    Menus& menu = battle.fight.menu;
    if (flag(flags::tactics_worn) < 1 || menu.held >= 0 || card == no_card) return leave_support(who);
    menu.held = card;
}
static void choose_locked(Who who) {
    Menus& menu = battle.fight.menu;
    if (only(Button::right)) {
        menu.locked = him;
        sound("snd_cursor");
    }
    if (only(Button::left)) {
        menu.locked = her;
        sound("snd_cursor");
    }
    if (!input.pressed(Button::a)) return;
    sound("snd_confirm");
    for (const Who one : {her, him}) battle.fight.of[one].lock_on = one == menu.locked ? menu.lock_rounds : 0;
    menu.lock_rounds = 0;
    menu.locking = false;
    card_taken(who, menu.card);
}
void support_pick() {
    const Who who = battle.actor().who;
    Menus& menu = battle.fight.menu;
    if (who == her && flag(flags::first_fight) == first_lessons::cards) {
        if (battle.arrived(HudPanel::support)) hint.show(Hint::pick_card);
        return;
    }
    if (menu.locking) return choose_locked(who);
    constexpr int ready = 36;
    ++menu.revealed;
    if (menu.revealed % 12 == 0 && menu.revealed <= ready)
        sound("snd_support_skill", 1 + 0.2 * (menu.revealed / 12 - 1));
    if (only(Button::right) || only(Button::left)) sound("snd_cursor");
    menu.card = (menu.card + input.across() + 4) % 4;
    if (!input.pressed(Button::a) || menu.revealed < ready || menu.card == menu.held) return;
    sound("snd_skill_select_complete");
    const int taken = menu.card;
    if (taken == no_card) {
        battle.round.no_support = true;
    } else {
        const int card = battle.fight.cards[battle.fight.of[her].skill][taken];
        use_support(who, card);
    }
    if (std::exchange(menu.reload, false)) return deal_cards(who, menu.held);
    if (menu.lock_rounds > 0)
        menu.locking = true;
    else
        card_taken(who, taken);
}
