#pragma once
#include <array>

#include "runtime/names.h"

// The names of a figure's pictures from several sides differ in one word: "spr_zivu_left_beach", "spr_zivu_up_beach".
namespace side {
enum { down, left, up, right, all };  // clockwise, as the frames of who has all sides in one strip
constexpr double degrees(int side) { return 270 - 90 * side; }
}
struct Sides {
    int own = -1;                          // the picture's own side; up or down if it is diagonal; -1: none
    double looks = 270;                    // the direction in which the figure looks, in degrees
    std::array<Sprite, side::all> seen{};  // none: the figure has no such picture
};
const Sides& sides_of(Sprite picture);
