#include <algorithm>
#include <array>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/condition.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/input.h"
#include "core/state.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "overworld/warp.h"
#include "quests/fence_eater.h"
#include "quests/quests.h"
#include "runtime/maths.h"
#include "runtime/room.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "travel/world_map.h"

// The places on the moon where the pod can land.
namespace {
using namespace flags;
// The look of a site. Before the pod may land there, a site with the look `model` shows a red mark, all others nothing.
enum Shape { model, town, station, loot, ship, mark };
struct SiteRow {
    Kind kind;
    Shape look;
    int place;  // its number on the mini map
    RoomName room;
    double x, y;
    Condition open = {};
    Range refuses = {1, 0};  // values of game.story at which the party may not land there; {1, 0}: none
};
constexpr Range taken = above(0), away = {story::pod_repaired, story::heading_home};
constexpr Condition on_mission(int number) { return {.story = from(story::missions_hang), .flags = {{number, taken}}}; }

// clang-format off
constexpr SiteRow sites[] = {
    {"obj_3d_vss_ring", station, 1, "rm_13_vss_east_dock", 500, 160, {}, away},
    {"obj_3d_vivizavaru", town, 0, "rm_vivizavaru_main", 1058, 620},
    {"obj_3d_oceanus", mark, 21, "rm_22_oceanus", 130, 945, {.story = above(story::may_fly)}},
    {"obj_3d_copernicus", model, 3, "rm_24_copernicus", 1306, 476, {.story = from(story::sent_to_copernicus)}},
    {"obj_3d_kepler", model, 9, "rm_31_kepler_ranch", 80, 310, on_mission(ranch_hunt)},
    {"obj_3d_tycho", model, 4, "rm_32_tycho", 1649, 744, {.story = from(story::missions_hang)}},
    {"obj_3d_silica_rifts", model, 6, "rm_33_magnesia", 448, 660, {.story = from(story::missions_hang)}},
    {"obj_3d_wasteland_zone_1", model, 5, "rm_34_wasteland_zone_1", 940, 692, on_mission(lost_crates), away},
    {"obj_3d_silica", model, 7, "rm_44_silica", 865, 969, {.story = from(story::pod_repaired)}},
    {"obj_3d_piton", model, 8, "rm_62_mt_piton", 286, 932, {.flags = {{mountain_quest, taken}}}},
    {"obj_bs_1", ship, 12, "rm_28_bandit_ship_1", 288, 412, on_mission(bandits_mission)},
    {"obj_3d_lz_loot_area", loot, 14, "rm_27_loot_area_1", 700, 256, on_mission(crates_wanted)},
    {"obj_3d_lz_loot_area_2", loot, 15, "rm_29_loot_area_2", 128, 105, on_mission(crates_wanted)},
    {"obj_3d_lz_loot_area_3", loot, 16, "rm_30_loot_area_3", 382, 575, on_mission(crates_wanted)},
    {"obj_3d_lz_loot_area_4", loot, 17, "rm_72_loot_area_4", 304, 118, {.flags = {{keystone_quest, taken}}}},
    {"obj_3d_lz_loot_area_5", loot, 18, "rm_73_loot_area_5", 382, 508, on_mission(crates_wanted)},
    {"obj_3d_lz_loot_area_6", loot, 19, "rm_74_loot_area_6", 496, 110, {.flags = {{keystone_quest, taken}}}},
    {"obj_3d_lz_loot_area_7", loot, 20, "rm_75_loot_area_7", 362, 284,
     {.flags = {{keystone_quest, taken}, {first_keystone, taken}, {second_keystone, taken}}}},
    {"obj_bs_2", ship, 13, "rm_83_bandit_ship_2", 288, 412, {.flags = {{miners_mission, taken}}}},
    {"obj_3d_summers_cove", model, 11, "rm_85_summers_cove", 1128, 560, {.flags = {{beach, taken}}}},
    {"obj_3d_magnesia", model, 10, "rm_89_forsaken_trail_3", 274, 644, {.flags = {{trail_mission, quest_done}}}},
};
static_assert(all_differ(sites, &SiteRow::place, &SiteRow::room));

constexpr RoomName dock = "rm_13_vss_east_dock", waste = "rm_34_wasteland_zone_1";
// The rooms where the story goes on or a mission waits, in the order in which the map shows them.
constexpr struct {
    Condition when;
    Few<RoomName, 4> rooms;
    std::size_t find = 0;      // number of a pickup: the rooms are shown only until it is taken; 0: always
    bool (*also)() = nullptr;  // a further condition; nullptr: none
} journey[] = {
    {{.story = {story::chronos_beaten, story::may_fly}}, {dock}},
    {{.story = {story::may_fly + 1, story::core_buried - 1}}, {"rm_22_oceanus"}},
    {{.story = {story::core_buried, story::sent_to_copernicus}}, {dock}},
    {{.story = {story::copernicus_dark, story::slayer_beaten}}, {"rm_24_copernicus"}},
    {{.story = {story::copernicus_safe, story::lisk_knows}}, {dock}},
    // the board where the heroine takes these three missions hangs on the station
    {{.story = story::missions_hang, .flags = {{bandits_mission, 0}}}, {dock}},
    {{.story = story::missions_hang, .flags = {{lost_crates, 0}}}, {dock}},
    {{.story = story::missions_hang, .flags = {{ranch_hunt, 0}}}, {dock}},
    {{.flags = {{bandits_mission, quest_open}}}, {"rm_28_bandit_ship_1"}},
    {{.flags = {{lost_crates, quest_open}, {crates_wanted, 0}}}, {waste}},
    // This row holds when all three crates of the mission are found. A fourth crate in the game does not count.
    {{.flags = {{lost_crates, quest_open}, {crates_wanted, taken}}}, {waste}, 0,
     [] { return crates_found() == 3; }},
    {{.flags = {{lost_crates, quest_open}, {crates_wanted, taken}}}, {"rm_27_loot_area_1"}, first_crate},
    {{.flags = {{lost_crates, quest_open}, {crates_wanted, taken}}}, {"rm_30_loot_area_3"}, first_crate + 1},
    {{.flags = {{lost_crates, quest_open}, {crates_wanted, taken}}}, {"rm_29_loot_area_2"}, first_crate + 2},
    {{.flags = {{ranch_hunt, quest_open}}}, {"rm_31_kepler_ranch"}, 0, [] { return !bait_is_missing(); }},
    {{.flags = {{ranch_hunt, quest_open}}}, {"rm_24_copernicus"}, 0, bait_is_missing},
    {{.story = {story::prison_forbidden, story::first_sky_battle}}, {waste}},
    {{.story = {story::shot_down, story::pod_repaired - 1}}, {"rm_33_magnesia"}},
    {{.story = {story::second_battle_over, story::heading_home}}, {"rm_22_oceanus"}},
    {{.story = {story::home_again, story::off_to_the_general}}, {dock}},
    {{.story = {story::laboratory_open, story::chaos_wakes}}, {waste}},
    {{.flags = {{dragon_hunt, quest_open}}}, {waste}},
    {{.flags = {{miners_mission, quest_open}, {mine_key, 0}}}, {"rm_83_bandit_ship_2"}},
    {{.flags = {{miners_mission, quest_open}, {mine_key, 1}}}, {"rm_44_silica"}},
    {{.flags = {{mountain_quest, quest_open}, {greeting_left, 0}}}, {"rm_62_mt_piton"}},
    {{.flags = {{mountain_quest, quest_open}, {greeting_left, taken}}}, {"rm_vivizavaru_main"}},
    {{.flags = {{keystone_quest, quest_open}, {first_keystone, 0}}}, {"rm_72_loot_area_4"}},
    {{.flags = {{keystone_quest, quest_open}, {second_keystone, 0}}}, {"rm_74_loot_area_6"}},
    {{.flags = {{keystone_quest, quest_open}, {first_keystone, taken}, {second_keystone, taken}, {sword_found, 0}}},
     {"rm_75_loot_area_7"}},
    {{.flags = {{keystone_quest, quest_open}, {sword_found, taken}}}, {"rm_44_silica"}},
    {{.flags = {{beach, {beach_steps::invited, beach_steps::match_won}}}}, {"rm_85_summers_cove"}},
    {{.flags = {{tower_mission, quest_open}}}, {"rm_32_tycho"}},
    // the key to the trail is in the station
    {{.flags = {{trail_mission, quest_open}, {trail, {0, trail_steps::call_heard}}}}, {dock}},
    {{.flags = {{trail_mission, quest_open}, {trail, from(trail_steps::gate_open)}}}, {"rm_33_magnesia"}},
};
// clang-format on

constexpr RoomName office = "rm_21_vss_floor_3_rooms";
// true when the party lands in the commander's office, where a scene waits, instead of the dock
bool summoned(const SiteRow& site) { return site.look == station && game.story == story::home_again; }

struct Site : Instance {
    const SiteRow* rules = nullptr;
    bool open = false, chosen = false;

