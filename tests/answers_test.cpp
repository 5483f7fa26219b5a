#include <map>
#include <set>

#include "core/audio.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/state.h"
#include "core/towns.h"
#include "dialogue/text_box.h"
#include "items/items.h"
#include "npcs/talker.h"
#include "overworld/heroine.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "run/path.h"
#include "runtime/room.h"
#include "scenes/answers.h"
#include "scenes/moves.h"
#include "support.h"

// Who or what reacts when the player presses A: people, signs and things near the heroine.
namespace {
struct Bell : Answerer {
    int rung = 0;
    void answer() override { ++rung; }
};
const Types types{row<Bell>("examine_spot"), row<Bell>("meteor_marker")};

struct Street : Stage {
    Bell &one = create_as<Bell>("examine_spot", 100, 100), &other = create_as<Bell>("meteor_marker", 124, 100);
    Street() {
        create("obj_char_player", 112, 112);
        for (Bell* it : {&one, &other}) it->body = box("obj_npc_collision", it->x, it->y, 16, 12);
        game.mode = Mode::free;
    }
    void ask(double x, double y, const char* looks) {
        heroine->x = x;
        heroine->y = y;
        heroine->sprite = Sprite::find(std::string("spr_zorar_") + looks);
        press("A");
        frames(1);
    }
};
}

TEST(Answers, ComeFromTheNearestWithinReach) {
    Street it;
    it.ask(112, 112, "left");
    EXPECT_EQ(it.one.rung, 1);
    it.ask(112, 112, "right");
    EXPECT_EQ(it.other.rung, 1) << "of two, the one she looks at";
    it.frames(20);
    for (const char* looks : {"up", "upleft", "upright"})
        for (const double away : {18.0, 20.0}) {
            const int before = it.one.rung;
            it.ask(100, 100 + 6 + 5 + away, looks);
            EXPECT_EQ(it.one.rung, before + (away < Answerer::from_below)) << looks << ' ' << away;
            it.frames(20);
        }
}
TEST(Answers, NobodySpeaksWhoIsHidden) {
    for (const Kind who : {Kind("obj_npc_vivizavaru_1"), Kind("obj_npc_sidequest_187"),
                           Kind("obj_npc_shady_merchant_tycho")})  // a townsman, somebody with a quest, a trader
        for (const bool visible : {true, false}) {
            Stage stage;
            create("obj_char_player", 100, 112);
            heroine->sprite = "spr_zorar_up";
            create(who, 100, 100)->visible = visible;
            stage.frames(1);
            EXPECT_EQ(whom_she_asks() != nullptr, visible) << who.text();
        }
}
TEST(Answers, WhatSheCanTakeHidesBehindNothing) {
    Street it;
    it.other.takeable = true;
    it.ask(112, 112, "left");
    EXPECT_EQ(it.other.rung, 1);
    EXPECT_EQ(it.one.rung, 0);
}
TEST(Answers, PauseBeforeTheyBeginAnew) {
    Street it;
    for (int i = 0; i < 4; ++i) it.ask(100, 112, "up");
    EXPECT_EQ(it.one.rung, 1);
    EXPECT_EQ(it.other.rung, 0) << "nobody else steps in";
    it.frames(Answerer::rest);
    it.ask(100, 112, "up");
    EXPECT_EQ(it.one.rung, 2);
}
TEST(Answers, WhoeverAimsTurnsHisGun) {
    Stage stage;
    Instance& soldier = create_as<Bell>("examine_spot", 100, 100);
    soldier.sprite = "spr_soldier_green_gunpose_down";
    static constexpr struct {
        Facing way;
        Sprite gun;
        double side;
    } poses[] = {{Facing::right, "spr_soldier_green_gunpose_downleft", -1},
                 {Facing::up, "spr_soldier_green_gunpose_up", 1},
                 {Facing::left, "spr_soldier_green_gunpose_downleft", 1},
                 {Facing::down, "spr_soldier_green_gunpose_down", 1}};
    for (const auto& one : poses) {
        turn(soldier, one.way);
        EXPECT_EQ(soldier.sprite, one.gun);
        EXPECT_EQ(soldier.xscale, one.side) << one.gun.text();
    }
    Instance& her = create_as<Bell>("examine_spot", 124, 100);  // the heroine has a gun pose only for looking up
    her.sprite = "spr_zorar_gunpose_up";
    turn(her, Facing::up);
    EXPECT_EQ(her.sprite, Sprite("spr_zorar_gunpose_up"));
    turn(her, Facing::down);
    EXPECT_EQ(her.sprite, Sprite("spr_zorar_down"));
}

