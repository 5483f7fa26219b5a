#include <malloc.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <map>
#include <memory>
#include <set>

#include "core/chapters.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/people.h"
#include "core/state.h"
#include "doors/lifts.h"
#include "npcs/talker.h"
#include "overworld/floor.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "painting/frame.h"
#include "painting/paint.h"
#include "painting/pictures.h"
#include "run/path.h"
#include "runtime/random.h"
#include "runtime/room.h"
#include "runtime/space.h"
#include "scenes/runner.h"
#include "support.h"
#include "travel/world_map.h"

// Laws that must hold in every room of the game.
namespace {
constexpr Kind wall = "obj_wall_base";

std::vector<RoomName> rooms() {
    std::vector<RoomName> all;
    for (const RoomName room : RoomName::all())
        if (!map_of(room).placed.empty()) all.push_back(room);
    return all;
}
bool walkable(RoomName room) {
    static const std::set<RoomName> others{"rm_splash",        "rm_game_reset",
                                           "rm_game_over",     "rm_start_transition",
                                           "titlescreen",      "rm_world_map",
                                           "rm_45_sky_battle", "rm_86_wavy_waters",
                                           "rm_66_vss_space",  "rm_71_vss_mission_control_cutscene",
                                           "rm_23_underwater"};
    return !others.contains(room) && room.text().find("network") == std::string::npos;
}
std::string setting(const Placed& it, const char* name) {
    for (const Properties* of : {&it.settings, &info(it.kind).settings})
        if (const auto at = of->find(name); at != of->end()) return at->second;
    return "";
}
// Sets the story to this point. At its end (144) all doors are open and all later quests are finished, so
// that no scene begins by itself.
void set_story(double story = 144) {
    game.story = static_cast<int>(story);
    if (story == 144) {
        constexpr int laser_door = 29, glass_wall = 312;  // flags; the three glass walls have 312 to 314
        for (const int open : {+flags::storage_open, laser_door, glass_wall, glass_wall + 1, glass_wall + 2,
                               +flags::cell_switch, +flags::mine_open, +flags::ruins_open})
            flag(open) = 1;
        flag(flags::tower_mission) = flag(flags::trail_mission) = 2;
        flag(flags::beach) = 5;
        flag(flags::corporation) = 8;
        flag(flags::trail) = 12;
    }
    for (const Trigger& rule : triggers())
        if (Condition{.story = rule.when.story, .flags = rule.when.flags}.holds())
            for (const FlagIs& one : rule.when.flags)
                if (one.value.has(0)) flag(one.number) = 1;
}
struct Arrival {
    double x, y;
    int layer;               // 0 or 1: a new value of game.walk_layer; -1: it stays as it is
    std::string from;        // the room from which the heroine comes
    bool on_bridge = false;  // on a bridge of the forsaken trail
    std::string when = {};
};
constexpr int trail_level = 670;  // flag: 1 while the heroine is on a bridge of the forsaken trail
// For each room all points at which she can arrive from other rooms.
const std::map<RoomName, std::vector<Arrival>>& arrivals() {
    static const auto all = [] {
        std::map<RoomName, std::vector<Arrival>> found;
        for (const RoomName room : rooms())
            for (const Placed& it : map_of(room).placed) {
                for (const Stop& stop : stops_of(it.kind))
                    found[stop.room].push_back({stop.x, stop.y, -1, room.text()});
                if (const RoomName to = RoomName::find(setting(it, "targetRoom")))
                    found[to].push_back({std::atof(setting(it, "targetX").c_str()),
                                         std::atof(setting(it, "targetY").c_str()),
                                         setting(it, "value").empty() ? -1 : std::atoi(setting(it, "value").c_str()),
                                         room.text(), setting(it, "warp_type") == "1", it.when});
            }
        return found;
    }();
    return all;
}
void stand(Driver& run, RoomName room, double x, double y, int layer) {
    if (layer >= 0) game.walk_layer = layer;
    run.room(room.text(), x, y);
    run.frames(2);  // until only the walls of her level are solid
    heroine->x = x;
    heroine->y = y;
}

std::string spot(double x, double y) { return " at " + ::at(x, y); }
}

