#include "battle/start.h"
#include "core/audio.h"
#include "core/chapters.h"
#include "core/effects.h"
#include "core/flags.h"
#include "core/state.h"
#include "doors/gate.h"
#include "overworld/banner.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "runtime/world.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/placed.h"
#include "scenes/runner.h"
#include "story/scenes.h"
#include "story/together.h"

// The first night on the station: the heroine's new room, a prisoner who is questioned in the dark, and a voice in her
// dream.
namespace {
constexpr int night = 464;  // flag: 1 after the scene in the cell, 2 when the heroine has woken up
constexpr The<> viriv = "obj_npc_viriv_cutscene_right", viriv_by_the_bed = "obj_npc_viriv_cutscene_left",
                prisoner = "obj_prison_dereze", saros = "obj_npc_saros_cutscene_up",
                zorar = "obj_npc_zorar_cutscene_left";
constexpr The<Cover> dark = "obj_dot6", darker = "obj_dot7";

constexpr std::initializer_list<Kind> two = {"obj_npc_viriv_cutscene_right", "obj_npc_zorar_cutscene_left"};
void back_to_the_room() {
    turn(*zorar, Facing::left);
    shows<Tale::nothing>();
}
constexpr Cue at_the_window[] = {{7579, [] { turn(*zorar, Facing::up); }},
                                 {7581, [] { tells("spr_cafe_at_home", zorar->x + 50, zorar->y + 14); }},
                                 {7582, shows<1>},
                                 {7583, shows<2>},
                                 {7584, back_to_the_room}};
// clang-format off
constexpr Row her_new_room[] = {
    once(5, [] { stand_in(two); mark_view(); }),
    fade(20, 0, 0.01, [] { ponder(*viriv); }),
    say(80, "7567 viriv_mug, 7568 zorar_curious"),
    hold(85, [] { return walk_up(*runner, 660); }, [] { turn(*viriv, Facing::up); }),
    say(90, "7569-7578 viriv_mug, 7579 zorar_sad"),
    hold(95, [] { return walk_down(*runner, heroine->y); }, [] {
        turn(*viriv, Facing::right);
        camera->follow("obj_char_player");
    }),
    say(100, "7580-7583 zorar_sad, 7584-7588 zorar_curious, 7589-7593 zorar_sad, 7594-7596 zorar_mug, "
             "7597 viriv_happy, 7598 zorar_mug, 7599 zorar_cry, 7600 viriv_mug"),
    fade(105, 1, 0.05, [] { take_over_from(two); }),
    fade(170, 0, 0.05, [](Scene& s) { s.end({.flag = flags::new_room_seen}); }),
};
// clang-format on

// ---- the heroine goes to sleep

constexpr double beside_the_bed = 1024;
Script<> the_bed(Scene& s) {
    const int answer = co_await s.say(6, "3501 viriv_mug, 100001 | 100002 spr_dot", 4);
    if (answer == 1) {
        runner->play(scenes::questioning);
        co_return s.end({.frozen = true});
    }
    co_await next;
    co_await hold([] { return walk_left(*heroine, beside_the_bed); });
    game.camera_speed = 0.25;
    s.end({.story = story::bedtime});
}

enum { lightning, light, background, vision };
void into_the_cell() {
    banner->show_if_elsewhere();
    show({"obj_npc_saros_cutscene_up", "obj_npc_rozir_cutscene_up"});
    music("mus_military_base");
    light_up("spr_light_cell", prisoner->x, prisoner->y + 4, 0.6);
}
void walls_light_up() {  // a flash on the walls, behind the people in the cell
    Cover& shock = create_as<Cover>("obj_dot5", 0, 0);
    shock.depth = 150;
    shock.tint = 0xdeaced;
    shock.most = 0.7;
}
void torture(Scene& s) {
    walls_light_up();
    music_steps_back();
    sound("snd_mad_voltage");
    s[lightning] = create("obj", prisoner->x, prisoner->y - 16, -6666);
    s[lightning]->pose("electric_purple_saros", 0, 1);
    prisoner->pose("spr_prison_dereze_hurt", 0, 1);
}
void fall_asleep() {
    heroine->visible = true;
    each("obj_shadow", [](Instance& it) { it.visible = true; });
    heroine->pose("spr_zorar_right", 0, 0);
    viriv_follower->visible = false;
    show({viriv_by_the_bed.kind});
    if (!dark) create("obj_dot6", 0, 0);
    battle_overlays(true);
}
void dream(Scene& s) {
    sound("snd_tavi2");
    s[light] = effect("spr_tavi", heroine->x, heroine->y, {.depth = -19999});
    s[background] = create("obj_vision_bg_2", heroine->x, heroine->y, -9997);
    s[vision] = create("obj_cutscene_actor", heroine->x - 1, heroine->y + 16, -9998);
    s[vision]->pose("spr_zorar_vision", 0, 1);
    s[background]->alpha = s[vision]->alpha = 0;
}
bool appears(Scene& s) {
    if (!s[vision] || s[vision]->alpha == 1) return true;
    sound_unless_playing("snd_appear");
    s[background]->alpha = s[vision]->alpha = step_to(s[vision]->alpha, 1, 0.002);
    return false;
}
// The General looks away from the prisoner as he tells of his evenings, and does not want to hear the names.
constexpr Cue names_are_said[] = {{6026, [] { turn_away(*saros, Facing::down); }},
                                  {6034, [] { turn(*saros, Facing::up); }},
                                  {6038, [] { tells("spr_said_names", prisoner->x, prisoner->y); }},
                                  {6039, shows<1>},
                                  {6043, [] { turn_away(*saros, Facing::down); }},
                                  {6045, shows<2>},
                                  {6046, shows<3>},
                                  {6049, [] { turn(*saros, Facing::up); }}};
// clang-format off
constexpr Row asleep[] = {
    passing(4, fall_silent),
    fade(9, 1, 0.01, [] { chapter_banner->chapter = 3; }),
    hold(14, [] { return chapter_banner->chapter == 0; }),
    once(169, [] {
        warp({.room = "rm_37_veltrix_hq_3", .x = 280, .y = 230, .walk_layer = walk_layers::ground, .hidden = true});
    }),
    once(174, into_the_cell),
    fade(179, 0, 0.01),
    say(189, "6016 dereze_mug_noname, 6017 saros_think, 6018 saros_serious, 6019-6020 saros_think, "
             "6021 dereze_mug_noname, 6022 saros_mug, 6023 dereze_mug_noname, 6024-6033 saros_serious, "
             "6034-6035 dereze_mug_noname, 6036 saros_think, 6037 saros_serious"),
    once(194, torture),
    passing(211, walls_light_up),
    passing(228, walls_light_up),
    say(249, "6038-6039 dereze_hurt_noname, 6040-6043 saros_serious, 6044-6045 dereze_hurt_noname, 6046 saros_think, "
             "6047-6049 saros_serious"),
    fade(254, 1, 0.01, [] { silence(); flag(night) = 1; }),
    once(259, [] {
        warp({.room = "rm_21_vss_floor_3_rooms", .x = 982, .y = 709, .walk_layer = walk_layers::ground,
              .hidden = true});
    }),
    once(289, fall_asleep),
    // the cover `dark` hides the room by now, so the runner need not paint it black any longer
    hold(400, [] { return !dark || same(dark->alpha, 1); }, [] { runner->black = 0; }),
    once(430, dream),
    hold(530, appears, [] { sound_unless_playing("snd_ambience_1"); }),
    say(590, "3502 spr_dot, 3503, 3503, 3504-3505, 3503, 3503, 3506, 3503, 3503, 3507, 3503, 3503, 3508-3509, 3503, "
             "3503, 3510, 3503, 3503, 3511-3512"),
    once(610, [] { sound("snd_tavi2"); }),
    once(730, [] { if (!darker) create("obj_dot7", 0, 0); }),
    hold(740, [] { return !darker || same(darker->alpha, 1); }, [](Scene& s) {
        destroy(s[background]);
        destroy(s[vision]);
    }),
    once(750, [] {
        music_mode = MusicMode::room;
        if (dark) dark->leaving = true;
        if (darker) darker->leaving = true;
    }),
    passing(841, [] { exclaim(*viriv_by_the_bed); }),
    say(845, "3837 viriv_yell"),
    say(860, "3838 viriv_cry, 3839-3841 zorar_sad, 3842 zorar_cry, 3843 zorar_sad, 3844 viriv_sad, 3845 zorar_sad, "
             "3846-3850 zorar_curious, 3851 viriv_mug"),
    hold(880, [](Scene& s) { return s.waited(36); }, [] {
        regroup();
        viriv_follower->x = viriv_by_the_bed->x; viriv_follower->y = viriv_by_the_bed->y;
        keep_places();
        hide({viriv_by_the_bed.kind});
    }),
    once(890, [](Scene& s) {
        battle_overlays(false);
        game.camera_speed = 0.25;
        s.end({.objective = 23, .flag = night, .value = 2});
    }),
};
constexpr PlacedScene scenes[] = {
    {.kind = "obj_cutsc_ch3_1", .script = the_bed, .when = {.flags = {{flags::new_room_seen, 1}}},
     .begins = Begins::on_touch, .story = story::second_morning}};
// clang-format on
const PlacedScenes placed_here(scenes);
const Scenes here{{scenes::her_new_room, her_new_room, at_the_window}, {scenes::questioning, asleep, names_are_said}};
}
