#include "painting/ground.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "painting/pictures.h"
#include "runtime/log.h"
#include "runtime/screen.h"
#include "runtime/tile_rows.h"
#include "runtime/world.h"

namespace rows = tile_rows;

// The tile that shows the same ground where many people have walked; none if its set lacks it.
static Tile worn_tile(Tile tile) {
    const int row = tile.index / rows::across;
    if (!tile.set || row >= rows::third_ground || !reaches(*tile.set, rows::end)) return {};
    tile.index +=
        rows::across * (row < rows::second_ground ? rows::worn_floor : rows::worn_second - rows::second_ground);
    return tile;
}

static std::optional<Wear> wear_of(const Map& room, const std::vector<int>& layers) {
    const auto behind = [&](int layer) { return room.layers[layer].depth >= 0; };
    if (room.tile != Outline::size || std::ranges::none_of(layers, behind)) return {};
    std::vector<int> floors = floors_of(room);
    if (std::ranges::none_of(layers, [&](int layer) { return std::ranges::count(floors, layer) > 0; })) return {};
    return Wear(room, std::move(floors));
}

Ground::Ground(const Map& room, std::vector<int> which)
    : map(&room),
      layers(std::move(which)),
      wear_(wear_of(room, layers)),
      feet_(room, layers, wear_ ? &*wear_ : nullptr) {
    const auto touched = [&](int view) { return ((view + room.tile - 1) / room.tile + 1) * room.tile; };
    width = touched(Screen::columns);
    height = touched(Screen::rows);
    for (const int layer : layers)
        if (Outline::wanted(room, layer)) outlines_.try_emplace(layer, room, layer);
}

void Ground::cover(double x, double y, const std::vector<const Placed*>& faded) {
    if (faded != faded_ && feet_.hide(faded_ = faded)) leave();
    if (std::exchange(frame_, frames_run()) != frames_run())
        for (Moving& one : moving_) {
            const int picture = picture_of(one.tile, one.cell.index);
            if (picture != std::exchange(one.picture, picture)) paint(one.cell);
        }
    const auto cell = [&](double place) { return static_cast<int>(std::floor(place / map->tile)) * map->tile; };
    if (pixels.empty() || cell(x) != left || cell(y) != top) move_to(cell(x), cell(y));
}

void Ground::leave() {
    pixels = std::vector<std::uint32_t>();
    moving_.clear();
}

// Paints the cells that come into view. The others keep their pixels.
void Ground::move_to(int to_left, int to_top) {
    const int tile = map->tile, aside = to_left - left, lower = to_top - top;
    const auto pixels_before = std::exchange(pixels, std::vector<std::uint32_t>(std::size_t(width) * height));
    const auto cells_before = std::exchange(cells_, std::vector<std::uint8_t>(pixels.size() / tile / tile));
    moving_.clear();
    left = to_left;
    top = to_top;
    // Tiles repeat beyond the edges of the room, so that a layer can scroll endlessly. In a room smaller than the view
    // they do not, because the player would see the same tiles twice.
    const auto inside = [tile](int place, int count, int view) {
        return count * tile < view ? place : (place % count + count) % count;
    };
    for (int y = 0; y < height; y += tile)
        for (int x = 0; x < width; x += tile) {
            const int column = inside((left + x) / tile, map->columns, Screen::width / Screen::zoom),
                      row = inside((top + y) / tile, map->rows, Screen::height / Screen::zoom);
            const Cell cell{row * map->columns + column, x, y};
            about(cell, cells_) = gap;
            if (column < 0 || column >= map->columns || row < 0 || row >= map->rows) continue;
            const Cell before{cell.index, x + aside, y + lower};
            if (!pixels_before.empty() && before.x >= 0 && before.x < width && before.y >= 0 && before.y < height) {
                about(cell, cells_) = about(before, cells_before);
                for (int line = 0; line < tile; ++line)
                    std::copy_n(&pixels_before[(before.y + line) * width + before.x], tile,
                                &pixels[(y + line) * width + x]);
            } else {
                paint(cell);
            }
            for (const int layer : layers)
                if (const Tile it = tile_of(*map, map->layers[layer].tiles[cell.index]);
                    it.set && it.set->moving.contains(it.index))
                    moving_.push_back({cell, it, picture_of(it, cell.index)});
        }
}

// Whether the picture has at least one row or column of tiles more than the tile set says.
static bool larger(pixman_image_t* sheet, const TileSet& set) {
    const int rows = (set.count + set.columns - 1) / set.columns;
    return set.margin + (set.columns + 1) * set.step_x <= pixman_image_get_width(sheet) ||
           set.margin + (rows + 1) * set.step_y <= pixman_image_get_height(sheet);
}

