#include <gtest/gtest.h>

#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <sstream>
#include <thread>

#include "icons.h"
#include "lettered.h"
#include "panels.h"
#include "people.h"
#include "places.h"
#include "registry.h"
#include "runtime/files.h"

namespace fs = std::filesystem;

namespace {
const fs::path content = fs::path(CATALOGUE).parent_path().parent_path();
struct Content : testing::Environment {
    void SetUp() override { files::look_in(content, content); }
};
const auto* const here = testing::AddGlobalTestEnvironment(new Content);

struct Made {
    Sprite sprite;
    Drawn drawn;        // the first frame of the sprite
    std::string words;  // all that is written in its first and last frame
};
// All sprites of the catalogue, drawn once for all tests.
const std::vector<Made>& all() {
    static const std::vector<Made> made = [] {
        std::vector<Made> list;
        for (const auto& row : files::sprites()) list.push_back({catalogued(row), {}, {}});
        std::atomic<std::size_t> next = 0;
        std::vector<std::thread> threads;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
            threads.emplace_back([&] {
                for (std::size_t k; (k = next++) < list.size();) {
                    words_painted = &list[k].words;
                    list[k].drawn = draw(list[k].sprite);
                    Sprite last = list[k].sprite;
                    if ((last.frame = last.frames - 1) > 0) draw(last);
                }
            });
        for (auto& thread : threads) thread.join();
        return list;
    }();
    return made;
}

int pixels_apart(const Picture& a, const Picture& b) {
    int apart = 0;
    for (int y = 0; y < std::max(a.height, b.height); ++y)
        for (int x = 0; x < std::max(a.width, b.width); ++x) apart += a.at(x, y) != b.at(x, y);
    return apart;
}
// How much two silhouettes differ when both stand on the same spot: the share of their
// pixels that only one of them has.
double outlines_apart(const Made& a, const Made& b) {
    int either = 0, one = 0;
    for (int y = -100; y < 100; ++y)
        for (int x = -100; x < 100; ++x) {
            const auto solid = [&](const Made& made) {
                const int times = made.sprite.width / made.drawn.picture.width;
                const Colour c = made.drawn.picture.at(x + made.sprite.x / times, y + made.sprite.y / times);
                return c != clear && c <= teal5;
            };
            either += solid(a) || solid(b), one += solid(a) != solid(b);
        }
    return double(one) / either;
}
}

TEST(StudioArt, WordsHaveATwinForOtherLanguages) {
    const std::regex word(R"(\b(?!(HP|SP|EX|ZX|LT|RT)\b)[A-Za-z]{2})"), of_one_language(".*_(en|es|bp|br|jp)");
    const std::set<std::string> alike{"spr_exp_battle", "spr_team_camera_ui", "spr_brightfen_games",
                                      "spr_battle_hud_victory_text"};  // one frame for each language
    const auto has_twin = [](const std::string& name) {
        return lettered(name) || std::ranges::any_of(all(), [&](const Made& one) {
                   return one.sprite.name.size() <= name.size() + 6 && one.sprite.name.starts_with(name + "_");
               });
    };
    for (const Made& one : all()) {
        if (!std::regex_search(one.words, word) || std::regex_match(one.sprite.name, of_one_language)) continue;
        EXPECT_TRUE(alike.contains(one.sprite.name) || has_twin(one.sprite.name))
            << one.sprite.name << ": " << one.words;
    }
}

TEST(StudioArt, OnlyCardsThatCountAsRedAreRed) {
    constexpr int support = 40, red = 60, end = 70;
    for (int card = support; card < end; ++card) EXPECT_EQ(emblem(card).ramp == Ramp::red, card >= red) << card;
}

TEST(StudioArt, EveryNameHasADrawingOfItsSize) {
    const std::set<std::string> never_seen{"spr_blank", "zorar_dot"};
    for (const Made& one : all()) {
        const Sprite& sprite = one.sprite;
        const Picture& p = one.drawn.picture;
        SCOPED_TRACE(sprite.name);
        EXPECT_NE(one.drawn.file, "unclaimed");
        ASSERT_GT(p.width, 0);
        EXPECT_EQ(p.width * (sprite.width / p.width), sprite.width);
        EXPECT_EQ(p.height * (sprite.width / p.width), sprite.height);
        if (never_seen.contains(sprite.name) || sprite.name.find("collision") != std::string::npos ||
            sprite.name.find("_wall") != std::string::npos || sprite.name.find("boundary") != std::string::npos ||
            sprite.name.starts_with("spr_forsaken_trail_"))
            continue;
        const auto seen = [](const Picture& frame) {
            return std::ranges::any_of(frame.pixels, [](Colour c) { return c != clear; });
        };
        bool any = seen(p);
        for (Sprite later = sprite; !any && ++later.frame < later.frames;) any = seen(draw(later).picture);
        EXPECT_TRUE(any);
    }
}

