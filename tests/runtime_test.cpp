#include <fcntl.h>
#include <sys/resource.h>
#include <unistd.h>

#include <array>
#include <cmath>
#include <fstream>
#include <functional>
#include <set>
#include <tuple>
#include <utility>
#include <vector>

#include "painting/air.h"
#include "painting/frame.h"
#include "painting/life.h"
#include "painting/paint.h"
#include "painting/pictures.h"
#include "painting/room_light.h"
#include "runtime/catalogue.h"
#include "runtime/files.h"
#include "runtime/log.h"
#include "runtime/room.h"
#include "runtime/sound.h"
#include "support.h"

namespace {
constexpr Kind mark = "cutscene_ender", other_mark = "cutscene_doonce", third_mark = "dive_spot";
std::string told;

// Notes in `told` which of its handlers runs. A test can give it functions that its handlers call.
struct Teller : Instance {
    char name = '?';
    std::function<void(Teller&)> on_step = {}, on_contact = {}, on_end = {};
    void tell(const char* what) { told += std::string(told.empty() ? "" : " ") + name + '.' + what; }

    void begin_step() override { tell("begin"); }
    void ring() override { tell("ring"); }
    void step() override {
        tell("step");
        if (on_step) on_step(*this);
    }
    void contact(Instance&) override {
        tell("contact");
        if (on_contact) on_contact(*this);
    }
    void end_step() override { tell("end"); }
    void animation_end() override {
        tell("over");
        if (on_end) on_end(*this);
    }
    void late() override { tell("late"); }
    void draw(Painter&) const override { const_cast<Teller*>(this)->tell("drawn"); }
};
// Stays when the room changes. The Tellers have contact handlers for this type.
struct Guest : Instance {
    void step() override { ++steps; }
    int steps = 0;
};
const Types types{row<Teller>(mark, 100, false, third_mark), row<Teller>(other_mark, 50, false, third_mark),
                  row<Guest>(third_mark, 100, true)};

Teller& teller(char name, Kind kind = mark) {
    Teller& it = create_as<Teller>(kind, 0, 0);
    it.name = name;
    it.zone_width = it.zone_height = 10;
    return it;
}
std::string frame() {
    told.clear();
    run_frame();
    return told;
}
}

TEST(Frame, RunsInThePromisedOrder) {
    Stage stage;
    Teller& late_comer = teller('a');
    teller('b', other_mark);  // it steps first, because its type has a lower order (50)
    late_comer.alarm = 2;
    late_comer.sprite = "spr_dot";  // an animation of one picture ends in every frame
    box(third_mark, 5, 5, 10, 10);
    EXPECT_EQ(frame(), "b.begin a.begin b.step a.step b.contact a.contact b.end a.end a.over b.late a.late");
    EXPECT_EQ(frame().substr(0, 31), "b.begin a.begin a.ring b.step a") << "an alarm of 2 rings in the second frame";
}

TEST(Frame, MovesAfterStepsAndNotesWhereEverybodyWas) {
    Stage stage;
    Teller& it = teller('a');
    double seen = -1;
    it.head_for(90, 3);
    it.on_step = [&](Teller& me) { seen = me.y; };
    frame();
    EXPECT_EQ(seen, 0);
    EXPECT_EQ(it.y, -3);
    EXPECT_EQ(it.previous_y, 0);
    frame();
    EXPECT_EQ(it.previous_y, -3);
}

TEST(Frame, BirthsAndDeathsHoldAtOnceButTheNewcomerWaits) {
    Stage stage;
    Painter painter;
    Teller& parent = teller('a');
    Teller& victim = teller('v');
    const Handle gone = victim;
    parent.on_step = [&](Teller& me) {
        teller('n');
        destroy(gone);
        EXPECT_FALSE(gone);
        EXPECT_EQ(count(mark), 2);
        me.on_step = {};
    };
    EXPECT_EQ(frame(), "a.begin v.begin a.step a.end a.late");
    told.clear();
    draw_frame(painter);
    EXPECT_EQ(told, "a.drawn n.drawn") << "somebody new is seen in the frame of his birth";
    EXPECT_EQ(frame(), "a.begin n.begin a.step n.step a.end n.end a.late n.late");
}

TEST(Frame, DyingInAnyHandlerEndsTheRest) {
    Stage stage;
    box(third_mark, 5, 5, 10, 10);
    box(third_mark, 6, 6, 10, 10);
    teller('a').on_contact = [](Teller& me) { destroy(me); };
    EXPECT_EQ(frame(), "a.begin a.step a.contact") << "the second guest is not touched any more";
}

TEST(Frame, HiddenOnesStepButDoNotCountAsDrawn) {
    Stage stage;
    teller('a').visible = false;
    EXPECT_EQ(frame(), "a.begin a.step a.end");
}

TEST(Handles, NeverReferToSomebodyElse) {
    Stage stage;
    const Handle first_one = create(mark, 7, 8);
    destroy(first_one);
    EXPECT_FALSE(exists(mark));
    run_frame();
    const Handle second = create(mark, 1, 2);
    EXPECT_EQ(second.slot, first_one.slot) << "the place is used again, or this test shows nothing";
    EXPECT_FALSE(first_one);
    EXPECT_NE(first_one, second);
    first_one->x = 99;
    EXPECT_EQ(second->x, 1);
    EXPECT_EQ(first_one->x, 0) << "nobody keeps nothing";
    EXPECT_FALSE(Handle{});
}

namespace {
struct Counted : Instance {
    static inline int there = 0;
    Counted() { ++there; }
    ~Counted() override {
        if (--there < 0) ::_exit(1);
    }
};
}
// If its instance is gone, a Handle gives nobody<T>(). Objects that are destroyed at the very end of the program may
// still use that.
TEST(Handles, ReachSomebodyHarmlessToTheVeryEnd) {
    const auto to_the_end = []() -> bool {
        static const struct Late {
            ~Late() { nobody<Counted>(); }
        } late;
        nobody<Counted>();
        std::exit(0);
    };
    EXPECT_EQ(apart(to_the_end), 0);
}
TEST(Handles, AMissingTypeReadsAsNobodyAndIsNoted) {
    Stage stage;
    constexpr The<Guest> guest = "dive_spot";
    const auto before = missed;
    guest->steps = 5;
    EXPECT_EQ(guest->steps, 0);
    EXPECT_EQ(missed, before + 2);
    create(third_mark, 3, 4);
    EXPECT_EQ(guest->x, 3);
    EXPECT_EQ(missed, before + 2);
}

