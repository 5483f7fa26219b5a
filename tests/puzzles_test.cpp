#include "core/chapters.h"
#include "core/flags.h"
#include "core/hints.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "driver/player.h"
#include "driver/rides.h"
#include "network/run.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/walls.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "puzzles/beams.h"
#include "puzzles/conveyors.h"
#include "puzzles/switches.h"
#include "runtime/device.h"
#include "runtime/random.h"
#include "scenes/answers.h"
#include "support.h"
#include "travel/waves.h"

namespace {
constexpr Kind wall = "obj_wall_base";
void put(double x, double y) {
    heroine->x = heroine->previous_x = x;
    heroine->y = heroine->previous_y = y;
}
bool free_within(Driver& run, int most) {
    for (int i = 0; i < most && game.mode != Mode::free; ++i) run.frames(1);
    return game.mode == Mode::free;
}

// ---- doors and hazards, placed in all ways that a map allows

// The area of the picture that changes when this instance is hidden, in pixels of the room.
Box shown(Handle it) {
    Painter with, without;
    draw_frame(with);
    it->visible = false;
    draw_frame(without);
    it->visible = true;
    Box all{1e9, 1e9, -1e9, -1e9};
    for (int i = 0; i < Painter::width * Painter::height; ++i) {
        if (with.pixels()[i] == without.pixels()[i]) continue;
        const double x = view.x + i % Painter::width / Painter::zoom, y = view.y + i / Painter::width / Painter::zoom;
        all = {std::min(all.left, x), std::min(all.top, y), std::max(all.right, x + 1), std::max(all.bottom, y + 1)};
    }
    return all;
}
TEST(Placed, AsPointsOrTurnedTheyAreSeenAndTouchedWhereTheyStand) {
    const struct {
        Kind kind;
        Vec zone;            // the size that the map gives; {}: it is placed as a point
        double angle;        // degrees
        Vec picture, touch;  // least size of the visible area, and of the area that reacts to a touch
        bool shuts = false;  // true: nobody can walk through it
    } cases[] = {{"obj_network_door", {}, 0, {40, 32}, {40, 12}, true},
                 {"obj_network2_door1", {}, 0, {40, 32}, {40, 12}, true},
                 {"obj_firewall1", {}, 0, {24, 32}, {24, 12}, true},
                 {"obj_firewall_x1", {}, 0, {24, 32}, {24, 12}, true},
                 {"obj_firewall_x1", {}, 90, {32, 24}, {12, 24}, true},
                 {"obj_movetile", {}, 0, {32, 32}, {32, 32}},  // as large as its tile, so that two of them have no gap
                 {"obj_laser_block_top", {}, 0, {12, 8}, {12, 8}},
                 {"obj_laser_block_top", {64, 8}, 0, {60, 8}, {64, 8}},
                 {"obj_laser_block_top", {64, 8}, 90, {8, 60}, {8, 64}}};
    for (const auto& one : cases) {
        Stage stage;
        create("obj_network_parallax", 0, 0);
        Instance& it = box(one.kind, 100, 100, one.zone.x, one.zone.y);
        it.angle = one.angle;
        run->arenas.fill(Arena::closing);
        stage.frames(40);
        const auto reaches = [](const Box& box, Vec size) {
            return box.right - box.left >= size.x && box.bottom - box.top >= size.y;
        };
        const std::string who = one.kind.text() + " at " + std::to_string(one.angle);
        EXPECT_TRUE(reaches(shown(it), one.picture)) << who;
        EXPECT_TRUE(reaches(box_of(it), one.touch)) << who;
        EXPECT_EQ(blocked(box("obj_particle", 0, 0, 4, 4), 100, 98, wall), one.shuts) << who;
    }
}

// ---- conveyors

TEST(Conveyors, LetEverybodyGoOnOpenFloor) {
    const struct {
        const char* room;
        double x, y;
        int arrows;
    } cases[] = {{"rm_35_veltrix_hq_1", 830, 1290, 0},
                 {"rm_35_veltrix_hq_1", 830, 1290, 1},
                 {"rm_91_energ_corp_2", 576, 230, 0},
                 {"rm_6_storage_area", 780, 880, 0}};
    for (const auto& one : cases) {
        Playthrough run;
        run.room(one.room, one.x, one.y);
        flag(arrow_switch) = one.arrows;
        int tried = 0;
        for (const Kind kind : {Kind("obj_movetile"), Kind("obj_movetile_energ_corp"), Kind("obj_movetile_reverse"),
                                Kind("obj_movetile_reverse_veltrixhq")})
            for (const Handle tile : all(kind))
                for (const double side : {-14.0, 0.0, 14.0}) {
                    const Vec at{tile->x + side, tile->y + side};
                    if (blocked(*heroine, at.x, at.y, wall)) continue;
                    put(at.x, at.y);
                    run.frames(2);
                    EXPECT_EQ(game.mode, Mode::locked);
                    EXPECT_TRUE(free_within(run, 200)) << one.room << " " << at.x << " " << at.y;
                    EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, wall))
                        << one.room << " " << at.x << " " << at.y;
                    ++tried;
                }
        EXPECT_GE(tried, 10) << one.room;
    }
}
TEST(Conveyors, CarryHerToTheirEndHoweverLongTheyAre) {
    Playthrough run;
    run.room("rm_vivizavaru_main", 507, 436);
    box("obj_movetile", 507, 600, 32, 400);
    run.frames(3);
    ASSERT_EQ(game.mode, Mode::locked);
    EXPECT_TRUE(free_within(run, 250));
    EXPECT_GE(heroine->y, 800);
}
TEST(Conveyors, BringWhoeverFollowsHer) {
    for (const bool walks_on : {false, true}) {
        Playthrough run;
        run.room("rm_35_veltrix_hq_1", 624, 530);
        run.set("party", "3");
        run.press("DOWN", 20);
        ASSERT_EQ(game.mode, Mode::locked);
        while (game.mode == Mode::locked) {
            run.frames();
            ASSERT_LT(length({dereze_follower->x - heroine->x, dereze_follower->y - heroine->y}), 80);
        }
        if (walks_on) run.press("DOWN", 60);
        const double far = heroine->y - dereze_follower->y;
        run.frames(60);
        EXPECT_EQ(heroine->y - dereze_follower->y, walks_on ? far : 0);
    }
}
TEST(Conveyors, HoldWhoWalksOrFliesAgainstThemAndTheViewStill) {
    for (const char* suit : {"0", "1"}) {
        Playthrough run;
        run.room("rm_6_storage_area", 889, 1000);
        run.set("suit", suit);
        run.hold("UP");
        run.frames(60);
        const double before = view.y;
        for (int i = 0; i < 40; ++i) {
            run.frames(1);
            ASSERT_NEAR(view.y, before, 0.05) << "suit " << suit << ", frame " << i;
        }
        run.release("UP");
        run.frames(1);
        EXPECT_NEAR(view.y, before, 0.05) << "suit " << suit << ", as she stops";
    }
}
TEST(Conveyors, LetHerPassTheirMouths) {
    Playthrough run;
    run.room("rm_35_veltrix_hq_1", 560, 750);
    run.hold("UP");
    run.hold("RIGHT");
    run.frames(120);
    EXPECT_GT(heroine->x, 660);
    run.release("UP");
    run.room("rm_91_energ_corp_2", 440, 211);  // her feet reach a little over the edge of the belt
    run.hold("RIGHT");
    run.frames(300);
    EXPECT_GT(heroine->x, 700);
}
TEST(Conveyors, TakeWhoeverLeansOntoThemFromTheSide) {
    Playthrough run;
    run.room("rm_91_energ_corp_2", 600, 222);
    device::axis(Axis::left_x, 0.985);
    device::axis(Axis::left_y, -0.174);  // she walks along the belt, against its direction, and slightly onto it
    run.frames(200);
    device::axis(Axis::left_x, 0);
    device::axis(Axis::left_y, 0);
    EXPECT_LT(heroine->x, 464);
}
TEST(Conveyors, ThatPushAgainstEachOtherOrNowhereHoldNobody) {
    Playthrough run;
    run.room("rm_35_veltrix_hq_1", 830, 1290);
    const auto lay = [](double y, double angle) {
        Instance& tile = box("obj_movetile", 830, y, 32, 32);
        tile.angle = angle;
    };
    lay(1200, 0);
    lay(1232, 180);
    lay(1140, 45);
    put(830, 1205);
    run.frames(3);
    EXPECT_TRUE(free_within(run, 200));
    run.hold("LEFT");
    run.frames(60);
    run.release("LEFT");
    EXPECT_LT(heroine->x, 800);
    put(830, 1140);
    run.frames(3);
    EXPECT_EQ(game.mode, Mode::free);
}