namespace {
// The pixels that a tile shows in a cell.
class Drawn {
  public:
    Drawn(const Tile& it, int size, int cell) {
        pixman_image_t* sheet = it.set ? tile_sheet(it.set->picture) : nullptr;
        if (!sheet) return;
        const int picture = picture_of(it, cell), from_x = it.set->margin + picture % it.set->columns * it.set->step_x,
                  from_y = it.set->margin + picture / it.set->columns * it.set->step_y;
        const bool there =
            from_x + size <= pixman_image_get_width(sheet) && from_y + size <= pixman_image_get_height(sheet);
        if (!there || larger(sheet, *it.set))
            complain_once("tiles/" + it.set->picture + " is " + (there ? "larger" : "smaller") + " than its .tsx says");
        if (!there) return;
        const int line = pixman_image_get_stride(sheet) / 4;
        aside_ = (it.mirrored ? -1 : 1) * (it.turned ? line : 1);
        below_ = (it.upside_down ? -1 : 1) * (it.turned ? 1 : line);
        first_ = pixman_image_get_data(sheet) + from_y * line + from_x - (it.mirrored ? (size - 1) * aside_ : 0) -
                 (it.upside_down ? (size - 1) * below_ : 0);
        clear_ = it.set->clear;
    }
    std::uint32_t at(int x, int y) const {
        const std::uint32_t ink = first_[y * below_ + x * aside_];
        return ink == clear_ ? 0 : ink;
    }

  private:
    static constexpr std::uint32_t missing = 0xff26263e;
    const std::uint32_t* first_ = &missing;  // for the cell's upper left corner
    int aside_ = 0, below_ = 0;  // how far on in the tile's picture lie the pixels to the right of it and below
    std::uint32_t clear_ = 0;
};
}

void Ground::paint(const Cell& cell) {
    const int size = map->tile;
    std::uint32_t* const corner = &pixels[cell.y * width + cell.x];
    for (int y = 0; y < size; ++y) std::fill_n(corner + y * width, size, 0);
    for (const int layer : layers) {
        const auto outline = outlines_.find(layer);
        const std::uint32_t number = map->layers[layer].tiles[cell.index];
        if (outline == outlines_.end() ||
            !outline->second.paint(cell.index % map->columns, cell.index / map->columns, corner, width))
            if (number) {
                const Drawn tile(tile_of(*map, number), size, cell.index);
                for (int y = 0; y < size; ++y)
                    for (int x = 0; x < size; ++x) corner[y * width + x] = over(corner[y * width + x], tile.at(x, y));
            }
        if (number) use(layer, cell);
    }
    std::uint32_t any = 0, all = ~0u;
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            any |= corner[y * width + x];
            all &= corner[y * width + x];
        }
    about(cell, cells_) = static_cast<std::uint8_t>((any ? ink : 0) | (all >> 24 < 255 ? gap : 0));
}

// Shows that the ground is used: it is worn where people walk, and things lie at feet and in corners. But only where
// this cell still shows its own tile, not on a wall or in water.
void Ground::use(int layer, const Cell& cell) {
    constexpr int size = Outline::size;
    const int column = cell.index % map->columns, row = cell.index / map->columns;
    const auto feet = feet_.near(layer, column, row);
    const bool worn = wear_ && wear_->touches(column * size, row * size, size);
    if (!worn && feet.empty()) return;
    const Tile tile = tile_of(*map, map->layers[layer].tiles[cell.index]), other = worn ? worn_tile(tile) : Tile{};
    const Drawn own(tile, size, cell.index);
    std::uint32_t* const corner = &pixels[cell.y * width + cell.x];
    std::array<std::uint32_t, std::size_t(size) * size> bare;
    for (int i = 0; i < size * size; ++i) {
        const std::uint32_t ink = own.at(i % size, i / size);
        bare[i] = ink == corner[i / size * width + i % size] ? ink : 0;
    }
    if (other.set) {
        const Drawn below(other, size, cell.index);
        for (int i = 0; i < size * size; ++i) {
            const std::uint32_t ink = below.at(i % size, i / size);
            std::uint32_t& pixel = corner[i / size * width + i % size];
            if (bare[i] && ink && wear_->worn(column * size + i % size, row * size + i / size))
                pixel = over(pixel, ink);
        }
    }
    if (!feet.empty()) feet_.paint(feet, column, row, bare.data(), corner, width);
}

Box Ground::bounds(What what, const Box& part) const {
    Box all{1e9, 1e9, -1e9, -1e9};
    const int tile = map->tile;
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        if (!(cells_[i] & what)) continue;
        const double x = left + static_cast<int>(i) % (width / tile) * tile,
                     y = top + static_cast<int>(i) / (width / tile) * tile;
        if (x >= part.right || y >= part.bottom || x + tile <= part.left || y + tile <= part.top) continue;
        all = {std::min(all.left, x), std::min(all.top, y), std::max(all.right, x + tile),
               std::max(all.bottom, y + tile)};
    }
    return all;
}