TEST(Types, AParentsNameReachesItsChildren) {
    Stage stage;
    const Handle wall = create("obj_wall", 0, 0);
    EXPECT_EQ(count("obj_wall_base"), 1);
    EXPECT_EQ(first("obj_wall_base"), wall.get());
    EXPECT_EQ(count("obj_npc_collision"), 0);
    destroy_all("obj_wall_base");
    EXPECT_FALSE(wall);
}
TEST(Types, HaveADepthAlsoWhereNoMapPlacesThem) {
    Stage stage;
    EXPECT_EQ(create("obj_facemonitor_ravodo", 0, 0)->depth, -5555);
    EXPECT_EQ(create("obj_facemonitor_ravodo", 0, 0, 7)->depth, 7) << "but whoever makes one has the last word";
}

TEST(Rooms, ChangeAfterTheFrameThatAsks) {
    Stage stage;
    enter_now("rm_game_reset");
    const Handle guest = create(third_mark, 10, 10), local = create(other_mark, 0, 0);
    static_cast<Teller&>(*local).on_step = [&](Teller&) {
        go_to("rm_splash");
        go_to("titlescreen");  // of two room changes in one frame the later one counts
        EXPECT_EQ(room().text(), "rm_game_reset");
        guest->x = 77;
    };
    run_frame();
    EXPECT_EQ(room().text(), "rm_game_reset");
    run_frame();
    EXPECT_EQ(room().text(), "titlescreen");
    EXPECT_FALSE(local);
    ASSERT_TRUE(guest) << "it lives on";
    EXPECT_EQ(guest->x, 77);
    EXPECT_EQ(guest->previous_x, 77) << "moved by the room change, not by walking";
    EXPECT_EQ(guest.as<Guest>()->steps, 2);
}

TEST(Rooms, EnteringTheSameRoomMakesItAnewButNeverDoublesWhoStays) {
    Stage stage;
    enter_now("rm_splash");
    const Handle logo = *first("obj_brightfen_games"), music = *first("obj_music_controller");
    go_to("rm_splash");
    run_frame();
    EXPECT_FALSE(logo);
    EXPECT_TRUE(exists("obj_brightfen_games"));
    EXPECT_TRUE(music);
    EXPECT_EQ(count("obj_music_controller"), 1);
}

TEST(Rooms, ALayerCanBeHiddenAndSwitchedOff) {
    Stage stage;
    enter_now("rm_game_reset");  // a room with an empty layer "Objects"
    Teller& it = *create_on("Objects", mark, 0, 0).as<Teller>();
    it.name = 'a';
    show_layer("Objects", false);
    EXPECT_EQ(frame(), "a.begin a.step a.end") << "who is not seen does not count as drawn";
    activate_layer("Objects", false);
    EXPECT_EQ(frame(), "");
    EXPECT_FALSE(exists(mark));
    EXPECT_EQ(all(mark).size(), 0u);
    activate_layer("Objects", true);
    activate_layer("No such layer", false);
    EXPECT_TRUE(exists(mark));
    EXPECT_EQ(frame(), "a.begin a.step a.end");
}

TEST(Touch, IsOverlapOfBoxesScaledAndTurned) {
    Stage stage;
    struct Case {
        const char* what;
        double x, y, xscale, yscale, angle;
        bool meets;
    };
    // Does a box at x, y, 20 px wide and 4 px high, touch a square of 10 x 10 px around 0, 0?
    const Case cases[] = {
        {"edges that only meet", 15, 0, 1, 1, 0, false},
        {"a hair of overlap", 14.999, 0, 1, 1, 0, true},
        {"mirrored", -14.999, 0, -1, 1, 0, true},
        {"larger", 20, 0, 2, 1, 0, true},
        {"no size left", 0, 0, 0, 1, 0, false},
        {"upright it is short", 12, 0, 1, 1, 90, false},
        {"and high", 0, 14, 1, 1, 90, true},
        {"upright, edges meet", 0, 15, 1, 1, 270, false},
        {"slanted, its corner reaches in", 10, 10, 1, 1, 135, true},
        {"slanted the other way it passes by", 10, 10, 1, 1, 45, false},
    };
    for (const Case& c : cases) {
        Instance& still = box(mark, 0, 0, 10, 10);
        Instance& it = box(third_mark, c.x, c.y, 20, 4);
        it.xscale = c.xscale;
        it.yscale = c.yscale;
        it.angle = c.angle;
        EXPECT_EQ(overlap(it, still), c.meets) << c.what;
        EXPECT_EQ(overlap(still, it), c.meets) << c.what << ", seen from the other side";
        destroy(still);
        destroy(it);
    }
}

TEST(Touch, AnswersNeverRestOnAnOldPlace) {
    Stage stage;
    std::vector<Handle> walls;
    for (int i = 0; i < 40; ++i) walls.push_back(box("obj_wall", i * 20, 50, 10, 10));
    const Instance& probe = box(mark, 0, 0, 4, 4);
    const auto wall_at = [&](double x, double y) { return blocked(probe, x, y, "obj_wall_base"); };
    for (int round = 0; round < 3; ++round) {
        const double high = 50 + 100 * round;
        EXPECT_TRUE(wall_at(100, high));
        run_frame();
        walls[5]->y += 100;  // the search for walls must know this at once, not only in the next frame
        EXPECT_FALSE(wall_at(100, high));
        EXPECT_TRUE(wall_at(100, high + 100));
        run_frame();
        Instance* found = touched(probe, 100, high + 100, "obj_wall_base");
        ASSERT_EQ(found, walls[5].get());
    }
    // If code moves the wall that a search has just returned, the next search must know its new place.
    touched(probe, 20, 50, "obj_wall_base")->x = -500;
    EXPECT_FALSE(wall_at(20, 50));
    destroy(walls[7]);
    EXPECT_FALSE(wall_at(140, 50));
}