TEST(Machines, AlwaysGiveTheGameBackWhereverShePlaysAbout) {
    const struct {
        const char* room;
        double x, y;
    } cases[] = {{"rm_35_veltrix_hq_1", 600, 780}, {"rm_35_veltrix_hq_1", 1136, 130}, {"rm_35_veltrix_hq_1", 270, 115},
                 {"rm_35_veltrix_hq_1", 576, 480}, {"rm_91_energ_corp_2", 576, 230},  {"rm_6_storage_area", 850, 900}};
    for (const auto& one : cases)
        for (int walk = 1; walk <= 20; ++walk) {
            Playthrough run(static_cast<std::uint64_t>(walk));
            Random fingers;
            fingers.seed(static_cast<std::uint64_t>(walk));
            run.room(one.room, one.x, one.y);
            flag(flags::first_fight) = first_lessons::over;
            flag(arrow_switch) = walk % 2;
            unsigned keys = 0;
            for (int i = 0; i < 1500 && room() == RoomName::find(one.room) && !in_battle(); ++i) {
                if (i % 15 == 0) keys = static_cast<unsigned>(fingers.whole(1, 31));  // the arrows and A
                step(keys);
            }
            for (int i = 0; i < 1500 && game.mode != Mode::free && !in_battle(); ++i) step(tap(bit(Button::a)));
            hold(0);
            if (in_battle() || room() != RoomName::find(one.room)) continue;
            EXPECT_EQ(game.mode, Mode::free) << one.room << " " << heroine->x << " " << heroine->y;
            EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, wall))
                << one.room << " " << heroine->x << " " << heroine->y;
        }
}

