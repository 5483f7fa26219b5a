#include "runtime/catalogue.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <sstream>
#include <vector>

#include "runtime/files.h"
#include "runtime/ignored.h"
#include "runtime/log.h"
#include "runtime/numbers.h"
#include "runtime/recordings.h"

namespace {
template <class List>
std::vector<std::string>& texts() {
    static std::vector<std::string> all{""};
    return all;
}
std::vector<SpriteInfo> sprites;
std::vector<SoundInfo> sounds;
std::vector<TypeInfo> types;

template <class Info, class N>
const Info& at(const std::vector<Info>& infos, N name) {
    static const Info none;
    const auto index = name.index();
    return index < infos.size() ? infos[index] : none;
}
}

template <class List>
std::uint16_t Name<List>::add(const std::string& text) {
    Name name;
    name.hash = name_hash(text);
    if (const auto index = name.index()) return index;
    auto place = name.hash % places.size();
    while (places[place].hash) place = (place + 1) % places.size();
    places[place] = {name.hash, static_cast<std::uint16_t>(texts<List>().size())};
    texts<List>().push_back(text);
    return places[place].index;
}
template <class Info, class List>
static Info& add(std::vector<Info>& infos, const std::string& text, Name<List>) {
    const auto index = Name<List>::add(text);
    if (infos.size() <= index) infos.resize(index + 1u);
    return infos[index];
}

template <class List>
Name<List> Name<List>::find(std::string_view text) {
    Name name;
    name.hash = name_hash(text);
    return name.index() && name.text() == text ? name : Name();
}
template <class List>
const std::string& Name<List>::text() const {
    return texts<List>()[index()];
}
template <class List>
int Name<List>::count() {
    return static_cast<int>(texts<List>().size()) - 1;
}
template <class List>
std::vector<Name<List>> Name<List>::all() {
    std::vector<Name> names;
    for (const auto& text : texts<List>())
        if (!text.empty()) names.push_back(find(text));
    std::ranges::sort(names);  // files of a folder are listed in no fixed order
    return names;
}
template struct Name<names::Types>;
template struct Name<names::Sprites>;
template struct Name<names::Sounds>;
template struct Name<names::Rooms>;

