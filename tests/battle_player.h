#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>

#include "battle/engine/enemy.h"
#include "core/hints.h"
#include "run/driver.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "runtime/world.h"

// Plays a battle: a function looks at it in every frame and says which buttons are down.
using Player = std::function<unsigned()>;

struct Fought {
    int frames = 0;
    bool won = false, lost = false;
};
inline void hold(unsigned buttons) {
    static constexpr int keys[] = {
        device::arrow_right, device::arrow_left, device::arrow_down, device::arrow_up, 'Z', 'X', 'V', 'C', 'Q', 'E'};
    for (unsigned i = 0; i < 10; ++i) device::key(keys[i], buttons >> i & 1);
}
inline void step(unsigned buttons) {  // one frame with these down
    hold(buttons);
    run_frame();
}
inline Fought fight(const Player& player, int most = 40000) {
    Fought how;
    for (; how.frames < most && in_battle() && !game.over; ++how.frames) step(player());
    hold(0);
    how.lost = game.over;
    how.won = !how.lost && !in_battle();
    return how;
}
// A button goes down in every other frame, as a thumb does it.
inline unsigned tap(unsigned buttons) { return frames_run() % 2 ? buttons : 0; }

// Chooses the first thing that is offered; SP when it runs out.
inline unsigned commands() {
    if (hint.shown) return tap(bit(Button::a));
    if (battle.turn.prompt) return tap(battle.turn.prompt->wants());
    switch (battle.state) {
        case State::command:
        case State::command_2: {
            const Who who = battle.hers() ? her : him;
            const bool charge = game.party[who].sp < cost_of(who, battle.fight.of[who].skill);
            if (charge != (battle.round.of[who].row == 1)) return tap(bit(charge ? Button::down : Button::up));
            return tap(bit(Button::a));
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

// Steps off the marked panels and raises the shield when something is about to arrive.
inline unsigned answers() {
    if (battle.enemy() < 0 || hint.shown || battle.turn.prompt) return commands();
    const Attacker by{battle.enemy(), 0};
    const BattleActor& body = by.target();
    const Turn& turn = battle.turn;
    const int panel = by.panel();
    if (turn.dodging && panel > 0 && (turn.danger & panel_bit(panel))) {
        const int r = (panel - 1) % 3, c = (panel - 1) / 3;
        const auto safe = [&](int column_there, int row_there) {
            return column_there >= 0 && column_there < (turn.field == Field::grid ? 3 : 1) && row_there >= 0 &&
                   row_there < 3 && !(turn.danger & panel_bit(1 + 3 * column_there + row_there));
        };
        if (safe(c, r - 1)) return bit(Button::up);
        if (safe(c, r + 1)) return bit(Button::down);
        if (safe(c - 1, r)) return bit(Button::left);
        if (safe(c + 1, r)) return bit(Button::right);
        return r == 1 ? bit(Button::up) : bit(r == 0 ? Button::down : Button::up);
    }
    if (turn.dodging) return 0;
    for (const Hazard& one : turn.hazards) {
        const double speed = one.it->x - one.it->previous_x, way = body.x - one.it->x;
        if (speed != 0 && way / speed > 0 && way / speed < 14 && std::fabs(one.it->y - body.y) < 40)
            return tap(bit(Button::b));
    }
    return 0;
}
// No plan at all.
inline unsigned random_keys() {
    static Random own;
    if (frames_run() % 4 == 0) return own.bits() & own.bits() & 0x3ff;
    return 0;
}

using Census = std::map<std::string, int>;
inline Census census() {  // everybody there, by type
    Census all;
    for (const Handle one : everything()) ++all[one->kind().text()];
    return all;
}
inline std::string newcomers(const Census& before) {
    std::string names;
    for (const auto& [name, count] : census())
        if (const auto at = before.find(name); at == before.end() || at->second < count) names += name + ' ';
    return names;
}

// A fight in a room of the game, with a party as strong as one asks for.
struct Battlefield : Driver {
    explicit Battlefield(std::uint64_t seed = 1) : Driver((prepare_game(SOURCE_FOLDER), seed)) {
        Driver::room("rm_10_phantom_realm_1", 400, 300);
        flag(36) = 4;  // no lessons
    }
    Fought play(const BattlePlan& plan, const Player& player, int most = 40000) {
        start_battle(plan);
        return fight(player, most);
    }
};