TEST(AllRooms, LoadAndAreDrawn) {
    Playthrough run;
    Painter paint;
    for (const RoomName room : rooms()) {
        run.room(room.text(), map_of(room).width / 2.0, map_of(room).height / 2.0);
        destroy_all("obj_cutscene_control");  // so that no scene begins and darkens the view
        run.frames(2);
        draw_frame(paint);
        pixman_image_t* image = paint.image();
        const auto* pixels = reinterpret_cast<const std::uint32_t*>(pixman_image_get_data(image));
        const int count = pixman_image_get_stride(image) / 4 * pixman_image_get_height(image);
        std::set<std::uint32_t> colours;
        for (int i = 0; i < count; i += 97) colours.insert(pixels[i] & 0xffffff);
        EXPECT_TRUE(colours.size() > 8 || !walkable(room)) << room.text();
    }
}

// Only types.tsv says when people and things are visible. The maps say nothing about it, so that somebody who draws a
// new version of a map need not know it.
TEST(AllRooms, LeaveItToTheTypesWhoIsSeenWhen) {
    prepare_game(game_folder());
    for (const RoomName room : rooms())
        for (const Placed& it : map_of(room).placed) {
            if (it.kind.text().starts_with("prop_")) continue;
            EXPECT_TRUE(it.visible && setting(it, "visible_when").empty()) << it.kind.text() << " in " << room.text();
        }
}

// On a map, a cat consists of a picture and of an object beside it, which answers when the player presses A. If one of
// them is moved, the other must be moved, too.
TEST(AllRooms, EveryCatAnswers) {
    prepare_game(game_folder());
    int cats = 0;
    for (const RoomName room : rooms())
        for (const Placed& cat : map_of(room).placed) {
            if (!cat.kind.text().starts_with("prop_cat_")) continue;
            ++cats;
            const auto speaks = [&](const Placed& it) {
                return it.kind.text().starts_with("obj_interact") && std::hypot(it.x - cat.x, it.y - cat.y) < 16;
            };
            EXPECT_TRUE(std::ranges::any_of(map_of(room).placed, speaks)) << room.text() << spot(cat.x, cat.y);
        }
    EXPECT_GT(cats, 0);
}

TEST(AllRooms, ShowTheHeartsThatTheirPeopleGive) {
    prepare_game(game_folder());
    for (const RoomName room : rooms()) {
        std::set<Heart> given;  // the towns whose hearts the people in this room give
        for (const Placed& it : map_of(room).placed) given.insert(person(it.kind).town);
        given.erase(Heart::none);
        const Heart shown = place_of(room).heart;
        EXPECT_TRUE(shown == Heart::none || given.empty() || given.contains(shown)) << room.text();
    }
}

TEST(AllRooms, ArrivalsStandOnFreeFloorAndTouchNoDoor) {
    Playthrough run;
    for (const auto& [room, list] : arrivals())
        for (const Arrival& one : list) {
            if (!walkable(room)) continue;
            for (const bool shut : {false, true}) {  // true: all doors that she can open are still shut
                set_story();
                if (shut) game.flag = {};
                flag(trail_level) = one.on_bridge;
                stand(run, room, one.x, one.y, one.layer);
                EXPECT_FALSE(blocked(*heroine, one.x, one.y, wall))
                    << room.text() << spot(one.x, one.y) << " from " << one.from;
                run.frames(5);
                EXPECT_EQ(::room(), room) << spot(one.x, one.y) << " from " << one.from;
            }
        }
}

TEST(AllRooms, EveryDoorIsWalkedThroughWithKeys) {
    Playthrough run;
    int walked = 0;
    for (const RoomName room : rooms()) {
        if (!walkable(room)) continue;
        for (const Placed& door : map_of(room).placed) {
            const RoomName to = RoomName::find(setting(door, "targetRoom"));
            if (!to || door.kind != "door_warp" || conditions(door.when).empty()) continue;
            game.flag = {};
            set_story();
            runner->finish();  // ends the scene that begins behind some doors
            conditions(door.when).front().make_true();
            // The heroine walks through the door in the direction of its setting `leads`.
            // Without it she tries all four.
            static constexpr struct {
                const char* key;
                int x, y;
                Facing leads;
            } ways[] = {{"UP", 0, -1, Facing::up},
                        {"DOWN", 0, 1, Facing::down},
                        {"LEFT", -1, 0, Facing::left},
                        {"RIGHT", 1, 0, Facing::right}};
            const auto leads = Facing(std::atoi(setting(door, "leads").c_str()));
            bool through = false;
            for (const auto& way : ways) {
                if (through) break;
                if (leads != Facing::as_before && leads != way.leads) continue;
                for (const int layer : {0, 1}) {
                    const double x = door.x - way.x * (door.width / 2 + 14),
                                 y = door.y - way.y * (door.height / 2 + 14) + 2;
                    stand(run, room, x, y, layer);
                    if (::room() != room || blocked(*heroine, x, y, wall)) continue;
                    run.hold(way.key);
                    const double wanted_x = std::atof(setting(door, "targetX").c_str()),
                                 wanted_y = std::atof(setting(door, "targetY").c_str());
                    for (int i = 0; i < 40 && !through; ++i) {
                        run.frames();
                        through = requested_room() == to;
                    }
                    if (through) run.frames();
                    run.release(way.key);
                    if (!through) continue;
                    EXPECT_EQ(::room(), to);
                    EXPECT_EQ(heroine->x, wanted_x);
                    EXPECT_EQ(heroine->y, wanted_y);
                    const std::string level = setting(door, "value");
                    EXPECT_TRUE(level.empty() || game.walk_layer == std::stoi(level))
                        << room.text() << at(door.x, door.y);
                    run.frames(70);
                    EXPECT_EQ(::room(), to) << "another door caught her";
                    ++walked;
                    break;
                }
            }
            EXPECT_TRUE(through) << room.text() << spot(door.x, door.y) << " to " << to.text();
        }
    }
    EXPECT_GT(walked, 150);
}