TEST(Touch, FindsTheOldestWhateverHappenedToTheOthers) {
    Stage stage;
    std::vector<Handle> walls;
    for (int i = 0; i < 20; ++i) walls.push_back(box("obj_wall", 0, 0, 10, 10));
    const Instance& probe = box(mark, 0, 0, 4, 4);
    run_frame();
    // When code uses the Handle of a wall, the wall leaves the grid of the search for this frame, because that code may
    // move it. As the oldest wall it must still be the one that is found.
    walls[0]->x = 0;
    EXPECT_EQ(touched(probe, 0, 0, "obj_wall_base"), walls[0].get());
    run_frame();
    EXPECT_EQ(touched(probe, 0, 0, "obj_wall_base"), walls[0].get());
}

TEST(Touch, IsToldOnEveryFrameOfOverlap) {
    Stage stage;
    teller('a');
    const Handle guest = box(third_mark, 0, 0, 10, 10);
    int contacts = 0;
    for (int i = 0; i < 15; ++i) {
        contacts += frame().find("contact") != std::string::npos;
        guest->x += 1;
    }
    EXPECT_EQ(contacts, 10);
}

TEST(Tiles, MoveMirroredAndUnderOthers) {
    Stage stage;
    constexpr std::uint32_t mirrored = 0x80000000, still = 0, other = 401, clear = 1032;
    constexpr int a_second = 60, size = 16;
    Map map;
    map.columns = map.rows = 1;
    map.sets.resize(1);
    map.sets[0].columns = 16;
    map.sets[0].count = 2048;
    map.sets[0].picture = "red_town.png";
    map.sets[0].moving[still] = {{other, a_second}, {still, a_second}};
    map.layers.resize(2);
    map.layers[0].tiles = {mirrored | (still + 1)};
    map.layers[1].tiles = {clear + 1};
    Painter painter;
    const auto shows = [&](int tile) {
        pixman_image_t* sheet = tile_sheet("red_town.png");
        const std::uint32_t* line =
            pixman_image_get_data(sheet) + tile / 16 * size * pixman_image_get_width(sheet) + tile % 16 * size;
        painter.begin({});
        painter.tiles(map, {0, 1}, 0, 0);
        for (int x = 0; x < size; ++x)
            if (painter.pixels()[(size - 1 - x) * Painter::zoom] != line[x]) return false;
        return true;
    };
    EXPECT_TRUE(shows(other)) << "the first picture of a round need not be the tile's own";
    for (int i = 0; i < a_second; ++i) run_frame();
    EXPECT_TRUE(shows(still));
}

TEST(Tiles, OfNaturalGroundEndUnevenlyUnlessTheMapDrawsTheirEdge) {
    Stage stage;
    constexpr int across = 20, down = 12, shore = 5, edge = 54 * 16 + 4, size = 16;
    const auto painted = [&](const char* natural, bool edges, int rows_of_set = 70) {
        Map map;
        map.settings["natural"] = natural;
        map.columns = across;
        map.rows = down;
        map.sets.resize(1);
        map.sets[0].columns = 16;
        map.sets[0].count = 16 * rows_of_set;
        map.sets[0].picture = "rifts.png";
        map.layers.resize(2);
        for (MapLayer& layer : map.layers) layer.tiles.resize(across * down);
        for (int i = 0; i < across * shore; ++i) map.layers[0].tiles[i] = 1 + i / across * 16 + i % across % 16;
        for (int i = 0; i < across; ++i) map.layers[1].tiles[across * (shore - 1) + i] = edges ? edge + 1 : 0;
        Painter painter;
        painter.begin({});
        painter.tiles(map, {0, 1}, 0, 0);
        std::vector<std::vector<std::uint32_t>> lines;
        for (int y = 0; y < 180; ++y) {
            const std::uint32_t* line = painter.pixels() + y * Painter::zoom * Painter::width;
            lines.emplace_back(line, line + Painter::width);
        }
        return lines;
    };
    EXPECT_EQ(painted("1", true), painted("0", true));
    EXPECT_EQ(painted("1", false, 48), painted("0", false, 48)) << "the tile set has no edges";
    const auto uneven = painted("1", false), even = painted("0", false);
    constexpr int border = shore * size, rock = 2 * size;
    const auto alike = [&](int from, int to) {
        return std::equal(even.begin() + from, even.begin() + to, uneven.begin() + from);
    };
    EXPECT_TRUE(alike(0, border - size));
    EXPECT_FALSE(alike(border, border + rock));
    EXPECT_TRUE(alike(border + size + rock, 180));
}

TEST(Tiles, OfNaturalGroundLookTheSameFromWhicheverSideTheViewComes) {
    Stage stage;
    const Map& room = map_of("rm_89_forsaken_trail_3");
    std::vector<int> ground;
    for (int i = 0; i < static_cast<int>(room.layers.size()); ++i)
        if (!room.layers[i].tiles.empty()) ground.push_back(i);
    for (double y = 0; y < room.height; y += 180) {
        const auto painted = [&](std::initializer_list<double> way) {
            Painter painter;
            for (const double x : way) {
                painter.begin({.x = x, .y = y});
                painter.tiles(room, ground, 0, 0);
            }
            return std::vector(painter.pixels(), painter.pixels() + Painter::width * Painter::height);
        };
        EXPECT_TRUE(painted({0}) == painted({16, 0})) << y;
    }
}

TEST(Tiles, FarAwayMoveMoreSlowlyThanTheRoom) {
    Stage stage;
    enter_now("rm_32_tycho");
    const auto air_moves =
        std::exchange(painting_hooks.air_moves, [] { return 0.0; });  // no leaf flies through the picture
    Painter painter;
    const auto sky = [&](double x, int from) {  // the middle of the view, whose edges are darker
        view.x = x;
        view.y = 0;
        draw_frame(painter);
        std::vector<std::uint32_t> all;
        for (int y = 60; y < 120; ++y) {
            const std::uint32_t* line = painter.pixels() + y * Painter::zoom * Painter::width + from * Painter::zoom;
            all.insert(all.end(), line, line + 80 * Painter::zoom);
        }
        return all;
    };
    EXPECT_TRUE(sky(164, 80) == sky(100, 112));
    EXPECT_TRUE(sky(164, 80) != sky(100, 80));
    painting_hooks.air_moves = air_moves;
}

