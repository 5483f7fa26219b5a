#include "run/player.h"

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
#include "items/items.h"
#include "run/driver.h"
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

// ---- answers to attacks

namespace {
// Whether this hazard will strike somebody who stands at `place` on `panel` in the next `within` frames.
bool strikes(const Hazard& rule, Vec place, unsigned panel, int within) {
    if (!rule.it || !(rule.strikes & panel)) return false;
    const Instance& it = *rule.it;
    const Vec speed{it.x - it.previous_x, it.y - it.previous_y};
    const double pictures = it.rate * info(it.sprite).speed;
    constexpr int glance = 2;
    constexpr double body = 22;
    for (int ahead = 0; ahead <= within; ahead += glance) {
        const double across = std::fabs(it.x + speed.x * ahead - place.x),
                     down = std::fabs(it.y + speed.y * ahead - place.y);
        if (rule.live.has(it.frame + pictures * ahead) && (rule.reach <= 0 || across <= rule.reach) &&
            (!rule.touch || (across < body && down < body)))
            return true;
    }
    return false;
}
bool threatened(const Attacker& by, int panel, int within) {
    const Vec place = panel > 0 ? by.middle_of(panel) : Vec{by.target().x, by.target().y};
    return std::ranges::any_of(battle.turn.hazards, [&](const Hazard& one) {
        return strikes(one, place, panel > 0 ? panel_bit(panel) : everywhere, within);
    });
}
constexpr int foresight = 24, last_moment = 14;

// The panels that look dangerous to a player: those marked red, and those that a visible hazard is about to strike.
unsigned marked_panels(const Attacker& by) {
    constexpr double turns_back = 56;  // px; a hazard that is further past its target does not come back
    unsigned panels = battle.turn.danger;
    for (const Hazard& one : battle.turn.hazards) {
        if (!one.it || !one.it->visible || one.strikes == everywhere || one.it->frame > one.live.high) continue;
        const bool past = one.it->hspeed < 0 && one.it->x < by.tile().x - turns_back;
        if (!past) panels |= one.strikes;
    }
    return panels;
}

unsigned step_aside(const Attacker& by, int panel) {
    struct Way {
        Button button;
        int column, row;
    };
    constexpr Way ways[] = {{Button::up, 0, -1}, {Button::down, 0, 1}, {Button::left, -1, 0}, {Button::right, 1, 0}};
    const int columns = battle.turn.field == Field::grid ? 3 : 1;
    const unsigned marked = marked_panels(by);
    for (const bool heeds_marks : {true, false})
        for (const Way& way : ways) {
            const int c = column_of(panel) + way.column, r = row_of(panel) + way.row;
            if (c < 0 || c >= columns || r < 0 || r > 2) continue;
            const int there = panel_at(c, r);
            if (heeds_marks && (marked & panel_bit(there))) continue;
            if (!threatened(by, there, foresight)) return bit(way.button);
        }
    return 0;
}
// The arrow button that turns the attacked member towards the nearest thing that flies at this member (a Comer). 0: the
// member faces it already, or nothing comes.
unsigned face(const Attacker& by) {
    const Instance* next = nullptr;
    for (const Hazard& one : battle.turn.hazards)
        if (const Comer* it = one.it.as<Comer>();
            it && (!next || std::fabs(it->x - by.target().x) < std::fabs(next->x - by.target().x)))
            next = it;
    if (!next || next->xscale * by.target().xscale < 0) return 0;
    return bit(next->xscale < 0 ? Button::right : Button::left);
}
struct Seen {  // a bullet in the dodge box, and where it will be
    Vec at, speed;
    double angle, spin;
    Box edges;  // the edges that the bullet would have at x = 0, y = 0 if it were not rotated
    Vec across;

