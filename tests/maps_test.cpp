// Reads maps as the Tiled editor saves them. They are in tests/maps, which is built like the folder content.
#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>
#include <tuple>
#include <utility>

#include "core/state.h"
#include "overworld/hours.h"
#include "painting/ground.h"
#include "painting/wear.h"
#include "runtime/catalogue.h"
#include "runtime/files.h"
#include "runtime/room.h"
#include "runtime/tile_rows.h"
#include "support.h"

namespace {
// Calls act() and returns what the game has logged meanwhile.
std::string log_of(const auto& act) {
    std::ostringstream log;
    std::streambuf* const terminal = std::cerr.rdbuf(log.rdbuf());
    act();
    std::cerr.rdbuf(terminal);
    return log.str();
}
void use(const std::filesystem::path& folder) {
    prepare_game(game_folder());
    files::look_in(folder, files::content());
    load_catalogues("obj_wall_base");
}
const Map& map_named(const std::string& name) { return map_of(RoomName::find(name)); }

bool drawn_in_the_editor() {
    const std::string log = log_of([] { use(game_folder() / "tests/maps"), map_named("drawn"); });
    EXPECT_EQ(log.find("drawn"), log.npos) << log;
    const Map& map = map_named("drawn");

    struct Want {
        const char* type;
        double x, y, width, depth;
        const char* property;
        const char* value;
    };
    constexpr double left = 100, foot = 110;  // px by which the layers and groups of this map are moved
    const Want wanted[] = {
        {"prop_crate", left + 12, foot - 6, 0, -(foot - 6), "", ""},
        {"prop_cairn", left + 28 - 12, foot - 6, 0, 5, "xscale", "-2"},  // mirrored; the tile set gives the depth
        {"obj_wall", left + 16, foot - 8, 32, -(foot - 8), "", ""},
        {"prop_crate", left + 12, foot - 6, 0, 7, "value", "1"},
        {"prop_crate", left + 12, foot - 6, 0, 8, "value", "1"},
        {"door_warp", left + 16, foot + 8, 32, -(foot + 8), "", ""},
        {"door_warp", left, foot, 0, -foot, "when", "story 1,\nflag 2 0"},
    };
    EXPECT_EQ(map.placed.size(), std::size(wanted));
    for (std::size_t i = 0; i < std::min(map.placed.size(), std::size(wanted)); ++i) {
        const Placed& it = map.placed[i];
        const Want& want = wanted[i];
        EXPECT_EQ(it.kind.text(), want.type);
        EXPECT_EQ(std::tuple(it.x, it.y, it.width, it.depth), std::tuple(want.x, want.y, want.width, want.depth)) << i;
        const auto at = it.settings.find(want.property);
        EXPECT_EQ(at == it.settings.end() ? "" : at->second, want.value) << i;
        EXPECT_FALSE(map.layers[it.layer].shown) << "their group is hidden";
    }

    const auto depth = [&](std::size_t i) { return map.layers[i].depth; };
    EXPECT_TRUE(depth(0) > depth(1) && depth(1) > 0) << "moss lies over the ground";
    EXPECT_LT(depth(3), -1000) << "leaves hang over people";
    EXPECT_EQ(std::pair(map.layers[1].x, map.layers[1].y), std::pair(0.0, 8.0));
    EXPECT_EQ(map.sets[1].moving.at(0).at(0).frames, 30) << "half a second";

    Ground ground(map, {0, 1});
    ground.cover(0, 0);
    const auto pixel = [&](int x, int y) { return ground.pixels[(y - ground.top) * ground.width + x - ground.left]; };
    EXPECT_EQ(pixel(0, 0), 0xffc80000);
    EXPECT_EQ(pixel(15, 15), 0xffc80000);
    EXPECT_EQ(pixel(16, 16), 0xffc80000) << "there the moss has a hole";
    EXPECT_EQ(pixel(31, 31), 0xff0000c8);
    EXPECT_EQ(pixel(47, 16), 0xffc80000) << "turned by a quarter, and its hole with it";
    EXPECT_EQ(pixel(32, 31), 0xff0000c8);
    return !::testing::Test::HasFailure();
}

bool told_what_is_ignored() {
    const std::string log = log_of([] { use(game_folder() / "tests/maps"), map_named("ignored"); });
    const char* lines[] = {
        "other.tmj is no room",
        "`targetX`: the map",
        "orthogonal maps are read: isometric",
        "cells are squares: 8 high",
        "colour behind a map: #ff00ff",
        "imagelayer `Sky`",
        "`opacity` of a layer: group `All`",
        "`tintcolor` of a layer: layer `Ground`",
        "`parallaxx` of a layer: layer `Ground`",
        "`dephth`: layer `Ground`",
        "cannot read all tiles (base64 zlib): layer `Torn`",
        "in no tile set: Lost",
        "as large as a cell: tileset `large`",
        "offset of a tile set: tileset `large`",
        "in content/tiles: tileset `things` and 1 more",
        "do nothing in a layer of tiles: Ground",
        "`solid`: tile 1",
        "no polygon: obj_wall, object 1",
        "no polyline: obj_wall, object 2",
        "no ellipse: obj_wall, object 3",
        "own rotation, but a property `rotation`: obj_wall, object 4",
        "`targetx`: door_warp, object 5 and 1 more",
        "no such room: nowhere: door_warp, object 6",
        "size of a figure, but properties `xscale` and `yscale`: prop_crate, object 7",
        "without a type: object 8",
        "no such type: nobody: object 9",
        "no number in `targetX`: 416,5: door_warp, object 10",
        "no such picture: crete: prop_crate, object 11",
        "no such colour: ff8080: prop_crate, object 11",
        "no such type: anybody: prop_crate, object 11",
    };
    for (const char* line : lines) EXPECT_NE(log.find(line), log.npos) << line << " is missing in\n" << log;
    EXPECT_EQ(std::ranges::count(log, '\n'), std::ssize(lines)) << log;
    return !::testing::Test::HasFailure();
}

// The same six tiles, saved in each format that the editor offers.
bool the_same_in_each_way() {
    const std::pair<const char*, const char*> ways[] = {
        {"encoding='csv'", "1,2147483650,0,\n0,1,2"},
        {"encoding='base64'", "\n AQAAAAIAAIAAAAAAAAAAAAEAAAACAAAA\n "},
        {"encoding='base64' compression='zlib'", "eNpjZGBgYGJgaGCAAkYInwEACOgAhw=="},
        {"encoding='base64' compression='gzip'", "H4sIAAAAAAACA2NkYGBgYmBoYIACRgifAQB22gU0GAAAAA=="},
        {"encoding='base64' compression='zstd'", "KLUv/QRYwQAAAQAAAAIAAIAAAAAAAAAAAAEAAAACAAAAP/sysg=="},
        {"", "<tile gid='1'/><tile gid='2147483650'/><tile/><tile gid='0'/><tile gid='1'/><tile gid='2'/>"},
        {"encoding='csv'",  // an endless map, which begins left of and above 0, 0
         "<chunk x='-3' y='-1' width='2' height='2'>0,1,0,0</chunk>"
         "<chunk x='-1' y='-1' width='2' height='2'>2147483650,0,1,2</chunk>"}};
    const Driver game;  // it removes its folder in the end
    const std::filesystem::path rooms = std::filesystem::path(game.storage()) / "rooms";
    std::filesystem::create_directories(rooms);
    for (std::size_t i = 0; i < std::size(ways); ++i) {
        const bool endless = i + 1 == std::size(ways);
        std::ofstream(rooms / ("way" + std::to_string(i) + ".tmx"))
            << "<map width='3' height='2' tilewidth='16' tileheight='16' infinite='" << endless
            << "'><tileset firstgid='1' tilecount='2'/><layer name='My grass'><data " << ways[i].first << '>'
            << ways[i].second << "</data></layer><objectgroup><object type='obj_wall' x='" << (endless ? -32 : 0)
            << "' y='" << (endless ? -16 : 0) << "'/></objectgroup></map>";
    }
    std::string row = "1";
    for (int i = 1; i < 2001; ++i) row += ",0";
    std::ofstream(rooms / "wide.tmx") << "<map width='2001' height='2'><layer><data encoding='csv'>" << row << ','
                                      << row << "</data></layer></map>";
    use(rooms.parent_path());
    const Map& wide = map_named("wide");
    EXPECT_EQ(wide.layers.at(0).tiles.at(static_cast<std::size_t>(wide.columns)), 1) << "each row is cut by itself";
    for (std::size_t i = 0; i < std::size(ways); ++i) {
        const Map& map = map_named("way" + std::to_string(i));
        const std::vector<std::uint32_t> tiles{1, 2147483650, 0, 0, 1, 2};
        EXPECT_EQ(map.layers.at(0).tiles, tiles) << ways[i].second;
        EXPECT_EQ(std::pair(map.width, map.height), std::pair(48, 32)) << ways[i].second;
        EXPECT_GT(map.layers[0].depth, 10400) << "it hides what the game calls Details";
        EXPECT_EQ(std::pair(map.placed.at(0).x, map.placed.at(0).y), std::pair(0.0, 0.0)) << ways[i].second;
    }
    return !::testing::Test::HasFailure();
}

// What a map says of its light wins over what its tile set says, at each hour.
bool lit_as_the_map_says() {
    const struct {
        const char *name, *own;
        int story;
        std::uint32_t colour;
        double shadows;
    } cases[] = {{"no_light", "", 8, 0x111111, 0.5},
                 {"no_light", "", 45, 0x222222, 0},
                 {"own_light", "<property name='light' value='#333333'/>", 45, 0x333333, 0.5},
                 {"own_hour", "<property name='light story 44-50' value='#444444'/>", 45, 0x444444, 0},
                 {"own_hour", "<property name='light story 44-50' value='#444444'/>", 55, 0x222222, 0},
                 {"own_hour", "<property name='light story 44-50' value='#444444'/>", 8, 0x111111, 0.5}};
    const Driver driver;
    const std::filesystem::path rooms = std::filesystem::path(driver.storage()) / "rooms";
    std::filesystem::create_directories(rooms);
    for (const auto& it : cases)
        std::ofstream(rooms / (std::string(it.name) + ".tmx"))
            << "<map width='20' height='12' tilewidth='16' tileheight='16'><properties>" << it.own
            << "</properties><tileset firstgid='1' tilecount='2'><properties><property name='light' value='#111111'/>"
               "<property name='light story 41-60' value='#222222'/><property name='shadows' value='0.5'/>"
               "<property name='shadows story 41-60' value='0'/></properties></tileset></map>";
    use(rooms.parent_path());
    for (const auto& it : cases) {
        game.story = it.story;
        enter_now(RoomName::find(it.name));
        const Light light = light_of_the_hour();
        EXPECT_EQ(std::pair(light.colour, light.shadows), std::pair(it.colour, it.shadows)) << it.name << it.story;
    }
    return !::testing::Test::HasFailure();
}

bool read_at_the_next_visit() {
    const Driver driver;
    const std::filesystem::path file = std::filesystem::path(driver.storage()) / "rooms/late.tmx";
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << "<map width='40' height='12'";  // only half of it has been written yet
    use(file.parent_path().parent_path());
    const RoomName late = RoomName::find("late");
    enter_now(late);
    std::ofstream(file, std::ios::app) << "><objectgroup/></map>";
    EXPECT_NE(room_size().x, 640);
    enter_now(late);
    return room_size().x == 640;
}

bool quiet() {
    prepare_game(game_folder());
    const std::string log = log_of([] {
        for (const RoomName room : RoomName::all()) map_of(room);
    });
    std::cerr << log;
    return log.empty();
}
}

