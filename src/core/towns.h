#pragma once
#include <cstddef>

#include "runtime/names.h"

// The towns where the heroine can win hearts, by the colour of the hearts.
enum class Heart { none, red, blue, purple, yellow, green, brown };
struct Town {
    Heart heart;
    // The colour as a word, in content/people.tsv and in types such as obj_red_10, which shows 10 new points.
    const char* colour = "";
    int line = 0;              // number of the text "Heart of ..." with the town's name
    Sprite badge{}, hearts{};  // badge: picture for the menu and the map; hearts: picture for the records
    int plenty = 1;            // points that give all 5 hearts of the town; a fifth of them gives one heart
};
constexpr Town towns[] = {{Heart::none},
                          {Heart::red, "red", 9824, "affinity_red", "affinity_red_2", 302},
                          {Heart::blue, "blue", 9825, "affinity_blue", "affinity_blue_2", 1114},
                          {Heart::purple, "purple", 9829, "affinity_purple", "affinity_purple_2", 346},
                          {Heart::yellow, "yellow", 9828, "affinity_yellow", "affinity_yellow_2", 220},
                          {Heart::green, "green", 9826, "affinity_green", "affinity_green_2", 420},
                          {Heart::brown, "brown", 9827, "affinity_brown", "affinity_brown_2", 320}};
constexpr const Town& town_of(Heart heart) { return towns[static_cast<std::size_t>(heart)]; }
constexpr int hearts_flag(Heart town) { return 390 + static_cast<int>(town); }  // how many points she has there
int hearts_of(Heart town);                                                      // 1 to 5