TEST(StudioArt, NothingIsDrawnForARoomThatNobodyShows) {
    for (const std::string& pattern : patterns()) {
        if (!pattern.starts_with("prop_")) continue;
        const auto fitting = [&](const Made& one) { return fits(one.sprite.name, pattern); };
        EXPECT_TRUE(std::ranges::any_of(all(), fitting)) << pattern << " is gone, its drawing can go, too";
    }
}

TEST(StudioArt, SiblingsLookDifferent) {
    for (const Made& one : all()) {
        if (one.sprite.gait != Gait::siblings) continue;
        std::vector<Picture> seen;
        for (int which = 0; which < gait::siblings; ++which) {
            seen.push_back(draw(one.sprite.picture(which * one.sprite.frames)).picture);
            for (int other = 0; other < which; ++other)
                EXPECT_GE(pixels_apart(seen[other], seen[which]), 4) << one.sprite.name << ' ' << other << ' ' << which;
        }
    }
}

TEST(StudioArt, EachQuestHasAnIconOfItsOwn) {
    const auto icon = std::ranges::find(all(), "spr_sidequest_icons", [](const Made& one) { return one.sprite.name; });
    ASSERT_NE(icon, all().end());
    std::map<std::vector<Colour>, int> seen;
    for (Sprite one = icon->sprite; one.frame < one.frames; ++one.frame) {
        const auto [first, alone] = seen.try_emplace(draw(one).picture.pixels, one.frame);
        EXPECT_TRUE(alone) << "icons " << first->second << " and " << one.frame;
    }
}

TEST(StudioArt, NoTwoLettersOfTheMenusLookTheSame) {
    const std::u32string all = U"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    const auto drawn = [](char32_t one) {
        Picture p(8, 10);
        write(p, 1, 2, std::u32string(1, one), Face::small);
        return p;
    };
    for (const char32_t a : all)
        for (const char32_t b : all)
            EXPECT_TRUE(a == b || pixels_apart(drawn(a), drawn(b)) > 0) << char(a) << " looks like " << char(b);
}
TEST(StudioArt, NoTwoTownspeopleLookTheSame) {
    std::vector<const Made*> figures, portraits;
    for (const Made& one : all()) {
        const std::string& name = one.sprite.name;
        if (name.starts_with("mug_npc_")) portraits.push_back(&one);
        const auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
        const bool cast = has("zorar") || has("viriv") || has("dereze") || has("melody") || has("vavor") ||
                          has("zivu") || has("dizi");
        if (one.drawn.file == "walkers" && one.sprite.width == 26 && !cast && !has("soldier") && !has("guard_") &&
            !has("green_"))
            figures.push_back(&one);
    }
    ASSERT_GT(figures.size(), 150u);
    ASSERT_GT(portraits.size(), 100u);
    for (const Made* one : figures)
        for (int x = 0; x < one->drawn.picture.width; ++x) {
            const Colour top = one->drawn.picture.at(x, 0);
            EXPECT_TRUE(top == clear || top == night1) << one->sprite.name << " is too tall for the picture";
        }
    const auto all_differ = [](const std::vector<const Made*>& people, int least) {
        for (const Made* a : people)
            for (const Made* b : people)
                if (a < b && identity(a->sprite.name) != identity(b->sprite.name)) {
                    EXPECT_GE(pixels_apart(a->drawn.picture, b->drawn.picture), least)
                        << a->sprite.name << ", " << b->sprite.name;
                }
    };
    all_differ(figures, 70);     // at least 70 of about 300 pixels differ
    all_differ(portraits, 450);  // at least 450 of about 1500
}

