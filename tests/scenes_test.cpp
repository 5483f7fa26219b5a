#include <algorithm>

#include "battle_player.h"
#include "core/chapters.h"
#include "core/flags.h"
#include "core/state.h"
#include "dialogue/text_box.h"
#include "driver/laws.h"
#include "menus/pause.h"
#include "menus/start.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "painting/frame.h"
#include "painting/life.h"
#include "painting/paint.h"
#include "runtime/device.h"
#include "runtime/room.h"
#include "scenery.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/chapter_5.h"
#include "story/scenes.h"
#include "story/star_trophy.h"

// Plays every scene of the story three times: in its own room, in the room without decorations, and in an empty room,
// where the people for whom the scene waits are missing.
namespace {
// The values that game.story, game.objective and a flag must have after a scene. -1: any value. For scenes without an
// Outcome this is not tested.
struct Outcome {
    int scene, story = -1, objective = -1;
    FlagIs flag = {};
    bool calls = false;  // true: after the scene, a figure in the room begins a fight
};
using flags::beach, flags::corporation, flags::trail;
using namespace scenes;
// clang-format off
constexpr Outcome outcomes[] = {
    {nobody_home, -1, -1, {488, 1}}, {a_doorbell, -1, -1, {487, 1}}, {the_tip_jar, -1, -1, {486, 1}}, {in_the_cafe, 51},
    {evening_in_copernicus, 52}, {radio_call, 56, 26}, {the_pipe, 58, 28}, {cells_to_the_right, 59, 29},
    {cell_to_the_left, 60, 30}, {the_switch, 65}, {viriv_finds_her, 24, 14, {715, 2}},
    {viriv_finds_her_at_home, 21, 14, {715, 2}}, {alarm_at_headquarters, 76, 33}, {her_new_room, 52, -1, {465, 1}},
    {front_door_in_sight, 58, 28}, {two_guards, 62, 31}, {the_cell, 76, 33}, {landed, 83, 35}, {the_ship, 84},
    {on_the_summit, 89}, {magnesia, 90}, {evening_in_silica, 91, 36}, {a_visitor, 101, 39},
    {first_knight, 103, -1, {}, true}, {the_shaft, 104, 40}, {the_mural, 105}, {three_knights, 107, -1, {}, true},
    {last_knight, 109, -1, {}, true}, {guardian, 111, 41, {139, 1}, true}, {the_truth, 112, 42}, {drone_overhears, 113},
    {heroine_tells_everybody, 116, 43}, {orders, 100, 39}, {a_speech, 114}, {alarm_on_the_station, 120, 44},
    {lower_group, 120, -1, {576, 1}, true}, {upper_group, 125, 45, {577, 1}, true}, {in_the_station, 125, 45},
    {through_the_roof, 127, 47}, {first_hall, 130, -1, {}, true}, {second_hall, 132, -1, {}, true},
    {before_the_gate, 134, 48, {}, true}, {strokes_on_the_wall, 137}, {three_paths, 138, 50},
    {saros_tells, 144, -1, {}, true}, {farewell, 144}, {call_from_the_beach, 144, -1, {beach, 1}},
    {day_at_the_beach, -1, -1, {beach, 5}}, {the_match, -1, -1, {beach, 5}}, {match_again, -1, -1, {beach, 5}},
    {dereze_hears_the_town, -1, -1, {trail, 1}}, {the_clerk, -1, -1, {corporation, 1}},
    {one_at_a_time, -1, -1, {corporation, 4}}, {after_first_ravagers, -1, -1, {corporation, 3}},
    {after_second_ravagers, -1, -1, {corporation, 6}}, {after_third_ravagers, -1, -1, {corporation, 8}},
    {three_ghosts, -1, -1, {trail, 3}}, {after_first_trail_fight, -1, -1, {trail, {5, 6}}},
    {dereze_leaves, -1, -1, {trail, 6}}, {after_second_trail_fight, -1, -1, {trail, 8}},
    {end_of_the_trail, -1, -1, {trail, 10}}, {murk_slayer_again, -1, -1, {trail, 10}},
    {to_the_shift, -1, -1, {hearts_flag(Heart::blue), 100}, true}};
// clang-format on

struct PlacedOutcome {
    Kind scene;
    int story;
};
// clang-format off
constexpr PlacedOutcome placed_outcomes[] = {
    {"obj_cutsc_ch1_1", 1}, {"obj_cutsc_ch1_2", 2}, {"obj_cutsc_ch1_3", 3}, {"obj_cutsc_ch1_5", 6},
    {"obj_cutsc_ch1_6_7", 8}, {"obj_cutsc_ch1_8_9", 10}, {"obj_cutsc_ch1_10_11", 12}, {"obj_murk_spot_ch1_12", 13},
    {"obj_cutsc_ch2_1", 31}, {"obj_cutsc_ch2_2", 31}, {"obj_cutsc_ch2_3", 38}, {"obj_cutsc_ch2_4", 38},
    {"obj_cutsc_ch2_6", 38}, {"obj_cutsc_ch2_7", 41}, {"obj_cutsc_ch2_7", 98},
    {"obj_cutsc_ch2_8", 43}, {"obj_cutsc_ch2_9", 44},
    {"obj_murk_spot_vs_boss_copernicus", 51}, {"obj_cutsc_ch3_1", 53}, {"obj_roadblock_story76", 78},
    {"obj_cutsc_ch1_19", 20}, {"obj_murk_dash_upright", 25}, {"obj_murk_dash_downright", 26},
    {"obj_cutsc_story26", 28}, {"cutscene_101_battle", 103}, {"cutscene_110_battle_guardia", 111},
    {"cutscene_105_battle", 107}, {"cutscene_108_battle", 109}, {"obj_cutsc_ch5_1", 120}, {"obj_cutsc_story_125", 125},
    {"cutscene_120_battle_2", 125}, {"cutscene_128_battle", 130}, {"cutscene_130_battle", 132}};
// clang-format on

enum Rooms { ours, plain, empty };
void sweep(Rooms how) {
    prepare_game(game_folder());
    const bool in_an_empty_room = how == empty;
    for (const Trigger& rule : triggers()) {
        if (!scene(rule.scene)) continue;
        const RoomName there = rule.when.rooms.empty() ? RoomName("rm_15_vss_floor_1") : *rule.when.rooms.begin();
        for (const Reader reader : {hasty, sleepy}) {
            Scenery here;
            here.stand_at(there, arrival(there, rule.when), rule.when);
            here.undecorated = how == plain;
            if (here.undecorated) here.take_down_decorations();
            if (in_an_empty_room) here.empty();
            if (rule.also && !rule.holds()) continue;  // this scene cannot begin in an empty room
            const int alone = missing_figures;
            here.frames(1);
            EXPECT_EQ(runner->event, rule.scene) << "does not begin in " << there.text();
            const bool over = here.play(reader);
            EXPECT_TRUE(over) << "scene " << rule.scene << " stands at " << runner->scene.place() << ", mode "
                              << here.get("mode") << " at story " << game.story << " in " << room().text();
            if (!over) break;
            EXPECT_TRUE(in_an_empty_room || here.unseen.empty()) << "nobody says: " << here.unseen;
            EXPECT_TRUE(in_an_empty_room || missing_figures == alone)
                << "scene " << rule.scene << " misses somebody in " << there.text();
            if (here.at_the_title()) {
                EXPECT_EQ(game.story, 144);
                continue;
            }
            EXPECT_EQ(left_behind(), "") << "after scene " << rule.scene;
            const Instance* shadow = first("obj_shadow");
            EXPECT_TRUE(!shadow || shadow->visible) << "she has no shadow after scene " << rule.scene;
            EXPECT_FALSE(rule.holds()) << "scene " << rule.scene << " would begin again";
            const auto known = std::ranges::find(outcomes, rule.scene, &Outcome::scene);
            if (known == std::end(outcomes) || (in_an_empty_room && known->calls)) continue;
            EXPECT_TRUE(known->story < 0 || game.story == known->story) << "after scene " << rule.scene;
            EXPECT_TRUE(known->flag.value.has(flag(known->flag.number)))
                << "flag " << known->flag.number << " is " << flag(known->flag.number) << " after scene " << rule.scene;
            EXPECT_TRUE(known->objective < 0 || game.objective == known->objective) << "after scene " << rule.scene;
        }
    }
    for (const PlacedScene* one : placed_scenes()) {
        Vec place;
        const Condition when = time_of(*one);
        const RoomName there = home_of(one->kind, &place);
        if (!there) continue;  // no map has this scene: another scene creates it
        for (const Reader reader : {hasty, sleepy}) {
            Scenery here;
            here.stand_at(there, place, when);
            here.undecorated = how == plain;
            if (here.undecorated) here.take_down_decorations();
            if (in_an_empty_room) here.empty(one->kind);
            const int alone = missing_figures, story = game.story;
            auto* scene = static_cast<SceneHere*>(first(one->kind));
            ASSERT_TRUE(scene) << one->kind.text();
            if (one->begins == Begins::when_called) call(one->kind);
            here.frames(2);
            EXPECT_TRUE(scene->scene.running()) << one->kind.text() << " does not begin";
            const bool over = here.play(reader);
            EXPECT_TRUE(over) << one->kind.text() << " stands at "
                              << (first(one->kind) ? scene->scene.place() : "none");
            if (!over) break;
            EXPECT_TRUE(in_an_empty_room || here.unseen.empty()) << "nobody says: " << here.unseen;
            EXPECT_TRUE(in_an_empty_room || missing_figures == alone) << one->kind.text() << " misses somebody";
            if (here.at_the_title()) continue;
            EXPECT_EQ(left_behind(), "") << "after " << one->kind.text();
            const auto known = std::ranges::find_if(placed_outcomes, [&](const PlacedOutcome& end) {
                return end.scene == one->kind && end.story >= one->story;  // some scenes are played twice in the story
            });
            EXPECT_TRUE(known == std::end(placed_outcomes) || game.story == known->story)
                << one->kind.text() << " leads to " << game.story;
            EXPECT_TRUE(one->begins == Begins::when_called || !when.holds() || game.story != story)
                << one->kind.text() << " would begin again";
        }
    }
}
}

