#pragma once
#include <deque>
#include <utility>
#include <vector>

#include "runtime/random.h"
#include "runtime/space.h"
#include "runtime/world.h"

// An instance as a simulated player has seen it.
struct Sighting {
    Vec at, speed, half;  // centre of its box; px a frame; half of the box's width and height
    explicit Sighting(const Instance& it) : speed{it.x - it.previous_x, it.y - it.previous_y} {
        const Box box = box_of(it);
        at = {(box.left + box.right) / 2, (box.top + box.bottom) / 2};
        half = {(box.right - box.left) / 2, (box.bottom - box.top) / 2};
    }
};

// The sight of a simulated player, who sees everything late, after a reaction time that changes a little now and then.
// From the speed of things the player works out where they are now. `Seen` is Sighting, or a struct that
// derives from it and has more facts.
template <class Seen>
class LateSight {
  public:
    explicit LateSight(double reaction) : reaction_(reaction * 60) {}  // in seconds

    // Call it once a frame with all that can be seen in this frame.
    void note(std::vector<Seen> now, Random& dice) {
        past_.push_back(std::move(now));
        constexpr int attention = 40;  // frames after which the reaction time changes
        if (frames_++ % attention == 0) late_ = static_cast<int>(reaction_ * dice.real(0.75, 1.25));
        while (static_cast<int>(past_.size()) > late_ + 1) past_.pop_front();
    }
    const std::vector<Seen>& known() const { return past_.front(); }
    // Where the instance should be `ahead` frames from now.
    Vec expected(const Seen& it, double ahead) const {
        const double frames = static_cast<double>(past_.size()) - 1 + ahead;
        return {it.at.x + it.speed.x * frames, it.at.y + it.speed.y * frames};
    }

  private:
    double reaction_;
    int frames_ = 0, late_ = 0;
    std::deque<std::vector<Seen>> past_;
};
