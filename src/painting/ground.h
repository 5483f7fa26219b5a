#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "painting/feet.h"
#include "painting/outline.h"
#include "painting/wear.h"
#include "runtime/room.h"

// Several layers of tiles, painted into one picture without zoom. It shows the cells that the view touches.
struct Ground {
    const Map* map;
    std::vector<int> layers;
    int left = 0, top = 0;  // where the picture's top left corner lies in the room, px; always a corner of a cell
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels;

    Ground(const Map& room, std::vector<int> which);
    // Paints what the view sees if it begins there, unless that is up to date. `faded`: things that are hardly seen.
    void cover(double x, double y, const std::vector<const Placed*>& faded = {});
    void leave();  // frees the picture; what is known about the room stays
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
    std::uint64_t frame_ = 0;
    std::map<int, Outline> outlines_;  // by layer; none if its ground ends with its cells
    std::optional<Wear> wear_;         // none if nobody walks on these layers
    Feet feet_;
    std::vector<const Placed*> faded_;

    void move_to(int left, int top);
    auto& about(const Cell& cell, auto& cells) const {
        return cells[cell.y / map->tile * (width / map->tile) + cell.x / map->tile];
    }
    void paint(const Cell& cell);
    void use(int layer, const Cell& cell);
};
