#include <set>
#include <tuple>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/controller.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "doors/dive.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/floor.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/movement.h"
#include "overworld/places.h"
#include "overworld/suit.h"
#include "overworld/walls.h"
#include "overworld/warp.h"
#include "painting/frame.h"
#include "painting/light_map.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/log.h"
#include "runtime/room.h"
#include "scenes/light.h"
#include "scenes/overlays.h"
#include "story/together.h"
#include "support.h"

namespace {
// The heroine stands on the wide lawn of the first town and can walk.
struct Walk : Playthrough {
    explicit Walk(const char* where = "rm_vivizavaru_main", double x = 507, double y = 436) {
        room("rm_6_storage_area", 100, 100);  // begins a new game
        game.story = 60;                      // a point of the story at which no scene begins here
        again(where, x, y);
    }
    void party(int count) { set("party", std::to_string(count)); }
    void own_suit() {
        game.suit_owned = true;
        flag(475) = 1;  // the talk at the first suit pad is over, so the next one works at once
    }
    void again(const char* where, double x, double y) {  // enters a room without changing the story
        room(where, x, y);
        frames(1);
    }
};
}

TEST(Heroine, FliesWithInertia) {
    Walk run;
    game.suit_on = true;
    run.hold("RIGHT");
    for (const double speed : {0.4, 0.8, 1.2}) {
        run.frames();
        EXPECT_NEAR(heroine->velocity.x, speed, 1e-9);
    }
    run.frames(7);
    EXPECT_NEAR(heroine->velocity.x, 4, 1e-9);
    run.release("RIGHT");
    run.hold("LEFT");
    for (const double speed : {3.4, 2.8, 2.2, 1.6, 1.0, 0.4, -0.2, -0.6}) {
        run.frames();
        EXPECT_NEAR(heroine->velocity.x, speed, 1e-9);
    }
    run.release("LEFT");
    run.frames(3);
    EXPECT_EQ(heroine->velocity.x, 0);
    run.hold("RIGHT");
    run.frames(4);
    game.mode = Mode::frozen;
    run.frames();
    EXPECT_EQ(heroine->velocity.x, 0) << "no drift outlives a freeze";
    game.mode = Mode::free;
    run.hold("DOWN");
    run.frames();
    EXPECT_EQ(heroine->velocity, (Vec{0.4, 0.4})) << "each key pushes all the way";
    run.release("RIGHT");
    box("obj_wall", heroine->x, heroine->y + 40, 100, 8);
    run.frames(60);
    EXPECT_EQ(heroine->velocity.y, 0) << "a wall ends her drift";
}

TEST(Followers, WalkHerPath) {
    Walk run;
    run.party(3);
    run.hold("RIGHT");
    run.frames(20);
    EXPECT_EQ(dereze_follower->rate, 0) << "his legs rest until he walks, too";
    run.frames(30);
    EXPECT_NEAR(heroine->x - viriv_follower->x, 18 * 1.75, 1e-9);
    EXPECT_NEAR(heroine->x - dereze_follower->x, 36 * 1.75, 1e-9);
    run.release("RIGHT");
    run.frames(2);
    const double rests = viriv_follower->x;
    run.frames(20);
    EXPECT_EQ(viriv_follower->x, rests);
    EXPECT_EQ(dereze_follower->sprite, Sprite("spr_dereze_right"));
    run.press("DOWN", 40);
    run.hold("UP");  // she walks past both followers
    for (int i = 0; i < 40; ++i) {
        run.frames(1);
        ASSERT_GT(first("obj_shadow")->depth, heroine->depth) << "it lies over her shoes in frame " << i;
        for (const Follower* one : {viriv_follower.get(), dereze_follower.get()})
            if (std::fabs(one->y - heroine->y) > 1) {
                ASSERT_EQ(one->y > heroine->y, one->depth < heroine->depth) << one->kind().text() << " in frame " << i;
            }
    }
}

TEST(Followers, StandBesideHerInATalkAndSheHidesNobody) {
    constexpr The<> lisk = "obj_interact_lisk";
    for (const double side : {-1, 1}) {
        Walk run("rm_15_vss_floor_1", 744, 284 + side * 24);
        run.party(3);
        run.press(side < 0 ? "DOWN" : "UP", 20);
        run.press("A");
        run.frames(60);
        ASSERT_NE(run.get("words"), "");
        const Instance* all[] = {lisk.get(), heroine.get(), viriv_follower.get(), dereze_follower.get()};
        for (const Instance* one : all)
            for (const Instance* other : all)
                EXPECT_TRUE(one == other || std::fabs(one->x - other->x) >= 14 || std::fabs(one->y - other->y) >= 16.5)
                    << one->kind().text() << " on " << other->kind().text();
        const double rests = dereze_follower->x;
        run.talk();
        run.frames(20);
        EXPECT_NEAR(dereze_follower->x, rests, 1) << "until she walks";
        run.press("A");
        run.frames(10);
        EXPECT_NE(run.get("words"), "") << "he answers once more from there";
    }
}

