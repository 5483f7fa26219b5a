#include <unistd.h>

#include <bit>
#include <fstream>
#include <map>
#include <numeric>
#include <set>
#include <sstream>

#include "battle/combos/list.h"
#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "battle/skills/table.h"
#include "battle/use_item.h"
#include "core/flags.h"
#include "core/fonts.h"
#include "core/hints.h"
#include "core/settings.h"
#include "core/state.h"
#include "core/texts.h"
#include "dialogue/text_box.h"
#include "examine/music_player.h"
#include "items/things.h"
#include "menus/codex.h"
#include "menus/objectives.h"
#include "menus/pause.h"
#include "overworld/walls.h"
#include "quests/quests.h"
#include "quests/records.h"
#include "runtime/device.h"
#include "runtime/files.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "runtime/storage.h"
#include "save/slots.h"
#include "scenes/list_terminal.h"
#include "support.h"
#include "written.h"

namespace fs = std::filesystem;

namespace {
void at_title(Driver& driver) {
    driver.press("A");
    ASSERT_TRUE(driver.until("menu", "title", 1200));
}
// The heroine stands in front of a save station and has just opened it.
void at_station(Driver& driver) {
    driver.room("rm_13_vss_east_dock", 392, 244);
    driver.frames(70);
    driver.press("A");
    ASSERT_EQ(driver.get("mode"), "2");
    driver.frames(2);
    ASSERT_FALSE(talking());
    driver.frames(1);
    ASSERT_TRUE(talking());
}
}

TEST(Title, NewGameSaveAndContinueByKeys) {
    Playthrough driver;
    at_title(driver);
    driver.press("A");  // nothing is saved: the cursor stands on "New game"
    driver.press("A");
    EXPECT_FALSE(driver.until("room", "rm_vivizavaru_main", 190)) << "nobody hurries the night";
    ASSERT_TRUE(driver.until("room", "rm_vivizavaru_main", 20));
    at_station(driver);
    driver.talk();
    driver.frames(9);
    driver.press("A");
    ASSERT_EQ(look_at(1).state, Slot::used);

    driver.press("insert", 61);  // held for a second, this key leads back to the title
    ASSERT_TRUE(driver.until("room", "titlescreen", 1200));
    EXPECT_EQ(view.x, 0) << "the sky is where it was";
    driver.press("A");
    EXPECT_EQ(driver.get("menu"), "slots");
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "title");
    driver.press("A");
    driver.press("A");
    driver.press("A");
    EXPECT_FALSE(driver.until("room", "rm_13_vss_east_dock", 40));
    ASSERT_TRUE(driver.until("room", "rm_13_vss_east_dock", 20));
    EXPECT_EQ(driver.number("x"), 392);
    driver.frames(70);
    EXPECT_EQ(driver.get("mode"), "0");
}

TEST(Title, FingersChooseARowAndBringTheButtons) {
    Playthrough driver;
    at_title(driver);
    EXPECT_EQ(driver.get("exists.obj_touch_controls"), "0");
    device::touch(0, 160, 152);
    driver.frames(2);
    device::untouch(0);
    driver.frames(2);
    EXPECT_EQ(driver.get("menu"), "options");
    EXPECT_EQ(driver.get("exists.obj_touch_controls"), "1");

    const auto tap = [&](double x, double y) {
        device::touch(0, x, y);
        driver.frames(2);
        device::untouch(0);
        driver.frames(2);
    };
    for (int row = 0; row < 4; ++row) tap(35, 160);
    driver.press("RIGHT");  // on the row of the options that sets which buttons the game shows
    EXPECT_FALSE(full_screen_wanted());
    EXPECT_EQ(settings.controls_guide, 1);
}

// Each page of the title can be opened with a gamepad alone.
TEST(Title, AGamepadIsEnough) {
    Playthrough driver;
    const auto push = [&](std::initializer_list<Pad> buttons) {
        for (const Pad button : buttons) {
            device::pad(button, true);
            driver.frames(2);
            device::pad(button, false);
            driver.frames(2);
        }
    };
    at_title(driver);
    push({Pad::down, Pad::start});
    EXPECT_EQ(driver.get("menu"), "options");
    EXPECT_EQ(settings.controls_guide, 0) << "the prompts change by their row alone";
    push({Pad::down, Pad::down, Pad::down, Pad::down, Pad::down, Pad::right, Pad::east});
    EXPECT_EQ(settings.controls_guide, 1);
    push({Pad::up, Pad::south});
    ASSERT_TRUE(driver.until("room", "rm_vivizavaru_main", 300));
    driver.room("rm_13_vss_east_dock", 392, 252);
    driver.frames(70);
    push({Pad::east, Pad::down, Pad::south});
    EXPECT_EQ(driver.get("page"), "items");
    push({Pad::east, Pad::down, Pad::south, Pad::down, Pad::south});
    EXPECT_EQ(driver.get("page"), "codex");
    push({Pad::east, Pad::east, Pad::east});
    EXPECT_EQ(driver.get("mode"), "0");
    driver.press("UP");
    EXPECT_EQ(settings.controls_guide, 1);

    ASSERT_TRUE(save_game(1));
    driver.press("insert", 61);
    ASSERT_TRUE(driver.until("menu", "title", 1200));
    push({Pad::start, Pad::start});
    EXPECT_EQ(driver.get("menu"), "leaving") << "Start goes on with her game";
}

namespace {
void at_option(Driver& driver, int row) {
    at_title(driver);
    driver.press("DOWN");
    driver.press("A");
    for (int i = 0; i < row; ++i) driver.press("DOWN");
}
}
TEST(Options, ChangeAndSurvive) {
    Playthrough driver;
    at_option(driver, 0);
    for (int i = 0; i < 3; ++i) driver.press("LEFT");
    EXPECT_NEAR(settings.music_volume, 0.7, 1e-9);
    for (int i = 0; i < 12; ++i) driver.press("LEFT");
    EXPECT_EQ(settings.music_volume, 0);
    for (int i = 0; i < 3; ++i) driver.press("DOWN");
    for (const int language : {spanish, portuguese, japanese}) {
        driver.press("RIGHT");
        driver.frames(67);
        EXPECT_EQ(settings.language, language);
    }
    driver.press("LEFT");
    driver.frames(67);
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "title");
    settings = {};
    load_settings();
    EXPECT_EQ(settings.language, portuguese);
    EXPECT_EQ(settings.music_volume, 0);
}