TEST(Maps, AreReadAsTheEditorShowsThem) { EXPECT_EQ(apart(drawn_in_the_editor), 0); }
TEST(Maps, TellWhatTheGameIgnores) { EXPECT_EQ(apart(told_what_is_ignored), 0); }
TEST(Maps, AreTheSameHoweverTheyAreSaved) { EXPECT_EQ(apart(the_same_in_each_way), 0); }
TEST(Maps, ThatCouldNotBeReadAreTriedAgain) { EXPECT_EQ(apart(read_at_the_next_visit), 0); }
TEST(Maps, OverruleTheLightOfTheirTileSets) { EXPECT_EQ(apart(lit_as_the_map_says), 0); }

// Reads all maps of the game, in a new process where no map has been read yet. The log must stay empty.
TEST(Maps, OfTheGameUseNothingThatIsIgnored) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    EXPECT_EXIT(std::exit(quiet() ? 0 : 1), ::testing::ExitedWithCode(0), "");
}

// From the left door to the right one, round a wall that leaves a gap below it.
TEST(Maps, GroundIsWornOnTheWaysBetweenDoors) {
    prepare_game(game_folder());
    Map map;
    map.width = 480, map.height = 240, map.columns = 30, map.rows = 15;
    map.layers.resize(1);
    const auto place = [&](const char* type, double x, double y, double width, double height) -> Placed& {
        Placed& one = map.placed.emplace_back();
        one.kind = Kind::find(type);
        one.x = x, one.y = y, one.width = width, one.height = height;
        return one;
    };
    for (const double x : {40, 440}) place("door_warp", x, 60, 32, 16).settings["targetRoom"] = "rm_24_copernicus";
    place("obj_wall", 240, 80, 32, 160);
    const auto worn = [&] { return Wear(map, std::vector<int>(std::size_t(map.columns) * map.rows)); };
    const Wear way = worn();
    EXPECT_GT(way.at(240, 176), 0.4) << "below the wall";
    EXPECT_LT(way.at(240, 80), 0.01) << "in the wall";
    EXPECT_LT(way.at(440, 220), 0.1) << "in a corner";
    EXPECT_GT(way.shut(224, 48), way.shut(120, 120)) << "beside the wall";

    place("obj_wall", 240, 200, 32, 80);
    EXPECT_EQ(worn().at(240, 176), 0) << "nobody walks through a closed wall";
    map.placed.back().when = "story 5-";
    EXPECT_GT(worn().at(240, 176), 0.4) << "a wall that is there for a time only leaves the old way";
}