// If a scene is due where a warp leads, it begins right after the warp. There is no frame between them in which the
// player can move the heroine.
TEST(Scenes, TakeOverWhereSheArrives) {
    prepare_game(game_folder());
    const auto arrive = [](RoomName there, Vec at, const Condition& when, const std::string& who) {
        Scenery here;
        here.stand_at("rm_14_vss_west_dock", {400, 200}, {});
        when.make_true();
        if (!warp({.room = there, .x = at.x, .y = at.y})) ADD_FAILURE();
        here.frames(1);
        for (int i = 0; i < 100; ++i) {
            here.frames(1);
            if (game.mode != Mode::free || !when.holds()) continue;
            ADD_FAILURE() << who << " leaves the player free after " << i << " frames";
            break;
        }
    };
    for (const Trigger& rule : triggers())
        if (scene(rule.scene) && !rule.when.rooms.empty() && !rule.also)
            arrive(*rule.when.rooms.begin(), arrival(*rule.when.rooms.begin(), rule.when), rule.when,
                   "scene " + std::to_string(rule.scene));
    for (const PlacedScene* one : placed_scenes())
        if (Vec place; one->begins == Begins::by_itself && home_of(one->kind, &place))
            arrive(home_of(one->kind), place, time_of(*one), one->kind.text());
}

