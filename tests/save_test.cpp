#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstring>
#include <fstream>
#include <map>
#include <regex>

#include "battle/combos/list.h"
#include "battle/engine/enemy.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/input.h"
#include "core/people.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"
#include "items/items.h"
#include "menus/start.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "quests/records.h"
#include "runtime/device.h"
#include "runtime/files.h"
#include "runtime/random.h"
#include "runtime/storage.h"
#include "save/slot_screen.h"
#include "save/slots.h"
#include "support.h"

namespace fs = std::filesystem;

namespace {
// A game in progress in which all that is saved has some value.
struct Played : Playthrough {
    explicit Played(int story = 90) {
        room("rm_24_copernicus", 700.25, 650.5);
        game.story = story;
        game.objective = 36;
        game.bytes = 12345;
        game.viriv_here = game.dereze_here = true;
        game.posts_read[99] = true;
        game.pickup[1000] = game.pickup[1] = 1;
        flag(1000) = 7;
        flag(flags::first_fight) = first_lessons::cards;
        flag(flags::relays_back) = 1;
        game.party[1].level = 23;
        game.party[0].shield_boosters = 2;
        game.skill_level[0][19] = game.skill_level[1][19] = 4;
        game.support[29] = {true, true, 5};
        stock(49) = 1;
        stock(21) = 5;
    }
};
std::string contents(const Driver& driver, const char* name) { return files::read(driver.storage() + "/" + name); }

using Values = std::vector<std::pair<std::string, double>>;
void expect_same(const Values& a, const Values& b) {
    ASSERT_EQ(a.size(), b.size());
    for (std::size_t i = 0; i < a.size(); ++i) {
        const std::string& key = a[i].first;
        if (!key.ends_with("_exp_max") && key != "Event777") { EXPECT_EQ(a[i], b[i]); }
    }
}

int calls_left = 0;
}

TEST(Save, AFileHoldsEveryKeyOnce) {
    Played driver;
    ASSERT_TRUE(save_game(2));
    EXPECT_FALSE(storage::exists("savedata.sav"));
    const Ini ini = storage::read("savedata2.sav", "Save2");
    std::map<std::string, double> keys(ini.values.begin(), ini.values.end());
    EXPECT_EQ(ini.values.size(), 2305u);
    EXPECT_EQ(keys.size(), 2305u);
    // clang-format off
    const std::pair<const char*, double> some[] = {
        {"Room", 24}, {"Playerx", 700.25}, {"Playery", 650.5}, {"Event36", 1.5}, {"Event1000", 7}, {"Event746", 5},
        {"item1", 1}, {"item1000", 1}, {"bbs99", 1}, {"bbs1", 0}, {"slot_zorar", 1}, {"slot_dereze", 1},
        {"item_number0", 3}, {"item_number39", 1}, {"activeskill5", 1}, {"activeskill6", 0},
        {"dereze_activeskill20", 4}, {"global.support_skill22", 0}, {"global.support_skill_obtained22", 1},
        {"global.support_skill_level29", 5}, {"global.support_skill29", 1}, {"stats_dereze_exp_max", 20}};
    // clang-format on
    for (const auto& [key, value] : some) EXPECT_EQ(keys.count(key) ? keys[key] : -1, value) << key;
}

TEST(Save, TheSameGameComesBack) {
    Played driver;
    game.party[1].shield_boosters = 1;
    const auto before = std::make_pair(game.flag, game.pickup);
    ASSERT_TRUE(save_game(3));
    const std::string written = contents(driver, "savedata3.sav");

    Driver next(7);
    fs::create_directories(next.storage());
    std::ofstream(next.storage() + "/savedata3.sav") << written;
    enter_now("rm_splash");
    start_game(3);
    next.frames(2);
    EXPECT_EQ(next.get("room"), "rm_24_copernicus");
    EXPECT_EQ(next.number("x"), 700.25);
    EXPECT_EQ(std::make_pair(game.flag, game.pickup), before);
    EXPECT_EQ(game.slot, 3);
    EXPECT_EQ(game.party[1].level, 23);
    EXPECT_EQ(game.party[1].exp_max, 50);
    EXPECT_EQ(game.party[0].shields_max, 6);
    EXPECT_EQ(game.party[0].shields, 3);
    EXPECT_EQ(game.party[1].shields_max, 8);
    EXPECT_EQ(next.number("count.obj_dereze_follow"), 1);
    next.frames(70);
    ASSERT_TRUE(save_game(3));
    const Ini first = storage::read("savedata3.sav", "Save3");
    std::ofstream(next.storage() + "/savedata3.sav") << written;
    const Ini second = storage::read("savedata3.sav", "Save3");
    expect_same(first.values, second.values);
}

