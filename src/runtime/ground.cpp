#include "runtime/ground.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "runtime/log.h"
#include "runtime/paint.h"
#include "runtime/pictures.h"
#include "runtime/world.h"

// The picture that a tile shows now. An animated tile has several, and each cell begins with them at another time, so
// that they do not all change at once.
static int picture_of(const Tile& tile, int cell) {
    if (!tile.set) return 0;
    const auto moves = tile.set->moving.find(tile.index);
    if (moves == tile.set->moving.end()) return tile.index;
    int round = 0;
    for (const auto& step : moves->second) round += step.frames;
    int now = static_cast<int>((frames_run() + std::uint64_t(cell) * 89) % std::uint64_t(round));
    auto step = moves->second.begin();
    while (now >= step->frames) now -= step++->frames;
    return step->tile;
}

Ground::Ground(const Map& room, std::vector<int> which) : map(&room), layers(std::move(which)) {
    for (const int layer : layers)
        if (Outline::wanted(room, layer)) outlines_.try_emplace(layer, room, layer);
}

void Ground::cover(int x, int y, int across, int down) {
    if (pixels.empty() || x < left || y < top || x + across > left + width || y + down > top + height) {
        left = x - (width - across) / 2;
        top = y - (height - down) / 2;
        return paint_all();
    }
    if (std::exchange(frame_, frames_run()) == frames_run()) return;
    for (Moving& one : moving_) {
        const int picture = picture_of(one.tile, one.cell.index);
        if (picture != std::exchange(one.picture, picture)) paint(one.cell);
    }
}

void Ground::paint_all() {
    pixels.assign(std::size_t(width) * height, 0);
    moving_.clear();
    const int tile = map->tile;
    // Tiles repeat beyond the edges of the room, so that a layer can scroll endlessly. In a room smaller than the view
    // they do not, because the player would see the same tiles twice.
    const auto inside = [tile](int place, int count, int view) {
        return count * tile < view ? place : (place % count + count) % count;
    };
    const auto first = [tile](int from) { return static_cast<int>(std::floor(double(from) / tile)); };
    first_x_ = first(left) * tile - left;
    first_y_ = first(top) * tile - top;
    cells_across_ = width / tile + 2;
    cells_.assign(std::size_t(cells_across_) * (height / tile + 2), gap);
    frame_ = frames_run();
    for (int y = first(top); y * tile < top + height; ++y)
        for (int x = first(left); x * tile < left + width; ++x) {
            const int column = inside(x, map->columns, Painter::width / Painter::zoom),
                      row = inside(y, map->rows, Painter::height / Painter::zoom);
            if (column < 0 || column >= map->columns || row < 0 || row >= map->rows) continue;
            const Cell cell{row * map->columns + column, x * tile - left, y * tile - top};
            paint(cell);
            for (const int layer : layers)
                if (const Tile it = tile_of(*map, map->layers[layer].tiles[cell.index]);
                    it.set && it.set->moving.contains(it.index))
                    moving_.push_back({cell, it, picture_of(it, cell.index)});
        }
}

void Ground::paint(const Cell& cell) {
    const int left_edge = std::max(0, cell.x), right = std::min(width, cell.x + map->tile);
    for (int y = std::max(0, cell.y); y < std::min(height, cell.y + map->tile); ++y)
        std::fill(&pixels[y * width + left_edge], &pixels[y * width] + right, 0);
    for (const int layer : layers) {
        const auto outline = outlines_.find(layer);
        const Outline::Pixels* drawn = nullptr;
        if (outline != outlines_.end())
            drawn = outline->second.cell(cell.index % map->columns, cell.index / map->columns);
        if (drawn)
            put(*drawn, cell);
        else if (const std::uint32_t number = map->layers[layer].tiles[cell.index])
            put(tile_of(*map, number), cell);
    }
    std::uint32_t any = 0, all = ~0u;
    for (int y = std::max(0, cell.y); y < std::min(height, cell.y + map->tile); ++y)
        for (int x = left_edge; x < right; ++x) {
            any |= pixels[y * width + x];
            all &= pixels[y * width + x];
        }
    cells_[(cell.y - first_y_) / map->tile * cells_across_ + (cell.x - first_x_) / map->tile] =
        static_cast<std::uint8_t>((any ? ink : 0) | (all >> 24 < 255 ? gap : 0));
}

