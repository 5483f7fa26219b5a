#include "core/flags.h"
#include "core/later.h"
#include "core/state.h"
#include "menus/start.h"
#include "overworld/heroine.h"
#include "recorded.h"
#include "runtime/storage.h"
#include "save/slots.h"
#include "support.h"

// What saved games keep, in files of tests/recorded that begin with "saves".
namespace {
std::string without_number(std::string key) {
    while (key.back() >= '0' && key.back() <= '9') key.pop_back();
    return key;
}
// What saved games keep, and Witness does not tell of.
std::string other_values() {
    const Member &zorar = game.party[her], &dereze = game.party[him];
    std::ostringstream all;
    all << game.chapter << ' ' << game.room_number << ' ' << game.x << ' ' << game.y << ' ' << game.walk_layer << ' '
        << game.rock_talks << ' ' << game.trash_talks << ' ' << game.dog_talks << ' ' << game.tiles_reversed << ' '
        << game.suit_on << ' ' << game.reserved[0] << ' ' << game.reserved[1] << ' ' << game.reserved[2] << ' '
        << zorar.exp_max << ' ' << dereze.exp_max << ' ' << game.slot << ' ' << game.camera_speed << ' '
        << game.combo_meter_max << ' ' << zorar.shields_max << ' ' << zorar.shields_start << ' ' << dereze.shields_max
        << ' ' << dereze.shields_start;
    return all.str();
}
}

TEST(Recorded, SavesNewGame) {
    RecordedFile all("saves_new_game");
    Playthrough run;
    game = Game::fresh();
    ASSERT_TRUE(save_game(1));
    std::map<std::string, std::string> keys;
    for (const auto& [key, value] : storage::read("savedata.sav", "Save1").values)
        if (value != 0) keys[without_number(key)] += ' ' + key.substr(without_number(key).size()) + '=' + brief(value);
    for (const auto& [key, values] : keys) all.add(key, values.substr(1));
    all.add("other values", other_values());
    Witness witness;
    game = {};
    witness.told();
    enter_now("rm_splash");
    start_game(0);
    run.frames(2);
    all.add("begun", witness.told() + "; at " + brief(heroine->x) + ' ' + brief(heroine->y) + "; " + other_values());
}

TEST(Recorded, SavesEveryValue) {
    RecordedFile all("saves_values");
    Playthrough run;
    run.room("rm_24_copernicus", 700.25, 650.5);
    int number = 2;
    game.chapter = 3;
    game.story = 95;
    for (int* value :
         {&game.objective, &game.bytes, &game.skill_points, &game.astrotech, &game.moon_panels, &game.rock_talks,
          &game.trash_talks, &game.dog_talks, &game.party[her].level, &game.party[him].level, &game.party[her].exp,
          &game.party[him].exp, &game.party[her].shield_boosters, &game.party[him].shield_boosters})
        *value = ++number;
    for (double& value : game.reserved) value = ++number;
    for (Member& one : game.party) one.hp_max = one.hp = ++number * 10, one.sp_max = one.sp = ++number * 10;
    for (double& value : game.items) value = ++number;
    for (std::size_t i = 1; i < game.flag.size(); ++i) game.flag[i] = game.pickup[i] = 1 + i % 2;
    for (std::size_t i = 1; i < game.posts_read.size(); ++i) game.posts_read[i] = i % 3 == 0;
    for (auto& levels : game.skill_level)
        for (int& level : levels) level = ++number % 5;
    for (SupportSkill& one : game.support) one = {number % 2 == 0, number % 3 == 0, 1 + ++number % 5};
    game.viriv_here = game.dereze_here = game.suit_owned = game.suit_on = game.tiles_reversed = true;
    game.walk_layer = walk_layers::ground;
    Witness witness;
    all.add("before", other_values());
    ASSERT_TRUE(save_game(1));
    const Game before = game;
    for (const bool settles : {false, true}) {
        game = before;
        witness.told();
        game = Game::fresh();
        ASSERT_TRUE(settles ? load_game(1) : read_game(1));
        all.add(settles ? "loaded" : "read", witness.told() + "; " + other_values());
    }

    // Each key with a number that is too low, too high, no whole number, or missing.
    std::map<std::string, std::string> becomes;
    for (const double wrong : {-1e12, 1e12, 0.5, 0.0}) {
        ASSERT_TRUE(save_game(1));
        Ini ini = storage::read("savedata.sav", "Save1");
        for (auto& [key, value] : ini.values)
            if (key != "story" && key != "stats_zorar_level" && key != "stats_zorar_hp_max" && key != "slot_zorar" &&
                key != "global.support_skill29")
                value = wrong;
        if (wrong == 0) std::erase_if(ini.values, [](const auto& one) { return one.second == 0; });
        ASSERT_TRUE(storage::write("savedata.sav", ini));
        game = Game::fresh();
        ASSERT_TRUE(read_game(1));
        heroine->x = game.x;
        heroine->y = game.y;
        ASSERT_TRUE(save_game(2));
        std::map<std::string, std::string> now;
        for (const auto& [key, value] : storage::read("savedata2.sav", "Save2").values) {
            std::string& known = now[without_number(key)];
            if ((' ' + known + ' ').find(' ' + brief(value) + ' ') == known.npos) known += brief(value) + ' ';
        }
        for (const auto& [key, value] : now) becomes[key] += "| " + value;
    }
    for (const auto& [key, values] : becomes) all.add(key, values.substr(2));
}

