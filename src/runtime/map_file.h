#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "runtime/ignored.h"
#include "runtime/map.h"

// Reads the parts of a map file of the Tiled editor. room.cpp makes a Map of them.
namespace map_file {
Properties settings_of(pugi::xml_node node);
std::string type_of(pugi::xml_node node);
std::string named(pugi::xml_node node);  // how the editor shows it, such as: layer `Ground`
double number(pugi::xml_attribute attribute);

// The tiles of a whole layer or, on an infinite map, of one of its chunks. All numbers count tiles.
struct Cells {
    int x = 0, y = 0, width = 0, height = 0;
    std::vector<std::uint32_t> tiles;
};
std::vector<Cells> read_cells(pugi::xml_node layer, int columns, int rows, const std::filesystem::path& file);

struct SetFile {
    TileSet set;
    std::filesystem::path file;
    std::shared_ptr<pugi::xml_document> outside;  // a tile set's own document; `node` points into it
    pugi::xml_node node;
    std::set<int> speaking;  // indexes of tiles that have a type, properties or shapes
};
SetFile read_set(pugi::xml_node node, const std::filesystem::path& file);

class Objects {
  public:
    Objects(const std::filesystem::path& file, const std::vector<SetFile>& sets) : file_(file), sets_(sets) {}
    // Reads one object; none if its type is unknown. `x`, `y`: the offset of its layer in px.
    std::optional<Placed> read(pugi::xml_node node, const MapLayer& layer, double x, double y);

  private:
    struct Template {
        pugi::xml_document file;
        std::vector<SetFile> sets;
    };
    const std::filesystem::path& file_;
    const std::vector<SetFile>& sets_;
    std::map<std::string, Template> templates_;
};
}