static Ground ground_of(const Map& map) {
    std::vector<int> layers;
    for (int i = 0; i < int(map.layers.size()); ++i)
        if (!map.layers[i].tiles.empty()) layers.push_back(i);
    return {map, layers};
}

TEST(Maps, WhatLiesAtTheFeetOfAThingFadesWithIt) {
    prepare_game(game_folder());
    const Map& map = map_of("rm_vivizavaru_main");
    std::vector<const Placed*> things;
    for (const Placed& one : map.placed) things.push_back(&one);
    Ground ground = ground_of(map);
    ground.cover(500, 1180);
    const auto before = ground.pixels;
    ground.cover(500, 1180, things);
    EXPECT_FALSE(before == ground.pixels);
    ground.cover(500, 1180);
    EXPECT_TRUE(before == ground.pixels);
}

// Tile sets of others may end before the worn ground or have another plan: then it does not matter who goes where.
TEST(Maps, ATileSetWithoutWornGroundStaysAsItIs) {
    prepare_game(game_folder());
    const Map& ours = map_of("rm_vivizavaru_main");
    const auto ground = [](const Map& map) {
        Ground all = ground_of(map);
        all.cover(500, 1180);
        return all.pixels;
    };
    constexpr int across = tile_rows::across;
    constexpr std::pair<int, int> plans[] = {{across, tile_rows::worn_floor}, {across / 2, 2 * tile_rows::end}};
    for (const auto& [columns, rows] : plans) {
        Map map = ours;
        for (TileSet& set : map.sets) set.columns = columns, set.count = columns * rows;
        const auto bare = ground(map);
        EXPECT_NE(bare, ground(ours));
        std::erase_if(map.placed, [](const Placed& one) { return !info(one.kind).solid && one.depth <= 0; });
        EXPECT_TRUE(bare == ground(map)) << columns << " columns";
    }
}

