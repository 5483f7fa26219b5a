#include "battle/bosses.h"
#include "core/differ.h"

#include <algorithm>

// clang-format off
static constexpr BossFight fights[] = {
    {.boss = Boss::none, .normal = {100, 1, 3}, .higher = {200, 2, 5}},
    {.boss = Boss::chronos, .music = "mus_battle_cosmic_clash",
     .normal = {2000, 50, 50}, .higher = {3000, 75, 75}, .great_explosion = true},
    {.boss = Boss::chronos_again, .music = "mus_battle_cosmic_clash",
     .normal = {2500, 75, 75}, .higher = {3750, 112, 112}},
    {.boss = Boss::murk_slayer, .music = "mus_battle_vs_murk_slayer",
     .normal = {3500, 75, 75}, .higher = {5250, 112, 112}, .great_explosion = true},
    {.boss = Boss::rozir, .music = "mus_battle_vs_rozir",
     .normal = {5000, 100, 100}, .higher = {7500, 150, 150}},
    {.boss = Boss::three_rivals, .music = "mus_battle_vs_vavor_squad",
     .normal = {6500, 125, 125}, .higher = {12000, 225, 225}},
    {.boss = Boss::guardia, .music = "mus_battle_vs_the_ancients",
     .normal = {8000, 150, 150}, .higher = {12000, 225, 225}},
    {.boss = Boss::rozir_again, .music = "mus_battle_vs_rozir",
     .normal = {8000, 150, 150}, .higher = {12000, 225, 225}},
    {.boss = Boss::chaos_saros, .music = "mus_battle_vs_chaos_saros",
     .normal = {10000, 175, 175}, .higher = {15000, 262, 262}},
    {.boss = Boss::chaos, .music = "mus_battle_hyperspace_rumble",
     .normal = {12000, 200, 200}, .higher = {18000, 300, 300}, .great_explosion = true, .late_look = true},
    {.boss = Boss::side_boss, .music = "mus_battle_vs_the_ancients",
     .normal = {8500, 150, 150}, .higher = {12750, 225, 225}, .late_look = true},
    {.boss = Boss::holograms, .music = "mus_battle_vs_chaos_saros",
     .normal = {14000, 250, 250}, .higher = {18000, 275, 275}, .late_look = true, .long_plates = true},
    {.boss = Boss::murk_slayer_again, .music = "mus_battle_vs_murk_slayer",
     .normal = {14000, 250, 250}, .higher = {18000, 275, 275}, .late_look = true, .long_plates = true},
    {.boss = Boss::necromia_again, .music = "mus_battle_vs_the_ancients",
     .normal = {14000, 250, 250}, .higher = {18000, 275, 275}, .late_look = true, .long_plates = true},
    {.boss = Boss::chaos_again, .music = "mus_battle_hyperspace_rumble",
     .normal = {14000, 250, 250}, .higher = {18000, 275, 275}, .late_look = true},
};
// clang-format on
static_assert(all_differ(fights, &BossFight::boss));

const BossFight& boss_fight(Boss boss) { return *std::ranges::find(fights, boss, &BossFight::boss); }
