#include "core/flags.h"

#include <algorithm>
#include <cmath>

#include "core/state.h"
#include "core/tiers.h"
#include "core/towns.h"

namespace {
using namespace flags;
// Flags `first` to `last` must be whole numbers from 0 to `most`: any other value would crash the game or block the
// story for good. A new flag needs a row only if a wrong value would do that.
struct Limit {
    int first;
    double most;
    int last = first;
};
// clang-format off
constexpr Limit limits[] = {
    // Flags of the storage area. 531 to 548: how the mirrors and cranes of its laser stand, see puzzles/laser.cpp.
    {storage_open, 1}, {storage_cleared, 1}, {531, 3, 543}, {544, 32, 545}, {547, 635, 548},
    {parts_brought, 1}, {office_calls, 2}, {general_calls, 2}, {left_alone, 2},  // steps of the story
    {relays_back, 1}, {146, 1}, {183, 4},  // flags of Copernicus, see story/dark_copernicus.cpp
    {464, 2}, {new_room_seen, 1}, {medal_talk, 1},  // 464: steps of the first night on the station
    {beach, beach_steps::rematch},
    {bandits_mission, 2}, {bandits_beaten, 1}, {lost_crates, 2}, {ranch_hunt, 2}, {crates_wanted, 1, clues_wanted},
    {301, 1, fence_eater_met},  // 301: the first clue in ranch_hunt
    {dragons_met, dragon_steps::beaten},
    {ruins_open, 1, 574}, {lower_group_beaten, 1}, {upper_group_beaten, 1},
    {228, 0},  // any other value blocks the pause menu
    {nebula_suit, 1}, {suit_style, jet_suits - 1}, {260, 1, 261}, {combo_worn, 1},  // what the heroine wears
    // 641 to 647: the frames that the best time in each network has after its full minutes and seconds. 668: how many
    // more skills Dereze chooses before his phase form ends.
    {difficulty, 2}, {641, 59, 647}, {668, 3},
};
// clang-format on
}

double& flag(int number) {
    static double none;
    return number >= 1 && number <= last_flag ? game.flag[number] : none = 0;
}
int difficulty_tier() { return std::clamp(static_cast<int>(flag(flags::difficulty)), 0, 2); }
int hearts_of(Heart town) {
    return 1 + std::clamp(static_cast<int>(flag(hearts_flag(town)) * 5 / town_of(town).plenty), 0, 4);
}

int flags::mend(std::span<double> all) {
    int found = 0;
    for (const auto& [first, most, last] : limits)
        for (int number = first; number <= last; ++number) {
            double& value = all[number];
            if (value >= 0 && value <= most && value == std::floor(value)) continue;
            value = 0;
            found = number;
        }
    return found;
}