TEST(Scenes, PlayToTheirEndInTheirRooms) { sweep(ours); }
TEST(Scenes, NeedNoDecorations) { sweep(plain); }
TEST(Scenes, GiveControlBackWhenNobodyIsThere) { sweep(empty); }
TEST(Scenes, LetHerLandBeforeSheStandsOrWalks) {
    prepare_game(game_folder());
    for (const Trigger& rule : triggers()) {
        if (rule.when.rooms.empty()) continue;
        if (rule.scene == three_paths || rule.scene == murk_slayer_again) continue;  // begin on foot
        const RoomName there = *rule.when.rooms.begin();
        Scenery here;
        here.stand_at(there, arrival(there, rule.when), rule.when);
        game.suit_owned = game.suit_on = true;
        heroine->sprite = facing(270);
        here.play(sleepy);
        EXPECT_FALSE(here.walked_on_air) << "in scene " << rule.scene;
    }
}
TEST(Scenes, StandWhereTheMapHasTheirThings) {
    // clang-format off
    const struct {
        RoomName room;
        Condition when;
        Vec place;
        std::vector<Kind> things;  // what the scene needs; the heroine touches the first one
    } cases[] = {
        {"rm_vivizavaru_main", {.story = 100, .flags = {{flags::vavors_match, 1}}}, {507, 350},
         {"obj_vavor_encounter_1", "obj_npc_vavor_sidequest_battle"}},
        {"rm_21_vss_floor_3_rooms", {.story = story::station_saved}, {250, 140},
         {"obj_cutsc_story_125", "obj_nebula_suit"}},
        {"rm_31_kepler_ranch", {.flags = {{301, 1}, {302, 1}, {303, 1}, {304, 1}}}, {724, 584},
         {"obj_kepler_cutsc_1"}}};
    // clang-format on
    for (const auto& one : cases) {
        Scenery here;
        here.stand_at(one.room, one.place, one.when);
        const Instance& touched = *first(one.things[0]);
        const Vec by = one.place - Vec{touched.x, touched.y};
        for (const Kind thing : one.things) {
            first(thing)->x += by.x;
            first(thing)->y += by.y;
        }
        here.press("A");
        EXPECT_NE(game.mode, Mode::free) << one.things[0].text();
        EXPECT_TRUE(here.play(hasty));
        EXPECT_LT(length(Vec{heroine->x, heroine->y} - one.place), 100) << one.things[0].text();
    }
}
TEST(Scenes, WaitUntilNobodyIsDisguised) {
    prepare_game(game_folder());
    const Trigger& dragons = *std::ranges::find(triggers(), 39, &Trigger::scene);
    for (const int story : {70, 71}) {
        Scenery here;
        const RoomName there = *dragons.when.rooms.begin();
        here.stand_at(there, arrival(there, dragons.when), dragons.when);
        game.story = story;
        here.frames(1);
        EXPECT_EQ(runner->event, story == 70 ? 0 : dragons.scene);
    }
}