// ---- beams

TEST(Beams, TakeWhoeverTouchesThemBackOnce) {
    Playthrough run;
    run.room("rm_35_veltrix_hq_1", 1136, 580);
    put(1136, 560);
    run.frames(2);
    EXPECT_EQ(game.mode, Mode::frozen);
    EXPECT_EQ(count("obj_exclamation"), 1);
    run.frames(260);
    EXPECT_EQ(game.mode, Mode::free);
    EXPECT_NEAR(heroine->x, 1152, 1);
    EXPECT_NEAR(heroine->y, 121, 1);

    talk("4206", true);  // while a text is shown, the beams do not catch her
    game.mode = Mode::frozen;
    put(1136, 560);
    run.frames(30);
    EXPECT_NEAR(heroine->y, 560, 1);
    flag(laser_switch) = 1;
    run.frames(2);
    EXPECT_FALSE(exists("obj_laser_block_top")) << "at the click, before the words are read";
    run.talk();
    run.frames(5);
    EXPECT_EQ(game.mode, Mode::free);
}

// ---- switches, glass, gems

TEST(Switches, AreOverInTheEndAlsoWhenSheNoLongerTouchesThem) {
    const struct {
        const char* room;
        double x, y;
        Kind kind;
        int flag;
    } cases[] = {{"rm_35_veltrix_hq_1", 300, 110, "obj_veltrixhq_arrow_switch", arrow_switch},
                 {"rm_35_veltrix_hq_1", 1250, 440, "obj_veltrixhq_laser_switch", laser_switch},
                 {"rm_37_veltrix_hq_3", 714, 250, "obj_veltrixhq_dereze_cell_switch", flags::cell_switch}};
    for (const auto& one : cases) {
        Playthrough run;
        run.room(one.room, one.x, one.y);
        run.go(one.kind);
        run.press("A");
        put(one.x, one.y);
        run.frames(20);
        EXPECT_EQ(flag(one.flag), 1) << one.kind.text();
        run.talk();
        run.frames(10);
        EXPECT_EQ(flag(one.flag), 2);
        EXPECT_EQ(game.mode, Mode::free);
        run.frames(30);
        run.go(one.kind);
        run.press("A");
        run.frames(15);
        EXPECT_FALSE(text_box) << "once is enough";
    }
}
TEST(GlassWalls, OpenOnlyWhenTheStoryWantsThemAndStayOpen) {
    const struct {
        const char* room;
        double x, y;
        int flag;
        Kind pane;
    } cases[] = {{"rm_38_sewer", 252, 208, 312, "obj_glass_wall1"},
                 {"rm_34_wasteland_zone_1", 1216, 200, 313, "obj_glass_wall2"},
                 {"rm_38_sewer", 308, 208, 314, "obj_glass_wall3"}};
    for (const auto& one : cases) {
        Playthrough run;
        run.room(one.room, one.x, one.y + 30);
        game.walk_layer = 1;
        run.room(one.room, one.x, one.y + 30);
        run.frames(2);
        const auto press = [&] {
            put(one.x, one.y + 22);
            run.press("UP", 1);
            run.press("A");
            run.frames(3);
        };
        game.story = 55;
        press();
        EXPECT_EQ(flag(one.flag), 0);
        EXPECT_TRUE(blocked(*heroine, one.x, one.y, wall));
        if (game.mode != Mode::free) run.talk();  // about what is behind the glass
        run.frames(30);
        game.story = 58;
        press();
        EXPECT_EQ(flag(one.flag), 1) << one.flag;
        run.talk();
        run.frames(60);
        EXPECT_FALSE(blocked(*heroine, one.x, one.y, wall)) << one.flag;
        EXPECT_EQ(flag(312) + flag(313) + flag(314), 1);
        const double sunk = first(one.pane)->frame;
        run.room(one.room, one.x, one.y + 30);
        run.frames(1);
        EXPECT_FALSE(blocked(*heroine, one.x, one.y, wall));
        EXPECT_EQ(first(one.pane)->frame, sunk) << "it looks as open as it is";
    }
}
TEST(Forcefield, GoesWithTheSixthSwitch) {
    Playthrough run;
    run.room("rm_33_magnesia", 264, 960);
    for (int pressed = 1; pressed <= 6; ++pressed) {
        const Kind kind = Kind::find("obj_" + std::to_string(760 + pressed) + "_crater_switch");
        create(kind, 264, 950).as<Answerer>()->answer();
        run.frames(2);
        EXPECT_EQ(flag(flags::crater_switches), pressed);
        EXPECT_EQ(exists("obj_item_forcefield_1"), pressed < 6);
    }
    run.room("rm_33_magnesia", 264, 960);
    EXPECT_TRUE(exists("obj_item_forcefield_1"));
    for (int one = 751; one <= 756; ++one) flag(one) = 1;  // all six switches are on now, and the game must notice
    run.frames(2);
    EXPECT_FALSE(exists("obj_item_forcefield_1"));
}