TEST(Options, ALanguageChangesUnderItsCover) {
    Playthrough driver;
    at_option(driver, 3);
    driver.press("RIGHT");
    driver.frames(17);
    EXPECT_EQ(settings.language, english);
    driver.frames(1);
    EXPECT_EQ(settings.language, spanish);
    driver.frames(48);
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "options") << "no key is heard until 70 frames after the press";
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "title");
}

TEST(Options, TheScreenRestsOnItsRow) {
    Playthrough driver;
    at_option(driver, 4);
    driver.press("RIGHT");
    EXPECT_EQ(settings.fullscreen, 1);
    driver.frames(42);
    driver.press("RIGHT");
    EXPECT_EQ(settings.fullscreen, 1);
    driver.press("RIGHT");
    EXPECT_EQ(settings.fullscreen, 0);
}

TEST(Options, TheVoiceSpeaksToItsEnd) {
    Playthrough driver;
    at_option(driver, 2);
    driver.press("LEFT");
    EXPECT_EQ(driver.get("playing.bva_lets_gear_up_for_battle"), "1");
    driver.press("LEFT");
    EXPECT_NEAR(settings.voice_volume, 0.9, 1e-9);
    ASSERT_TRUE(driver.until("playing.bva_lets_gear_up_for_battle", "0", 600));
    driver.press("LEFT");
    EXPECT_NEAR(settings.voice_volume, 0.8, 1e-9);
}

TEST(Options, QuitIsTheLastRow) {
    Playthrough driver;
    at_title(driver);
    driver.press("DOWN");
    driver.press("A");
    for (int i = 0; i < 20; ++i) driver.press("DOWN");
    ASSERT_FALSE(quit_wanted());
    driver.press("A");
    EXPECT_TRUE(quit_wanted());
}

TEST(Station, ADamagedSlotAsksFirstAndAFailureIsTold) {
    Playthrough driver;
    std::ofstream(driver.storage() / "savedata.sav") << "[Save1]\nstory=9\n";
    at_station(driver);
    game.slot = 1;  // the cursor of the station begins on the damaged slot
    driver.talk();
    driver.frames(9);
    driver.press("A");
    EXPECT_EQ(look_at(1).state, Slot::damaged) << "asked, not written";
    driver.frames(30);
    driver.press("B");
    driver.press("A");
    EXPECT_EQ(look_at(1).state, Slot::damaged);
    driver.frames(30);
    flag(flags::play_hours) = 7;
    flag(flags::play_minutes) = 30;
    driver.press("A");
    EXPECT_EQ(look_at(1).state, Slot::used);
    EXPECT_NE(page_written().find("07:30"), std::string::npos);
    EXPECT_EQ(page_written().find(text(910001)), std::string::npos) << "its card still says that it is damaged";
    driver.frames(6);

    const std::string before = files::read(driver.storage() / "savedata.sav");
    // a folder with the name of the temporary file, so that the game cannot save
    fs::create_directory(driver.storage() / ("savedata.sav." + std::to_string(::getpid()) + ".new"));
    flag(flags::play_minutes) = 31;
    driver.press("A");
    EXPECT_EQ(driver.get("playing.snd_buzzer"), "1");
    EXPECT_EQ(files::read(driver.storage() / "savedata.sav"), before);
    driver.frames(6);
    fs::remove(driver.storage() / "savedata.sav");
    EXPECT_EQ(page_written().find("07:30"), std::string::npos) << "the saved game is gone, but still on its card";
    driver.press("B");
    driver.frames(10);
    EXPECT_EQ(driver.get("mode"), "0");
}

TEST(Station, PausesBetweenItsSteps) {
    Playthrough driver;
    at_station(driver);
    driver.talk();
    driver.frames(9);
    driver.press("A");  // saves; for the next four frames the station ignores keys
    driver.press("RIGHT", 1);
    EXPECT_EQ(game.slot, 1);
    driver.press("RIGHT", 1);
    EXPECT_EQ(game.slot, 2);
    driver.press("B", 5);
    EXPECT_EQ(driver.get("mode"), "0");
}

TEST(Station, NoStillRefreshesAndGivesTheHeroineBack) {
    Playthrough driver;
    driver.room("rm_13_vss_east_dock", 392, 244);
    driver.frames(70);
    for (Member& one : game.party) one.hp = one.sp = 3;
    driver.press("A");
    driver.frames(4);
    driver.talk("2");
    driver.frames(15);
    for (const Member& one : game.party) EXPECT_TRUE(one.hp == one.hp_max && one.sp == one.sp_max);
    EXPECT_EQ(driver.get("mode"), "0");
    EXPECT_EQ(look_at(1).state, Slot::empty);
}

// ---- the pause menu

namespace {
struct Menu : Playthrough {
    Menu() {
        room("rm_13_vss_east_dock", 392, 252);
        set("party", "3");
        frames(70);
        hold("UP");  // the menu must also open while she walks
        frames(5);
        press("B");
        release("UP");
    }
    void keys(const std::string& list) {
        std::istringstream in(list);
        for (std::string key; in >> key;) press(key);
    }
    void item(int cell) {  // moves the cursor of the item page to this cell
        battle.fight.menu.item = cell;
        battle.fight.menu.step = ItemStep::grid;
    }
};
}

TEST(Pause, BLeadsBackFromEveryPage) {
    // clang-format off
    const std::pair<const char*, const char*> ways[] = {
        {"", "list"}, {"A", "skills"}, {"A A", "active"}, {"A DOWN A", "support"}, {"DOWN A", "items"},
        {"DOWN DOWN A", "codex"}, {"DOWN DOWN A A", "codex"}, {"DOWN DOWN A DOWN A", "codex"},
        {"DOWN DOWN A DOWN DOWN A", "codex"}, {"DOWN DOWN A DOWN DOWN DOWN A", "codex"},
        {"DOWN DOWN DOWN A", "options"}};
    // clang-format on
    for (const auto& [keys, page] : ways) {
        Menu driver;
        driver.keys(keys);
        ASSERT_EQ(driver.get("page"), page) << keys;
        for (int i = 0; i < 4 && driver.get("page") != "closed"; ++i) driver.press("B");
        EXPECT_EQ(driver.get("page"), "closed") << keys;
        EXPECT_EQ(driver.get("mode"), "0") << keys;
    }
}