// ---- everything in a room can be reached

// These rooms and all that can be reached from them without passing through the room `without`.
std::set<RoomName> beyond(std::set<RoomName> from, RoomName without) {
    static const auto neighbours = [] {
        std::map<RoomName, std::set<RoomName>> all;
        for (const auto& [to, list] : arrivals())
            for (const Arrival& one : list) all[RoomName::find(one.from)].insert(to);
        return all;
    }();
    std::vector<RoomName> open(from.begin(), from.end());
    while (!open.empty()) {
        const RoomName room = open.back();
        open.pop_back();
        if (room == without || !neighbours.contains(room)) continue;
        for (const RoomName next : neighbours.at(room))
            if (from.insert(next).second) open.push_back(next);
    }
    from.erase(without);
    return from;
}
// Puts the heroine on each place around the box that she can reach. True if holds() is true at one of them.
bool anywhere(const std::vector<Reached>& levels, Box box, double distance, const std::function<bool()>& holds) {
    const Vec before{heroine->x, heroine->y};
    const Footing now = Footing::now();
    bool found = false;
    for (const auto& [footing, floor] : levels) {
        game.suit_on = footing.flies;
        game.walk_layer = footing.layer;
        flag(trail_level) = footing.on_bridges;
        const int left = floor.place(box.left - distance, 0), right = floor.place(box.right + distance, 0),
                  top = floor.place(0, box.top - distance) / floor.columns,
                  bottom = floor.place(0, box.bottom + distance) / floor.columns;
        for (int row = top; row <= bottom && !found; ++row)
            for (int column = left; column <= right && !found; ++column) {
                if (!floor.reached(column, row)) continue;
                heroine->x = column * Floor::step;
                heroine->y = row * Floor::step;
                found = holds();
            }
        if (found) break;
    }
    game.suit_on = now.flies;
    game.walk_layer = now.layer;
    flag(trail_level) = now.on_bridges;
    heroine->x = before.x;
    heroine->y = before.y;
    return found;
}
bool touches(const std::vector<Reached>& levels, const Instance& it) {
    const Box box = box_of(it);
    return anywhere(levels, box, 24, [&] {
        const Box feet = box_of(*heroine);
        const double near = Floor::step + (game.suit_on ? Floor::from_doors_in_flight : Floor::from_doors);
        return feet.right + near > box.left && feet.left - near < box.right && feet.bottom + near > box.top &&
               feet.top - near < box.bottom;
    });
}
bool answers(const std::vector<Reached>& levels, const Answerer& it) {
    const Box box = box_of(it.body ? *it.body : static_cast<const Instance&>(it));
    return anywhere(levels, box, 24 + it.further, [&] {
        const Vec here{heroine->x, heroine->y};
        return std::ranges::any_of(std::array{90, 0, 180, 270}, [&](int way) {
            const Vec step = along(1, way);
            for (int i = 1; i < Floor::step && !blocked(*heroine, here.x + i * step.x, here.y + i * step.y, wall);
                 ++i) {
                heroine->x = here.x + i * step.x;
                heroine->y = here.y + i * step.y;
            }
            heroine->sprite = facing(way);
            const bool asked = whom_she_asks() == &it;
            heroine->x = here.x;
            heroine->y = here.y;
            return asked;
        });
    });
}
// All places in this room that the heroine can reach now, from where she lands with her ship and from each door.
// `outside` has the rooms from which she can come in. It grows here, because each way out of this room may lead to more
// of them.
std::vector<Reached> ways_through(RoomName room, std::set<RoomName>& outside) {
    std::vector<std::pair<Footing, Vec>> starts;
    std::set<RoomName> all, towns, some_day;  // all rooms; those where she can land now; those where she can land later
    for (const RoomName one : rooms()) {
        all.insert(one);
        if (site_of(one)) towns.insert(one);
        if (landing_in(one) != Vec{}) some_day.insert(one);
    }
    if (towns.contains(room) && game.walk_layer == 1) starts.push_back({{.layer = 1}, landing_in(room)});
    const bool may_fly = game.suit_owned && !place_of(room).indoor;
    const auto come_in = [&](const std::set<RoomName>& from) {
        for (const Arrival& one : arrivals().at(room)) {
            const RoomName before = RoomName::find(one.from);
            const Footing on_foot{.on_bridges = one.on_bridge, .layer = one.layer != 0};
            if (!from.contains(before) || on_foot.layer != game.walk_layer || !condition_holds(one.when)) continue;
            starts.push_back({on_foot, {one.x, one.y}});
            if (may_fly && !place_of(before).indoor) starts.push_back({{.flies = true, .layer = 1}, {one.x, one.y}});
        }
    };
    if (outside.empty()) {
        const std::set<RoomName> others = beyond(some_day, room);
        const bool by_door = some_day.contains(room) || std::ranges::any_of(arrivals().at(room), [&](auto& one) {
                                 return others.contains(RoomName::find(one.from));
                             });
        outside = by_door ? beyond(towns, room) : all;  // if no door leads into this room, a scene brings her there
    }
    come_in(outside);
    for (;;) {
        std::vector<Reached> levels = all_ways(starts);
        std::set<RoomName> ahead;
        for (const Handle it : everything()) {
            if (gate(*it) && shut(static_cast<Gate&>(*it))) continue;
            std::set<RoomName> to;
            for (const Stop& stop : stops_of(it->kind())) to.insert(stop.room);
            if (const RoomName one = RoomName::find(it->words("targetRoom"))) to.insert(one);
            if (!std::ranges::includes(outside, to) && touches(levels, *it)) ahead.merge(to);
        }
        ahead = beyond(ahead, room);
        if (std::ranges::includes(outside, ahead)) return levels;
        outside.merge(ahead);
        come_in(outside);
    }
}
// Notes in `had` everything that is in the room now (people, things to read, open or pick up, ways out), and whether
// the heroine can reach it.
void look_around(RoomName room, std::set<RoomName>& outside, std::map<std::string, bool>& had) {
    const std::vector<Reached> levels = ways_through(room, outside);
    for (const Handle one : everything()) {
        const Instance& it = *one;
        const auto* answerer = one.as<Answerer>();
        const std::string& name = it.kind().text();
        const bool entered = (gate(it) && !gate(it)->listens()) || name.find("warp") != name.npos ||
                             name.starts_with("obj_murk_spot") || name.starts_with("obj_Jetpad");
        if (!entered && !(answerer && (answerer->takeable || answerer->listens()))) continue;
        bool& reached = had[name + spot(it.x, it.y)];
        reached = reached || (entered ? touches(levels, it) : answers(levels, *answerer));
    }
}
// Everything in a room can be reached at some point of the story. The test looks at each
// point at which the map changes.
TEST(AllRooms, WhatLiesThereCanBeHad) {
    Playthrough run;
    run.room("rm_6_storage_area", 100, 100);
    int all = 0;
    for (const RoomName room : rooms()) {
        if (!walkable(room) || !arrivals().contains(room)) continue;
        std::map<std::string, bool> had;
        const auto look = [&](int story, const std::vector<std::pair<int, double>>& flags = {}) {
            std::set<RoomName> outside;
            for (const int layer : {1, 0}) {
                if (layer == 0 && std::ranges::count(arrivals().at(room), 0, &Arrival::layer) == 0) continue;
                game.flag = {};
                game.pickup = {};
                set_story(story);
                for (const int mission :
                     {flags::bandits_mission, flags::lost_crates, flags::ranch_hunt, flags::clues_wanted,
                      flags::crates_wanted, flags::miners_mission, flags::mountain_quest, flags::keystone_quest,
                      flags::first_keystone, flags::second_keystone, flags::trail_mission})
                    if (story > int{story::missions_hang}) flag(mission) = 2;
                for (const auto& [number, value] : flags) flag(number) = value;
                game.suit_owned = story > int{story::moleculoid_beaten};
                game.suit_on = false;
                const Arrival& first = arrivals().at(room).front();
                stand(run, room, first.x, first.y, layer);
                look_around(room, outside, had);
            }
        };
        look(144);
        for (const int story : {17, 40, 60, 92, 125}) look(story);
        std::set<std::string> times;
        for (const Placed& one : map_of(room).placed)
            if (times.insert(one.when).second)
                for (const Condition& time : conditions(one.when))
                    for (const auto end : {&Range::low, &Range::high}) {
                        std::vector<std::pair<int, double>> flags;
                        for (const auto& [number, value] : time.flags)
                            flags.emplace_back(number, std::isfinite(value.*end) ? value.*end : value.inside());
                        if (const double story = time.story.*end; std::isfinite(story) || time.story.any())
                            look(std::isfinite(story) ? story : 144, flags);
                    }
        for (const auto& [what, reached] : had) {
            ++all;
            EXPECT_TRUE(reached) << room.text() << ": " << what;
        }
    }
    EXPECT_GT(all, 1500);
}