// ---- the laser

TEST(Laser, AlwaysGivesTheGameBackWhateverIsPressed) {
    Playthrough run;
    run.room("rm_6_storage_area", 400, 450);
    flag(flags::first_fight) = first_lessons::over;
    Random fingers;
    fingers.seed(5);
    const Kind pieces[] = {"obj_laser_main",
                           "obj_laser_reflector",
                           "obj_laser_reflector3",
                           "obj_laser_reflector_anchored",
                           "obj_laser_reflector_anchored_2",
                           "obj_crane_interact",
                           "obj_crane_interact_2",
                           "obj_laser_reflector_broken",
                           "obj_laser_reflector_cant_rotate"};
    for (int round = 0; round < 60; ++round) {
        const Kind one = fingers.one_of(pieces);
        const Instance& it = *first(one);
        put(it.x, it.y + 14);
        run.frames(20);
        run.press("UP", 1);
        run.press("A");
        const int presses = fingers.whole(3, 20);
        for (int i = 0; i < presses && game.mode != Mode::free; ++i)
            run.press(fingers.one_of({"UP", "DOWN", "LEFT", "RIGHT", "A", "A", "B"}), 1);
        for (int i = 0; i < 6000 && game.mode != Mode::free; ++i) step(tap(bit(Button::a)));
        hold(0);
        run.frames(1);
        ASSERT_EQ(game.mode, Mode::free) << one.text() << " in round " << round;
    }
}