TEST(StudioArt, WhoSpeaksLooksLikeThePortrait) {
    std::map<std::string, std::string> figure_of;
    for (const auto& row : files::types()) figure_of[row[0]] = row[2];
    int seen = 0;
    for (const auto& row : files::people()) {
        const std::string &kind = row[0], &face = row[2];
        if (face.empty() || figure_of[kind].empty()) continue;
        if (kind == "obj_ks_npc_joriel") continue;  // he wears another suit at each visit
        EXPECT_TRUE(person(face) == person(figure_of[kind])) << kind << ": " << face << ", " << figure_of[kind];
        ++seen;
    }
    EXPECT_GT(seen, 100);
}

TEST(StudioArt, TheCastAndWhenToPressAreKnownByOutline) {
    const std::vector<std::vector<std::string>> places{
        {"spr_zorar_down", "spr_viriv_down", "spr_dereze_down", "spr_viruzo_down", "spr_dizo_down", "spr_ravodo_down",
         "spr_vavor_down", "spr_melody_down", "spr_zivu_down", "spr_saros_down", "spr_rozir_down", "spr_mett",
         "spr_echo_vss", "spr_halvek_dunmore"},
        {"zorar_mug", "viriv_mug", "dereze_mug", "viruzo_mug", "dizo_mug", "ravodo_mug", "vavor_mug", "melody_mug",
         "zivu_mug", "saros_mug", "rozir_mug", "mug_npc_8", "mug_npc_12", "mug_npc_129"},
        {"spr_zorar_stance", "spr_dereze_stance", "spr_vavor_idle", "spr_melody_idle", "spr_zivu_idle",
         "spr_saros_idle", "spr_rozir_idle", "spr_murkslayer_idle"},
        {"spr_button_timing_green_prompt", "spr_button_timing_red_prompt"}};
    for (const auto& names : places) {
        std::vector<const Made*> shown;
        for (const std::string& name : names) {
            const auto at = std::ranges::find_if(all(), [&](const Made& one) { return one.sprite.name == name; });
            ASSERT_NE(at, all().end()) << name;
            shown.push_back(&*at);
        }
        for (const Made* a : shown)
            for (const Made* b : shown)
                if (a < b) { EXPECT_GE(outlines_apart(*a, *b), 0.13) << a->sprite.name << ", " << b->sprite.name; }
    }
}

TEST(StudioArt, InANetworkOneSeesWhereVirivAims) {
    const auto at = std::ranges::find(all(), "spr_network_viriv", [](const Made& one) { return one.sprite.name; });
    ASSERT_NE(at, all().end());
    std::vector<Picture> ways;
    for (Sprite way = at->sprite; way.frame < way.frames; ++way.frame) ways.push_back(draw(way).picture);
    ASSERT_EQ(ways.size(), 8u);
    for (std::size_t a = 0; a < ways.size(); ++a)
        for (std::size_t b = 0; b < a; ++b) EXPECT_GE(pixels_apart(ways[a], ways[b]), 9) << a << ", " << b;
}

TEST(StudioArt, PortraitsEndInTheirOutlineAboveAndBeside) {
    int seen = 0;
    for (const auto& [sprite, drawn, words] : all()) {
        const Picture& p = drawn.picture;
        if (sprite.height != 256 || sprite.y != 256 || p.height != 64) continue;
        ++seen;
        int cut = 0;
        const auto look = [&](int x, int y) { cut += p.at(x, y) != clear && p.at(x, y) != night1; };
        for (int y = 0; y < p.height; ++y) look(0, y), look(p.width - 1, y);
        for (int x = 0; x < p.width; ++x) look(x, 0);
        EXPECT_EQ(cut, 0) << sprite.name;
    }
    EXPECT_GT(seen, 200);
}

TEST(Places, WhatMovesIsSeenToMove) {
    std::size_t moving = 0;
    for (const std::string& place : places()) {
        const Moving tiles = moving_tiles(content / "tiles" / (place + ".tsx"));
        const Picture set = tile_set(place, tiles);
        const auto pixel = [&](int tile, int i) { return set.at(tile % 16 * 16 + i % 16, tile / 16 * 16 + i / 16); };
        moving += tiles.size();
        std::set<int> taken;
        for (const auto& [from, to] : tiles) {
            EXPECT_TRUE(taken.insert(to).second) << place << ": " << to << " is the second picture of two tiles";
            bool seen = false, changed = false;
            for (int i = 0; i < 256; ++i) {
                seen |= pixel(to, i) != clear;
                changed |= pixel(to, i) != pixel(from, i);
            }
            EXPECT_TRUE(seen && changed) << place << ": tile " << from << " and " << to << " look the same, or it is "
                                         << "gone for a moment. What its row does: `..._moves` in places.cpp";
        }
    }
    EXPECT_GT(moving, 0u);
}