TEST(Scenes, PlayOneAfterTheOtherIfSeveralAreDue) {
    Scenery here;
    here.stand_at("rm_10_phantom_realm_1", {640, 440}, {.story = story::the_end});
    flag(flags::beach) = flag(flags::realm_talk) = 0;
    here.frames(1);
    EXPECT_EQ(runner->event, call_from_the_beach) << "the last one in the list comes first";
    EXPECT_TRUE(here.play(hasty)) << "scene " << runner->event << " stands at " << runner->scene.place();
    EXPECT_EQ(flag(flags::beach), beach_steps::invited);
    EXPECT_EQ(flag(flags::realm_talk), 1);
}

// A talk has moved the view down. While a fade hides the room, the view moves back. Else the "!" over two heads of the
// next picture would be cut at the top.
TEST(Scenes, ShowANewPictureFromWhereItBelongs) {
    Scenery here;
    const Trigger& rule = *std::ranges::find(triggers(), heroine_tells_everybody, &Trigger::scene);
    const RoomName there = *rule.when.rooms.begin();
    here.stand_at(there, arrival(there, rule.when), rule.when);
    double most = 0;
    for (int i = 0; i < 9000 && !(runner->scene.clock >= 200 && exists("obj_exclamation")); ++i) {
        device::key('Z', i % 4 < 2);
        here.frames(1);
        most = std::max(most, camera->lowered);
    }
    device::key('Z', false);
    ASSERT_EQ(runner->event, heroine_tells_everybody);
    ASSERT_GT(most, 4) << "no talk has moved the view";
    EXPECT_EQ(camera->lowered, 0);
}

TEST(Scenes, BeginWithoutTheMenu) {
    prepare_game(game_folder());
    int begun = 0;
    // The heroine walks into a scene, and each time B is pressed in another frame, before or after the scene begins.
    for (int frame = 0; frame < 12; ++frame) {
        Scenery here;
        here.stand_at("rm_69_sanctuary_3", {207, 446}, {.story = 140});
        game.flag[228] = 0;
        here.hold("UP");
        here.frames(frame);
        here.press("B", 1);
        here.release("UP");
        begun += runner->active();
        EXPECT_FALSE(runner->active() && pause_menu.page) << frame;
    }
    EXPECT_GT(begun, 0);
}

