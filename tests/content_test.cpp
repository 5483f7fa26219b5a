#include <chrono>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <thread>

#include "battle/engine/enemy.h"
#include "battle/engine/frame.h"
#include "core/audio.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/people.h"
#include "core/state.h"
#include "core/texts.h"
#include "dialogue/text_box.h"
#include "menus/start.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/catalogue.h"
#include "runtime/files.h"
#include "runtime/numbers.h"
#include "runtime/room.h"
#include "save/slots.h"
#include "scenes/overlays.h"
#include "settings_list.h"
#include "support.h"

namespace fs = std::filesystem;

namespace {
struct Damage {
    const char* file;
    enum { missing, empty, cut, stub, vast, noise } how;
};
constexpr Damage damages[] = {
    {"made/sprites/spr_zorar_down.png", Damage::missing},
    {"made/sprites/spr_zorar_right.png", Damage::empty},
    {"made/sprites/spr_zorar_up.png", Damage::cut},
    {"made/sprites/spr_zorar_left.png", Damage::stub},
    {"made/sprites/prop_tree_round.png", Damage::vast},
    {"made/sprites/spr_shadow.png", Damage::noise},
    {"made/tiles/red_town.png", Damage::cut},
    {"made/tiles/station.png", Damage::missing},
    {"content/rooms/rm_24_copernicus.tmx", Damage::cut},
    {"content/rooms/rm_38_sewer.tmx", Damage::empty},
    {"content/rooms/rm_39_prison.tmx", Damage::noise},
    {"content/tiles/interior_red.tsx", Damage::missing},
    {"content/texts/en/names.txt", Damage::noise},
    {"content/texts/en/hints.txt", Damage::empty},
    {"made/sounds/snd_confirm.ogg", Damage::missing},
    {"made/sounds/snd_select.ogg", Damage::empty},
    {"made/sounds/snd_back.ogg", Damage::noise},
};

// A new folder with links to all files that the game reads. A test can replace some of them.
fs::path copy_of_content() {
    std::string folder = (fs::temp_directory_path() / "orbivane-content-XXXXXX").string();
    if (!::mkdtemp(folder.data())) std::abort();
    for (const char* part : {"content", "made"})
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(game_folder()) / part)) {
            const fs::path there = folder / entry.path().lexically_relative(game_folder());
            if (entry.is_directory())
                fs::create_directories(there);
            else {
                fs::create_directories(there.parent_path());
                fs::create_symlink(entry.path(), there);
            }
        }
    return folder;
}
void add_rows(const fs::path& table, const std::string& rows) {
    const std::string all = files::read(table);
    fs::remove(table);  // removes the link, not the game's own table
    std::ofstream(table) << all << rows;
}
fs::path damaged_copy() {
    const fs::path folder = copy_of_content();
    for (const Damage& one : damages) {
        const fs::path file = folder / one.file;
        const std::string whole = files::read(file);
        fs::remove(file);
        if (one.how == Damage::missing) continue;
        std::ofstream out(file, std::ios::binary);
        if (one.how == Damage::cut) out << whole.substr(0, whole.size() / 2);
        if (one.how == Damage::stub) out << whole.substr(0, 68);
        if (one.how == Damage::vast)
            out << whole.substr(0, 16) << "\x7f\xff\x7f\xff\x7f\xff\x7f\xff" << whole.substr(24);
        if (one.how == Damage::noise)
            for (int i = 0; i < 5000; ++i) out << static_cast<char>(i * i % 7919 >> 2);
    }
    return folder;
}

