#include "network/run.h"

#include <set>

#include "battle/engine/prompt.h"
#include "core/audio.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/settings.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "diving.h"
#include "driver/player.h"
#include "examine/music_player.h"
#include "network/avatar.h"
#include "network/levels.h"
#include "network/viruses.h"
#include "overworld/heroine.h"
#include "painting/frame.h"
#include "painting/pictures.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "written.h"

namespace {
// ---- every network, played by a simulated player

class NetworkLevel : public ::testing::TestWithParam<int> {};
TEST_P(NetworkLevel, IsClearedByQuickPlayersMostlyAndBySlowOnesOften) {
#ifdef __SANITIZE_ADDRESS__
    constexpr int runs = 2;  // this sanitizer makes the game ten times slower
#else
    constexpr int runs = 10;
#endif
    for (const auto& [reaction, enough] : {std::pair{0.25, runs * 9 / 10}, std::pair{0.4, runs * 7 / 10}}) {
        int won = 0;
        for (int seed = 1; seed <= runs; ++seed) {
            Diving game(GetParam(), static_cast<std::uint64_t>(seed));
            const Dived how = dive(reaction, static_cast<std::uint64_t>(seed));
            EXPECT_TRUE(how.over) << "seed " << seed << " never ends";
            won += how.won;
            EXPECT_EQ(best_time(GetParam()).frames > 0, how.won);
        }
        EXPECT_GE(won, enough) << "with a reaction of " << reaction << " s";
    }
}
TEST_P(NetworkLevel, LetsNobodyPastWhatIsShut) {
    Diving game(GetParam());
    // First mark every place that Viriv can get to while all doors are shut. Then let her move at random: she must
    // never leave these places.
    constexpr int grid = 2;  // px between two places
    const Vec size = room_size();
    const int columns = static_cast<int>(size.x) / grid + 1, rows = static_cast<int>(size.y) / grid + 1;
    const auto at = [&](Vec where) {
        return static_cast<int>(where.y / grid + 0.5) * columns + static_cast<int>(where.x / grid + 0.5);
    };
    std::vector<char> reached(static_cast<std::size_t>(columns * rows));
    std::vector<int> queue{at({avatar->x, avatar->y})};
    reached[static_cast<std::size_t>(queue[0])] = 1;
    for (std::size_t i = 0; i < queue.size(); ++i)
        for (const int way : {-1, 1, -columns, columns}) {
            const int next = queue[i] + way;
            char& mark = reached[static_cast<std::size_t>(next)];
            if (mark || blocked(*avatar, next % columns * grid, next / columns * grid, "obj_wall_base")) continue;
            mark = 1;
            queue.push_back(next);
        }
    for (const Kind moves : {Kind("obj_network_warp4"), Kind("obj_network_interact_1"), Kind("obj_network_interact_2"),
                             Kind("obj_network_interact_3"), Kind("obj_network_interact_4"),
                             Kind("obj_network_interact_5"), Kind("obj_n2_switch1")})
        destroy_all(moves);
    avatar->pace = 5;  // px in a frame, her highest speed
    Random dice;
    unsigned keys = 0;
    for (int i = 0; i < 8000; ++i) {
        if (i % 12 == 0) keys = static_cast<unsigned>(dice.bits()) & 15;
        run->lives = 3;
        step(keys);
        const int here = at({avatar->x, avatar->y});
        bool known = false;
        for (const int near : {0, -1, 1, -columns, columns, -columns - 1, -columns + 1, columns - 1, columns + 1})
            known |= reached[static_cast<std::size_t>(here + near)] != 0;
        ASSERT_TRUE(known) << "frame " << i << " at " << avatar->x << " " << avatar->y;
    }
}
TEST_P(NetworkLevel, NoButtonHidesAWord) {
    Diving dive(GetParam());
    Painter painter;
    pixman_image_t* panel = picture(run->look.panel.english, 0, 0xffffff);  // this picture contains the English words
    constexpr std::uint32_t letters = 0xfff8f9f4;
    int seen = 0;
    for (settings.controls_guide = 0; settings.controls_guide < 3; ++settings.controls_guide) {
        for (settings.language = english; settings.language <= japanese; ++settings.language)
            EXPECT_EQ(cut_words(), "") << "language " << settings.language;
        settings.language = english;
        draw_frame(painter);
        int hidden = 0;
        for (int y = 166; y < 180; ++y)
            for (int x = 0; x < 121; ++x)
                if (pixman_image_get_data(panel)[y * pixman_image_get_stride(panel) / 4 + x] == letters) {
                    ++seen;
                    hidden += painter.pixels()[(4 * y + 2) * Painter::width + 4 * x + 2] != letters;
                }
        EXPECT_EQ(hidden, 0) << "buttons " << settings.controls_guide;
    }
    EXPECT_GT(seen, 100);
}

INSTANTIATE_TEST_SUITE_P(Networks, NetworkLevel, ::testing::Range(1, 8));

// ---- rules

TEST(Networks, ShotsFlyFarUpAndDownAndHalfAsFarElsewhere) {
    const struct {
        const char* way;
        int frames;
        double x, y;
    } cases[] = {{"UP", 48, 0, -144}, {"DOWN", 48, 0, 144}, {"LEFT", 24, -72, 0}, {"RIGHT", 24, 72, 0}};
    for (const auto& one : cases) {
        Diving game(6);
        game.put(800, 544);
        destroy_all("network_enemy");
        destroy_all("obj_item_box");
        game.fire(one.way);
        const Handle shot = all("network_shot").at(0);
        Vec last;
        int flown = 0;
        for (; shot && flown < 100; ++flown) {
            last = {shot->x, shot->y};
            game.frames(1);
        }
        EXPECT_NEAR(last.x - 800, one.x, 3.1) << one.way;
        EXPECT_NEAR(last.y - 538, one.y, 3.1) << one.way;
        EXPECT_EQ(viriv->shots, 0);
    }
    Diving game(6);  // there can be only two of her shots at once, and three with more power
    game.put(700, 560);
    for (int i = 0; i < 3; ++i) game.press("A", 1);
    EXPECT_EQ(count("network_shot"), 2);
    run->power = 2;
    game.press("A", 1);
    EXPECT_EQ(count("network_shot"), 3);
}

TEST(Networks, DoorsOpenToEnoughPowerAndFirewallsForAmmunition) {
    const struct {
        int number;
        double x, y;
        const char* way;
        Kind what;
        int power, ammunition, left;
        bool opens;
    } cases[] = {{1, 550, 320, "RIGHT", "obj_network_door", 1, 10, 10, true},
                 {1, 410, 320, "LEFT", "obj_network_door", 1, 10, 10, false},
                 {1, 410, 320, "LEFT", "obj_network_door", 2, 10, 10, true},
                 {3, 770, 288, "RIGHT", "obj_firewall3", 1, 2, 2, false},
                 {3, 770, 288, "RIGHT", "obj_firewall3", 1, 3, 0, true},
                 {3, 610, 288, "LEFT", "obj_firewall1", 1, 2, 1, true},
                 {3, 640, 270, "UP", "obj_ammo2", 1, 2, 0, true}};
    for (const auto& one : cases) {
        Diving game(one.number);
        run->power = one.power;
        run->ammunition = one.ammunition;
        game.put(one.x, one.y);
        const int before = count(one.what);
        game.fire(one.way);
        game.frames(90);
        EXPECT_EQ(before - count(one.what), one.opens) << one.what.text() << " " << one.power << " " << one.ammunition;
        EXPECT_EQ(run->ammunition, one.left);
        EXPECT_EQ(viriv->shots, 0);
    }
}

TEST(Networks, ABoxHoldsWhatItsMapSays) {
    Diving game(6);
    for (const Handle box : all("obj_item_box")) {
        const bool power = box->setting("item_type") == 2;
        const Kind inside = power ? Kind("obj_busterup6") : Kind("obj_extralife6");
        const int before = count(inside);
        for (int hit = 0; hit < 4; ++hit) {
            ++viriv->shots;
            create(run->level->shot, box->x, box->y);
            game.frames(2);
        }
        EXPECT_EQ(count(inside), before + 1) << (power ? "power" : "a life");
    }
    for (const int size : {0, 1, 2}) {
        const int before = run->ammunition;
        create("obj_ammo", avatar->x, avatar->y)->frame = size;
        game.frames(2);
        EXPECT_EQ(run->ammunition, before + 3 + size);
    }
}

TEST(Networks, AnArenaClosesBehindHerUntilItsGuardFalls) {
    Diving game(3);
    auto* guard = static_cast<Virus*>(first("obj_virus3_2"));
    guard->struck();
    EXPECT_EQ(guard->hp, 16) << "it sleeps until then";
    game.put(737, 680);
    game.frames(2);
    EXPECT_EQ(avatar->y, 722);
    EXPECT_FALSE(exists("obj_network_interact_2")) << "the other way in is shut, too";
    const auto both_shut = [&] {
        return blocked(*avatar, 576, 800, "obj_wall_base") && blocked(*avatar, 736, 680, "obj_wall_base");
    };
    EXPECT_TRUE(both_shut()) << "from the first frame on";
    run->lives = 100;
    game.frames(40);
    EXPECT_EQ(run->arenas[2], Arena::closed);
    run->power = 16;
    first("obj_virus3_2") ? static_cast<Virus*>(first("obj_virus3_2"))->struck() : void();
    game.frames(40);
    EXPECT_FALSE(blocked(*avatar, 576, 800, "obj_wall_base") || blocked(*avatar, 736, 680, "obj_wall_base"));
    EXPECT_EQ(run->ending, Outcome::none) << "three are left";
}

TEST(Networks, AWormLooksAtHerAndIsAsLargeAsItsMapSays) {
    Diving game(4);
    Instance& worm = *first("obj_virus4_1");
    worm.xscale = worm.yscale = 2;
    for (const double side : {-1, 1}) {
        game.put(worm.x + side * 60, worm.y);
        game.frames(2);
        EXPECT_EQ((Vec{worm.xscale, worm.yscale}), (Vec{2 * side, 2}));
    }
}
TEST(Networks, AGuardCanFallWithoutATrapWithoutABarrierAndBesideAnother) {
    const auto falls = [](Instance& it) {
        run->power = 100;
        static_cast<Virus&>(it).struck();
        return !it.alive();
    };
    {
        Diving game(1);
        EXPECT_TRUE(falls(*create("obj_virus3_1", 300, 300))) << "no trap lies here";
    }
    Diving game(3);
    Instance &one = *first("obj_virus3_1"), &other = *create("obj_virus3_1", one.x, one.y);
    destroy_all("obj_firewall_x1");
    const Instance& trap = *first("obj_network_interact_1");
    game.put(trap.x, trap.y);
    game.frames(2);
    EXPECT_TRUE(falls(one)) << "nothing shuts behind her";
    EXPECT_TRUE(falls(other));
}

TEST(Networks, WhateverHappensInTheSameFrameOneEndingCounts) {
    const auto last_falls = [] {
        for (const Handle one : all("network_enemy"))
            if (count("network_enemy") > 1) destroy(one);
        run->power = 100;
        static_cast<Virus*>(first("network_enemy"))->struck();
    };
    const auto life_lost = [] {
        run->lives = 1;
        hurt(*avatar);
    };
    for (const bool clears_first : {true, false}) {
        Diving game(1);
        clears_first ? (last_falls(), life_lost()) : (life_lost(), last_falls());
        EXPECT_EQ(run->ending, clears_first ? Outcome::cleared : Outcome::failed);
        EXPECT_EQ(game.read_out(), 1);
        EXPECT_EQ(room(), RoomName("rm_6_storage_area"));
        EXPECT_NEAR(heroine->x, 700, 2);
        EXPECT_EQ(::game.mode, Mode::free);
        EXPECT_EQ(flag(flags::storage_cleared), clears_first);
        EXPECT_EQ(best_time(1).frames > 0, clears_first);
    }
}

// All that hurts Viriv must have the parent type network_hazard or network_enemy: the end of a dive removes things by
// these types, and the simulated player avoids them.
TEST(Networks, WhateverCostsALifeIsAHazardOrAnEnemy) {
    for (int number = 1; number <= 7; ++number) {
        Diving game(number);
        std::set<Kind> known;
        for (const Placed& one : map_of(room()).placed) {
            EXPECT_TRUE(has_code(one.kind) || !is_a(one.kind, "network_hazard"))
                << one.kind.text() << " needs a row among the types of network/hazards.cpp";
            if (!has_code(one.kind) || is_a(one.kind, "network_hazard") || is_a(one.kind, "network_enemy")) continue;
            if (!known.insert(one.kind).second) continue;
            Diving again(number);
            create(one.kind, avatar->x, avatar->y);
            again.frames(60);
            EXPECT_GE(run->lives, 3) << one.kind.text() << " needs a parent in content/types.tsv: `network_trap`";
        }
    }
}
TEST(Networks, PortalsSendOthersForTheSparksThatLeave) {
    constexpr Kind spark = "obj_network5_enemy_projectile";
    Diving game(5);
    destroy_all(spark);
    for (run->sparks = 0; run->sparks < 24; ++run->sparks) create(spark, 0, 0);
    game.frames(300);
    EXPECT_TRUE(exists(spark));
}
TEST(Networks, OnlyABetterTimeIsKept) {
    const struct { double before, now, after; } cases[] = {{0, 5000, 5000}, {5000, 4999, 4999}, {5000, 5001, 5000}};
    for (const auto& one : cases) {
        Diving game(5);
        const RunTime best = best_time(5);
        best.frames = one.before;
        best.seconds = 7;
        time_now().frames = one.now;
        time_now().seconds = 23;
        run->end(Outcome::cleared);
        game.read_out();
        EXPECT_EQ(best.frames, one.after);
        EXPECT_EQ(best.seconds, one.after == one.now ? 23 : 7);
    }
    EXPECT_EQ(tenths(34), 6);
    EXPECT_EQ(tenths(58), 0);
}

TEST(Networks, AMinuteBeginsAtZeroSeconds) {
    Diving game(5);
    const RunTime now = time_now();
    now.minutes = 1;
    now.seconds = now.rest = 59;
    game.frames(61);
    EXPECT_EQ((std::array{now.minutes, now.seconds, now.rest}), (std::array{2.0, 1.0, 0.0}));
}

TEST(Networks, TheLastRelayWakesCopernicus) {
    for (const int hit : {3, 4}) {
        Diving game(2, 1, false);
        ::game.story = 44;
        for (int i = 0; i < hit; ++i) flag(flags::first_relay + i) = 1;
        game.put(736, 360);
        EXPECT_EQ(game.read_out(), 1);
        EXPECT_EQ(flag(flags::relays_back), hit == 4);
        EXPECT_EQ(network_open(2), hit == 4);
        EXPECT_EQ(::game.story, hit == 4 ? 48 : 44);
        EXPECT_EQ(best_time(2).frames, 0) << "leaving is no clear";
        ::dive({.room = "rm_25_network_2", .x = -100, .y = -100});
        game.frames(400);
        EXPECT_TRUE(run && run->playing()) << "who knows the way out has read the opening";
    }
}

TEST(Networks, StartingTheFirewallsAnewStillLeadsBack) {
    {
        Diving elsewhere(1);
        elsewhere.press("C");
        elsewhere.frames(5);
        EXPECT_TRUE(run && run->playing()) << "no other network can be started anew";
    }
    Diving game(3);
    run->lives = 1;
    run->ammunition = 0;
    game.press("C");
    for (int i = 0; i < 3000 && !(run && run->playing()); ++i) step(tap(bit(Button::a)));
    EXPECT_EQ(run->lives, 3);
    EXPECT_EQ(run->ammunition, 10);
    run->end(Outcome::failed);
    EXPECT_EQ(game.read_out(), 1);
    EXPECT_EQ(room(), RoomName("rm_6_storage_area"));
}

TEST(Networks, BeginWhateverSheListensTo) {
    for (int number = 1; number <= 7; ++number) {
        Playthrough game;
        game.room("rm_84_the_hollow", 160, 164);
        play_track(1, 1);
        dive({.room = RoomName::find(networks[number]), .x = -100, .y = -100});
        game.frames(1000);
        EXPECT_TRUE(viriv->here) << "network " << number;
    }
}

TEST(Networks, AreTheOnlyRoomsSheDivesInto) {
    Playthrough game;
    game.room("rm_84_the_hollow", 160, 164);
    EXPECT_FALSE(dive({.room = "rm_7_caverns1", .x = 416, .y = 300}));
    game.frames(100);
    EXPECT_TRUE(heroine->visible && game.get("room") == "rm_84_the_hollow");
}

TEST(Networks, APadCarriesHerToItsTargetAndLetsHerGo) {
    Diving game(4);
    game.put(376, 446);
    game.hold("RIGHT");
    game.frames(60);
    EXPECT_FALSE(run->playing());
    EXPECT_FALSE(hurt(*avatar)) << "she could not help it";
    for (int i = 0; i < 300 && !run->playing(); ++i) game.frames(1);
    EXPECT_NEAR(avatar->x, 498, 3);
    game.frames(10);
    EXPECT_GT(avatar->x, 505);
}

TEST(Networks, AConveyorHoldsWhoWalksAgainstItStill) {
    Diving game(2, 1, false);
    game.put(740, 240);
    game.hold("RIGHT");
    game.frames(30);
    const Vec place{avatar->x, avatar->y}, corner{view.x, view.y};
    for (int i = 0; i < 20; ++i) {
        game.frames(1);
        ASSERT_EQ((Vec{avatar->x, avatar->y}), place);
        ASSERT_EQ((Vec{view.x, view.y}), corner);
    }
}

TEST(Networks, WhoOffersADiveThanksHerOnce) {
    for (const auto& one : offers) {
        Playthrough run;
        run.room(one.room, one.x, one.y);
        ::game.story = 144;
        flag(flags::robot_left) = 1;
        run.room(one.room, one.x, one.y);
        const auto talk = [&](const char* answers) {
            run.go(one.who);
            run.listen(answers);
            run.frames(20);
        };
        talk("2");
        EXPECT_FALSE(::game.dive.granted);
        talk("1");
        EXPECT_TRUE(::game.dive.granted);
        flag(one.flag) = 1;
        talk("");
        EXPECT_EQ(flag(one.flag), 2);
        talk("");
        EXPECT_EQ(flag(one.flag), 2);
    }
    EXPECT_EQ(::game.mode, Mode::free);
}
}