// Sets the story to this point and marks those quests as finished that would begin scenes by themselves.
void without_scenes(int story) {
    game.flag = {};
    game.story = story;
    flag(flags::tower_mission) = flag(flags::trail_mission) = 2;
    flag(flags::beach) = 5;
    flag(flags::corporation) = 8;
    flag(flags::trail) = 12;
}
// People with whom one can talk do not stand in a doorway, a wall or a bed. Behind a counter they may stand.
TEST(Answers, NobodyStandsInADoorwayOrAThing) {
    Playthrough run;
    const auto stuck = [&](const std::string& room, int level) {
        game.walk_layer = level;
        run.room(room, 8, 8);
        run.frames(2);
        std::set<std::string> all;
        for (const Handle one : everything()) {
            auto* it = one.as<Townsperson>();
            if (!it || !it->body) continue;
            const Instance& solid = *it->body;
            const std::string who = room + ": " + it->kind().text() + " stands in ";
            if (touched(solid, solid.x, solid.y, "door_warp")) all.insert(who + "a doorway");
            for (const Handle wall : ::all("obj_wall_base")) {
                const bool counter = it->setting("reach") > 0 && wall->kind() != "obj_wall";
                if (wall == it->body || counter || !overlap(solid, *wall)) continue;
                const Box a = box_of(solid), b = box_of(*wall);
                const double deep = std::min({a.right - b.left, b.right - a.left, a.bottom - b.top, b.bottom - a.top});
                if (deep > 6) all.insert(who + wall->kind().text());
            }
        }
        return all;
    };
    for (const RoomName room : RoomName::all()) {
        const std::string& name = room.text();
        if (map_of(room).placed.empty() || name.find("network") != name.npos || name == "rm_world_map") continue;
        for (const int story : {2, 20, 60, 126, 144}) {
            without_scenes(story);
            const auto below = stuck(name, 1);
            if (below.empty()) continue;
            // The room has a lower and an upper level, and each person stands on one of them. On the other level they
            // may seem to stand in a wall, so only what is wrong on both levels counts.
            for (const std::string& one : stuck(name, 0))
                if (below.contains(one)) ADD_FAILURE() << one << " at story " << story;
        }
    }
}