TEST(Scenes, TakeHerFromWhereverSheComes) {
    prepare_game(game_folder());
    const struct {
        const char* who;
        RoomName room;
        Vec from;
        const char* key;
        Condition when;
    } ways[] = {{"guards, from the hall", "rm_39_prison", {872, 672}, "RIGHT", {.story = 60}},
                {"bandits, along the wall", "rm_28_bandit_ship_1", {205, 236}, "DOWN", {.story = 55}}};
    for (const auto& way : ways) {
        Scenery here;
        here.stand_at(way.room, way.from, way.when);
        here.hold(way.key);
        for (int i = 0; i < 60 && Scenery::calm(); ++i) here.frames(1);
        here.release(way.key);
        for (int i = 0; i < 900 && !talking(); ++i) {
            const Vec before{heroine->x, heroine->y};
            here.frames(1);
            ASSERT_LT(length(Vec{heroine->x, heroine->y} - before), 4) << way.who << ": she jumps";
        }
        ASSERT_TRUE(talking()) << way.who;
        here.frames(40);
        for (const Handle one : everything())
            EXPECT_FALSE(one->visible && info(one->sprite).stands && one->depth < heroine->depth &&
                         std::fabs(one->x - heroine->x) < 12 && std::fabs(one->y - heroine->y) < 12)
                << way.who << ": " << one->kind().text() << " hides her";
    }
}

// The rows of some actors leave out the scale, angle and colour of their own.
TEST(Actors, AllWalkInTheSamePictures) {
    Stage stage;
    const auto walking = [](Kind kind) {
        const Handle it = create(kind, 160, 90);
        it->visible = true;
        it->pose("spr_zorar_right", 0, 1);
        it->hspeed = 1;
        for (int i = 0; i < 20; ++i) run_frame();
        Painter painter;
        painter.begin({});
        it->draw(painter);
        destroy(it);
        return std::vector(painter.pixels(), painter.pixels() + Painter::width * Painter::height);
    };
    EXPECT_TRUE(walking("obj_npc_zorar_cutscene") == walking("obj_npc_zorar_cutscene_up"));
}

TEST(Moves, LeadRoundWhatStandsThere) {
    Scenery here;
    here.stand_at("rm_17_vss_floor_3_main", {640, 640}, {.story = 144});
    heroine->posing = true;
    game.mode = Mode::frozen;
    for (int i = 0; i < 400 && !walk_to(*heroine, 450, 424, Facing::up, 2); ++i) {
        here.frames(1);
        ASSERT_FALSE(blocked(*heroine, heroine->x, heroine->y, "obj_wall_base")) << heroine->x << ' ' << heroine->y;
    }
    EXPECT_NEAR(heroine->x, 450, 3);
    EXPECT_NEAR(heroine->y, 424, 3);
}

struct MovedByAScene : Playthrough {
    MovedByAScene(const char* where, Vec her, Vec viriv) {
        room(where, her.x, her.y);
        set("party", "3");
        heroine->posing = true;
        game.mode = Mode::frozen;
        viriv_follower->x = viriv.x;
        viriv_follower->y = viriv.y;
    }
};
TEST(Moves, LeadPastTwoFriendsBesideAWall) {
    MovedByAScene run("rm_vivizavaru_main", {330.5, 1061}, {331.5, 1069});
    dereze_follower->x = 334;
    dereze_follower->y = 1088;
    run.frames(2);
    int frames = 0;
    while (frames < 200 && !walk_to(*dereze_follower, 313, 1048)) run.frames(1), ++frames;
    EXPECT_LT(frames, 100);
}
TEST(Moves, LeadStraightOnBehindAFriendWhoWalksAhead) {
    MovedByAScene run("rm_92_energ_corp_3", {508, 167}, {532, 167});
    for (int i = 0; i < 100; ++i) {
        walk_to(*heroine, 608, 167);
        walk_to(*viriv_follower, 632, 167);
        run.frames(1);
        ASSERT_NEAR(heroine->y, 167, 1) << i;
    }
    EXPECT_NEAR(heroine->x, 608, 3);
}