TEST(Followers, StayAsideAlsoIfATalkBeginsAsTheyArrive) {
    Walk run;
    run.party(2);
    warp({.room = "rm_vivizavaru_main", .x = 507, .y = 436});
    run.frames(Controller::wait_frames - 5);
    talk("2560 zorar_yell", true);
    run.frames(60);
    const double aside = viriv_follower->x;
    run.talk();
    run.frames(5);
    EXPECT_NE(aside, heroine->x);
    EXPECT_EQ(viriv_follower->x, aside);
}
TEST(Followers, AreSeenInACrowdAndInANarrowPlace) {
    for (const auto& [where, x, y] : {std::tuple{"rm_44_silica", 744, 1096}, {"rm_vivizavaru_main", 430, 1352}}) {
        Walk run(where, x, y);
        run.party(3);
        run.press("RIGHT");
        run.press("A");
        run.frames(60);
        ASSERT_NE(run.get("words"), "") << where;
        for (const Follower* one : {viriv_follower.get(), dereze_follower.get()})
            EXPECT_GE(length({one->x - heroine->x, one->y - heroine->y}), 16) << where << ' ' << one->kind().text();
    }
}
TEST(Followers, StayRatherThanHideWhoSpeaks) {
    Walk run("rm_44_silica", 385, 1102);  // between two who stand there
    run.party(3);
    run.frames(2);
    keep_places();
    viriv_follower->x = 414;
    dereze_follower->x = 440;
    viriv_follower->y = dereze_follower->y = 1111;
    run.press("A");
    run.frames(60);
    ASSERT_NE(run.get("words"), "");
    EXPECT_GE(std::fabs(dereze_follower->x - heroine->x), 16);
}
TEST(Followers, KeepToOneWayWhileSheStepsBack) {
    Walk run("rm_26_cafe_copernicus", 504, 70);
    run.party(2);
    run.press("DOWN", 20);
    run.press("A");
    int turns = 0;
    for (int i = 0; i < 120; ++i) {
        const Sprite before = viriv_follower->sprite;
        run.frames();
        turns += viriv_follower->sprite != before;
    }
    ASSERT_NE(run.get("words"), "");
    EXPECT_LE(turns, 4);
}
TEST(Followers, DerezeDoesNotSeemToRideOnViriv) {
    Walk run;
    run.party(3);
    run.frames(2);
    viriv_follower->x = dereze_follower->x = heroine->x + 28;
    viriv_follower->y = heroine->y + 10;
    dereze_follower->y = heroine->y - 12;
    talk("2560 zorar_yell", true);
    run.frames(60);
    EXPECT_GE(length({dereze_follower->x - viriv_follower->x, dereze_follower->y - viriv_follower->y}), 24);
}
TEST(Followers, LookBackAtHerAsTheyTalkOfTheFirstFlight) {
    Walk run("rm_vivizavaru_main", 1058, 620);
    game.suit_owned = true;
    run.party(3);
    run.go("obj_Jetpad");
    run.press("A");
    run.frames(90);
    ASSERT_NE(run.get("words"), "");
    EXPECT_EQ(heroine->sprite, Sprite("spr_zorar_left"));
    EXPECT_EQ(dereze_follower->sprite, Sprite("spr_dereze_right"));
}
TEST(Followers, AreLookedAtWhereTheyHaveWalkedTo) {
    Walk run;
    run.party(3);
    run.press("UP", 26);
    talk("2560 zorar_yell", true);
    face_each_other();
    run.frames(60);
    const Vec to_him{dereze_follower->x - heroine->x, dereze_follower->y - heroine->y};
    EXPECT_EQ(heroine->sprite, facing(direction(to_him)));
}
TEST(Followers, AreSeenWhileShePetsTheDogBesideAFlowerpot) {
    Walk run("rm_vivizavaru_main", 430, 1040);
    run.party(3);
    run.go("obj_npc_vivizavaru_30");
    for (int i = 0; i < 50 && game.dog_talks == 0; ++i) run.press("A", 5);
    ASSERT_EQ(game.dog_talks, 1);
    run.frames(120);
    for (const Follower* one : {viriv_follower.get(), dereze_follower.get()})
        EXPECT_GE(length({one->x - heroine->x, one->y - heroine->y}), 20) << one->kind().text();
}
TEST(Followers, ShowTheirFacesInATalk) {
    Walk run;
    run.party(2);
    run.press("RIGHT", 40);
    const Handle lamp = create("prop_lamp_globe_blue", viriv_follower->x, viriv_follower->y + 24);
    talk("2560 zorar_yell", true);
    run.frames(60);
    EXPECT_GE(std::fabs(viriv_follower->x - lamp->x), 12);
}
TEST(Heroine, GetsOutOfAWallAndOfWhateverHeldHer) {
    Walk run;
    Instance& wall = box("obj_wall", heroine->x, heroine->y, 40, 40);
    run.press("LEFT", 8);
    EXPECT_FALSE(overlap(*heroine, wall));
    Instance& trap = box("obj_actor", heroine->x, heroine->y, 8, 8);
    EXPECT_TRUE(heroine->caught_by(trap));
    run.frames();
    EXPECT_FALSE(heroine->caught_by(trap)) << "she has not left it yet";
    trap.x += 100;
    run.frames();
    EXPECT_TRUE(heroine->caught_by(trap));
}

TEST(Heroine, StepsPastWhomSheHidesIfAWallIsBehindHer) {
    constexpr The<> soldier = "obj_npc_copernicus_4";
    Walk run("rm_24_copernicus", 1375, 542);
    game.suit_on = true;
    heroine->sprite = facing(90);
    run.press("A");
    run.frames(60);
    ASSERT_NE(run.get("words"), "");
    EXPECT_GE(std::fabs(heroine->x - soldier->x), 13);
}
TEST(Heroine, ComesToRestInATalkInANarrowPlace) {
    const struct {
        const char* room;
        double x, y;
        std::vector<std::pair<const char*, int>> way;
    } places[] = {
        {"rm_5_vivizavaru_indoor", 374, 1012, {{"UP", 2}}},
        {"rm_18_vss_nexus_lab", 592, 412, {{"DOWN", 5}, {"RIGHT", 13}, {"DOWN", 14}, {"LEFT", 11}, {"UP", 4}}}};
    for (const auto& place : places) {
        Walk run;
        game.story = 30;
        run.again(place.room, place.x, place.y);
        run.frames(3);
        for (const auto& [key, frames] : place.way) run.press(key, frames);
        run.press("A");
        run.frames(70);
        ASSERT_NE(run.get("words"), "") << place.room;
        const double rests = heroine->x;
        run.frames();
        EXPECT_EQ(heroine->x, rests) << place.room;
    }
}

