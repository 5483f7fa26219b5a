#include "runtime/room.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <memory>
#include <sstream>

#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/map_file.h"
#include "runtime/numbers.h"
#include "runtime/tile_rows.h"

using namespace map_file;
namespace fs = std::filesystem;

namespace {
// A layer of the map file. Its offset and visibility include those of the groups around it.
struct Layer {
    pugi::xml_node node;
    double x = 0, y = 0;
    bool shown = true;
    std::vector<Cells> cells = {};

    bool tiles() const { return node.name() == std::string_view("layer"); }
};
constexpr std::string_view marks = "Marks";  // a layer for notes of the game's owner, which the game does not read
struct Corner {
    int x = 0, y = 0;
};

void find_layers(pugi::xml_node parent, const Layer& around, const fs::path& file, std::vector<Layer>& into) {
    static constexpr const char* usual[][2] = {
        {"opacity", "1"}, {"tintcolor", ""}, {"parallaxx", "1"}, {"parallaxy", "1"}, {"mode", "normal"}};
    for (const auto node : parent.children()) {
        const std::string_view what = node.name();
        if (what == "imagelayer") ignore(file, "a picture as a layer is not shown", named(node));
        if (what != "layer" && what != "objectgroup" && what != "group") continue;
        for (const auto& [name, value] : usual)
            if (node.attribute(name).as_string(value) != std::string_view(value))
                ignore(file, "nobody reads `" + std::string(name) + "` of a layer", named(node));
        const Layer layer{.node = node,
                          .x = around.x + number(node.attribute("offsetx")),
                          .y = around.y + number(node.attribute("offsety")),
                          .shown = around.shown && node.attribute("visible").as_bool(true)};
        if (what == "group") {
            for (const auto& [name, value] : settings_of(node)) nobody_reads(name, file, named(node));
            find_layers(node, layer, file, into);
        } else {
            into.push_back(layer);
        }
    }
}
// Sets the size of an infinite map: up to its last tile, or larger if its properties `width` and `height` say so.
// Returns its first cell, which may lie to the left of 0, 0 or above it.
Corner find_grid(Map& map, const std::vector<Layer>& layers) {
    constexpr int none = std::numeric_limits<int>::min();
    Corner first, end{none, none};
    for (const Layer& layer : layers)
        for (const Cells& piece : layer.cells)
            for (int i = 0; i < static_cast<int>(piece.tiles.size()); ++i) {
                if (piece.tiles[i] == 0) continue;
                const int x = piece.x + i % piece.width, y = piece.y + i / piece.width;
                first = {std::min(first.x, x), std::min(first.y, y)};
                end = {std::max(end.x, x + 1), std::max(end.y, y + 1)};
            }
    if (end.x == none) return first;
    const auto cells = [&](const std::string& own, int drawn) {
        return std::max(drawn, static_cast<int>(std::ceil(std::min(files::number(own), 1e6) / map.tile)));
    };
    map.columns = cells(map.property("width"), end.x - first.x);
    map.rows = cells(map.property("height"), end.y - first.y);
    return first;
}
std::vector<std::uint32_t> put_together(std::vector<Cells>& pieces, const Map& map, Corner first) {
    const auto whole = [&](const Cells& one) {
        return one.x == first.x && one.y == first.y && one.width == map.columns && one.height == map.rows &&
               one.tiles.size() == std::size_t(map.columns) * std::size_t(map.rows);
    };
    if (pieces.size() == 1 && whole(pieces[0])) return std::move(pieces[0].tiles);
    std::vector<std::uint32_t> tiles(std::size_t(map.columns) * std::size_t(map.rows));
    for (const Cells& piece : pieces)
        for (int i = 0; i < static_cast<int>(piece.tiles.size()); ++i) {
            const int x = piece.x + i % piece.width - first.x, y = piece.y + i / piece.width - first.y;
            if (piece.tiles[i] != 0 && x >= 0 && y >= 0 && x < map.columns && y < map.rows)
                tiles[std::size_t(y) * std::size_t(map.columns) + std::size_t(x)] = piece.tiles[i];
        }
    return tiles;
}
// A layer of tiles that layers.tsv does not name is drawn in front of the layer before it, as in the editor, and also
// in front of the figures on that layer.
double depth_of_tiles(const std::string& layer, const Map& map) {
    static const auto known = files::table(files::content() / "rooms/layers.tsv");
    const auto depth_of = [](std::string_view name, double otherwise) {
        for (const auto& row : known)
            if (row[0] == name && row.size() > 1) return files::number(row[1]);
        return otherwise;
    };
    double over = depth_of("Ground", 10500);
    for (const MapLayer& one : map.layers)
        if (one.name != marks) over = one.by_height ? depth_of("Front", -9000) : one.depth - 1;
    return depth_of(layer, over);
}
MapLayer read_layer(const Layer& from, const Map& map, const fs::path& file) {
    Properties settings = settings_of(from.node);
    const auto take = [&](const char* name) {
        auto own = settings.extract(name);
        return own ? own.mapped() : std::string();
    };
    MapLayer layer;
    layer.name = from.node.attribute("name").value();
    layer.shown = from.shown;
    const std::string depth = take("depth");
    layer.depth = files::number(depth, from.tiles() ? depth_of_tiles(layer.name, map) : 0);
    layer.by_height = depth.empty() && !from.tiles();
    layer.active = take("active") != "0";
    if (layer.name != marks)
        for (const auto& [name, value] : settings) nobody_reads(name, file, named(from.node));
    return layer;
}
// Finds what each cell shows on top. Tiles that are no surface are decoration and change nothing.
void find_surfaces(Map& map) {
    static constexpr struct {
        int end;  // the first row of the tile set after this surface
        Surface surface;
    } plan[] = {{tile_rows::second_ground, Surface::floor}, {tile_rows::third_ground, Surface::second},
                {tile_rows::beyond, Surface::third},        {tile_rows::tops, Surface::beyond},
                {tile_rows::faces, Surface::wall_top},      {tile_rows::top_edges, Surface::face}};
    map.surfaces.assign(std::size_t(map.columns) * std::size_t(map.rows), Surface::beyond);
    for (const MapLayer& layer : map.layers)
        for (std::size_t i = 0; i < layer.tiles.size(); ++i) {
            const Tile tile = tile_of(map, layer.tiles[i]);
            const auto* one = tile.set ? std::ranges::upper_bound(plan, tile.index / tile_rows::across, {},
                                                                  [](const auto& it) { return it.end; })
                                       : std::end(plan);
            if (one != std::end(plan)) map.surfaces[i] = one->surface;
        }
}
// Things that stand often in a room look a little different each time. No twins stand side by side.
void choose_siblings(Map& map) {
    for (auto one = map.placed.begin(); one != map.placed.end(); ++one) {
        if (info(info(one->kind).sprite).gait != Gait::siblings) continue;
        double nearest[gait::siblings];  // squared px to the next one that looks like this
        std::ranges::fill(nearest, std::numeric_limits<double>::max());
        for (auto other = map.placed.begin(); other != one; ++other) {
            const double x = other->x - one->x, y = other->y - one->y;
            if (other->kind == one->kind) nearest[other->sibling] = std::min(nearest[other->sibling], x * x + y * y);
        }
        one->sibling = static_cast<int>(std::ranges::max_element(nearest) - nearest);
    }
}
// Logs all settings of the map's tiles and tile sets that the game does not support.
void check_tiles(const Map& map, const std::vector<SetFile>& sets, const fs::path& file) {
    std::vector<bool> used(sets.size());
    for (const MapLayer& layer : map.layers)
        for (const std::uint32_t number : layer.tiles) {
            if (number == 0) continue;
            const Tile tile = tile_of(map, number);
            if (!tile.set) {
                ignore(file, "a tile is in no tile set", layer.name);
                continue;
            }
            const auto index = static_cast<std::size_t>(tile.set - map.sets.data());
            used[index] = true;
            if (sets[index].speaking.contains(tile.index))
                ignore(file, "types, properties and shapes of tiles do nothing in a layer of tiles", layer.name);
        }
    for (std::size_t i = 0; i < sets.size(); ++i) {
        if (!used[i]) continue;
        const auto& node = sets[i].node;
        if (map.sets[i].picture.empty())
            ignore(file, "tiles are dark unless their set is one picture in content/tiles", named(node));
        else if (node.attribute("tilewidth").as_int(map.tile) != map.tile ||
                 node.attribute("tileheight").as_int(map.tile) != map.tile)
            ignore(file, "tiles are cut that are not as large as a cell", named(node));
        if (node.child("tileoffset")) ignore(file, "nobody reads the offset of a tile set", named(node));
    }
}
// What lies far away moves more slowly than the ground and looks out from under it everywhere, so its drawing goes on
// in the empty cells.
void fill_far_layer(Map& map) {
    if (map.property("far").empty()) return;
    for (MapLayer& layer : map.layers) {
        const auto drawn = std::ranges::find_if(layer.tiles, [](std::uint32_t number) { return number != 0; });
        if (layer.name != "Beyond" || drawn == layer.tiles.end()) continue;
        const TileSet* set = tile_of(map, *drawn).set;
        if (!set || set->columns != tile_rows::across || set->count < tile_rows::tops * set->columns) continue;
        for (std::size_t i = 0; i < layer.tiles.size(); ++i) {
            const int column = int(i) % map.columns, row = int(i) / map.columns;
            if (layer.tiles[i] == 0)
                layer.tiles[i] = set->first + (tile_rows::beyond + row % 8) * set->columns + column % set->columns;
        }
    }
}
// Logs what is said about the whole map and the game does not support.
void check_form(pugi::xml_node root, int tile, const fs::path& file) {
    if (root.attribute("orientation").as_string("orthogonal") != std::string_view("orthogonal"))
        ignore(file, "only orthogonal maps are read", root.attribute("orientation").value());
    if (root.attribute("tileheight").as_int(tile) != tile)
        ignore(file, "cells are squares", root.attribute("tileheight").value() + std::string(" high"));
    if (root.attribute("backgroundcolor"))
        ignore(file, "nobody reads the colour behind a map", root.attribute("backgroundcolor").value());
}
std::vector<SetFile> read_sets(pugi::xml_node root, const fs::path& file, Map& map) {
    std::vector<SetFile> sets;
    for (const auto node : root.children("tileset")) {
        const SetFile& one = sets.emplace_back(read_set(node, file));
        Properties settings = settings_of(one.node);
        check_settings(settings, Of::map, one.file, named(one.node));
        // Only what neither the map nor a tile set before this one says is added. With a `light` that is there already
        // the room looks the same at all hours, so `light story 3-5`, `sky story 3-5` and so on are left out, too.
        const auto known = [&](const std::string& name) {
            return map.settings.contains(name) || map.of_sets.contains(name);
        };
        const bool all_hours = known("light");
        std::erase_if(settings, [&](const auto& setting) {
            const std::string& name = setting.first;
            const std::string word = name.substr(0, name.find(' '));
            return known(word) || (all_hours && word != name);
        });
        map.of_sets.merge(settings);
        map.sets.push_back(one.set);
    }
    return sets;
}
bool read_map(const fs::path& file, Map& map) {
    pugi::xml_document document;
    if (file.empty() || !document.load_file(file.c_str())) return false;
    const auto root = document.child("map");
    constexpr int most = 2000, readable = 1 << 14;
    map.tile = std::clamp(root.attribute("tilewidth").as_int(16), 1, 256);
    map.columns = std::clamp(root.attribute("width").as_int(), 0, readable);  // cut to `most` after the tiles are read
    map.rows = std::clamp(root.attribute("height").as_int(), 0, most);
    if (map.columns == 0 || map.rows == 0) return false;
    check_form(root, map.tile, file);
    map.settings = settings_of(root);
    check_settings(map.settings, Of::map, file, "the map");
    std::vector<Layer> layers;
    find_layers(root, {}, file, layers);
    const bool endless = root.attribute("infinite").as_bool();
    for (Layer& layer : layers)
        if (layer.tiles())
            layer.cells = read_cells(layer.node, endless ? 0 : map.columns, endless ? 0 : map.rows, file);
    const Corner first = endless ? find_grid(map, layers) : Corner{};
    if (std::max({map.columns, map.rows, root.attribute("width").as_int(), root.attribute("height").as_int()}) > most)
        ignore(file, "a room has at most " + std::to_string(most) + " cells across and down", "the rest is cut off");
    map.columns = std::min(map.columns, most);
    map.rows = std::min(map.rows, most);
    const auto size = [&](const std::string& own, int grid) {  // px; may be less than the whole grid
        const double pixels = files::number(own, grid);
        return pixels > 0 && pixels <= grid ? static_cast<int>(pixels) : grid;
    };
    map.width = size(map.property("width"), map.columns * map.tile);
    map.height = size(map.property("height"), map.rows * map.tile);

    const std::vector<SetFile> sets = read_sets(root, file, map);
    Objects objects(file, sets);
    for (Layer& from : layers) {
        MapLayer layer = read_layer(from, map, file);
        if (from.tiles()) {
            layer.x = from.x;
            layer.y = from.y;
            layer.tiles = put_together(from.cells, map, first);
        } else if (layer.name != marks) {
            for (const auto object : from.node.children("object"))
                if (auto one = objects.read(object, layer, from.x - first.x * map.tile, from.y - first.y * map.tile)) {
                    one->layer = static_cast<int>(map.layers.size());
                    map.placed.push_back(std::move(*one));
                }
        }
        map.layers.push_back(std::move(layer));
    }
    check_tiles(map, sets, file);
    find_surfaces(map);
    choose_siblings(map);
    fill_far_layer(map);
    tell_ignored();
    return true;
}
}

std::vector<Sprite> pictures_of(const Map& map) {
    std::vector<Sprite> all;
    std::istringstream ahead(map.property("ahead"));
    for (std::string one; ahead >> one;) all.push_back(Sprite::find(one));
    for (const Placed& one : map.placed)
        if (one.visible) all.push_back(info(one.kind).sprite);
    return all;
}
const Map& map_of(RoomName room, bool again) {
    static std::vector<std::unique_ptr<Map>> maps;
    if (maps.size() <= room.index()) maps.resize(room.index() + 1u);
    auto& map = maps[room.index()];
    if (!map) map = std::make_unique<Map>(), again = true;
    if (again && map->layers.empty()) {
        *map = {};
        const std::string name = "rooms/" + room.text() + ".tmx";
        if (room && !read_map(files::find(name), *map)) {
            complain("cannot read the map " + name + ": the room is empty");
            *map = {};
        }
    }
    return *map;
}