// Calls `look` after the heroine has arrived, for each place in each room where she can.
void at_arrivals(const std::function<void(const Arrival&)>& look) {
    Playthrough run;
    for (const auto& [room, list] : arrivals()) {
        if (!walkable(room)) continue;
        for (const Arrival& one : list) {
            set_story();
            game.suit_on = false;
            flag(trail_level) = one.on_bridge;
            stand(run, room, one.x, one.y, one.layer);
            SCOPED_TRACE(room.text() + " from " + one.from);
            look(one);
        }
    }
}
void at_ways_out(const std::function<void(const Instance& way_out, Facing leads)>& look) {
    int looked = 0;
    at_arrivals([&](const Arrival&) {
        for (const Handle it : everything()) {
            const auto leads = Facing(static_cast<int>(it->setting("leads")));
            if (leads == Facing::as_before) continue;
            SCOPED_TRACE(it->kind().text() + spot(it->x, it->y));
            look(*it, leads);
            ++looked;
        }
    });
    EXPECT_GT(looked, 250);
}

// At the edge of a room a way out is as wide as the path that leads to it, or the rest of the path is closed. Otherwise
// the heroine could stand beside the way out, half cut off by the edge.
TEST(AllRooms, PathsEndAtTheirWaysOut) {
    at_arrivals([](const Arrival& one) {
        Floor floor;
        for (const Handle it : everything())
            if (it->setting("leads") != 0) floor.mark(*it, Floor::wall);
        floor.flood(one.x, one.y);
        constexpr int feet = 6 / Floor::step;
        for (int row = 0; row < floor.rows; ++row)
            for (const int column : {feet, floor.columns - 1 - feet})
                EXPECT_FALSE(floor.reached(column, row)) << spot(column * Floor::step, row * Floor::step);
        constexpr int head = 20 / Floor::step;
        for (int column = 0; column < floor.columns; ++column)
            for (const int row : {head, floor.rows - 1})
                EXPECT_FALSE(floor.reached(column, row)) << spot(column * Floor::step, row * Floor::step);
    });
}

