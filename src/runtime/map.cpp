#include "runtime/map.h"

Tile tile_of(const Map& map, std::uint32_t number) {
    if (number == 0) return {};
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

const std::string& Map::property(std::string_view name) const {
    return words_of(settings.contains(name) ? settings : of_sets, name);
}
Surface Map::surface_at(double x, double y) const {
    const bool inside = x >= 0 && y >= 0 && x < columns * tile && y < rows * tile && !surfaces.empty();
    return inside ? surfaces[int(y) / tile * columns + int(x) / tile] : Surface::beyond;
}
std::vector<std::pair<std::string, std::string>> Map::properties(std::string_view beginning) const {
    std::vector<std::pair<std::string, std::string>> all;
    for (const Properties* from : {&settings, &of_sets})
        for (auto at = from->lower_bound(beginning); at != from->end() && at->first.starts_with(beginning); ++at)
            all.emplace_back(*at);
    return all;
}