TEST(Moves, DoNotFollowTheWayOfTheLastGame) {
    constexpr Vec to{160, 284};
    for (const Vec from : {Vec{180, 250}, Vec{249, 312}}) {  // only from the second place she can go straight
        Playthrough run;
        run.room("rm_73_loot_area_5", from.x, from.y);
        run.frames(5);
        const Vec before{heroine->x, heroine->y};
        walk_to(*heroine, to.x, to.y);
        const double nearer = length(to - before) - length(to - Vec{heroine->x, heroine->y});
        if (from.x > 200) { EXPECT_GT(nearer, 0.99); }
    }
}

TEST(Moves, TurnWhomNobodyHasPaintedFromBehind) {
    Stage stage;
    Instance& dizi = *create("obj_npc_dizi", 100, 100);
    static constexpr struct {
        Facing way;
        Sprite look;
    } looks[] = {{Facing::right, "spr_dizi_right"}, {Facing::left, "spr_dizi_left"}, {Facing::down, "spr_dizi_down"}};
    for (const auto& [way, look] : looks) {
        turn(dizi, way);
        EXPECT_EQ(dizi.sprite, look);
        EXPECT_EQ(dizi.frame, 0) << "she does not walk";
    }
}

// ---- when the rows of a scene act

namespace {
std::string acted;  // for each row of a scene that has acted: its time, @ and the frame
int frame_now = 0;
template <int time>
void note(Scene&) {
    acted += std::to_string(time) + '@' + std::to_string(frame_now) + ' ';
}

std::string acts(const Sequence& script, int frames, const std::function<void(int, Scene&)>& meanwhile = {}) {
    Stage stage;
    create("obj_cutscene_control", 0, 0);
    Scene scene;
    acted.clear();
    scene.play(script);
    for (frame_now = 1; frame_now <= frames; ++frame_now) {
        if (meanwhile) meanwhile(frame_now, scene);
        scene.step();
    }
    return acted;
}
}

