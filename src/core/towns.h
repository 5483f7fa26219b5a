#pragma once
#include <cstddef>

#include "runtime/names.h"

// The towns whose people the heroine can win over, by the colour of their heart.
enum class Heart { none, red, blue, purple, yellow, green, brown };
struct Town {
    Heart heart;
    const char* colour = "";   // in the names of what rises over her head, obj_red_10, and in content/people.tsv
    int line = 0;              // a text, of the records and of the quests' log
    Sprite badge{}, hearts{};  // on panels; in the records
    int plenty = 1;            // points: each fifth of them is a heart; there may be more to earn
};
constexpr Town towns[] = {{Heart::none},
                          {Heart::red, "red", 9824, "affinity_red", "affinity_red_2", 302},
                          {Heart::blue, "blue", 9825, "affinity_blue", "affinity_blue_2", 1114},
                          {Heart::purple, "purple", 9829, "affinity_purple", "affinity_purple_2", 346},
                          {Heart::yellow, "yellow", 9828, "affinity_yellow", "affinity_yellow_2", 220},
                          {Heart::green, "green", 9826, "affinity_green", "affinity_green_2", 420},
                          {Heart::brown, "brown", 9827, "affinity_brown", "affinity_brown_2", 320}};
constexpr const Town& town_of(Heart heart) { return towns[static_cast<std::size_t>(heart)]; }
