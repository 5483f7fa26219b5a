#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "runtime/catalogue.h"

// A map of the Tiled editor as the game needs it.
const std::string& words_of(const Properties& settings, std::string_view name);  // empty if there is none
struct Placed {
    Kind kind;
    double x = 0, y = 0, width = 0, height = 0, depth = 0;
    int layer = 0;
    bool own_depth = false;  // the map says it itself
    bool visible = true;
    std::string when, visible_when;  // conditions in the game's words; the map's or the type's
    Kind removed_with;               // goes with the last one of these
    Properties settings;
};
struct MapLayer {
    std::string name;
    double depth = 0, x = 0, y = 0;
    bool by_height = false;  // no depth of its own: who stands lower is in front
    bool shown = true, active = true;
    std::vector<std::uint32_t> tiles;  // none for a layer of instances
};
struct TileSet {
    struct Step {
        int tile, frames;
    };
    std::uint32_t first = 1;
    int columns = 1, count = 0;
    int margin = 0, step_x = 16, step_y = 16;  // in the picture: before the first tile; from one to the next
    std::string picture;
    std::uint32_t clear = 0;                  // this colour of the picture is not there
    std::map<int, std::vector<Step>> moving;  // tiles that show several pictures in turn
};
struct Map {
    int width = 320, height = 180, tile = 16, columns = 20, rows = 12;
    Properties settings;
    std::vector<MapLayer> layers;
    std::vector<TileSet> sets;
    std::vector<Placed> placed;
    std::vector<bool> floor;  // for each tile: one can walk there, so shadows fall there

    const std::string& property(std::string_view name) const;  // its own or its tile set's; empty if neither has it
    Properties properties(std::string_view beginning) const;   // all whose names begin so
};
// What a number in a layer stands for.
struct Tile {
    const TileSet* set = nullptr;
    int index = 0;  // in its set
    bool mirrored = false, upside_down = false, turned = false;
};
Tile tile_of(const Map& map, std::uint32_t number);

std::vector<Sprite> pictures_of(const Map& map);  // the largest first
const Map& map_of(RoomName room);  // read once; a missing or damaged file gives an empty room and a line in the log