TEST(Followers, ChangeClothesWithHer) {
    Walk run("rm_15_vss_floor_1", 744, 308);
    run.party(2);
    const int before = game.story;
    for (const auto& [story, looks] :
         {std::pair<int, const char*>{story::in_uniform, "spr_soldier_red_down"}, {before, "spr_viriv_down"}}) {
        viriv_follower->x = heroine->x + 24;
        game.story = story;
        turn(Facing::down);
        regroup();
        run.frames(20);
        EXPECT_EQ(viriv_follower->sprite, Sprite::find(looks));
    }
}

TEST(Followers, ComeAfterATalkAtAWalkAndSheWalksThroughNobody) {
    for (const char* way : {"LEFT", "RIGHT"}) {
        Walk run("rm_15_vss_floor_1", 744, 308);
        run.party(3);
        run.press("UP", 20);
        run.press("A");
        run.frames(60);
        run.talk();
        run.frames(20);
        run.hold(way);
        for (int i = 0; i < 140; ++i) {
            run.frames(1);
            for (const Follower* one : {viriv_follower.get(), dereze_follower.get()}) {
                ASSERT_LE(length({one->x - one->previous_x, one->y - one->previous_y}), 2.5)
                    << way << ": a dash in frame " << i;
                ASSERT_GE(length({one->x - heroine->x, one->y - heroine->y}), 14) << way << " in frame " << i;
                const Vec step{one->x - one->previous_x, one->y - one->previous_y};
                const auto as_he_does = one == viriv_follower.get() ? as_viriv : as_dereze;
                ASSERT_TRUE(!one->off_trail || step == Vec{} || one->sprite == as_he_does(facing(direction(step))))
                    << way << ": looks elsewhere in frame " << i;
            }
        }
        EXPECT_FALSE(viriv_follower->off_trail || dereze_follower->off_trail) << way;
        run.release(way);
    }
}
TEST(Followers, DoNotWaverOnceTheyComeAfterHer) {
    Walk run("rm_13_vss_east_dock", 460, 238);
    run.party(3);
    run.press("RIGHT", 40);
    run.press("Y");
    run.frames(40);
    run.talk();
    run.hold("UP");
    run.frames(2);
    for (int i = 0; i < 30; ++i) {
        run.frames();
        ASSERT_GT(dereze_follower->x, dereze_follower->previous_x) << "he stops in frame " << i;
        ASSERT_EQ(dereze_follower->sprite, Sprite("spr_dereze_right")) << "in frame " << i;
    }
}
TEST(Heroine, TurnsOnceWhenTheHandOnTheStickTrembles) {
    Playthrough run;
    run.room("rm_vivizavaru_main", 507, 436);
    run.frames(60);
    int turns = 0;
    for (int i = 0; i < 60; ++i) {
        const Sprite before = heroine->sprite;
        const double way = (22.5 + (i % 2 ? 2 : -2)) * pi / 180;
        device::axis(Axis::left_x, maths::cos(way));
        device::axis(Axis::left_y, maths::sin(way));
        run.frames(1);
        turns += heroine->sprite != before;
    }
    device::axis(Axis::left_x, 0);
    device::axis(Axis::left_y, 0);
    EXPECT_LE(turns, 1);
    EXPECT_GT(heroine->x, 560);
}
TEST(Heroine, InFlightKeepsHerSideInACornerAndTurnsAwayFromAWallOnce) {
    Playthrough run;
    const auto sides_shown = [&](int frames) {
        std::vector<Sprite> all{heroine->sprite};
        for (int i = 0; i < frames; ++i) {
            run.frames(1);
            if (heroine->sprite != all.back()) all.push_back(heroine->sprite);
        }
        return all;
    };
    const auto fly_from = [&](const char* room, double x, double y) {
        run.room(room, x, y);
        run.set("suit", "1");
        run.frames(60);
    };
    fly_from("rm_15_vss_floor_1", 1348, 368);
    device::axis(Axis::left_x, 0.518);
    device::axis(Axis::left_y, -0.855);
    run.frames(100);
    EXPECT_EQ(sides_shown(30).size(), 1u);
    device::axis(Axis::left_x, 0);
    device::axis(Axis::left_y, 0);

    fly_from("rm_vivizavaru_main", 60, 900);
    run.hold("DOWN");
    run.hold("LEFT");
    run.frames(40);
    run.release("DOWN");
    run.release("LEFT");
    run.hold("RIGHT");
    std::vector<Sprite> turn = sides_shown(30);
    EXPECT_EQ(turn.back(), facing(0));
    std::ranges::sort(turn);
    EXPECT_EQ(std::ranges::adjacent_find(turn), turn.end()) << "to and fro";
}
TEST(Followers, RideABeltAfterHerAlsoRightAfterATalk) {
    Walk run("rm_35_veltrix_hq_1", 631, 525);
    run.party(3);
    talk("2560 zorar_yell", true);
    run.frames(60);
    run.talk();
    run.hold("DOWN");
    ASSERT_TRUE(run.until("mode", "4", 60));
    run.release("DOWN");
    run.frames(80);
    EXPECT_EQ(game.mode, Mode::locked);
    EXPECT_NEAR(heroine->y - dereze_follower->y, 36 * 2, 8);
}
TEST(Followers, ComeToHerFromWhereverASceneLeftThem) {
    Walk run;
    run.party(3);
    keep_places();
    dereze_follower->x += 150;
    run.frames(100);
    EXPECT_NEAR(dereze_follower->x - heroine->x, 63, 2);
}