// A saved and loaded game must go on exactly like the game that was saved: both enter the room again and get the same
// random numbers and the same keys for a minute.
TEST(Save, ALoadedGameGoesOnLikeTheFirst) {
    const auto minute = [](Driver& driver) {
        game.camera_speed = 1;
        enter_now(room());
        rng.seed(5);
        driver.frames(70);
        Random fingers;
        fingers.seed(99);
        for (int i = 0; i < 60; ++i) {
            const std::string key = fingers.one_of({"UP", "DOWN", "LEFT", "RIGHT", "A"});
            driver.press(key, fingers.whole(1, 50));
        }
        save_game(1);
        return storage::read("savedata.sav", "Save1").values;
    };
    Played driver;
    ASSERT_TRUE(save_game(1));
    const std::string written = contents(driver, "savedata.sav");
    const auto first = minute(driver);

    Driver next;
    std::ofstream(next.storage() + "/savedata.sav") << written;
    enter_now("rm_splash");
    start_game(1);
    next.frames(2);
    const auto second = minute(next);
    expect_same(first, second);
}

// The program is ended at each of the file calls that a save makes. Afterwards the slot must have the whole
// old game or the whole new one.
TEST(Save, IsNeverLostInACrash) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    game.story = 91;
    bool was_new = false;
    for (int call = 0;; ++call) {
        ASSERT_LT(call, 100);
        const int ended = apart([&] {
            calls_left = call;
            storage::before_call = [] {
                if (calls_left-- == 0) ::_exit(77);
            };
            return save_game(1);
        });
        const Slot there = look_at(1);
        ASSERT_EQ(there.state, Slot::used) << "call " << call;
        ASSERT_TRUE(there.story == 90 || there.story == 91);
        EXPECT_FALSE(was_new && there.story == 90);
        was_new = there.story == 91;
        if (ended == 0) break;
        ASSERT_EQ(ended, 77);
        EXPECT_EQ(look_at(2).state, Slot::empty);
    }
    EXPECT_TRUE(was_new);
}

// Two programs save into the same slot at once. The second one saves in between two file calls of the first one, each
// time at another call.
TEST(Save, TwoProgramsDoNotSpoilEachOther) {
    Played driver;
    for (int call = 0; call < 12; ++call) {
        const auto interrupted = [&] {
            calls_left = call;
            storage::before_call = [] {
                if (calls_left-- != 0) return;
                EXPECT_EQ(apart([] { return ++game.bytes, save_game(1); }), 0);
            };
            return game.story = call, save_game(1);
        };
        EXPECT_EQ(apart(interrupted), 0) << "call " << call;
        EXPECT_EQ(look_at(1).state, Slot::used) << "call " << call;
    }
    fs::remove_all(driver.storage());
    EXPECT_TRUE(save_game(1)) << "the folder is made again";
    EXPECT_EQ(look_at(1).state, Slot::used);
}

TEST(Save, AFailureIsToldAndLeavesTheOldGame) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    const std::string before = contents(driver, "savedata.sav");
    game.story = 91;
    for (const rlim_t room_on_disk : {0, 1, 4096, 20000}) {  // bytes until the disk is full
        const auto with_little_room = [&] {
            const rlimit limit{room_on_disk, room_on_disk};
            ::setrlimit(RLIMIT_FSIZE, &limit);
            return save_game(1);
        };
        EXPECT_EQ(apart(with_little_room), 1);
        EXPECT_EQ(contents(driver, "savedata.sav"), before);
    }
    fs::permissions(driver.storage(), fs::perms{0555});
    EXPECT_EQ(apart([] { return ::geteuid() == 0 && ::setuid(65534) != 0 ? true : save_game(1); }), 1);
    fs::permissions(driver.storage(), fs::perms{0755});
    EXPECT_EQ(contents(driver, "savedata.sav"), before);
    EXPECT_TRUE(save_game(1));
}

TEST(Save, ADiskThatGivesNoAnswerHasNoDamagedGames) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    fs::create_symlink("savedata2.sav", driver.storage() / "savedata2.sav");  // nobody can follow it
    EXPECT_EQ(look_at(2).state, Slot::barred);
    const auto without_files = [] {
        constexpr rlimit none{0, 0};
        ::setrlimit(RLIMIT_NOFILE, &none);
        return look_at(1).state == Slot::barred && !save_game(1);
    };
    EXPECT_EQ(apart(without_files), 0);
}

