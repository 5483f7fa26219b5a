#include "battle/combos/list.h"
#include "core/flags.h"
#include "core/state.h"
#include "menus/codex.h"
#include "overworld/walls.h"
#include "recorded_visit.h"
#include "travel/waves.h"

// The doors, machines, pads, lights and moving props of the rooms: how each of them looks, at several points of the
// story, on foot and in flight, on both levels, and a while later.
namespace {
constexpr Kind things[] = {
    "combo_entity",
    "divewarp_storage",
    "door_warp",
    "obj_209_hertz_cube_1",
    "obj_Jetpad",
    "obj_Jetpad_Copernicus",
    "obj_Jetpad_piton",
    "obj_alpha_celestia_warp",
    "obj_anchor_2",
    "obj_anchor_4",
    "obj_barrierfacility_parallax",
    "obj_cargo_safe",
    "obj_cargohold_parallax",
    "obj_circuit_lines",
    "obj_civilian_ship_1",
    "obj_civilian_ship_4",
    "obj_civilian_ship_5",
    "obj_collision_toggle_wastelands",
    "obj_copernicus_indoor_warp",
    "obj_crane_interact",
    "obj_crane_interact_2",
    "obj_divewarp_copernicus_1",
    "obj_divewarp_copernicus_2",
    "obj_divewarp_copernicus_3",
    "obj_divewarp_copernicus_4",
    "obj_divewarp_halvek",
    "obj_drone_flying",
    "obj_dust_particle",
    "obj_exwarp_1",
    "obj_exwarp_2",
    "obj_forsaken_trail_1_overlay_1",
    "obj_forsaken_trail_2_fence_1",
    "obj_forsaken_trail_2_fence_8",
    "obj_forsaken_trail_2_object_1",
    "obj_forsaken_trail_2_object_2",
    "obj_forsaken_trail_2_overlay_1",
    "obj_forsaken_trail_2_overlay_2",
    "obj_forsaken_trail_3_overlay_1",
    "obj_forsaken_trail_3_overlay_3",
    "obj_forsaken_trail_warp",
    "obj_glass_barrier",
    "obj_glass_wall1",
    "obj_glass_wall2",
    "obj_glass_wall3",
    "obj_glass_wall_wall1",
    "obj_landing_zone",
    "obj_laser_block_animation",
    "obj_laser_block_top",
    "obj_laser_door",
    "obj_laser_guideline",
    "obj_laser_main",
    "obj_laser_reflector",
    "obj_laser_reflector_anchored",
    "obj_laser_reflector_anchored_2",
    "obj_laser_reflector_broken",
    "obj_laser_reflector_cant_rotate",
    "obj_lcd",
    "obj_lighting_phantom",
    "obj_lighting_red",
    "obj_lighting_yellow",
    "obj_lockedwarp_copernicus_cafe",
    "obj_lockedwarp_dereze_cell",
    "obj_lockedwarp_energ_corp",
    "obj_lockedwarp_forsaken_trail",
    "obj_lockedwarp_storage_room",
    "obj_lockedwarp_storage_unit",
    "obj_loot_area_3_overlay",
    "obj_map_arrow",
    "obj_map_arrow_magnesia_1",
    "obj_map_arrow_magnesia_2",
    "obj_map_arrow_magnesia_3",
    "obj_mine_door",
    "obj_minewarp",
    "obj_movetile",
    "obj_movetile_energ_corp",
    "obj_movetile_reverse",
    "obj_movetile_reverse_veltrixhq",
    "obj_phantom_realm_parallax",
    "obj_pipewarp_sewer",
    "obj_rift",
    "obj_ruins_gate2",
    "obj_ruins_warp_sealed_chamber",
    "obj_shadow",
    "obj_tavi_ruins_blue_gem_572",
    "obj_tavi_ruins_entrance",
    "obj_tavi_ruins_floor_pit",
    "obj_tavi_ruins_gemgate",
    "obj_veltrixhq_arrow_switch",
    "obj_veltrixhq_dereze_cell_switch",
    "obj_veltrixhq_laser_switch",
    "obj_vss_east_parallax",
    "obj_vss_elevator",
    "obj_vss_mission_control",
    "prop_awake_gem_blue",
    "prop_awake_gem_red",
    "prop_awake_gem_white",
    "prop_awake_gem_yellow",
};

// What this thing paints now, seen from where it stood at first, and how near it is.
std::string shown(Instance& it) {
    view.x = it.start_x - 160;
    view.y = it.start_y - 90;
    return painted({it}) + " depth " + (it.depth == -it.y ? "-y" : brief(it.depth));
}
// The walls with which a thing bars the way.
std::vector<Handle> walls_of(const Instance& it) {
    std::vector<Handle> walls;
    for (const Handle wall : all("obj_wall_base"))
        if (wall->x == it.x && std::fabs(wall->y - it.y) < 20) walls.push_back(wall);
    return walls;
}
}