TEST(Followers, GetPastHerAlsoIfSheStandsExactlyInTheirWay) {
    Walk run;
    run.party(3);
    game.mode = Mode::frozen;
    for (double away = 12; away <= 40; away += 0.25) {  // her steps are as long as seven such quarters
        viriv_follower->x = heroine->x - away;
        dereze_follower->x = heroine->x + away;
        viriv_follower->y = dereze_follower->y = heroine->y;
        int frames = 0;
        while (!comes_beside() && ++frames < 200) run.frames(1);
        EXPECT_LT(frames, 200) << away;
    }
}

TEST(Followers, WalkRoundOthersToTheirPlacesInATalk) {
    const struct {
        const char* room;
        Vec her, viriv, dereze;
    } cases[] = {{"rm_64_secret_lab", {292, 240}, {292, 271}, {311, 295}},  // a wall on one side of Viriv
                 {"rm_5_vivizavaru_indoor", {170, 994}, {180, 1005}, {191, 1015}}};
    for (const auto& one : cases) {
        Walk run;
        run.party(3);
        run.again(one.room, one.her.x, one.her.y);
        viriv_follower->x = one.viriv.x;
        viriv_follower->y = one.viriv.y;
        dereze_follower->x = one.dereze.x;
        dereze_follower->y = one.dereze.y;
        tell(5484);
        int turns = 0;
        for (int i = 0; i < 80; ++i) {
            const Sprite before = dereze_follower->sprite;
            run.frames(1);
            turns += dereze_follower->sprite != before;
            const double apart =
                length({dereze_follower->x - viriv_follower->x, dereze_follower->y - viriv_follower->y});
            EXPECT_GT(apart, 9) << one.room;
        }
        EXPECT_LE(turns, 5) << one.room << ": he trembles";
    }
}

TEST(Followers, StayWhereTheyAreSeenWhenASceneGivesThemBack) {
    Walk run;
    run.party(2);
    const double aside = heroine->x + 24;
    viriv_follower->x = aside;
    regroup();
    run.frames(2);
    EXPECT_EQ(viriv_follower->x, aside);
    viriv_follower->visible = false;
    regroup();
    run.frames(2);
    EXPECT_TRUE(viriv_follower->visible);
    EXPECT_EQ(viriv_follower->x, heroine->x);
}

TEST(Warps, TheFirstDoorWinsAndASceneWinsOverDoors) {
    Walk run;
    run.party(3);
    run.press("RIGHT", 50);
    EXPECT_TRUE(warp({.room = "rm_7_caverns1", .x = 160, .y = 440, .facing = Facing::up}));
    EXPECT_FALSE(warp({.room = "rm_5_vivizavaru_indoor", .x = 9, .y = 9}));
    run.frames();
    EXPECT_EQ(viriv_follower->x, heroine->x) << "in the first picture of the room";
    EXPECT_EQ(room(), RoomName("rm_7_caverns1"));
    EXPECT_EQ(heroine->x, 160);
    EXPECT_EQ(heroine->sprite, Sprite("spr_zorar_up"));
    EXPECT_TRUE(run.until("mode", "0", 100));

    EXPECT_TRUE(warp({.room = "rm_5_vivizavaru_indoor", .x = 9, .y = 9}));
    EXPECT_TRUE(warp({.room = "rm_22_oceanus", .x = 500, .y = 600, .replaces = true}));
    run.hold("LEFT");
    int waited = 0;
    for (run.frames(); game.mode != Mode::free && waited < 200; ++waited) {
        run.frames();
        EXPECT_EQ(viriv_follower->x, heroine->x);
        EXPECT_EQ(dereze_follower->y, heroine->y);
    }
    EXPECT_EQ(room(), RoomName("rm_22_oceanus"));
    EXPECT_NEAR(heroine->x, 500, 2);
    EXPECT_EQ(waited, Controller::wait_frames);
}

TEST(Warps, WithinARoomHoldHerBehindBlack) {
    Walk run;
    run.party(3);
    teleport({.x = 700, .y = 500, .walk_layer = 1});
    teleport({.x = 700, .y = 500, .walk_layer = 1});  // a warp calls this in every frame in which she touches it
    run.hold("LEFT");
    int frames = 0;
    for (; game.mode != Mode::free && frames < 200; ++frames) run.frames();
    EXPECT_EQ(frames, 1 + 15 + 30 - 1);
    EXPECT_EQ(heroine->y, 500);
    EXPECT_EQ(viriv_follower->x, 700);
    EXPECT_EQ(dereze_follower->x, 700);
    EXPECT_EQ(game.walk_layer, 1);
}

TEST(Banner, StaysForThreeSeconds) {
    Walk run;
    int inside = 0, frames = 0;
    banner->start();
    banner->phase = Banner::coming;
    for (; banner->phase != Banner::idle && frames < 1000; ++frames) {
        run.frames();
        inside += banner->x == 192;
    }
    EXPECT_EQ(frames, 244);
    EXPECT_EQ(inside, 181);
    banner->show_if_elsewhere();  // shows nothing, because she is still in the same town
    EXPECT_EQ(banner->phase, Banner::idle);
    run.again("rm_22_oceanus", 500, 600);
    banner->show_if_elsewhere();
    EXPECT_EQ(banner->phase, Banner::coming);
}

TEST(Suit, TheNextStyleIsOneThatSheOwns) {
    Walk run;
    EXPECT_FALSE(has_more_styles());
    flag(flags::suits_owned + 2) = flag(flags::suits_owned + 5) = 1;
    for (const int style : {2, 5, 0, 2}) {
        next_suit_style();
        EXPECT_EQ(flag(flags::suit_style), style);
    }
}

