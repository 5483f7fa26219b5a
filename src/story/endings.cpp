#include "story/endings.h"

#include "battle/enemies/names.h"
#include "battle/engine/enemy.h"
#include "core/depths.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "runtime/world.h"
#include "story/together.h"

namespace {
using Looks = Tiers<Sprite>;
constexpr Kind player = "obj_char_player", viriv = "obj_viriv_follow";
constexpr Looks vavor_lies{"spr_vavor_defeated", "spr_vavor_defeated", "spr_vavor_defeated_zx"},
    revaze_lies{"spr_melody_defeated", "spr_melody_defeated", "spr_melody_defeated_zx"},
    zivu_lies{"spr_zivu_defeated", "spr_zivu_defeated", "spr_zivu_defeated_zx"},
    necromia_lies = "spr_necromia_defeated",
    slayer_lies{Sprite(), "spr_murkslayer_defeated_ex", "spr_murkslayer_defeated_zx"}, chaos_stands = "spr_chaos_idle";
constexpr Looks always(Sprite look) { return {look, look, look}; }
constexpr Few<Sprite, 3> looking_up{"spr_zorar_up", "spr_dereze_up"};

// Puts a figure where the enemy fell; the scene after the battle goes on with this figure.
bool lie_there(Sprite look) {
    create("obj_cutscene_murk", camera->x, camera->y, depths::behind_people)->pose(look, 0, 1);
    return true;
}
bool lie_there(int id, const Looks& looks) { return lie_there(looks[tier_of(id)]); }
bool moleculoid_falls(int id, Vec) {
    return lie_there(id, {"spr_moleculoid_battle", "spr_moleculoid_ex", "spr_moleculoid_zx"});
}
bool kaprosaur_falls(int id, Vec) { return lie_there(id, "spr_kaprosaur_idle"); }
bool chronos_falls(int, Vec) {
    lie_there("spr_murk_chronos_hurt");
    create("obj_zx_aura", camera->x, camera->y, depths::over_fighters);
    return true;
}
bool fly_off(int, Vec where) {
    Instance& soldier = *create("obj_cutscene_actor", where.x, where.y, -where.y - 8888);
    soldier.pose("spr_soldier_red_jet_up");
    soldier.vspeed = -2;
    return true;
}
void beside_rozir() {
    constexpr The<> zorar = "obj_npc_zorar_cutscene_4", dereze = "obj_npc_dereze_cutscene_4",
                    third = "obj_npc_viriv_cutscene_4", she = "obj_npc_rozir_cutscene_4";
    if (she) dereze->x = she->x;
    zorar->x = dereze->x - 48;
    if (third) third->x = dereze->x + 48;
}
}

namespace endings {
const Aftermath only_her{.figures = {player}, .looks = looking_up, .goes_on = true};
const Aftermath moleculoid{.figures = {player, viriv}, .unfolds = [] { viriv_beside(24); }, .falls = moleculoid_falls};
const Aftermath chronos{.figures = {player, viriv},
                        .unfolds =
                            [] {
                                regroup();
                                viriv_beside(24);
                            },
                        .bursts = {{"obj_cutscene_murk"}},
                        .falls = chronos_falls,
                        .wind = Wind::at_once};
const Aftermath murk_slayer{
    .figures = {player},
    .remains = {{.figure = "obj_murk_spot_vs_boss_copernicus", .looks = always("spr_dereze_stance_idle")}},
    .bursts = {{"obj_murk_spot_vs_boss_copernicus"}},
    .wind = Wind::when_they_stand};
const Aftermath soldiers{.figures = {"obj_npc_zorar_cutscene_2", "obj_npc_dereze_cutscene_2"},
                         .looks = looking_up,
                         .falls = fly_off,
                         .goes_on = true};
const Aftermath rozir{.figures = {"obj_npc_zorar_cutscene_4", "obj_npc_dereze_cutscene_4", "obj_npc_viriv_cutscene_4"},
                      .looks = looking_up,
                      .unfolds = beside_rozir,
                      .remains = {{.figure = "obj_npc_rozir_cutscene_4", .looks = always("spr_rozir_defeated")}},
                      .view_stays = true};
const Aftermath rozir_ko{.remains = {{.figure = "obj_npc_rozir_cutscene_up", .looks = always("spr_rozir_defeated")}}};
const Aftermath squad{
    .figures = {"obj_npc_zorar_cutscene_right", "obj_npc_dereze_cutscene_4", "obj_npc_viriv_cutscene_right"},
    .looks = looking_up,
    .remains =
        {{.id = foes::vavor, .figure = "obj_npc_vavor_cutscene_boss", .looks = vavor_lies, .depth = 10},
         {.id = foes::revaze, .figure = "obj_npc_melody_cutscene_boss", .looks = revaze_lies, .depth = 10},
         {.id = foes::zivu, .figure = "obj_npc_zivu_cutscene_boss", .looks = zivu_lies, .depth = 10, .lies_at = 198}},
    .view_stays = true};
const Aftermath chaos_saros{.figures = {"obj_npc_zorar_cutscene_up", "obj_npc_dereze_cutscene_up",
                                        "obj_npc_viriv_cutscene_up", "obj_sanctuary_viruzo"},
                            .remains = {{.figure = "obj_sanctuary_saros", .looks = always("spr_chaos_saros_hurt")}},
                            .view_stays = true,
                            .wind = Wind::when_they_stand};
const Aftermath chaos{.figures = three,
                      .remains = {{.figure = "obj_sanctuary_saros", .looks = chaos_stands}},
                      .bursts = {{.figure = "obj_sanctuary_saros", .up = 36}},
                      .view_stays = true,
                      .wind = Wind::when_they_stand};
const Aftermath vavor_in_town{
    .remains = {{.id = foes::vavor, .figure = "obj_npc_vavor_sidequest_battle", .looks = vavor_lies}}};
const Aftermath kaprosaur{.falls = kaprosaur_falls};
const Aftermath ravagers{.goes_on = true}, tower{.figures = three, .looks = looking_up, .goes_on = true};
const Aftermath corruptoids{.goes_on = true};
const Aftermath necromia{
    .remains = {{.id = foes::murk_slayer, .figure = "obj_magnesia_1", .looks = slayer_lies, .lies_at = 286},
                {.id = foes::necromia, .figure = "obj_magnesia_3", .looks = necromia_lies, .lies_at = 300}},
    .goes_on = true,
    .view_stays = true};
}