TEST(Recorded, Things) {
    RecordedFile all("things");
    const struct {
        const char* name;
        int story;
        bool done = false, flies = false, above = false, gems = false;
    } states[] = {{"144", 144, true},
                  {"2", 2},
                  {"17", 17},
                  {"18", 18},
                  {"45", 45},
                  {"60", 60},
                  {"120", 120},
                  {"121", 121},
                  {"in flight", 144, true, true},
                  {"above", 144, true, false, true},
                  {"109 with gems", 109, false, false, false, true}};
    Visit run;
    const std::set<Kind> moves{
        "obj_barrierfacility_parallax", "obj_circuit_lines", "obj_civilian_ship_1",     "obj_civilian_ship_4",
        "obj_civilian_ship_5",          "obj_drone_flying",  "obj_loot_area_3_overlay", "obj_map_arrow",
        "obj_phantom_realm_parallax",   "obj_rift"};
    std::map<Kind, int> rooms_with;
    for (const RoomName where : rooms_to_visit()) {
        std::map<Kind, Outcomes> outcomes;
        Outcomes solid;
        for (const auto& state : states) {
            run.begin(state.story);
            if (state.done) all_done();
            for (int gem = 0; gem < 4; ++gem) flag(flags::first_gem + gem) = state.gems;
            game.suit_owned = true;
            game.suit_on = state.flies;
            game.walk_layer = !state.above;
            run.enter(where, 20, 20);
            walk_on_bridges(state.above);
            run.frames(3);
            std::vector<std::pair<Kind, Handle>> here;
            for (const Kind kind : things)
                if (Instance* it = first(kind); it && it->kind() == kind && rooms_with[kind] < 2)
                    here.emplace_back(kind, *it);
            std::vector<std::string> looks;
            for (const auto& [kind, it] : here) looks.push_back(shown(*it));
            run.frames(47);
            for (std::size_t i = 0; i < here.size(); ++i) {
                const auto& [kind, it] = here[i];
                if (const std::string later = it ? shown(*it) : "gone"; later != looks[i])
                    looks[i] += ", then " + later;
                outcomes[kind].add(state.name, looks[i]);
            }
            int walls = 0, seen = 0;
            for (const Handle wall : ::all("obj_wall_base")) ++walls, seen += wall->visible;
            solid.add(state.name, std::to_string(walls) + " walls, " + std::to_string(seen) + " of them seen");
            if (&state != states ||
                std::ranges::none_of(here, [&](const auto& one) { return moves.contains(one.first); }))
                continue;
            for (int i = 0; i < 7; ++i) {
                begin_laws();
                run.frames(50);
            }
            for (const auto& [kind, it] : here)
                if (moves.contains(kind)) outcomes[kind].add("144 after a while", it ? shown(*it) : "gone");
        }
        if (place_of(where).header >= 0) write(all, where.text(), solid, std::size(states));
        for (const Kind kind : things)
            if (outcomes.contains(kind)) {
                write(all, kind.text() + " in " + where.text(), outcomes[kind], std::size(states));
                ++rooms_with[kind];
            }
    }
    // Things that only scenes or changed maps put into a room: on foot and in flight, before and behind the heroine.
    for (const Kind kind : {Kind("obj_antimatter_container"), Kind("obj_crate_1"), Kind("obj_crate_2"),
                            Kind("obj_base_bookshelf"), Kind("obj_base_prop"), Kind("obj_c_fence1"),
                            Kind("obj_lighting"), Kind("obj_lightpost"), Kind("obj_loot_area_3_overlay")})
        for (const char* state : {"behind her", "before her", "in flight", "in a fight"}) {
            run.begin(60);
            game.suit_on = *state == 'i' && state[3] == 'f';
            run.enter("rm_18_vss_nexus_lab", 300, 300);
            Instance& it = *create(kind, 300, *state == 'b' && state[2] == 'h' ? 250 : 350);
            run.frames(2);
            if (std::string(state) == "in a fight") game.mode = Mode::battle, it.step();
            std::string how = shown(it);
            for (const Handle wall : walls_of(it)) {
                const Box box = box_of(*wall);
                how += "; wall " + brief(box.left - it.x) + ' ' + brief(box.top - it.y) + ' ' +
                       brief(box.right - it.x) + ' ' + brief(box.bottom - it.y);
            }
            all.add(kind.text() + ' ' + state, how);
            game.mode = Mode::free;
        }
}

// What our own pictures are painted with would not fit those of an owner.
TEST(Pictures, OfTheOwnerArePaintedAlone) {
    Playthrough driver;
    driver.room("rm_86_wavy_waters", 160, 140);
    floatie->riding = true;
    const Handle ball = create("obj_attack", 100, 60);
    ball->xscale = ball->yscale = 1;
    count_combo(0);
    const auto codex_page = [] {
        Codex it;
        it.open = Codex::combos;
        return Sketch::of([&](Painter& paint) { it.draw(paint); });
    };
    const struct {
        Sprite owners;
        const char* ours;
        std::function<std::string()> painted;
    } cases[] = {{ball->sprite, " light", [&] { return painted({ball}); }},
                 {floatie->sprite, "spr_floatie_wake", [] { return painted({*floatie}); }},
                 {"spr_combos_bg", "spr_tc_diagonal_art", codex_page},
                 {"spr_tc_diagonal_art", "spr_tc_diagonal_art", codex_page}};
    for (const auto& one : cases) {
        SpriteInfo& about = const_cast<SpriteInfo&>(info(one.owners));
        EXPECT_NE(one.painted().find(one.ours), std::string::npos) << one.owners.text();
        about.own = true;
        EXPECT_EQ(one.painted().find(one.ours), std::string::npos) << one.owners.text();
        about.own = false;
    }
}