TEST(Tiles, HideWhatNobodySees) {
    Stage stage;
    enter_now("rm_4_barrier_facility");
    Teller& sky = teller('a');
    sky.depth = 1e6;
    Painter painter;
    const auto drawn = [&](double y) {
        view.x = 400;
        view.y = y;
        told.clear();
        draw_frame(painter);
        return !told.empty();
    };
    EXPECT_TRUE(drawn(0)) << "over the mountains";
    EXPECT_FALSE(drawn(500)) << "on the ground";
}

TEST(Light, IsEvenUpToTheEdgeWhereverTheViewBegins) {
    Stage stage;
    Painter painter;
    painter.begin({.x = 0.75});
    painter.rectangle(0, 0, 400, 200, 0xffffff);
    painter.light_room({.colour = 0x404040}, map_of(room()), {});
    painter.light(0.5);
    EXPECT_EQ(painter.pixels()[Painter::width - 1], painter.pixels()[0]);
}
TEST(Light, OfFireMakesNothingDarker) {
    Stage stage;
    Painter painter;
    const Handle fire = create("obj_particle", 160, 90);
    fire->pose("explosion_12", 0, 0);
    const auto lit = [&](bool brightens, int x) {  // a grey wall, x px from the left
        painter.begin({});
        painter.rectangle(0, 0, 320, 180, 0x808080);
        painter.light_room({.colour = 0x606060}, map_of(room()), {fire.get()});
        painter.light(1, brightens);
        return painter.pixels()[90 * Painter::zoom * Painter::width + x * Painter::zoom] & 0xffffff;
    };
    EXPECT_GT(lit(false, 185), 0x606060u);
    EXPECT_EQ(lit(false, 20), 0x606060u);
    EXPECT_GT(lit(true, 165), 0x808080u);
    EXPECT_EQ(lit(true, 20), 0x808080u);
}

TEST(Light, OfBlowsLeavesTheGroundItsColour) {
    Stage stage;
    Painter painter;
    const Handle flash = create("obj_particle", 160, 90);
    const auto parts = [](std::uint32_t pixel) { return std::array{pixel >> 16 & 255, pixel >> 8 & 255, pixel & 255}; };
    // How far the weakest part of a colour is behind the strongest.
    const auto colourful = [&](std::uint32_t pixel) {
        const auto [least, most] = std::ranges::minmax(parts(pixel));
        return 1 - double(least) / most;
    };
    for (const Sprite blow : {Sprite("spr_clash_damage_a0"), Sprite("explosion_12"), Sprite("spr_necro_blast")})
        for (const std::uint32_t ground : {0x9a6b73u, 0x84735au, 0x52aa88u, 0x282b5eu, 0x4b7034u}) {
            flash->pose(blow, 2, 0);
            flash->xscale = flash->yscale = 2;
            painter.begin({});
            painter.rectangle(0, 0, 320, 180, ground);
            painter.light_room({.colour = 0x686460}, map_of(room()), {flash.get()});
            painter.light(1);
            painter.light(1, true);
            const auto at = [&](int x) {
                return painter.pixels()[90 * Painter::zoom * Painter::width + x * Painter::zoom];
            };
            const std::uint32_t lit = at(185), dark = at(2);
            EXPECT_GT(std::ranges::max(parts(lit)), std::ranges::max(parts(dark)) + 8) << blow.text() << ' ' << ground;
            EXPECT_GT(colourful(lit), colourful(dark) - 0.13) << blow.text() << ' ' << ground;
        }
}

TEST(Light, OfARedLampIsSeenOnABlueFloorAndRedOnTheWallBehind) {
    Stage stage;
    Map map;
    map.surfaces.assign(std::size_t(map.columns) * std::size_t(map.rows), Surface::floor);
    std::fill_n(map.surfaces.begin(), map.columns * 5, Surface::face);  // the wall stands on the line y = 80
    const Handle lamp = create("obj_particle", 160, 80);
    lamp->pose("prop_brazier_red", 0, 0);
    Painter painter;
    painter.begin({});
    painter.rectangle(0, 0, 320, 80, 0xb0b0b0);
    painter.rectangle(0, 80, 320, 180, 0x563b12);
    painter.light_room({.colour = 0x887a66}, map, {lamp.get()});
    painter.light(1);
    const auto at = [&](int x, int y, int part) {
        return int(painter.pixels()[y * Painter::zoom * Painter::width + x * Painter::zoom] >> part & 255);
    };
    constexpr int blue = 0, red = 16;
    EXPECT_GT(at(160, 86, blue), 1.2 * at(10, 86, blue));
    EXPECT_EQ(at(160, 74, blue), at(10, 74, blue));
    EXPECT_GT(at(160, 74, red), 1.4 * at(10, 74, red));
}

