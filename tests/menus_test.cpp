#include <fstream>

#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "runtime/device.h"
#include "runtime/files.h"
#include "runtime/storage.h"
#include "save/slots.h"
#include "support.h"

namespace fs = std::filesystem;

namespace {
void at_title(Driver& driver) {
    driver.press("A");
    ASSERT_TRUE(driver.until("menu", "title", 1200));
}
// In front of a save station, free to walk.
void at_station(Driver& driver) {
    driver.room("rm_13_vss_east_dock", 392, 240);
    driver.frames(70);
    driver.press("A");
    ASSERT_EQ(driver.get("mode"), "2");
    driver.frames(4);
    ASSERT_TRUE(talking());
}
}

TEST(Title, NewGameSaveAndContinueByKeys) {
    Playthrough driver;
    at_title(driver);
    driver.press("A");  // nothing is saved: the cursor stands on "New game"
    ASSERT_TRUE(driver.until("room", "rm_vivizavaru_main", 300));
    at_station(driver);
    driver.talk();
    driver.frames(5);
    driver.press("A");
    ASSERT_EQ(look_at(1).state, Slot::used);

    driver.press("insert", 61);  // back to the title
    ASSERT_TRUE(driver.until("room", "titlescreen", 1200));
    driver.press("A");
    EXPECT_EQ(driver.get("menu"), "slots");
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "title");
    driver.press("A");
    driver.press("A");
    ASSERT_TRUE(driver.until("room", "rm_13_vss_east_dock", 100));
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
    EXPECT_EQ(settings.controls_guide, 2);
}

TEST(Options, ChangeAndSurvive) {
    Playthrough driver;
    at_title(driver);
    driver.press("DOWN");
    driver.press("A");
    for (int i = 0; i < 3; ++i) driver.press("LEFT");
    EXPECT_NEAR(settings.music_volume, 0.7, 1e-9);
    for (int i = 0; i < 12; ++i) driver.press("LEFT");
    EXPECT_EQ(settings.music_volume, 0);
    for (int i = 0; i < 3; ++i) driver.press("DOWN");
    driver.press("RIGHT");
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "options") << "the change of letters goes on first";
    driver.frames(70);
    EXPECT_EQ(settings.language, spanish);
    driver.press("B");
    EXPECT_EQ(driver.get("menu"), "title");
    settings = {};
    load_settings();
    EXPECT_EQ(settings.language, spanish);
    EXPECT_EQ(settings.music_volume, 0);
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
    driver.talk();
    driver.frames(5);
    driver.press("A");
    EXPECT_EQ(look_at(1).state, Slot::damaged) << "asked, not written";
    driver.press("B");
    driver.press("A");
    EXPECT_EQ(look_at(1).state, Slot::damaged);
    driver.press("A");
    EXPECT_EQ(look_at(1).state, Slot::used);
    driver.frames(6);

    const std::string before = files::read(driver.storage() / "savedata.sav");
    fs::create_directory(driver.storage() / "savedata.sav.new");  // nothing can be written beside it
    driver.press("A");
    EXPECT_EQ(driver.get("playing.snd_buzzer"), "1");
    EXPECT_EQ(files::read(driver.storage() / "savedata.sav"), before);
    driver.frames(6);
    driver.press("B");
    driver.frames(10);
    EXPECT_EQ(driver.get("mode"), "0");
}

TEST(Station, NoStillRefreshesAndGivesTheHeroineBack) {
    Playthrough driver;
    driver.room("rm_13_vss_east_dock", 392, 240);
    driver.frames(70);
    game.party[0].hp = 3;
    driver.press("A");
    driver.frames(4);
    driver.talk("2");
    driver.frames(15);
    EXPECT_EQ(game.party[0].hp, 100);
    EXPECT_EQ(driver.get("mode"), "0");
    EXPECT_EQ(look_at(1).state, Slot::empty);
}