    void start() override {
        rate = 0;
        rules = std::ranges::find(sites, acts_as(), &SiteRow::kind);
        open = rules->open.holds();
        switch (rules->look) {
            case model:
                depth = open ? -y : -4000;
                if (!open) {
                    sprite = "spr_landing_zone_red";
                    xscale = yscale = 0.5;
                }
                break;
            case town: depth = -y; break;
            case station: depth = first("obj_3d_vss") ? first("obj_3d_vss")->depth + 1 : -3999; break;
            case ship:
                rate = 1;
                depth = Pod::over_the_moon + 2;
                visible = open;
                break;
            case loot:
            case mark: depth = -4000; visible = open;
        }
    }
    void step() override {
        if (rules->look == mark || (rules->look == model && !open)) angle += 0.5;
        if (rules->look == station || rules->look == loot) angle -= 0.5;
        if (open && world_map->leaving_to == rules->kind && world_map->leaving >= 1) land();
    }
    void contact(Instance&) override {
        if (!open || !input.pressed(Button::a) || !world_map->open()) return;
        if (rules->refuses.has(game.story)) return sound("snd_negative");
        if (!chosen) sound("snd_select");
        chosen = true;
        world_map->leaving_to = rules->kind;
    }
    void land() {
        camera->follow("obj_char_player");
        heroine->posing = false;
        turn(us, Facing::down);  // the keys that steer the pod have turned her, too
        if (summoned(*rules)) {
            warp({.room = office,
                  .x = 184,
                  .y = 187,
                  .walk_layer = walk_layers::ground,
                  .room_music = true,
                  .banner = Warp::again,
                  .hidden = true});
        } else {
            just_landed_in = rules->room;
            warp({.room = rules->room,
                  .x = rules->x,
                  .y = rules->y,
                  .walk_layer = walk_layers::ground,
                  .room_music = true,
                  .banner = Warp::again,
                  .regroup = true,
                  .shown = true});
        }
    }
    std::uint32_t tint() const {
        if (is("obj_3d_copernicus") && story::blackout.has(game.story)) return 0x705048;
        return rules->look == station ? 0xffff : 0xffffff;
    }
    void draw(Painter& paint) const override {
        if (rules->look == ship)
            paint.sprite(sprite, frame, x, y, {.xscale = xscale, .yscale = yscale, .angle = -view.angle});
        else
            draw_stack(paint, *this,
                       {.xscale = xscale,
                        .yscale = yscale,
                        .angle = angle,
                        .alpha = rules->look == station ? 0.4 : 1,
                        .tint = tint()});
    }
};
const Types types(sites, &SiteRow::kind, meets<Site>({}, "obj_player"));
}