TEST(Save, SettingsThatCouldNotBeReadStay) {
    Played driver;
    settings.music_volume = 0.25;
    ASSERT_TRUE(save_settings());
    const std::string before = contents(driver, "osettings.sav");
    const fs::path file = driver.storage() / "osettings.sav", away = driver.storage() / "away";
    fs::rename(file, away);
    fs::create_symlink("osettings.sav", file);  // nobody can follow it
    settings = start_settings();
    load_settings();
    fs::rename(away, file);
    save_settings();  // as at the end of the game
    EXPECT_EQ(contents(driver, "osettings.sav"), before);
    settings.sfx_volume = 0.5;
    save_settings();
    EXPECT_NE(contents(driver, "osettings.sav"), before) << "the player has chosen anew";
    settings = start_settings();
    save_settings();
    load_settings();
    EXPECT_EQ(settings.sfx_volume, 1) << "and has turned it back up";
}

TEST(Save, AGameThatIsGoneDoesNotBeginAnew) {
    Played driver;
    start_game(2);  // there was one when the player chose it
    EXPECT_TRUE(driver.until("room", "titlescreen", 1200));
}

TEST(Save, OneBadCharacterCostsOneValue) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    std::string text = contents(driver, "savedata.sav");
    text.replace(text.find("\nEvent1000=7"), 12, "\nEvent1000=p");
    std::ofstream(driver.storage() / "savedata.sav") << text;
    ASSERT_TRUE(load_game(1));
    EXPECT_EQ(game.story, 90);
    EXPECT_EQ(game.bytes, 12345);
    EXPECT_EQ(flag(1000), 0);
    ASSERT_TRUE(save_game(1));
    EXPECT_EQ(contents(driver, "savedata.sav.damaged"), text) << "who knows how may still mend it";
    std::ofstream(driver.storage() / "savedata.sav") << text.substr(0, 400);  // too short to be loaded
    ASSERT_TRUE(save_game(1));
    EXPECT_EQ(contents(driver, "savedata.sav.damaged2"), text.substr(0, 400));
    ASSERT_TRUE(save_game(1));
    EXPECT_FALSE(storage::exists("savedata.sav.damaged3"));

    text = contents(driver, "savedata.sav");
    for (const std::string key :
         {"Event5", "stats_zorar_level", "stats_zorar_hp_max", "slot_zorar", "global.support_skill29"})
        for (const char bad : {'p', '\0'}) {
            std::string harmed = text;
            harmed[harmed.find("\n" + key + "=") + key.size() + 2] = bad;
            std::ofstream(driver.storage() / "savedata.sav") << harmed;
            ASSERT_TRUE(load_game(1)) << key;
            EXPECT_EQ(game.story, 90);
            EXPECT_GE(game.party[0].hp_max, 100) << "she can go on";
        }
}

TEST(Save, AnImpossibleNumberCountsAsNone) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    const std::string whole = contents(driver, "savedata.sav");
    const auto change = [&](const std::string& key, const std::string& line) {
        std::string text = whole;
        const std::size_t from = text.find("\n" + key + "=") + 1;
        text.replace(from, text.find('\n', from) - from, line);
        std::ofstream(driver.storage() / "savedata.sav") << text;
        return text;
    };
    constexpr struct {
        int flag;
        const char* value;
        double then = 0;
    } cases[] = {{3, "7"},    {144, "7", 1}, {508, "5"},   {183, "-1"},  {183, "4", 4},     {220, "7"},
                 {228, "1"},  {283, "3"},    {500, "1e9"}, {531, "0.5"}, {535, "99999"},    {545, "32", 32},
                 {545, "33"}, {577, "2"},    {668, "-1"},  {600, "-1"},  {600, "7.5", 7.5}, {36, "1.5", 1.5}};
    for (const auto& one : cases) {
        const std::string key = "Event" + std::to_string(one.flag);
        change(key, key + "=" + one.value);
        ASSERT_TRUE(load_game(1));
        EXPECT_EQ(flag(one.flag), one.then) << key << '=' << one.value;
    }
    ASSERT_TRUE(save_game(1));
    EXPECT_FALSE(storage::exists("savedata.sav.damaged")) << "nothing was wrong with the last one";
    int copies = 0;
    for (const auto& [key, line] :
         {std::pair{"Event535", "Event535=99999"}, {"Event6", "Evemt6=1"}, {"Room", "Room=66"}}) {
        const std::string harmed = change(key, line);
        ASSERT_TRUE(load_game(1) && save_game(1));
        const std::string number = ++copies > 1 ? std::to_string(copies) : "";
        EXPECT_EQ(contents(driver, ("savedata.sav.damaged" + number).c_str()), harmed) << line;
    }
}

