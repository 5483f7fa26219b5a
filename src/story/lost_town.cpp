#include <algorithm>

#include "battle/enemies/approach.h"
#include "battle/enemies/names.h"
#include "core/audio.h"
#include "core/depths.h"
#include "core/flags.h"
#include "core/state.h"
#include "core/tiers.h"
#include "overworld/camera.h"
#include "overworld/followers.h"
#include "overworld/heroine.h"
#include "painting/paint.h"
#include "runtime/maths.h"
#include "scenes/actors.h"
#include "scenes/moves.h"
#include "scenes/overlays.h"
#include "scenes/runner.h"
#include "story/afterwards.h"
#include "story/ambush.h"
#include "story/endings.h"
#include "story/scenes.h"
#include "story/together.h"

// On the forsaken trail the party meets ghosts of the lost town, and Necromia, the enemy who has sent them.
namespace {
using Looks = Tiers<Sprite>;
constexpr Looks ghost_comes = "spr_corruptoid_spawn",
                ghost_stands{"spr_corruptoid_idle", "spr_corruptoid_ex_idle", "spr_corruptoid_zx_idle"},
                necromia_comes = "spr_necromia_spawn",
                necromia_looks{"spr_necromia_idle", "spr_necromia_ex_idle", "spr_necromia_zx_idle"},
                necromia_aside{"spr_necromia_side_idle", "spr_necromia_ex_side_idle", "spr_necromia_zx_side_idle"};

// The ghosts of the lost town, whose species is the corruptoid, and Necromia. When a scene shows such a figure, it
// rises out of the ground (animation `comes`) and then stands there (animation `stands`). If both are the same, it only
// stands there.
struct GhostRow {
    Kind kind;
    const Looks &comes, &stands;
    int stronger = 0;  // tiers by which the figure is stronger than usual on this difficulty
};
constexpr GhostRow ghosts[] = {
    {"obj_corruptoid_1", ghost_comes, ghost_stands},     {"obj_corruptoid_2", ghost_comes, ghost_stands},
    {"obj_corruptoid_3", ghost_comes, ghost_stands},     {"obj_corruptoid_4", ghost_stands, ghost_stands, 1},
    {"obj_corruptoid_5", ghost_stands, ghost_stands, 1}, {"obj_corruptoid_6", ghost_stands, ghost_stands, 1},
    {"obj_magnesia_2", ghost_comes, ghost_stands, 1},    {"obj_magnesia_3", necromia_comes, necromia_looks}};
struct Ghost : Instance {
    const GhostRow* it = ghosts;
    bool here = false;