TEST(Pause, CountsTheRecordsWheneverItOpens) {
    Menu driver;
    const int before = records.sidequests;
    driver.keys("B");
    flag(flags::lens_quest) = flags::quest_done;
    driver.frames(30);
    driver.keys("B");
    EXPECT_EQ(driver.get("page"), "list");
    EXPECT_EQ(records.sidequests, before + 1);
}

TEST(Pause, EachNumberStandsBesideItsWord) {
    constexpr int hp = 10197, sp = 10198, level = 10199, shields = 10210, bytes = 9698, points = 10196,
                  astrotech = 9699;
    Menu driver;
    game.party = {Member{.level = 11, .exp = 12, .hp_max = 13, .hp = 14, .sp_max = 15, .sp = 16, .shields_max = 17},
                  Member{.level = 21, .exp = 22, .hp_max = 23, .hp = 24, .sp_max = 25, .sp = 26, .shields_max = 27}};
    game.bytes = 31;
    game.skill_points = 32;
    game.astrotech = 33;
    expect_written(
        {{hp, "14 13"}, {sp, "16"}, {level, "11"}, {shields, "17"}, {bytes, "31"}, {points, "32"}, {astrotech, "33"}});
    driver.press("RT");
    expect_written({{hp, "24 23"}, {sp, "26"}, {level, "21"}, {shields, "27"}});
    driver.keys("DOWN DOWN A DOWN DOWN A");
    driver.frames(30);
    records = {.sidequests = 41,
               .lucky_events = 42,
               .combos = 43,
               .species = 44,
               .ex_enemies = 45,
               .zx_enemies = 46,
               .ship_parts = 47};
    flag(flags::unhurt_wins) = 51;
    flag(flags::combos_used) = 52;
    flag(flags::suits_owned) = 53;
    expect_written({{10071, "41"},
                    {10072, "42"},
                    {10074, "51"},
                    {10075, "52"},
                    {10076, "43"},
                    {7801, "45  / 44 46"},
                    {10079, "50"},
                    {10366, "54"}});
    driver.press("LEFT");
    EXPECT_EQ(codex.page, 3) << "left of the first page is the last one";
}
// Only the page of support skills keeps her, as long as those that are equipped don't fit.
TEST(Pause, BLeadsBackFromWhereverKeysLead) {
    constexpr const char* keys[] = {"A", "A", "X", "Y", "UP", "DOWN", "DOWN", "RIGHT", "LT"};
    Menu driver;
    const auto fitting = game.support;
    const auto page_after_b = [&] {
        for (int i = 0; i < 6 && driver.get("page") != "closed"; ++i) driver.press("B");
        return driver.get("page");
    };
    Random dice;
    std::string way;
    for (int turn = 0; turn < 100; ++turn) {
        way.clear();
        for (int i = 0; i < 8; ++i) way += std::string(i ? " " : "") + dice.one_of(keys);
        driver.keys(way);
        driver.frames(70);  // while the language changes, the menu ignores keys
        const std::string page = driver.get("page");
        if (!support_skills_fit()) {
            ASSERT_EQ(page_after_b(), "support") << "after " << way;
            game.support = fitting;
        }
        ASSERT_EQ(page_after_b(), "closed") << "from the page " << page << " after " << way;
        driver.press("B");
    }
}
TEST(Pause, AloneSheSeesOnlyHerOwnPages) {
    Menu driver;
    driver.keys("RT B");  // the menu closes while it shows Dereze
    ASSERT_EQ(pause_menu.shown, him);
    driver.set("party", "2");
    for (const char* key : {"B", "RT"}) {
        driver.press(key);
        EXPECT_EQ(pause_menu.shown, her) << key;
    }
}
TEST(Pause, TheTerminalDivesAndComesBack) {
    Menu driver;
    stock(items::network_pass) = 1;
    driver.keys("DOWN A");
    driver.item(items::network_pass);
    driver.press("A");
    ASSERT_EQ(driver.get("page"), "terminal");
    driver.press("A");
    EXPECT_EQ(driver.get("page"), "terminal") << "that network is still closed";
    driver.keys("C C B");
    EXPECT_EQ(driver.get("page"), "items");
    flag(flags::storage_cleared) = 1;
    driver.set("y", "244");  // next to a station
    jingle("mus_dive_in");   // the jingle of the last dive may still play
    driver.keys("A A");
    EXPECT_EQ(driver.get("page"), "closed");
    EXPECT_EQ(driver.get("room"), "rm_12_network_1");
    EXPECT_FALSE(talking()) << "the press was the list's alone";
}

TEST(Pause, TheTerminalPlaysItsLastTrackAndStopsIt) {
    Menu driver;
    stock(items::network_pass) = 1;
    driver.keys("DOWN A");
    driver.item(items::network_pass);
    driver.keys("A Y UP LEFT");
    EXPECT_EQ(pause_menu.terminal.row, 7);
    EXPECT_EQ(pause_menu.terminal.page, 7);
    driver.keys("RIGHT A");
    EXPECT_TRUE(chosen_track());
    driver.press("X");
    driver.frames(2);
    EXPECT_FALSE(chosen_track());
    EXPECT_TRUE(playing(room_tune())) << "the room has its music back";
}

TEST(Pause, TheDifficultyGoesUpToItsLastStepAndBack) {
    Menu driver;
    driver.keys("DOWN DOWN DOWN A DOWN DOWN DOWN DOWN DOWN DOWN");
    for (const double tier : {1, 2, 2}) {
        driver.press("RIGHT");
        EXPECT_EQ(flag(flags::difficulty), tier);
    }
    driver.press("LEFT");
    EXPECT_EQ(flag(flags::difficulty), 1);
}

TEST(Pause, ALoadoutThatDoesNotFitExplainsItself) {
    Menu driver;
    driver.keys("A DOWN A A");  // takes off the first card, so that only nine of ten are left
    driver.press("B");
    EXPECT_TRUE(hint.shown);
    EXPECT_EQ(hint.page, Hint::too_few_support);
    driver.press("B");
    EXPECT_FALSE(hint.shown);
    EXPECT_EQ(driver.get("page"), "support");
    game.support[cards::voltage_gate].equipped = true;  // ten cards again, but too many of them are red
    driver.press("B");
    EXPECT_EQ(hint.page, Hint::too_many_red);
    driver.press("A");
    flag(flags::crimson_worn) = 1;
    driver.press("B");
    EXPECT_EQ(driver.get("page"), "skills") << "the ring allows five red cards";
    flag(flags::crimson_worn) = 0;
    driver.press("A");
    game.support[cards::voltage_gate].equipped = false;
    driver.keys("A B");
    EXPECT_EQ(driver.get("page"), "skills");
}

