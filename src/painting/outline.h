#pragma once
#include <algorithm>
#include <array>
#include <cstdint>
#include <deque>
#include <vector>

#include "runtime/maths.h"
#include "runtime/room.h"

// Natural ground, such as rock, sand or grass, does not end in squares: this paints the cells at its edges with an
// uneven outline. Edges, faces and rock come from the tile set. content/tiles/README.md says what a map does for it.
class Outline {
  public:
    static constexpr int size = 16;  // px: how large the cells are

    static bool wanted(const Map& map, int layer);
    Outline(const Map& map, int layer);
    // Paints a cell into a picture, from its corner `to` on; `line`: px from one line of the picture to the next.
    // False: the cell simply shows its tile.
    bool paint(int column, int row, std::uint32_t* to, int line);

  private:
    // From low to high: each draws its edge along the lower ones. A straight cell is painted as the map says.
    enum Kind : std::uint8_t { none, floor, second, third, top, straight, kinds };
    using Kinds = std::array<Kind, std::size_t(size) * size>;
    struct Cell {
        Kind kind = none;
        Kind beside = none;     // the same, but for a straight cell the ground that lies there or around it
        bool inner = false;     // no other ground ends beside it
        bool changed = false;   // it does not simply show its tile
        bool corner = false;    // between walls on two sides
        bool calm = false;      // near a straight cell, where the outline follows the cells, so that both meet
        int shape = -1;         // index of its shape; -1: not known yet
        std::uint8_t face = 0;  // px: the height of the face that hangs here from a wall with an uneven outline
    };
    struct View;
    struct Above;
    struct Sheet;
    const Map& map_;
    const MapLayer& layer_;
    const TileSet* set_ = nullptr;
    std::vector<Cell> cells_;
    std::deque<Kinds> shapes_;  // first a plain one of each kind

    int row_of(std::uint32_t number) const;
    void read_cells();
    void keep_straight(int layer);
    void read_faces();
    int number(int column, int row) const {  // beyond the edge of the map its last cells go on
        return std::clamp(row, 0, map_.rows - 1) * map_.columns + std::clamp(column, 0, map_.columns - 1);
    }
    const Cell& at(int column, int row) const { return cells_[number(column, row)]; }
    Vec shift(int x, int y) const;
    const Kinds& shape(int column, int row);
    int tile(const Sheet& sheet, Kind what, int column, int row) const;
    static std::uint32_t edge(const Sheet& sheet, const View& view, int x, int y);
};