// Plays with damaged files and ends the program: with 0 if the game went on and its log names each file in one line.
[[noreturn]] void play_damaged() {
    ::setenv("ALSOFT_DRIVERS", "null", 1);
    const fs::path folder = damaged_copy();
    std::ostringstream log;
    std::streambuf* const terminal = std::cerr.rdbuf(log.rdbuf());
    bool good = true;
    {
        prepare_game(folder);
        Driver driver;
        open_speaker();
        const fs::path picture = driver.storage() + "/picture.png";
        for (const char* room : {"rm_vivizavaru_main", "rm_5_vivizavaru_indoor", "rm_15_vss_floor_1",
                                 "rm_24_copernicus", "rm_38_sewer", "rm_39_prison", "rm_vivizavaru_main"}) {
            driver.room(room, 400, 400);
            for (const char* way : {"DOWN", "RIGHT", "UP", "LEFT"}) {
                driver.press(way, 5);
                good &= driver.shot(picture);
            }
            for (const SoundName effect : {SoundName("snd_confirm"), SoundName("snd_select"), SoundName("snd_back")})
                sound(effect);
        }
        text(9999991);
        text(9999991);
        std::this_thread::sleep_for(std::chrono::milliseconds(300));  // sounds are read on another thread
        close_speaker();
    }
    std::cerr.rdbuf(terminal);
    const auto lines_with = [&](const std::string& name) {
        int count = 0;
        std::istringstream lines(log.str());
        for (std::string line; std::getline(lines, line);) count += line.find(name) != std::string::npos;
        return count;
    };
    for (const Damage& one : damages) {
        const std::string name = fs::path(one.file).stem().string();
        if (const int lines = lines_with(name); lines != 1) {
            good = false;
            std::cerr << name << " is named in " << lines << " lines\n";
        }
    }
    if (lines_with("9999991") != 1) {
        good = false;
        std::cerr << "a missing text\n";
    }
    if (!good) std::cerr << log.str();
    fs::remove_all(folder);
    std::exit(good ? 0 : 1);
}
// Somebody adds a room and texts of his own, which have mistakes. Returns what goes wrong in the game, and each mistake
// that the log does not name exactly once.
std::string played_by_its_owner() {
    const fs::path folder = copy_of_content();
    std::ofstream(folder / "content/rooms/my_cave.tmx") << R"(<map width="20" height="12">
        <tileset tilecount="8" columns="8"><image source="../tiles/red_town.png"/></tileset>
        <layer name="Ground"><data><tile gid="1"/></data></layer>
        <objectgroup name="Objects">
        <object type="obj_kyrogate_2" x="60" y="60"/>
        <object type="obj_murk_spot" x="160" y="100"><properties><property name="encounter_value" value="1"/>
        </properties></object>
        <object type="door_warp" x="100" y="180"><properties><property name="targetRoom" value="rm_7_caverns1"/>
        <property name="targetY" value="300"/></properties></object>
        <object type="door_warp" x="160" y="180"><properties><property name="targetRoom" value="rm_7_caverns1"/>
        <property name="targetX" value="416,5"/><property name="targetY" value="300"/></properties></object>
        <object type="door_warp" x="220" y="180"><properties><property name="targetRoom" value="rm_7_caverns1"/>
        <property name="targetX" value="8"/><property name="targetY" value="8"/></properties></object>
        <object type="obj_minewarp" x="280" y="180"><properties><property name="targetRoom" value="the mine"/>
        </properties></object>
        <object type="obj_floatie" x="40" y="120"><properties><property name="when" value="always"/></properties>
        </object>
        <object type="door_warp" x="300" y="60"><properties><property name="targetRoom" value="my_cellar"/>
        <property name="targetX" value="100"/><property name="targetY" value="78"/></properties></object>
        </objectgroup></map>)";
    std::ofstream(folder / "content/rooms/my_cellar.tmx") << R"(<map width="20" height="12"><objectgroup>
        <object type="door_warp" x="100" y="80"><properties><property name="targetRoom" value="my_cave"/>
        <property name="targetX" value="300"/><property name="targetY" value="60"/></properties></object>
        <object type="obj_wall" x="0" y="0" width="86" height="100"/>
        <object type="obj_wall" x="114" y="0" width="206" height="100"/>
        </objectgroup></map>)";
    fs::copy(folder / "made/tiles/red_town.png", folder / "content/tiles/red_town.png");
    add_rows(folder / "content/sprites/catalogue.tsv", "my_picture\t1\t16x\t16\t8\t15\n");
    std::ofstream(folder / "content/texts/en/my_texts.txt") << "990002\tA smile: \u263a\n3319\tThe cafe is mine.\n";
    constexpr const char* slips[] = {"my_cave.tmx: door_warp at 100, 180 leads nowhere in rm_7_caverns1",
                                     "my_cave.tmx: no number in `targetX`: 416,5",
                                     "my_cave.tmx: no such room: the mine",
                                     "my_cave.tmx: only rm_86_wavy_waters can have it",
                                     "my_cave.tmx: door_warp at 300, 60 leads onto the way back in my_cellar",
                                     "my_cave.tmx: door_warp at 220, 180 leads into a wall of rm_7_caverns1",
                                     "tiles/red_town.png is larger than its .tsx says",
                                     "my_picture has no number in 16x",
                                     "no font has the letter \u263a (U+263A)",
                                     "a number for the second time: 3319"};

    std::ostringstream log;
    std::streambuf* const terminal = std::cerr.rdbuf(log.rdbuf());
    std::string wrong;
    const auto expect = [&](bool good, const std::string& what) { wrong += good ? "" : what + '\n'; };
    {
        prepare_game(folder);
        Driver driver;
        driver.room("my_cave", 160, 60);
        driver.frames(30);
        expect(playing("mus_far_and_beyond"), "no music");
        expect(first("obj_minewarp")->words("targetRoom") == "rm_81_silica_mines_1", "who goes in stays in the dark");
        driver.shot(driver.storage() + "/picture.png");
        driver.go("obj_murk_spot");
        driver.win();
        driver.until("mode", "0", 600);
        driver.frames(60);
        expect(playing("mus_far_and_beyond"), "no music after a fight");
        expect(save_game(1), "not saved");
        enter_now("rm_splash");
        start_game(1);
        driver.frames(60);
        expect(driver.get("room") == "my_cave", "a saved game goes on in " + driver.get("room"));
        for (const int door : {100, 160, 220}) {
            driver.room("my_cave", door, 180);
            driver.frames(100);
            expect(driver.get("room") == "rm_7_caverns1" && game.mode == Mode::free, "not through the door");
            expect(!blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"), "in a wall");
            driver.go("door_warp");
        }
        driver.room("my_cave", 300, 60);
        int changes = 0;
        for (int i = 0; i < 600; ++i) driver.frames(), changes += bool(requested_room());
        expect(changes == 1, "to and fro between two doors");
        expect(heroine->y > 86, "in the nook behind the door");
        expect(text(3319) == "The cafe is mine.", "the game's own words are stronger than the owner's");
        driver.room("rm_vivizavaru_main", 507, 436);
        expect(!exists("obj_vivizavaru_parallax"), "our planet hangs in the owner's sky");
        hush();
        tell(990002);
        driver.frames(60);
        driver.shot(driver.storage() + "/picture.png");
    }
    std::cerr.rdbuf(terminal);
    for (const std::string slip : slips) {
        const std::string all = log.str();
        const auto at = all.find(slip);
        expect(at != all.npos && all.find(slip, at + 1) == all.npos, "not told once: " + slip);
    }
    fs::remove_all(folder);
    return wrong.empty() ? wrong : wrong + log.str();
}
// Adds to types.tsv a child of each type that has code. The child has no code, so it must act as its parent does.
// Returns the types whose child acts otherwise.
std::string wayward_heirs() {
    const fs::path folder = copy_of_content(), types = folder / "content/types.tsv";
    std::string heirs;
    for (const fs::path& table : {types, folder / "content/people.tsv"})
        for (const auto& row : files::table(table))
            if (const std::string one = "my_" + row[0] + '\t' + row[0] + '\n'; heirs.find(one) == heirs.npos)
                heirs += one;
    add_rows(types, heirs);
    prepare_game(folder);
    const auto life = [](Kind kind) {
        Driver game;
        game.room("rm_66_vss_space", 160, 90);
        const Handle it = create(kind, 160, 90);
        std::ostringstream told;
        for (const char* key : {"", "A", "DOWN"}) {
            *key ? game.press(key, 10) : game.frames(3);
            told << game.get("mode") << ' ' << (text_box ? text_box->says() : "") << ' ' << everything().size() << ' '
                 << it->sprite.text() << ' ' << it->frame << ' ' << it->rate << ' ' << it->visible << ' ' << it->alpha
                 << ' ' << it->x << ' ' << it->y << ' ' << it->depth << '\n';
        }
        return told.str();
    };
    std::string wrong;
    for (const Kind kind : Kind::all()) {
        const bool tests_own = kind == "cutscene_continue" || kind == "cutscene_doonce" || kind == "cutscene_ender" ||
                               kind == "cutscene_wait";
        const bool ours = has_code(kind) && !tests_own;
        if (!ours || kind == "obj_wall_base") continue;  // a wall is invisible, but types that descend from it are not
        if (life(kind) != life(Kind::find("my_" + kind.text()))) wrong += kind.text() + '\n';
    }
    fs::remove_all(folder);
    return wrong;
}
// Fills a room with things whose rows in types.tsv say when they exist and when they are visible. Returns the things
// that exist.
std::string room_of_types() {
    Playthrough run;
    const auto put = [&](const char* name, const std::string& text) {
        fs::create_directories((run.storage() / name).parent_path());
        std::ofstream(run.storage() / name) << text;
    };
    put("sprites/catalogue.tsv", "name\nspr_zorar_up\n");
    put("sounds/catalogue.tsv", "name\nsnd_select\n");
    put("types.tsv",
        "name\tparent\tsprite\tsolid\tdepth\twhen\tseen\tsettings\n"
        "obj_char_player\nobj_wall_base\n"
        "obj_heavenly_nebula\t\t\t\t\t\t\treach 5, x 3\n"
        "obj_fb\t\t\t\t\t\tnever\n"
        "obj_rozir_ko\t\t\t\t\t\tstory 7\n"
        "obj_anticore_red\t\t\t\t\tstory 7, room rm_32_tycho/rm_66_vss_space\n"
        "obj_cs_motherson\t\t\t\t\troom rm_32_tycho\n");
    std::string objects;
    const auto place = [&](const char* type, const char* more = "", const char* property = "", const char* value = "") {
        static int number = 0;
        objects += "<object type='" + std::string(type) + "' x='" + std::to_string(++number) + "' " + more +
                   "><point/><properties><property name='" + property + "' value='" + value +
                   "'/></properties></object>";
    };
    place("obj_heavenly_nebula");
    place("obj_heavenly_nebula", "", "reach", "7");
    place("obj_fb");
    place("obj_fb", "", "visible_when", "always");
    place("obj_rozir_ko", "visible='0'");
    place("obj_rozir_ko", "visible='0'", "visible_when", "story 7");  // the map has both `visible_when` and `visible`
    place("obj_cs_motherson");
    place("obj_anticore_red");
    place("obj_cs_motherson", "", "when", "story 7");
    put("rooms/rm_66_vss_space.tmx", "<map width='2' height='1'><objectgroup>" + objects + "</objectgroup></map>");
    files::look_in(run.storage(), run.storage());
    load_catalogues("obj_wall_base");
    game.story = 7;
    enter_now("rm_66_vss_space");
    std::string there;
    for (const Handle one : everything()) {
        const TypeInfo& type = info(one->kind());
        if (type.when.empty() && type.seen.empty() && type.settings.empty()) continue;
        there += (there.empty() ? "" : ", ") + one->kind().text() + ' ' + std::to_string(int(one->x));
        if (one->setting("reach") != 0) there += " reach " + std::to_string(int(one->setting("reach")));
        if (!one->visible) there += " hidden";
    }
    return there;
}
// Some people exist only at certain points of the story, which the column `when` of types.tsv gives. If a map sets
// `when` to `always`, they must exist at every point. Returns the people who are missing.
std::string missing_people() {
    Playthrough run;
    std::set<Kind> people, called;
    std::set<int> flags;
    std::string objects;
    for (const Talker* one : talkers()) {
        if (info(one->kind).when.empty() || info(one->kind).settings.contains("only_in")) continue;
        people.insert(one->kind);
        for (const Condition& when : conditions(info(one->kind).when))
            for (const FlagIs& it : when.flags) flags.insert(it.number);
        objects += "<object type='" + one->kind.text() +
                   "'><point/><properties><property name='when' value='always'/></properties></object>";
    }
    const RoomName there = "rm_66_vss_space";
    fs::create_directories(run.storage() / "rooms");
    std::ofstream(run.storage() / "rooms" / (there.text() + ".tmx"))
        << "<map width='20' height='20'><objectgroup>" + objects + "</objectgroup></map>";
    files::look_in(run.storage(), game_folder() / "content");
    std::string missing;
    for (const int story : {0, 73, 93, 115, 120, 144})
        for (const int value : {0, 1, 2}) {
            run.room(there.text(), 160, 90);
            game.story = story;
            for (const int number : flags) flag(number) = value;
            run.room(there.text(), 160, 90);
            run.frames(2);  // some people check in each frame whether their condition `when` still holds
            for (const Kind one : people)
                if (!condition_holds(info(one).when))
                    exists(one) ? void(called.insert(one)) : void(missing += one.text() + ' ');
        }
    for (const Kind one : people)
        if (!called.contains(one)) missing += one.text() + " (never tried) ";
    return people.size() < 50 ? "nearly everybody" : missing;
}
// A map sets the depth, colour and picture of some things, and the game must show them like that. Returns the types of
// those that look otherwise.
std::string things_of_a_map() {
    Playthrough run;
    constexpr Kind kinds[] = {"obj_npc_vivizavaru_12", "obj_kyrogate_2", "obj_Jetpad", "obj_918_cheesecake_bar",
                              "obj_interact_lisk"};
    std::string objects;
    constexpr Kind things[] = {"prop_crate", "prop_lamp_red"};
    for (const Kind one : things)
        objects += "<object type='" + one.text() + "' x='80' y='90'><point/><properties><property name='tint' " +
                   "value='#ff0000'/></properties></object>";
    for (const Kind one : kinds)
        objects += "<object type='" + one.text() + "' x='40' y='90'><point/><properties><property name='when' " +
                   "value='always'/><property name='depth' value='7777'/><property name='tint' value='#ff0000'/>" +
                   "<property name='sprite' value='spr_viriv_up'/></properties></object>";
    const RoomName there = "rm_66_vss_space";
    fs::create_directories(run.storage() / "rooms");
    std::ofstream(run.storage() / "rooms" / (there.text() + ".tmx"))
        << "<map width='20' height='20'><objectgroup>" + objects + "</objectgroup></map>";
    files::look_in(run.storage(), game_folder() / "content");
    run.room(there.text(), 160, 90);
    run.frames(2);
    std::string wrong;
    const auto in_their_colour = [&](const char* when) {
        for (const Kind one : things)
            if (const Instance* it = first(one); !it || it->tint != 0x0000ff) wrong += one.text() + ' ' + when + ' ';
    };
    lower_ground();
    in_their_colour("in a fight");
    raise_ground();
    dusk_falls();
    run.frames(60);
    dusk_ends();
    run.frames(60);
    in_their_colour("after both");
    for (const Kind one : kinds)
        if (const Instance* it = first(one);
            !it || it->drawn_at() != 7777 || it->tint != 0x0000ff || it->sprite != "spr_viriv_up")
            wrong += one.text() + ' ';
    return wrong;
}
}