TEST(Light, ShadowsFallAwayFromALamp) {
    Stage stage;
    Map map;
    map.surfaces.assign(std::size_t(map.columns) * std::size_t(map.rows), Surface::floor);
    const Handle figure = create("obj_particle", 160, 90), lamp = create("obj_particle", 160, 90);
    figure->pose("spr_zorar_down", 0, 0);
    lamp->pose("prop_lamp_red", 0, 0);
    Painter painter;
    const auto painted = [&](const std::vector<const Instance*>& there) {
        painter.begin({});
        painter.rectangle(0, 0, 320, 180, 0xffffff);
        painter.light_room({.colour = 0x606060}, map, there);
        painter.light(1, false, 1);
        return std::vector(painter.pixels(), painter.pixels() + Painter::width * Painter::height);
    };
    const auto middle_of_shadow = [&](double lamp_x) {
        lamp->x = lamp_x;
        const auto without = painted({lamp.get()}), with = painted({lamp.get(), figure.get()});
        double sum = 0, count = 0;
        for (std::size_t i = 0; i < with.size(); ++i)
            if (with[i] != without[i]) {
                sum += double(i % Painter::width) / Painter::zoom;
                ++count;
            }
        return sum / count;
    };
    EXPECT_GT(middle_of_shadow(145), 165);
    EXPECT_LT(middle_of_shadow(175), 160);
    figure->xscale = 0;
    EXPECT_TRUE(painted({lamp.get()}) == painted({lamp.get(), figure.get()})) << "a shadow of nobody";
}
TEST(Light, OfTheNightFallsOnAHouseButNotOnItsWindows) {
    Stage stage;
    Painter painter;
    const auto at = [&](int x, int y, std::uint32_t light) {
        painter.begin({});
        painter.light_room({.colour = light}, map_of(room()), {});
        painter.lit = 1;
        painter.sprite("prop_house_red", 0, 160, 120);
        return painter.pixels()[(120 + y) * Painter::zoom * Painter::width + (160 + x) * Painter::zoom] & 255;
    };
    for (const int roof : {-70, -50}) EXPECT_LT(at(0, roof, 0x404040), at(0, roof, as_painted)) << roof;
    EXPECT_EQ(at(32, -21, 0x404040), at(32, -21, as_painted));
}
TEST(Light, OfALampFallsOnTheSideOfAHouseThatIsNearer) {
    Stage stage;
    Painter painter;
    const Handle lamp = create("obj_particle", 230, 120);
    lamp->pose("prop_lamp_red", 0, 0);
    const auto at = [&](double x, const Look& look, const std::vector<const Instance*>& there) {
        painter.begin({});
        painter.light_room({.colour = 0x404040}, map_of(room()), there);
        painter.lit = 1;
        painter.sprite("prop_house_red", 0, 160, 120, look);
        const std::uint32_t* const line = painter.pixels() + 116 * Painter::zoom * Painter::width;
        return line[static_cast<int>(x * Painter::zoom)] >> 16 & 255;
    };
    for (const Look& look : {Look{}, Look{.xscale = -1}, Look{.xscale = 1.2}, Look{.xscale = -1.2}}) {
        EXPECT_GT(at(205, look, {lamp.get()}), at(205, look, {})) << look.xscale;
        EXPECT_EQ(at(115, look, {lamp.get()}), at(115, look, {})) << look.xscale;
    }
}
TEST(Light, FallsInThroughADoorAndStaysOnTheFloor) {
    Stage stage;
    enter_now("rm_78_kepler_indoor");
    const Instance& door = *first("door_warp");
    Painter painter;
    painter.begin({.x = door.x - 160, .y = door.y - 90});
    painter.rectangle(door.x - 160, door.y - 90, 320, 180, 0x808080);
    painter.light_room({}, map_of(room()), {&door});
    painter.light(1, false, 1);
    const auto at = [&](int across, int down) {
        return painter.pixels()[(90 + down) * Painter::zoom * Painter::width + (160 + across) * Painter::zoom] & 255;
    };
    EXPECT_GT(at(20, -40), 0x90u);
    EXPECT_EQ(at(-60, -40), 0x80u);
    EXPECT_EQ(at(0, 30), 0x80u) << "the wall below the door";
}

TEST(Air, BendsWhatItMovesWithoutTearingIt) {
    Stage stage;
    for (const Sprite sprite : Sprite::all()) {
        const SpriteInfo& look = info(sprite);
        if (look.sways == 0) continue;
        const int fixed = look.sways > 0 ? std::min(int(look.y), look.height - 1) : 0;
        int farthest = 0;
        for (std::uint64_t frame = 0; frame < 2000; frame += 9) {
            const double wind = Gusts{1, frame}.at(100, 100);
            EXPECT_EQ(pushed(look, fixed, wind), 0) << sprite.text();
            for (int row = 1; row < look.height; ++row) {
                const int here = pushed(look, row, wind), above = pushed(look, row - 1, wind);
                EXPECT_LE(std::abs(here - above), 1) << sprite.text() << ", row " << row;
                farthest = std::max({farthest, here, above});
            }
        }
        EXPECT_GT(farthest, 0) << sprite.text() << " never moves";
    }
}
TEST(Air, IsTheSameWhereverTheViewBegins) {
    Stage stage;
    testing::internal::CaptureStderr();
    for (const RoomName name : RoomName::all()) {
        const Map& room = map_of(name);
        const auto seen = [&](const View& part, std::uint64_t frame) {
            std::set<std::tuple<int, double, double>> all;
            for (const Speck& it : specks(room, part, {1, frame}))
                if (it.x > 200 && it.x < 300 && it.y > 100 && it.y < 160) all.insert({it.picture.index(), it.x, it.y});
            return all;
        };
        for (std::uint64_t frame = 1000; frame < 1600; frame += 100)
            EXPECT_EQ(seen({.x = 199, .y = 99}, frame), seen({.x = -19, .y = -19}, frame)) << name.text();
    }
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << "each name in `air` has a row in air.tsv, and a picture";
}