TEST(Suit, CarriesHerOverFlowerBedsAndHousesButNotOutOfTown) {
    Walk run("rm_vivizavaru_main", 1392, 780);
    game.suit_on = true;
    run.hold("UP");
    run.frames(300);
    constexpr double rim = 368;
    EXPECT_NEAR(heroine->y, rim, 10);
}

TEST(Suit, IsPutOnWithWhoeverFollows) {
    for (const int party : {1, 2, 3})
        for (const bool lost : {false, true}) {  // true: Viriv is missing, and the suit must work all the same
            Walk run("rm_vivizavaru_main", 1168, 800);
            run.own_suit();
            run.party(party);
            if (lost) destroy_all("obj_viriv_follow");
            run.press("A");
            EXPECT_TRUE(run.until("suit", "1", 30)) << party;
            run.frames(2);
            EXPECT_EQ(game.mode, Mode::free);
            run.press("A");
            EXPECT_TRUE(run.until("suit", "0", 30)) << party;
        }
}

TEST(Suit, VirivLeavesThePadWithoutALeap) {
    Walk run("rm_vivizavaru_main", 1192, 816);  // not in the middle of the pad
    run.own_suit();
    run.party(3);
    run.press("A");
    ASSERT_TRUE(run.until("suit", "1", 30));
    run.hold("RIGHT");
    for (int i = 0; i < 60; ++i) {
        run.frames();
        ASSERT_LE(
            length({viriv_follower->x - viriv_follower->previous_x, viriv_follower->y - viriv_follower->previous_y}), 6)
            << "frame " << i;
    }
}

TEST(Suit, VirivLooksWhereShePassesFromThePadToHer) {
    Walk run("rm_vivizavaru_main", 1168, 788);  // above the middle of the pad
    run.own_suit();
    game.suit_on = true;
    run.party(3);
    run.press("A");
    ASSERT_TRUE(run.until("suit", "0", 30));
    run.hold("UP");
    run.frames(8);
    EXPECT_LT(viriv_follower->y, viriv_follower->previous_y);
    EXPECT_EQ(viriv_follower->sprite, Sprite("spr_viriv_up"));
}

TEST(Suit, SheLandsBelowTheRoofsAndInFrontOfHerFollowers) {
    Walk run("rm_vivizavaru_main", 1168, 800);
    run.own_suit();
    game.suit_on = true;
    run.party(3);
    run.frames(30);  // until they float beside her
    run.press("A");
    ASSERT_TRUE(run.until("suit", "0", 30));
    EXPECT_EQ(heroine->depth, -heroine->y);
    EXPECT_GT(viriv_follower->depth, heroine->depth);
    EXPECT_GT(dereze_follower->depth, heroine->depth);
}

TEST(Suit, NothingElseBeginsWhileTheyGather) {
    for (const char* other : {"B", "Y"}) {
        Walk run("rm_vivizavaru_main", 1168, 800);
        run.own_suit();
        run.party(3);
        run.hold("A");
        run.frames();
        run.press(other);
        EXPECT_TRUE(run.until("suit", "1", 30));
        EXPECT_EQ(run.get("page") + run.get("words"), "closed") << other;
    }
}

TEST(Suit, VirivCarriesDereze) {
    Walk run("rm_vivizavaru_main", 1168, 800);
    run.own_suit();
    run.party(3);
    const Sprite both = "spr_nt_downleft";
    run.press("A");
    ASSERT_TRUE(run.until("suit", "1", 30));
    run.frames(2);
    EXPECT_EQ(viriv_follower->sprite, both);
    Painter painter;
    const auto painted = [&] {
        draw_frame(painter);
        return std::vector(painter.pixels(), painter.pixels() + Painter::width * Painter::height);
    };
    const auto before = painted();
    dereze_follower->x += 40;
    EXPECT_TRUE(painted() == before) << "he throws a shadow where nobody is";
    dereze_follower->x -= 40;
    warp({.room = "rm_22_oceanus", .x = 500, .y = 600, .regroup = true});
    run.frames(70);
    EXPECT_EQ(viriv_follower->sprite, both);
    run.again("rm_vivizavaru_main", 1168, 800);
    run.press("A");
    ASSERT_TRUE(run.until("suit", "0", 30));
    run.frames(2);
    EXPECT_EQ(viriv_follower->sprite, Sprite("spr_viriv_down"));

    run.press("A");
    ASSERT_TRUE(run.until("suit", "1", 30));
    run.again("rm_vivizavaru_main", 1240, 1163);
    run.press("RIGHT", 20);
    ASSERT_EQ(viriv_follower->sprite, both);
    heroine->posing = true;  // a scene has begun; scenes can make the party land anywhere
    land();
    run.frames(2);
    EXPECT_NE(viriv_follower->sprite, both) << "he stands there himself";
}

TEST(Lifts, TheSameFloorLetsHerStepOff) {
    Walk run("rm_16_vss_floor_2", 656, 212);
    const double from = heroine->y;
    run.press("A");
    ASSERT_TRUE(run.until("exists.obj_textbox", "1", 80));
    run.press("A");
    run.press("A");  // the first press shows the whole question, the second one its answers
    while (exists("obj_textbox")) {
        run.press("DOWN", 1);
        run.press("A", 1);
        run.frames(5);
        game.choice = 2;
    }
    EXPECT_TRUE(run.until("mode", "0", 60));
    EXPECT_EQ(heroine->y - from, 24);
    EXPECT_EQ(room(), RoomName("rm_16_vss_floor_2"));
}