// Where the heroine stands in front of a way out, it must work. There is no narrow place
// beside it where nothing happens.
TEST(AllRooms, WaysOutActAcrossTheirWholeWidth) {
    at_ways_out([](const Instance& it, Facing leads) {
        const bool across = leads == Facing::up || leads == Facing::down;
        for (const int side : {-1, 1}) {
            constexpr int shoulder = 5;
            double x = it.x, y = it.y;
            int gap = 0;
            for (; gap < shoulder && !blocked(*heroine, x, y, wall); (across ? x : y) += side)
                gap += !meet(*heroine, x, y, it);
            EXPECT_TRUE(gap == 0 || gap == shoulder) << "gap" << spot(x, y);
        }
    });
}

// Whoever steps on a lift or into a doorway from its side is taken, too. There is no place between a way out and the
// wall behind it where the heroine can stand and nothing happens.
TEST(AllRooms, NobodySlipsBehindAWayOut) {
    at_ways_out([](const Instance& it, Facing leads) {
        const Vec on = along(1, degrees(leads));
        const bool across = on.x == 0;
        const int half = static_cast<int>((across ? it.zone_width : it.zone_height) / 2);
        const auto place = [&](int aside, int further) {
            return Vec{it.x + further * on.x + (across ? aside : 0), it.y + further * on.y + (across ? 0 : aside)};
        };
        const auto stands = [&](Vec at) {
            const Vec size = room_size();
            return at.x >= 0 && at.y >= 0 && at.x <= size.x && at.y <= size.y && !blocked(*heroine, at.x, at.y, wall);
        };
        // all places near the way out to which she can walk from the front without touching it
        constexpr int before = -14, beyond = 30, beside = 12;
        std::set<std::pair<int, int>> around;
        std::vector<std::pair<int, int>> open;
        const auto visit = [&](int aside, int further) {
            if (std::abs(aside) > half + beside || further < before || further > beyond) return;
            const Vec at = place(aside, further);
            if (stands(at) && !meet(*heroine, at.x, at.y, it) && around.emplace(aside, further).second)
                open.emplace_back(aside, further);
        };
        for (int aside = -half - beside; aside <= half + beside; ++aside) visit(aside, before);
        while (!open.empty()) {
            const auto [aside, further] = open.back();
            open.pop_back();
            for (const int step : {-1, 1}) {
                visit(aside + step, further);
                visit(aside, further + step);
            }
        }
        int behind = 0;
        for (int aside = -half; aside <= half; ++aside) {
            int gap = 0;
            for (int further = 0; further <= beyond && stands(place(aside, further)); ++further)
                gap += around.contains({aside, further});
            behind = std::max(behind, gap);
        }
        EXPECT_EQ(behind, 0);
    });
}