TEST(Laser, StandsAsSheLeftIt) {
    Playthrough run;
    run.room("rm_6_storage_area", 400, 450);
    const Kind mirrors[] = {"obj_laser_main", "obj_laser_reflector", "obj_laser_reflector_anchored",
                            "obj_laser_reflector_anchored_2"};
    const auto all = [&] {
        std::vector<double> places;
        for (const Kind one : mirrors) places.insert(places.end(), {first(one)->y, first(one)->frame});
        return places;
    };
    const auto before = all();
    const auto use = [&](Kind piece, const char* choice, const char* key) {
        game.mode = Mode::free;
        static_cast<Answerer*>(first(piece))->answer();
        run.frames(8);
        run.talk(choice);
        run.frames(8);
        if (talking()) run.talk();
        run.frames(8);
        run.press(key);
        run.press("A");
        EXPECT_TRUE(free_within(run, 400)) << piece.text();
    };
    for (const Kind crane : {Kind("obj_crane_interact"), Kind("obj_crane_interact_2")}) use(crane, "2", "UP");
    for (const Kind one : mirrors) use(one, "1", first(one)->frame == 2 ? "RIGHT" : "LEFT");
    const auto left = all();
    for (std::size_t i = 0; i < left.size(); ++i) EXPECT_TRUE(left[i] != before[i] || (i % 2 == 0 && i < 4)) << i;
    run.room("rm_vivizavaru_main", 507, 436);
    run.room("rm_6_storage_area", 400, 450);
    EXPECT_EQ(all(), left);
}

// ---- the forsaken trail

TEST(Trail, NobodyIsCaughtBetweenTheGroundAndItsBridges) {
    const struct {
        RoomName room;
        std::vector<Vec> from;  // places on the ground beside the ramps of the bridges
    } cases[] = {{"rm_87_forsaken_trail_1", {{860, 264}}},
                 {"rm_88_forsaken_trail_2", {{1032, 590}, {1032, 940}}},
                 {"rm_89_forsaken_trail_3", {{216, 640}}}};
    for (const auto& one : cases) {
        Playthrough run;
        Random fingers;
        fingers.seed(4);
        int levels = 0;
        for (const Vec from : one.from)
            for (int walk = 0; walk < 20; ++walk) {
                walk_on_bridges(false);
                run.room(one.room.text(), from.x, from.y);
                for (const Handle it : everything())
                    if (it->kind().text().find("murk_spot") != std::string::npos) destroy(it);
                unsigned keys = 0;
                for (int i = 0; i < 1200 && room() == one.room; ++i) {
                    if (i % 20 == 0) keys = static_cast<unsigned>(fingers.whole(1, 15));
                    step(keys);
                    levels |= on_bridges() ? 2 : 1;
                    ASSERT_FALSE(i > 2 && game.mode == Mode::free && blocked(*heroine, heroine->x, heroine->y, wall))
                        << one.room.text() << " " << heroine->x << " " << heroine->y
                        << (on_bridges() ? " on the bridges" : " on the ground");
                }
            }
        EXPECT_EQ(levels, 3) << one.room.text();
        hold(0);
    }
}

// ---- the sky battle and the waves

TEST(SkyBattle, GoesOnWhetherSheIsShotDownOrNot) {
    const struct {
        int story, ends, flag;
        RoomName next;
    } cases[] = {{79, 81, 317, "rm_41_silica_rifts"}, {93, 96, 337, "rm_22_oceanus"}};
    for (const auto& one : cases) {
        for (const bool steers : {true, false}) {
            Playthrough run;
            run.room("rm_45_sky_battle", 160, 90);
            game.story = one.story;
            run.room("rm_45_sky_battle", 160, 90);
            const int points = game.skill_points;
            int under_fire = 0;
            if (steers)
                EXPECT_GT(fly(0.3), 0);
            else
                for (int i = 0; i < 12000 && room() == "rm_45_sky_battle"; ++i) {
                    const Instance& pod = *first("obj_minipod");
                    if (story::in_sky_battle(game.story)) create("obj_skybattle_effect_2", pod.x, pod.y), ++under_fire;
                    step(tap(bit(Button::a)));
                }
            hold(0);
            EXPECT_EQ(room(), one.next);
            EXPECT_EQ(game.story, one.ends);
            EXPECT_EQ(flag(one.flag) > 0, steers);
            EXPECT_TRUE(steers || under_fire > 4 * 120) << "shot down in " << under_fire << " frames";
            EXPECT_EQ(game.skill_points - points, steers ? 100 : 0);
        }
    }
}