// The heroine walks up to each person and thing from every free side until she is stopped, and presses A
// there. She must get an answer.
TEST(Answers, NobodyIsAskedInVain) {
    Playthrough run;
    constexpr struct {
        const char* key;
        int x, y;
    } ways[] = {{"UP", 0, -1}, {"DOWN", 0, 1}, {"LEFT", -1, 0}, {"RIGHT", 1, 0}};
    int asked = 0;
    for (const int story : {2, 20, 31, 48, 55, 64, 82, 115, 126, 144})
        for (const RoomName room : RoomName::all()) {
            const std::string& name = room.text();
            if (map_of(room).placed.empty() || name.find("network") != name.npos || name == "rm_world_map") continue;
            without_scenes(story);
            game.pickup = {};
            game.rock_talks = 0;  // after some talks the rock is silent for a while
            run.room(name, 8, 8);
            run.frames(3);
            std::vector<std::pair<Kind, Vec>> all;
            for (const Handle one : everything())
                if (auto* it = one.as<Answerer>(); it && it->listens() && it->visible)
                    all.push_back({it->kind(), {it->x, it->y}});
            for (const auto& [kind, place] : all) {
                int sides = 0, answered = 0;
                for (const auto& way : ways) {
                    Answerer* it = nullptr;
                    for (const Handle one : everything())
                        if (one->kind() == kind && one->x == place.x && one->y == place.y) it = one.as<Answerer>();
                    if (!it || !it->listens()) break;
                    const Box solid = box_of(it->body ? *it->body : *it);
                    const double x = place.x - way.x * ((solid.right - solid.left) / 2 + 16),
                                 y = place.y - way.y * ((solid.bottom - solid.top) / 2 + 14);
                    if (blocked(*heroine, x, y, "obj_wall_base")) continue;
                    game.mode = Mode::free;
                    heroine->x = x;
                    heroine->y = y;
                    heroine->visible = true;
                    run.hold(way.key);
                    run.frames(10);
                    run.release(way.key);
                    run.frames(1);
                    if (::room() != room || game.mode != Mode::free) break;
                    const Box feet = box_of(*heroine);
                    constexpr double step = 2.5;
                    if (feet.right + way.x * step <= solid.left || feet.left + way.x * step >= solid.right ||
                        feet.bottom + way.y * step <= solid.top || feet.top + way.y * step >= solid.bottom)
                        continue;  // something else stopped her
                    ++sides;
                    run.press("A");
                    answered += game.mode != Mode::free || talking();
                    hush();
                    for (const Handle one : everything())
                        if (auto* with = one.as<Answerer>()) with->scene.stop();
                    game.mode = Mode::free;
                    run.frames(Answerer::rest + 2);
                    if (::room() != room) break;
                }
                EXPECT_EQ(sides, answered) << name << ": " << kind.text() << " at " << place.x << ", " << place.y;
                asked += answered > 0;
                if (::room() != room) {
                    run.room(name, 8, 8);
                    run.frames(3);
                }
            }
        }
    EXPECT_GT(asked, 300);
}

// No person and no thing gives something at every visit, so that a player cannot get rich by coming back. Nobody sounds
// as if he did, either.
TEST(Answers, GiveNothingWithoutEnd) {
    Playthrough run;
    const auto owned = [] {
        double all = game.bytes + game.astrotech + game.skill_points;
        for (int cell = 0; cell < item_cells; ++cell) all += stock(cell);
        for (const Town& one : towns) all += flag(hearts_flag(one.heart));
        return all + flag(flags::suits_owned);
    };
    int given = 0;
    for (const int story : {20, 60, 144})
        for (const RoomName room : RoomName::all()) {
            const std::string& name = room.text();
            if (map_of(room).placed.empty() || name.find("network") != name.npos || name == "rm_world_map") continue;
            without_scenes(story);
            game.pickup = {};
            std::map<std::string, int> gifts;
            constexpr int visits = 3;
            for (int visit = 0; visit < visits; ++visit) {
                run.room(name, 8, 8);
                run.frames(3);
                std::vector<Handle> all;
                for (const Handle one : everything())
                    if (auto* it = one.as<Answerer>(); it && it->listens() && it->visible) all.push_back(one);
                for (const Handle one : all) {
                    if (!one || ::room() != room) continue;
                    const double before = owned();
                    const std::string who = one->kind().text() + " at " + ::at(one->x, one->y);
                    game.mode = Mode::free;
                    heroine->x = one->x;
                    heroine->y = one->y + 6;
                    run.press("A");
                    run.frames(12);
                    if (talking()) run.talk("2");
                    run.frames(12);
                    const bool chimes = playing("snd_quenby_item_obtained");
                    for (int i = 0; i < 400 && (chimes || owned() > before) && game.mode != Mode::free; ++i)
                        talking() ? void(run.talk()) : run.frames();
                    EXPECT_FALSE(visit == visits - 1 && chimes && owned() <= before)
                        << name << ": " << who << " sounds like a gift at story " << story;
                    hush();
                    for (const Handle other : everything())
                        if (auto* with = other.as<Answerer>()) with->scene.stop();
                    if (owned() <= before) continue;
                    ++given;
                    EXPECT_LT(++gifts[who], visits) << name << ": " << who << " at story " << story;
                }
            }
        }
    EXPECT_GT(given, 100);
}

