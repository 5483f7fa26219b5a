#include <algorithm>
#include <set>

#include "core/chapters.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/state.h"
#include "items/items.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "quests/quests.h"
#include "runtime/maths.h"
#include "runtime/sound.h"
#include "support.h"
#include "travel/asteroids.h"
#include "travel/world_map.h"

namespace {
struct Flight : Playthrough {
    explicit Flight(int story, const std::vector<int>& taken = {}) {
        room("rm_6_storage_area", 100, 100);
        game.story = story;
        for (const int number : taken) flag(number) = 1;
        set("party", "2");
        come(400, 560);
    }
    void come(double x, double y) {
        room("rm_world_map", x, y);
        frames(112);
    }
    // Steers the pod to this place by keys. False: it has not arrived after 900 frames.
    bool fly(double x, double y) {
        for (int i = 0; i < 900; ++i) {
            const Vec way{x - pod->x, y - pod->y};
            if (length(way) < 12) break;
            const Vec seen = along(1, direction(way) + view.angle);
            seen.x > 0.3 ? hold("RIGHT") : release("RIGHT");
            seen.x < -0.3 ? hold("LEFT") : release("LEFT");
            seen.y > 0.3 ? hold("DOWN") : release("DOWN");
            seen.y < -0.3 ? hold("UP") : release("UP");
            frames();
        }
        for (const char* key : {"UP", "DOWN", "LEFT", "RIGHT"}) release(key);
        frames(30);
        return length({x - pod->x, y - pod->y}) < 30;
    }
};
constexpr const char* everywhere[] = {"obj_3d_vss_ring",
                                      "obj_3d_vivizavaru",
                                      "obj_3d_oceanus",
                                      "obj_3d_copernicus",
                                      "obj_3d_kepler",
                                      "obj_3d_tycho",
                                      "obj_3d_silica_rifts",
                                      "obj_3d_wasteland_zone_1",
                                      "obj_3d_silica",
                                      "obj_3d_piton",
                                      "obj_bs_1",
                                      "obj_3d_lz_loot_area",
                                      "obj_3d_lz_loot_area_2",
                                      "obj_3d_lz_loot_area_3",
                                      "obj_3d_lz_loot_area_4",
                                      "obj_3d_lz_loot_area_5",
                                      "obj_3d_lz_loot_area_6",
                                      "obj_3d_lz_loot_area_7",
                                      "obj_bs_2",
                                      "obj_3d_summers_cove",
                                      "obj_3d_magnesia"};
}

TEST(Moon, ComesOutOfTheDarkOnceItsAsteroidsAreThere) {
    Flight run(60);
    run.room("rm_world_map", 512, 675);
    int frozen = 0, frames = 0;
    for (; world_map->dark > 0 && frames < 400; ++frames) {
        run.frames();
        frozen += game.mode == Mode::frozen;
    }
    EXPECT_EQ(count("obj_asteroid_world_map"), 35);
    EXPECT_EQ(frames, 35 + 100);
    EXPECT_EQ(frozen, 75);
    EXPECT_EQ(pod->x, 512);
    EXPECT_FALSE(heroine->visible);
}

TEST(Moon, TurnsUnderThePodWhichFliesAsOneSeesIt) {
    Flight run(60);
    run.hold("LT");
    for (int i = 0; i < 180; ++i) {
        const double before = view.angle;
        run.frames();
        ASSERT_LT(std::fabs(std::remainder(view.angle - before, 360)), 1) << "it whirls round in frame " << i;
    }
    run.release("LT");
    run.frames(80);
    EXPECT_NEAR(std::remainder(view.angle, 360), -89, 1.5);
    const double x = pod->x, y = pod->y;
    run.hold("RIGHT");
    run.frames(40);
    run.release("RIGHT");
    EXPECT_NEAR(pod->x, x, 4);
    EXPECT_GT(std::abs(pod->y - y), 60);
    const Vec shown = along(1, direction({pod->x - x, pod->y - y}) + view.angle);
    EXPECT_GT(shown.x, 0.99);
    EXPECT_NEAR(view.x + 160, pod->x, 1e-9);
}

TEST(Moon, KeepsThePodOverIt) {
    Flight run(60);
    for (const char* way : {"LEFT", "UP", "RIGHT", "DOWN"}) {
        run.press(way, 600);
        EXPECT_LT(length({pod->x - room_size().x / 2, pod->y - room_size().y / 2}), 700) << way;
    }
}