// If a table had two rows for one name, only the last would count, and a change of the first would do nothing.
TEST(Content, ATableNamesEachThingOnce) {
    prepare_game(game_folder());
    for (const char* table : {"types.tsv", "sprites/catalogue.tsv", "sounds/catalogue.tsv", "rooms/props.tsv",
                              "rooms/layers.tsv", "tiles/air.tsv", "tiles/feet.tsv"}) {
        std::set<std::string> names;
        for (const auto& row : files::table(files::content() / table))
            EXPECT_TRUE(names.insert(row[0]).second) << table << ": " << row[0];
    }
}

TEST(Content, EachTypeShowsAPictureOfTheCatalogue) {
    prepare_game(game_folder());
    for (const auto& row : files::table(files::content() / "types.tsv")) {
        const std::string shown = row.size() > 2 ? row[2] : "";
        EXPECT_TRUE(shown.empty() || Sprite::find(shown)) << row[0] << " shows " << shown;
    }
}

// A line with a typing error would say nothing, and its things would stand like furniture.
TEST(Content, WhatLiesAtFeetBelongsToSolidThings) {
    prepare_game(game_folder());
    for (const auto& row : files::table(files::content() / "tiles/feet.tsv")) {
        const bool any = row[0].ends_with('*');
        const std::string name = row[0].substr(0, row[0].size() - (any ? 1 : 0));
        EXPECT_TRUE(std::ranges::any_of(Kind::all(), [&](Kind one) {
            return info(one).solid && (any ? one.text().starts_with(name) : one.text() == name);
        })) << row[0];
    }
}

