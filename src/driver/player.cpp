#include "driver/player.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <memory>
#include <stdexcept>

#include "battle/attacks/dodge_box.h"
#include "battle/attacks/turning.h"
#include "battle/combos/list.h"
#include "battle/engine/bomb.h"
#include "battle/engine/enemy.h"
#include "battle/skills/table.h"
#include "battle/use_item.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/state.h"
#include "core/watch.h"
#include "dialogue/text_box.h"
#include "driver/driver.h"
#include "items/items.h"
#include "runtime/device.h"
#include "runtime/space.h"
#include "runtime/world.h"

static int last_rounds = 0;

void put(Button button, bool down) {
    static const bool by_stick = std::getenv("STICK") != nullptr;
    static constexpr int keys[] = {
        device::arrow_right, device::arrow_left, device::arrow_down, device::arrow_up, 'Z', 'X', 'V', 'C', 'Q', 'E'};
    static std::array<bool, 4> leans{};
    const auto which = static_cast<std::size_t>(button);
    if (!by_stick || which >= leans.size()) return device::key(keys[which], down);
    leans[which] = down;
    device::axis(Axis::left_x, leans[0] - leans[1]);
    device::axis(Axis::left_y, leans[2] - leans[3]);
}
void hold(unsigned buttons) {
    for (unsigned i = 0; i < 10; ++i) put(static_cast<Button>(i), buttons >> i & 1);
}
void step(unsigned buttons) {
    hold(buttons);
    play_frame();
}
unsigned arrows(Vec way) {
    const unsigned across = way.x > 0 ? bit(Button::right) : way.x < 0 ? bit(Button::left) : 0;
    return across | (way.y > 0 ? bit(Button::down) : way.y < 0 ? bit(Button::up) : 0);
}
unsigned tap(unsigned buttons) { return frames_run() % 2 ? buttons : 0; }

Fought fight(const Player& player, int most) {
    Fought how;
    bool begun = false;
    for (; how.frames < most && in_battle() && !game.over; ++how.frames) {
        step(player());
        how.rounds += !std::exchange(begun, battle.round.begun) && begun;
    }
    hold(0);
    how.lost = game.over;
    how.won = !how.lost && !in_battle();
    last_rounds = how.rounds;
    return how;
}

// Whether a skill cannot be chosen: an enemy has sealed it, or it is the bomb and the heroine's last bomb still lies
// there.
static bool sealed(Who who, int skill) {
    return std::ranges::count(battle.fight.of[who].sealed, skill) > 0 ||
           (who == her && skill == hers::cheesecake_bomb && bomb);
}
static int free_skill(Who who) {  // the skill under the cursor, or the first that can be used; -1: none
    const auto can = [&](int one) {
        const bool learned = game.skill_level[who][one] > 0;
        return learned && !sealed(who, one) && game.party[who].sp >= cost_of(who, one);
    };
    const int now = battle.fight.of[who].skill;
    if (can(now)) return now;
    for (int one = 0; one < skills_each; ++one)
        if (can(one)) return one;
    return -1;
}
// The button that moves the cursor towards the cell `wish`, in a grid with ten cells in a row; A if it is there.
static unsigned to_cell(int now, int wish) {
    if (now / 10 != wish / 10) return bit(now < wish ? Button::down : Button::up);
    return bit(now < wish ? Button::right : now > wish ? Button::left : Button::a);
}
static unsigned to_row(int now, int wish) {
    return bit(now < wish ? Button::down : now > wish ? Button::up : Button::a);
}
// With the Tactics Ring the player chooses two support cards. The second must not be the one that is held already.
static unsigned next_card() {
    const Menus& menu = battle.fight.menu;
    return bit(menu.card == menu.held ? Button::right : Button::a);
}

unsigned commands() {
    if (hint.shown) return tap(bit(Button::a));
    if (battle.turn.prompt) return tap(battle.turn.prompt->wants()) | battle.turn.prompt->holds();
    switch (battle.state) {
        case State::command:
        case State::command_2: {
            const Who who = battle.hers() ? her : him;
            const int now = battle.fight.of[who].skill;
            const bool charge = free_skill(who) < 0 || (!sealed(who, now) && game.party[who].sp < cost_of(who, now));
            return tap(to_row(battle.round.of[who].row, charge ? Commands::charge : Commands::skills));
        }
        case State::skills:
        case State::skills_2: {
            const Who who = battle.hers() ? her : him;
            if (who == her && battle.fight.plan.plot_armour && game.combo_meter >= game.combo_meter_max)
                return tap(bit(battle.fight.menu.picking_combo ? Button::a : Button::x));
            const int free = free_skill(who);
            return tap(free < 0 ? bit(Button::b) : to_cell(battle.fight.of[who].skill, free));
        }
        case State::items:
        case State::use:
        case State::items_2:
        case State::use_2:
        case State::codex:
        case State::codex_2: return tap(bit(Button::b));
        case State::support:
        case State::support_2: return tap(next_card());
        default: return battle.enemy() < 0 ? tap(bit(Button::a)) : 0;
    }
}
unsigned answers() {
    if (battle.enemy() < 0 || hint.shown || battle.turn.prompt) return commands();
    if (dodge_box && dodge_box->open) return fly_between();
    const unsigned now = wanted();
    return now == bit(Button::b) ? tap(now) : now;
}
unsigned random_keys() {
    static Random own;
    if (frames_run() % 4 == 0) return own.bits() & own.bits() & all_buttons;
    return 0;
}