TEST(Pause, SkillPointsRaiseASupportSkill) {
    Menu driver;
    game.skill_points = 99;
    driver.keys("A DOWN A Y Y");
    EXPECT_EQ(game.support[cards::healing].level, 2);
    EXPECT_EQ(game.skill_points, 74);
}

TEST(Items, WhatEachDoes) {
    using namespace items;
    struct Row {
        int cell;
        bool in_battle;
        double hp, sp;            // before the item is used; the maximum is 100
        double hp_then, sp_then;  // afterwards
        Hint::Page refused;       // Viriv's card that says why the item cannot be used; none: it can be used
        Who who = her;
    };
    constexpr Row rows[] = {
        {energ, false, 50, 50, 70, 70, Hint::none},
        {energ, true, 50, 50, 70, 70, Hint::none},
        {super_energ, false, 10, 90, 50, 100, Hint::none},
        {master_energ, false, 0, 50, 0, 50, Hint::wrong_one},
        {legend_energ, false, 1, 0, 100, 100, Hint::none},
        {energ, false, 100, 90, 100, 100, Hint::none},
        {energ, false, 100, 100, 100, 100, Hint::hp_and_sp_are_full},
        {panacea, false, 1, 0, 100, 100, Hint::none},
        {soul_saver, true, 50, 50, 50, 50, Hint::not_now},
        {soul_saver, false, 50, 50, 60, 50, Hint::none},
        {battle_mint, false, 50, 50, 50, 50, Hint::not_now},
        {battle_mint, true, 50, 50, 50, 50, Hint::none},
        {sour_candy, true, 50, 50, 50, 50, Hint::none, him},
        {revival_fluid, true, 0, 50, 20, 50, Hint::none},
        {revival_fluid, true, 10, 50, 10, 50, Hint::wrong_one},
        {second_wind, true, 0, 50, 100, 50, Hint::none},
        {elixir, true, 50, 50, 50, 85, Hint::none},
        {super_elixir, true, 50, 50, 50, 100, Hint::none},
        {elixir, false, 50, 50, 50, 50, Hint::not_now},
        {holo_fluid, true, 50, 50, 50, 50, Hint::none},
        {holo_fluid, false, 50, 50, 50, 50, Hint::shields_are_full},
        {hp_booster, false, 50, 50, 70, 50, Hint::none},
        {shield_booster, false, 50, 50, 50, 50, Hint::none},
        {ez_stun, true, 50, 50, 50, 50, Hint::none},
        {ez_meter, true, 50, 50, 50, 50, Hint::none},
        {rangers_pass, false, 50, 50, 50, 50, Hint::not_now},
        {rival_cup, false, 50, 50, 50, 50, Hint::not_now},
        {barrier_ring, true, 50, 50, 50, 50, Hint::not_now},
    };
    for (const Row& row : rows) {
        Menu driver;
        game.mode = row.in_battle ? Mode::battle : Mode::frozen;
        stock(row.cell) = 2;
        Member& one = game.party[row.who];
        one.hp = row.hp;
        one.sp = row.sp;
        one.hp_max = one.sp_max = 100;
        hint = {};
        const std::string name = text(item_name(row.cell));
        EXPECT_EQ(use_item(row.cell, row.who), row.refused == Hint::none) << name;
        EXPECT_EQ(stock(row.cell), row.refused == Hint::none ? 1 : 2) << name;
        EXPECT_EQ(one.hp, row.hp_then) << name;
        EXPECT_EQ(one.sp, row.sp_then) << name;
        EXPECT_EQ(hint.shown ? hint.page : int{Hint::none}, row.refused) << name;
    }
}

TEST(Items, WhoStandsIsArmed) {
    for (const double hp : {50, 0}) {
        Menu driver;
        game.mode = Mode::battle;
        game.heroine().hp = hp;
        stock(items::ez_stun) = 1;
        EXPECT_TRUE(use_item(items::ez_stun, her));
        EXPECT_EQ(battle.fight.of[hp > 0 ? her : him].armed[follow_ups::voltage_gate], 1) << "her HP: " << hp;
    }
}

TEST(Items, WhatIsForBothReachesBoth) {
    using namespace items;
    const struct {
        int cell;
        double sp;  // what each member gains
        double her_meter, his_meter;
    } cases[] = {{elixir, 35, 0, 0}, {ez_meter, 0, 50, 50}, {battle_mint, 0, 10, 0}, {sour_candy, 0, 0, 10}};
    for (const auto& one : cases) {
        Menu driver;
        driver.press("B");
        start_battle({.enemies = {foes::hyperbee}});
        while (battle.state != State::command) driver.frames();
        for (Member& member : game.party) member.sp = 1;
        game.combo_meter = 0;
        flag(flags::his_meter) = 0;
        stock(one.cell) = 1;
        EXPECT_TRUE(use_item(one.cell, her)) << one.cell;
        for (const Member& member : game.party) EXPECT_EQ(member.sp, 1 + one.sp) << one.cell;
        EXPECT_EQ(game.combo_meter, one.her_meter) << one.cell;
        EXPECT_EQ(flag(flags::his_meter), one.his_meter) << one.cell;
    }
}

TEST(Items, OnlyWhomOneChoosesHasMore) {
    constexpr auto has = [](const Member& one) {
        return std::array<double, 6>{
            one.hp, one.hp_max, one.sp, double(one.level), double(one.shields), double(one.shield_boosters)};
    };
    for (const bool fights : {false, true}) {
        Menu driver;
        flag(flags::first_fight) = first_lessons::over;
        driver.keys(fights ? "B" : "DOWN A");
        if (fights) start_battle({.enemies = {foes::hyperbee}});
        while (fights && battle.state != State::command) driver.frames();
        std::array<int, 2> fed{};
        for (const Who who : {her, him})
            for (int cell = 0; cell < first_equipment; ++cell) {
                if (!for_one_member(cell, fights)) continue;
                for (Member& one : game.party) one.hp = one.sp = one.shields = 1;
                stock(cell) = 1;
                hint = {};
                battle.round.item_used = false;
                if (fights) battle.go(State::items);
                driver.item(cell);
                const auto before = game.party;
                driver.keys(who == her ? "A A" : "A DOWN A");
                driver.frames(4);
                driver.keys("DOWN A");
                fed[who] += has(game.party[who]) != has(before[who]);
                EXPECT_EQ(has(game.party[1 - who]), has(before[1 - who])) << cell << " was for " << who;
            }
        EXPECT_GT(fed[her], 5);
        EXPECT_EQ(fed[her], fed[him]);
    }
}

