#include "battle/enemies/encounters.h"

#include <algorithm>

#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "runtime/log.h"

namespace {
struct Enemies : std::array<int, 3> {  // one for each variant
    constexpr Enemies(int always = 0) : std::array<int, 3>{always, always, always} {}
    constexpr Enemies(int first, int second, int third) : std::array<int, 3>{first, second, third} {}
};
struct Encounter {  // ids of the normal difficulty; in the middle, left, right
    Enemies who[3];
    int boss = 0;
    int turns = 0;
    bool plot_armour = false;
};
constexpr Enemies first_three{1, 4, 7}, higher_three{2, 5, 8};
constexpr Encounter table[] = {
    {{first_three}},                               // 1
    {{first_three, first_three, first_three}},     // 2
    {{10}},                                        // 3
    {{13, {13, 4, 13}, {13, 4, 13}}},              // 4
    {{16, {16, 7, 7}, {16, 7, 7}}},                // 5
    {{16}},                                        // 6
    {{19, {16, 16, 19}, {16, 16, 19}}},            // 7
    {{22}},                                        // 8
    {{25}},                                        // 9
    {{28}},                                        // 10
    {{5, 2, 2}},                                   // 11
    {{higher_three, higher_three, higher_three}},  // 12
    {{74}},                                        // 13
    {{94}},                                        // 14
    {{37}},                                        // 15
    {{8, {17, 8, 8}, {17, 5, 8}}},                 // 16
    {{11, {11, 11, 37}, {11, 37, 37}}},            // 17
    {{92, 59, 59}, 10},                            // 18
    {{{23, 26, 23}, {20, 14, 26}, {20, 14, 26}}},  // 19
    {{35}, 10},                                    // 20
    {{29, 29, 29}},                                // 21
    {{38}},                                        // 22
    {{50, 53, 53}},                                // 23
    {{83, 86, 89}, 5},                             // 24
    {{77}, 3},                                     // 25
    {{80}, 7},                                     // 26
    {{47, 44, 44}, 0, 3},                          // 27
    {{{47, 44, 44}, {50, 56, 56}, {50, 56, 56}}},  // 28
    {{95}, 9},                                     // 29
    {{71}, 2},                                     // 30
    {{98, 68, 68}, 14, 0, true},                   // 31
    {{65, 62, 62}},                                // 32
    {{67, 68, 68}},                                // 33
    {{31, 31, 31}},                                // 34
    {{40}},                                        // 35
};
constexpr int chaos = 14, lake = 15, mines = 21, last_boss = 29;  // those with something of their own
}
const int encounters = std::size(table);

int harder(int id, int level) {  // one tier up, or the highest
    return id == 0 || level == 0 ? id : id - tier_of(id) + (level == 2 ? 2 : std::min(2, tier_of(id) + 1));
}

Sprite ghost_of(int id) {
    const Species& kin = species(id);
    const auto tier = static_cast<std::size_t>(tier_of(id));
    return kin.ghost[tier] ? kin.ghost[tier] : kin.idle[tier] ? kin.idle[tier] : info(kin.type[tier]).sprite;
}

BattlePlan encounter(int number, const std::array<int, 3>& variants) {
    if (number < 1 || number > encounters) {
        log("no encounter " + std::to_string(number));
        number = 1;
    }
    const Encounter& row = table[number - 1];
    const int level = difficulty_tier();
    BattlePlan plan{.boss = row.boss, .plot_armour = row.plot_armour, .turns = row.turns};
    for (std::size_t i = 0; i < 3; ++i) plan.enemies[i] = harder(row.who[i][std::clamp(variants[i], 1, 3) - 1], level);
    if (number == chaos && level > 0) plan.enemies[0] = 96;
    if (number == mines && flag(flags::miners) == 2) {
        plan.enemies[0] = harder(35, level);
        plan.boss = 10;
    }
    if (number == last_boss && level > 0) plan.boss = 15;
    if (number == lake && flag(flags::keystone) == 0) flag(flags::keystone) = 1;
    for (const int id : plan.enemies) note_enemy(id);
    return plan;
}