TEST(Save, ADamagedPlaceLeavesHerOnFreeGround) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    const std::string whole = contents(driver, "savedata.sav");
    struct Harm {
        const char* key;
        const char* value;
    };
    for (const Harm& one :
         {Harm{"Playerx", "7a"}, {"Playery", "6?"}, {"Playerx", "1"}, {"Playery", "99999"}, {"Playerx", "696"}}) {
        std::string harmed = whole;
        const std::size_t from = harmed.find("\n" + std::string(one.key) + "=") + std::string(one.key).size() + 2;
        harmed.replace(from, harmed.find('\n', from) - from, one.value);
        std::ofstream(driver.storage() / "savedata.sav") << harmed;
        start_game(1);
        driver.frames(60);
        ASSERT_EQ(room(), RoomName("rm_24_copernicus"));
        EXPECT_NO_THROW(driver.go("obj_kyrogate_3")) << one.key << '=' << one.value;
    }
    constexpr struct {
        int story;
        const char* room;
        double x, y;
        const char* lost;
    } shut_in[] = {
        {31, "rm_13_vss_east_dock", 494, 160, "Playery"}, {44, "rm_24_copernicus", 1306, 476, "Playery"},
        {44, "rm_24_copernicus", 1306, 476, "Playerx"},   {55, "rm_34_wasteland_zone_1", 1032, 793, "collisiontoggle"},
        {65, "rm_37_veltrix_hq_3", 280, 770, "Playerx"},  {76, "rm_34_wasteland_zone_1", 160, 455, "collisiontoggle"},
        {98, "rm_48_oceanus_2", 472, 721, "Playery"},     {104, "rm_54_tavi_ruins_1", 988, 340, "Playery"}};
    for (const auto& one : shut_in) {
        SCOPED_TRACE(one.room + std::string(", ") + one.lost);
        game.walk_layer = 1;
        game.story = one.story;
        driver.room(one.room, one.x, one.y);
        ASSERT_TRUE(save_game(1));
        std::string harmed = contents(driver, "savedata.sav");
        harmed.insert(harmed.find("\n" + std::string(one.lost) + "=") + std::strlen(one.lost) + 2, "x");
        std::ofstream(driver.storage() / "savedata.sav") << harmed;
        start_game(1);
        driver.frames(60);
        EXPECT_EQ(driver.get("room"), one.room);
        EXPECT_NO_THROW(driver.go(one.x, one.y));
    }
    constexpr struct {
        int story;
        RoomName there;
    } stories[] = {{20, "rm_vivizavaru_main"}, {31, "rm_13_vss_east_dock"}, {84, "rm_33_magnesia"}};
    for (const auto& [story, there] : stories) {
        game.story = story;
        game.room_number = 66;  // open space, which has no door
        ASSERT_TRUE(save_game(1));
        start_game(1);
        driver.frames(2);
        EXPECT_EQ(room(), there) << "the story can go on from there";
    }
    constexpr struct {
        int story;
        const char* room;
        double x, y;
    } behind_gates[] = {{28, "rm_13_vss_east_dock", 494, 104}, {58, "rm_34_wasteland_zone_1", 1490, 745}};
    for (const auto& one : behind_gates) {  // at this point of the story the gate does not let her back
        Playthrough next;
        next.room(one.room, one.x, one.y);
        game.story = one.story;
        game.walk_layer = 1;
        ASSERT_TRUE(save_game(1));
        start_game(1);
        next.frames(60);
        EXPECT_NO_THROW(next.go("obj_kyrogate_2")) << one.room;
    }
}

TEST(Save, ALostFlagDoesNotShutHerInBehindTheGate) {
    Playthrough driver;
    driver.room("rm_54_tavi_ruins_1", 1006, 170);
    game.story = 112;
    ASSERT_TRUE(save_game(1));  // the saved game lacks the flag that says that the gate is open
    start_game(1);
    driver.frames(60);
    EXPECT_NO_THROW(driver.go("obj_tavi_ruins_entrance2"));
}

// If the heroine saves at a save station and the game is loaded, she stands at the same place again, even in the narrow
// gap behind the station.
TEST(Save, BesideAStationSheStaysWhereSheWas) {
    Playthrough driver;
    int stations = 0;
    for (const RoomName there : RoomName::all()) {
        const Place& place = place_of(there);
        if (place.number == 0 || saved_spot(place.number, 0, 0).room != there) continue;
        driver.room(there.text(), 100, 100);
        driver.frames(3);
        std::vector<Vec> spots;
        for (const Handle station : all("obj_kyrogate_2")) {
            ++stations;
            for (double y = station->y - 40; y < station->y + 20; ++y)
                if (!blocked(*heroine, station->x, y, "obj_wall_base")) spots.push_back({station->x, y});
        }
        for (const Vec spot : spots) {
            heroine->x = spot.x;
            heroine->y = spot.y;
            game.taken_up = true;
            enter_now(there);
            driver.frames(1);
            EXPECT_LT(length(Vec{heroine->x, heroine->y} - spot), 4) << there.text() << ' ' << spot.x << ' ' << spot.y;
        }
    }
    EXPECT_GT(stations, 10);
}

