#include "runtime/files.h"
#include "runtime/gestures.h"

#include <fstream>

#include "painting/pictures.h"
#include "runtime/catalogue.h"
#include "runtime/log.h"
#include "support.h"

namespace {
void put(const std::filesystem::path& file, const std::string& bytes) {
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file, std::ios::binary) << bytes;
}
bool told(const std::string& what) { return last_log().find(what) != std::string::npos; }
}

// Texts and tables are read in the ways in which editors and spreadsheets save them. The log names each line that
// cannot be read, and its file.
TEST(Files, AreReadAsOthersWriteThem) {
    Stage stage;
    const struct {
        std::string bytes;
        std::map<int, std::string> read;
        const char* told;
    } texts[] = {
        {"\ufeff1\tSi\u00f3n\r\n# no\r\n\r\n2\ta\\nb\r\n", {{1, "Si\u00f3n"}, {2, "a\nb"}}, nullptr},
        {"1\tone\r2\ttwo\u00a0words\r", {{1, "one"}, {2, "two words"}}, nullptr},
        {"1\t\"Hello,\" she said.", {{1, "\"Hello,\" she said."}}, nullptr},
        {"1\tone\n2\tSi\xf3n\n", {{1, "one"}, {2, "Si\xf3n"}}, "UTF-8, first in line 2"},
        {"1  one\n2\ttwo\n", {{2, "two"}}, "a number and a tab: 1  one"},
        {"1\tone\n2 \ttwo\n1\tuno\n", {{1, "uno"}, {2, "two"}}, "a number for the second time: 1, first in a.txt"},
        {"1\t\"Say \"\"friend\"\".\"\n", {{1, "\"Say \"\"friend\"\".\""}}, "doubled by a spreadsheet in 1"},
    };
    const struct {
        std::string bytes;
        std::vector<std::vector<std::string>> read;
        const char* told;
    } tables[] = {
        {"\ufeffname\tsettings\r\n\"one\"\t\"x 1, y \"\"2\"\"\"\r\n\"# a, b\"\t\r\n\t\r\n",
         {{"one", "x 1, y \"2\""}},
         nullptr},
        {"name\tspeed\rone\t0.25\rtwo\t1", {{"one", "0.25"}, {"two", "1"}}, nullptr},
        {"name\tspeed\none \t 0.25 \ntwo\t \n", {{"one", "0.25"}, {"two", ""}}, nullptr},
        {"name\tspeed\none\t0,25\ntwo\t0,5\n", {{"one", "0,25"}, {"two", "0,5"}}, "0,25 of one; and 1 more"},
        {"name;speed\none;0.25\n", {{"one;0.25"}}, "no tabs in one;0.25"},
    };
    int number = 0;
    const auto check = [&](const auto& one, const std::string& file, const auto& read) {
        const std::filesystem::path folder = stage.storage() / std::to_string(++number);
        put(folder / file, one.bytes);
        files::look_in(folder, folder);
        log("nothing");
        EXPECT_EQ(read(folder / file), one.read) << one.bytes;
        EXPECT_TRUE(one.told ? told(file) && told(one.told) : last_log() == "nothing") << last_log();
    };
    for (const auto& one : texts) check(one, "texts/en/a.txt", [](const auto&) { return files::texts("en"); });
    for (const auto& one : tables) check(one, "a.tsv", files::table);
    files::look_in(game_folder() / "content", game_folder() / "made");
}

TEST(Files, OfPicturesThatNobodyReadsAreNamed) {
    Stage stage;
    for (const char* table : {"types.tsv", "sounds/catalogue.tsv"}) put(stage.storage() / table, "name\nobj_wall\n");
    put(stage.storage() / "sprites/catalogue.tsv", "name\nspr_zorar_up\n");
    const struct {
        const char *file, *told;
    } cases[] = {{"spr_zorar_up.PNG", "end in .png"},
                 {"spr_zorar_up.webp", "end in .png"},
                 {"nobody.png", "no such name"},
                 {"spr_zorar_up.png", nullptr},
                 {"spr_zorar_up.psd", nullptr}};  // the file from which somebody made the .png
    for (const auto& one : cases) {
        const auto file = stage.storage() / "sprites" / one.file;
        put(file, "");
        const int code = apart([&] {
            files::look_in(stage.storage(), stage.storage());
            log("nothing");
            load_catalogues();
            return one.told ? told(one.file) && told(one.told) : last_log() == "nothing";
        });
        EXPECT_EQ(code, 0) << one.file;
        if (one.told) std::filesystem::remove(file);
    }
}

TEST(Files, OfPeopleNeedOneRow) {
    Stage stage;
    const std::string name = "npc_moss";
    put(stage.storage() / "types.tsv", "name\nobj_wall\n");
    put(stage.storage() / "sounds/catalogue.tsv", "name\nsnd_select\n");
    put(stage.storage() / "sprites/catalogue.tsv", "name\nspr_npc_*\t4\t26\t30\nmug_npc_*\t1\t256\t256\n");
    put(stage.storage() / "people.tsv", "type\nobj_npc_moss\tspr_npc_moss\tmug_npc_moss\n");
    const auto known = [&] {
        files::look_in(stage.storage(), stage.storage());
        load_catalogues();
        const Sprite figure = Sprite::find("spr_" + name), face = Sprite::find("mug_" + name);
        return info(Kind::find("obj_" + name)).sprite == figure && info(figure).frames == 4 && info(face).width == 256;
    };
    EXPECT_EQ(apart(known), 0);
}

