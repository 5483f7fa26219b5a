#include "runtime/map_file.h"

#include <zlib.h>
#include <zstd.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <string_view>

#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/numbers.h"

namespace fs = std::filesystem;

namespace {
std::string from_base64(std::string_view text) {
    constexpr std::string_view letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string bytes;
    std::uint32_t bits = 0;
    int count = 0;
    for (const char c : text) {
        const auto value = letters.find(c);
        if (value == letters.npos) continue;  // skips line ends, and the = at the end
        bits = bits << 6 | static_cast<std::uint32_t>(value);
        if ((count += 6) >= 8) bytes += static_cast<char>(bits >> (count -= 8));
    }
    return bytes;
}
// Unpacks data that was compressed as `how` says. Empty if it is damaged or the game does not know this compression.
std::string unpack(std::string packed, std::string_view how, std::size_t size) {
    if (how.empty()) return packed;
    std::string bytes(size, 0);
    if (how == "zstd") {
        const std::size_t got = ZSTD_decompress(bytes.data(), size, packed.data(), packed.size());
        return ZSTD_isError(got) ? "" : bytes.substr(0, got);
    }
    if (how != "zlib" && how != "gzip") return {};
    constexpr int either = 15 + 32;
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_in = static_cast<uInt>(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(bytes.data());
    stream.avail_out = static_cast<uInt>(size);
    if (inflateInit2(&stream, either) != Z_OK) return {};
    const bool whole = inflate(&stream, Z_FINISH) == Z_STREAM_END;
    bytes.resize(whole ? stream.total_out : 0);
    inflateEnd(&stream);
    return bytes;
}
// Reads up to `count` tile numbers, fewer if the data ends before.
std::vector<std::uint32_t> read_tiles(pugi::xml_node node, std::string_view encoding, std::string_view compression,
                                      std::size_t count) {
    std::vector<std::uint32_t> tiles;
    const char* text = node.text().get();
    if (encoding == "base64") {
        const std::string bytes = unpack(from_base64(text), compression, count * 4);
        for (std::size_t i = 0; i + 4 <= std::min(bytes.size(), count * 4); i += 4) {
            const auto byte = [&](std::size_t at) { return std::uint32_t(static_cast<unsigned char>(bytes[i + at])); };
            tiles.push_back(byte(0) | byte(1) << 8 | byte(2) << 16 | byte(3) << 24);
        }
    } else if (node.child("tile")) {
        for (const auto tile : node.children("tile"))
            if (tiles.size() < count) tiles.push_back(tile.attribute("gid").as_uint());
    } else {
        while (tiles.size() < count) {
            while (*text && (*text < '0' || *text > '9')) ++text;
            if (!*text) break;
            std::uint32_t tile = 0;
            while (*text >= '0' && *text <= '9') tile = tile * 10 + static_cast<std::uint32_t>(*text++ - '0');
            tiles.push_back(tile);
        }
    }
    return tiles;
}
}

Properties map_file::settings_of(pugi::xml_node node) {
    Properties settings;
    for (const auto property : node.child("properties").children("property")) {
        if (property.child("properties")) {  // the property's type is a class: each member counts as a setting
            settings.merge(settings_of(property));
            continue;
        }
        const std::string value =
            property.attribute("value") ? property.attribute("value").value() : property.text().get();
        settings[property.attribute("name").value()] = value == "true" ? "1" : value == "false" ? "0" : value;
    }
    return settings;
}
std::string map_file::type_of(pugi::xml_node node) {
    const std::string type = node.attribute("type").value();
    return type.empty() ? node.attribute("class").value() : type;
}
std::string map_file::named(pugi::xml_node node) {
    return node.name() + std::string(" `") + node.attribute("name").value() + '`';
}
double map_file::number(pugi::xml_attribute attribute) {
    constexpr double far = 1e6;
    return std::clamp(files::number(attribute.value()), -far, far);
}

std::vector<map_file::Cells> map_file::read_cells(pugi::xml_node layer, int columns, int rows, const fs::path& file) {
    const auto data = layer.child("data");
    const std::string encoding = data.attribute("encoding").value(),
                      compression = data.attribute("compression").value();
    std::vector<Cells> all;
    const auto add = [&](pugi::xml_node node, Cells cells) {
        const auto count = std::size_t(cells.width) * std::size_t(cells.height);
        cells.tiles = read_tiles(node, encoding, compression, count);
        if (cells.tiles.size() < count)
            ignore(file, "cannot read all tiles (" + encoding + ' ' + compression + ')', named(layer));
        all.push_back(std::move(cells));
    };
    for (const auto chunk : data.children("chunk")) {
        const auto whole = [&](const char* name, int least, int most) {
            return std::clamp(chunk.attribute(name).as_int(), least, most);
        };
        constexpr int far = 1 << 20, large = 1 << 12;
        add(chunk,
            {whole("x", -far, far), whole("y", -far, far), whole("width", 0, large), whole("height", 0, large), {}});
    }
    if (all.empty()) add(data, {0, 0, columns, rows, {}});
    return all;
}

map_file::SetFile map_file::read_set(pugi::xml_node node, const fs::path& file) {
    SetFile it{
        .set = {}, .file = file, .outside = std::make_shared<pugi::xml_document>(), .node = node, .speaking = {}};
    TileSet& set = it.set;
    set.first = std::max(1u, node.attribute("firstgid").as_uint(1));
    if (const std::string source = node.attribute("source").value(); !source.empty()) {
        it.file = file.parent_path() / source;
        if (!it.outside->load_file(it.file.c_str())) complain_once("cannot read " + it.file.string());
        it.node = node = it.outside->child("tileset");
    }
    const auto image = node.child("image");
    const auto size = [](pugi::xml_node of, const char* name, int otherwise) {
        return std::clamp(of.attribute(name).as_int(otherwise), 0, 1 << 12);
    };
    const int gap = size(node, "spacing", 0);
    set.margin = size(node, "margin", 0);
    set.step_x = std::max(1, size(node, "tilewidth", 16) + gap);
    set.step_y = std::max(1, size(node, "tileheight", 16) + gap);
    // old map files do not save `columns` and `tilecount`
    const int across = (size(image, "width", 0) - set.margin + gap) / set.step_x;
    const int down = (size(image, "height", 0) - set.margin + gap) / set.step_y;
    set.columns = std::max(1, size(node, "columns", across));
    set.count = std::clamp(node.attribute("tilecount").as_int(across * down), 0, 1 << 16);
    const fs::path picture = image.attribute("source").value();
    const fs::path folder = (it.file.parent_path() / picture).lexically_normal().parent_path();
    std::error_code error;
    if (folder.filename() == "tiles" || !fs::exists(it.file.parent_path() / picture, error))
        set.picture = picture.filename().string();
    set.own = !set.picture.empty() && fs::exists(files::content() / "tiles" / set.picture, error);
    if (std::string clear = image.attribute("trans").value(); !clear.empty())
        set.clear = 0xff000000 | files::turned(files::colour(clear.starts_with('#') ? clear : '#' + clear, 0));
    for (const auto tile : node.children("tile")) {
        const int index = std::clamp(tile.attribute("id").as_int(), 0, 1 << 16);
        if (!image) set.count = std::max(set.count, index + 1);  // without a common image, tile ids may have gaps
        check_settings(settings_of(tile), Of::object, it.file, "tile " + std::to_string(index));
        if (!type_of(tile).empty() || tile.child("properties") || tile.child("objectgroup")) it.speaking.insert(index);
        for (const auto step : tile.child("animation").children("frame")) {
            const int milliseconds = std::clamp(step.attribute("duration").as_int(), 17, 60'000);
            set.moving[index].push_back({std::clamp(step.attribute("tileid").as_int(), 0, std::max(0, set.count - 1)),
                                         milliseconds * 60 / 1000});
        }
    }
    return it;
}