TEST(Recorded, SavesSettle) {
    RecordedFile all("saves_settle");
    Playthrough run;
    run.room("rm_24_copernicus", 700, 650);
    Witness witness;
    const auto settle = [&](const std::string& what) {
        flags::mend(game.flag);
        game.moon_panels = 6;
        ASSERT_TRUE(save_game(1));
        witness.told();
        game = Game::fresh();
        ASSERT_TRUE(load_game(1));
        all.add(what, witness.told());
    };
    for (const int story : {0, 1, 13, 14, 28, 29, 47, 48, 111, 112, 143, 144})
        for (const int value : {0, 1, 2}) {
            game = Game::fresh();
            game.story = story;
            game.flag.fill(value);
            game.pickup.fill(value);
            settle("story " + std::to_string(story) + ", flags " + std::to_string(value));
        }
    using namespace flags;
    constexpr int box_with_letter = 408;
    for (const int number : {int{suit_bought}, int{lens_bought}, int{badge_quest}, int{badge_found}, int{coil_bought},
                             int{ship_part_shown}, int{mine_key}, int{bandits_beaten}, int{lost_crates},
                             int{panels_given}, int{pass_paid}, box_with_letter})
        for (const int value : {1, 2}) {
            game = Game::fresh();
            game.story = 14;
            (number == box_with_letter ? game.pickup : game.flag)[static_cast<std::size_t>(number)] = value;
            settle((number == box_with_letter ? "pickup " : "flag ") + std::to_string(number) + ' ' +
                   std::to_string(value));
        }
}

// Where a game goes on that was saved in a room where none can begin, and in some of the others.
TEST(Recorded, SavesPlaces) {
    RecordedFile all("saves_places");
    for (const int story : {20, 100}) {
        Playthrough run;
        run.room("rm_24_copernicus", 700, 650);
        for (int number = 0; number < 100; ++number) {
            if (later.can_begin(number) && number % 10 != 3) continue;
            game.story = story;
            game.room_number = number;
            heroine->x = 400;
            heroine->y = 300;
            ASSERT_TRUE(save_game(1));
            start_game(1);
            run.frames(1);
            all.add("story " + std::to_string(story) + ", room " + std::to_string(number),
                    room().text() + ' ' + brief(heroine->x) + ' ' + brief(heroine->y));
        }
    }
}

TEST(Recorded, SavesFlagLimits) {
    RecordedFile all("saves_flag_limits");
    std::map<int, std::vector<int>> most;
    std::vector<double> flags(last_flag + 1);
    for (int number = 1; number <= last_flag; ++number) {
        const auto allowed = [&](double value) {
            flags[static_cast<std::size_t>(number)] = value;
            const bool all_right = flags::mend(flags) == 0;
            flags[static_cast<std::size_t>(number)] = 0;
            return all_right;
        };
        if (allowed(5000)) continue;
        int highest = 700;
        while (!allowed(highest)) --highest;
        most[highest].push_back(number);
        EXPECT_FALSE(allowed(-1) || allowed(0.5)) << number;
    }
    for (const auto& [highest, numbers] : most) {
        std::string list;
        for (const int number : numbers) list += ' ' + std::to_string(number);
        all.add("at most " + std::to_string(highest), list.substr(1));
    }
}