// The pixels of a sprite that hide what is behind them, as distances from the sprite's origin.
std::set<std::pair<int, int>> body(Sprite sprite) {
    std::set<std::pair<int, int>> full;
    pixman_image_t* image = picture(sprite, 0);
    const auto& size = info(sprite);
    const int fine = pixman_image_get_width(image) / size.width, row = pixman_image_get_stride(image) / 4;
    for (int y = 0; y < size.height; ++y)
        for (int x = 0; x < size.width; ++x)
            if (pixman_image_get_data(image)[y * fine * row + x * fine] >> 24 > 128)
                full.insert({x - static_cast<int>(size.x), y - static_cast<int>(size.y)});
    return full;
}

// Wherever the heroine can walk, the picture shows a floor under her feet, not a wall or
// something that hangs on a wall.
TEST(AllRooms, NobodyWalksUpAWall) {
    // Each row of a tile set has 16 tiles. Walls begin in row 40, and what lies over the heroine in row 48.
    constexpr std::uint32_t a_row = 16, wall_tops = 40, overlays = 48;
    Playthrough run;
    std::map<Sprite, std::set<std::pair<int, int>>> bodies;
    int steps = 0;
    for (const auto& [room, list] : arrivals()) {
        if (!walkable(room)) continue;
        set_story();
        game.suit_on = false;
        stand(run, room, list[0].x, list[0].y, list[0].layer);
        Floor floor;
        floor.flood(heroine->x, heroine->y);
        const auto walks = [&](int x, int y) {
            return x >= 0 && y >= 0 && x % Floor::step == 0 && y % Floor::step == 0 &&
                   floor.fits(x / Floor::step, y / Floor::step) && floor.reached(x / Floor::step, y / Floor::step);
        };
        const Map& map = map_of(room);
        for (int y = 1; y < map.rows * map.tile; ++y)
            for (int x = 0; x < map.columns * map.tile; ++x) {
                if (!walks(x, y)) continue;
                const auto cell = static_cast<std::size_t>((y - 1) / map.tile * map.columns + x / map.tile);
                const MapLayer* top = nullptr;
                const auto row = [&](const MapLayer& layer) {
                    return ((layer.tiles[cell] & 0x1fffffff) - map.sets[0].first) / a_row;
                };
                for (const MapLayer& layer : map.layers)
                    if (!layer.tiles.empty() && layer.shown && !layer.by_height && layer.depth > -y &&
                        layer.tiles[cell] != 0 && row(layer) < overlays && (!top || layer.depth <= top->depth))
                        top = &layer;
                if (!top) continue;
                ++steps;
                EXPECT_LT(row(*top), wall_tops) << room.text() << spot(x, y);
            }
        for (const Handle it : everything()) {
            const std::string& name = it->kind().text();
            if (!it->visible || !it->sprite || (!name.starts_with("prop_wall_") && !name.starts_with("obj_vss_screen")))
                continue;
            const auto found = bodies.find(it->sprite);
            const auto& full = found == bodies.end() ? bodies[it->sprite] = body(it->sprite) : found->second;
            for (const auto& [dx, dy] : full) {
                const int x = static_cast<int>(it->x) + dx, y = static_cast<int>(it->y) + dy + 1;
                EXPECT_FALSE(walks(x, y) && it->depth > -y) << room.text() << ", " << name << spot(x, y);
            }
        }
    }
    EXPECT_GT(steps, 100000);
}