unsigned only_a() {
    constexpr int pace = 8;
    return frames_run() % pace == 0 ? bit(Button::a) : 0;
}

// ---- players who make mistakes

static constexpr Thumbs all_thumbs[] = {
    {.name = "careless", .sure = 0.4, .afraid = 0.35, .strong_skills = false},
    {.name = "stubborn", .sure = 0.4, .afraid = 0.2, .strong_skills = false, .stands_still = true},
    {.name = "average", .sure = 0.7, .afraid = 0.4, .strong_skills = true},
    {.name = "good", .sure = 0.95, .afraid = 0.5, .strong_skills = true},
    {.name = "curious", .sure = 0.95, .afraid = 0.5, .strong_skills = true, .tries_combos = true}};
const Thumbs& thumbs(const std::string& name) {
    for (const Thumbs& one : all_thumbs)
        if (name == one.name) return one;
    throw std::invalid_argument("no such player: " + name + " (careless, stubborn, average, good, curious)");
}

namespace {
// The hand of a simulated player: it presses one button after the other, with a pause of 4 frames.
class Hand {
  public:
    Hand(const Thumbs& of, std::uint64_t seed) : of_(of) { dice_.seed(seed); }

    unsigned operator()() {
        if (battle.turn.prompt && battle.turn.prompt->holds()) return battle.turn.prompt->holds();
        if (pressing_) return std::exchange(pressing_, 0);
        if (rest_ > 0) {
            --rest_;
            return 0;
        }
        if (planned_) {  // the planned press comes even if it is too late by now
            if (--delay_ > 0) return 0;
            return press(std::exchange(planned_, 0));
        }
        if (dodge_box && dodge_box->open) return fly();
        if (!hint.shown && (battle.turn.prompt || battle.enemy() >= 0)) return react();
        cue_ = nullptr;
        return press(choose());
    }

  private:
    unsigned press(unsigned buttons) {
        constexpr int pace = 4;
        rest_ = pace;
        return pressing_ = buttons;
    }
    // Whether the player reacts in time is decided once for each prompt or attack.
    unsigned react() {
        const unsigned now = battle.turn.prompt || !of_.stands_still ? wanted() : 0;
        if (now == 0) return 0;
        const void* cue = battle.turn.prompt ? static_cast<const void*>(battle.turn.prompt) : battle.turn.attack;
        const unsigned danger = battle.turn.prompt ? 0 : marked_panels({battle.enemy(), 0});
        if (cue == cue_ && now == asked_ && danger == danger_) return press(now);
        cue_ = cue;
        asked_ = now;
        danger_ = danger;
        const double luck = dice_.real(0, 1);
        delay_ = luck < of_.sure ? dice_.whole(1, 3) : dice_.whole(15, 60);
        planned_ = now;
        return 0;
    }

    // In the dodge box. Every 8 frames it is decided anew whether the player flies well or in a random direction.
    unsigned fly() {
        constexpr int glance = 8;
        if (--looks_ <= 0) {
            looks_ = glance;
            strays_ = dice_.real(0, 1) < of_.sure ? 0 : dice_.bits() & all_arrows;
        }
        return strays_ ? strays_ : fly_between();
    }

