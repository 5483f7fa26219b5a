#pragma once
#include <cstdint>
#include <vector>

#include "runtime/instance.h"

// The box that `it` would have at x, y. Its edges are level, so around a turned instance it is larger.
Box box_at(const Instance& it, double x, double y);
bool meet(const Instance& a, double ax, double ay, const Instance& b);
inline bool overlap(const Box& a, const Box& b) {
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
}

// The oldest instance of a list that `it` would touch at x, y; with `any`, the one that is found first. `oldest`: one
// that is known already.
Instance* find_touched(const std::vector<Instance*>& among, const Instance& it, double x, double y, bool any,
                       Instance* oldest = nullptr);

// Finds the instances of one type that are at a place. Instances that stand still and have no code of their own, such
// as walls, are kept in a grid. When other code gets access to such an instance, it leaves the grid until the end of
// the frame, because that code may move it.
class Space {
  public:
    Space(double width, double height);
    void add(Instance& it) { loose_.push_back(&it); }
    void remove(Instance& it);
    void loosen(Instance& it);
    void settle();  // puts all instances that stand still into the grid
    Instance* find(const Instance& it, double x, double y, bool any) const;  // as find_touched
    // Calls `act` for all instances that may touch the box, for some more than once.
    template <class F>
    void near(const Box& box, F act) const {
        const Cells c = cells(box);
        for (int row = c.top; row <= c.bottom; ++row)
            for (int column = c.left; column <= c.right; ++column)
                for (const Entry& e : grid_[row * columns_ + column]) act(*e.it, e.box);
        for (Instance* it : loose_) act(*it, box_at(*it, it->x, it->y));
    }

  private:
    struct Entry {
        Box box;
        Instance* it;
    };
    struct Cells {
        int left, top, right, bottom;
    };
    Cells cells(const Box& box) const;
    int columns_, rows_;
    std::vector<std::vector<Entry>> grid_;
    std::vector<Instance*> loose_;
};
