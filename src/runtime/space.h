#pragma once
#include <cstdint>
#include <vector>

#include "runtime/instance.h"

Box box_at(const Instance& it, double x, double y);  // its edges, were it there; level edges even if it is turned
bool meet(const Instance& a, double ax, double ay, const Instance& b);
inline bool over(const Box& a, const Box& b) {
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
}

// Finds who stands where among the instances of one type. What stands still and has no code of its own
// (walls, above all) waits in a grid; as soon as somebody gets hold of such an instance it leaves the grid
// until the end of the frame, so an answer never rests on an old place.
class Space {
  public:
    Space(double width, double height);
    void add(Instance& it) { loose_.push_back(&it); }
    void remove(Instance& it);
    void loosen(Instance& it);
    void settle();  // the still ones go into the grid
    Instance* find(const Instance& it, double x, double y, const Box& box,
                   bool any) const;  // the oldest, unless any will do
    template <class F>
    void near(const Box& box, F act) const {  // whatever may touch it, some of it more than once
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
