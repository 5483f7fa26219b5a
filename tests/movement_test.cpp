#include "overworld/movement.h"

#include <cmath>

#include "core/controller.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "overworld/camera.h"
#include "runtime/maths.h"
#include "runtime/random.h"
#include "support.h"

namespace {
constexpr Kind walker = "camera_target_7";
constexpr double pace = 1.75;  // px in a frame

// An empty room with a walker of 10 x 10 px. wall() adds walls to it, walk() moves the
// walker in a direction in degrees.
struct Floor : Stage {
    Instance& it = box(walker, 0, 0, 10, 10);
    Floor() { game = {}; }
    void wall(double left, double top, double right, double bottom) {
        box("obj_wall", (left + right) / 2, (top + bottom) / 2, right - left, bottom - top);
    }
    Vec place() const { return {it.x, it.y}; }
    bool walk(double way, int steps, double speed = pace) {
        bool stopped = false;
        for (int i = 0; i < steps; ++i) {
            stopped = move(it, way, speed);
            EXPECT_FALSE(blocked(it, it.x, it.y, "obj_wall_base"));
        }
        return stopped;
    }
};
}

TEST(Movement, StraightIntoAWallCreepsUpToIt) {
    Floor floor;
    floor.wall(20, -100, 60, 100);
    EXPECT_TRUE(floor.walk(0, 40));
    EXPECT_GT(floor.it.x, 14);  // less than a pixel from the wall
    EXPECT_LE(floor.it.x, 15);
    EXPECT_EQ(floor.it.y, 0);
}

TEST(Movement, GlidesAlongAWallAtFullPace) {
    Floor floor;
    floor.wall(20, -1000, 60, 1000);
    floor.walk(315, 20);
    const Vec before = floor.place();
    EXPECT_FALSE(floor.walk(315, 20)) << "a slide is no stop";
    const double way = floor.it.y - before.y;
    EXPECT_GT(way, 20 * pace * 0.8);
    EXPECT_LE(way, 20 * pace + 1e-9);
}

// A walker who meets a wall at an angle keeps the same distance to it, and in a corner he stands still. If he moved to
// and fro by a part of a pixel, the whole picture would tremble with him.
TEST(Movement, KeepsALineBesideAWallAndStandsInACorner) {
    for (const double way : {315.0, 290.0, 340.0}) {
        Floor floor;
        floor.wall(20, -1000, 60, 1000);
        floor.walk(way, 60);
        for (int i = 0; i < 20; ++i) {
            const double beside = floor.it.x;
            floor.walk(way, 1);
            EXPECT_NEAR(floor.it.x, beside, 0.1) << way;
        }
        floor.wall(-100, floor.it.y + 30, 20, floor.it.y + 60);
        floor.walk(way, 60);
        const Vec corner = floor.place();
        floor.walk(way, 1);
        EXPECT_LT(length(floor.place() - corner), 0.1) << way;
    }
    Floor floor;  // the same at the speed of flight, 4 px in a frame
    floor.wall(20, -1000, 60, 1000);
    floor.wall(-100, 30, 20, 60);
    floor.wall(11, 15, 20, 30);
    floor.walk(315, 60, 4);
    const Vec corner = floor.place();
    floor.walk(315, 1, 4);
    EXPECT_EQ(floor.place(), corner);
}

TEST(Movement, GetsPastAnEdgeThatTakesAStepBack) {
    for (const double edge : {1.0, 2.0, 3.0}) {
        Floor floor;
        floor.wall(20, -1000, 60, 50);
        floor.wall(20 - edge, 50, 60, 1000);
        floor.walk(315, 200);
        EXPECT_GT(floor.it.y, 100) << edge;
    }
}

TEST(Movement, StandsCloseToAWallAtAnyPace) {
    for (const double speed : {pace, 4.0, 10.0}) {
        Floor floor;
        floor.wall(46.9, -100, 80, 100);
        floor.walk(0, 40, speed);
        EXPECT_GT(floor.it.x, 40.9) << speed;
    }
}

