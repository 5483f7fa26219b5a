#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "core/hints.h"
#include "run/driver.h"
#include "run/player.h"
#include "runtime/device.h"
#include "runtime/world.h"

// How many instances of each type there are. newcomers() names the types of which there are more than before.
using Census = std::map<std::string, int>;
inline Census census() {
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

inline std::vector<int> all_enemies() {  // the ids of all enemies in all three tiers
    std::vector<int> all;
    for (const Species& one : bestiary())
        for (const int tier : {0, 1, 2}) all.push_back(one.id + tier);
    std::ranges::sort(all);
    return all;
}

// A new game in a room of the phantom realm, ready for start_battle() or play().
struct Battlefield : Driver {
    explicit Battlefield(std::uint64_t seed = 1) : Driver((prepare_game(game_folder()), seed)) {
        Driver::room("rm_10_phantom_realm_1", 400, 300);
        flag(flags::first_fight) = first_lessons::over;
        flag(flags::realm_talk) = 1;  // the party has already talked about the phantom realm
    }
    Fought play(const BattlePlan& plan, const Player& player, int most = 40000) {
        start_battle(plan);
        return fight(player, most);
    }
};