TEST(Lifts, LeadToThreePlacesWhereSheCanStand) {
    constexpr struct {
        const char* room;
        double x, y;
        Kind lift;
    } cases[] = {{"rm_16_vss_floor_2", 656, 232, "obj_vss_elevator"},
                 {"rm_13_vss_east_dock", 330, 180, "obj_exwarp_1"}};
    for (const auto& one : cases) {
        std::set<std::string> stops;
        for (const char* choice : {"1", "2", "3"}) {
            Walk run(one.room, one.x, one.y);
            const auto complaints = complaints_made();
            run.go(one.lift);
            run.listen(choice);
            run.frames(70);
            EXPECT_EQ(game.mode, Mode::free);
            EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, "obj_wall_base")) << room().text();
            EXPECT_EQ(complaints_made(), complaints) << last_complaint();
            stops.insert(room().text() + run.get("x"));
        }
        EXPECT_EQ(stops.size(), 3) << one.lift.text();
    }
}

TEST(Doors, RefuseAgainAndAgainUntilTheyOpen) {
    Walk run("rm_24_copernicus", 816, 310);
    game.story = 47;
    for (int time = 0; time < 2; ++time) {
        run.hold("UP");
        ASSERT_TRUE(run.until("exists.obj_textbox", "1", 60));
        run.release("UP");
        run.talk();
        EXPECT_TRUE(run.until("mode", "0", 100));
        EXPECT_NEAR(heroine->y, 323, 1);
    }
    game.story = 52;
    run.hold("UP");
    EXPECT_TRUE(run.until("room", "rm_76_copernicus_indoor", 60));
}

TEST(Titles, TwoAtOnceShowTheirOwnNames) {
    Walk run;
    game.rock_talks = 60;
    game.trash_talks = 7;
    run.frames(5);
    EXPECT_EQ(count("obj_secret"), 2);
    EXPECT_EQ(flag(512) + flag(201), 2);
    EXPECT_TRUE(run.until("exists.obj_secret", "0", 400));
}

TEST(Places, ASavedNumberAlwaysGivesSomewhereToStand) {
    prepare_game(game_folder());
    EXPECT_EQ(saved_spot(24, 400, 300).room, RoomName("rm_24_copernicus"));
    // The game also saves the number 22 while the heroine flies over the moon.
    EXPECT_EQ(saved_spot(22, 400, 300).room, RoomName("rm_22_oceanus"));
    EXPECT_EQ(saved_spot(24, 1e9, -5).y, 0);
    for (const double number : {-1.0, 0.0, 12.0, 45.0, 66.0, 99.0, 1e300, double(NAN)})
        EXPECT_EQ(saved_spot(number, 400, 300).room, RoomName("rm_vivizavaru_main")) << number;
    EXPECT_EQ(saved_spot(24, NAN, 300).x, 507);
}

TEST(Team, ThePlayerStepsFromOneToTheNext) {
    Walk run("rm_91_energ_corp_2", 400, 400);
    run.party(3);
    run.again("rm_91_energ_corp_2", 400, 400);
    EXPECT_FALSE(viriv_follower->visible);
    const Sprite zorar = heroine->sprite;
    run.press("RT", 1);
    EXPECT_EQ(heroine->x, 382);
    EXPECT_EQ(heroine->sprite, Sprite("spr_viriv_down"));
    run.press("RT", 1);  // too soon after the last change: nothing happens
    EXPECT_EQ(shown_member(), 1);
    run.frames(31);
    run.press("RT", 1);
    EXPECT_EQ(shown_member(), 2);
    run.frames(31);
    run.press("RT", 1);
    EXPECT_EQ(heroine->x, 400);
    EXPECT_EQ(heroine->sprite, zorar);
    run.frames(31);
    run.press("X", 1);
    EXPECT_EQ(game.mode, Mode::locked);
    run.frames(31);
    run.press("X", 1);
    EXPECT_EQ(game.mode, Mode::free);
    run.press("LT", 1);
    warp({.room = "rm_67_sanctuary_1", .x = 1006, .y = 308, .facing = Facing::up});
    run.frames(2);
    EXPECT_TRUE(viriv_follower->visible) << "whoever leaves such a room walks together again";
    EXPECT_EQ(shown_member(), 0);
    EXPECT_EQ(heroine->sprite, Sprite("spr_zorar_up"));
}

TEST(Team, TheViewIsOnHerWheneverSheIsFree) {
    Walk run("rm_91_energ_corp_2", 452, 290);
    const Kind her = "obj_char_player", free_camera = "team_camera";
    run.hold("RIGHT");
    ASSERT_TRUE(run.until("mode", "4", 60));
    run.press("X", 1);
    run.frames(60);
    EXPECT_EQ(game.mode, Mode::locked);
    EXPECT_EQ(camera->target, free_camera) << "she looks round while a belt carries her";
    ASSERT_TRUE(run.until("mode", "0", 200));
    EXPECT_EQ(camera->target, her);
    flag(flags::looking_round) = 1;  // as in a game that was saved while she looked round
    run.frames(32);
    run.press("X", 1);
    EXPECT_EQ(camera->target, free_camera) << "the first press counts";
}

