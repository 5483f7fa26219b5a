#include "runtime/catalogue.h"

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "runtime/files.h"
#include "runtime/log.h"

namespace {
// Names that came into the catalogue after the game was built stand behind the known ones.
template <class List>
struct Book {
    std::vector<std::string> texts{std::size(List::hashes) + 1};
    std::unordered_map<std::string, std::uint16_t> later;

    std::uint16_t add(const std::string& text) {
        if (const auto id = Name<List>::known(text).id) return texts[id] = text, id;
        const auto [at, fresh] = later.emplace(text, static_cast<std::uint16_t>(texts.size()));
        if (fresh) texts.push_back(text);
        return at->second;
    }
};
template <class List>
Book<List>& book() {
    static Book<List> one;
    return one;
}
std::vector<SpriteInfo> sprites;
std::vector<SoundInfo> sounds;
std::vector<TypeInfo> types;

template <class List, class Info>
Info& add(std::vector<Info>& infos, const std::string& name) {
    const auto id = book<List>().add(name);
    if (infos.size() <= id) infos.resize(std::max<std::size_t>(book<List>().texts.size(), id + 1u));
    return infos[id];
}
template <class Info, class N>
const Info& at(const std::vector<Info>& infos, N name) {
    static const Info none;
    return name.id < infos.size() ? infos[name.id] : none;
}
}

template <class List>
Name<List> Name<List>::find(std::string_view text) {
    const auto& all = book<List>();
    Name result = known(text);
    if (result.id && all.texts[result.id] == text) return result;
    const auto found = all.later.find(std::string(text));
    result.id = found == all.later.end() ? std::uint16_t{0} : found->second;
    return result;
}
template <class List>
const std::string& Name<List>::text() const {
    const auto& texts = book<List>().texts;
    return texts[id < texts.size() ? id : 0];
}
template <class List>
int Name<List>::count() {
    return static_cast<int>(book<List>().texts.size()) - 1;
}
template struct Name<names::Types>;
template struct Name<names::Sprites>;
template struct Name<names::Sounds>;
template struct Name<names::Rooms>;

void load_catalogues(Kind wall) {
    for (auto& row : files::table(files::find("sprites/catalogue.tsv"))) {
        row.resize(11);
        SpriteInfo& it = add<names::Sprites>(sprites, row[0]);
        const auto whole = [&](int column) {
            return std::clamp(static_cast<int>(files::number(row[column], 1)), 1, 4096);
        };
        it = {whole(1), whole(2), whole(3), files::number(row[4]), files::number(row[5]), files::number(row[6]), {}};
        if (it.frames == 1 && it.speed == 0) it.speed = 1;  // a single picture is over at once, never never
        it.box = row[7].empty()
                     ? Box{0, 0, double(it.width), double(it.height)}
                     : Box{files::number(row[7]), files::number(row[8]), files::number(row[9]), files::number(row[10])};
        it.box = {it.box.left - it.x, it.box.top - it.y, it.box.right - it.x, it.box.bottom - it.y};
    }
    for (auto& row : files::table(files::find("sounds/catalogue.tsv"))) {
        row.resize(5);
        const auto group = row[1] == "music"   ? SoundGroup::music
                           : row[1] == "voice" ? SoundGroup::voice
                                               : SoundGroup::effect;
        add<names::Sounds>(sounds, row[0]) = {group, std::max(files::number(row[2], 1), 0.02), files::number(row[3]),
                                              files::number(row[4])};
    }
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(files::content() / "rooms", error))
        if (entry.path().extension() == ".tmx") book<names::Rooms>().add(entry.path().stem().string());
    const auto rows = files::table(files::find("types.tsv"));
    for (const auto& row : rows) add<names::Types>(types, row[0]);
    for (auto row : rows) {
        row.resize(4);
        const Kind kind = Kind::find(row[0]), parent = Kind::find(row[1]);
        const bool solid = row[3] == "1";
        types[kind.id] = {solid && !parent && kind != wall ? wall : parent, Sprite::find(row[2]), solid};
        if (!row[2].empty() && !Sprite::find(row[2]))
            log("types.tsv: " + row[0] + " shows " + row[2] + ", which is in no catalogue");
    }
    for (std::size_t id = 1; id < types.size(); ++id) {  // a circle of parents would never end
        int steps = 0;
        for (Kind up = types[id].parent; up; up = types[up.id].parent)
            if (++steps > 20)
                types[id].parent = {}, up = {},
                log("types.tsv: " + book<names::Types>().texts[id] + " is its own ancestor");
    }
}
const SpriteInfo& info(Sprite sprite) { return at(sprites, sprite); }
const SoundInfo& info(SoundName sound) { return at(sounds, sound); }
const TypeInfo& info(Kind kind) { return at(types, kind); }
bool is_a(Kind kind, Kind ancestor) {
    for (; kind; kind = info(kind).parent)
        if (kind == ancestor) return true;
    return false;
}