// The walker first tries the gap below the small wall, which is a little too narrow, comes back and then goes above it.
TEST(Movement, GetsPastSomebodyInFlight) {
    Floor floor;
    floor.wall(-21, -6, -5, 2);
    floor.wall(-200, 12, 200, 60);
    floor.walk(180, 30, 4);
    EXPECT_LT(floor.it.x, -40);
}

TEST(Movement, SlipsRoundCornersTheNearerWay) {
    struct Case {
        const char* what;
        double top, bottom;
        bool upwards;
    };
    for (const Case c : {Case{"its upper end is near", 0, 100, true},
                         {"its lower end is near", -100, 0, false},
                         {"both are: the left hand", -1, 1, true}}) {
        Floor floor;
        floor.wall(8, c.top, 40, c.bottom);
        floor.walk(0, 12);
        EXPECT_GT(floor.it.x, 8) << c.what;
        EXPECT_EQ(floor.it.y < 0, c.upwards) << c.what;
    }
}

TEST(Movement, GivesUpAfterFourAttempts) {
    Floor floor;
    // walls like two stairs, which come nearer to each other: whichever way the walker turns, the next wall stops him
    for (const double side : {-1.0, 1.0})
        for (int i = 0; i < 12; ++i) floor.wall(5.5 - i, side > 0 ? 5.2 + i : -45, 45, side > 0 ? 45 : -5.2 - i);
    floor.wall(6, -50, 46, 50);
    const Vec before = floor.place();
    floor.walk(0, 1);
    EXPECT_LE(length(floor.place() - before), pace + 1e-9);
}

TEST(Movement, TestsOnlyWhereAStepEnds) {
    Floor floor;
    floor.wall(6, -100, 6.5, 100);
    floor.walk(0, 1, 15);
    EXPECT_EQ(floor.it.x, 15) << "a thin wall is stepped over";
    floor.walk(-1, 3);
    floor.walk(0, 3, 0);
    EXPECT_EQ(floor.it.x, 15) << "no direction, no speed";
}

TEST(Movement, StridesDependOnPlaceAndStory) {
    Floor floor;
    const auto stride_now = [&] {
        const double before = floor.it.x;
        move(floor.it, 0, 1);
        return floor.it.x - before;
    };
    EXPECT_DOUBLE_EQ(stride_now(), 1);
    game.story = 80;
    EXPECT_DOUBLE_EQ(stride_now(), 2.5);
    game.mode = Mode::dive;
    EXPECT_DOUBLE_EQ(stride_now(), 2);
    game.mode = Mode::locked;
    EXPECT_DOUBLE_EQ(stride_now(), 3);
    create("obj_control", 0, 0);
    controller->quit = 1;
    EXPECT_DOUBLE_EQ(stride_now(), 0);
}

// However the walker moves among walls of all shapes, he never ends inside one of them.
TEST(Movement, NeverEndsInsideAWall) {
    Floor floor;
    Random dice;
    dice.seed(8);
    for (int i = 0; i < 60; ++i) {
        const double x = dice.real(-150, 150), y = dice.real(-150, 150);
        Instance& wall = box("obj_wall", x, y, dice.real(2, 50), dice.real(2, 50));
        wall.angle = i % 3 ? 0 : dice.real(0, 90);
        if (overlap(wall, floor.it)) destroy(wall);
    }
    for (int i = 0; i < 300; ++i) floor.walk(dice.real(0, 360), 20, dice.real(0.1, 4));
    EXPECT_GT(length(floor.place()), 1);
}

TEST(Camera, StaysInTheRoomAndEasesTowardsWhomItFollows) {
    Playthrough driver;
    driver.room("rm_vivizavaru_main", 507, 436);
    destroy_all("obj_cutscene_control");
    const Vec size = room_size();
    const Handle post = create(walker, 0, 0);
    camera->follow(post);
    struct Case {
        double x, y, left, top;
    };
    for (const Case c : {Case{0, 0, 0, 0}, {size.x, size.y, size.x - 320, size.y - 180}, {600, 500, 440, 410}}) {
        post->x = c.x;
        post->y = c.y;
        game.camera_speed = 1;
        driver.frames(1);
        EXPECT_EQ(view.x, c.left);
        EXPECT_EQ(view.y, c.top);
    }
    game.camera_speed = 0.25;
    post->x = 700;
    driver.frames(1);
    EXPECT_DOUBLE_EQ(camera->x, 625);
    driver.frames(1);
    EXPECT_DOUBLE_EQ(camera->x, 643.75);
    destroy(post);
    driver.frames(60);
    EXPECT_NEAR(camera->x, driver.number("x"), 1) << "nobody there: back to the heroine";
}