// When a talk begins, the heroine steps back from a person whom she would hide. If the player skips the talk, she must
// stand still afterwards and not go on walking on the spot.
TEST(Answers, LeaveHerStandingHoweverSoonTheyEnd) {
    Playthrough run;
    run.set("story", "90");
    run.room("rm_32_tycho", 1606, 842);
    run.hold("UP");
    run.frames(40);
    run.release("UP");
    run.press("A");
    run.hold("B");
    EXPECT_TRUE(run.until("mode", "2", 10));
    EXPECT_TRUE(run.until("mode", "0", 60));
    run.frames(2);
    EXPECT_EQ(heroine->rate, 0);
}

TEST(Answers, ComeAgainFromWhereSheHasSteppedBackTo) {
    for (const bool flies : {false, true}) {
        Stage run;
        create("obj_char_player", 100, 86);
        create("obj_npc_vivizavaru_4", 100, 100);  // a soldier who hovers high over his shadow
        run.frames(2);
        game.suit_on = flies;
        for (int visit = 1; visit <= 2; ++visit) {
            game.mode = Mode::free;
            heroine->sprite = facing(270);
            run.press("A");
            run.frames(90);
            EXPECT_TRUE(talking()) << visit << (flies ? " in flight" : "");
            if (talking()) run.talk();
            run.frames(30);
        }
    }
}

TEST(Rock, CountsEveryPress) {
    Stage run;
    create("obj_char_player", 100, 112);
    create("obj_interact_rock_dialogue", 100, 100);
    run.frames(2);
    game.mode = Mode::free;
    for (int press = 1; press <= 11; ++press) {
        run.press("A");
        EXPECT_EQ(game.rock_talks, press);
        if (talking()) run.talk();
    }
}

TEST(Lisk, HasNoMarkOnceHeHasPaid) {
    Stage run;
    create("obj_char_player", 100, 112);
    create("obj_interact_lisk", 100, 100);
    create("obj_brenk_indicator", 100, 80);
    game.story = 115;
    run.frames(2);
    game.mode = Mode::free;
    run.press("A");
    for (int i = 0; i < 200 && game.mode != Mode::free; ++i) talking() ? void(run.talk()) : run.frames();
    EXPECT_FALSE(exists("obj_brenk_indicator"));
}

TEST(Closet, AlwaysHasSomethingToSay) {
    Stage run;
    create("obj_char_player", 100, 112);
    create("obj_zorar_closet", 100, 100);
    run.frames(2);
    game.mode = Mode::free;
    for (int visit = 1; visit <= 11; ++visit) {
        run.press("A");
        run.frames(8);
        EXPECT_TRUE(talking()) << visit;
        run.talk();
        run.frames(Answerer::rest + 10);
    }
}

TEST(DiscJockey, GivesOtherMusicInEachTown) {
    Stage run;
    create("obj_char_player", 100, 116);
    const struct {
        Kind kind;
        int pack;
    } packs[] = {{"obj_npc_richie", flags::first_music},
                 {"obj_npc_richie_cafe_copernicus", flags::second_music},
                 {"obj_npc_richie_CH3_tracks", flags::third_music},
                 {"obj_npc_richie_CH4_tracks", flags::fourth_music},
                 {"obj_npc_richie_CH5_tracks", flags::fifth_music}};
    for (const auto& [kind, pack] : packs) {
        const Handle him = create(kind, 100, 100);
        run.frames(2);
        game.mode = Mode::free;
        run.press("A");
        for (int i = 0; i < 60; ++i) talking() ? void(run.talk()) : run.frames(1);
        EXPECT_EQ(flag(pack), 1) << kind.text();
        destroy(him);
    }
}

