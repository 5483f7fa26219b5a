#include "overworld/floor.h"

#include <algorithm>
#include <queue>

#include "core/state.h"
#include "overworld/heroine.h"
#include "overworld/walls.h"
#include "runtime/space.h"
#include "runtime/world.h"

Footing Footing::now() { return {game.suit_on, ::on_bridges(), game.walk_layer}; }

double gap(Box box, Vec point) {
    return std::max({box.left - point.x, point.x - box.right, box.top - point.y, point.y - box.bottom, 0.0});
}

Floor::Floor(Footing footing)
    : columns(static_cast<int>(room_size().x) / step + 1),
      rows(static_cast<int>(room_size().y) / step + 1),
      footing_(footing),
      marks_(static_cast<std::size_t>(columns * rows)),
      reached_(marks_.size()) {
    for (const Layered& one : all_on_layers("obj_wall_base"))
        if (stops_her(one, footing)) mark(*one.it, wall);
    for (const Layered& one : all_on_layers("obj_wall_base"))
        if (stops_her(one, footing)) mark(*one.it, narrow, 3);
}
void Floor::mark(const Instance& it, Mark as, double further) {
    const Box box = box_at(it, it.x, it.y);
    if (box.empty()) return;
    mark({box.left - further, box.top - further, box.right + further, box.bottom + further}, as,
         it.angle == 0 ? nullptr : &it);
}
void Floor::mark_figure(const Instance& it) {
    constexpr double deep = 12;
    const double wide = 0.4 * info(it.sprite).width;
    mark({it.x - wide, it.y - deep, it.x + wide, it.y + 1}, wall);
}
void Floor::mark(Box box, Mark as, const Instance* turned) {
    const Instance& she = *heroine;
    const Box own = box_at(she, 0, 0);
    const auto from = [](double edge) { return std::max(0, static_cast<int>(std::floor(edge / step)) + 1); };
    const auto to = [](double edge, int count) {
        return std::min(count - 1, static_cast<int>(std::ceil(edge / step)) - 1);
    };
    const int last = to(box.right - own.left, columns), lowest = to(box.bottom - own.top, rows);
    for (int row = from(box.top - own.bottom); row <= lowest; ++row)
        for (int column = from(box.left - own.right); column <= last; ++column)
            if (!turned || meet(she, column * step, row * step, *turned)) marks_[row * columns + column] |= as;
}
bool Floor::fits(Vec point) const {
    return std::ranges::none_of(all_on_layers("obj_wall_base"), [&](const Layered& one) {
        return stops_her(one, footing_) && meet(*heroine, point.x, point.y, *one.it);
    });
}
int Floor::place(double x, double y) const {
    const auto nearest = [](double value, int count) {
        return std::clamp(static_cast<int>(std::lround(value / step)), 0, count - 1);
    };
    return nearest(y, rows) * columns + nearest(x, columns);
}

bool Floor::straight(Vec from, Vec to) const {
    return clear_between(from, to, [&](Vec point) { return marks(place(point.x, point.y)) & wall; });
}
std::vector<Vec> Floor::route(Vec from, Vec to) const {
    if (straight(from, to)) return {to};
    constexpr int never = 1 << 30, through_a_wall = 400, close_to_it = 10;
    struct Step {
        int cost, place;
        bool operator<(const Step& other) const { return cost > other.cost; }
    };
    std::vector<int> cost(marks_.size(), never), before(marks_.size(), -1);
    std::priority_queue<Step> open;
    const int start = place(from.x, from.y), end = place(to.x, to.y);
    cost[start] = 0;
    open.push({0, start});
    while (!open.empty() && open.top().place != end) {
        const auto [now, here] = open.top();
        open.pop();
        if (now > cost[here]) continue;
        for (const int dx : {-1, 0, 1})
            for (const int dy : {-1, 0, 1}) {
                const int column = here % columns + dx, row = here / columns + dy;
                if (!fits(column, row)) continue;
                const int next = row * columns + column, there = marks(next);
                const int sum = now + (dx && dy ? aslant : straight_on) +
                                (there & wall     ? through_a_wall
                                 : there & narrow ? close_to_it
                                                  : 0);
                if (sum >= cost[next]) continue;
                cost[next] = sum;
                before[next] = here;
                open.push({sum, next});
            }
    }
    std::vector<Vec> all{to};
    for (int here = end; here >= 0 && here != start; here = before[here]) all.push_back(at(here));
    all.push_back(from);
    std::vector<Vec> corners;
    for (std::size_t here = all.size() - 1; here > 0;) {
        std::size_t next = 0;
        while (next + 1 < here && !straight(all[here], all[next])) ++next;
        corners.push_back(all[next]);
        here = next;
    }
    return corners;
}

void Floor::flood_around(const Instance& it, double distance) {
    const Box box = box_at(it, it.x, it.y);
    for (int place = 0; place < columns * rows; ++place)
        if (!reached_[place] && !(marks(place) & wall) && gap(box, at(place)) <= distance)
            flood(at(place).x, at(place).y);
}
void Floor::flood_larger_side(const Instance& it, double distance) {
    const Box box = box_at(it, it.x, it.y);
    Floor sides = *this;
    sides.reached_.assign(reached_.size(), false);
    std::ptrdiff_t most = 0, before = 0;
    int best = -1;
    for (int place = 0; place < columns * rows; ++place) {
        if (sides.reached_[place] || marks(place) & wall || gap(box, at(place)) > distance) continue;
        sides.flood(at(place).x, at(place).y);
        const auto all = std::ranges::count(sides.reached_, true);
        if (all - before > most) {
            most = all - before;
            best = place;
        }
        before = all;
    }
    if (best >= 0) flood(at(best).x, at(best).y);
}
bool Floor::reached(double x, double y) const {
    const int column = static_cast<int>(x) / step, row = static_cast<int>(y) / step;
    for (const int dx : {0, 1})
        for (const int dy : {0, 1})
            if (fits(column + dx, row + dy) && reached(column + dx, row + dy)) return true;
    return false;
}

void Floor::flood(double x, double y) {
    std::queue<int> open;
    const auto visit = [&](int column, int row) {
        if (column < 0 || row < 0 || column >= columns || row >= rows) return;
        const int here = row * columns + column;
        if (reached_[here] || marks(here) & wall) return;
        reached_[here] = true;
        open.push(here);
    };
    for (const int dx : {0, 1})
        for (const int dy : {0, 1}) visit(static_cast<int>(x) / step + dx, static_cast<int>(y) / step + dy);
    for (; !open.empty(); open.pop()) {
        const int column = open.front() % columns, row = open.front() / columns;
        visit(column + 1, row);
        visit(column - 1, row);
        visit(column, row + 1);
        visit(column, row - 1);
    }
}
int Floor::near(Box box, double distance) const {
    double best = distance + 1e-9;
    int found = -1;
    for (int row = std::max(0, static_cast<int>((box.top - distance) / step));
         row < rows && row * step <= box.bottom + distance; ++row)
        for (int column = std::max(0, static_cast<int>((box.left - distance) / step));
             column < columns && column * step <= box.right + distance; ++column) {
            if (!reached(column, row)) continue;
            const double away = gap(box, {double(column * step), double(row * step)});
            if (away < best) {
                best = away;
                found = row * columns + column;
            }
        }
    return found;
}
