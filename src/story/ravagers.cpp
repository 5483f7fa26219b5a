#include <algorithm>

#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/differ.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "items/items.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/hearts.h"
#include "overworld/heroine.h"
#include "scenes/moves.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/ambush.h"
#include "story/endings.h"
#include "story/together.h"

// Three fights against guards who rob their own company, on the way up its tower. The party has ten rounds for all
// three fights together.
namespace {
using namespace foes;
constexpr std::initializer_list<Kind> parted = {"obj_team_zorar", "obj_team_viriv", "obj_team_dereze"};
struct Floor {
    Kind spot;
    RoomName room;
    double x, y;  // where the heroine stands for the fight
    Kind guards[3];
    int won;  // the value of the flag `corporation` after this fight is won
};
constexpr Floor floors[] = {{"obj_murk_spot_ravagers_1",
                             "rm_90_energ_corp_1",
                             517,
                             323,
                             {"obj_ravager_1", "obj_ravager_2", "obj_ravager_3"},
                             corporation_steps::first_won},
                            {"obj_murk_spot_ravagers_2",
                             "rm_91_energ_corp_2",
                             260,
                             175,
                             {"obj_ravager_4", "obj_ravager_5", "obj_ravager_6"},
                             corporation_steps::second_won},
                            {"obj_murk_spot_ravagers_3",
                             "rm_92_energ_corp_3",
                             708,
                             199,
                             {"obj_ravager_7", "obj_ravager_8", "obj_ravager_9"},
                             corporation_steps::third_won}};
static_assert(all_differ(floors, &Floor::spot, &Floor::room, &Floor::won));
const Floor& here(const Scene& s) { return *std::ranges::find(floors, s.owner->acts_as(), &Floor::spot); }

bool line_up(Scene& s) { return lined_up(here(s).x, here(s).y); }
void look_at_them(Scene& s) { camera->follow(here(s).guards[0]); }
void face_them(Scene& s) {
    heroine->pose("spr_zorar_gunpose_up", 0, 0);
    look_at_them(s);
}
void they_turn(Scene& s) {
    constexpr Tiers<Sprite> guard = "spr_ravager_idle", boss = "spr_ravager_boss_idle";
    // The three fights share their rounds. If none is left, as after a battle elsewhere, the party gets all again.
    if (double& rounds = flag(flags::rounds_left); rounds <= 0) rounds = corporation_steps::rounds;
    const bool top = &here(s) == &floors[2];
    each(here(s).guards, [&](Instance& it) {
        it.pose((top && it.is(here(s).guards[0]) ? boss : guard).now(), 0, 1);
        exclaim_high(it);
    });
}
void one_step_further(Scene& s) {  // ends this scene; in the next room another scene begins and fades in
    const Floor& it = here(s);
    flag(corporation) = it.won;
    // a fight won in the very last round leaves one round for the next fight
    flag(flags::rounds_left) = std::max(flag(flags::rounds_left), 1.0);
    flag(flags::steered) = 0;
    hide(three);
    heroine->posing = false;
    if (it.spot == floors[1].spot) heroine->pose("spr_zorar_down", 0, 0);
    camera->follow("obj_char_player");
    warp({.room = it.room, .x = it.x, .y = it.y, .walk_layer = walk_layers::ground, .shown = true, .replaces = true});
    s.end({.frozen = true});
}

Script<> they_fight(Scene& s, Pages words) {
    they_turn(s);
    co_await s.say(words);
    if (dereze_follower) dereze_follower->sprite = "spr_dereze_up";  // he fights without his old mask
    battle_nears();
    co_await beat();
    co_await fought(s);
    music_mode = MusicMode::room;
}
Script<> at_the_door(Scene& s) {
    co_await beat(10);
    co_await hold([&] { return line_up(s); });
    face_them(s);
    co_await beat(6);
    co_await they_fight(s,
                        "12010 mug_npc_144, 12011 zorar_gun, 12012-12017 mug_npc_144, 12018-12020 dereze_mug, "
                        "12021-12022 mug_npc_144");
    co_await beat(6);
    co_await fade(1, 0.05);
    one_step_further(s);
}
Script<> halfway_up(Scene& s) {
    co_await beat();
    co_await fade(1, 0.01);
    show(three);
    hide(us);
    hide(parted);
    co_await beat();
    co_await hold([&] { return line_up(s); });
    face_them(s);
    co_await beat(45);
    co_await fade(0, 0.01);
    co_await beat(60);
    co_await they_fight(s, "12171 viriv_shook, 12172 dereze_mug");
    co_await beat(6);
    co_await fade(1, 0.05);
    one_step_further(s);
}
Script<> at_the_top(Scene& s) {
    co_await beat(10);
    co_await hold([&] { return line_up(s); });
    face_them(s);
    co_await beat(6);
    co_await they_fight(s,
                        "12023-12024 mug_npc_145, 12025 zorar_gun, 12026-12028 mug_npc_145, 12029-12030 dereze_mug, "
                        "12031-12034 mug_npc_145, 12036, 12037 murkslayer_mug");
    co_await beat(9);
    co_await hold(mission_told);
    win_over(Heart::green, 100);
    co_await beat();
    co_await hold(mission_gone);
    co_await beat(25);
    co_await fade(1, 0.01);
    camera->follow("camera_target_5");
    flag(flags::tower_mission) = flags::quest_done;
    music_mode = MusicMode::room;
    hide({"obj_dummy_npc_31", "obj_dummy_npc_32"});
    const The<> director = "obj_npc_tycho_8";
    director->x = 708;
    director->y = 151;
    director->frame = 0;
    director->visible = true;
    stand(*heroine, Facing::up);
    co_await beat(60);
    co_await fade(0, 0.01);
    ponder(*viriv_follower);
    co_await s.say(60, "12038 viriv_confident, 12039 viriv_happy, 12040-12042 mug_npc_141");
    sound("snd_quenby_item_obtained");
    ++stock(items::panacea);
    stock(items::thrift_ring) = 1;
    co_await s.say("12043 spr_dot, 941110, 12044 zorar_curious, 12045-12046 mug_npc_141");
    ponder(*dereze_follower);
    co_await s.say(60,
                   "12049-12051 dereze_mug, 12052-12055 mug_npc_141, 12061-12062, 12057-12060, 12047, "
                   "12048 zorar_mug");
    co_await fade(1, 0.05);
    one_step_further(s);
}
// Dereze puts his old mask on, because the guards speak of the Murk Slayer.
constexpr Cue murk_slayer[] = {{12037, [] { dereze_follower->sprite = "spr_murkslayer_left"; }}};
// clang-format off
constexpr Ambush fights[] = {
    {.kind = floors[0].spot,
     .plan = {.enemies = {ravager, ravager, ravager}, .rounds = corporation_steps::rounds, .after = &endings::ravagers},
     .script = at_the_door, .figures = {floors[0].guards[0], floors[0].guards[1], floors[0].guards[2]},
     .begins = Begins::on_touch, .when = {.flags = {{corporation, corporation_steps::clerk_met}}},
     .first = look_at_them},
    {.kind = floors[1].spot,
     .plan = {.enemies = {ravager, ravager, ravager}, .rounds = BattlePlan::rounds_left, .after = &endings::tower},
     .script = halfway_up, .figures = {floors[1].guards[0], floors[1].guards[1], floors[1].guards[2],
                 "obj_npc_zorar_cutscene_up", "obj_npc_dereze_cutscene_up", "obj_npc_viriv_cutscene_up"},
     .begins = Begins::on_touch, .when = {.flags = {{corporation, corporation_steps::halfway_up}}}},
    {.kind = floors[2].spot,
     .plan = {.enemies = {ravager_leader, ravager, ravager}, .rounds = BattlePlan::rounds_left,
              .after = &endings::ravagers},
     .script = at_the_top, .figures = {floors[2].guards[0], floors[2].guards[1], floors[2].guards[2]},
     .begins = Begins::on_touch, .when = {.flags = {{corporation, corporation_steps::second_over}}},
     .first = look_at_them, .cues = murk_slayer},
};
// clang-format on
const Ambushes battles(fights);
}