Nearest nearest_site(double x, double y) {
    Nearest best;
    for (const SiteRow& one : sites) {
        const auto* site = static_cast<const Site*>(first(one.kind));
        if (!site || !site->open) continue;
        const double distance = length({site->x - x, site->y - y});
        if (distance < best.distance) best = {place_of(one.room).header, distance};
    }
    return best;
}
double farthest_site(Vec from) {
    double far = 0;
    for (const SiteRow& one : sites)
        if (const Instance* site = first(one.kind)) far = std::max(far, length(Vec{site->x, site->y} - from));
    return far;
}
std::vector<NextStop> next_stops() {
    std::vector<NextStop> all;
    for (const auto& [when, rooms, find, also] : journey)
        for (const RoomName room : rooms)
            if (when.holds() && (find == 0 || game.pickup[find] == 0) && (!also || also()) &&
                !std::ranges::count(all, room, &NextStop::room)) {
                const SiteRow& site = *std::ranges::find(sites, room, &SiteRow::room);
                all.push_back({room, site.place, site.x, site.y});
            }
    return all;
}
Kind site_of(RoomName room) {
    for (const SiteRow& one : sites)
        if ((summoned(one) ? office : one.room) == room && one.open.holds() && !one.refuses.has(game.story))
            return one.kind;
    return {};
}
Vec site_place(RoomName room) {
    const auto site = std::ranges::find(sites, room, &SiteRow::room);
    for (const Placed& it : map_of("rm_world_map").placed)
        if (site != std::end(sites) && it.kind == site->kind) return {it.x, it.y};
    return room == "rm_22_oceanus" ? oceanus : Vec{};
}
Vec landing_in(RoomName room) {
    const auto site = std::ranges::find(sites, room, &SiteRow::room);
    return site == std::end(sites) ? Vec{} : Vec{site->x, site->y};
}