TEST(SkyBattle, WhoHasWonIsPraisedAndALateHitTakesNothing) {
    const struct {
        int story, flag, hits;  // only in the second battle can a hit come late
    } cases[] = {{79, 317, 4}, {93, 337, 5}};
    for (const auto& one : cases) {
        Playthrough run;
        run.room("rm_45_sky_battle", 160, 90);
        game.story = one.story;
        run.room("rm_45_sky_battle", 160, 90);
        int hits = 0;
        bool praised = false;
        for (int i = 0; i < 12000 && room() == "rm_45_sky_battle"; ++i) {
            for (const Kind shot : {Kind("obj_skybattle_effect_2"), Kind("obj_skybattle_effect_3")}) destroy_all(shot);
            const Instance& pod = *first("obj_minipod");
            const bool over = flag(one.flag) > 0;
            if (story::in_sky_battle(game.story) && i % 130 == 0 && hits < 4 + over)
                create("obj_skybattle_effect_3", pod.x, pod.y), ++hits;
            step(tap(bit(Button::a)));
            praised |= run.get("text") == "200039";  // she has got skill points
            ASSERT_FALSE(exists("obj_effect_smoke")) << "after " << hits << " hits";
        }
        hold(0);
        EXPECT_EQ(hits, one.hits);
        EXPECT_EQ(flag(one.flag), 1);
        EXPECT_TRUE(praised) << "at " << one.story;
    }
}

struct OnTheWaves : Playthrough {
    explicit OnTheWaves(std::uint64_t seed = 1) : Playthrough(seed) { again(); }
    void again() {
        room("rm_86_wavy_waters", 260, 140);
        flag(flags::beach) = 6;
        for (int i = 0; i < 600 && !floatie->riding; ++i) frames(1);
    }
};
TEST(Waves, AreRiddenForAThousandPointsByWhoeverIsGood) {
    int good = 0;
    for (int seed = 1; seed <= 5; ++seed) {
        OnTheWaves run(static_cast<std::uint64_t>(seed));
        const int points = game.skill_points, score = ride(0.25, static_cast<std::uint64_t>(seed));
        good += score >= 1000;
        EXPECT_EQ(flag(flags::best_ride), score);
        EXPECT_EQ(game.skill_points - points, 100);
        EXPECT_EQ(room(), RoomName("rm_85_summers_cove"));
    }
    EXPECT_GE(good, 4);
}
TEST(Waves, LastAsLongAsAJumpAndAHitSay) {
    OnTheWaves run;
    run.frames(20);
    floatie->hp = 4;
    run.press("A", 1);
    int airborne = 0;
    double top = 0;
    for (int i = 0; i < 100 && floatie->jumping; ++i) {
        airborne += floatie->height > Floatie::low;
        if (airborne == 1 || airborne == 5) create("obj_water_heart", floatie->x, floatie->y);
        top = std::max(top, floatie->height);
        run.frames(1);
    }
    EXPECT_NEAR(top, 60.375, 0.01);
    EXPECT_NEAR(airborne, 52, 1);
    EXPECT_EQ(floatie->hp, 5) << "a heart heals, a second one gives no more than the bar shows";
    const auto rock = [] {
        create("obj_rock", floatie->x, floatie->y);
        create("obj_rock", floatie->x, floatie->y);
    };
    rock();
    run.frames(2);
    EXPECT_EQ(floatie->hp, 4) << "two at once are one hit";
    int under_rocks = 0;
    for (; under_rocks < 1000 && floatie->hp > 0; ++under_rocks) {
        rock();
        run.frames(1);
    }
    EXPECT_EQ(floatie->hp, 0);
    EXPECT_GT(under_rocks, 3.9 * 120);
    const int points = game.skill_points;
    for (const int ride : {1, 2}) {
        if (ride == 2) run.again();
        floatie->hp = 0;
        for (int i = 0; i < 2000 && room() == "rm_86_wavy_waters"; ++i) step(tap(bit(Button::a)));
        hold(0);
        EXPECT_EQ(room(), RoomName("rm_85_summers_cove"));
        EXPECT_EQ(game.skill_points, points + 100) << "only the first ride pays";
    }
}
}