TEST(Items, EquipmentStaysAndWorks) {
    Menu driver;
    for (int cell = first_equipment; cell < item_cells; ++cell) stock(cell) = 1;
    driver.keys("DOWN A");
    const auto wear = [&](int cell) {
        driver.item(cell);
        driver.keys("A DOWN A");
        EXPECT_EQ(stock(cell), 1);
    };
    wear(items::life_ring);
    EXPECT_EQ(game.party[0].hp_max, 300);
    EXPECT_EQ(game.party[0].hp, 100);
    game.party[0].hp_max = game.party[0].hp = 130;  // from a damaged file
    wear(items::life_ring);
    EXPECT_EQ(game.party[0].hp_max, 100) << "what she began with";
    EXPECT_EQ(game.party[0].hp, 100);
    for (const double sp : {200, 100}) {  // the ring is put on, then taken off
        wear(items::spirit_ring);
        for (const Member& one : game.party) EXPECT_EQ(one.sp_max, sp);
    }
    wear(items::freedom_ring);
    EXPECT_TRUE(is_worn(items::freedom_ring));
    game.support[cards::healing].equipped = false;
    // Takes the ring off; then ten cards must be equipped, and there are nine: the menu asks for one.
    wear(items::freedom_ring);
    EXPECT_EQ(driver.get("page"), "support");
}

TEST(Items, SweetsAndBoostersForTheSkillUnderTheCursor) {
    Menu driver;
    stock(items::gumdrop) = 9;
    stock(items::skill_booster) = 9;
    const int cost = cost_of(him, his::vortex);
    ASSERT_GT(cost, 15);
    driver.keys("DOWN A");
    driver.item(items::skill_booster);
    driver.keys("A Q RIGHT A Y Y Y");  // Dereze's second skill
    EXPECT_EQ(driver.get("page"), "active");
    EXPECT_EQ(cost_of(him, his::vortex), cost - 5);
    EXPECT_EQ(stock(items::gumdrop), 8);
    EXPECT_EQ(game.skill_level[him][his::vortex], 3);
    EXPECT_EQ(stock(items::skill_booster), 7);
    EXPECT_EQ(hint.page, Hint::skill_at_top);
}

// Each thing that lies in a room can be taken once. Afterwards the heroine owns more, or more things count as taken.
TEST(Pickups, EachIsTakenOnce) {
    Playthrough driver;
    driver.room("rm_vivizavaru_main", 100, 100);
    std::map<Kind, const Thing*> known;
    for (const Thing* one : things()) {
        EXPECT_TRUE(one->kind.index()) << one->pickup << " has a type that no catalogue knows";
        if (!one->stays()) known[one->kind] = one;
    }
    const auto held = [] {
        double all = game.bytes + game.astrotech + game.skill_points;
        for (int cell = 0; cell < item_cells; ++cell) all += stock(cell);
        for (const auto& of : game.skill_level) all += std::accumulate(of.begin(), of.end(), 0);
        for (const SupportSkill& one : game.support) all += one.owned;
        for (const double one : game.pickup) all += one;
        for (const double one : game.flag) all += one > 0;
        return all;
    };
    std::set<Kind> taken;
    for (const auto& entry : fs::directory_iterator(fs::path(game_folder()) / "content/rooms")) {
        if (entry.path().extension() != ".tmx") continue;
        for (const Placed& one : map_of(RoomName::find(entry.path().stem().string())).placed) {
            const std::string type = one.kind.text();
            const bool cluster = type.starts_with("obj_cluster_"),
                       cake = type.ends_with("_cheesecake_bar") && one.kind != "obj_980_cheesecake_bar";
            const auto rules = known.find(one.kind);
            if (!cluster && !cake && rules == known.end()) continue;
            flag(flags::cake_quest) = 1;
            flag(flags::cakes_found) = type == "obj_966_cheesecake_bar" ? 3 : 1;
            walk_on_bridges(true);
            game.skill_level[her][hers::soul_gun] = 0;
            game.dereze_here = true;
            game.mode = Mode::free;
            game.walk_layer = 1;
            if (rules != known.end()) {
                rules->second->open.make_true();
                game.walk_layer = rules->second->lies != Thing::on_cliff;
            }
            for (const int visit : {1, 2}) {
                clear_world();
                create("obj_char_player", 100, 104);
                create(one.kind, 100, 100);
                driver.frames(2);
                ASSERT_EQ(driver.get("exists." + type), visit == 1 ? "1" : "0") << type;
                if (visit == 2) break;
                const double before = held();
                driver.press("A");
                for (int i = 0; i < 200 && game.mode != Mode::free; ++i) driver.press("A");
                driver.frames(3);
                EXPECT_GT(held(), before) << type;
                EXPECT_EQ(driver.get("exists." + type), "0") << type;
                EXPECT_EQ(game.mode, Mode::free) << type;
            }
            taken.insert(one.kind);
        }
    }
    EXPECT_GT(taken.size(), 380u);
}

TEST(Pickups, AreOutOfReachFromAnotherLevel) {
    constexpr struct {
        Kind kind;
        int from;
    } cases[] = {{"obj_33_byte_500", 0}, {"obj_505_Skill_Capsule_25", 1}, {"obj_996_master_energ_bridge", 0}};
    for (const auto& one : cases) {
        Stage driver;
        create("obj_char_player", 100, 104);
        create(one.kind, 100, 100);
        game.walk_layer = one.from;
        game.mode = Mode::free;
        driver.frames(2);
        driver.press("A");
        EXPECT_FALSE(talking()) << one.kind.text();
    }
}

