#include "battle/engine/battle.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "battle/engine/frame.h"
#include "core/controller.h"
#include "core/state.h"
#include "core/watch.h"
#include "overworld/camera.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/random.h"
#include "runtime/world.h"

Battle battle;

gait::Fire Turn::bursts() const { return attack ? attack->fire : fire; }

namespace {
using S = State;
// A state of the battle: the function that runs in each of its frames, the party member whose turn it is, and the
// states that can follow. `over` and `none` can follow every state.
struct StateRow {
    State state;
    void (*frame)();
    Who whose;
    States leads;
};
constexpr StateRow table[] = {
    {S::none, [] { battle.go(S::intro); }, her, {S::intro}},
    {S::intro, intro, her, {S::command}},

    {S::command, command_menu, her, {S::skills, S::command_2, S::act, S::items, S::codex}},
    {S::codex, codex, her, {S::command}},
    {S::skills, skill_list, her, {S::command, S::support, S::command_2, S::act}},
    {S::items, item_grid, her, {S::command, S::use}},
    {S::use, item_use, her, {S::items}},
    {S::support, support_pick, her, {S::command_2, S::act}},

    {S::command_2, command_menu, him, {S::skills_2, S::act, S::act_2, S::items_2, S::codex_2}},
    {S::codex_2, codex, him, {S::command_2}},
    {S::skills_2, skill_list, him, {S::command_2, S::support_2, S::act}},
    {S::items_2, item_grid, him, {S::command_2, S::use_2}},
    {S::use_2, item_use, him, {S::items_2}},
    {S::support_2, support_pick, him, {S::act, S::act_2}},

    {S::act, act, her, {S::follow, S::act_2, S::enemy_0}},
    {S::follow, follow_up_phase, her, {S::act_2, S::enemy_0}},
    {S::act_2, act, him, {S::follow_2, S::enemy_0}},
    {S::follow_2, follow_up_phase, him, {S::enemy_0}},

    {S::enemy_0, enemies_turn, her, {S::enemy_1}},
    {S::enemy_1, enemies_turn, her, {S::enemy_2}},
    {S::enemy_2, enemies_turn, her, {S::round_end}},
    {S::round_end, end_round, her, {S::command, S::command_2}},
    {S::over, nullptr, her, {}},
};
const StateRow& row_of(State state) { return *std::ranges::find(table, state, &StateRow::state); }

// The place of each HUD panel while it is shown and while it is hidden (px), and the states in which it is shown.
// With `except` it is the other way round: the panel is hidden in these states and shown in all others.
struct PanelRow {
    HudPanel panel;
    double shown, hidden;
    States in;
    bool except = false;
};
constexpr States enemies{S::enemy_0, S::enemy_1, S::enemy_2};
constexpr PanelRow panel_rows[] = {
    {HudPanel::phase, 0, -80, enemies, true},
    {HudPanel::enemy_phase, 0, -80, enemies},
    {HudPanel::enemies, 0, -80, {}, true},
    {HudPanel::stats, 180, 270, {}, true},
    {HudPanel::items, 0, -132, {S::items, S::use, S::items_2, S::use_2}},
    {HudPanel::codex, 0, -120, {S::codex, S::codex_2}},
    {HudPanel::skills, 0, -116, {S::skills, S::support, S::skills_2, S::support_2}},
    {HudPanel::support, 319, 507, {S::support, S::support_2}},
    {HudPanel::victory, 119, 0, {}},
};

// Enemies with the ability regrowth gain 1 HP a second.
void regrow() {
    if (++battle.fight.heal_frames < 60) return;
    battle.fight.heal_frames = 0;
    for (Foe& foe : battle.foes)
        if (foe.up() && ability_of(foe.id) == Ability::regrowth)
            foe.hp = std::min(foe.hp + 1, species(foe.id).hp[foe.tier()]);
}

}

void battle_frame() {
    if (game.over) return;
    controller->advance_sway();
    regrow();
    if (const auto act = row_of(battle.state).frame) act();
    if (tracing() && battle.turn.traced) log(decimal(battle.turn.traced()));
    for (const Fighter& one : battle.party)
        if (one.actor) one.actor->depth = -one.actor->y;
    for (const Foe& foe : battle.foes)
        if (foe.it) foe.it->depth = -foe.it->y;
    bearings_frame();
    flash_frame();
    total_frame();
    marks_frame();
    shield_frame();
    game_over_frame();
    the_fallen();
    scripted_loss_frame();
    slide_panels();
    camera->hushed = battle.state == State::act && battle.round.combo != no_combo;
}
void weaken_enemies() {
    for (Foe& foe : battle.foes)
        if (foe.up()) foe.hp = 10;
}

