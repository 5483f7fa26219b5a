#include "battle/enemies/encounters.h"

#include <algorithm>

#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "runtime/log.h"

namespace {
using namespace foes;
struct Enemies : std::array<int, 3> {  // one enemy's id in each of the three variants of an encounter
    constexpr Enemies(int always = 0) : std::array<int, 3>{always, always, always} {}
    constexpr Enemies(int first, int second, int third) : std::array<int, 3>{first, second, third} {}
};
struct Encounter {
    Enemies who[3];          // in the middle, on the left, on the right; at normal difficulty
    Boss boss = Boss::none;  // boss, rounds and plot_armour mean the same as in BattlePlan
    int rounds = 0;
    bool plot_armour = false;
};
constexpr Enemies first_three{hyperbee, grimrock, moleculoid}, higher_three{ex(hyperbee), ex(grimrock), ex(moleculoid)};
// The number behind each row is the `encounter_value` that the maps use for it.
constexpr Encounter table[] = {
    {{first_three}},                                                                    // 1
    {{first_three, first_three, first_three}},                                          // 2
    {{riptide}},                                                                        // 3
    {{specter, {specter, grimrock, specter}, {specter, grimrock, specter}}},            // 4
    {{avirell, {avirell, moleculoid, moleculoid}, {avirell, moleculoid, moleculoid}}},  // 5
    {{avirell}},                                                                        // 6
    {{kaprosaur, {avirell, avirell, kaprosaur}, {avirell, avirell, kaprosaur}}},        // 7
    {{hydravine}},                                                                      // 8
    {{replia}},                                                                         // 9
    {{pyrowyrm}},                                                                       // 10
    {{ex(grimrock), ex(hyperbee), ex(hyperbee)}},                                       // 11
    {{higher_three, higher_three, higher_three}},                                       // 12
    {{ex(saros)}},                                                                      // 13
    {{chaos}},                                                                          // 14
    {{psychozoa}},                                                                      // 15
    {{ex(moleculoid),
      {ex(avirell), ex(moleculoid), ex(moleculoid)},
      {ex(avirell), ex(grimrock), ex(moleculoid)}}},                                              // 16
    {{ex(riptide), {ex(riptide), ex(riptide), psychozoa}, {ex(riptide), psychozoa, psychozoa}}},  // 17
    {{ex(guardia), ex(lumiknight), ex(lumiknight)}, Boss::side_boss},                             // 18
    {{{ex(hydravine), ex(replia), ex(hydravine)},
      {ex(kaprosaur), ex(specter), ex(replia)},
      {ex(kaprosaur), ex(specter), ex(replia)}}},                  // 19
    {{ex(kerberos)}, Boss::side_boss},                             // 20
    {{ex(pyrowyrm), ex(pyrowyrm), ex(pyrowyrm)}},                  // 21
    {{ex(psychozoa)}},                                             // 22
    {{ex(vessel), ex(heavy_vessel), ex(heavy_vessel)}},            // 23
    {{ex(vavor), ex(revaze), ex(zivu)}, Boss::three_rivals},       // 24
    {{ex(murk_slayer)}, Boss::murk_slayer},                        // 25
    {{ex(rozir)}, Boss::rozir_again},                              // 26
    {{ex(bandit_leader), ex(bandit), ex(bandit)}, Boss::none, 3},  // 27
    {{{ex(bandit_leader), ex(bandit), ex(bandit)},
      {ex(vessel), ex(battle_bot), ex(battle_bot)},
      {ex(vessel), ex(battle_bot), ex(battle_bot)}}},                                 // 28
    {{ex(chaos)}, Boss::chaos},                                                       // 29
    {{ex(chronos)}, Boss::chronos_again},                                             // 30
    {{ex(necromia), ex(corruptoid), ex(corruptoid)}, Boss::necromia_again, 0, true},  // 31
    {{ex(ravager_leader), ex(ravager), ex(ravager)}},                                 // 32
    {{corruptoid, ex(corruptoid), ex(corruptoid)}},                                   // 33
    {{slinky, slinky, slinky}},                                                       // 34
    {{xenotaur}},                                                                     // 35
};
constexpr int last_fight = 14, lake = 15, mines = 21, last_boss = 29;  // encounters with a special rule in encounter()
}
const int encounters = std::size(table);

int harder(int id, int level) {
    if (id == 0 || level == tiers::base) return id;
    return id - tier_of(id) + (level == tiers::zx ? tiers::zx : std::min(tiers::zx, tier_of(id) + 1));
}

Sprite ghost_of(int id) {
    const Species& kin = species(id);
    const auto tier = static_cast<std::size_t>(tier_of(id));
    return kin.ghost[tier] ? kin.ghost[tier] : kin.idle[tier] ? kin.idle[tier] : info(kin.type[tier]).sprite;
}

BattlePlan encounter(int number, const std::array<int, 3>& variants) {
    if (number < 1 || number > encounters) {
        complain("no encounter " + std::to_string(number));
        number = 1;
    }
    const Encounter& row = table[number - 1];
    const int level = difficulty_tier();
    BattlePlan plan{.boss = row.boss, .plot_armour = row.plot_armour, .rounds = row.rounds};
    for (std::size_t i = 0; i < 3; ++i) plan.enemies[i] = harder(row.who[i][std::clamp(variants[i], 1, 3) - 1], level);
    if (number == last_fight && level > tiers::base) plan.enemies[0] = zx(chaos);
    if (number == mines && flag(flags::miners_mission) == flags::quest_done) {
        plan.enemies[0] = harder(ex(kerberos), level);
        plan.boss = Boss::side_boss;
    }
    if (number == last_boss && level > tiers::base) plan.boss = Boss::chaos_again;
    if (number == lake && flag(flags::keystone) == 0) flag(flags::keystone) = 1;
    for (const int id : plan.enemies) note_enemy(id);
    return plan;
}
