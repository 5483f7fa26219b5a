#include <algorithm>
#include <utility>

#include "core/audio.h"
#include "core/chapters.h"
#include "core/condition.h"
#include "core/flags.h"
#include "core/state.h"
#include "doors/lifts.h"
#include "network/avatar.h"
#include "network/levels.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "overworld/places.h"
#include "overworld/scenery.h"
#include "overworld/walls.h"
#include "run/game.h"
#include "runtime/log.h"
#include "runtime/room.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"

namespace {
constexpr The<> last_fade = "obj_slowfade";

// In some rooms the party splits up, and each member stands and walks alone. Elsewhere the others follow the heroine.
void split_up() {
    const bool sanctuary = room() == "rm_68_sanctuary_2";
    const auto place = [](Kind kind, double right, double down) {
        const auto wall = [&](double aside) {
            return blocked(*heroine, heroine->x + aside, heroine->y + down, "obj_wall_base");
        };
        // After a dive the heroine may be beside a wall. Viriv or Dereze then stands on her other side.
        const double beyond = -2 * right;
        create(kind, heroine->x + (wall(right) && !wall(beyond) ? beyond : right), heroine->y + down, -5);
    };
    create("team_camera", heroine->x, heroine->y);
    if (!sanctuary || game.story >= story::parted) {
        viriv_follower->visible = dereze_follower->visible = false;
        place("obj_team_viriv", -18, sanctuary ? 8 : 0);
        place("obj_team_dereze", 18, sanctuary ? 8 : 0);
    }
    place("obj_team_zorar", 0, 0);
}
const KeepsHead apart[] = {KeepsHead{"obj_team_zorar"}, KeepsHead{"obj_team_viriv"}, KeepsHead{"obj_team_dereze"}};
void join_up() {
    const bool steered_another = shown_member() != steers_her;
    flag(flags::looking_round) = flag(flags::steered) = 0;
    if (steered_another) turn(heroine->arrival_facing);
    heroine->visible = viriv_follower->visible = dereze_follower->visible = true;
    heroine->velocity = {};
}

void land_suit() {
    game.suit_on = false;
    turn(heroine->arrival_facing);
}

// The space station is dark while its core is switched off. Its corridors are dark already when the party comes home.
void station_at_night() {
    const int dark_from = room() == "rm_20_vss_floor_3_corridors" ? story::home_again : story::core_switched_off;
    if (dark_from <= game.story && game.story <= story::core_switched_off) power_fails();
}

struct Entry {
    Few<RoomName, 7> rooms;
    void (*arrange)();
};
constexpr Entry entries[] = {
    {{"rm_4_barrier_facility"},
     [] {
         if (flag(flags::panels_given) != 1 || game.story <= story::lift_off) return;  // the ship has not left yet
         activate_layer("Ship", false);
         show_layer("Ship", false);
         activate_layer("Ship_Collision", false);
     }},
    {{"rm_10_phantom_realm_1"},
     [] {
         if (game.story == story::in_the_realm && has_code("obj_cutsc_ch1_19")) {  // the heroine wakes up in this room
             game.mode = Mode::locked;
             create_on("Objects", "obj_actor", heroine->x, heroine->y)->pose("spr_zorar_getup", 0, 0);
         }
         if (auto* fade = static_cast<Cover*>(last_fade.get())) fade->leaving = true;
         if (game.story < story::out_of_the_realm) viriv_follower->visible = false;
     }},
    {{"rm_13_vss_east_dock", "rm_14_vss_west_dock", "rm_15_vss_floor_1", "rm_16_vss_floor_2", "rm_17_vss_floor_3_main",
      "rm_20_vss_floor_3_corridors", "rm_21_vss_floor_3_rooms"},
     station_at_night},
    {{"rm_24_copernicus"},
     [] {
         if (game.story == story::copernicus_dark) game.objective = objectives::into_the_dark_town;
         if (game.story < story::copernicus_safe) destroy_all("obj_npc_veltrix_16_jetsuit_merchant");
         if (story::blackout.has(game.story)) {
             create("obj_copernicus_dusk", 0, 0);
             power_fails();
         }
     }},
    {{"rm_32_tycho"}, [] { music_mode = MusicMode::room; }},
    {{"rm_35_veltrix_hq_1"},
     [] {
         if (game.story == story::in_uniform) {
             game.story = story::in_headquarters;
             game.objective = objectives::to_the_cell;
         }
         if (game.story > story::off_to_the_general) runner->black = 0;
     }},
    {{"rm_64_secret_lab"},
     [] {
         if (game.story == story::laboratory_open) game.story = story::in_the_laboratory;
     }},
    {{"rm_67_sanctuary_1"},
     [] {
         if (game.objective == objectives::on_the_bridges) game.objective = objectives::sanctuary_ahead;
     }},
    {{"rm_68_sanctuary_2"},
     [] {
         game.objective = objectives::on_the_bridges;
         split_up();
     }},
    {{"rm_69_sanctuary_3"},
     [] {
         if (game.objective == objectives::on_the_bridges) game.objective = objectives::sanctuary_ahead;
         if (game.story == story::parted) game.story = story::saros_waits;
         if (game.story == story::the_end) scroll_layer("Waves", 2, 0);
     }},
    {{"rm_39_prison"},
     [] {
         if (game.story < story::dereze_free && !exists("obj_prison_dereze")) create("obj_prison_dereze", 1560, 1112);
     }},
    {{"rm_85_summers_cove"},
     [] {
         if (game.suit_on) return;
         dereze_follower->sprite = "spr_dereze_down_beach";
         heroine->sprite = "spr_zorar_down_beach";
         heroine->gather_trail();
     }},
    {{"rm_87_forsaken_trail_1", "rm_88_forsaken_trail_2", "rm_89_forsaken_trail_3"},
     [] { walk_on_bridges(on_bridges()); }},
    {{"rm_90_energ_corp_1", "rm_92_energ_corp_3"}, join_up},
    {{"rm_91_energ_corp_2"},
     [] {
         flag(673) = 0;  // nothing in the game reads this flag
         split_up();
     }},
};

struct EntryFade : Instance {  // on the maps of rooms that are dark at first and then fade in
    void start() override {
        Cover& dark = create_as<Cover>("obj_fade_in", 0, 0);
        dark.slow = setting("slow_fade") == 1;
        dark.visible = !exists("obj_slowfade_white");  // the room fades in from white instead
        destroy(*this);
    }
};
const Types types{row<EntryFade>("entry_fade")};
}

