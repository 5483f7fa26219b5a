#pragma once
#include <cstdint>
#include <vector>

#include "runtime/instance.h"
#include "runtime/maths.h"

// How the heroine stands in a room: flying or on foot, and on which of its levels. Each has walls of its own.
struct Footing {
    bool flies = false, on_bridges = false;
    int layer = 0;
    static Footing now();
    friend bool operator==(const Footing&, const Footing&) = default;
};

// Where her feet fit, on a grid of four pixels.
class Floor {
  public:
    static constexpr int step = 4, from_doors = 2, from_doors_in_flight = 10;  // she drifts
    enum Mark : std::uint8_t { wall = 1, narrow = 2, door = 4, fight = 8, way = 16, goal = 32 };

    int columns, rows;

    explicit Floor(Footing footing = Footing::now());
    void mark(const Instance& it, Mark as, double further = 0);  // all places where she would touch it
    void mark_figure(const Instance& it);                        // a wall as wide as he looks
    bool fits(int column, int row) const { return column >= 0 && row >= 0 && column < columns && row < rows; }
    std::uint8_t marks(int place) const { return marks_[place]; }
    int place(double x, double y) const;  // the nearest one
    bool fits(Vec point) const;           // exactly there: gaps may be narrower than the grid
    Vec at(int place) const { return {double(place % columns * step), double(place / columns * step)}; }

    // Corners on the way from here to there, the last one there: straight on where nothing stands, else round it, and
    // through a wall only where there is no other way.
    std::vector<Vec> route(Vec from, Vec to) const;

    void flood(double x, double y);                          // all that she can reach from here, doors or not
    void flood_around(const Instance& it, double distance);  // from all places beside it
    void reach(int place) { reached_[static_cast<std::size_t>(place)] = true; }
    bool reached(int column, int row) const { return reached_[row * columns + column]; }
    bool reached(double x, double y) const;    // a place beside this point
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