TEST(Pickups, ALuckyDayDoublesOneFind) {
    Playthrough driver;
    driver.room("rm_vivizavaru_main", 100, 100);
    clear_world();
    create("obj_char_player", 100, 100);
    create("obj_912_energ", 100, 98);
    double& luck = flag(lucky_events[1]);
    luck = 1;
    game.mode = Mode::free;
    driver.press("A");
    EXPECT_EQ(stock(items::energ), 5);
    EXPECT_EQ(luck, 2);
    driver.talk();
    game.dereze_here = true;
    create("obj_cluster_444_Skill_Booster", 100, 98);
    driver.frames(2);
    for (int i = 0; i < 100 && stock(items::skill_booster) == 0; ++i) driver.press("A");
    EXPECT_EQ(stock(items::skill_booster), 1) << "the luck was for the find before";
    driver.frames(2);
    create("obj_96_megabyte", 100, 98);
    driver.press("A");
    EXPECT_EQ(game.bytes, 2000);
}

// ---- the codex

TEST(Codex, RemembersWhereSheWas) {
    Menu driver;
    learn_combo(combos::snack_time);
    driver.keys("DOWN DOWN A A RIGHT DOWN DOWN B A");
    EXPECT_EQ(codex.page, 1);
    EXPECT_EQ(codex.combo, 3);
    driver.keys("B DOWN DOWN DOWN A");
    EXPECT_EQ(codex.entry(), 0);
    driver.keys("DOWN DOWN DOWN B UP UP A");
    EXPECT_EQ(codex.entry(), static_cast<int>(quests().size()) - 1) << "enemies, quests and items share the cursor";
    driver.keys("DOWN B B UP A");
    const int last_enemy = static_cast<int>(sightings().size()) - 1;
    EXPECT_EQ(battle.fight.menu.item, last_enemy) << "each enemy has a row in menus/codex_pages.cpp";
    driver.keys("DOWN DOWN B DOWN A A");
    EXPECT_EQ(codex.entry(), last_enemy);
}

TEST(Codex, FormsThatWereMetAndNoOthers) {
    Menu driver;
    flag(151) = 1;
    flag(152) = 2;
    flag(153) = 3;
    driver.keys("DOWN DOWN A DOWN A");
    ASSERT_EQ(codex.open, Codex::enemies);
    const auto forms = [&](const char* keys) {
        std::string seen;
        for (int i = 0; i < 4; ++i) {
            driver.keys(keys);
            seen += std::to_string(codex.form);
        }
        return seen;
    };
    EXPECT_EQ(forms("A"), "0000");
    driver.press("RIGHT");
    EXPECT_EQ(forms("A"), "1010");
    driver.press("RIGHT");
    EXPECT_EQ(forms("A"), "1201");
    driver.keys("LEFT RIGHT");
    EXPECT_EQ(codex.form, 0);
}

TEST(Codex, EveryQuestHasItsPictureAndFitsItsPanelInEveryLanguage) {
    Menu driver;
    EXPECT_GE(info(Sprite("spr_sidequest_icons")).frames, static_cast<int>(quests().size()));
    EXPECT_EQ(info(Sprite("spr_enemy_icons")).frames, static_cast<int>(sightings().size()))
        << "a picture of each enemy";
    for (int language = 0; language < 4; ++language) {
        settings.language = language;
        const auto fits = [](const std::string& words, double room) {
            EXPECT_FALSE(words.empty());
            EXPECT_LE(font(Letters::small).width(words) * layout().xscale, room) << settings.language << ": " << words;
        };
        for (const Quest& quest : quests()) {
            fits(text(quest.name), 150);
            fits(text(quest.place) + " 1", 112);
            const double lines = paragraph_height(text(quest.about), 155) / line_height();
            EXPECT_LE(lines, 4) << language << ": " << text(quest.about);
            for (const Quest::Goal& goal : quest.goals) fits(goal.line.words(), 105);
            for (const Quest::Line& line : quest.pays) fits(line.words(), 120);
        }
    }
    settings.language = english;
}

// ---- Viriv's answers, the terminal, and whether the menus' texts fit

TEST(Hints, VirivAnswersAtEveryObjective) {
    Playthrough driver;
    driver.room("rm_13_vss_east_dock", 392, 252);
    driver.set("party", "3");
    driver.frames(70);
    destroy(*The<>("obj_cutscene_control"));  // so that no scene begins
    for (const int story : {20, 65, 144})
        for (int objective = 0; objective <= 51; ++objective) {
            game.story = story;
            game.objective = objective;
            driver.press("Y");
            driver.frames(4);
            EXPECT_EQ(talking(), story == 144 ? objective == 49 : objective <= 50) << objective;
            driver.talk();
            driver.frames(12);
            ASSERT_EQ(driver.get("mode"), "0") << "story " << story << ", objective " << objective;
        }
}

TEST(Hints, TheirButtonIsShownWhileSheStandsStill) {
    Playthrough driver;
    driver.room("rm_13_vss_east_dock", 392, 252);
    driver.set("party", "2");
    driver.frames(70);
    const std::string button = text(9747);
    driver.frames(400);
    EXPECT_NE(page_written().find(button), std::string::npos);
    driver.hold("LEFT");
    driver.frames(20);
    EXPECT_EQ(page_written().find(button), std::string::npos);
}

