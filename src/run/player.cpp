#include "run/player.h"

#include <algorithm>
#include <memory>
#include <stdexcept>

#include "battle/engine/enemy.h"
#include "battle/engine/parts.h"
#include "battle/skills/table.h"
#include "core/hints.h"
#include "core/watch.h"
#include "dialogue/text_box.h"
#include "run/driver.h"
#include "runtime/device.h"
#include "runtime/world.h"

static int last_rounds = 0;

void hold(unsigned buttons) {
    static constexpr int keys[] = {
        device::arrow_right, device::arrow_left, device::arrow_down, device::arrow_up, 'Z', 'X', 'V', 'C', 'Q', 'E'};
    for (unsigned i = 0; i < 10; ++i) device::key(keys[i], buttons >> i & 1);
}
void step(unsigned buttons) {
    hold(buttons);
    run_frame();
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

// ---- answers

static unsigned away_from(unsigned danger, int panel) {
    const int r = (panel - 1) % 3, c = (panel - 1) / 3;
    const auto safe = [&](int column_there, int row_there) {
        return column_there >= 0 && column_there < (battle.turn.field == Field::grid ? 3 : 1) && row_there >= 0 &&
               row_there < 3 && !(danger & panel_bit(1 + 3 * column_there + row_there));
    };
    if (safe(c, r - 1)) return bit(Button::up);
    if (safe(c, r + 1)) return bit(Button::down);
    if (safe(c - 1, r)) return bit(Button::left);
    if (safe(c + 1, r)) return bit(Button::right);
    return r == 1 ? bit(Button::up) : bit(r == 0 ? Button::down : Button::up);
}
static bool about_to_strike(const Hazard& one, const BattleActor& body) {
    constexpr double ahead = 14, near = 40;
    if (!one.it) return false;
    const Instance& it = *one.it;
    const auto soon = [](double way, double speed, double reach = 0) {
        return speed != 0 && way / speed > 0 && way / speed - reach / std::fabs(speed) < ahead;
    };
    const double across = body.x - it.x, down = body.y - it.y;
    if (soon(across, it.x - it.previous_x, one.reach) && std::fabs(down) < near) return true;
    if (soon(down, it.y - it.previous_y) && std::fabs(across) < near) return true;
    return soon(one.live.low - it.frame, it.rate * info(it.sprite).speed);
}
unsigned wanted() {
    if (battle.turn.prompt) return battle.turn.prompt->wants();
    if (battle.enemy() < 0) return 0;
    const Attacker by{battle.enemy(), 0};
    const BattleActor& body = by.target();
    const Turn& turn = battle.turn;
    const int panel = by.panel();
    const unsigned field = turn.field == Field::grid ? everywhere : column(0);
    if (turn.dodging && (turn.danger & field) == field) return bit(Button::b);  // nowhere to go
    const bool marked = panel > 0 && (turn.danger & panel_bit(panel));
    if (turn.dodging && !marked) return 0;
    for (const Hazard& one : turn.hazards)
        if (about_to_strike(one, body) && (!turn.dodging || one.strikes & panel_bit(panel))) return bit(Button::b);
    return turn.dodging ? away_from(turn.danger, panel) : 0;
}

static bool sealed(Who who, int skill) { return std::ranges::count(battle.fight.of[who].sealed, skill) > 0; }
static int free_skill(Who who) {  // the one under the cursor, or the first that can be used; -1: none
    const auto can = [&](int one) {
        const bool learned = game.skill_level[who][static_cast<std::size_t>(one)] > 0;
        return learned && !sealed(who, one) && game.party[who].sp >= cost_of(who, one);
    };
    const int now = battle.fight.of[who].skill;
    if (can(now)) return now;
    for (int one = 0; one < skills; ++one)
        if (can(one)) return one;
    return -1;
}
static unsigned to_cell(int now, int wish) {  // of a grid, ten to a row
    if (now / 10 != wish / 10) return bit(now < wish ? Button::down : Button::up);
    return bit(now < wish ? Button::right : now > wish ? Button::left : Button::a);
}

unsigned commands() {
    if (hint.shown) return tap(bit(Button::a));
    if (battle.turn.prompt) return tap(battle.turn.prompt->wants());
    switch (battle.state) {
        case State::command:
        case State::command_2: {
            const Who who = battle.hers() ? her : him;
            const int now = battle.fight.of[who].skill;
            const bool charge = free_skill(who) < 0 || (!sealed(who, now) && game.party[who].sp < cost_of(who, now));
            if (charge != (battle.round.of[who].row == 1)) return tap(bit(charge ? Button::down : Button::up));
            return tap(bit(Button::a));
        }
        case State::skills:
        case State::skills_2: {
            const Who who = battle.hers() ? her : him;
            const int free = free_skill(who);
            return tap(free < 0 ? bit(Button::b) : to_cell(battle.fight.of[who].skill, free));
        }
        case State::items:
        case State::use:
        case State::items_2:
        case State::use_2:
        case State::codex:
        case State::codex_2:
            return tap(bit(Button::b));
        default:
            return battle.enemy() < 0 ? tap(bit(Button::a)) : 0;
    }
}
unsigned answers() {
    if (battle.enemy() < 0 || hint.shown || battle.turn.prompt) return commands();
    const unsigned now = wanted();
    return now == bit(Button::b) ? tap(now) : now;
}
unsigned random_keys() {
    static Random own;
    if (frames_run() % 4 == 0) return own.bits() & own.bits() & 0x3ff;
    return 0;
}

// ---- the three

static constexpr Thumbs all_thumbs[] = {
    {"careless", 0.4, 0.2, false}, {"average", 0.7, 0.35, true}, {"good", 0.95, 0.5, true}};
const Thumbs& thumbs(const std::string& name) {
    for (const Thumbs& one : all_thumbs)
        if (name == one.name) return one;
    throw std::invalid_argument("no such player: " + name + " (careless, average, good)");
}

namespace {
// One press after the other, and never two within a few frames.
class Hand {
  public:
    Hand(const Thumbs& of, std::uint64_t seed) : of_(of) { dice_.seed(seed); }

    unsigned operator()() {
        if (pressing_) return std::exchange(pressing_, 0);
        if (rest_ > 0) return --rest_, 0;
        if (planned_) {  // too late, perhaps; he does it all the same
            if (--delay_ > 0) return 0;
            return press(std::exchange(planned_, 0));
        }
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
    // Whether he is in time is decided once for each thing that asks for an answer.
    unsigned react() {
        const unsigned now = wanted();
        if (now == 0) return 0;
        const void* cue = battle.turn.prompt ? static_cast<const void*>(battle.turn.prompt) : battle.turn.attack;
        const unsigned danger = battle.turn.prompt ? 0 : battle.turn.danger;
        if (cue == cue_ && now == asked_ && danger == danger_) return press(now);
        cue_ = cue, asked_ = now, danger_ = danger;
        const double luck = dice_.real(0, 1);
        delay_ = luck < of_.sure ? dice_.whole(1, 3) : dice_.whole(15, 60);
        planned_ = now;
        return 0;
    }

    unsigned choose() const {
        const Who who = battle.hers() ? her : him;
        const Menus& menu = battle.fight.menu;
        const int food = hungry() ? best_food() : -1;
        switch (hint.shown ? State::none : battle.state) {
            case State::command:
            case State::command_2: {
                const int best = best_skill(who);
                const int row = food >= 0 ? 2 : best < 0 || game.party[who].sp < cost_of(who, best) ? 1 : 0;
                const int now = battle.round.of[who].row;
                return bit(row > now ? Button::down : row < now ? Button::up : Button::a);
            }
            case State::skills:
            case State::skills_2: {
                if (!battle.arrived(HudPanel::skills) || flag(flags::first_fight) < 2) return bit(Button::a);
                if (battle.fight.plan.until_combo && game.combo_meter >= game.combo_meter_max)
                    return bit(menu.picking_combo ? Button::a : Button::x);
                const int best = best_skill(who);
                return best < 0 ? bit(Button::b) : to_cell(battle.fight.of[who].skill, best);
            }
            case State::items:
            case State::items_2:
                return food < 0 ? bit(Button::b) : to_cell(menu.item, food);
            case State::use:
            case State::use_2:
                if (menu.step == Item::target && menu.receiver != weakest())
                    return bit(weakest() == her ? Button::up : Button::down);
                return bit(menu.step == Item::confirm && menu.answer == 0 ? Button::down : Button::a);
            case State::codex:
            case State::codex_2:
                return bit(Button::b);
            default:
                return bit(Button::a);
        }
    }
    int best_skill(Who who) const {
        int best = -1;
        double most = -1;
        for (int one = 0; one < skills; ++one) {
            if (game.skill_level[who][static_cast<std::size_t>(one)] == 0 || sealed(who, one)) continue;
            if (!of_.strong_skills) return one;
            const double worth = game.party[who].sp < cost_of(who, one) ? -0.5 : power_of(who, one);
            if (worth > most) most = worth, best = one;
        }
        return best;
    }
    static Who weakest() {
        const auto share = [](Who who) { return game.party[who].hp / game.party[who].hp_max; };
        return battle.party[him].up() && (!battle.party[her].up() || share(him) < share(her)) ? him : her;
    }
    bool hungry() const {
        const Member& one = game.party[weakest()];
        return !battle.round.item_used && one.hp < of_.afraid * one.hp_max;
    }
    static int best_food() {  // the smallest that fills her up, or the largest there is
        constexpr int kinds = 5;
        const Member& one = game.party[weakest()];
        int found = -1;
        for (int cell = 0; cell < kinds && battle_parts.stock; ++cell) {
            if (battle_parts.stock(cell) <= 0) continue;
            found = cell;
            if (one.hp + one.hp_max * 0.2 * (cell + 1) >= one.hp_max) break;
        }
        return found;
    }

    const Thumbs& of_;
    Random dice_;
    const void* cue_ = nullptr;
    unsigned pressing_ = 0, planned_ = 0, asked_ = 0, danger_ = 0;
    int rest_ = 0, delay_ = 0;
};
}
Player player(const Thumbs& of, std::uint64_t seed) {
    return [hand = std::make_shared<Hand>(of, seed)] { return (*hand)(); };
}

void Driver::win(const std::string& as) {
    const Player who = player(thumbs(as), seed_);
    constexpr int longest_opening = 900;
    for (int i = 0; !in_battle(); ++i) {
        if (i >= longest_opening) throw std::runtime_error("no fight begins");
        text_box ? press("A") : frames();
    }
    const auto enemies = battle.fight.plan.enemies;
    const Fought how = ::fight(who);
    if (how.won) return frames();
    std::string against;
    for (const int id : enemies)
        if (id) against += (against.empty() ? "" : ", ") + name_of(id);
    throw std::runtime_error((how.lost ? "lost against " : "no end of the fight against ") + against + " after " +
                             std::to_string(how.rounds) + " rounds");
}

static const Watches watches{{watch("rounds", last_rounds)}};  // of the last fight