// Scenes that the story needs begin when the heroine touches them. So they must block the whole width of her way.
TEST(AllRooms, NobodyGetsPastTheStory) {
    const struct {
        int story;
        Kind scene;
        RoomName room;
        Vec from, to;
    } cases[] = {
        {5, "obj_cutsc_ch1_5", "rm_vivizavaru_main", {1056, 618}, {60, 1130}},
        {6, "obj_cutsc_ch1_6_7", "rm_4_barrier_facility", {1464, 832}, {644, 430}},
        {9, "obj_cutsc_ch1_8_9", "rm_4_barrier_facility", {644, 410}, {528, 320}},
        {10, "obj_cutsc_ch1_10_11", "rm_4_barrier_facility", {146, 704}, {250, 500}},
        {12, "obj_murk_spot_ch1_12", "rm_4_barrier_facility", {528, 320}, {1464, 832}},
        {24, "obj_murk_dash_upright", "rm_11_phantom_realm_2", {122, 370}, {700, 240}},
        {25, "obj_murk_dash_downright", "rm_11_phantom_realm_2", {480, 370}, {860, 360}},
        {38, "obj_cutsc_ch2_7", "rm_22_oceanus", {130, 945}, {208, 700}},
        {76, "obj_roadblock_story76", "rm_40_wasteland_zone_2", {1300, 480}, {900, 480}},
    };
    Playthrough run;
    for (const auto& one : cases) {
        run.room("rm_6_storage_area", 100, 100);
        game.story = one.story;
        run.room(one.room.text(), one.from.x, one.from.y);
        const auto gets_there = [&](const Instance* barrier) {
            Floor floor;
            if (barrier) floor.mark(*barrier, Floor::wall);
            floor.flood(one.from.x, one.from.y);
            return floor.near({one.to.x, one.to.y, one.to.x, one.to.y}, 8) >= 0;
        };
        ASSERT_TRUE(exists(one.scene)) << one.scene.text();
        EXPECT_TRUE(gets_there(nullptr)) << one.scene.text();
        EXPECT_FALSE(gets_there(first(one.scene))) << "one gets past " << one.scene.text();
    }
}

TEST(AllRooms, SheIsSeenBehindEveryPiece) {
    Playthrough run;
    std::map<Sprite, std::set<std::pair<int, int>>> bodies;
    const auto she = body("spr_zorar_down");
    for (const auto& [room, list] : arrivals()) {
        if (!walkable(room)) continue;
        set_story();
        stand(run, room, list[0].x, list[0].y, list[0].layer);
        Floor floor;
        floor.flood(heroine->x, heroine->y);
        for (const Handle it : everything()) {
            const std::string& name = it->kind().text();
            const bool piece = name.starts_with("prop_") || name.starts_with("obj_interact_");
            if (!it->visible || !it->sprite || !piece || it->depth > -it->y) continue;
            const auto found = bodies.find(it->sprite);
            const auto& full = found == bodies.end() ? bodies[it->sprite] = body(it->sprite) : found->second;
            const int x = static_cast<int>(it->x), y = static_cast<int>(it->y), wide = info(it->sprite).width;
            for (int row = std::max(0, (y - info(it->sprite).height) / Floor::step); row * Floor::step <= -it->depth;
                 ++row)
                for (int column = std::max(0, (x - wide) / Floor::step); column <= (x + wide) / Floor::step; ++column) {
                    if (row >= floor.rows || column >= floor.columns || !floor.reached(column, row)) continue;
                    const auto hidden = std::ranges::count_if(she, [&](auto dot) {
                        return full.contains(
                            {dot.first + column * Floor::step - x, dot.second + row * Floor::step - y});
                    });
                    EXPECT_LT(hidden, she.size() * 0.95)
                        << room.text() << ", " << name << spot(column * Floor::step, row * Floor::step);
                }
        }
    }
}