TEST(Save, WhatAnotherProgramSavedIsNotOverwrittenUnasked) {
    Played driver;
    const auto other_saves = [](int story) { EXPECT_EQ(apart([&] { return game.story = story, save_game(1); }), 0); };
    const auto press_a = [](SlotScreen& screen) {
        device::key('Z', true);
        device::sample();
        input.sample();
        screen.step();
        device::key('Z', false);
        device::sample();
        input.sample();
    };
    const auto read_it = [](SlotScreen& screen) {
        for (int i = 0; i < 30; ++i) screen.step();
    };
    SlotScreen screen;
    screen.open(SlotScreen::save);
    other_saves(60);
    press_a(screen);
    EXPECT_EQ(look_at(1).story, 60);
    other_saves(70);
    read_it(screen);
    press_a(screen);
    EXPECT_EQ(look_at(1).story, 70) << "she was asked about another game";
    read_it(screen);
    press_a(screen);
    EXPECT_EQ(look_at(1).story, 90);
    press_a(screen);
    EXPECT_EQ(screen.saved, 2) << "her own game: no question";
    other_saves(80);
    screen.open(SlotScreen::save);
    press_a(screen);
    EXPECT_EQ(look_at(1).story, 80);
}

// All three slots have games of other players. Somebody who presses random buttons may overwrite one
// only after he has answered yes.
TEST(Save, AGameOfOthersGoesOnlyByAYes) {
    Played driver;
    constexpr const char* names[] = {"savedata.sav", "savedata2.sav", "savedata3.sav"};
    std::array<std::string, 3> theirs;
    for (int slot = 1; slot <= 3; ++slot) {
        game.story = 10 * slot;
        ASSERT_TRUE(save_game(slot));
        theirs[slot - 1] = contents(driver, names[slot - 1]);
    }
    game.story = 90;
    Random fingers;
    fingers.seed(3);
    SlotScreen screen;
    int gone = 0;
    for (int visit = 0; visit < 300; ++visit) {
        for (int i = 0; i < 3; ++i) std::ofstream(driver.storage() / names[i]) << theirs[i];
        game.own_slots = {};
        std::array<bool, 3> hers{};
        screen.open(SlotScreen::save);
        for (int frame = 0, asked = 0, about = 0; frame < 150 && screen.shown; ++frame) {
            for (const int key : {int('Z'), int('Z'), int('X'), int(device::arrow_left), int(device::arrow_right)})
                if (fingers.whole(0, 12) == 0) device::key(key, !device::held(key));
            device::sample();
            input.sample();
            const int saved = screen.saved, slot = screen.cursor - 1;
            asked = std::exchange(about, slot) == slot && screen.asks() ? asked + 1 : 0;
            screen.step();
            if (screen.saved == saved || std::exchange(hers[slot], true)) continue;
            ++gone;
            ASSERT_TRUE(asked > 30 && input.pressed(Button::a));
        }
        for (int i = 0; i < 3; ++i) { ASSERT_TRUE(hers[i] || contents(driver, names[i]) == theirs[i]); }
    }
    EXPECT_GT(gone, 50);
}

TEST(Save, ANewGameBeginsWhereLeastIsLost) {
    Played driver;
    const auto begins_at = [] {
        game.slot = 0;
        SlotScreen screen;
        screen.open(SlotScreen::save);
        return screen.cursor;
    };
    const auto other_saves = [](int slot, int hours) {
        EXPECT_EQ(apart([&] { return flag(flags::play_hours) = hours, save_game(slot); }), 0);
    };
    EXPECT_EQ(begins_at(), 1);
    other_saves(1, 7);
    EXPECT_EQ(begins_at(), 2);
    other_saves(3, 5);
    EXPECT_EQ(begins_at(), 2);
    other_saves(2, 6);
    EXPECT_EQ(begins_at(), 3) << "the game that was played least";
    game.slot = 2;
    SlotScreen title;
    title.open(SlotScreen::load);
    EXPECT_EQ(title.cursor, 2) << "the game that was played last";
    std::ofstream(driver.storage() / "savedata2.sav") << "[Save2]\n";
    EXPECT_EQ(begins_at(), 2);
}

