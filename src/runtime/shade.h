#pragma once
#include <cstdint>
#include <vector>

#include "runtime/maths.h"

struct Instance;
struct Map;

// The shadows that people and things throw on the floor of the view.
class ShadeMap {
  public:
    static constexpr int columns = 321, rows = 181;
    struct Source {  // a lamp or a lit doorway: shadows fall away from it
        Vec place;
        double reach;  // px
    };

    // `fall`: where the shadow of a point lies that is 1 px above the floor and far from all sources.
    void make(Vec fall, const std::vector<Source>& sources, const Map& room, const std::vector<const Instance*>& there,
              int left, int top);
    const std::uint8_t* row(int y) const { return at_[y]; }  // 1: in the shade

  private:
    std::uint8_t at_[rows][columns];
    int left_ = 0, top_ = 0;

    void throw_by(const Instance& it, Vec fall);
    void keep_to_floor(const Map& room);
};