TEST(Content, LacksNothing) {
    prepare_game(game_folder());
    for (const Species& one : bestiary()) EXPECT_EQ(lacks(one), "");
    for (const Person& one : people()) EXPECT_EQ(lacks(one), "");
    for (const RoomName room : RoomName::all()) EXPECT_EQ(lacks(room), "");
}

// A condition with a typing error would never hold, and its person or thing would be missing in the game.
TEST(Content, ConditionsOfTypesAndMapsCanHold) {
    prepare_game(game_folder());
    const auto check = [](Kind kind, const std::string& when, const std::string& seen) {
        for (const std::string& words : {when, seen})
            EXPECT_TRUE(words == "never" || !conditions(words).empty()) << kind.text() << ": " << words;
    };
    for (const Kind kind : Kind::all()) check(kind, info(kind).when, info(kind).seen);
    for (const RoomName room : RoomName::all())
        for (const Placed& it : map_of(room).placed) check(it.kind, it.when, it.visible_when);
}

TEST(Content, LayersAndWhatLiesOnTheFloorHaveADepth) {
    prepare_game(game_folder());
    for (const Kind kind : Kind::all())
        if (kind.text().starts_with("prop_floor_") || kind.text().starts_with("prop_over_")) {
            EXPECT_TRUE(info(kind).depth) << kind.text() << " needs one in content/types.tsv";
        }
    std::set<std::string> named;
    for (const auto& row : files::table(files::content() / "rooms/layers.tsv")) named.insert(row[0]);
    for (const RoomName room : RoomName::all()) {
        pugi::xml_document file;
        file.load_file((files::content() / "rooms" / (room.text() + ".tmx")).c_str());
        for (const auto layer : file.child("map").children("layer")) {
            const std::string name = layer.attribute("name").value();
            EXPECT_TRUE(named.contains(name) ||
                        layer.child("properties").find_child_by_attribute("property", "name", "depth"))
                << room.text() << ": " << name;
        }
    }
}