TEST(Moon, EverySiteThatIsOpenCanBeLandedOn) {
    using namespace flags;
    struct Time {
        int story;
        std::initializer_list<int> taken;
        std::size_t open;
    };
    for (const Time& time : {Time{37, {}, 2}, Time{55, {bandits_mission, lost_crates, ranch_hunt, crates_wanted}, 13},
                             Time{100, {bandits_mission, lost_crates, ranch_hunt, crates_wanted}, 12},
                             Time{115, {bandits_mission, lost_crates, ranch_hunt, crates_wanted}, 14},
                             Time{144,
                                  {bandits_mission, lost_crates, ranch_hunt, crates_wanted, mountain_quest,
                                   keystone_quest, first_keystone, second_keystone, miners_mission, beach},
                                  20}}) {
        std::set<std::string> reached;
        for (const char* name : everywhere) {
            Flight run(time.story, time.taken);
            const Instance* site = first(Kind::find(name));
            ASSERT_TRUE(site) << name;
            ASSERT_TRUE(run.fly(site->x, site->y)) << name;
            run.press("A");
            if (!run.until("room", "rm_world_map", 1) || !world_map->leaving_to) {
                const bool refuses =
                    time.story == 100 && (site->is("obj_3d_vss_ring") || site->is("obj_3d_wasteland_zone_1"));
                EXPECT_EQ(playing("snd_negative"), refuses) << name;
                continue;
            }
            const Nearest near = nearest_site(pod->x, pod->y);
            EXPECT_LT(near.distance, 30) << name;
            run.hold("LT");
            for (int i = 0; i < 120 && room() == "rm_world_map"; ++i) run.frames();
            run.release("LT");
            ASSERT_NE(room(), RoomName("rm_world_map")) << name;
            EXPECT_EQ(view.angle, 0) << "the room stands askew";
            reached.insert(room().text());
            if (game.story == 115 && std::string(name) == "obj_3d_vss_ring") {
                EXPECT_EQ(room(), RoomName("rm_21_vss_floor_3_rooms"));
                EXPECT_FALSE(heroine->visible);
                continue;
            }
            EXPECT_TRUE(heroine->visible);
            EXPECT_TRUE(exists("obj_viriv_follow"));
            EXPECT_FALSE(blocked(*heroine, heroine->x, heroine->y, "obj_wall_base")) << room().text();
            const RoomName landed = room();
            run.frames(90);
            EXPECT_EQ(room(), landed) << "and she stays there";
        }
        EXPECT_EQ(reached.size(), time.open) << "at story " << time.story;
    }
}

TEST(Moon, ShowsWhatATownThinksOfHerNow) {
    Flight run(60);
    EXPECT_EQ(hearts_of(Heart::red), 1);
    flag(hearts_flag(Heart::red)) = 55;
    win_over(Heart::red, 10);
    EXPECT_EQ(hearts_of(Heart::red), 2);
}

TEST(Moon, TheStationRefusesThoseWhoAreWanted) {
    Flight run(100);
    const Instance* ring = first("obj_3d_vss_ring");
    run.come(ring->x, ring->y);
    run.press("A");
    EXPECT_FALSE(world_map->leaving_to);
    game.story = 116;
    run.press("A");
    EXPECT_EQ(world_map->leaving_to, Kind("obj_3d_vss_ring"));
}

TEST(Moon, WhoTakesOffLandsWhereSheWas) {
    for (const char* town :
         {"rm_24_copernicus", "rm_32_tycho", "rm_44_silica", "rm_22_oceanus", "rm_85_summers_cove"}) {
        Flight run(144, {flags::beach});
        run.room(town, 20, 20);
        const Instance* way_out = first("world_map_exit");
        ASSERT_TRUE(way_out) << town;
        const double x = way_out->x, y = way_out->y;
        heroine->x = x;
        heroine->y = y;
        ASSERT_TRUE(run.until("exists.obj_textbox", "1", 20)) << town;
        run.talk("1");
        ASSERT_TRUE(run.until("room", "rm_world_map", 200)) << town;
        run.frames(130);
        run.press("B");
        EXPECT_EQ(run.get("page"), "closed") << "the pause menu stays shut in flight";
        run.press("UP", 3);
        run.press("A");
        EXPECT_TRUE(run.until("room", town, 130)) << town;
        EXPECT_EQ(heroine->sprite, facing(270)) << "she would step out and turn her back";
    }
}