TEST(Graves, ThankHerOnceAllAreRead) {
    Stage run;
    create("obj_char_player", 100, 116);
    for (int grave = 1; grave <= 12; ++grave) {
        EXPECT_EQ(stock(items::second_wind), 0) << grave;
        const Handle it = create(Kind::find("obj_gravestone_" + std::to_string(grave)), 100, 100);
        run.frames(2);
        game.mode = Mode::free;
        run.press("A");
        for (int i = 0; i < 60; ++i) {
            run.frames(1);
            if (talking()) run.talk();
        }
        destroy(it);
    }
    EXPECT_EQ(stock(items::second_wind), 1);
}

TEST(Hourglass, ShowsItsSignForAMinute) {
    Stage run;
    create("obj_char_player", 100, 116);
    create("obj_nexus_hourglass", 100, 100);
    const Instance& sign = *create("obj_nexus_indicator", 300, 100);
    run.frames(2);
    for (const int seconds : {50, 65}) {
        each("obj_nexus_indicator", [](Instance& it) { it.visible = false; });
        game.mode = Mode::free;
        run.press("A");
        run.frames(6);
        run.talk();
        run.frames(20);
        EXPECT_TRUE(sign.visible);
        run.frames(60 * seconds);
        EXPECT_EQ(sign.visible, seconds < 60);
        if (seconds < 60) run.frames(60 * 15);
    }
}

TEST(Safes, OpenForTheRightArrowsOnly) {
    Stage run;
    create("obj_char_player", 100, 116);
    create("obj_862_Locked_Safe", 100, 100);
    run.frames(2);
    Painter painter;
    std::vector<std::uint32_t> blank;  // a line across the lock before the first arrow
    const auto enter = [&](std::initializer_list<const char*> arrows) {
        game.mode = Mode::free;
        run.frames(Answerer::rest + 1);
        run.press("A");
        run.frames(6);
        run.talk();
        run.frames(5);
        draw_frame(painter);
        const std::uint32_t* const line = painter.pixels() + 90 * Painter::zoom * Painter::width;
        const std::vector<std::uint32_t> now(line, line + Painter::width);
        EXPECT_TRUE(blank.empty() || now == blank) << "it still shows the arrows of the last try";
        blank = now;
        for (const char* arrow : arrows) {
            run.frames(10);
            run.press(arrow, 40);  // held for 40 frames
        }
        run.frames(24);
        run.press("A");
        for (int i = 0; i < 120; ++i) {
            run.frames(1);
            if (!talking()) continue;
            EXPECT_NE(game.mode, Mode::free) << "the lid still moves";
            run.talk();
        }
        EXPECT_EQ(game.mode, Mode::free);
    };
    enter({"LEFT", "LEFT", "UP", "DOWN", "DOWN"});
    EXPECT_EQ(game.skill_points, 0);
    EXPECT_TRUE(exists("obj_862_Locked_Safe"));
    enter({"LEFT", "LEFT", "UP", "DOWN", "RIGHT"});
    EXPECT_EQ(game.skill_points, 100);
    EXPECT_FALSE(exists("obj_862_Locked_Safe"));
    create("obj_862_Locked_Safe", 100, 100);
    run.frames(1);
    EXPECT_FALSE(exists("obj_862_Locked_Safe")) << "it opens once";
    EXPECT_FALSE(exists("obj_npc_collision"));
}
TEST(Bounties, PayOnceAndSpringOpen) {
    Stage run;
    create("obj_char_player", 100, 116);
    create("obj_404_rare_bounty", 100, 100);
    run.frames(2);
    game.mode = Mode::free;
    flag(flags::last_amount) = 75;
    run.hold("A");
    for (int i = 0; i < 5 && game.bytes == 0; ++i) run.frames(1);
    run.release("A");
    EXPECT_EQ(game.bytes, 5000);
    EXPECT_EQ(flag(flags::last_amount), 75) << "it has words of its own";
    run.frames(30);
    EXPECT_TRUE(exists("obj_404_rare_bounty"));
    run.frames(1);
    EXPECT_FALSE(exists("obj_404_rare_bounty"));
}