TEST(Content, MapsAndTypesPlaceAndSetOnlyWhatThereIs) {
    prepare_game(game_folder());
    const auto check = [&](const std::string& who, const std::string& name, const std::string& value) {
        EXPECT_TRUE(std::ranges::binary_search(names::settings_of_objects, name))
            << "nobody reads `" << name << "` of " << who;
        EXPECT_TRUE(name != "targetRoom" || RoomName::find(value)) << who << " leads to " << value;
    };
    for (const Kind kind : Kind::all())
        for (const auto& [name, value] : info(kind).settings) check(kind.text() + " in types.tsv", name, value);
    for (const RoomName room : RoomName::all()) {
        pugi::xml_document file;
        file.load_file((files::content() / "rooms" / (room.text() + ".tmx")).c_str());
        for (const auto layer : file.child("map").children("objectgroup")) {
            if (layer.attribute("name").value() == std::string("Marks")) continue;
            for (const auto object : layer.children("object")) {
                const std::string type = object.attribute(object.attribute("type") ? "type" : "class").value();
                EXPECT_TRUE(Kind::find(type)) << room.text() << " has a " << type << ", content/types.tsv has none";
                const TypeInfo& usual = info(Kind::find(type));
                Properties as_everywhere = usual.settings;
                as_everywhere["when"] = usual.when;
                as_everywhere["visible_when"] = usual.seen;
                for (const auto property : object.child("properties")) {
                    const std::string name = property.attribute("name").value();
                    const std::string value = property.attribute("value").value();
                    EXPECT_NE(as_everywhere[name] + '.', value + '.')
                        << room.text() << ": " << type << " has the same `" << name << "` in content/types.tsv";
                    if (usual.depth && name == "depth") {
                        EXPECT_NE(*usual.depth, files::number(value)) << room.text() << ": " << type;
                    }
                    check(type + " in " + room.text(), name, value);
                }
            }
        }
    }
}