Box Ground::bounds(What what, const Box& part) const {
    Box all{1e9, 1e9, -1e9, -1e9};
    const int tile = map->tile;
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        if (!(cells_[i] & what)) continue;
        const double x = left + first_x_ + static_cast<int>(i) % cells_across_ * tile,
                     y = top + first_y_ + static_cast<int>(i) / cells_across_ * tile;
        if (x >= part.right || y >= part.bottom || x + tile <= part.left || y + tile <= part.top) continue;
        all = {std::min(all.left, x), std::min(all.top, y), std::max(all.right, x + tile),
               std::max(all.bottom, y + tile)};
    }
    return all;
}

// Whether the picture has at least one row or column of tiles more than the tile set says.
static bool larger(pixman_image_t* sheet, const TileSet& set) {
    const int rows = (set.count + set.columns - 1) / set.columns;
    return set.margin + (set.columns + 1) * set.step_x <= pixman_image_get_width(sheet) ||
           set.margin + (rows + 1) * set.step_y <= pixman_image_get_height(sheet);
}

void Ground::put(const Outline::Pixels& drawn, const Cell& cell) {
    constexpr int size = Outline::size;
    for (int v = std::max(0, -cell.y); v < size && cell.y + v < height; ++v)
        for (int u = std::max(0, -cell.x); u < size && cell.x + u < width; ++u)
            if (const std::uint32_t ink = drawn[v * size + u]) pixels[(cell.y + v) * width + cell.x + u] = ink;
}

// Paints a tile into a cell, over the tiles that are painted there already.
void Ground::put(const Tile& it, const Cell& cell) {
    constexpr std::uint32_t missing = 0xff26263e;
    const int size = map->tile, picture = picture_of(it, cell.index);
    pixman_image_t* sheet = it.set ? tile_sheet(it.set->picture) : nullptr;
    const int from_x = it.set ? it.set->margin + picture % it.set->columns * it.set->step_x : 0;
    const int from_y = it.set ? it.set->margin + picture / it.set->columns * it.set->step_y : 0;
    const bool there =
        sheet && from_x + size <= pixman_image_get_width(sheet) && from_y + size <= pixman_image_get_height(sheet);
    if (sheet && (!there || larger(sheet, *it.set)))
        complain_once("tiles/" + it.set->picture + " is " + (there ? "larger" : "smaller") + " than its .tsx says");
    // The tile's first pixel for this cell, and how far on in its picture lie those to the right of it and below.
    const std::uint32_t* first = nullptr;
    int aside = 0, below_it = 0;
    if (there) {
        const int line = pixman_image_get_stride(sheet) / 4;
        aside = (it.mirrored ? -1 : 1) * (it.turned ? line : 1);
        below_it = (it.upside_down ? -1 : 1) * (it.turned ? 1 : line);
        first = pixman_image_get_data(sheet) + from_y * line + from_x - (it.mirrored ? (size - 1) * aside : 0) -
                (it.upside_down ? (size - 1) * below_it : 0);
    }
    for (int v = std::max(0, -cell.y); v < size && cell.y + v < height; ++v)
        for (int u = std::max(0, -cell.x); u < size && cell.x + u < width; ++u) {
            std::uint32_t ink = there ? first[v * below_it + u * aside] : missing;
            if (there && ink == it.set->clear) ink = 0;
            std::uint32_t& below = pixels[(cell.y + v) * width + cell.x + u];
            const std::uint32_t through = 255 - (ink >> 24);
            if (through == 0 || below == 0)
                below = ink;
            else if (ink != 0)
                for (const int part : {0, 8, 16, 24})
                    below = (below & ~(255u << part)) |
                            ((ink >> part & 255) + ((below >> part & 255) * through + 127) / 255) << part;
        }
}
