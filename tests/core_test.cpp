#include <sys/resource.h>

#include <csignal>
#include <fstream>
#include <iostream>

#include "core/audio.h"
#include "core/condition.h"
#include "core/controller.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/settings.h"
#include "core/state.h"
#include "menus/start.h"
#include "painting/paint.h"
#include "runtime/log.h"
#include "support.h"

TEST(Boot, ComesToTheTitleByItself) {
    Playthrough driver;
    driver.frames(30);
    EXPECT_EQ(driver.get("room"), "rm_start_transition");
    driver.frames(1);
    EXPECT_EQ(driver.get("room"), "rm_splash");
    EXPECT_FALSE(first("obj_splash")->visible) << "not before the sounds are there";
    driver.frames(2);
    EXPECT_TRUE(first("obj_splash")->visible);
    driver.frames(288 - 3 - 1);
    EXPECT_TRUE(exists("obj_brightfen_games"));
    driver.frames(1);
    EXPECT_FALSE(exists("obj_brightfen_games")) << "the logo goes in frame 288";
    EXPECT_TRUE(driver.until("room", "titlescreen", 3));
    EXPECT_TRUE(driver.until("playing.mus_orbivane", "1", 15));
}

TEST(Boot, ALogoCanBeSkipped) {
    Playthrough driver;
    driver.frames(40);
    driver.press("A", 1);
    EXPECT_TRUE(driver.until("room", "titlescreen", 50));
}

TEST(Reset, TakesEverybodyDownAndStartsOver) {
    Playthrough driver;
    driver.room("rm_22_oceanus", 400, 400);  // this room's music plays in every mode of the game
    driver.set("language", "1");
    hint.show(12);
    driver.frames(10);
    ASSERT_TRUE(playing("mus_oceanus"));
    driver.hold("insert");
    driver.frames(59);
    driver.release("insert");
    driver.frames(5);
    ASSERT_EQ(driver.get("room"), "rm_22_oceanus") << "a frame too short";
    driver.hold("insert");
    driver.frames(60);
    EXPECT_FALSE(playing("mus_oceanus")) << "silence in the same frame";
    driver.frames(1);
    EXPECT_EQ(driver.get("room"), "rm_game_reset");
    for (const char* name :
         {"obj_control", "obj_char_player", "obj_camera", "obj_cutscene_control", "obj_music_controller"})
        EXPECT_FALSE(exists(Kind::find(name))) << name;
    EXPECT_TRUE(driver.until("room", "titlescreen", 500));
    EXPECT_FALSE(exists("obj_game_reset"));
    EXPECT_EQ(settings.language, spanish) << "the settings were saved first";
    start_game(0);
    driver.frames(2);
    EXPECT_TRUE(exists("obj_char_player"));
    EXPECT_LE(game.story, 1);
    EXPECT_FALSE(hint.shown) << "a card of the old game";
}

TEST(Reset, WinsOverASceneThatChangesTheRoom) {
    Playthrough driver;
    driver.room("rm_22_oceanus", 400, 400);
    driver.hold("insert");
    driver.frames(60);
    go_to("rm_24_copernicus");  // in the same frame in which the game begins to reset
    EXPECT_TRUE(driver.until("room", "titlescreen", 500));
}

TEST(Clock, CountsHoursAndStopsAt999) {
    Playthrough driver;
    driver.room("rm_66_vss_space", 100, 100);
    struct Case {
        double hours, minutes, then_hours, then_minutes;
    };
    for (const Case c :
         {Case{0, 0, 0, 1}, {3, 59, 4, 0}, {999, 59, 999, 59}, {999, 75, 999, 59}}) {  // 75 minutes: a damaged file
        controller->clock_frames = 3598;
        flag(flags::play_hours) = c.hours;
        flag(flags::play_minutes) = c.minutes;
        driver.frames(1);
        EXPECT_EQ(flag(flags::play_minutes), std::min(c.minutes, 59.0));
        driver.frames(1);
        EXPECT_EQ(flag(flags::play_hours), c.then_hours);
        EXPECT_EQ(flag(flags::play_minutes), c.then_minutes);
        EXPECT_EQ(controller->clock_frames, 0);
    }
}

TEST(Arrival, HoldsTheGameForSixtyFrames) {
    Playthrough driver;
    driver.room("rm_66_vss_space", 100, 100);
    driver.frames(5);
    controller->arriving = true;
    driver.frames(1);
    EXPECT_EQ(driver.get("mode"), "2");
    driver.frames(59);
    EXPECT_EQ(driver.get("mode"), "2");
    driver.frames(1);
    EXPECT_EQ(driver.get("mode"), "0");
}