// A picture that uses all that the painter can do. It must have the same pixels with every
// compiler and on every processor.
TEST(StudioArt, SamePictureEverywhere) {
    Drawing d(64, 64, {32, 60}, 1.1);
    Dice dice("everywhere");
    d.bend = [](Point p) {  // leans forward
        const double up = std::max(0.0, -p.y / 50), head = std::max(0.0, up - 0.7) / 0.3;
        return Point{p.x + 3 + 9 * up * up + 3 * head, p.y};
    };
    d.part(teal3, smooth({{-18, 0}, {-14, -30}, {0, -44}, {14, -30}, {18, 0}}) - star(0, -20, 9, 4, 5, 12));
    d.pair(bright(gold3), limb({{8, -34, 3}, {16, -46, 2}, {20, -44, 1}}).turned(7));
    d.part(inside(flat(red4)), ellipse(4, -12, 7, 4, 30));
    d.band(violet3, box(-20, -9, 20, -6));
    for (int i = 0; i < 9; ++i) {
        const double x = dice.between(-15, 15);
        d.bar(x, dice.between(-40, -4), 2, 1, steel5);
    }
    std::uint64_t hash = 0xcbf29ce484222325u;
    const Picture all = d.finish();
    for (const Colour c : all.pixels) hash = (hash ^ std::uint64_t(c)) * 0x100000001b3u;
    EXPECT_EQ(hash, 10426327798124927778u);
}

TEST(Paint, MakesOnlyWhatIsMissingOrChangedAndStepsBackForRealArt) {
    const fs::path folder = fs::temp_directory_path() / ("orbivane-paint-" + std::to_string(::getpid()));
    const fs::path content = folder / "content/sprites", made = folder / "made/sprites";
    fs::create_directories(content);
    const auto write = [](const fs::path& file, const std::string& text) {
        std::ofstream(file, std::ios::binary) << text;
    };
    const auto run = [&] {
        const std::string command = "\"" PAINT "\" " + (folder / "content").string() + " " +
                                    (folder / "made").string() + " >" + (folder / "told").string() + " 2>&1";
        EXPECT_EQ(std::system(command.c_str()), 0);
        std::ifstream in(folder / "told");
        std::string told, line;
        while (std::getline(in, line))
            if (line.find("tile sets") == line.npos) told += line + "\n";
        return told;
    };
    const std::string head = "name\tframes\twidth\theight\tx\ty\n", dog = "spr_doggy\t4\t40\t32\t20\t29\n";
    write(content / "catalogue.tsv", head + dog + "prop_crate\t1\t30\t28\t15\t24\n");
    EXPECT_EQ(run(), "2 sprites painted, 0 as they were\n");
    EXPECT_EQ(run(), "0 sprites painted, 2 as they were\n");
    write(content / "catalogue.tsv", head + dog + "prop_crate\t1\t34\t28\t17\t24\n");
    EXPECT_EQ(run(), "1 sprites painted, 1 as they were\n");
    const std::string crate = "prop_crate \t1\t34 \t 28\t17\t24\n";
    write(content / "catalogue.tsv", head + dog + "bench\t1x\t9\t9\t0\t0\n" + crate);
    EXPECT_TRUE(run().ends_with("not a sprite: bench\n0 sprites painted, 2 as they were\n"));
    write(content / "catalogue.tsv", head + dog + crate);

    write(content / "spr_doggy.png", png(Picture(160, 32, gold3)));
    EXPECT_EQ(run(), "0 sprites painted, 2 as they were\n");
    EXPECT_FALSE(fs::exists(made / "spr_doggy.png"));
    write(content / "spr_doggy.png", png(Picture(120, 32, gold3)));  // three frames, but the catalogue says four
    EXPECT_NE(run().find("spr_doggy.png: is 120 x 32, the catalogue says 4 frames of 40 x 32"), std::string::npos);
    fs::remove(content / "spr_doggy.png");
    EXPECT_EQ(run(), "1 sprites painted, 1 as they were\n");
    EXPECT_TRUE(fs::exists(made / "spr_doggy.png"));
    fs::remove_all(folder);
}