TEST(Save, AReplacedGameIsKeptBeside) {
    Played driver;
    const auto kept = [&](int number) {
        return contents(driver, ("savedata.sav.replaced" + (number > 1 ? std::to_string(number) : "")).c_str());
    };
    std::vector<std::string> games;
    for (int i = 0; i < 23; ++i) {
        game.bytes = i;
        game.own_slots = {};
        ASSERT_TRUE(save_game(1) && save_game(1)) << "her own, the second time";
        games.push_back(contents(driver, "savedata.sav"));
    }
    EXPECT_EQ(kept(20), games[19]);
    EXPECT_EQ(kept(21), "");
    EXPECT_EQ(kept(1), games[20]) << "the oldest has made room";
    EXPECT_EQ(kept(2), games[21]);
    EXPECT_EQ(kept(3), games[2]);

    fs::copy_file(driver.storage() / "savedata.sav.replaced3", driver.storage() / "savedata2.sav");
    std::ofstream(driver.storage() / "savedata3.sav") << std::string(100'000, ' ') << games[3];
    const auto cut_off = [] {  // in the middle of the copy, which is longer than the new file
        constexpr rlimit limit{50'000, 50'000};
        ::setrlimit(RLIMIT_FSIZE, &limit);
        std::signal(SIGXFSZ, SIG_DFL);
        return save_game(3);
    };
    EXPECT_EQ(apart(cut_off), -1);
    EXPECT_EQ(look_at(3).state, Slot::used);
    EXPECT_FALSE(storage::exists("savedata3.sav.replaced")) << "half a game";
    ASSERT_TRUE(load_game(2)) << "it plays on in any slot";
    EXPECT_EQ(game.bytes, 2);
    ASSERT_TRUE(save_game(2));
    EXPECT_FALSE(storage::exists("savedata2.sav.damaged"));
}

TEST(Save, AForbiddenFileIsNeitherDamagedNorOverwritten) {
    Played driver;
    ASSERT_TRUE(save_game(1) && save_settings());
    const std::string before = contents(driver, "savedata.sav");
    fs::permissions(driver.storage(), fs::perms{0777});
    for (const char* name : {"savedata.sav", "osettings.sav"}) fs::permissions(driver.storage() / name, fs::perms{});
    const auto refused = [] {
        if (::geteuid() == 0 && ::setuid(65534) != 0) return false;
        load_settings();
        return look_at(1).state == Slot::barred && !save_game(1) && save_game(2) && settings.music_volume == 1;
    };
    EXPECT_EQ(apart(refused), 0);
    fs::permissions(driver.storage() / "savedata.sav", fs::perms{0644});
    fs::permissions(driver.storage(), fs::perms{});
    const auto all_locked = [] {
        if (::geteuid() == 0 && ::setuid(65534) != 0) return false;
        return look_at(1).state == Slot::barred && look_at(3).state == Slot::barred && has_file(3);
    };
    EXPECT_EQ(apart(all_locked), 0) << "a shut folder is not an empty one";
    fs::permissions(driver.storage(), fs::perms{0755});
    EXPECT_EQ(contents(driver, "savedata.sav"), before);
}

TEST(Save, ALinkStaysALink) {
    Played driver;
    const fs::path cloud = driver.storage() / "cloud", link = driver.storage() / "savedata.sav";
    fs::create_directory(cloud);
    fs::create_symlink("cloud/there.sav", link);
    const fs::path left_behind = cloud / "there.sav.77.new", of_others = cloud / "letter.new";
    for (const fs::path& file : {left_behind, of_others}) {
        std::ofstream(file) << "[Save1";
        fs::last_write_time(file, fs::file_time_type::clock::now() - std::chrono::hours(2));
    }
    storage::use(driver.storage());
    EXPECT_FALSE(fs::exists(left_behind)) << "a save was cut short there";
    EXPECT_TRUE(fs::exists(of_others));
    for (const int story : {90, 91}) {
        game.story = story;
        ASSERT_TRUE(save_game(1));
        EXPECT_TRUE(fs::is_symlink(link));
        EXPECT_TRUE(fs::is_regular_file(cloud / "there.sav"));
        EXPECT_EQ(look_at(1).story, story);
    }
    fs::remove(cloud / "there.sav");
    ASSERT_EQ(::mkfifo((cloud / "there.sav").c_str(), 0600), 0);
    EXPECT_FALSE(save_game(1));
    EXPECT_TRUE(fs::is_fifo(cloud / "there.sav")) << "a device is never replaced";
}

TEST(Save, LiesInTheAccountsFolderWhereverOneStarts) {
    const auto without_home = [] {
        ::setenv("XDG_DATA_HOME", "here", 1);
        ::setenv("HOME", "here", 1);
        const bool somewhere = storage::of_player("orbivane").is_absolute();
        ::unsetenv("HOME");
        return somewhere && storage::of_player("orbivane").is_absolute();
    };
    EXPECT_EQ(apart(without_home), 0);
}

TEST(Save, DamagedFilesAreNeverAGame) {
    Played driver;
    ASSERT_TRUE(save_game(1));
    const std::string good = contents(driver, "savedata.sav");
    const auto put = [&](const std::string& text) {
        std::ofstream(driver.storage() / "savedata.sav", std::ios::binary) << text;
    };
    const auto state = [&](const std::string& text) { return put(text), look_at(1).state; };
    const auto without = [&](const std::string& key) {
        const auto at = good.find("\n" + key + "=");
        return good.substr(0, at) + good.substr(good.find('\n', at + 1));
    };
    EXPECT_EQ(state(""), Slot::damaged);
    EXPECT_EQ(state("[Save2]\nstory=5\n"), Slot::damaged);
    EXPECT_EQ(state(std::string(good.size(), '\0')), Slot::damaged);
    for (const char* key : {"story", "stats_zorar_level", "slot_zorar"})
        EXPECT_EQ(state(without(key)), Slot::damaged) << key;
    for (const char* story : {"text", "-1", "30.5", "145", "1e300"}) {
        std::string other = good;
        other.replace(other.find("\nstory=90") + 7, 2, story);
        EXPECT_EQ(state(other), Slot::damaged) << "story=" << story;
    }
    EXPECT_EQ(state(without("Event5")), Slot::used);  // a single missing value does no harm
    for (std::size_t length = 0; length + 40 < good.size(); length += 97)
        ASSERT_EQ(state(good.substr(0, length)), Slot::damaged) << length;

    Random dice;
    dice.seed(4);
    int loaded = 0;
    for (int round = 0; round < 2000; ++round) {
        std::string text = good;
        const int harm = dice.whole(0, 3);
        if (harm == 0) {
            text.resize(static_cast<std::size_t>(dice.whole(0, static_cast<int>(text.size()))));
        } else if (harm == 3) {
            text.resize(static_cast<std::size_t>(dice.whole(0, 300)));
            for (char& c : text) c = static_cast<char>(dice.whole(0, 255));
        }
        for (int i = dice.whole(0, 20); i > 0 && !text.empty(); --i) {
            char& here = text[static_cast<std::size_t>(dice.whole(0, static_cast<int>(text.size()) - 1))];
            if (harm == 1)
                here = static_cast<char>(dice.whole(0, 255));
            else
                std::swap(here, text[static_cast<std::size_t>(dice.whole(0, static_cast<int>(text.size()) - 1))]);
        }
        put(text);
        const bool used = look_at(1).state == Slot::used;
        game = Game::fresh();
        ASSERT_EQ(load_game(1), used);
        if (!used) {
            ASSERT_EQ(game.bytes, 0) << "a damaged file changes nothing";
            continue;
        }
        ++loaded;
        ASSERT_TRUE(game.story >= 0 && game.story <= 144 && game.party[0].level >= 1);
        for (const SupportSkill& skill : game.support) ASSERT_TRUE(skill.level >= 1 && skill.level <= 5);
    }
    EXPECT_GT(loaded, 50);  // with a changed digit the file is often still a good game
    // a game with absurd numbers must begin, too
    std::string wild = good;
    for (std::size_t at = 0; (at = wild.find('=', at)) != wild.npos; ++at)
        if (const auto end = wild.find('\n', at); !wild.compare(end - 1, 1, "5") || !wild.compare(end - 1, 1, "0"))
            wild.replace(at + 1, end - at - 1, "-8e300");
    for (const std::string line : {"\nstory=90", "\nstats_zorar_level=1", "\nstats_zorar_hp_max=1", "\nslot_zorar=1"}) {
        const auto at = wild.find(line.substr(0, line.find('=') + 1));
        wild.replace(at, wild.find('\n', at + 1) - at, line);
    }
    ASSERT_EQ(state(wild), Slot::used);
    enter_now("rm_splash");
    start_game(1);
    driver.frames(120);
    EXPECT_NE(driver.get("room"), "rm_splash");
}

TEST(Save, KeyItemsFollowFromTheStory) {
    struct Row {
        int story, cell;
        std::pair<int, double> flag;
        double expected;
    };
    constexpr Row rows[] = {{0, 22, {0, 0}, 1},   {1, 23, {0, 0}, 0},    {2, 23, {0, 0}, 1},   {13, 24, {0, 0}, 0},
                            {14, 24, {0, 0}, 1},  {13, 25, {0, 0}, 6},   {14, 25, {0, 0}, 6},  {14, 25, {35, 1}, 1},
                            {5, 26, {7, 1}, 1},   {5, 27, {8, 1}, 1},    {5, 28, {14, 2}, 1},  {5, 28, {15, 1}, 2},
                            {5, 29, {9, 1}, 1},   {5, 30, {142, 1}, 1},  {5, 33, {484, 2}, 1}, {5, 40, {0, 0}, 0},
                            {5, 35, {604, 1}, 1}, {50, 35, {604, 1}, 1}, {29, 23, {0, 0}, 9}};
    for (const Row& row : rows) {
        Played driver(row.story);
        for (int cell = 22; cell < 36; ++cell) stock(cell) = 9;
        game.moon_panels = 6;
        if (row.flag.first) flag(row.flag.first) = row.flag.second;
        ASSERT_TRUE(save_game(1));
        game = Game::fresh();
        ASSERT_TRUE(load_game(1));
        EXPECT_EQ(stock(row.cell), row.expected) << "story " << row.story << ", cell " << row.cell;
    }
}

// Each number of a flag is used for one thing only. If two things shared a flag, each would
// change the other in all saved games.
TEST(Save, EachCountHasAFlagOfItsOwn) {
    Playthrough driver;
    std::map<int, std::string> owners;
    std::string twice;
    const auto owns = [&](const std::string& whose, int number) {
        const auto [at, alone] = owners.try_emplace(number, whose);
        if (!alone && at->second != whose)
            twice += "flag " + std::to_string(number) + " belongs to " + at->second + " and to " + whose + '\n';
    };
    const auto owns_what_is_set = [&](const std::string& whose) {
        for (int number = 1; number <= last_flag; ++number)
            if (std::exchange(flag(number), 0) != 0) owns(whose, number);
    };
    const std::string named = files::read(game_folder() / "src/core/flags.h");
    const std::regex row(R"((\w+) = (\d+))");
    for (std::sregex_iterator at(named.begin(), named.end(), row), end; at != end; ++at)
        owns((*at)[1], std::stoi((*at)[2]));
    for (const Person& one : people())
        if (one.flag) owns("the first talk with " + one.type.text(), one.flag);
    const std::regex constant(R"((\w+) = (\d\d+))");
    const std::regex plain(
        R"((?:\bflag\(|\bsets\(|\bcrater_switch\("\w+", |\.(?:flag|spoken_flag|once|quest|stage) = \{?)(\d+))");
    const std::regex asked(R"(\.flags = \{((?:\{[^{}]*\},?\s*)+)\})"), number(R"(\{(\d+),)");
    for (const auto& file : fs::recursive_directory_iterator(game_folder() / "src")) {  // flags that only one file uses
        const std::string code = file.is_regular_file() ? files::read(file.path()) : "";
        for (std::sregex_iterator at(code.begin(), code.end(), constant), end; at != end; ++at)
            if (code.find("flag(" + (*at)[1].str() + ")") != code.npos)
                owns(file.path().filename().string() + ", " + (*at)[1].str(), std::stoi((*at)[2]));
        if (file.path().extension() != ".cpp") continue;
        const std::string whose = file.path().filename().string();
        for (std::sregex_iterator at(code.begin(), code.end(), plain), end; at != end; ++at)
            owns(whose, std::stoi((*at)[1]));
        for (std::sregex_iterator at(code.begin(), code.end(), asked), end; at != end; ++at) {
            const std::string flags = (*at)[1];
            for (std::sregex_iterator one(flags.begin(), flags.end(), number); one != end; ++one)
                owns(whose, std::stoi((*one)[1]));
        }
    }
    game.flag = {};
    for (int combo = 0; combo < combo_count(); ++combo) {
        learn_combo(combo);
        owns_what_is_set(combo_name(combo));
    }
    for (int cell = 0; cell < item_cells; ++cell) {
        if (cell == items::rival_cup) continue;  // this cup and `fourth_level` are one flag on purpose
        stock(cell) = 1;
        owns_what_is_set(text(item_name(cell)));
    }
    int enemy = 0;
    for (const int seen : sightings())
        if (++enemy; seen != flags::grimrock_seen) owns("enemy " + std::to_string(enemy) + " of the codex", seen);
    // New flags begin at 717. Some code computes lower numbers, as in flag(flags::first_relay + relay), and this test
    // does not notice that those flags are in use.
    int free = 717;
    while (owners.contains(free)) ++free;
    EXPECT_EQ(twice, "") << "What several files read has its name in core/flags.h. " << free << " is free.";
}
TEST(Save, HeartsAndRecordsFollowFromTheFlags) {
    Played driver;
    flag(flags::panels_given) = 1;  // the panels are delivered, but the points for this were never added
    flag(394) = 44;                 // enough points for the second level of the yellow town
    flag(flags::coach_quest) = 2;
    flag(flags::badge_quest) = 2;
    flag(flags::keystone_quest) = 2;
    flag(111) = 1;
    flag(112) = 2;
    flag(151) = 2;
    flag(152) = 3;
    flag(342) = 1;
    flag(flags::ship_parts) = 17;
    ASSERT_TRUE(save_game(1));
    game = Game::fresh();
    ASSERT_TRUE(load_game(1));
    EXPECT_EQ(flag(391), 100);
    EXPECT_EQ(records.sidequests, 2);
    EXPECT_EQ(records.combos, 1);
    EXPECT_EQ(records.ex_enemies, 2);
    EXPECT_EQ(records.zx_enemies, 1);
    EXPECT_EQ(flag(flags::ship_parts), 1);
}
