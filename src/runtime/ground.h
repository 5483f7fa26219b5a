#pragma once
#include <cstdint>
#include <utility>
#include <vector>

#include "runtime/room.h"

// Layers of tiles, one over the other: what lies round the view, at one pixel for each of the game.
struct Ground {
    static constexpr int width = 448, height = 320;

    const Map* map;
    std::vector<int> layers;
    int left = 0, top = 0;  // in the room
    std::vector<std::uint32_t> pixels;

    Ground(const Map& room, std::vector<int> which) : map(&room), layers(std::move(which)) {}
    void cover(int x, int y, int across, int down);
    // Round all cells of this part of the room in which tiles paint something, or let something behind them through.
    enum What : std::uint8_t { ink = 1, gap = 2 };
    Box round(What what, const Box& part) const;

  private:
    struct Cell {
        int index, x, y;  // in the map; in the picture
    };
    struct Moving {
        Cell cell;
        Tile tile;
        int picture;
    };
    std::vector<Moving> moving_;
    std::vector<std::uint8_t> cells_;  // what is in them, line by line
    int cells_across_ = 0, first_x_ = 0, first_y_ = 0;
    std::uint64_t frame_ = 0;

    void paint_all();
    void paint(const Cell& cell);
    void put(const Tile& tile, const Cell& cell);
};