TEST(Maps, APictureWithoutTheWornGroundOfItsSetLeavesTheFloorBare) {
    prepare_game(game_folder());
    Map map = map_of("rm_vivizavaru_main");
    const auto ground = [&](int rows) {
        for (TileSet& set : map.sets) set.picture = "wavy_waters.png", set.count = rows * tile_rows::across;
        Ground all = ground_of(map);
        all.cover(500, 1180);
        return all.pixels;
    };
    EXPECT_TRUE(ground(tile_rows::worn_floor) == ground(tile_rows::end));
}

TEST(Maps, NaturalGroundNeedsNoMoreThanItsPictureHas) {
    prepare_game(game_folder());
    Map map = map_of("rm_vivizavaru_main");
    int layer = 0;
    while (!Outline::wanted(map, layer)) ++layer;
    constexpr int size = Outline::size, line = 24 * size;
    const auto edges = [&] {
        Outline outline(map, layer);
        std::vector<std::uint32_t> pixels(std::size_t(line) * line);
        for (int i = 0; i < 24 * 24; ++i)
            outline.paint(20 + i % 24, 20 + i / 24, &pixels[i / 24 * size * line + i % 24 * size], line);
        return pixels;
    };
    for (TileSet& set : map.sets) set.moving.clear();
    const auto still = edges();
    for (TileSet& set : map.sets) {
        set.count = 1 << 16;
        for (int tile = 0; tile < 512; ++tile) set.moving[tile] = {{set.count - 1, 60}};
    }
    EXPECT_TRUE(edges() == still) << "an animation leads beyond the end of the picture";

    for (TileSet& set : map.sets) {  // the last tile of each row ends where the picture does
        set.picture = "wavy_waters.png";
        set.margin = 4, set.step_x = 20, set.step_y = 6, set.count = (tile_rows::wall_foot + 1) * tile_rows::across;
    }
    EXPECT_GT(std::ranges::count_if(edges(), [](std::uint32_t it) { return it != 0; }), 0);
}
