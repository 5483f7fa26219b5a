#pragma once
#include <cstdint>
#include <vector>

#include "runtime/maths.h"

struct Instance;
struct Light;
struct Map;

// Light that falls into the room through a doorway in a wall.
struct Doorlight {
    static constexpr double reach = 80;  // px
    Vec into = {};             // the direction into the room; {}: none falls, as the room behind is not brighter
    std::uint32_t colour = 0;  // see PaintingHooks::light_behind
};
Doorlight doorlight(const Instance& door, const Map& room);

// Where the floor of the view is darker than the room: people and things throw shadows, which fall away from lamps and
// from the light of doorways.
class ShadeMap {
  public:
    static constexpr int columns = 321, rows = 181;  // one more than the view has px: it can begin between two px
    static constexpr int unchanged = 128;

    void make(const Light& light, const Map& room, const std::vector<const Instance*>& there, int left, int top);
    const std::uint8_t* row(int y) const { return at_[y]; }  // a factor for the light on each px, see `unchanged`

  private:
    std::uint8_t at_[rows][columns];
    int left_ = 0, top_ = 0;

    void throw_shadow(const Instance& it, Vec foot, Vec fall);
    void keep_to_floor(const Map& room);
};
