#pragma once
#include <cstdint>
#include <vector>

#include "runtime/instance.h"
#include "runtime/maths.h"

// How the heroine moves in a room: flying or on foot, and at which height: on the ground, or on a cliff or bridge above
// it. Each height has its own walls.
struct Footing {
    bool flies = false, on_bridges = false;
    int layer = 0;
    static Footing now();
    friend bool operator==(const Footing&, const Footing&) = default;
};

// All places of a room where the heroine can stand, on a grid of 4 px.
class Floor {
  public:
    // px. `from_doors`: how far a route stays away from doors that it does not use; more in flight, as the heroine
    // drifts.
    static constexpr int step = 4, from_doors = 2, from_doors_in_flight = 10;
    static constexpr int straight_on = 10, aslant = 14;  // what a step to the next place costs when a way is searched
    enum Mark : std::uint8_t { wall = 1, narrow = 2, door = 4, fight = 8, way = 16, goal = 32 };

    int columns, rows;

    explicit Floor(Footing footing = Footing::now());
    // Marks all places where the heroine would touch `it`, or would be less than `further` px away from it.
    void mark(const Instance& it, Mark as, double further = 0);
    void mark_figure(const Instance& it);  // marks a person as a wall, as wide as the picture
    bool fits(int column, int row) const { return column >= 0 && row >= 0 && column < columns && row < rows; }
    std::uint8_t marks(int place) const { return marks_[place]; }
    int place(double x, double y) const;  // index of the grid point nearest to x, y
    // True: the heroine fits at exactly this point, even in a gap that is narrower than the grid.
    bool fits(Vec point) const;
    Vec at(int place) const { return {double(place % columns * step), double(place / columns * step)}; }

    // The corners of the way between two points; the last corner is `to`. The way leads through a wall only if there is
    // no other way.
    std::vector<Vec> route(Vec from, Vec to) const;

    // Marks as reached all places to which the heroine can walk from x, y, also past doors.
    void flood(double x, double y);
    void flood_around(const Instance& it, double distance);       // flood() from all places near `it`
    void flood_larger_side(const Instance& it, double distance);  // flood() from the side of `it` with more room
    void reach(int place) { reached_[static_cast<std::size_t>(place)] = true; }
    bool reached(int column, int row) const { return reached_[row * columns + column]; }
    bool reached(double x, double y) const;    // whether a grid point next to x, y is reached
    int near(Box box, double distance) const;  // the reached place nearest to a box; -1: none within this distance

  private:
    void mark(Box box, Mark as, const Instance* turned = nullptr);
    bool straight(Vec from, Vec to) const;

    Footing footing_;
    std::vector<std::uint8_t> marks_;
    std::vector<bool> reached_;
};
double gap(Box box, Vec point);
template <class F>
bool clear_between(Vec from, Vec to, F stands) {
    const double far = length(to - from);
    for (double gone = 4; gone < far; gone += 2)
        if (stands(from + with_length(to - from, gone))) return false;
    return true;
}
