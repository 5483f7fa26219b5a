#include <map>
#include <set>

#include "core/condition.h"
#include "core/flags.h"
#include "core/state.h"
#include "overworld/heroine.h"
#include "runtime/room.h"
#include "support.h"

// How the heroine finds her way by herself when a run file or test says `go` or `through`.
namespace {
struct Entrance {
    double x = 0, y = 0;
    int layer = 1;
};
// The rooms to which the doors of a room lead, and where the heroine arrives there.
std::map<std::string, Entrance> ways(RoomName from, RoomName to = {}) {
    std::map<std::string, Entrance> all;
    for (const Placed& one : map_of(from).placed) {
        const auto value = [&](const char* name, double otherwise) {
            const auto at = one.settings.find(name);
            return at == one.settings.end() ? otherwise : std::atof(at->second.c_str());
        };
        const auto room = one.settings.find("targetRoom");
        if (room == one.settings.end() || room->second == from.text() || (to && room->second != to.text())) continue;
        if (condition_holds(one.when))
            all[room->second] = {value("targetX", 0), value("targetY", 0), static_cast<int>(value("value", 1))};
    }
    return all;
}
std::string said_of(const std::function<void()>& act) {
    try {
        act();
    } catch (const std::exception& problem) { return problem.what(); }
    return {};
}
}

// Walks from each entrance of each room to every room next to it. Some ways are closed at this point of the story, but
// the heroine must never get stuck or walk in circles.
TEST(Ways, LeadFromRoomToRoom) {
    prepare_game(game_folder());
    int walked = 0;
    const auto story_told = [] {
        game.story = 144;
        game.suit_owned = true;
        for (const auto& [number, value] : {std::pair{flags::storage_open, 1},
                                            {flags::storage_cleared, 1},
                                            {flags::relays_back, 1},
                                            {flags::tower_mission, 2},
                                            {flags::trail_mission, 2},
                                            {flags::beach, 5},
                                            {flags::corporation, 8},
                                            {flags::trail, 12}})
            flag(number) = value;
        flag(475) = 1;  // the talk at the first suit pad is over, so the next one works at once
    };
    Playthrough().room("rm_6_storage_area", 100, 100);
    story_told();
    std::map<std::string, std::map<std::string, Entrance>> entrances;
    for (const RoomName room : RoomName::all())
        for (const auto& [to, place] : ways(room)) entrances[to][room.text()] = place;
    for (const auto& [room, list] : entrances)
        for (const auto& [before, place] : list)
            for (const auto& [next, unused] : ways(RoomName::find(room))) {
                const std::string& ahead = next;
                Playthrough run;
                run.room("rm_6_storage_area", 100, 100);
                story_told();
                game.walk_layer = place.layer;
                run.room(room, place.x, place.y);
                run.frames(5);
                const std::string problem = said_of([&] {
                    if (run.get("mode") != "0" || run.get("text") != "") run.listen();
                    run.through(RoomName::find(ahead));
                });
                walked += problem.empty();
                EXPECT_EQ(problem.find("stuck"), problem.npos) << before << ", " << room << ": " << problem;
                EXPECT_EQ(problem.find("circles"), problem.npos) << before << ", " << room << ": " << problem;
            }
    EXPECT_GT(walked, 300);
}

// When the heroine flies to the edge of a room, she stays in the picture as a whole.
TEST(Ways, InFlightEndBeforeThePictureDoes) {
    Playthrough run;
    run.room("rm_6_storage_area", 100, 100);
    game.story = 144;
    std::map<std::string, std::set<std::pair<int, int>>> flown;  // places where she has been, in steps of `apart`
    for (const RoomName from : RoomName::all())
        for (const auto& [name, entrance] : ways(from)) {
            if (name.find("network") != name.npos || name == "rm_86_wavy_waters" || name == "rm_world_map")
                continue;  // rooms in which she cannot fly
            constexpr int apart = 8;
            auto& known = flown[name];
            std::vector<std::pair<int, int>> places{{entrance.x / apart, entrance.y / apart}};
            if (!known.insert(places[0]).second) continue;
            game.suit_on = true;
            run.room(name, entrance.x, entrance.y);
            run.frames(2);
            if (!game.suit_on) continue;
            const Vec size = room_size();
            for (std::size_t i = 0; i < places.size(); ++i) {
                const auto [column, row] = places[i];
                const double x = column * apart, y = row * apart;
                if (x < 8 || x > size.x - 8 || y < 16 || y > size.y) {
                    ADD_FAILURE() << name << ": she flies to " << x << ", " << y;
                    break;
                }
                for (const auto& [right, down] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
                    const std::pair next{column + right, row + down};
                    const double to_x = next.first * apart, to_y = next.second * apart;
                    if (!blocked(*heroine, to_x, to_y, "obj_wall_base") &&
                        !touched(*heroine, to_x, to_y, "door_warp") && known.insert(next).second)
                        places.push_back(next);
                }
            }
        }
    EXPECT_GT(flown.size(), 50);
}

// The heroine uses portals, ramps, suit pads and lifts to get to a place that she cannot reach on foot.
TEST(Ways, TakeWhatLeadsThere) {
    struct Case {
        const char* room;
        double x, y, to_x, to_y;
        std::map<std::string, std::string> state;
        const char *name, *value;
    };
    const Case cases[] = {
        {"rm_10_phantom_realm_1", 382, 254, 1124, 90, {}, "suit", "0"},
        {"rm_87_forsaken_trail_1", 1046, 108, 267, 697, {{"story", "127"}, {"flag.504", "2"}}, "suit", "0"},
    };
    for (const Case& one : cases) {
        Playthrough run;
        run.room("rm_6_storage_area", 100, 100);
        for (const auto& [name, value] : one.state) run.set(name, value);
        game.walk_layer = 1;
        run.room(one.room, one.x, one.y);
        EXPECT_EQ(said_of([&] { run.go(one.to_x, one.to_y); }), "");
        EXPECT_NEAR(heroine->x, one.to_x, 3) << one.room;
        EXPECT_NEAR(heroine->y, one.to_y, 3) << one.room;
        EXPECT_EQ(run.get(one.name), one.value);
    }
}

TEST(Ways, LeadNobodyInCircles) {
    const struct {
        const char* room;
        int story;
        double x, y, to_x, to_y;
        const char* problem;
    } cases[] = {{"rm_4_barrier_facility", 18, 640, 417, 32, 512, "no way"},  // the suit pads do not work yet
                 {"rm_11_phantom_realm_2", 26, 1740, 340, 1712, 416, ""}};    // past a door
    for (const auto& one : cases) {
        Playthrough run;
        run.room("rm_6_storage_area", 100, 100);
        game.story = one.story;
        game.suit_owned = true;
        flag(flags::realm_talk) = 1;
        run.room(one.room, one.x, one.y);
        EXPECT_EQ(said_of([&] { run.go(one.to_x, one.to_y); }).substr(0, 6), one.problem) << one.room;
    }
}