TEST(Content, IsFoundFromAnyFolder) {
    const fs::path here = fs::current_path(), game = game_folder();
    fs::current_path("/");
    EXPECT_EQ(game_folder(), game);
    fs::current_path(here);
}

// Calls wrong() in a new process, where no file has been read yet, and fails if it returns a text.
static void expect_nothing_of(std::string (*wrong)()) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto ends = [=] {
        const std::string found = wrong();
        std::cerr << found;
        std::exit(found.empty() ? 0 : 1);
    };
    EXPECT_EXIT(ends(), ::testing::ExitedWithCode(0), "");
}
TEST(Content, DamagedFilesAreToldOnceAndTheGameGoesOn) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(play_damaged(), ::testing::ExitedWithCode(0), "");
}

TEST(Content, OfItsOwnerPlaysAndHisSlipsAreTold) { expect_nothing_of(played_by_its_owner); }

TEST(Content, ATypesRowHoldsOnEachMapThatSaysNothingElse) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT((std::cerr << room_of_types(), std::exit(0)), ::testing::ExitedWithCode(0),
                "obj_heavenly_nebula 1 reach 5, obj_heavenly_nebula 2 reach 7, obj_fb 3 hidden, obj_fb 4, "
                "obj_rozir_ko 5, obj_rozir_ko 6 hidden, obj_anticore_red 8, obj_cs_motherson 9$");
}

TEST(Content, WhatAMapSaysOfAThingWins) { expect_nothing_of(things_of_a_map); }

TEST(Content, AMapsOwnTimeWinsForEverybody) { expect_nothing_of(missing_people); }

TEST(Content, TypesOfItsOwnerBehaveLikeTheirParents) { expect_nothing_of(wayward_heirs); }