TEST(Conditions, InTheWordsOfMaps) {
    Stage stage;
    game.story = 41;
    flag(12) = 2;
    struct Case {
        const char* words;
        bool holds;
    };
    const Case cases[] = {
        {"story 41", true},      {"story 40", false},  {"story 31-32/41-42", true},    {"story 31-32/42-", false},
        {"story -60", true},     {"story -40", false}, {"story 115-", false},          {"story 41-", true},
        {"flag 12 1-2", true},   {"flag 12 0", false}, {"flag 13 0, flag 12 2", true}, {"story 41, flag 12 3", false},
        {"flag 99999 1", false},
    };
    for (const Case& c : cases) {
        EXPECT_EQ(condition_holds(c.words), c.holds) << c.words;
        const Game before = game;
        for (const Condition& one : conditions(c.words)) {
            one.make_true();
            EXPECT_TRUE(one.holds() || std::string(c.words).find("99999") != std::string::npos) << c.words;
            game = before;
        }
    }
    game.story = 0;
    for (const std::string slip :
         {"weather 3", "story", "story x", "story -", "story 0 -9", "flag 13", "flag x 0", "story 0, flag 13 O",
          "room nowhere", "story 0-, story -5", "room rm_32_tycho, room rm_38_sewer",
          "flag 1 0, flag 2 0, flag 3 0, flag 4 0, flag 5 0, flag 6 0, flag 7 0, flag 8 0"}) {
        EXPECT_FALSE(condition_holds(slip)) << slip;
        EXPECT_NE(last_log().find(": " + slip), std::string::npos) << slip;
    }
}

TEST(Tables, ASecondRegistrationStopsTheGameAtItsStart) {
    prepare_game(game_folder());
    EXPECT_EXIT((Types{{.kind = "obj_char_player"}}, stop_for_mistakes()), testing::ExitedWithCode(1),
                "obj_char_player is registered twice: .*overworld/heroine.cpp and ");
}

TEST(Settings, DamagedValuesFallBackOneByOne) {
    Stage stage;
    system_language = "es";
    struct Case {
        const char *what, *lines;
        Settings expected;
    };
    const Settings quiet{.music_volume = 0, .sfx_volume = 0, .voice_volume = 0, .window_scale = 1};
    auto changed = [&](auto change) {
        Settings one = quiet;
        change(one);
        return one;
    };
    const Case cases[] = {
        {"no file", nullptr, {.language = spanish}},
        {"no section", "language=3\n", {.language = spanish}},
        {"an empty file", "", {.language = spanish}},
        {"no keys: English and silent, whatever the system speaks", "[osettings]\nother=1\n", quiet},
        {"beyond every list", "[osettings]\ncontrols_guide=7\nlanguage=-2\nfullscreen=1e300\nprevious_controller=-5\n",
         quiet},
        {"volumes are clamped, words are as on a first start",
         "[osettings]\nmusic_volume=9\nsfx_volume=-1\nvoice_volume=loud\nlanguage=\"3.000000\"\n",
         changed([](Settings& s) {
             s.music_volume = s.voice_volume = 1;
             s.language = japanese;
         })},
        {"not a number", "[osettings]\nmusic_volume=nan\nsfx_volume=0.5\nwindow_scale=9\n", changed([](Settings& s) {
             s.music_volume = 1;
             s.sfx_volume = 0.5;
             s.window_scale = 2;
         })},
    };
    const auto values = [](const Settings& s) {
        return std::vector<double>{
            double(s.controls_guide), double(s.language),   s.music_volume,         s.sfx_volume,
            s.voice_volume,           double(s.fullscreen), double(s.window_scale), double(s.previous_controller)};
    };
    for (const Case& c : cases) {
        if (c.lines) std::ofstream(stage.storage() / "osettings.sav") << c.lines;
        settings = start_settings();
        load_settings();
        EXPECT_EQ(values(settings), values(c.expected)) << c.what;
    }
    settings = {2, portuguese, 0.30000000000000004, 0.1, 1, 0, 2, 5};
    const Settings before = settings;
    ASSERT_TRUE(save_settings());
    settings = {};
    load_settings();
    EXPECT_EQ(values(settings), values(before));
}

TEST(Settings, AFullDiskKeepsTheOldOnes) {
    Stage stage;
    settings.sfx_volume = 0.5;
    ASSERT_TRUE(save_settings());
    rlimit old{};
    ::getrlimit(RLIMIT_FSIZE, &old);
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    const rlimit full{20, old.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &full);
    settings.sfx_volume = 1;
    const bool saved = save_settings();
    ::setrlimit(RLIMIT_FSIZE, &old);
    std::signal(SIGXFSZ, handler);
    std::cerr.clear();  // if the log goes to a file, the limit has stopped it as well
    EXPECT_FALSE(saved);
    EXPECT_NE(last_log().find("osettings.sav"), std::string::npos);
    load_settings();
    EXPECT_EQ(settings.sfx_volume, 0.5);
}
