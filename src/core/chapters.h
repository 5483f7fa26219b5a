#pragma once
#include "core/condition.h"

// How far the story is: the points that several folders ask for, by what is so from then on. A point that only one
// scene knows stands there as its number.
namespace story {
enum Point {
    rift_open = 18,     // at the barrier
    in_the_realm = 19,  // she wakes there
    chronos_beaten = 28,
    copernicus_dark = 43,
    copernicus_safe = 51,  // and Dereze unmasked
    second_morning = 53,
    missions_hang = 55,
    in_uniform = 62,
    pod_repaired = 93,
    home_again = 115,
    invasion = 120,
    station_saved = 125,
    sunset = 143,
    the_end = 144,
};
constexpr Range disguised{in_uniform, 70}, before_the_ruins{pod_repaired, 99};
}
