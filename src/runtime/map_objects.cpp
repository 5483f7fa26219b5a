#include <algorithm>

#include "runtime/catalogue.h"
#include "runtime/log.h"
#include "runtime/map_file.h"
#include "runtime/numbers.h"

using namespace map_file;

namespace {
// An object of a map. Attributes that it lacks come from its template (`pattern`). If both lack a type, the object has
// the type of its tile.
struct Object {
    pugi::xml_node own, pattern, tile, set;

    pugi::xml_attribute operator[](const char* name) const {
        return (own.attribute(name) ? own : pattern).attribute(name);
    }
    bool has(const char* child) const { return own.child(child) || pattern.child(child); }
    std::string type() const {
        for (const auto node : {own, pattern})
            if (std::string type = type_of(node); !type.empty()) return type;
        return type_of(tile);
    }
};

void find_tile(Object& object, const std::vector<SetFile>& sets) {
    const std::uint32_t number = object["gid"].as_uint() & 0x0fffffff;
    const SetFile* from = nullptr;
    for (const SetFile& one : sets)
        if (number >= one.set.first) from = &one;
    if (!from) return;
    const std::string index = std::to_string(number - from->set.first);
    object.set = from->node;
    object.tile = from->node.find_child_by_attribute("tile", "id", index.c_str());
}
// Changes the x and y of a map's object: the editor saves those of a corner, the game needs the sprite's origin.
// If the origin is the middle of the sprite, as for walls, the object keeps the size that it has in the map.
// Otherwise it gets the size of its sprite, and its lower edge stays where it is. Returns true if the map has another
// size for it, which is then ignored.
bool stand(Placed& one, const Object& object, Sprite sprite) {
    const std::string corner = object.set.attribute("objectalignment").as_string("unspecified");
    const auto share = [&](const char* none, const char* all, double usual) {
        return corner == "unspecified"            ? usual
               : corner.find(none) != corner.npos ? 0
               : corner.find(all) != corner.npos  ? 1
                                                  : 0.5;
    };
    one.x += one.width * (0.5 - share("left", "right", 0));
    one.y += one.height * (0.5 - share("top", "bottom", 1));
    const std::uint32_t number = object["gid"].as_uint();
    const bool mirrored = number & 0x80000000, upside_down = number & 0x40000000;
    const auto turn_over = [&](const char* scale) {  // changes only the sign of a scale that the map has set
        std::string& now = one.settings[scale];
        now = decimal(-files::number(now, 1));
    };
    if (mirrored) turn_over("xscale");
    if (upside_down) turn_over("yscale");
    const SpriteInfo& look = info(sprite);
    const double aside = look.x - look.width / 2.0, below = look.y - look.height / 2.0;
    if (!sprite || (aside == 0 && below == 0)) return false;
    one.x += mirrored ? -aside : aside;
    one.y += (one.height - look.height) / 2 + (upside_down ? -below : below);
    const auto drawn = [&](const char* size, const char* of_all) {
        // the tile's own size comes first: it may show only a part of its image
        for (const auto node : {object.tile, object.tile.child("image")})
            if (const auto own = node.attribute(size)) return own.as_int();
        return object.set.attribute(of_all).as_int();
    };
    const bool resized = one.width != drawn("width", "tilewidth") || one.height != drawn("height", "tileheight");
    one.width = one.height = 0;
    return resized;
}
}

std::optional<Placed> Objects::read(pugi::xml_node node, const MapLayer& layer, double x, double y) {
    Object object{.own = node, .pattern = {}, .tile = {}, .set = {}};
    const std::vector<SetFile>* sets = &sets_;
    std::filesystem::path pattern_file;
    if (const std::string source = node.attribute("template").value(); !source.empty()) {
        pattern_file = file_.parent_path() / source;
        const auto [at, fresh] = templates_.try_emplace(source);
        Template& pattern = at->second;
        if (fresh && !pattern.file.load_file(pattern_file.c_str()))
            complain_once("cannot read " + pattern_file.string());
        const auto root = pattern.file.child("template");
        if (fresh && root.child("tileset")) pattern.sets.push_back(read_set(root.child("tileset"), pattern_file));
        object.pattern = root.child("object");
        if (!node.attribute("gid")) sets = &pattern.sets;
    }
    find_tile(object, *sets);

    const std::string type = object.type(), id = std::string("object ") + node.attribute("id").value();
    const Kind kind = Kind::find(type);
    if (!kind) {
        ignore(file_, type.empty() ? "nobody is there without a type" : "no such type: " + type, id);
        return {};
    }
    const std::string whose = type + ", " + id;
    for (const char* shape : {"ellipse", "capsule", "polygon", "polyline", "text"})
        if (object.has(shape)) ignore(file_, "only points and rectangles are read, no " + std::string(shape), whose);
    if (number(object["rotation"]) != 0)
        ignore(file_, "nobody reads the editor's own rotation, but a property `rotation`", whose);

    Placed one;
    one.kind = kind;
    one.visible = object["visible"].as_bool(true);
    one.settings = settings_of(node);
    check_settings(one.settings, Of::object, file_, whose);
    Properties usual = settings_of(object.pattern);
    check_settings(usual, Of::object, pattern_file, type);
    one.settings.merge(usual);
    usual = settings_of(object.tile);  // not checked here: read_set has checked the settings of all tiles
    one.settings.merge(usual);
    const TypeInfo& about = info(kind);
    one.settings.insert(about.settings.begin(), about.settings.end());  // only where the map has no value of its own
    const auto words = [&](const char* name, const std::string& otherwise = "") {
        const auto at = one.settings.find(name);
        return at == one.settings.end() || at->second.empty() ? otherwise : at->second;
    };
    const auto setting = [&](const char* name, double otherwise) { return files::number(words(name), otherwise); };
    if (const std::string home = words("only_in"); !home.empty() && home != file_.stem()) {
        ignore(file_, "only " + home + " can have it", whose);
        return {};
    }
    one.when = words("when", about.when);
    one.visible_when = words("visible_when", about.seen);
    // The type can have a condition for when the object is visible. Then the checkbox "Visible" in the editor does not
    // count, unless the object has such a condition of its own.
    if (!about.seen.empty() && words("visible_when").empty()) one.visible = true;
    one.removed_with = Kind::find(words("removed_with"));
    const auto check = [&](const char* name, const char* what, bool known) {
        if (!known && !words(name).empty()) ignore(file_, std::string("no such ") + what + ": " + words(name), whose);
    };
    check("targetRoom", "room", bool(RoomName::find(words("targetRoom"))));
    if (const auto to = one.settings.find("targetRoom"); to != one.settings.end() && !RoomName::find(to->second))
        // with an unknown room, some entrances would fade to black for ever
        to->second = words_of(about.settings, "targetRoom");
    check("sprite", "picture", bool(Sprite::find(words("sprite"))));
    check("removed_with", "type", bool(one.removed_with));
    constexpr std::uint32_t none = 0x1000000;
    check("tint", "colour", files::colour(words("tint"), none) != none);
    one.width = object.has("point") ? 0 : number(object["width"]);
    one.height = object.has("point") ? 0 : number(object["height"]);
    one.x = x + number(object["x"]);
    one.y = y + number(object["y"]);
    if (object["gid"]) {
        if (stand(one, object, about.sprite))
            ignore(file_, "nobody reads the size of a figure, but properties `xscale` and `yscale`", whose);
    } else {
        one.x += one.width / 2;
        one.y += one.height / 2;
    }
    one.own_depth = !words("depth").empty();
    one.depth = setting("depth", about.depth.value_or(layer.by_height ? -one.y : layer.depth));
    return one;
}