// A catalogue and a map with faults, as a broken disk or a typing error makes them.
TEST(Content, DamagedItGetsAStandIn) {
    Stage stage;
    const auto put = [&](const char* name, const std::string& text) {
        const auto file = stage.storage() / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << text;
    };
    put("sprites/catalogue.tsv", "name\nspr_zorar_up\t4096\t4096\t4096\n");
    put("sounds/catalogue.tsv", "name\nsnd_select\teffect\t1\n");
    put("sounds/snd_select.wav", {"RIFF\x2c\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\xff\xff\xff\x7f\xfe\xff\xff\xff\2\0\x10\0"
                                  "data\x8\0\0\0\1\0\1\0\1\0\1\0",
                                  52});
    put("rooms/rm_vivizavaru_main.tmx",
        "<map width='2' height='1' tilewidth='16' tileheight='16'>"
        "<tileset firstgid='1' columns='1' tilecount='4'><image source='red_town.png'/>"
        "<tile id='0'><animation><frame tileid='-9' duration='2000000000'/></animation></tile></tileset>"
        "<layer width='2' height='1'><data encoding='csv'>1,536870911</data></layer></map>");
    const auto ends = [&](const std::string& types, const auto& act) {
        put("types.tsv", types);
        return apart([&] {
            files::look_in(stage.storage(), stage.storage());
            load_catalogues("obj_wall_base");
            stop_for_mistakes();
            return act();
        });
    };
    const auto paint = [] {
        Painter painter;
        painter.begin({});
        painter.sprite("spr_zorar_up", 4095, 0, 0);
        painter.tiles(map_of("rm_vivizavaru_main"), {0}, 0, 0);
        ::setenv("ALSOFT_DRIVERS", "null", 0);
        open_speaker();
        play("snd_select");
        for (int i = 0; i < 300 && last_log().find("snd_select") == std::string::npos; ++i) {
            run_frame();
            ::usleep(10'000);
        }
        return last_log().find("cannot read the sound") != std::string::npos;
    };
    EXPECT_EQ(ends("name\nobj_char_player\nobj_wall_base\n", paint), 0);
    for (const char* types : {"", "name\nobj_char_player\nobj_w"})
        EXPECT_EQ(ends(types, paint), 1) << "without its types there is no game";
    put("sprites/catalogue.tsv", "");
    EXPECT_EQ(ends("name\nobj_wall_base\n", [] { return true; }), 1) << "nor without its pictures";
    const Sprite torn_off = Sprite::known(std::string("spr_") + "torn_off");
    EXPECT_GT(info(torn_off).frames, 30) << "a fight would wait for its later pictures";
}

TEST(Animation, PassesEachPictureOnceARoundAtAnySpeed) {
    constexpr Sprite walk = "spr_zorar_down";
    for (const double rate : {0.3, 0.8, 1.0, 1.7, 8.0, 9.3, -0.7, -3.0}) {
        Stage stage;
        const SpriteInfo& about = info(walk);
        Teller& it = teller('a');
        it.pose(walk, 0, rate);
        ASSERT_GT(about.frames, 2);
        int passes = 0, ends = 0;
        it.on_end = [&](Teller&) { ++ends; };
        constexpr int frames = 4000;
        for (int i = 0; i < frames; ++i) {
            run_frame();
            passes += it.passed(2);
        }
        const double rounds = std::fabs(rate) * about.speed * frames / about.frames;
        EXPECT_NEAR(passes, rounds, 1.001) << rate;
        EXPECT_NEAR(ends, rounds, 1.001) << rate;
    }
}

TEST(Animation, ANewPoseHasPassedNothing) {
    Stage stage;
    Teller& it = teller('a');
    it.pose("spr_zorar_down", 3, 1);
    run_frame();
    it.pose("spr_zorar_down", 0, 1);
    for (int picture = 0; picture < 4; ++picture) EXPECT_FALSE(it.passed(picture)) << picture;
}

// Which of the pictures of gait.h a walker would show if he had no others.
static int plain_picture(const Instance& it) {
    const int now = finer_picture(it), frames = info(it.sprite).frames;
    return now < gait::pictures(Gait::walks, frames) ? now : gait::silent(Gait::walks, frames, now);
}
// Which gait::Gesture he makes; gait::gestures: none.
static int gesture(const Instance& it) {
    const int more = finer_picture(it) - gait::pictures(Gait::walks, info(it.sprite).frames);
    return more < 0 ? gait::gestures : std::min<int>(more / 2, gait::gestures);
}

TEST(People, WalkOnlyAsFastAsTheyGetOn) {
    constexpr int stands = 2 * gait::steps;
    const struct {
        const char* who;
        double step, then, rate;  // px a frame, at first and after 100 frames
        int from, to;             // the pictures that are seen then
    } cases[] = {{"walks", 1, 1, 1, 0, gait::steps - 1},
                 {"runs", 1.75, 1.75, 1, gait::steps, stands - 1},
                 {"pushes against a wall", 1.75, 0, 1, stands, stands + 1},
                 {"is carried by a belt", 2, 2, 0, stands, stands + 1},
                 {"steps on the spot from the beginning", 0, 0, 1, -1, -1}};
    for (const auto& [who, step, then, rate, from, to] : cases) {
        Stage stage;
        Teller& it = teller('a');
        it.pose("spr_zorar_right", 0, rate);
        double pace = step, rounds = 0;
        int before = 0;
        it.on_step = [&](Teller&) { it.x += pace; };
        for (int i = 0; i < 500; ++i) {
            if (i == 100) pace = then;
            run_frame();
            const int now = plain_picture(it);
            if (i < 110) continue;
            EXPECT_TRUE(now >= from && now <= to) << who << ": " << now;
            rounds += now < before;
            before = now;
        }
        if (to < stands && then > 0) {  // a round is two steps
            EXPECT_NEAR(rounds * (then > 1.5 ? gait::running : gait::walking) / (390 * then), 1, 0.15) << who;
        }
    }
}

TEST(People, TurnTheHeadBeforeTheBody) {
    Stage stage;
    Teller& it = teller('a');
    it.pose("spr_ch3_npc_1", 0, 0);
    std::vector<int> seen{0};
    for (int i = 0; i < 40; ++i) {
        if (i == 10) it.frame = 2;  // from down to up
        run_frame();
        const int now = finer_picture(it), open = now % gait::heads == gait::eyes_closed ? now - 1 : now;
        if (open != seen.back()) seen.push_back(open);
    }
    using gait::heads, gait::clockwise;
    EXPECT_EQ(seen, (std::vector<int>{0, clockwise, heads + clockwise, 2 * heads}));
}

TEST(People, LookAtWhoPassesByButNotForLong) {
    Stage stage;
    const Kind visitor = std::exchange(hooks.visitor, other_mark);
    Teller &it = teller('a'), &passer = teller('b', other_mark);
    it.pose("spr_ch3_npc_1", 0, 0);  // looks down
    passer.pose("spr_zorar_down", 0, 1);
    passer.on_step = [&](Teller&) { passer.y += passer.y > 20 ? -10 : 1; };
    using gait::clockwise, gait::other_way, gait::eyes_closed;
    for (const auto& [x, head] : {std::pair{-40, clockwise}, {40, other_way}, {0, eyes_closed}}) {
        passer.x = x;
        passer.y = 10;
        for (int i = 0; i < 60; ++i) run_frame();
        const int now = finer_picture(it);
        EXPECT_TRUE(now == head || (head == eyes_closed && now == 0)) << x << ": " << now;
    }
    passer.x = 40;
    passer.on_step = {};
    for (int i = 0; i < 150; ++i) run_frame();
    EXPECT_LE(finer_picture(it), eyes_closed) << "she has stood there for long";
    hooks.visitor = visitor;
}

TEST(People, SpeakWithTheirHandsAndComeToRest) {
    static Spoken said;
    const auto before = std::exchange(what_is_said, [] { return said; });
    for (const auto& [frames, complete] : {std::pair{200, 80}, {8, 1000}}) {  // somebody reads, or skips pages
        Stage stage;
        Teller &it = teller('a'), &listener = teller('b');
        for (Teller* one : {&it, &listener}) one->pose("spr_zorar_down", 0, 0);
        int moved = 0;
        said = {.who = &it, .tone = Tone::exclaims};
        for (said.page = 1; said.page <= 20; ++said.page) {
            bool moves = false;
            for (said.age = 1; said.age <= frames; ++said.age) {
                said.complete = said.age > complete;
                run_frame();
                moves |= gesture(it) != gait::gestures && gesture(it) != gait::bows;
                EXPECT_TRUE(gesture(listener) == gait::gestures || gesture(listener) == gait::bows);
            }
            moved += moves;
            EXPECT_EQ(gesture(it), gait::gestures) << "after page " << said.page;
        }
        EXPECT_EQ(moved > 5, frames > complete);
        EXPECT_LT(moved, 20) << "not always";
    }
    what_is_said = before;
}

// In a long talk. The listeners stand below, left and right of who speaks, and the scene has them all look down.
TEST(People, TurnToWhoGoesOnSpeakingOneAfterTheOther) {
    static Spoken said;
    const auto before = std::exchange(what_is_said, [] { return said; });
    Stage stage;
    Teller& it = teller('a');
    it.pose("spr_zivu_down", 0, 0);
    const struct {
        Vec at;
        Sprite own, turned;
    } cases[] = {{{-60, 0}, "spr_zivu_down", "spr_zivu_right"},
                 {{60, 0}, "spr_zivu_down", "spr_zivu_left"},
                 {{40, 30}, "spr_zivu_up", "spr_zivu_left"},    // turned aside, his face can be seen
                 {{0, 40}, "spr_zivu_up", "spr_zivu_up"},       // looks at him already
                 {{30, 60}, "spr_zivu_down", "spr_zivu_left"},  // nobody turns his back
                 {{-60, 30}, "spr_dereze_upleft", "spr_dereze_right"},
                 {{60, 30}, "spr_zivu_right", "spr_zivu_right"}};  // turned away on purpose
    std::vector<Teller*> listeners;
    for (const auto& one : cases) {
        Teller& other = *listeners.emplace_back(&teller('b'));
        other.x = other.start_x = one.at.x;
        other.y = other.start_y = one.at.y;
        other.pose(one.own, 0, 0);
    }
    looks_away(*listeners.back());
    const auto seen = [](const Instance& one) { return life(one).sprite(one.sprite); };
    const auto reads = [&](int frames) {
        ++said.page;
        for (said.age = 1; said.age <= frames; ++said.age) run_frame();
    };
    said = {.who = &it};
    reads(400);
    for (const Teller* one : listeners) EXPECT_EQ(seen(*one), one->sprite) << "the head is enough for one page";
    said.goes_on = true;
    int turned = 0, at_once = 0;
    ++said.page;
    for (said.age = 1; said.age <= 100; ++said.age) {
        const auto turn = [&] {
            return std::ranges::count_if(listeners, [&](auto* one) { return seen(*one) != one->sprite; });
        };
        const int now = static_cast<int>((run_frame(), turn()));
        at_once = std::max(at_once, now - turned);
        turned = now;
    }
    EXPECT_LE(at_once, 2);
    for (std::size_t i = 0; i < listeners.size(); ++i) EXPECT_EQ(seen(*listeners[i]), cases[i].turned) << i;
    listeners[0]->sprite = "spr_zivu_left";
    reads(100);
    EXPECT_EQ(seen(*listeners[0]), Sprite("spr_zivu_left")) << "the scene wants it so";
    said = {};
    for (int i = 0; i < 150; ++i) run_frame();
    for (const Teller* one : listeners) EXPECT_EQ(seen(*one), one->sprite) << "the talk is over";
    what_is_said = before;
}

TEST(People, StartWhenSomethingHappensTheNearestFirst) {
    Stage stage;
    std::vector<Teller*> people;
    for (const double x : {0, 30, 60, 200}) {
        Teller& one = *people.emplace_back(&teller('a'));
        one.x = x;
        one.pose("spr_zivu_down", 0, 0);
    }
    run_frame();
    frighten({0, 0}, 100);
    std::vector<int> when(people.size(), -1);
    std::vector<double> high(people.size());
    for (int i = 0; i < 40; ++i) {
        run_frame();
        for (std::size_t one = 0; one < people.size(); ++one) {
            const double up = -acting(*people[one]).moved().y;
            if (up > 0 && when[one] < 0) when[one] = i;
            high[one] = std::max(high[one], up);
        }
    }
    EXPECT_LT(when[0], when[1]);
    EXPECT_LT(when[1], when[2]);
    EXPECT_EQ(when[3], -1) << "too far away";
    EXPECT_GT(high[0], high[1]) << "it happened to him";
    const auto head = [&](int one) { return gait::shown(Gait::walks, 4, finer_picture(*people[one])).head; };
    EXPECT_EQ(head(1), gait::clockwise) << "looks there";
    EXPECT_NE(head(3), gait::clockwise);
}

TEST(People, DoNotStartAtWhatHappenedInTheRoomBefore) {
    Stage stage;
    frighten({0, 0}, 100);
    enter_now("rm_game_reset");
    Teller& newcomer = teller('a');
    newcomer.pose("spr_zivu_down", 0, 0);
    for (int i = 0; i < 40; ++i) {
        run_frame();
        ASSERT_EQ(acting(newcomer).moved().y, 0) << "frame " << i;
    }
}

TEST(People, HangTheirHeadsFromPageToPageAndLieStillWhenBeaten) {
    static Spoken said;
    const auto before = std::exchange(what_is_said, [] { return said; });
    Stage stage;
    Teller &it = teller('a'), &beaten = teller('b');
    it.pose("spr_zorar_down", 0, 0);
    beaten.pose("spr_zorar_dying", 0, 0);
    said = {.who = &it, .mood = Mood::sad};
    int rises = 0;
    for (said.page = 1; said.page <= 3; ++said.page)
        for (said.age = 1; said.age <= 100; ++said.age) {
            said.complete = said.age > 50;
            run_frame();
            rises += said.page > 1 && gesture(it) != gait::bows;
        }
    EXPECT_EQ(rises, 0);
    said.mood = Mood::startled;
    said.turns = true;
    for (said.page = 4; said.page <= 20; ++said.page)
        for (said.age = 1; said.age <= 60; ++said.age) {
            run_frame();
            EXPECT_EQ(acting(beaten).moved().y, 0);
            EXPECT_FALSE(acting(beaten).sinks());
        }
    what_is_said = before;
}

TEST(People, TakeAStanceOfTheirOwnWhenTheyHaveStoodForAWhile) {
    Stage stage;
    Teller& it = teller('a');
    it.pose("spr_zorar_right", 0, 1);
    bool goes = true;
    it.on_step = [&](Teller&) { it.x += goes; };
    const int rests = gait::pictures(Gait::walks, info(it.sprite).frames) + gait::speaking(Gait::walks, 0);
    const auto after = [&](int frames) {
        for (int i = 0; i < frames; ++i) run_frame();
        return finer_picture(it);
    };
    EXPECT_LT(after(20), 2 * gait::steps);
    goes = false;
    EXPECT_LT(after(60), rests) << "she has only stopped";
    EXPECT_GT(after(140), rests);
    goes = true;
    EXPECT_LT(after(2), 2 * gait::steps) << "her first step";
}

TEST(People, BendTowardsOrAwayFromWhomTheyAnswer) {
    static Spoken said;
    const auto before = std::exchange(what_is_said, [] { return said; });
    Stage stage;
    Teller &it = teller('a'), &other = teller('b');
    for (Teller* one : {&it, &other}) one->pose("spr_zivu_down", 0, 0);
    other.x = -30;
    const auto bends = [&](Mood mood) {
        ++said.page;
        said.who = &it;
        said.to = &other;
        said.mood = mood;
        for (said.age = 1; said.age <= 40; ++said.age) run_frame();
        return acting(it).bends();
    };
    EXPECT_LT(bends(Mood::angry), 0);
    EXPECT_GT(bends(Mood::startled), 0);
    said = {};
    for (int i = 0; i < 40; ++i) run_frame();
    EXPECT_EQ(acting(it).bends(), 0) << "the talk is over";
    what_is_said = before;
}

TEST(People, WorkForAWhileAndStopWhileSheComesBy) {
    Stage stage;
    const Kind visitor = std::exchange(hooks.visitor, other_mark);
    Teller &it = teller('a'), &passer = teller('b', other_mark);
    it.pose("spr_npc_vivizavaru_11", 0, 0);
    passer.pose("spr_zorar_down", 0, 1);
    passer.on_step = [&](Teller&) { passer.y += passer.y > 20 ? -10 : 1; };
    const auto works = [&](double her_x) {  // frames of a thousand
        passer.x = her_x;
        int count = 0;
        for (int i = 0; i < 1000; ++i) {
            run_frame();
            count += gait::shown(Gait::stands, info(it.sprite).frames, finer_picture(it)).stroke > 0;
        }
        return count;
    };
    const int undisturbed = works(200);
    EXPECT_GT(undisturbed, 300);
    EXPECT_LT(undisturbed, 900) << "he rests, too";
    EXPECT_EQ(works(30), 0);
    EXPECT_GT(works(200), 300);
    // The strips of the game's owner: that of somebody else has no pictures of work.
    for (const Sprite strip : {it.sprite, Sprite("spr_npc_vivizavaru_1")}) {
        SpriteInfo& about = const_cast<SpriteInfo&>(info(strip));
        const SpriteInfo before = std::exchange(about, info(it.sprite));
        about.own = true;
        const bool complete = strip == it.sprite;
        it.pose(strip, 0, 0);
        EXPECT_EQ(works(200) > 0, complete);
        about = before;
    }
    hooks.visitor = visitor;
}

TEST(Pictures, OfTheRoomJustLeftAreNotReadAgainOnTheWayBack) {
    Playthrough driver;
    Painter painter;
    const auto visit = [&](RoomName there) {
        go_to(there);
        run_frame();
        draw_frame(painter);
    };
    constexpr Sprite seen = "bg_dark_mountains";
    constexpr RoomName outside = "rm_4_barrier_facility", inside = "rm_9_cargohold";
    visit(outside);
    pixman_image_t* const first = pixman_image_ref(picture(seen, 0));  // so that no other picture gets its address
    draw_frame(painter);
    visit(inside);
    visit(outside);
    EXPECT_EQ(picture(seen, 0), first);
    pixman_image_unref(first);
}

TEST(Runtime, GoesOnWithoutMoreThreads) {
    Playthrough driver;
    const auto without_threads = [] {
        constexpr rlimit none{0, 0};
        ::setrlimit(RLIMIT_NPROC, &none);
        if (::geteuid() == 0 && ::setuid(65534) != 0) return false;
        const Map& room = map_of("rm_9_cargohold");
        somebody_looks();
        read_ahead(room);
        wake_disk({});
        open_speaker();
        close_speaker();
        return picture(pictures_of(room).front(), 0) != nullptr;
    };
    EXPECT_EQ(apart(without_threads), 0);
}

TEST(Log, GoesOnWithoutItsReader) {
    const auto into_a_full_pipe = [] {
        int ends[2];
        if (::pipe2(ends, O_NONBLOCK) != 0) return false;
        while (::write(ends[1], "?", 1) == 1) {}
        ::fcntl(ends[1], F_SETFL, 0);
        ::dup2(ends[1], STDERR_FILENO);
        ::alarm(20);  // ends this process if it waits for ever
        for (int i = 0; i < 100; ++i) log("a line");
        return true;
    };
    EXPECT_EQ(apart(into_a_full_pipe), 0);
}