static std::vector<std::vector<std::string>> needed(const std::string& name,
                                                    std::vector<std::vector<std::string>> (*read)()) {
    if (auto rows = read(); !rows.empty() && !files::find(name).empty()) return rows;
    complain("Orbivane cannot start without " + (files::content() / name).string() + ".");
    std::exit(1);
}
// Reads settings as a row of types.tsv has them: "targetRoom rm_8_caverns2, targetX 386, special_y 270".
static Properties read_settings(const std::string& words) {
    Properties settings;
    std::istringstream parts(words);
    for (std::string part; std::getline(parts >> std::ws, part, ',');) {
        const auto space = std::min(part.find(' '), part.size());
        settings[part.substr(0, space)] = part.substr(std::min(space + 1, part.size()));
    }
    return settings;
}
// Notes which pictures the game's owner has put into content/sprites, and complains about files there that the game
// does not read. A file with the same name as a .png is no mistake, as the picture may have been made from it.
static void find_own_pictures() {
    namespace fs = std::filesystem;
    std::error_code error;
    for (const fs::path& file : files::inside(files::content() / "sprites")) {
        const std::string name = file.stem().string();
        if (name.starts_with('.') || name == "README" || name == "catalogue") continue;
        if (const Sprite sprite = Sprite::find(name); !sprite)
            complain_once(file.string() + " is not read: catalogue.tsv has no such name");
        else if (file.extension() != ".png" && !fs::exists(file.parent_path() / (name + ".png"), error))
            complain_once(file.string() + " is not read: pictures end in .png");
        else
            sprites[sprite.index()].own = true;
    }
}
// Uses the recording of this sound that the game's owner has put into content/sounds. Scenes wait for the end of
// sounds, so the recording's real length replaces the one in the catalogue.
static void take(SoundInfo& it, const Recording& own) {
    const bool loops = it.loop_end > it.loop_start;
    if (loops && (std::abs(own.seconds - it.seconds) > 0.5 || it.loop_start >= own.seconds)) {
        complain_once(own.file.string() + " loops as a whole: it lasts " +
                      decimal(std::round(own.seconds * 1000) / 1000) + " seconds, the catalogue has a loop for " +
                      decimal(it.seconds));
        it.loop_start = it.loop_end = 0;
    }
    it.seconds = std::max(own.seconds, 0.02);
    it.file = own.file;
    it.own = true;
}
void load_sounds() {
    using Column = files::SoundColumn;
    for (auto& row : needed("sounds/catalogue.tsv", files::sounds)) {
        row.resize(Column::count);
        const auto group = row[Column::group] == "music"   ? SoundGroup::music
                           : row[Column::group] == "voice" ? SoundGroup::voice
                                                           : SoundGroup::effect;
        const auto real = [&](int column, double otherwise = 0) { return files::number(row[column], otherwise); };
        add(sounds, row[Column::name], SoundName()) = {.group = group,
                                                       .seconds = std::max(real(Column::seconds, 1), 0.02),
                                                       .loop_start = real(Column::loop_start),
                                                       .loop_end = real(Column::loop_end),
                                                       .varies = row[Column::varies] == "1",
                                                       .file = files::made() / "sounds" / (row[Column::name] + ".ogg")};
    }
    for (const auto& [name, own] : recordings(files::content() / "sounds")) {
        if (const SoundName sound = SoundName::find(name))
            take(sounds[sound.index()], own);
        else
            complain_once(own.file.string() + " is not played: the catalogue has no " + name);
    }
}
static void load_sprites() {
    using Column = files::SpriteColumn;
    for (auto& row : needed("sprites/catalogue.tsv", files::sprites)) {
        row.resize(Column::count);
        const std::string& name = row[Column::name];
        SpriteInfo& it = add(sprites, name, Sprite());
        const auto real = [&](int column) { return files::number(row[column]); };
        const auto whole = [&](int column) {
            if (!row[column].empty() && std::isnan(files::number(row[column], NAN)))
                complain_once("sprites/catalogue.tsv: " + name + " has no number in " + row[column]);
            return std::clamp(static_cast<int>(files::number(row[column], 1)), 1, 4096);
        };
        it = {.frames = whole(Column::frames),
              .width = whole(Column::width),
              .height = whole(Column::height),
              .x = real(Column::x),
              .y = real(Column::y),
              .speed = real(Column::speed),
              .box = {}};
        if (constexpr double fastest = 4; it.speed > fastest) {
            complain_once("sprites/catalogue.tsv: " + name + " has the speed " + row[Column::speed] +
                          ", taken as pictures a second");
            it.speed /= 60;
        }
        it.painted = it.frames;
        it.gait = gait::named(row[Column::gait]);
        // `least`: code of the game waits until the animation has reached this many frames. If the picture has fewer,
        // its last one is repeated.
        if (!row[Column::least].empty()) {
            it.frames = std::max(it.frames, whole(Column::least));
            if (it.speed == 0) it.speed = files::number(row[Column::pace], SpriteInfo::awaited);
        }
        if (it.frames == 1 && it.speed == 0) it.speed = 1;  // otherwise its animation would never end
        it.stands = !row[Column::left].empty() && it.height - it.y < 10;
        it.reach = real(Column::reach);
        it.light = files::colour(row[Column::light], SpriteInfo::own_colours);
        it.sways = real(Column::sways);
        it.box = row[Column::left].empty()
                     ? Box{0, 0, double(it.width), double(it.height)}
                     : Box{real(Column::left), real(Column::top), real(Column::right), real(Column::bottom)};
        it.box = {it.box.left - it.x, it.box.top - it.y, it.box.right - it.x, it.box.bottom - it.y};
    }
    find_own_pictures();
}
static void load_room_names() {
    std::error_code error;
    for (const std::filesystem::path& file : files::inside(files::content() / "rooms")) {
        constexpr std::string_view beside[] = {".md",    ".tsv", ".tsx", ".tx", ".tiled-project", ".tiled-session",
                                               ".world", ".txt", ".png"};
        if (std::filesystem::is_directory(file, error)) continue;
        if (file.extension() == ".tmx")
            RoomName::add(file.stem().string());
        else if (std::ranges::find(beside, file.extension()) == std::end(beside))
            complain_once(file.string() + " is no room: only maps saved as .tmx are");
    }
    if (RoomName::count() == 0)
        mistake([] { return "Orbivane cannot start without " + (files::content() / "rooms").string() + "."; });
}
static void load_types(Kind wall) {
    using Column = files::TypeColumn;
    const auto rows = needed("types.tsv", files::types);
    for (const auto& row : rows) add(types, row[Column::name], Kind());
    if (wall && std::ranges::none_of(rows, [&](const auto& row) { return name_hash(row[Column::name]) == wall.hash; }))
        mistake([] { return (files::content() / "types.tsv").string() + " is damaged: it lacks types"; });
    std::string unseen;  // a complaint about the first type with an unknown sprite
    int others = 0;
    for (auto row : rows) {
        row.resize(Column::count);
        const std::string &name = row[Column::name], &sprite = row[Column::sprite], &depth = row[Column::depth];
        const Kind kind = Kind::find(name), parent = Kind::find(row[Column::parent]);
        const bool solid = row[Column::solid] == "1";
        if (!row[Column::parent].empty() && !parent)
            complain_once("types.tsv: " + name + " has no such parent: " + row[Column::parent]);
        types[kind.index()] = {solid && !parent && kind != wall ? wall : parent,
                               Sprite::known(sprite),
                               solid,
                               depth.empty() ? std::nullopt : std::optional(files::number(depth)),
                               row[Column::when],
                               row[Column::seen],
                               read_settings(row[Column::settings])};
        check_settings(types[kind.index()].settings, Of::object, "types.tsv", name);
        if (sprite.empty() || Sprite::find(sprite)) continue;
        if (unseen.empty())
            unseen = "types.tsv: " + name + " shows " + sprite + ", which is in no catalogue";
        else
            ++others;
    }
    tell_ignored();
    if (!unseen.empty()) complain(unseen + (others ? "; nor are those of " + std::to_string(others) + " others" : ""));
    for (std::size_t id = 1; id < types.size(); ++id) {  // a circle of parents would make the next loop endless
        int steps = 0;
        for (Kind up = types[id].parent; up; up = types[up.index()].parent)
            if (++steps > 20) {
                types[id].parent = {};
                up = {};
                complain("types.tsv: " + texts<names::Types>()[id] + " is its own ancestor");
            }
    }
    for (TypeInfo& it : types)
        for (Kind up = it.parent; up; up = info(up).parent) {
            const TypeInfo& above = info(up);
            if (!it.sprite && up != wall) it.sprite = above.sprite;  // a wall without a sprite is invisible
            if (!it.depth) it.depth = above.depth;
            if (it.when.empty()) it.when = above.when;
            if (it.seen.empty()) it.seen = above.seen;
            it.settings.insert(above.settings.begin(), above.settings.end());
        }
}
static void load_trades() {
    using Column = files::PeopleColumn;
    for (auto& row : files::people()) {
        row.resize(Column::count);
        const Sprite own = Sprite::find(row[Column::sprite]),
                     looks = own ? own : info(Kind::find(row[Column::type])).sprite;
        const Work work = work_named(row[Column::does]);
        if (work == Work::count)
            complain_once("people.tsv: nobody can work like this: " + row[Column::does]);
        else if (looks && work != Work::none)
            sprites[looks.index()].work = work;
    }
}
void load_catalogues(Kind wall) {
    load_sprites();
    load_sounds();
    load_room_names();
    load_types(wall);
    load_trades();
}
const SpriteInfo& info(Sprite sprite) {
    // Stands in for a sprite that a damaged catalogue lacks. It has many frames, so that code that waits for a certain
    // frame or for the end of the animation goes on.
    static const SpriteInfo lost{.frames = 60, .speed = 1, .box = {0, 0, 16, 16}};
    return sprite && !sprite.index() ? lost : at(sprites, sprite);
}
const SoundInfo& info(SoundName sound) { return at(sounds, sound); }
const TypeInfo& info(Kind kind) { return at(types, kind); }
bool is_a(Kind kind, Kind ancestor) {
    for (; kind; kind = info(kind).parent)
        if (kind == ancestor) return true;
    return false;
}