    unsigned choose() const {
        const Who who = battle.hers() ? her : him;
        const Menus& menu = battle.fight.menu;
        const bool eats = hungry();
        const int food = battle.round.item_used ? -1 : eats ? best_food() : of_.strong_skills ? spice() : -1;
        const Who eater = eats ? weakest() : her;
        switch (hint.shown ? State::none : battle.state) {
            case State::command:
            case State::command_2: {
                const int best = best_skill(who);
                const bool charge = best < 0 || game.party[who].sp < cost_of(who, best);
                return to_row(battle.round.of[who].row, food >= 0 ? Commands::items
                                                        : charge  ? Commands::charge
                                                                  : Commands::skills);
            }
            case State::skills:
            case State::skills_2: {
                if (!battle.arrived(HudPanel::skills) || flag(flags::first_fight) < first_lessons::attacks)
                    return bit(Button::a);
                if (who == her && (battle.fight.plan.until_combo || of_.strong_skills) &&
                    game.combo_meter >= game.combo_meter_max)
                    return menu.picking_combo ? pick(menu.picks) : bit(Button::x);
                const int best = best_skill(who);
                return best < 0 ? bit(Button::b) : to_cell(battle.fight.of[who].skill, best);
            }
            case State::items:
            case State::items_2: return food < 0 ? bit(Button::b) : to_cell(menu.item, food);
            case State::use:
            case State::use_2:
                if (menu.step == ItemStep::target && menu.receiver != eater)
                    return bit(eater == her ? Button::up : Button::down);
                return bit(menu.step == ItemStep::confirm && menu.answer == Menus::no ? Button::down : Button::a);
            case State::codex:
            case State::codex_2: return bit(Button::b);
            case State::support:
            case State::support_2: return next_card();
            default: return bit(Button::a);
        }
    }
    static bool can(int combo) {
        return std::ranges::all_of(combo_skills(combo),
                                   [](int skill) { return game.skill_level[her][skill] > 0 && !sealed(her, skill); });
    }
    static int combo_to_try() {
        for (int combo = 0; combo < combo_count(); ++combo)
            if (combo_uses(combo) < 2 && can(combo)) return combo;
        return -1;
    }
    static int best_combo() {  // the strongest combo that was used twice, so that the codex tells its power; -1: none
        int best = -1;
        for (int combo = 0; combo < combo_count(); ++combo)
            if (combo_uses(combo) > 1 && can(combo) && (best < 0 || combo_power(combo) > combo_power(best)))
                best = combo;
        return best;
    }
    unsigned pick(const std::array<int, 3>& picks) const {
        const int to_try = of_.tries_combos ? combo_to_try() : -1, combo = to_try < 0 ? best_combo() : to_try;
        const auto next = std::ranges::find(picks, -1);
        if (combo < 0 || next == picks.end()) return bit(Button::a);
        return to_cell(battle.fight.of[her].skill, combo_skills(combo)[next - picks.begin()]);
    }
    int best_skill(Who who) const {
        int best = -1;
        double most = -1;
        const Member& one = game.party[who];
        const int mood = static_cast<int>(one.sp + one.hp) / 5;  // random, but the same while the player chooses
        // `spares`: uses weak skills, so that the enemy is still alive when the combo meter is full.
        const bool thinks = of_.strong_skills || mood % 3 != 0, spares = of_.tries_combos && combo_to_try() >= 0;
        for (int skill = 0; skill < skills_each; ++skill) {
            if (game.skill_level[who][skill] == 0 || sealed(who, skill)) continue;
            const bool can = one.sp >= cost_of(who, skill);
            const double power = power_of(who, skill);
            const double worth = !can     ? -0.5
                                 : spares ? (power > 0 ? 1 / power : 0)
                                 : thinks ? power
                                          : mood * (skill + 3) % 17;
            if (worth > most) {
                most = worth;
                best = skill;
            }
        }
        return best;
    }
    static Who weakest() {
        const auto share = [](Who who) { return game.party[who].hp / game.party[who].hp_max; };
        return battle.party[him].up() && (!battle.party[her].up() || share(him) < share(her)) ? him : her;
    }
    bool hungry() const {
        const Member& one = game.party[weakest()];
        return one.hp < of_.afraid * one.hp_max;
    }
    static int spice() {  // an item that fills the combo meter, only used against bosses; -1: none
        if (battle.fight.plan.boss == Boss::none || !battle.party[her].up()) return -1;
        const int room = game.combo_meter_max - game.combo_meter;
        for (const auto& [cell, fills] : {std::pair{+items::ez_meter, 50}, {items::battle_mint, 10}})
            if (room >= fills && stock(cell) > 0) return cell;
        return -1;
    }
    // The smallest food that restores all HP of the weakest member, or else the largest in the bag; -1: none.
    static int best_food() {
        constexpr int kinds = 5;
        const Member& one = game.party[weakest()];
        int found = -1;
        for (int cell = 0; cell < kinds; ++cell) {
            if (stock(cell) <= 0) continue;
            found = cell;
            if (one.hp + one.hp_max * 0.2 * (cell + 1) >= one.hp_max) break;
        }
        return found;
    }

    const Thumbs& of_;
    Random dice_;
    const void* cue_ = nullptr;
    unsigned pressing_ = 0, planned_ = 0, asked_ = 0, danger_ = 0;
    unsigned strays_ = 0;
    int rest_ = 0, delay_ = 0, looks_ = 0;
};
}
Player player(const Thumbs& of, std::uint64_t seed) {
    return [hand = std::make_shared<Hand>(of, seed)] { return (*hand)(); };
}

void Driver::await_fight() {
    constexpr int longest_opening = 900;
    for (int i = 0; !in_battle(); ++i) {
        if (i >= longest_opening) throw std::runtime_error("no fight begins");
        text_box ? press("A") : frames();
    }
}
void Driver::win(const std::string& as) {
    const Player answers = player(thumbs(as.empty() ? "average" : as), rng.bits());
    await_fight();
    const auto enemies = battle.fight.plan.enemies;
    const Fought how = ::fight(answers);
    if (how.won) return frames();
    std::string against;
    for (const int id : enemies)
        if (id) against += (against.empty() ? "" : ", ") + name_of(id);
    throw std::runtime_error((how.lost ? "lost against " : "no end of the fight against ") + against + " after " +
                             std::to_string(how.rounds) + " rounds");
}

static const Watches watches{{watch("rounds", last_rounds)}};  // how many rounds the last fight took
