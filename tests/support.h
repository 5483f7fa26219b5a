#pragma once
#include <gtest/gtest.h>

#include "run/driver.h"
#include "runtime/world.h"

// The whole game, from its first frame.
struct Game : Driver {
    explicit Game(std::uint64_t seed = 1) : Driver((prepare_game(SOURCE_FOLDER), seed)) {}
};
// An empty room: nobody there but whom the test creates.
struct Stage : Game {
    Stage() { clear_world(); }
};
// Types that no rule of the game gives any behaviour.
constexpr Kind mark = "camera_target_1", other_mark = "camera_target_2", third_mark = "camera_target_3";

inline Instance& box(Kind kind, double x, double y, double width, double height) {
    Instance& it = *create(kind, x, y);
    it.zone_width = width;
    it.zone_height = height;
    return it;
}
