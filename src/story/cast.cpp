#include "core/audio.h"
#include "core/chapters.h"
#include "core/depths.h"
#include "core/effects.h"
#include "core/state.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "runtime/world.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"

// The figures that act in scenes, and what each does when an animation is over.
namespace {
// clang-format off
constexpr bool plain = false;  // for ActorRow::scaled: drawn without a scale, angle and colour of its own
constexpr ActorRow cast[] = {
    {"obj_npc_zorar_cutscene", plain}, {"obj_npc_zorar_cutscene_2", plain}, {"obj_npc_zorar_cutscene_3", plain},
    {"obj_npc_zorar_cutscene_4", plain}, {"obj_npc_zorar_cutscene_down", plain},
    {"obj_npc_zorar_cutscene_sunset", plain}, {"obj_npc_dereze_cutscene_2", plain},
    {"obj_npc_dereze_cutscene_3", plain}, {"obj_npc_dereze_cutscene_4", plain},
    {"obj_npc_dereze_cutscene_down_2", plain}, {"obj_npc_dereze_cutscene_sleep", plain},
    {"obj_npc_dizo_cutscene", plain}, {"obj_npc_dizo_cutscene2", plain}, {"obj_npc_dizo_cutscene3", plain},
    {"obj_npc_dizo_cutscene4", plain}, {"obj_npc_dizo_cutscene_down", plain}, {"obj_npc_ravodo_cutscene", plain},
    {"obj_npc_ravodo_cutscene3", plain}, {"obj_npc_saros_cutscene_2", plain}, {"obj_npc_saros_cutscene_up", plain},
    {"obj_zorar_beach_scene_2", plain}, {"obj_dereze_beach_scene_2", plain},
    {.kind = "obj_npc_dereze_cutscene_left", .scaled = false, .above = 1},
    {.kind = "obj_zorar_beach_scene_3", .scaled = false, .shadow = false},
    {.kind = "obj_sand_castle_1", .shadow = false},
    {.kind = "obj_volleyball_net", .shadow = false},
    {.kind = "obj_bonfire", .shadow = false, .rate = 1},
    {.kind = "obj_fire_beach", .shadow = false, .rate = 1},
    {.kind = "obj_marshmallow_scene", .shadow = false, .rate = 1},
    {.kind = "obj_magnesia_dummy_1", .rate = 1},
    {.kind = "obj_magnesia_dummy_2", .rate = 1},
    {.kind = "obj_magnesia_dummy_3", .rate = 1},
    {.kind = "obj_particle_vavor_cutscene", .shadow = false, .rate = 1},
    {.kind = "obj_facemonitor", .shadow = false, .rate = 1},
    {.kind = "obj_npc_drone_cutscene", .scaled = false, .rate = 1},
    {.kind = "obj_npc_dizi", .tallest = 28},
    {"obj_npc_zorar_cutscene_right"}, {"obj_npc_viriv_cutscene"}, {"obj_npc_viriv_cutscene_2"},
    {"obj_npc_viriv_cutscene_3"}, {"obj_npc_dereze_cutscene"}, {"obj_npc_ravodo_cutscene2"}, {"obj_npc_saros_cutscene"},
    {"obj_npc_zorar_cutscene_down_2"}, {"obj_npc_zorar_cutscene_left"}, {"obj_npc_zorar_cutscene_up"},
    {"obj_npc_viriv_cutscene_4"}, {"obj_npc_viriv_cutscene_down"}, {"obj_npc_viriv_cutscene_down_2"},
    {"obj_npc_viriv_cutscene_left"}, {"obj_npc_viriv_cutscene_right"}, {"obj_npc_viriv_cutscene_up"},
    {"obj_npc_dereze_cutscene_down"}, {"obj_npc_dereze_cutscene_right"}, {"obj_npc_dereze_cutscene_up"},
    {"obj_npc_dizo_cutscene_left"}, {"obj_npc_dizo_cutscene_right"}, {"obj_npc_dizo_cutscene_up"},
    {"obj_npc_ravodo_cutscene4"}, {"obj_npc_ravodo_cutscene_down"}, {"obj_npc_ravodo_cutscene_left"},
    {"obj_npc_ravodo_cutscene_right"}, {"obj_npc_ravodo_cutscene_up"}, {"obj_npc_rozir_cutscene"},
    {"obj_npc_rozir_cutscene_2"}, {"obj_npc_rozir_cutscene_4"}, {"obj_npc_rozir_cutscene_up"},
    {"obj_npc_viruzo_cutscene"}, {"obj_npc_viruzo_cutscene2"}, {"obj_npc_viruzo_cutscene3"},
    {"obj_npc_viruzo_cutscene4"}, {"obj_npc_viruzo_cutscene_down"}, {"obj_npc_viruzo_cutscene_right"},
    {"obj_npc_viruzo_cutscene_up"}, {"obj_npc_vavor_cutscene_down"}, {"obj_npc_vavor_cutscene_left"},
    {"obj_npc_vavor_cutscene_right"}, {"obj_npc_vavor_cutscene_up"}, {"obj_npc_vavor_cutscene_up_2"},
    {"obj_npc_melody_cutscene_down"}, {"obj_npc_melody_cutscene_left"}, {"obj_npc_melody_cutscene_right"},
    {"obj_npc_melody_cutscene_up"}, {"obj_npc_zivu_cutscene_down"}, {"obj_npc_zivu_cutscene_left"},
    {"obj_npc_zivu_cutscene_right"}, {"obj_npc_zivu_cutscene_up"}, {"obj_npc_soldier_cutscene_left"},
    {"obj_npc_soldier_1_right"}, {"obj_npc_soldier_2_right"}, {"obj_npc_soldier_3_right"}, {"obj_npc_red_cutscene_up"},
    {"obj_npc_blue_cutscene_up"}, {"obj_soldier_01"}, {"obj_soldier_02"}, {"obj_soldier_03"}, {"obj_soldier_04"},
    {"obj_soldier_05"}, {"obj_dummy_npc_1"}, {"obj_dummy_npc_2"}, {"obj_dummy_npc_3"}, {"obj_dummy_npc_4"},
    {"obj_dummy_npc_5"}, {"obj_dummy_npc_6"}, {"obj_dummy_npc_7"}, {"obj_dummy_npc_8"}, {"obj_dummy_npc_9"},
    {"obj_dummy_npc_11"}, {"obj_dummy_npc_12"}, {"obj_dummy_npc_14"}, {"obj_dummy_npc_15"}, {"obj_mission_hostage_1"},
    {"obj_mission_hostage_2"}, {"obj_mission_hostage_3"}, {"obj_mission_hostage_4"}, {"obj_mission_hostage_5"},
    {"obj_mission_hostage_6"}, {"obj_mission_soldier_1"}, {"obj_mission_soldier_2"}, {"obj_zorar_beach_up"},
    {"obj_dereze_beach_up"}, {"obj_viriv_beach_up"}, {"obj_vavor_beach_down"}, {"obj_vavor_beach_right"},
    {"obj_melody_beach_down"}, {"obj_zivu_beach_down"}, {"obj_sanctuary_saros"}, {"obj_sanctuary_viruzo"},
    {"obj_zorar_beach_scene_1"}, {"obj_zorar_beach_scene_5"}, {"obj_zorar_beach_scene_6"}, {"obj_viriv_beach_scene_1"},
    {"obj_viriv_beach_scene_2"}, {"obj_viriv_beach_scene_3"}, {"obj_viriv_beach_scene_5"}, {"obj_viriv_beach_scene_6"},
    {"obj_dereze_beach_scene_1"}, {"obj_dereze_beach_scene_3"}, {"obj_dereze_beach_scene_5"},
    {"obj_dereze_beach_scene_6"}, {"obj_vavor_beach_scene_1"}, {"obj_vavor_beach_scene_2"}, {"obj_vavor_beach_scene_3"},
    {"obj_vavor_beach_scene_5"}, {"obj_vavor_beach_scene_6"}, {"obj_melody_beach_scene_2"},
    {"obj_melody_beach_scene_3"}, {"obj_melody_beach_scene_5"}, {"obj_zivu_beach_scene_1"}, {"obj_zivu_beach_scene_2"},
    {"obj_zivu_beach_scene_3"}, {"obj_zivu_beach_scene_5"}, {"obj_zivu_beach_scene_6"},
};
// clang-format on

constexpr The<> saros_in_the_hall = "obj_particle_saros", her_in_the_hall = "obj_npc_zorar_cutscene_down_2",
                rozir_on_the_road = "obj_npc_rozir_cutscene_4";
constexpr The<SceneHere> fight_in_the_hall = "cutscene_120_battle_2";

void strike_begins(Instance& dereze) {
    dereze.x = saros_in_the_hall->x - 32;
    dereze.y = saros_in_the_hall->y;
    camera->cut();
    saros_in_the_hall->sprite = "spr_chaos_saros_side_idle";
    sound("snd_footstep");
}
void strike_fails(Instance& dereze) {
    runner->white = 1;
    fight_in_the_hall->scene.end_wait();
    create("obj_electric_purple_saros_2", dereze.x, dereze.y - 8, depths::effects);
    sound("snd_sparks");
    her_in_the_hall->sprite = "spr_zorar_gunpose_up";
}
void power_bursts(Instance& dereze) {
    create("obj_radial_saros", dereze.x, dereze.y, depths::effects);
    sound("snd_synth_laser_2");
    shake();
    each({"obj_npc_zorar_cutscene_4", dereze.kind(), "obj_npc_viriv_cutscene_4", "obj_npc_rozir_cutscene_4"},
         [](Instance& it) { effect("explosion_15", it.x, it.y - 12, {.depth = depths::in_the_air}); });
    rozir_on_the_road->sprite = "spr_rozir_defeated";
}
void next_in_scene(Instance&) { go_on(); }

// clang-format off
// The values of each row are in the order of Habit: who, doing (a picture), then (the next picture), rate, also, frame.
constexpr Habit habits[] = {
    {"obj_npc_zorar_cutscene_2", {}, "spr_zorar_right"},
    {"obj_npc_zorar_cutscene_down", "spr_zorar_victory", {},
     1, [](Instance& it) { if (game.story == story::sunset) it.pose("spr_zorar_victory_frame", 0, 0); }},
    {"obj_npc_zorar_cutscene_sunset", "spr_zorar_getup", "spr_zorar_left"},
    {"obj_npc_zorar_cutscene_up", "spr_zorar_soul_sense", "spr_zorar_left"},
    {"obj_npc_dereze_cutscene_sleep", "spr_dereze_getup_sleep", "spr_dereze_left"},
    {"obj_dereze_beach_scene_2", "spr_dereze_sip", "spr_dereze_sip_loop", 1},
    {"obj_npc_dereze_cutscene_left", "spr_dereze_gear_up", "spr_phase_mode_transform", 1,
     [](Instance&) { sound("snd_phase_mode"); }},
    {"obj_npc_dereze_cutscene_left", "spr_phase_mode_transform", "spr_phase_mode_idle", 1, next_in_scene},
    {"obj_npc_dereze_cutscene_down_2", "spr_dereze_gear_up", "spr_dereze_antisaber_cutscene", 1, strike_begins},
    {"obj_npc_dereze_cutscene_down_2", "spr_dereze_antisaber_cutscene", {},
     0, [](Instance&) { sound("snd_synth_laser_2"); shake(); }, 4},
    {"obj_npc_dereze_cutscene_down_2", "spr_dereze_antisaber_cutscene", "spr_dereze_hurt_cutscene", 1, strike_fails},
    {"obj_npc_dereze_cutscene_4", "spr_phase_mode_transform", {}, 0, power_bursts, 8},
    {"obj_npc_dereze_cutscene_4", "spr_phase_mode_transform", "spr_phase_mode_idle_back", 1},
    {"obj_sanctuary_saros", "spr_saros_despawn", "spr_blank"},
    {"obj_sanctuary_saros", "spr_saros_spawn_sanctuary", "spr_chaos_saros_idle", 1, next_in_scene},
    {"obj_sanctuary_saros", "spr_chaos_saros_attack", "spr_chaos_saros_idle", 1, next_in_scene},
    {"obj_particle_vavor_cutscene", "spr_vavor_enter", "spr_vavor_up", 0, next_in_scene},
    {"obj_marshmallow_scene", "spr_marshmallow_burn", "spr_marshmallow_laugh_loop", 1},
    {"obj_facemonitor", "spr_facemonitor_1", "spr_facemonitor_0", 1},
};
// clang-format on
const Actors here(cast, habits);

// The ball that hits Dereze's head at the beach and bounces off.
struct BeachBall : Instance {
    bool bounced = false;
    void step() override {
        depth = dereze_follower->depth - 2;
        if (y < 0) return destroy(*this);
        if (!visible) return;
        angle += 4;
        if (bounced || x <= dereze_follower->x - 6) return;
        bounced = true;
        hspeed = 3;
        vspeed = -3;
        dereze_follower->sprite = "spr_dereze_ded_beach";
        sound("snd_darkshot");
    }
};

// A screen with the face of a caller. It opens above a figure's head.
struct FaceMonitor : Instance {
    void start() override { xscale = 0; }
    void step() override { xscale = step_to(xscale, 1, 0.05); }
};
const Types types{row<BeachBall>("obj_beach_ball"), row<FaceMonitor>("obj_facemonitor_ravodo"),
                  row<FaceMonitor>("obj_facemonitor_saros")};
}