TEST(Dives, LeadBackToTheSameSpot) {
    Walk run("rm_24_copernicus", 700, 600);
    run.party(2);
    EXPECT_FALSE(choose_network(1));
    flag(flags::storage_cleared) = 1;
    EXPECT_TRUE(choose_network(1));
    run.frames(5);
    EXPECT_EQ(game.mode, Mode::dive);
    surface();
    run.frames(80);
    EXPECT_EQ(room(), RoomName("rm_24_copernicus"));
    EXPECT_EQ(heroine->x, 700);
    EXPECT_TRUE(heroine->visible && viriv_follower->visible);
    EXPECT_EQ(game.mode, Mode::free);
    for (int relay = 0; relay < 4; ++relay) flag(flags::first_relay + relay) = 1;
    flag(flags::entry_point) = 3;  // number of the entry through which she dived last
    EXPECT_TRUE(choose_network(2));
    EXPECT_EQ(flag(flags::entry_point), 1) << "the menu leads to its first entry";
    run.frames(5);
    game.story = 20;  // a point of the story at which Viriv is not with her
    surface();
    run.frames(80);
    EXPECT_FALSE(viriv_follower->visible);
}

TEST(Doors, TakeTheStoryOnAndOnlyTheRiftTakesVirivAway) {
    Walk run("rm_6_storage_area", 848, 790);
    run.party(2);
    game.story = 18;
    game.objective = 12;
    teleport({.x = 848, .y = 688});
    EXPECT_TRUE(run.until("mode", "0", 60));
    EXPECT_TRUE(viriv_follower->visible) << "another dark way";
    EXPECT_EQ(game.objective, 12);

    run.again("rm_4_barrier_facility", 640, 350);
    run.hold("UP");
    EXPECT_TRUE(run.until("room", "rm_10_phantom_realm_1", 60));
    EXPECT_EQ(game.story, 20) << "she wakes there";
    EXPECT_FALSE(viriv_follower->visible);
    EXPECT_EQ(game.objective, 13);
    EXPECT_TRUE(run.until("exists.obj_slowfade", "0", 200));
}

TEST(Rooms, NothingShinesInTheDarkTownButSigns) {
    Walk run;
    run.party(2);
    for (const int story : {44, 48}) {
        game.story = story;
        flag(flags::relays_back) = story == 48;
        run.again("rm_24_copernicus", 1306, 476);
        for (const Handle it : everything()) {
            const std::string name = it->kind().text();
            EXPECT_FALSE(story == 48 && it->sprite.text().ends_with("_off")) << name;
            EXPECT_FALSE(story == 44 && Sprite::find(it->sprite.text() + "_off")) << name;
            const bool in_town = name.find("npc") != name.npos || name.starts_with("prop");
            EXPECT_FALSE(in_town && it->depth <= depths::dusk) << name;
        }
    }
}

TEST(Rooms, AreLitByStoryOrScene) {
    Walk run("rm_24_copernicus", 1306, 476);
    const auto colour = [] { return room_light().colour; };
    const std::uint32_t evening = colour();
    game.story = 44;
    EXPECT_NE(colour(), evening) << "no power";
    game.story = 60;
    night_falls(0x101010);
    run.frames(60);
    EXPECT_EQ(colour(), 0x101010u);
    night_ends();
    run.frames(60);
    EXPECT_EQ(colour(), evening);
    light_up("spr_light_cell", heroine->x, heroine->y, 0.6);
    run.frames(120);
    EXPECT_TRUE(room_light().veils.empty()) << "this scene brings its own";
}

TEST(Rooms, SeeTheSunMoveSlowlyWhileSheIsThere) {
    constexpr const char* town = "rm_vivizavaru_main";
    constexpr int noon = 8, evening = 28, night = 45;  // values of game.story
    Walk run(town, 600, 900);
    const auto enter = [&](int story) {
        game.story = story;
        run.again(town, 600, 900);
        run.frames(60);
        return room_light();
    };
    const double low = enter(evening).shadows;
    EXPECT_EQ(enter(night).lamps, 1);
    const double high = enter(noon).shadows;
    game.story = evening;
    EXPECT_EQ(room_light().shadows, high);
    double last = high;
    for (int half = 0; half < 120; ++half) {
        run.frames(30);
        const double now = room_light().shadows;
        EXPECT_NEAR(now, last, 0.01);
        last = now;
    }
    EXPECT_NEAR(last, low, 1e-6);
}

TEST(Rooms, SeeShadowsOfCloudsOnlyInTheSun) {
    constexpr const char* town = "rm_vivizavaru_main";
    Walk run(town, 600, 900);
    for (const int story : {8, 45}) {
        game.story = story;
        run.again(town, 600, 900);
        EXPECT_EQ(room_light().sun, story == 8 ? 1 : 0);
    }
    game.story = 8;
    run.again(town, 600, 900);
    night_falls(0x101010);
    run.frames(60);
    EXPECT_EQ(room_light().sun, 0);
}

TEST(Rooms, LetLightInOnlyFromBrighterOnes) {
    Walk run("rm_7_caverns1", 160, 440);
    const auto falls_in = [](RoomName from) {
        return std::ranges::any_of(all("door_warp"), [&](const Handle& door) {
            return warp_of(*door).room == from && doorlight(*door, map_of(room())).into != Vec{};
        });
    };
    constexpr int day = 8, night = 45;  // values of game.story
    for (const int story : {day, night}) {
        game.story = story;
        run.again("rm_7_caverns1", 160, 440);
        EXPECT_EQ(falls_in("rm_vivizavaru_main"), story == day);
        EXPECT_FALSE(falls_in("rm_8_caverns2"));
        game.story = day + night - story;
        EXPECT_EQ(falls_in("rm_vivizavaru_main"), story == day) << "it changes while one looks";
    }
    game.story = night;
    run.again("rm_vivizavaru_main", 600, 900);
    EXPECT_TRUE(falls_in("rm_5_vivizavaru_indoor"));
    EXPECT_FALSE(falls_in("rm_7_caverns1")) << "a cave is darker than the night";
}