    void start() override {
        it = std::ranges::find(ghosts, acts_as(), &GhostRow::kind);
        step();
    }
    void step() override {
        if (sprite != "spr_necromia_destroyed") depth = -y;
        if (here) return;
        const bool has_always_stood = &it->comes == &it->stands;
        pose(it->comes.now(it->stronger), 0, has_always_stood);
        if (visible) {
            here = true;
            rate = 1;
        }
    }
    void animation_end() override {
        if (sprite == it->comes.now(it->stronger)) pose(it->stands.now(it->stronger), 0, 1);
    }
    void draw(Painter& paint) const override {
        if (!is("obj_magnesia_3")) paint.sprite("spr_npc_shadow", 0, x - 1, y, {.alpha = alpha});
        Instance::draw(paint);
    }
};
struct Guardian : Instance {  // invisible until a scene makes her appear
    void start() override { alpha = 0; }
    void step() override {
        // Half dissolved into light, the guardian repeats frames 2 to 4 until the scene shows the later frames.
        if (sprite != "spr_guardia_soul_depart" || frame >= 4) return;
        if (frame < 2) rate = 0.5;
        if (frame > 3.9) rate = -0.5;
    }
    void draw(Painter& paint) const override {
        paint.sprite("spr_npc_shadow", 0, x - 1, y, {.alpha = alpha});
        Instance::draw(paint);
    }
};
const Types types(ghosts, &GhostRow::kind, row<Ghost>({})), one_more{row<Guardian>("obj_guardia_magnesia")};
bool stands(const The<>& who, const Looks& looks, int stronger = 0) {
    return !who || who->sprite == looks.now(stronger);
}

void back_on_the_trail(Scene& s, RoomName room, double x, double y, int stage) {
    flag(trail) = stage;
    heroine->posing = false;
    camera->follow("obj_char_player");
    warp({.room = room, .x = x, .y = y, .walk_layer = walk_layers::ground, .shown = true, .replaces = true});
    s.end({.frozen = true});
}
void alarm_both() {
    exclaim_low(*heroine);
    exclaim_low(*viriv_follower);
}

// ---- three ghosts, and a guardian who has kept watch over the trail

constexpr The<> first_ghost = "obj_corruptoid_1", guardian = "obj_guardia_magnesia", view_mark = "camera_target_5";
constexpr std::initializer_list<Kind> three_ghosts = {"obj_corruptoid_1", "obj_corruptoid_2", "obj_corruptoid_3"};
bool they_have_risen() {
    each("obj_npc_veltrix_dummy_2", [](Instance& it) { it.alpha = step_to(it.alpha, 0, 0.1); });
    return stands(first_ghost, ghost_stands);
}
Script<> ghosts_rise(Scene& s) {
    co_await beat(10);
    co_await hold([] { return lined_up(311, 804); });
    heroine->pose("spr_zorar_gunpose_up", 0, 0);
    co_await beat();
    ponder(*heroine);
    co_await s.say("10627-10628 zorar_sad, 10629 viriv_yell");
    fall_silent();
    sound("snd_emphasis_effect");
    show(three_ghosts);
    exclaim(*heroine);
    co_await beat();
    co_await hold(they_have_risen);
    music("mus_danger_zone");
    co_await s.say(60,
                   "10630 mug_unknown, 10631 zorar_yell, 10632 viriv_shook, 10633-10634 zorar_curious, "
                   "10635-10636 zorar_yell, 10637-10638 viriv_sad, 10639-10640 zorar_yell, 10641 zorar_gun",
                   35);
    battle_nears();
    co_await beat();
    co_await fought(s);

    fall_silent();
    view_mark->x = heroine->x;
    view_mark->y = heroine->y;
    camera->follow(view_mark.kind);
    co_await beat(6);
    co_await hold([] { return !view_mark || (view_mark->y -= 0.25) <= 770; });
    sound("snd_emphasis_effect");
    guardian->visible = true;
    co_await beat();
    co_await hold([] { return !guardian || (guardian->alpha = step_to(guardian->alpha, 1, 0.01)) == 1; });
    exclaim_low(*heroine);
    music_mode = MusicMode::room;
    co_await s.say(60, "10642 zorar_yell, 10643 mug_guardia, 10648-10651 zorar_yell, 10861-10863 mug_guardia", 10);
    ponder(*dereze_follower);
    co_await s.say(60,
                   "10873-10875 dereze_mug, 10876 zorar_yell, 10877 mug_guardia, 10864-10866, 10868 zorar_curious, "
                   "10869 mug_guardia, 10867, 10870, 10878, 10871, 10879, 10872, 10880, 10665-10666 zorar_yell, "
                   "10667 mug_guardia",
                   10);
    sound("snd_emphasis_effect");
    guardian->pose("spr_guardia_soul_depart", 0, 1);
    exclaim_low(*heroine);
    co_await s.say(60, "10812-10813 zorar_yell, 10821 mug_guardia, 10814-10819", 10);
    fall_silent();
    sound("snd_whitelight");
    guardian->pose("spr_guardia_soul_depart", 4, 0.2);
    co_await beat(6);
    co_await hold([&] { return whitened(1, 1 / 300.0) && s.waited(90); });
    guardian->visible = false;
    co_await beat();
    co_await hold([] { return whitened(0, 0.05) && (!view_mark || (view_mark->y += 0.5) >= heroine->y); });
    ponder(*heroine);
    co_await s.say(60, "10645-10647 zorar_sad, 10822, 10820", 10);
    ponder(*heroine);
    turn_to(*heroine, *dereze_follower);
    turn_away(*dereze_follower, Facing::up);
    co_await s.say(60, "10823 zorar_yell, 10860", 10);
    co_await fade(1, 0.05);
    back_on_the_trail(s, "rm_88_forsaken_trail_2", 311, 804, trail_steps::first_won);
}
constexpr Cue her_pen[] = {{10816, [] { tells("spr_pen_of_the_lost", heroine->x, heroine->y - 34); }}};
Script<> without_him(Scene& s) {
    co_await beat(10);
    co_await hold([] { return lined_up(792, 617); });
    heroine->pose("spr_zorar_gunpose_up", 0, 0);
    co_await beat(15);
    battle_nears();
    co_await beat();
    co_await fought(s);
    music_mode = MusicMode::room;
    co_await beat(6);
    co_await fade(1, 0.05);
    back_on_the_trail(s, "rm_88_forsaken_trail_2", 792, 617, trail_steps::second_won);
}

// ---- the fight against Necromia, who has sent the ghosts and also holds Dereze

constexpr The<> him = "obj_magnesia_1", last_ghost = "obj_magnesia_2", necromia = "obj_magnesia_3",
                shot = "obj_magnesia_4", laser = "obj_necromia_laser", zorar = "obj_npc_zorar_cutscene_right",
                viriv = "obj_npc_viriv_cutscene_right", chamber = "obj_ruins_warp_sealed_chamber";

bool necromia_fades(double to) {
    if (!necromia) return true;
    if (to == 0 && necromia->alpha == 1) sound("snd_comet");
    return (necromia->alpha = step_to(necromia->alpha, to, 0.05)) == to;
}
void take_view(Scene& s) {
    s.owner->x = camera->x;
    s.owner->y = camera->y;
    camera->follow(s.owner);
}
void face_him(Scene&) {
    look_up_from(634, 348);
    camera->follow("camera_target_5");
}
void they_shoot() {  // one picture shows both
    hide(us);
    camera->cut();
    shot->visible = true;
    shot->pose("spr_magnesia_4", 0, 1);
    sound("snd_footstep");
    sound("snd_quenby_charging_end_blip");
    camera->follow("camera_target_7");
    necromia->pose(necromia_aside.now());
    him->pose("spr_murkslayer_left", 0, 1);
}
void her_soul_takes_his_hand() {  // she stands at his side
    necromia->pose("spr_necromia_soul_side");
    necromia->x = him->x + 16;
    necromia->y = him->y - 4;
    touch_softly(*him, *necromia, "spr_murkslayer_taken_left");
}
bool they_have_shot(Scene& s) {
    constexpr double flies = 24;
    const SpriteInfo& look = info(shot->sprite);
    const double ends = look.frames - look.speed;  // in the next frame one would see its first picture again
    if (shot->frame >= flies && s.wait++ == 0) {
        sound("snd_lasershot");
        shake();
    }
    return !shot || (s.wait > 0 && (shot->frame < flies || shot->frame >= ends));
}
bool laser_burns(Scene& s) {
    constexpr double hits = 15, burns = 19;
    if (s.wait == 0 && laser->frame >= hits) {
        s.wait = 1;
        sound("snd_synth_laser_2");
        shake();
    }
    if (s.wait == 1 && (laser->frame >= burns || laser->frame < hits)) {
        s.wait = 2;
        hide({zorar.kind, viriv.kind});
        camera->cut();
        sound("snd_fire");
    }
    return !laser || s.wait == 2;
}
void flash_over(Scene&) {
    laser->visible = false;
    camera->follow(him.kind);
    show({"obj_char_player", "obj_viriv_follow"});
    necromia->pose(necromia_looks.now());
    necromia->x = him->x;
    necromia->y = him->y - 18;
    him->pose("spr_murkslayer_down", 0, 1);
}
bool view_goes_up_to_necromia(Scene& s) {
    necromia->x = glide(necromia->x, 634, 0.2);
    necromia->y = glide(necromia->y, 256, 0.2);
    return (s.owner->y -= 0.5) <= 287;
}
bool last_one_rises(Scene& s) {
    if (!last_ghost->visible) sound("snd_emphasis_effect");
    last_ghost->visible = true;
    camera->follow(last_ghost.kind);
    him->x = glide(him->x, 682, 0.2);
    him->y = glide(him->y, 286, 0.2);
    s.owner->x = necromia->x;
    s.owner->y = necromia->y;
    return stands(last_ghost, ghost_stands, 1);
}
bool both_charge(Scene& s) {
    if (him->sprite == "spr_phase_mode_transform") return false;
    if (s.wait++ == 0) {
        sound("snd_splash");
        camera->follow(necromia.kind);
    }
    if (!necromia || heroine->x <= necromia->x - 64) return true;
    heroine->pose("spr_zorar_upleft_dash");
    him->pose("spr_phase_mode_side_idle");
    heroine->x -= 2;
    heroine->y -= 1.5;
    him->x += 2;
    him->y -= 1.5;
    return false;
}
// The table that is laid for forty houses, and the door at home.
void the_table() { tells("spr_forty_plates", 640, 346, 1).depth = depths::behind_people; }
constexpr Kind his_cake = "obj_last_slice";  // the piece that he left behind
constexpr Cue all_are_called[] = {
    {10917, the_table},
    {10897, the_table},
    {10909, [] { touch_softly(*him, *necromia, "spr_murkslayer_taken_down"); }},
    {10919, the_table},
    {10970, shows<1>},  // her name: at once the soup is warm
    {10999, [] { create(his_cake, 623, 321, -321)->pose("spr_980_cheesecake_bar", 0, 0); }},
    {11008, [] { tells("spr_third_door", him->x + 66, him->y + 4, 0.08); }},
    {11016, shows<3>},
    {11026, [] { destroy_all(his_cake); }}};
void light_fades_on(Scene& s) {
    sound("snd_death");
    necromia->visible = false;
    him->pose("spr_dereze_up", 0, 0);
    him->x = 634;
    him->y = 300;
    heroine->pose("spr_zorar_up", 0, 0);
    heroine->x = 610;
    heroine->y = 324;
    viriv_follower->xscale = 1;
    viriv_follower->x = 658;
    viriv_follower->y = 324;
    s.owner->x = 634;
    s.owner->y = 324;
    camera->follow(s.owner);
}
void he_comes_along(Scene& s) {
    fall_silent();
    heroine->posing = false;
    game.dereze_here = true;
    flag(flags::trail_mission) = flags::quest_done;
    camera->follow("obj_char_player");
    runner->play(scenes::a_door_opens);
    s.end({.frozen = true});
    warp({.room = "rm_54_tavi_ruins_1",
          .x = 824,
          .y = 267,
          .walk_layer = walk_layers::ground,
          .regroup = true,
          .shown = true,
          .replaces = true});
}
// clang-format off
constexpr Row the_mask_speaks[] = {
    fade(10, 1, 0.01, face_him),
    fade(40, 0, 0.01, [](Scene& s) { alarm_both(); him->pose("spr_murkslayer_down", 0, 1); take_view(s); }),
    say(100, "10881 zorar_yell, 10882 viriv_sad, 10883-10884 zorar_yell, 10885 murkslayer_mug_dereze, "
             "10886 zorar_curious"),
    once(110, fall_silent),
    say(140, "10887 mug_unknown"),
    once(150, alarm_both),
    hold(160, [](Scene& s) { return (s.owner->y -= 0.5) <= 287; }, [] {
        sound("snd_comet");
        necromia->visible = true;
    }),
    once(280, [] { music("mus_revelation"); }),
    say(300, "10888 zorar_yell, 10889 mug_npc_666, 10915, 10890-10892, 10916-10917, 10893-10894 zorar_yell, "
             "10895-10896 mug_npc_666, 10909 viriv_yell"),
    once(310, they_shoot),
    hold(320, they_have_shot, [] {
        shot->visible = false;
        show({zorar.kind, viriv.kind});
        ponder(*zorar);
        ponder(*viriv);
    }),
    hold(400, [] { return necromia_fades(0); }, her_soul_takes_his_hand),
    hold(410, [] { return necromia_fades(1); }),
    say(460, "10910-10913 mug_npc_666, 10918, 10914, 10897-10902"),
    once(470, [] {
        laser->visible = true;
        laser->depth = zorar->depth - 1;
        laser->pose("spr_necromia_laser", 0, 1);
        camera->follow("camera_target_6");
        sound("snd_photonfield");
    }),
    hold(480, [](Scene& s) { return laser_burns(s) && whitened(1, 0.1); }, flash_over),
    hold(560, [] { return whitened(0, 0.01); }),
    say(570, "12371 zorar_yell, 12372 viriv_mad"),
    once(580, [](Scene& s) {
        sound("snd_appear");
        sound("snd_appear_another");
        shake();
        him->pose("spr_dereze_mind_control", 0, 1);
        alarm_both();
        take_view(s);
    }),
    say(600, "6004 murkslayer_mug_dereze, 10903 zorar_yell, 10904 viriv_yell, 10905 zorar_yell, "
             "10906-10907 mug_npc_666"),
    once(610, [] { silence(); }),
    hold(650, view_goes_up_to_necromia, [] {
        sound("snd_phase_mode");
        him->pose(difficulty_tier() == tiers::base ? Sprite("spr_phase_mode_transform")
                                                   : Sprite("spr_phase_mode_transform_zx"), 0, 1);
        shake();
    }),
    hold(830, last_one_rises),
    hold(900, [](Scene& s) {
        camera->follow(s.owner);
        necromia->y += 0.5;
        return (s.owner->y += 0.5) >= 300;
    }),
    say(910, "10908 mug_npc_666"),
    once(920, battle_nears),
    hold(930, warning_seen),
    once(940, [] {
        hide({him.kind, last_ghost.kind, necromia.kind, "obj_viriv_follow"});
        heroine->stop();
        challenge({.enemies = {foes::necromia, ex(foes::corruptoid), ex(foes::murk_slayer)},
                   .centre = *The<>("camera_target_18"), .boss = Boss::murk_slayer_again, .in_place = true,
                   .plot_armour = true, .after = &endings::necromia});
    }),

    hold(1000, [](Scene& s) {
        if (!battle_over()) return false;
        if (s.wait == 4) fall_silent();
        return s.waited(120);
    }, [] { sound("snd_emphasis_effect"); }),
    hold(1010, [] { return whitened(1, 0.01); }, [] {
        camera->follow("camera_target_5");
        music_mode = MusicMode::room;
        him->pose("spr_dereze_left", 0, 0);
        show({him.kind});
        him->x = heroine->x + 24;
        him->y = heroine->y;
        turn(*heroine, Facing::right);
        turn(*viriv_follower, Facing::right);
        touch(*heroine, *him, "spr_zorar_takes_his_hand");
    }),
    hold(1070, [] { return whitened(0, 0.01); }, alarm_both),
    say(1130, "10922 zorar_cry, 10923 viriv_cry"),
    once(1140, [] {
        turn(*heroine, Facing::up);
        turn(*viriv_follower, Facing::up);
        him->pose("spr_dereze_up", 0, 0);
    }),
    say(1200, "10919 mug_npc_666, 10924-10925, 10920-10921 dereze_sad, 10926-10927 dereze_mug, "
              "10928-10930 mug_npc_666, "
              "10931-10933 dereze_mug, 10960 zorar_yell, 10980-10981, 10934-10938, 10942 mug_npc_666, "
              "10939-10941 dereze_mug, 10943-10947, 10948-10952 mug_npc_666, 10982, 10953-10954, 10956-10957, 10955, "
              "10969-10970 dereze_mug"),
    hold(1250, [] { return necromia_fades(0); }, [] { necromia->pose("spr_necromia_defeated_soul"); }),
    hold(1260, [] { return necromia_fades(1); }, take_view),
    say(1300, "10979 mug_npc_666, 10975, 10983 dereze_mug, 10976, 10977 zorar_yell, 10978 dereze_mug, 10971, "
              "10972 zorar_yell"),
    hold(1305, viriv_gone, [] {
        him->pose("spr_phase_mode_transform", 0, 1);
        shake();
        sound("snd_phase_mode");
    }),
    hold(1310, both_charge, [] {
        sound("snd_photonfield");
        heroine->pose("spr_zorar_taviform_magnesia", 0, 1);
        him->pose("spr_dereze_attack_magnesia", 0, 1);
    }),
    say(1370, "10973 dereze_phase, 10974 zorar_yell"),
    once(1380, [] {
        fall_silent();
        necromia->pose("spr_necromia_destroyed", 0, 0.3);  // slowly, as the white light grows at the same time
        necromia->depth = -6666;
        sound("snd_whitelight");
    }),
    hold(1390, [](Scene& s) { return whitened(1, 1 / 300.0) && s.waited(90); }, light_fades_on),
    hold(1510, [](Scene& s) { return ++s.wait >= 180 && whitened(0, 0.005); }, [] { ponder(*him); }),
    say(1515, "12373-12376 dereze_sad"),
    hold(1520, [](Scene& s) { return s.waited(120); }, [] { ponder(*him); }),
    say(1570, "12374 dereze_mug, 10986-10988, 10989-10990 dereze_sad"),
    once(1580, [] { music("mus_latent_tavi"); ponder(*him); turn(*him, Facing::down); }),
    say(1640, "10991 dereze_sad, 10963-10966, 10984, 10967 zorar_sad, 10968 zorar_yell, 10992, 10995-10997, "
              "10998 zorar_sad, 10999 zorar_mug, 11000 dereze_sad, 10993-10994 dereze_heartfelt, "
              "11001-11002 zorar_mug, "
              "11021, 11003, 11004-11005 dereze_sad, 11006 viriv_mug"),
    once(1650, [] { exclaim(*him); silence(); }),
    say(1710, "11007 dereze_mug, 11008-11012 viriv_mad, 11013-11014 zorar_sad, 11016 zorar_yell, 11057 dereze_mug"),
    once(1770, [] { music("mus_heartfelt_calm"); him->pose("spr_dereze_cry", 0, 1); }),
    say(1900, "11052 zorar_sad, 11053 dereze_sad, 11054-11056 dereze_heartfelt"),
    once(1910, [] { him->pose("spr_dereze_down", 0, 0); ponder(*him); }),
    say(1970, "11017 dereze_heartfelt, 11022, 11018-11019, 11020 zorar_happy, 11023 viriv_wink, "
              "11024 dereze_heartfelt"),
    once(1980, [] { smile(*him); }),
    hold(2040, [](Scene& s) { return s.waited(60); }, [] { him->pose("spr_dereze_left", 0, 0); }),
    say(2100, "11025-11027 dereze_happy, 11028 zorar_mug"),
    fade(2110, 1, 0.01, he_comes_along),
};

// Shows a door that opens in the ruins, far away. Then the party is together on the trail again.
constexpr Row a_door_opens[] = {
    once(120, [] { hide(us); sound("snd_banner"); chamber->alpha = 0; }),
    say(130, "11029 spr_dot"),
    hold(250, [] { music_mode = MusicMode::room; return faded(0, 0.01); }, [] { sound("snd_comet"); }),
    hold(260, [] { return !chamber || (chamber->alpha = step_to(chamber->alpha, 1, 0.025)) == 1; }),
    fade(410, 1, 0.01,
         [](Scene& s) { back_on_the_trail(s, "rm_89_forsaken_trail_3", 634, 400, trail_steps::last_won); }),
};
constexpr Ambush fights[] = {
    {.kind = "obj_murk_spot_magnesia_1",
     .plan = {.enemies = {foes::corruptoid, foes::corruptoid, foes::corruptoid}, .after = &endings::corruptoids},
     .script = ghosts_rise,
     .figures = {"obj_corruptoid_1", "obj_corruptoid_2", "obj_corruptoid_3", "obj_npc_veltrix_dummy_3",
                 "obj_npc_veltrix_dummy_4"},
     .begins = Begins::on_touch, .when = {.flags = {{trail, trail_steps::ghosts_seen}}},
     .first = [](Scene&) { camera->follow(view_mark.kind); }, .cues = her_pen},
    {.kind = "obj_murk_spot_magnesia_2",
     .plan = {.enemies = {ex(foes::corruptoid), ex(foes::corruptoid), ex(foes::corruptoid)},
              .after = &endings::corruptoids},
     .script = without_him, .figures = {"obj_corruptoid_4", "obj_corruptoid_5", "obj_corruptoid_6"},
     .begins = Begins::on_touch, .when = {.flags = {{trail, trail_steps::dereze_gone}}},
     .first = [](Scene&) { camera->follow("obj_corruptoid_4"); }}};
constexpr PlacedScene last_fight[] = {{.kind = "obj_murk_spot_magnesia_3", .script = the_mask_speaks,
                                       .when = {.flags = {{trail, trail_steps::second_over}}},
                                       .begins = Begins::on_touch, .cues = all_are_called}};
// clang-format on
const KeepsHead their_heads[] = {KeepsHead{necromia.kind}, KeepsHead{guardian.kind},
                                 KeepsHead{"obj_npc_veltrix_dummy_2"}, KeepsHead{"obj_npc_veltrix_dummy_3"},
                                 KeepsHead{"obj_npc_veltrix_dummy_4"}};
const Ambushes battles(fights);
const PlacedScenes finale(last_fight);
const Scenes here{{scenes::a_door_opens, a_door_opens}};
}