// A sprite that an artist puts into content/ may have one frame where the game expects seven, for example because an
// attack hits in the seventh. Then the game still counts to seven, in the usual time.
TEST(Files, OfOneStillPictureMoveAsFastAsTheGameCountsOn) {
    Stage stage;
    for (const char* table : {"types.tsv", "sounds/catalogue.tsv"}) put(stage.storage() / table, "name\nobj_wall\n");
    const std::string still = "\t1\t48\t48\t24\t24\t0\t\t\t\t\t\t\t7";
    put(stage.storage() / "sprites/catalogue.tsv",
        "name\nspr_zorar_up" + still + "\t0.13\nspr_zorar_left" + still + '\n');
    const auto known = [&] {
        files::look_in(stage.storage(), stage.storage());
        load_catalogues();
        const SpriteInfo &own = info(Sprite::find("spr_zorar_up")), &other = info(Sprite::find("spr_zorar_left"));
        return own.frames == 7 && own.speed == 0.13 && other.speed == SpriteInfo::awaited;
    };
    EXPECT_EQ(apart(known), 0);
}

// After its two frames the strip of a figure has more pictures, which only painting uses. An artist's own strip may end
// after the frames, or before those of people who speak or rest.
TEST(Files, OfPeopleMayHaveMorePicturesThanFrames) {
    using namespace gait;
    constexpr int walks = pictures(Gait::walks, 2), rests = walks + speaking(Gait::walks, 2);
    const struct {
        const char* gait;
        int pictures, wanted, seen;
        const char* least = "";
    } cases[] = {{"stands", 10, 7, 9},
                 {"stands", 10, 25, 6},  // somebody speaks: the same body, seen as it stands
                 {"stands", 10, 42, 6},  // or works
                 {"stands", 2, 7, 1},
                 {"stands", 2, 25, 1},
                 {"walks", 2 + rests + resting(Gait::walks), rests + 3, 2 + rests + 3},
                 {"walks", 2 + rests, rests + 3, 2 + 2 * steps + clockwise},
                 {"walks", 2 + walks, rests + 3, 2 + 2 * steps + clockwise},
                 {"walks", 2 + walks, walks + 3, 2 + 2 * steps},
                 {"walks", 2, rests + 3, 1},
                 {"fights", 6, 4 * exerts_himself + 0, 2, "4"},  // the game counts on, and the last frame stays
                 {"fights", 6, 4 * struck + 3, 5, "4"}};
    Stage stage;
    for (const char* table : {"types.tsv", "sounds/catalogue.tsv"}) put(stage.storage() / table, "name\nobj_wall\n");
    for (const auto& one : cases) {
        put(stage.storage() / "sprites/catalogue.tsv",
            "name\nspr_zorar_up\t2\t1\t1\t0\t0\t1\t\t\t\t\t\t\t" + std::string(one.least) + "\t\t" + one.gait + '\n');
        pixman_image_t* strip = pixman_image_create_bits(PIXMAN_a8r8g8b8, one.pictures, 1, nullptr, 0);
        for (int i = 0; i < one.pictures; ++i) pixman_image_get_data(strip)[i] = 0xff000000u + static_cast<unsigned>(i);
        save_png(stage.storage() / "sprites/spr_zorar_up.png", strip);
        pixman_image_unref(strip);
        const auto shown = [&] {
            files::look_in(stage.storage(), stage.storage());
            log("nothing");
            load_catalogues();
            const auto number = [](int finer) {
                const auto* pixels = pixman_image_get_data(picture(Sprite::find("spr_zorar_up"), 1.5, 0xffffff, finer));
                return static_cast<int>(*pixels & 255);
            };
            return number(-1) == 1 && number(one.wanted) == one.seen && last_log() == "nothing";
        };
        EXPECT_EQ(apart(shown), 0) << one.gait << ' ' << one.pictures << ' ' << one.wanted;
    }
}

// A grey PNG file may name one shade of grey that stands for transparent pixels. Programs that make PNG files smaller
// use this. The picture here has one transparent and one light grey pixel.
TEST(Files, OfGreyPicturesMayHaveAClearTone) {
    Stage stage;
    const unsigned char bytes[] = {0x89, 'P',  'N',  'G',  '\r', '\n', 0x1a, '\n', 0,    0,    0,    13,   'I',  'H',
                                   'D',  'R',  0,    0,    0,    2,    0,    0,    0,    1,    8,    0,    0,    0,
                                   0,    0xd1, 0x49, 0x20, 0x56, 0,    0,    0,    2,    't',  'R',  'N',  'S',  0,
                                   7,    0xe8, 0xf7, 0x58, 0x9b, 0,    0,    0,    11,   'I',  'D',  'A',  'T',  0x78,
                                   0xda, 0x63, 0x60, 0x3f, 0x01, 0,    0,    0xd9, 0,    0xd0, 0x44, 0x02, 0x55, 0xdb,
                                   0,    0,    0,    0,    'I',  'E',  'N',  'D',  0xae, 0x42, 0x60, 0x82};
    put(stage.storage() / "grey.png", {std::begin(bytes), std::end(bytes)});
    pixman_image_t* image = load_png(stage.storage() / "grey.png");
    ASSERT_TRUE(image);
    EXPECT_EQ(pixman_image_get_data(image)[0], 0u);
    EXPECT_EQ(pixman_image_get_data(image)[1], 0xffc8c8c8u);
    pixman_image_unref(image);
}