TEST(Rooms, KeepTheColourOfTheirGroundInFights) {
    Walk run;
    const auto on_ground = [](double fight) {  // the share of red, green and blue that is left of the ground's colour
        camera->fight = fight;
        const Light light = room_light();
        std::array<double, 3> left{1, 1, 1};
        for (const Light::Veil& veil : light.veils)
            for (int i = 0; i < 3 && !veil.brightens; ++i)
                left[i] *= 1 - veil.strength * (1 - (light.colour >> 8 * i & 255) / 128.0);
        return left;
    };
    for (const RoomName where : RoomName::all()) {
        if (map_of(where).property("light").empty()) continue;
        run.again(where.text().data(), 100, 100);
        const auto before = on_ground(0);
        for (const double fight : {0.5, 1.0})
            for (int i = 0; i < 3; ++i)  // halfway, dark caves get a little brighter
                EXPECT_NEAR(on_ground(fight)[i] / before[i], 1, fight < 1 ? 0.15 : 0.08) << where.text();
    }
}

TEST(Rooms, ABridgeIsAsLightOverHerAsUnderHer) {
    Walk run("rm_88_forsaken_trail_2", 1032, 760);
    Painter painter;
    const auto beside_her = [&](bool on_bridge) {
        walk_on_bridges(on_bridge);
        run.frames(1);
        draw_frame(painter);
        const int x = static_cast<int>(1016 - view.x) * Painter::zoom,
                  y = static_cast<int>(784 - view.y) * Painter::zoom;
        return painter.pixels()[y * Painter::width + x] & 0xffffff;
    };
    const std::uint32_t under_her = beside_her(true), over_her = beside_her(false);
    for (const int part : {0, 8, 16}) EXPECT_NEAR(under_her >> part & 255, over_her >> part & 255, 3);
}

TEST(Rooms, TheCorridorsAreDarkFromTheFirstWordAfterTheLampsWentOut) {
    Walk run;
    std::uint32_t talk = 0;
    for (const int now : {story::home_again, story::core_switched_off}) {
        game.story = now;
        run.again("rm_20_vss_floor_3_corridors", 1479, 311);
        if (now == story::home_again) talk = room_light().colour;
        for (const Handle it : everything()) EXPECT_FALSE(Sprite::find(it->sprite.text() + "_off")) << now;
    }
    EXPECT_EQ(talk, room_light().colour);
}

TEST(Rooms, ArrangeThemselvesForTheStory) {
    Walk run;
    run.party(2);
    game.story = 19;
    run.again("rm_10_phantom_realm_1", 300, 300);
    EXPECT_EQ(exists("obj_actor"), has_code("obj_cutsc_ch1_19")) << "the scene gives her back";
    EXPECT_FALSE(viriv_follower->visible);
    game.story = 138;
    game.objective = 50;
    run.again("rm_69_sanctuary_3", 300, 300);
    EXPECT_EQ(game.story, 140);
    EXPECT_EQ(game.objective, 49);
    game.suit_on = true;
    heroine->arrival_facing = Facing::up;
    run.again("rm_76_copernicus_indoor", 240, 192);
    EXPECT_FALSE(game.suit_on);
    EXPECT_EQ(heroine->sprite, Sprite("spr_zorar_up"));
    EXPECT_EQ(game.room_number, 76);
}

struct OverOceanus : Playthrough {  // the party flies
    OverOceanus(double x, double y, int story, const char* party) {
        room("rm_22_oceanus", x, y);
        game.story = story;
        set("party", party);
        game.suit_owned = game.suit_on = true;
    }
};
TEST(Suit, WhoeverASceneLeadsLandsFirst) {
    OverOceanus driver(208, 820, 38, "2");
    driver.hold("UP");
    EXPECT_TRUE(driver.until("suit", "0", 60));
    driver.release("UP");
    EXPECT_EQ(game.story, 39);
    EXPECT_NEAR(heroine->depth, -heroine->y, 2) << "she covers friends who stand lower";
    EXPECT_TRUE(driver.until("text", "2491", 600));
    EXPECT_NEAR(viriv_follower->x, heroine->x, 40);
}
TEST(Suit, DerezeLandsOnHerWayIfARockIsBetweenThem) {
    OverOceanus driver(400, 700, 96, "3");
    driver.frames(60);
    driver.hold("LEFT");
    driver.frames(40);
    driver.release("LEFT");
    driver.hold("DOWN");
    ASSERT_TRUE(driver.until("suit", "0", 60));
    driver.release("DOWN");
    EXPECT_LT(dereze_follower->y, heroine->y - 40) << "he stands in her";
    EXPECT_LT(viriv_follower->y, dereze_follower->y - 20) << "he stands in Viriv";
}
TEST(Suit, ComesOffWhereSheCanWalkAway) {
    for (const char* there : {"rm_22_oceanus", "rm_31_kepler_ranch", "rm_44_silica", "rm_34_wasteland_zone_1"}) {
        Walk run(there, 400, 400);
        run.party(3);
        const Vec size = room_size();
        for (double x = 40; x < size.x; x += 170)
            for (double y = 40; y < size.y; y += 170) {
                game.suit_owned = game.suit_on = true;
                heroine->x = x;
                heroine->y = y;
                land();
                run.frames(2);
                EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, "obj_wall_base"))
                    << there << ' ' << x << ' ' << y;
                EXPECT_NEAR(viriv_follower->x, heroine->x, view.width) << there << ' ' << x << ' ' << y;
                Floor ground;
                ground.flood(heroine->x, heroine->y);
                bool leads_on = false;
                for (const Handle one : everything())
                    leads_on |= !one->words("targetRoom").empty() && ground.near(box_of(*one), 24) >= 0;
                EXPECT_TRUE(leads_on) << there << ' ' << x << ' ' << y;
            }
    }
}
