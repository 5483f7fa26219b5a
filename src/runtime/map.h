#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "runtime/catalogue.h"

// The types in this file hold the data of a room, read from a map of the Tiled editor.

struct Placed {
    Kind kind;
    double x = 0, y = 0, width = 0, height = 0, depth = 0;
    int layer = 0;
    bool own_depth = false;  // `depth` comes from the object itself, not from its layer
    bool visible = true;
    std::string when, visible_when;  // conditions to exist and to be visible; from the map, or else the type
    Kind removed_with;               // removed together with the last instance of this type; none: stays
    int sibling = 0;                 // which of several pictures of its kind one sees here (Gait::siblings)
    Properties settings;
};
struct MapLayer {
    std::string name;
    double depth = 0, x = 0, y = 0;
    bool by_height = false;  // the layer sets no depth: an object that stands lower is in front
    bool shown = true, active = true;
    std::vector<std::uint32_t> tiles;  // empty for a layer of objects
};
struct TileSet {
    struct Step {
        int tile, frames;
    };
    std::uint32_t first = 1;
    int columns = 1, count = 0;
    // px: the width of the empty edge around the picture's tiles, and the distances from one tile to the next.
    int margin = 0, step_x = 16, step_y = 16;
    std::string picture;
    bool own = false;                         // the picture is one that the game's owner has put into content/tiles
    std::uint32_t clear = 0;                  // this colour of the picture is transparent; 0: none
    std::map<int, std::vector<Step>> moving;  // animated tiles, with the tiles that they show in turn
};
// What a cell of a room shows on top, see content/tiles/README.md.
enum class Surface : std::uint8_t { floor, second, third, beyond, wall_top, face };
struct Map {
    int width = 320, height = 180, tile = 16, columns = 20, rows = 12;
    Properties settings, of_sets;  // of_sets: those of its tile sets that the map itself does not have
    std::vector<MapLayer> layers;
    std::vector<TileSet> sets;
    std::vector<Placed> placed;
    std::vector<Surface> surfaces;  // for each cell

    const std::string& property(std::string_view name) const;  // from the map or its tile sets; empty if none has it
    // All whose names start with `beginning`; those of the map itself come first.
    std::vector<std::pair<std::string, std::string>> properties(std::string_view beginning) const;
    Surface surface_at(double x, double y) const;  // outside the room: `beyond`
};
// The tile that a number in MapLayer::tiles stands for.
struct Tile {
    const TileSet* set = nullptr;
    int index = 0;  // place in its tile set, from 0
    bool mirrored = false, upside_down = false, turned = false;
};
Tile tile_of(const Map& map, std::uint32_t number);
