#include "runtime/room.h"

#include <algorithm>
#include <memory>
#include <pugixml.hpp>
#include <sstream>

#include "runtime/catalogue.h"
#include "runtime/files.h"
#include "runtime/log.h"

namespace {
void read_settings(pugi::xml_node node, Properties& into) {
    for (const auto property : node.child("properties").children("property")) {
        const std::string value =
            property.attribute("value") ? property.attribute("value").value() : property.text().get();
        into[property.attribute("name").value()] = value == "true" ? "1" : value == "false" ? "0" : value;
    }
}
double number(pugi::xml_node node, const char* name) {
    constexpr double far = 1e6;
    return std::clamp(files::number(node.attribute(name).value()), -far, far);
}
std::vector<std::uint32_t> read_tiles(const char* text, std::size_t count) {
    std::vector<std::uint32_t> tiles(count, 0);
    for (auto& tile : tiles) {
        while (*text && (*text < '0' || *text > '9')) ++text;
        while (*text >= '0' && *text <= '9') tile = tile * 10 + static_cast<std::uint32_t>(*text++ - '0');
    }
    return tiles;
}
void read_set(pugi::xml_node node, Map& map, const std::filesystem::path& folder) {
    TileSet set;
    set.first = std::max(1u, node.attribute("firstgid").as_uint(1));
    pugi::xml_document outside;
    if (const std::string source = node.attribute("source").value(); !source.empty()) {
        if (!outside.load_file((folder / source).c_str())) return log_once("cannot read " + (folder / source).string());
        node = outside.child("tileset");
    }
    Properties settings;
    read_settings(node, settings);
    map.settings.merge(settings);  // the map's own come first
    set.columns = std::clamp(node.attribute("columns").as_int(1), 1, 1 << 12);
    set.count = std::clamp(node.attribute("tilecount").as_int(), 0, 1 << 16);
    set.picture = std::filesystem::path(node.child("image").attribute("source").value()).filename().string();
    for (const auto tile : node.children("tile"))
        for (const auto step : tile.child("animation").children("frame")) {
            const int milliseconds = std::clamp(step.attribute("duration").as_int(), 17, 60'000);
            set.moving[tile.attribute("id").as_int()].push_back(
                {std::clamp(step.attribute("tileid").as_int(), 0, std::max(0, set.count - 1)),
                 milliseconds * 60 / 1000});
        }
    map.sets.push_back(set);
}
double depth_of_tiles(const std::string& layer, const Map& map) {
    static const auto known = files::table(files::content() / "rooms/layers.tsv");
    for (const auto& row : known)
        if (row[0] == layer && row.size() > 1) return files::number(row[1]);
    return 10000 - double(map.layers.size());
}
MapLayer read_layer(pugi::xml_node node, const Map& map) {
    const bool tiles = std::string_view(node.name()) == "layer";
    Properties settings;
    read_settings(node, settings);
    MapLayer layer;
    layer.name = node.attribute("name").value();
    layer.shown = node.attribute("visible").as_bool(true);
    layer.x = number(node, "offsetx");
    layer.y = number(node, "offsety");
    layer.depth = files::number(settings["depth"], tiles ? depth_of_tiles(layer.name, map) : 0);
    layer.by_height = settings["depth"].empty() && !tiles;
    layer.active = settings["active"] != "0";
    if (tiles)
        layer.tiles = read_tiles(node.child("data").text().get(), std::size_t(map.columns) * std::size_t(map.rows));
    return layer;
}
Placed read_object(pugi::xml_node object, Kind kind, const MapLayer& layer) {
    Placed one;
    one.kind = kind;
    one.visible = object.attribute("visible").as_bool(true);
    read_settings(object, one.settings);
    const auto setting = [&](const char* name) {
        const auto at = one.settings.find(name);
        return at == one.settings.end() ? std::string{} : at->second;
    };
    const TypeInfo& type = info(kind);
    one.settings.insert(type.settings.begin(), type.settings.end());  // the map's own stay
    const auto own = [&](const char* name, const std::string& otherwise) {
        const std::string words = setting(name);
        return words.empty() ? otherwise : words;
    };
    one.when = own("when", type.when);
    one.visible_when = own("visible_when", type.seen);
    if (!type.seen.empty() && setting("visible_when").empty()) one.visible = true;  // ticked or not
    one.removed_with = Kind::find(setting("removed_with"));
    one.width = object.child("point") ? 0 : number(object, "width");
    one.height = object.child("point") ? 0 : number(object, "height");
    one.x = number(object, "x") + one.width / 2;
    one.y = number(object, "y") + one.height / 2;
    one.depth = files::number(setting("depth"), type.depth.value_or(layer.by_height ? -one.y : layer.depth));
    return one;
}
// By the plan that all tile sets share: surfaces first, and those to walk on before the others.
void find_floor(Map& map) {
    constexpr int walked = 384, surfaces = 768;
    map.floor.resize(std::size_t(map.columns) * std::size_t(map.rows));
    for (const MapLayer& layer : map.layers)
        for (std::size_t i = 0; i < layer.tiles.size(); ++i)
            if (const Tile tile = tile_of(map, layer.tiles[i]); tile.set && tile.index < surfaces)
                map.floor[i] = tile.index < walked;
}
bool read_map(const std::filesystem::path& file, Map& map) {
    pugi::xml_document document;
    if (file.empty() || !document.load_file(file.c_str())) return false;
    const auto root = document.child("map");
    map.tile = std::clamp(root.attribute("tilewidth").as_int(16), 1, 256);
    map.columns = std::clamp(root.attribute("width").as_int(), 0, 2000);
    map.rows = std::clamp(root.attribute("height").as_int(), 0, 2000);
    if (map.columns == 0 || map.rows == 0) return false;
    map.width = map.columns * map.tile;
    map.height = map.rows * map.tile;
    read_settings(root, map.settings);
    const auto size = [&](const char* name, int grid) {  // the last row and column of the grid may stand out
        const double own = files::number(map.settings[name], grid);
        return own > 0 && own <= grid ? static_cast<int>(own) : grid;
    };
    map.width = size("width", map.width);
    map.height = size("height", map.height);
    for (const auto node : root.children()) {
        const std::string what = node.name();
        if (what == "tileset") read_set(node, map, file.parent_path());
        if (what != "layer" && what != "objectgroup") continue;
        const int index = static_cast<int>(map.layers.size());
        const MapLayer& layer = map.layers.emplace_back(read_layer(node, map));
        if (layer.name == "Marks") continue;  // notes for whoever draws the map
        for (const auto object : node.children("object")) {
            const std::string type =
                object.attribute("type") ? object.attribute("type").value() : object.attribute("class").value();
            if (const Kind kind = Kind::find(type))
                map.placed.emplace_back(read_object(object, kind, layer)).layer = index;
            else
                log_once(file.filename().string() + ": no such type: " + type);
        }
    }
    for (const MapLayer& layer : map.layers)
        for (const std::uint32_t number : layer.tiles)
            if (number != 0 && !tile_of(map, number).set)
                log_once(file.filename().string() + " has a tile that is in no tile set");
    find_floor(map);
    return true;
}
}

Tile tile_of(const Map& map, std::uint32_t number) {
    const std::uint32_t id = number & 0x1fffffff;
    Tile tile{.mirrored = (number & 0x80000000) != 0,
              .upside_down = (number & 0x40000000) != 0,
              .turned = (number & 0x20000000) != 0};
    for (const TileSet& set : map.sets)
        if (id >= set.first) {
            tile.set = &set;
            tile.index = static_cast<int>(id - set.first);
        }
    if (tile.set && tile.index >= tile.set->count) tile.set = nullptr;
    return tile;
}

const Map& map_of(RoomName room) {
    static std::vector<std::unique_ptr<Map>> maps;
    if (maps.size() <= room.index()) maps.resize(room.index() + 1u);
    auto& map = maps[room.index()];
    if (!map) {
        map = std::make_unique<Map>();
        const std::string name = "rooms/" + room.text() + ".tmx";
        if (room && !read_map(files::find(name), *map)) {
            log("cannot read the map " + name + ": the room is empty");
            *map = {};
        }
    }
    return *map;
}