std::string lacks(RoomName room) {
    const Map& map = map_of(room);
    const auto leads_on = [&](const Placed& it) {
        const RoomName to = RoomName::find(words_of(it.settings, "targetRoom"));
        return (to && to != room) || !stops_of(it.kind).empty();
    };
    const bool can_be_saved_there = saved_spot(number_of(room), 0, 0).room == room;
    if (map.placed.empty() || !can_be_saved_there || std::ranges::any_of(map.placed, leads_on)) return {};
    return "nobody gets out of " + room.text();
}
void enter_room() {
    static RoomName before;
    constexpr RoomName magnesia = "rm_89_forsaken_trail_3", her_memory = "rm_54_tavi_ruins_1";
    // The game's owner wants this line in the log when the heroine leaves Magnesia, but not when a scene then shows the
    // ruins.
    if (before == magnesia && room() != magnesia && room() != her_memory) log_for_owner("Object Destroyed");
    before = room();
    if (const std::string it = lacks(room()); !it.empty()) complain_once(it);
    stagger_props();
    const Place& place = place_of(room());
    if (const int number = number_of(room()); number > 0) {
        game.room_number = number;
        log("Saveroom = " + (place.room ? place.log_name : room().text()));
        log(std::to_string(number));
    }
    if (place.indoor) land_suit();
    const bool splits = room() == "rm_68_sanctuary_2" || room() == "rm_91_energ_corp_2";
    if (heroine->parted && !splits) join_up();
    heroine->parted = splits;
    if (level_here().room == room()) dive_in();
    for (const Entry& entry : entries)
        if (std::ranges::count(entry.rooms, room())) entry.arrange();
    if (std::exchange(game.taken_up, false)) create("entry_footing", 0, 0);
}
