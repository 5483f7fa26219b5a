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

#include "runtime/room.h"

// The parts of a map as the Tiled editor saves them; room.cpp makes a room of them.
namespace map_file {
// What a file uses and the game does not: one line for each such thing, with the first who has it.
void ignore(const std::filesystem::path& file, const std::string& what, const std::string& whose);
void tell_ignored();

Properties settings_of(pugi::xml_node node);
enum class Of { object, map };
void check_settings(const Properties& settings, Of reader, const std::filesystem::path& file, const std::string& whose);
void nobody_reads(const std::string& setting, const std::filesystem::path& file, const std::string& whose);
std::string type_of(pugi::xml_node node);
std::string named(pugi::xml_node node);  // as one finds it in the editor
double number(pugi::xml_attribute attribute);

// The tiles of a layer, or of a piece of it: an endless map has many.
struct Cells {
    int x = 0, y = 0, width = 0, height = 0;
    std::vector<std::uint32_t> tiles;
};
std::vector<Cells> read_cells(pugi::xml_node layer, int columns, int rows, const std::filesystem::path& file);

struct SetFile {
    TileSet set;
    std::filesystem::path file;
    std::shared_ptr<pugi::xml_document> outside;  // keeps the node
    pugi::xml_node node;
    std::set<int> speaking;  // tiles that say what their objects are
};
SetFile read_set(pugi::xml_node node, const std::filesystem::path& file);

class Objects {
  public:
    Objects(const std::filesystem::path& file, const std::vector<SetFile>& sets) : file_(file), sets_(sets) {}
    // Its layer lies at x, y.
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
