#pragma once
#include <cstdint>
#include <vector>

#include "runtime/maths.h"
#include "runtime/screen.h"

struct Instance;
struct Light;
struct Map;

// Where the floor of the view is darker than the room: people and things throw shadows.
class ShadeMap {
  public:
    static constexpr int columns = Screen::columns, rows = Screen::rows;
    static constexpr int unchanged = 128;

    struct Source {  // of light from which shadows fall away: a lamp, a fire, a bright doorway
        Vec place;
        double reach;  // px
    };
    void make(const Light& light, const Map& room, const std::vector<const Instance*>& there,
              std::vector<Source> sources, int left, int top);
    const std::uint8_t* row(int y) const { return at_[y]; }  // a factor for the light on each px, see `unchanged`

  private:
    std::uint8_t at_[rows][columns];
    int left_ = 0, top_ = 0;

    void throw_shadow(const Instance& it, Vec foot, Vec fall);
    void keep_to_floor(const Map& room);
};
