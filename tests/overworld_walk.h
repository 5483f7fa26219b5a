#pragma once
#include <algorithm>
#include <queue>
#include <vector>

#include "overworld/heroine.h"
#include "support.h"

// All places that the heroine can get to in this room, on a grid, and the way there.
struct Floor {
    static constexpr int step = 4;
    int columns, rows;
    std::vector<int> from;  // the place before this one; -1: never reached

    Floor()
        : columns(static_cast<int>(room_size().x) / step + 1),
          rows(static_cast<int>(room_size().y) / step + 1),
          from(static_cast<std::size_t>(columns * rows), -1) {}
    int& at(int column, int row) { return from[static_cast<std::size_t>(row * columns + column)]; }

    // Past all doors, but for the one at the goal.
    void flood(double x, double y, const Vec* goal = nullptr) {
        std::queue<int> open;
        const auto visit = [&](int column, int row, int before) {
            if (column < 0 || row < 0 || column >= columns || row >= rows || at(column, row) >= 0 ||
                blocked(*heroine, column * step, row * step, "obj_wall_base"))
                return;
            const Instance* door = goal ? touched(*heroine, column * step, row * step, "door_warp") : nullptr;
            if (door && !covers(*door, goal->x, goal->y)) return;
            const int here = row * columns + column;
            at(column, row) = before < 0 ? here : before;
            open.push(here);
        };
        for (int dx = 0; dx <= 1; ++dx)
            for (int dy = 0; dy <= 1; ++dy) visit(static_cast<int>(x) / step + dx, static_cast<int>(y) / step + dy, -1);
        for (; !open.empty(); open.pop()) {
            const int here = open.front(), column = here % columns, row = here / columns;
            visit(column + 1, row, here), visit(column - 1, row, here), visit(column, row + 1, here),
                visit(column, row - 1, here);
        }
    }
    // The reached place nearest to a box, within this distance; -1: none.
    int near(Box box, double distance) {
        double best = distance + 1e-9;
        int found = -1;
        for (int row = std::max(0, static_cast<int>((box.top - distance) / step));
             row < rows && row * step <= box.bottom + distance; ++row)
            for (int column = std::max(0, static_cast<int>((box.left - distance) / step));
                 column < columns && column * step <= box.right + distance; ++column) {
                if (at(column, row) < 0) continue;
                const double x = column * step, y = row * step;
                const double away = std::max({box.left - x, x - box.right, box.top - y, y - box.bottom, 0.0});
                if (away < best) best = away, found = row * columns + column;
            }
        return found;
    }
};

// Walks her with keys, round all corners, to a place or until another room begins. False: there is no way, or she
// never got there.
inline bool walk(Driver& run, double x, double y, int most = 6000) {
    const RoomName here = room();
    Floor floor;
    const Vec aim{x, y};
    floor.flood(heroine->x, heroine->y, &aim);
    int goal = floor.near({x, y, x, y}, 12);
    if (goal < 0) return false;
    std::vector<Vec> way;
    for (; floor.from[static_cast<std::size_t>(goal)] != goal; goal = floor.from[static_cast<std::size_t>(goal)])
        way.push_back({double(goal % floor.columns * Floor::step), double(goal / floor.columns * Floor::step)});
    static constexpr const char* keys[] = {"LEFT", "RIGHT", "UP", "DOWN"};
    for (int frames = 0; frames < most && !way.empty() && room() == here; ++frames) {
        while (!way.empty() && std::abs(heroine->x - way.back().x) < 1.5 && std::abs(heroine->y - way.back().y) < 1.5)
            way.pop_back();
        const Vec next = way.empty() ? Vec{heroine->x, heroine->y} : way.back();
        const bool wanted[] = {next.x<heroine->x - 1, next.x> heroine->x + 1,
                               next.y<heroine->y - 1, next.y> heroine->y + 1};
        for (int i = 0; i < 4; ++i) wanted[i] ? run.hold(keys[i]) : run.release(keys[i]);
        run.frames();
    }
    for (const char* key : keys) run.release(key);
    run.frames();
    return way.empty() || room() != here;
}