TEST(Moon, MarksOnlyPlacesWhereOneCanLand) {
    Flight run(30);
    int marked = 0;
    for (game.story = 30; game.story < 143; ++game.story)
        for (const int mission : {flags::bandits_mission, flags::lost_crates, flags::ranch_hunt}) {
            flag(mission) = game.story < 55 ? 0 : game.story == 55 ? 1 : 2;
            if (game.story > 115) {
                for (const Quest& one : quests()) flag(one.flag) = std::max(flag(one.flag), 1.0);
                flag(flags::beach) = 1;
            }
            // While the heroine is shot at, she has no time for a map.
            const bool shot_at = game.story >= story::pod_repaired && game.story <= 95;
            EXPECT_TRUE(shot_at || !next_stops().empty()) << "nobody knows where to go at " << game.story;
            for (const NextStop& one : next_stops()) {
                // at story 115 she lands in a scene on the space station, wherever she flies
                const RoomName lands_in = game.story == 115 ? "rm_21_vss_floor_3_rooms" : one.room;
                EXPECT_TRUE(site_of(lands_in)) << one.room.text() << " at " << game.story;
                ++marked;
            }
        }
    EXPECT_GT(marked, 300);
}

TEST(Moon, MarksWhereEachMissionLeads) {
    Flight run(144);
    for (const Quest& one : missions()) {
        flag(one.flag) = 1;
        EXPECT_FALSE(next_stops().empty()) << "the mission of flag " << one.flag;
        flag(one.flag) = 0;
    }
}

TEST(Moon, MarksNoPlaceWhoseCrateIsFound) {
    Flight run(55, {flags::lost_crates, flags::crates_wanted});
    const auto marked = [](RoomName room) { return std::ranges::count(next_stops(), room, &NextStop::room); };
    EXPECT_EQ(marked("rm_13_vss_east_dock"), 1) << "two missions hang on one board";
    EXPECT_EQ(marked("rm_30_loot_area_3"), 1);
    game.pickup[864] = 1;
    EXPECT_EQ(marked("rm_30_loot_area_3"), 0);
    EXPECT_EQ(marked("rm_29_loot_area_2"), 1);
    EXPECT_EQ(marked("rm_34_wasteland_zone_1"), 0) << "their owner waits for all three";
    stock(items::crate) = 3;  // one of these three is a crate from the sea, which does not count
    EXPECT_EQ(marked("rm_34_wasteland_zone_1"), 0);
    game.pickup[863] = game.pickup[865] = 1;
    stock(items::crate) = 4;
    EXPECT_EQ(marked("rm_34_wasteland_zone_1"), 1);
}

TEST(Moon, MarksWhoWaitsOnceItIsDone) {
    const struct {
        std::vector<int> taken;
        RoomName there;
        int done;
        RoomName back;
    } cases[] = {{{flags::keystone_quest, flags::first_keystone, flags::second_keystone},
                  "rm_75_loot_area_7",
                  flags::sword_found,
                  "rm_44_silica"},
                 {{flags::mountain_quest}, "rm_62_mt_piton", flags::greeting_left, "rm_vivizavaru_main"}};
    for (const auto& one : cases) {
        Flight run(144, one.taken);
        const auto marked = [](RoomName room) { return std::ranges::count(next_stops(), room, &NextStop::room); };
        EXPECT_EQ(marked(one.there), 1);
        EXPECT_EQ(marked(one.back), 0);
        flag(one.done) = 1;
        EXPECT_EQ(marked(one.there), 0);
        EXPECT_EQ(marked(one.back), 1);
        run.frames(1);
        EXPECT_GE(pod->place, 0);
        for (const int quest : one.taken) flag(quest) = 2;
        run.frames(1);
        EXPECT_EQ(pod->place, -1) << "nothing blinks when nobody waits";
    }
}

TEST(MapTerminal, ShowsWhereSheIsAndLetsHerGo) {
    Playthrough run;
    run.room("rm_32_tycho", 1584, 770);
    game.story = 60;
    run.go("obj_mondra_map_ow");
    run.press("A");
    run.frames(20);
    EXPECT_TRUE(run.get("exists.obj_textbox") == "1");
    EXPECT_EQ(game.mode, Mode::frozen);
    run.talk();
    EXPECT_TRUE(run.until("mode", "0", 10));
}
