#include "core/flags.h"

#include <cmath>

namespace {
// With any other value these end the game or stop the story for good: how far each goes, in whole numbers. A new flag
// needs a row only if that is true of it.
struct Limit {
    int first, last;
    double most;
};
// clang-format off
constexpr Limit limits[] = {
    {3, 4, 1}, {531, 543, 3}, {544, 545, 32}, {547, 548, 635},  // storage area: doors, mirrors, cranes
    {16, 16, 1}, {141, 141, 2}, {226, 226, 2}, {715, 715, 2},  // steps of the story
    {144, 144, 1}, {146, 146, 1}, {183, 183, 4},  // Copernicus
    {464, 464, 2}, {465, 465, 1}, {486, 486, 1}, {508, 508, 6},  // nights, a talk, the beach
    {283, 283, 2}, {291, 291, 1}, {294, 295, 2}, {296, 299, 1}, {301, 305, 1}, {485, 485, 2},  // missions
    {570, 574, 1}, {576, 577, 1},  // the ruins, the invasion
    {228, 228, 0},  // shuts the pause menu
    {220, 220, 1}, {250, 250, 7}, {260, 261, 1}, {321, 321, 1},  // what she wears
    {500, 500, 2}, {641, 647, 59}, {668, 668, 3},  // difficulty, best times, his form
};
// clang-format on
}

int flags::mend(std::span<double> all) {
    int found = 0;
    for (const auto& [first, last, most] : limits)
        for (int number = first; number <= last; ++number) {
            double& value = all[number];
            if (value >= 0 && value <= most && value == std::floor(value)) continue;
            value = 0;
            found = number;
        }
    return found;
}