TEST(Hints, AreThoseOfTheObjective) {
    using namespace flags;
    constexpr RoomName cafe = "rm_5_vivizavaru_indoor", dock = "rm_13_vss_east_dock",
                       corporation = "rm_91_energ_corp_2", forsaken = "rm_88_forsaken_trail_2", flight = "rm_world_map",
                       bridges = "rm_68_sanctuary_2", prison = "rm_39_prison";
    constexpr Sprite disguise = "spr_mug_veltrix_soldier_red";
    constexpr Few<FlagIs, 4> four_gems = {{first_gem, 1}, {first_gem + 1, 1}, {first_gem + 2, 1}, {first_gem + 3, 1}};
    constexpr struct {
        RoomName room;
        int story, objective;
        Few<FlagIs, 4> set;
        std::size_t pages;  // of Viriv's answer; 0: she does not answer
        int text = 0;
        Sprite portrait = {};
        int panels = 0;
    } cases[] = {{cafe, 2, 1, {}, 1, 110003, "viriv_happy"},
                 {dock, 2, 1, {}, 3, 110004, "viriv_mug"},
                 {dock, 4, 5, {}, 1, 110012, "viriv_mug"},
                 {dock, 14, 10, {{coil_bought, 1}}, 7, 110040, "viriv_mug", 9},
                 {dock, 14, 10, {}, 4, 110068, "viriv_mug", 10},
                 {dock, 14, 10, {{coil_bought, 1}}, 2, 110066, "viriv_mug", 10},
                 {dock, 60, 30, {}, 3, 4236, "viriv_cry"},
                 {prison, 60, 30, {}, 1, 4293, "viriv_mug"},
                 {dock, 65, 30, {}, 1, 4293, disguise},
                 {dock, 65, 30, {{cell_switch, 1}}, 1, 4307, disguise},
                 {dock, 109, 40, {}, 9, 5501, "viriv_mug"},
                 {dock, 109, 40, four_gems, 2, 110074, "viriv_happy"},
                 {dock, 116, 43, {}, 20, 6209, "dereze_happy"},
                 {flight, 116, 43, {}, 0},
                 {bridges, 138, 50, {}, 0},
                 {dock, 143, 51, {}, 0},
                 {dock, 144, 43, {}, 0},
                 {corporation, 144, 49, {{beach, 1}, {tower_mission, 1}}, 2, 12337, "viriv_mug"},
                 {corporation, 144, 49, {{tower_mission, 1}, {trail, 2}}, 3, 12361, "viriv_mad"},
                 {corporation, 144, 49, {{tower_mission, 2}, {trail, 2}}, 2, 12311, "viriv_mad"},
                 {forsaken, 144, 49, {{trail, 4}, {trail_mission, 2}}, 2, 12317, "viriv_shook"},
                 {forsaken, 144, 49, {{trail, 4}, {trail_mission, 1}}, 8, 7552, "viriv_mug"}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.room.text() + ", objective " + std::to_string(one.objective));
        Playthrough driver;
        driver.room(one.room.text(), 392, 252);
        driver.set("party", "3");
        driver.frames(70);
        if (const The<> scenes = "obj_cutscene_control"; scenes) destroy(*scenes);  // so that no scene begins
        ASSERT_TRUE(driver.until("mode", "0", 400));
        game.story = one.story;
        game.objective = one.objective;
        game.moon_panels = one.panels;
        for (const FlagIs& it : one.set) flag(it.number) = it.value.low;
        driver.press("Y");
        driver.frames(4);
        ASSERT_EQ(talking(), one.pages > 0);
        if (!talking()) {
            EXPECT_EQ(game.mode, Mode::free);
            continue;
        }
        EXPECT_EQ(text_box->pages.size(), one.pages);
        EXPECT_EQ(text_box->pages[0].text, one.text);
        EXPECT_EQ(text_box->pages[0].portrait, one.portrait);
    }
}

// Viriv gives the first Advice whose condition holds. So an Advice is never heard if one before it in the list holds at
// all the same times.
TEST(Hints, EachIsHeardWhereItsConditionHolds) {
    Playthrough driver;
    for (const int story : {20, 144}) {
        game.story = story;
        for (const Advice& one : all_advice()) {
            driver.room(one.when.rooms.empty() ? "rm_13_vss_east_dock" : one.when.rooms.begin()->text(), 392, 252);
            game.objective = one.objective;
            bool heard = false;
            for (int i = 0; i < 40 && !heard; ++i) {  // some advice is given by chance, some only after all quests
                game.story = story;
                game.moon_panels = i % 2 * 10;
                game.flag.fill(i / 2 % 2);
                one.when.make_true();
                heard = advice() == &one;
            }
            EXPECT_TRUE(heard) << "objective " << one.objective << ": " << text(one.pages.read()[0].text);
        }
    }
}

TEST(Terminal, ExplainsElevenThings) {
    Playthrough driver;
    driver.room("rm_15_vss_floor_1", 1200, 276);
    driver.frames(70);
    driver.press("A");
    driver.frames(4);
    driver.talk();
    for (int lesson = 0; lesson < 11; ++lesson) {
        for (const char* choice : {"1", "2", "3"}) {
            driver.frames(8);
            driver.press("A");
            driver.frames(5);
            ASSERT_TRUE(talking()) << lesson;
            driver.talk(choice);
            if (*choice == '3') {
                driver.frames(8);
                driver.press("DOWN");
            }
        }
    }
    driver.frames(8);
    driver.press("B");
    driver.frames(8);
    EXPECT_EQ(driver.get("mode"), "0");
}

namespace {
struct AtList : Stage {  // the heroine at a terminal whose list is open
    explicit AtList(Kind terminal, int story = 0) {
        game.story = story;
        create("obj_char_player", 100, 112);
        create(terminal, 100, 100);
        frames(2);
        game.mode = Mode::free;
        press("A");
        frames(4);
        talk();
        frames(8);
        press("LEFT");
    }
};
}

TEST(Terminal, ShowsTheLastPageOfABoard) {
    AtList driver("obj_BBS_Vivizavaru");
    driver.press("A");
    driver.frames(5);
    EXPECT_TRUE(game.posts_read[36]);
}

TEST(Terminal, ShowsTheSecondOfTwoPagesOnTheRight) {
    AtList driver("obj_BBS_Tycho");
    driver.press("RIGHT");
    driver.press("A");
    driver.frames(5);
    EXPECT_TRUE(game.posts_read[68]);
}

TEST(Terminal, AnEmptyRowPlaysNothing) {
    AtList driver("obj_music_player");
    driver.press("UP");
    driver.press("A");
    EXPECT_FALSE(chosen_track());
}

TEST(Terminal, PlaysOnlyMusicThatSheHas) {
    constexpr int last_pack = 75;
    AtList driver("obj_music_player");
    for (const bool hers : {false, true}) {
        flag(last_pack) = hers;
        driver.press("A");
        driver.frames(5);
        EXPECT_EQ(bool(chosen_track()), hers);
    }
}

TEST(Terminal, BeginsNoMissionTwice) {
    AtList driver("obj_missions", 144);
    for (const Quest& one : missions()) {
        one.post.hangs.make_true();
        flag(one.flag) = one.done;
    }
    for (const Quest& one : missions()) {
        driver.press("A");
        driver.frames(5);
        if (talking()) driver.talk();
        driver.frames(8);
        EXPECT_TRUE(is_done(one)) << text(one.post.title);
        driver.press("DOWN");
    }
}