// Presses random keys for an hour of play, ten seconds in each room. The environment variable WANDER sets another
// number of frames: WANDER=2160000 is ten hours.
TEST(AllRooms, RandomKeysNeverTrapHer) {
    const char* wish = std::getenv("WANDER");
    const int wanted = wish ? std::atoi(wish) : 60 * 60 * 60;
    constexpr int stay = 60 * 10;
    static constexpr const char* keys[] = {"UP", "DOWN", "LEFT", "RIGHT", "A", "B", "X", "Y", "LT", "RT"};
    // Belts make followers catch up. In flight that would be a jump, but the game has no belts where one can fly.
    static constexpr Kind belts[] = {"obj_movetile", "obj_movetile_energ_corp", "obj_movetile_reverse",
                                     "obj_movetile_reverse_veltrixhq"};
    std::unique_ptr<Playthrough> run;
    const auto begin = [&] {
        run.reset();
        run = std::make_unique<Playthrough>();
        run->room("rm_6_storage_area", 100, 100);
    };
    begin();
    std::vector<std::pair<RoomName, Arrival>> starts;
    for (const auto& [room, list] : arrivals())
        if (walkable(room)) starts.emplace_back(room, list.front());
    Random dice;
    dice.seed(7);
    std::size_t settled = 0;
    for (int frames = 0, round = 0; frames < wanted; ++round) {
        const auto& [start, place] = starts[static_cast<std::size_t>(round) % starts.size()];
        flag(228) = 1;  // so that B does not open the pause menu
        flag(670) = 0;  // she walks on no bridge
        game.story = dice.one_of({1, 37, 55, 60, 115, 144});
        game.suit_owned = true;
        game.suit_on = dice.whole(0, 2) == 0;
        stand(*run, start, place.x, place.y, place.layer);
        run->set("party", std::to_string(dice.whole(1, 3)));
        double far = 0;
        int walked = 0;
        std::array<Vec, 2> behind_her{};
        bool calm = false;
        std::vector<bool> held(std::size(keys));
        for (int i = 0; i < stay; ++i, ++frames) {
            if (i % 12 == 0) {
                const auto key = static_cast<std::size_t>(dice.whole(0, static_cast<int>(std::size(keys)) - 1));
                held[key] = !held[key];
                held[key] ? run->hold(keys[key]) : run->release(keys[key]);
            }
            run->frames();
            const std::array<Vec, 2> before = behind_her;
            const bool was_calm = std::exchange(calm, game.mode == Mode::free && !requested_room());
            behind_her = {Vec{viriv_follower->x, viriv_follower->y}, Vec{dereze_follower->x, dereze_follower->y}};
            if (!calm) continue;
            const bool over_belts = game.suit_on && std::ranges::any_of(belts, [](Kind one) { return exists(one); });
            const bool seen = viriv_follower->visible && !heroine->parted;
            for (std::size_t k = 0; was_calm && seen && !over_belts && k < before.size(); ++k)
                ASSERT_LE(length(behind_her[k] - before[k]), 1.5 * Heroine::flying)
                    << "her followers jump in " << room().text() << spot(heroine->x, heroine->y);
            ++walked;
            far = std::max(far, std::abs(heroine->x - place.x) + std::abs(heroine->y - place.y));
            const Vec size = room_size();
            ASSERT_TRUE(heroine->x >= 0 && heroine->y >= 0 && heroine->x <= size.x && heroine->y <= size.y)
                << room().text();
            ASSERT_FALSE(blocked(*heroine, heroine->x, heroine->y, wall))
                << room().text() << spot(heroine->x, heroine->y) << " from " << start.text();
        }
        EXPECT_TRUE(far > 2 || walked < stay / 2) << start.text() << ": she never got anywhere";
        for (const char* key : keys) run->release(key);
        const RoomName last = room();
        for (int i = 0; i < 4000 && game.mode == Mode::frozen; ++i)
            run->press(i % 8 == 0 ? "A" : i % 8 == 4 ? "DOWN" : "B", 1);
        EXPECT_NE(game.mode, Mode::frozen) << last.text() << " at story " << game.story << ": she never gets free";
        if (game.mode != Mode::free || !heroine->visible) begin();  // she may be flying over the map
        if (settled == 0 && frames >= wanted / 2) settled = mallinfo2().uordblks;
    }
    EXPECT_LT(mallinfo2().uordblks, settled + 2'000'000) << "bytes in use, and half way";
}