TEST(SceneClock, CountsFirstAndActsInTheSameFrame) {
    static constexpr Row rows[] = {once(3, note<3>), passing(5, note<5>),
                                   hold(
                                       8, [](Scene& s) { return s.waited(4); }, note<8>),
                                   once(9, note<9>)};
    EXPECT_EQ(acts(rows, 30), "3@3 5@4 8@10 9@11 ") << "a row that acts steps on by itself, in the same frame";
}
TEST(SceneClock, CountsPastNothing) {
    static constexpr Row rows[] = {once(3, note<3>), passing(4, note<4>), await(6, "obj_smile"), passing(7, note<7>)};
    const auto let_go = [](int frame, Scene& s) {
        if (frame == 1) create("obj_smile", 0, 0);
        if (frame == 12) s.end_wait();
    };
    EXPECT_EQ(acts(rows, 20, let_go), "3@3 4@4 7@12 ") << "also what follows at the very next value";
}
TEST(SceneClock, StandsStillForATalkAndAFadeIn) {
    static constexpr Row rows[] = {say(2, "'hello'"), passing(4, note<4>), once(5, note<5>)};
    const auto close_at_20 = [](int frame, Scene&) {
        if (frame == 20) hush();
    };
    EXPECT_EQ(acts(rows, 40, close_at_20), "4@21 5@22 ");
    const auto fade = [](int frame, Scene&) {
        if (frame == 3) create("obj_fade_in", 0, 0);
        if (frame == 13) destroy_all("obj_fade_in");
        if (frame == 5) hush();
    };
    EXPECT_EQ(acts(rows, 40, fade), "4@14 5@15 ");
}
TEST(SceneClock, FadesInAHundredFramesAndOneMore) {
    static constexpr Row rows[] = {fade(1, 1, 0.01, note<1>), fade(2, 1, 0.01, note<2>)};
    EXPECT_EQ(acts(rows, 200), "1@101 2@102 ") << "already dark: at once";
}
TEST(SceneClock, BeginsAnewIfARowPlaysItsOwnTable) {
    constexpr auto again = [](Scene& s) {
        note<2>(s);
        if (frame_now < 6) s.play(s.script);
    };
    static constexpr Row rows[] = {once(2, again), passing(3, note<3>)};
    EXPECT_EQ(acts(rows, 9), "2@2 2@4 2@6 3@7 ");
}
TEST(SceneClock, ActsOnceWhenTheFirstPageOpens) {
    static constexpr Row rows[] = {say(1, "2326")};
    static constexpr Cue cues[] = {{2326, note<1>}};
    const auto steps = [](bool before_the_box) {
        Stage stage;
        Scene scene;
        acted.clear();
        scene.play(rows);
        for (frame_now = 1; frame_now <= 9; ++frame_now) {
            const bool open = talking();
            if (before_the_box) scene.step(cues);
            if (open) text_box->step();
            if (!before_the_box) scene.step(cues);
        }
        return acted;
    };
    EXPECT_EQ(steps(true), "1@3 ") << "a scene of the runner";
    EXPECT_EQ(steps(false), "1@2 ") << "a placed one";
}
TEST(SceneScript, WaitsAsTheRowsOfATableDo) {
    static constexpr Row rows[] = {say(5, "'hello'"), once(10, note<1>), passing(15, note<2>), once(16, note<3>)};
    constexpr auto script = [](Scene& s) -> Script<> {
        co_await s.say("'hello'");
        note<1>(s);
        co_await beat();
        note<2>(s);
        co_await next;
        note<3>(s);
    };
    const auto close_at_20 = [](int frame, Scene&) {
        if (frame == 20) hush();
    };
    EXPECT_EQ(acts(rows, 40, close_at_20), "1@24 2@28 3@29 ");
    EXPECT_EQ(acts(+script, 40, close_at_20), "1@24 2@28 3@29 ");
}
TEST(SceneScript, MayBeginAnotherSceneOrEndItsOwn) {
    static constexpr Row rows[] = {once(3, note<3>)};
    constexpr auto leads_on = [](Scene& s) -> Script<> {
        co_await beat();
        s.play(rows);
        note<1>(s);
    };
    EXPECT_EQ(acts(+leads_on, 9), "1@5 3@8 ");
    constexpr auto ends = [](Scene& s) -> Script<> {
        s.end();
        co_await beat();
        note<1>(s);
    };
    EXPECT_EQ(acts(+ends, 9), "");
}

// ---- single scenes

TEST(Opening, PansToHerTerraceAndBringsViriv) {
    Playthrough game_;
    start_game(0);
    constexpr The<SceneHere> scene = "obj_cutsc_ch1_1";
    const auto until = [&](int clock) {
        for (int i = 0; scene->scene.clock < clock && i < 2000; ++i) {
            game_.frames(1);
            if (talking()) game_.talk();
        }
        return scene->x;
    };
    until(120);
    EXPECT_EQ(game.story, 1);
    EXPECT_FALSE(heroine->visible);
    EXPECT_EQ(scene->start_x, 1250);
    EXPECT_DOUBLE_EQ(until(122), 599.75);
    until(361);
    EXPECT_TRUE(heroine->visible);
    EXPECT_FALSE(exists("obj_viriv_follow"));
    EXPECT_NEAR(until(422), 517.25, 0.01);
    EXPECT_TRUE(playing("mus_vivizavaru"));
    for (int i = 0; game.mode != Mode::free && i < 400; ++i) {
        game_.frames(1);
        if (talking()) game_.talk();
    }
    EXPECT_TRUE(exists("obj_viriv_follow"));
    EXPECT_EQ(left_behind(), "");
    game_.frames(100);
    EXPECT_EQ(game.mode, Mode::free);
}

TEST(Pier, KeepsHerInTheViewWhereverTheSmokeIs) {
    for (const bool smoke : {true, false}) {
        Playthrough game_;
        game_.set("story", "3");
        game_.set("party", "2");
        game_.room("rm_vivizavaru_main", 1056, 640);
        each("prop_smoke_far", [&](Instance& it) { smoke ? void(it.x = 200) : destroy(it); });
        game_.go(1056, 590);
        double furthest = 0;
        for (int i = 0; game.objective != 5 && i < 2000; ++i) {
            game_.frames(1);
            furthest = std::max(furthest, std::fabs(camera->x - heroine->x));
            if (talking()) game_.talk("1");
        }
        EXPECT_EQ(game.story, 5);
        EXPECT_LT(furthest, 70);
    }
}