// After a press, a terminal ignores keys for a few frames. That holds for all its lists.
TEST(Terminal, HearsKeysOnlyWhileTheListStands) {
    Playthrough driver;
    driver.room("rm_15_vss_floor_1", 1200, 276);
    driver.frames(70);
    driver.press("A");
    driver.frames(1);
    ASSERT_TRUE(talking());
    const auto& terminal = static_cast<ListTerminal&>(*first("obj_mondralpedia"));
    const auto deaf_frames = [&] {  // frames from the press that closes the text box until an arrow moves the cursor
        while (talking()) driver.press("A", 1);
        int frames = 0;
        for (const int row = terminal.row; terminal.row == row && frames < 20; ++frames) {
            driver.hold("DOWN");
            driver.frames(1);
            driver.release("DOWN");
        }
        return frames;
    };
    EXPECT_EQ(deaf_frames(), 2);
    driver.press("A", 1);
    EXPECT_FALSE(talking());
    driver.frames(1);
    EXPECT_TRUE(talking());
    EXPECT_EQ(deaf_frames(), 3);
    driver.press("B", 3);
    EXPECT_EQ(driver.get("mode"), "0");
}

// No text of the menus is wider than its place, in any language.
TEST(Words, OfTheMenusFit) {
    Playthrough driver;
    struct Place {
        int text;
        double width;  // px
    };
    std::vector<Place> places = {{7643, 96},  {7644, 96},   {7645, 96},  {7794, 56}, {7796, 56},  {7797, 56},
                                 {12390, 56}, {7804, 56},   {7805, 56},  {9698, 60}, {10196, 62}, {9699, 62},
                                 {10209, 30}, {10210, 36},  {10200, 17}, {9713, 41}, {9675, 34},  {9756, 38},
                                 {9735, 38},  {9724, 45},   {9725, 45},  {9726, 70}, {9723, 100}, {9757, 60},
                                 {7793, 56},  {910001, 56}, {10428, 84}, {9709, 84}, {9684, 200}, {7806, 32}};
    for (int chapter = 1839; chapter <= 1843; ++chapter) places.push_back({chapter, 57});
    for (const int label : {9739, 9740, 9741, 10303, 9743, 10305, 9738, 12305, 10306, 8452, 9736, 9737})
        places.push_back({label, 90});
    for (const int value : {10307, 10308, 10309, 10310, 9749, 9750, 10432, 10433, 10434, 12306, 12308, 12309})
        places.push_back({value, 96});
    for (int cell = 0; cell < item_cells; ++cell) places.push_back({item_name(cell), 90});  // see label_within()
    for (const int kind : {9700, 10293, 9701}) places.push_back({kind, 58});
    for (const auto& [id, words] : texts_of(english))
        if ((id >= 9577 && id <= 9650) || (id >= 12126 && id <= 12135)) places.push_back({id, 112});  // about enemies
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        const Font &letters = font(Letters::small), &title = language == japanese  ? letters
                                                             : language == english ? font(Letters::heading)
                                                                                   : font(Letters::tall);
        for (const Place& one : places) {
            ASSERT_TRUE(texts_of(language).contains(one.text)) << one.text;
            EXPECT_LE(letters.width(text(one.text)) * layout().xscale, one.width) << text(one.text);
        }
        constexpr int station = 9655, loot_area = 9670;  // names that share their line with a picture of a ring
        for (const int name : {9653, 9654, 9655, 9656, 9657, 9658, 9659, 9660, 9661,  9662,  9663, 9664,
                               9665, 9666, 9667, 9668, 9669, 9670, 9671, 9805, 11058, 11062, 11064})
            EXPECT_LE(title.width(text(name)) * (language == japanese ? layout().xscale : 1),
                      name == station || name == loot_area ? 77 : 113)
                << text(name);
        for (int cell = 0; cell < item_cells; ++cell) {
            const auto lines = letters.wrap(text(item_description(cell)), layout().items_width);
            EXPECT_LE(lines.size(), 4u) << text(item_description(cell));
        }
    }
}
// No key, icon or panel covers a word of the menus. That can only be seen in the picture,
// so the test looks at its pixels.
TEST(Words, OfTheMenusLieUnderNothing) {
    for (const char* language : {"0", "1", "2", "3"}) {
        Playthrough driver;
        driver.set("language", language);
        driver.room("rm_16_vss_floor_2", 976, 270);
        driver.frames(70);
        game.dereze_here = true;
        game.bytes = game.skill_points = game.astrotech = 999999;
        for (Member& one : game.party) one = largest_member;
        for (int cell = 0; cell < item_cells; ++cell) stock(cell) = 999;
        for (const int seen : sightings()) flag(seen) = 3;
        for (auto& of_one : game.skill_level) of_one.fill(1);
        for (SupportSkill& card : game.support) card.owned = true;
        flag(111) = 1;  // the first combo of the codex
        const auto look = [&](const std::string& page) {
            driver.frames(60);
            ASSERT_EQ(driver.get("page"), page);
            EXPECT_EQ(cut_words(), "") << page << ", language " << language;
        };
        const auto keys = [&](std::initializer_list<const char*> all) {
            for (const char* key : all) driver.press(key);
        };
        keys({"B"});
        while (hint.shown) keys({"A"});  // closes Viriv's card about skill points
        keys({"B"});
        ASSERT_TRUE(driver.until("mode", "0", 60));
        for (settings.controls_guide = 0; settings.controls_guide < 3; ++settings.controls_guide) {
            keys({"B", "UP", "UP", "UP"});
            look("list");
            keys({"A"});
            look("skills");
            keys({"UP", "A"});
            look("active");
            keys({"B", "DOWN", "A"});
            look("support");
            keys({"B", "B", "DOWN", "A"});
            look("items");
            keys({"B", "DOWN", "A", "UP", "UP", "UP"});
            for (int section = 0; section < 4; ++section) {
                keys({"A"});
                look("codex");
                keys({"B", "DOWN"});
            }
            keys({"B", "DOWN", "A"});
            look("options");
            keys({"B", "B"});
            ASSERT_TRUE(driver.until("mode", "0", 60));
        }
    }
}
TEST(Words, OfTerminalHintsAndFindsFitTheTextBox) {
    Playthrough driver;
    for (const int language : {english, spanish, portuguese, japanese}) {
        settings.language = language;
        for (const char* file : {"objectives", "terminal", "items"}) {
            static constexpr const char* folders[] = {"en", "es", "pt", "ja"};
            std::ifstream in(fs::path(game_folder()) / "content/texts" / folders[language] /
                             (std::string(file) + ".txt"));
            int count = 0;
            for (std::string line; std::getline(in, line);) {
                const auto tab = line.find('\t');
                if (tab == line.npos) continue;
                ++count;
                EXPECT_LE(TextBox::lines(line.substr(tab + 1)).size(), 3u) << line;
            }
            EXPECT_GT(count, 80) << file;
        }
    }
}