    // Begins with the values of the frame before: in each frame the party member moves first, then the bullet can hit,
    // and only then the bullet moves.
    explicit Seen(const Bullet& it)
        : at{it.previous_x, it.previous_y},
          speed{it.x - it.previous_x, it.y - it.previous_y},
          angle(it.angle - it.spin),
          spin(it.spin) {
        Instance level = it;
        level.angle = 0;
        edges = box_at(level, 0, 0);
    }
    void go_on(int frames) {
        at = at + Vec{speed.x * frames, speed.y * frames};
        angle += spin * frames;
        across = along(1, angle);
    }
    bool meets(Vec her, double near) const {
        const Vec way = her - at;
        const double u = dot(way, across), v = way.y * across.x - way.x * across.y;
        return u > edges.left - near && u < edges.right + near && v > edges.top - near && v < edges.bottom + near;
    }
};
// The arrow buttons for the dodge box. The search looks 0.8 s ahead for the path on which no bullet hits the heroine,
// or the first one hits her as late as possible.
unsigned fly_between() {
    constexpr Vec ways[] = {{0, 0}, {1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {1, -1}, {-1, 1}, {-1, -1}};
    constexpr int pause = 2, glances = 24;        // the search takes 24 steps of 2 frames
    constexpr double step = 2 * pause, near = 6;  // px that the heroine flies in a step; px to keep from bullets
    constexpr int places = 2 * DodgeBox::room / step + 1;
    struct Path {
        double risk = 1e9;
        Vec first;
    };
    std::vector<Seen> bullets;
    for (const Handle one : everything())
        if (const Bullet* it = one.as<Bullet>()) bullets.emplace_back(*it);
    const DodgeBox& box = *dodge_box;
    const int column = static_cast<int>((box.x - box.centre.x + DodgeBox::room) / step),
              row = static_cast<int>((box.y - box.centre.y + DodgeBox::room) / step);
    std::array<std::array<Path, places>, places> now;
    now[column][row].risk = 0;
    for (int i = 1; i <= glances; ++i) {
        for (Seen& one : bullets) one.go_on(pause);
        decltype(now) next;
        for (int c = std::max(0, column - i); c <= std::min(places - 1, column + i); ++c)
            for (int r = std::max(0, row - i); r <= std::min(places - 1, row + i); ++r) {
                Path& to = next[c][r];
                for (const Vec way : ways) {
                    const int from_c = c - static_cast<int>(way.x), from_r = r - static_cast<int>(way.y);
                    if (from_c < 0 || from_r < 0 || from_c >= places || from_r >= places) continue;
                    const Path& from = now[from_c][from_r];
                    const double risk = from.risk + (way == Vec{} ? 0 : 0.001 * i);  // early moves are a little better
                    if (risk < to.risk) to = {risk, i == 1 ? way : from.first};
                }
                const Vec her{box.x + (c - column) * step, box.y + (r - row) * step};
                if (std::ranges::any_of(bullets, [&](const Seen& one) { return one.meets(her, near); }))
                    to.risk += 1 + glances - i;
                if (i == glances) to.risk += length(her - box.centre) / 500;
            }
        now = next;
    }
    const Path* best = &now[column][row];
    for (const auto& line : now)
        for (const Path& one : line)
            if (one.risk < best->risk) best = &one;
    return arrows(best->first);
}
}
unsigned wanted() {
    if (battle.turn.prompt) return battle.turn.prompt->wants() | battle.turn.prompt->holds();
    if (battle.enemy() < 0) return 0;
    const Attacker by{battle.enemy(), 0};
    if (const unsigned way = face(by)) return way;
    const int panel = by.panel();
    const bool marked = panel > 0 && (marked_panels(by) & panel_bit(panel));
    if (!marked && !threatened(by, panel, foresight)) return 0;
    const BattleActor& body = by.target();
    // A member in pain cannot step aside, only raise the shield.
    const bool in_pain = !body.hurt && body.sprite == by.victim().role().hurt;
    const unsigned aside = battle.turn.dodging && panel > 0 && !in_pain ? step_aside(by, panel) : 0;
    return aside || !threatened(by, panel, last_moment) ? aside : bit(Button::b);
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
            const int row = battle.round.of[who].row, wanted_row = charge ? Commands::charge : Commands::skills;
            if (row != wanted_row) return tap(bit(row < wanted_row ? Button::down : Button::up));
            return tap(bit(Button::a));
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
                const int row = food >= 0 ? Commands::items : charge ? Commands::charge : Commands::skills;
                const int now = battle.round.of[who].row;
                return bit(row > now ? Button::down : row < now ? Button::up : Button::a);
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