namespace {
const Watches here{{
    {"battle", [](const std::string&) { return std::to_string(in_battle()); },
     [](const std::string&, const std::string& enemies) {  // "23,8,8" begins a battle against enemies with these ids
         BattlePlan plan;
         std::istringstream list(enemies);
         std::string id;
         for (int& slot : plan.enemies)
             if (std::getline(list, id, ',')) slot = static_cast<int>(files::number(id));
         start_battle(plan);
     }},
    {"battle_state", [](const std::string&) { return decimal(static_cast<int>(battle.state) / 10.0); }},
    {"enemy.",
     [](const std::string& rest) {  // for example enemy.0.hp or enemy.0.id
         const auto slot =
             static_cast<std::size_t>(std::clamp(static_cast<int>(files::number(rest.substr(0, 1))), 0, 2));
         return decimal(rest.ends_with("id") ? battle.foes[slot].id : battle.foes[slot].hp);
     },
     [](const std::string& rest, const std::string& value) {
         battle.foes[std::clamp(static_cast<int>(files::number(rest.substr(0, 1))), 0, 2)].hp = files::number(value);
     }},
    {"attack", [](const std::string&) { return battle.turn.attack ? std::string(battle.turn.attack->name) : ""; },
     [](const std::string&, const std::string& name) {  // from now on every enemy uses this attack
         battle.asked.attack = attack(name);
         if (!battle.asked.attack) throw std::invalid_argument("no attack is called " + name);
     }},
    {"target", [](const std::string&) { return std::to_string(battle.target); },  // 0: the heroine, 1: Dereze
     [](const std::string&, const std::string& who) { battle.asked.target = given_number(who) > 0 ? him : her; }},
    {"chance", [](const std::string&) { return std::string(); },
     // "2,0": the next random choice takes entry 2 of its list, the one after that entry 0.
     [](const std::string&, const std::string& positions) {
         std::istringstream list(positions);
         std::vector<int> all;
         for (std::string one; std::getline(list, one, ',');) all.push_back(static_cast<int>(given_number(one)));
         rng.script(all);
     }},
    {"battle_faults", [](const std::string&) { return std::to_string(battle_faults); }},
}};
}

Battle::Battle() {
    for (const PanelRow& one : panel_rows) panel[static_cast<std::size_t>(one.panel)] = one.hidden;
}
void Battle::go(State next) {
    const States& leads = row_of(state).leads;
    if (next != State::over && next != State::none && !among(next, leads)) {
        complain("no battle goes from " + std::to_string(static_cast<int>(state)) + " to " +
                 std::to_string(static_cast<int>(next)));
        ++battle_faults;
    }
    state = next;
    const Turn finished = std::exchange(turn, {});  // ends the script, the prompt and the hazards of the last turn
    turn.target_slot = finished.target_slot;        // the HUD keeps marking the HP of the last target
}
int Battle::enemy() const { return state == S::enemy_0 ? 0 : state == S::enemy_1 ? 1 : state == S::enemy_2 ? 2 : -1; }
bool Battle::lost() const { return !party[her].up() && !party[him].up(); }
bool Battle::hers() const { return row_of(state).whose == her; }
bool Battle::arrived(HudPanel which) const {
    const PanelRow& one = *std::ranges::find(panel_rows, which, &PanelRow::panel);
    return std::fabs(place(which) - one.shown) <= 1;
}
void slide_panels() {
    if (battle.state == State::none || battle.state == State::intro) return;
    for (const PanelRow& one : panel_rows) {
        bool shown = among(battle.state, one.in) != one.except;
        if ((one.panel == HudPanel::phase || one.panel == HudPanel::enemy_phase) && !battle.round.enemies_act)
            shown = one.panel == HudPanel::phase;
        if (one.panel != HudPanel::victory) {  // victory.cpp moves the victory panel
            double& place = battle.panel[static_cast<std::size_t>(one.panel)];
            place = glide(place, shown ? one.shown : one.hidden, 0.2);
        }
    }
}
