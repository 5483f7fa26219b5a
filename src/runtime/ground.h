#pragma once
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#include "runtime/outline.h"
#include "runtime/room.h"

// Several layers of tiles, painted into one picture without zoom. It shows the view and some of the room around it.
struct Ground {
    static constexpr int width = 448, height = 320;

    const Map* map;
    std::vector<int> layers;
    int left = 0, top = 0;  // where the picture's top left corner lies in the room, px
    std::vector<std::uint32_t> pixels;

    Ground(const Map& room, std::vector<int> which);
    void cover(int x, int y, int across, int down);  // paints this part of the room, unless it is up to date
    // `ink`: the tiles paint something in a cell; `gap`: the tiles have see-through pixels in a cell. `bounds` returns
    // the box around all such cells in a part of the room.
    enum What : std::uint8_t { ink = 1, gap = 2 };
    Box bounds(What what, const Box& part) const;

  private:
    struct Cell {
        int index, x, y;  // index of the cell in the map; its place in the picture, px
    };
    struct Moving {
        Cell cell;
        Tile tile;
        int picture;
    };
    std::vector<Moving> moving_;
    std::vector<std::uint8_t> cells_;  // `ink` and `gap` of each cell, row by row
    int cells_across_ = 0, first_x_ = 0, first_y_ = 0;
    std::uint64_t frame_ = 0;
    std::map<int, Outline> outlines_;  // by layer; none if its ground ends with its cells

    void paint_all();
    void paint(const Cell& cell);
    void put(const Tile& tile, const Cell& cell);
    void put(const Outline::Pixels& drawn, const Cell& cell);
};