namespace {
struct QuietStreet : Playthrough {  // a street in which no scene begins; the camera stands still
    QuietStreet() {
        room("rm_vivizavaru_main", 507, 436);
        destroy_all("obj_cutscene_control");
        frames(60);
    }
};
}

TEST(Camera, SlidesToSomebodyElseWithoutALeapAtTheEnd) {
    QuietStreet driver;
    game.camera_speed = 1;
    driver.frames(2);
    const Handle post = create(walker, camera->x + 100, camera->y);
    camera->follow(post);
    for (double step = 100; camera->x != post->x;) {
        const double before = camera->x;
        driver.frames(1);
        ASSERT_LE(camera->x - before, step);
        step = camera->x - before;
    }
}

TEST(Camera, InATalkNobodyStandsBehindTheTextThePortraitOrTheName) {
    struct Case {
        Pages pages;
        double x, feet;
    };
    for (const Case c :
         {Case{"310 zorar_mug", 60, 114}, {"310 zorar_mug", 200, 126}, {"310 spr_dot", 60, 126}, {"310", 60, 126}}) {
        QuietStreet driver;
        const Handle friends = create("obj_npc_zivu_cutscene_down", view.x + c.x, view.y + 140);
        friends->visible = true;
        talk(c.pages, true);
        driver.frames(60);
        EXPECT_NEAR(friends->y - view.y, c.feet, 1) << c.x;
    }
}

TEST(Camera, InATalkSheIsSeenAtTheLowerEdgeOfARoomToo) {
    Playthrough driver;
    driver.room("rm_88_forsaken_trail_2", 309, 990);
    destroy_all("obj_cutscene_control");
    driver.frames(60);
    talk("310 zorar_mug", true);
    driver.frames(60);
    EXPECT_LE(driver.number("y") - view.y, 130);
    driver.talk();
    driver.frames(60);
    EXPECT_LE(view.y + view.height, room_size().y);
}

TEST(Camera, InATalkNoHeadGoesBehindTheBarForSomebodysFeet) {
    QuietStreet driver;
    const Handle high = create("obj_npc_vavor_cutscene_up", view.x + 160, view.y + 40),
                 low = create("obj_npc_zivu_cutscene_up", view.x + 200, view.y + 150);
    high->visible = low->visible = true;
    const double head = high->y - info(high->sprite).y, before = view.y;
    talk("310 zorar_mug", true);
    driver.frames(60);
    EXPECT_GT(view.y, before);
    EXPECT_GE(head - view.y, 4);
}

TEST(Camera, InATalkWhoHasLostHisHeadToTheBarCoversNobodyElsesFeet) {
    QuietStreet driver;
    const Handle lost = create("obj_npc_vavor_cutscene_up", view.x + 160, view.y + 18),
                 low = create("obj_npc_zivu_cutscene_up", view.x + 200, view.y + 142);
    lost->visible = low->visible = true;
    talk("310 zorar_mug", true);
    driver.frames(60);
    EXPECT_LE(low->y - view.y, 130);
}

TEST(Camera, AShakeLeavesItWhereItWas) {
    Playthrough driver;
    driver.room("rm_world_map", 300, 300);  // a room in which the camera stands still
    destroy_all("obj_cutscene_control");
    driver.frames(2);
    const double before = camera->x;
    create("obj_battle_screenshake", 0, 0);
    create("obj_battle_screenshake", 0, 0);
    double widest = 0;
    for (int i = 0; i < 41; ++i) {
        driver.frames(1);
        widest = std::max(widest, std::fabs(camera->x - before));
    }
    EXPECT_EQ(widest, 4) << "two of them add up";
    EXPECT_EQ(camera->x, before);
    EXPECT_FALSE(exists("obj_battle_screenshake"));
}