TEST(Hovercraft, RisesOutOfAViewThatStays) {
    Playthrough game_;
    game_.set("story", "16");
    game_.set("flag.16", "1");
    game_.set("party", "2");
    game_.room("rm_4_barrier_facility", 624, 460);
    game_.go("obj_mett");
    game_.press("A");
    constexpr The<> craft = "obj_hovercraft";
    int seen = 0;
    double lowest = 0, height = 0;
    for (int i = 0; craft && i < 4000; ++i) {
        game_.frames(1);
        if (talking()) game_.talk();
        if (!craft || flag(flags::panels_given) == 0) continue;
        if (!height) height = camera->y;
        EXPECT_NEAR(camera->y, height, 1);
        lowest = craft->y - view.y;
        seen += lowest > 38 && craft->x > view.x + 40 && craft->x < view.x + view.width - 40;
    }
    EXPECT_GT(seen, 200);
    EXPECT_FALSE(craft);
    EXPECT_LT(lowest, 0) << "it vanishes in her sight";
}

TEST(Strength, IsEnoughHoweverSlowlyOnePresses) {
    for (const auto& [pause, seconds] : {std::pair{12, 20}, std::pair{60, 75}}) {
        Stage run;
        Strength meter;
        for (int i = 0; i < seconds * 60; ++i) {
            step(i % pause == 0 ? bit(Button::a) : 0);
            meter.step();
        }
        EXPECT_EQ(meter.now, Strength::full) << "a press every " << pause << " frames";
    }
}

TEST(Star, IsGivenOnceTheCodexIsFull) {
    Scenery here;
    here.stand_at("rm_15_vss_floor_1", {784, 300}, {});
    award_star();
    here.frames(4);
    EXPECT_FALSE(playing("snd_banner"));
    here.frames(5);
    EXPECT_TRUE(playing("snd_banner") && talking()) << "the words come four frames after the sound";
    EXPECT_TRUE(here.play(hasty));
    EXPECT_EQ(flag(flags::star_awarded), 1);
    EXPECT_EQ(flag(750), 1) << "the cup itself";
}

TEST(SavedGames, LieOverTheDark) {
    Stage stage;
    Painter paint;
    create("obj_cutscene_control", 0, 0);
    const auto lit = [&] {
        draw_frame(paint);
        const std::uint32_t* pixels = paint.pixels();
        return std::any_of(pixels, pixels + Painter::width * Painter::height, [](auto one) { return one & 0xffffff; });
    };
    runner->black = 1;
    EXPECT_FALSE(lit());
    runner->saves.open(SlotScreen::save);
    EXPECT_TRUE(lit());
}

TEST(Moves, WhoTouchSomebodyAreSeenAsOneUntilTheSceneMovesOneOfThem) {
    Stage stage;
    Instance &one = *create("obj_npc_dereze_cutscene_left", 0, 0),
             &other = *create("obj_npc_zorar_cutscene_left", 12, 0);
    show({one.kind(), other.kind()});
    const auto together = [&] {
        run_frame();
        const bool both = life(one).touch().share > 0;
        EXPECT_EQ(life(other).touch().share > 0, both) << "else one of them is not seen at all";
        return both;
    };
    constexpr Sprite as_one = "spr_dereze_holds_zorar";
    touch(one, other, as_one);
    EXPECT_TRUE(together());
    turn(other, Facing::up);
    EXPECT_FALSE(together());
    touch_softly(one, other, as_one);
    EXPECT_TRUE(together());
    hide({one.kind()});
    EXPECT_FALSE(together());
    show({one.kind()});
    SpriteInfo& about = const_cast<SpriteInfo&>(info(other.sprite));
    about.own = true;
    touch(one, other, as_one);
    about.own = false;
    EXPECT_FALSE(together()) << "an owner's picture stands alone";
}
